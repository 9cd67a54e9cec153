/*
 * Checks the ways that RouteFinder and the road network give between yards, sites, fields and
 * chutes of the shared world. Most tests choose a start and goal, ask for a way and look at its
 * first or last leg, since way[0] is the start and way[1] is where the arrow points first. The
 * test from the yards walks along whole ways and asks Obstacles at each metre, through
 * FirstObstacle. What that finds is kept by square metre in a dictionary of the test's instance,
 * so it serves the many goals of one yard.
 */
using System.Numerics;
using Kr;
using Kr.Content.World;
using Kr.TrafficSystem;

namespace Content.Tests;

/// <summary>Players follow these ways by an arrow alone: whatever stands on one stops them.</summary>
public class RouteTests
{
    /// <summary>
    /// Only places of these types serve as starts; as goals, sites and other yards count too.
    /// </summary>
    private static readonly KrLocationType[] begin =
        [KrLocationType.Homebase, KrLocationType.VehicleTrader, KrLocationType.BuildingMerchant];

    /// <summary>Metres from the rear end of a machine on its stand to its middle.</summary>
    private const float HalfMachine = 4;

    /// <summary>Square metres that have been looked at. Most ways share their roads.</summary>
    private readonly Dictionary<(int, int), bool> seen = [];

    private static Layout World => Layout.Shared;

    public static TheoryData<string> Yards => [.. AllPlaces.Definitions.Where(static place => begin.Contains(place.Type))
        .Select(static place => place.Id)];

    [Theory]
    [MemberData(nameof(Yards))]
    public void FromAYardAFreeWayLeadsToEverySiteAndPlace(string id)
    {
        // Sorted and without doubles, as many ways pass the same obstacle and would name it again
        // for the same goal.
        var faults = new SortedSet<string>();
        KrPoint[] stands = [.. WorldPlaces.JumpPoints(World[id])];
        foreach (Parcel to in World.Parcels.Where(static parcel => parcel.Plan is SitePlan or YardPlan { Type: not null }))
        {
            if (to.Plan.Id == id) continue;
            // Spreads the starts over the stands, yet picks the same one in each run: an id of 12
            // letters and 5 stands give stand 2.
            KrPoint stand = stands[to.Plan.Id.Length % stands.Length];
            // The stand's position is that of the rear end, so the start lies 4 m further along
            // the way the machine looks.
            Vector3 start = stand.position + Vector3.Transform(new(0, 0, HalfMachine), stand.rotation);
            // One is led to the middle of a site, but in a yard to the first point where a machine
            // can be put down.
            Vector3 goal = to.Plan is SitePlan ? to.FromMiddle(0) : WorldPlaces.JumpPoints(to).First().position;
            Vector3[] way = RouteFinder.Shared.Find(start, goal);
            // Heights are left out here: start, goal and way needn't agree on them.
            if (Vector3.Distance(way[0] with { Y = 0 }, start with { Y = 0 }) > 1) faults.Add($"to {to.Plan.Id} it begins at {way[0]:0}");
            if (Vector3.Distance(way[^1] with { Y = 0 }, goal with { Y = 0 }) > 1) faults.Add($"to {to.Plan.Id} it ends at {way[^1]:0}");
            for (int i = 1; i < way.Length; i++)
            {
                // A longer leg between two points is taken for a shortcut across country.
                if (Vector3.Distance(way[i - 1], way[i]) > 130) faults.Add($"to {to.Plan.Id} it leaves the road at {way[i - 1]:0}");
                if (FirstObstacle(way[i - 1].OnMap(), way[i].OnMap()) is { } place)
                    faults.Add($"something stands at {place:0}, on the way to {to.Plan.Id}");
            }
        }
        // Names 30 faults at most, so that one blocked road doesn't flood the report.
        Assert.True(faults.Count == 0, string.Join('\n', faults.Take(30)));
    }

