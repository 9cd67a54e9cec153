/*
 * Draws cubes, spheres, boxes and angles at once, and separately builds flat lines as mesh data.
 * The cube overloads differ only in the material they pass to the private Cube, which hands half
 * sizes to Box. MakeQuad computes four corners in a fixed order, and AddLine relies on that order
 * when it puts them at the end of a mesh with the matching indices.
 */
namespace Kr.Debugging;

// What the delivered game never uses.
public static partial class KrDebugDraw
{
    private const float AngleRadius = 1;
    private const int AngleSteps = 12;

    /// <summary>
    /// Corners 0 and 1 lie at the start of the line, 2 and 3 at its end. Both triangles share the
    /// edge from 1 to 2 and wind the same way, so the quad faces one side only.
    /// </summary>
    private static readonly int[] quadIndices = [0, 1, 2, 1, 3, 2];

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

    private static void Cube(Vector3 position, Quaternion rotation, float size, Color? color, bool drawInBuild, Material seenAs)
    {
        // The shared cube is 2 wide, so an edge of 1 needs a scale of 0.5. Either condition is
        // enough to draw, unlike for lines, which need IsShown.
        if (IsShown || drawInBuild) Box(position, new Vector3(size / 2), rotation, color ?? Color.White, seenAs);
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

    /// <summary>Both directions as arrows, and an arc between them.</summary>
    /// <param name="radius">0 for a metre.</param>
    [Unused]
    public static void Angle(Vector3 position, Vector3 vector1, Vector3 vector2, Color color, float radius = 0, Color? arrow1color = null,
        Color? arrow2color = null, bool showText = true, Color? textColor = null)
    {
        // A zero vector has no direction, and normalizing it would give NaN.
        if (!IsShown || vector1 == Vector3.Zero || vector2 == Vector3.Zero) return;
        float reach = radius > 0 ? radius : AngleRadius;
        Vector3 from = Vector3.Normalize(vector1);
        Vector3 to = Vector3.Normalize(vector2);
        ArrowDirection(position, from * reach, arrow1color ?? color);
        ArrowDirection(position, to * reach, arrow2color ?? color);
        float angle = MathF.Acos(Math.Clamp(Vector3.Dot(from, to), -1, 1)) * 180 / MathF.PI;
        // The order of the factors decides which way the arc turns; swapped, it would run away
        // from vector2.
        Vector3 axis = Vector3.Cross(from, to);
        Vector3 last = position + from * reach;
        for (int step = 1; step <= AngleSteps; step++)
        {
            // Each point is turned afresh from the first direction, so rounding doesn't add up. At
            // 90 degrees the points are 7.5 degrees apart.
            Vector3 next = position + Vector3.Transform(from * reach, Turn.About(axis, angle * step / AngleSteps));
            Line(last, next, color);
            last = next;
        }
        if (showText) Text($"{angle:0.#}°", position + (from + to) * reach / 2, textColor ?? color);
    }

    /// <summary>The four corners of a line with this width.</summary>
    [Unused]
    public static Vector3[] MakeQuad(Vector3 start, Vector3 end, float width)
    {
        // The inner product is square to the plane through the origin and both ends, so the quad
        // lies in that plane and the ends must span one with the origin. From (1, 0, 0) to (1, 1,
        // 0) with width 0.2, aside is (-0.1, 0, 0).
        Vector3 aside = Vector3.Normalize(Vector3.Cross(Vector3.Cross(start, end), end - start)) * width / 2;
        return [start + aside, start - aside, end + aside, end - aside];
    }

    /// <param name="tmp">The line takes the place of the last one.</param>
    [Unused]
    public static void AddLine(Mesh m, Vector3[] quad, bool tmp)
    {
        // An empty mesh has no last line to replace, so it grows even for a temporary one.
        if (!tmp || m.Vertices.Length == 0)
        {
            m.Vertices = ResizeVertices(m.Vertices, quad.Length);
            m.Indices = ResizeTriangles(m.Indices, quadIndices.Length);
        }
        // With four vertices present and four added, first is 4 and the new indices are 4, 5, 6,
        // 5, 7, 6. Without growth the same sum finds the last quad, which must have as many
        // corners as the new one.
        int first = m.Vertices.Length - quad.Length;
        quad.CopyTo(m.Vertices, first);
        for (int i = 0; i < quadIndices.Length; i++) m.Indices[m.Indices.Length - quadIndices.Length + i] = first + quadIndices[i];
        m.RecalculateBounds();
        m.Changed();
    }
}
