/*
 * Checks the world layout: parcels, roads, houses, lamps, medals and the baked ground tiles. Many
 * tests are queries over Layout.Shared that yield a text for each fault and hand them to None,
 * which fails with the whole list. Steps samples stretches and areas at even distances, so such a
 * check is as fine as its step. RoadsAt is the base for DistanceToKerb and IsInLane, while
 * IsOnStand and Feet help to find solid things in the way.
 */
using System.Numerics;
using Kr;
using Kr.Content.Modelling;
using Kr.Content.World;
using Kr.Engine;
using Kr.Mission;
using Kr.VisualFx;

namespace Content.Tests;

/// <summary>Whoever moves a site or adds a street learns here what that broke. Each test names all its findings at once.</summary>
public class WorldTests
{
    private static Layout World => Layout.Shared;

    /// <summary>
    /// Yields a line for each rule that a parcel breaks. Some rules have exceptions: a parcel
    /// within another isn't asked for its distance to the road, and a yard plan without a type
    /// needs no room for machines. Otherwise a site needs 6 jump points, another parcel 10 if it
    /// has a drive and 3 if not.
    /// </summary>
    [Fact]
    public void ParcelsAreLevelAndKeepClearOfRoadsAndEachOther() => None(World.Parcels.SelectMany(parcel =>
    {
        Oblong a = parcel.Area;
        float lattice = parcel.Plan is SitePlan ? 25 : 2.5f;
        Vector2[] knots = [.. from x in Steps(a.West, a.East, 2.5f) from z in Steps(a.South, a.North, 2.5f) select new Vector2(x, z)];
        (bool IsSo, string What)[] faults =
        [
            (new[] { a.West, a.South, a.East, a.North }.Any(edge => edge % lattice != 0), "is off the lattice"),
            (knots.Any(p => MathF.Abs((parcel.HasHole ? World.Ground.On(p).Y : World.Ground.HeightAt(p)) - parcel.Level) > 0.001f),
                "is not level"),
            (!parcel.IsOnRoad && knots.Any(p => DistanceToKerb(p) < 0), "has a road through it"),
            (parcel.Within is null && parcel.Access.Distance > 20, "is far from its road"),
            (World.Parcels.Exists(other => other != parcel && other.Level != parcel.Level && knots.Any(other.Area.Grown(1).Contains)),
                "touches a parcel of another level"),
            (WorldPlaces.StageOf(parcel) == KrEVOStage.None, "lies in no stage"),
            (parcel.Plan is not YardPlan { Type: null }
                && WorldPlaces.JumpPoints(parcel).Count() < (parcel.Plan is SitePlan ? 6 : parcel.HasDrive ? 10 : 3),
                "has no room for machines"),
        ];
        return faults.Where(static f => f.IsSo).Select(f => $"{parcel.Plan.Id} {f.What}");
    }));

    [Fact]
    public void ASiteChangesTheLightOfEveryTileThatItsShadowReaches()
    {
        GameLoop.Reset();
        KrConstructionSiteManager manager = new SceneObject("Sites").Add<KrConstructionSiteManager>(WorldSites.Set);
        manager.build(manager.Object);
        KrConstructionSite[] sites = [.. manager.Object.GetAllInChildren<KrConstructionSite>(includeInactive: true)];
        Assert.NotEmpty(sites);
        // Looks at the four corners of the rectangle that the site's shadow can reach; the tile
        // under each must be one that the site reports as affected.
        None(from site in sites
             let light = site.ExtendedTopViewLightBakingBounds
             from x in new[] { light.X, light.XMax } from z in new[] { light.Y, light.YMax }
             where !site.IsLightmapAffected(new Vector3(x, 0, z).GetTilePosition())
             select $"{site.siteID} leaves its shadow at {x}, {z}");
        GameLoop.Reset();
    }

