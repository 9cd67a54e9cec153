namespace Kr;

public static class QuaternionExtension
{
    /// <summary>Whether two rotations differ by less than so many degrees.</summary>
    public static bool AlmostEquals(this Quaternion q, Quaternion other, float maxAngle) => Turn.Angle(q, other) < maxAngle;

    /// <summary>True for an empty rotation, and also for a half turn whose w is exactly 0.</summary>
    public static bool IsInvalid(this Quaternion q) => q.W == 0;
}
