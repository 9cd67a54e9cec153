namespace Kr;

/// <summary>A hand comes down on the world, or is lifted.</summary>
public sealed class KrPressGesture(bool onRelease) : KrGesture
{
    /// <summary>Told where.</summary>
    public event Action<Vector2>? Happened;

    public override void Look(KrHands hands)
    {
        for (int i = 0; i < hands.All.Count; i++)
        {
            KrHand hand = hands.All[i];
            if (onRelease ? hand.isOver : hand.startTime == Clock.UnscaledNow) Happened?.Invoke(hand.position);
        }
    }
}
