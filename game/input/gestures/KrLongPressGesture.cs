namespace Kr;

/// <summary>
/// One finger or the left mouse button rests on the same spot. Its progress is told by <see cref="KrEvents.LongPressChanged"/>.
/// A click of the right mouse button says the same without the wait.
/// </summary>
public sealed class KrLongPressGesture : KrGesture
{
    /// <summary>Seconds until the press counts as begun, and until it is recognized.</summary>
    public float startDelay = 0.2f, pressTime = 1;

    private long pressing;
    private bool isBegun;

    public override void Look(KrHands hands)
    {
        if (hands.All.Count == 1 && hands.All[0] is var hand)
        {
            if (hand.kind == KrHand.Kind.OtherMouse) LookAtClick(hand);
            else LookAtPress(hand);
        }
        else if (hands.All.Count > 1) GiveUp(hands.All[0]);
    }

    private void LookAtClick(KrHand hand)
    {
        if (hand.id != -(long)KeyCode.MouseRight || !hand.isOver || hand.HasMoved) return;
        Tell(KrGestureState.Began, hand);
        Tell(KrGestureState.Recognized, hand);
    }

    private void LookAtPress(KrHand hand)
    {
        if (hand.startTime == Clock.UnscaledNow) pressing = hand.id;
        if (hand.id != pressing) return;
        if (hand.isOver || hand.HasMoved) GiveUp(hand);
        else if (!isBegun && hand.Age >= startDelay) Tell(KrGestureState.Began, hand);
        else if (isBegun && hand.Age >= pressTime)
        {
            Tell(KrGestureState.Recognized, hand);
            pressing = long.MinValue;
        }
    }

    private void GiveUp(KrHand hand)
    {
        if (isBegun) Tell(KrGestureState.Failed, hand);
        pressing = long.MinValue;
    }

    private void Tell(KrGestureState state, KrHand hand)
    {
        isBegun = state == KrGestureState.Began;
        KrEvents.LongPressChanged.Fire(this, new KrLongPressArgs(state, hand.position));
    }
}
