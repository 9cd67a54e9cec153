using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World;

/// <summary>What lies flat on the ground of yards, so that wheels roll over it. The street is towards +z.</summary>
internal static class YardMarks
{
    /// <summary>Metres over the asphalt, as other paint.</summary>
    private const double Above = 0.014;

    /// <summary>An arrow of 4 m that points away from the street.</summary>
    public static void Arrow(Form f)
    {
        const double Neck = -0.5, Shaft = 0.09, Head = 0.42;
        f.Use(RoadMarking).Floor(-Shaft, Neck, Shaft, 2, Above)
            .Pane((-Head, Above, Neck), (Head, Above, Neck), (0, Above, -2), (-Head, Above, Neck));
    }

    /// <summary>Read by whoever comes in from the street: drawn out, as he sees it from far away.</summary>
    public static void Word(Form f, string word)
    {
        const float DrawnOut = 3, Height = 0.55f, Middle = -0.55f;
        const float Foot = Middle + DrawnOut * Height / 2;
        f.Use(RoadMarking).Within(new(1, 0, 0, 0, 0, 0, -DrawnOut, 0, 0, 1, 0, 0, 0, (float)Above, Foot, 1),
            () => f.Letters(word, Height, slant: 0, centred: true, SignFace.Road));
    }

    /// <summary>Somebody on foot, 1.7 m tall, where a way is theirs.</summary>
    public static void Walker(Form f)
    {
        f.Use(RoadMarking).Cylinder((0, Above - 0.004, -0.75), (0, Above, -0.75), 0.15, 10, 0);
        void Part(params Flat[] outline) => f.Top(Above - 0.004, Above, 0, outline);
        Part((-0.15, -0.54), (0.15, -0.54), (0.13, 0.1), (-0.13, 0.1));
        Part((-0.13, 0.12), (0.02, 0.12), (-0.22, 0.85), (-0.38, 0.85));
        Part((0, 0.12), (0.13, 0.12), (0.38, 0.8), (0.24, 0.85));
        Part((0.17, -0.5), (0.42, -0.08), (0.34, -0.02), (0.15, -0.3));
        Part((-0.17, -0.5), (-0.15, -0.3), (-0.34, 0.02), (-0.42, -0.04));
    }

    /// <summary>An iron grating in a frame of concrete, below which the rain goes.</summary>
    public static void Gully(Form f)
    {
        const double Half = 0.3, Frame = 0.1;
        f.Use(WetConcrete).Floor(-Half - Frame, -Half - Frame, Half + Frame, Half + Frame, Above - 0.006).Use(Rubber)
            .Floor(-Half, -Half, Half, Half, Above - 0.002).Use(GullyIron);
        for (double x = -Half; x < Half && !f.Coarse; x += 0.075) f.Floor(x, -Half, x + 0.04, Half, Above + 0.002);
        f.Floor(-Half, -0.03, Half, 0.03, Above + 0.004);
    }

    /// <summary>Two plates of steel over a trench, with the marks of those who laid them.</summary>
    public static void Plates(Form f)
    {
        const double Thick = 0.022;
        foreach (var (x, turn) in new[] { (-0.78, 1.5), (0.78, -2) })
            f.At((x, 0, 0), () =>
            {
                f.Use(WornSteel.On(Engine.SurfaceKind.Plastic)).Block((-0.75, 0, -1.25), (0.75, Thick, 1.25)).Use(BrennarYellow);
                foreach (double z in new[] { -1.2, 1.12 }) f.Floor(-0.7, z, 0.7, z + 0.08, Thick + 0.002);
                f.Use(Rubber);
                foreach (double z in new[] { -0.9, 0.9 }) f.Floor(-0.05, z - 0.05, 0.05, z + 0.05, Thick + 0.002);
            }, yaw: turn);
    }

    /// <summary>Bars of rubber behind the wheels of whoever parks in one of five stands. They are too low to be felt.</summary>
    public static void WheelStops(Form f)
    {
        const double Apart = 0.95, Half = 0.5, Piece = 0.25, High = 0.09;
        for (int stand = -2; stand <= 2; stand++)
            foreach (int side in new[] { -1, 1 })
                for (int i = 0; i < 4; i++)
                {
                    double x = stand * Parcel.StandWidth + side * Apart - Half + i * Piece;
                    f.Use(i % 2 == 0 ? BrennarYellow.On(Engine.SurfaceKind.Plastic) : Rubber)
                        .Front(x, x + Piece, 0, (-0.08, 0), (0.08, 0), (0.04, High), (-0.04, High));
                }
    }

    /// <summary>A hose that somebody has let lie, 5 m from end to end.</summary>
    public static void Hose(Form f)
    {
        const double Thick = 0.025;
        f.Use(PipeOrange)
            .Tube(Thick, 0.35, (-2.6, Thick, 0.2), (-1.5, Thick, -0.7), (-0.9, Thick, 0.9), (0.1, Thick, 0.8), (0.3, Thick, -0.6),
                (1.2, Thick, -0.5), (1.4, Thick, 0.5), (2.4, Thick, 0.1))
            .Use(BareSteel).Cylinder((2.4, Thick, 0.1), (2.62, Thick, 0.02), 0.035, 8, 0);
    }

    /// <summary>A box of 7 by 4 m that is kept free.</summary>
    public static void KeepFree(Form f)
    {
        const double Wide = 3.5, Deep = 2, Line = 0.12, Apart = 1;
        f.Use(BrennarYellow.On(Engine.SurfaceKind.Marking));
        foreach (double z in new[] { -Deep, Deep - Line }) f.Floor(-Wide, z, Wide, z + Line, Above);
        foreach (double x in new[] { -Wide, Wide - Line }) f.Floor(x, Line - Deep, x + Line, Deep - Line, Above);
        double lean = 2 * (Deep - Line);
        for (double x = Line - Wide; x + lean + Line < Wide; x += Apart)
            f.Pane((x, Above, Deep - Line), (x + Line, Above, Deep - Line), (x + Line + lean, Above, Line - Deep),
                (x + lean, Above, Line - Deep));
    }

    /// <summary>
    /// Sand or gravel that fell off a lorry and was driven flat, or oil that dripped from one. Towards its rim more and more of the ground
    /// is seen.
    /// </summary>
    /// <param name="ground">What it lies on.</param>
    public static void Spilt(Form f, int seed, Finish stuff, Finish ground, double radius = 0.75)
    {
        const int Spokes = 28;
        const double Over = 0.004;   // the paint
        double turn = new Dice(seed).Between(0, 6);
        (double Out, double Bare)[] rings = [(0, 0.45), (0.3, 0.5), (0.65, 0.75), (1, 1)];
        for (int ring = 0; ring + 1 < rings.Length; ring++)
            for (int i = 0; i < Spokes; i++)
                f.Quad(Spot(ring, i), Spot(ring, i + 1), Spot(ring + 1, i + 1), Spot(ring + 1, i));

        int Spot(int ring, int spoke)
        {
            double round = Math.Tau * spoke / Spokes;
            var (sin, cos) = Math.SinCos(round);
            double bays = 1 + 0.22 * Math.Sin(3 * round + turn) + 0.12 * Math.Sin(7 * round + 2 * turn);
            double away = radius * rings[ring].Out * bays;
            f.Use(stuff.Towards(ground, rings[ring].Bare));
            return f.Add(new((float)(2 * away * cos), (float)(Above + Over), (float)(away * sin)), Vector3.UnitY);
        }
    }
}
