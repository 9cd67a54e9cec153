/*
 * Turns pointer movements over a button into selection and clicks, as two sets of flags decide.
 * Init translates the flags into the events to register. Each pointer override then runs the base
 * behaviour first and hands its movement to Click, which clicks if clickEvents has it. Entering
 * and leaving also select and press, or release and deselect, when selectEvents has that flag.
 */
using Kr.Sound;

namespace Kr.UI;

/// <summary>A button that can be chosen or pressed by sliding a finger over it.</summary>
public sealed class KrUIButtonRouting : KrUIButton
{
    [Flags]
    public enum PointerEvents { None = 0, Down = 1, Up = 2, Enter = 4, Exit = 8 }

    /// <summary>Pointer movements that select the button.</summary>
    public PointerEvents selectEvents;

    /// <summary>Pointer movements that count as a click.</summary>
    [Unused] public PointerEvents clickEvents;

    public KrUISoundId onPointerEnterSound;

    public override bool Init(UIEvents eventType)
    {
        if (!base.Init(eventType)) return false;
        // The two enums number their members differently (Enter is 4 here and 8 in UIEvents), so
        // the flags are translated one by one and cannot be cast.
        PointerEvents wanted = selectEvents | clickEvents;
        if (wanted.Has(PointerEvents.Down)) registeredEvents |= UIEvents.Down;
        if (wanted.Has(PointerEvents.Up)) registeredEvents |= UIEvents.Up;
        if (wanted.Has(PointerEvents.Enter)) registeredEvents |= UIEvents.Enter;
        if (wanted.Has(PointerEvents.Exit)) registeredEvents |= UIEvents.Exit;
        // Selecting also dispatches Down and Up to the button itself, so both are needed: Enter
        // alone registers 8 + 2 + 4 = 14.
        if (selectEvents != PointerEvents.None) registeredEvents |= UIEvents.Down | UIEvents.Up;
        return true;
    }

    protected override void PointerDown(PointerEvent e)
    {
        base.PointerDown(e);
        Click(PointerEvents.Down, e);
    }

    protected override void PointerUp(PointerEvent e)
    {
        base.PointerUp(e);
        Click(PointerEvents.Up, e);
    }

    protected override void PointerEnter(PointerEvent e)
    {
        base.PointerEnter(e);
        Click(PointerEvents.Enter, e);
        if (!selectEvents.Has(PointerEvents.Enter)) return;
        Dispatch.Select(Object, e);
        Dispatch.Down(Object, e);
        // The entered button replaces whatever the event held as pressed.
        e.Pressed = Object;
        if (onPointerEnterSound != KrUISoundId.NONE) KrSoundManager.PlayUISound(onPointerEnterSound);
    }

    protected override void PointerExit(PointerEvent e)
    {
        base.PointerExit(e);
        Click(PointerEvents.Exit, e);
        if (!selectEvents.Has(PointerEvents.Exit)) return;
        Dispatch.Up(Object, e);
        Dispatch.Deselect(Object, e);
    }

    private void Click(PointerEvents movement, PointerEvent e)
    {
        if (clickEvents.Has(movement)) Dispatch.Click(Object, e);
    }
}
