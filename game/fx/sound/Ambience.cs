/*
 * Mixes the background sound from five looping layers: two atmospheres that cross-fade, wind,
 * garage and people. Init creates the layers and must come before Fade and Stop, which use them
 * unchecked. Set and OnDaytimeChange lead to ChooseAtmosphere, which loads a clip and passes it to
 * FadeTo; that only swaps the layers, and the volumes move in Fade, which is meant to be called
 * again and again. Apart from this, registered sound areas are updated while the player's machine
 * is inside them.
 */
using System.Collections;
using Kr.MachineSystem;
using Kr.TrafficSystem;
using Kr.VisualFx;
using DayOrNight = Kr.VisualFx.KrVisualFxSystem.DayOrNight;

namespace Kr.Sound;

/// <summary>What the world itself sounds like: an atmosphere for the day and one for the night, people in the streets, wind.</summary>
internal sealed class Ambience(KrSoundManager sounds)
{
    private const string Atmospheres = "Sound/ambience/atmospheres/";

    private readonly List<KrRandomAmbientSoundArea> soundAreas = [];
    private KrDummyLoopAudioSource atmosphere = null!, otherAtmosphere = null!, wind = null!, vehicleHall = null!, people = null!;
    private string dayPath = "", nightPath = "", path = "", loadingPath = "";
    private float windFactor, vehicleHallFactor, crossFader = 1;

    /// <summary>How much of the country's sounds is heard: less high above it, and nothing in the garage.</summary>
    public float Factor { get; private set; }

    /// <summary>People near the camera, who are heard as a crowd.</summary>
    private static float PeopleNearby => KrAgentManager.ActiveSpawner?.InCloseRangeCount ?? 0;

    public void AddArea(KrRandomAmbientSoundArea area)
    {
        // A second entry would update the area twice in each round.
        if (soundAreas.Contains(area)) Log.Error("Sound area already registered", area.Object);
        else soundAreas.Add(area);
    }

    public void RemoveArea(KrRandomAmbientSoundArea area) => soundAreas.Remove(area);

    /// <summary>Changes to other atmospheres. A path without a sound leaves what there was.</summary>
    public void Set(string newDaytimePath, string newNighttimePath)
    {
        if (Resources.Exists<SoundClip>(newDaytimePath)) dayPath = newDaytimePath;
        if (Resources.Exists<SoundClip>(newNighttimePath)) nightPath = newNighttimePath;
        ChooseAtmosphere();
    }

    /// <summary>Night and day sound differently, and some sounds belong to the moment itself.</summary>
    public void OnDaytimeChange(DayOrNight newDaytime)
    {
        // The atmosphere follows IsDayOrNight of the visual system, not newDaytime, so that
        // property must have changed before this call. It is chosen even when no game runs.
        ChooseAtmosphere();
        KrMachine? machine = KrMachineManager.CurrentMachine;
        if (!KrAdministration.GameStarted || !machine) return;
        foreach (KrRandomAmbientSoundArea area in soundAreas)
            if (area.InBounds(machine.GetPosition())) area.OnDaytimeChange(newDaytime, machine.GetPosition());
    }

    /// <summary>Cross-fades to another atmosphere. Back on the way there, it turns round where it is.</summary>
    public void FadeTo(SoundClip aClip, string newPath)
    {
        (atmosphere, otherAtmosphere) = (otherAtmosphere, atmosphere);
        // The layers have just changed places, so the mirrored value keeps both volumes. At 0.3
        // they were 0.51 and 0.91; at 0.7 the new first layer has 0.91 and the other 0.51. After a
        // finished fade, 1 becomes 0 and the new atmosphere starts silent.
        crossFader = 1 - crossFader;
        path = newPath;
        atmosphere.Clip = aClip;
    }

    public void Init()
    {
        atmosphere = AddLayer("Atmosphere");
        otherAtmosphere = AddLayer("Other atmosphere");
        wind = AddLayer("Wind");
        vehicleHall = AddLayer("Vehicle hall");
        people = AddLayer("People");
        // Comes after the layers are made, because the load it starts ends in FadeTo, which sets
        // the clip of one.
        Set(Atmospheres + "atmo_vilage_europe_day", Atmospheres + "atmo_vilage_europe_night");
        LoadLayer("wind", wind);
        LoadLayer("vehicle_hall", vehicleHall);
        LoadLayer("people", people);
        foreach (KrRandomAmbientSoundArea area in sounds.Object.GetAllInChildren<KrRandomAmbientSoundArea>(includeInactive: true))
            area.Initialize();
    }

