namespace Kr.UI;

/// <summary>A pin on a map. Its tip, in the middle of the lower edge, stands on the place.</summary>
public sealed class MapPin : Graphic
{
    public const float Width = 98;
    public const float Height = 156;

    private const float Radius = 44;
    private const float Border = 5;
    private const float IconSize = 54;

    // The round head, and two straight sides from it down to the tip.
    private const string Drop = "M49 151.5L12 72A44 44 0 1 1 86 72z";

    private static readonly Shape fill = new Shape().Fill(Drop);
    private static readonly Shape outline = new Shape().Line(Drop, Border);

    private Sprite? icon;
    private bool isTarget;

    public Sprite? Icon { get => icon; set => Set(ref icon, value); }

    /// <summary>The pin to which the player is led is filled with its colour.</summary>
    public bool IsTarget { get => isTarget; set => Set(ref isTarget, value); }

    protected override void OnPaint(Pen pen)
    {
        pen.Shape(fill, isTarget ? pen.Color : Palette.Night);
        pen.Shape(outline, isTarget ? Palette.Night : pen.Color);
        pen.Icon(icon, Width / 2, Radius + Border, IconSize, isTarget ? Palette.Night : Palette.Text);
    }
}
