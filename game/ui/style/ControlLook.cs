namespace Kr.UI;

/// <summary>A colour for each state of a control.</summary>
public readonly record struct Tones(Color Normal, Color Pressed, Color Disabled)
{
    /// <summary>While keys or a gamepad would press it; the normal one when not set.</summary>
    public Color? Focused { get; init; }

    public static Tones Of(Color normal) => new(normal, normal, Palette.Disabled);
}

/// <summary>
/// Shows a control's states: darker and smaller while pressed, faint when it cannot be used, framed in yellow where keys would press it.
/// </summary>
public sealed class ControlLook : UiComponent
{
    private readonly List<(Graphic Graphic, Tones Tones)> parts = [];
    private Selectable control = null!;
    private Image? plate, frame;
    private Tones plateTones;
    private Vector2 pressedScale = new(0.97f, 0.92f);
    private float shownFocus;
    private bool wantsFocus;
    private (Vector3 Scale, Color Color) wanted;
    private SelectableState? held;

    /// <summary>Corner radius of the focus frame.</summary>
    public float Corner { get; set; } = Kit.Corner;

    /// <summary>Distance of the focus frame from the control.</summary>
    public float FrameDistance { get; set; } = 4;

    /// <summary>Looks disabled although it can still be reached or even pressed.</summary>
    public bool IsFaint
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (IsActiveAndEnabled) Show(control.State, instant: false);
        }
    }

    public static ControlLook On(Selectable control, Image? plate, Tones plateTones, bool shrinks = true)
    {
        var look = control.Object.Add<ControlLook>(l =>
        {
            l.control = control;
            l.plate = plate;
            l.plateTones = plateTones;
            if (!shrinks) l.pressedScale = Vector2.One;
        });
        return look;
    }

    /// <summary>A label or icon that changes its colour with the state.</summary>
    public ControlLook With(Graphic graphic, Tones tones)
    {
        parts.Add((graphic, tones));
        if (IsActiveAndEnabled) Show(control.State, instant: true);
        return this;
    }

    /// <summary>Gives the plate other colours, for instance when another button becomes the main one.</summary>
    public void SetPlate(Tones tones)
    {
        plateTones = tones;
        Show(control.State, instant: true);
    }

    /// <summary>Makes a button the main one, or an ordinary one again.</summary>
    public void SetRank(Rank rank)
    {
        for (int i = 0; i < parts.Count; i++) parts[i] = (parts[i].Graphic, Kit.FrontOf(rank));
        SetPlate(Kit.TonesOf(rank));
    }

    /// <summary>Keeps showing one state whatever happens to the control, for sheets that show all states side by side.</summary>
    public void Hold(SelectableState state)
    {
        held = state;
        Show(state, instant: true);
    }

    protected override void OnEnable()
    {
        control.StateChanged.Add(OnStateChanged);
        EventSystem.DeviceChanged.Add(OnDeviceChanged);
        Show(control.State, instant: true);
    }

    protected override void OnDisable()
    {
        control.StateChanged.Remove(OnStateChanged);
        EventSystem.DeviceChanged.Remove(OnDeviceChanged);
    }

    private void OnStateChanged((SelectableState State, bool Instant) change) => Show(change.State, change.Instant);

    private void OnDeviceChanged(UsedDevice device) => Show(control.State, instant: false);

    private void Show(SelectableState state, bool instant)
    {
        bool isFocused = state is SelectableState.Selected or SelectableState.Pressed && EventSystem.ShowsFocus;
        if (held is { } shown)
        {
            state = shown;
            isFocused = shown == SelectableState.Selected;
        }
        if (IsFaint) state = SelectableState.Disabled;
        foreach (var (graphic, tones) in parts) graphic.Color = ColorOf(tones, state, isFocused);
        ShowFocus(isFocused, instant);
        var target = (Scale: state == SelectableState.Pressed ? new Vector3(pressedScale, 1) : Vector3.One,
            Color: PlateColor(state, isFocused));
        if (target == wanted && !instant) return;
        wanted = target;
        Vector3 scale = UiRect.LocalScale;
        Color color = plate ? plate.Color : default;
        Motion.Start(this, instant ? 0 : Motion.Press, Ease.Out, t =>
        {
            UiRect.LocalScale = Vector3.Lerp(scale, target.Scale, t);
            if (plate) plate.Color = Color.Mix(color, target.Color, t);
        }, key: "state");
    }

    private static Color ColorOf(Tones tones, SelectableState state, bool isFocused) => state switch
    {
        SelectableState.Pressed => tones.Pressed,
        SelectableState.Disabled => tones.Disabled,
        _ => isFocused ? tones.Focused ?? tones.Normal : tones.Normal,
    };

    private Color PlateColor(SelectableState state, bool isFocused) => state == SelectableState.Highlighted
        ? Color.Mix(plateTones.Normal, Color.White with { A = plateTones.Normal.A }, 0.1f)
        : ColorOf(plateTones, state, isFocused);

    private void ShowFocus(bool shown, bool instant)
    {
        if (frame == null)
        {
            if (!shown) return;
            frame = MakeFrame();
        }
        if (shown == wantsFocus && !instant) return;
        wantsFocus = shown;
        float from = shownFocus, to = shown ? 1 : 0;
        Motion.Start(this, instant ? 0 : Motion.Focus, Ease.Out, t =>
        {
            shownFocus = float.Lerp(from, to, t);
            frame.Color = ((Color)KrUIControllerFocus.FocusColorData.Color).WithAlpha(shownFocus);
        }, key: "focus");
    }

    private Image MakeFrame()
    {
        var made = Object.AddChild<Image>("Focus");
        const float Width = 5;
        float distance = -(FrameDistance + Width);
        made.UiRect.Stretch(distance, distance, distance, distance);
        made.IsPointerTarget = false;
        made.Outline = Width;
        made.Corner = Corner - distance - 1;
        made.Color = Color.Clear;
        made.Object.Add<KrUIControllerFocus>();
        made.Object.Add<LayoutElement>(e => e.IsIgnored = true);
        return made;
    }
}
