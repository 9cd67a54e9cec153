/*
 * Lays out a fair by drawing into one Form, with x along the square, y up and metres throughout.
 * Build calls the groups in turn, and each sets its pieces down with At, whose callback draws in a
 * frame of its own. The paint chosen by Use holds for the shapes after it, so the order within a
 * chain matters. What turns, bobs or rises goes through Moving, and the rest stands still. Figures
 * and colours are picked by fixed numbers or loop counters, and where Coarse is set small details
 * are left out or thinned.
 */
using Kr.Content.Cargo;
using Kr.Content.World.Buildings;
using Kr.Content.World.Finishing;
using Kr.Content.World.TestTrack;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Sites;

/// <summary>
/// The harvest fair on the market square: a band, a roundabout, stalls and everybody whom one knows. The street lies towards +z.
/// </summary>
internal static class FairGround
{
    public static void Build(Form f)
    {
        Stage(f);
        Stalls(f);
        // The band, the dancers and the rising child before the roundabout have their own places
        // on the square, in BeforeTheRoundabout and TakenAlong. Whoever moves the roundabout must
        // move them too.
        f.At((12.6, 0, 4.4), () => Roundabout(f));
        Tables(f);
        Lamps(f);
        Harvest(f);
        // The boxes are 1.14 m wide and stand 1.6 m apart, which leaves a gap of 0.46 m between
        // them.
        foreach (double x in new[] { 21.4, 23 }) f.At((x, 0, -9.6), () => Stores.Toilet(f.Solid((-0.57, 0, -0.57), (0.57, 2.28, 0.57))));
        Power(f);
    }

    /// <summary>What the player has brought: the drum to sit on where he set it, the rest beside the stage that it feeds.</summary>
    private static void Power(Form f) => Progress.Pieces(
    [
        new(Goods.SmallEmptyDrum, (-0.4, 0, -4.4)), new(Goods.Generator, (9, 0, -9.4), 90),
        new(Goods.SmallCableDrum, (-2.8, 0, -8.4)), new(Goods.SmallCableDrum, (-2.8, 0, -9.8)),
    ])(f);

    /// <summary>For the band, with a roof of cloth.</summary>
    private static void Stage(Form f)
    {
        f.Use(Larch).SolidBlock((-2, 0, -11), (8, 0.9, -6.5)).Use(ShopRed.On(SurfaceKind.Cloth)).Block((-2, 0.1, -6.5), (8, 0.86, -6.45));
        foreach (double x in new[] { -1.8, 7.8 })
            foreach (double z in new[] { -10.8, -6.7 }) f.Use(FrameSilver).Beam((x, 0.9, z), (x, 4.2, z), 0.12);
        // Ten strips of 1 m cover x from -2 to 8, the length of the stage. The outline runs up to
        // the ridge and down along the lower edge, then back 0.1 m higher, so each strip is a thin
        // closed shape.
        for (int i = 0; i < 10; i++)
            f.Use(Lights.Through(i % 2 == 0 ? ShopRed : Sailcloth))
                .Front(i - 2, i - 1, 0, (-11.2, 4), (-8.8, 5), (-6.2, 4), (-6.2, 4.1), (-8.8, 5.1), (-11.2, 4.1));
        f.Use(ShopGreen).Box((0.2, 4.2, -6.25), (5.8, 4.95, -6.15), 0.02).Use(SignGold).Words("HARVEST FAIR", (3, 4.57, -6.13), 0.46, 5.2);
        // The players stand from x = -0.5 to 6.3, in two rows 0.7 m apart. The third, at 2.9, is
        // nearly in the middle of the stage and is the large one.
        for (int i = 0; i < 5; i++)
            f.At((i * 1.7 - 0.5, 0.9, -7 - i % 2 * 0.7), () => // at the edge, where the sun reaches them
                Figures.PlayHorn(f, i * 3 + 2, size: i == 2 ? 1.5 : 1), yaw: 8 - i * 6);
        for (int i = 0; i < 6; i++) f.At((i * 1.9 - 1.6, 4, -6.5), () => Lights.Hanging(f, 0.1));
    }