    [Fact]
    public void ALowLoaderCanDriveEveryRoad() => None(World.Network.Roads.SelectMany(road =>
    {
        float Height(float along, float right) =>
            road.IsBridged(along, 4) ? road.HeightAt(along) : World.Ground.HeightAt(road.Line.At(along, right));
        // Measures the rise over 4 m along two tracks, 1.6 m to either side of the middle. Max
        // compares tuples by their first item, so it picks the steepest slope and brings along the
        // place where it occurs. A rise of 0.32 m gives 0.08 and fails.
        var (slope, at) = (from along in Steps(0, road.Line.Length - 4, 2) from right in new[] { -1.6f, 1.6f }
                           select (MathF.Abs(Height(along + 4, right) - Height(along, right)) / 4, along)).Max();
        float bend = road.Line.TightestBend;
        return new[] { slope >= 0.08f ? $"{road.Name} climbs {slope:P1} at {road.Line.At(at):0}" : null,
            bend < 25 ? $"{road.Name} bends by {bend:0} m" : null };
    }));

    [Fact]
    public void EveryParcelIsReachedFromItsHomebaseWithoutPassingABarrier() => None(World.Parcels.Select(parcel =>
    {
        List<Vector3> route = World.Network.Route(World[$"Homebase{WorldPlaces.StageOf(parcel)}"].At(0, 5), parcel.Access.At);
        bool isBarred = route.Exists(p => Array.Exists(Plan.Barriers, b => Vector2.Distance(p.OnMap(), new(b.X, b.Z)) < 4));
        // An empty route means that the parcel can't be reached. The points are taken as 2 m
        // apart, so 900 of them make the limit 1800 m.
        return isBarred || route.Count is 0 or > 900 ? $"{parcel.Plan.Id}: {route.Count * 2} m, barred {isBarred}" : null;
    }));

    /// <summary>
    /// Tests nine points of each collision box of things that aren't loose. A point is at fault in
    /// a lane, on a stand or more than 0.3 m inside a site, where DistanceTo is negative.
    /// </summary>
    [Fact]
    public void NothingSolidStandsInALaneOnASiteOrOnAStand() => None(
        from x in Steps(Plan.Tiled.West, Plan.Tiled.East, Tile.Size) from z in Steps(Plan.Tiled.South, Plan.Tiled.North, Tile.Size)
        from thing in World.Lots.Things.At(new(x, z)).ToArray()
        where thing.Item.Role != Role.Loose && Plan.Playable.Grown(-4).Contains(thing.At.OnMap()) // roads are closed at the edge
            && thing.Item.Look.Boxes.SelectMany(box => Feet(box, thing))
            .Any(p => IsInLane(p) || IsOnStand(p) || Array.Exists(Plan.Sites, s => s.Area.DistanceTo(p) < -0.3f))
        select $"{thing.Item.Name} at {thing.At:0}");

    /// <summary>A post as thick as an arm stopped a lorry dead. That of a weighbridge stands on its plate.</summary>
    [Fact]
    public void ThinPostsGiveWay() => None(
        from item in Stock.All
        where item.Role == Role.Furniture && item.Name != "Weighbridge" && item.Look.Boxes is { Length: > 0 } boxes
            && Array.TrueForAll(boxes, static box => MathF.Max(box.Size.X, box.Size.Z) < 0.22f)
        select item.Name);

    /// <summary>Those of one row may do so at their backs, on the inside of a bend.</summary>
    [Fact]
    public void HousesOfTwoStreetsDontGrowIntoEachOther()
    {
        const float Skin = 0.5f, InARow = 0.9f;
        HashSet<string> names = [.. Stock.Terraces, .. Stock.TerraceCorners, .. Stock.Tenements, .. Stock.TenementCorners];
        var houses = World.Lots.Things.Lists(Plan.Tiled).SelectMany(static things => things)
            .Where(thing => names.Contains(thing.Item.Name))
            .Select(static thing => (Thing: thing, At: thing.At.OnMap(),
                Along: Vector3.TransformNormal(Vector3.UnitZ, thing.Matrix).OnMap(),
                Inner: thing.Item.Footprint.Grown(-Skin))).ToArray();
        // Guards against an empty or runaway selection: with no houses the query below would find
        // nothing and pass.
        Assert.InRange(houses.Length, 500, 5000);
        // A dot product under 0.9 means directions more than about 26 degrees apart, which leaves
        // out neighbours in a row and the pair of a house with itself. The points of one house are
        // spread onto the map, then projected onto the other's two axes to see whether they fall
        // into its footprint.
        None(from a in houses
            from b in houses
            where Vector2.Distance(a.At, b.At) < 30 && Vector2.Dot(a.Along, b.Along) < InARow
            where (from x in Steps(a.Inner.West, a.Inner.East, Skin) from z in Steps(a.Inner.South, a.Inner.North, Skin)
                select Lots.Spread(a.At, a.Along, x, z) - b.At)
                .Any(p => b.Inner.Contains(new(Vector2.Dot(p, b.Along), Vector2.Dot(p, Line.Right(b.Along)))))
            select $"{a.Thing.Item.Name} at {a.At:0} stands in {b.Thing.Item.Name} at {b.At:0}");
    }

