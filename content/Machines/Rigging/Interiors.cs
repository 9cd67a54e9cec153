namespace Kr.Content.Machines;

/// <summary>Cockpits: a steering wheel and levers that follow the player's input, and dials.</summary>
internal static class Interiors
{
    private const string Wheel = "SteeringWheel";

    /// <summary>Where the dials of a machine with levers stand, from the floor below the driver's hips.</summary>
    private static readonly Vector3 dials = new(0.37f, 0.86f, 0.52f);

    /// <summary>Where the heels rest, from the floor below the driver's hips, and how far beside the middle.</summary>
    private static readonly Vector3 pedals = new(0, 0.04f, 0.58f);

    private const float PedalAside = 0.11f;

    /// <summary>Where the right one stands, from the floor below the driver's hips.</summary>
    private static readonly Vector3 travelLevers = new(0.075f, 0.02f, 0.62f);

    /// <param name="Replaced">Parts of the model that only stand there; the cockpit has its own, which move.</param>
    /// <param name="Mirrors">Their panes.</param>
    /// <param name="Fittings">Places for <see cref="CabFittings"/>.</param>
    /// <param name="Swings">The cab turns on its tracks, and its driver has a lever for each of them.</param>
    private sealed record Cockpit(string Machine, string Driver, string[] Replaced, Vector3 Eyes, int TopSpeed, bool IsTracked,
        Mark[] Mirrors, Mark[] Fittings, bool Swings);

    /// <summary>Degrees by which a foot pushes a pedal down.</summary>
    private const float PedalWay = 24;

    /// <summary>Small enough to see the ground beside it.</summary>
    private const float PanelSize = 0.74f;

    /// <summary>Gives a driver's seat its cockpit; a second view out of the same cab shares it.</summary>
    public static void AddInterior(this Rigging rig, string driver, Vector3 eyes)
    {
        SceneObject cab = rig[driver].Parent!;
        if (cab.GetAll<KrMachineInteriorController>().Count > 0) return;
        bool steers = driver == "Driver" && rig.Model.Find(Wheel);
        bool hasLevers = rig.Model.Find($"{driver}LeverLeft"); // lorries and cars have none
        string[] replaced = [.. hasLevers ? [$"{driver}LeverLeft", $"{driver}LeverRight"] : Array.Empty<string>(),
            .. steers ? [Wheel] : Array.Empty<string>()];
        string machine = rig.Root.Name, path = $"KrInteriors/{machine}/{driver}";
        int topSpeed = TopSpeedOf(rig.Root);
        bool isTracked = rig.Root.GetInChildren<KrTrackInput>(includeInactive: true);
        Register(path, new(machine, driver, replaced, eyes, topSpeed, isTracked, [.. rig.MarksOn(cab, Form.MirrorMark)],
            CabFittings.PlacesIn(rig, cab), isTracked && !cab.Get<KrTrackInput>()));
        cab.Add<KrMachineInteriorController>(interior =>
        {
            interior.machineState = rig.StatesOf(driver);
            interior.interiorPath = path;
            interior.hideObjects = [rig[driver], .. replaced.Select(name => rig[name])];
            interior.AddWindows(rig, cab, driver);
            interior.isOpenVehicle = interior.glassController.hasNoWindows; // nothing keeps the noise out
        });
    }

    /// <summary>
    /// A method of its own: a lambda holds all that the others beside it use, and this one stays when the machine has gone.
    /// </summary>
    private static void Register(string path, Cockpit cockpit)
    {
        if (!Resources.Exists<Template>(path)) Resources.Register(path, () => Build(cockpit));
    }

    /// <summary>What the dial must be able to show.</summary>
    private static int TopSpeedOf(SceneObject machine)
    {
        KrVehicleController? drive = machine.GetInChildren<KrVehicleController>(includeInactive: true);
        KrTrackController? tracks = machine.GetInChildren<KrTrackController>(includeInactive: true);
        float fastest = drive ? drive.maxSpeed : !tracks ? 0 : tracks.travelSpeedGear ? tracks.travelSpeed : tracks.normalSpeed;
        return Array.Find(Cockpits.TopSpeeds, top => top >= fastest) is var found and > 0 ? found : Cockpits.TopSpeeds[^1];
    }