    [Fact]
    public void FromTheStreetBeforeASiteTheWayLeadsStraightToItsGate() => Assert.All(
        World.Parcels.Where(static parcel => parcel is { Plan: SitePlan, IsOnRoad: false, Within: null }), static site =>
        {
            // The start lies 8 m to the left of the gate and 14 m before it, out on the street.
            Vector2 beside = site.At(-8, -14), gate = site.At(0, 0);
            Vector3[] way = RouteFinder.Shared.Find(beside.At(0), site.FromMiddle(0));
            // Above 0.9, the first leg is less than about 26° off the straight line to the gate.
            Assert.True(Vector2.Dot(Vector2.Normalize(way[1].OnMap() - beside), Vector2.Normalize(gate - beside)) > 0.9f, site.Plan.Id);
        });

    /// <summary>The yard's own drive was nearest, and the arrow pointed at it through the fence.</summary>
    [Fact]
    public void FromTheFieldsBehindAYardTheWayLeadsRoundItsFence()
    {
        const float BehindFence = 12, PastCorner = 3;
        int fields = 0;
        Assert.All(World.Parcels.Where(static parcel => parcel.HasDrive), yard =>
        {
            foreach (Vector2 start in new[]
            {
                yard.At(0, yard.Depth + BehindFence),
                yard.At(-yard.Width / 2 - BehindFence, yard.Depth / 2),
                yard.At(yard.Width / 2 + BehindFence, yard.Depth / 2),
            })
            {
                // A start that lies in some parcel, such as the yard next door, isn't a field and
                // is passed over.
                if (RouteFinder.Shared.ParcelAt(start) is not null) continue;
                fields++;
                Vector3[] way = RouteFinder.Shared.Find(start.At(0), yard.At(0, yard.Depth / 2).At(0));
                // The area is drawn in by 3 m, so a leg that just clips a corner passes, while one
                // through the yard fails.
                Assert.False(yard.Area.Grown(-PastCorner).IsCrossed(start, way[1].OnMap()),
                    $"{yard.Plan.Id}: from {start} through the fence to {way[1]}");
            }
        });
        // Without this, the test would pass even if nearly all starts had been passed over.
        Assert.True(fields > 20, $"only {fields} fields");
    }

    /// <summary>
    /// The arrow pointed back to the road, with the site in sight across the meadow: so it did in a quarter of the fields round sites.
    /// </summary>
    [Fact]
    public void AcrossMeadowsTheWayLeadsOn()
    {
        const float MostLedBack = 0.08f;
        var country = new OpenCountry(World);
        int meadows = 0, ledBack = 0;
        foreach (var (start, goal) in MeadowsRoundSites())
        {
            meadows++;
            Vector2 first = RouteFinder.Shared.Find(start.At(0), goal.At(0))[1].OnMap();
            // A negative product means that the first leg leads away from the goal, by more than
            // 90° from the straight line.
            if (Vector2.Dot(first - start, goal - start) < 0) ledBack++;
            // Where the country claims to be open as far as the first point, nothing firm may
            // stand on that leg. Other first legs aren't looked at here.
            if (country.IsOpen(start, first)) Assert.Null(FirstFirmObstacle(start, first));
        }
        // Some have to go back, so a share is allowed: of 400 meadows, 31 may be led back but not
        // 32. The least number of meadows keeps that share meaningful.
        Assert.True(meadows > 300 && ledBack < MostLedBack * meadows, $"{ledBack} of {meadows} are led back");
    }

    /// <summary>
    /// Tries 18 headings, 20° apart, at three distances, so 54 starts for a site. Those are left
    /// that lie on free land, at least 15 m from towns, outside of woods and more than 20 m from a
    /// road.
    /// </summary>
    private static IEnumerable<(Vector2 Start, Vector2 Goal)> MeadowsRoundSites() =>
        from site in World.Parcels
        where site is { Plan: SitePlan, IsOnRoad: false, Within: null }
        from turn in Enumerable.Range(0, 18)
        from away in new[] { 90, 140, 200 }
        let goal = site.FromMiddle(0).OnMap()
        let start = goal + Line.Heading(turn * 20) * away
        where World.Lots.UseAt(start) == Lots.Use.Free && Landscape.TownDistance(start) >= 15 && Landscape.WoodAt(start) <= 0
            && World.Network.Nearest(start).Foot.Distance > 20
        select (start, goal);

