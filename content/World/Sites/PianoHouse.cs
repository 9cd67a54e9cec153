using Kr.Content.World.Buildings;
using Kr.Content.World.Finishing;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Sites;

/// <summary>One can see that somebody plays the piano here: from the way to the door up to the roof.</summary>
internal static class PianoHouse
{
    /// <param name="house">Its middle is the origin.</param>
    public static void Build(Form f, Building house)
    {
        Keys(f, house.Depth / 2 + 1.7);
        f.At((-1.5, 0.08, 8.6), () => Figures.CheeringChild(f, 2), yaw: 20).At((-4.3, 0.08, 7.6), () => Figures.Cheer(f, 14), yaw: 40)
            .At((-3.5, 0.08, 8.3), () => Figures.Cheer(f, 18), yaw: 215).At((-3.9, 0.08, 6.1), () => Figures.CheeringChild(f, 6), yaw: -20)
            .At((-0.4, 0.08, 9.4), () => Figures.CheeringChild(f, 5), yaw: 170);
        f.At((0, house.Height, 0), () => Roof(f, house.Width / 2, house.Depth / 2));
    }

    /// <summary>
    /// From the door to the gate: white keys, and black ones where they belong. In the grass they are long enough for the whole street to
    /// dance on.
    /// </summary>
    private static void Keys(Form f, double from)
    {
        const double Gate = 12.3, Bed = 10.2, Key = 0.56, Right = 0.95, Narrow = -0.95, Wide = -5, Black = 0.62;
        int number = 0;
        for (double z = from; z + Key < Gate; z += Key)
        {
            double left = z + Key < Bed ? Wide : Narrow;
            f.Use(OstrinBlack).Block((left, -0.1, z), (Right, 0.058, z + Key)).Use(FrameWhite.On(SurfaceKind.Stone))
                .Block((left + 0.02, -0.1, z + 0.02), (Right - 0.02, 0.066, z + Key - 0.02));
            bool isBlackNext = number++ % 7 is not (2 or 6) && (left == Narrow || z + 2 * Key < Bed);
            if (isBlackNext)
                f.Use(OstrinBlack).Block((left + 0.02, 0, z + Key - 0.15), (double.Lerp(left, Right, Black), 0.085, z + Key + 0.15));
        }
    }

    /// <summary>A garden with an arbour, a concert, and an audience.</summary>
    private static void Roof(Form f, double w, double d)
    {
        const double Deck = 0.64;
        f.Use(Larch).Block((0.2 - w, 0, 0.2 - d), (w - 0.2, Deck, d - 0.2));
        f.At((0, Deck, 0), () =>
        {
            f.Around(Form.Oblong(2 * w - 0.3, 2 * d - 0.3), (length, _) => Railing(f, length));
            Arbour(f, 0.7 - w, 0.7 - d);
            f.At((ArbourRight, ArbourHigh, ArbourFront), () => Lights.Hanging(f, 0.2));
            f.At((-w / 2, 0, -0.4), () => LittleThings.PicnicTable(f), yaw: 90).At((-w / 2 + 0.72, 0, 0), () => Figures.Sit(f, 3), yaw: -90)
                .At((-w / 2 - 0.72, 0, -0.6), () => Figures.Sit(f, 9), yaw: 90).At((-w / 2, 2.4, -0.4), () => Lights.Hanging(f, 0.3));
            foreach (double x in new[] { 0.8 - w, 2 - w }) f.At((x, 0, d - 0.7), () => Furniture.Planter(f, (int)(x * 5) + 29), scale: 0.7);
            f.At((-1.1, 0, 2.3), () => Figures.Dance(f, 21, 2), yaw: 60);
            f.At((w - 0.8, 0, 0.8 - d), () => Furniture.Planter(f, 8), scale: 0.7).At((2.9, 0, 0.4), () => Concert(f));
            Evening(f, w - 0.3, d - 0.3);
        });
    }

    /// <summary>Where the arbour ends on the side of the piano, and towards the street.</summary>
    private const double ArbourRight = -0.5, ArbourFront = 0.9, ArbourHigh = 2.35;

    /// <summary>Iron rods no thicker than a finger, which roses have grown over. It hides nobody.</summary>
    private static void Arbour(Form f, double left, double back)
    {
        const double Post = 0.045, Rod = 0.022, Each = 0.5;
        f.Use(FrameDark);
        foreach (double x in new[] { left, ArbourRight })
        {
            foreach (double z in new[] { back, ArbourFront }) f.Beam((x, 0, z), (x, ArbourHigh, z), Post);
            f.Beam((x, ArbourHigh, back), (x, ArbourHigh, ArbourFront), Post);
        }
        foreach (double z in new[] { back, ArbourFront }) f.Beam((left, ArbourHigh, z), (ArbourRight, ArbourHigh, z), Post);
        for (double x = left + Each; x < ArbourRight; x += Each) f.Beam((x, ArbourHigh, back), (x, ArbourHigh, ArbourFront), Rod);
        for (int i = 0; i < 12; i++)
            f.At((double.Lerp(left, ArbourRight, i % 4 / 3.0), ArbourHigh - 0.2, double.Lerp(back, ArbourFront, i / 4 / 2.0)), () =>
            {
                Plants.Undergrowth.Bush(f, i, 1.5, 0.5, f.Coarse ? 6 : 44, LeafOak);
                if (!f.Coarse) Plants.Undergrowth.Bush(f, i + 9, 1.55, 0.55, 18, BlossomPale);
            });
    }

