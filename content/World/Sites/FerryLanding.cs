/*
 * Builds a ferry landing through one Form: a paved quay, a deck on stilts over the water with its
 * shelter, kiosk and rails, the people there, and a short scene that plays by the film's seconds.
 * Build calls the helpers in turn; they hand each other nothing but the Form and fit together
 * through the shared constants for the deck's edges and height. The scene runs on one clock: Wave
 * and Wet are reckoned from Bump, and the ship, the wave, the dancers, the onlookers and the dog
 * take their cues from these, so moving Bump moves those cues together.
 */
using Kr.Content.World.Buildings;
using Kr.Content.World.Finishing;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Sites;

/// <summary>
/// A landing on stilts: the deck that the player has begun on the quay leads out over the water, where the ferry lies. The quay's edge runs
/// along x; beyond it, towards -z, is the harbour.
/// </summary>
internal static class FerryLanding
{
    /// <summary>
    /// Quay, End, Near and Gangway are places along z, in the order End &lt; Gangway &lt; Quay &lt;
    /// Near; Half is the deck's reach along x to either side of zero; Deck and Water are heights.
    /// The deck is thus 15.2 wide and 22.4 long, and everything beyond z = -12.5 stands over water.
    /// BowWave and DanceFloor declare a Half of their own, which hides this one.
    /// </summary>
    private const double Quay = -12.5, End = -25, Half = 7.6, Near = -2.6, Deck = 1.5, Water = -4, Gangway = -23.6;

    private static readonly Finish floorBlue = new(0x35597A, SurfaceKind.Concrete);

    /// <param name="tower">The foot of what bears the light.</param>
    public static void Build(Form f, Point tower, double light)
    {
        Square(f);
        Arrival(f);
        Name(f);
        // Only X and Z of the tower count; the height comes from light, so Lamp can build upwards
        // from its own zero.
        f.At((tower.X, light, tower.Z), () => Lamp(f));
        Passers(f);
        Pillars(f);
        Stilts(f);
        Boards(f);
        f.At((-1.6, Deck, End + 1.6), () => Shelter(f));
        Terrace(f);
        Passengers(f);
        Exchange(f);
        Evening(f);
        NameToTheSea(f);
    }

    /// <summary>Where the ferry's middle lies, with its bow towards the town.</summary>
    private const double Aside = -11.2, Berth = Gangway - 5.4;

    /// <summary>Seconds of the film after which she is there, sooner than anybody thought, and the wave before her bow.</summary>
    private const double Bump = 6.8, Wave = Bump + 0.1, Wet = Wave + 0.8;

    /// <summary>The first ferry of the day comes in too fast, and rolls.</summary>
    private static void Arrival(Form f)
    {
        const double Fast = 6, Heels = 9, Beat = 4.6, Calms = 6, Drift = 1.3, Moored = 16;
        f.Moving(seconds =>
        {
            // Zero until the bump, so the sine below is zero too and she comes in upright. After
            // it the heel fades by exp(-since / 6): the first swing, 1.15 s on, reaches about 9 *
            // 0.83 = 7.4 degrees.
            double since = Math.Max(0, seconds - Bump), still = Math.Exp(-since / Calms);
            // She closes in at 6 a second, so at second 0 she is 40.8 further out, and away
            // reaches zero just at Bump. Her sideways drift grows evenly to 1.3 at Bump and then
            // dies away, without a jump between the two.
            double away = Math.Max(0, Bump - seconds) * Fast, aside = Drift * Math.Exp(-since) * Math.Min(1, seconds / Bump);
            // The right-hand turn acts first: she rolls about her own x axis, and only then is she
            // swung by 90 degrees to lie along z. In the other order she would pitch instead of
            // roll.
            return (new((float)(Aside + aside), 0, (float)(Berth - away)), Turn.About(Vector3.UnitY, 90)
                * Turn.About(Vector3.UnitX, (float)(Heels * still * Math.Sin(Math.Tau * since / Beat))));
        }, static ferry =>
        {
            GreyHeron.Build(ferry);
            GreyHeron.Landing(ferry, Deck, Moored);
        });
    }

