/*
 * Builds a dock road along x with its middle at the origin: kerb, pavement and verge are mirrored
 * in z, while canteen, anchor and boatyard stand at negative z. Build is the way in and hands one
 * Form to the private methods, which draw in whatever frame their caller has set with At. The
 * catch is laid out in the road's coordinates, not the canteen's, so its pot, guests and flight
 * fit the canteen by numbers alone. Times are seconds of the film: the lorry halts at 7.6, and the
 * fish lands at 7.8.
 */
using Kr.Content.World.Buildings;
using Kr.Content.World.Finishing;
using Kr.Content.World.Plants;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Sites;

/// <summary>The dock road by morning: trees and bollards along fresh asphalt, and dockers on their way to the first ship.</summary>
internal static class DockRoad
{
    /// <summary>
    /// Distances in z from the middle of the road. Walk is a line on the pavement by which people
    /// and buildings are placed, not its edge: the clinker ends at Walk + 0.9, which is 6.3.
    /// </summary>
    private const double Kerb = 4.2, Walk = 5.4;

    /// <summary>Seconds of the film after which the first lorry stops for its soup.</summary>
    private const double Breakfast = 7.6;

    /// <summary>
    /// The length is that of the whole road, half of it on either side of the origin. People and
    /// buildings have fixed places that do not shrink with it: the bench at x = 28 needs a length
    /// well above 56.
    /// </summary>
    public static void Build(Form f, double length)
    {
        double half = length / 2;
        foreach (int side in new[] { -1, 1 })
        {
            // The kerbstone reaches from 4.2 to 4.45 and the clinker from there to 6.3, where
            // Verge begins with the same sum. With side = -1 the two corners come in reverse order
            // along z.
            f.Use(Sandstone).Block((-half, -0.1, side * Kerb), (half, 0.09, side * (Kerb + 0.25))).Use(Clinker)
                .Block((-half, -0.1, side * (Kerb + 0.25)), (half, 0.1, side * (Walk + 0.9)));
            Verge(f, side, half);
            // Bollards every 6.2, the first 3 from the end. Coarse is part of the condition, so a
            // coarse form gets none.
            for (double x = -half + 3; x < half && !f.Coarse; x += 6.2)
            {
                if (side < 0 && x is > -12 and < 0) continue; // nothing stands before the anchor
                // The white band is 0.005 wider than the post, or the two surfaces would coincide.
                f.Use(OstrinBlack).Cylinder((x, 0, side * (Kerb + 0.5)), (x, 0.85, side * (Kerb + 0.5)), 0.07, 8, 0.01).Use(FrameWhite)
                    .Cylinder((x, 0.66, side * (Kerb + 0.5)), (x, 0.74, side * (Kerb + 0.5)), 0.075, 8, 0);
            }
        }
        // Canteen lays its floor from -9 to 14.4 in its own frame; with 6.6 added that is -2.4 to
        // 21.2, the gap Paved leaves in the grass. Move one and the other must follow, as must the
        // numbers in CatchOfTheDay.
        f.At((6.6, 0.2, -Walk - 4.2), () => Canteen(f));
        f.At((-5.2, 0.14, -Walk - 3.6), () => Anchor(f), yaw: -32, scale: 1.2);
        f.At((-2.2, 0.21, -Walk - 2.5), () => Figures.Point(f, 5), yaw: -110)
            .At((-1.8, 0.21, -Walk - 3.3), () => Figures.Child(f, 4), yaw: -85);
        f.At((17.6, 0.1, -Walk - 0.3), () => Figures.Walk(f, 13), yaw: 84).At((16.7, 0.1, -Walk - 0.1), () => Figures.Walk(f, 3), yaw: 92)
            .At((12.6, 0.1, -Walk - 0.2), () => Figures.Walk(f, 10), yaw: -88)
            .At((13.4, 0.1, -Walk - 0.1), () => LittleThings.Dog(f, WoodPale), yaw: -90);
        Lamps(f);
        // It covers 36.5 metres in 7.6 seconds and halts at x = 9.5, before the canteen, whose
        // containers reach from 0.55 to 12.65.
        f.Moving(Motions.Going(0, Breakfast, Motions.Halting((46, 0.05, -1.9), (9.5, 0.05, -1.9))), static lorry =>
            ShowPieces.Build(lorry, KrMachine.MachineID.Ostrin_T66_FlatbedTruck, isDriven: true)); // the first, for the first ship
        Boatyard(f);
        CatchOfTheDay(f);
        foreach (double x in new[] { -22, 28 }) f.At((x, 0.12, -Walk - 0.6), () => Gatherings.OnBench(f, (int)x));
        // Four people 1.5 apart, alternately 0.5 further from the kerb, each turned 3 degrees more
        // than the one before, so that they do not march in file.
        for (int i = 0; i < 4; i++) f.At((i * 1.5 + 12, 0.08, Walk + 0.2 + i % 2 * 0.5), () => Figures.Walk(f, i * 3 + 2), yaw: 88 + i * 3);
        f.At((-20, 0.08, Walk + 0.4), () => Figures.Walk(f, 7), yaw: -90)
            .At((-10, 0.08, Walk + 0.5), () => LittleThings.Bicycle(f, ShopRed), yaw: 6);
    }

