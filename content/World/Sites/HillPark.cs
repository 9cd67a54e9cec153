using Kr.Content.World.Buildings;
using Kr.Content.World.Finishing;
using Kr.Content.World.Plants;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Sites;

/// <summary>
/// A park round a hill that children have voted for. In winter one sledges there; now one rolls, flies kites and looks over the roofs.
/// </summary>
internal static class HillPark
{
    /// <param name="heightAt">Of the hill over a place (x, z) of the site.</param>
    public static void Build(Form f, Func<double, double, double> heightAt)
    {
        Way(f, heightAt);
        Top(f, heightAt);
        Slope(f, heightAt);
        Foot(f);
    }

    /// <summary>How far the way up swings to the side at a place.</summary>
    private static double WayAt(double z)
    {
        const double Foot = 18, Top = -4, Swing = 3.8;
        return Swing * Math.Sin(Math.Tau * Relief.Ease((float)((Foot - z) / (Foot - Top)))); // straight on at both ends
    }

    /// <summary>It winds up between low lamps.</summary>
    private static void Way(Form f, Func<double, double, double> heightAt)
    {
        const double Stride = 0.5;
        for (double z = 20.4; z > -7.4; z -= Stride)
        {
            double x = WayAt(z), y = heightAt(x, z), slope = (WayAt(z - 0.1) - x) / 0.1;
            f.At((x, y, z), () => f.Use(y < 0.1 ? Clinker : Flagstones).Box((-1.1, -0.4, -0.3), (1.1, 0.06, 0.26), 0).Use(WoodDark)
                .Box((-1.22, -0.4, -0.3), (-1.1, 0.16, 0.3), 0).Box((1.1, -0.4, -0.3), (1.22, 0.16, 0.3), 0),
                yaw: double.RadiansToDegrees(Math.Atan(slope)));
        }
        for (double z = 17; z > Lowest; z -= 3.4) // above it nothing stands in the way
            foreach (int side in new[] { -1, 1 })
            {
                double x = WayAt(z) + side * 1.9;
                f.At((x, heightAt(x, z), z), () => Lights.Low(f));
            }
    }

    /// <summary>
    /// A round roof from which one sees the whole town, a flag that tells whether it is open, and below them a band. All of it stands on
    /// runners: this is a sledging hill.
    /// </summary>
    private static void Top(Form f, Func<double, double, double> heightAt)
    {
        double Over(double z) => heightAt(0, z) - 0.05;
        f.At((0, Over(Middle), Middle), () =>
        {
            f.GivesWay(Sledges(Over), Bandstand);
            foreach (double x in new[] { -2.4, 0.1, 2.4 }) f.Light((x * 1.2, 2.5, 4.1), (x * 0.9, 1, 1.9)); // nobody dances in the dark
            foreach (int side in new[] { -1, 1 }) LanternLines(f, side);
            f.At((5.2, 0, 3.1), () => Surprises.Reacts(f, Slips + 0.6, static dance =>
                dance.At((0, 0, 0), () => Figures.Dance(dance, 17, 21), yaw: 100), static look =>
                look.At((-0.35, 0, 0), () => Figures.Startle(look, 17), yaw: -10)
                    .At((0.35, 0, 0), () => Figures.Point(look, 21), yaw: -20)));
            f.At((-5.4, 0, 2.9), () => Figures.Dance(f, 14, 3), yaw: 134).At((6.5, 0, 1.6), () => Figures.Dance(f, 10, 19), yaw: 70);
            LanternsRound(f);
        });
        foreach (var (side, x, z) in new[] { (-1, -7.4, 0.4), (1, 5.4, 7) }) // where it comes to rest
        {
            Point foot = (x, heightAt(x, z) - 0.05, z);
            f.At(foot, () => Lights.Post(f, 3.4)).At((foot.X, foot.Y + 3.2, foot.Z), () => Lights.Paper(f, side + 4), scale: 1.4)
                .Light((foot.X, foot.Y + 3, foot.Z), (0, foot.Y + 2.4, Halts));
        }
        f.At((0, Over(Halts), Halts), () => // it brings its lamps along
        {
            foreach (double x in new[] { -2.4, 0.1, 2.4 }) f.Light((x * 1.2, 2.5, 4.1), (x * 0.9, 1, 1.9));
            f.Light((-3.6, 2.6, 2.2), (0, 1.6, -0.8)).Light((-5, 1.8, 7.4), (-2.6, -0.4, 5)); // and lunch has its own
        });
    }

