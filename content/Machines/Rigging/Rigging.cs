namespace Kr.Content.Machines;

/// <summary>
/// Makes a machine's template out of its model: parts become bodies with the colliders that the model marks, and joints let the game move
/// them. Lengths, masses and forces are written for one machine of the family; its siblings get theirs by size and weight.
/// </summary>
internal sealed class Rigging
{
    private const int FirstOrder = 30;

    private readonly MachineDefinition machine;
    private readonly List<Body> bodies = [];

    /// <param name="size">That of the model.</param>
    /// <param name="usualTonnes">The weight for which the family's masses and forces are written.</param>
    public Rigging(MachineDefinition machine, double size, float usualTonnes)
    {
        this.machine = machine;
        Size = (float)size;
        Heaviness = machine.Row.Tonnes / usualTonnes;
        string name = machine.Id.ToString();
        Root = new SceneObject(name);
        Model = Models.Create(name, Root)!.Get<ModelRig>()!;
        ModelsAhead.Forget(machine.Id);
    }

    public KrMachine.MachineID Machine => machine.Id;

    public KrMachine.MachineClass Family => machine.Class;

    public float Tonnes => machine.Row.Tonnes;

    /// <summary>The box round the machine as it is put down.</summary>
    public Bounds Footprint => machine.Footprint;

    public bool IsTrailer => machine.Type == KrMachineType.Trailer;

    /// <summary>Whether the catalogue lists it for this job.</summary>
    public bool Does(KrMachineCategory job) => Array.Exists(machine.Row.Jobs, listed => listed.category == job);

    /// <summary>What lengths are multiplied with.</summary>
    public float Size { get; }

    /// <summary>What masses and forces are multiplied with.</summary>
    public float Heaviness { get; }

    public SceneObject Root { get; }

    public ModelRig Model { get; }

    public SceneObject this[string part] => Model[part];

    /// <summary>The places of this name that the model marks on a part.</summary>
    public IEnumerable<Mark> MarksOn(SceneObject part, string name) => Model.MarksOn(part, name);

    /// <summary>A place that the model marks once; wrong names are mistakes in the content.</summary>
    public (SceneObject Part, Mark Mark) Place(string name)
    {
        foreach (var place in Model.MarksOf(name)) return place;
        throw new ArgumentException($"{Model.Model.Name} marks no {name}.");
    }

    /// <summary>An object of its own at a place that the model marks.</summary>
    public SceneObject AddAt(string name)
    {
        (SceneObject part, Mark mark) = Place(name);
        var holder = new SceneObject(name, part);
        holder.Transform.LocalPosition = mark.Middle;
        return holder;
    }

    /// <summary>
    /// Gives a part a body and the boxes that the model marks as colliders. Its middle of gravity lies where the model marks "Weight", or
    /// in the middle of the boxes. Parts of a machine never touch each other, whatever their layers.
    /// </summary>
    public Body AddBody(string name, KrLayer layer, float tonnes)
    {
        SceneObject part = this[name];
        AddColliders(part, layer);
        Body body = part.Add<Body>(b =>
        {
            b.Mass = tonnes * Heaviness;
            b.Interpolate = true;
        });
        foreach (Mark weight in MarksOn(part, "Weight")) body.CenterOfMass = weight.Middle;
        foreach (Body other in bodies) Physics.Ignore(body, other);
        bodies.Add(body);
        return body;
    }

    /// <summary>
    /// An inner part of a long arm. The joints between light ones cannot keep up: it turns as sluggishly as what it carries.
    /// </summary>
    /// <param name="inertia">In t·m², to all sides.</param>
    public void AddSluggishBody(string name, float tonnes, float inertia) =>
        AddBody(name, KrLayer.M_CompIgnore, tonnes).InertiaTensor = new Vector3(inertia);

    /// <summary>The boxes belong to the body above.</summary>
    public void AddColliders(SceneObject part, KrLayer layer) => AddColliders(Model, part, layer);

    /// <summary>The same for a tool that belongs to no machine.</summary>
    public static void AddColliders(ModelRig model, SceneObject part, KrLayer layer)
    {
        part.Layer = (int)layer;
        foreach (Mark box in model.MarksOn(part, Mark.Solid)) part.Add<BoxCollider>(b =>
        {
            b.Center = box.Middle;
            b.Size = box.Size;
            // An arm that leans on something presses with all its weight: friction would hold it there, whatever way it is swung.
            if (layer == KrLayer.GroundManipulator) b.Friction = 0;
        });
    }

    /// <summary>A part that tips: state 0 is lowest. Angles are those of the part above its carrier's forward axis.</summary>
    public KrMovementComponent Tips(string part, uint uid, float lowest, float highest, Action<KrMovementComponent> set)
    {
        float rest = RestOf(part);
        return Turns(part, uid, -Vector3.UnitX, Vector3.UnitY, lowest - rest, highest - rest, set);
    }

    /// <summary>
    /// A part that reaches back from its hinge and lifts what it carries behind: state 0 is lowest. Angles are those of the part above its
    /// carrier's backward axis.
    /// </summary>
    public KrMovementComponent TipsBack(string part, uint uid, float lowest, float highest, Action<KrMovementComponent> set)
    {
        float rest = RestOf(part);
        return Turns(part, uid, Vector3.UnitX, Vector3.UnitY, lowest + rest, highest + rest, set);
    }

    /// <summary>Degrees by which the template raises a part's forward axis.</summary>
    private float RestOf(string part)
    {
        Quaternion turn = this[part].Transform.LocalRotation;
        return KrMovementComponent.WrapAngle(-2 * float.RadiansToDegrees(MathF.Atan2(turn.X, turn.W)));
    }

