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

    /// <summary>The key at a point, or just beside it.</summary>
    private KeyCode KeyAt(Vector2 local)
    {
        const float Beside = 12;
        KeyCode key = KeyOf(PictureAt(local));
        if (key == KeyCode.None) key = KeyOf(PictureAt(local + new Vector2(Beside, 0)));
        return key != KeyCode.None ? key : KeyOf(PictureAt(local - new Vector2(Beside, 0)));
    }

    private static KeyCode KeyOf(Sprite? picture)
    {
        KeyCode key = picture is null ? KeyCode.None : ControlIcons.KeyOf(picture.Name);
        return KeyCap.IsMouseButton(key) ? KeyCode.None : key;
    }
}
