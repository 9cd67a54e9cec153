using Kr.Content.World.Buildings;
using Kr.Content.World.Finishing;
using Kr.Content.World.Plants;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Sites;

/// <summary>The evening on which the concert hall opens: guests on the avenue, boats on the lake, lamps in the trees.</summary>
internal static class LanternNight
{
    public static void Build(Form f)
    {
        Guests(f);
        for (int i = 0; i < 20; i++) // a ring of lights round the steps
        {
            (double sin, double cos) = Math.SinCos((i + 0.5) * Math.Tau / 20);
            if (!Lantern.IsLake(25 * sin, 25 * cos, 0.6)) f.At((25 * sin, 0.05, 25 * cos), () => Lights.Low(f));
        }
        Avenue(f);
        Lake(f);
        Lawn(f);
    }

    /// <summary>
    /// Seconds of the film after which the hall has been a lantern for so long that it rises, too, until it hangs over its steps, and after
    /// which it comes down again.
    /// </summary>
    private const double Lifts = 11.8, Hangs = 19, Sinks = 70, Lands = 85;

    /// <summary>The largest of all lanterns, with everybody who is in it.</summary>
    public static void Hall(Form f)
    {
        f.GivesWay(Rising, static hall =>
        {
            Lantern.Hall(hall);
            hall.Moving(Motions.Between(Lifts, Lands), Flame);
        });
    }

    private static (Vector3 Place, Quaternion Turn)? Rising(double seconds)
    {
        const double High = 11, Tilt = 2.6, Beat = 4.4; // metres, degrees and seconds
        double share = Motions.Eased(seconds, Lifts, Hangs) - Motions.Eased(seconds, Sinks, Lands);
        return (new(0, (float)(High * share), 0),
            Turn.About(Vector3.UnitX, (float)(Tilt * share * Math.Sin(Math.Tau * (seconds - Lifts) / Beat))));
    }

    /// <summary>What carries it: one sees it from below only.</summary>
    private static void Flame(Form f)
    {
        const double Floor = 0.9;
        f.Use(floating[1]).Cylinder((0, Floor - 0.1, 0), (0, Floor, 0), 12.6, 24, 0).Use(Bulb)
            .Cylinder((0, Floor - 0.3, 0), (0, Floor - 0.1, 0), 5, 24, 0);
    }

    private static void Guests(Form f)
    {
        for (int i = 0; i < 16; i++)
            f.At((i % 4 * 2.1 - 3.2 + i % 3 * 0.4, 0.06, 24 + i / 4 * 7.4 + i % 2), () =>
            {
                if (i % 3 == 0) Figures.Talk(f, i + 4);
                else Figures.Walk(f, i * 5 + 2);
            }, yaw: i % 3 == 0 ? i * 40 : 180);
        foreach (var (x, yaw) in new[] { (-17.0, 20.0), (12.2, -20) }) f.At((x, 0.05, 23), () =>
            Gatherings.Cafe(f, (int)x + 20, 3, Mustard), yaw: yaw);
        f.At((20.42, 0, 36.6), () => Figures.Sit(f, Figures.Hedda), yaw: 180); // on the bench behind the seedling
        // Where the player has set it down.
        f.At((8, 0.05, 24), () => Gatherings.AtPiano(f.Solid((-1.1, 0, -0.75), (1.1, 1, 0.75)), 16));
    }

    private static void Avenue(Form f)
    {
        const double First = 26;
        for (double z = First; z < 58; z += 7)
        {
            Lights.Festoon(f, (-9, 4.6, z), (9, 4.6, z), 0.9);
            foreach (double x in new[] { -7.2, 7.2 })
                if (x < 0 || z > First) // the piano stands in the place of the first bed on the right
                    f.At((x, 0, z + 1), () => Gardening.Border(f, 4.6, 1, (int)z), yaw: 90);
        }
        foreach (double x in new[] { -13, 13 }) f.At((x, 0, 59), () => Furniture.Flag(f, x < 0 ? ShopRed : Mustard, 9));
    }

