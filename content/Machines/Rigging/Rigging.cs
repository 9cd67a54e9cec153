using System.Numerics;
using Kr.Content.Modelling;
using Kr.Engine;
using Kr.MachineSystem;

namespace Kr.Content.Machines;

/// <summary>
/// Makes a machine's template out of its model: parts become bodies with solid boxes, and joints let the game move them.
/// Boxes are in the part's own frame: x to the right, y up, z forward.
/// </summary>
internal sealed class Rigging
{
    private const int FirstOrder = 30;

    private readonly KrMachine.MachineID id;
    private readonly List<Body> bodies = [];

    /// <summary>The model bears the machine's name.</summary>
    public Rigging(KrMachine.MachineID id)
    {
        this.id = id;
        Root = new SceneObject(id.ToString());
        Model = Models.Create(id.ToString(), Root)!.Get<ModelRig>()!;
    }

    public SceneObject Root { get; }

    public ModelRig Model { get; }

    public SceneObject this[string part] => Model[part];

    /// <summary>Parts of a machine never touch each other, whatever their layers.</summary>
    public Body AddBody(SceneObject part, KrLayer layer, float tonnes, params ReadOnlySpan<Bounds> boxes)
    {
        AddBoxes(part, layer, boxes);
        Body body = part.Add<Body>(b => (b.Mass, b.Interpolate) = (tonnes, true));
        foreach (Body other in bodies) Physics.Ignore(body, other);
        bodies.Add(body);
        return body;
    }

    /// <summary>The boxes belong to the body above.</summary>
    public void AddBoxes(SceneObject part, KrLayer layer, params ReadOnlySpan<Bounds> boxes)
    {
        part.Layer = (int)layer;
        foreach (Bounds box in boxes) part.Add<BoxCollider>(b => (b.Center, b.Size) = (box.Center, box.Size));
    }

    public static Bounds Box(float left, float bottom, float rear, float right, float top, float front) =>
        Bounds.FromMinMax(new(left, bottom, rear), new(right, top, front));

    /// <summary>A box that reaches as far to the left as to the right.</summary>
    public static Bounds Box(float half, float bottom, float rear, float top, float front) => Box(-half, bottom, rear, half, top, front);

    /// <summary>A part that tips: state 0 is lowest. Angles are those of the part above its carrier's forward axis.</summary>
    public KrMovementComponent Tips(string part, uint uid, float lowest, float highest, Action<KrMovementComponent> set)
    {
        Quaternion turn = this[part].Transform.LocalRotation;
        float rest = KrMovementComponent.WrapAngle(-2 * float.RadiansToDegrees(MathF.Atan2(turn.X, turn.W)));
        return Turns(part, uid, -Vector3.UnitX, Vector3.UnitY, lowest - rest, highest - rest, set);
    }

    /// <summary>A part that swings to both sides: state 1 is furthest right. Without limits it turns round and round.</summary>
    public KrMovementComponent Swings(string part, uint uid, Action<KrMovementComponent> set, float left = 0, float right = 0) =>
        Turns(part, uid, Vector3.UnitY, Vector3.UnitX, -left, right, set);

    /// <summary>A part that leans to both sides by so many degrees: in state 1 its right side is down. The ground does not keep it from that.</summary>
    public KrMovementComponent Rolls(string part, uint uid, float degrees, Action<KrMovementComponent> set) =>
        Turns(part, uid, -Vector3.UnitZ, Vector3.UnitX, -degrees, degrees, set);

    private KrMovementComponent Turns(string part, uint uid, Vector3 axis, Vector3 towards, float low, float high, Action<KrMovementComponent> set) =>
        Moves(this[part], uid, axis, towards, low, high, c => { c.movementType = KrMovementComponent.KrMovementType.Rotation; set(c); });

    /// <summary>A part that slides out by so many metres.</summary>
    public KrMovementComponent Slides(string part, uint uid, Vector3 along, float way, Action<KrMovementComponent> set) =>
        Moves(this[part], uid, along, MathF.Abs(along.Y) < 0.9f ? Vector3.UnitY : Vector3.UnitZ, 0, way,
            c => { c.movementType = KrMovementComponent.KrMovementType.Translation; set(c); });

    /// <summary>Joins the part's body to the one that carries it. Its template pose becomes its initial state.</summary>
    private static KrMovementComponent Moves(SceneObject part, uint uid, Vector3 axis, Vector3 secondary, float low, float high, Action<KrMovementComponent> set)
    {
        Body carrier = part.Parent!.GetInParents<Body>()!;
        part.Add<ConfigurableJoint>(j => (j.ConnectedBody, j.Axis, j.SecondaryAxis) = (carrier, axis, secondary));
        return part.Add<KrMovementComponent>(c =>
        {
            (c.machineState, c.componentUID) = (KrMachineState.Function1, uid);
            c.componentOrder = carrier.Get<KrMovementComponent>() is { } parent ? parent.componentOrder + 1 : FirstOrder;
            (c.axis, c.secondaryAxis) = (axis, secondary);
            (c.lowLimit, c.highLimit) = (low, high);
            c.initialState = high > low ? -low / (high - low) : 0;
            // Stiff enough that weight does not slow the part, weak enough that it cannot throw its machine about.
            (c.velocityDamper, c.velocityMaximumForce) = (99_999, 2000);
            (c.speedIncrease, c.speedDecrease, c.limitLerpRange) = (0.8f, 2, 0.12f);
            c.useCustomCoM = false;
            (c.hasHighlightMesh, c.highlightMesh) = (true, part.Get<MeshRenderer>());
            // Each part judges for itself whether it would push further into what one of them touches.
            c.ignoreCollisionRotation = true;
            set(c);
        });
    }

    /// <summary>Ends the template. The catalogue knows its footprint.</summary>
    public SceneObject Finish<T>(KrMachineDriveType drive, SceneObject main, Action<T>? set = null) where T : KrMachine, new()
    {
        Bounds footprint = Catalogue.FootprintOf(id);
        if (typeof(T) != typeof(KrTrailer)) main.AddVoice(Voices.EngineOf(id), drive == KrMachineDriveType.Track);
        Root.AddHydraulics(main);
        Root.AddPouring();
        SeatDrivers();
        this.AddLamps(main);
        this.AddExhaust(id);
        main.AddGroundEffects();
        var holder = new SceneObject("Footprint", main) { Layer = (int)KrLayer.SweepTest };
        BoxCollider trigger = holder.Add<BoxCollider>(b => (b.IsTrigger, b.Center, b.Size) = (true, footprint.Center, footprint.Size));
        new SceneObject("Menu", main).Add<KrMachineContextMenu>(menu => menu.machineState = KrMachineState.Always);
        Root.Add<T>(machine =>
        {
            (machine.data.machineID, machine.driveType, machine.machineTrigger) = (id, drive, trigger);
            set?.Invoke(machine);
        });
        return Root;
    }

    /// <summary>Nobody sits in a parked machine.</summary>
    private void SeatDrivers()
    {
        foreach (SceneObject seat in Model.Parts.Where(static part => part.Name.EndsWith("Driver", StringComparison.Ordinal)))
        {
            seat.SetActive(true);
            seat.Add<KrDriverComponent>(driver => driver.machineState = StatesOf(seat.Name));
        }
    }

    /// <summary>When a driver is in his seat. A crane's changes to the upper cab to work.</summary>
    public KrMachineState StatesOf(string driver) =>
        Model.Find("CraneDriver") is null ? KrMachineState.Active : driver == "Driver" ? KrMachineState.Drive : KrMachineState.Function1;
}