    /// <summary>
    /// The stalls leave x from -9 to 12.2 free for the stage. Each has a keeper behind it, somebody
    /// talking before it and a third guest: a grown-up at even numbers, a child at odd ones.
    /// </summary>
    private static void Stalls(Form f)
    {
        int who = 0;
        foreach (var (x, stripes) in new[] { (-20, ShopRed), (-14.5, ShopGreen), (-9, ShopRed), (12.2, ShopGreen), (17.5, ShopRed) })
        {
            // A copy for this stall alone: the callback would otherwise share the one counter that
            // goes on rising.
            int number = who++;
            f.At((x, 0, -7), () =>
            {
                Fixtures.Stall(f, stripes, isLit: true);
                f.At((0.3, 0, -0.5), () => Figures.Stand(f, number * 2 + 1));
                f.At((-0.8, 0, 1.9), () => Figures.Talk(f, number * 3 + 4), yaw: 190 - number * 9);
                if (number % 2 == 0) f.At((0.7, 0, 2.1), () => Figures.Stand(f, number + 6), yaw: 170);
                else f.At((0.5, 0, 1.8), () => Figures.Child(f, number), yaw: 176);
                f.At((0, 2.05, 0.9), () => Lights.Hanging(f, 0.05));
            });
        }
    }

    /// <summary>Seconds in which the roundabout turns once.</summary>
    private const double Round = 15;

    /// <summary>It turns, and its horses go up and down.</summary>
    private static void Roundabout(Form f)
    {
        const int Lamps = 6;
        // The solid box is outside the moving part and does not turn. Its corners are 3.25 m from
        // the middle, about at the rim of the floor at 3.2, while its sides stay within it.
        f.Solid((-2.3, 0, -2.3), (2.3, 1.1, 2.3)).Moving(Motions.Turning(Round), Ride);
        // These lights are set on the still form, 60 degrees apart, so they do not go round with
        // the horses.
        for (int i = 0; i < Lamps; i++) f.At((0, 0, 0), () => f.Light((0, 2.5, 3.15)), yaw: i * 360.0 / Lamps);
    }

    /// <summary>Horses under a roof of stripes, with a lamp at the end of each.</summary>
    private static void Ride(Form f)
    {
        const int Parts = 12;
        const double Radius = 3.2, Eaves = 3, Top = 4.6, Floor = 0.28, Inner = 0.84, Leap = 0.13, Gallop = 2.9;
        f.Use(ShopRed.On(SurfaceKind.Wood)).Cylinder((0, 0, 0), (0, Floor, 0), Radius, 24, 0.02).Use(SignGold)
            .Cylinder((0, 0.2, 0), (0, 0.25, 0), Radius + 0.02, 24, 0);
        Core(f, Eaves + 0.5);
        // A for loop has a single i for all its callbacks, so this relies on At running each one
        // before the loop steps on.
        for (int i = 0; i < Parts; i++)
            f.At((0, 0, 0), () =>
            {
                // Half the side of a twelve-sided roof whose sides lie 3.45 m from the middle: tan
                // 15° × 3.45 is about 0.92. With it neighbouring parts meet at their corners
                // without a gap; a change of Parts or Radius carries through.
                double half = Math.Tan(Math.PI / Parts) * (Radius + 0.25), edge = Radius + 0.25;
                f.Use(Lights.Through(i % 2 == 0 ? ShopRed : Sailcloth))
                    .Pane((-half, Eaves, edge), (half, Eaves, edge), (0, Top, 0), (0, Top, 0));
                // The corners go round the other way so that this pane faces down, and it lies 2
                // to 3 cm inside the upper one so that the two do not coincide.
                f.Use(Lights.Through(i % 2 == 0 ? Sailcloth : ShopRed)) // from below
                    .Pane((half, Eaves, edge - 0.02), (-half, Eaves, edge - 0.02), (0, Top - 0.03, 0), (0, Top - 0.03, 0));
                // Only the corner at +half gets a bulb, because the one at -half is the next
                // part's +half and would be lit twice.
                f.Use(i % 2 == 0 ? OstrinYellow : MarnockBlue).Box((-half, Eaves - 0.42, edge - 0.05), (half, Eaves + 0.03, edge), 0)
                    .Use(Bulb)
                    .Cylinder((0, Eaves - 0.2, edge), (0, Eaves - 0.2, edge + 0.03), 0.07, 8, 0)
                        .Cylinder((half, Eaves - 0.2, edge - 0.02), (half, Eaves - 0.2, edge + 0.03), 0.05, 8, 0);
                // Lamps 1 to 5 leave out both ends: share 0 is the corner, which has its bulb, and
                // at share 1 all twelve seams meet in one point. Lamp 3 has share 0.5 and sits at
                // y = 3.8, half way in.
                for (int lamp = 1; lamp < 6 && !f.Coarse; lamp++) // up the seams of the roof
                {
                    double share = lamp / 6.0, y = double.Lerp(Eaves, Top, share);
                    Point seam = (half * (1 - share), y, edge * (1 - share));
                    f.Cylinder(seam, (seam.X, y + 0.08, seam.Z), 0.045, 6, 0);
                }
                if (i % 2 == 1)
                {
                    // Odd parts carry the inner ring, even parts the outer one, six horses each.
                    f.At((0, 0.95, 1.62), () => Gallops(i), scale: Inner); // between the larger ones, nearer to the middle
                    // The pole is drawn outside the scaled frame, so its offset is scaled by hand:
                    // 0.84 × 0.3 = 0.252. It stays still while the horse slides on it. Its top at
                    // 3.84, like 3.41 for the outer ring, lies between the two skins of the roof
                    // and must be worked out anew if Eaves, Top or Radius changes.
                    f.Use(Gold).Cylinder((Inner * Pole, Floor, 1.62), (Inner * Pole, 3.84, 1.62), 0.021, 8, 0);
                    return;
                }
                f.At((0, 1.05, 2.55), () => Gallops(i));
                f.Use(Gold).Cylinder((Pole, Floor, 2.55), (Pole, 3.41, 2.55), 0.025, 8, 0);
            }, yaw: i * 360.0 / Parts);
        f.Use(SignGold).Cone((0, Top - 0.1, 0), (0, Top + 0.5, 0), 0.14, 0.02, 10, 0).Use(ShopBlue.On(SurfaceKind.Cloth))
            .Side(-0.01, 0.01, 0, (0, Top + 0.95), (0.7, Top + 0.78), (0, Top + 0.6));
        f.Use(SignGold).Beam((0, Top + 0.4, 0), (0, Top + 1, 0), 0.03);

        // The offset grows by 0.29 of Gallop with each part, 0.841 for part 1 and 1.682 for part
        // 2, so no two horses share one. As number is a parameter, each callback keeps its own.
        void Gallops(int number) =>
            f.Moving(Motions.Bobbing(Leap, Gallop, number * Gallop * 0.29), horse => Horse(horse, number));
    }

