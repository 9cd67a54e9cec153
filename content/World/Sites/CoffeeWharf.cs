/*
 * Models the street side of a coffee warehouse: two open rooms, a terrace, a roaster, and a giant
 * cup that is filled and spilled in a timed scene. Build is the entry and hands one Form down
 * through the other methods; At shifts the origin, so that a method behind it measures from its
 * own foot or gate, with y up and +z away from the wall. Use sets the paint for the shapes that
 * follow it. Pot, stream, guest, sugar, spill and bystanders share no variable state: the second
 * constants from Pours to Clean keep them in step. On a Coarse form small goods are left out and
 * many round shapes get fewer sides.
 */
using System.Numerics;
using Kr.Content.Cargo;
using Kr.Content.World.Buildings;
using Kr.Content.World.Finishing;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Sites;

/// <summary>Before a warehouse for coffee: sacks that have just come ashore, and a bar at which one can taste them.</summary>
internal static class CoffeeWharf
{
    /// <summary>Metres of the pavement over the ground.</summary>
    private const double Floor = 0.09;

    /// <summary>Metres from the hall's middle to its two gates, and of the rooms behind them.</summary>
    private const double Gate = 6, Room = 3.5, RoomDepth = 5.2;

    /// <summary>
    /// This comes to 7 by 5.2 m. With the gates at -6 and 6 the rooms reach from -9.5 to -2.5 and
    /// from 2.5 to 9.5, so 5 m stay free between them; a larger Room or a smaller Gate eats into
    /// that.
    /// </summary>
    public static readonly (double Width, double Depth) Rooms = (2 * Room, RoomDepth);

    /// <summary>
    /// Goods pick a paint by an index modulo the length, so paints can be added or taken away
    /// freely, but an empty list would divide by zero.
    /// </summary>
    private static readonly Finish[] tins = [ShopRed.Lighter(24), CraneBlue, BrennarYellow, PelgarTurquoise, Linen];

    /// <summary>Metres from the hall's middle to where one gets a large one.</summary>
    private const double LargeAt = 11;

    /// <param name="front">Metres from the site's middle to the wall of the warehouse.</param>
    public static void Build(Form f, double front)
    {
        // The pavement ends at z = 12.2 whatever the front is. Things at the wall move with the
        // front, but the tables, the borders and the pallets of Sacks have fixed places on the
        // site, so another front changes the gaps between the two.
        f.Use(Clinker).Block((-14.4, -0.1, front), (14.4, Floor, 12.2));
        Sign(f, front);
        f.At((-Gate, Floor, front), () => Cafe(f)).At((Gate, Floor, front), () => Store(f));
        Terrace(f, front);
        Sacks(f);
        f.At((LargeAt, Floor, front), () => Large(f));
        f.At((5.4, Floor, front + 1.9), () => Roaster(f));
        f.At((-13.8, 0, 11.5), () => Gardening.Border(f, 6.4, 1.2, 4)).At((-4.4, 0, 11.5), () => Gardening.Border(f, 6.6, 1.2, 9))
            .At((16.5, 0, 11.4), () => Gardening.Border(f, 6, 1.1, 16));
        foreach (double x in new[] { -13.5, 0 }) f.At((x, 4.6, front), () => Lights.OnWall(f));
    }

    /// <summary>Behind a gate of 4.6 by 4.8 m that is rolled up: a room with shelves up to its ceiling, in warm light.</summary>
    private static void OpenRoom(Form f, string name)
    {
        // The gate is 2 * Half = 4.6 m wide and the room 7 m, so the side walls stand 1.2 m
        // further out than the opening.
        const double Top = 4.8, Half = 2.3;
        // The corners of the three panes run so that, by the right-hand rule, the left wall faces
        // +x, the right wall -x and the ceiling down: into the room. A corner list in the opposite
        // order would face away from the viewer.
        f.Use(Larch).Floor(-Room, -RoomDepth, Room, 0, 0.01).Use(warm).Sheet(-Room, 0, Room, Top, -RoomDepth)
            .Use(warm.Lighter(-26)).Pane((-Room, 0, 0), (-Room, 0, -RoomDepth), (-Room, Top, -RoomDepth), (-Room, Top, 0))
            .Pane((Room, 0, -RoomDepth), (Room, 0, 0), (Room, Top, 0), (Room, Top, -RoomDepth)).Use(warm.Lighter(-40))
            .Pane((-Room, Top, -RoomDepth), (Room, Top, -RoomDepth), (Room, Top, 0), (-Room, Top, 0));
        f.Use(MerchantOrange).Box((-Half - 0.25, Top, 0), (Half + 0.25, Top + 0.5, 0.24), 0.02).Use(SignWhite)
            .Words(name, (0, Top + 0.25, 0.26), 0.34, 3.6);
        foreach (double x in new[] { -1.7, 0, 1.7 }) f.At((x, Top, -1.9), () => Lights.Hanging(f, 1.7));
        Shelves(f);
    }

