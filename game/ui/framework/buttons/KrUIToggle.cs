using Kr.Sound;

namespace Kr.UI;

/// <summary>A switch with a caption and an icon; its animation shows whether it is on.</summary>
public class KrUIToggle : Toggle
{
    public Image? imgToggle, imgIcon;

    public KrUIText? textLabel;

    [Unused] public KrUIAnimationControl? aniControl;

    public KrUISoundId onClickSound = KrUISoundId.CLICK;

    private UIEvents registeredEvents;
    private bool initialized;

    /// <summary>Raised when keys or a gamepad select the toggle.</summary>
    public event Action? SelectionListener;

    public Signal<bool> onValueChanged
    {
        get
        {
            Init(UIEvents.Click);
            return Changed;
        }
    }

    /// <summary>Sets the toggle up at the first call; only then true.</summary>
    public virtual bool Init(UIEvents eventType)
    {
        registeredEvents |= eventType;
        if (initialized) return false;
        if (aniControl)
        {
            aniControl.Init();
            Changed.Add(SetTransition);
        }
        return initialized = true;
    }

    public virtual void SetActive(bool active) => Object.SetActive(active);

    public void SetEnabled(bool enable)
    {
        Init(UIEvents.None);
        Interactable = enable;
        if (aniControl) aniControl.SetEnabled(enable);
    }

    public void SetTransition(bool isOn) =>
        aniControl!.StartAnimation(isOn ? KrUIAnimation.State.Highlight : KrUIAnimation.State.Default, instant: !Object.ActiveInHierarchy);

    public override void OnPointerClick(PointerEvent e)
    {
        base.OnPointerClick(e);
        if (e.Button == PointerButton.Left && onClickSound != KrUISoundId.NONE) KrSoundManager.PlayUISound(onClickSound);
    }

    public override void OnSelect(UiEvent e)
    {
        base.OnSelect(e);
        SelectionListener?.Invoke();
    }
}