    /// <summary>Eight sides in frames of gold: mirrors and paintings in turn, under lamps.</summary>
    private static void Core(Form f, double top)
    {
        const int Sides = 8;
        const double Away = 0.92, Foot = 0.28;
        double half = Math.Tan(Math.PI / Sides) * Away;
        for (int i = 0; i < Sides; i++)
            f.At((0, 0, 0), () =>
            {
                // As on the roof, a side draws the frame at its +half corner only; its neighbour
                // supplies the other.
                f.Use(i % 2 == 0 ? ShopRed : KobbinCream).Sheet(-half, Foot, half, top, Away).Use(SignGold)
                    .Box((half - 0.05, Foot, Away - 0.03), (half + 0.05, top, Away + 0.05), 0);
                foreach (double y in new[] { Foot, 1.02, 2.44, top - 0.12 }) f.Box((-half, y, Away), (half, y + 0.09, Away + 0.06), 0);
                if (f.Coarse) return;
                // Odd sides 1, 3, 5 and 7 become paintings 0 to 3 through i / 2. Passing i itself
                // would give them all the same sky, since Painting chooses it by odd or even.
                if (i % 2 == 0) f.Use(MirrorGlass).Face(Away + 0.02, false, Contour.Arc(0, 1.78, 0.3, 0, 345, 23));
                else Painting(f, Away + 0.01, half - 0.06, i / 2);
                f.Use(i % 2 == 0 ? TrevaBlue : ShopRed)
                    .Face(Away + 0.015, false, (-half + 0.1, 0.68), (0, 0.42), (half - 0.1, 0.68), (0, 0.96));
                f.Use(Bulb);
                for (int lamp = 0; lamp < 3; lamp++)
                    f.Cylinder((lamp * 0.22 - 0.22, 2.62, Away), (lamp * 0.22 - 0.22, 2.62, Away + 0.06), 0.045, 8, 0);
            }, yaw: i * 360.0 / Sides);
    }