    /// <summary>
    /// A junction with no mast nearby gets the distance 999 and so is reported too. Only lamps
    /// higher than 6 count.
    /// </summary>
    [Fact]
    public void MastsLightTheJunctionsOfTowns() => None(
        from junction in World.Network.Junctions
        where !junction.IsGate && junction.Arms.TrueForAll(static arm => arm.Road.KindAt(arm.Along).Walk > 0)
            && !Array.Exists(Plan.Sites, site => site.Area.DistanceTo(junction.At) < 25) // nothing may stand before those
        let nearest = World.Lots.Things.Lists(Oblong.Round(junction.At, 30)).SelectMany(static things => things)
            .Where(static thing => Array.Exists(thing.Item.Look.Lamps, static lamp => lamp.Y > 6))
            .Select(lamp => Vector2.Distance(lamp.At.OnMap(), junction.At)).DefaultIfEmpty(999).Min()
        where nearest > 30
        select $"The nearest mast to {junction.At:0} is {nearest:0} m away");

    [Fact]
    public void AsphaltedYardsAreNotDusty() => None(World.Parcels.Where(static parcel => parcel.Plan.Cover == Cover.Asphalt)
        .Where(static parcel => World.Ground.SurfaceAt(parcel.FromMiddle(0)) != KrSurfaceType.ROAD)
        .Select(static parcel => parcel.Plan.Id));

    [Fact]
    public void GravelBeginsRightBehindTheGate() => None(
        from parcel in World.Parcels
        where parcel.Plan is YardPlan { Cover: Cover.Gravel }
            && World.Ground.SurfaceAt(parcel.At(0, 2).At(parcel.Level)) == KrSurfaceType.ROAD
        select parcel.Plan.Id);

    [Fact]
    public void MedalsLieInTheOpen() => None(Line.Of(Plan.Medals).Select(p =>
        World.Lots.UseAt(p) == Lots.Use.Built || World.Ground.HeightAt(p) < Plan.WaterLevel || World.Ground.HoleAt(p) is not null
            ? $"{p}"
            : null));

    [Theory]
    [InlineData(-3, -3, -2, -3)]   // through the old town's kerbs
    [InlineData(-4, 3, -4, 4)]     // through a crossing of avenues
    [InlineData(-3, -7, -2, -7)]   // through the gravel pit
    public void NeighboursMeetInTheSameCorners(int x, int z, int nextX, int nextZ)
    {
        // The second tile must be the next one to the east or north, so that its west or south
        // border is the shared one. For (-3, -3) and (-2, -3) the x values differ, and the west
        // border counts.
        Oblong border = Tile.AreaOf(new(nextX, nextZ));
        // Gathers the vertices of floor and lids that lie on the border. The sets compare exact
        // values, so the slightest difference in height already fails.
        HashSet<Vector3> Rim(Tile tile) =>
            [.. tile.Lids.Values.Append(tile.Floor).SelectMany(static f => f.Solid.Vertices)
                .Where(v => x == nextX ? v.Z == border.South : v.X == border.West)];
        HashSet<Vector3> one = Rim(Tile.Bake(World, new(x, z))), other = Rim(Tile.Bake(World, new(nextX, nextZ)));
        // Two empty rims would be equal too, so a fair number of corners is asked for first.
        Assert.True(one.Count > 60);
        Assert.Equal(one, other);
    }

