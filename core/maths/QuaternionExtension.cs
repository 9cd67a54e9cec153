namespace Kr;

public static class QuaternionExtension
{
    /// <summary>Whether two rotations differ by less than so many degrees.</summary>
    public static bool AlmostEquals(this Quaternion q, Quaternion other, float maxAngle) => Turn.Angle(q, other) < maxAngle;

    /// <summary>The same rotation with a length of 1; an empty one gives no numbers.</summary>
    [Unused] public static Quaternion Normalize(this Quaternion q) => Quaternion.Normalize(q);

    /// <summary>True for an empty rotation, and also for a half turn whose w is exactly 0.</summary>
    [Unused] public static bool IsInvalid(this Quaternion q) => q.W == 0;
}