    /// <summary>Sacks and tins on the wall at the back. The lamps light them, also by day.</summary>
    private static void Shelves(Form f)
    {
        // Thirteen goods at 0.5 m run from x = -3 to 3, inside walls at 3.5. The boards lie at
        // 0.9, 1.76, 2.62 and 3.48; a sack of 0.5 m on the highest ends at 4.05, below the ceiling
        // at 4.8.
        const double Back = -RoomDepth, Each = 0.5;
        for (int row = 0; row < 4; row++)
        {
            double y = 0.9 + row * 0.86;
            f.Use(Lights.Through(Larch)).Box((-Room, y, Back), (Room, y + 0.07, Back + 0.55), 0);
            for (int i = 0; i < (f.Coarse ? 0 : 13); i++)
            {
                double x = (i - 6) * Each;
                // The builder reads i and row when it runs, and a for loop has a single i for all
                // its rounds. The shelves are right because At runs the builder before the loop
                // goes on.
                f.At((x, y + 0.07, Back + 0.28), () =>
                {
                    // Whole-number division makes groups of three, and adding the row swaps them
                    // from board to board. In row 0 the places 0 to 2, 6 to 8 and 12 get sacks and
                    // the others tins; in row 1 it is the other way round.
                    if ((i / 3 + row) % 2 == 0) Sack(f, i);
                    else Tin(f, tins[(i + row * 2) % tins.Length]);
                });
            }
        }
    }

    /// <summary>Tied at its neck, with a bean printed on it.</summary>
    private static void Sack(Form f, int number)
    {
        // Each pair of the lathe is metres along the axis and a radius; the second point of the
        // axis gives just its direction. The neck is narrowest at 0.42, where the string sits, and
        // the last pair drops to 0.48 to hollow the mouth. Three shades repeat with the number,
        // which should not be negative.
        f.Use(Lights.Through(Khaki.Lighter(number % 3 * 8))).Lathe((0, 0, 0), (0, 1, 0), 12, (0, 0.15), (0.06, 0.21), (0.22, 0.21),
            (0.36, 0.13), (0.42, 0.06), (0.5, 0.13), (0.48, 0));
        // The bean's axis points along +z from 0.19 to 0.23, and the belly's radius is 0.21, so it
        // stands out 2 cm on the side towards the viewer.
        f.Use(Lights.Through(ShopBrown)).Cylinder((0, 0.41, 0), (0, 0.44, 0), 0.075, 10, 0)
            .Lathe((0, 0.17, 0.19), (0, 0.17, 1), 12, (0, 0.085), (0.03, 0.06), (0.04, 0));
    }

    /// <summary>With a label of paper and a lid of brass.</summary>
    private static void Tin(Form f, Finish paint) => f.Use(Lights.Through(paint)).Cylinder((0, 0, 0), (0, 0.4, 0), 0.165, 14, 0.01)
        .Use(Lights.Through(KobbinCream)).Cylinder((0, 0.1, 0), (0, 0.28, 0), 0.17, 14, 0).Use(Lights.Through(Mustard))
        .Cylinder((0, 0.4, 0), (0, 0.45, 0), 0.15, 14, 0.01).Use(Lights.Through(ShopBrown))
        .Cylinder((0, 0.19, 0.16), (0, 0.19, 0.178), 0.055, 10, 0);

    /// <summary>A counter with a machine that hisses, and those who can't wait.</summary>
    private static void Cafe(Form f)
    {
        const double Top = 1.12;
        OpenRoom(f, "COFFEE");
        f.Use(Larch).SolidBlock((-2.3, 0, -2.9), (1.7, Top - 0.07, -2.3)).Use(ShopBrown).Box((-2.4, Top - 0.07, -3), (1.8, Top, -2.2), 0.01)
            .Use(Brass).Box((-1.7, Top + 0.1, -2.9), (-0.6, Top + 0.5, -2.45), 0.07).Box((-1.6, Top, -2.85), (-0.7, Top + 0.1, -2.5), 0)
            .Lathe((-1.15, Top + 0.5, -2.68), (-1.15, 9, -2.68), 14, (0, 0.2), (0.1, 0.18), (0.2, 0.06), (0.26, 0));
        // Cups and jars start at x = -0.2, clear of the machine that ends at -0.6, and the last
        // jar stands at 1.0, well before the counter's end at 1.8.
        for (int i = 0; i < (f.Coarse ? 0 : 6); i++)
            f.Use(FrameWhite).Cone((i * 0.2 - 0.2, Top, -2.36), (i * 0.2 - 0.2, Top + 0.09, -2.36), 0.035, 0.055, 10, 0)
                .Use(i % 2 == 0 ? BlossomRose : Mustard).Cylinder((i * 0.24 - 0.2, Top, -2.7), (i * 0.24 - 0.2, Top + 0.12, -2.7), 0.09, 10,
                    0.02);
        // CakeCounter has its back at z = 0 and its front towards +z. Turned by -90 degrees at the
        // right wall, it looks into the room, and its 4.6 m of panelling lie between z = -4.7 and
        // -0.1, within the room's depth of 5.2.
        f.At((Room, 0, -2.4), () => CakeCounter(f), yaw: -90);
        f.At((-0.4, 0, -3.5), () => Figures.Work(f, 1)).At((-1.3, 0, -1.5), () => Figures.Talk(f, 8), yaw: 165)
            .At((0.5, 0, -1.6), () => Figures.Stand(f, 9), yaw: 195);
    }