    private KrDummyLoopAudioSource AddLayer(string name) => new SceneObject(name, sounds.Object).Add<KrDummyLoopAudioSource>(static layer =>
    {
        // At volume 0 a layer borrows no source, so it stays silent until Fade gives it a volume.
        layer.volume = 0;
        layer.spatialBlend = 0;
        layer.mixerGroup = KrSoundManager.GetMixerGroup(KrSoundType.Environment);
    });

    private void LoadLayer(string name, KrDummyLoopAudioSource layer)
    {
        if (Resources.Exists<SoundClip>(Atmospheres + name)) sounds.StartRoutine(Load());

        IEnumerator Load()
        {
            AssetLoad<SoundClip> load = Resources.LoadAsync<SoundClip>(Atmospheres + name);
            yield return load;
            layer.Clip = load.Result;
        }
    }

    private string WantedAtmosphere => KrVisualFxSystem.Instance && KrVisualFxSystem.Instance.IsDayOrNight == DayOrNight.Night
        ? nightPath
        : dayPath;

    private void ChooseAtmosphere()
    {
        string wanted = WantedAtmosphere;
        // Nothing to do when the wanted sound plays already, is being loaded or has no path yet.
        if (wanted == path || wanted == loadingPath || wanted.Length == 0) return;
        loadingPath = wanted;
        sounds.StartRoutine(Load());

        IEnumerator Load()
        {
            AssetLoad<SoundClip> load = Resources.LoadAsync<SoundClip>(wanted);
            yield return load;
            // A later request may have put its own path here, which must stay.
            if (loadingPath == wanted) loadingPath = "";
            // Day and night can change during the load, so the wish is tested again. If it went
            // from A to B and back to A, A is loaded twice; the test against path stops the second
            // load from swapping the layers again.
            bool isStillWanted = wanted == WantedAtmosphere && wanted != path;
            if (load.Result is { } clip && isStillWanted) FadeTo(clip, wanted);
        }
    }

    public void Fade()
    {
        Camera? camera = Camera.Main;
        float time = Clock.UnscaledDelta, height = camera ? camera.Transform.Position.Y - sounds.groundHeight : 0;
        // Glides to 1 in the garage; outside is the rest, and it silences wind, atmospheres and
        // people there.
        vehicleHallFactor = KrGlide.Lerp(vehicleHallFactor, KrAdministration.VehicleHallActive ? 1 : 0, time);
        float outside = 1 - vehicleHallFactor;
        float storm = 0.5f * KrMath.InverseLerp(sounds.windThresholdHeight, sounds.windMaxHeight, height);
        windFactor = KrGlide.Lerp(windFactor, storm, time) * outside;
        Factor = KrGlide.Lerp(Factor, KrMath.InverseLerp(sounds.ambienceSoundFadeHeight, 20, height), time) * outside;
        crossFader = Math.Clamp(crossFader + sounds.ambientBlendSpeed * time, 0, 1);
        float toCome = 1 - crossFader;
        // The squares keep the middle of the fade loud: at 0.5 both layers have 0.75 of Factor,
        // not half.
        Play(atmosphere, Factor * (1 - toCome * toCome));
        Play(otherAtmosphere, Factor * (1 - crossFader * crossFader));
        Play(wind, windFactor);
        Play(vehicleHall, vehicleHallFactor);
        float crowd = Math.Clamp(PeopleNearby / sounds.maxCloseRangePedestrianCount, 0, 1);
        // Height takes away at most half of the crowd when the camera is between 4 and 20 above
        // the ground. At 12 the bracket gives 0.75, so with half the maximum of people the volume
        // is 0.375 times Factor.
        Play(people, crowd * (0.5f * KrMath.InverseLerp(20, 4, height) + 0.5f) * Factor);
    }

    private void Play(KrDummyLoopAudioSource layer, float volume)
    {
        // The volume is set first because Play ignores a layer at 0.01 or less. Such a layer is no
        // longer kept alive and gives its source back after a short while.
        layer.volume = volume * sounds.globalAmbientTrackVolume;
        layer.Play();
    }

    /// <summary>The layers outlive a restart, which forgets who is called in each frame.</summary>
    public void Stop()
    {
        foreach (KrDummyLoopAudioSource layer in new[] { atmosphere, otherAtmosphere, wind, vehicleHall, people })
        {
            // Gives the source back; the next audible Play borrows one and registers the layer
            // again.
            layer.Stop();
            layer.UnregisterFromUpdate();
        }
    }

    public void UpdateAreas()
    {
        KrMachine? machine = KrMachineManager.CurrentMachine;
        if (!KrAdministration.GameStarted || !machine) return;
        foreach (KrRandomAmbientSoundArea area in soundAreas)
            if (area.InBounds(machine.GetPosition())) area.UpdateAction(Clock.Delta, machine.GetPosition());
    }
}