    /// <summary>A part that swings to both sides: state 1 is furthest right. Without limits it turns round and round.</summary>
    public KrMovementComponent Swings(string part, uint uid, Action<KrMovementComponent> set, float left = 0, float right = 0) =>
        Turns(part, uid, Vector3.UnitY, Vector3.UnitX, -left, right, c =>
        {
            c.reachesBehind = true;
            set(c);
        });

    /// <summary>
    /// A part that leans to both sides by so many degrees: in state 1 its right side is down. The ground does not keep it from that.
    /// </summary>
    public KrMovementComponent Rolls(string part, uint uid, float degrees, Action<KrMovementComponent> set) =>
        Turns(part, uid, -Vector3.UnitZ, Vector3.UnitX, -degrees, degrees, set);

    /// <summary>A flap along the machine that folds down to its right by so many degrees.</summary>
    public KrMovementComponent Folds(string part, uint uid, float degrees, Action<KrMovementComponent> set) =>
        Turns(part, uid, -Vector3.UnitZ, Vector3.UnitX, 0, degrees, set);

    private KrMovementComponent Turns(string part, uint uid, Vector3 axis, Vector3 towards, float low, float high,
        Action<KrMovementComponent> set) =>
        Moves(this[part], uid, axis, towards, low, high, c =>
        {
            c.movementType = KrMovementComponent.KrMovementType.Rotation;
            set(c);
        });

    /// <summary>A part that slides out by so many metres.</summary>
    public KrMovementComponent Slides(string part, uint uid, Vector3 along, float way, Action<KrMovementComponent> set) =>
        Moves(this[part], uid, along, MathF.Abs(along.Y) < 0.9f ? Vector3.UnitY : Vector3.UnitZ, 0, way * Size,
            c =>
            {
                c.movementType = KrMovementComponent.KrMovementType.Translation;
                set(c);
            });

    /// <summary>Joins the part's body to the one that carries it. Its template pose becomes its initial state.</summary>
    private KrMovementComponent Moves(SceneObject part, uint uid, Vector3 axis, Vector3 secondary, float low, float high,
        Action<KrMovementComponent> set)
    {
        Body carrier = part.Parent!.GetInParents<Body>()!;
        part.Add<ConfigurableJoint>(j =>
        {
            j.ConnectedBody = carrier;
            j.Axis = axis;
            j.SecondaryAxis = secondary;
        });
        return part.Add<KrMovementComponent>(c =>
        {
            c.machineState = KrMachineState.Function1;
            c.componentUID = uid;
            c.componentOrder = carrier.Get<KrMovementComponent>() is { } parent ? parent.componentOrder + 1 : FirstOrder;
            c.axis = axis;
            c.secondaryAxis = secondary;
            c.lowLimit = low;
            c.highLimit = high;
            c.initialState = high > low ? -low / (high - low) : 0;
            // Stiff enough that weight does not slow the part, weak enough that it cannot throw its machine about.
            c.velocityDamper = 99_999;
            c.velocityMaximumForce = 2000 * Heaviness;
            c.speedIncrease = 0.8f;
            c.speedDecrease = 2;
            c.limitLerpRange = 0.12f;
            c.useCustomCoM = false;
            c.hasHighlightMesh = true;
            c.highlightMesh = part.Get<MeshRenderer>();
            // Each part judges for itself whether it would push further into what one of them touches.
            c.ignoreCollisionRotation = true;
            set(c);
        });
    }

    /// <summary>Ends the template.</summary>
    public SceneObject Finish<T>(KrMachineDriveType drive, SceneObject main, Action<T>? set = null) where T : KrMachine, new()
    {
        Bounds footprint = machine.Footprint;
        if (machine.Engine is { } engine) main.AddVoice(machine, engine, drive == KrMachineDriveType.Track);
        Root.AddHydraulics(main);
        Root.AddPouring();
        SeatDrivers();
        this.AddLamps(main);
        this.AddExhaust();
        main.AddGroundEffects();
        this.AddShadowPlane(main, footprint);
        var holder = new SceneObject("Footprint", main) { Layer = (int)KrLayer.SweepTest };
        BoxCollider trigger = holder.Add<BoxCollider>(b =>
        {
            b.IsTrigger = true;
            b.Center = footprint.Center;
            b.Size = footprint.Size;
        });
        main.Add<KrMachineBatchComponent>(picture =>
        {
            picture.machineState = KrMachineState.Active;
            picture.componentOrder = 95;
            picture.whole = Model.Get<PartedMesh>();
            picture.followers = Model;
        });
        new SceneObject("Menu", main).Add<KrMachineContextMenu>(menu => menu.machineState = KrMachineState.Always);
        Root.Add<T>(made =>
        {
            made.data.machineID = machine.Id;
            made.driveType = drive;
            made.machineTrigger = trigger;
            made.driveOnlyOnLocations = machine.Row.IsLocationBound && machine.Class != KrMachine.MachineClass.Civil;
            if (TransportDecks.CanRide(machine)) made.transportFixationMeshGroup = this.AddLashingChains(main, footprint);
            if (made is KrStationary stationary) stationary.stationaryController = Hold(main);
            set?.Invoke(made);
        });
        return Root;
    }

    /// <summary>Keeps the main body of a machine that never moves in its place.</summary>
    private static KrStationaryController Hold(SceneObject main) => main.Add<KrStationaryController>(foot =>
    {
        foot.machineState = KrMachineState.Always;
        foot.centerOfMass = main.Transform;
    });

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
        !Model.Find("CraneDriver") ? KrMachineState.Active : driver == "Driver" ? KrMachineState.Drive : KrMachineState.Function1;
}