    /// <summary>Along a wall towards -z: cakes on stands below the day's menu and a shelf of cups, and sacks beside them.</summary>
    private static void CakeCounter(Form f)
    {
        const double Half = 1.35, Top = 1.02;
        f.Use(Lights.Through(Larch)).Box((-2.3, 0, 0), (2.3, 1.2, 0.05), 0)
            .Use(Larch).SolidBlock((-Half, 0, 0.15), (Half, Top - 0.06, 0.85))
            .Use(Lights.Through(FrameWhite)).Box((-Half - 0.06, Top - 0.06, 0.1), (Half + 0.06, Top, 0.92), 0.01);
        Finish[] icings = [BlossomRose, ShopBrown, Mustard];
        for (int i = 0; i < icings.Length; i++)
            f.At((i * 0.86 - 0.86, Top, 0.5), () =>
            {
                // Foot, plate, cake and icing are stacked without gaps at 0, 0.14, 0.16 and 0.3,
                // and the berries start at 0.37 where the icing ends. Changing one height means
                // moving all those above it.
                f.Use(Lights.Through(FrameWhite)).Cone((0, 0, 0), (0, 0.14, 0), 0.1, 0.04, 10, 0)
                    .Cylinder((0, 0.14, 0), (0, 0.16, 0), 0.32, 20, 0)
                    .Use(Lights.Through(Straw)).Cylinder((0, 0.16, 0), (0, 0.3, 0), 0.26, 20, 0)
                    .Use(Lights.Through(icings[i])).Cylinder((0, 0.3, 0), (0, 0.37, 0), 0.27, 20, 0.02);
                for (int berry = 0; berry < (f.Coarse ? 0 : 8); berry++)
                {
                    (double sin, double cos) = Math.SinCos(berry * Math.Tau / 8);
                    f.Use(Lights.Through(i == 0 ? ShopRed : FrameWhite))
                        .Cone((0.2 * cos, 0.37, 0.2 * sin), (0.2 * cos, 0.43, 0.2 * sin), 0.04, 0.015, 8, 0);
                }
            });
        // The cream paint chosen last here is the one in which the menu is written below, so no
        // other Use may come between. The lines stand at 2.85, 2.45 and 2.05; a fourth at 1.65
        // would fall off the board, which ends at 1.75.
        f.Use(Lights.Through(ShopBrown)).Box((-Half, 1.75, 0.02), (Half, 3.15, 0.07), 0.01).Use(Lights.Through(KobbinCream));
        string[] menu = ["ESPRESSO  2", "WITH MILK  3", "CAKE  4"];
        for (int i = 0; i < menu.Length; i++) f.Words(menu[i], (0, 2.85 - i * 0.4, 0.08), 0.27, 2.4);
        f.Use(Lights.Through(Larch)).Box((-Half, 3.45, 0), (Half, 3.51, 0.35), 0);
        for (int i = 0; i < (f.Coarse ? 0 : 9); i++) f.Use(Lights.Through(tins[i % tins.Length]))
            .Cone((i * 0.29 - 1.16, 3.51, 0.18), (i * 0.29 - 1.16, 3.7, 0.18), 0.06, 0.1, 10, 0);
        foreach (double x in new[] { -1.85, 1.85 }) f.At((x, 0, 0.4), () => Sack(f, 1), scale: 1.7);
    }

    /// <summary>What has just come ashore waits here for the roaster.</summary>
    private static void Store(Form f)
    {
        OpenRoom(f, "ROASTERY");
        foreach (double x in new[] { -2.4, 2.3 }) f.At((x, 0, -2.8), () => Pallet(f), yaw: x * 3);
        // The sacks of a pallet reach up to 0.86, so steps of 0.9 m stack the three without
        // overlap. Each is turned 3.6 degrees further than the one below.
        foreach (double y in new[] { 0, 0.9, 1.8 }) f.At((2.95, y, -1.2), () => Pallet(f), yaw: 90 + y * 4);
    }

    /// <summary>Tables in the sun, between flowers and under bulbs.</summary>
    private static void Terrace(Form f, double front)
    {
        const double High = 4.6;
        // Without sunshades, which would hide the roaster.
        foreach (var (x, z, who) in new[] { (-4.6, 9.3, 4), (-1.2, 10.1, 7), (2.2, 9.4, 10) })
            f.At((x, Floor, z), () => Gatherings.Cafe(f, who, 1, Mustard));
        f.At((0, 1.35, front + 0.02), () => Posters(f));
        f.At((-9.85, Floor, front), () => Display(f));
        // The cast cuts towards zero, so the three planters get the numbers 3, 10 and 14: all
        // different, and positive thanks to the 12.
        foreach (double x in new[] { -9.3, -2.7, 2.7 }) f.At((x, Floor, front + 0.75), () => Furniture.Planter(f, (int)x + 12));
        f.At((-4.2, Floor, front + 1.4), () => Figures.Walk(f, 12), yaw: 40).At((-7.3, Floor, 8), () => Figures.Walk(f, 16), yaw: 172)
            .At((-6.6, Floor, 8.2), () => Figures.Child(f, 0), yaw: 184);
        // The second string of bulbs begins at 0.3, just where the first one ends, because the
        // step between the starts equals the length of 3.5.
        foreach (double x in new[] { -3.2, 0.3 }) Lights.Festoon(f, (x, High, front + 0.2), (x + 3.5, High, front + 0.2), 0.4);
        f.At((-9.2, Floor, front + 2.2), () => Boards.Chalked(f, "BLACK", "WHITE", "BOTH"), yaw: -24);
    }

