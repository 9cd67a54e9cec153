using System.Collections;
using Kr.MachineSystem;
using Kr.VisualFx;
using DayOrNight = Kr.VisualFx.KrVisualFxSystem.DayOrNight;

namespace Kr.Sound;

// What the world itself sounds like: an atmosphere for the day and one for the night, people in the streets, and wind up high.
public partial class KrSoundManager
{
    private const string ATMOSPHERES = "Sound/ambience/atmospheres/";

    /// <summary>Share of a change of atmosphere that passes in a second.</summary>
    public float ambientBlendSpeed = 0.1f;

    public float globalAmbientTrackVolume = 1, additionalAmbeintSoundsVolume = 1;

    /// <summary>Heights of the camera over the machine: where wind begins, where it is full, and where the world below has faded.</summary>
    public float windThresholdHeight = 15, windMaxHeight = 60, ambienceSoundFadeHeight = 300;

    /// <summary>People near the camera that make up a full crowd.</summary>
    public float maxCloseRangePedestrianCount = 15;

    private readonly List<KrRandomAmbientSoundArea> soundAreas = [];
    private KrDummyLoopAudioSource currentGlobalAmbientSource = null!, unusedGlobalAmbientSource = null!, windAmbience = null!,
        vehicleHallAmbience = null!, pedestrianSource = null!;
    private string currentDaytimePath = "", currentNighttimePath = "", currentGlobalAmbiencePath = "", loadingPath = "";
    private float windFactor, vehicleHallFactor, ambientFactor, ambientCrossFader = 1;

    public void RegisterAmbientSoundArea(KrRandomAmbientSoundArea area)
    {
        if (soundAreas.Contains(area)) Log.Error("Sound area already registered", area.Object);
        else soundAreas.Add(area);
    }

    public void UnRegisterAmbientSoundArea(KrRandomAmbientSoundArea area) => soundAreas.Remove(area);

    /// <summary>Changes to other atmospheres. A path without a sound leaves what there was.</summary>
    public void SetGlobalAmbientSound(string newDaytimePath, string newNighttimePath)
    {
        if (Resources.Exists<SoundClip>(newDaytimePath)) currentDaytimePath = newDaytimePath;
        if (Resources.Exists<SoundClip>(newNighttimePath)) currentNighttimePath = newNighttimePath;
        ChooseAtmosphere();
    }

    /// <summary>Night and day sound differently, and some sounds belong to the moment itself.</summary>
    public void OnDaytimeChange(DayOrNight newDaytime)
    {
        ChooseAtmosphere();
        KrMachine? machine = KrMachineManager.CurrentMachine;
        if (!KrAdministration.GameStarted || !machine) return;
        foreach (KrRandomAmbientSoundArea area in soundAreas)
            if (area.InBounds(machine.GetPosition())) area.OnDaytimeChange(newDaytime, machine.GetPosition());
    }

    /// <summary>Cross-fades to another atmosphere. Back on the way there, it turns round where it is.</summary>
    public void PlayNewAtmoClip(SoundClip aClip, string newPath)
    {
        (currentGlobalAmbientSource, unusedGlobalAmbientSource) = (unusedGlobalAmbientSource, currentGlobalAmbientSource);
        ambientCrossFader = 1 - ambientCrossFader;
        currentGlobalAmbiencePath = newPath;
        currentGlobalAmbientSource.Clip = aClip;
    }

    private void InitAmbience()
    {
        currentGlobalAmbientSource = AddLayer("Atmosphere");
        unusedGlobalAmbientSource = AddLayer("Other atmosphere");
        windAmbience = AddLayer("Wind");
        vehicleHallAmbience = AddLayer("Vehicle hall");
        pedestrianSource = AddLayer("People");
        SetGlobalAmbientSound(ATMOSPHERES + "atmo_vilage_europe_day", ATMOSPHERES + "atmo_vilage_europe_night");
        LoadLayer("wind", windAmbience);
        LoadLayer("vehicle_hall", vehicleHallAmbience);
        LoadLayer("people", pedestrianSource);
        foreach (KrRandomAmbientSoundArea area in Object.GetAllInChildren<KrRandomAmbientSoundArea>(includeInactive: true))
            area.Initialize();
    }

