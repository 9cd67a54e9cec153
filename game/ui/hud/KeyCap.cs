using Kr.Localization;

namespace Kr.UI;

/// <summary>Tells which key or gamepad button does the same as the control beside it, whichever the player uses now.</summary>
public sealed class KeyCap : Graphic
{
    public const float Height = 34;

    private const float Round = 7;

    private KeyCode key;
    private bool needsB, hidesPad;

    /// <summary>
    /// The gamepad button's icon, such as "xbox_dpad_up", see <see cref="GamepadIcons"/>. If null, gamepad players see nothing here.
    /// </summary>
    private string? padIcon;

    public string? PadIcon { get => padIcon; set => Set(ref padIcon, value); }

    public KeyCode Key { get => key; set => Set(ref key, value); }

    /// <summary>The gamepad's button counts only while B is held.</summary>
    public bool NeedsB { get => needsB; set => Set(ref needsB, value); }

    /// <summary>The gamepad's button does something else now.</summary>
    public bool HidesPad { get => hidesPad; set => Set(ref hidesPad, value); }

    /// <summary>How far a long name may reach beyond the cap's rectangle.</summary>
    protected override float Overhang => 40;

    public static KeyCap Put(Kit kit, float x, float y, KeyCode key, string? padIcon = null) =>
        kit.Place($"Key {key}", Area.Around(x, y, Height / 2)).Add<KeyCap>(cap =>
        {
            cap.key = key;
            cap.padIcon = padIcon;
            cap.IsPointerTarget = key != KeyCode.None; // a click on it is one on the control below
        });

    /// <summary>A cap in a line of text.</summary>
    public static KeyCap InRow(SceneObject row, KeyCode key, string? padIcon = null)
    {
        KeyCap cap = row.AddChild($"Key {key}").Add<KeyCap>(c =>
        {
            c.key = key;
            c.padIcon = padIcon;
            c.IsPointerTarget = false;
        });
        cap.Object.Add<LayoutElement>(e => e.SetHeight(Height));
        cap.ChangeInRow(key);
        return cap;
    }

    /// <summary>Another key takes another width, so that its name never covers the text beside it.</summary>
    public void ChangeInRow(KeyCode key)
    {
        Key = key;
        LayoutElement room = Get<LayoutElement>()!;
        room.SetWidth(WidthOf(key));
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        EventSystem.DeviceChanged.Add(OnDeviceChanged);
        Keyboard.LayoutChanged.Add(MarkChanged);
    }

    protected override void OnDisable()
    {
        EventSystem.DeviceChanged.Remove(OnDeviceChanged);
        Keyboard.LayoutChanged.Remove(MarkChanged);
        base.OnDisable();
    }

    private void OnDeviceChanged(UsedDevice device) => MarkChanged();

    protected override void OnPaint(Pen pen)
    {
        Area all = pen.Area;
        if (EventSystem.Device == UsedDevice.Gamepad)
        {
            if (padIcon is null || hidesPad) return;
            // the D-pad has no plate of its own
            float x = all.MiddleX;
            if (needsB)
            {
                x += all.Height * 0.58f;
                pen.Icon(Icons.Find("xbox_btn_B"), x - all.Height * 1.16f, all.MiddleY, all.Height + 4, Palette.Text);
            }
            if (padIcon.Contains("dpad", StringComparison.Ordinal)) pen.Disc(x, all.MiddleY, all.Height * 0.62f, Palette.Night);
            pen.Icon(Icons.Find(padIcon), x, all.MiddleY, all.Height + 4, Palette.Text);
            return;
        }
        if (key == KeyCode.None || KrDeviceSpecs.deviceType == DeviceKind.Handheld) return;
        if (IsMouseButton(key))
        {
            PaintMouse(pen, all);
            return;
        }
        string name = ArrowTurn < 0 ? NameOf(key) : "";
        Area plate = all.Center(MathF.Max(all.Height, Lettering.SmallStrong.Measure(name) + 18), all.Height);
        pen.Fill(plate, Palette.Text, Round);
        if (name.Length > 0) pen.Text(name, plate, Fonts.Bold, Lettering.Small.Size, Palette.OnYellow, TextAlign.Center);
        else PaintArrow(pen, plate);
    }

    /// <summary>What stands on the key, short enough for a cap.</summary>
    internal static string NameOf(KeyCode key) => key switch
    {
        KeyCode.Escape => "Esc",
        KeyCode.Space => KrText.keyboard_space.Translate(),
        >= KeyCode.Keypad0 and <= KeyCode.Keypad9 => $"N{key - KeyCode.Keypad0}",
        _ => Keyboard.NameOf(key),
    };

    internal static bool IsMouseButton(KeyCode key) => key is KeyCode.MouseLeft or KeyCode.MouseRight;

    /// <summary>The width of a key's cap, for what stands beside it.</summary>
    public static float WidthOf(KeyCode key) =>
        IsMouseButton(key) ? Height : MathF.Max(Height, Lettering.SmallStrong.Measure(NameOf(key)) + 18);

    /// <summary>A mouse from above, with the button to press dark.</summary>
    private void PaintMouse(Pen pen, Area all)
    {
        Area body = all.Center(26, 36);
        pen.Fill(body, Palette.Text, 13);
        pen.Push();
        pen.Clip(body with { X = key == KeyCode.MouseLeft ? body.X : body.MiddleX + 1, Width = body.Width / 2 - 1, Height = 16 });
        pen.Fill(body.Inset(3), Palette.OnYellow, 10);
        pen.Pop();
    }

    /// <summary>Degrees clockwise from up, or -1 for other keys.</summary>
    private float ArrowTurn => TurnOf(key);

    internal static float TurnOf(KeyCode key) =>
        key switch { KeyCode.UpArrow => 0, KeyCode.RightArrow => 90, KeyCode.DownArrow => 180, KeyCode.LeftArrow => 270, _ => -1 };

    private void PaintArrow(Pen pen, Area plate)
    {
        pen.Push();
        pen.Turn(ArrowTurn, plate.MiddleX, plate.MiddleY);
        pen.Polygon([new(plate.MiddleX, plate.Y + 9), new(plate.MiddleX + 9, plate.Bottom - 11), new(plate.MiddleX - 9, plate.Bottom - 11)],
            Palette.OnYellow);
        pen.Pop();
    }
}
