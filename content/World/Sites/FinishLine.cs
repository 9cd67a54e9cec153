using Kr.Content.World.Buildings;
using Kr.Content.World.Finishing;
using Kr.Content.World.Plants;
using Kr.Content.World.TestTrack;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Sites;

/// <summary>
/// The end of the marathon on a new boulevard, along x. The runners have a carpet on one pavement, for cars drive on the road again.
/// </summary>
internal static class FinishLine
{
    /// <summary>Metres from the middle of the road to its kerb, to that of the carpet, and to the barrier behind it.</summary>
    private const double Kerb = 7.2, Course = 9.25, Barrier = 10.85;

    /// <summary>Where the finish is, and where the carpet begins and ends.</summary>
    private const double Gate = 14, First = -22, Last = 26;

    /// <summary>From here to the carpet's end one photographs the winner: nobody stands in the way.</summary>
    private const double LastSpectator = Gate + 3.5;

    private const double Pavement = 0.12;

    private static readonly Finish[] colours = [ShopRed, OstrinYellow, CraneBlue, FrameWhite, MerchantOrange, QuistGreen];

    public static void Build(Form f)
    {
        FarSide(f);
        f.At((0, Pavement, -Course), () =>
        {
            Carpet(f);
            Arch(f);
            Runners(f);
        });
        Spectators(f);
        f.At((Last - 5, Pavement, 9.8), () => Winners(f), yaw: 180);
        for (double x = First; x < Last; x += 8) Bunting(f, x, (int)x & 7);
    }

    /// <summary>Trees, lamps, and those who have found no place over there.</summary>
    private static void FarSide(Form f)
    {
        foreach (double x in new[] { -21, -13, -4.5, 0, 4.5, 12.5 }) // the middle ones are the player's
            f.At((x, Pavement, 10.8), () =>
            {
                YardThings.TreeGrate(f);
                Gardening.Tree(f, (0, 0, 0), 6.4, Habit.StreetLime);
            });
        foreach (double x in new[] { -17, -9, 8.5 }) f.At((x, Pavement, 10.2), () => Lights.Lantern(f));
        for (double x = First; x < Gate - 9; x += 9.2)
            f.At((x + 9, Pavement, Kerb + 0.8), () =>
            {
                Banner(f, x);
                Gatherings.Crowd(f, (int)Math.Abs(x) + 4, 8.4);
            }, yaw: 180);
    }

    /// <summary>A barrier of 9 m along x, with the race's name on both sides.</summary>
    private static void Banner(Form f, double x)
    {
        f.Use((int)Math.Abs(x) % 2 == 0 ? ShopBlue : ShopRed).SolidBlock((0, 0, 0.4), (9, 0.95, 0.46)).Use(FrameWhite)
            .Words("HOME STRAIGHT", (4.5, 0.5, 0.47), 0.5, 7)
            .At((4.5, 0, 0.43), () => f.Words("HOME STRAIGHT", (0, 0.5, 0.04), 0.5, 7), yaw: 180);
    }

    /// <summary>Red, with what has been thrown for those before: paper in all colours.</summary>
    private static void Carpet(Form f)
    {
        const double Half = 1.25;
        f.Use(Wine).Block((First, -0.1, -Half), (Last, 0.015, Half)).Use(FrameWhite);
        foreach (double z in new[] { -Half + 0.08, Half - 0.08 }) f.Floor(First, z - 0.04, Last, z + 0.04, 0.02);
        const int Squares = 8;
        const double Square = 2 * Half / Squares;
        for (int row = 0; row < 4; row++)
            for (int i = 0; i < Squares; i++)
                f.Use((i + row) % 2 == 0 ? FrameWhite : OstrinBlack)
                    .Floor(Gate + row * Square, i * Square - Half, Gate + (row + 1) * Square, (i + 1) * Square - Half, 0.024);
        var dice = new Dice(42);
        for (int i = 0; i < (f.Coarse ? 0 : 900); i++)
        {
            double x = Gate + dice.Between(-1, 1) * dice.Between(0, 11), z = dice.Between(-Half, Half), size = dice.Between(0.025, 0.05);
            f.Use(colours[i % colours.Length].On(SurfaceKind.Cloth)).Floor(x - size, z - size, x + size, z + size, 0.028);
        }
    }

