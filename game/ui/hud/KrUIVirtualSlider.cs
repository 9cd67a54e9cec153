namespace Kr.UI;

/// <summary>
/// A lever or steering wheel on the screen. Let go, it returns to rest. While nobody holds it, it shows what keys and gamepad do.
/// </summary>
public sealed class KrUIVirtualSlider : KrUIVirtualInput, IPointerDownHook, IPointerUpHook, IPotentialDragHook
{
    public string axisName = KrInputManager.InputData.AXIS_THUMBSTICKLEFT_HORIZONTAL;

    /// <summary>Otherwise the way below rest is half as long, and counts double.</summary>
    public bool symmetrical = true;

    public Slider slider = null!;
    [Unused] public KrUIAnimationControlPointer? aniControl;

    /// <summary>The icons at both ends: first the left or upper one.</summary>
    public Image? iconFirst, iconLast;

    private bool initialized, isHeld, onlyShows;

    public override void Init()
    {
        if (initialized) return;
        if (aniControl) aniControl.Init();
        if (highlightAnimationControl) highlightAnimationControl.Init();
        slider.Changed.Add(OnValueChanged);
        initialized = true;
    }

    public void OnValueChanged(float value)
    {
        if (!onlyShows) Input.SetAxis(axisName, !symmetrical && value < 0 ? 2 * value : value);
    }

    /// <summary>
    /// Pushes it as a finger would. The lever may stand there already because of a key: the axis has to hear of it all the same.
    /// </summary>
    public void Push(float value)
    {
        slider.Value = value;
        OnValueChanged(slider.Value);
    }

    public void OnPotentialDrag(PointerEvent e) => e.HasDragThreshold = false;

    /// <summary>A key may have brought the lever to where it is taken hold of.</summary>
    public void OnPointerDown(PointerEvent e)
    {
        if (!slider.Interactable) return;
        isHeld = true;
        OnValueChanged(slider.Value);
    }

    public void OnPointerUp(PointerEvent e) => Reset(instant: false);

    public override void OnUpdate()
    {
        if (isHeld) return;
        float push = TurnsView ? 0 : Input.GetAxis(axisName);
        Show(!symmetrical && push < 0 ? push / 2 : push);
    }

    /// <summary>The stick that steers turns the view now, and the steering wheel stands straight.</summary>
    private bool TurnsView => axisName == KrInputManager.InputData.AXIS_STEER && KrCameraManager.CameraControllActive;

    private void Show(float value)
    {
        onlyShows = true;
        slider.Value = value;
        onlyShows = false;
    }

    public override void Reset(bool instant)
    {
        isHeld = false;
        if (Enabled) Push(0);
        else Show(0);
        if (instant && Enabled && aniControl) aniControl.StartAnimation(KrUIAnimation.State.Default, instant: true);
    }

    public override void SetEnabled(bool enable)
    {
        Init();
        slider.Interactable = enable;
        if (aniControl) aniControl.SetEnabled(enable);
        if (enable)
        {
            Input.RegisterAxis(axisName);
            RegisterForUpdate(KrUIManager.Instance);
        }
        else
        {
            UnregisterFromUpdate();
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