    /// <summary>The valley: hills, a river, and the sun or the moon.</summary>
    private static void Painting(Form f, double z, double half, int number)
    {
        const double Low = 1.14, High = 2.42;
        // Each layer lies 4 mm before the one behind it, so that they do not fight for one plane.
        // Sun and far hills may share a layer because the disc ends at 2.02 and the hills at 1.95.
        f.Use(number % 2 == 0 ? TrevaBlue.Lighter(40) : ShopOchre.Lighter(50)).Sheet(-half, Low, half, High, z).Use(BrennarWhite)
            .Face(z + 0.004, false, Contour.Arc(half * 0.4, 2.12, 0.1, 0, 330, 11)).Use(MarnockBlue.Lighter(40))
            .Face(z + 0.004, false, (-half, Low), (half, Low), (half, 1.7), (half * 0.3, 1.95), (-half * 0.3, 1.62), (-half, 1.85))
            .Use(QuistGreen).Face(z + 0.008, false, (-half, Low), (half, Low), (half, 1.42), (0, 1.62), (-half, 1.4));
    }

    /// <summary>Metres from the middle of a horse forward to the pole on which it goes up and down.</summary>
    private const double Pole = 0.3;

    /// <summary>It gallops along x, and carries a child.</summary>
    private static void Horse(Form f, int number)
    {
        const double Saddle = 0.24;
        // Both rings run through all three coats: parts 0, 2, 4 take coats 0, 1, 2, and parts 1,
        // 3, 5 take 2, 0, 1.
        Finish coat = new[] { WoodWhite, ShopBrown, Mustard }[number * 2 % 3].On(SurfaceKind.Lacquer);
        f.Use(coat).Limb(8, ((-0.64, 0.04, 0), 0.03), ((-0.58, 0.03, 0), 0.11), ((-0.5, 0.02, 0), 0.16), ((-0.3, 0, 0), 0.2),
                ((0.3, 0, 0), 0.19), ((0.5, 0.16, 0), 0.15), ((0.68, 0.5, 0), 0.1))
            .Limb(6, ((0.64, 0.56, 0), 0.1), ((0.82, 0.46, 0), 0.075), ((0.95, 0.36, 0), 0.055));
        f.BothSides(() => f.Limb(6, ((0.36, -0.1, 0.1), 0.08), ((0.66, -0.28, 0.1), 0.05), ((0.6, -0.55, 0.1), 0.04))
            .Limb(6, ((-0.4, -0.08, 0.1), 0.09), ((-0.62, -0.3, 0.1), 0.05), ((-0.86, -0.44, 0.1), 0.04)));
        f.BothSides(() => f.Cone((0.62, 0.6, 0.05), (0.6, 0.76, 0.07), 0.035, 0.005, 5, 0));
        f.Use(OstrinBlack).Tube(0.05, 0.1, (-0.56, 0.1, 0), (-0.8, 0.02, 0), (-0.9, -0.3, 0))
            .Beam((0.44, 0.3, 0), (0.63, 0.66, 0), 0.05, 0.1)
            .Use(ShopRed).Box((-0.2, 0.15, -0.2), (0.22, 0.24, 0.2), 0.04);
        // The seat is the top of the saddle drawn above, at 0.24. Figures look along z and the
        // horse along x, hence the quarter turn.
        f.At((-0.06, Saddle, 0), () => Figures.ChildOnHorse(f, number), yaw: 90);
    }