    /// <summary>
    /// Strings of lamps from the arbour to a thin post in the far corner, over the heads of those who listen, and along the railing.
    /// </summary>
    private static void Evening(Form f, double right, double front)
    {
        const double High = 3.1;
        f.Use(FrameDark).Beam((right, 0, -front), (right, High, -front), 0.03);
        foreach (double z in new[] { ArbourFront, -front + 0.4 })
            Lights.Festoon(f, (ArbourRight, ArbourHigh, z), (right, High, -front), 0.3);
        const double Rail = 1.06;
        foreach (double to in new[] { -right, 0 }) Lights.Festoon(f, (to + right, Rail, front + 0.1), (to, Rail, front + 0.1), 0.06);
        Lights.Festoon(f, (right + 0.1, Rail, front), (right + 0.1, Rail, -front), 0.06);
        foreach (var (x, to) in new[] { (0.4, 1.6), (3.6, 2.9) }) // from the railing onto faces and keys
            f.Light((x, Rail - 0.1, front), (to, 1, 0.4));
        f.Light((ArbourRight, ArbourHigh - 0.4, ArbourFront), (1.5, 0.9, 0.4));
    }

    /// <summary>There is another piano up here, for warm evenings. Half the street listens.</summary>
    private static void Concert(Form f)
    {
        f.Use(Oxblood.On(SurfaceKind.Cloth)).Block((-2.1, 0, -1.2), (1.2, 0.02, 1.1)).Use(Mustard)
            .Block((-1.95, 0, -1.05), (1.05, 0.024, -0.97)).Block((-1.95, 0, 0.87), (1.05, 0.024, 0.95));
        Gatherings.AtPiano(f, 16);
        Notes(f);
        f.At((1.5, 0, 0.5), () => Figures.Talk(f, 12), yaw: -60)
            .At((-1.9, 0, 1.5), () => Figures.Stand(f, 20), yaw: 70).At((-1.2, 0, 1.6), () => Figures.Stand(f, 7), yaw: -60)
            .At((1.05, 0, 1.3), () => Figures.CheeringChild(f, 4), yaw: 15);
        f.At((-1.4, 0, -0.9), () => StandardLamp(f)).At((1.5, 0, -0.9), () => StandardLamp(f));
        f.At((0.5, 0, -1.8), () => Figures.Talk(f, 18), yaw: -5)
            .At((-2.8, 0, 0.7), () => Figures.Dance(f, 15, 5), yaw: 40).At((-0.6, 0, 2), () => Figures.CheeringChild(f, 2), yaw: 150);
    }

    /// <summary>The wind takes them, page by page, and carries them into the evening.</summary>
    private static void Notes(Form f)
    {
        const int Pages = 24;
        const double Begins = 7.6, Apart = 0.05, Flight = 3, Half = 0.13, High = 0.18;
        var dice = new Dice(8);
        for (int i = 0; i < Pages; i++)
        {
            double leaves = Begins + i * Apart, turn = dice.Between(0, 360), lean = dice.Between(-60, 60);
            Func<double, Point> way = Motions.Over((-0.6, 1.1, 0.1),
                (dice.Between(-0.9, 0.3), 2.2 + dice.Between(0, 0.4), dice.Between(-0.2, 0.4)),
                (dice.Between(-1.6, 1), 2.9 + dice.Between(0, 0.7), dice.Between(-0.4, 1)),
                (dice.Between(-2.2, 1.8), 3.5 + dice.Between(0, 0.9), dice.Between(0, 1.8)),
                (dice.Between(-3, 3), 5, 3), (3, 9, 8));
            f.Moving(Motions.During(leaves, leaves + Flight, Motions.Sliding(leaves, leaves + Flight, way)), page =>
                page.At((0, 0, 0), () =>
            {
                page.Use(FrameWhite).Block((-Half, 0, -High), (Half, 0.006, High)).Use(CarBlack);
                for (int line = -3; line < 4; line++) page.Block((0.03 - Half, -0.002, line * 0.055),
                    (Half - 0.03, 0.008, line * 0.055 + 0.012));
            }, yaw: turn, pitch: lean));
        }
    }

    /// <summary>Out of the living room.</summary>
    private static void StandardLamp(Form f) => f.Use(SignGold.On(SurfaceKind.Steel) with { Glow = 0 })
        .Cylinder((0, 0, 0), (0, 0.03, 0), 0.17, 14, 0).Cylinder((0, 0.03, 0), (0, 1.6, 0), 0.018, 8, 0).Use(Lights.Through(Linen))
        .Cone((0, 1.5, 0), (0, 1.82, 0), 0.26, 0.15, 16, 0).Light((0, 1.6, 0.1));

    /// <summary>Five lines as in a score, so thin that they hide nobody.</summary>
    private static void Railing(Form f, double length)
    {
        const double Line = 0.17, Low = 0.3, Wire = 0.012, Post = 0.03;
        f.Use(FrameDark).Solid((0, 0, -0.05), (length, 1.1, 0.05));
        for (int i = 0; i < 5; i++) f.Beam((0, Low + i * Line, 0), (length, Low + i * Line, 0), Wire);
        for (double x = 0; x < length; x += 2.4) f.Beam((x, 0, 0), (x, Low + 4 * Line, 0), Post);
    }
}
