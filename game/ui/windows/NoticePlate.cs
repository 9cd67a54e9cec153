namespace Kr.UI;

/// <summary>A plate over the moving world, as large as its text.</summary>
public sealed class NoticePlate : UiComponent
{
    private const float MostWidth = 1000;

    private LayoutElement room = null!;

    public KrUIText Label { get; private set; } = null!;

    /// <summary>Builds a plate. The place is a point of the parent, from (0, 0) at the lower left to (1, 1).</summary>
    public static NoticePlate Build(SceneObject parent, Vector2 place, float up, Color stripe)
    {
        Image plate = parent.AddChild<Image>("Plate");
        (plate.Color, plate.Corner) = (Palette.DarkGlass, Kit.Corner);
        plate.UiRect.Pin(place, place, new(0, up), new(400, 80));
        plate.Object.Add<HorizontalLayout>(l => l.Padding = new Padding(36, 28, 20, 20));
        plate.Object.Add<FitToContent>(f => f.Width = true);
        Image edge = plate.Object.AddChild<Image>("Stripe");
        (edge.Color, edge.Corner, edge.IsPointerTarget) = (stripe, Kit.Corner, false);
        edge.Object.Add<LayoutElement>(e => e.IsIgnored = true);
        (edge.UiRect.AnchorMin, edge.UiRect.AnchorMax, edge.UiRect.Pivot) = (Vector2.Zero, new(0, 1), new(0, 0.5f));
        (edge.UiRect.OffsetMin, edge.UiRect.OffsetMax) = (Vector2.Zero, new(10, 0));
        return plate.Object.Add<NoticePlate>(n => n.BuildLabel());
    }

    private void BuildLabel()
    {
        Label = Object.AddChild<KrUIText>("Text");
        Lettering.Body.ApplyTo(Label);
        (Label.Color, Label.IsBalanced, Label.BoldColors, Label.IsPointerTarget) = (Palette.Text, true, true, false);
        room = Label.Object.Add<LayoutElement>();
    }

    public void Fill(string text)
    {
        Label.Content = text;
        room.MinWidth = room.PreferredWidth = MathF.Min(Label.PreferredWidth + 1, MostWidth);
    }
}
