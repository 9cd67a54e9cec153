/*
 * Builds tall landmarks in metres, each method on the form it is given, with y = 0 as the ground.
 * Those that are round start with Tower, which turns a profile of heights and radii into a closed
 * shaft and adds a square solid; the profiles start below zero, so the foot is sunk into the
 * ground. Blades and sails are built apart from their towers, round their own hub as the origin.
 * Parts that repeat round an axis are built once and turned by At.
 */
using Kr.Content.World.Buildings;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World;

/// <summary>What stands out above roofs and trees. The front looks along +z.</summary>
internal static class Landmarks
{
    public static void WindTurbine(Form f)
    {
        Tower(f.Use(FrameWhite), 2.2, (-2, 2.3), (72, 1.2)).Box((-1.6, 71.5, -5), (1.6, 74.8, 3), 0.6)
            .Lathe((0, 73.2, 3), (0, 73.2, 6), 14, (0, 1.4), (1.6, 1.3), (2.8, 0));
        foreach (double x in new[] { -1.1, 1.1 }) f.Use(SignRed).Block((x - 0.25, 74.7, -4.6), (x + 0.25, 75.4, -4.1));   // warns pilots
        // At 38 metres the tapering tower has a radius of about 1.7, so each lamp starting at 1.6
        // is rooted in the wall.
        for (int side = 0; side < 4; side++)
            f.At((0, 0, 0), () => f.Use(SignRed).Block((-0.2, 38, 1.6), (0.2, 38.5, 2)), yaw: side * 90);
    }

    public static void TurbineBlades(Form f)
    {
        f.Use(FrameWhite);
        for (int i = 0; i < 3; i++)
            f.At((0, 0, 0), () => f.Side(-0.15, 0.15, 0, (-0.6, 0), (0.6, 0), (2.3, 7), (0.3, 36), (-0.2, 36), (-0.7, 7)), pitch: i * 120);
    }

    public static void Windmill(Form f)
    {
        Tower(f.Use(PlasterChalk), 4, (-2, 4.8), (13, 3)).Use(TileBrown.On(Engine.SurfaceKind.RoofTile))
            .Lathe((0, 13, 0), (0, 14, 0), 16, (0, 0), (0, 3.4), (1.8, 2.8), (3.2, 1.3), (3.7, 0));
        f.Use(WoodDark).Cylinder((0, 4, 0), (0, 4.25, 0), 5.8, 16, 0).Beam((0, 14.2, 0), (0, 14.2, 5.2), 0.6)
            .Block((-0.6, 0, 4.2), (0.6, 2.2, 4.62));
        // The outer face follows the taper of the wall: at 6.5 metres it lies at 3.80 before a
        // wall of 3.78, at 10 metres at 3.40 before 3.36.
        foreach (double y in new[] { 6.5, 10 }) f.Use(Window).Block((-0.4, y, 3), (0.4, y + 1.1, 4.55 - y * 0.115));
    }

    public static void WindmillSails(Form f)
    {
        for (int i = 0; i < 4; i++)
            f.At((0, 0, 0), () =>
            {
                // Wood is chosen again after the sailcloth for the laths below, which a coarse
                // form leaves out.
                f.Use(WoodDark).Beam((0, 0, 0), (0, 10, 0), 0.28).Beam((2, 2, 0), (2, 10, 0), 0.1).Use(Sailcloth)
                    .Block((0.1, 2.2, -0.08), (1.5, 9.8, -0.05)).Use(WoodDark);
                for (double y = 2; y <= 10 && !f.Coarse; y += 0.8) f.Beam((-0.4, y, 0), (2, y, 0), 0.08);
            }, pitch: i * 90);
    }