    /// <summary>High water: out of the gully, over the pavement and into the largest pot of the canteen.</summary>
    private static void CatchOfTheDay(Form f)
    {
        // The fish leaves at 6.5 and lands at 7.8. What follows is counted from Leaps + Flight:
        // the guests react 0.15 later, and the second fish flies 0.35 later.
        const double Leaps = 6.5, Flight = 1.3, Size = 2.3;
        // The pot's point is the surface of its soup: Pot draws that at 0.345, which at scale 2.7
        // and from a height of 0.22 comes to 1.15. Change the scale and this height must change
        // too.
        Point gully = (3.2, 0.18, -6.1), pot = (3, 1.15, -9);
        Func<double, Point> way = Motions.Over(gully, (3.2, 1.6, -6.5), (3.2, 2.6, -7), (3.15, 3, -7.7), (3.05, 2.5, -8.5), pot);
        f.At((pot.X, 0.22, pot.Z), () => Pot(f, ShopRed, isHot: false), scale: 2.7).Solid((2.3, 0, -9.7), (3.7, 1.1, -8.3));
        // Leap has the fish until it lands, then the next statement shows it stuck in the pot.
        // Both need the same moment, size and paint, or the change from one to the other shows.
        Surprises.Leap(f, Leaps, Flight, way, Size, back: TrevaBlue);
        f.Moving(Motions.Between(Leaps + Flight, 60), stuck => stuck.At((pot.X, pot.Y + 0.65, pot.Z), () => // its tail waves
            stuck.Moving(Motions.Swinging(Vector3.UnitX, 14, 0.5), tail => tail.At((0, 0, 0), () => Surprises.Carp(tail, TrevaBlue),
                yaw: -32, pitch: -78, scale: Size))));
        // Both states get the same number, so it is the same person before and after. The guest at
        // (4.3, -8.5) is also where the second fish is thrown to: 2.05 is 1.82 above the floor at
        // 0.23, about the top of a head.
        foreach (var (x, z, yaw, who) in new[] { (4.3, -8.5, -60.0, 12), (1.6, -8.9, 70, 20) })
            f.At((x, 0.23, z), () => Surprises.Reacts(f, Leaps + Flight + 0.15, eats => Figures.Stand(eats, who),
                wet => Soaked(wet, who)), yaw: yaw);
        Surprises.Splash(f, Leaps, gully, 1.2);
        // The last number is how far the soup has to fall: from 1.15 down to the canteen's floor
        // at 0.23.
        Surprises.Overflow(f, Leaps + Flight, pot, 0.5, pot.Y - 0.23);
        // There was another one in the pot.
        Surprises.Throw(f, Leaps + Flight + 0.35, (pot.X, pot.Y, pot.Z), (4.3, 2.05, -8.5), 0.9, static hat =>
            hat.Moving(Motions.Swinging(Vector3.UnitY, 16, 0.35), static flaps =>
                flaps.At((0, 0, 0), () => Surprises.Carp(flaps, TrevaBlue), yaw: -42, scale: 0.8)));
        f.Use(GullyIron).Block((gully.X - 0.3, 0, gully.Z - 0.2), (gully.X + 0.3, gully.Y, gully.Z + 0.2));
    }

