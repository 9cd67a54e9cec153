namespace Kr.UI;

/// <summary>A lever or steering wheel on the screen. Let go, it returns to rest.</summary>
public sealed class KrUIVirtualSlider : KrUIVirtualInput, IPointerUpHook, IPotentialDragHook
{
    public string axisName = KrInputManager.InputData.AXIS_THUMBSTICKLEFT_HORIZONTAL;

    /// <summary>Otherwise the way below rest is half as long, and counts double.</summary>
    public bool symmetrical = true;

    public Slider slider = null!;
    public KrUIAnimationControlPointer? aniControl;

    /// <summary>The icons at both ends: first the left or upper one.</summary>
    public Image? iconFirst, iconLast;

    private bool initialized;

    public override void Init()
    {
        if (initialized) return;
        if (aniControl) aniControl.Init();
        if (highlightAnimationControl) highlightAnimationControl.Init();
        slider.Changed.Add(OnValueChanged);
        initialized = true;
    }

    public void OnValueChanged(float value) => Input.SetAxis(axisName, !symmetrical && value < 0 ? 2 * value : value);

    public void OnPotentialDrag(PointerEvent e) => e.HasDragThreshold = false;

    public void OnPointerUp(PointerEvent e) => Reset(instant: false);

    public override void Reset(bool instant)
    {
        slider.Value = 0;
        if (!instant || !Enabled) return;
        if (aniControl) aniControl.StartAnimation(KrUIAnimation.State.Default, instant: true);
        Input.SetAxis(axisName, 0);
    }

    public override void SetEnabled(bool enable)
    {
        Init();
        slider.Interactable = enable;
        if (aniControl) aniControl.SetEnabled(enable);
        if (enable) Input.RegisterAxis(axisName);
        else
        {
            Reset(instant: true);
            Input.UnregisterAxis(axisName);
        }
        base.SetEnabled(enable);
    }

    /// <summary>Shows and names what the slider moves; nothing for a machine that does not tell.</summary>
    public void SetIcons(IconType type)
    {
        if (help) help.Tell(new(NameOf(type)));
        Sprite?[] icons = type == IconType.None ? [null, null] : KrUIManager.GetVirtualInputIcons(type);
        Show(iconFirst, icons[0]);
        Show(iconLast, icons[1]);
    }

    private static void Show(Image? icon, Sprite? sprite)
    {
        if (!icon) return;
        icon.Sprite = sprite;
        icon.Object.SetActive(sprite is not null);
    }
}
