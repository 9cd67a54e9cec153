using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Buildings;

/// <summary>A village church; its spire marks the village from far away. The nave lies along x, and one enters through the tower.</summary>
public static class Church
{
    private const double Tower = -10, Half = 2.4, TowerTop = 17.5, Nave = 4.5, Eaves = 7, Ridge = 12;

    /// <summary>How deep its stones reach into the ground: each kind to another depth, so that no two lie in one plane.</summary>
    private const double PlinthFoot = -1.9, ButtressFoot = -1.8;

    private static readonly Finish stone = Sandstone, wall = PlasterWhite;

    public static void Build(Form f)
    {
        f.Use(wall).Box((-8, -2, -Nave), (9, Eaves, Nave), 0.03).Front(-8, 9, 0.03, (-Nave, 6.9), (Nave, 6.9), (0, Ridge));
        f.Use(RoofSlate).BothSides(() => f.At((0.5, 12.15, 0), () => f.Box((-8.9, -7.3, -0.02), (8.9, 0, 0.12), 0.02), roll: 48.6 - 90));
        foreach (int side in new[] { 0, 180 }) f.At((0, 0, 0), () => f.At((0, 0, Nave), () => LongSide(f, side == 0 ? 1 : -1)), yaw: side);
        f.At((9, 0, 0), () => Lancets.Window(f, 0, 2.4, 2.4, 6, stone), yaw: 90);
        f.Use(wall).Box((Tower - Half, -2, -Half), (Tower + Half, TowerTop, Half), 0.04);
        for (int side = 0; side < 4; side++)
            f.At((Tower, 0, 0), () => f.At((0, 0, Half), () => TowerSide(f, isFront: side == 3)), yaw: side * 90);
        Lancets.Spire(f, (Tower, TowerTop + 0.3, 0), 14, Half + 0.4, 8, RoofSlate);
    }

    /// <param name="way">1 where x runs from the tower to the altar.</param>
    private static void LongSide(Form f, int way)
    {
        double from = way > 0 ? -7.6 : -9, to = way > 0 ? 9 : 7.6;
        f.Use(stone).Ledge(from, PlinthFoot, to, 0.6, 0.1).Ledge(from, Eaves - 0.5, to, Eaves - 0.2, 0.12);
        foreach (double x in new[] { -5.2, -1.4, 2.4, 6.2 }) Lancets.Window(f, way * x, 1.9, 1.3, 4.1, stone);
        foreach (double x in new[] { -3.3, 0.5, 4.3, 8.5 })
            f.Use(stone.Lighter(-6)).Block((way * x - 0.35, ButtressFoot, 0), (way * x + 0.35, 4.6, 0.8)).Use(stone)
                .Pane((way * x - 0.35, 4.6, 0.8), (way * x + 0.35, 4.6, 0.8), (way * x + 0.35, 5.7, 0.02), (way * x - 0.35, 5.7, 0.02));
    }

    private static void TowerSide(Form f, bool isFront)
    {
        f.Use(stone).Ledge(-Half - 0.1, PlinthFoot, Half + 0.1, 0.6, 0.1).Ledge(-Half - 0.15, 12.2, Half + 0.15, 12.5, 0.15)
            .Ledge(-Half - 0.3, TowerTop - 0.1, Half + 0.3, TowerTop + 0.3, 0.3);
        for (double y = 0.6; y < TowerTop - 0.6 && !f.Coarse; y += 1.1)   // long and short stones at the corners
            foreach (int side in new[] { -1, 1 })
            {
                double reach = (int)(y / 1.1) % 2 == 0 ? 0.75 : 0.45;
                double left = side < 0 ? -Half - 0.05 : Half - reach;
                f.Ledge(left, y, left + reach + 0.05, Math.Min(y + 0.55, TowerTop - 0.1), 0.05);
            }
        foreach (double x in new[] { -0.75, 0.75 }) Lancets.Louvres(f, x, 13.2, 0.9, 3.2, stone);
        Lancets.Clock(f, 0, 10.6, 1.05);
        if (!isFront) return;
        Lancets.Portal(f, 0, 1.6, 3, stone);
        Lancets.Window(f, 0, 5.2, 1, 2.8, stone);
    }
}
