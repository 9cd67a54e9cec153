using Kr.Localization;

namespace Kr.Content.Machines;

/// <summary>The ways in which the player looks at a machine.</summary>
internal static class Views
{
    /// <summary>The driver's eyes above the floor he sits on.</summary>
    private static readonly Vector3 eyes = new(0, 1.2f, -0.15f);

    /// <summary>Metres below the ceiling at which it leaves the view free.</summary>
    private const float BelowCeiling = 0.28f;

    /// <summary>Metres by which such a driver bends forward at most: the windscreen is near.</summary>
    private const float MostForward = 0.05f;

    /// <summary>
    /// Metres before the machine from where on the ground is seen over its roof: while it is slow, and on the road, where the view stands
    /// lower and nearer.
    /// </summary>
    private const float SeesWhenSlow = 18, SeesOnTheRoad = 24;

    /// <summary>
    /// Degrees above a machine that works with a shovel, a blade or forks, from where those, the next ground and the place for the load are
    /// in the picture, if partly through the cab; and above one that tows: it may carry a load.
    /// </summary>
    private const float OverTheRoof = 38, OverALoad = 31;

    /// <summary>Metres by which the view stands farther away there: from higher up, it would else see less far.</summary>
    private const float FartherAtWork = 1.6f;

    /// <summary>Metres from a cab's floor to the driver's seat, which is as high as what the view from behind circles around.</summary>
    private const float SeatHeight = 0.6f;

    /// <summary>Metres by which the camera comes nearer than the distance that is set.</summary>
    private const float ComesNearer = 0.7f;

    /// <summary>Metres back after which the view turns to the front of a machine that works to and fro: longer than any lane.</summary>
    public const float LongerThanALane = 150;

    /// <summary>The least degrees to which the player can bring a view, at any distance.</summary>
    private const float Lowest = 3;

    /// <summary>
    /// From behind, round about, and out of the cab while the machine drives. The model marks the "View", on the part whose body carries
    /// the cab.
    /// </summary>
    /// <param name="usual">Metres of the view round about. The one from behind finds its own.</param>
    /// <param name="hasRearWindow">Cabs at the very front, with a load right behind them, have none.</param>
    public static KrCameraTargetVehicle AddViews(this Rigging rig, SceneObject main, float usual, bool hasRearWindow = true)
    {
        KrCameraTargetVehicle behind = rig.LookFromBehind();
        behind.targetRigidbody = main.Get<Body>();
        rig.LookAround(KrMachineState.Drive, "View", usual);
        rig.LookOut(KrMachineState.Drive, main, hasRearWindow: hasRearWindow);
        return behind;
    }

    /// <summary>The view from behind that every vehicle has. The model marks the "View", the middle of the machine.</summary>
    public static KrCameraTargetVehicle LookFromBehind(this Rigging rig)
    {
        rig.LetGiveWay("Driver");
        (SceneObject main, Mark middle) = rig.Place("View");
        Vector3 driver = main.Transform.ToLocalPoint(rig["Driver"].Transform.Position);
        Vector3 seen = middle.Middle with { Y = driver.Y + SeatHeight };
        var eye = new EyeBehind(rig, main);
        (float distance, float tilt) = Aim(eye.Sees(SeesWhenSlow) - seen);
        (float onTheRoad, float tiltOnTheRoad) = Aim(eye.Sees(SeesOnTheRoad) - seen);

        // What is added from here on counts only while the machine is slow. What the road needs as well belongs in EyeBehind.Sees.
        Transform? tool = FindTool(rig);
        if (tool is not null)
        {
            distance += FartherAtWork;
            tilt = OverTheRoof;
        }
        return Look<KrCameraTargetVehicle>(main, KrMachineState.Drive, seen, view =>
        {
            view.forwardTarget = main.Transform;
            view.targetRigidbody = main.Get<Body>();
            view.advancedSteerAngle = 6;
            view.camAlignAtSpeed = 2;
            view.looksAhead = true;
            if (DigsWhileItStands(rig)) view.findWork = WorkPlaces.MarkedGround;
            view.lowerOnRoad = MathF.Max(0, tilt - tiltOnTheRoad);
            view.nearerOnRoad = MathF.Max(0, 1 - onTheRoad / distance);
            view.tool = tool;
            view.higherOverTrailer = OverALoad - tilt;
            view.pivotDrivingOffset = new(0, 0, -0.3f * distance); // the rear end, while the machine backs up
            view.offsetSpeedImpact = Curve.Lines((-2, 1), (0, 0));
            view.offsetZoomImpact = Curve.Lines((distance * 0.6f, 0), (distance, 1));
            Zoom(view, distance, tilt);
            view.defaultForState = true;
        });
    }

