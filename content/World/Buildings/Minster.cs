/*
 * Builds a church from flat walls, roof panes and blocks, all sized by the constants at the top of
 * the class. Build is the entry: it sets towers, aisles and transept fronts for both sides, then
 * the west front, the roofs and the choir, and adds three plain solid boxes. A wall is drawn in a
 * frame of its own, with x along it and z pointing outwards, and At with a yaw turns it into
 * place. Methods share no changing state but the Form, whose finish stays until the next Use, so
 * they set their own before drawing.
 */
using Kr.Content.World.Finishing;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Buildings;

/// <summary>
/// The large church of a city: two towers over the square, a nave with lower aisles, a transept and a round choir. The front looks
/// along +z.
/// </summary>
internal static class Minster
{
    /// <summary>
    /// Nave and Aisle are half widths from the middle line, the rest are heights. The aisle's roof
    /// climbs from AisleEaves to AisleTop, where it meets the nave's wall.
    /// </summary>
    private const double Nave = 6.2, Aisle = 11.8, Eaves = 19, Ridge = 29, AisleEaves = 9.4, AisleTop = 13;
    /// <summary>
    /// Places along z, except TranseptEnd, which is an x. TowerBack must stay Front less twice
    /// TowerHalf, 25 - 8 = 17, or the aisle walls no longer meet the towers.
    /// </summary>
    private const double Front = 25, TowerBack = 17, Crossing = -6, TranseptBack = -15, TranseptEnd = 15.2, ChoirEnd = -19;
    private const double TowerMiddle = 9.2, TowerHalf = 4, TowerHeight = 38, SpireHeight = 30;
    private const int Bays = 4;

    private static readonly Finish stone = Sandstone.On(SurfaceKind.Ashlar), trim = Sandstone.Lighter(20), roof = TileSlate;

    public static void Build(Form f)
    {
        foreach (int side in new[] { -1, 1 })
        {
            Tower(f, side * TowerMiddle);
            // The yaw turns local z outwards, so that local x runs towards -z on the right and
            // towards +z on the left. That is why LongSide swaps its ends by side.
            f.At((side * Aisle, 0, 0), () => LongSide(f, side), yaw: side * 90);
            f.At((side * TranseptEnd, 0, (Crossing + TranseptBack) / 2), () => TranseptFront(f), yaw: side * 90);
        }
        WestFront(f);
        Roofs(f);
        Choir(f);
        // Aisles, nave with choir, and transept; the towers bring their own solid block.
        f.Solid((-Aisle, 0, Crossing), (Aisle, AisleEaves, TowerBack)).Solid((-Nave, 0, ChoirEnd - 5), (Nave, Eaves, Front - 1))
            .Solid((-TranseptEnd, 0, TranseptBack), (TranseptEnd, Eaves, Crossing));
    }

    private static void Tower(Form f, double x) => f.At((x, 0, Front - TowerHalf), () =>
    {
        f.Use(stone).SolidBlock((-TowerHalf, -2, -TowerHalf), (TowerHalf, TowerHeight, TowerHalf));
        for (int side = 0; side < 4; side++)
        {
            // Side 0 looks at the square, 1 towards +x and 3 towards -x, so the right tower is
            // open on 1 and the left one on 3.
            bool isOutside = side == 0 || side == (x > 0 ? 1 : 3);
            // The outer At turns about the tower's axis and the inner one then steps out to the
            // face. In a single At the yaw would not carry the step round with it.
            f.At((0, 0, 0), () => f.At((0, 0, TowerHalf), () => TowerSide(f, isOutside)), yaw: side * 90);
        }
        foreach (double corner in new[] { -1, 1 })
            f.BothSides(() => Pinnacle(f, (corner * (TowerHalf - 0.5), TowerHeight, TowerHalf - 0.5), 0.9, 6));
        Lancets.Spire(f, (0, TowerHeight + 0.6, 0), SpireHeight, TowerHalf - 0.7, 8, Copper, 3);
    });

