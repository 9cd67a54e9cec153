using System.Collections;

namespace Kr;

/// <summary>A console's own keyboard and dialogs. Only that console's port has them, and no callback runs before.</summary>
[Unused]
public sealed class KrPS4Manager : KrManager<KrPS4Manager>
{
    public const int PLAYER_ID = 0;

    /// <summary>Is being filled with the console's keyboard.</summary>
    public InputField? currentInputfield;

    /// <summary>Hears whether the player has confirmed.</summary>
    public Action<bool>? closeCallback;

    /// <summary>What was typed last.</summary>
    public string ImeText { get; private set; } = "";

    public override IEnumerator Init()
    {
        yield return null;
    }

    public void OnUpdate() { }

    public void OpenVirtualKeyboard(InputField inputField, string title, Action<bool>? callback, float x, float y) { }

    public void ShowNativePS4Dialog(string text) { }
}
