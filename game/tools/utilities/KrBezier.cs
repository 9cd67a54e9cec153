/*
 * Computes places and directions on a cubic Bézier curve given by four points: start, two handles,
 * end. GetPath gathers them from the two scene objects and samples the curve at even steps of t.
 * The static methods take any such array of four, with t from 0 to 1, and build each orientation
 * from the tangent and a normal.
 */
namespace Kr.Deprecated;

/// <summary>A curve between two objects. The scale of each, less 1, is its handle. Machines use the other class of this name.</summary>
public sealed class KrBezier
{
    /// <summary>
    /// Keeps orientations off the exact ends, where the tangent has no length if a handle coincides
    /// with its end point.
    /// </summary>
    private const float Ends = 0.001f;

    [Unused] public SceneObject startPoint = null!, endPoint = null!;

    /// <summary>Points from end to end, the more the finer.</summary>
    [Unused]
    public OrientedPoint[] GetPath(int edgeLoops)
    {
        Vector3[] points =
        [
            startPoint.Transform.Position, startPoint.Transform.LocalScale - Vector3.One,
            endPoint.Transform.LocalScale - Vector3.One, endPoint.Transform.Position,
        ];
        var path = new OrientedPoint[edgeLoops];
        for (int i = 0; i < edgeLoops; i++)
        {
            // Five loops give t = 0, 0.25, 0.5, 0.75, 1, so both ends are included. A single loop
            // would divide 0 by 0, and takes the start instead.
            float t = edgeLoops > 1 ? i / (edgeLoops - 1f) : 0;
            path[i] = new(GetPoint(points, t), GetOrientation3D(points, t, Vector3.UnitZ));
        }
        return path;
    }

    public static Vector3 GetPoint(Vector3[] points, float t)
    {
        float left = 1 - t;
        // The four weights add up to 1; at t = 0.5 they are 1/8, 3/8, 3/8, 1/8.
        return left * left * left * points[0] + 3 * left * left * t * points[1] + 3 * left * t * t * points[2] + t * t * t * points[3];
    }

    public static Vector3 GetTangent(Vector3[] points, float t)
    {
        float left = 1 - t;
        // The sum is a third of the curve's derivative; the factor doesn't matter, as only the
        // direction is kept.
        return Vector3.Normalize(-left * left * points[0] + (3 * left * left - 2 * left) * points[1] + (2 * t - 3 * t * t) * points[2]
            + t * t * points[3]);
    }

    public static Vector3 GetNormal2D(Vector3[] points, float t)
    {
        Vector3 tangent = GetTangent(points, t);
        // A quarter turn in the XY plane: the tangent (1, 0, 0) gives (0, 1, 0).
        return new(-tangent.Y, tangent.X, 0);
    }

    public static Vector3 GetNormal3D(Vector3[] points, float t, Vector3 up)
    {
        Vector3 tangent = GetTangent(points, t);
        // The inner product points sideways, the outer one back towards up, at right angles to the
        // tangent. An up parallel to the tangent leaves no sideways direction, and the result is
        // NaN.
        return Vector3.Cross(tangent, Vector3.Normalize(Vector3.Cross(up, tangent)));
    }

    [Unused] public static Quaternion GetOrientation2D(Vector3[] points, float t) => Look(GetTangent(points, t), GetNormal2D(points, t));

    public static Quaternion GetOrientation3D(Vector3[] points, float t, Vector3 up)
    {
        t = Math.Clamp(t, Ends, 1 - Ends);
        return Look(GetTangent(points, t), GetNormal3D(points, t, up));
    }

    private static Quaternion Look(Vector3 tangent, Vector3 normal) =>
        tangent == normal ? Quaternion.Identity : Turn.Look(tangent, normal);
}