    /// <param name="isOutside">No roof and no other tower hides its lower storeys.</param>
    private static void TowerSide(Form f, bool isOutside)
    {
        f.Use(trim);
        foreach (double y in new[] { 10.4, 20, 28 }) f.Ledge(-TowerHalf - 0.25, y, TowerHalf + 0.25, y + 0.45, 0.3);
        f.Ledge(-TowerHalf - 0.4, TowerHeight - 0.7, TowerHalf + 0.4, TowerHeight, 0.45);
        f.Use(stone.Lighter(-6));
        foreach (int side in new[] { -1, 1 })   // buttresses at the corners, which step back at each storey
        {
            double from = side * (TowerHalf - 0.6);
            // The storeys end at the heights of the ledges above. The pane slopes back from each
            // top, so the step to the next, thinner storey does not stay flat.
            foreach (var (foot, top, proud) in new[] { (-2.0, 10.4, 1.2), (10.4, 20.0, 0.9), (20.0, 28.0, 0.6) })
                f.Ledge(from - 0.6, foot, from + 0.6, top, proud)
                    .Pane((from - 0.6, top, proud), (from + 0.6, top, proud), (from + 0.6, top + 1, 0.05), (from - 0.6, top + 1, 0.05));
        }
        if (isOutside)
        {
            Lancets.Window(f, 0, 3.4, 2.2, 5.8, trim);
            Lancets.Window(f, 0, 12.2, 2.2, 6.4, trim);
            Lancets.Clock(f, 0, 24.4, 1.7);
        }
        foreach (double x in new[] { -1.4, 1.4 }) Lancets.Louvres(f, x, 29.2, 1.7, 7, trim);
        if (f.Coarse) return;
        f.Use(trim);
        // Six merlons from x = -2.7 to 2.8, each 0.6 wide with gaps of 0.5.
        for (double x = -TowerHalf + 1.3; x < TowerHalf - 1; x += 1.1) f.Block((x, TowerHeight, 0), (x + 0.6, TowerHeight + 1.1, 0.4));
    }

    private static void WestFront(Form f) => f.At((0, 0, Front - 1), () =>
    {
        const double Half = TowerMiddle - TowerHalf;
        f.Use(stone).Sheet(-Half, -2, Half, Eaves + 3);
        // The gable has to hide the end of the nave's roof. At x = 5.2 the roof is about 21.2 high
        // and the wall already 22; in the middle it is 30.6 against 29.
        f.Use(stone).Face(0, false, (-Half, Eaves + 3), (Half, Eaves + 3), (0, Ridge + 1.6));
        f.Use(trim).Ledge(-Half, 10.4, Half, 10.85, 0.3).Ledge(-Half, Eaves + 2.6, Half, Eaves + 3.05, 0.3);
        if (!f.Coarse)
            foreach (int side in new[] { -1, 1 })
                f.Side(0, 0.5, 0, Contour.Sheet(0.5, (side * Half, Eaves + 3.2), (0, Ridge + 1.9)));
        Lancets.Rose(f, 0, 16.4, 3.6, trim);
        Lancets.Portal(f, 0, 3.2, 6.4, trim);
        foreach (double x in new[] { -1.4, 0, 1.4 }) Lancets.Window(f, x, Eaves + 3.5, 0.8, x == 0 ? 4.2 : 2.8, trim);
        for (int step = 0; step < 3; step++)
            f.Use(Granite).Block((-Half - 0.5 + step * 0.4, -1, 0), (Half + 0.5 - step * 0.4, 0.16 * (step + 1) - 0.1, 3.2 - step * 0.5));
        foreach (double x in new[] { -Half + 0.7, Half - 0.7 })
            f.At((x, 4, 0), () => Lights.OnWall(f), scale: 1.6);
    });

    /// <summary>The aisle with its buttresses, and the wall of the nave above it.</summary>
    private static void LongSide(Form f, int side)
    {
        // Seen from outside, the tower is at the left end of the right wall and at the right end of the left one.
        double from = side > 0 ? -TowerBack : Crossing, to = side > 0 ? -Crossing : TowerBack, bay = (to - from) / Bays;
        const double Inside = Nave - Aisle;
        // Two walls in one frame: the aisle's at z = 0 and the nave's set back by 5.6. The nave's
        // starts at AisleEaves, since the aisle hides what would be below.
        f.Use(stone).Sheet(from, -2, to, AisleEaves).Sheet(from, AisleEaves, to, Eaves, Inside);
        f.Use(trim).Ledge(from, -2, to, 0.9, 0.16).Ledge(from, AisleEaves - 0.4, to, AisleEaves, 0.4)
            .Ledge(from, Eaves - 0.4, to, Eaves, Inside + 0.4, Inside);
        f.Use(roof).Pane((from, AisleEaves, 0.5), (to, AisleEaves, 0.5), (to, AisleTop, Inside), (from, AisleTop, Inside));
        for (int i = 0; i < Bays; i++)
        {
            double middle = from + (i + 0.5) * bay;
            Lancets.Window(f, middle, 2.6, 2.4, 5.8, trim);
            // The sill lies 0.5 above the line where the aisle's roof meets the wall, so the roof
            // cannot cut the window.
            f.At((0, 0, Inside), () => Lancets.Window(f, middle, AisleTop + 0.5, 2.2, 4.6, trim));
        }
        // Starts at 1, as the tower and the transept stand at the ends: four bays of 5.75 get
        // three buttresses.
        for (int i = 1; i < Bays; i++) Buttress(f, from + i * bay, Inside);
    }

