/*
 * Furnishes the square at the foot of an office tower, the hanging gardens on its sides and the
 * terrace on its roof, and stages the theft of a crown by a balloon. Build places everything that
 * stays, from the lobby up to Terrace, which in turn calls CrownStage, Dais and BandLamps. Crown
 * is called on its own and draws the balloon and the crown round an origin where the crown rests,
 * so it has to be placed to match the dais. Both halves share the times Hooked and Back, and
 * BalloonAt gives one path to balloon and crown, which keeps them together.
 */
using System.Numerics;
using Kr.Content.Cargo;
using Kr.Content.World.Buildings;
using Kr.Content.World.Finishing;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Sites;

/// <summary>The square before an office tower at noon. Its fountain and trees are there already; the street lies towards +z.</summary>
internal static class TowerSquare
{
    /// <summary>Metres from the ground to the gravel on the roof.</summary>
    private const double Roof = 42.1, Storey = 3.5;

    public static void Build(Form f)
    {
        Lobby(f);
        Ring(f);
        // The gardens hang at 14 m and 28 m.
        foreach (int storey in new[] { 4, 8 }) f.At((0, storey * Storey, 0), () => HangingGarden(f));
        f.At((0, Roof, 0), () => Terrace(f));
        f.At((14.6, 0.06, -16), () => Gatherings.Cafe(f, 4, 4, Mustard), yaw: -90);
        f.At((-18, 0.06, 20.4), () => Gatherings.Cafe(f, 2, 4, ShopBlue)).At((8, 0.06, 20.4), () => Gatherings.Cafe(f, 7, 2, ShopRed));
        // The array takes its type from an entry to which all others convert. The first one is
        // written with decimal points so that x, z and yaw are double; with whole numbers there,
        // no common type would be found.
        foreach (var (x, z, yaw, who) in new[] { (-5.0, 15.0, 60.0, 5), (-4, 15.4, -110, 2), (5.6, 13, 200, 8), (3, 21, 180, 4),
            (-9, 18, 90, 9), (11, 15, -80, 6) })
            f.At((x, 0.06, z), () => Figures.Talk(f, who), yaw: yaw);
        foreach (var (x, z, yaw, who) in new[] { (-13.0, 14.0, 95.0, 3), (9.4, 17.6, -88, 0), (1, 23, 180, 11) }) f.At((x, 0.06, z), () =>
            Figures.Walk(f, who), yaw: yaw);
        for (int i = 0; i < 4; i++)
            f.At((i % 2 * 26 - 13, 0.06, i / 2 * 4.4 + 12.4), () =>
            {
                f.Use(Granite).SolidBlock((-2, 0, -0.9), (2, 0.5, 0.9)).At((-1.8, 0.42, 0), () => Gardening.Border(f, 3.6, 1.3, i + 3));
            });
        foreach (double x in new[] { -8, 8 })
            foreach (double z in new[] { 12.2, 22.8 }) f.At((x, 0.06, z), () => Lights.Lantern(f));
        foreach (var (x, paint) in new[] { (19.0, ShopRed), (19.8, CraneBlue), (20.6, OstrinYellow), (21.4, QuistGreen) }) f.At((x, 0.06,
            22.8), () => LittleThings.Bicycle(f, paint), yaw: 86);
    }