    /// <summary>Hedges, posts and young trees give way.</summary>
    private static Vector2? FirstFirmObstacle(Vector2 from, Vector2 to)
    {
        float length = Vector2.Distance(from, to);
        // Goes on by a metre at a time and stops short of the end. With no length the loop doesn't
        // run, so nothing is divided by zero.
        for (float gone = 0; gone < length; gone++)
        {
            Vector2 place = Vector2.Lerp(from, to, gone / length);
            if (Obstacles.StandAt(place.At(World.Ground.HeightAt(place) + 1), isFirm: true)) return place;
        }
        return null;
    }

    /// <summary>The metres that the arrow tells jumped between 250 and 470 while a truck crossed the field behind its own yard.</summary>
    [Fact]
    public void BehindTheOwnYardTheWayHomeDoesNotJump()
    {
        const float Step = 5, BehindFence = 15, Most = 30;
        Parcel home = World["HomebaseEVO1"];
        // Stands for no earlier way yet, so the first start has nothing to be compared with.
        float last = 0;
        for (float right = -home.Width / 2; right <= home.Width / 2; right += Step)
        {
            Vector3[] way = RouteFinder.Shared.Find(home.At(right, home.Depth + BehindFence).At(0), home.FromMiddle(0));
            // Sums the legs, each point paired with the next. Starts are 5 m apart, so a
            // difference of 30 m leaves room for small detours but not for another way round.
            float left = way.Zip(way.Skip(1), KrUtil.Distance2d).Sum();
            Assert.True(last == 0 || MathF.Abs(left - last) < Most, $"{last:0} m, and {left:0} m at {right} to the right");
            last = left;
        }
    }

    /// <summary>Sites are open to the street: nobody is led to the middle of the gate first, and then back.</summary>
    [Fact]
    public void FromASiteTheWayNeverTurnsBack() => Assert.All(
        World.Parcels.Where(static parcel => parcel is { Plan: SitePlan, IsOnRoad: false, Within: null }), static site =>
        {
            foreach (int side in new[] { -1, 1 })
            {
                // Starts 14 m inside, to the left and right of the middle by 15% of the width: 6 m
                // on a site 40 m wide.
                Vector2 start = site.At(side * site.Width * 0.15f, 14), along = Line.Right(site.Inwards);
                // Any goal out on the roads would do; this one lies 20 m along the first road.
                Vector2 goal = World.Network.Roads[0].Line.At(20);
                Vector3[] way = RouteFinder.Shared.Find(start.At(0), goal.At(0));
                // Only the part along the street counts. Being led to the middle of the gate would
                // show as a large step aside.
                float toGate = Vector2.Dot(way[1].OnMap() - start, along);
                Assert.True(MathF.Abs(toGate) < 2.5f, $"{site.Plan.Id}: {toGate:0.0} m aside");
            }
        });

    /// <summary>Whoever stood in the gate with the dealer to the left saw the arrow point to the right, back into the yard.</summary>
    [Fact]
    public void FromTheGateOfAYardTheWayLeadsOut() => Assert.All(
        World.Parcels.Where(static parcel => parcel is { Plan: YardPlan, HasDrive: true }), static yard =>
        {
            foreach (int aside in new[] { -4, 4 })
            {
                // Lies 3 m inside the gate and 4 m to one side of its middle.
                Vector2 start = yard.At(aside, 3);
                Vector3[] way = RouteFinder.Shared.Find(start.At(0), World.Network.Roads[0].Line.At(20).At(0));
                // None of the first five points may lie deeper in the yard than the start; 0.1 m
                // is left for rounding.
                Assert.All(way.Take(5), place => Assert.True(Vector2.Dot(place.OnMap() - start, yard.Inwards) < 0.1f, yard.Plan.Id));
            }
        });