    /// <summary>
    /// Her bow wave comes over the rail and takes a dancer's partner out of his arms. What it leaves there in exchange is a fish.
    /// </summary>
    private static void Exchange(Form f)
    {
        const double Round = 7, Home = 60;
        // One point serves the dancers, the aim of the wave and the water left on the deck; move
        // it here and all three follow.
        Point pair = (-3.1, Deck, -9.2);
        f.At(pair, () =>
        {
            f.Moving(Motions.Turning(Round), dance =>
            {
                // The same two bounds as in the next call, so that the couple gives way to the
                // lone dancer at one moment and returns at one moment. Both hang in the turning
                // frame, so his dance goes round without a break.
                dance.Moving(Motions.Except(Wet, Home), static both => Figures.Dance(both, 18, 3));
                dance.Moving(Motions.Between(Wet, Home), static left =>
                {
                    Figures.DanceAlone(left, 18);
                    left.At((0, 1.12, 0.14), () => left.Moving(Motions.Swinging(Vector3.UnitZ, 7, 0.4), static fish =>
                        fish.At((0, 0, 0), () => Surprises.Carp(fish), yaw: 90, pitch: 90, scale: 1.55)));
                });
            });
            // She is put into f and not into the turning frame, so she stays where the wave has
            // left her. Number 3 is the one she had in the dance; she is startled until 8.6 s, and
            // points after that.
            f.Moving(Motions.Between(Wet, Home), static she => she.At((1.35, 0, 0.35), () =>
                Surprises.Reacts(she, Wet + 0.9, static sees => Figures.Startle(sees, 3), static tells => Figures.Point(tells, 3)),
                yaw: -100));
        });
        BowWave(f, (pair.X, pair.Z));
        Surprises.Overflow(f, Wet + Covers, pair, 0.4, 0);
    }

    private static readonly Finish harbour = new(0x4A7478, SurfaceKind.Water);

    /// <summary>Seconds for which the wave still hides those whom it parts.</summary>
    private const double Covers = 0.25;

    /// <summary>It rises out of the harbour, higher than the rail, comes over it, stands over the dancers, and falls on the deck.</summary>
    private static void BowWave(Form f, Flat breaks)
    {
        // With Bump at 6.8 the wave lives from 6.55 to 8.2 s. The exchange at 7.7 must fall inside
        // that span, or one would see the couple change.
        const double Begins = Wave - 0.35, Gone = Wet + 2 * Covers, Half = 3, Below = 4.4, Yaw = 34;
        const int Ribs = 28;
        // Seen from the side: up its back, over the crest, and down its hollow face.
        Flat[] outline = [(-2.2, -Below), (-1.7, 0), (-1.1, 1.1), (-0.5, 2), (0.1, 2.5), (0.7, 2.55), (1.15, 2.2), (0.75, 2.1), (0.4, 1.6),
            (0.25, 0.9), (0.4, 0), (0.7, -Below)];
        // It climbs from under the water to the height of the deck and crosses it to the dancers;
        // from there the points are reckoned from them. The last one lies 2.8 below the deck,
        // which puts even the crest, some 2.66 high, beneath the boards before the wave is taken
        // away.
        Func<double, Point> way = Motions.Over((-9.8, -3, -16.9), (-9, Deck - 1.4, -16), (-7.8, Deck, -14.8), (-6.3, Deck, -13.1),
            (-4.6, Deck, -11), Beyond(0.9, 0), Beyond(1.15, 0), Beyond(1.35, 0),
            Beyond(1.5, 0), Beyond(1.6, 0.9), Beyond(1.7, 2.8));
        // Null means that there is no wave at that time. As Gone itself is shut out, the share
        // given to the path runs from 0 to just below 1.
        f.Moving(seconds => seconds is < Begins or >= Gone ? null
            : (Form.V(way((seconds - Begins) / (Gone - Begins))), Turn.About(Vector3.UnitY, (float)Yaw)), wave =>
        {
            wave.Loft([.. Enumerable.Range(0, Ribs + 1).Select(i =>
            {
                // Full height in the middle and a fifth of it at the ends, since the root of 1 -
                // 0.96 is 0.2; the small sine keeps the crest from being too even.
                double along = 1 - 2.0 * i / Ribs, high = Math.Sqrt(1 - 0.96 * along * along) + 0.05 * Math.Sin(i * 0.6);
                // The outline's X becomes depth along z. Only what is above zero is lowered
                // towards the ends: the foot keeps its full depth everywhere, so no gap opens
                // under the wave. Parts 4 and 5 are at the crest and get the foam; the rest
                // changes shade from rib to rib, -6, 4, 0, -4 and so on.
                return outline.Select(p => new Point(Half * along, p.Y > 0 ? p.Y * high : p.Y, p.X * high)).ToArray();
            })], static (rib, part) => part is 4 or 5 ? foam : harbour.Lighter(rib * 5 % 7 * 2 - 6));
            wave.Use(Surprises.Mist);
            for (int i = 0; i <= Ribs; i++)
            {
                // The same curve as for the ribs, without the ripple, so that the mist follows the
                // crest. The puffs take four sizes in turn, from 0.36 to 0.63.
                double along = 2.0 * i / Ribs - 1, high = Math.Sqrt(1 - 0.96 * along * along);
                wave.Puff((Half * along, 2.5 * high, 0.8 * high), 0.36 + i * 5 % 4 * 0.09, 0.8);
            }
        });

        Point Beyond(double on, double fallen)
        {
            (double sin, double cos) = Math.SinCos(double.DegreesToRadians(Yaw));
            // On is measured along the wave's own forward direction, its z axis after the yaw, so
            // it goes on the way it faces. A Flat's Y stands for z here.
            return (breaks.X + on * sin, Deck - fallen, breaks.Y + on * cos);
        }
    }

