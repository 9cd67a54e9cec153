namespace Kr.Content.World.Traffic;

/// <summary>The measures of a dressed body from the hips to the neck; heights are those above the hips.</summary>
internal sealed class Torso(bool isWoman)
{
    private static readonly CrossSection[] man =
    [
        (-0.1, 0.006, 0.142, 0.187), (0, 0, 0.126, 0.176), (0.1, 0, 0.111, 0.16), (0.2, 0.004, 0.104, 0.152),
        (0.31, 0.006, 0.114, 0.168), (0.41, 0.005, 0.116, 0.184), (0.465, 0, 0.106, 0.189), (0.507, -0.006, 0.09, 0.17),
        (0.55, -0.012, 0.075, 0.116), (0.582, -0.012, 0.054, 0.058),
    ];

    private static readonly CrossSection[] woman =
    [
        (-0.1, 0.008, 0.146, 0.187), (0, -0.002, 0.125, 0.174), (0.1, 0, 0.102, 0.147), (0.2, 0.004, 0.088, 0.126),
        (0.3, 0.008, 0.099, 0.138), (0.37, 0.012, 0.106, 0.15), (0.45, 0.001, 0.094, 0.157), (0.495, -0.006, 0.078, 0.14),
        (0.535, -0.01, 0.064, 0.095), (0.568, -0.01, 0.052, 0.054),
    ];

    private readonly CrossSection[] measures = isWoman ? woman : man;

    public CrossSection Neck => measures[^1];

    public Point Shoulder(int side) => isWoman ? (-0.004, 0.44, side * 0.144) : (-0.004, 0.45, side * 0.175);

    /// <summary>The coat's girth at a height. Below the hips it falls free, so that the legs have room.</summary>
    public CrossSection At(double y)
    {
        const double Deeper = 0.46, Wider = 0.22, Forward = 0.12;
        CrossSection lowest = measures[0];
        double drop = lowest.Y - y;
        if (drop >= 0) return (y, lowest.X + drop * Forward, lowest.Deep + drop * Deeper, lowest.Wide + drop * Wider);
        int above = Array.FindIndex(measures, section => section.Y >= y);
        CrossSection high = measures[above];
        CrossSection low = measures[above - 1];
        double share = (y - low.Y) / (high.Y - low.Y);
        return (y, double.Lerp(low.X, high.X, share), double.Lerp(low.Deep, high.Deep, share), double.Lerp(low.Wide, high.Wide, share));
    }

    /// <summary>Below it cloth hangs free.</summary>
    private const double Chest = 0.25;

    /// <summary>Where a skirt or trousers begin, if they are seen.</summary>
    public const double Belt = 0.12;

    /// <summary>A coat or a dress down to its hem, or what of it is below a height.</summary>
    public void Dress(Form f, double hem, double top = 1)
    {
        const double Turned = 0.02, Least = 0.03;
        const double Pleat = 0.3, Crease = 0.12;
        CrossSection edge = At(hem) with { Folds = hem < measures[0].Y ? Pleat : Crease };
        CrossSection[] end = top < 1 ? [At(top)] : [];
        f.Loft(12, [edge.Grown(-Turned) with { Y = hem + Turned, Shade = 0.8 }, edge with { Shade = 0.4 }, edge,
            .. measures.Where(section => section.Y > hem + Least && section.Y < top - Least).Select(Creased), .. end]);

        CrossSection Creased(CrossSection section) => section.Y < Chest ? section with { Folds = Crease } : section;
    }

    /// <summary>A belt, or a stripe all round.</summary>
    public void Band(Form f, double from, double to)
    {
        const double Proud = 0.006;
        CrossSection low = At(from);
        CrossSection high = At(to);
        f.Loft(12, low, low.Grown(Proud), low.Grown(Proud), high.Grown(Proud), high.Grown(Proud), high);
    }

    /// <summary>A runner's number, on paper that lies round the chest.</summary>
    public void Bib(Form f, string number)
    {
        const double Low = 0.15, High = 0.31, Digits = 0.1, Proud = 0.012, Round = 0.2, Ink = 0.005;
        double[] edges = [-42, -21, 0, 21, 42];
        f.Use(Paints.FrameWhite.On(SurfaceKind.Cloth));
        for (int i = 0; i < edges.Length - 1; i++) Panel(f, Low, High, (edges[i], edges[i]), (edges[i + 1], edges[i + 1]), Proud);
        double low = (Low + High - Digits) / 2;
        double front = At(low).At(0, Proud).X;
        double lean = double.RadiansToDegrees(Math.Atan2(At(low + Digits).At(0, Proud).X - front, Digits));
        f.Use(Paints.OstrinBlack.On(SurfaceKind.Cloth));
        f.At((front + Ink, low, 0), () => f.At((0, 0, -Round), () => f.LettersRound(number, Digits, Round, slant: 0)), yaw: 90, roll: lean);
    }

    /// <summary>A shirt, or what else is seen between the fronts of a coat.</summary>
    /// <param name="opening">Degrees from the middle of the chest to either front, at the lower and at the upper end.</param>
    public void Front(Form f, double from, double to, (double Low, double High) opening)
    {
        Panel(f, from, to, (0, 0), opening);
        Panel(f, from, to, (-opening.Low, -opening.High), (0, 0));
    }

    /// <summary>Cloth that lies on the coat between two edges.</summary>
    /// <param name="left">Degrees from the middle of the chest to the right, at the lower and at the upper end.</param>
    /// <param name="right">The same for the other edge.</param>
    public void Panel(Form f, double from, double to, (double Low, double High) left, (double Low, double High) right,
        double proud = 0.004)
    {
        double[] rows = [from, .. measures.Select(static section => section.Y).Where(y => y > from && y < to), to];
        for (int i = 0; i < rows.Length - 1; i++)
            f.Pane(On(rows[i], right), On(rows[i], left), On(rows[i + 1], left), On(rows[i + 1], right));

        Point On(double y, (double Low, double High) edge) =>
            At(y).At(double.Lerp(edge.Low, edge.High, (y - from) / (to - from)), proud);
    }
}
