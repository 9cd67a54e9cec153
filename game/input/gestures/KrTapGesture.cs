namespace Kr;

/// <summary>Short touches with one finger or the left mouse button, as many as asked for in quick succession.</summary>
public sealed class KrTapGesture : KrGesture
{
    /// <summary>Seconds that a tap may last, and that may pass before the next.</summary>
    private const float LongestTap = 0.3f, LongestGap = 0.3f;

    public int numberOfTaps = 1;

    /// <summary>Waits whether another tap follows, which would make it something else.</summary>
    public bool waitsForMore;

    private int taps;
    private double lastTap;
    private Vector2 position;

    /// <summary>Told where.</summary>
    public event Action<Vector2>? Tapped;

    public override void Look(KrHands hands)
    {
        bool isGapOver = Clock.UnscaledNow > lastTap + LongestGap;
        if (isGapOver && taps > 0 && !IsTouching(hands))
        {
            if (waitsForMore && taps == numberOfTaps) Tapped?.Invoke(position);
            taps = 0;
        }
        for (int i = 0; i < hands.All.Count; i++)
        {
            KrHand hand = hands.All[i];
            if (!hand.isOver || hand.kind == KrHand.Kind.OtherMouse) continue;
            if (hand.isCancelled || hand.HasMoved || hand.Age > LongestTap || hands.All.Count > 1) { taps = 0; continue; }
            (position, lastTap) = (hand.position, Clock.UnscaledNow);
            taps++;
            if (!waitsForMore && taps == numberOfTaps) Tapped?.Invoke(position);
        }
    }

    private static bool IsTouching(KrHands hands)
    {
        for (int i = 0; i < hands.All.Count; i++) if (!hands.All[i].isOver) return true;
        return false;
    }
}