    /// <summary>Somebody stood too near to the pot: he drips, in a puddle of his own.</summary>
    private static void Soaked(Form f, int who)
    {
        // Drawn in the guest's own frame with the floor at zero; the puddle lies 0.012 above it so
        // that the two do not coincide.
        Figures.Startle(f, who);
        Surprises.Drips(f, 1.45);
        f.Use(PondWater).Ripple((0, 0.012, 0), 0.5, 0.8);
    }

    /// <summary>Masts on both sides, but none before the canteen and the anchor, which have lamps of their own.</summary>
    private static void Lamps(Form f)
    {
        // Just beyond the pavement, which ends at 6.3. The masts on the far side are turned by 180
        // degrees to face the road as well.
        const double Aside = 6.6, Height = 8;
        foreach (double x in new[] { -24, 24 }) f.At((x, 0, -Aside), () => Furniture.Mast(f, Height));
        foreach (double x in new[] { -12, 12 }) f.At((x, 0, Aside), () => Furniture.Mast(f, Height), yaw: 180);
    }

    /// <summary>Where the yards begin: a hedge with trees, and boats that are painted in the sun.</summary>
    private static void Boatyard(Form f)
    {
        const double Back = -12;
        // Twelve bushes, from -16.4 to -3.2, in a row behind the boats and the anchor.
        for (double x = -16.4; x < -2.6; x += 1.2) Grounds.Bush(f, (x, 0.1, Back), 1.7, LeafOak);
        foreach (double x in new[] { -15, -9.4, -3.6 }) Gardening.Tree(f, (x, 0.1, Back + 0.3), 6.2, Habit.Birch);
        foreach (var (x, paint, turn) in new[] { (-9.9, CraneBlue, 8), (-17.4, ShopRed, -12) })
            f.At((x, 0.7, -Walk - 4), () =>
            {
                LittleThings.RowingBoat(f, paint);
                // Two trestles under the hull, each a crossbar with two splayed legs. The legs end
                // 0.6 below the boat's origin, at 0.1, which is under the level of the turf, so
                // that they do not hover.
                foreach (double foot in new[] { -1.1, 1 })
                    f.Use(WoodPale).Beam((foot, -0.12, -0.7), (foot, -0.12, 0.7), 0.1).Beam((foot, -0.12, -0.55), (foot, -0.6, -0.75), 0.07)
                        .Beam((foot, -0.12, 0.55), (foot, -0.6, 0.75), 0.07);
            }, yaw: turn);
        f.At((-10.4, 0.21, -Walk - 5.4), () => Figures.Work(f, 9), yaw: 6);
    }

    /// <summary>Grass and flowers between the pavement and the yards, and trees in beds of their own.</summary>
    private static void Verge(Form f, int side, double half)
    {
        const double Deep = 3.6, Turf = 0.21; // the yards lie a little higher than the road
        // The same sum as the outer edge of the pavement in Build; if they differ, a gap opens or
        // the two overlap.
        double near = Walk + 0.9, middle = near + Deep / 2;
        // On the canteen's side the grass comes in two pieces with Paved left open between them,
        // which takes a half greater than 21.2; otherwise the second piece would run backwards.
        // The edging stands 0.04 above the turf.
        foreach (var (from, to) in side < 0 ? new[] { (-half, Paved.From), (Paved.To, half) } : [(-half, half)])
            f.Use(Sandstone).Block((from, -0.1, side * near), (to, Turf + 0.04, side * (near + 0.12))).Use(Lawn)
                .Block((from, -0.1, side * (near + 0.12)), (to, Turf, side * (near + Deep)));
        // Fills the gap at 0.16, between the pavement at 0.1 and the canteen's floor at 0.23,
        // which covers the part further back.
        if (side < 0) f.Use(Clinker).Block((Paved.From, -0.1, -near), (Paved.To, 0.16, -near - Deep));
        for (double x = -half + 4; x < half; x += 9.3)
        {
            // This leaves out trees and flowers, not the grass, which still lies between -17 and
            // Paved.
            bool isYard = side < 0 && x is > -17 and < 25; // the canteen and the anchor stand there
            if (isYard) continue;
            f.At((x, Turf, side * middle), () => Gardening.Ring(f, 1, (int)x));
            Gardening.Tree(f, (x, Turf, side * middle), 6.4, Habit.StreetLime);
            f.At((x + 2, Turf, side * (middle + 0.4)), () => Gardening.Border(f, 5, 1.1, (int)x + side), yaw: 0);
        }
    }

