using Kr.MachineSystem;
using static Kr.KrInputManager;
using static Kr.KrKeyboardInputBehaviour;

namespace Kr.UI;

/// <summary>
/// Controls as small pictures in texts: the key, or the gamepad's button, whichever the player uses now. Texts write "{KEY.State}".
/// </summary>
public static class ControlIcons
{
    private const string Prefix = "control_", KeyPrefix = "key_";

    private static readonly Dictionary<string, (KeyCode Key, string Pad)> controls = new()
    {
        ["State"] = (KrUIHUDController.KeyState, "btn_X>stick_left_up+btn_A"),
        ["Menu"] = (KeyMachineMenu, "btn_X"),
        ["Place"] = (KeyPlaceMenu, "btn_A_long"),
        ["Lights"] = (KeyCode.L, "btn_X"),
        ["Things"] = (KeyCode.MouseRight, "btn_Y"),
        ["Company"] = (KeyCode.Escape, "btn_menu"),
        ["Back"] = (KeyCode.Escape, "btn_B"),
        ["Skip"] = (KeyCode.MouseLeft, "btn_B"),
        ["Places"] = (KrUIHUDController.KeyPlaces, "dpad_up"),
        ["Map"] = (KrUIHUDController.KeyMap, "btn_select"),
        ["Machines"] = (KrUIHUDController.KeyMachines, "dpad_down"),
        ["Views"] = (KrUIHUDController.KeyViews, "dpad_left"),
        ["Mission"] = (KrUIHUDController.KeyMission, "dpad_right"),
        ["Hook"] = (InputData.SPECIAL_ACTION, "btn_A"),
        ["Accelerate"] = (KeysOf(InputData.AXIS_THROTTLE).Positive, "trigger_right"),
        ["Brake"] = (KeysOf(InputData.AXIS_THROTTLE).Negative, "trigger_left"),
        ["LeftUp"] = (KeysOf(InputData.AXIS_THUMBSTICKLEFT_VERTICAL).Positive, "stick_left_up"),
        ["LeftDown"] = (KeysOf(InputData.AXIS_THUMBSTICKLEFT_VERTICAL).Negative, "stick_left_down"),
        ["LeftLeft"] = (KeysOf(InputData.AXIS_THUMBSTICKLEFT_HORIZONTAL).Negative, "stick_left_left"),
        ["LeftRight"] = (KeysOf(InputData.AXIS_THUMBSTICKLEFT_HORIZONTAL).Positive, "stick_left_right"),
        ["RightUp"] = (KeysOf(InputData.AXIS_THUMBSTICKRIGHT_VERTICAL).Positive, "stick_right_up"),
        ["RightDown"] = (KeysOf(InputData.AXIS_THUMBSTICKRIGHT_VERTICAL).Negative, "stick_right_down"),
        ["RightLeft"] = (KeysOf(InputData.AXIS_THUMBSTICKRIGHT_HORIZONTAL).Negative, "stick_right_left"),
        ["RightRight"] = (KeysOf(InputData.AXIS_THUMBSTICKRIGHT_HORIZONTAL).Positive, "stick_right_right"),
        ["RearUp"] = (KeysOf(InputData.AXIS_THUMBSTICKRIGHT_VERTICAL).Positive, "bumper_right"),
        ["RearDown"] = (KeysOf(InputData.AXIS_THUMBSTICKRIGHT_VERTICAL).Negative, "bumper_left"),
        ["LeverUp"] = (KeysOf(InputData.AXIS_DPAD_VERTICAL).Positive, "dpad_up"),
        ["LeverDown"] = (KeysOf(InputData.AXIS_DPAD_VERTICAL).Negative, "dpad_down"),
        ["LoadLeft"] = (KeysOf(InputData.AXIS_DPAD_HORIZONTAL).Negative, "dpad_left"),
        ["LoadRight"] = (KeysOf(InputData.AXIS_DPAD_HORIZONTAL).Positive, "dpad_right"),
        ["MapOut"] = (KeysOf(InputData.AXIS_TRIGGER_LEFT).Positive, "trigger_left"),
        ["MapIn"] = (KeysOf(InputData.AXIS_TRIGGER_RIGHT).Positive, "trigger_right"),
    };

    private static bool droveOnTracks;

    private static readonly (string Keys, KrUIVirtualInput.InputElement Lever)[] levers =
    [
        ("Left", KrUIVirtualInput.InputElement.Thumbstick_Left), ("Right", KrUIVirtualInput.InputElement.Thumbstick_Right),
        ("Rear", KrUIVirtualInput.InputElement.Thumbstick_Right),
        ("Lever", KrUIVirtualInput.InputElement.Slider_Vertical), ("Load", KrUIVirtualInput.InputElement.Slider_Horizontal),
    ];

    public static IEnumerable<string> Names => controls.Keys;

    /// <summary>The lever on the screen that does the same as the first of these controls that has one.</summary>
    public static KrUIVirtualInput.InputElement LeverOf(IEnumerable<string> controls)
    {
        foreach (string control in controls.Select(InPlayersLayout))
            foreach (var (keys, lever) in levers)
                if (control.StartsWith(keys, StringComparison.Ordinal)) return lever;
        return KrUIVirtualInput.InputElement.None;
    }

    /// <summary>
    /// Called when texts name other controls on the same device: the HUD's buttons begin to need B with the D-pad, or no longer do, or the
    /// mouse has taken the controls on the screen.
    /// </summary>
    public static Signal CrossChanged { get; } = new();

    /// <summary>Whether a text has such a picture, and looks different when the player takes another device.</summary>
    public static bool AreIn(string text) => text.Contains(Prefix, StringComparison.Ordinal);

