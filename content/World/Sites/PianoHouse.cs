using Kr.Content.Cargo;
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
            f.Use(WoodWhite);
            foreach (double x in new[] { 0.9 - w, 0.4 })
                foreach (double z in new[] { 0.9 - d, d - 1.4 }) f.Block((x - 0.07, 0, z - 0.07), (x + 0.07, 2.4, z + 0.07));
            foreach (double z in new[] { 0.9 - d, d - 1.4 }) f.Beam((0.5 - w, 2.4, z), (0.8, 2.4, z), 0.1, 0.16);
            for (double x = 0.7 - w; x < 0.8; x += 0.55) f.Beam((x, 2.54, 0.5 - d), (x, 2.54, d - 1), 0.07, 0.12);
            for (int i = 0; i < 9; i++)
                f.At((0.9 - w + i % 3 * 1.8, 2.35, 1.2 - d + i / 3 * 2), () =>
                {
                    Plants.Undergrowth.Bush(f, i, 1.7, 0.6, f.Coarse ? 6 : 40, LeafOak);
                    if (!f.Coarse) Plants.Undergrowth.Bush(f, i + 9, 1.8, 0.65, 18, BlossomPale);
                });
            f.At((-w / 2, 0, -0.4), () => LittleThings.PicnicTable(f), yaw: 90).At((-w / 2 + 0.72, 0, 0), () => Figures.Sit(f, 3), yaw: -90)
                .At((-w / 2 - 0.72, 0, -0.6), () => Figures.Sit(f, 9), yaw: 90).At((-w / 2, 2.4, -0.4), () => Lights.Hanging(f, 0.3));
            foreach (double x in new[] { -1.2, 1.2 }) f.At((x, 0, d - 0.9), () => Furniture.Planter(f, (int)(x * 5) + 9));
            f.At((w - 1.2, 0, 1.2 - d), () => Furniture.Planter(f, 8)).At((2.9, 0, 0.4), () => Concert(f));
            Evening(f, w - 0.3, d - 0.3);
        });
    }

    /// <summary>Strings of lamps from the arbour to thin posts at the corners, over the heads of those who listen.</summary>
    private static void Evening(Form f, double right, double front)
    {
        const double High = 2.9, Arbour = 0.4;
        foreach (int side in new[] { -1, 1 })
        {
            f.Use(FrameDark).Beam((right, 0, side * front), (right, High, side * front), 0.03);
            Lights.Festoon(f, (Arbour, 2.5, side * (front - 0.6)), (right, High, side * front), 0.3);
            Lights.Festoon(f, (Arbour, 2.5, side * (front - 0.6)), (right, High, -side * front), 0.5);
        }
        Lights.Festoon(f, (right, High, -front), (right, High, front), 0.35);
    }

    /// <summary>There is another piano up here, for warm evenings. Half the street listens.</summary>
    private static void Concert(Form f)
    {
        f.Use(Oxblood.On(SurfaceKind.Cloth)).Block((-2.1, 0, -1.2), (1.2, 0.02, 1.1)).Use(Mustard)
            .Block((-1.95, 0, -1.05), (1.05, 0.024, -0.97)).Block((-1.95, 0, 0.87), (1.05, 0.024, 0.95));
        Treasures.OpenPiano(f);
        f.Use(CarBlack).Box((-1.66, 0, -0.28), (-1.34, 0.47, 0.28), 0.01);
        f.At((-1.5, 0, 0), () => Figures.PlayPiano(f, 16), yaw: 90).At((1.5, 0, 0.5), () => Figures.Talk(f, 12), yaw: -60)
            .At((-1.9, 0, 1.5), () => Figures.Stand(f, 20), yaw: 70).At((-1.2, 0, 1.6), () => Figures.Stand(f, 7), yaw: -60)
            .At((1.3, 0, 1.7), () => Figures.CheeringChild(f, 4), yaw: 15);
        f.At((-1.4, 0, -0.9), () => StandardLamp(f)).At((1.5, 0, -0.9), () => StandardLamp(f));
        f.At((-0.5, 0, -1.7), () => Figures.Stand(f, 11), yaw: 10).At((0.5, 0, -1.8), () => Figures.Talk(f, 18), yaw: -5)
            .At((-2.8, 0, 0.7), () => Figures.Dance(f, 15, 5), yaw: 40).At((0.2, 0, 1.9), () => Figures.Child(f, 2), yaw: 185);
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
