namespace Kr;

/// <summary>Steps from a present value towards its goal; t is held between 0 and 1.</summary>
internal static class KrGlide
{
    public static float Lerp(float a, float b, float t) => a + (b - a) * Math.Clamp(t, 0, 1);

    public static Vector3 Lerp(Vector3 a, Vector3 b, float t) => Vector3.Lerp(a, b, Math.Clamp(t, 0, 1));

    /// <summary>The shorter way round.</summary>
    public static Quaternion Lerp(Quaternion a, Quaternion b, float t) => Quaternion.Lerp(a, b, Math.Clamp(t, 0, 1));

    /// <summary>Degrees, the shorter way round.</summary>
    public static float LerpAngle(float a, float b, float t) => a + Turn.Difference(a, b) * Math.Clamp(t, 0, 1);
}
