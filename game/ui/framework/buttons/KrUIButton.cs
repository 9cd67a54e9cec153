using System.Collections;
using Kr.Sound;

namespace Kr.UI;

/// <summary>
/// The button of every screen. It can look disabled and still work, or work no more and still be reached by keys; it knows long presses,
/// and a tutorial can borrow its listeners.
/// </summary>
public class KrUIButton : Button
{
    public Image? imgButton, imgIcon, fillElement;

    public KrUIText? textLabel;

    /// <summary>Shows the button's states beyond what its <see cref="ControlLook"/> does.</summary>
    public KrUIAnimationControl? aniControl;

    public KrUISoundId onClickSound = KrUISoundId.CLICK;

    protected UIEvents registeredEvents;

    private bool initialized;

    /// <summary>Clicks and submits do something.</summary>
    public bool HasFunctionality { get; private set; } = true;

    /// <summary>Raised when keys or a gamepad select the button.</summary>
    public event Action? SelectionListener;

    private Signal? storedClickedEvent, storedLongPressEvent;

    /// <summary>Seconds that a press must last to be a long one.</summary>
    public float longPressThreshold = 1;

    private readonly Signal<PointerEvent> pointerDown = new(), pointerUp = new(), pointerEnter = new(), pointerExit = new();
    private Signal longPressed = new();
    private Routine? longPressCoroutine;
    private bool longPressActive, longPressTriggered;

    public Signal onClick
    {
        get
        {
            Init(UIEvents.Click);
            return Clicked;
        }
        set => Clicked = value;
    }

    /// <summary>Adds to the events that somebody listens to. The first call also sets the button up, and gives true.</summary>
    public virtual bool Init(UIEvents eventType)
    {
        registeredEvents |= eventType;
        if (initialized) return false;
        if (aniControl) aniControl.Init();
        return initialized = true;
    }

    public void SetActive(bool active) => Object.SetActive(active);

    /// <summary>A disabled button may keep its function, or only its place among the controls that keys walk through.</summary>
    public void SetEnabled(bool enable, bool keepFunctionalityActive = false, bool keepNavigation = false)
    {
        Init(UIEvents.None);
        Interactable = enable || keepNavigation || keepFunctionalityActive;
        HasFunctionality = enable || keepFunctionalityActive;
        if (aniControl) aniControl.SetEnabled(enable);
        if (Get<ControlLook>() is { } look) look.IsFaint = !enable;
    }

    public void SetSpriteIcon(Sprite? sprite)
    {
        if (imgIcon) imgIcon.Sprite = sprite;
    }

    public void SetSpriteIcon(KrSprite id) => SetSpriteIcon(KrUIManager.GetIcon(id));

    public override void OnPointerClick(PointerEvent e)
    {
        if (e.Button != PointerButton.Left || !HasFunctionality) return;
        if (!IsEndOfLongPress()) base.OnPointerClick(e);
        LongPressActive = false;
        PlayClickSound();
    }

    public override void OnSubmit(UiEvent e)
    {
        e.Use();
        if (!HasFunctionality) return;
        base.OnSubmit(e);
        PlayClickSound();
    }

    private void PlayClickSound()
    {
        if (onClickSound != KrUISoundId.NONE) KrSoundManager.PlayUISound(onClickSound);
    }

    public override void OnSelect(UiEvent e)
    {
        base.OnSelect(e);
        SelectionListener?.Invoke();
    }

    public override void OnDeselect(UiEvent e)
    {
        base.OnDeselect(e);
        EndHighlight();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        EndLongPress();
        EndHighlight();
    }

    /// <summary>The animation that draws the player's attention: a yellow frame, unless the button has one of its own.</summary>
    public KrUIAnimationControl Attention => aniControl ? aniControl : aniControl = AttentionFrame.On(this);

    private void EndHighlight()
    {
        if (aniControl && aniControl.CurrentState == KrUIAnimation.State.Highlight)
            aniControl.StartAnimation(KrUIAnimation.State.Default, instant: true);
    }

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

    public Signal<PointerEvent> onPointerDown => Listen(UIEvents.Down, pointerDown);

    public Signal<PointerEvent> onPointerUp => Listen(UIEvents.Up, pointerUp);

    public Signal<PointerEvent> onPointerEnter => Listen(UIEvents.Enter, pointerEnter);

    public Signal<PointerEvent> onPointerExit => Listen(UIEvents.Exit, pointerExit);

    public Signal onLongPress { get => Listen(UIEvents.LongPress, longPressed); set => longPressed = value; }

    /// <summary>The press under way is being timed.</summary>
    public bool LongPressActive
    {
        get => longPressActive;
        set
        {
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

    private bool Hears(UIEvents events) => (registeredEvents & events) != 0 && IsActiveAndEnabled && IsInteractable;

    public override void OnPointerDown(PointerEvent e)
    {
        base.OnPointerDown(e);
        longPressTriggered = false; // the press before may have ended outside the button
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
        LongPressActive = false;
    }

    private IEnumerator TimeLongPress()
    {
        double end = Clock.PlayerNow + longPressThreshold;
        while (Clock.PlayerNow < end) yield return null;
        longPressTriggered = true;
        longPressActive = false;
        longPressed.Invoke();
    }

    /// <summary>Letting go after a long press is no click.</summary>
    private bool IsEndOfLongPress()
    {
        bool isEnd = longPressTriggered;
        longPressTriggered = false;
        return isEnd;
    }

    private void EndLongPress()
    {
        longPressTriggered = false;
        LongPressActive = false;
    }
}