    private static readonly Finish foam = new(0xDCE4E4, SurfaceKind.Cloth);

    /// <summary>Where sand lay, people now wait in the sun.</summary>
    private static void Square(Form f)
    {
        // The clinker path lies 0.01 higher than the flagstones it crosses; at one height the two
        // surfaces would flicker. What stands on the square is set at 0.05, the top of the
        // flagstones.
        f.Use(Flagstones).Block((-24.6, -0.1, -12.4), (24.6, 0.05, 12.4)).Use(Clinker).Block((-2.4, -0.1, -1), (2.4, 0.06, 12.4));
        foreach (int side in new[] { -1, 1 })
            foreach (double x in new[] { 6, 12.5, 19 })
                f.At((side * x, 0.05, 9.4), () =>
                {
                    YardThings.TreeGrate(f);
                    Gardening.Tree(f, (0, 0, 0), 6.2, Plants.Habit.StreetLime);
                });
        f.At((9, 0.05, 3.2), () => Furniture.Planter(f, 3)).At((4.4, 0.05, 3.2), () => Furniture.Planter(f, 5))
            .At((-4.4, 0.05, 3.2), () => Furniture.Planter(f, 7));
        foreach (double x in new[] { -22.6, -9, 9.6, 22.6 }) f.At((x, 0.05, 6.6), () => Lights.Lantern(f));
        f.At((20.4, 0.05, -1), () => Anchor(f), yaw: -30);
        // Bollards every 6 along the edge, but not where the deck goes out: of -15, -9, -3, 3, 9,
        // 15 and 21, the two at -3 and 3 are passed over.
        for (double x = -15; x < 24; x += 6)
            if (Math.Abs(x) > Half + 1) f.Use(OstrinBlack)
                .Lathe((x, 0.05, Quay + 0.8), (x, 1, Quay + 0.8), 12, (0, 0.3), (0.08, 0.18), (0.4, 0.17), (0.5, 0.3), (0.6, 0));
    }