    public static void Keep(Form f)
    {
        Tower(f.Use(OldStone), 5, (-6, 6), (30, 5.4), (31, 6.3), (34, 6.3)).Use(TileSlate.On(Engine.SurfaceKind.RoofTile))
            .Cone((0, 34, 0), (0, 44, 0), 6.9, 0.1, 20, 0);
        // The top of this block, at 7 metres, is the floor on which the hall is placed, so both
        // heights have to change together.
        f.Use(OldStone).SolidBlock((-26, -8, -13), (14, 7, 13));
        new Building(22, 11, 3) { Storey = 4.4, Bay = 4.5, Roof = Roof.Stepped, Wall = OldStone, Glazing = Glazing.Arched }.Build(
            f, (-14, 7, 0));
    }

    public static void WaterTower(Form f)
    {
        Tower(f.Use(BrickRed), 4, (-2, 4.6), (22, 3.7), (24.5, 6)).Use(PlasterCream).Cylinder((0, 24.5, 0), (0, 31, 0), 6.1, 20, 0);
        f.Use(Copper.On(Engine.SurfaceKind.Plaster)).Lathe((0, 31, 0), (0, 32, 0), 20, (0, 0), (0, 6.7), (4.2, 1.1), (5.8, 1), (8.5, 0));
        // The lower windows climb in steps of 5 metres, at 6, 11 and 16, and move inwards by 0.18
        // a step as the shaft narrows.
        for (int i = 0; i < 10; i++)
            f.At((0, 0, 0),
                () => f.Use(Window).Sheet(-0.5, 27.4, 0.5, 29.4, 6.15)
                    .Sheet(-0.35, 6 + i % 3 * 5, 0.35, 7.6 + i % 3 * 5, 4.4 - i % 3 * 0.18), yaw: i * 36);
    }

    public static void TvTower(Form f)
    {
        Tower(f.Use(PlasterGrey), 6, (-6, 8), (20, 5.2), (118, 3.2), (124, 12.5), (125, 12.5)).Use(Window)
            .Cone((0, 125, 0), (0, 130, 0), 12.2, 13.4, 24, 0);
        f.Use(PlasterChalk).Lathe((0, 130, 0), (0, 131, 0), 24, (0, 13.8), (1, 13.8), (3.5, 3), (10, 3), (10, 8), (10.8, 8), (10.8, 2.6),
            (17, 2.6), (17, 6), (17.8, 6), (17.8, 2), (26, 1.6));
        // Each piece starts with the height and radius at which the last one ended, from 156
        // metres up to 198.
        for (int i = 0; i < 6; i++)
            f.Use(i % 2 == 0 ? DrovikRed : FrameWhite)
                .Cone((0, 156 + i * 7, 0), (0, 163 + i * 7, 0), 1.3 - i * 0.16, 1.14 - i * 0.16, 12, 0);
    }

    public static void GasHolder(Form f)
    {
        Tower(f.Use(BridgeGreen), 15, (-2, 19), (14, 19), (14, 18.4), (27, 18.4), (29.5, 12), (30.8, 0));
        // Sixteen frames of 8 metres, 20 metres from the middle, just about meet at their posts,
        // as 2 * 20 * tan(11.25°) is 7.96.
        for (int i = 0; i < 16; i++)
            f.At((0, 0, 0), () =>
            {
                f.Use(Rust).Beam((4, 0, 20), (4, 36, 20), 0.6);
                for (int y = 12; y <= 36; y += 12)
                    f.Beam((-4, y, 20), (4, y, 20), 0.45).Beam((-4, y - 12, 20), (4, y, 20), 0.18).Beam((4, y - 12, 20), (-4, y, 20), 0.16);
            }, yaw: i * 22.5);
    }

    /// <summary>A round tower of (height, radius), solid `half` metres each way.</summary>
    public static Form Tower(Form f, double half, params Flat[] profile) =>
        f.Lathe((0, 0, 0), (0, 1, 0), half > 8 ? 48 : 24, [.. profile, (profile[^1].X, 0)])
            .Solid((-half, 0, -half), (half, profile[^1].X, half));
}
