namespace Kr.Engine;

/// <summary>Text typed on the keyboard, as its layout and input method make it. Single keys are in <see cref="Buttons"/>.</summary>
public static class Keyboard
{
    /// <summary>What was typed since the frame before.</summary>
    public static string Text { get; private set; } = "";

    /// <summary>Set while a text field has the focus; phones then show their keyboard.</summary>
    public static bool IsTyping { get; set; }

    /// <summary>What stands on a key of the player's own keyboard; without a window, its name on a US keyboard.</summary>
    public static string NameOf(KeyCode key) => Layout?.Invoke(key) is { Length: > 0 } name ? name : key.ToString();

    /// <summary>Set by the window.</summary>
    internal static Func<KeyCode, string?>? Layout { get; set; }

    /// <summary>The player has switched to another layout: other names stand on the keys.</summary>
    public static Signal LayoutChanged { get; } = new();

    public static void Type(string text) => InputQueue.Add(new(InputKind.Text, 0, default, text));

    internal static void ApplyText(string text) => Text += text;

    internal static void BeginFrame() => Text = "";
}