    /// <summary>Tea and fish over the water, and those who are in no hurry to sail.</summary>
    private static void Terrace(Form f)
    {
        f.At((4.6, Deck, End + 3.2), () => Kiosk(f), yaw: -20);
        // Each number seats two, who and who + 1, face to face, and also turns the table: 12, 15
        // and 18 give 24, 15 and 6 degrees.
        foreach (var (x, z, who) in new[] { (5.6, -17.2, 12), (0.6, -13.6, 15), (4.4, -14, 18) })
            f.At((x, Deck, z), () =>
            {
                LittleThings.PicnicTable(f);
                f.At((-0.4, 0, -0.72), () => Figures.Sit(f, who)).At((0.4, 0, 0.72), () => Figures.Sit(f, who + 1), yaw: 180);
            }, yaw: who * 7 % 30);
        foreach (var (x, z) in new[] { (6.6, -11.4), (-6.6, -18.4), (0.4, -17) })
            f.At((x, Deck, z), () => Furniture.Planter(f, (int)z));
    }

    /// <summary>What the player has set his beams on.</summary>
    private static void Pillars(Form f)
    {
        f.Use(RawConcrete);
        foreach (double x in new[] { -6.0, 6 }) f.SolidBlock((x - 0.45, 0, -6.45), (x + 0.45, Deck - 0.7, -5.55));
    }

    private static void Stilts(Form f)
    {
        f.Use(WoodDark);
        foreach (double x in new[] { -Half + 0.3, -2.6, 2.6, Half - 0.3 })
            foreach (double z in new[] { Near - 0.3, -9.4, -13.6, -17.4, -21.2, End + 0.3 })
            {
                // Beyond the quay's edge a stilt goes down to -7, 3 below the water; before it, it
                // stands on the ground at 0.
                double foot = z < Quay ? Water - 3 : 0;
                // Leaves out the two inner stilts of the first row, behind the steps.
                if (z > Near - 1 && Math.Abs(x) < 3) continue;
                f.Cylinder((x, foot, z), (x, Deck - 0.2, z), 0.2, 10, 0);
            }
        f.Use(DrovikRed);
        // These two run under the slabs of the dance floor, which reach from z = -7.2 to -4.8.
        foreach (double z in new[] { -5.2, -6.8 }) f.Box((-Half, Deck - 0.55, z - 0.12), (Half, Deck - 0.15, z + 0.12), 0);
        f.Use(WoodDark);
        // Their tops, at Deck - 0.12, are just the underside of the boards; change the thickness
        // of one with the other.
        foreach (double z in new[] { -10.0, -14, -18, -22, End + 0.3 })
            f.Box((-Half, Deck - 0.42, z - 0.14), (Half, Deck - 0.12, z + 0.14), 0);
    }

    private static void Boards(Form f)
    {
        // One solid for the whole deck, so that what bears the player does not depend on how many
        // boards are drawn.
        f.Solid((-Half, Deck - 0.4, End), (Half, Deck, Near));
        int rows = f.Coarse ? 1 : 56;
        for (int i = 0; i < rows; i++)
        {
            // 56 boards over 22.4 make 0.4 each, of which 0.025 is left open as a joint. The
            // coarse form has a single board and needs no joint.
            double z = double.Lerp(End, Near, (double)i / rows), next = double.Lerp(End, Near, (i + 1.0) / rows) - (f.Coarse ? 0 : 0.025);
            // Four shades in turn, -6, 6, 2 and -2, so that neighbours differ.
            f.Use(Larch.Lighter(i * 7 % 4 * 4 - 6)).Box((-Half, Deck - 0.12, z), (Half, Deck, next), 0);
        }
        DanceFloor(f);
        // Five blocks, all from the deck's edge and from the ground: each is 0.3 lower than the
        // last and reaches 0.35 further out, so their uncovered fronts make the stairs.
        for (int i = 0; i < 5; i++) f.Use(Larch).SolidBlock((-2.4, 0, Near), (2.4, Deck - i * 0.3, Near + 0.35 * (i + 1)));
        f.Use(FrameWhite);
        Rail(f, (Half, Near), (Half, End));
        // The rail on this side is in two pieces, leaving 1.6 open around Gangway for those who go
        // aboard. The front is left open likewise from -2.4 to 2.4, the width of the steps.
        Rail(f, (-Half, Near), (-Half, Gangway + 0.8));
        Rail(f, (-Half, Gangway - 0.8), (-Half, End));
        Rail(f, (-Half, Near), (-2.4, Near));
        Rail(f, (2.4, Near), (Half, Near));
        Rail(f, (-Half, End), (Half, End));
        // The lifebelts' axis runs from x to x * 1.02, which is further from the middle on either
        // side, so both rows face outwards.
        foreach (double x in new[] { -Half + 0.06, Half - 0.1 })
            foreach (double z in new[] { -8, -14, -20 })
                f.Use(ShopRed.Lighter(30)).Lathe((x, Deck + 0.62, z), (x * 1.02, Deck + 0.62, z), 16, (0, 0.2), (0, 0.33), (0.07, 0.33),
                    (0.07, 0.2));
    }