    /// <summary>Carries the thrust of the high vault over the aisle to the ground.</summary>
    private static void Buttress(Form f, double x, double inside)
    {
        const double Half = 0.5, Foot = 1.7, Upper = 1.2, Top = 12;
        f.Use(stone.Lighter(-6)).Block((x - Half, -2, 0), (x + Half, 5, Foot)).Block((x - Half, 5, 0), (x + Half, Top, Upper));
        f.Use(trim).Pane((x - Half, 5, Foot), (x + Half, 5, Foot), (x + Half, 5.8, Upper), (x - Half, 5.8, Upper))
            .Block((x - Half - 0.1, Top - 0.3, -0.1), (x + Half + 0.1, Top, Upper + 0.1));
        f.Use(stone).Beam((x, Top - 0.8, Upper / 2), (x, Eaves - 2.4, inside), 0.55, 0.7);
        Pinnacle(f, (x, Top, Upper / 2), 0.8, 3);
    }

    private static void TranseptFront(Form f)
    {
        const double Half = (Crossing - TranseptBack) / 2;
        f.Use(stone).Sheet(-Half, -2, Half, Eaves).Face(0, false, (-Half, Eaves), (Half, Eaves), (0, Ridge));
        f.Use(trim).Ledge(-Half, -2, Half, 0.9, 0.16).Ledge(-Half, Eaves - 0.2, Half, Eaves + 0.2, 0.25);
        if (!f.Coarse)
            foreach (int side in new[] { -1, 1 }) f.Side(0, 0.4, 0, Contour.Sheet(0.5, (side * (Half + 0.2), Eaves), (0, Ridge + 0.5)));
        Lancets.Window(f, 0, 6, 4.4, 11, trim);
        Lancets.Rose(f, 0, Eaves + 3.3, 1.4, trim);
        Lancets.Portal(f, 0, 1.7, 3.6, trim);
        foreach (int side in new[] { -1, 1 })
        {
            double x = side * (Half - 0.5);
            f.Use(stone.Lighter(-6)).Block((x - 0.5, -2, 0), (x + 0.5, 16, 1.1));
            Pinnacle(f, (x, 16, 0.5), 0.9, 4.4);
        }
    }

    private static void Roofs(Form f)
    {
        const double Over = 0.5, Middle = (Crossing + TranseptBack) / 2, Half = (Crossing - TranseptBack) / 2 + Over;
        // The front windows start at 11.6 to clear the aisle's roof, which is about 11 high at
        // their inner edge. No aisle lies behind the transept, so there they start at 4.
        f.At((0, 0, Crossing), () => TranseptSide(f, 11.6, 6.2)).At((0, 0, TranseptBack), () => TranseptSide(f, 4, 12.5), yaw: 180);
        f.Use(roof);
        foreach (int side in new[] { -1, 1 })
        {
            double eaves = side * (Nave + Over);
            Slope(f, (eaves, Eaves, Front - 1), (eaves, Eaves, ChoirEnd), (0, Ridge, ChoirEnd), (0, Ridge, Front - 1), side > 0);
            // Both halves run in to x = 0 at the nave's ridge height, so the roofs pass through
            // each other and need no cut valleys.
            foreach (int end in new[] { -1, 1 })
                Slope(f, (end * TranseptEnd, Eaves, Middle + side * Half), (0, Eaves, Middle + side * Half), (0, Ridge, Middle),
                    (end * TranseptEnd, Ridge, Middle), side * end < 0);
        }
        f.Use(Copper).Block((-0.9, Ridge - 1.5, Middle - 0.9), (0.9, Ridge + 2.4, Middle + 0.9));
        Lancets.Spire(f, (0, Ridge + 2.4, Middle), 13, 1.3, 8, Copper, 1.6);
    }

