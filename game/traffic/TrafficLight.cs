using Kr.VisualFx;

namespace Kr.TrafficSystem;

/// <summary>The lights for those who come to a junction from one side. All lights of a junction begin their rounds together.</summary>
/// <param name="round">Seconds by which the junction's rounds begin later than others.</param>
/// <param name="isSecond">The other road's cars go first in each round.</param>
/// <param name="line">The middle of the line before which one stops, looking into the junction.</param>
/// <param name="halfLine">Metres from the middle of the line to its ends.</param>
/// <param name="heads">The lenses of each signal at this line.</param>
public sealed class TrafficLight(float round, bool isSecond, KrPoint line, float halfLine, TrafficLight.Head[] heads)
{
    /// <summary>Lenses, and the way they shine.</summary>
    public readonly record struct Head(Vector3 Red, Vector3 Yellow, Vector3 Green, Quaternion Towards);

    public enum Phase { Red, Yellow, Green }

    private const float GreenSeconds = 14, YellowSeconds = 3, ClearSeconds = 2;
    private const float Half = GreenSeconds + YellowSeconds + ClearSeconds;

    private static readonly Color red = new(1, 0.08f, 0.04f), yellow = new(1, 0.55f, 0.05f), green = new(0.1f, 1, 0.45f);

    private readonly KrQuellumReference?[] flares = new KrQuellumReference?[heads.Length];
    private Phase? shown;

    public KrPoint Line => line;

    public float HalfLine => halfLine;

    public Phase Now
    {
        get
        {
            double time = (Clock.Now + round + (isSecond ? Half : 0)) % (2 * Half);
            return time < GreenSeconds ? Phase.Green : time < GreenSeconds + YellowSeconds ? Phase.Yellow : Phase.Red;
        }
    }

    /// <summary>Burns while somebody may see it. To be called in each frame for lights that do.</summary>
    internal void Show()
    {
        Phase now = Now;
        if (now == shown) return;
        shown = now;
        for (int i = 0; i < heads.Length; i++)
        {
            if (!flares[i]) flares[i] = KrQuellumPool.Borrow(FlareType.TrafficLight);
            if (flares[i] is not { } flare || !flare) continue;
            Head head = heads[i];
            flare.Transform.SetPose(now == Phase.Red ? head.Red : now == Phase.Yellow ? head.Yellow : head.Green, head.Towards);
            flare.GlobalTintColor = now == Phase.Red ? red : now == Phase.Yellow ? yellow : green;
            flare.Enabled = true;
        }
    }

    internal void PutOut()
    {
        if (shown is null) return;
        shown = null;
        for (int i = 0; i < flares.Length; i++)
        {
            KrQuellumPool.GiveBack(FlareType.TrafficLight, flares[i]);
            flares[i] = null;
        }
    }
}
