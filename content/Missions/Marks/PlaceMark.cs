using Kr.TrafficSystem;
using Kr.UI;

namespace Kr.Content.Missions;

/// <summary>The sign over a place or machine to which a mission leads: an arrow that points down, turns and bobs.</summary>
internal sealed class PlaceMark : Component, IFrameHook, ILateFrameHook
{
    private const float DEGREES_PER_SECOND = 70, HEIGHT_OF_BOB = 0.35f, BOBS_PER_SECOND = 0.6f;

    /// <summary>Half widths and heights of the arrow, from its tip upwards.</summary>
    private const float HEAD = 1.1f, HEAD_TOP = 1.3f, SHAFT = 0.45f, TOP = 2.5f;

    /// <summary>Metres from the eye below which the arrow shrinks: on a machine close by it would fill the picture and leave it.</summary>
    private const float FULL_SIZE_FROM = 25;

    private const float LEAST_SIZE = 0.2f;

    /// <summary>Metres from the camera, and from its line of sight to the player's machine, at which a sign hides the view.</summary>
    private const float NEAR = 7, BESIDE = 1.8f;

    /// <summary>
    /// The share of the picture's height above which the instructions lie, and metres by which a sign comes down to be seen below them.
    /// </summary>
    private const float BELOW_HINTS = 0.7f, MOST_DOWN = 4.5f;

    /// <summary>The same for the picture itself: where one looks down steeply at his work, a sign would be above that.</summary>
    private const float IN_PICTURE = 0.97f;

    private static readonly Lazy<Mesh> arrow = new(static () => Arrow(Color.Hex(0xFFB81C)));
    private static readonly Material paint = new("Unlit", "Place mark");

    private MeshRenderer shape = null!;
    private float rest, down;

    /// <summary>There is room below it: a sign over a machine would come down into that.</summary>
    private bool isOverPlace;

    public static void Register()
    {
        Resources.Register("MissionObjects/MachineTriggerIndicator", static () => Build(isOverPlace: true));
        Resources.Register("MissionObjects/CurrentMachineIndicator", static () => Build(isOverPlace: false));
    }

    private static SceneObject Build(bool isOverPlace)
    {
        var root = new SceneObject("Place mark");
        var shape = new SceneObject("Arrow", root);
        MeshRenderer look = shape.Add<MeshRenderer>(static renderer =>
        {
            renderer.Mesh = arrow.Value;
            renderer.Material = paint;
        });
        shape.Add<PlaceMark>(mark =>
        {
            mark.shape = look;
            mark.isOverPlace = isOverPlace;
        });
        return root;
    }

    protected override void OnCreate() => rest = Transform.LocalPosition.Y;

    public void OnFrame()
    {
        float time = (float)Clock.UnscaledNow;
        Transform.LocalRotation = Turn.Euler(0, time * DEGREES_PER_SECOND % 360, 0);
        Transform.LocalPosition = new(0, rest - down + HEIGHT_OF_BOB * MathF.Sin(time * BOBS_PER_SECOND * MathF.Tau), 0);
        if (Camera.Main is not { } eye || !eye) return;
        float away = Vector3.Distance(eye.Transform.Position, Transform.Position);
        Transform.LocalScale = new(Math.Clamp(away / FULL_SIZE_FROM, LEAST_SIZE, 1));
    }

    /// <summary>When the camera has moved.</summary>
    public void OnLateFrame()
    {
        if (KrCameraManager.CurrentCamera is not { } camera) return;
        Vector3? machine = KrMachineManager.CurrentMachine is { } driven ? driven.GetPosition() : null;
        float size = Transform.WorldScale.Y;
        Transform place = Transform.Parent!;
        bool isHigh = isOverPlace && place.LocalScale.Y >= 1;
        down = isHigh ? WayDown(camera, place.Position + new Vector3(0, rest + TOP * size, 0)) : 0;
        bool isOutOfPicture = isHigh && IsBelowPicture(camera, place.Position - new Vector3(0, MOST_DOWN, 0));
        shape.Enabled = !isOutOfPicture && !HidesView(Transform.ToWorldPoint(new(0, TOP / 2, 0)), size, camera.Transform.Position, machine);
        // Whether a wall hides it is asked last: that costs most.
        if (shape.Enabled && OnScreen(camera, size) is { } part && KrUIHUDController.Covers(part)
            && KrTrafficSystemManager.IsSeen(Transform.Position))
            KrUIHUDController.SeeThrough(part);
    }

