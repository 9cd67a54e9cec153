using Kr.Content.World.Finishing;
using Kr.Content.World.Plants;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Sites;

/// <summary>The largest rock of a slide, which nobody could move: now one climbs it. It is 4.9 m high and stands on the origin.</summary>
internal static class ClimbingRock
{
    private const double Top = 4.9, Summit = 0.75, Bed = 0.82, SandRadius = 5.4;

    /// <summary>Each face of the rock: the degrees towards which it looks, how far out its foot is, and how much it leans back.</summary>
    private static readonly (double Turn, double Foot, double Lean)[] faces =
    [
        (-8, 2.35, 0.08), (34, 2.6, 0.12), (78, 1.8, -0.24), (122, 2.3, -0.1), (158, 2.6, 0.2), (201, 3, 0.36), (246, 2.5, 0.1),
        (292, 2.9, 0.3), (326, 2.75, 0.24), (222, 5.3, 0.8), (308, 5.2, 0.76),
    ];

    public static void Build(Form f)
    {
        f.Use(Sand.Lighter(10)).Top(-0.1, 0.06, 0, Contour.Arc(0, 0, SandRadius, 0, 355, 72));
        f.Solid((-1.9, 0, -1.2), (1.9, 1.9, 1.2)).Solid((-1.2, 0, -1.7), (1.2, 1.9, 1.9)) // no corner sticks out of the rock
            .Solid((-1, 1.9, -1), (1, 4.8, 1));
        Stone(f);
        Foot(f);
        Rim(f);
        Holds(f);
        Climbers(f);
        f.At((4.8, 0.06, 1.1), () => Lights.Flood(f, 6, 2.4), yaw: 78).At((-3.4, 0.06, 4), () => Lights.Flood(f, 6, 2.4), yaw: -36);
    }

    /// <summary>Metres from the middle to the surface, so high above the ground and in that direction.</summary>
    private static double Away(double high, double turn)
    {
        double flat = faces.Min(face =>
        {
            double cos = Math.Cos((turn - face.Turn) * Math.PI / 180);
            return cos > 0.1 ? (face.Foot - face.Lean * high) / cos : double.MaxValue;
        });
        (double sin, double along) = Math.SinCos(turn * Math.PI / 180);
        double rough = Relief.Rough((float)(sin * 2 + high * 0.5), (float)(along * 2 + high * 0.8), 3) - 0.5;
        return Math.Max(Summit, flat + 0.12 - Ledges(high, turn) - Cracks(high, turn) + Broken(high, turn) + 0.45 * rough - Brow(high));
    }

    /// <summary>Metres by which the top is rounded.</summary>
    private static double Brow(double high)
    {
        const double Round = 0.6;
        double up = Math.Max(0, high - Top + Round) / Round;
        return 0.45 * (1 - Math.Sqrt(Math.Max(0, 1 - up * up)));
    }

    /// <summary>How far the rock comes out where pieces have broken off: in flat faces, each of which leans its own way.</summary>
    private static double Broken(double high, double turn)
    {
        const double Tall = 0.72;
        double x = turn * Pieces / 360, y = high / Tall, best = double.MaxValue, comesOut = 0;
        for (int row = (int)Math.Floor(y) - 1; row <= Math.Floor(y) + 1; row++)
            for (int column = (int)Math.Floor(x) - 1; column <= Math.Floor(x) + 1; column++)
            {
                Vector4 piece = pieces[(row + 2) % Rows * Pieces + (column + 4 * Pieces) % Pieces];
                double beside = x - column - 0.5 - 0.7 * piece.X, over = y - row - 0.5 - 0.7 * piece.Y;
                double away = beside * beside + over * over;
                if (away > best) continue;
                best = away;
                comesOut = 0.05 * piece.Z + 0.2 * piece.W * beside - 0.16 * piece.X * over;
            }
        return comesOut;
    }

    private static readonly Finish cream = Limestone.Lighter(-12), ochre = new(0x94785A, SurfaceKind.Stone),
        streak = new(0x5E5A56, SurfaceKind.Stone);

    private const int Pieces = 15, Rows = 11;

    /// <summary>Numbers from -0.5 to 0.5.</summary>
    private static readonly Vector4[] pieces = Scatter(new(7));

