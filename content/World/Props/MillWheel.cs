namespace Kr.Content.World;

/// <summary>Turns about its x axis, below the water that falls on it.</summary>
internal sealed class MillWheel : Component, IFrameHook
{
    private const float DegreesPerSecond = 22;

    public void OnFrame() => Transform.LocalRotation = Turn.Euler(-(float)(Clock.Now * DegreesPerSecond % 360), 0, 0);
}
