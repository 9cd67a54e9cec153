namespace Kr.Content.Machines;

/// <summary>Cockpits: a steering wheel and levers that follow the player's input, dials, and what belongs to the family.</summary>
internal static class Interiors
{
    private const string Wheel = "SteeringWheel";

    /// <summary>Where dials stand that are straight ahead of a driver without a wheel, from the floor below his hips.</summary>
    private static readonly Vector3 ahead = new(0, 0.68f, 0.78f);

    /// <summary>Dials on a post hang so far below the eyes, and so near: as a share of the way to the post.</summary>
    private const float BelowEyes = 0.42f, TowardsPost = 0.8f;

    /// <summary>Where the heels rest, from the floor below the driver's hips, and how far beside the middle.</summary>
    private static readonly Vector3 pedals = new(0, 0.04f, 0.58f);

    private const float PedalAside = 0.11f;

    /// <summary>Where the right one stands, from the floor below the driver's hips.</summary>
    private static readonly Vector3 travelLevers = new(0.075f, 0.02f, 0.62f);

    /// <summary>From the lever that is seen from outside to the one in the cockpit, which stands on a console.</summary>
    private static readonly Vector3 onConsole = new(0, 0.05f, 0.03f);

    /// <summary>Degrees by which a foot pushes a pedal down.</summary>
    private const float PedalWay = 24;

    /// <param name="Floor">Below the driver's hips. All places are in the frame of the cab.</param>
    /// <param name="Hub">The steering wheel's.</param>
    /// <param name="Levers">The left one and the right one, as they are seen from outside.</param>
    /// <param name="Mirrors">Their panes.</param>
    /// <param name="Fittings">Places that the cab marks, see <see cref="CabFittings"/>.</param>
    /// <param name="Windscreen">Lines across it, see <see cref="Cab.Windscreen"/>.</param>
    /// <param name="Swings">The cab turns on its tracks, and its driver has a lever for each of them.</param>
    private sealed record Cockpit(CockpitStyle Style, Vector3 Floor, Vector3 Eyes, (Vector3 At, Quaternion Turned)? Hub, Vector3[] Levers,
        int TopSpeed, bool IsTracked, bool Swings, Mark[] Mirrors, Mark[] Fittings, Mark[] Windscreen);

    /// <summary>Gives a driver's seat its cockpit; a second view out of the same cab shares it.</summary>
    public static void AddInterior(this Rigging rig, string driver, Vector3 eyes)
    {
        SceneObject cab = rig[driver].Parent!;
        if (cab.GetAll<KrMachineInteriorController>().Count > 0) return;
        bool steers = driver == "Driver" && rig.Model.Find(Wheel), hasLevers = rig.Model.Find($"{driver}LeverLeft");
        SceneObject[] levers = hasLevers ? [rig[$"{driver}LeverLeft"], rig[$"{driver}LeverRight"]] : [];
        Vector3 floor = rig[driver].Transform.LocalPosition;
        CockpitStyle style = CockpitStyle.Of(rig.Family, hasLevers, steers, isInTheMiddle: floor.X == 0);
        string path = $"KrInteriors/{rig.Root.Name}/{driver}";
        bool isTracked = rig.Root.GetInChildren<KrTrackInput>(includeInactive: true);
        Register(path, new(style, floor, eyes, steers ? PoseOf(rig[Wheel]) : null,
            [.. levers.Select(lever => lever.Transform.LocalPosition)],
            TopSpeedOf(rig.Root), isTracked, isTracked && !cab.Get<KrTrackInput>(), [.. rig.MarksOn(cab, Form.MirrorMark)],
            CabFittings.PlacesIn(rig, cab), [.. rig.MarksOn(cab, Cab.Windscreen)]));
        cab.Add<KrMachineInteriorController>(interior =>
        {
            interior.machineState = rig.StatesOf(driver);
            interior.interiorPath = path;
            interior.hideObjects = [rig[driver], .. levers, .. steers ? [rig[Wheel]] : Array.Empty<SceneObject>()];
            interior.AddWindows(rig, cab, driver);
            interior.isOpenVehicle = interior.glassController.hasNoWindows; // nothing keeps the noise out
        });
    }