    /// <summary>
    /// The two slabs that the player has set on his beams, where one dances until the ferry sails: in a frame of dark wood, with a
    /// compass over their joint.
    /// </summary>
    private static void DanceFloor(Form f)
    {
        const double Middle = -6, Long = 5.05, Half = 1.2, Frame = 0.2, Line = 0.09, Inset = 0.16;
        // The layers are stacked by millimetres: boards, frame, slab, paint, disc, ring and the
        // two stars of the compass each end a little higher than the one before. Keep that order,
        // or a lower one shows through.
        const double Top = Deck + 0.012, Paint = Top + 0.006;
        f.Use(WoodDark).Box((-Long - Frame, Deck - 0.12, Middle - Half - Frame),
            (Long + Frame, Deck + 0.006, Middle + Half + Frame), 0.004);
        foreach (int side in new[] { -1, 1 })
            f.At((side * (Long / 2 + 0.01), 0, Middle), () =>
            {
                const double Edge = Long / 2 - 0.02, Outer = Edge - Inset, Across = Half - Inset;
                f.Use(RawConcrete.Lighter(14)).Box((-Edge, Deck - 0.2, -Half), (Edge, Top, Half), 0.01).Use(floorBlue);
                foreach (int end in new[] { -1, 1 })
                    f.Block((-Outer, Top, end * Across - Line / 2), (Outer, Paint, end * Across + Line / 2))
                        .Block((end * Outer - Line / 2, Top, -Across), (end * Outer + Line / 2, Paint, Across));
                // Moved outwards by 0.45, to about midway between the compass disc and the painted
                // line at the slab's far end.
                Star(f, side * 0.45, Paint, 0.62, 4, 0);
            });
        // The disc lies 0.001 above the paint and so covers the ends of both blue frames where
        // they meet at the joint.
        f.Use(RawConcrete.Lighter(14)).Cylinder((0, Top, Middle), (0, Paint + 0.001, Middle), 1.12, 40, 0).Use(floorBlue)
            .Lathe((0, Top, Middle), (0, 9, Middle), 40, (0, 0.98), (0, 1.08), (0.009, 1.08), (0.009, 0.98));
        f.At((0, 0, Middle), () =>
        {
            Star(f, 0, Paint + 0.004, 0.7, 4, 45);
            // Its radius is the ring's inner one, so the points just touch the ring; it lies over
            // the smaller star, which is turned by 45 degrees.
            Star(f, 0, Paint + 0.007, 0.98, 4, 0);
        });
    }

    /// <summary>Painted on a floor, each point half red and half white, as on a chart.</summary>
    private static void Star(Form f, double x, double y, double radius, int points, double turn)
    {
        const double Waist = 0.27;
        for (int i = 0; i < points; i++)
            foreach (int side in new[] { -1, 1 })
            {
                // Each point is two triangles from the centre to the tip and to a notch on either
                // side. With four points the notches lie 45 degrees from the tips, at 0.27 of the
                // radius.
                double tip = double.DegreesToRadians(turn) + i * Math.Tau / points, notch = tip + side * Math.PI / points;
                f.Use(side < 0 ? ShopRed : FrameWhite).Top(y - 0.004, y, 0, (x, 0), (x + radius * Math.Cos(tip), radius * Math.Sin(tip)),
                    (x + Waist * radius * Math.Cos(notch), Waist * radius * Math.Sin(notch)));
            }
    }