    /// <summary>Metres from the site's middle to that of the bandstand, to where it halts, and to how far its floor reaches then.</summary>
    private const double Middle = -11, Halts = 1.2, Lowest = Halts + 6;

    /// <summary>Seconds of the film after which the bandstand slips and halts, and the town has pulled it up again.</summary>
    private const double Slips = 5.4, Stops = 9.5, Fetched = 60;

    /// <summary>
    /// The hill is so high now that nothing stays on top of it. The band goes on playing, all the way down, and so do those who dance.
    /// </summary>
    /// <param name="over">The height of the ground so far from the middle of the site.</param>
    private static Motion Sledges(Func<double, double> over) => seconds =>
    {
        const double Runners = 0.32, Across = 3; // metres, and metres between which its runners touch the ground
        const double Rocks = 1.2, Bows = 2.5, Sinks = 0.4; // degrees, and the share of its runners that the ground swallows
        if (seconds < Slips || seconds >= Fetched) return (Vector3.Zero, Quaternion.Identity);
        double share = Math.Clamp((seconds - Slips) / (Stops - Slips), 0, 1), z = BandstandAt(seconds);
        double slope = Math.Atan2(over(z - Across) - over(z + Across), 2 * Across), since = Math.Max(0, seconds - Stops);
        double rocks = Rocks * Math.Sin(9 * seconds) * Math.Sin(Math.PI * share) + 3 * Math.Exp(-3 * since) * Math.Sin(8 * since);
        double digs = Motions.Eased(seconds, Stops - 1, Stops), bows = rocks + Bows * digs; // its front edge goes into the grass
        double lifted = Runners * (Motions.Eased(seconds, Slips, Slips + 0.6) - Sinks * digs);
        double high = (over(z - Across) + over(z + Across)) / 2 - over(Middle) + lifted;
        return (new(0, (float)high, (float)(z - Middle)), Turn.About(Vector3.UnitX, (float)(double.RadiansToDegrees(slope) + bows)));
    };

    /// <summary>Metres from the site's middle to that of the bandstand.</summary>
    private static double BandstandAt(double seconds)
    {
        if (seconds < Slips || seconds >= Fetched) return Middle;
        double share = Math.Min(1, (seconds - Slips) / (Stops - Slips));
        return Middle + (Halts - Middle) * Motions.Eased(share * share * (2 - share));
    }

    /// <summary>Seconds after which a girl has had enough, and stands in its way.</summary>
    private const double Stands = Stops - 0.2;

    /// <summary>Lunch is in the way of the bandstand, which pushes it on for a bit, with all who sit there, and comes to rest.</summary>
    private static void PushedPicnic(Form f, Func<double, double, double> heightAt)
    {
        const double Runners = 4.1, Half = 1.1, Pushed = 1.2; // metres ahead of the bandstand's middle, of the blanket, and of the way
        const double X = -2.6, Z = Halts - Pushed + Runners + Half;
        const int Seed = 9, Girl = 2;
        f.At((X, heightAt(X, Z), Z), () => f.Moving(seconds =>
        {
            double on = Math.Max(0, BandstandAt(seconds) - (Halts - Pushed));
            return (new(0, (float)(heightAt(X, Z + on) - heightAt(X, Z)), (float)on), Quaternion.Identity);
        }, lunch => OnSlope(lunch, heightAt, (X, Z), () =>
        {
            Gatherings.Picnic(lunch, Seed);
            lunch.At((0.8, 0.07, 0.5), () => lunch.Moving(Motions.Except(Stands, Fetched), static eats =>
                Figures.KneelingChild(eats, Girl)), yaw: 180);
        })));
        Point edge = (-1.8, heightAt(-1.8, 4.95), 4.95);
        f.At(edge, () => f.Moving(Motions.Between(Stands, Fetched), static stops => Figures.StoppingChild(stops, Girl)), yaw: 154)
            .Light((edge.X - 2.4, edge.Y + 2, edge.Z + 1.4), (edge.X, edge.Y + 0.7, edge.Z));
        PushedTurf(f, heightAt);
    }

