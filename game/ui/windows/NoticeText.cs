namespace Kr.UI;

/// <summary>Words with keys among them that can be clicked. Beside the keys the pointer goes through to what lies behind.</summary>
public sealed class NoticeText : KrUIText
{
    /// <summary>Called once, when the text has been built.</summary>
    internal void LetPress()
    {
        IsPointerTarget = true;
        PressesKeys.Of(Object, screen => KeyAt(UiRect.FromScreen(screen)));
    }

    public override bool IsHitAt(Vector2 local) => KeyAt(local) != KeyCode.None;

    private KeyCode KeyAt(Vector2 local)
    {
        KeyCode key = PictureAt(local) is { } picture ? ControlIcons.KeyOf(picture.Name) : KeyCode.None;
        return KeyCap.IsMouseButton(key) ? KeyCode.None : key;
    }
}
