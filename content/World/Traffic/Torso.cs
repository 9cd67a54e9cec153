namespace Kr.Content.World.Traffic;

/// <summary>The measures of a dressed body from the hips to the neck; heights are those above the hips.</summary>
internal sealed class Torso(bool isWoman)
{
    private static readonly CrossSection[] man =
    [
        (-0.1, 0, 0.112, 0.166), (0, -0.004, 0.118, 0.170), (0.1, 0, 0.108, 0.158), (0.2, 0.004, 0.104, 0.152),
        (0.31, 0.006, 0.113, 0.165), (0.41, 0.006, 0.115, 0.175), (0.47, 0, 0.103, 0.172), (0.515, -0.006, 0.088, 0.146),
        (0.55, -0.012, 0.073, 0.102), (0.578, -0.014, 0.062, 0.070), (0.6, -0.012, 0.056, 0.058),
    ];

    private static readonly CrossSection[] woman =
    [
        (-0.1, 0, 0.114, 0.168), (0, -0.006, 0.118, 0.170), (0.1, 0, 0.102, 0.147), (0.2, 0.004, 0.088, 0.126),
        (0.31, 0.008, 0.1, 0.14), (0.39, 0.014, 0.112, 0.15), (0.46, 0, 0.094, 0.15), (0.505, -0.006, 0.078, 0.126),
        (0.54, -0.01, 0.064, 0.088), (0.568, -0.012, 0.054, 0.062), (0.59, -0.01, 0.048, 0.05),
    ];

    private readonly CrossSection[] measures = isWoman ? woman : man;

    public Point Shoulder(int side) => isWoman ? (-0.004, 0.452, side * 0.146) : (-0.004, 0.462, side * 0.17);

    /// <summary>The coat's girth at a height. Below the hips it falls free, so that the legs have room.</summary>
    public CrossSection At(double y)
    {
        const double Deeper = 0.3, Wider = 0.12, Forward = 0.1;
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
        const double Proud = 0.004;
        (double Y, double Degrees)[] rows = [(0.16, 2), (0.3, 4), (0.41, 9), (0.5, 20), (0.56, 42)];
        for (int i = 0; i < rows.Length - 1; i++)
        {
            var (low, narrow) = rows[i];
            var (high, wide) = rows[i + 1];
            f.Pane(On(low, narrow), On(low, 0), On(high, 0), On(high, wide));
            f.Pane(On(low, 0), On(low, -narrow), On(high, -wide), On(high, 0));
        }

        Point On(double y, double degrees) => At(y).At(degrees, Proud);
    }
}
