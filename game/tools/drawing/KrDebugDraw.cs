namespace Kr.Debugging;

/// <summary>
/// Draws simple shapes into the world for one frame, for whoever looks for a fault. They are seen where the debug menu's option is on;
/// solid shapes also wherever the caller wants it.
/// </summary>
public static partial class KrDebugDraw
{
    /// <summary>Behind everything else, so that nothing covers it.</summary>
    private const int LastQueue = 10000;
    private const int SphereSubdivisions = 3;
    private const float LineWidth = 0.01f;

    private static readonly MeshCreator creator = new();

    private static Material? material, materialDepth;
    private static Mesh? solidSphere, solidCube;

    /// <summary>The developer wants to see the shapes of all parts. Off in every build for players.</summary>
    public static bool IsShown { get; set; }

    /// <summary>Covers whatever stands in front.</summary>
    public static Material Material => material ??= new Material("Unlit", "KrDebug/DebugDraw") { TestsDepth = false, Queue = LastQueue };

    /// <summary>Hidden by what stands in front.</summary>
    public static Material MaterialDepth => materialDepth ??= new Material("Unlit", "KrDebug/DebugDrawDepth");

    /// <param name="size">The diameter.</param>
    public static void Sphere(Vector3 position, float size = 0.1f, Color? color = null, bool drawInBuild = false) =>
        Sphere(position, size, color, drawInBuild, Material);

    private static void Sphere(Vector3 position, float size, Color? color, bool drawInBuild, Material seenAs)
    {
        if (!IsShown && !drawInBuild) return;
        solidSphere ??= creator.CreateSphere(SphereSubdivisions);
        Show(solidSphere, Matrix4x4.CreateScale(size / 2) * Matrix4x4.CreateTranslation(position), color ?? Color.Black, seenAs);
    }

    private static void Box(Vector3 middle, Vector3 extents, Quaternion rotation, Color color, Material seenAs)
    {
        solidCube ??= creator.CreateCube(0);
        Matrix4x4 at = Matrix4x4.CreateScale(extents) * Matrix4x4.CreateFromQuaternion(rotation);
        at.Translation = middle;
        Show(solidCube, at, color, seenAs);
    }

    private static void Show(Mesh shape, in Matrix4x4 at, Color color, Material seenAs) =>
        Draw.Mesh(shape, at, seenAs, shadows: ShadowCasting.Off, tint: color);

    // What is drawn of lines. Nobody sees it without the debug menu's option.

    public static void Line(Vector3 start, Vector3 end, Color color, float width = LineWidth)
    {
        Vector3 way = end - start;
        if (!IsShown || way.LengthSquared() < 1e-8f) return;
        Box((start + end) / 2, new Vector3(width, width, way.Length()) / 2, Turn.Look(way), color, Material);
    }

    public static void Arrow(Vector3 start, Vector3 end, Color? color = null, float arrowHeadLength = 0.25f, float arrowHeadAngle = 20) =>
        ArrowDirection(start, end - start, color, arrowHeadLength, arrowHeadAngle);

    public static void ArrowDirection(
        Vector3 positon, Vector3 direction, Color? color = null, float arrowHeadLength = 0.25f, float arrowHeadAngle = 20)
    {
        if (!IsShown || direction.LengthSquared() < 1e-8f) return;
        Color seen = color ?? Color.White;
        Vector3 tip = positon + direction;
        Line(positon, tip, seen);
        Quaternion along = Turn.Look(direction);
        ReadOnlySpan<Vector3> heads =
            [new(arrowHeadAngle, 0, 0), new(-arrowHeadAngle, 0, 0), new(0, arrowHeadAngle, 0), new(0, -arrowHeadAngle, 0)];
        foreach (Vector3 angles in heads)
            Line(tip, tip + Vector3.Transform(-Vector3.UnitZ * arrowHeadLength, along * Turn.Euler(angles)), seen);
    }

    /// <param name="width">Of the lines, in centimetres.</param>
    public static void BoundsBox(Vector3 position, Vector3 extents, Quaternion rotation, float width = 1, Color? color = null)
    {
        if (!IsShown) return;
        for (int axis = 0; axis < 3; axis++)
            for (int edge = 0; edge < 4; edge++)
            {
                Vector3 start = -extents;
                if ((edge & 1) != 0) start[(axis + 1) % 3] *= -1;
                if ((edge & 2) != 0) start[(axis + 2) % 3] *= -1;
                Vector3 end = start;
                end[axis] *= -1;
                Line(position + Vector3.Transform(start, rotation), position + Vector3.Transform(end, rotation), color ?? Color.White,
                    width * LineWidth);
            }
    }

    // Thick lines as part of a mesh.

    /// <summary>A copy with room for more.</summary>
    public static Vector3[] ResizeVertices(Vector3[] ovs, int ns)
    {
        Array.Resize(ref ovs, ovs.Length + ns);
        return ovs;
    }

    /// <summary>A copy with room for more.</summary>
    public static int[] ResizeTriangles(int[] ovs, int ns)
    {
        Array.Resize(ref ovs, ovs.Length + ns);
        return ovs;
    }

    // Words in the world.

    /// <param name="fontSize">-1 for a size that can be read.</param>
    public static void Text(string text, Vector3 position, Color color, int fontSize = -1, bool isBold = false)
    {
        if (IsShown) KrDebugLabels.Show(text, position, color, fontSize, isBold);
    }
}
