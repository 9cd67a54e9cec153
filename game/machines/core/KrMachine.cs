using Kr.Persistence;
using Kr.UI;

namespace Kr.MachineSystem;

/// <summary>
/// A machine in the world: the root of its template. It sets up its parts, calls them while the machine is activated, and knows
/// its state, its place and its couplings.
/// </summary>
public abstract partial class KrMachine : KrBehaviour, IDynamicObject
{
    /// <summary>Parts with a number from here on belong to attached tools, which are stored by their own owners.</summary>
    public const uint MAX_MACHINECOMPONENT_UID = 1_000_000;

    /// <summary>The machine is left out when the player chooses among machines.</summary>
    [Unused] public bool disabled;

    /// <summary>The template names the model; the manager's own entry takes its place at the set-up.</summary>
    public MachineData data = new();

    /// <summary>The machine's footprint. Its object stands unturned at the origin of the main body.</summary>
    public BoxCollider? machineTrigger;

    public KrMachineDriveType driveType;

    /// <summary>The template of an articulated machine names it; for others it is found.</summary>
    public KrVehicleBase? machineController;

    public KrArticulatedComponent? articulatedJoint;

    /// <summary>Booms and arms that reach beyond the footprint.</summary>
    public KrTransformChain[] transformChains = [];

    /// <summary>What the player has done with this model; null outside a game.</summary>
    public KrProfile.MachineStatsData? stats;

    protected Transform? mainTransform;
    protected Transform? mainCenterOfMass;

    private readonly HashSet<Material> materials = [];
    private KrMachineContextMenu? contextMenu;

    public abstract KrMachineType MachineType { get; }

    /// <summary>The state after a reset and at the first activation.</summary>
    public abstract KrMachineState DefaultState { get; }

    public virtual string LogName => data.machineID.ToString();

    /// <summary>The main body's transform: the machine's place.</summary>
    public Transform? MainTransform => mainTransform;

    [Unused] public Transform? MainCenterOfMass => mainCenterOfMass;

    [Unused] public KrTransformChain[] TransformChains => transformChains;

    public KrMachineContextMenu? ContextMenu => contextMenu ? contextMenu : contextMenu = GetInChildren<KrMachineContextMenu>();

    public virtual Vector3 GetPosition() => Place.Position;

    public Quaternion GetRotation() => Place.Rotation;

    /// <summary>A faulty template without a main body stands where its root stands.</summary>
    private Transform Place => mainTransform ?? Transform;

    public override void Init() => Init(null);

    /// <summary>Makes a machine of a freshly created template, as new or from its record. It stands deactivated afterwards.</summary>
    public void Init(KrMachinePersistence? record)
    {
        if (!machineTrigger) Log.Warning("The machineTrigger is not assigned. Fix this!", Object);
        if (driveType == KrMachineDriveType.Undefined) Log.Error("DriveType is undefined. That's not good.", Object);
        SetupMachine();
        foreach (MeshRenderer renderer in Object.GetAllInChildren<MeshRenderer>())
            if (renderer.Material) materials.Add(renderer.Material);

        if (record is null) lastActiveState = DefaultState;
        else OnRestore(record);
        FindStats();
        // It begins switched off without a change of its state, of which its parts would hear.
        TellParts(part => part.SetMachineState(lastActiveState, KrMachineState.Off));
        DeactivateMachine();
        SetTransportMode(IsInTransportMode);
        SetCubemap(true);
    }

    protected override void OnDestroy()
    {
        KrEvents.MachineLocationToggle -= OnMachineLocationToggle;
        base.OnDestroy();
    }

    private void FindStats()
    {
        if (KrProfileManager.ActiveSlot == KrProfileSlot.Undefined) return;
        stats = KrProfileManager.ActiveProfile.GetMachineStats(data.machineID);
        stats.wasBoughtByPlayer |= data.machineExistence == KrMachineExistence.Purchased
            || KrMachineManager.Instance.defaultMachineData.Any(start => start.machineID == data.machineID);
    }

    public void OpenContextMenu()
    {
        if (!ContextMenu) return;
        if (IsRollingOut) Halt(); // time stands still in the ring, and some entries are only for a machine that stands
        KrUIWindowController.PrepareContextMenu(new Vector2(Display.Width / 2, Display.Height / 2), showLoadingAnimation: true);
        KrUIWindowController.OpenContextMenu(ContextMenu);
    }

    /// <summary>Shows the machine's condition and the content of its buckets and beds over it.</summary>
    public void ShowMachineInfo()
    {
        KrUIManager.RegisterMachineCondition(this, Place);
        foreach (IKrFillState holder in fillStateProvider) KrUIManager.RegisterFillState(holder, holder.SceneObject.Transform);
    }
}
