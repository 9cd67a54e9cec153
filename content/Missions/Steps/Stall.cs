namespace Kr.Content.Missions;

/// <summary>Notices that the player has pushed a part's lever for some time, but what it touches is stronger.</summary>
internal sealed class Stall
{
    private const float SECONDS = 0.7f;

    private readonly Attention attention = new();
    private float before;
    private double since;

    public bool Holds(KrMovementComponent part)
    {
        const float Still = 0.01f, End = 0.005f; // shares of its way
        bool isPushed = !attention.Resume() && (part.IsHeldBack || part.Push != 0 && part.state is > End and < 1 - End);
        if (isPushed && MathF.Abs(part.state - before) <= Still) return Clock.Now - since >= SECONDS;
        before = part.state;
        since = Clock.Now;
        return false;
    }
}
