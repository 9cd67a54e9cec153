/*
 * Passes pointer events on to the button's listeners and times long presses. Reading one of the
 * signals registers its event through Init, and the overrides act only on events that Hears lets
 * through. A press starts TimeLongPress by way of LongPressActive; release or exit stops it. If
 * the time runs out first, longPressTriggered stays set until the click that follows consumes it
 * in IsEndOfLongPress.
 */
using System.Collections;

namespace Kr.UI;

public partial class KrUIButton
{
    /// <summary>Seconds that a press must last to be a long one.</summary>
    public float longPressThreshold = 1;

    private readonly Signal<PointerEvent> pointerDown = new(), pointerUp = new(), pointerEnter = new(), pointerExit = new();
    private Signal longPressed = new();
    private Routine? longPressCoroutine;
    private bool longPressActive, longPressTriggered;

    public Signal<PointerEvent> onPointerDown => Listen(UIEvents.Down, pointerDown);

    public Signal<PointerEvent> onPointerUp => Listen(UIEvents.Up, pointerUp);

    public Signal<PointerEvent> onPointerEnter => Listen(UIEvents.Enter, pointerEnter);

    public Signal<PointerEvent> onPointerExit => Listen(UIEvents.Exit, pointerExit);

    /// <summary>
    /// Only reading registers the event; assigning swaps the signal without calling Init.
    /// </summary>
    public Signal onLongPress { get => Listen(UIEvents.LongPress, longPressed); set => longPressed = value; }

    /// <summary>The press under way is being timed.</summary>
    public bool LongPressActive
    {
        get => longPressActive;
        set
        {
            // Keeps a repeated press from starting a second routine, and lets release and exit set
            // false even when nothing is being timed.
            if (longPressActive == value) return;
            longPressActive = value;
            if (value) longPressCoroutine = StartRoutine(TimeLongPress());
            else StopRoutine(longPressCoroutine);
        }
    }

    private T Listen<T>(UIEvents eventType, T signal)
    {
        Init(eventType);
        return signal;
    }

    /// <summary>
    /// One shared bit is enough: with only LongPress registered, Down | LongPress passes. That is
    /// why PointerDown, PointerUp and PointerExit test their own bit again.
    /// </summary>
    private bool Hears(UIEvents events) => (registeredEvents & events) != 0 && IsActiveAndEnabled && IsInteractable;

    public override void OnPointerDown(PointerEvent e)
    {
        base.OnPointerDown(e);
        if (Hears(UIEvents.Down | UIEvents.LongPress)) PointerDown(e);
    }

    public override void OnPointerUp(PointerEvent e)
    {
        base.OnPointerUp(e);
        if (Hears(UIEvents.Up | UIEvents.LongPress)) PointerUp(e);
    }

    public override void OnPointerEnter(PointerEvent e)
    {
        base.OnPointerEnter(e);
        if (Hears(UIEvents.Enter)) PointerEnter(e);
    }

    public override void OnPointerExit(PointerEvent e)
    {
        base.OnPointerExit(e);
        if (Hears(UIEvents.Exit | UIEvents.LongPress)) PointerExit(e);
    }

    protected virtual void PointerDown(PointerEvent e)
    {
        if (registeredEvents.Has(UIEvents.Down)) pointerDown.Invoke(e);
        if (registeredEvents.Has(UIEvents.LongPress)) LongPressActive = true;
    }

    protected virtual void PointerUp(PointerEvent e)
    {
        if (registeredEvents.Has(UIEvents.Up)) pointerUp.Invoke(e);
        LongPressActive = false;
    }

    protected virtual void PointerEnter(PointerEvent e) => pointerEnter.Invoke(e);

    protected virtual void PointerExit(PointerEvent e)
    {
        if (registeredEvents.Has(UIEvents.Exit)) pointerExit.Invoke(e);
        // Sliding off the button cancels the timing, even if the pointer comes back while still
        // pressed.
        LongPressActive = false;
    }

    private IEnumerator TimeLongPress()
    {
        yield return Wait.RealSeconds(longPressThreshold);
        longPressTriggered = true;
        // Sets the field, not the property, whose setter would call StopRoutine on the very
        // routine that runs this line.
        longPressActive = false;
        longPressed.Invoke();
    }

    /// <summary>Letting go after a long press is no click.</summary>
    private bool IsEndOfLongPress()
    {
        // Read and cleared together, so one long press swallows one click: the first call gives
        // true, the next false.
        bool isEnd = longPressTriggered;
        longPressTriggered = false;
        return isEnd;
    }

    private void EndLongPress()
    {
        // OnDisable relies on this, so that a press cut short neither fires later nor swallows the
        // next click.
        longPressTriggered = false;
        LongPressActive = false;
    }
}
