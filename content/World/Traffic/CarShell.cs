using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Traffic;

/// <summary>
/// The skin of an everyday car. Ribs run from the sill over shoulder and window to the roof's crown; towards both ends they fan out, so
/// that nose and tail are round from above, too.
/// </summary>
internal sealed class CarShell
{
    /// <summary>The points of a rib. Below a window Foot and Pane lie in one place: there the skin has an edge.</summary>
    public const int Lip = 0, Sill = 1, Bumper = 2, Flank = 3, Shoulder = 4, Belt = 5, Foot = 6, Pane = 7, Eave = 8, Rail = 9,
        Crown = 10;

    /// <summary>What is drawn of a rib from afar and from near: the strip between both crowns is one flat patch.</summary>
    private static readonly int[]
        farPoints = [Lip, Sill, Shoulder, Pane, Eave, Rail, Crown], allPoints = [.. Enumerable.Range(0, Crown + 1)];

    /// <summary>Without the bumper's edge, its plastic would reach up to the shoulders.</summary>
    private static readonly int[] ruggedFarPoints = [Lip, Sill, Bumper, .. farPoints[2..]];

    /// <summary>How far the skin draws in at each point up to the window's foot: on flanks, at ends, and at wheels.</summary>
    private static readonly double[]
        drawnIn = [0.05, 0.012, 0, 0.018, 0.002, 0.05, 0.075], drawnInAtEnds = [0.09, 0.03, 0, 0.035, 0.05, 0.085, 0.1],
        flared = [0.03, 0.022, 0.008, 0.008, 0, 0, 0];

    /// <summary>Ribs of the nose: how far their two ends lie behind its tip, and the share of the car's width that they reach.</summary>
    private static readonly (double Middle, double Back, double Width)[] fan =
        [(Car.Overhang, 0, 0), (Car.Overhang, 0.012, 0.42), (Car.Overhang + 0.003, 0.032, 0.63), (0.14, 0.1, 0.89), (0.18, 0.19, 0.965),
            (0.34, 0.34, 1)];

    /// <summary>Shares of a wheel arch's radius at which ribs stand.</summary>
    private static readonly double[] archRibs = [-1, -0.86, -0.32, 0.32, 0.86, 1];

    /// <summary>The black strip before a windscreen, from which the wipers rise.</summary>
    private const double Cowl = 0.05;

    /// <summary>A patch that is narrower is an edge.</summary>
    private const float Edge = 0.001f;

    private readonly Car car;
    private readonly bool coarse;
    private readonly Rib[] ribs;

    /// <param name="Middle">Where it meets the car's middle.</param>
    private readonly record struct Rib(double Middle, double X, double Z, Point[] Points);

    public CarShell(Car car, bool coarse)
    {
        this.car = car;
        this.coarse = coarse;
        Rib[] feet = [.. Feet()];
        ribs = new Rib[feet.Length];
        for (int i = 0; i < feet.Length; i++)
        {
            Rib before = feet[Math.Max(i - 1, 0)], after = feet[Math.Min(i + 1, feet.Length - 1)];
            ribs[i] = feet[i] with { Points = PointsOf(feet[i], Outwards(after.X - before.X, after.Z - before.Z)) };
        }
    }

    /// <summary>The rib so many steps from the tip of the nose.</summary>
    public double FromNose(double steps) => ribs.Length - 1 - steps;

    /// <summary>The number of the rib that would stand at a place between the ends, with its fraction.</summary>
    public double RibAt(double x)
    {
        int after = Math.Max(1, Array.FindIndex(ribs, rib => rib.Middle > x));
        return after - 1 + (x - ribs[after - 1].Middle) / (ribs[after].Middle - ribs[after - 1].Middle);
    }

    /// <summary>A place on the skin by the numbers of rib and point, both with fractions.</summary>
    public Point At(double rib, double point, double lift = 0)
    {
        int i = Math.Min((int)rib, ribs.Length - 2), j = Math.Min((int)point, Crown - 1);
        if (j == Foot && Vector3.Distance(Form.V(ribs[i].Points[Foot]), Form.V(ribs[i].Points[Pane])) < Edge)
        {
            j = Belt;
            point = Foot;
        }
        float along = (float)(rib - i), up = (float)(point - j);
        var (a, b, c, d) = CornersOf(i, j);
        Vector3 outwards = Vector3.Cross(Vector3.Lerp(b - a, d - c, up), Vector3.Lerp(c - a, d - b, along));
        Vector3 place = OnPatch(a, b, c, d, along, up) + Vector3.Normalize(outwards) * (float)lift;
        return (place.X, place.Y, place.Z);
    }

    /// <summary>Both halves at once, or the light would break along the car's middle.</summary>
    public void Draw(Form f, Finish paint)
    {
        int[] right = !coarse ? allPoints : car.IsRugged ? ruggedFarPoints : farPoints;
        int[] points = [.. right, .. right.Reverse()];
        f.Loft(Array.ConvertAll(ribs, PointsAcross), (i, j) => FinishOf(i, Math.Min(points[j], points[j + 1]), paint));

        Point[] PointsAcross(Rib rib)
        {
            Point[] half = Array.ConvertAll(right, point => rib.Points[point]);
            return [.. half, .. half.Reverse().Select(static at => (Point)(at.X, at.Y, -at.Z))];
        }
    }