    private static Vector4[] Scatter(Random random) => [.. Enumerable.Range(0, Pieces * Rows).Select(_ =>
        new Vector4(random.NextSingle(), random.NextSingle(), random.NextSingle(), random.NextSingle()) - new Vector4(0.5f))];

    /// <summary>Metres by which the rock steps back: it lies in beds, each with a lip that hangs over the next one's joint.</summary>
    private static double Ledges(double high, double turn) => 0.13 * Math.Floor(Layer(high, turn)) + Joint(high, turn);

    /// <summary>Counts the beds from below.</summary>
    private static double Layer(double high, double turn)
    {
        double even = (high + 0.5 * Math.Sin(turn * Math.PI / 180 + 0.6) + 0.08 * Math.Sin(turn * Math.PI / 24)) / Bed;
        return even + 0.3 * Math.Sin(even * 2.2); // thick ones and thin ones
    }

    /// <summary>How deep the softer layer between two beds is washed out.</summary>
    private static double Joint(double high, double turn)
    {
        const double Part = 0.3, Deepest = 0.26;
        double layer = Layer(high, turn), bed = Math.Floor(layer), within = layer - bed;
        double deep = Deepest * (0.55 + 0.45 * Math.Sin(bed * 2.3 + turn * Math.PI / 60)); // it runs out here and there
        return within < Part ? deep * (0.5 + 0.5 * Math.Cos(within / Part * Math.PI)) : 0;
    }

    /// <summary>Depth of what frost has split: long cracks that run up the rock, each in bends of its own.</summary>
    private static double Cracks(double high, double turn)
    {
        const double Apart = 360.0 / 7, Wide = 4, Deep = 0.36;
        double bent = turn + 7 * Math.Sin(high * 1.3 + turn * Math.PI / 90) + 3 * Math.Sin(high * 3.7), number = Math.Floor(bent / Apart);
        double beside = Math.Abs(bent / Apart - number - 0.5) * Apart, wide = Wide * (0.6 + 0.4 * Math.Sin(number * 2.3 + high));
        return beside < wide ? Deep * (0.5 + 0.5 * Math.Cos(beside / wide * Math.PI)) : 0;
    }

    private static Point On(double high, double turn, double over = 0)
    {
        (double sin, double cos) = Math.SinCos(turn * Math.PI / 180);
        double away = Away(high, turn) + over;
        return (sin * away, high, cos * away);
    }

    /// <summary>A corner of the faces in which the stone has broken, and which way the rock looks there by and large.</summary>
    private readonly record struct Corner(Vector3 At, Vector3 Round, double High, Finish Bare);

    /// <summary>Of many small flat faces, as stone breaks.</summary>
    private static void Stone(Form f)
    {
        int around = f.Coarse ? 16 : 110, rows = f.Coarse ? 7 : 52;
        double step = 360.0 / around, rise = Top / rows;
        Corner[][] corners = [.. Enumerable.Range(0, rows + 1)
            .Select(row => Enumerable.Range(0, around).Select(i => Break(row, i)).ToArray())];
        for (int row = 0; row < rows; row++)
            for (int i = 0; i < around; i++)
            {
                int next = (i + 1) % around;
                Corner a = corners[row][i], b = corners[row][next], c = corners[row + 1][next], d = corners[row + 1][i];
                bool fallsRight = (i * 7 + row * 5) % 3 == 0;
                Chip(f, a, b, fallsRight ? d : c);
                Chip(f, fallsRight ? b : a, c, d);
            }
        f.Use(Limestone).Top(Top - 0.1, Top, 0, [.. corners[rows].Select(static corner => new Flat(corner.At.X, corner.At.Z))]);

        Corner Break(int row, int i) // in no straight lines
        {
            Vector4 off = row == 0 || row == rows ? default : pieces[(row * 31 + i * 17) % pieces.Length];
            double high = (row + 0.2 * off.X) * rise, turn = (i + 0.2 * off.Y) * step;
            return new(Form.V(On(high, turn)), Worn(high, turn), high, Bare(high, turn));
        }
    }

