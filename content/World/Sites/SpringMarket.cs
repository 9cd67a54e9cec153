/*
 * Models a shopping street with a brook, a fountain, cafés and passers-by into the Form that is
 * passed in. Build is the way in: it lays the paving, lets Brook and Geyser add the water and the
 * children beside it, then sets out the fountain and the people. Brook and Geyser share the
 * admiral's place and the film times Breaks, Crowned and Calm, so water, boat and children act
 * together only while both work in the same frame. Use chooses the paint for the shapes after it,
 * so the order within a chain matters.
 */
using Kr.Content.World.Buildings;
using Kr.Content.World.Finishing;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Sites;

/// <summary>
/// A shopping street whose leak was a spring: now it feeds a fountain. The stalls stand at z = 5.8 and look away from the street's +z.
/// </summary>
internal static class SpringMarket
{
    /// <summary>
    /// The brook's end at x = 2.4 is a number of its own in Brook, so it has to move along with
    /// this.
    /// </summary>
    private static readonly Point fountain = (5, 0, -7);

    /// <summary>Of the pavement before the houses, where the spring runs.</summary>
    private const double Pavement = 0.14;

    private static void Paving(Form f)
    {
        // Lane and strips lie 0.004 over the cobbles, or the faces would flicker. They share that
        // height without overlapping: the strip at z = 1.9 begins at 1.9 - 0.12 = 1.78, which is
        // HalfLane.
        const double Road = 5.3, Top = 0.075, Lane = 15, HalfLane = 1.78;
        f.Use(Cobbles).Block((-24.8, -0.2, -Road), (24.8, Top, Road)).Use(Grounds.NewAsphalt) // the player's lane
            .Floor(-Lane, -HalfLane, Lane, HalfLane, Top + 0.004).Use(Sandstone);
        foreach (double z in new[] { -Road, -1.9, 1.9, Road }) f.Floor(-24.8, z - 0.12, 24.8, z + 0.12, Top + 0.004);
        foreach (double x in new[] { -Lane - 0.24, Lane }) f.Floor(x, -HalfLane, x + 0.24, HalfLane, Top + 0.004);
    }