    /// <summary>A bay window that hangs on the wall, below a striped blind: the day's beans, and what one drinks them from.</summary>
    private static void Display(Form f)
    {
        // The shelves come to 1.5, 2.24 and 2.98, so sacks on the highest end at 3.48, below the
        // top at 3.7. Across, the outer sacks reach 0.66 + 0.21 = 0.87, and the frame begins at
        // 0.88: there is no room for a wider one.
        const double Half = 0.98, Low = 1.5, High = 3.7, Deep = 0.6, Frame = 0.1, Row = 0.74;
        f.Use(MerchantOrange).SolidBlock((-Half, Low - 0.2, 0), (Half, Low, Deep)).Box((-Half, High, 0), (Half, High + 0.16, Deep), 0.01)
            .Box((-Half, Low, 0), (Frame - Half, High, Deep), 0).Box((Half - Frame, Low, 0), (Half, High, Deep), 0)
            .Use(warm).Sheet(-Half, Low, Half, High, 0.03);
        for (int row = 0; row < 3; row++)
        {
            double y = Low + row * Row;
            // The lowest row stands on the sill and needs no board.
            if (row > 0) f.Use(Lights.Through(Larch)).Box((Frame - Half, y - 0.05, 0.03), (Half - Frame, y, Deep - 0.14), 0);
            for (int i = 0; i < (f.Coarse ? 0 : 4); i++)
                f.At((i * 0.44 - 0.66, y, 0.27), () =>
                {
                    if ((i + row) % 3 == 0) Sack(f, i);
                    else Tin(f, tins[(i * 2 + row) % tins.Length]);
                });
        }
        const int Stripes = 7;
        // The blind reaches 0.15 m past the window on both sides, 2.26 m in all, cut into stripes
        // of about 0.32. An odd number of them gives both ends the same orange.
        const double Wide = 2 * (Half + 0.15) / Stripes;
        for (int i = 0; i < Stripes; i++)
            f.Use(i % 2 == 0 ? MerchantOrange.On(SurfaceKind.Cloth) : Linen).Front(i * Wide - Half - 0.15, (i + 1) * Wide - Half - 0.15, 0,
                (0, High + 0.7), (1.15, High + 0.22), (1.15, High + 0.27), (0, High + 0.75));
        f.At((0, High - 0.05, Deep - 0.2), () => f.Use(Bulb).Box((-0.7, 0, -0.04), (0.7, 0.04, 0.04), 0)
            .Light((0, -0.2, 0.9), (0, -1.4, 0)));
    }

    /// <summary>On the wall between both gates: enamel signs from three ships' lines, and from when coffee was a secret.</summary>
    private static void Posters(Form f)
    {
        const double High = 2, Half = 0.68;
        (Finish Ground, string Word)[] signs = [(ShopRed, "STRONG"), (KobbinCream, "FRESH"), (ShopGreen, "HOT")];
        for (int i = 0; i < signs.Length; i++)
            f.At(((i - 1) * 1.55, 0, 0), () =>
            {
                // The middle sign has a cream ground, on which cream ink could not be read.
                Finish ink = i == 1 ? ShopBrown : KobbinCream;
                // Frame, plate, disc and ink end at 0.03, 0.045, 0.05 and 0.055 from the wall.
                // Each layer needs its few millimetres, since surfaces at the same depth would
                // fight for the same pixels.
                f.Use(SignGold with { Glow = 0 }).Box((-Half - 0.04, -0.04, 0), (Half + 0.04, High + 0.04, 0.03), 0.01)
                    .Use(signs[i].Ground.On(SurfaceKind.Lacquer)).Box((-Half, 0, 0.01), (Half, High, 0.045), 0)
                    .Use(i == 1 ? MerchantOrange : Mustard).Face(0.05, false, Contour.Arc(0, 1.2, 0.5, 0, 345, 23)).Use(ink)
                    .Face(0.055, false, (-0.36, 1.26), (-0.26, 0.86), (0.26, 0.86), (0.36, 1.26)).Sheet(-0.42, 0.76, 0.42, 0.81, 0.055)
                    .Words(signs[i].Word, (0, 0.34, 0.055), 0.3, 1.2);
                foreach (double x in new[] { -0.14, 0.02, 0.18 })
                    f.Face(0.055, false, Contour.Sheet(0.05, (x, 1.32), (x + 0.05, 1.42), (x - 0.03, 1.52), (x + 0.04, 1.62)));
            });
    }

    private static readonly Finish warm = new(0xB47A3C, SurfaceKind.Sign, 0.3);

    /// <summary>Seconds of the film after which the pot on the wall pours, and metres to the rim of the cup below.</summary>
    private const double Pours = 5.1, Rim = 1.32;

    /// <summary>Seconds after which the cup is full to the brim, a lump of sugar is on its way, and it falls in.</summary>
    private const double Full = 7.9, Thrown = 7.95, Sweet = Thrown + 0.75;

    /// <summary>Seconds after which the guest comes up again.</summary>
    private const double ComesUp = Sweet + 0.5;

    /// <summary>Seconds after which somebody has mopped it all up.</summary>
    private const double Clean = 70;

    /// <summary>Metres from the wall to the cup's middle.</summary>
    private const double CupAt = 3.75;

    private static readonly Finish coffee = new(0x4A2410, SurfaceKind.Lacquer), dipped = new(0x8F5A34, SurfaceKind.Plastic),
        china = FrameWhite.On(SurfaceKind.Lacquer), sugar = new(0xF4F1EA, SurfaceKind.Even);

