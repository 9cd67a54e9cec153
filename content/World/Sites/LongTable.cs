using Kr.Content.World.Buildings;
using Kr.Content.World.Finishing;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Sites;

/// <summary>A table for the whole street, on rugs over gravel that was rolled today. The road lies along x.</summary>
internal static class LongTable
{
    private const double Ground = 0.14;

    /// <summary>Between the two parts one can still see how well the road sheds water, or a marble, and get into the manhole.</summary>
    private static readonly (double From, double To)[] parts = [(-12, -3.4), (5.5, 19)];

    /// <summary>What lies below them, in whole squares.</summary>
    private static readonly (double From, double To)[] floors = [(-13.2, -2.8), (4.9, 20.4)];

    /// <summary>Metres between the lines of lamps across the street.</summary>
    private const double LampsEach = 4.2;

    public static void Build(Form f, double length, double kerb)
    {
        foreach (var (from, to) in floors) Floor(f, from, to);
        f.At((0, Ground, 0), () =>
        {
            Feast(f, parts[0].From, parts[0].To, flees: GetsAway + 1);
            Feast(f, parts[1].From, parts[1].To);
        });
        f.At((-2.2, Ground, -1.5), () => Figures.Walk(f, 9), yaw: 80);
        Boules(f);
        MarbleTest(f);
        for (double x = parts[0].From; x < parts[^1].To + 1; x += LampsEach)
        {
            Lights.Festoon(f, (x, 4.2, -kerb - 1.5), (x + 2, 4.2, kerb + 1.5), 0.7);
            double aside = (int)Math.Round(x / LampsEach) % 2 == 0 ? 1.4 : -1.4; // in one row they would outshine each other
            f.Use(FrameDark).Beam((x + 1, 3.5, aside), (x + 1, 2.9, aside), 0.015);
            f.At((x + 1, 2.9, aside), () => Lights.Paper(f, (int)x + 20), scale: 1.3);
        }
        foreach (double x in new[] { -5.4, 9 }) LittleThings.Bunting(f, (x, 5.8, -kerb - 3.4), (x + 0.8, 5.8, kerb + 3.4), 0.6);
        Shops(f, kerb);
    }

    /// <summary>A laid table along x, with those who eat at it on both sides.</summary>
    /// <param name="greets">Seconds of the film after which some of those who look along +z leap up and wave.</param>
    /// <param name="flees">Seconds after which those at the left end run away, for something comes.</param>
    public static void Feast(Form f, double from, double to, double greets = double.MaxValue, double flees = double.MaxValue)
    {
        Table(f, from, to);
        for (double x = from + 0.7; x < to; x += 1.05)
            foreach (int side in new[] { -1, 1 })
            {
                if (flees < double.MaxValue && side < 0 && x < from + 1)
                {
                    f.At((x, 0, -0.95), () => Hungry(f));
                    continue;
                }
                bool isInDanger = x < from + InDanger;
                Guest(f, x, side, side < 0 ? greets : double.MaxValue, isInDanger ? flees + 0.3 * (x - from) : double.MaxValue);
            }
    }

    /// <summary>Metres along the street to whoever sits at the left end of the long table and doesn't flee.</summary>
    private const double EatsOn = -11.3;

    /// <summary>She has her back to the marble and eats on. The cake comes down on her head, and she lifts it like a hat.</summary>
    private static void Hungry(Form f)
    {
        int who = Figures.Grandma + 2; // in red
        Chair(f);
        f.Moving(Motions.Except(Greets, Found), eats => Figures.Eat(eats, who))
            .Moving(Motions.Between(Greets, Found), greets => Figures.LiftOnSeat(greets, who));
    }

    /// <summary>Metres from the left end of a table.</summary>
    private const double InDanger = 4;

