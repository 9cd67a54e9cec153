namespace Kr.UI;

/// <summary>Tells which key or gamepad button does the same as the control beside it, whichever the player uses now.</summary>
public sealed class KeyCap : Graphic
{
    public const float Height = 34;

    private const float Round = 7;

    private KeyCode key;
    private string? padSign;

    public KeyCode Key { get => key; set => Set(ref key, value); }

    /// <summary>One of the <see cref="GamepadSigns"/>, such as "xbox_dpad_up". Without one, nothing is shown to a gamepad player.</summary>
    public string? PadSign { get => padSign; set => Set(ref padSign, value); }

    /// <summary>Long names are wider than the place.</summary>
    protected override float Overhang => 40;

    public static KeyCap Put(Kit kit, float x, float y, KeyCode key, string? padSign = null) =>
        kit.Place($"Key {key}", Area.Around(x, y, Height / 2)).Add<KeyCap>(cap => (cap.key, cap.padSign, cap.IsPointerTarget) = (key, padSign, false));

    protected override void OnEnable()
    {
        base.OnEnable();
        EventSystem.DeviceChanged.Add(OnDeviceChanged);
    }

    protected override void OnDisable()
    {
        EventSystem.DeviceChanged.Remove(OnDeviceChanged);
        base.OnDisable();
    }

    private void OnDeviceChanged(UsedDevice device) => MarkChanged();

    protected override void OnPaint(Pen pen)
    {
        Area all = pen.Area;
        if (EventSystem.Device == UsedDevice.Gamepad)
        {
            if (padSign is null) return;
            if (padSign.Contains("dpad", StringComparison.Ordinal)) pen.Disc(all.MiddleX, all.MiddleY, all.Height * 0.62f, Palette.Night); // the cross has no plate of its own
            pen.Icon(Icons.Find(padSign), all.MiddleX, all.MiddleY, all.Height + 4, Palette.Text);
            return;
        }
        if (key == KeyCode.None || KrDeviceSpecs.deviceType == DeviceKind.Handheld) return;
        string name = ArrowTurn < 0 ? Keyboard.NameOf(key) : "";
        Area plate = all.Center(MathF.Max(all.Height, Lettering.SmallStrong.Measure(name) + 18), all.Height);
        pen.Fill(plate, Palette.Text, Round);
        if (name.Length > 0) pen.Text(name, plate, Fonts.Bold, Lettering.Small.Size, Palette.OnYellow, TextAlign.Center);
        else PaintArrow(pen, plate);
    }

    /// <summary>Degrees clockwise from up, or -1 for other keys.</summary>
    private float ArrowTurn => key switch { KeyCode.UpArrow => 0, KeyCode.RightArrow => 90, KeyCode.DownArrow => 180, KeyCode.LeftArrow => 270, _ => -1 };

    private void PaintArrow(Pen pen, Area plate)
    {
        pen.Push();
        pen.Turn(ArrowTurn, plate.MiddleX, plate.MiddleY);
        pen.Polygon([new(plate.MiddleX, plate.Y + 9), new(plate.MiddleX + 9, plate.Bottom - 11), new(plate.MiddleX - 9, plate.Bottom - 11)], Palette.OnYellow);
        pen.Pop();
    }
}