    /// <summary>Earth and grass that the floor has pushed up before its edge, until it stuck there.</summary>
    private static void PushedTurf(Form f, Func<double, double, double> heightAt)
    {
        const double Radius = 3.75, Widest = 125, Step = 4.5; // metres and degrees
        f.Moving(Motions.During(Stands - 0.6, Fetched, static seconds => (new(0, 0, (float)(BandstandAt(seconds) - Halts)),
            Quaternion.Identity)), turf =>
        {
            int number = 0;
            for (double turn = -Widest; turn <= Widest; turn += turf.Coarse ? 4 * Step : Step)
            {
                (double sin, double cos) = Math.SinCos(double.DegreesToRadians(turn));
                int seed = number++;
                double away = Radius + seed % 3 * 0.12, x = away * sin, z = Halts + away * cos;
                turf.At((x, heightAt(x, z), z), () =>
                {
                    Undergrowth.Lump(turf, seed, GardenSoil.Lighter(seed % 4 * 3 - 16), sharp: false, turf.Coarse ? 2 : 4);
                    turf.At((0, 0.3, 0.2), () => Undergrowth.Tuft(turf, seed, 0.34, 14, GrassBlade), scale: 4);
                }, yaw: turn, scale: 0.2 + seed % 4 * 0.05);
            }
        });
    }

    /// <summary>Builds what lies on the hill at the present origin, which is over such a place.</summary>
    private static void OnSlope(Form f, Func<double, double, double> heightAt, Flat place, Action build)
    {
        double right = heightAt(place.X + 0.5, place.Y) - heightAt(place.X - 0.5, place.Y),
            ahead = heightAt(place.X, place.Y + 0.5) - heightAt(place.X, place.Y - 0.5);
        f.At((0, 0, 0), build, yaw: double.RadiansToDegrees(Math.Atan2(-ahead, right)),
            pitch: double.RadiansToDegrees(Math.Atan(Math.Sqrt(right * right + ahead * ahead))) * 0.8);
    }

    private static void Bandstand(Form f)
    {
        const int Posts = 8;
        f.Use(Flagstones).Cylinder((0, -0.15, 0), (0, 0.1, 0), 3.6, 24, 0).Use(WoodDark).Cylinder((0, -0.3, 0), (0, -0.15, 0), 3.4, 24, 0);
        f.Use(ShopRed.On(SurfaceKind.Wood));
        foreach (double x in new[] { -2.2, 2.2 })
            f.Tube(0.09, 0.4, (x, -0.3, -3), (x, -0.3, 3.5), (x, 0, 4.1), (x, 0.34, 4)); // they bend up at the front
        for (int i = 0; i < Posts; i++)
            f.At((0, 0, 0), () =>
            {
                double half = 3.7 * Math.Tan(Math.PI / Posts);
                f.Use(FrameWhite).SolidBlock((-0.055, 0.1, 2.92), (0.055, 2.72, 3.03)).Box((-half, 2.62, 2.9), (half, 2.72, 3.05), 0);
                f.At((0, 2.66, 3.3), () => Lights.Paper(f, i));
                f.Use(TileRed).Pane((-half, 2.9, 3.7), (half, 2.9, 3.7), (0, 4.6, 0), (0, 4.6, 0))
                    .Use(ceiling).Pane((half, 2.88, 3.7), (-half, 2.88, 3.7), (0, 4.5, 0), (0, 4.5, 0)).Use(FrameWhite)
                    .Box((-half, 2.72, 3.5), (half, 2.92, 3.6), 0);
            }, yaw: (i + 0.5) * 360.0 / Posts);
        f.Use(Bulb).Lathe((0, 2.66, 0), (0, 9, 0), 24, (0, 3.4), (0, 3.48), (0.05, 3.48), (0.05, 3.4), (0, 3.4)); // round the eaves
        f.At((0, 4.5, 0), () => Flag(f)).At((0, 3.8, 0), () => Lights.Hanging(f, 0.7));
        for (int i = 0; i < 4; i++)
            f.At((0, 0, 0), () => Lights.Festoon(f, (0, 3.7, 0), (0, 2.8, 3), 0.15), yaw: i * 90 + 45);
        BandStage(f);
        foreach (var (x, yaw, who, partner) in new[] { (-2.6, 70.0, 12, 9), (2.3, -50, 16, 6) })
            f.At((x, 0.1, 1.85), () => Figures.Dance(f, who, partner), yaw: yaw);
    }