    /// <summary>Where the canteen's guests stand, from the pavement to its counter.</summary>
    private static readonly (double From, double To) Paved = (-2.4, 21.2);

    /// <summary>Two containers that go nowhere any more: soup below, and tables on the roof with a view of the ships.</summary>
    private static void Canteen(Form f)
    {
        // Half and Deep are half measures about the middle of the containers, so the whole is 12.1
        // long and 2.44 deep.
        const double Half = 6.05, Deep = 1.22, High = 2.6;
        f.Use(Clinker).Block((-9, -0.2, -3.4), (14.4, 0.03, 2.6));
        // A second frame around the middle of the containers. Guests are placed outside it, in the
        // canteen's frame, where the front wall is at z = -0.18.
        f.At((0, 0, -1.4), () =>
        {
            // Closed ends, a back wall, a parapet and a roof slab, which leave an opening 7.8 wide
            // between 0.95 and 2.44.
            f.Use(CladOrange).SolidBlock((-Half, 0, -Deep), (-3.9, High, Deep)).SolidBlock((3.9, 0, -Deep), (Half, High, Deep))
                .SolidBlock((-Half, 0, -Deep), (Half, High, -Deep + 0.1)).SolidBlock((-3.9, 0, Deep - 0.1), (3.9, 0.95, Deep))
                .SolidBlock((-Half, High - 0.16, -Deep), (Half, High, Deep));
            // The lining ends at -Deep + 0.16 and the board's top is at 1.03: KitchenWall and
            // Counter are set on exactly these two faces below.
            f.Use(kitchen).Block((-3.9, 0, -Deep + 0.1), (3.9, High - 0.16, -Deep + 0.16)).Use(Larch)
                .Box((-4, 0.95, Deep - 0.5), (4, 1.03, Deep + 0.3), 0.01);
            f.Use(ShopBlue.On(SurfaceKind.Cloth)).Front(-1.4, 4, 0, (Deep, 2.5), (Deep + 1.5, 2.15), (Deep + 1.5, 2.19), (Deep, 2.54));
            foreach (double x in new[] { -2.6, 0, 2.6 }) f.At((x, High - 0.18, 0.2), () => Lights.Hanging(f, 0.12));
            f.At((-2.45, 0, 0.2), () => Figures.Work(f, 1)).At((1.4, 0, 0.1), () => Figures.Stand(f, 10));
            f.At((0, 0, Deep), () => Painting(f));
            // Their middle is x = -4.95, shared with the word below them and the bowl in Painting.
            foreach (double x in new[] { -5.5, -4.4 }) f.At((x, High - 0.12, Deep), () => Lights.OnWall(f));
            f.Use(SignWhite).Words("SOUP", (-4.95, 2.12, Deep + 0.03), 0.5, 1.8).Words("06.09", (4.95, 1.5, Deep + 0.03), 0.5, 1.8);
            f.At((0, 1.03, Deep - 0.12), () => Counter(f)).At((0, 0, -Deep + 0.16), () => KitchenWall(f));
            f.At((0, High, 0), () => RoofTerrace(f, Half, Deep));
        });
        f.At((-1.6, 0, 1.2), () => Figures.Labourer(f, 0), yaw: 180).At((-0.3, 0, 1.4), () => Figures.Labourer(f, 3), yaw: 172)
            .At((1.4, 0, 1.3), () => Figures.Talk(f, 8), yaw: 190);
        f.At((8.6, 0, -1.2), () => LittleThings.PicnicTable(f), yaw: 90).At((12, 0, -0.6), () => LittleThings.PicnicTable(f), yaw: 90);
        // Sitters are 0.7 to either side of the middle of their table and turned towards it; move
        // a table and they must go along.
        f.At((7.9, 0, -1.5), () => Figures.Sit(f, 4), yaw: 90).At((9.3, 0, -0.9), () => Figures.Sit(f, 6), yaw: -90)
            .At((11.3, 0, -0.4), () => Figures.Sit(f, 9), yaw: 90);
        f.At((-5.9, 0, 1.2), () => LittleThings.PicnicTable(f)).At((-6.3, 0, 0.48), () => Figures.Sit(f, 11))
            .At((-5.5, 0, 1.92), () => Figures.Sit(f, 7), yaw: 180).At((2.3, 0, 1.5), () => Figures.Stand(f, 3), yaw: 200)
            .At((6.4, 0, 0.5), () => Figures.Talk(f, 12), yaw: 60)
            .At((4.7, 0, 1.5), () => Boards.Chalked(f, "FISH", "PEA", "FISH", "AND PEA"), yaw: -8);
        // The festoon on the next line hangs between these two posts and repeats their x and z.
        foreach (double x in new[] { 6.8, 14 }) f.At((x, 0, 1.6), () => Lights.Post(f));
        Lights.Festoon(f, (6.8, 3.3, 1.6), (14, 3.3, 1.6), 0.5);
    }

