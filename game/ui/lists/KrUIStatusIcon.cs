namespace Kr.UI;

/// <summary>A small badge on a picture: an icon, or a few words behind a coloured dot.</summary>
public sealed class KrUIStatusIcon : KrBehaviour
{
    private const float Height = 44, Dot = 16, Icon = 30;

    public Image spriteBackground = null!, spriteIcon = null!;
    public KrUIText labelText = null!;
    public CanvasGroup cGroup = null!;

    private LayoutElement room = null!;

    /// <summary>The place is the badge's upper left corner; it grows to the right with its text.</summary>
    public static KrUIStatusIcon Build(Kit kit, float x, float y)
    {
        Image glass = kit.Plate(new(x, y, Height, Height), Palette.DarkGlass, Height / 2, "Status");
        glass.IsPointerTarget = false;
        glass.UiRect.Pin(new(0, 1), new(0, 1), new(x - kit.Area.X, kit.Area.Y - y), new(Height, Height));
        HorizontalLayout row = glass.Object.Add<HorizontalLayout>();
        (row.Padding, row.Spacing, row.Alignment) = (new Padding(16, 18, 0, 0), 10, new(0, 0.5f));
        glass.Object.Add<FitToContent>(f => (f.Width, f.Height) = (true, false));
        Image dot = glass.Object.AddChild<Image>("Colour");
        dot.IsPointerTarget = false;
        Image icon = dot.Object.AddChild<Image>("Icon");
        icon.UiRect.Stretch();
        (icon.PreservesAspect, icon.IsPointerTarget) = (true, false);
        KrUIText label = glass.Object.AddChild<KrUIText>("Label");
        Lettering.SmallStrong.ApplyTo(label);
        (label.Color, label.Wraps, label.IsPointerTarget) = (Palette.Text, false, false);
        KrUIStatusIcon made = glass.Object.Add<KrUIStatusIcon>(s => (s.spriteBackground, s.spriteIcon, s.labelText) = (dot, icon, label));
        (made.cGroup, made.room) = (glass.Object.Add<CanvasGroup>(), dot.Object.Add<LayoutElement>());
        made.SetActive(false);
        return made;
    }

    public bool IsActive => cGroup.Alpha == 1;

    public void SetActive(bool active) => cGroup.Alpha = active ? 1 : 0;

    public void SetStatus(Sprite? icon, Color32 backgroundColor) => Show(icon, "", backgroundColor, Icon);

    public void SetStatus(string text, Color32 backgroundColor) => Show(null, text, backgroundColor, Dot);

    private void Show(Sprite? icon, string text, Color32 color, float size)
    {
        (spriteIcon.Sprite, spriteIcon.Color) = (icon, icon is null ? Color.Clear : Palette.Text);
        (spriteBackground.Color, spriteBackground.Corner) = (color, size / 2);
        (room.MinWidth, room.PreferredWidth, room.MinHeight, room.PreferredHeight) = (size, size, size, size);
        labelText.Content = text;
        labelText.Object.SetActive(text.Length > 0);
        SetActive(true);
    }
}