    private static void Chip(Form f, Corner a, Corner b, Corner c)
    {
        Vector3 broken = Vector3.Normalize(Vector3.Cross(b.At - a.At, c.At - a.At));
        f.Triangle(Add(a), Add(b), Add(c));

        int Add(Corner corner) // rain has rounded what frost broke
        {
            const float Round = 0.9f;
            Vector3 round = Vector3.Dot(corner.Round, broken) < 0 ? -corner.Round : corner.Round;
            var normal = Vector3.Normalize(Vector3.Lerp(broken, round, Round));
            return f.Use(Overgrown(corner, normal.Y)).Add(corner.At, normal);
        }
    }

    /// <summary>Beds of cream and ochre, down which water has drawn dark streaks; little light reaches cracks and joints.</summary>
    private static Finish Bare(double high, double turn)
    {
        const double Deepest = 0.4;
        double bed = 0.5 + 0.5 * Math.Sin(Layer(high, turn) * 2.4 + 0.7);
        (double sin, double cos) = Math.SinCos(turn * Math.PI / 180);
        double wet = Math.Clamp(Relief.Rough((float)(sin * 7 + 3), (float)(cos * 7 + high * 0.25), 3) * 3 - 1.5, 0, 1);
        double deep = Math.Clamp((Cracks(high, turn) + 0.6 * Joint(high, turn)) / Deepest, 0, 1);
        return cream.Towards(ochre, bed).Towards(streak, 0.4 * wet).Towards(Charcoal, 0.34 * deep);
    }

    /// <summary>Moss grows on ledges.</summary>
    private static Finish Overgrown(Corner corner, double upwards)
    {
        const double Flat = 0.66;
        double moss = Math.Clamp((upwards - Flat) / (1 - Flat), 0, 1) * (corner.High < Top - 0.2 ? 1 : 0.4);
        return corner.Bare.Towards(Moss, 0.5 * moss);
    }

    /// <summary>Where the rock looks, without what has broken off.</summary>
    private static Vector3 Worn(double high, double turn)
    {
        const double Rise = 0.08, Aside = 2.6;
        Vector3 up = Form.V(On(high + Rise, turn)) - Form.V(On(high - Rise, turn));
        Vector3 along = Form.V(On(high, turn + Aside)) - Form.V(On(high, turn - Aside));
        return Vector3.Normalize(Vector3.Cross(along, up));
    }

    /// <summary>What has broken off, ferns between it, and mats to fall on.</summary>
    private static void Foot(Form f)
    {
        for (int i = 0; i < 13; i++)
        {
            double turn = 100 + i * 17;
            f.At(On(0.1, turn, 0.25), () => Undergrowth.Lump(f, i, i % 3 == 0 ? Rock : Limestone, sharp: true, f.Coarse ? 2 : 5),
                yaw: i * 50, scale: 0.7 + i % 3 * 0.4);
            if (i % 2 == 0) f.At(On(0.05, turn + 8, 0.5), () => Undergrowth.Tuft(f, i, 0.4, 9, GrassBlade), scale: 2);
        }
        foreach (var (turn, paint) in new[] { (-32.0, CraneBlue), (24, ShopRed.Lighter(20)), (62, CraneBlue) })
            f.At(On(0.1, turn, 0.85), () =>
                f.Use(paint.On(SurfaceKind.Cloth)).Box((-0.8, -0.05, -0.55), (0.8, 0.14, 0.55), 0.04), yaw: turn);
        foreach (var (turn, high) in new[] { (-62.0, 2.1), (8, 3.6), (110, 2.8), (300, 1.2) })
            f.At(On(high, turn, -0.12), () => Undergrowth.Bush(f, (int)turn + 400, 0.7, 0.5, f.Coarse ? 3 : 22, LeafLime));
    }

    /// <summary>Grass grows into the sand.</summary>
    private static void Rim(Form f)
    {
        const int Tufts = 130;
        var dice = new Dice(8);
        for (int i = 0; i < (f.Coarse ? 0 : Tufts); i++)
        {
            (double sin, double cos) = Math.SinCos(i * Math.Tau / Tufts);
            double away = SandRadius + dice.Between(-0.3, 0.12) + 0.14 * Math.Sin(i * 0.4);
            f.At((sin * away, 0, cos * away), () => Undergrowth.Tuft(f, i, 0.3, 9, i % 5 == 0 ? GrassDry : GrassBlade), yaw: i * 67,
                scale: dice.Between(0.8, 1.7));
        }
    }

