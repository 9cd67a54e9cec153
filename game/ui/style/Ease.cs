namespace Kr.UI;

/// <summary>How a motion gathers and loses speed. Nothing bounces.</summary>
public static class Ease
{
    public static float Linear(float t) => t;

    public static float Out(float t) => 1 - (1 - t) * (1 - t) * (1 - t);

    public static float In(float t) => t * t * t;

    /// <summary>Starts and ends very softly.</summary>
    public static float Quintic(float t) => t < 0.5f ? 16 * MathF.Pow(t, 5) : 1 + 16 * MathF.Pow(t - 1, 5);

    public static float Sine(float t) => 0.5f - 0.5f * MathF.Cos(MathF.PI * t);
}