    /// <summary>Boards that lie level on the cambered road, and rugs from the living rooms of the whole street.</summary>
    private static void Floor(Form f, double from, double to)
    {
        const double Half = 2.6, Rug = 2.6;
        f.Use(WoodPale).Block((from, -0.1, -Half), (to, Ground - 0.025, Half));
        int rugs = (int)Math.Round((to - from) / Rug);
        double each = (to - from) / rugs;
        for (int i = 0; i < rugs; i++)
            f.At((from + (i + 0.5) * each, Ground, i % 2 * 0.08 - 0.04), () =>
                LivingRoomRug(f, each / 2 - 0.03, 2.34, i + (from > 0 ? 1 : 0)), yaw: i * 7 % 3 * 0.5 - 0.5);
    }

    private static readonly Finish cream = new(0xB9A888, SurfaceKind.Cloth), red = new(0x7C2A26, SurfaceKind.Cloth),
        indigo = new(0x2E4560, SurfaceKind.Cloth), ochre = new(0x8C5A2C, SurfaceKind.Cloth), green = new(0x46573C, SurfaceKind.Cloth);

    private static readonly (Finish Field, Finish Border)[] weaves =
        [(red, indigo), (indigo, ochre), (ochre, red), (green, red)];

    /// <summary>A border of lozenges between two lines, more of them in the field, and fringes. Its upper side is the ground.</summary>
    private static void LivingRoomRug(Form f, double half, double length, int number)
    {
        const double Hem = 0.1, Line = 0.045, Border = 0.3, Pile = 0.004;
        var (field, border) = weaves[number % weaves.Length];
        f.Use(field.Lighter(-14)).Block((-half, -0.024, -length), (half, -Pile, length));
        if (f.Coarse) return;
        double inside = 0;
        foreach (var (finish, wide) in new[] { (field, Hem), (cream, Line), (border, Border), (cream, Line) })
        {
            Frame(f.Use(finish), half - inside, length - inside, wide);
            inside += wide;
        }
        f.Use(field).Floor(inside - half, inside - length, half - inside, length - inside, 0);
        double middle = Hem + Line + Border / 2;
        foreach (int side in new[] { -1, 1 })
        {
            for (double z = middle - length; z < length - middle + 0.01; z += 2 * (length - middle) / 12)
                Lozenge(f, side * (half - middle), z, 0.09, cream);
            for (double x = 0; x < half - middle - 0.1; x += 0.34)
                foreach (int end in new[] { -1, 1 }) Lozenge(f, side * x, end * (length - middle), 0.09, cream);
            for (int i = 0; i < 3; i++)
            {
                Lozenge(f, 0, side * (0.35 + i * 0.62), 0.27, border);
                Lozenge(f, 0, side * (0.35 + i * 0.62), 0.13, cream, 2 * Pile);
            }
            for (double x = 0.03 - half; x < half; x += 0.07) // fringes
                f.Use(cream).Floor(x, side > 0 ? length : -length - 0.12, x + 0.035, side > 0 ? length + 0.12 : -length, -0.018);
        }
    }

    private static void Frame(Form f, double half, double length, double wide) => f.Floor(-half, -length, half, wide - length, 0)
        .Floor(-half, length - wide, half, length, 0).Floor(-half, wide - length, wide - half, length - wide, 0)
        .Floor(half - wide, wide - length, half, length - wide, 0);

    private static void Lozenge(Form f, double x, double z, double size, Finish finish, double y = 0.004) =>
        f.Use(finish).Pane((x - size, y, z), (x, y, z + size), (x + size, y, z), (x, y, z - size));

    /// <summary>Seconds of the film after which the marble gets away, touches the table, and after which the cake has landed.</summary>
    private const double GetsAway = 3.4, Touches = 7.1, Lands = 8.15;

    /// <summary>Seconds after which whoever has got the cake lifts it like a hat.</summary>
    private const double Greets = Lands + 0.65;

    /// <summary>Seconds after which the children have found the marble again, and somebody has baked another cake.</summary>
    private const double Found = 60;

