namespace Kr.UI;

/// <summary>A row with a name on the left and its value on the right; some can be pressed.</summary>
public sealed class KrUILabelPair : KrBehaviour
{
    public const float Height = 64;

    public Image background = null!;
    public KrUIText title = null!, value = null!;

    /// <summary>Null for a row that only tells something.</summary>
    public KrUIButton? button;

    public static KrUILabelPair Build(Kit kit, Area row, bool isPressable = false, float valueShare = 0.5f)
    {
        Image plate = kit.Plate(row, Color.Clear, name: "Pair");
        Kit inside = kit.In(plate, row);
        Area text = row.Inset(20, 0), right = text.CutRight(text.Width * valueShare, 16);
        return plate.Object.Add<KrUILabelPair>(pair =>
        {
            pair.background = plate;
            pair.title = inside.Label<KrUIText>(text, "", Lettering.Body, Palette.SoftText);
            pair.value = inside.Label<KrUIText>(right, "", Lettering.Strong, Palette.Text, TextAlign.Right);
            if (isPressable) pair.button = inside.Pressable<KrUIButton>(plate);
        });
    }

    /// <summary>Every other row is a little lighter, so that the eye finds its way across.</summary>
    public void SetStripe(int rowNumber) => background.Color = rowNumber % 2 == 0 ? KrUIHelper.COLOR_WHITE_10 : KrUIHelper.COLOR_BLACK_50;

    public void Set(string title, string value) => (this.title.Content, this.value.Content) = (title, value);
}
