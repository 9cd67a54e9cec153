using System.Collections;
using Kr.Events;
using Kr.MachineSystem;
using Kr.VisualFx;

namespace Kr.TrafficSystem;

/// <summary>The cars on the roads: as many as the player wants, where the player is.</summary>
public sealed partial class KrTrafficSystemManager : KrManager<KrTrafficSystemManager>, IKrLoadingPart
{
    /// <summary>Every car that can be on the road at once. Content names them.</summary>
    public Func<IReadOnlyList<Template>> vehicleTemplates = static () => [];

    private readonly List<TrafficSystemVehicle> vehicles = [], idle = [];
    private bool isRunning, isFilled;
    private KrEVOStage activeStage;

    /// <summary>Switched off by the player.</summary>
    public static bool SystemDisabled { get; private set; }

    /// <summary>The cars on the roads now.</summary>
    public IReadOnlyList<TrafficSystemVehicle> Vehicles => vehicles;

    public override IEnumerator Init()
    {
        yield return null;
    }

    public override IEnumerator Stop()
    {
        StopSystem();
        yield return null;
    }

    void IKrLoadingPart.OnBegin()
    {
        KrTrafficFines.Reset();
        if (Persistence.KrProfileManager.ActiveProfile.newProfile) ActivateConstructionSiteBlocking();
        StartSystem();
    }

    /// <summary>Begins the traffic, unless it is switched off. There is none on the test track.</summary>
    public static void StartSystem()
    {
        if (!Instance || SystemDisabled || KrAdministration.IsOnTestTrack || Instance.isRunning) return;
        Instance.Begin();
    }

    /// <summary>Ends the traffic, or begins it again where the player is.</summary>
    public static void DisableTrafficSystem(bool disable)
    {
        SystemDisabled = disable;
        if (!Instance || !disable && !KrAdministration.GameStarted) return;
        if (disable) Instance.StopSystem();
        else StartSystem();
    }

    /// <summary>Takes a car off the road until it is needed again.</summary>
    public static void Store(TrafficSystemVehicle vehicle)
    {
        vehicle.Object.SetActive(false);
        if (!Instance || !Instance.vehicles.Remove(vehicle)) return;
        vehicle.LeaveRoad();
        Instance.idle.Add(vehicle);
    }

    private void Begin()
    {
        isRunning = true;
        if (!isFilled) Fill();
        activeStage = KrLocationManager.Instance ? KrLocationManager.Instance.GetCurrentStage() : KrEVOStage.None;
        areFrontLightsOn = KrVisualFxSystem.Instance && KrVisualFxSystem.Instance.AreLampsLit;
        RegisterForUpdateEvent(OnUpdate);
        RegisterForLateUpdateEvent(OnLateUpdate);
        RegisterForFixedUpdateEvent(OnFixedUpdate);
        KrEvents.EvoStageTriggered += OnEvoStageTriggered;
        RoadNetwork.Renew();
        AddVehicles(FirstAttempts);
    }

    private void StopSystem()
    {
        if (!isRunning) return;
        isRunning = false;
        UnregisterFromUpdateEvent(OnUpdate);
        UnregisterFromLateUpdateEvent(OnLateUpdate);
        UnregisterFromFixedUpdateEvent(OnFixedUpdate);
        KrEvents.EvoStageTriggered -= OnEvoStageTriggered;
        while (vehicles.Count > 0) Store(vehicles[^1]);
        foreach (TrafficLight light in shownLights) light.PutOut();
        shownLights.Clear();
    }

    /// <summary>All cars are made behind the loading screen.</summary>
    private void Fill()
    {
        isFilled = true;
        foreach (Template template in vehicleTemplates())
        {
            SceneObject made = template.Create(parent: Object);
            if (made.Get<TrafficSystemVehicle>() is not { } vehicle) continue;
            vehicle.SetUp();
            idle.Add(vehicle);
        }
    }

    private void OnEvoStageTriggered(KrEvoTriggerArgs args)
    {
        if (args.isEnter && args.isCurrentMachine) activeStage = args.evoStage;
    }

    private void OnFixedUpdate()
    {
        KrTrafficFines.NoteSpeed();
        if (RoadNetwork.Renew())
            foreach (TrafficSystemVehicle vehicle in vehicles) vehicle.PlanAnew();
        for (int i = 0; i < vehicles.Count; i++) vehicles[i].Drive(Clock.Step);
        LookAhead();
    }

    private void OnUpdate()
    {
        if (KrAdministration.MapActive || KrAdministration.GamePaused) return;
        KrRedLightCharger.CheckAll(RoadNetwork.Lights);
        CheckNextVehicle();
        ShowNextLight();
        if (KrCameraManager.HasLeapt) Resettle();
        else AddVehicles(KrAdministration.GameLoading ? HiddenAttempts : 1);
    }

    private void OnLateUpdate()
    {
        for (int i = 0; i < vehicles.Count; i++) vehicles[i].Show();
    }
}