    /// <summary>A hall of glass two storeys high, under a roof that reaches far over the square.</summary>
    private static void Lobby(Form f)
    {
        const double Half = 8, Front = 12.2, Wall = 9.4, High = 7, Pane = 2;
        f.Solid((-Half, 0, Wall), (Half, High, Front));
        // Eight panes of 2 m, each with a post at its left edge. The numbers given to the rooms
        // are 12 to 26 in steps of two here, and 7 and 9 for the sides below, so no two are alike.
        for (double x = -Half; x < Half; x += Pane)
            f.At((0, 0.06, Front), () => f.Use(PaneClear).Room(x + 0.06, 0.2, x + Pane - 0.06, High, 0, RoomKind.Hall, (int)x + 20, Lit)
                .Use(FrameSilver).Block((x - 0.06, 0, -0.05), (x + 0.06, High, 0.12)));
        foreach (int side in new[] { -1, 1 })
            f.At((side * Half, 0.06, (Wall + Front) / 2), () => f.Use(PaneClear)
                .Room((Wall - Front) / 2, 0.2, (Front - Wall) / 2, High, 0, RoomKind.Hall, side + 8, Lit), yaw: side * 90);
        // The roof reaches 3.2 m beyond the glass. The gold band starts at its front edge and
        // stands 4 cm proud of it.
        f.Use(FrameWhite).Box((-10.4, High, Wall), (10.4, High + 0.35, 15.4), 0.04).Use(SignGold)
            .Box((-10.4, High + 0.12, 15.4), (10.4, High + 0.22, 15.44), 0);
        f.Use(Moss).Block((-9.9, High + 0.3, Wall), (9.9, High + 0.42, 14.9));
        // The seed is negative on the left half. A remainder in C# keeps that sign, so a
        // comparison with 0 works there, but one with 1 would not.
        for (double x = -9.2; x < 9.6; x += 1.15) f.At((x, High + 0.3, 14.3), () =>
            Plants.Undergrowth.Bush(f, (int)(x * 7), 1.2, 0.8, f.Coarse ? 5 : 26, (int)(x * 7) % 3 == 0 ? BlossomGold : LeafOak));
        foreach (double x in new[] { -9.8, 9.8 }) f.Use(FrameSilver).SolidBlock((x - 0.12, 0, 14.6), (x + 0.12, High, 14.84));
        // Steps of 4 are exact in a double, so the last lamp at x = 8 is drawn. Each light sits
        // 0.15 below its bulb's lower face.
        for (double x = -8; x <= 8; x += 4)
            f.Use(Bulb).Cylinder((x, High - 0.05, 13.8), (x, High, 13.8), 0.22, 12, 0).Light((x, High - 0.2, 13.8));
    }

    /// <summary>A balcony all round the tower, from which creepers and blossoms hang.</summary>
    private static void HangingGarden(Form f) => f.Around(Form.Oblong(22.8, 19), (length, side) =>
    {
        const double Deep = 1.5;
        // The box runs on by Deep at both ends, so the balconies of neighbouring sides overlap and
        // close the corners.
        f.Use(Larch).Box((-Deep, -0.2, 0), (length + Deep, 0.4, Deep), 0.03).Use(GardenSoil)
            .Block((-Deep + 0.1, 0.35, 0.1), (length + Deep - 0.1, 0.42, Deep - 0.1));
        for (double x = -Deep + 0.4; x < length + Deep; x += f.Coarse ? 2 : 1)
        {
            // One number varies the height, the fall and the leaves, and gives the same plants
            // each time. On side 1 at x = 1.9 it is 9 + 31 = 40: the upper bush gets 1.1 + 0, and
            // the creeper hangs at -0.9 - 0.3. Coarse forms get half as many bushes, which are
            // larger and have fewer leaves.
            int seed = (int)(x * 5) + side * 31;
            f.At((x, 0.35, Deep * 0.6), () => Plants.Undergrowth.Bush(f, seed, f.Coarse ? 2.2 : 1.5, 1.1 + seed % 4 * 0.2,
                f.Coarse ? 5 : 30,
                seed % 3 == 0 ? LeafLime : LeafOak));
            f.At((x, -0.9 - seed % 3 * 0.3, Deep), () => Plants.Undergrowth.Bush(f, seed + 1, f.Coarse ? 1.9 : 1.1, 1.6, f.Coarse ? 4 : 24,
                seed % 4 == 0 ? BlossomRose : LeafLime));
            f.At((x + 0.5, -0.25, Deep + 0.05), () => Plants.Undergrowth.Bush(f, seed + 2, f.Coarse ? 1.9 : 1.3, 0.9, f.Coarse ? 4 : 22,
                seed % 3 == 1 ? BlossomPale : LeafOak));
        }
    });

