namespace Kr.UI;

public partial class KrUIButton
{
    private Signal? storedClickedEvent, storedLongPressEvent;

    /// <summary>
    /// Parks all listeners. The next click or long press runs the replacement, puts the listeners back and then does what the button
    /// usually does.
    /// </summary>
    public void ReplaceListeners(UIEvents eventToReplace, Action replacementAction)
    {
        Init(UIEvents.Click | UIEvents.LongPress);
        // Whoever replaces them twice still gets the button's own listeners back.
        storedClickedEvent ??= Clicked;
        storedLongPressEvent ??= longPressed;
        Clicked = new();
        longPressed = new();
        if (eventToReplace is not (UIEvents.Click or UIEvents.LongPress)) return;
        (eventToReplace == UIEvents.Click ? Clicked : longPressed).Add(() =>
        {
            replacementAction();
            RestoreListeners(eventToReplace);
        });
    }

    /// <summary>Puts the parked listeners back, and tells those of one event.</summary>
    public void RestoreListeners(UIEvents eventToInvoke)
    {
        Clicked = storedClickedEvent ?? Clicked;
        longPressed = storedLongPressEvent ?? longPressed;
        storedClickedEvent = storedLongPressEvent = null;
        if (eventToInvoke == UIEvents.LongPress) longPressed.Invoke();
        if (eventToInvoke == UIEvents.Click) Clicked.Invoke();
    }
}
