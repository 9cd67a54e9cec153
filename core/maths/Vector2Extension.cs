/*
 * Compares squared distances, which spares the root; a NaN component makes AlmostEquals false, so
 * IsNaN tests for it separately.
 */
namespace Kr;

public static class Vector2Extension
{
    public static bool AlmostEquals(this Vector2 v, Vector2 other, float sqrMagnitudePrecision = Vector3Extension.SamePrecision) =>
        Vector2.DistanceSquared(v, other) < sqrMagnitudePrecision;

    public static bool IsNaN(this Vector2 v) => float.IsNaN(v.X) || float.IsNaN(v.Y);
}
