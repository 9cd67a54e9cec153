using Kr.Localization;

namespace Kr.UI;

/// <summary>The icons of gamepad buttons, as texts and the legend show them: "xbox_btn_A", "xbox_bumper_left", "xbox_dpad_up".</summary>
public static class GamepadIcons
{
    private static readonly Dictionary<string, string> letters = new()
    {
        ["btn_A"] = "A", ["btn_B"] = "B", ["btn_X"] = "X", ["btn_Y"] = "Y", ["bumper_left"] = "LB", ["bumper_right"] = "RB",
        ["trigger_left"] = "LT", ["trigger_right"] = "RT", ["btn_stick_left"] = "L3", ["btn_stick_right"] = "R3", ["stick_left"] = "L",
        ["stick_right"] = "R",
    };

    private static readonly string[] buttons =
    [
        "xbox_stick_left", "xbox_stick_right", "xbox_btn_A", "xbox_btn_B", "xbox_btn_X", "xbox_btn_Y", "xbox_btn_menu", "xbox_btn_select",
        "xbox_bumper_left", "xbox_bumper_right", "xbox_trigger_left", "xbox_trigger_right", "xbox_dpad_up", "xbox_dpad_down",
        "xbox_dpad_left", "xbox_dpad_right", "xbox_btn_stick_right", "xbox_btn_stick_left", "xbox_dpad",
    ];

    private const string DarkEnd = "_dark", HeldA = "btn_A_long";

    /// <summary>Between two buttons in a name: both at once, as in "xbox_btn_B+dpad_up", or one after the other.</summary>
    public const char Together = '+', Then = '>';

    /// <summary>Set while an icon for bright grounds is painted.</summary>
    private static bool isDark;

    private static Color Plate => isDark ? Palette.Night : Palette.Text;

    private static Color Ink => isDark ? Palette.Text : Palette.OnYellow;

    public static Sprite? Find(KrMenuControllerButtons button) => Icons.Find(NameOf(button));

    public static string NameOf(KrMenuControllerButtons button) => buttons[(int)button];

    /// <summary>The tag of a button's picture within a text.</summary>
    /// <param name="name">Without its beginning, as "btn_B+dpad_up".</param>
    internal static string PictureOf(string name) => $"<sprite={KrUIText.GetSpriteAtlas()} name=xbox_{name}/>";

    /// <summary>The icon of this name, or null for other names.</summary>
    public static Sprite? Find(string name)
    {
        if (!name.StartsWith("xbox_", StringComparison.Ordinal)) return null;
        if (name.EndsWith(DarkEnd, StringComparison.Ordinal)) return FindDark(name);
        int joint = name.IndexOfAny([Together, Then]);
        if (joint > 0) return Pair(name, joint);
        string button = name[5..];
        if (button.StartsWith("stick_", StringComparison.Ordinal) && button.Count(static c => c == '_') == 2) return Push(name, button);
        if (letters.TryGetValue(button, out string? letter)) return OnPlate(name, letter.Length > 1 ? 62 : 44, pen => Letter(pen, letter));
        return button switch
        {
            HeldA => Held(name, $"{KrText.hud_Held.Translate()} A"),
            "btn_menu" => OnPlate(name, 44, static pen => Bars(pen, 3)),
            "btn_select" => OnPlate(name, 44, static pen =>
            {
                pen.Outline(new(12, 14, 13, 11), Ink, 2.5f);
                pen.Outline(new(19, 20, 13, 11), Ink, 2.5f);
            }),
            "dpad" => Sprite.Drawn(name, 44, 44, static pen =>
            {
                pen.Fill(new(15, 3, 14, 38), Plate, 3);
                pen.Fill(new(3, 15, 38, 14), Plate, 3);
            }),
            "dpad_up" => DPad(name, 0),
            "dpad_right" => DPad(name, 90),
            "dpad_down" => DPad(name, 180),
            "dpad_left" => DPad(name, 270),
            _ => null,
        };
    }