    /// <summary>Where the cake stands on its foot at the table's end, over the rugs.</summary>
    private static readonly Point cakesPlace = (-11.7, High + 0.5, 0);

    /// <summary>
    /// Whoever wants to know whether a road is level needs a marble, and the children have found the largest. It rolls down the middle of
    /// the road without a swerve, and all leap up but one, who is still eating. It only just touches the cake. The cake is hers.
    /// </summary>
    private static void MarbleTest(Form f)
    {
        const double Crown = 0.1, Radius = 1.9, From = -23.4, To = -13.84;
        f.At((From, Crown + Radius, 0), () => f.Moving(static seconds =>
        {
            if (seconds >= Found) return null;
            double gone = Math.Clamp(seconds - GetsAway, 0, Touches - GetsAway) / (Touches - GetsAway);
            double rocks = Math.Max(0, seconds - Touches);
            double rolled = (To - From) * gone * (0.4 + 0.6 * gone) - 0.25 * (1 - Math.Exp(-3 * rocks) * Math.Cos(4 * rocks));
            return (new((float)rolled, 0, 0), Turn.About(Vector3.UnitZ, (float)-double.RadiansToDegrees(rolled / Radius)));
        }, static marble => CatsEye(marble, Radius)));
        f.At((0, Ground, 0), () => CakeInDanger(f));
        Surprises.Hurries(f, (GetsAway + 1.6, 0.9, Found), ((-12.9, Ground, 2.9), (-12.4, Ground, 1.9)), -90,
            (static waits => Figures.Child(waits, 2), static runs => Figures.RunningChildOn(runs, 2),
            static there => Surprises.Reacts(there, Lands + 0.25, static stops => Figures.StoppingChild(stops, 2),
                static laughs => laughs.At((0, 0, 0), () => Figures.CheeringChild(laughs, 2), yaw: 200))));
        foreach (int side in new[] { -1, 1 }) // they have pushed
            Surprises.Hurries(f, (GetsAway + 0.4, 5.2, Found), ((From - 0.6, Crown, side * 2.5), (To - 0.2, Crown, side * 2.4)), 90,
                (pushes => pushes.At((0, 0, 0), () => Figures.CheeringChild(pushes, side + 4), yaw: 90),
                runs => Figures.RunningChildOn(runs, side + 4), there => Figures.StartledChild(there, side + 4)));
    }

    /// <summary>It topples off its foot as the marble touches the table, and fits whoever still sits there like a hat.</summary>
    private static void CakeInDanger(Form f)
    {
        f.At((cakesPlace.X, High, 0), () => f.Use(FrameWhite).Cone((0, 0, 0), (0, 0.05, 0), 0.2, 0.06, 20, 0)
            .Cylinder((0, 0.05, 0), (0, 0.46, 0), 0.04, 12, 0).Cylinder((0, 0.46, 0), (0, 0.5, 0), 0.47, 32, 0.01));
        Func<double, Point> falls = Motions.Thrown(cakesPlace, (EatsOn + 0.02, 1.41, -0.84), 0.95);
        f.Moving(seconds =>
        {
            const double Leans = 32, Rests = 7, Calmer = 4, Beat = 15, Lifted = 0.17; // degrees; then in a second; metres
            if (seconds >= Found) return (Form.V(cakesPlace), Quaternion.Identity);
            double share = Math.Clamp((seconds - Touches) / (Lands - Touches), 0, 1), since = Math.Max(0, seconds - Lands);
            double leans = Leans * Math.Sin(Math.PI * share) + Rests * share + 6 * Math.Exp(-Calmer * since) * Math.Sin(Beat * since);
            Vector3 up = Vector3.UnitY * (float)(Lifted * Motions.Eased(seconds, Greets - 0.05, Greets + 0.2));
            return (Form.V(falls(share)) + up, Turn.About(Vector3.UnitX, (float)-leans));
        }, WeddingCake);
        f.Light((cakesPlace.X - 0.6, 1.9 + High, -2.2), (cakesPlace.X - 0.3, 0.8 + High, 0));
    }

