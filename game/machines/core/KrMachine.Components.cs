using Kr.TrafficSystem;
using Kr.UI;

namespace Kr.MachineSystem;

// Finding the machine's parts and setting them up.
public abstract partial class KrMachine
{
    /// <summary>The states that the machine offers. A template may name some; its parts add theirs.</summary>
    public KrMachineState availableStates;

    /// <summary>All parts in their order. Replaced as a whole when a tool is attached or detached, as are the lists below.</summary>
    public KrMachineComponent[] machineComponents = [];

    public IKrFillState[] fillStateProvider = [];
    public KrFillPlaneComponent[] fillPlaneComponents = [];
    public KrConcretePouringComponent[] concretePouringComponents = [];
    public KrRoadPaveComponent[] roadPaveComponents = [];
    public KrRollingComponent[] rollingComponents = [];
    public KrHookComponent[] hookComponents = [];
    public KrDiggingComponent[] diggingComponents = [];
    public KrDrillingPipeConnecterComponent[] drillingPipeConnectorComponents = [];

    /// <summary>Set by a concrete bucket that hangs on this machine.</summary>
    public KrConcreteGathererComponent? concreteGatherer;

    public KrMachineInput? machineInput;
    public KrVehicleAudio? engineAudio;
    public TrafficSystemVehicle? trafficSystemScript;
    public KrRedLightCharger? redLightCharger;

    /// <summary>Makes this machine something that another one's autopilot can follow.</summary>
    public KrMachineAutoPilot.Target? autoPilotTarget;

    /// <summary>The touch controls of each state.</summary>
    public KrUIVirtualInputContainer? inputContainer;

    /// <summary>Colliders that open the context menu.</summary>
    public Collider[] contextColliders = [];

    private IKrPreventFunctionSwitch[] preventFunctionSwitchComponents = [];
    private IKrPreventMachineSwitch[] preventMachineSwitchComponents = [];

    public KrCargoAreaMobile? CargoArea { get; private set; }

    [AliveOrNull] public KrLightsWrapperComponent? LightsWrapper { get => field.OrNull(); private set; }

    public KrMachineAutoPilot? AutoPilot { get; private set; }

    public KrMachineBatchComponent? BatchComponent { get; private set; }

    /// <summary>Cockpits, one for each state.</summary>
    public KrMachineInteriorController[] InteriorController { get; private set; } = [];

    [Unused] public bool HasCargoArea => CargoArea;

    public bool HasLightsWrapper => LightsWrapper;

    public bool HasAutoPilot => AutoPilot;

    public bool HasInterior => InteriorController.Length > 0;

    /// <summary>Its planer, paver or roller is switched on.</summary>
    public bool IsAtRoadwork => Array.Exists(roadPaveComponents, static tool => tool.PavingActive);

    /// <summary>It works while it drives: on a road, or its drum shakes the ground firm.</summary>
    public bool IsSwitchedOn => IsAtRoadwork || Array.Exists(rollingComponents, static drum => drum.IsEnabled);

    public KrMachineAutoPilot.Target? AutoPilotTarget => autoPilotTarget;

    /// <summary>Sets <see cref="mainTransform"/> and <see cref="mainCenterOfMass"/>.</summary>
    protected abstract void SetupReferences();

    protected void SetupReferencesFromController()
    {
        if (!machineController)
        {
            Log.Error($"{Object.Name}: No vehicle controller script found. Couldn't set up common references!", Object);
            return;
        }
        mainTransform = machineController.Transform;
        mainCenterOfMass = machineController.centerOfMass;
    }

    protected virtual void SetupMachine()
    {
        data = KrMachineManager.Instance.GetMachineData(data.machineID);
        GatherComponents();
        InitCameraTargets();
        SetupReferences();
        TellParts(part => part.PreInitComponet(this));
        TellParts(static part => part.InitComponent());
        TellParts(static part => part.PostInitComponent());
        if (machineBounds.Length == 0) SetupMachineBounds();
        if (autoPilotTarget is null || !autoPilotTarget.targetMachine) autoPilotTarget = new KrMachineAutoPilot.Target(this);
        if (MachineType != KrMachineType.Stationary && machineTrigger && machineController)
        {
            redLightCharger = machineTrigger.Object.GetOrAdd<KrRedLightCharger>();
            redLightCharger.CachedRigidbody = machineController.cachedRigidbody;
        }
    }

    protected virtual void GatherComponents()
    {
        if (driveType is KrMachineDriveType.Wheel or KrMachineDriveType.Track) machineController = GetInChildren<KrVehicleBase>();
        engineAudio = GetInChildren<KrVehicleAudio>();
        machineInput = GetInChildren<KrMachineInput>(includeInactive: true);
        trafficSystemScript = GetInChildren<TrafficSystemVehicle>();
        machineComponents = [.. Object.GetAllInChildren<KrMachineComponent>(includeInactive: true)];
        SetupComponentReferences(initial: true);
    }