    /// <summary>
    /// Whoever orders a large one gets it: a guest has climbed into the cup, and the pot on the wall tips. Then somebody asks whether he
    /// takes sugar. The origin is at the foot of the wall.
    /// </summary>
    private static void Large(Form f)
    {
        // Side has to match the ends of the axle drawn in Pot, at 1.35 to either side, or the pot
        // hangs beside its brackets.
        const double Axle = 5, Out = 1.9, Side = 1.35;
        f.Use(FrameDark);
        foreach (double x in new[] { -Side, Side })
            f.Beam((x, Axle, -0.1), (x, Axle, Out + 0.15), 0.16).Beam((x, Axle - 1.7, -0.1), (x, Axle, Out), 0.12);
        // Tips only turns and never shifts, so the pot is modelled round its axle and set down at
        // the end of the brackets. With another origin it would swing round the wrong point.
        f.At((0, Axle, Out), () => f.Moving(Tips, Pot));
        f.At((0, 0, CupAt), () =>
        {
            Cup(f);
            Overflows(f);
            Sugar(f);
        });
    }

    /// <summary>Forward by half a right angle, and no drop beside the cup.</summary>
    private static (Vector3 Place, Quaternion Turn)? Tips(double seconds)
    {
        const double Begins = Pours - 1.3, Tipped = 52;
        // One ramp rises from second 3.8 to 5.1, another rises from 9.2 to 10.2 and is taken off.
        // The share is thus 0.5 at 4.45, 1 while it pours, 0.5 again at 9.7 and 0 afterwards. The
        // full tilt falls exactly on Pours, when the stream starts.
        double share = Math.Clamp((seconds - Begins) / (Pours - Begins), 0, 1) - Math.Clamp(seconds - Sweet - 0.5, 0, 1);
        return (Vector3.Zero, Engine.Turn.About(Vector3.UnitX, (float)(Tipped * Motions.Eased(share))));
    }

    /// <summary>Of brass, as high as two men, round its axle: the spout looks along +z.</summary>
    private static void Pot(Form f)
    {
        const double Foot = -1.4;
        f.Use(Brass).Lathe((0, Foot, 0), (0, 9, 0), f.Coarse ? 12 : 40, (0, 0), (0, 0.95), (0.12, 1.02), (0.5, 1.15), (1, 1.16),
                (1.7, 0.95), (2.25, 0.7), (2.4, 0.74), (2.46, 0.72))
            .Lathe((0, Foot + 2.44, 0), (0, 9, 0), f.Coarse ? 10 : 32, (0, 0.74), (0.16, 0.62), (0.34, 0.3), (0.4, 0.1),
                (0.5, 0.15), (0.62, 0.12), (0.66, 0))
            .Limb(f.Coarse ? 6 : 16, ((0, Foot + 0.8, 0.9), 0.34), ((0, Foot + 1.15, 1.4), 0.22), ((0, Foot + 1.75, 1.65), 0.16),
                ((0, Foot + 2.2, 1.95), 0.14));
        f.Use(ShopBrown).Tube(0.1, 0.35, (0, Foot + 2.1, -0.75), (0, Foot + 2.1, -1.7), (0, Foot + 0.7, -1.6), (0, Foot + 0.7, -1.05));
        f.Use(FrameDark).Cylinder((-1.35, 0, 0), (1.35, 0, 0), 0.09, 12);
    }

    /// <summary>As large as a bath, on a saucer.</summary>
    private static void Cup(Form f)
    {
        // Spout follows from the pot: its tip lies 0.8 above and 1.95 before the axle, and turned
        // by 52 degrees it comes to 1.04 below and 1.83 before it. That is 5 - 1.04 = 3.96 m up
        // and 3.73 from the wall, just over the cup's middle at 3.75. Axle, Out, Tipped, the
        // spout's shape and CupAt can't change without it.
        const double Low = 0.86, Brim = Rim - 0.08, Spout = 3.95;
        int sides = f.Coarse ? 14 : 48;
        // The cup's profile starts 0.1 above the ground, which is why its heights subtract 0.1:
        // the lip ends at Rim exactly. It climbs outside, crosses the lip and comes down inside,
        // so the wall has thickness.
        f.Solid((-1.1, 0, -1.1), (1.1, Rim, 1.1)).Use(china)
            .Lathe((0, 0, 0), (0, 1, 0), sides, (0, 0), (0, 1), (0.06, 1.3), (0.16, 1.75), (0.2, 1.75), (0.12, 1.2), (0.1, 0.6))
            .Lathe((0, 0.1, 0), (0, 1, 0), sides, (0, 0.72), (0.06, 0.8), (0.26, 1), (0.7, 1.15), (Rim - 0.12, 1.2),
                (Rim - 0.1, 1.2), (Rim - 0.1, 1.13), (0.7, 1.08), (0.3, 0.94))
            .Tube(0.1, 0.3, (1.05, 1.05, 0), (1.75, 1.05, 0), (1.65, 0.45, 0), (0.9, 0.45, 0));
        f.Use(ShopRed).Lathe((0, Rim - 0.22, 0), (0, 9, 0), sides, (0, 1.185), (0, 1.2), (0.07, 1.205), (0.07, 1.19));
        // The surface climbs from 0.86 to 1.24 between seconds 5.5 and 7.9, and stays 8 cm below
        // the rim. Its radius of 1.02 has to remain smaller than the inside of the cup at the
        // lowest level, about 1.08.
        f.Moving(Motions.Sliding(Pours + 0.4, Full, Motions.Straight((0, Low, 0), (0, Brim, 0))), static full =>
            full.Use(ShopBrown.Lighter(20).On(SurfaceKind.Lacquer)).Cylinder((0, -0.03, 0), (0, 0, 0), 1.02, 32, 0)
                .Use(Linen).Cylinder((0, -0.02, 0), (0, 0.004, 0), 0.5, 24, 0));
        // It ends at 8.9, before the pot begins to swing back at 9.2; a longer stream would hang
        // in the air without a spout.
        f.Moving(Motions.Between(Pours, Sweet + 0.2), static pours =>
            pours.Use(coffee).Stream((0, Spout, -0.15), (0, 0, 0.12), Brim, 0.17));
        f.At((0.4, 0.2, 0.2), () =>
        {
            // The guest is a chain of separate figures with the same number and turn, so that they
            // pass for one man. He waits until 5.4 and enjoys it until 8.7. From then to 9.2 none
            // is shown, for he is under; the one who comes up stays until 70, and the happy one
            // follows. Overlapping times would show him twice.
            f.Moving(Motions.Between(double.MinValue, Pours + 0.3), static waits =>
                waits.At((0, 0, 0), () => Figures.Bathe(waits, 4), yaw: -20));
            f.Moving(Motions.Between(Pours + 0.3, Sweet), static gets =>
                gets.At((0, 0, 0), () => Figures.BatheHappily(gets, 4), yaw: -20));
            f.Moving(Motions.During(ComesUp, Clean, Motions.Sliding(ComesUp, ComesUp + 0.35, Motions.Straight((0, -1, 0), (0, 0, 0)))),
                static sweet => sweet.At((0, 0, 0), () => ComesUpWithSugar(sweet), yaw: -20));
            f.Moving(Motions.Between(Clean, double.MaxValue), static more =>
                more.At((0, 0, 0), () => Figures.BatheHappily(more, 4), yaw: -20));
        });
    }

