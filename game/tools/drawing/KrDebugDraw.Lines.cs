/*
 * Builds lines, arrows, wire boxes and angles out of stretched solid cubes. Each shape is broken
 * down into calls of Line, which lays one thin box along a segment with the material that ignores
 * depth. An arrow is a shaft and four head strokes, a box is twelve edges, and an angle is two
 * arrows with a chain of short chords. While IsShown is false nothing is drawn.
 */
namespace Kr.Debugging;

// What is drawn of lines. Nobody sees it without the debug menu's option.
public static partial class KrDebugDraw
{
    private const float AngleRadius = 1;
    private const int AngleSteps = 12;

    public static void Line(Vector3 start, Vector3 end, Color color, float width = LineWidth)
    {
        // Anything shorter than 0.0001 is dropped, since it has no usable direction for Turn.Look.
        Vector3 way = end - start;
        if (!IsShown || way.LengthSquared() < 1e-8f) return;
        // Box scales a cube that reaches from -1 to 1, so it wants half sizes: length 2 and width
        // 0.01 give (0.005, 0.005, 1). The length goes on Z, the axis that is turned along the
        // way.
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
        // A stroke starts as a vector back along Z, is tilted by its own angles and only then
        // turned with the arrow. Its length doesn't shrink with a short arrow.
        foreach (Vector3 angles in heads)
            Line(tip, tip + Vector3.Transform(-Vector3.UnitZ * arrowHeadLength, along * Turn.Euler(angles)), seen);
    }

    public static void BoundsBox(
        Bounds bounds, Vector3 position = default, Quaternion? rotation = null, float width = 1, Color? color = null)
    {
        Quaternion turn = rotation ?? Quaternion.Identity;
        // The centre is turned as well, so the box swings around position and not around its own
        // middle.
        BoundsBox(position + Vector3.Transform(bounds.Center, turn), bounds.Extents, turn, width, color);
    }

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
                // Two bits choose one of the four parallel edges. Axis 0 with edge 1 runs from
                // (-x, +y, -z) to (+x, +y, -z).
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
    public static void Angle(Vector3 position, Vector3 vector1, Vector3 vector2, Color color, float radius = 0, Color? arrow1color = null,
        Color? arrow2color = null, bool showText = true, Color? textColor = null)
    {
        if (!IsShown || vector1 == Vector3.Zero || vector2 == Vector3.Zero) return;
        float reach = radius > 0 ? radius : AngleRadius;
        Vector3 from = Vector3.Normalize(vector1);
        Vector3 to = Vector3.Normalize(vector2);
        ArrowDirection(position, from * reach, arrow1color ?? color);
        ArrowDirection(position, to * reach, arrow2color ?? color);
        // Rounding can push the product of two unit vectors just past 1, where Acos gives NaN.
        float angle = MathF.Acos(Math.Clamp(Vector3.Dot(from, to), -1, 1)) * 180 / MathF.PI;
        Vector3 axis = Vector3.Cross(from, to);
        Vector3 last = position + from * reach;
        for (int step = 1; step <= AngleSteps; step++)
        {
            Vector3 next = position + Vector3.Transform(from * reach, Turn.About(axis, angle * step / AngleSteps));
            Line(last, next, color);
            last = next;
        }
        // Halfway between the two arrow tips; for a right angle and a reach of 1 that is about
        // 0.71 from position.
        if (showText) Text($"{angle:0.#}°", position + (from + to) * reach / 2, textColor ?? color);
    }
}