    /// <summary>Sorts the parts and lists them by what they can do; again whenever a tool was attached or detached.</summary>
    protected virtual void SetupComponentReferences(bool initial)
    {
        // Parts of equal order stay as they are in the template, each after the one it hangs on.
        machineComponents = [.. machineComponents.OrderBy(static part => part.componentOrder)];
        updates.Take(machineComponents);
        fixedUpdates.Take(machineComponents);
        lateUpdates.Take(machineComponents);
        preventFunctionSwitchComponents = Parts<IKrPreventFunctionSwitch>();
        preventMachineSwitchComponents = Parts<IKrPreventMachineSwitch>();
        fillStateProvider = Parts<IKrFillState>();
        fillPlaneComponents = Parts<KrFillPlaneComponent>();
        concretePouringComponents = Parts<KrConcretePouringComponent>();
        roadPaveComponents = Parts<KrRoadPaveComponent>();
        rollingComponents = Parts<KrRollingComponent>();
        hookComponents = Parts<KrHookComponent>();
        diggingComponents = Parts<KrDiggingComponent>();
        armParts = null;
        drillingPipeConnectorComponents = Parts<KrDrillingPipeConnecterComponent>();
        InteriorController = Parts<KrMachineInteriorController>();
        FindStates(initial);
        GatherInputElements();

        OwnTransportArea = GetInChildren<KrMachineTransportArea>();
        CargoArea = GetInChildren<KrCargoAreaMobile>();
        LightsWrapper = GetInChildren<KrLightsWrapperComponent>();
        AutoPilot = GetInChildren<KrMachineAutoPilot>();
        if (!initial) return;
        BatchComponent = Parts<KrMachineBatchComponent>().LastOrDefault();
        contextColliders = [.. Object.GetAllInChildren<Collider>(includeInactive: true).Where(OpensContextMenu)];
    }

    private T[] Parts<T>() where T : class => [.. machineComponents.OfType<T>()];

    /// <summary>Only a part that works in a single state makes the machine offer that state.</summary>
    private void FindStates(bool initial)
    {
        KrMachineState before = availableStates;
        foreach (KrMachineComponent part in machineComponents)
            if (part.machineState is KrMachineState.Drive or KrMachineState.Function1 or KrMachineState.Function2)
                availableStates |= part.machineState;
        if (!initial && availableStates != before)
            Log.Warning($"Available MachineStates have been changed! This should not happen!{data.machineID}"
                + $"Previous: {before} / Current: {availableStates}");
    }

    private static bool OpensContextMenu(Collider collider) =>
        !collider.IsTrigger && collider.Object.Layer != (int)KrLayer.M_Wheel
        && (KrLayerManager.MachineLayers & 1 << collider.Object.Layer) != 0;

    /// <summary>Tells the touch controls which of them this machine needs in which state.</summary>
    protected virtual void GatherInputElements()
    {
        inputContainer = new KrUIVirtualInputContainer(driveType, availableStates);
        if (MachineType == KrMachineType.Vehicle)
        {
            KrUIVirtualInput.InputElement pedals = driveType == KrMachineDriveType.Track
                ? KrUIVirtualInput.InputElement.Slider_TrackLeft | KrUIVirtualInput.InputElement.Slider_TrackRight
                : KrUIVirtualInput.InputElement.Button_Accelerate | KrUIVirtualInput.InputElement.Button_Brake
                    | KrUIVirtualInput.InputElement.Slider_Steer | KrUIVirtualInput.InputElement.Slider_Throttle;
            inputContainer.AddInputElement(KrMachineState.Drive, pedals, KrUIVirtualInput.IconType.None);
        }
        foreach (KrMachineComponent part in machineComponents)
            if (part is KrMovementComponent moving) inputContainer.AddInputElement(moving);
            else if (part is KrHookMovementComponent hook) inputContainer.AddInputElement(hook);
    }

    /// <summary>Tells all parts in their order. One that fails is logged and the others are still told.</summary>
    private void TellParts(Action<KrMachineComponent> tell)
    {
        foreach (KrMachineComponent part in machineComponents)
        {
            try { tell(part); }
            catch (Exception e) { Log.Exception(e, part); }
        }
    }

    public KrMachineComponent? GetMachineComponent(uint uid) => Array.Find(machineComponents, part => part.componentUID == uid);

    /// <summary>Index of the first part of exactly this class, or -1.</summary>
    [Unused] public int HasComponent(Type type) => Array.FindIndex(machineComponents, part => part.GetType() == type);

    /// <summary>The cockpit made for a state, otherwise the first one.</summary>
    public KrMachineInteriorController? GetInteriorController(KrMachineState state)
    {
        KrMachineInteriorController? made = Array.Find(InteriorController, interior => interior.machineState == state);
        return made ? made : InteriorController.FirstOrDefault();
    }
}