    [Fact]
    public void OnTheRoadOneTurnsRoundOnlyForAClearlyShorterWay()
    {
        const float Slack = 80; // junctions count more than their metres
        int goesOn = 0, turns = 0;
        Vector2 goal = World["VehicleTraderEVO1"].At(0, 0);
        foreach (Roadway road in World.Network.Roads.Where(static road => road.Kind != RoadKind.Drive))
        {
            Vector2 start = road.Line.At(road.Line.Length / 2);
            List<Vector3> shortest = World.Network.Route(start, goal);
            // Goals close by say little about turning round. This also makes sure that shortest[3]
            // exists.
            if (shortest.Count < 20) continue;
            // Points from the fourth point back to the first, so against the shortest way: whoever
            // looks there must turn round to take it.
            Vector2 ahead = Vector2.Normalize((shortest[0] - shortest[3]).OnMap());
            List<Vector3> way = World.Network.Route(start, goal, ahead: ahead);
            // Whether the way turns round shows in its first three legs: they lead against the
            // direction in which one looks.
            if (Vector2.Dot((way[3] - way[0]).OnMap(), ahead) < 0) turns++;
            else
            {
                goesOn++;
                // Going on may cost more metres than the shortest way, but only up to what turning
                // round is reckoned at, with some slack.
                Assert.True(LengthOf(way) < LengthOf(shortest) + GuidedWay.TurningRound + Slack, road.Name);
            }
        }
        // Both cases have to occur, or one of the two choices would go untested.
        Assert.True(goesOn > 0 && turns > 0, $"{goesOn} go on, {turns} turn round");
    }

    private static float LengthOf(List<Vector3> way) => way.Zip(way.Skip(1)).Sum(static leg => Vector3.Distance(leg.First, leg.Second));

    /// <summary>A lorry that comes aslant hits the posts.</summary>
    [Fact]
    public void BelowAChuteTheWayComesInStraight() => Assert.All(
        AllPlaces.Definitions.Where(static place => place.Chutes.Any()), static place =>
        {
            Parcel plant = World[place.Id];
            // Comes to each chute from two sides: from within the yard, 25 m to the right of the
            // mouth, and from 60 m outside of the access.
            foreach (Chute chute in place.Chutes)
                foreach (Vector2 start in new[] { plant.At(chute.Mouth.X + 25, 10), plant.Access.At + plant.Inwards * -60 })
                {
                    Vector3[] way = RouteFinder.Shared.Find(start.At(0), plant.At(chute.Mouth.X, chute.Mouth.Z).At(0));
                    Vector2 last = (way[^1] - way[^2]).OnMap();
                    // Above 0.99, the last leg is less than about 8° off the direction inwards; it
                    // also has to be longer than 10 m, so that a lorry has time to straighten.
                    bool isStraight = Vector2.Dot(Vector2.Normalize(last), plant.Inwards) > 0.99f;
                    Assert.True(isStraight && last.Length() > 10, $"{place.Id} {chute.Label}");
                }
        });

    /// <summary>
    /// Gives the first place along a leg where something stands, hedges and posts included, or null
    /// if it is free. The end itself belongs to the next leg.
    /// </summary>
    private Vector2? FirstObstacle(Vector2 from, Vector2 to)
    {
        float length = Vector2.Distance(from, to);
        for (float gone = 0; gone < length; gone++)
        {
            Vector2 place = Vector2.Lerp(from, to, gone / length);
            (int, int) square = ((int)MathF.Floor(place.X), (int)MathF.Floor(place.Y));
            // The first place looked at in a square decides for the whole of it. Bridges count as
            // free, because the height is taken from the ground below them. Squares are rounded
            // down, so that -0.5 and 0.5 don't share one.
            if (!seen.TryGetValue(square, out bool isTaken))
                seen[square] = isTaken = !IsOnBridge(place) && Obstacles.StandAt(place.At(World.Ground.HeightAt(place) + 1));
            if (isTaken) return place;
        }
        return null;
    }

    /// <summary>The ground lies below it.</summary>
    private static bool IsOnBridge(Vector2 place) => World.Network.Roads.Exists(road =>
        road.Bridges.Count > 0 && road.Line.Nearest(place) is { Distance: < 5 } foot && road.IsBridged(foot.Along, 12));
}