    /// <summary>Windows of this group are lit all evening.</summary>
    private const int Lit = 29;

    /// <summary>A red ring that stands on its edge: people meet "in the ring".</summary>
    private static void Ring(Form f) => f.At((16, 0.06, 15), () =>
    {
        const double Radius = 2.7, Thick = 0.34;
        // A circle of radius Thick, as distance along the axis and distance from it. The axis
        // starts at z = -Thick, hence the added Thick, which centres the ring on z = 0. Points 0
        // and 12 coincide and close it.
        Flat[] round = [.. Enumerable.Range(0, 13).Select(static i =>
            (Flat)(Thick - Thick * Math.Cos(i * Math.Tau / 12), Radius + Thick * Math.Sin(i * Math.Tau / 12)))];
        // The axis lies at 3.24 and the ring reaches 3.04 from it, so its lowest point is at 0.2,
        // sunk 0.1 into the granite and not just touching it.
        f.Use(Granite).SolidBlock((-1.6, 0, -0.8), (1.6, 0.3, 0.8)).Use(new Finish(0xB8281E, SurfaceKind.Sign, 0.16))
            .Lathe((0, Radius + Thick + 0.2, -Thick), (0, Radius + Thick + 0.2, Thick), f.Coarse ? 16 : 48, round);
        f.At((0, 0.3, 0), () => Figures.Child(f, 2), yaw: 10);
    }, yaw: 15);

    /// <summary>
    /// The head of the lifts is a stage for the tower's crown and a band, with steps to sit on. Nothing grows before it. The origin is on
    /// the deck.
    /// </summary>
    private static void CrownStage(Form f)
    {
        // Back is the stage's rear edge here and hides the field Back, which is a time in seconds.
        // Code in this method that needs the time has to write TowerSquare.Back.
        const double Left = -7.6, Right = 6.2, Back = -4.9, Front = 2.9, High = 1.34;
        f.Use(Larch).SolidBlock((Left, 0, Back), (Right, High, Front));
        // Both steps start at Front, so the lower one runs on under the upper. Their heights split
        // 1.34 into nearly equal thirds, and a strip of light sits just below each edge.
        foreach (var (front, high) in new[] { (Front + 0.65, 0.9), (Front + 1.3, 0.45) })
            f.Use(Larch.Lighter(high > 0.5 ? 10 : 20)).SolidBlock((Left, 0, Front), (Right, high, front))
                .Use(Bulb).Block((Left, high - 0.1, front), (Right, high - 0.07, front + 0.01));
        f.At((0, High, 0), () => Dais(f));
        f.At((-4.8, High, 0.5), () => StreetLife.Band(f, hasHat: false), yaw: 26);
        foreach (var (x, z, yaw, who) in new[] { (3.6, 1.0, 60.0, 9), (5.1, -0.9, -35, 14) })
            f.At((x, High, z), () => Figures.Dance(f, who, who + 3), yaw: yaw);
        f.At((2.5, High, 2.3), () => Figures.CheeringChild(f, 0), yaw: -30);
        foreach (var (x, z, who) in new[] { (-3.4, -0.6, 19), (2.2, 1.4, 22), (3.3, 2.1, 13) })
            f.At((x, High, z), () => Surprises.Reacts(f, Hooked + who * 0.01, calm => Figures.Stand(calm, who),
                robbed =>
                {
                    if (who == 22) Figures.Marvel(robbed, who);
                    else Figures.Cheer(robbed, who);
                }));
        // They sit on the upper step, whose height is the 0.9 passed along. The remainder turns
        // them by -16, 0 or 16 degrees; the candles below stand on the same step in the gaps
        // between them.
        foreach (var (x, who) in new[] { (-3.2, 12), (-1.6, 3), (-0.9, 8), (0.9, 10), (1.6, 16), (3.6, 25), (4.3, 6) })
            f.At((x, 0, Front + 0.3), () => Figures.Sit(f, who, 0.9), yaw: who % 3 * 16 - 16);
        f.At((0.05, 0, Front + 0.5), () => Figures.SittingChild(f, 5, 0.9));
        foreach (double x in new[] { -4.2, -2.4, 2.6, 5.2 }) f.At((x, 0.9, Front + 0.35), () => Lights.Candle(f));
        f.At((0, High, 0), () => f.Around([(Right, Front), (Right, Back), (Left, Back), (Left, Front)], (length, side) =>
        {
            const int Before = 3;
            // Sides are numbered in the order of the corners, so side 3 runs from (Left, Front) to
            // (Right, Front). The return skips only this side; if the corners are reordered,
            // Before has to follow.
            if (side == Before) return;
            for (double x = 0.3; x < length; x += f.Coarse ? 1.8 : 0.75)
            {
                int seed = (int)(x * 7) + side * 17;
                f.At((x, -0.25, 0.1), () => Plants.Undergrowth.Bush(f, seed, f.Coarse ? 2 : 1.15, 0.8, f.Coarse ? 5 : 30, LeafOak));
                f.At((x + 0.3, -0.1, 0.2), () => Plants.Undergrowth.Bush(f, seed + 1, f.Coarse ? 1.8 : 1, 0.6, f.Coarse ? 4 : 20,
                    seed % 3 == 0 ? BlossomGold : seed % 3 == 1 ? BlossomRose : FlowerWhite));
                f.At((x, -1.3, 0.2), () => Plants.Undergrowth.Bush(f, seed + 3, f.Coarse ? 2 : 1.2, 1.4, f.Coarse ? 4 : 26, LeafLime));
            }
        }));
        BandLamps(f, Front);
    }