    /// <summary>He was under, and wears the lump, which has drunk as much as he has.</summary>
    private static void ComesUpWithSugar(Form f)
    {
        const double OnHead = 1.77, Soaked = 0.2;
        Figures.LiftDripping(f, 4, dipped);
        f.At((0, OnHead, 0.08), () =>
        {
            OneLump(f);
            // The soaked part is 1 cm wider than the lump all round, so that it covers the lower
            // 20 of its 52 cm instead of sharing its faces.
            f.Use(dipped).Box((-Lump / 2 - 0.01, -0.01, -Lump / 2 - 0.01), (Lump / 2 + 0.01, Soaked, Lump / 2 + 0.01), 0.04);
        });
    }

    /// <summary>The lump is too much for it: coffee runs down the white china on all sides, and stands in the saucer.</summary>
    private static void Overflows(Form f)
    {
        const int Tongues = 17;
        const double Stage = 0.16;
        (double Y, double Away)[] side = [(Rim + 0.01, 1.08), (Rim - 0.02, 1.15), (0.82, 1.12), (0.5, 1.04), (0.3, 0.94), (0.17, 0.86)];
        // Three still shapes follow one another: 8.70 to 8.86, 8.86 to 9.02, and 9.02 until Clean.
        // Each replaces the one before with longer tongues, which looks like running.
        for (int stage = 0; stage < 3; stage++)
        {
            // A copy for each round: the builder may run after the loop has moved stage on, and
            // would then read the wrong value.
            int reached = stage + 3;
            f.Moving(Motions.Between(Sweet + stage * Stage, stage == 2 ? Clean : Sweet + (stage + 1) * Stage), runs =>
            {
                runs.Use(coffee);
                for (int i = 0; i < Tongues; i++)
                {
                    (double sin, double cos) = Math.SinCos(i * Math.Tau / Tongues);
                    // The term i * 5 % 7 / 2 shortens a tongue by 0 to 3 points, so that they end
                    // unevenly. Tongue 0 takes 4, 5 and then 6 points, tongue 1 takes 2, 3 and 4.
                    // Two is the least that has a length, and six is all that side holds; with
                    // more, the thick drop at the end would be lost.
                    int last = Math.Max(2, reached + 1 - i * 5 % 7 / 2);
                    double thick = 0.07 + i * 3 % 5 * 0.015;
                    runs.Limb(runs.Coarse ? 4 : 8, [.. side.Take(last).Select((at, part) =>
                        (new Point(at.Away * cos, at.Y, at.Away * sin), part == last - 1 ? 1.3 * thick : thick))]);
                }
            });
        }
        // Each puddle is wider and higher than the last and hides it, so none has to be taken away
        // before Clean. The largest, 1.68 wide from the middle and 0.195 high, still fits the
        // saucer's edge at 1.75 and 0.2.
        foreach (var (after, y, radius) in new[] { (0.4, 0.15, 1.35), (0.6, 0.175, 1.52), (0.85, 0.195, 1.68) })
            f.Moving(Motions.Between(Sweet + after, Clean), puddle =>
                puddle.Use(coffee.On(SurfaceKind.Even)).Cylinder((0, y - 0.02, 0), (0, y, 0), radius, puddle.Coarse ? 14 : 48, 0));
    }