    private KrDummyLoopAudioSource AddLayer(string name) => new SceneObject(name, Object).Add<KrDummyLoopAudioSource>(static layer =>
    {
        layer.volume = 0;
        layer.spatialBlend = 0;
        layer.mixerGroup = GetMixerGroup(KrSoundType.Environment);
    });

    private void LoadLayer(string name, KrDummyLoopAudioSource layer)
    {
        if (Resources.Exists<SoundClip>(ATMOSPHERES + name)) StartRoutine(Load());

        IEnumerator Load()
        {
            AssetLoad<SoundClip> load = Resources.LoadAsync<SoundClip>(ATMOSPHERES + name);
            yield return load;
            layer.Clip = load.Result;
        }
    }

    private string WantedAtmosphere => KrVisualFxSystem.Instance && KrVisualFxSystem.Instance.IsDayOrNight == DayOrNight.Night
        ? currentNighttimePath
        : currentDaytimePath;

    private void ChooseAtmosphere()
    {
        string wanted = WantedAtmosphere;
        if (wanted == currentGlobalAmbiencePath || wanted == loadingPath || wanted.Length == 0) return;
        loadingPath = wanted;
        StartRoutine(Load());

        IEnumerator Load()
        {
            AssetLoad<SoundClip> load = Resources.LoadAsync<SoundClip>(wanted);
            yield return load;
            if (loadingPath == wanted) loadingPath = "";
            bool isStillWanted = wanted == WantedAtmosphere && wanted != currentGlobalAmbiencePath;
            if (load.Result is { } clip && isStillWanted) PlayNewAtmoClip(clip, wanted);
        }
    }

    /// <summary>How much of the country's sounds is heard: less high above it, and nothing in the vehicle hall.</summary>
    public float AmbientFactor => ambientFactor;

    private void FadeAmbience()
    {
        Camera? camera = Camera.Main;
        float time = Clock.UnscaledDelta, height = camera ? camera.Transform.Position.Y - groundHeight : 0;
        vehicleHallFactor = KrGlide.Lerp(vehicleHallFactor, KrAdministration.VehicleHallActive ? 1 : 0, time);
        float outside = 1 - vehicleHallFactor;
        windFactor = KrGlide.Lerp(windFactor, 0.5f * KrMath.InverseLerp(windThresholdHeight, windMaxHeight, height), time) * outside;
        ambientFactor = KrGlide.Lerp(ambientFactor, KrMath.InverseLerp(ambienceSoundFadeHeight, 20, height), time) * outside;
        ambientCrossFader = Math.Clamp(ambientCrossFader + ambientBlendSpeed * time, 0, 1);
        float toCome = 1 - ambientCrossFader;
        Play(currentGlobalAmbientSource, ambientFactor * (1 - toCome * toCome));
        Play(unusedGlobalAmbientSource, ambientFactor * (1 - ambientCrossFader * ambientCrossFader));
        Play(windAmbience, windFactor);
        Play(vehicleHallAmbience, vehicleHallFactor);
        float crowd = Math.Clamp(PeopleNearby / maxCloseRangePedestrianCount, 0, 1);
        Play(pedestrianSource, crowd * (0.5f * KrMath.InverseLerp(20, 4, height) + 0.5f) * ambientFactor);
    }

    private void Play(KrDummyLoopAudioSource layer, float volume)
    {
        layer.volume = volume * globalAmbientTrackVolume;
        layer.Play();
    }

    /// <summary>The layers outlive a restart, which forgets who is called in each frame.</summary>
    private void StopAmbience()
    {
        foreach (KrDummyLoopAudioSource layer in new[] { currentGlobalAmbientSource, unusedGlobalAmbientSource, windAmbience,
            vehicleHallAmbience, pedestrianSource })
        {
            layer.Stop();
            layer.UnregisterFromUpdate();
        }
    }

    private void UpdateSoundAreas()
    {
        KrMachine? machine = KrMachineManager.CurrentMachine;
        if (!KrAdministration.GameStarted || !machine) return;
        foreach (KrRandomAmbientSoundArea area in soundAreas)
            if (area.InBounds(machine.GetPosition())) area.UpdateAction(Clock.Delta, machine.GetPosition());
    }
}