    /// <summary>Where they hang: the degrees towards which the rock looks there, and how high their feet are.</summary>
    private static readonly (double Turn, double High, int Who, Finish Holds)[] climbers =
        [(-34, 1.1, 13, OstrinYellow), (18, 2.2, 6, ShopRed.Lighter(40)), (150, 1.4, 17, CraneBlue)];

    private static void Holds(Form f)
    {
        const int Holds = 54;
        const double Aside = 13, Below = 0.5, Above = 2;
        Finish[] colours = [ShopRed.Lighter(40), OstrinYellow, CraneBlue.Lighter(20), QuistGreen];
        for (int i = 0; i < Holds && !f.Coarse; i++)
        {
            double high = 0.5 + i * 4.0 / Holds, turn = i * 137.5 % 360;
            if (Array.Exists(climbers, climber => IsInReach(climber.Turn, climber.High))) continue; // those bring their own
            f.Use(colours[i % 4]).Limb(6, (On(high, turn, -0.1), 0.1), (On(high, turn, 0.03), 0.07));

            bool IsInReach(double at, double feet) =>
                Math.Abs(Math.IEEERemainder(turn - at, 360)) < Aside && high > feet - Below && high < feet + Above;
        }
    }

    /// <summary>
    /// Leaning as the rock does, and as close to it as the body can get. The climber is told how far away the rock is, to the right of his
    /// feet and above them.
    /// </summary>
    private static void OnWall(Form f, double high, double turn, double size, Action<Func<double, double, double>> climber)
    {
        const double Knees = 0.5, Head = 1.5, Body = 0.19, Far = 0.6;
        double tall = (Head - Knees) * size, low = Bulge(high + Knees * size, turn);
        double lean = Math.Atan2(low - Bulge(high + Head * size, turn), tall), from = low + Far;
        from -= (from up in new[] { 0.5, 0.7, 0.9, 1.1, 1.3, 1.5 } from right in new[] { -0.15, 0, 0.15 }
            select Rock(right * size, up * size)).Min() - Body * size;
        (double sin, double cos) = Math.SinCos(turn * Math.PI / 180);
        f.At((from * sin, high, from * cos), () => climber(Rock), yaw: turn, roll: -double.RadiansToDegrees(lean));

        double Rock(double right, double up) // feels its way from the climber into the stone, and back to its surface
        {
            const double Stride = 0.08, Step = 0.01, Nearest = -0.3, Farthest = 1.5;
            (double back, double upright) = Math.SinCos(lean);
            double ahead = Nearest;
            while (ahead < Farthest && !IsStone(ahead)) ahead += Stride;
            while (ahead > Nearest && IsStone(ahead - Step)) ahead -= Step;
            return ahead;

            bool IsStone(double ahead)
            {
                double y = high + up * upright - ahead * back, z = from - up * back - ahead * upright;
                return Math.Sqrt(right * right + z * z) < Away(y, turn + double.RadiansToDegrees(Math.Atan2(right, z)));
            }
        }
    }

    /// <summary>How far the rock comes out beside a crack or a joint.</summary>
    private static double Bulge(double high, double turn) =>
        (from up in new[] { -0.2, 0, 0.2 } from aside in new[] { -7.0, 0, 7 } select Away(high + up, turn + aside)).Max();

    private static void Climbers(Form f)
    {
        const double Child = 0.72;
        foreach (var (turn, high, who, holds) in climbers)
            OnWall(f, high, turn, 1, rock => Figures.Climb(f, who, holds, rock));
        OnWall(f, 0.6, 50, Child, rock => Figures.ClimbingChild(f, 4, CraneBlue.Lighter(20), rock));
        f.At((0.2, Top, 0.2), () => Figures.CheeringChild(f, 1), yaw: 10);
        f.At(On(0.14, 62, 0.95), () => Figures.SittingChild(f, 7, 0.06), yaw: 20); // next, but one breathes first
        f.At((2.8, 0.06, 3.4), () => Figures.Spot(f, 19), yaw: 250);
        // They watch from the sides, and hide nothing.
        f.At((-3.8, 0.06, 3), () => Figures.WatchingChild(f, 2), yaw: 92).At((-4.5, 0.06, 3.2), () => Figures.Point(f, 15), yaw: 100)
            .At((4.1, 0.06, -0.4), () => Figures.CheeringChild(f, 3), yaw: -46);
    }
}
