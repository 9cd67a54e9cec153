namespace Kr;

/// <summary>Carries numbers from one range to another, without limits.</summary>
[Unused]
public static class FloatExtensions
{
    public static float Remap(this float value, float from1, float to1, float from2, float to2) =>
        (value - from1) / (to1 - from1) * (to2 - from2) + from2;

    public static float Remap01(this float value, float target) => value / target;
}
