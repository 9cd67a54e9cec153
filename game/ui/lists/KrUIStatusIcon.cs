/*
 * Builds a rounded plate holding a row of two parts, a coloured dot with an icon inside it and a
 * label, and fills it on demand. Build wires the parts and leaves the badge hidden. Each SetStatus
 * overload goes through Show, which sets all parts anew, so nothing of an earlier status remains,
 * and then makes the badge visible.
 */
namespace Kr.UI;

/// <summary>A small badge on a picture: an icon, or a few words behind a coloured dot.</summary>
public sealed class KrUIStatusIcon : KrBehaviour
{
    public const float Height = 44;

    private const float Dot = 16, Icon = 30;

    public Image spriteBackground = null!, spriteIcon = null!;
    public KrUIText labelText = null!;
    public CanvasGroup cGroup = null!;

    private LayoutElement room = null!;

    /// <summary>The place is the badge's upper left corner; it grows to the right with its text.</summary>
    public static KrUIStatusIcon Build(Kit kit, float x, float y)
    {
        Image glass = kit.Plate(new(x, y, Height, Height), Palette.DarkGlass, Height / 2, "Status");
        glass.IsPointerTarget = false;
        // The offset is taken from the upper left corner with upwards positive, so a y below the
        // area's top gives a negative value: top 100 and y 112 give -12.
        glass.UiRect.Pin(new(0, 1), new(0, 1), new(x - kit.Area.X, kit.Area.Y - y), new(Height, Height));
        HorizontalLayout row = glass.Object.Add<HorizontalLayout>();
        row.Padding = new Padding(16, 18, 0, 0);
        row.Spacing = 10;
        row.Alignment = new(0, 0.5f);
        glass.Object.Add<FitToContent>(f =>
        {
            f.Width = true;
            f.Height = false;
        });
        Image dot = glass.Object.AddChild<Image>("Colour");
        dot.IsPointerTarget = false;
        Image icon = dot.Object.AddChild<Image>("Icon");
        icon.UiRect.Stretch();
        icon.PreservesAspect = true;
        icon.IsPointerTarget = false;
        KrUIText label = glass.Object.AddChild<KrUIText>("Label");
        Lettering.SmallStrong.ApplyTo(label);
        label.Color = Palette.Text;
        label.Wraps = false;
        label.IsPointerTarget = false;
        KrUIStatusIcon made = glass.Object.Add<KrUIStatusIcon>(s =>
        {
            s.spriteBackground = dot;
            s.spriteIcon = icon;
            s.labelText = label;
        });
        // The group must be there before SetActive, which writes its alpha.
        made.cGroup = glass.Object.Add<CanvasGroup>();
        made.room = dot.Object.Add<LayoutElement>();
        made.SetActive(false);
        return made;
    }

    /// <summary>
    /// The exact comparison holds as long as alpha is written through SetActive, which sets just 0
    /// or 1.
    /// </summary>
    public bool IsActive => cGroup.Alpha == 1;

    /// <summary>
    /// Only the alpha changes; the object itself stays active.
    /// </summary>
    public void SetActive(bool active) => cGroup.Alpha = active ? 1 : 0;

    public void SetStatus(Sprite? icon, Color32 backgroundColor) => Show(icon, "", backgroundColor, Icon);

    public void SetStatus(string text, Color32 backgroundColor) => Show(null, text, backgroundColor, Dot);

    /// <summary>Words that an icon explains.</summary>
    public void SetStatus(Sprite? icon, string text) => Show(icon, text, Color.Clear, Icon);

    private void Show(Sprite? icon, string text, Color32 color, float size)
    {
        spriteIcon.Sprite = icon;
        spriteIcon.Color = icon is null ? Color.Clear : Palette.Text;
        spriteBackground.Color = color;
        // Half the side as corner radius makes a circle: 8 for the dot of 16, 15 for the icon of
        // 30.
        spriteBackground.Corner = size / 2;
        room.SetSize(size, size);
        labelText.Content = text;
        // Without words the label leaves the row, so the plate needs no room for it.
        labelText.Object.SetActive(text.Length > 0);
        SetActive(true);
    }
}
