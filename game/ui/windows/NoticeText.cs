namespace Kr.UI;

/// <summary>A notice's words. Each key that they show can be clicked; beside the keys the pointer goes through to the world.</summary>
public sealed class NoticeText : KrUIText
{
    internal static NoticeText Build(SceneObject plate)
    {
        NoticeText text = plate.AddChild<NoticeText>("Text");
        PressesKeys.Of(text.Object, screen => text.KeyAt(text.UiRect.FromScreen(screen)));
        return text;
    }

    public override bool IsHitAt(Vector2 local) => KeyAt(local) != KeyCode.None;

    private KeyCode KeyAt(Vector2 local)
    {
        KeyCode key = PictureAt(local) is { } picture ? ControlIcons.KeyOf(picture.Name) : KeyCode.None;
        return KeyCap.IsMouseButton(key) ? KeyCode.None : key;
    }
}