    /// <summary>What swims below the counter ends in the bowl at the end of the wall.</summary>
    private static void Painting(Form f)
    {
        // From the left end of the containers to the right end of the parapet. Layer is the step
        // by which each coat of paint stands before the last, so that they do not flicker into one
        // another.
        const double Left = -6.05, Right = 3.9, Layer = 0.012;
        const int Waves = 60;
        Finish sea = new(0x2C6C84, SurfaceKind.Even), shallow = new(0x5FA3AE, SurfaceKind.Even), bowl = new(0xE8E4DA, SurfaceKind.Even);
        // The paler water lies behind and higher, and shows above the sea. Its crests reach 0.86,
        // which must stay below the parapet's top at 0.95.
        Wave(shallow, 0.78, 0.9, Layer);
        Wave(sea, 0.6, 1.2, 2 * Layer);
        // Thirteen fish take these in turn. Their height follows i * 5 % 3, which gives 0, 2, 1,
        // so neighbours swim at 0.24, 0.48 and 0.36, and each colour keeps to one height. Sizes go
        // round in fours, from 0.8 to 1.16.
        Finish[] scales = [new(0xE0A030, SurfaceKind.Even), new(0xC8452E, SurfaceKind.Even), bowl];
        for (int i = 0; i < 13; i++)
            f.At((Left + 0.55 + i * 0.74, 0.24 + i * 5 % 3 * 0.12, 3 * Layer), () => Fish(f.Use(scales[i % 3])), scale: 0.8 + i % 4 * 0.12);
        f.At((-4.95, 1.08, Layer), () =>
        {
            f.Use(bowl).Face(0, false, Contour.Arc(0, 0.42, 0.62, 180, 360, 20)).Use(sea).Sheet(-0.6, 0.3, 0.6, 0.36, Layer);
            f.At((0.05, 0.52, 2 * Layer), () => Fish(f.Use(scales[0])), pitch: 62, scale: 0.7); // it looks out
            // Two strokes each, up to the right and back to the left, make a bent wisp above the
            // bowl.
            foreach (double x in new[] { -0.34, 0.4 })
                f.Use(bowl).Stripe((x, 0.48), (x + 0.06, 0.57), 0.045, 0).Stripe((x + 0.06, 0.57), (x, 0.66), 0.045, 0);
        });

        void Wave(Finish water, double level, double often, double z)
        {
            // One point more than there are steps, so that both ends are included. The outline
            // runs along the bottom from left to right, so the crests are added in reverse;
            // otherwise it would cross itself.
            Flat[] crests = [.. Enumerable.Range(0, Waves + 1).Select(i =>
            {
                // Without the cast the division would be one of whole numbers, and zero for all
                // points but the last.
                double x = double.Lerp(Left, Right, (double)i / Waves);
                return new Flat(x, level + 0.08 * Math.Sin(x * 4 * often));
            })];
            f.Use(water).Face(z, false, [(Left, 0.02), (Right, 0.02), .. crests.Reverse()]);
        }
    }