    /// <summary>Some row about between lanterns, others land and go up to the hall.</summary>
    private static void Lake(Form f)
    {
        const double Deck = Lantern.JettyDeck;
        Lantern.TowardsLake(f, () =>
        {
            foreach (var (x, z, yaw, who, paint) in new[] { (-7.5, 39.0, 35.0, 2, ShopRed), (6.8, 42, 160, 9, CraneBlue),
                (3.4, 29, 92, 14, QuistGreen), (-4.4, 32.6, 240, 18, Mustard) })
                f.At((x, Lantern.LakeLevel, z), () => Boat(f, who, paint), yaw: yaw);
            f.At((-0.8, Deck, 29.8), () => Figures.Talk(f, 21), yaw: 60).At((0.5, Deck, 29.9), () => Figures.Talk(f, 5), yaw: -70)
                .At((-0.5, Deck, 25.8), () => Figures.Walk(f, 11), yaw: 180).At((0.4, Deck, 25.5), () => Figures.Walk(f, 17), yaw: 180);
            foreach (var (x, z, yaw, who) in new[] { (0.5, 18.4, 180.0, 6), (-2.6, 18.8, 30, 12), (-3.3, 19.2, 100, 4),
                (3, 19, -30, 15), (3.7, 18.5, -100, 20), (-1, 14.6, 10, 8) })
                f.At((x, 0.92, z), () => Figures.Stand(f, who), yaw: yaw);
        });
        Shore(f);
    }

    /// <summary>Two in a rowing boat with a lantern at its bow.</summary>
    private static void Boat(Form f, int who, Finish paint)
    {
        const double Seat = 0.31;
        LittleThings.RowingBoat(f, paint);
        f.At((-0.1, 0, 0), () => Figures.Row(f, who, Seat), yaw: -90).At((-1.3, 0, 0), () => Figures.Sit(f, who + 1, Seat), yaw: 90);
        f.Use(WoodPale).BothSides(() => f.Beam((-0.5, 0.64, 0.16), (-0.05, 0.05, 1.95), 0.04)
            .Beam((-0.12, 0.12, 1.7), (0.02, -0.04, 2.2), 0.03, 0.14));
        f.Use(WoodDark).Tube(0.02, 0.1, (1.8, 0.4, 0), (1.85, 1.5, 0), (2.15, 1.5, 0)).At((2.12, 1.5, 0), () => Lights.Paper(f, who));
    }

    private static void Shore(Form f) => f.At((Lantern.LakeMiddle.X, Lantern.LakeLevel, Lantern.LakeMiddle.Y), () =>
    {
        const double Meadow = -Lantern.LakeLevel;
        foreach (var (x, z, seed) in new[] { (-13.5, -3.5, 1), (-9, 10.5, 2), (3, -12.5, 3), (-15.5, 3, 4) })
            f.At((x, 0, z), () => WaterLilies.Patch(f, (0, 0, 0), 1.1, 0.8, f.Coarse ? 8 : 24, seed), scale: 2);
        foreach (var (x, z, yaw, who) in new[] { (-21.4, -11.0, 60.0, 3), (-20.6, -12, 40, 14),
            (-14.6, -15.4, 30, 8), (-6, -18.2, 10, 12) })
            f.At((x, Meadow, z), () => Figures.Talk(f, who), yaw: yaw);
        foreach (var (x, z, yaw, who) in new[] { (12.0, -16.6, -30.0, 5), (12.8, -15.8, -50, 10), (16.4, -13.4, -60, 1),
            (-11.6, 17, 150, 6), (-10.8, 17.6, 170, 13), (-18.6, 12.4, 120, 15) })
            f.At((x, Meadow, z), () => Figures.Talk(f, who), yaw: yaw);
        f.At((-17.8, Meadow, -13.8), () => Figures.CheeringChild(f, 2), yaw: 40)
            .At((-10, Meadow, -17.4), () => Gatherings.OnBench(f, 4), yaw: 20)
            .At((-23.4, Meadow, -5), () => Gatherings.OnBench(f, 7), yaw: 80);
        foreach (var (x, z) in new[] { (-24.0, -8.0), (-12.4, -17.0), (-2, -19), (-24, 2) }) f.At((x, Meadow, z), () => Lights.Low(f));
        for (int i = 0; i < 22; i++)
        {
            (double sin, double cos) = Math.SinCos(i * 2.4);
            double x = cos * (4 + i * 0.5);
            double z = sin * (3 + i * 0.4);
            bool isAtJetty = x > 2 && z > 1;
            if (isAtJetty) continue;
            // In the end they rise, one by one, and drift away over the roofs. The next evening there are new ones.
            double leaves = 13 + i * 5 % 22 * 0.12, back = leaves + Drift;
            Finish paper = floating[i % floating.Length];
            f.Moving(seconds => seconds < leaves || seconds > back ? (Vector3.Zero, Quaternion.Identity)
                : (Form.V((Math.Pow((seconds - leaves) / 9, 2), 0.24 * Math.Pow(seconds - leaves, 1.8), 0)), Quaternion.Identity),
                    lantern =>
                lantern.Use(paper).Lathe((x, 0, z), (x, 1, z), lantern.Coarse ? 6 : 14, (0, 0.16), (0.08, 0.27), (0.2, 0.32),
                    (0.32, 0.27), (0.42, 0.14), (0.42, 0)));
        }
    });

