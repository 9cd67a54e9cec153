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

    public override void Look(KrPointers pointers)
    {
        if (pointers.All.Count == 1 && pointers.All[0] is var pointer)
        {
            if (pointer.kind == KrPointer.Kind.OtherMouse) LookAtClick(pointer);
            else LookAtPress(pointer);
        }
        else if (pointers.All.Count > 1) GiveUp(pointers.All[0]);
    }

    private void LookAtClick(KrPointer pointer)
    {
        if (pointer.id != -(long)KeyCode.MouseRight || !pointer.isOver || pointer.HasMoved) return;
        Tell(KrGestureState.Began, pointer);
        Tell(KrGestureState.Recognized, pointer);
    }

    private void LookAtPress(KrPointer pointer)
    {
        if (pointer.startTime == Clock.UnscaledNow) pressing = pointer.id;
        if (pointer.id != pressing) return;
        if (pointer.isOver || pointer.HasMoved) GiveUp(pointer);
        else if (!isBegun && pointer.Age >= startDelay) Tell(KrGestureState.Began, pointer);
        else if (isBegun && pointer.Age >= pressTime)
        {
            Tell(KrGestureState.Recognized, pointer);
            pressing = long.MinValue;
        }
    }

    private void GiveUp(KrPointer pointer)
    {
        if (isBegun) Tell(KrGestureState.Failed, pointer);
        pressing = long.MinValue;
    }

    private void Tell(KrGestureState state, KrPointer pointer)
    {
        isBegun = state == KrGestureState.Began;
        KrEvents.LongPressChanged.Fire(this, new KrLongPressArgs(state, pointer.position));
    }
}