    /// <summary>Seconds of the film after which a balloon's anchor has caught the crown, and somebody has brought it back.</summary>
    private const double Hooked = 5.6, Back = 90;

    /// <summary>A balloon comes too low, and takes the crown along, with whoever holds on to it.</summary>
    public static void Crown(Form f)
    {
        const double Rope = 1.8, HighOfCrown = 3.5, Size = 0.5;
        // BalloonAt gives the place of the crown, not of the basket, which is why the balloon is
        // drawn 5.3 m higher within the moving form.
        f.Moving(Motions.During(0, Back, static seconds => (Form.V(BalloonAt(seconds)), Quaternion.Identity)), balloon =>
        {
            balloon.At((0, HighOfCrown + Rope, 0), () => HotAir.Balloon(balloon), scale: Size);
            balloon.At((0, 0, 0), () => Anchor(balloon, HighOfCrown, HighOfCrown + Rope), yaw: -16);
        });
        f.Moving(Crowned, static crown =>
        {
            crown.Put(Goods.Crown, (0, 0, 0));
            crown.Use(Khaki);
            // The four ropes run at 45, 135, 225 and 315 degrees and appear 0.2 s before the pull.
            // They and the two people are drawn inside the crown's form, so they move and swing
            // with it.
            foreach (int i in new[] { 0, 1, 2, 3 })
            {
                (double sin, double cos) = Math.SinCos((i + 0.5) * Math.PI / 2);
                crown.Moving(Motions.Between(Hooked - 0.2, Back), rope =>
                    rope.Use(Khaki).Beam((0, HighOfCrown - 0.5, 0), (1.4 * cos, 1.2, 1.4 * sin), 0.05));
            }
            foreach (var (x, z, who) in new[] { (-0.9, 1.2, 3), (0.9, 1.0, 6) })
                crown.Moving(Motions.Between(Hooked + 0.5, Back), hangs =>
                    hangs.At((x, -1.75, z), () => Figures.Fly(hangs, who), yaw: x * 30), Figures.RunningStride);
        });
    }