    private Rect? OnScreen(Camera camera, float size)
    {
        Vector3 aside = camera.Transform.Right * HEAD * size;
        Vector3 low = camera.WorldToView(Transform.Position - aside);
        Vector3 high = camera.WorldToView(Transform.ToWorldPoint(new(0, TOP, 0)) + aside);
        if (low.Z <= 0 || high.Z <= 0) return null;
        Vector2 corner = new Vector2(low.X, low.Y) * Display.Size, extent = new Vector2(high.X - low.X, high.Y - low.Y) * Display.Size;
        return new(corner.X, corner.Y, extent.X, extent.Y);
    }

    /// <summary>
    /// The place is nearer than what one sees of the ground, or behind the eye. A sign high above it would seem to hang over what stands
    /// farther away.
    /// </summary>
    internal static bool IsBelowPicture(Camera camera, Vector3 place) => camera.WorldToView(place) is { Z: <= 0 } or { Y: < 0 };

    /// <summary>Metres by which the sign has to hang lower. From afar that would hardly show, and it stays where it is.</summary>
    /// <param name="top">Of a sign in its place.</param>
    internal static float WayDown(Camera camera, Vector3 top)
    {
        const int Steps = 6;
        float highest = IsAbove(BELOW_HINTS, MOST_DOWN) ? IN_PICTURE : BELOW_HINTS;
        if (!IsAbove(highest, 0) || IsAbove(highest, MOST_DOWN)) return 0;
        float least = 0, most = MOST_DOWN;
        for (int step = 0; step < Steps; step++)
        {
            float middle = (least + most) / 2;
            if (IsAbove(highest, middle)) least = middle;
            else most = middle;
        }
        return most;

        bool IsAbove(float share, float lower) => camera.WorldToView(top - new Vector3(0, lower, 0)) is { Z: > 0 } seen && seen.Y > share;
    }

    /// <summary>Whether a sign fills the picture, or stands before the player's machine.</summary>
    /// <param name="middle">Of the sign.</param>
    /// <param name="size">1 for a sign in full size.</param>
    internal static bool HidesView(Vector3 middle, float size, Vector3 eye, Vector3? machine)
    {
        if (Vector3.Distance(middle, eye) < NEAR * size) return true;
        if (machine is not { } seen) return false;
        Vector3 sight = seen - eye;
        float share = Vector3.Dot(middle - eye, sight) / sight.LengthSquared();
        return share is > 0 and < 1 && Vector3.Distance(middle, eye + sight * share) < BESIDE * size;
    }

    /// <summary>Each face is shaded by hand, as nothing lights it.</summary>
    private static Mesh Arrow(Color color)
    {
        var corners = new List<Vector3>();
        var colors = new List<Color32>();
        for (int side = 0; side < 4; side++)
        {
            float light = side % 2 == 0 ? 0.95f : 0.75f;
            Add(light, Vector3.Zero, Corner(side, HEAD, HEAD_TOP), Corner(side + 1, HEAD, HEAD_TOP));
            Add(0.6f, Corner(side, HEAD, HEAD_TOP), Corner(side, SHAFT, HEAD_TOP), Corner(side + 1, SHAFT, HEAD_TOP),
                Corner(side + 1, HEAD, HEAD_TOP));
            Add(light, Corner(side, SHAFT, HEAD_TOP), Corner(side, SHAFT, TOP), Corner(side + 1, SHAFT, TOP),
                Corner(side + 1, SHAFT, HEAD_TOP));
            Add(1, new(0, TOP, 0), Corner(side + 1, SHAFT, TOP), Corner(side, SHAFT, TOP));
        }
        var mesh = new Mesh(
            "Place mark") { Vertices = [.. corners], Colors = [.. colors], Indices = [.. Enumerable.Range(0, corners.Count)] };
        mesh.RecalculateNormals();
        mesh.RecalculateBounds();
        return mesh;

        void Add(float light, params Vector3[] face)
        {
            for (int i = 2; i < face.Length; i++) corners.AddRange([face[0], face[i - 1], face[i]]);
            colors.AddRange(Enumerable.Repeat((Color32)new Color(color.R * light, color.G * light, color.B * light),
                (face.Length - 2) * 3));
        }
    }

    private static Vector3 Corner(int side, float width, float height)
    {
        (float sin, float cos) = MathF.SinCos((side + 0.5f) * MathF.PI / 2);
        return new(width * sin, height, width * cos);
    }
}