    /// <summary>For a machine that hides more of its work than others do: so many degrees more steeply, but for the road.</summary>
    public static void LookDown(this KrCameraTargetVehicle behind, float more)
    {
        behind.tiltAtStart += more;
        behind.lowerOnRoad += more;
    }

    /// <summary>
    /// For a machine whose cab is right behind its tool: the view stands a little to the right, and the machine in the left half of the
    /// picture, so that it still drives where that points.
    /// </summary>
    public static void LookPastTheCab(this KrCameraTargetVehicle behind)
    {
        const float Aside = 1.5f, TurnsBack = 9; // metres and degrees
        var ahead = new SceneObject("Ahead", behind.Transform.Parent!.Object);
        ahead.Transform.LocalRotation = Turn.Euler(0, -TurnsBack, 0);
        behind.forwardTarget = ahead.Transform;
        behind.Transform.LocalPosition += Aside * Vector3.UnitX;
    }

    /// <summary>The distance and the degrees to look down for a camera that stands there from what it looks at.</summary>
    private static (float Distance, float Tilt) Aim(Vector3 eye)
    {
        float tilt = MathF.Atan2(eye.Y, -eye.Z);
        return (eye.Length() + ComesNearer, float.RadiansToDegrees(tilt));
    }

    /// <summary>
    /// The shovel, the blade, the forks or the drum with which the driver works while he drives. What a planer or a paver does to the road
    /// lies behind it, in sight: there, it is the end of the belt that he aims at a truck, or the hopper that a truck fills.
    /// </summary>
    private static Transform? FindTool(Rigging rig)
    {
        KrMachineComponent? tool = rig.Root.GetAllInChildren<KrMachineComponent>().FirstOrDefault(static part =>
            part.machineState.HasFlag(KrMachineState.Drive) && part is KrDiggingComponent or KrFlattenComponent { holdsLevel: true }
                or KrCargoForkLiftComponent or KrRollingComponent or KrRoadPaveComponent);
        if (tool is KrRoadPaveComponent { conveyorBelt: var belt } && belt) return belt.target;
        if (tool is KrRoadPaveComponent { fillStateObject: { } hopper }) tool = hopper.Object.Get<KrBulkCargoComponent>();
        return tool ? new SceneObject("Tool", tool!.Object) { Transform = { LocalPosition = MiddleOf(tool) } }.Transform : null;
    }

    private static Vector3 MiddleOf(KrMachineComponent tool) =>
        tool.Get<MeshRenderer>() is { Mesh: { } look } ? look.Bounds.Center
        : tool.Get<BoxCollider>() is { } box ? box.Center : Vector3.Zero;

    /// <summary>Of the machine itself, only what turns with a part gives way to the tool: cab or jib. Arms belong to that.</summary>
    public static void LetGiveWay(this Rigging rig, string name)
    {
        Body? body = rig[name].GetInParents<Body>();
        foreach (MeshRenderer part in rig.Root.GetAllInChildren<MeshRenderer>()) part.IsCarried = part.GetInParents<Body>() != body;
    }