    [Theory]
    [InlineData("EVO1_Residential_001")]
    [InlineData("EVO2_Roadworks_008")]
    [InlineData("EVO2_Residential_003")]   // a plot of the gasworks
    [InlineData("EVO4_Gatekeeper")]
    public void ALidIsExactlyItsSiteAndTheRestOfTheTileHasNoOtherHole(string id)
    {
        Parcel site = World[id];
        Tile tile = Tile.Bake(World, Tile.IndexOf(site.Area.Middle.At(0)));
        // Half the Y part of the cross product is a triangle's area seen from above, whatever its
        // slope. It is signed, so a triangle turned over would lessen the sum.
        static double Covered(Mesh mesh) =>
            mesh.Indices.Chunk(3)
                .Sum(t => Vector3.Cross(mesh.Vertices[t[1]] - mesh.Vertices[t[0]], mesh.Vertices[t[2]] - mesh.Vertices[t[0]]).Y / 2.0);
        Assert.Equal(site.Width * site.Depth, Covered(tile.Lids[site].Solid), 0.05);
        Assert.All(tile.Lids[site].Solid.Vertices, v => Assert.Equal(site.Level, v.Y, 0.001f));
        Assert.Equal(Tile.Size * Tile.Size, tile.Lids.Values.Append(tile.Floor).Sum(static f => Covered(f.Solid)), 0.5);
    }

    /// <summary>
    /// OfType drops the nulls by which tests say that an item is in order. The joined text serves
    /// both as condition and as message.
    /// </summary>
    private static void None(IEnumerable<string?> findings) =>
        Assert.True(string.Join('\n', findings.OfType<string>()) is var all && all.Length == 0, all);

    /// <summary>
    /// Includes the end if the step divides the distance: 0 to 10 by 2.5 gives five values, 0 to 9
    /// gives four and ends at 7.5.
    /// </summary>
    private static IEnumerable<float> Steps(float from, float to, float step) =>
        Enumerable.Range(0, (int)((to - from) / step) + 1).Select(i => from + i * step);

    private static IEnumerable<(Roadway Road, Foot Foot)> RoadsAt(Vector2 p) =>
        World.Network.Near.At(p).ToArray().Select(s => (s.Of, s.Of.Line.Nearest(p, s.First, s.Last)));

    /// <summary>
    /// Takes the distance from the road's line less half the width of its section, so it is
    /// negative on the road itself. Drives don't count, and with no road near the result is 99.
    /// </summary>
    private static float DistanceToKerb(Vector2 p) =>
        RoadsAt(p).Where(static r => r.Road.Kind != RoadKind.Drive)
            .Select(static r => r.Foot.Distance - r.Road.SectionAt(r.Foot.Along).Half).Append(99).Min();

    /// <summary>
    /// The lanes end at half the section or at Lanes times LaneWidth from the line, whichever is
    /// nearer; the last 0.2 m are left as a margin.
    /// </summary>
    private static bool IsInLane(Vector2 p) =>
        RoadsAt(p)
            .Any(static r =>
                r.Foot.Distance
                < Math.Min(r.Road.SectionAt(r.Foot.Along).Half, r.Road.KindAt(r.Foot.Along).Lanes * RoadKind.LaneWidth) - 0.2f);

    /// <summary>
    /// A stand reaches back from its point against Inwards by StandLength, and half of StandWidth
    /// to each side.
    /// </summary>
    private static bool IsOnStand(Vector2 p) => World.Parcels.Exists(parcel => parcel.Stands.Exists(stand =>
        MathF.Abs(Vector2.Dot(p - stand, Line.Right(parcel.Inwards))) < Parcel.StandWidth / 2
        && Vector2.Dot(stand - p, parcel.Inwards) is > 0 and < Parcel.StandLength));

    /// <summary>
    /// Gives the corners, the middles of the sides and the centre of the box in plan, turned first
    /// by the box's own direction and then placed by the thing's matrix.
    /// </summary>
    private static IEnumerable<Vector2> Feet(SolidBox box, Thing thing) =>
        from right in new[] { -0.5f, 0, 0.5f } from ahead in new[] { -0.5f, 0, 0.5f }
        select Vector3.Transform(box.Middle + Vector3.Transform(box.Size * new Vector3(right, 0, ahead), Turn.Look(box.Along)),
            thing.Matrix).OnMap();
}