    /// <summary>
    /// Guests are placed in the frame of their table or stall, so they turn and move with it.
    /// </summary>
    private static void Tables(Form f)
    {
        for (int i = 0; i < 5; i++)
            f.At((-17.5 + i * 5.4, 0, 1.4 + i % 2 * 2.8), () =>
            {
                LittleThings.PicnicTable(f);
                f.At((-0.4, 0, -0.72), () => Figures.Sit(f, i * 2 + 3)).At((0.45, 0, 0.72), () => Figures.Sit(f, i * 5 + 2), yaw: 180);
                if (i % 2 == 0) f.At((0.45, 0, -0.72), () => Figures.SittingChild(f, i));
                f.At((0.55, 0.77, 0.1), () => Lights.Candle(f));
            }, yaw: i * 23 - 30);
        foreach (var (x, seed, cloth) in new[] { (-17.6, 4, ShopRed), (-5.6, 9, ShopGreen), (4.4, 15, Mustard) })
            for (int i = 0; i < 3; i++) // round a common middle
                f.At((x, 0, 9.7), () => f.At((0, 0, 1.7), () => Gatherings.Cafe(f, seed + i * 3, 1, cloth)), yaw: i * 120 + x * 5);
        foreach (var (x, stripes) in new[] { (-11.6, ShopGreen), (10.4, ShopRed) })
            f.At((x, 0, 10.4), () =>
            {
                Fixtures.Stall(f, stripes, isLit: true);
                f.At((0.2, 0, -0.5), () => Figures.Stand(f, (int)x + 30)).At((0, 2.05, 0.9), () => Lights.Hanging(f, 0.05));
            });
        f.At((8.6, 0, 9), () => Balloons(f), yaw: -120);
        f.At((3.4, 0, -3.4), () => Figures.Talk(f, 5), yaw: 92).At((4.2, 0, -3.4), () => Figures.Talk(f, 2), yaw: -88); // they dance
        f.At((0.6, 0, -3), () => Figures.CheeringChild(f, 0), yaw: 165).At((1.4, 0, -2.5), () => Figures.CheeringChild(f, 1), yaw: 185)
            .At((-1.4, 0, -2.2), () => Figures.Stand(f, Figures.Hedda), yaw: 160);
        BeforeTheRoundabout(f);
        f.At((8, 0, -4.6), () => Gatherings.Crowd(f, 21, 3.6), yaw: 180).At((7.4, 0, -2.9), () => Gatherings.Crowd(f, 33, 2.8), yaw: 180)
            .At((2.6, 0, -4.5), () => Gatherings.Crowd(f, 46, 2.1), yaw: 180);
    }

    /// <summary>Those whom nobody could hold back: a band at its foot, and couples who turn to what it plays.</summary>
    private static void BeforeTheRoundabout(Form f)
    {
        const double Waltz = 5;
        f.At((9.1, 0, 1.1), () => StreetLife.Band(f), yaw: -105).Light((7.4, 2.6, 2.6), (9.1, 1.2, 1.1));
        // Dividing x by 9 gives the couples slightly different turns, about 5.86 and 5.84 seconds,
        // so they slowly fall out of step.
        foreach (var (x, z, who, partner) in new[] { (7.7, 7.8, 18, 1), (7.6, 2.5, 10, 19) })
            f.At((x, 0, z), () => f.Moving(Motions.Turning(Waltz + x / 9), pair => Figures.Dance(pair, who, partner)));
        TakenAlong(f);
    }

    /// <summary>Somebody has got one balloon too many: they take the child up before the roundabout, and set it down again.</summary>
    private static void TakenAlong(Form f)
    {
        const double Lifts = 10.4, Highest = 12.5, Down = 18, High = 2.2;
        f.Moving(seconds =>
        {
            // Both shares are held within 0 and 1, as the easing curve would run away outside. The
            // child is on the ground until 10.4, at 1.1 m at 11.45, at 2.2 m at 12.5, back at 1.1
            // m at 15.25, and down from 18 on.
            double up = Math.Clamp((seconds - Lifts) / (Highest - Lifts), 0, 1),
                down = Math.Clamp((seconds - Highest) / (Down - Highest), 0, 1);
            return (new Vector3(7.7f, (float)(High * (up * up * (3 - 2 * up) - down * down * (3 - 2 * down))), 6.5f), Quaternion.Identity);
        }, static child =>
        {
            child.At((0, 0, 0), () => Figures.FlyingChild(child, 5), yaw: -90)
                .At((-0.1, 1.3, 0), () => LittleThings.Balloons(child, (0, 0, 0), 17, areLit: true), scale: 1.05);
        }, Figures.RunningStride);
        // The onlooker's moment hangs on Lifts, so it shifts with the flight: at 10.9 seconds the
        // child is about 0.3 m up.
        f.Light((5.4, 2.2, 6.1), (7.7, 2.5, 6.5)).At((8, 0, 7.6), () => Surprises.Reacts(f, Lifts + 0.5,
            static calm => Figures.Talk(calm, 7), static reaches => Figures.Cheer(reaches, 7)), yaw: 150);
    }