    /// <summary>The dark inside of the wheel arches.</summary>
    public void DrawWheelHouses(Form f)
    {
        const double Skin = 0.02, Deep = 0.25;
        double outside = car.Width / 2 - Skin, inside = car.Width / 2 - Deep, foot = LowestAt(0);
        foreach (double axle in new[] { -car.Axle, car.Axle })
        {
            Flat[] rim = Array.ConvertAll(archRibs, t => (Flat)(axle + t * car.Arch, LowestAt(axle + t * car.Arch * 0.9999)));
            Flat[] arch = [(axle - car.Arch, foot), .. rim, (axle + car.Arch, foot)];
            f.Use(Rubber).Skin(ArchAt(outside), ArchAt(inside));

            Point[] ArchAt(double z) => Array.ConvertAll(arch, p => (Point)(p.X, p.Y, z));
        }
    }

    /// <summary>Lays a piece of something else close on the skin: lamps, gaps between panels.</summary>
    public void Inlay(Form f, double fromRib, double toRib, double fromPoint, double toPoint, double lift)
    {
        const double Line = 0.35; // anything narrower has to follow the folds within the patches, too
        double middleRib = (fromRib + toRib) / 2, middlePoint = (fromPoint + toPoint) / 2;
        double[] along = Steps(fromRib, toRib, toPoint - fromPoint < Line ? i => FoldAt(i, (int)middlePoint, middlePoint % 1) : null);
        double[] up = Steps(fromPoint, toPoint, toRib - fromRib < Line ? j => FoldAt((int)middleRib, j, middleRib % 1) : null);
        f.Skin([.. up.Reverse().Select(point => Array.ConvertAll(along, rib => At(rib, point, lift)))]);
    }

    /// <summary>Bends where the skin does: from patch to patch, and at the folds within them if `foldIn` tells where they are.</summary>
    private static double[] Steps(double from, double to, Func<int, double>? foldIn)
    {
        const double Apart = 0.02;
        var steps = new List<double> { from };
        for (int patch = (int)from; patch < to; patch++)
        {
            if (patch > from) steps.Add(patch);
            if (foldIn?.Invoke(patch) is { } fold && patch + fold > steps[^1] + Apart && patch + fold < to - Apart) steps.Add(patch + fold);
        }
        return [.. steps, to];
    }

    /// <summary>Where on one side of a patch one meets its fold, coming from the given place on the other.</summary>
    private double FoldAt(int rib, int point, double across)
    {
        int i = Math.Min(rib, ribs.Length - 2), j = Math.Min(point, Crown - 1);
        var (a, b, c, d) = CornersOf(i, j);
        if (Vector3.Distance(a, b) < Edge || Vector3.Distance(a, c) < Edge) return 0; // it has no fold
        return IsFoldedUpwards(a, b, c, d) ? across : 1 - across;
    }

    /// <summary>Of the patch between a rib and the next, and between a point and the one above it: the two lower ones first.</summary>
    private (Vector3 A, Vector3 B, Vector3 C, Vector3 D) CornersOf(int rib, int point)
    {
        Point[] here = ribs[rib].Points, next = ribs[rib + 1].Points;
        return (Form.V(here[point]), Form.V(next[point]), Form.V(here[point + 1]), Form.V(next[point + 1]));
    }

    private static bool IsFoldedUpwards(Vector3 a, Vector3 b, Vector3 c, Vector3 d) => Form.IsSplitUpwards(a, b, d, c);

    /// <summary>On the two triangles of a patch: `a` and `b` are its lower corners, `c` and `d` those above them.</summary>
    private static Vector3 OnPatch(Vector3 a, Vector3 b, Vector3 c, Vector3 d, float along, float up)
    {
        if (IsFoldedUpwards(a, b, c, d))
            return along >= up ? a + (b - a) * along + (d - b) * up : a + (c - a) * up + (d - c) * along;
        return along + up <= 1 ? a + (b - a) * along + (c - a) * up : d + (c - d) * (1 - along) + (b - d) * (1 - up);
    }

    private static Flat Outwards(double x, double z)
    {
        double length = Math.Sqrt(x * x + z * z);
        return (-z / length, x / length);
    }

    private IEnumerable<Rib> Feet()
    {
        double half = car.Width / 2;
        foreach (var (middle, back, width) in fan) yield return new(car.Tail + middle, car.Tail + back, width * half, []);
        foreach (double x in BetweenTheEnds()) yield return new(x, x, half, []);
        foreach (var (middle, back, width) in fan.Reverse()) yield return new(car.Nose - middle, car.Nose - back, width * half, []);
    }

