using Kr.MachineSystem;
using Kr.Sound;
using Kr.UI;

namespace Kr;

/// <summary>
/// A piece of cargo that stands in the world. It comes and goes with the player's distance; what is known of it also while it is
/// gone is its <see cref="KrCargoManager.CargoRef"/>.
/// </summary>
public sealed partial class KrCargoObject : KrBehaviour, IDynamicObject, IKrContextMenu
{
    /// <summary>A hook holds it at this point, in the frame of the piece, instead of over its middle.</summary>
    public bool userCustomCargoJointOffset;
    public Vector3 customCargoJointOffset;
    public string cargoID = "";

    /// <summary>The box around the whole piece, by which cargo areas and the player's pointer find it.</summary>
    public BoxCollider? cargoTrigger;

    /// <summary>Shown where the piece would be put down.</summary>
    public MeshRenderer? mainMeshFilter;
    public CargoData data = new();

    /// <summary>Where the piece lies on forks, in their frame.</summary>
    public KrPoint forkOffset;

    /// <summary>Tonnes.</summary>
    public float mass = 0.05f;
    [Unused] public float drag;
    public float angularDrag = 0.05f;
    public Vector3 centerOfMass;
    public CargoState initState;

    /// <summary>Straps that are seen while the piece is tied down.</summary>
    public SceneObject? fixationVisuals;

    /// <summary>The place at which a hook takes the piece.</summary>
    public Vector3 triggerOffset = new(0, 1, 0);
    public Vector3 triggerSize = new(0.5f, 0.5f, 0.5f);

    /// <summary>Where the ropes of a hook end on the piece.</summary>
    public Vector3[] connectionPoints = [];
    public SoundMaterial soundMaterial = SoundMaterial.Plastic;

    /// <summary>Its entry in the manager's book. Until it gets there a piece has one of its own.</summary>
    public KrCargoManager.CargoRef cargoRef = new(new KrCargoPersistence());

    /// <summary>Whose trigger the piece is in, if anybody's: that one could take it.</summary>
    public IKrLoadComponent? triggeredLoadingComponent;

    private Body? cachedRB;
    private KrPhysicsCollisionSound collisionSound = null!;

    public KrCargoObject() => initOrder = InitOrder.Awake;

    /// <summary>Tells this piece from all others, also in saved games.</summary>
    public string CargoUID { get; set; } = "";

    public AdditionalType AdditionalCargoType { get; private set; }

    /// <summary>The frame that the piece is, if it is one.</summary>
    public KrCargoFrameComponent? CargoFrame { get; private set; }

    /// <summary>The place for hooks.</summary>
    public KrCargoObjectTrigger Trigger { get; private set; } = null!;

    /// <summary>False while other cargo lies on the piece, so that no hook reaches it.</summary>
    public bool TriggerActive { get; private set; }

    /// <summary>A hook or a fork has chosen the piece and would take it next.</summary>
    public bool IsTriggered { get; set; }

    /// <summary>Large pieces turn more slowly on a hook.</summary>
    public float DragFactor { get; private set; } = 1;

    public Int3 CargoDimensions => data.dimensions;

    public KrMachineCategoryRank CargoRank => data.cargoRank;

    /// <summary>The rigid body, while the piece has one.</summary>
    [AliveOrNull] public Body? Body => cachedRB.OrNull();

    public bool IsHooked => cargoRef.IsHooked;

    public bool IsForked { get => cargoRef.IsForked; set => cargoRef.IsForked = value; }

    /// <summary>Tied down.</summary>
    public bool IsFixated { get => cargoRef.IsFixated; set => cargoRef.IsFixated = value; }

    /// <summary>Lies in a cargo area or a frame.</summary>
    public bool IsLoaded { get => cargoRef.IsLoaded; set => cargoRef.IsLoaded = value; }

    /// <summary>What lies loose on a truck is free too: a hook can take it.</summary>
    public bool IsFree => !IsHooked && !IsForked && !IsFixated;

    public bool FixationVisuals
    {
        set { if (fixationVisuals) fixationVisuals.SetActive(value); }
    }

    /// <summary>Finds its parts. Runs as soon as the piece stands.</summary>
    public override void Init()
    {
        base.Init();
        currentPosition = Transform.Position;
        if (forkOffset.rotation.W == 0) forkOffset.rotation = Quaternion.Identity;
        if (!cargoTrigger) cargoTrigger = Get<BoxCollider>();
        if (!cargoTrigger) Log.Error("No Collider found for " + LogName, this);
        AddHookTrigger();
        DragFactor = 1 / MathF.Max(1, new Vector3(CargoDimensions.x, CargoDimensions.y, CargoDimensions.z).Length());
        contextColliders = cargoTrigger ? [cargoTrigger] : [];
        KrUIContextMenu.RegisterCollider(this);
        if (!mainMeshFilter) Log.Warning("No main mesh found for " + cargoID, this);
        CargoFrame = Get<KrCargoFrameComponent>();
        if (CargoFrame) AdditionalCargoType = AdditionalType.Frame;
        collisionSound = Object.GetOrAdd<KrPhysicsCollisionSound>();
        collisionSound.InitCollisionSound(soundMaterial);
        FindConcreteParts();
        MakeContextItems();
    }

    /// <summary>From its mark down to its top: a hook that was let down onto the piece can take it, too.</summary>
    private void AddHookTrigger()
    {
        // Long pieces may hang upright from one end.
        (Vector3 up, float top) = userCustomCargoJointOffset
            ? (Vector3.UnitZ, cargoTrigger ? cargoTrigger.Size.Z / 2 : triggerOffset.Z)
            : (Vector3.UnitY, cargoTrigger ? cargoTrigger.Size.Y : triggerOffset.Y);
        Vector3 room = up * MathF.Max(0, Vector3.Dot(triggerOffset - triggerSize / 2, up) - top);
        var place = new SceneObject("HookTrigger", Object) { Layer = (int)KrLayer.HookTrigger };
        place.Transform.LocalPosition = triggerOffset;
        Trigger = place.Add<KrCargoObjectTrigger>(trigger => trigger.cargoObject = this);
        place.Add<BoxCollider>(box =>
        {
            box.IsTrigger = true;
            box.Center = -room / 2;
            box.Size = triggerSize + room;
        });
        TriggerActive = true;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        LeaveHUD();
        KrUIContextMenu.UnregisterCollider(this);
    }

    public string LogName => "CargoName = " + data.id;

    public Vector3 GetPosition() => Transform.Position;

    public void SetActive(bool value) => Object.SetActive(value);

    public void SetHookTriggerActive(bool value)
    {
        TriggerActive = value;
        Trigger.Object.SetActive(value);
    }
}
