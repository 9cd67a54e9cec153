using Kr.MachineSystem;

namespace Kr.UI;

/// <summary>The showroom: a round trip for the camera, and two places from which a machine is seen best.</summary>
public class KrVehicleHallController : KrBehaviour
{
    /// <summary>Points of a closed way, and where the camera looks on it. Both are passed smoothly.</summary>
    public Vector3[] cameraWay = [], lookWay = [];

    public Transform? HeroPosition, HeroPosition2, HeroTargetPosition, HeroTargetPosition2;

    private const string TemplatePath = "VehicleHall";

    /// <summary>High above the world, where nothing else is seen.</summary>
    private static readonly Vector3 place = new(0, 4000, 0);

    /// <summary>Towards the light that the machines are shown in: over the viewer's left shoulder, low enough for their flanks.</summary>
    public static readonly Vector3 KeyLight = Vector3.Normalize(new(-0.60f, 0.62f, -0.62f));

    /// <summary>From the machine towards the camera. Towers are seen level, or they would lean.</summary>
    private static readonly Vector3 towardsMachine = Vector3.Normalize(new(-0.08f, 0.27f, -0.96f)),
        towardsTower = Vector3.Normalize(new(-0.08f, 0.02f, -0.96f));

    /// <summary>Metres of height from which on a machine is a tower, and the share of them that a jib reaches out at least.</summary>
    private const float Tower = 18, Jib = 0.35f;

    /// <summary>
    /// Degrees by which a machine is turned when it comes in: the camera sees its front and its right side. The jib of a crane points away
    /// from the camera, so that all of it is in the picture.
    /// </summary>
    private const float ComesIn = 142, CraneComesIn = 22;

    /// <summary>The camera keeps this share of its distance from the walls.</summary>
    private const float Clearance = 0.25f;

    /// <summary>The share of the picture's height and width that a machine may take.</summary>
    private const float ShareOfHeight = 0.78f;
    private const float ShareOfWidth = 0.5f;

    /// <summary>The same for the jib of a tower, which may swing out of the picture.</summary>
    private const float ShareOfJib = 1.1f;

    private const int WayPoints = 12;

    /// <summary>Beside the data sheet the machine stands to the left.</summary>
    private const float HeroAside = 0.16f;

    /// <summary>A crane stands nearer to the middle by this share, or its rear arm would hang over the title.</summary>
    private const float RoomForRearArm = 0.075f;

    private SceneObject? model;
    private KrMachine.MachineID shown;
    private KrMachine.MachineID wanted;
    private float turned;

    /// <summary>Of the machine that is shown, and the window for which it was placed.</summary>
    private float radius, height;
    private Vector2 fittedTo;

    /// <summary>Makes the model of a machine, without anything that moves it; null while it is still being loaded.</summary>
    public Func<KrMachine.MachineID, SceneObject?> makeModel = static _ => null;

    /// <summary>Told when the model of the machine that is wanted stands there.</summary>
    public Action? Arrived { get; set; }

    /// <summary>Turns with the machine.</summary>
    public Transform stage = null!;

    /// <summary>Shows the machine behind a page. Switched off in the hall itself, through which the player's own camera goes.</summary>
    public Camera stageCamera = null!;

    /// <summary>Floor, walls and lamps. Grows with the machine, so that the camera is always inside.</summary>
    public Transform room = null!;

    /// <summary>Metres from the stage to the walls of a room that has not grown.</summary>
    public float roomRadius = 50;

    public static KrVehicleHallController? Instance { get; private set; }

    protected override void OnEnable() => Instance = this;

    protected override void OnDisable()
    {
        if (ReferenceEquals(Instance, this)) Instance = null;
    }

    /// <summary>The place for a share of the round, 0 to 1.</summary>
    public Vector3 GetCameraPosition(float t) => On(cameraWay, t);

    public Vector3 GetCameraTargetPosition(float t) => On(lookWay, t);

    private Vector3 On(Vector3[] way, float t)
    {
        if (way.Length == 0) return Transform.Position;
        float at = t * way.Length;
        int i = (int)MathF.Floor(at);
        Vector3 before = Point(i - 1), from = Point(i), to = Point(i + 1), after = Point(i + 2);
        float u = at - i;
        Vector3 slope = (to - before) / 2, nextSlope = (after - from) / 2, way3 = 2 * (from - to) + slope + nextSlope;
        return Transform.ToWorldPoint(from + u * (slope + u * (3 * (to - from) - 2 * slope - nextSlope + u * way3)));

        Vector3 Point(int index) => way[(index + way.Length) % way.Length];
    }

    // One machine on the floor of the hall, with a light and a camera of its own.

    /// <summary>How far to the left of the picture's middle the machine stands, as a share of the picture's width.</summary>
    public float Aside { get; set; }

    /// <summary>How far above the picture's middle it stands, as a share of the picture's height.</summary>
    public float Lift { get; set; }

    /// <summary>Null in a game without a hall, such as a small scene.</summary>
    public static KrVehicleHallController? Open()
    {
        if (Instance) return Instance;
        return Resources.Exists<Template>(TemplatePath)
            ? Resources.Create(TemplatePath, place, Quaternion.Identity)!.Get<KrVehicleHallController>() : null;
    }

    public void Close()
    {
        if (KrUIManager.Instance) UnregisterFromLateUpdate();
        Object.Destroy();
    }

    public void Show(KrMachine.MachineID machine)
    {
        wanted = machine;
        RegisterForLateUpdate(KrUIManager.Instance);
        BringModel();
    }