    /// <summary>So high that one sees the band over the dancers, who leave its front free.</summary>
    private static void BandStage(Form f)
    {
        const double High = 0.85;
        foreach (var (top, radius) in new[] { (High / 2, 2.5), (High, 2.15) })
            f.Use(Larch).Cylinder((0, 0, -0.7), (0, top, -0.7), radius, 36, 0.02).Use(Bulb)
                .Cylinder((0, top - 0.08, -0.7), (0, top - 0.05, -0.7), radius + 0.01, 36, 0);
        f.Solid((-1.5, 0, -2.2), (1.5, High, 0.8));
        f.At((0.2, High, -0.8), () => StreetLife.Band(f, hasHat: false)).Light((0.5, 2.6, 2.6), (0, High + 1, -0.8));
    }

    /// <summary>Lanterns between a tree and a post on one side. They light the crown from below.</summary>
    private static void LanternLines(Form f, int side)
    {
        Point tree = (side * 4.9, 3.4, -2.8), post = (side * 7.2, 3.1, 1.8);
        f.At((post.X, 0, post.Z), () => Lights.Post(f, post.Y));
        LanternLine(f, post, tree);
        f.Light((side * 5.2, 2.4, 0), (tree.X, 4.4, tree.Z));
    }

    private static void LanternLine(Form f, Point from, Point to)
    {
        const int Count = 6;
        const double Sag = 0.35;
        for (int i = 0; i < Count; i++)
        {
            f.Use(FrameDark).Beam(At(i), At(i + 1), 0.015);
            if (i > 0) f.At(At(i), () => Lights.Paper(f, i));
        }

        Point At(int i)
        {
            double share = (double)i / Count;
            return (double.Lerp(from.X, to.X, share), double.Lerp(from.Y, to.Y, share) - 4 * Sag * share * (1 - share),
                double.Lerp(from.Z, to.Z, share));
        }
    }

    /// <summary>Paper lanterns on sticks round the dancers, in the grass. The way in stays free.</summary>
    private static void LanternsRound(Form f)
    {
        const int Sticks = 14;
        const double Away = 4.5, High = 1.35;
        for (int i = 2; i < Sticks - 2; i++)
            f.At((0, 0, 0), () => f.Use(WoodDark).Beam((0, -0.6, Away), (0, High, Away), 0.03)
                .Beam((0, High, Away), (0, High, Away - 0.2), 0.02)
                .At((0, High, Away - 0.2), () => Lights.Paper(f, i)).Light((0, High - 0.3, Away - 0.5), (0, 1.1, 0)),
                yaw: (i + 0.5) * 360.0 / Sticks);
    }

    /// <summary>Boards in the light of all the lamps below them.</summary>
    private static readonly Finish ceiling = new(0xB07C48, SurfaceKind.Sign, 0.1);

    /// <summary>Red, white and red, on the wind that there is always up here.</summary>
    private static void Flag(Form f)
    {
        const double High = 2;
        f.Use(FrameWhite).Cone((0, 0, 0), (0, High + 0.1, 0), 0.05, 0.03, 6, 0).Cylinder((0, High + 0.08, 0), (0, High + 0.2, 0), 0.07, 8);
        f.At((0, High, 0), () => LittleThings.WavingFlag(f, 2.1, 1.35, ShopRed, FrameWhite, ShopRed));
    }

    private static void Slope(Form f, Func<double, double, double> heightAt)
    {
        foreach (var (x, z, who) in new[] { (-9.6, 3.0, 0), (8.4, 6.4, 3), (5, 12, 1), (-6.4, 11.4, 2) })
            f.At((x, heightAt(x, z), z), () => Figures.CheeringChild(f, who), yaw: x * 9);
        Kite(f, (-9.2, heightAt(-9.6, 3) + 1.3, 3), (-15, 13, -4), ShopRed);
        Kite(f, (8.8, heightAt(8.4, 6.4) + 1.3, 6.4), (15.6, 15, 0), OstrinYellow);
        foreach (var (x, z, seed) in blankets)
            f.At((x, heightAt(x, z), z), () => OnSlope(f, heightAt, (x, z), () => Gatherings.Picnic(f, seed)));
        PushedPicnic(f, heightAt);
        Rocks(f, heightAt);
        Patches(f, heightAt);
        Visitors(f, heightAt);
        var dice = new Dice(30);
        for (int i = 0; i < 90; i++)
        {
            double x = dice.Between(-19, 19), z = dice.Between(-21, 19);
            if (Math.Abs(x - WayAt(z)) < 2 || Math.Abs(x) < 5 && z < Lowest) continue;
            f.At((x, heightAt(x, z) - 0.03, z), () =>
                Undergrowth.Bush(f, dice.Next(99), 0.8, 0.34, f.Coarse ? 2 : 9,
                dice.Pick(FlowerWhite, FlowerGold, BlossomPale, GrassBlade)));
        }
    }