    /// <summary>Somebody has brought sugar of the right size.</summary>
    private static void Sugar(Form f)
    {
        const double Overhead = 1.98;
        Point guest = (2.5, 0, 0.75);
        f.At((3.5, 0, 0.5), () =>
        {
            f.Use(ShopBlue).SolidBlock((-0.62, 0, -0.4), (0.62, 0.6, 0.4)).Use(SignWhite).Words("SUGAR", (0, 0.3, 0.41), 0.32, 1.1);
            // Two lumps lie on the crate's top at 0.6, and the third rests on them, one Lump
            // higher.
            foreach (var (x, y, turn) in new[] { (-0.3, 0.6, 4), (0.3, 0.6, -7), (0.02, 0.6 + Lump, 12) })
                f.At((x, y, 0), () => OneLump(f), yaw: turn);
        }, yaw: -12);
        f.At(guest, () => Surprises.Reacts(f, Thrown, (static lifts => Figures.Lift(lifts, 7), -75),
            (static throws => Figures.Startle(throws, 2), -75)));
        f.Moving(Motions.Between(double.MinValue, Thrown), held => held.At((guest.X - 0.05, Overhead, guest.Z), () => OneLump(held)));
        // The flight begins when the lump in the hands vanishes and ends at Sweet, 8.7, when the
        // crown opens, the guest goes under and the first tongues run. It comes down at 1.22, just
        // under the coffee's surface at 1.24. The inner motion turns the lump while the outer one
        // carries it.
        f.Moving(Motions.Passing(Thrown, Sweet, Motions.Thrown((guest.X, Overhead, guest.Z), (-0.35, Rim - 0.1, 0.35), 1.1)),
            static flies => flies.Moving(Motions.Swinging(Vector3.UnitZ, 80, 2), OneLump));
        // A crown of coffee opens where it falls in, and drops fly from its points.
        foreach (var (from, until, grown) in new[] { (0.0, 0.1, 0.6), (0.1, 0.45, 1.0), (0.45, 0.62, 0.7) })
            f.Moving(Motions.Between(Sweet + from, Sweet + until), crown =>
                crown.At((-0.2, Rim - 0.08, 0.25), () => Crown(crown), scale: grown));
    }

    /// <summary>Metres of a lump that suits the cup.</summary>
    private const double Lump = 0.52;

    /// <summary>
    /// The origin is at the middle of the underside, so callers give the height of whatever it
    /// rests on.
    /// </summary>
    private static void OneLump(Form f) => f.Use(sugar).Box((-Lump / 2, 0, -Lump / 2), (Lump / 2, Lump, Lump / 2), 0.04);

    /// <summary>
    /// The wall widens from 0.55 to 0.86 and returns inside as a thin skin. It has 13 or 39 sides,
    /// a multiple of the points, so that the points sit evenly on its edge.
    /// </summary>
    private static void Crown(Form f)
    {
        const int Points = 13;
        f.Use(coffee).Lathe((0, 0, 0), (0, 9, 0), f.Coarse ? 13 : 39, (0, 0.55), (0.3, 0.66), (0.55, 0.86), (0.55, 0.84), (0.3, 0.62),
            (0, 0.5));
        for (int i = 0; i < Points; i++)
        {
            (double sin, double cos) = Math.SinCos(i * Math.Tau / Points);
            // The remainders scatter the points without chance: heights from 0.85 to 1.33 and
            // distances from 1 to 1.28. Point 3, for example, gets 15 % 4 = 3 and 9 % 5 = 4, the
            // most of both.
            double high = 0.85 + i * 5 % 4 * 0.16, away = 1 + i * 3 % 5 * 0.07;
            f.Limb(6, ((0.8 * cos, 0.45, 0.8 * sin), 0.13), ((away * cos, high, away * sin), 0.05))
                .Limb(6, ((1.15 * away * cos, high + 0.25, 1.15 * away * sin), 0.02),
                    ((1.18 * away * cos, high + 0.31, 1.18 * away * sin), 0.07), ((1.2 * away * cos, high + 0.36, 1.2 * away * sin), 0.02));
        }
    }

    /// <summary>A drum of brass over a fire, and a pan in which the beans cool. It is rolled out when the weather is fine.</summary>
    private static void Roaster(Form f)
    {
        f.Use(ShopRed).Box((-1.1, 0.35, -0.5), (0.9, 0.75, 0.5), 0.04).Use(Brass).Cylinder((-1, 1.35, 0), (0.8, 1.35, 0), 0.68, 24, 0.05)
            .Cone((-0.1, 2, 0), (-0.1, 2.7, 0), 0.3, 0.62, 16, 0.02).Use(FrameDark)
            .Cylinder((0.8, 1.35, 0), (0.95, 1.35, 0), 0.55, 20, 0.03)
            .Tube(0.12, 0.4, (-0.8, 1.9, -0.2), (-0.8, 3.3, -0.2), (-0.8, 3.3, -1.2));
        foreach (double x in new[] { -1, 0.75 })
            foreach (double z in new[] { -0.42, 0.42 }) f.Use(FrameDark).Block((x - 0.05, 0, z - 0.05), (x + 0.05, 0.4, z + 0.05));
        // The beans end at 0.87, 2 cm above the pan's edge, so they show from the side as well.
        f.Use(Brass).Cylinder((1.8, 0.55, 0), (1.8, 0.85, 0), 0.75, 24, 0.04).Use(ShopBrown.On(SurfaceKind.Earth))
            .Cylinder((1.8, 0.8, 0), (1.8, 0.87, 0), 0.68, 20, 0).Use(FrameDark).Cylinder((1.8, 0, 0), (1.8, 0.55, 0), 0.12, 10, 0);
        f.At((0, 3.6, 0), () => Lights.Hanging(f, 0.1))
            .At((1.9, 0, -1.2), () => Figures.Work(f, 10));
        Beans(f);
    }