    /// <summary>As one paints it in one go, half a metre long.</summary>
    private static void Fish(Form f) => f
        .Face(0, false, (0.3, 0), (0.16, 0.11), (-0.06, 0.12), (-0.22, 0.02), (-0.22, -0.02), (-0.06, -0.12), (0.16, -0.11))
        .Face(0, false, (-0.18, 0), (-0.36, 0.13), (-0.32, 0), (-0.36, -0.13))
        .Use(OstrinBlack).Sheet(0.15, 0.01, 0.19, 0.05, 0.006);

    private static readonly Finish kitchen = new(0xB98748, SurfaceKind.Sign, 0.26);

    /// <summary>Pots, a kettle that steams, bread, and bowls for the whole dock.</summary>
    private static void Counter(Form f)
    {
        foreach (var (x, pot) in new[] { (-3.3, ShopRed), (-0.32, MarnockBlue), (0.42, Chrome), (2.9, ShopRed) })
            f.At((x, 0, -0.12), () => Pot(f, pot));
        f.At((-1.25, 0, 0), () => LittleThings.Kettle(f, CraneBlue)); // its steam rises beside the menu
        // Bowls 0.08 high are stacked 0.045 apart and so sit in one another. The loaves beside
        // them, 0.14 apart, go from darker to lighter. A coarse form gets neither.
        for (int i = 0; i < (f.Coarse ? 0 : 6); i++)
            f.Use(i % 2 == 0 ? FrameWhite : Mustard).Cone((1.1, i * 0.045, -0.05), (1.1, i * 0.045 + 0.08, -0.05), 0.07, 0.13, 12, 0)
                .Use(Straw.Lighter(i * 5 - 20)).Box((i * 0.14 + 1.5, 0, -0.2), (i * 0.14 + 1.61, 0.1, 0.16), 0.04);
        foreach (double x in new[] { -2.3, 2.3, 3.5 }) // somebody's bowl
            f.Use(FrameWhite).Cone((x, 0, 0.2), (x, 0.08, 0.2), 0.07, 0.13, 12, 0).Use(PipeOrange)
                .Cylinder((x, 0.06, 0.2), (x, 0.075, 0.2), 0.11, 12, 0);
    }

    /// <summary>With a ladle in it, and steam over it.</summary>
    private static void Pot(Form f, Finish paint, bool isHot = true)
    {
        if (isHot) f.At((0, 0.12, 0), () => Surprises.Steam(f, 0.6));
        // The soup is a disc 0.005 above the top of the closed cylinder and a little narrower, so
        // the rest of the top looks like a rim.
        f.Use(paint).Cylinder((0, 0, 0), (0, 0.34, 0), 0.25, 18, 0.02)
            .Tube(0.018, 0.03, (-0.25, 0.24, 0), (-0.33, 0.26, 0), (-0.25, 0.29, 0))
            .Tube(0.018, 0.03, (0.25, 0.24, 0), (0.33, 0.26, 0), (0.25, 0.29, 0)).Use(PipeOrange.Lighter(-20))
            .Cylinder((0, 0.3, 0), (0, 0.345, 0), 0.225, 18, 0).Use(Chrome).Beam((0.05, 0.3, 0), (0.2, 0.66, -0.05), 0.02);
    }