    /// <summary>Three tiers with cream round each, and a cherry.</summary>
    private static void WeddingCake(Form f)
    {
        const int Blobs = 14;
        const double Tier = 0.24;
        for (int tier = 0; tier < 3; tier++)
        {
            double low = tier * Tier, radius = 0.42 - tier * 0.12;
            f.Use(tier == 1 ? BlossomRose.On(SurfaceKind.Cloth) : Linen).Cylinder((0, low, 0), (0, low + Tier, 0), radius, 36, 0.03);
            f.Use(tier == 1 ? Linen : BlossomRose.On(SurfaceKind.Cloth));
            for (int i = 0; i < (f.Coarse ? 0 : Blobs); i++)
            {
                (double sin, double cos) = Math.SinCos(i * Math.Tau / Blobs);
                f.Limb(8, ((radius * cos, low + Tier - 0.02, radius * sin), 0.045),
                    ((radius * cos, low + Tier + 0.02, radius * sin), 0.02));
            }
        }
        f.Use(ShopRed.Lighter(14).On(SurfaceKind.Lacquer))
            .Limb(f.Coarse ? 6 : 16, ((0, 3 * Tier + 0.04, 0), 0.07), ((0, 3 * Tier + 0.08, 0), 0.07));
    }

    /// <summary>Clear glass, through which one sees the street behind, round a ribbon that winds along its axis.</summary>
    private static void CatsEye(Form f, double radius)
    {
        const double Reach = 0.84, Wide = 0.5, Winds = 200; // shares of the radius, and degrees from end to end
        Finish[] stripes = [CraneBlue, FrameWhite, OstrinYellow, FrameWhite, CraneBlue];
        int steps = f.Coarse ? 6 : 28;
        Point[][] ribbon = [.. Enumerable.Range(0, steps + 1).Select(i =>
        {
            double along = 2.0 * i / steps - 1, half = radius * Wide * Math.Sqrt(1 - along * along);
            (double sin, double cos) = Math.SinCos(double.DegreesToRadians(Winds * along / 2));
            return Enumerable.Range(0, stripes.Length + 1).Select(row =>
            {
                double away = half * (2.0 * row / stripes.Length - 1);
                return new Point(away * cos, away * sin, radius * Reach * along);
            }).ToArray();
        })];
        Finish Stripe(int _, int row) => stripes[row].On(SurfaceKind.Lacquer);
        f.Loft(ribbon, Stripe).Loft([.. ribbon.Reverse()], Stripe);

        int rings = f.Coarse ? 8 : 24;
        f.Use(clear).Lathe((0, -radius, 0), (0, radius, 0), f.Coarse ? 12 : 48, [.. Enumerable.Range(0, rings + 1).Select(ring =>
        {
            (double sin, double cos) = Math.SinCos(Math.PI * ring / rings);
            return new Flat(radius * (1 - cos), radius * sin);
        })]);
    }

    private static readonly Finish clear = new(0x8CC4D8, SurfaceKind.Glass);

    /// <summary>The shops have carried out what they sell.</summary>
    private static void Shops(Form f, double kerb)
    {
        double front = kerb + 5;
        f.At((-3, 0.1, front), () => StreetLife.Flowers(f), yaw: 205)
            .At((3, 0.1, front - 0.6), () => StreetLife.Band(f), yaw: 215).At((9, 0.1, front), () => StreetLife.Books(f), yaw: 200);
        f.At((-1.6, 0.1, -kerb - 3.8), () => StreetLife.IceCart(f), yaw: -20).At((4, 0.1, -front), () => StreetLife.Books(f), yaw: -15);
    }