    /// <summary>
    /// Where nobody mows: high grass and wild flowers in patches, and shrubs along the edge, which hide where it ends.
    /// </summary>
    private static void Patches(Form f, Func<double, double, double> heightAt)
    {
        Finish[][] mixes = [[GrassBlade, FlowerGold, GrassBlade], [GrassBlade, FlowerWhite, LeafLime], [BlossomRose, GrassBlade, LeafLime],
            [GrassDry, BlossomPale, GrassBlade], [LeafLime, GrassDry, FlowerGold]];
        var dice = new Dice(32);
        for (int patch = 0; patch < 64; patch++)
        {
            double x = dice.Between(-19, 19), z = dice.Between(-21, 18.5), radius = dice.Between(0.8, 2.3);
            for (int i = 0; i < (f.Coarse ? 5 : (int)(radius * 15)); i++)
            {
                (double sin, double cos) = Math.SinCos(i * 2.4);
                double away = radius * Math.Sqrt(dice.Between(0, 1)), px = x + away * cos * 1.3, pz = z + away * sin;
                if (IsTrodden(px, pz)) continue;
                f.At((px, heightAt(px, pz) - 0.06, pz), () => Undergrowth.Bush(f, patch * 50 + i, f.Coarse ? 1.7 : 0.95,
                    0.42 + i % 3 * 0.12, f.Coarse ? 3 : 9, mixes[patch % mixes.Length][i % 3]));
            }
        }
        for (double z = -24; z < 20; z += 0.9)
            foreach (int side in new[] { -1, 1 })
            {
                int seed = (int)(z * 10) + side;
                f.At((side * (24.1 + 0.5 * Math.Sin(z * 1.9)), -0.05, z), () => Undergrowth.Bush(f, seed, 1.5 + seed % 3 * 0.3,
                    0.7 + Math.Abs(seed) % 4 * 0.2, f.Coarse ? 4 : 20,
                    Math.Abs(seed) % 5 == 0 ? BlossomPale : Math.Abs(seed) % 3 == 0 ? LeafLime : LeafOak));
            }
    }

    /// <summary>The way up and the hilltop, and wherever somebody lies in the grass.</summary>
    private static bool IsTrodden(double x, double z) => Math.Abs(x - WayAt(z)) < 1.9 || Math.Abs(x) < 5 && z < Lowest
        || Array.Exists(blankets, at => Math.Abs(x - at.X) < 1.9 && Math.Abs(z - at.Z) < 1.9);

    private static readonly (double X, double Z, int Seed)[] blankets =
        [(-12.4, 9.0, 2), (12.6, 12, 5), (-14, -3, 4), (13.4, -2, 7), (-11, 15.6, 1), (9.2, 16.6, 8), (15.8, 6, 3), (-16.4, 3.4, 6),
            (6.6, 2, 10)];