    /// <summary>Two pillars, and a beam that tells the time.</summary>
    private static void Arch(Form f) => f.At((Gate + 0.6, 0, 0), () =>
    {
        const double Half = 1.75, High = 3, Top = 4.5, Face = 0.35;
        f.Use(ShopBlue).BothSides(() => f.SolidBlock((-0.3, 0, Half - 0.25), (0.3, High + 0.1, Half + 0.15)))
            .Box((-0.34, High, -Half - 0.5), (0.34, Top, Half + 0.5), 0.05);
        foreach (int turn in new[] { 90, -90 })
            f.At((0, High, 0), () => f.Use(SignWhite).Words("FINISH", (0, 0.99, Face + 0.01), 0.7, 4).Use(FrameDark)
                .Box((-1.25, 0.1, 0.3), (1.25, 0.54, Face + 0.02), 0.01).At((0, 0.32, Face + 0.03), () => Clock(f)), yaw: turn);
        foreach (double z in new[] { -0.9, 0.9 }) f.At((0, High, z), () => Lights.Hanging(f, 0.05));
        f.Use(SignGold).BothSides(() => f.Beam((Face, High, 0), (Face, High, Half + 0.5), 0.05));
        for (int i = 0; i < 26; i++) // balloons up both pillars
        {
            int side = i % 2 * 2 - 1;
            double y = 0.5 + i * 0.1, out1 = 0.34 + i % 3 * 0.07;
            f.At((out1, y, side * (Half - 0.05 + i % 4 * 0.06)), () => Balloon(f, colours[i * 5 % colours.Length]));
        }
    });

    /// <summary>It stops when the first runner is through the tape.</summary>
    private static void Clock(Form f)
    {
        const int Shown = 8, Result = 11;
        for (int left = 0; left <= Shown; left++)
        {
            double from = left == Shown ? double.MinValue : Arrival - left;
            double until = left == 0 ? double.MaxValue : Arrival - (left - 1);
            string time = $"2:04:{Result - left:00}";
            f.Moving(Motions.Between(from, until), digits => digits.Use(SignRed).Words(time, (0, 0, 0), 0.36, 2.2));
        }
    }

    private static void Balloon(Form f, Finish paint)
    {
        const double High = 0.36, Radius = 0.165;
        int rings = f.Coarse ? 4 : 10;
        Flat[] profile = [.. Enumerable.Range(0, rings + 1).Select(i =>
        {
            (double sin, double cos) = Math.SinCos(Math.PI * i / rings);
            return new Flat(High * (1 - cos) / 2, Radius * sin);
        })];
        f.Use(paint.On(SurfaceKind.Plastic)).Lathe((0, -0.2, 0), (0, 1, 0), f.Coarse ? 6 : 20, profile);
    }

    /// <summary>Seconds of the film after which the first runner breaks the tape.</summary>
    private const double Arrival = 7.6;