    /// <summary>From the fountain along the pavement: a channel of stone, ankle-deep, that belongs to the children.</summary>
    private static void Brook(Form f)
    {
        const double From = 2.4, To = -15, Middle = -7.3, Half = 0.72, Surface = Pavement + 0.05, Rim = Pavement + 0.13;
        const int Parts = 36;
        // The middle of the brook at x, swinging 0.3 to either side of Middle. The Y of a Flat is
        // the street's z.
        Flat On(double x) => new(x, Middle + 0.3 * Math.Sin(x * 0.5));
        // Runs towards the fountain: course[0] lies at To, -15, and course[36] at From, 2.4, about
        // 0.48 apart.
        Flat[] course = [.. Enumerable.Range(0, Parts + 1).Select(i => On(To + i * (From - To) / Parts))];
        f.Use(SpringWater).Top(0, Surface, 0, Contour.Sheet(2 * Half, course));
        // Kerbstones on both sides, each 0.02 short of the next for a joint. The paint repeats
        // every three steps: i = 1 gives 6 and limestone at +z, i = 2 gives 9 and limestone at -z,
        // i = 3 gives 14 and 16 and none.
        for (int i = 0; i < Parts; i++)
            foreach (int side in new[] { -1, 1 })
                f.Use((i * 5 + side) % 3 == 0 ? Limestone : Sandstone)
                    .Beam((course[i].X, Rim - 0.12, course[i].Y + side * (Half + 0.1)),
                        (course[i + 1].X - 0.02, Rim - 0.12, course[i + 1].Y + side * (Half + 0.1)), 0.3, 0.24);
        f.Use(Sandstone).Box((To - 0.3, 0, course[0].Y - Half - 0.2), (To, Rim, course[0].Y + Half + 0.2), 0.02);
        Inflow(f, (From, Surface, Middle));
        var dice = new Dice(7);
        for (int i = 0; i < 26; i++)
        {
            // Even stones go to the -z side, odd ones to +z, at most 0.6 from the middle and so
            // within Half. The callback reads the loop's own i, so it relies on At running it
            // before the next round.
            Flat at = On(dice.Between(To + 0.4, From - 0.8));
            f.At((at.X, Surface - 0.05, at.Y + (i % 2 * 2 - 1) * dice.Between(0.42, 0.6)), () =>
                Plants.Undergrowth.Lump(f, i, i % 3 == 0 ? Limestone : Rock, sharp: false, f.Coarse ? 2 : 4), yaw: i * 47, scale: 0.22);
        }
        // Three stones across the brook in each row, askew because each step of i also adds 0.12
        // to x.
        foreach (double x in new[] { -3.4, -9.6 })
            for (int i = -1; i <= 1; i++) // to step over on
                f.Use(SpringWater).Foam((x + i * 0.12 - 0.12, Surface + 0.004, On(x).Y + i * 0.5), 0.36, 0.24, 0.6).Use(Limestone)
                    .Cylinder((x + i * 0.12, 0, On(x).Y + i * 0.5), (x + i * 0.12, Rim, On(x).Y + i * 0.5), 0.2, 9, 0.02);
        foreach (var (x, turn, paper) in new[] { (-6.8, 14, ShopRed), (-5.9, -40, OstrinYellow), (-4.7, -24, OstrinYellow),
            (-2.5, 60, CraneBlue), (-1.4, 30, ShopRed), (0.5, 5, FrameWhite), (-8.6, -6, CraneBlue) })
        {
            Point at = (x, Surface + 0.02, On(x).Y + 0.15);
            f.At(at, () => LittleThings.PaperBoat(f, paper.Lighter(20)), yaw: turn).Use(SpringWater);
            foreach (var (ring, white) in new[] { (0.24, 0.9), (0.36, 0.6), (0.5, 0.35) })
                f.Ripple((at.X, Surface + 0.004, at.Z), ring, white);
        }
        // To comes first because Glints counts x upwards and would draw nothing the other way
        // round. At 0.006 the flecks lie above the ripples and foam at 0.004.
        Glints(f, x => (x, Surface + 0.006, On(x).Y), To, From);
        f.At((-4.2, Pavement, On(-4.2).Y + 0.96), () => Surprises.Reacts(f, Breaks + 0.4, // as the water breaks out beside him
            (static calm => Figures.KneelingChild(calm, 3), 180), (static jumps => Figures.CheeringChild(jumps, 3), 110)));
        // One child in three poses whose spans share their ends: kneeling outside 7.0 to 60
        // seconds, watching from 7.0 to 8.9, proud from 8.9 to 60. Change an end in one and he is
        // missing or doubled for a while.
        f.At(admiral, () =>
        {
            f.Moving(Motions.Except(Breaks + 0.4, Calm), static calm => Figures.KneelingChild(calm, 1));
            f.Moving(Motions.Between(Breaks + 0.4, Crowned), static sees =>
                sees.At((0, 0, 0), () => Figures.WatchingChild(sees, 1), yaw: 70));
            f.Moving(Motions.Between(Crowned, Calm), static proud =>
                proud.At((0, 0, 0), () => Figures.WatchingChild(proud, 1), yaw: ToUs));
        });
        f.At((-2.6, Pavement, On(-2.6).Y + 0.96), () => Figures.KneelingChild(f, 2), yaw: 165)
            .At((-0.8, Pavement, On(-0.8).Y - 0.96), () => Figures.KneelingChild(f, 5), yaw: -20)
            .At((-1.6, Pavement, On(-1.6).Y - 1.4), () => Figures.Stand(f, 6), yaw: 20);
    }

    /// <summary>Where the water runs fast the sun dances on it, in flecks along the middle of the brook.</summary>
    private static void Glints(Form f, Func<double, Point> middle, double from, double to)
    {
        // Aside spreads the flecks over most of the water, whose half width is 0.72, and keeps
        // their middles off the kerb.
        const double Apart = 0.07, Aside = 0.58;
        var dice = new Dice(11);
        f.Use(SpringWater);
        for (double x = from + 0.3; x < to - 0.2 && !f.Coarse; x += Apart)
        {
            Point at = middle(x);
            f.Foam((x, at.Y, at.Z + dice.Between(-Aside, Aside)), dice.Between(0.04, 0.13), dice.Between(0.008, 0.02), 1);
        }
    }