    private double[] BetweenTheEnds()
    {
        double tail = car.Tail + fan[^1].Middle, nose = car.Nose - fan[^1].Middle;
        const double Near = 0.055; // a rib of a window serves the arch below it, too
        double[] windows = [car.Rear.X, car.Rear.Y, car.Screen.X, car.Screen.Y, car.Screen.Y + Cowl, .. car.Posts];
        IEnumerable<double> arches = coarse
            ? []
            : archRibs.SelectMany(t => new[] { -car.Axle, car.Axle }.Select(axle => axle + t * car.Arch)
                .Where(x => Math.Abs(t) == 1 || !windows.Any(window => Math.Abs(window - x) < Near)));
        double[] edges = [car.Rear.X, car.Screen.Y]; // twice in one place: there the skin has an edge
        return [.. arches.Concat(windows).DistinctBy(static x => Math.Round(x, 3)).Concat(edges)
            .Where(x => x > tail + 0.005 && x < nose - 0.005).Order()];
    }

    private bool IsAtWheel(double x) => Math.Abs(Math.Abs(x) - car.Axle) < car.Arch - 1e-4;

    private double LowestAt(double x)
    {
        const double Raised = 0.05, Behind = 0.1; // bumpers end higher than sills
        double off = Math.Abs(x) - car.Axle;
        if (!coarse && IsAtWheel(x)) return car.Wheel + Math.Sqrt(car.Arch * car.Arch - off * off);
        return car.Wheel * 0.62 + (off > car.Arch + Behind ? Raised : 0);
    }

    private Point[] PointsOf(Rib foot, Flat outwards)
    {
        double low = LowestAt(foot.X), waist = car.WaistAt(foot.Middle), room = waist - low, ends = outwards.X * outwards.X;
        double rise = car.TopAt(foot.Middle) - waist, house = HouseShare(rise), flare = !coarse && IsAtWheel(foot.X) ? 1 : 0;
        double[] heights =
        [
            low, low + Math.Min(0.045, 0.2 * room), low + 0.4 * room, Math.Max(waist - 0.15, low + 0.6 * room),
            Math.Max(waist - 0.05, low + 0.8 * room), waist, waist + 0.018 * house,
        ];
        var points = new Point[Crown + 1];
        for (int i = 0; i <= Foot; i++)
        {
            double inwards = (double.Lerp(drawnIn[i], drawnInAtEnds[i], ends) - flare * flared[i]) * (i >= Belt ? car.Ledge : 1);
            points[i] = (foot.X - outwards.X * inwards, heights[i], foot.Z - outwards.Y * inwards);
        }
        Flat[] above = Above(rise, house);
        for (int i = 0; i < above.Length; i++)
            points[Pane + i] = (double.Lerp(foot.Middle, points[Foot].X, above[i].X), waist + above[i].Y, points[Foot].Z * above[i].X);
        return points;
    }

    /// <summary>Between a bonnet, which is nearly flat, and a roof on windows.</summary>
    private static double HouseShare(double rise)
    {
        const double Bonnet = 0.08, House = 0.25;
        return Math.Clamp((rise - Bonnet) / (House - Bonnet), 0, 1);
    }

    /// <summary>What lies over the window's foot: the share of the way out from the car's middle, and the height above the waist.</summary>
    private Flat[] Above(double rise, double house)
    {
        const double Pillar = 0.08, Bulge = 2.6;
        double half = car.Width / 2 - drawnIn[Foot] * car.Ledge, pane = Math.Clamp(rise - 0.075, 0, 0.68);
        double eave = 1 - car.Lean * pane / half;
        Flat[] roof = [(1, 0.018), (eave, pane), (eave - Pillar / half, rise - 0.03), (eave * 0.5, rise - 0.007)];
        double[] bonnet = [0.97, 0.92, 0.8, 0.45];
        return [.. bonnet.Select((share, i) =>
            (double.Lerp(share, roof[i].X, house), double.Lerp(rise * (1 - Math.Pow(share, Bulge)), roof[i].Y, house)))];
    }

    /// <summary>Of the patch between a rib and the next, and between a point and the one above it.</summary>
    private Finish FinishOf(int rib, int point, Finish paint)
    {
        const int LampFrom = 2, LampTo = 3;
        double x = (ribs[rib].Middle + ribs[rib + 1].Middle) / 2;
        int toTail = rib, toNose = ribs.Length - 2 - rib;
        bool isLamp = !coarse && toNose is LampFrom or LampTo, isFront = !coarse && toNose < LampFrom;
        return point switch
        {
            Lip => IsAtWheel(x) && !car.IsRugged ? paint : Plastic,
            Sill => car.IsRugged && Math.Abs(x) > car.Axle + car.Arch ? Plastic : paint,
            Flank or Shoulder when isLamp => CarGlass,
            Flank when isFront && toNose < car.Grille => Plastic,
            Belt when car.HasWindows(x) => Plastic,
            Pane when car.IsSideWindow(x) || car.IsVan && toTail < LampFrom => CarGlass,
            Pane when car.HasWindows(x) => Plastic,
            Rail or Crown when car.IsScreen(x) => CarGlass,
            Rail or Crown when x > car.Screen.Y && x < car.Screen.Y + Cowl => Plastic,
            _ => paint,
        };
    }
}
