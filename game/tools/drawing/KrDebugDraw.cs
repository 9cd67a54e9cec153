namespace Kr.Debugging;

/// <summary>
/// Draws simple shapes into the world for one frame, for whoever looks for a fault. They are seen where the debug menu's option is on;
/// solid shapes also wherever the caller wants it.
/// </summary>
public static class KrDebugDraw
{
    /// <summary>Behind everything else, so that nothing covers it.</summary>
    private const int LastQueue = 10000;
    private const int SphereSubdivisions = 3;
    private const float LineWidth = 0.01f;

    private static readonly MeshCreator creator = new();

    private static Material? material, materialDepth;
    private static Mesh? solidSphere, solidCube;

    private const float AngleRadius = 1;
    private const int AngleSteps = 12;

    private static readonly int[] quadIndices = [0, 1, 2, 1, 3, 2];

    /// <summary>The developer wants to see the shapes of all parts. Off in every build for players.</summary>
    public static bool IsShown { get; set; }

    /// <summary>Covers whatever stands in front.</summary>
    public static Material Material => material ??= new Material("Unlit", "KrDebug/DebugDraw") { TestsDepth = false, Queue = LastQueue };

    /// <summary>Hidden by what stands in front.</summary>
    public static Material MaterialDepth => materialDepth ??= new Material("Unlit", "KrDebug/DebugDrawDepth");

    /// <param name="size">The diameter.</param>
    public static void Sphere(Vector3 position, float size = 0.1f, Color? color = null, bool drawInBuild = false) =>
        Sphere(position, size, color, drawInBuild, Material);

    [Unused]
    public static void SphereOccluded(Vector3 position, float size = 0.1f, Color? color = null, bool drawInBuild = false) =>
        Sphere(position, size, color, drawInBuild, MaterialDepth);

    /// <param name="size">The length of an edge.</param>
    [Unused]
    public static void Cube(Vector3 position, Quaternion rotation, float size = 1, Color? color = null, bool drawInBuild = false) =>
        Cube(position, rotation, size, color, drawInBuild, Material);

    [Unused]
    public static void CubeOccluded(Vector3 position, Quaternion rotation, float size = 1, Color? color = null, bool drawInBuild = false) =>
        Cube(position, rotation, size, color, drawInBuild, MaterialDepth);

    private static void Sphere(Vector3 position, float size, Color? color, bool drawInBuild, Material seenAs)
    {
        if (!IsShown && !drawInBuild) return;
        solidSphere ??= creator.CreateSphere(SphereSubdivisions);
        Show(solidSphere, Matrix4x4.CreateScale(size / 2) * Matrix4x4.CreateTranslation(position), color ?? Color.Black, seenAs);
    }

    private static void Cube(Vector3 position, Quaternion rotation, float size, Color? color, bool drawInBuild, Material seenAs)
    {
        if (IsShown || drawInBuild) Box(position, new Vector3(size / 2), rotation, color ?? Color.White, seenAs);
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

    [Unused]
    public static void BoundsBox(
        Bounds bounds, Vector3 position = default, Quaternion? rotation = null, float width = 1, Color? color = null)
    {
        Quaternion turn = rotation ?? Quaternion.Identity;
        BoundsBox(position + Vector3.Transform(bounds.Center, turn), bounds.Extents, turn, width, color);
    }

    [Unused]
    public static void BoundsBox(
        Vector3 position, Vector3 center, Vector3 extents, Quaternion rotation, float width = 1, Color? color = null) =>
        BoundsBox(position + Vector3.Transform(center, rotation), extents, rotation, width, color);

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

    /// <summary>Both directions as arrows, and an arc between them.</summary>
    /// <param name="radius">0 for a metre.</param>
    [Unused]
    public static void Angle(Vector3 position, Vector3 vector1, Vector3 vector2, Color color, float radius = 0, Color? arrow1color = null,
        Color? arrow2color = null, bool showText = true, Color? textColor = null)
    {
        if (!IsShown || vector1 == Vector3.Zero || vector2 == Vector3.Zero) return;
        float reach = radius > 0 ? radius : AngleRadius;
        Vector3 from = Vector3.Normalize(vector1);
        Vector3 to = Vector3.Normalize(vector2);
        ArrowDirection(position, from * reach, arrow1color ?? color);
        ArrowDirection(position, to * reach, arrow2color ?? color);
        float angle = MathF.Acos(Math.Clamp(Vector3.Dot(from, to), -1, 1)) * 180 / MathF.PI;
        Vector3 axis = Vector3.Cross(from, to);
        Vector3 last = position + from * reach;
        for (int step = 1; step <= AngleSteps; step++)
        {
            Vector3 next = position + Vector3.Transform(from * reach, Turn.About(axis, angle * step / AngleSteps));
            Line(last, next, color);
            last = next;
        }
        if (showText) Text($"{angle:0.#}°", position + (from + to) * reach / 2, textColor ?? color);
    }

    // Thick lines as part of a mesh.

    /// <summary>The four corners of a line with this width.</summary>
    [Unused]
    public static Vector3[] MakeQuad(Vector3 start, Vector3 end, float width)
    {
        Vector3 aside = Vector3.Normalize(Vector3.Cross(Vector3.Cross(start, end), end - start)) * width / 2;
        return [start + aside, start - aside, end + aside, end - aside];
    }

    /// <param name="tmp">The line takes the place of the last one.</param>
    [Unused]
    public static void AddLine(Mesh m, Vector3[] quad, bool tmp)
    {
        if (!tmp || m.Vertices.Length == 0)
        {
            m.Vertices = ResizeVertices(m.Vertices, quad.Length);
            m.Indices = ResizeTriangles(m.Indices, quadIndices.Length);
        }
        int first = m.Vertices.Length - quad.Length;
        quad.CopyTo(m.Vertices, first);
        for (int i = 0; i < quadIndices.Length; i++) m.Indices[m.Indices.Length - quadIndices.Length + i] = first + quadIndices[i];
        m.RecalculateBounds();
        m.Changed();
    }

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
