using System.Numerics;

namespace Kr.Engine;

/// <summary>Mouse, touch, keyboard and gamepad as players expect them. Each step can be replaced.</summary>
public class StandardInputModule : PointerInputModule
{
    private static readonly (int Id, KeyCode Key, PointerButton Button)[] mouseButtons =
    [
        (PointerEvent.Mouse, KeyCode.MouseLeft, PointerButton.Left), (PointerEvent.RightMouse, KeyCode.MouseRight, PointerButton.Right),
        (PointerEvent.MiddleMouse, KeyCode.MouseMiddle, PointerButton.Middle),
    ];

    private readonly UiEvent keyEvent = new();
    private readonly MoveEvent moveEvent = new();
    private int movesInARow;
    private double lastMoveTime;
    private Vector2 lastMove;
    private bool showedFocus;

    /// <summary>Moves per second while a direction is held, after the first repeat.</summary>
    public float ActionsPerSecond { get; set; } = 10;

    /// <summary>Seconds until a held direction repeats.</summary>
    public float RepeatDelay { get; set; } = 0.5f;

    /// <summary>The object under the mouse.</summary>
    public SceneObject? FocusedByMouse { get; protected set; }

    public override void ActivateModule()
    {
        if (System.Selected == null && System.FirstSelected != null) System.Select(System.FirstSelected);
    }

    public override void Process()
    {
        EventSystem.CancelWasUsed = false;
        bool isUsed = SendUpdateEventToSelectedObject();
        if (System.SendsNavigation)
        {
            if (!isUsed && Buttons.WentDown(KeyCode.Tab)) isUsed = StepByTab();
            if (!isUsed) isUsed = SendMoveEventToSelectedObject();
            if (!isUsed) SendSubmitEventToSelectedObject();
        }
        if (!ProcessTouchEvents()) ProcessMouseEvent();
        showedFocus = EventSystem.ShowsFocus;
    }

    /// <summary>Lets the selected object have the frame to itself; true when it takes it.</summary>
    protected virtual bool SendUpdateEventToSelectedObject()
    {
        keyEvent.Reset();
        Dispatch.UpdateSelected(System.Selected, keyEvent);
        return keyEvent.IsUsed;
    }

    /// <summary>Goes to the next control, with shift to the one before; true when there is one.</summary>
    protected virtual bool StepByTab()
    {
        EventSystem.Device = NavigationKeys.Device;
        if (System.IsFirstSight(showedFocus)) return true;
        Selectable? from = System.Selected == null ? null : System.Selected.Get<Selectable>();
        return from ? from.Tab(Buttons.IsHeld(KeyCode.LeftShift) || Buttons.IsHeld(KeyCode.RightShift)) : System.SelectLast();
    }

    /// <summary>
    /// A held direction moves at once, again after the delay, then steadily. Where nothing was to be seen of the selection, the first press
    /// only shows it.
    /// </summary>
    protected virtual bool SendMoveEventToSelectedObject()
    {
        Vector2 move = GetRawMoveVector();
        if (move.LengthSquared() < 1e-6f)
        {
            movesInARow = 0;
            return false;
        }
        bool isSimilar = Vector2.Dot(move, lastMove) > 0;
        double wait = isSimilar && movesInARow == 1 ? RepeatDelay : 1 / ActionsPerSecond;
        if (movesInARow > 0 && isSimilar && Clock.UnscaledNow <= lastMoveTime + wait) return false;
        moveEvent.Reset();
        moveEvent.Vector = move;
        moveEvent.Direction = MoveEvent.DirectionOf(move);
        if (moveEvent.Direction == MoveDirection.None)
        {
            movesInARow = 0;
            return false;
        }
        EventSystem.Device = NavigationKeys.Device;
        bool isShown = System.IsFirstSight(showedFocus) || System.Selected == null && System.SelectLast();
        if (!isShown) Dispatch.Move(System.Selected, moveEvent);
        movesInARow = isSimilar ? movesInARow + 1 : 1;
        lastMoveTime = Clock.UnscaledNow;
        lastMove = move;
        return moveEvent.IsUsed;
    }

    protected virtual bool SendSubmitEventToSelectedObject()
    {
        // After a click beside all controls, the first press only shows what the next one will do.
        if (System.Selected == null)
            return NavigationKeys.SubmitWentDown && NavigationKeys.Device == UsedDevice.Keyboard && ShowSelection();
        bool isUsed = NavigationKeys.SubmitWentDown && Submit();
        return NavigationKeys.CancelWentDown ? Cancel() : isUsed;
    }

    private bool ShowSelection()
    {
        EventSystem.Device = UsedDevice.Keyboard;
        return System.SelectLast();
    }

    /// <summary>Presses the selected object; true when it takes that.</summary>
    protected bool Submit()
    {
        EventSystem.Device = NavigationKeys.Device;
        keyEvent.Reset();
        Dispatch.Submit(System.Selected, keyEvent);
        return keyEvent.IsUsed;
    }

    protected bool Cancel()
    {
        keyEvent.Reset();
        Dispatch.Cancel(System.Selected, keyEvent);
        return EventSystem.CancelWasUsed = keyEvent.IsUsed;
    }

    /// <summary>Where stick or arrow keys point.</summary>
    protected virtual Vector2 GetRawMoveVector() => NavigationKeys.Direction;

    /// <summary>True when there are fingers on the screen.</summary>
    protected virtual bool ProcessTouchEvents()
    {
        IReadOnlyList<Touch> touches = Touches.All;
        for (int i = 0; i < touches.Count; i++)
        {
            Touch touch = touches[i];
            PointerEvent e = Pointer((int)(touch.Finger & int.MaxValue));
            if (touch.Phase == TouchPhase.Began)
            {
                e.Position = touch.Position;
                EventSystem.Device = UsedDevice.Pointer;
            }
            MovePointer(e, touch.Position);
            if (touch.Phase == TouchPhase.Cancelled) e.CanClick = false;
            ProcessTouchPress(e, touch.Phase == TouchPhase.Began, touch.IsOver);
            if (touch.IsOver) RemovePointer(e);
            else Drag(e);
        }
        return touches.Count > 0;
    }

    protected virtual void ProcessTouchPress(PointerEvent e, bool pressed, bool released)
    {
        if (pressed) Press(e);
        if (released) Release(e);
    }

    protected virtual void ProcessMouseEvent()
    {
        if (Mouse.Delta != Vector2.Zero) EventSystem.Device = UsedDevice.Pointer;
        foreach (var (id, key, button) in mouseButtons)
        {
            PointerEvent e = Pointer(id);
            e.Button = button;
            if (id == PointerEvent.Mouse) MovePointer(e, Mouse.Position);
            else Follow(e, Pointer(PointerEvent.Mouse));
            ProcessMousePress(e, Buttons.WentDown(key), Buttons.WentUp(key));
            Drag(e);
        }
        PointerEvent mouse = Pointer(PointerEvent.Mouse);
        FocusedByMouse = mouse.Over;
        mouse.Scroll = Mouse.Wheel;
        if (mouse.Scroll != Vector2.Zero) Dispatch.Scroll(Dispatch.HandlerOf<IScrollHook>(mouse.Over), mouse);
    }

    protected virtual void ProcessMousePress(PointerEvent e, bool pressed, bool released)
    {
        if (pressed)
        {
            EventSystem.Device = UsedDevice.Pointer;
            Press(e);
        }
        if (released) Release(e);
    }

    private static void Follow(PointerEvent e, PointerEvent mouse)
    {
        e.Delta = mouse.Position - e.Position;
        e.Position = mouse.Position;
        e.Over = mouse.Over;
    }
}
