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

    /// <summary>Read by who comes in from the street: drawn out, as he sees it from far away.</summary>
    public static void Slow(Form f)
    {
        const float DrawnOut = 2;
        f.Use(RoadMarking).Within(new(1, 0, 0, 0, 0, 0, -DrawnOut, 0, 0, 1, 0, 0, 0, (float)Above, 0, 1),
            () => f.Letters("SLOW", 0.55, slant: 0, weight: 0.9, centred: true));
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

    /// <summary>Sand or gravel that fell off a lorry and was driven flat. Towards its rim more and more of the ground is seen.</summary>
    /// <param name="ground">What it lies on.</param>
    public static void Spilt(Form f, int seed, Finish stuff, Finish ground)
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
            double away = 0.75 * rings[ring].Out * bays;
            f.Use(stuff.Towards(ground, rings[ring].Bare));
            return f.Add(new((float)(2 * away * cos), (float)(Above + Over), (float)(away * sin)), Vector3.UnitY);
        }
    }
}