    /// <summary>What there is today, and what it is made of.</summary>
    private static void KitchenWall(Form f)
    {
        f.Use(Charcoal.On(SurfaceKind.Plastic)).Box((-0.95, 1.18, 0), (0.95, 2.02, 0.03), 0.01).Use(FrameWhite)
            .Words("FISH", (0, 1.86, 0.035), 0.19, 1.7).Words("PEA", (0, 1.6, 0.035), 0.19, 1.7)
            .Words("FISH AND PEA", (0, 1.34, 0.035), 0.19, 1.7);
        Finish[] tins = [ShopRed, Mustard, CraneBlue, QuistGreen, Linen];
        foreach (int side in new[] { -1, 1 })
            foreach (double y in new[] { 1.5, 2.0 })
            {
                f.Use(Larch).Box((side * 2.5 - 1.3, y, 0), (side * 2.5 + 1.3, y + 0.04, 0.3), 0);
                // Nine tins 0.28 apart are centred on the shelf, from -1.12 to 1.12. The height
                // enters the choice of colour as 3 or 4, so the upper shelf is one colour ahead of
                // the lower.
                for (int i = 0; i < (f.Coarse ? 0 : 9); i++)
                    f.Use(Lights.Through(tins[(i + (int)(y * 2)) % tins.Length]))
                        .Cylinder((side * 2.5 + i * 0.28 - 1.12, y + 0.04, 0.15),
                            (side * 2.5 + i * 0.28 - 1.12, y + 0.26 + i % 3 * 0.05, 0.15), 0.1, 10, 0.01);
            }
    }

    private static void RoofTerrace(Form f, double half, double deep)
    {
        // Half and deep are half measures, while Oblong gets the full ones. The railing stands on
        // the boards, at 0.06.
        f.Use(Larch).Block((-half, 0, -deep), (half, 0.06, deep)).Use(FrameWhite)
            .Around(Form.Oblong(2 * half, 2 * deep), (length, _) => Industry.Railing(f, length), 0.06);
        foreach (var (x, who) in new[] { (-4.0, 2), (-0.4, 5), (3.4, 7) })
            f.At((x, 0.06, 0), () =>
            {
                Furniture.Table(f, who == 5 ? ShopOchre : ShopBlue);
                // The outer turn swings the seat 20 degrees around the table, the inner one sets
                // it 0.74 away and faces it to the middle.
                f.At((0, 0, 0), () => f.At((0, 0, 0.74), () => Figures.Sit(f, who), yaw: 180), yaw: 20);
            });
        // Each is 0.26 further out and lower and overlaps the last by 0.04. The tenth has its top
        // at -2.49, which is 0.11 above the canteen's origin.
        for (int i = 0; i < 10; i++) // steps at the end
            f.Use(Galvanised).Box((half + 0.1 + i * 0.26, -0.2 - i * 0.26, -0.5), (half + 0.4 + i * 0.26, -0.15 - i * 0.26, 0.5), 0);
    }

    /// <summary>It came up when the road was dug: three metres high, and nobody's.</summary>
    private static void Anchor(Form f)
    {
        const double Plinth = 0.95;
        f.Use(Granite).SolidBlock((-1.5, -0.1, -0.8), (1.5, Plinth, 0.8)).Use(SignGold).Words("NOBODY'S", (0, 0.58, 0.81), 0.46, 2.7);
        // The arms reach down to about 0.46 in Iron, so lowered like this they end near 0.91, a
        // little inside the plinth, and the anchor does not float.
        f.At((0, Plinth - 0.5, 0), () => Iron(f));
        f.At((1.9, 0, 1.3), () => Lights.Low(f))
            .At((-1.9, 0, 1.3), () => Lights.Low(f)).At((0, 0.05, 1.9), () => Lights.Flood(f, away: 1.9));
    }

    private static void Iron(Form f)
    {
        // The ring's last point repeats its first to close it, and lies just above the end of the
        // shank.
        f.Use(Rust).Limb(10, ((0, 0.62, 0), 0.2), ((0, 3.1, 0), 0.13)).Beam((-0.95, 2.75, 0), (0.95, 2.75, 0), 0.13)
            .Tube(0.05, 0.1, (0, 3.15, 0), (0.2, 3.35, 0), (0, 3.55, 0), (-0.2, 3.35, 0), (0, 3.15, 0));
        // The arms start within the foot of the shank and taper from 0.2 to 0.05; a flat fluke is
        // set across each tip.
        foreach (int side in new[] { -1, 1 })
            f.Limb(10, ((0, 0.66, 0), 0.2), ((side * 0.6, 0.8, 0), 0.17), ((side * 1.1, 1.2, 0), 0.13), ((side * 1.3, 1.75, 0), 0.05))
                .Side(-0.16, 0.16, 0, (side * 0.85, 1.3), (side * 1.42, 1.15), (side * 1.36, 1.85));
    }
}