    private static bool DigsWhileItStands(Rigging rig) => rig.Root.GetAllInChildren<KrDiggingComponent>()
        .Any(static bucket => bucket.machineState.HasFlag(KrMachineState.Function1));

    /// <summary>The view at work. It turns with the part on which the model marks the "WorkView".</summary>
    public static KrCameraTargetOrbitStatic LookAtWork(
        this Rigging rig, float usual, int fromSide = 0, float tilt = 16, KrMachineState state = KrMachineState.Function1)
    {
        (SceneObject part, Mark at) = rig.Place("WorkView");
        usual *= rig.Size;
        return Look<KrCameraTargetOrbitStatic>(part, state, BelowHints(at.Middle, usual), view =>
        {
            view.forwardTarget = part.Transform;
            view.startLookAngle = fromSide;
            view.lookSmoothing = 3;
            Zoom(view, usual, tilt);
            view.defaultForState = true;
            view.cameraName = KrText.CameraTargetFunction;
        });
    }

    /// <summary>Keeps the raised arm in the picture, and the marked ground and the truck beside the machine.</summary>
    /// <param name="nearest">To which share of the usual distance the player can come to the bucket.</param>
    public static void ShowDigging(this KrCameraTargetOrbitStatic view, Rigging rig, float nearest = 0.84f)
    {
        view.tool = rig.AddAt("Teeth").Transform;
        view.zoomMin = nearest * view.zoomAtStart;
        view.highParts = [rig["Stick"].Transform, view.tool];
        view.findServed = WorkPlaces.MarkedGround;
        view.findBed = WorkPlaces.Bed;
    }

    /// <summary>The view at work of a crane on its legs: the load, where that has to go, and as much of the crane as fits.</summary>
    public static KrCameraTargetCrane LookAtLift(this Rigging rig, float usual, int fromSide, float tilt)
    {
        (SceneObject part, Mark at) = rig.Place("WorkView");
        return Look<KrCameraTargetCrane>(part, KrMachineState.Function1, at.Middle, view =>
        {
            view.hook = rig.Root.GetInChildren<KrHookComponent>()!;
            view.foot = part.Transform;
            view.boomTip = rig.AddAt("BoomTip").Transform;
            view.forwardTarget = part.Transform;
            view.startLookAngle = fromSide;
            view.lookSmoothing = 3;
            Zoom(view, usual * rig.Size, tilt);
            view.defaultForState = true;
            view.cameraName = KrText.CameraTargetFunction;
        });
    }

    /// <summary>Stays where the player turns it.</summary>
    public static KrCameraTargetOrbit LookAround(this Rigging rig, KrMachineState state, string mark, float usual,
        KrText name = KrText.CameraTargetOrbit) => rig.LookAround<KrCameraTargetOrbit>(state, mark, usual, name);

    /// <summary>The same for a crane at work, with its hook.</summary>
    public static void LookAroundLift(this Rigging rig, string mark, float usual) =>
        rig.LookAround<KrCameraTargetLift>(KrMachineState.Function1, mark, usual, KrText.CameraTargetOrbit).hook =
            rig.Root.GetInChildren<KrHookComponent>()!;

    private static T LookAround<T>(this Rigging rig, KrMachineState state, string mark, float usual, KrText name)
        where T : KrCameraTargetOrbit, new()
    {
        (SceneObject part, Mark at) = rig.Place(mark);
        usual *= rig.Size;
        return Look<T>(part, state, BelowHints(at.Middle, usual), view =>
        {
            view.forwardTarget = part.Transform;
            view.lookSmoothing = 3;
            view.cameraName = name;
            Zoom(view, usual);
        });
    }