    /// <summary>
    /// She has led for 26 miles, and her arms are up already. What overtakes her on the last metres has paid its fee like everybody else.
    /// </summary>
    private static void Runners(Form f)
    {
        const double Tape = Gate + 2.1, Speed = 5.2, Chest = Tape - 0.4, Aside = 0.62;
        const double Late = 0.5, Stops = Arrival + Late + 0.9, Ahead = 1.9; // seconds, and metres that she still runs
        Finish red = SignRed with { Glow = 0 };
        f.Moving(Motions.Between(double.MinValue, Arrival), tape => tape.Use(red)
            .Tube(0.02, 0, (Tape, 1.22, -1.2), (Tape, 1.18, -0.4), (Tape, 1.18, 0.4), (Tape, 1.22, 1.2)));
        Point atTape = (Chest, 0, Aside);
        Func<double, Point> toTape = Motions.Straight((Chest - Speed * (Arrival + Late), 0, Aside), atTape),
            toRest = Motions.Halting(atTape, (Chest + Ahead, 0, Aside + 0.2));
        f.Moving(Motions.Going(0, Stops, share => share * Stops < Arrival + Late ? toTape(share * Stops / (Arrival + Late))
            : toRest((share * Stops - Arrival - Late) / (Stops - Arrival - Late))), she =>
            {
                const double Sure = Arrival - 1.7;
                she.Moving(Motions.Between(double.MinValue, Sure), runs => Runner(runs, 1), Figures.RunningStride);
                she.Moving(Motions.Between(Sure, Arrival), wins => wins.At((0, 0, 0), () => Figures.Win(wins, 1), yaw: 90),
                    Figures.RunningStride);
                she.Moving(Motions.Between(Arrival, Stops), runs => Runner(runs, 1), Figures.RunningStride);
                she.Moving(Motions.Between(Stops, double.MaxValue), looks =>
                    looks.At((0, 0, 0), () => Figures.MarvellingRunner(looks, 1), yaw: 65));
            });
        Ostrich(f, Chest, -0.45, red);
        foreach (var (i, (behind, z, who)) in new[] { (15.0, 0.75, 3), (16.6, -0.7, 0), (19.5, 0.2, 4), (21.4, -0.8, 2), (25, 0.7, 5),
            (27, -0.3, 3), (31, 0.4, 0), (35, -0.6, 2) }.Index())
        {
            const double Second = Arrival + 2.4; // the film ends before the next is at the tape
            double speed = Speed - 0.5 - i % 3 * 0.1, start = Tape - speed * Second - (behind - 15) * 0.4;
            f.Moving(Motions.Passing(0, Second, Motions.Straight((start, 0, z), (start + speed * Second, 0, z))),
                runs => Runner(runs, who), Figures.RunningStride);
        }

        static void Runner(Form f, int who) => f.At((0, 0, 0), () => Figures.RunOn(f, who), yaw: 90);
    }

    /// <summary>It comes down the whole street, breaks the tape, and gets the wreath.</summary>
    private static void Ostrich(Form f, double tape, double z, Finish red)
    {
        const double Speed = 8.4, Brakes = 1.1, Ahead = 3.4, Size = 1.15, Stands = Arrival + Brakes;
        Func<double, Point> toTape = Motions.Straight((tape - Speed * Arrival, 0, z), (tape, 0, z)),
            toRest = Motions.Halting((tape, 0, z), (tape + Ahead, 0, z));
        f.Moving(Motions.Going(0, Stands, share => share * Stands < Arrival ? toTape(share * Stands / Arrival)
            : toRest((share * Stands - Arrival) / Brakes)), ostrich => ostrich.At((0, 0, 0), () =>
            {
                ostrich.Moving(Motions.Between(double.MinValue, Stands), static runs => Menagerie.Ostrich(runs, runs: true, "00"));
                ostrich.Moving(Motions.Between(Stands, double.MaxValue), static stands => Menagerie.Ostrich(stands, runs: false, "00"));
                ostrich.Moving(Motions.Between(Arrival, double.MaxValue), torn => torn.Use(red).Tube(0.025, 0.05, (-1.1, 0.75, -0.7),
                    (-0.7, 1.2, -0.55), (0.2, 1.5, -0.34), (0.62, 1.56, -0.12), (0.62, 1.56, 0.12), (0.2, 1.5, 0.34), (-0.7, 1.1, 0.6),
                    (-1.1, 0.6, 0.8)));
            }, scale: Size));
        Surprises.Throw(f, Stands - 0.2, (tape + Ahead + 1.2, 1.5, 1.9), (tape + Ahead + 0.62, 1.95, z), 1.5, static wreath =>
        {
            const int Leaves = 20;
            const double Radius = 0.33;
            for (int i = 0; i < Leaves; i++)
            {
                (double sin, double cos) = Math.SinCos(i * Math.Tau / Leaves);
                wreath.Use(i % 5 == 0 ? SignGold with { Glow = 0 } : LeafOak.On(SurfaceKind.Cloth).Lighter(i % 3 * 8))
                    .Limb(5, ((Radius * cos, 0, Radius * sin), 0.09), ((1.3 * Radius * cos, 0.05, 1.3 * Radius * sin), 0.03));
            }
        });
    }

