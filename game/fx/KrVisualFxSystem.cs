using System.Collections;
using Kr.FileSystem;
using Kr.Persistence;
using Kr.Shading;

namespace Kr.VisualFx;

/// <summary>Owns light, weather and effects.</summary>
public partial class KrVisualFxSystem : KrManager<KrVisualFxSystem>, IKrLoadingPart, IKrSavedSection
{
    public enum DayOrNight { None = 0, Day = 1, Night = 2, DayAndNight = 3 }

    public enum CubeMapAreas { EVOI = 0, VehicleHall = 1 }

    public static readonly KrLightmapArray lightMapArray = new();

    public KrParticlePool? particlePool;

    /// <summary>Lets a camera of its own draw what is far away. Off unless a developer switches it on.</summary>
    public KrDrawDistance? drawDistance;

    public KrSkidmarkManager? SkidMarkManager { get; private set; }

    /// <summary>Draws chosen parts in strong colours.</summary>
    public KrMachineComponentHighlight? componentHighlight;

    /// <summary>Marks a whole machine for whoever looks into the game.</summary>
    public KrHighlightMachine? machineHighlight;

    public KrVisualFxSystem()
    {
        tileEffects = new(this);
        fireworks = new(this);
        reflections = new(this);
        rebaking = new(this);
        lightMaps = new(rebaking.OnLoaded);
    }

    public override IEnumerator Init()
    {
        if (particlePool) particlePool.Init();
        InitSunFlare();
        InitWorldParticles();
        InitScreenFade();
        InitTumbleweeds();
        SkidMarkManager = new KrSkidmarkManager(new SceneObject("Skid marks", Object));
        FindDrawDistance();
        lightMaps.Init();
        UseLut(worldLutPath);
        defaultTimeStep = dayTimeStep;
        AtmosphereSequenceEnded();
        UpdateAtmosphere(0);
        yield return null;
    }

    private void FindDrawDistance()
    {
        if (!KrCameraManager.Instance || !KrCameraManager.CurrentCamera) return;
        drawDistance = KrCameraManager.CurrentCamera.Get<KrDrawDistance>();
        if (drawDistance) drawDistance.Enabled = false;
    }

    public override IEnumerator SetInitialValues()
    {
        lightSetting = dayTimeCurve.Evaluate(dayTime);
        lastIsDay = IsDayOrNight;
        ShaderGlobals.Values.Set(KrStandardShader.minimapColorInverseId, IsDay ? 0 : 1);
        KrStandardShader.RealtimeShadows.Disable();
        animateDayTime = nightWithoutLights = setDayTimeCalled = false;
        KrEvents.MissionStateChanged += rebaking.OnMissionStateChanged;
        KrEvents.SubmissionStateChanged += rebaking.OnSubmissionStateChanged;
        KrEvents.MapToggle += OnMapToggle;
        RegisterForUpdateEvent(OnUpdate);
        yield return null;
        foreach (KrSceneLamps thing in KrSceneLamps.All) AddSceneLamps(thing);
    }

    public override IEnumerator Stop()
    {
        UnregisterFromUpdateEvent(OnUpdate);
        KrEvents.MissionStateChanged -= rebaking.OnMissionStateChanged;
        KrEvents.SubmissionStateChanged -= rebaking.OnSubmissionStateChanged;
        KrEvents.MapToggle -= OnMapToggle;
        EndTimelapse();
        fireworks.End();
        tumbleweedSystem?.Clear();
        faded = false;
        DeactivateMeshHighlighting();
        DeactivateComponentHighlighting();
        DeactivateTerrainHighlighting();
        if (highlightControl) highlightControl.ClearHighlighting();
        SkidMarkManager?.DestroyAllSkidmarks();
        tileEffects.Clear();
        lightMaps.Stop();
        rebaking.Stop();
        dayTimeListeners.Clear();
        yield return null;
    }

    /// <summary>The clock runs, unless the mission that is loaded next stops it.</summary>
    void IKrLoadingPart.OnSceneStands() => AnimateDayTime = true;

    /// <summary>The clock goes on where the saved game stopped.</summary>
    void IKrLoadingPart.OnBegin()
    {
        KrProfile.PlayerData data = KrProfileManager.ActiveProfile.Data;
        if (AnimateDayTime) CurrentDaytime = data.dayTime is >= 0 and <= 1 ? data.dayTime : TIME_NOON;
        RestoreAtmosphereSequence(data.activeAtomsphereSequenceId, data.atmosphereSequenceTime, data.nextAtmosphereEvent);
        UpdateAtmosphere(0);
        UpdateCityLights();
    }

    void IKrSavedSection.OnSave(KrProfileFile file)
    {
        KrProfile.PlayerData data = KrProfileManager.ActiveProfile.Data;
        data.dayTime = CurrentDaytime;
        data.activeAtomsphereSequenceId = ActiveAtmosphereSequenceId;
        data.atmosphereSequenceTime = ActiveAtmosphereSequenceTime;
        data.nextAtmosphereEvent = NextAtmosphereEvent;
    }
}