    /// <summary>Turns the machine by an angle in degrees.</summary>
    public void TurnStage(float by)
    {
        turned += by;
        stage.LocalRotation = Turn.Euler(0, turned, 0);
    }

    public override void OnLateUpdate() => BringModel();

    private void BringModel()
    {
        if (model && fittedTo != Display.Size) Fit();
        if (wanted == shown) return;
        SceneObject? next = makeModel(wanted);
        if (next == null) return;
        if (model) model.Destroy();
        model = next;
        shown = wanted;
        stage.LocalRotation = Quaternion.Identity;
        model.Transform.SetParent(stage, keepWorld: false);
        model.Transform.SetLocalPose(Vector3.Zero, Quaternion.Identity);
        Frame(model);
        stage.LocalRotation = Turn.Euler(0, turned, 0);
        Arrived?.Invoke();
    }

    /// <summary>Goes so near that the whole machine can be seen from all sides.</summary>
    private void Frame(SceneObject machine)
    {
        Bounds bounds = BoundsOf(machine);
        machine.Transform.LocalPosition -= bounds.Center with { Y = 0 }; // it turns about its middle, wherever its own origin lies
        radius = new Vector2(bounds.Extents.X, bounds.Extents.Z).Length();
        height = bounds.Max.Y;
        Fit();
        turned = HasJib(radius, height) ? CraneComesIn : ComesIn;
    }

    /// <summary>Anew when the player gives the window another shape.</summary>
    private void Fit()
    {
        fittedTo = Display.Size;
        Place(stageCamera, radius, height);
        MakeWay(radius, height);
        float farthest = DistanceFor(stageCamera, radius, height);
        if (KrCameraManager.CurrentCamera is { } camera) farthest = MathF.Max(farthest, DistanceFor(camera, radius, height));
        room.LocalScale = new(MathF.Max(1, farthest * (1 + Clearance) / roomRadius));
    }

    /// <summary>The box round all of its parts, seen from the stage.</summary>
    private Bounds BoundsOf(SceneObject machine)
    {
        var all = new Bounds(Vector3.Zero, Vector3.One);
        foreach (MeshRenderer part in machine.GetAllInChildren<MeshRenderer>())
        {
            Bounds bounds = part.WorldBounds;
            all = all.Including(bounds with { Center = bounds.Center - stage.Position });
        }
        return all;
    }

    /// <summary>How far away a camera must be to see all of the machine.</summary>
    private static float DistanceFor(Camera camera, float radius, float height)
    {
        float tall = TallOf(camera);
        float wide = tall * PageShape;
        bool hasJib = HasJib(radius, height);
        float share = hasJib ? ShareOfJib : ShareOfWidth;
        float nearer = hasJib ? 0.75f : 0.5f; // the mast stands at the near end of the jib
        return radius * nearer + MathF.Max(height / 2 / (tall * ShareOfHeight), radius / (wide * share));
    }

    private static bool HasJib(float radius, float height) => height > Tower && radius > height * Jib;

    private static Vector3 TowardsCamera(float height) => height > Tower ? towardsTower : towardsMachine;

    private static float PageShape => MathF.Min((float)Display.Width / Display.Height, Kit.Frame.Width / Kit.Frame.Height);

    private static float TallOf(Camera camera) => MathF.Tan(camera.FieldOfView * MathF.PI / 360);

    /// <summary>From the machine to the point looked at, so that the machine stands beside the middle.</summary>
    /// <param name="aside">Share of the picture's width.</param>
    private static Vector3 ShiftFor(Camera camera, float aside, float radius, float height)
    {
        if (HasJib(radius, height)) aside -= RoomForRearArm;
        Vector3 across = Vector3.Normalize(Vector3.Cross(TowardsCamera(height), Vector3.UnitY));
        float wide = TallOf(camera) * PageShape;
        return across * (aside * 2 * wide * DistanceFor(camera, radius, height));
    }

    private void Place(Camera camera, float radius, float height)
    {
        float distance = DistanceFor(camera, radius, height);
        Vector3 towards = TowardsCamera(height);
        float low = height * 0.42f - Lift * 2 * TallOf(camera) * distance;
        Vector3 seen = stage.Position + Vector3.UnitY * low + ShiftFor(camera, Aside, radius, height);
        camera.Transform.Position = seen + towards * distance;
        camera.Transform.LookAt(seen);
    }

    /// <summary>The player's own camera goes round the machine, and rests beside it while the player reads.</summary>
    private void MakeWay(float radius, float height)
    {
        if (KrCameraManager.CurrentCamera is not { } camera) return;
        float distance = DistanceFor(camera, radius, height);
        Vector3 towards = TowardsCamera(height);
        cameraWay = new Vector3[WayPoints];
        lookWay = new Vector3[WayPoints];
        for (int i = 0; i < WayPoints; i++)
        {
            float angle = MathF.Atan2(towards.X, towards.Z) + i * MathF.Tau / WayPoints;
            cameraWay[i] = new Vector3(distance * MathF.Sin(angle), height * 0.42f + distance * towards.Y, distance * MathF.Cos(angle));
            lookWay[i] = new Vector3(0, height * 0.42f, 0);
        }
        Vector3 seen = lookWay[0] + ShiftFor(camera, HeroAside, radius, height);
        HeroTargetPosition!.LocalPosition = seen;
        HeroPosition!.LocalPosition = seen + towards * distance;
    }
}