    /// <summary>Over a lip of stone in the fountain's rim, in threads, and white where they strike.</summary>
    private static void Inflow(Form f, Point at)
    {
        const double Lip = 0.8;
        f.Use(Limestone).Box((at.X - 0.14, Lip - 0.12, at.Z - 0.36), (at.X + 0.3, Lip, at.Z + 0.36), 0.02).Use(SpringWater);
        // Five threads 0.13 apart. The remainder is 0 for the middle one and 1 for the others, so
        // it leaves at 1.2 and they at 1.32.
        for (int i = -2; i <= 2; i++)
            f.Jet((at.X - 0.14, Lip + 0.02, at.Z + i * 0.13), (-1.2 - i * i % 3 * 0.12, 0, 0.001), at.Y, 0.07, 20);
    }

    /// <summary>
    /// Seconds of the film after which there is more where that came from, after which a boat has found a head, and all is calm again.
    /// </summary>
    private const double Breaks = 6.6, Crowned = 8.9, Calm = 60;

    /// <summary>Who gets the boat for a hat, and the degrees by which he turns round to show it.</summary>
    private static readonly Point admiral = (-5.2, Pavement, -8.42);

    /// <summary>
    /// Also turns the boat, so that the hat sits straight on the proud child.
    /// </summary>
    private const double ToUs = -75;

    /// <summary>For a minute the brook has a fountain of its own, and a boat dances on it.</summary>
    private static void Geyser(Form f)
    {
        const double Surface = Pavement + 0.05, Size = 1.7;
        const int Jets = 9;
        Point spring = (-3.1, 0, -6.95);
        // The water grows in three steps, at 6.6, 6.8 and 7.0 seconds; each span begins where the
        // last one ends.
        foreach (var (from, until, speed) in new[]
            { (Breaks, Breaks + 0.2, 3.5), (Breaks + 0.2, Breaks + 0.4, 5.2), (Breaks + 0.4, Calm, 6.1) })
            f.Moving(Motions.Between(from, until), water => water.At(spring, () =>
            {
                for (int i = 0; i < Jets; i++)
                {
                    (double sin, double cos) = Math.SinCos(i * 2.4);
                    // Later jets lean out further and rise more slowly: the first has 0.04 and
                    // full speed, the ninth 0.32 and 0.8 less. That makes the column highest in
                    // its middle.
                    double aside = 0.04 + 0.035 * i;
                    water.Use(SpringWater).Jet((0.04 * cos, Surface, 0.04 * sin), (aside * cos, speed - i * 0.1, aside * sin), Surface,
                        0.05, 12);
                }
            }));
        // Modelled round the origin, since Dance gives the whole place. Dance never returns null,
        // so the boat is there before and after the geyser too.
        f.Moving(Dance, static boat =>
            boat.At((0, 0, 0), () => LittleThings.PaperBoat(boat, CraneBlue.Lighter(20)), yaw: ToUs, scale: Size));

        // Up with the water, round on top of it, and over to a head that it fits.
        (Vector3 Place, Quaternion Turn)? Dance(double seconds)
        {
            const double Up = Breaks + 0.45, Leaves = Crowned - 0.7, Top = 1.86, Head = 1.2;
            // From 0 to 1 between Breaks and Up, and 0 again from Calm on, which puts the boat
            // back on the brook at the spring.
            double rise = seconds < Calm ? Math.Clamp((seconds - Breaks) / (Up - Breaks), 0, 1) : 0, calmer = 1;
            // Slows towards the top: halfway, at 6.825 seconds, rise is 0.5 and the boat has 0.75
            // of Top, so y is 1.585 before the bobbing.
            double y = Surface + Top * rise * (2 - rise) + 0.07 * rise * Math.Sin(seconds * 13);
            Point at = (spring.X, y, spring.Z);
            if (seconds is >= Leaves and < Calm)
            {
                // Reaches 1 at Crowned, just as the child changes to his proud pose, and stays
                // there so that the boat rests on his head until Calm. As calmer falls to 0 the
                // swaying dies away.
                double flown = Math.Min(1, (seconds - Leaves) / (Crowned - Leaves));
                at = Motions.Thrown((spring.X, Surface + Top, spring.Z), admiral with { Y = Pavement + Head }, 0.7)(flown);
                calmer = 1 - flown;
            }
            double sway = calmer * rise * Math.Sin(seconds * 9);
            return (Form.V(at), Turn.About(Vector3.UnitY, (float)(40 * sway)) * Turn.About(Vector3.UnitX, (float)(10 * sway)));
        }
    }