    /// <summary>More than he can hold, and somebody who wants the red one.</summary>
    private static void Balloons(Form f)
    {
        LittleThings.Balloons(f, (0.12, 1.15, 0.3), 9, areLit: true);
        Figures.Talk(f, 18);
        f.At((0.5, 0, 1.1), () => Figures.CheeringChild(f, 4), yaw: 200).At((-0.5, 0, 1.2), () => Figures.Child(f, 2), yaw: 160);
    }

    /// <summary>Flags by day and bulbs by night, from pole to pole.</summary>
    private static void Lamps(Form f)
    {
        const double High = 4.7;
        (double X, double Z)[] poles = [(-22, -3), (-11, -3), (9.5, -3), (22, -3), (-22, 7.4), (-11, 7.4), (0, 7.4), (9.5, 8.6)];
        foreach (var (x, z) in poles) f.Use(WoodWhite).Solid((x - 0.1, 0, z - 0.1), (x + 0.1, 3, z + 0.1))
            .Cylinder((x, 0, z), (x, High + 0.2, z), 0.06, 8, 0);
        // The pairs are indices into poles, so reordering that list moves the lines and changes
        // their kind.
        foreach (var (from, to) in new[] { (0, 1), (2, 3), (4, 5), (5, 6), (6, 7), (0, 5), (1, 6), (2, 6) })
        {
            Point a = (poles[from].X, High, poles[from].Z), b = (poles[to].X, High, poles[to].Z);
            // An even sum of indices gets bulbs. Here that is only (2, 6); the other pairs have
            // odd sums and carry flags.
            if ((from + to) % 2 == 0) Lights.Festoon(f, a, b, 0.8);
            else Flags(f, a, b);
        }
        Lights.Festoon(f, (poles[2].X, High, poles[2].Z), (poles[^1].X, High, poles[^1].Z), 0.4);
    }

    /// <summary>
    /// Both ends must be equally high, because only the height of a is used for the curve.
    /// </summary>
    private static void Flags(Form f, Point a, Point b)
    {
        const double Sag = 0.8;
        Finish[] colours = [ShopRed, Mustard, ShopBlue, ShopGreen];
        int flags = f.Coarse ? 8 : 20;
        for (int i = 0; i < flags; i++)
        {
            // The end of one piece is the start of the next, so the cord has no gaps. The casts
            // matter: i / flags in whole numbers would be 0 throughout.
            Point from = At((double)i / flags), to = At((i + 1.0) / flags), low = At((i + 0.5) / flags);
            f.Use(OstrinBlack).Beam(from, to, 0.02).Use(colours[i % 4].On(SurfaceKind.Cloth))
                .Pane(from, (low.X, low.Y - 0.45, low.Z), to, to).Pane(to, (low.X, low.Y - 0.45, low.Z), from, from);
        }

        // The factor 4 makes Sag the drop at the middle: 4 × 0.8 × 0.5 × 0.5 = 0.8, so a cord hung
        // at 4.7 comes down to 3.9. At both ends the drop is 0.
        Point At(double share) => (double.Lerp(a.X, b.X, share), a.Y - 4 * Sag * share * (1 - share), double.Lerp(a.Z, b.Z, share));
    }

    private static void Harvest(Form f)
    {
        foreach (var (x, z, yaw) in new[] { (-3.2, -6.8, 20), (-3.4, -5.6, 70), (9.2, -6.6, -30), (9.4, -5.4, 84) }) f.At((x, 0, z), () =>
            LittleThings.HayBale(f), yaw: yaw);
        // This bale lies on the first one of the list above and has to move with it.
        f.At((-3.2, 0.42, -6.8), () => LittleThings.HayBale(f), yaw: 60);
        // Seven lie on each side of the stage. Columns repeat after 4 and rows after 3, so a place
        // would recur only after 12 and no two in a heap coincide. The size follows the row: 0.8,
        // 1.05 or 1.3.
        for (int i = 0; i < 14; i++) f.At((i < 7 ? -4.4 + i % 4 * 0.5 : 9 + i % 4 * 0.55, 0, -4.8 + i % 3 * 0.5), () =>
            LittleThings.Pumpkin(f, 0.8 + i % 3 * 0.25));
        for (int i = 0; i < 6; i++) f.At((i * 1.7 - 1.2, 0, -6), () => Gardening.Shrub(f, (0, 0, 0), 0.7, i));
    }
}