    /// <summary>On both flanks of the hill.</summary>
    private static void Visitors(Form f, Func<double, double, double> heightAt)
    {
        foreach (var (x, z, yaw, who) in new[] { (-15.0, 12.0, 80.0, 9), (-14.2, 12.2, -70, 13), (14.8, 15.4, 20, 4), (7.4, 9.4, 190, 11),
            (17, -6, -60, 2), (-17.4, -9, 70, 14), (11.4, 4.6, 150, 16) })
            f.At((x, heightAt(x, z), z), () => Figures.Talk(f, who), yaw: yaw);
        foreach (var (x, z, yaw, who) in new[] { (12.2, 8.8, 140.0, 4), (13, 9.6, -40, 5), (-8.8, 13.8, 30, 6), (-12.6, 1, 200, 4) })
            f.At((x, heightAt(x, z), z), () => Figures.CheeringChild(f, who), yaw: yaw);
        foreach (var (aside, z, who) in new[] { (-0.45, 20.2, 6), (0.5, 19.6, 12) }) // on the way up
            f.Moving(Motions.Going(0, 22, Motions.Over([.. Enumerable.Range(0, 41).Select(i => Step(z - i * 0.3, aside))])),
                walks => walks.At((0, 0, 0), () => Figures.WalkOn(walks, who), yaw: 90), Figures.WalkingStride);
        foreach (var (x, z, yaw) in new[] { (5.2, -1.6, 250.0), (6, -2.9, 230), (-5.4, -1.2, 120) }) // they pick flowers until it comes
            f.At((x, heightAt(x, z), z), () => Surprises.Reacts(f, Slips + 1.2, calm => Figures.KneelingChild(calm, (int)x * 2 + 1),
                sees => Figures.StartledChild(sees, (int)x * 2 + 1)), yaw: yaw);
        foreach (var (x, z, yaw, who) in new[] { (-6.2, -6.4, 70.0, 4), (-5.1, -6.1, -80, 5), (5.4, -6.5, 20, 2) })
            f.At((x, heightAt(x, z), z), () => Figures.CheeringChild(f, who), yaw: yaw); // they dance, too
        f.At((12.6, heightAt(12.6, 9.2), 9.2), () => LittleThings.Ball(f, ShopRed));
        f.At((-14.6, heightAt(-14.6, 11.4), 11.4), () => LittleThings.Dog(f, WoodPale), yaw: 100);

        Point Step(double z, double aside) => (WayAt(z) + aside, heightAt(WayAt(z), z) + 0.06, z);
    }

    /// <summary>To climb on.</summary>
    private static void Rocks(Form f, Func<double, double, double> heightAt)
    {
        foreach (var (x, z, size) in new[] { (-8.0, 8.0, 1.5), (-9.2, 9, 0.9), (9.6, 1.2, 1.7), (10.8, 2.4, 0.8), (-10.4, -7, 1.2) })
            f.At((x, heightAt(x, z) - 0.15, z), () => Undergrowth.Lump(f, (int)(x * 3), Limestone, sharp: true), yaw: x * 40, scale: size);
    }

    /// <summary>It sways on its string.</summary>
    public static void Kite(Form f, Point hand, Point high, Finish paint, double yaw = 10, double size = 1) => f.At(hand, () =>
        f.Moving(Motions.Swinging(Vector3.UnitY, 7, 4.6 + high.Y % 1.7, high.X), kite => Kite(kite,
            (high.X - hand.X, high.Y - hand.Y, high.Z - hand.Z), paint, yaw, size)));

    private static void Kite(Form f, Point high, Finish paint, double yaw, double size)
    {
        f.Use(FrameWhite).Beam((0, 0, 0), high, 0.015);
        f.At(high, () => f.Use(paint.On(SurfaceKind.Cloth)).Side(0, 0.02, 0, (0, -1), (0.65, 0.25), (0, 0.85), (-0.65, 0.25))
            .Use(CraneBlue.On(SurfaceKind.Cloth))
            .Side(0.021, 0.03, 0, (0, -1), (0.65, 0.25), (0, 0.25)).Use(FrameWhite).Beam((0, -1, 0), (0.4, -2.6, 0.2), 0.05),
            yaw: yaw, scale: size);
    }

    private static void Foot(Form f)
    {
        f.Use(Clinker).Block((-24.4, -0.1, 20.6), (24.4, 0.05, 23));
        foreach (double x in new[] { -18, -9, 9, 18 }) f.At((x, 0.05, 20.4), () => Lights.Lantern(f));
        foreach (var (x, seed) in new[] { (-14.0, 4), (-5, 1), (13, 8) }) f.At((x, 0.05, 21.2), () => Gatherings.OnBench(f, seed));
        f.At((5, 0, 20.2), () => Boards.OnPosts(f, ShopGreen, 4.2, "THE HILL", "BIGGER AS RESOLVED 4:1"), yaw: -6);
        f.At((-20.6, 0, 19.4), () => Gardening.Border(f, 9.6, 1.3, 3)).At((10, 0, 19.4), () => Gardening.Border(f, 10.6, 1.3, 8));
        f.At((-17, 0.05, 22.2), () => Figures.Walk(f, 3), yaw: 90).At((13, 0.05, 22.4), () => Figures.Walk(f, 8), yaw: -90)
            .At((12.2, 0.05, 22.2), () => LittleThings.Dog(f, ShopBrown), yaw: -90);
    }
}