    /// <summary>Shoulder to shoulder on both sides of the carpet, and flags along the kerb.</summary>
    private static void Spectators(Form f)
    {
        for (double x = First; x < Last - 9; x += 9.2) f.At((x, Pavement, -Barrier - 0.75), () =>
        {
            Banner(f, x + 1);
            Gatherings.Crowd(f, (int)Math.Abs(x) + 11, Math.Min(8.8, LastSpectator - x));
            f.At((0.2, 0, -0.75), () => Gatherings.Crowd(f, (int)Math.Abs(x) + 24, Math.Min(8.4, LastSpectator - x)));
        });
        foreach (double x in new[] { Gate + 10.3, Gate, Gate - 9.2, Gate - 18.4, Gate - 27.6 }) // the arch stands between the first two
            f.At((x, Pavement, -Kerb - 0.35), () =>
            {
                Banner(f, x);
                double free = Math.Max(0, x - LastSpectator);
                f.At((free, 0, 0), () => Gatherings.Crowd(f, (int)(x - First) + 37, 8.8 - free));
            }, yaw: 180);
        int number = 0;
        for (double x = First + 1; x < Gate; x += 2.3) f.At((x, Pavement, -Kerb - 0.72), () => Flag(f, colours[number++ % 3]));
        for (double x = First; x < Last - 4; x += 4) // along the houses
            LittleThings.Bunting(f, (x, 3.4, -Barrier - 1.7), (x + 4, 3.4, -Barrier - 1.7), 0.4);
    }

    /// <summary>It waves on a pole, aslant, so that it is seen along the street.</summary>
    private static void Flag(Form f, Finish cloth) => f.Use(FrameWhite).Cylinder((0, 0, 0), (0, 2.9, 0), 0.022, 8, 0)
        .At((0, 2.85, 0), () => LittleThings.WavingFlag(f, 1.15, 0.75, cloth, cloth == FrameWhite ? ShopRed : FrameWhite, cloth), yaw: 55);

    /// <summary>Little flags on a line from house to house.</summary>
    private static void Bunting(Form f, double x, int first)
    {
        const double Half = 11.6, High = 7.4, Sag = 1.5, Step = 0.6;
        double Height(double z) => High - Sag * (1 - z * z / (Half * Half));
        for (double z = -Half; z < Half; z += Step)
        {
            double y = Height(z), next = Height(z + Step);
            Finish cloth = colours[first++ % colours.Length].On(SurfaceKind.Cloth);
            f.Use(FrameWhite).Beam((x, y, z), (x, next, z + Step), 0.015).Use(cloth)
                .Pane((x, y, z + 0.05), (x + 0.04, y - 0.5, z + 0.28), (x, next, z + 0.5), (x, y, z + 0.28))
                .Pane((x, y, z + 0.28), (x, next, z + 0.5), (x + 0.04, y - 0.5, z + 0.28), (x, y, z + 0.05));
        }
    }

    /// <summary>On three steps before a wall with their names, and next to them those who have just arrived.</summary>
    private static void Winners(Form f)
    {
        f.Use(ShopBlue).SolidBlock((-2.6, 0, -0.75), (2.6, 2.9, -0.65)).Use(SignWhite).Words("HIGHMOOR", (0, 2.5, -0.64), 0.5, 4.6)
            .Use(SignGold).Words("26 MILES, 385 YARDS", (0, 2.05, -0.64), 0.26, 4.6);
        foreach (var (x, high, place) in new[] { (0.0, 0.75, 1), (-1.3, 0.5, 2), (1.3, 0.3, 3) })
        {
            f.Use(FrameWhite).SolidBlock((x - 0.64, 0, -0.5), (x + 0.64, high, 0.4)).Use(ShopRed)
                .Words(place.ToString(System.Globalization.CultureInfo.InvariantCulture), (x, high / 2, 0.41), Math.Min(0.5, high * 0.8));
            f.At((x, high, 0), () => Figures.Runner(f, place, cheers: true));
        }
        foreach (var (x, who, yaw) in new[] { (3.2, 5, 20.0), (3.9, 6, -50) })
            f.At((x, 0, 0.1), () => Figures.Runner(f, who), yaw: yaw);
        foreach (double x in new[] { -1.6, 1.6 }) f.At((x, 2.92, -0.7), () => Lights.OnWall(f));
    }
}
