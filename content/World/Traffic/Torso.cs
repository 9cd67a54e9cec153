namespace Kr.Content.World.Traffic;

/// <summary>The measures of a dressed body from the hips to the neck; heights are those above the hips.</summary>
internal sealed class Torso(bool isWoman)
{
    private static readonly CrossSection[] man =
    [
        (-0.1, 0.006, 0.142, 0.19), (0, 0, 0.126, 0.176), (0.1, 0, 0.108, 0.158), (0.2, 0.004, 0.104, 0.152),
        (0.31, 0.006, 0.113, 0.165), (0.41, 0.005, 0.114, 0.178), (0.465, 0, 0.104, 0.182), (0.505, -0.006, 0.088, 0.163),
        (0.545, -0.012, 0.073, 0.112), (0.578, -0.012, 0.054, 0.057),
    ];

    private static readonly CrossSection[] woman =
    [
        (-0.1, 0.008, 0.146, 0.19), (0, -0.002, 0.125, 0.174), (0.1, 0, 0.102, 0.147), (0.2, 0.004, 0.088, 0.126),
        (0.3, 0.008, 0.099, 0.138), (0.37, 0.012, 0.106, 0.15), (0.45, 0.001, 0.094, 0.157), (0.495, -0.006, 0.078, 0.14),
        (0.535, -0.01, 0.064, 0.095), (0.568, -0.01, 0.052, 0.054),
    ];

    private readonly CrossSection[] measures = isWoman ? woman : man;

    public Point Shoulder(int side) => isWoman ? (-0.004, 0.44, side * 0.144) : (-0.004, 0.45, side * 0.168);

    /// <summary>The coat's girth at a height. Below the hips it falls free, so that the legs have room.</summary>
    public CrossSection At(double y)
    {
        const double Deeper = 0.38, Wider = 0.18, Forward = 0.12;
        CrossSection lowest = measures[0];
        double drop = lowest.Y - y;
        if (drop >= 0) return (y, lowest.X + drop * Forward, lowest.Deep + drop * Deeper, lowest.Wide + drop * Wider);
        int above = Array.FindIndex(measures, section => section.Y >= y);
        CrossSection high = measures[above];
        CrossSection low = measures[above - 1];
        double share = (y - low.Y) / (high.Y - low.Y);
        return (y, double.Lerp(low.X, high.X, share), double.Lerp(low.Deep, high.Deep, share), double.Lerp(low.Wide, high.Wide, share));
    }

    /// <summary>A coat or a dress down to its hem.</summary>
    public void Dress(Form f, double hem)
    {
        const double Turned = 0.02;
        CrossSection edge = At(hem);
        f.Loft(12, [edge.Grown(-Turned) with { Y = hem + Turned }, edge, edge, .. measures.Where(section => section.Y > hem + 0.03)]);
    }

    /// <summary>A belt, or a stripe all round.</summary>
    public void Band(Form f, double from, double to)
    {
        const double Proud = 0.006;
        CrossSection low = At(from);
        CrossSection high = At(to);
        f.Loft(12, low, low.Grown(Proud), low.Grown(Proud), high.Grown(Proud), high.Grown(Proud), high);
    }

    /// <summary>A shirt between the open fronts of a coat: narrow below, wide at the neck.</summary>
    public void Front(Form f)
    {
        const double Proud = 0.004, Lowest = 0.16, Highest = 0.56, Narrowest = 2, Widest = 42, Curve = 2.5;
        double[] rows = [Lowest, .. measures.Select(static section => section.Y).Where(static y => y is > Lowest and < Highest), Highest];
        for (int i = 0; i < rows.Length - 1; i++)
            foreach (int side in new[] { 1, -1 })
            {
                (Point At, Point Middle) low = (On(rows[i], side), On(rows[i], 0));
                (Point At, Point Middle) high = (On(rows[i + 1], side), On(rows[i + 1], 0));
                if (side > 0) f.Pane(low.At, low.Middle, high.Middle, high.At);
                else f.Pane(low.Middle, low.At, high.At, high.Middle);
            }

        Point On(double y, int side) =>
            At(y).At(side * double.Lerp(Narrowest, Widest, Math.Pow((y - Lowest) / (Highest - Lowest), Curve)), Proud);
    }
}
