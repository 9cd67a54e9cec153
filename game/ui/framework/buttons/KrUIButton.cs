using Kr.Sound;

namespace Kr.UI;

/// <summary>
/// The button of every screen. It can look disabled and still work, or work no more and still be reached by keys; it knows long presses,
/// and a tutorial can borrow its listeners.
/// </summary>
public partial class KrUIButton : Button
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
}