    /// <summary>It hangs before the crown, where one sees what it has caught.</summary>
    private static void Anchor(Form f, double high, double basket)
    {
        const double Before = 1.95, Shank = 1.9, Half = 0.85;
        // With high = 3.5 the foot comes to 1.6, and the tips of the curved arms rise 0.75 above
        // it.
        double foot = high - Shank;
        f.Use(Khaki).Beam((0, basket, 0), (0, high, Before), 0.07).Use(FrameDark).Beam((0, high, Before), (0, foot, Before), 0.13)
            .Beam((-0.5, high - 0.3, Before), (0.5, high - 0.3, Before), 0.1)
            .Tube(0.09, 0.2, (-Half, foot + 0.75, Before), (-0.7 * Half, foot + 0.2, Before), (0, foot, Before),
                (0.7 * Half, foot + 0.2, Before), (Half, foot + 0.75, Before));
    }

    /// <summary>From where it catches the crown: it comes in from behind, and leaves upwards.</summary>
    private static Point BalloonAt(double seconds)
    {
        // Before Hooked only left counts, after it only gone, and at Hooked both are 0, so the
        // path passes exactly through the origin. At 0 s the balloon is at about (16.2, 5.6,
        // -22.4). The rise starts without speed and tends to 0.85 a second: after 4 s risen is
        // 2.43.
        double left = Math.Max(0, Hooked - seconds), gone = Math.Max(0, seconds - Hooked), risen = 0.85 * gone * gone / (gone + 1.6);
        return (2.9 * left - 0.4 * risen, 0.18 * left * left + 0.95 * risen, -4 * left + 0.5 * risen);
    }

    private static (Vector3 Place, Quaternion Turn)? Crowned(double seconds)
    {
        // Outside the flight the crown rests at its origin: before the hook, and again once
        // somebody has brought it back.
        if (seconds is < Hooked or > Back) return (Vector3.Zero, Quaternion.Identity);
        double gone = seconds - Hooked;
        // Min lets the swing grow from nothing over the first second, so the crown doesn't jerk
        // when caught. It then sways by up to 11 degrees, once in about 2.9 s.
        return (Form.V(BalloonAt(seconds)), Engine.Turn.About(Vector3.UnitZ, (float)(11 * Math.Min(1, gone) * Math.Sin(2.2 * gone))));
    }

    /// <summary>A round step hides the frame on which the crown was lifted. Lamps in it shine up.</summary>
    private static void Dais(Form f)
    {
        const double Radius = 2.4, High = 0.15;
        f.Use(Limestone).Cylinder((0, 0, 0), (0, High, 0), Radius, 48, 0.01).Use(Bulb)
            .Cylinder((0, 0.05, 0), (0, 0.08, 0), Radius + 0.01, 48, 0);
        // Shown for just as long as the crown is away. It lies 8 mm above the step, or the step's
        // top would cover it.
        f.Moving(Motions.Between(Hooked, Back), static hole =>
            hole.Use(Charcoal).Cylinder((0, High, 0), (0, High + 0.008, 0), 1.35, 11, 0)); // where it was fixed
        foreach (double turn in new[] { -30, 30 })
            f.At((0, High, 0), () => f.Cylinder((0, 0, Radius - 0.3), (0, 0.01, Radius - 0.3), 0.1, 12, 0)
                .Light((0, 0.05, Radius - 0.3), (0, 1.6, Radius - 1.1)), yaw: turn);
    }

    /// <summary>No line hangs before the crown.</summary>
    private static void BandLamps(Form f, double front)
    {
        const double High = 4.7;
        // The three posts form a triangle whose lines stay at x = -2.4 or less. The dais has a
        // radius of 2.4 round x = 0, so none of them crosses it.
        Point before = (-7.4, High, front - 0.2), behind = (-9.2, High, -4.7), crown = (-2.4, High, -4.7);
        foreach (Point post in new[] { before, behind, crown }) f.At((post.X, 0, post.Z), () => Lights.Post(f, High));
        foreach (var (from, to) in new[] { (before, behind), (behind, crown), (before, crown) }) Lights.Festoon(f, from, to, 0.4);
    }

