namespace Kr.Content.World;

/// <summary>
/// Sine and its like for laying out the country. Those of <see cref="MathF"/> differ from system to system in the last digit, which is
/// enough to move a house and all that follow it in its row. Worked out in double precision and rounded, they agree.
/// </summary>
internal static class PortableMath
{
    public static float Sin(float angle) => (float)Math.Sin(angle);

    public static float Cos(float angle) => (float)Math.Cos(angle);

    public static float Tan(float angle) => (float)Math.Tan(angle);

    public static float Atan2(float y, float x) => (float)Math.Atan2(y, x);

    public static float Pow(float x, float exponent) => (float)Math.Pow(x, exponent);

    public static float Exp(float x) => (float)Math.Exp(x);
}