    /// <summary>Over the steps.</summary>
    private static void Name(Form f)
    {
        f.At((-2.2, 0, -0.2), () => f.Use(ShopBlue).SolidBlock((-0.1, 0, -0.1), (0.1, 3.4, 0.1)))
            .At((2.2, 0, -0.2), () => f.Use(ShopBlue).SolidBlock((-0.1, 0, -0.1), (0.1, 3.4, 0.1)));
        f.Use(ShopBlue).Box((-2.7, 3.3, -0.3), (2.7, 4.1, -0.1), 0.03).Use(SignWhite).Words("FERRY ON STILTS", (0, 3.7, -0.08), 0.44, 5);
    }

    /// <summary>Below the edge of the deck, for those who come over the water.</summary>
    private static void NameToTheSea(Form f) => f.At((Half + 0.02, Deck - 0.42, -18.6), () => f.Use(ShopBlue)
        .Box((-4.2, -0.42, 0), (4.2, 0.4, 0.08), 0.02)
        .Use(SignWhite).Words("FERRY ON STILTS", (0, 0, 0.1), 0.56, 7.6), yaw: 90);

    private static void Rail(Form f, Flat from, Flat to)
    {
        double length = Math.Sqrt(Math.Pow(to.X - from.X, 2) + Math.Pow(to.Y - from.Y, 2));
        // The railing is built along its own x and then turned. A yaw takes +x towards -z, hence
        // from.Y - to.Y: from (7.6, -2.6) to (7.6, -25) it gives 90 degrees and a length of 22.4.
        f.At((from.X, Deck, from.Y), () => Industry.Railing(f.Solid((0, 0, -0.05), (length, 1.1, 0.05)), length),
            yaw: double.RadiansToDegrees(Math.Atan2(from.Y - to.Y, to.X - from.X)));
    }

    private static void Shelter(Form f)
    {
        f.Use(ShopBlue.On(SurfaceKind.Wood)).Box((-3, 0, -1.3), (3, 2.5, -1.2), 0).Use(WindowInUse).Sheet(-2.6, 1.05, 2.6, 2, -1.19)
            .Use(Zinc).Box((-3.4, 2.5, -1.6), (3.4, 2.62, 1.5), 0)
            .Use(FrameWhite).Box((-3.42, 2.4, 1.44), (3.42, 2.72, 1.54), 0);
        foreach (double x in new[] { -2.9, 0, 2.9 }) f.Use(FrameWhite).Box((x - 0.06, 0, 1.1), (x + 0.06, 2.5, 1.22), 0);
        f.Use(ShopBlue).Box((-1.4, 2.7, 1.3), (1.4, 3.4, 1.4), 0.02).Use(SignWhite).Words("FERRY", (0, 3.05, 1.42), 0.5, 2.4);
        foreach (double x in new[] { -1.6, 1.6 }) f.At((x, 0, -0.6), () => Furniture.Bench(f))
            .At((x, 2.5, 0), () => Lights.Hanging(f, 0.1));
        f.At((-1.9, 0, -0.6), () => Figures.Sit(f, 4)).At((-1.2, 0, -0.6), () => Figures.Sit(f, 9))
            .At((1.6, 0, -0.6), () => Figures.Sit(f, 0));
    }