    /// <summary>Green hangs over the parapet on all sides.</summary>
    private static void Edge(Form f) => f.Around(Form.Oblong(22.8, 19), (length, side) =>
    {
        for (double x = 0.2; x < length; x += f.Coarse ? 2 : 0.8)
        {
            // fall is 0 to 3 and sets both how low a creeper hangs and how long it is. On side 1
            // at x = 0.2 the seed is 1 + 23 = 24, so fall is 0 and the leaves are lime. Only where
            // fall is 0 or 1 does a blossom follow; for seed 24 it is white.
            int seed = (int)(x * 9) + side * 23, fall = seed % 4;
            f.At((x, -0.35 - fall * 0.25, 0.12), () => Plants.Undergrowth.Bush(f, seed, f.Coarse ? 2.2 : 1.2, 1.5 + fall * 0.25,
                f.Coarse ? 5 : 26, seed % 3 == 0 ? LeafLime : LeafOak));
            if (fall > 1) continue;
            f.At((x + 0.3, 0.1, 0.25), () => Plants.Undergrowth.Bush(f, seed + 1, f.Coarse ? 1.9 : 0.95, 0.8, f.Coarse ? 3 : 16,
                seed % 5 < 3 ? BlossomRose : FlowerWhite));
        }
    });

    private static readonly Finish rug = new(0x8E3B32, SurfaceKind.Cloth);

    /// <summary>Lunch over the roofs. The deck hides the machines; the house of the lifts stands in its middle.</summary>
    private static void Terrace(Form f)
    {
        const double Deck = 1.42, High = 4.2;
        f.Use(Larch).Block((-11, 0, -9.1), (11, Deck, 9.1)).Use(Lawn).Block((7, Deck, -8.6), (10.4, Deck + 0.06, 2.8));
        // The green starts 0.45 below the deck, outside the railing, and hangs down from there.
        f.At((0, Deck - 0.45, 0), () => Edge(f));
        f.At((0, Deck, 0), () =>
        {
            CrownStage(f);
            f.At((-10, 0.05, 7.9), () => Gardening.Border(f, 20, 1.1, 5))
                .At((9.8, 0.05, 3), () => Gardening.Border(f, 11, 1.1, 8), yaw: 90);
            foreach (var (x, z, who) in new[] { (-8.4, 5.9, 13), (-5.2, 6.2, 10), (6, 6.2, 5) })
            {
                // The linen ring is 0.024 high and the rug 0.02, so the ring shows as a border on
                // it.
                f.Use(rug).Cylinder((x, 0, z), (x, 0.02, z), 1.35, 28, 0).Use(Linen).Lathe((x, 0, z), (x, 1, z), 28, (0, 1.2),
                    (0.024, 1.2), (0.024, 1.12), (0, 1.12));
                f.At((x, 0.02, z), () => Gatherings.Cafe(f, who, 1, ShopRed)); // no sunshade hides the crown
            }
            f.At((8.4, 0.06, -5.4), () => Gatherings.Cafe(f, 6, 1, Mustard));
            // The cast cuts towards zero, so the planters get 5, 8 and 11.
            foreach (double z in new[] { -4.6, -1.6, 2.6 }) f.At((-10.3, 0, z), () => Furniture.Planter(f, (int)z + 9), yaw: 90);
            foreach (var (x, z, high) in new[] { (9.0, 6.2, 3.6), (-9.8, -7.6, 3.6), (-3.6, -7.6, 5), (9, -7.4, 3.6) })
                Gardening.Tree(f, (x, 0, z), high, Plants.Habit.Fruit);
            // The railing's oblong has the size of the deck, 22 by 18.2; change both together.
            f.Use(FrameSilver).Around(Form.Oblong(22, 18.2), (length, _) => Industry.Railing(f, length));
            const double Front = 8.4; // no line hangs before the crown
            foreach (double x in new[] { 0, 10.4 }) f.At((x, 0, Front), () => Lights.Post(f, High));
            Lights.Festoon(f, (0, High, Front), (10.4, High, Front), 0.5);
        });
    }
}