    /// <summary>Seconds after which a lantern is out of sight.</summary>
    private const double Drift = 30;

    /// <summary>Round lanterns of paper.</summary>
    private static readonly Finish[] floating =
        [new(0xC88A4A, SurfaceKind.Sign, 0.18), new(0xD0B47C, SurfaceKind.Sign, 0.2), new(0xB8603E, SurfaceKind.Sign, 0.16)];

    private static void Lawn(Form f)
    {
        // From the square round the hall past its back and back to the avenue.
        Flat[] round = [(-8, -24.6), (-13, -40), (10, -45), (34, -32), (41, 0), (33, 26), (18, 37), (4, 39)];
        Gardening.Path(f, Ballast.Lighter(14), 2.2, round);
        Gardening.Path(f, Ballast.Lighter(14), 2.2, (25, -6), (34, -8), (40, -6));
        Gardening.Path(f, Ballast.Lighter(14), 2.2, (-4, 39), (-20, 38), (-34, 26), (-34, 8), (-24.6, 4));
        Beds(f);
        foreach (var (x, z, seed) in new[] { (34.0, 12.0, 2), (38, -12, 5), (24, -36, 8), (-40, 14, 3) }) f.At((x, 0, z), () =>
            Gatherings.Picnic(f, seed), yaw: seed * 31);
        foreach (var (x, z, yaw) in new[] { (-11.7, -30.0, -110.0), (36, 2, -90), (30, -30, -60) }) f.At((x, 0, z),
            () => Gatherings.OnBench(f, (int)(x + z) & 7), yaw: yaw);
        foreach (var (x, z) in new[] { (-25.0, -4.0), (-12.6, -33), (-3, -43), (22, -38), (38, -15), (38, 8) }) f.At((x, 0, z), () =>
            Lights.Lantern(f));
    }

    /// <summary>Round beds in the lawn between avenue and lake, each in a colour, and those who have come early.</summary>
    private static void Beds(Form f)
    {
        Finish[] colours = [BlossomRose, BlossomGold, FlowerWhite, BlossomPale];
        int number = 0;
        foreach (var (x, z, radius) in new[] { (-16.0, 43.0, 2.6), (-26, 47, 3.2), (-38, 40, 2.8), (-25, 31.5, 2.4), (-42, 22, 3),
            (-17, 53, 2.4), (-36, 53, 2.4), (17, 46, 2.6), (28, 42, 3), (41, 30, 2.6) })
        {
            Finish blossom = colours[number % colours.Length];
            int seed = number++ * 40;
            f.At((x, 0, z), () =>
            {
                f.Use(Limestone).Cylinder((0, -0.1, 0), (0, 0.14, 0), radius, 24, 0).Use(GardenSoil)
                    .Cylinder((0, -0.1, 0), (0, 0.16, 0), radius - 0.2, 24, 0);
                for (int i = 0; i < (f.Coarse ? 9 : 44); i++)
                {
                    (double sin, double cos) = Math.SinCos(i * 2.4);
                    double away = (radius - 0.5) * Math.Sqrt((i + 0.5) / (f.Coarse ? 9 : 44));
                    f.At((away * cos, 0.1, away * sin), () => Undergrowth.Bush(f, seed + i, f.Coarse ? 1.8 : 0.9, 0.6, f.Coarse ? 4 : 18,
                        i % 4 == 0 ? LeafLime : blossom));
                }
            });
            f.At((x + radius + 0.5, 0, z + 0.6), () => Lights.Low(f));
        }
        foreach (var (x, z, seed) in new[] { (-21.0, 42.0, 1), (-31, 36, 4), (-30, 53, 6), (22, 50, 3) }) f.At((x, 0, z), () =>
            Gatherings.Picnic(f, seed), yaw: seed * 47);
        foreach (var (x, z, yaw, who) in new[] { (-12.0, 38.6, 90.0, 3), (-13, 38.2, 90, 8), (-24, 36.4, 70, 12), (-33.6, 20, 0, 5),
            (-34.4, 19, 10, 15), (-29, 31.6, 50, 9), (12, 38.4, -90, 2), (24, 32.6, -60, 7) })
            f.At((x, 0.05, z), () => Figures.Walk(f, who), yaw: yaw);
    }
}