    /// <summary>The picture has a word on it, which changes with the language.</summary>
    internal static bool HasWord(string name) => name.Contains(HeldA, StringComparison.Ordinal);

    /// <summary>A button that has to be held, not tapped.</summary>
    private static Sprite Held(string name, string words) =>
        OnPlate(name, Lettering.Strong.Measure(words) + 28, pen =>
            pen.Text(words, pen.Area, Fonts.Bold, Lettering.Strong.Size, Ink, TextAlign.Center));

    private static Sprite? Pair(string name, int joint)
    {
        if (Find(name[..joint]) is not { } first || Find("xbox_" + name[(joint + 1)..]) is not { } second) return null;
        float gap = name[joint] == Together ? 26 : 6, width = first.Size.X + gap + second.Size.X;
        return Sprite.Drawn(name, width, 44, pen =>
        {
            if (name[joint] == Together) pen.Text("+", new(first.Size.X, 0, gap, 44), Fonts.Bold, 26, Plate, TextAlign.Center);
            pen.Sprite(first, new(0, 0, first.Size.X, 44), Palette.Text);
            pen.Sprite(second, new(first.Size.X + gap, 0, second.Size.X, 44), Palette.Text);
        });
    }

    private static Sprite OnPlate(string name, float width, Action<Pen> draw) => Sprite.Drawn(name, width, 44, pen =>
    {
        pen.Fill(new(1, 2, width - 2, 40), Plate, 20);
        draw(pen);
    });

    /// <summary>A stick and the way in which it is pushed: "stick_left_up".</summary>
    private static Sprite? Push(string name, string button)
    {
        int end = button.LastIndexOf('_');
        float turn = button[(end + 1)..] switch { "up" => 0, "right" => 90, "down" => 180, "left" => 270, _ => -1 };
        if (turn < 0 || !letters.TryGetValue(button[..end], out string? letter)) return null;
        return OnPlate(name, 70, pen =>
        {
            pen.Text(letter, new(0, 0, 40, 44), Fonts.Bold, 26, Ink, TextAlign.Center);
            Arrow(pen, 48, 22, turn, Ink);
        });
    }

    /// <summary>A small arrowhead, turned clockwise from up.</summary>
    internal static void Arrow(Pen pen, float x, float y, float turn, Color color)
    {
        pen.Push();
        pen.Turn(turn, x, y);
        pen.Polygon([new(x, y - 9), new(x + 10, y + 7), new(x - 10, y + 7)], color);
        pen.Pop();
    }

    private static void Letter(Pen pen, string letter) => pen.Text(letter, pen.Area, Fonts.Bold, 26, Ink, TextAlign.Center);

    private static void Bars(Pen pen, int count)
    {
        for (int i = 0; i < count; i++) pen.Fill(new(13, 14 + i * 7, 18, 3), Ink, 1);
    }

    /// <summary>The D-pad with one of its arms lit.</summary>
    private static Sprite DPad(string name, float turn) => Sprite.Drawn(name, 44, 44, pen =>
    {
        Color unlit = Plate.WithAlpha(0.3f);
        pen.Fill(new(15, 3, 14, 38), unlit, 3);
        pen.Fill(new(3, 15, 12, 14), unlit, 3);
        pen.Fill(new(29, 15, 12, 14), unlit, 3);
        pen.Turn(turn, 22, 22);
        pen.Fill(new(15, 3, 14, 15), Plate, 3);
    });

    /// <summary>The same icon with its colours turned round, for bright grounds.</summary>
    private static Sprite? FindDark(string name) =>
        Find(name[..^DarkEnd.Length]) is not { } usual ? null : Sprite.Drawn(name, usual.Size.X, usual.Size.Y, pen =>
        {
            isDark = true;
            pen.Sprite(usual, pen.Area, Palette.Text);
            isDark = false;
        });
}
