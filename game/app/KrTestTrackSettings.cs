using Kr.VisualFx;

namespace Kr;

/// <summary>On the test track it is always noon.</summary>
public static class KrTestTrackSettings
{
    public static void SetValues()
    {
        if (KrVisualFxSystem.Instance is not { } fx || !fx) return;
        fx.AnimateDayTime = false;
        fx.SetDaytime(0.5f, instant: true);
    }
}