    private static void TranseptSide(Form f, double sill, double height)
    {
        foreach (int side in new[] { -1, 1 })
        {
            // Min and Max put the left end first; on side -1 the products come out as -6.2 and
            // -15.2, the wrong way round.
            f.Use(stone).Sheet(Math.Min(side * Nave, side * TranseptEnd), -2, Math.Max(side * Nave, side * TranseptEnd), Eaves);
            Lancets.Window(f, side * (Nave + TranseptEnd) / 2, sill, 2.2, height, trim);
        }
    }

    /// <summary>
    /// A mirrored slope has its corners in the opposite order and would face inwards. Both branches
    /// draw the same four corners, in opposite directions.
    /// </summary>
    private static void Slope(Form f, Point a, Point b, Point c, Point d, bool isTurned)
    {
        if (isTurned) f.Pane(a, b, c, d);
        else f.Pane(b, a, d, c);
    }

    /// <summary>Behind the crossing the nave ends in five sides with a tall window in each.</summary>
    private static void Choir(Form f)
    {
        const int Sides = 5;
        f.Use(stone);
        // The straight piece from the transept's back at z = -15 to the choir's end at -19, with
        // the ends swapped by side as in LongSide.
        foreach (int side in new[] { -1, 1 })
            f.At((side * Nave, 0, 0), () => f.Sheet(side > 0 ? -TranseptBack : ChoirEnd, -2, side > 0 ? -ChoirEnd : TranseptBack, Eaves),
                yaw: side * 90);
        for (int i = 0; i < Sides; i++)
        {
            Flat a = Rim(i), b = Rim(i + 1);
            double length = Math.Sqrt((b.X - a.X) * (b.X - a.X) + (b.Y - a.Y) * (b.Y - a.Y));
            // The yaw lays local x along the side from a to b and so turns z outwards. The first
            // side goes from (6.2, -19) to about (5.0, -22.1), which gives a length of 3.3 and a
            // yaw of 111 degrees.
            f.At((a.X, 0, a.Y), () =>
            {
                f.Use(stone).Sheet(0, -2, length, Eaves).Use(trim).Ledge(0, -2, length, 0.9, 0.16)
                    .Ledge(0, Eaves - 0.4, length, Eaves, 0.4);
                Lancets.Window(f, length / 2, 4, 1.9, 12.5, trim);
                // Stands at the side's first corner, so that two neighbours do not both put a
                // buttress on the corner they share.
                f.Use(stone.Lighter(-6)).Block((-0.45, -2, -0.4), (0.45, 15.5, 1.2));
                Pinnacle(f, (0, 15.5, 0.5), 0.8, 3);
            }, yaw: double.RadiansToDegrees(Math.Atan2(-(b.Y - a.Y), b.X - a.X)));
            // The doubled last corner makes the pane a triangle, which ends where the nave's ridge
            // does. The factor 1.08 takes 6.2 to about 6.7, the nave's eaves.
            f.Use(roof).Pane((a.X * 1.08, Eaves, a.Y - 0.4), (b.X * 1.08, Eaves, b.Y - 0.4), (0, Ridge, ChoirEnd), (0, Ridge, ChoirEnd));
        }

        static Flat Rim(int i)
        {
            var (sin, cos) = Math.SinCos(i * Math.PI / Sides);
            return (Nave * cos, ChoirEnd - Nave * 0.85 * sin);
        }
    }

    private static void Pinnacle(Form f, Point foot, double width, double height) => f.At(foot, () =>
    {
        double half = width / 2, top = height * 0.4;
        f.Use(trim).Block((-half, 0, -half), (half, top, half));
        // From afar the points of 3 and 4.4 are dropped and their shafts stay; those of 6 on the
        // towers are kept.
        if (f.Coarse && height < 5) return;
        // Widened after the shaft is drawn, so the four faces of the point overhang it by 0.1.
        half += 0.1;
        for (int side = 0; side < 4; side++)
            f.At((0, 0, 0), () => f.Pane((-half, top, half), (half, top, half), (0, height, 0), (0, height, 0)), yaw: side * 90);
    });
}