    private static (Vector3 At, Quaternion Turned) PoseOf(SceneObject part) => (part.Transform.LocalPosition, part.Transform.LocalRotation);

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
        CockpitStyle style = cockpit.Style;
        var root = new SceneObject("Interior");
        var parts = new List<KrMachineInteriorComponent>();
        if (style.Consoles is { } consoles) parts.Add(Put(consoles, root, cockpit.Floor).Add<KrMachineInteriorStaticMesh>());
        if (style.HasMat) Put("FloorMat", root, cockpit.Floor);
        SceneObject?[] levers = AddLevers(root, cockpit, parts);
        SceneObject? wheel = null;
        if (cockpit.Hub is { } hub)
        {
            wheel = AddWheel(root, style, hub, cockpit.IsTracked, parts);
            AddPedals(root, cockpit.Floor + pedals, parts);
        }
        if (cockpit.Swings) AddTravelLevers(root, cockpit.Floor, parts);
        CabFittings.Add(root, cockpit.Eyes, cockpit.Fittings, style);
        SceneObject dials = AddDials(root, cockpit);
        foreach (MeshRenderer part in root.GetAllInChildren<MeshRenderer>()) AddTouch(root, part);
        AddNeedles(dials, cockpit.TopSpeed, parts);
        AddCeiling(root, cockpit);
        DriversArms.Add(root, style, cockpit.Eyes, cockpit.Floor, levers, wheel);
        if (style.HasMat) Put("Legs", root, cockpit.Floor);
        foreach (MeshRenderer part in root.GetAllInChildren<MeshRenderer>()) part.Dirt = 0; // the models think that they lie on the ground
        Windscreen.Add(root, cockpit.Eyes, cockpit.Windscreen);
        CabMirrors.AddMirrors(root, cockpit.Floor.X, cockpit.Mirrors);
        root.Add<KrMachineInteriorLoader>(loader => loader.interiorComponents = [.. parts]);
        return root;
    }

    /// <summary>Whoever points through the windscreen below it doesn't mean the cockpit.</summary>
    private static void AddCeiling(SceneObject root, Cockpit cockpit)
    {
        if (cockpit.Style.Ceiling is not { } name) return;
        Mark dashboard = Array.Find(cockpit.Fittings, static mark => mark.Name == CabFittings.Dashboard);
        Put(name, root, dashboard.Middle);
    }

    private static SceneObject Put(string model, SceneObject root, Vector3 at)
    {
        SceneObject thing = Models.Create(model, root)!;
        thing.Transform.LocalPosition = at;
        return thing;
    }

    /// <summary>Gives what the left and the right hand hold, or null for each that has no lever.</summary>
    private static SceneObject?[] AddLevers(SceneObject root, Cockpit cockpit, List<KrMachineInteriorComponent> parts)
    {
        string?[] hands = [cockpit.Style.LeftLever, cockpit.Style.RightLever];
        var levers = new SceneObject?[hands.Length];
        for (int i = 0; i < cockpit.Levers.Length; i++)
        {
            if (hands[i] is not { } name) continue;
            SceneObject lever = Put(name, root, cockpit.Levers[i] + onConsole);
            levers[i] = lever;
            if (name != "TravelHandle") parts.Add(lever.Add<KrMachineInteriorJoystick>(moves => SetAxes(moves, i == 0, cockpit.IsTracked)));
            else if (cockpit.IsTracked) parts.Add(lever.Add<KrMachineInteriorTravelLever>());
            else parts.Add(lever.Add<KrMachineInteriorLever>(static moves => moves.input = KrInputManager.InputData.AXIS_THROTTLE));
        }
        return levers;
    }

    private static SceneObject AddWheel(SceneObject root, CockpitStyle style, (Vector3 At, Quaternion Turned) hub, bool isTracked,
        List<KrMachineInteriorComponent> parts)
    {
        SceneObject wheel = Put(style.Wheel, root, hub.At);
        wheel.Transform.LocalRotation = hub.Turned;
        wheel.Transform.LocalScale = new Vector3(style.WheelSize);
        parts.Add(wheel.Add<KrMachineInteriorSteeringWheel>(turns => turns.isWheeledVehicle = !isTracked));
        Put("Stalks", root, hub.At).Transform.LocalRotation = hub.Turned;
        return wheel;
    }

    private static SceneObject AddDials(SceneObject root, Cockpit cockpit)
    {
        Vector3 at = PlaceOfDials(cockpit);
        SceneObject plate = Put($"Dials{cockpit.TopSpeed}", root, at);
        plate.Transform.LocalRotation = Turn.Look(Vector3.UnitY, cockpit.Eyes - at);
        float far = cockpit.Style.HasGaugesOnPost ? Vector3.Distance(at, cockpit.Eyes) : 1;
        plate.Transform.LocalScale = new Vector3(cockpit.Style.GaugeSize * far);
        Models.Create(cockpit.Style.GaugeCase, plate);
        return plate;
    }

    private static Vector3 PlaceOfDials(Cockpit cockpit)
    {
        CockpitStyle style = cockpit.Style;
        if (!style.HasGaugesOnPost) return cockpit.Hub is { } hub ? BeyondWheel(hub, style.GaugeRise) : cockpit.Floor + ahead;
        Mark post = Array.Find(cockpit.Fittings, static mark => mark.Name == Cab.RightPost);
        if (post.Towards.Y <= 0) return cockpit.Floor + ahead;
        return Vector3.Lerp(cockpit.Eyes, CabFittings.OnPost(post, cockpit.Eyes, BelowEyes), TowardsPost);
    }

    /// <summary>The dials of lorries are seen over the rim of the flat wheel, those of cars through the steep one.</summary>
    /// <param name="rise">Metres from the hub to dials that stand over the rim, or 0.</param>
    private static Vector3 BeyondWheel((Vector3 At, Quaternion Turned) wheel, float rise)
    {
        const float Steep = 0.7f;
        Vector3 axle = Vector3.Transform(Vector3.UnitY, wheel.Turned), up = Vector3.Normalize(Vector3.UnitZ - axle * axle.Z);
        if (up.Y > Steep) return wheel.At + up * 0.085f - axle * 0.12f;
        return wheel.At + (rise > 0 ? up * rise - axle * (rise * 0.2f) : up * 0.24f - axle * 0.18f);
    }

    private static void AddNeedles(SceneObject dials, int topSpeed, List<KrMachineInteriorComponent> parts)
    {
        KrMachineInteriorSpeedometer speed = AddNeedle<KrMachineInteriorSpeedometer>(dials, -1);
        speed.maxSpeed = topSpeed;
        KrMachineInteriorRPMGauge engine = AddNeedle<KrMachineInteriorRPMGauge>(dials, 1);
        engine.maxRPM = Cockpits.TopRpm;
        parts.Add(speed);
        parts.Add(engine);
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
        KrMachineInteriorLever lever = Put("Pedal", root, at).Add<KrMachineInteriorLever>();
        lever.input = KrInputManager.InputData.AXIS_THROTTLE;
        lever.minDegree = 0;
        lever.maxDegree = 0;
        return lever;
    }

    private static void AddTravelLevers(SceneObject root, Vector3 floor, List<KrMachineInteriorComponent> parts)
    {
        foreach (int side in new[] { -1, 1 })
        {
            SceneObject lever = Put("TravelLever", root, floor + travelLevers with { X = side * travelLevers.X });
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
