using Kr.Localization;

namespace Kr.UI;

/// <summary>Lets players type who hold a gamepad.</summary>
public sealed class KrUIVirtualKeyboardProvider
{
    private static readonly KrUIVirtualKeyboardProvider shared = new();

    /// <summary>Shows letters that can be chosen. The field gets the text when the player confirms it.</summary>
    /// <param name="inputfield">Receives the text.</param>
    /// <param name="defaultText">What stands there at first.</param>
    /// <param name="keyboardTitel">Title of the window, in the player's language.</param>
    /// <param name="keyboardDescription">Says what to type, in the player's language.</param>
    /// <param name="callbackValidate">Hears whether the field has taken the text as it was typed.</param>
    /// <param name="callbackCancel">Called when the player gives up; the field stays as it was.</param>
    public void OpenKeyboard(InputField inputfield, string defaultText, string keyboardTitel, string keyboardDescription,
        Action<bool>? callbackValidate, Action? callbackCancel) =>
        KrUIWindowController.ShowKeyboardWindow(new(inputfield, defaultText, keyboardTitel, keyboardDescription)
        {
            validate = callbackValidate, cancel = callbackCancel,
        });

    /// <summary>Opens the letters for any field that is pressed with a gamepad.</summary>
    internal static void ServeAllFields() => InputField.TypesWithGamepad = static field =>
    {
        string hint = field.Placeholder is Text { Content.Length: > 0 } text ? text.Content : KrText.keyboard_title.Translate();
        shared.OpenKeyboard(field, field.Value, hint, "", _ => field.Select(), field.Select);
    };
}
