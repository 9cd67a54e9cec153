namespace Kr.UI;

public readonly partial struct Kit
{
    /// <summary>Two labels side by side, for a title whose first word is bold; see <see cref="KrUIStartMenu.SetFormattedTitle"/>.</summary>
    public (KrUIText Bold, KrUIText Light) TwoToneTitle(Area at, Lettering type, Color? color = null)
    {
        HorizontalLayout row = Place<HorizontalLayout>("Title", at);
        row.Alignment = new(0, 0.5f);
        Color ink = color ?? Palette.Text;
        return (Half(FontWeight.Bold), Half(FontWeight.Regular));

        KrUIText Half(FontWeight weight)
        {
            KrUIText half = row.Object.AddChild<KrUIText>("Words");
            (type with { Weight = weight }).ApplyTo(half);
            half.Color = ink;
            half.Wraps = false;
            half.IsPointerTarget = false;
            Shrinks(half);
            return half;
        }
    }
}
