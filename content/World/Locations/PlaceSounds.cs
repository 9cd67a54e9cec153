using Kr.Sound;

namespace Kr.Content.World;

/// <summary>Lets a location be heard while the player is near it.</summary>
internal sealed class PlaceSounds : Component, IFrameHook
{
    /// <summary>Metres from the building at which its hum is lost in the noise of the country.</summary>
    private const float Reach = 130;

    private bool isLoading;

    public Soundscape Scape { get; set; } = null!;

    public KrDummyLoopAudioSource Hum { get; set; } = null!;

    /// <summary>Within this outline, something is heard now and then.</summary>
    public Vector3[] Bounds { get; set; } = [];

    protected override void OnStart()
    {
        Hum.maxDistance = Reach;
        Hum.minDistance = 12;
        Hum.volume = Scape.Volume;
        if (!KrSoundManager.Instance) return;
        KrRandomAmbientSoundArea now = Object.Add<KrRandomAmbientSoundArea>(area =>
        {
            area.clips = Scape.Now;
            area.areaBounds = Bounds;
            area.minInterval = 6;
            area.maxInterval = 22;
            area.minDistance = 15;
            area.maxDistance = 45;
        });
        now.Initialize();
    }

    public void OnFrame()
    {
        bool isNear = KrAdministration.GameStarted
            && Vector3.DistanceSquared(Transform.Position, KrCameraManager.CameraPositionBuffered) < Reach * Reach;
        if (!isNear) return;
        if (Hum.Clip) Hum.Play();
        else if (!isLoading) Load();
    }

    private void Load()
    {
        isLoading = true;
        MainThread.Work(() => Resources.Load<SoundClip>(Scape.Hum), clip =>
        {
            if (this) Hum.Clip = clip;
        });
    }
}