    /// <summary>The hook of a crane, with the ground below it.</summary>
    /// <param name="aside">Degrees between the boom and where the view looks: to the side on which the next piece stands.</param>
    public static KrCameraTargetHook LookAtHook(this Rigging rig, float usual, int aside)
    {
        (SceneObject part, Mark at) = rig.Place("HookView");
        usual *= rig.Size;
        return Look<KrCameraTargetHook>(part, KrMachineState.Function1, at.Middle, view =>
        {
            view.hook = rig.Root.GetInChildren<KrHookComponent>()!;
            view.forwardTarget = part.Transform;
            view.tool = view.hook.Transform;
            view.startLookAngle = -aside;
            view.lookSmoothing = 3;
            Zoom(view, usual, tilt: 36);
        });
    }

    /// <summary>Fixed to a part, where the model has a mark, and looking the way that it faces.</summary>
    public static KrCameraTargetStatic LookFrom(this Rigging rig, KrMachineState state, string mark, KrText name)
    {
        (SceneObject part, Mark from) = rig.Place(mark);
        KrCameraTargetStatic made = Look<KrCameraTargetStatic>(part, state, from.Middle, view => view.cameraName = name);
        made.Transform.LocalRotation = Turn.Look(from.Towards);
        return made;
    }

    /// <summary>For machines that work while they drive: from beside the cab at the bucket, the blade or the tail.</summary>
    public static void LookAtTool(this Rigging rig) => rig.LookFrom(KrMachineState.Drive, "ToolView", KrText.CameraTargetFunction);

    /// <summary>
    /// From the driver's seat. While reversing, drivers look past the seat or, without a rear window, out of the one in the door.
    /// </summary>
    /// <param name="leans">Metres by which the driver leans forward.</param>
    public static KrCameraTargetInterieur LookOut(this Rigging rig, KrMachineState state, SceneObject main, string driver = "Driver",
        float tilt = 5, bool hasRearWindow = true, float leans = 0)
    {
        Vector3 from = rig[driver].Transform.LocalPosition + eyes + leans * Vector3.UnitZ;
        foreach (Mark ceiling in rig.MarksOn(rig[driver].Parent!, Cab.Ceiling))
        {
            float bends = MathF.Max(0, from.Y + BelowCeiling - ceiling.Middle.Y); // forward, as tall drivers do
            from += new Vector3(0, -bends, MathF.Min(bends, MostForward));
        }
        rig.AddInterior(driver, from);
        return Look<KrCameraTargetInterieur>(rig[driver].Parent!, state, from, view =>
        {
            view.initPosition = from;
            view.initRotation = Turn.Euler(tilt, 0, 0);
            (view.localBackwardsPosition, view.backwardLookAngle) = hasRearWindow
                ? (from + new Vector3(-0.25f, 0.05f, 0.1f), -155)
                : (from + new Vector3(-0.95f, 0, 0.3f), -174);
            view.targetRigidbody = main.Get<Body>();
            view.cameraName = KrText.CameraTarget_DriverSeat;
        });
    }

    /// <summary>The job and the hints take more of the picture above than the instruments below: machines stand a little lower.</summary>
    private static Vector3 BelowHints(Vector3 at, float distance) => at + Vector3.UnitY * (distance * 0.04f);

    /// <summary>The player can come much nearer than the distance at which the whole machine is in the picture.</summary>
    private static void Zoom(KrCameraTarget view, float usual, float tilt = 16)
    {
        view.zoomMin = usual * 0.6f;
        view.zoomAtStart = usual;
        view.zoomMax = usual * 2.5f;
        view.zoomSpeed = usual * 2.5f;
        view.zoomSmoothing = 4;
        view.tiltAtStart = tilt;
        view.tiltImpact = Curve.Linear(0, Lowest, usual, Lowest);
    }

    private static T Look<T>(SceneObject part, KrMachineState state, Vector3 at, Action<T> set) where T : KrCameraTarget, new()
    {
        var place = new SceneObject(typeof(T).Name, part);
        place.Transform.LocalPosition = at;
        return place.Add<T>(view =>
        {
            view.machineState = state;
            view.type = KrCameraType.Vehicle;
            set(view);
        });
    }
}