    private static void Guest(Form f, double x, int side, double greets, double flees)
    {
        int who = (int)(x * 7) + side + 120;
        if (who % 7 == 3) return;
        f.At((x, 0, side * 0.95), () =>
        {
            Chair(f);
            if (greets < double.MaxValue && who % 2 == 0)
                Surprises.Reacts(f, greets + who % 5 * 0.08, sits => Figures.Sit(sits, who),
                    waves => waves.At((0, 0, -0.5), () => Figures.Cheer(waves, who)));
            else if (flees < double.MaxValue)
                Surprises.Hurries(f, (flees, 1.2, Found), ((0, 0, 0), (side * -3.6, 0, -1.6)), side * 60,
                    (sits => Figures.Sit(sits, who), runs => Figures.HurryOn(runs, who), looks => Figures.Startle(looks, who)));
            else if (who % 6 == 1) Figures.SittingChild(f, who);
            else Figures.Sit(f, who);
        }, yaw: side > 0 ? 180 : 0);
    }

    private const double High = 0.76;

    private static void Table(Form f, double from, double to)
    {
        const double Half = 0.5, Each = 1.05;
        f.Stands("Table", (from, 0.3, -Half), (to, High, Half));
        f.Use(Linen).Box((from, High - 0.02, -Half), (to, High, Half), 0);
        foreach (double z in new[] { -Half, Half }) f.Box((from, High - 0.3, z - 0.005), (to, High, z + 0.005), 0);
        f.Use(ShopRed.On(SurfaceKind.Cloth)).Floor(from, -0.16, to, 0.16, High + 0.005).Use(WoodPale);
        for (double x = from + 0.3; x < to; x += 2) f.Block((x, 0, -0.3), (x + 0.07, High - 0.02, 0.3));
        int dish = 1;
        for (double x = from + 0.7; x < to && !f.Coarse; x += Each)
        {
            foreach (double z in new[] { -0.36, 0.36 }) Cover(f, x, z);
            f.At((x, High, 0), () => Dish(f, dish++), yaw: dish * 50 % 40 - 20).At((x + Each / 2, High, 0), () => Dish(f, dish++));
        }
    }

    /// <summary>A full plate and a glass.</summary>
    private static void Cover(Form f, double x, double z)
    {
        Finish food = ((int)(x * 5) & 3) switch { 0 => PipeOrange, 1 => Straw, 2 => Moss, _ => ShopRed };
        f.Use(FrameWhite).Cylinder((x, High, z), (x, High + 0.015, z), 0.12, 10, 0).Use(food.On(SurfaceKind.Cloth))
            .Cone((x, High + 0.015, z), (x, High + 0.05, z), 0.075, 0.04, 8, 0)
            .Use(z < 0 ? Mustard.On(SurfaceKind.Lacquer) : ShopRed.Lighter(20))
            .Cylinder((x + 0.2, High, z * 0.8), (x + 0.2, High + 0.13, z * 0.8), 0.03, 8, 0);
    }

