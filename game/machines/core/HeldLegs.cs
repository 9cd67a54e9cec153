using Kr.UI;

namespace Kr.MachineSystem;

/// <summary>Notices that outriggers which come out no longer get on.</summary>
internal sealed class HeldLegs
{
    /// <summary>Of all legs together, as states.</summary>
    private const float LeastWay = 0.02f;

    /// <summary>Seconds. A leg that knows what bars it, or finds no ground, has all taken in sooner.</summary>
    private const float Patience = 6;

    private float lastWay, seconds;

    /// <summary>Knows what stands beside them. What is below them, or is earth, may carry them.</summary>
    public KrStandstill Sides { get; } = new();

    /// <summary>Says why the legs come in again. It stays until they are in.</summary>
    public KrUIMessageWindow.KrUIMessageWindowData? Warning { get; set; }

    public void BeginAnew() => seconds = 0;

    /// <summary>Asked in each physics step.</summary>
    /// <param name="way">How far all are out.</param>
    public bool AreHeld(float way)
    {
        seconds += Clock.Step;
        if (MathF.Abs(way - lastWay) > LeastWay)
        {
            lastWay = way;
            seconds = 0;
        }
        return seconds >= Patience;
    }
}