    private static SceneObject Build(Cockpit cockpit)
    {
        var (machine, driver, replaced, eyes, topSpeed, isTracked, mirrors, fittings, swings) = cockpit;
        var root = new SceneObject("Interior");
        ModelAsset model = Models.Load(machine)!;
        root.Add<LoadedModel>(use => use.Model = machine);
        var parts = new List<KrMachineInteriorComponent>();
        foreach (string name in replaced)
        {
            ModelAsset.Node node = Array.Find(model.Nodes, n => n.Name == name);
            var part = new SceneObject(name, root);
            part.Transform.SetLocalPose(node.Position, node.Rotation);
            part.Add<MeshRenderer>(r =>
            {
                r.Mesh = model.Forms[node.Form].Near;
                r.Material = Models.Material;
                r.Shadows = ShadowCasting.Off;
            });
            parts.Add(name == Wheel
                ? part.Add<KrMachineInteriorSteeringWheel>(wheel => wheel.isWheeledVehicle = !isTracked)
                : part.Add<KrMachineInteriorJoystick>(lever => SetAxes(lever, name.EndsWith("Left", StringComparison.Ordinal), isTracked)));
        }
        Vector3 floor = Array.Find(model.Nodes, n => n.Name == driver).Position;
        bool hasLevers = Array.Exists(replaced, static name => name != Wheel);
        ModelAsset.Node wheelHub = Array.Find(model.Nodes, static n => n.Name == Wheel);
        Vector3 at = hasLevers ? floor + dials : BeyondWheel(wheelHub);
        if (hasLevers)
        {
            SceneObject consoles = Models.Create("Consoles", root)!;
            consoles.Transform.LocalPosition = floor;
            parts.Add(consoles.Add<KrMachineInteriorStaticMesh>());
        }
        if (Array.IndexOf(replaced, Wheel) >= 0)
        {
            AddPedals(root, floor + pedals, parts);
            Models.Create("Stalks", root)!.Transform.SetLocalPose(wheelHub.Position, wheelHub.Rotation);
        }
        if (swings) AddTravelLevers(root, floor, parts);
        CabFittings.Add(root, eyes, fittings);
        SceneObject plate = Models.Create($"Dials{topSpeed}", root)!;
        plate.Transform.SetLocalPose(at, Turn.Look(Vector3.UnitY, eyes - at));
        plate.Transform.LocalScale = new Vector3(PanelSize);
        foreach (MeshRenderer part in root.GetAllInChildren<MeshRenderer>()) AddTouch(root, part);
        KrMachineInteriorSpeedometer speed = AddNeedle<KrMachineInteriorSpeedometer>(plate, -1);
        speed.maxSpeed = topSpeed;
        KrMachineInteriorRPMGauge engine = AddNeedle<KrMachineInteriorRPMGauge>(plate, 1);
        engine.maxRPM = Cockpits.TopRpm;
        parts.Add(speed);
        parts.Add(engine);
        foreach (MeshRenderer part in root.GetAllInChildren<MeshRenderer>()) part.Dirt = 0; // the models think that they lie on the ground
        CabMirrors.AddMirrors(root, floor.X, mirrors);
        root.Add<KrMachineInteriorLoader>(loader => loader.interiorComponents = [.. parts]);
        return root;
    }

    /// <summary>The dials of lorries are seen over the rim of the flat wheel, those of cars through the steep one.</summary>
    private static Vector3 BeyondWheel(ModelAsset.Node wheel)
    {
        const float Steep = 0.7f;
        Vector3 axle = Vector3.Transform(Vector3.UnitY, wheel.Rotation), up = Vector3.Normalize(Vector3.UnitZ - axle * axle.Z);
        return wheel.Position + (up.Y > Steep ? up * 0.05f - axle * 0.12f : up * 0.30f - axle * 0.06f);
    }

    /// <summary>The brake on the left and the accelerator on the right: one axis moves both.</summary>
    private static void AddPedals(SceneObject root, Vector3 at, List<KrMachineInteriorComponent> parts)
    {
        KrMachineInteriorLever brake = AddPedal(root, at - PedalAside * Vector3.UnitX);
        brake.minDegree = PedalWay;
        parts.Add(brake);
        KrMachineInteriorLever accelerator = AddPedal(root, at + PedalAside * Vector3.UnitX);
        accelerator.maxDegree = PedalWay;
        parts.Add(accelerator);
    }

    private static KrMachineInteriorLever AddPedal(SceneObject root, Vector3 at)
    {
        SceneObject pedal = Models.Create("Pedal", root)!;
        pedal.Transform.LocalPosition = at;
        KrMachineInteriorLever lever = pedal.Add<KrMachineInteriorLever>();
        lever.input = KrInputManager.InputData.AXIS_THROTTLE;
        lever.minDegree = 0;
        lever.maxDegree = 0;
        return lever;
    }

    private static void AddTravelLevers(SceneObject root, Vector3 floor, List<KrMachineInteriorComponent> parts)
    {
        foreach (int side in new[] { -1, 1 })
        {
            SceneObject lever = Models.Create("TravelLever", root)!;
            lever.Transform.LocalPosition = floor + travelLevers with { X = side * travelLevers.X };
            parts.Add(lever.Add<KrMachineInteriorTravelLever>(moves => moves.isRight = side > 0));
        }
    }

    /// <summary>The room of a part, where the player can point at it. It doesn't move with a lever or a wheel.</summary>
    private static void AddTouch(SceneObject root, MeshRenderer part)
    {
        var touch = new SceneObject("Touch", root) { Layer = (int)KrLayer.Cockpit };
        touch.Transform.SetPose(part.Transform.Position, part.Transform.Rotation);
        touch.Transform.LocalScale = part.Transform.WorldScale;
        touch.Add<BoxCollider>(box =>
        {
            box.IsTrigger = true;
            box.Center = part.Mesh!.Bounds.Center;
            box.Size = part.Mesh.Bounds.Size;
        });
    }

    private static void SetAxes(KrMachineInteriorJoystick lever, bool isLeft, bool isTracked)
    {
        lever.isTrackControl = isLeft && isTracked;
        lever.trackRotationByTilt = true;
        (lever.inputAxisHorizontal, lever.inputAxisVertical) = isLeft
            ? (KrInputManager.InputData.AXIS_THUMBSTICKLEFT_HORIZONTAL, KrInputManager.InputData.AXIS_THUMBSTICKLEFT_VERTICAL)
            : (KrInputManager.InputData.AXIS_THUMBSTICKRIGHT_HORIZONTAL, KrInputManager.InputData.AXIS_THUMBSTICKRIGHT_VERTICAL);
    }

    private static T AddNeedle<T>(SceneObject plate, int side) where T : KrMachineInteriorComponent, new()
    {
        SceneObject needle = Models.Create("Needle", plate)!;
        needle.Transform.SetLocalPose(new(side * (float)Cockpits.Aside, 0.003f, 0), Turn.Euler(0, -(float)Cockpits.HalfWay, 0));
        return needle.Add<T>();
    }
}
