namespace Kr.UI;

/// <summary>
/// A pin on a map. Its tip, in the middle of the lower edge, stands on the place. What lies beyond the edge has an arrow instead.
/// </summary>
public sealed class MapPin : Graphic
{
    public const float Width = 98;
    public const float Height = 156;

    /// <summary>The middle of the round head, as a pivot.</summary>
    public static readonly Vector2 Head = new(0.5f, 1 - (Radius + Border) / Height);

    private const float Radius = 44;
    private const float Border = 5;
    private const float IconSize = 54;
    private const float FocusWidth = 5;
    private const float BadgeRadius = 19;

    // The round head, and two straight sides from it down to the tip.
    private const string Drop = "M49 151.5L12 72A44 44 0 1 1 86 72z";

    private static readonly Shape arrow = new Shape().Fill("M19 106L79 106L49 140z");
    private static readonly Shape fill = new Shape().Fill(Drop);
    private static readonly Shape outline = new Shape().Line(Drop, Border);

    private Sprite? icon;
    private bool isTarget, isPointedAt, pointsAway;
    private float heading;
    private int count;

    public Sprite? Icon { get => icon; set => Set(ref icon, value); }

    /// <summary>The pin to which the player is led is filled with its colour.</summary>
    public bool IsTarget { get => isTarget; set => Set(ref isTarget, value); }

    /// <summary>A ring round the head tells that a press would choose this pin.</summary>
    public bool IsPointedAt { get => isPointedAt; set => Set(ref isPointedAt, value); }

    /// <summary>The place isn't in the picture.</summary>
    public bool PointsAway { get => pointsAway; set => Set(ref pointsAway, value); }

    /// <summary>Where the tip points, in degrees clockwise from down. The icon stays upright.</summary>
    public float Heading { get => heading; set => Set(ref heading, value); }

    /// <summary>How many things the pin stands for. More than one are written on it.</summary>
    public int Count { get => count; set => Set(ref count, value); }

    protected override float Overhang => heading == 0 ? 16 : Height - Width + 16;

    protected override void OnPaint(Pen pen)
    {
        const float Middle = Radius + Border;
        pen.Push();
        if (heading != 0) pen.Turn(heading, Middle, Middle);
        (Color inside, Color border) = isTarget ? (pen.Color, Palette.Night) : (Palette.Night, pen.Color);
        if (pointsAway)
        {
            pen.Disc(Middle, Middle, Radius, inside);
            pen.Ring(Middle, Middle, Radius, Border, border);
            pen.Shape(arrow, pen.Color);
        }
        else
        {
            pen.Shape(fill, inside);
            pen.Shape(outline, border);
        }
        pen.Pop();
        pen.Icon(icon, Middle, Middle, IconSize, isTarget ? Palette.Night : Palette.Text);
        if (isPointedAt) pen.Ring(Middle, Middle, Radius + 14, FocusWidth, Palette.Yellow);
        if (count < 2) return;
        pen.Disc(Width - BadgeRadius, BadgeRadius, BadgeRadius, pen.Color);
        string number = count.ToString(System.Globalization.CultureInfo.InvariantCulture);
        pen.Text(number, Area.Around(Width - BadgeRadius, BadgeRadius, BadgeRadius),
            Fonts.Bold, Lettering.Small.Size, Palette.OnYellow, TextAlign.Center);
    }
}
