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
        Street(f, house.Width / 2);
        f.At((0, house.Height, 0), () => Roof(f, house.Width / 2, house.Depth / 2));
    }

    /// <summary>They dance on the keys until they see what comes. Two know what to do, and hold out a blanket.</summary>
    private static void Street(Form f, double wall)
    {
        const double Sees = RollsOff + 1;
        foreach (var (x, z, yaw, who) in new[] { (-1.5, 7.4, 20.0, 5), (-3.9, 6.3, -20, 6) })
            f.At((x, 0.08, z), () => Surprises.Reacts(f, Sees, calm => calm.At((0, 0, 0), () => Figures.CheeringChild(calm, who), yaw: yaw),
                points => points.At((0, 0, 0), () => Figures.StartledChild(points, who), yaw: 130)));
        f.At((-3.2, 0.08, 7.8), () => Surprises.Reacts(f, Sees + 0.2, calm => Figures.Cheer(calm, 14),
            points => points.At((0, 0, 0), () => Figures.Point(points, 14), yaw: 120)));
        f.At((wall + 1.2, 0, PianoFront), () => f.Moving(Motions.Between(Tips - 0.4, Saved), blanket =>
        {
            const double Half = 0.9, High = 0.8;
            foreach (int side in new[] { -1, 1 })
                blanket.At((0, 0, side * (Half + 0.42)), () => Figures.Pull(blanket, side + 10), yaw: side > 0 ? 180 : 0);
            blanket.Use(ShopRed.On(SurfaceKind.Cloth)).Block((-0.8, High, -Half), (0.8, High + 0.03, Half)).Use(FrameWhite)
                .Block((-0.8, High, -0.2), (0.8, High + 0.035, 0.2));
        }));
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
        const int Front = 0, Right = 1; // of the four sides
        f.Use(Larch).Block((0.2 - w, 0, 0.2 - d), (w - 0.2, Deck, d - 0.2));
        f.At((0, Deck, 0), () =>
        {
            f.Around(Form.Oblong(2 * w - 0.3, 2 * d - 0.3), (length, side) =>
            {
                double stays = side == Right ? 0 : side == Front ? length / 2 : length; // the rest gives way round the piano
                if (stays > 0) Railing(f, stays);
                if (stays < length)
                    f.At((stays, 0, 0), () => f.Moving(Motions.Hanging(Tips - 0.15, Saved, Vector3.UnitX, 130),
                        rail => Railing(rail, length - stays)));
            });
            Arbour(f, 0.7 - w, 0.7 - d);
            f.At((ArbourRight, ArbourHigh, ArbourFront), () => Lights.Hanging(f, 0.2));
            f.At((-w / 2, 0, -0.4), () => LittleThings.PicnicTable(f), yaw: 90).At((-w / 2 + 0.72, 0, 0), () => Figures.Sit(f, 3), yaw: -90)
                .At((-w / 2 - 0.72, 0, -0.6), () => Figures.Sit(f, 9), yaw: 90).At((-w / 2, 2.4, -0.4), () => Lights.Hanging(f, 0.3));
            foreach (double x in new[] { 0.8 - w, 2 - w }) f.At((x, 0, d - 0.7), () => Furniture.Planter(f, (int)(x * 5) + 29), scale: 0.7);
            f.At((-2.6, 0, 2.6), () => Figures.Dance(f, 21, 2), yaw: 60);
            f.At((w - 0.8, 0, 0.8 - d), () => Furniture.Planter(f, 8), scale: 0.7);
            Concert(f, w);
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
        Lights.Festoon(f, (0, Rail, front + 0.1), (-right, Rail, front + 0.1), 0.06);
        foreach (var (x, to) in new[] { (0.4, 1.6), (3.6, 2.9) }) // from the railing onto faces and keys
            f.Light((x, Rail - 0.1, front), (to, 1, 0.4));
        f.Light((ArbourRight, ArbourHigh - 0.4, ArbourFront), (1.5, 0.9, 0.4));
    }

    /// <summary>Seconds of the film after which the piano rolls off, tips over the edge, and is back where it belongs.</summary>
    private const double RollsOff = 5.8, Tips = 7.5, Saved = 60;

    /// <summary>Metres from the roof's edge to whoever has both hands on the end of the piano that hangs over it.</summary>
    private const double HandsBehindEdge = 1.4;

    /// <summary>Where the second piano stands on the roof.</summary>
    private const double PianoAt = 2.6, PianoFront = 1.5;

    /// <summary>There is another piano up here, for warm evenings. Half the street listens, and then holds it.</summary>
    /// <param name="edge">Metres to the right at which the roof ends.</param>
    private static void Concert(Form f, double edge)
    {
        f.Use(Oxblood.On(SurfaceKind.Cloth)).Block((0.3, 0, 0.4), (3.7, 0.02, 2.6)).Use(Mustard)
            .Block((0.45, 0, 0.55), (3.55, 0.024, 0.63)).Block((0.45, 0, 2.37), (3.55, 0.024, 2.45));
        f.At((0, 0, PianoFront), () => GoesOverTheEdge(f, edge));
        Chain(f, edge - HandsBehindEdge);
        f.At((1.2, 0, 0.2), () => StandardLamp(f)).At((3.4, 0, 0.2), () => StandardLamp(f));
        f.At((4.2, 0, -0.6), () => Surprises.Reacts(f, RollsOff + 0.5, calm => Figures.Talk(calm, 12),
            shocked => Figures.Startle(shocked, 12)), yaw: -5);
        f.At((2.6, 0, -1.2), () => Surprises.Reacts(f, RollsOff + 0.8, calm => Figures.Stand(calm, 18),
            shocked => Figures.Startle(shocked, 18)), yaw: 20);
    }

    /// <summary>
    /// Nobody has locked its castors: it rolls to the edge, tips until it lies on its belly, and goes on rocking over the street.
    /// </summary>
    private static void GoesOverTheEdge(Form f, double edge)
    {
        const double Belly = 0.62, Lies = 0.2, Steep = 20, Rocks = 7, Calmer = 2.2, Haste = 5.5;
        f.At((PianoAt, Belly, 0), () => f.Moving(seconds =>
        {
            if (seconds < RollsOff || seconds >= Saved) return (Vector3.Zero, Quaternion.Identity);
            double rolled = Math.Min(1, (seconds - RollsOff) / (Tips - RollsOff)), gone = Math.Max(0, seconds - Tips);
            double fallen = 1 - Math.Exp(-Calmer * gone) * Math.Cos(Haste * gone);
            double steep = Steep * fallen + Rocks * Math.Min(1, gone) * Math.Sin(3.4 * gone);
            return (new((float)((edge - PianoAt) * rolled * rolled), (float)((Lies - Belly) * Math.Min(1, fallen)), 0),
                Turn.About(Vector3.UnitZ, (float)-steep));
        }, piano => piano.At((0, -Belly, 0), () => Treasures.OpenPiano(piano))));
    }

    /// <summary>Whoever played goes on for a moment without it. Then he holds its end, and everybody holds somebody.</summary>
    private static void Chain(Form f, double first)
    {
        const double Apart = 0.62, Notices = Tips - 0.5, Tugs = 5, Tug = 1.85, Ahead = 1.74; // they sway in step with it
        double stool = PianoAt - 1.5;
        f.At((stool, 0, PianoFront), () => f.Use(CarBlack).Box((-0.16, 0, -0.28), (0.16, 0.47, 0.28), 0.01));
        Comes(0, 0, (stool, 0, PianoFront), plays => plays.At((0, 0, 0), () => Figures.PlayPiano(plays, 16), yaw: 90),
            runs => Figures.HurryOn(runs, 16), holds => Figures.Pull(holds, 16));
        Comes(1, 0.25, (0.3, 0, 2.9), calm => calm.At((0, 0, 0), () => Figures.Stand(calm, 20), yaw: 120),
            runs => Figures.HurryOn(runs, 20), holds => Figures.Pull(holds, 20));
        Comes(2, 0.4, (-0.7, 0, 2.4), calm => calm.At((0, 0, 0), () => Figures.Talk(calm, 7), yaw: 70),
            runs => Figures.HurryOn(runs, 7), holds => Figures.Pull(holds, 7));
        Comes(3, 0.6, (-1.6, 0, 2.9), calm => calm.At((0, 0, 0), () => Figures.CheeringChild(calm, 2), yaw: 60),
            runs => Figures.RunningChildOn(runs, 2), holds => Figures.PullingChild(holds, 2));

        void Comes(int place, double later, Point from, Action<Form> before, Action<Form> runs, Action<Form> there) =>
            Surprises.Hurries(f, (Notices + later, 0.6, Saved), (from, (first - place * Apart, 0, PianoFront)), 90,
                (before, runs, pulls => pulls.Moving(Motions.Swinging(Vector3.UnitX, Tugs, Tug, Ahead - place * 0.1), there)));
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