    private static void Kiosk(Form f)
    {
        f.Use(ShopGreen.On(SurfaceKind.Wood)).SolidBlock((-1.7, 0, -1.3), (1.7, 1.05, 1.1)).Use(WindowInUse)
            .Box((-1.6, 1.05, -1.2), (1.6, 2.3, 1), 0);
        // The corner posts end at 2.4, inside the roof slab that begins at 2.3, so no gap shows.
        foreach (double x in new[] { -1.7, 1.58 })
            foreach (double z in new[] { -1.3, 0.98 }) f.Use(FrameWhite).Box((x, 1.05, z), (x + 0.12, 2.4, z + 0.12), 0);
        f.Use(FrameWhite).Box((-2, 2.3, -1.6), (2, 2.45, 1.5), 0).Use(ShopGreen).Box((-1.5, 2.45, 1.2), (1.5, 3.05, 1.3), 0.02)
            .Use(SignGold).Words("FISH AND TEA", (0, 2.75, 1.32), 0.36, 2.7);
        // The awning is eight strips of 0.5 from x = -2 to 2, red and sailcloth by turns, falling
        // from 2.3 to 1.95 and 0.04 thick.
        for (int i = 0; i < 8; i++) f.Use(i % 2 == 0 ? ShopRed.On(SurfaceKind.Cloth) : Sailcloth)
            .Front(i * 0.5 - 2, i * 0.5 - 1.5, 0, (1.1, 2.3), (2.4, 1.95), (2.4, 1.99), (1.1, 2.34));
        // Boards needs its namespace here, for the plain name would mean this class's own method.
        f.At((0.2, 0, 2.2), () => Figures.Talk(f, 1), yaw: 185).At((-0.8, 0, 2.9), () => Figures.Child(f, 2), yaw: 178)
            .At((2.6, 0, 1.7), () => Finishing.Boards.Chalked(f, "SOLE", "PLAICE", "TEA"), yaw: 8);
    }

    private static void Anchor(Form f) => f.Use(OldStone).SolidBlock((-1, 0, -0.8), (1, 0.4, 0.8)).Use(OstrinBlack)
        .Limb(8, ((0, 0.4, 0), 0.11), ((0.3, 2.4, 0), 0.09))
        .Tube(0.1, 0.3, (-0.9, 1.15, 0), (-0.5, 0.6, 0), (0.1, 0.5, 0), (0.7, 0.6, 0), (1, 1.1, 0))
            .Beam((0.3, 2.1, -0.5), (0.3, 2.1, 0.5), 0.08);

    /// <summary>Seconds of the film after which the harbour has its light.</summary>
    private const double SwitchedOn = 1.2;

    /// <summary>Behind panes on all sides, so that it is seen from the sea and from the town.</summary>
    private static void Lamp(Form f)
    {
        f.Use(WindowLit).Cylinder((0, 0.1, 0), (0, 2, 0), 0.8, 16, 0).Light((0, 1.2, 0)).Light((0, -0.4, 2)).Use(FrameWhite);
        for (int i = 0; i < 8; i++) f.At((0, 0, 0), () => f.Box((-0.05, 0.05, 0.78), (0.05, 2.05, 0.88), 0), yaw: i * 45);
        // The bulb's cylinder is wider than the lit one, 0.83 against 0.8, and hides it once it
        // appears; it stays within the outer face of the bars, at 0.88.
        f.Moving(Motions.Between(SwitchedOn, double.MaxValue), static light =>
            light.Use(Bulb).Cylinder((0, 0.12, 0), (0, 1.98, 0), 0.83, 16, 0));
        f.Use(Copper).Cone((0, 2, 0), (0, 3, 0), 1.25, 0.1, 16, 0).Use(SignGold).Cylinder((0, 2.95, 0), (0, 3.3, 0), 0.12, 10, 0);
        f.Use(FrameWhite).Around(Form.Oblong(4.2, 2.3), static (_, _) => { });
        f.At((-2.1, 0, 1.1), () => Industry.Railing(f, 4.2)).At((-2.1, 0, -1.1), () => Industry.Railing(f, 4.2));
    }

