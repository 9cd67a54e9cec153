/*
 * Builds and fills one row of the change log list. Build lays out plate, buttons, icon and texts,
 * then Init connects the clicks; SetData afterwards puts a record into the row and shows it. A
 * press on the map button hands the record's place, colour and id to the parent window.
 */
namespace Kr.UI;

/// <summary>A row of the change log. Its button brings the camera to where the change can be seen.</summary>
public sealed class KrUIChangeLogEntry : KrBehaviour
{
    private const float Height = 150;
    private const float DateWidth = 260;

    public KrUIButton descriptionButton = null!;
    public KrUIButton gotoButton = null!;
    public KrUIText date = null!;
    public KrUIText title = null!;
    public KrUIText description = null!;
    public Image icon = null!;

    /// <summary>Lies over the row that the camera was sent to.</summary>
    public Image overlay = null!;
    public KrUIChangeLogWindow parentWindow = null!;

    public KrChangeLogEntry EntryData { get; private set; } = new();

    public bool IsExpanded { get; private set; }

    public static KrUIChangeLogEntry Build(ScrollView list, KrUIChangeLogWindow window)
    {
        Kit row = Kit.Row(list, Height, "Change");
        Image plate = row.Plate(row.Area, Palette.Ground);
        Area place = row.Area.Inset(24, 16);
        KrUIChangeLogEntry entry = row.Parent.Add<KrUIChangeLogEntry>();
        entry.parentWindow = window;
        entry.descriptionButton = row.Pressable<KrUIButton>(plate);
        entry.overlay = row.Plate(row.Area, KrUIHelper.COLOR_TRANSPARENT, name: "Highlight");
        entry.overlay.IsPointerTarget = false;
        entry.gotoButton = row.IconButton<KrUIButton>(place.CutRight(Kit.ButtonHeight, 16), "x50_Icons_Map");
        entry.icon = row.Icon((Sprite?)null, place.Right - 40, place.MiddleY, 80, Color.White);
        entry.icon.Object.SetActive(false);
        // The icon, 80 wide, is centred 40 from the right edge; cutting its strip off here keeps
        // the texts clear of it.
        place.CutRight(80, 16);
        entry.date = row.Paragraph<KrUIText>(place.CutLeft(DateWidth, 16), "", Lettering.Small, Palette.SoftText);
        entry.title = row.Label<KrUIText>(place.CutTop(44), "", Lettering.Strong, Palette.Text);
        entry.description = row.Paragraph<KrUIText>(place, "", Lettering.Small, Palette.SoftText);
        entry.Init();
        return entry;
    }

    /// <summary>
    /// Build calls this once per row. A second call would add both handlers again, and one click
    /// would flip IsExpanded twice, back to where it was.
    /// </summary>
    public override void Init()
    {
        gotoButton.onClick += GotoPosition;
        descriptionButton.onClick += () => IsExpanded = !IsExpanded;
    }

    public void SetData(KrChangeLogEntry entry)
    {
        EntryData = entry;
        date.Content = $"{entry.date}\n<color=#FFCC00>{entry.author}</color>";
        title.Content = $"<color={AsText(entry.GetColor())}>[{entry.category}] </color>{entry.title}";
        description.Content = entry.description;
        gotoButton.SetEnabled(entry.hasLocation);
        Object.SetActive(true);
        icon.Sprite = entry.GetIconAsSprite();
        icon.Object.SetActive(icon.Sprite);
    }

    public void GotoPosition()
    {
        // Reads the record at the time of the click, so a refilled row leads to its present one.
        if (EntryData.hasLocation) parentWindow.GotoPosition(EntryData.Location, EntryData.GetColor(), EntryData.id);
    }

    private static string AsText(Color color)
    {
        return $"#{ToByte(color.R):X2}{ToByte(color.G):X2}{ToByte(color.B):X2}";

        // Clamping keeps the cast within 0 to 255, and fractions are cut off: 0.5 gives 127.5,
        // then 127, written 7F.
        static byte ToByte(float share) => (byte)(Math.Clamp(share, 0, 1) * byte.MaxValue);
    }
}
