using Kr.Content.World.Finishing;
using Kr.Content.World.Plants;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Sites;

/// <summary>The largest rock of a slide, which nobody could move: now one climbs it. It is 4.9 m high and stands on the origin.</summary>
internal static class ClimbingRock
{
    private const double Top = 4.9, Summit = 0.75, Bed = 0.82;

    /// <summary>Each face of the rock: the degrees towards which it looks, how far out its foot is, and how much it leans back.</summary>
    private static readonly (double Turn, double Foot, double Lean)[] faces =
    [
        (-8, 2.35, 0.08), (34, 2.6, 0.12), (78, 1.8, -0.24), (122, 2.3, -0.1), (158, 2.6, 0.2), (201, 3, 0.36), (246, 2.5, 0.1),
        (292, 2.9, 0.3), (326, 2.75, 0.24), (222, 5.3, 0.8), (308, 5.2, 0.76),
    ];

    public static void Build(Form f)
    {
        f.Use(Sand.Lighter(10)).Cylinder((0, -0.1, 0), (0, 0.06, 0), 5.4, 28, 0);
        f.Solid((-1.9, 0, -1.9), (1.9, 1.9, 1.9)).Solid((-1, 1.9, -1), (1, 4.8, 1));
        Stone(f);
        Foot(f);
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
        double rough = Relief.Rough((float)(sin * 3 + high * 0.8), (float)(along * 3 + high * 1.3), 3) - 0.5;
        return Math.Max(Summit, flat + 0.12 - Ledges(high, turn) - Cracks(high, turn) + Broken(high, turn) + 0.2 * rough);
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
                comesOut = 0.16 * piece.Z + 0.5 * piece.W * beside - 0.4 * piece.X * over;
            }
        return comesOut;
    }

    /// <summary>Weather has darkened it more than the walls of the gorge.</summary>
    private static readonly Finish grey = Limestone.Towards(Zinc, 0.45);

    private const int Pieces = 15, Rows = 11;

    /// <summary>Numbers from -0.5 to 0.5.</summary>
    private static readonly Vector4[] pieces = Scatter(new(7));

    private static Vector4[] Scatter(Random random) => [.. Enumerable.Range(0, Pieces * Rows).Select(_ =>
        new Vector4(random.NextSingle(), random.NextSingle(), random.NextSingle(), random.NextSingle()) - new Vector4(0.5f))];

    /// <summary>Metres by which the rock steps back: it lies in beds, each with a lip that hangs over the next one's joint.</summary>
    private static double Ledges(double high, double turn) => 0.13 * Math.Floor(Layer(high, turn)) + Joint(high, turn);

    /// <summary>Counts the beds from below.</summary>
    private static double Layer(double high, double turn) =>
        (high + 0.4 * Math.Sin(turn * Math.PI / 90 + 1) + 0.1 * Math.Sin(turn * Math.PI / 24)) / Bed;

    /// <summary>How deep the softer layer between two beds is washed out.</summary>
    private static double Joint(double high, double turn)
    {
        const double Part = 0.2, Deep = 0.34;
        double layer = Layer(high, turn), within = layer - Math.Floor(layer);
        return within < Part ? Deep * (1 - within / Part) : 0;
    }

    /// <summary>Depth of what frost has split: long cracks that run up the rock, each in bends of its own.</summary>
    private static double Cracks(double high, double turn)
    {
        const double Apart = 360.0 / 11, Wide = 3.6, Deep = 0.46;
        double bent = turn + 7 * Math.Sin(high * 1.3 + turn * Math.PI / 90) + 3 * Math.Sin(high * 3.7), number = Math.Floor(bent / Apart);
        double beside = Math.Abs(bent / Apart - number - 0.5) * Apart, wide = Wide * (0.6 + 0.4 * Math.Sin(number * 2.3 + high));
        return beside < wide ? Deep * (1 - beside / wide) : 0;
    }

    private static Point On(double high, double turn, double over = 0)
    {
        (double sin, double cos) = Math.SinCos(turn * Math.PI / 180);
        double away = Away(high, turn) + over;
        return (sin * away, high, cos * away);
    }

    /// <summary>Of many small flat faces, as stone breaks.</summary>
    private static void Stone(Form f)
    {
        int around = f.Coarse ? 16 : 84, rows = f.Coarse ? 7 : 36;
        double step = 360.0 / around, rise = Top / rows;
        for (int row = 0; row < rows; row++)
            for (int i = 0; i < around; i++)
            {
                (double High, double Turn) a = Corner(row, i), b = Corner(row, i + 1), c = Corner(row + 1, i + 1), d = Corner(row + 1, i);
                bool fallsRight = (i * 7 + row * 5) % 3 == 0;
                Chip(f, a, b, fallsRight ? d : c);
                Chip(f, fallsRight ? b : a, c, d);
            }
        f.Use(Limestone).Top(Top - 0.1, Top, 0, [.. Enumerable.Range(0, around).Select(i =>
        {
            Point edge = On(Top, i * step);
            return new Flat(edge.X, edge.Z);
        })]);

        (double High, double Turn) Corner(int row, int i) // in no straight lines
        {
            Vector4 off = row == 0 || row == rows ? default : pieces[(row * 31 + i % around * 17) % pieces.Length];
            return ((row + 0.6 * off.X) * rise, (i % around + 0.6 * off.Y) * step);
        }
    }

    /// <summary>
    /// Each bed has a tone of its own, and moss grows on ledges. Little light reaches the bottom of cracks, where water has left its dirt.
    /// </summary>
    private static void Chip(Form f, params (double High, double Turn)[] corners)
    {
        const double Deepest = 0.36;
        const float Ledge = 0.88f;
        Vector3[] at = Array.ConvertAll(corners, static corner => Form.V(On(corner.High, corner.Turn)));
        Vector3 normal = Vector3.Normalize(Vector3.Cross(at[1] - at[0], at[2] - at[0]));
        double deep = Math.Clamp(corners.Average(static corner => Cracks(corner.High, corner.Turn)) / Deepest, 0, 1);
        Finish bed = grey.Lighter((int)(9 * Math.Sin(Math.Floor(Layer(corners[0].High, corners[0].Turn)) * 2.7)) - 8);
        f.Use(normal.Y > Ledge ? bed.Towards(Moss, 0.5) : bed.Towards(Charcoal, 0.75 * deep));
        int first = f.Add(at[0], Worn(corners[0], normal)), second = f.Add(at[1], Worn(corners[1], normal));
        f.Triangle(first, second, f.Add(at[2], Worn(corners[2], normal)));
    }

    /// <summary>Where a corner looks: rain has rounded what frost broke.</summary>
    private static Vector3 Worn((double High, double Turn) corner, Vector3 broken)
    {
        const double Rise = 0.12, Aside = 4;
        const float Round = 0.65f;
        Vector3 up = Form.V(On(corner.High + Rise, corner.Turn)) - Form.V(On(corner.High - Rise, corner.Turn));
        Vector3 along = Form.V(On(corner.High, corner.Turn + Aside)) - Form.V(On(corner.High, corner.Turn - Aside));
        var round = Vector3.Normalize(Vector3.Cross(along, up));
        if (Vector3.Dot(round, broken) < 0) round = -round;
        return Vector3.Normalize(Vector3.Lerp(broken, round, Round));
    }

    /// <summary>What has broken off, ferns between it, and mats to fall on.</summary>
    private static void Foot(Form f)
    {
        for (int i = 0; i < 14; i++)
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

    private static void Holds(Form f)
    {
        const int Holds = 54;
        Finish[] colours = [ShopRed.Lighter(40), OstrinYellow, CraneBlue.Lighter(20), QuistGreen];
        for (int i = 0; i < Holds && !f.Coarse; i++)
        {
            double high = 0.5 + i * 4.0 / Holds, turn = i * 137.5 % 360;
            f.Use(colours[i % 4]).Limb(6, (On(high, turn, -0.1), 0.1), (On(high, turn, 0.03), 0.07));
        }
    }

    /// <summary>Leaning as the rock does. The climber is told how far away that is, to the right of his feet and above them.</summary>
    private static void OnWall(Form f, double high, double turn, Action<Func<double, double, double>> climber)
    {
        const double Reach = 1.4, Body = 0.3;
        double low = Bulge(high + 0.2, turn), back = low - Bulge(high + Reach, turn);
        (double sin, double cos) = Math.SinCos(turn * Math.PI / 180);
        f.At(((low + Body) * sin, high, (low + Body) * cos), () => climber(Rock), yaw: turn,
            roll: -double.RadiansToDegrees(Math.Atan2(back, Reach)));

        double Rock(double right, double up) =>
            low + Body - back * up / Reach - Away(high + up, turn + double.RadiansToDegrees(Math.Atan2(right, low)));
    }

    /// <summary>How far the rock comes out beside a crack or a joint.</summary>
    private static double Bulge(double high, double turn) =>
        (from up in new[] { -0.2, 0, 0.2 } from aside in new[] { -7.0, 0, 7 } select Away(high + up, turn + aside)).Max();

    private static void Climbers(Form f)
    {
        foreach (var (turn, high, who, holds) in new[] { (-5.0, 0.8, 13, OstrinYellow), (22, 2.2, 6, ShopRed.Lighter(40)),
            (150, 1.4, 17, CraneBlue) })
        {
            f.Use(Strap).Beam(On(high + 1, turn, 0.3), On(Top, turn, 0.02), 0.025);
            OnWall(f, high, turn, rock => Figures.Climb(f, who, holds, rock));
        }
        OnWall(f, 0.6, 50, rock => Figures.ClimbingChild(f, 4, CraneBlue.Lighter(20), rock));
        f.At((0.2, Top, 0.2), () => Figures.CheeringChild(f, 1), yaw: 10);
        f.At((-2.95, 0.06, 4.3), () => Figures.Point(f, 15), yaw: 150).At((4.6, 0.06, 2.4), () => Figures.Belay(f, 19, ahead: 3.5, Top),
            yaw: 246);
        f.Use(Galvanised).Beam((0.5, Top - 0.1, 0.3), (1.4, Top + 0.06, 0.98), 0.07); // holds his rope clear of the overhang
    }
}