    /// <summary>Whether a text names this control.</summary>
    public static bool IsIn(string text, string control) => text.Contains($"{Prefix}{control}/", StringComparison.Ordinal);

    /// <summary>The key that does what a control does.</summary>
    public static KeyCode KeyFor(string control) => controls[control].Key;

    /// <summary>The picture of one key or mouse button, whatever the player has in hand.</summary>
    public static Sprite SpriteOf(KeyCode key) => DrawKey(KeyPrefix + key, key);

    /// <summary>A control as a small picture in a text.</summary>
    public static string TagOf(string control) => $"<sprite={KrUIText.GetSpriteAtlas()} name={NameOf(control)}/>";

    /// <summary>The tag of a picture of one key, whatever the player has in hand.</summary>
    public static string PictureOf(KeyCode key) => $"<sprite={KrUIText.GetSpriteAtlas()} name={KeyPrefix}{key}/>";

    internal static bool IsControl(string name) =>
        name.StartsWith(Prefix, StringComparison.Ordinal) || name.StartsWith(KeyPrefix, StringComparison.Ordinal);

    private static string NameOf(string control)
    {
        if (!controls.ContainsKey(control)) Log.Warning($"There is no control named {control}.");
        return Prefix + InPlayersLayout(control);
    }

    /// <summary>On the map, the same sticks move the map.</summary>
    private static string InPlayersLayout(string control) =>
        KrMachineManager.CurrentMachine is { } machine && !KrAdministration.MapActive ? machine.InPlayersLayout(control) : control;

    /// <summary>The key that a picture shows, or that does the same as the gamepad's button on it.</summary>
    internal static KeyCode KeyOf(string name) =>
        name.StartsWith(KeyPrefix, StringComparison.Ordinal) && Enum.TryParse(name[KeyPrefix.Length..], out KeyCode key) ? key
        : name.StartsWith(Prefix, StringComparison.Ordinal) && controls.TryGetValue(name[Prefix.Length..], out (KeyCode Key, string Pad) c)
            ? c.Key : KeyCode.None;

    internal static Sprite? Find(string name)
    {
        if (name.StartsWith(KeyPrefix, StringComparison.Ordinal))
            return Enum.TryParse(name[KeyPrefix.Length..], out KeyCode key) ? DrawKey(name, key) : null;
        if (!controls.TryGetValue(name[Prefix.Length..], out (KeyCode Key, string Pad) control)) return null;
        if (EventSystem.Device == UsedDevice.Gamepad) return Icons.Find("xbox_" + (TracksOf(name[Prefix.Length..]) ?? PadOf(control)));
        Sprite? onScreen = PlayersHand.IsAtScreen ? ScreenControlIcons.Find(name[Prefix.Length..]) : null;
        return onScreen ?? DrawKey(name, control.Key);
    }

    /// <summary>On tracks each side has a trigger that drives it forwards, and a shoulder button for backwards.</summary>
    /// <returns>Null for a control that doesn't drive, or where a machine has wheels.</returns>
    private static string? TracksOf(string control)
    {
        const string Left = "trigger_left", Right = "trigger_right", LeftBack = "bumper_left", RightBack = "bumper_right";
        if (!DrivesOnTracks) return null;
        return control switch
        {
            "Accelerate" => Left + GamepadIcons.Together + Right,
            "Brake" => LeftBack + GamepadIcons.Together + RightBack,
            "LeftLeft" => LeftBack + GamepadIcons.Together + Right,
            "LeftRight" => Left + GamepadIcons.Together + RightBack,
            _ => null,
        };
    }

    private static bool DrivesOnTracks =>
        KrMachineManager.CurrentMachine is { driveType: KrMachineDriveType.Track, currentMachineState: KrMachineState.Drive };

    /// <summary>A gamepad drives with other buttons there: texts on the screen change with the machine.</summary>
    internal static void FollowTracks()
    {
        if (droveOnTracks == DrivesOnTracks) return;
        droveOnTracks = DrivesOnTracks;
        CrossChanged.Invoke();
    }

    /// <summary>Where the D-pad moves a part of the machine, the HUD's buttons need B as well.</summary>
    private static string PadOf((KeyCode Key, string Pad) control) =>
        KrUIHUDController.NeedsB(control.Key) && control.Pad.StartsWith("dpad", StringComparison.Ordinal)
            ? "btn_B" + GamepadIcons.Together + control.Pad : control.Pad;

    private static Sprite DrawKey(string name, KeyCode key)
    {
        const float Height = 44, LetterSize = 35, Margin = 6; // 9 pixels high in the smallest window
        if (KeyCap.IsMouseButton(key)) return Sprite.Drawn(name, 34, Height, pen => DrawMouse(pen, key));
        string letters = KeyCap.TurnOf(key) < 0 ? KeyCap.NameOf(key) : "";
        float width = MathF.Max(Height, Pen.Measure(letters, Fonts.Bold, LetterSize) + 2 * Margin);
        return Sprite.Drawn(name, width, Height, pen =>
        {
            pen.Fill(new(1, 2, width - 2, Height - 4), Palette.Text, 8);
            if (letters.Length > 0) pen.Text(letters, pen.Area, Fonts.Bold, LetterSize, Palette.OnYellow, TextAlign.Center);
            else GamepadIcons.Arrow(pen, width / 2, Height / 2, KeyCap.TurnOf(key), Palette.OnYellow);
        });
    }

    /// <summary>A mouse from above, with the button to press dark.</summary>
    internal static void DrawMouse(Pen pen, KeyCode button)
    {
        pen.Fill(new(2, 2, 30, 40), Palette.Text, 15);
        pen.Fill(new(button == KeyCode.MouseLeft ? 6 : 18, 6, 10, 15), Palette.OnYellow, 5);
    }
}