    public static void Build(Form f)
    {
        Paving(f);
        Brook(f);
        Geyser(f);
        f.At(fountain, () =>
        {
            // Its top at 0.16 stays below the brook's surface at 0.19, which runs in over its
            // edge.
            f.Use(Clinker).Cylinder((0, -0.2, 0), (0, 0.16, 0), 3.9, 32, 0);
            f.At((0, 0.14, 0), () => Furniture.Fountain(f));
            // The outer turn carries the inner step of 3.2 round the middle, which sets six lamps
            // in a ring, 60 degrees apart.
            for (int i = 0; i < 6; i++) f.At((0, 0.14, 0), () =>
                f.At((0, 0, 3.2), () => f.Use(Bulb).Cylinder((0, 0, 0), (0, 0.05, 0), 0.09, 8, 0)), yaw: i * 60);
            f.Light((0, 3.6, 2.9)).Light((0, 3.6, -2.9));
            f.At((-2.6, 0.14, 1.4), () => Figures.KneelingChild(f, 0), yaw: 120)
                .At((2.4, 0.14, 1.9), () => Figures.CheeringChild(f, 1), yaw: 220)
                .At((3.1, 0.14, 0.6), () => Figures.Stand(f, 9), yaw: 260);
        });
        foreach (var (x, yaw) in new[] { (0.2, 40.0), (9.8, -40) }) f.At((x, 0.14, -10.2), () =>
            Gatherings.OnBench(f, (int)x + 4), yaw: yaw);
        // Seven places from x = -18 to 18. The half turn makes the callback's +z point at the
        // street: the customer at (0.6, 0, 2) ends up 0.6 towards -x, at z = 3.8.
        for (int i = 0; i < 7; i++)
            f.At((i * 6 - 18, 0, 5.8), () =>
            {
                f.At((0.2, 0, -0.5), () => Figures.Stand(f, i * 2 + 3)).At((-0.9, 0, 1.9), () => Figures.Talk(f, i * 5 + 2), yaw: 185);
                if (i % 2 == 0) f.At((0.6, 0, 2), () => Figures.Stand(f, i + 8), yaw: 170);
                f.At((0, 2.1, 0.9), () => Lights.Hanging(f, 0.05));
            }, yaw: 180);
        // The heights of 0.14 from here on repeat Pavement, and 0.08 is just above the paving's
        // 0.075; they have to follow if those change.
        f.At((-19, 0.14, -10.6), () => Gatherings.Cafe(f, 5, 5, ShopGreen));
        f.At((14, 0.14, -8), () => Gatherings.Cafe(f, 2, 3, ShopRed));
        foreach (double x in new[] { -12.4, -9.2, -2.5 }) f.At((x, Pavement, -5.5), () => Furniture.Planter(f, (int)(x * 3)), scale: 0.8);
        // Where cars drove one plays now.
        f.At((-2.4, 0.08, -3.1), () => Figures.CheeringChild(f, 6), yaw: 110).At((0.6, 0.08, -2.6), () => Figures.Child(f, 0), yaw: -80)
            .At((-1, 0.08, -2.7), () => LittleThings.Ball(f, ShopRed))
            .At((-4.2, 0.08, -0.6), () => Figures.Walk(f, 12), yaw: -80)
            .At((-4.9, 0.08, -1.3), () => LittleThings.Dog(f, ShopBrown), yaw: -80);
        foreach (double x in new[] { -3.2, 7 }) LittleThings.Bunting(f, (x, 5.4, -12), (x + 2, 5.4, 8.4), 0.8);
        for (double x = -18; x < 20; x += 9) Lights.Festoon(f, (x, 5, -9), (x + 2, 5, 8.4), 0.9);
        // Even walkers pass before the houses at z = -5.6, odd ones at z = 9.6 the opposite way.
        for (int i = 0; i < 5; i++)
            f.At((i * 8 - 17, 0.14, i % 2 == 0 ? -5.6 : 9.6), () => Figures.Walk(f, i * 5 + 1), yaw: i % 2 == 0 ? 90 : -90);
    }
}
