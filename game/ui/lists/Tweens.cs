using static System.MathF;
using TweenType = Kr.UI.KrUIRecyclingScroller.TweenType;

namespace Kr.UI;

/// <summary>
/// The ways to ease a motion. Ten families have one curve that speeds up; its mirror image slows down, and one half of each makes the
/// third.
/// </summary>
public static class Tweens
{
    private const float Overshoot = 1.70158f, WideOvershoot = Overshoot * 1.525f, Period = 0.3f;

    /// <summary>The value after a share of the time, 0 to 1.</summary>
    public static float Between(TweenType type, float start, float end, float t) =>
        start + (end - start) * Share(type, Math.Clamp(t, 0, 1));

    private static float Share(TweenType type, float t)
    {
        if (type <= TweenType.linear) return t;
        if (type == TweenType.spring) return (t + Sin(t * PI * (0.2f + 2.5f * t * t * t)) * Pow(1 - t, 2.2f)) * (1 + 1.2f * (1 - t));
        int family = ((int)type - 3) / 3;
        return (((int)type - 3) % 3) switch
        {
            0 => In(family, t, Overshoot),
            1 => 1 - In(family, 1 - t, Overshoot),
            _ => t < 0.5f ? In(family, 2 * t, WideOvershoot) / 2 : 1 - In(family, 2 - 2 * t, WideOvershoot) / 2,
        };
    }

    private static float In(int family, float t, float overshoot) => family switch
    {
        0 => t * t,
        1 => t * t * t,
        2 => t * t * t * t,
        3 => t * t * t * t * t,
        4 => 1 - Cos(t * PI / 2),
        5 => Pow(2, 10 * (t - 1)),
        6 => 1 - Sqrt(1 - t * t),
        7 => 1 - Bounce(1 - t),
        8 => t * t * ((overshoot + 1) * t - overshoot),
        _ => t is 0 or 1 ? t : -Pow(2, 10 * (t - 1)) * Sin((t - 1 - Period / 4) * 2 * PI / Period),
    };

    private static float Bounce(float t) => t switch
    {
        < 1 / 2.75f => 7.5625f * t * t,
        < 2 / 2.75f => 7.5625f * (t - 1.5f / 2.75f) * (t - 1.5f / 2.75f) + 0.75f,
        < 2.5f / 2.75f => 7.5625f * (t - 2.25f / 2.75f) * (t - 2.25f / 2.75f) + 0.9375f,
        _ => 7.5625f * (t - 2.625f / 2.75f) * (t - 2.625f / 2.75f) + 0.984375f,
    };
}
