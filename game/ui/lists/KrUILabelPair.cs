namespace Kr.UI;

/// <summary>A row with a name on the left and its values on the right; some can be pressed.</summary>
public sealed class KrUILabelPair : KrBehaviour
{
    public const float Height = 64;

    /// <summary>From the row's edges to its words.</summary>
    public const float Margin = 20;

    public Image background = null!;
    public KrUIText titel = null!;
    public KrUIText[] value = [];

    /// <summary>The row's button; null for a row that only shows a value.</summary>
    public KrUIButton? button;

    public static KrUILabelPair Build(Kit kit, Area row, bool isPressable = false, float valueShare = 0.5f)
    {
        Image plate = kit.Plate(row, Color.Clear, name: "Pair");
        Kit inside = kit.In(plate, row);
        Area text = row.Inset(Margin, 0), right = text.CutRight(text.Width * valueShare, 16);
        return plate.Object.Add<KrUILabelPair>(pair =>
        {
            pair.background = plate;
            pair.titel = inside.Label<KrUIText>(text, "", Lettering.Body, Palette.SoftText);
            pair.value = [inside.Label<KrUIText>(right, "", Lettering.Strong, Palette.Text, TextAlign.Right)];
            if (isPressable) pair.button = inside.Pressable<KrUIButton>(plate);
        });
    }

    public void SetPair(string titel, params string[] values)
    {
        this.titel.Content = titel;
        for (int i = 0; i < values.Length; i++) value[i].Content = values[i];
    }

    public void SetBackgroundColor(Color32 color) => background.Color = color;

    public void AddOnClickListener(Action onClick) { if (button) button.onClick += onClick; }
}