    /// <summary>They pour out of the drum without an end, and smoke in the pan.</summary>
    private static void Beans(Form f)
    {
        const int Handfuls = 6, InHand = 14;
        const double Seconds = 0.7;
        Finish roasted = new(0x3A2113, SurfaceKind.Lacquer);
        f.Use(FrameDark).Beam((0.9, 1.02, 0), (1.3, 0.98, 0), 0.34, 0.05);
        // The way ends at 0.84, inside the heap that reaches up to 0.87, so a handful sinks out of
        // sight before it starts again at the drum.
        Func<double, Point> way = Motions.Over((0.96, 1.1, 0), (1.2, 1.09, 0), (1.4, 1.03, 0), (1.55, 0.94, 0), (1.66, 0.84, 0));
        for (int hand = 0; hand < Handfuls; hand++)
        {
            int seed = hand;
            // Six handfuls share a round of 0.7 s, each a sixth behind the next, so one leaves
            // about every 0.12 s and the flow has no gap. Without the cast, whole-number division
            // would give 0 for all, and they would fall as one lump.
            f.Moving(Motions.Circling(Seconds, (double)hand / Handfuls, way), beans =>
            {
                var dice = new Dice(seed + 5);
                beans.Use(roasted);
                for (int i = 0; i < (beans.Coarse ? 2 : InHand); i++)
                {
                    Point at = (dice.Between(-0.08, 0.08), dice.Between(-0.03, 0.03), dice.Between(-0.13, 0.13));
                    beans.Limb(5, ((at.X - 0.022, at.Y, at.Z), 0.006), (at, 0.017), ((at.X + 0.022, at.Y, at.Z), 0.006));
                }
            });
        }
        if (f.Coarse) return;
        f.Use(FrameWhite.On(SurfaceKind.Cloth));
        // The smoke starts at 0.88, just over the beans, sways from side to side and thins from
        // 0.022 to 0.002 at its top.
        foreach (var (x, z, high) in new[] { (1.6, 0.2, 0.6), (1.95, -0.15, 0.8), (2.1, 0.3, 0.5) })
            f.Limb(6, ((x, 0.88, z), 0.008), ((x + 0.06, 0.88 + high * 0.25, z), 0.022), ((x - 0.05, 0.88 + high * 0.5, z), 0.018),
                ((x + 0.05, 0.88 + high * 0.75, z), 0.012), ((x, 0.88 + high, z), 0.002));
    }

    private static void Sign(Form f, double front) => f.At((0, 5.55, front + 0.05), () =>
    {
        f.Use(ShopBrown).Box((-6.2, 0, 0), (6.2, 1.5, 0.14), 0.03).Use(SignGold).Words("HARBOUR COFFEE", (0.8, 0.75, 0.16), 0.95, 9.6);
        f.At((-5.3, 0.6, 0.16), () =>
        {
            // A brown disc on a larger white one leaves a ring for the handle, and the cup,
            // further out, covers the ring's left part. The steps of 0.015 keep the layers apart.
            f.Use(FrameWhite).Face(0, false, Contour.Arc(0.44, 0.04, 0.24, 0, 350, 16)).Use(ShopBrown)
                .Face(0.015, false, Contour.Arc(0.44, 0.04, 0.13, 0, 350, 16)).Use(FrameWhite)
                .Face(0.03, false, (-0.5, 0.32), (-0.42, -0.12), (-0.24, -0.34), (0.24, -0.34), (0.42, -0.12), (0.5, 0.32))
                .Use(SignGold).Sheet(-0.62, -0.46, 0.62, -0.38, 0.015);
            foreach (double x in new[] { -0.24, 0, 0.24 })
                f.Face(0.015, false, Contour.Sheet(0.06, (x, 0.42), (x + 0.06, 0.52), (x - 0.04, 0.64), (x + 0.04, 0.76)));
        });
    });

    private static void Sacks(Form f)
    {
        foreach (var (x, z, turn) in new[] { (14.6, 6.2, 4), (16.4, 7.4, -8), (17, 9.4, 14) })
            f.At((x, Floor, z), () => Pallet(f), yaw: turn);
        // The number of the figure also delays its surprise: 5 looks up at 4.95 and 12 at 5.3,
        // round the moment the coffee starts, so they don't move as one.
        foreach (var (x, z, turn, who) in new[] { (8.3, 8.9, 100, 5), (14.6, 8.2, 250, 12) })
            f.At((x, Floor, z), () => Surprises.Reacts(f, Pours - 0.4 + who * 0.05, (calm => Figures.Talk(calm, who), turn),
                (sees => Figures.Marvel(sees, who), turn)));
    }

    private static void Pallet(Form f)
    {
        TestTrack.Stores.Pallet(f);
        // The remainder picks one of three columns and the quotient one of three layers. Sack 5
        // lies in the third column of the second layer, from 0.39 to 0.62. The layers rise by 0.24
        // and a sack is 0.23 high, which leaves 1 cm between them.
        for (int i = 0; i < 9; i++) f.Use(Khaki.Lighter(18 + i % 3 * 7))
            .Box((i % 3 * 0.4 - 0.6, 0.15 + i / 3 * 0.24, -0.38), (i % 3 * 0.4 - 0.22, 0.38 + i / 3 * 0.24, 0.38), 0.08);
    }
}