    /// <summary>Everybody has brought what he cooks best.</summary>
    private static void Dish(Form f, int number)
    {
        switch (number % 8)
        {
            case 0: // soup
                f.Use(MarnockBlue).Lathe((0, 0, 0), (0, 1, 0), 14, (0, 0.09), (0.05, 0.16), (0.15, 0.17), (0.17, 0.18), (0.22, 0.1),
                    (0.24, 0.025), (0.28, 0.03), (0.29, 0)).Tube(0.014, 0.02, (-0.16, 0.1, 0), (-0.23, 0.13, 0), (-0.16, 0.15, 0))
                    .Tube(0.014, 0.02, (0.16, 0.1, 0), (0.23, 0.13, 0), (0.16, 0.15, 0));
                break;
            case 1: // a cake in three tiers
                f.Use(FrameWhite).Cylinder((0, 0, 0), (0, 0.04, 0), 0.17, 14, 0);
                for (int i = 0; i < 3; i++) f.Use(i == 1 ? BlossomRose.On(SurfaceKind.Cloth) : Linen)
                    .Cylinder((0, 0.04 + i * 0.09, 0), (0, 0.13 + i * 0.09, 0), 0.15 - i * 0.04, 14, 0.015);
                Heap(f, 0.31, 1, 0.05, ShopRed);
                break;
            case 2:
                f.Use(WoodPale).Cone((0, 0, 0), (0, 0.09, 0), 0.1, 0.18, 12, 0);
                Heap(f, 0.09, 9, 0.055, ShopRed, Mustard, PipeOrange, QuistGreen);
                break;
            case 3: // loaves
                foreach (double z in new[] { -0.07, 0.07 }) f.Use(Straw.Lighter(-18)).Box((-0.2, 0, z - 0.06), (0.2, 0.11, z + 0.06), 0.04);
                break;
            case 4: // a fish as long as an arm
                f.Use(FrameWhite).Box((-0.3, 0, -0.12), (0.3, 0.02, 0.12), 0.01).Use(Zinc.Lighter(20))
                    .Limb(8, ((-0.27, 0.06, 0), 0.02), ((-0.14, 0.06, 0), 0.05), ((0.05, 0.06, 0), 0.055), ((0.2, 0.06, 0), 0.018))
                    .Top(0.05, 0.07, 0, (0.19, 0), (0.28, -0.07), (0.28, 0.07));
                break;
            case 5:
                Lights.Candle(f);
                break;
            case 6:
                f.Use(MarnockBlue).Cone((0, 0, 0), (0, 0.1, 0), 0.1, 0.17, 12, 0);
                Plants.Undergrowth.Bush(f.Use(MarnockBlue), number, 0.34, 0.24, 14, LeafLime);
                break;
            default: // flowers in a jug
                f.Use(FrameWhite).Lathe((0, 0, 0), (0, 1, 0), 10, (0, 0.06), (0.1, 0.08), (0.2, 0.045), (0.22, 0.05));
                f.At((0, 0.16, 0), () => Plants.Undergrowth.Bush(f, number, 0.4, 0.32, 18, BlossomRose));
                break;
        }
    }

    private static void Heap(Form f, double y, int count, double size, params Finish[] colours)
    {
        for (int i = 0; i < count; i++)
        {
            (double sin, double cos) = Math.SinCos(i * 2.4);
            double away = count == 1 ? 0 : 0.038 * Math.Sqrt(i) * 1.1;
            f.Use(colours[i % colours.Length]).Lathe((cos * away, y + 0.06 - away * 0.5, sin * away), (cos * away, 9, sin * away), 8,
                (0, 0.01), (size * 0.4, size * 0.9), (size, size), (size * 1.6, size * 0.7), (size * 1.9, 0));
        }
    }

    private static void Chair(Form f)
    {
        f.Use(Larch).Block((-0.2, 0.43, -0.2), (0.2, 0.47, 0.2)).Block((-0.2, 0.6, -0.23), (0.2, 0.9, -0.2));
        foreach (double x in new[] { -0.19, 0.16 })
            f.Block((x, 0, -0.23), (x + 0.03, 0.9, -0.2)).Block((x, 0, 0.17), (x + 0.03, 0.43, 0.2));
    }

    /// <summary>Nowhere does a ball roll better. Those who play boules here have cleared the lane.</summary>
    private static void Boules(Form f) => f.At((-19.4, 0.07, 0), () =>
    {
        f.Use(Larch);
        foreach (double z in new[] { -2.7, 2.7 }) f.Beam((-3.4, 0.05, z), (3.2, 0.05, z), 0.12, 0.16);
        f.At((-0.6, 0, -4.4), () => Figures.Point(f, 7), yaw: 10).At((-2.2, 0, -4.7), () => Figures.Watch(f, 8), yaw: 10);
    });
}
