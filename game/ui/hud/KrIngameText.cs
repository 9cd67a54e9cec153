namespace Kr.UI;

/// <summary>A name that hangs in the world and always faces the way the player looks. A help for developers.</summary>
public sealed class KrIngameText : Component, IFrameHook
{
    /// <summary>Metres of a letter of size 1 at character size 1.</summary>
    private const float MetresPerSize = 0.1f;

    /// <summary>The font of texts that have none of their own.</summary>
    public static Font? font;

    private static Transform? camTransform;

    public void Init(string text, Font? ownFont, int fontsize, float characterSize, Color? color = null)
    {
        font ??= Fonts.Regular;
        SceneObject sheet = UiRect.Create("Text");
        sheet.Transform.SetParent(Transform, keepWorld: false);
        sheet.UiRect.Pin(new(0.5f), new(0.5f), Vector2.Zero, new(fontsize * text.Length, fontsize * 1.3f));
        sheet.Transform.LocalScale = new(characterSize * MetresPerSize);
        sheet.Add<Canvas>(c =>
        {
            c.Space = CanvasSpace.World;
            c.Order = (int)KrUILayer.World;
        });
        Text line = sheet.AddChild<Text>("Line");
        line.UiRect.Stretch();
        line.Content = text;
        line.Font = ownFont ?? font;
        line.Size = fontsize;
        line.Align = TextAlign.Center;
        line.Wraps = false;
        line.IsPointerTarget = false;
        if (color is { } ink) line.Color = ink;
    }

    void IFrameHook.OnFrame()
    {
        if (!KrAdministration.GameStarted) return;
        if (camTransform?.Object == null) camTransform = KrCameraManager.CurrentCamera is { } camera ? camera.Transform : null;
        if (camTransform is not null) Transform.Rotation = camTransform.Rotation;
    }
}