    /// <summary>They dance to the band until the ferry sails, or comes.</summary>
    private static void Passengers(Form f)
    {
        // Those near the dancers react one after another: number 6 ducks at 7.2 s, before the
        // water is there, the child marvels at 7.7 and number 11 cheers at 8.2. Each keeps one
        // number before and after, and so stays the same person.
        f.At((2.4, Deck, -18.8), () => Figures.Talk(f, 2), yaw: 150).At((1.5, Deck, -19.2), () => Figures.Child(f, 0), yaw: 164)
            .At((4.6, Deck, -9.4), () => StreetLife.Band(f), yaw: -25)
            .At((1.9, Deck, -6.5), () => Figures.Dance(f, 7, 20), yaw: 30).At((4.2, Deck, -5.4), () => Figures.Dance(f, 11, 14), yaw: 100)
            .At((-4.9, Deck, -8), () => f.Moving(BegsForFish, static dog => LittleThings.Dog(dog, WoodPale)), yaw: 24)
            .At((0.5, Deck, -10.6), () => Surprises.Reacts(f, Wave + 0.3, (static talks => Figures.Talk(talks, 6), 90),
                (static ducks => Figures.Duck(ducks, 6), -60)))
            .At((1.6, Deck, -10.7), () => Surprises.Reacts(f, Wet + 0.5, (static listens => Figures.Stand(listens, 11), -90),
                (static laughs => Figures.Cheer(laughs, 11), -60)))
            .At((-1.2, Deck, -11), () => Surprises.Reacts(f, Wet, (static sees => Figures.WatchingChild(sees, 1), -50),
                (static marvels => Figures.MarvellingChild(marvels, 1), -50)));
    }

    /// <summary>A dog minds no water. But a fish that dances is too much for it.</summary>
    private static (Vector3 Place, Quaternion Turn)? BegsForFish(double seconds)
    {
        const double Sees = Wet + 0.7, Calm = 60, High = 0.3, Often = 7;
        // From 8.4 s the dog hops 0.3 high, about every 0.45 s; the absolute value keeps it from
        // sinking into the deck. As the sine starts at zero, the first hop begins from the boards.
        double hop = seconds is > Sees and < Calm ? Math.Abs(Math.Sin(Often * (seconds - Sees))) : 0;
        return (new(0, (float)(High * hop), 0), seconds is > Sees and < Calm ? Turn.About(Vector3.UnitY, 60) : Quaternion.Identity);
    }

    /// <summary>On the quay.</summary>
    private static void Passers(Form f)
    {
        // Figures look along their own +z, so a yaw near 180 turns them to the harbour.
        f.At((0.2, 0.05, 1.4), () => Figures.Walk(f, 3), yaw: 180).At((-1.2, 0.05, 3.2), () => Figures.Walk(f, 7), yaw: 178);
        f.At((-12.6, 0.05, -8.8), () => Figures.Walk(f, 16), yaw: 165).At((-11.8, 0.05, -8.6), () => Figures.Walk(f, 13), yaw: 168)
            .At((-16, 0.05, -10.8), () => Figures.Point(f, 8), yaw: 150).At((-15, 0.05, -11), () => Figures.Child(f, 2), yaw: 165)
            .At((-10.6, 0.05, -10), () => Gatherings.OnBench(f, 4), yaw: 200).At((-11.2, 0.05, -0.8), () => StreetLife.IceCart(f), yaw: -70)
            .At((-8.7, 0.05, -7.2), () => LittleThings.Bicycle(f, OstrinYellow), yaw: 84);
        f.At((13, 0.05, 4), () => Furniture.Bench(f), yaw: 180).At((13.4, 0.05, 4), () => Figures.Sit(f, 5), yaw: 180);
    }

    private static void Evening(Form f)
    {
        // Halfway between the outer posts, so that both lengths of lights on a side are equal.
        // They hang at 3.1, just under the tops of the posts at 3.2.
        const double MiddlePost = (Near + End) / 2;
        foreach (double x in new[] { -Half + 0.1, Half - 0.1 })
        {
            foreach (double z in new[] { Near - 0.1, MiddlePost, End + 0.1 }) f.At((x, Deck, z), () => Lights.Post(f, 3.2));
            Lights.Festoon(f, (x, Deck + 3.1, Near - 0.1), (x, Deck + 3.1, MiddlePost), 0.6);
            Lights.Festoon(f, (x, Deck + 3.1, MiddlePost), (x, Deck + 3.1, End + 0.1), 0.6);
        }
    }
}
