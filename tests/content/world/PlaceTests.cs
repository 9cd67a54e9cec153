/*
 * Checks the defined places against the shared world: what a stage offers, and whether goods,
 * lorries, cameras and machines have room. The theories run once for each id from Ids, and look up
 * the place and its parcel by it. Spots are given as seen from the street, to the right and
 * inwards from the gate; IsSolid turns them into world places and asks Obstacles. Two of the tests
 * collect their faults first, so that one run names them together.
 */
using System.Numerics;
using Kr;
using Kr.Content.World;

namespace Content.Tests;

/// <summary>Whoever moves a location, or what stands on it, learns here what that broke.</summary>
public class PlaceTests
{
    /// <summary>Metres that a camera keeps from walls and ground, and that the widest goods need.</summary>
    private const float Clearance = 0.8f;

    /// <summary>
    /// A stage may have more than these, but lacking one of them fails the test.
    /// </summary>
    private static readonly KrLocationType[] needed =
    [
        KrLocationType.Homebase, KrLocationType.VehicleTrader, KrLocationType.BuildingMerchant, KrLocationType.GravelPlant,
        KrLocationType.Bank,
    ];

    private static Layout World => Layout.Shared;

    public static TheoryData<string> Ids => [.. AllPlaces.Definitions.Select(static place => place.Id)];

    [Fact]
    public void EveryStageHasWhatACompanyNeeds()
    {
        // Adding or removing a place fails here until this number is changed too.
        Assert.Equal(18, AllPlaces.Definitions.Length);
        foreach (KrEVOStage stage in Plan.Stages.Select(static stage => stage.Id))
        {
            IEnumerable<Place> here = AllPlaces.Definitions.Where(place => WorldPlaces.StageOf(World[place.Id]) == stage);
            Assert.Empty(needed.Except(here.Select(static place => place.Type)));
        }
    }

    [Theory]
    [MemberData(nameof(Ids))]
    public void GoodsLorriesAndTheCameraHaveRoom(string id)
    {
        Place place = AllPlaces.Get(id);
        Parcel parcel = World[id];
        var faults = new List<string>();
        // Looks 1 m above the yard in a grid of 1 m; a place without goods skips this.
        if (place.Goods is { } goods)
            for (float x = goods.Left; x <= goods.Right; x++)
                for (float z = goods.Near; z <= goods.Far; z++)
                    if (IsSolid(parcel, new(x, 1, z))) faults.Add($"something stands among the goods at {x}, {z}");
        // Three tracks, 1.6 m apart, are followed from 18 m before the mouth to 18 m behind it, 2
        // m above the yard.
        foreach (Chute chute in place.Chutes)
            for (float z = chute.Mouth.Z - 18; z <= chute.Mouth.Z + 18; z++)
                foreach (float x in new[] { -1.6f, 0, 1.6f })
                    if (IsSolid(parcel, new(chute.Mouth.X + x, 2, z))) faults.Add($"the lane below {chute.Label} is blocked at {z}");
        // The whole part of t picks a leg of the camera's way and the rest is the share of it: 1.5
        // is halfway between points 1 and 2.
        for (float t = 0; t <= place.Film.Way.Length - 1; t += 0.1f)
        {
            // Keeps i + 1 within the way at its very end: with three points, t = 2 gives leg 1 and
            // share 1. A way needs at least two points.
            int i = Math.Min((int)t, place.Film.Way.Length - 2);
            Vector3 eye = Vector3.Lerp(place.Film.Way[i], place.Film.Way[i + 1], t - i);
            Vector2 at = parcel.At(eye.X, eye.Z);
            // The eye's height counts from the parcel's level, but the ground may rise above that,
            // so both are compared as world heights.
            bool isLow = parcel.Level + eye.Y < World.Ground.HeightAt(at) + Clearance;
            if (isLow || IsSolid(parcel, eye)) faults.Add($"the camera hits something at {eye:0}");
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    [Theory]
    [MemberData(nameof(Ids))]
    public void AMachineThatIsBroughtToAPlaceIsThere(string id)
    {
        Parcel parcel = World[id];
        // The corners are map points; they get height 0 only because the polygon test takes points
        // in space.
        Vector3[] ground = [.. WorldPlaces.Ground(parcel).Select(static corner => corner.At(0))];
        Assert.All(WorldPlaces.JumpPoints(parcel), stand => Assert.True(KrMath.PointInPolygon(ground, stand.position)));
    }

    /// <summary>Beds, stacks and lamps between the stands and before them leave room for the widest machine to drive out ahead.</summary>
    [Theory]
    [MemberData(nameof(Ids))]
    public void MachinesCanDriveOutOfTheirStands(string id)
    {
        const float HalfWidth = 1.9f, Ahead = 4, Step = 0.5f;
        Parcel parcel = World[id];
        Vector2 right = Line.Right(parcel.Inwards);
        // Out of a stand is against Inwards, towards the street. The middle and both flanks are
        // followed in steps of 0.5 m, from the stand itself to 4 m beyond its length.
        Assert.Empty(
            from stand in parcel.Stands
            from aside in new[] { -HalfWidth, 0, HalfWidth }
            from gone in Enumerable.Range(0, (int)((Parcel.StandLength + Ahead) / Step)).Select(static i => i * Step)
            let place = stand - parcel.Inwards * gone + right * aside
            where Obstacles.StandAt(place.At(parcel.Level + 0.7f))
            select $"{place:0.0}");
    }

    /// <summary>
    /// A positive product means that the middle of the work lies less than 90° off the way one
    /// looks. Only the first three points to which one is brought have to keep this.
    /// </summary>
    [Fact]
    public void MachinesBroughtToAStreetThatIsWorkedOnLookAtTheWork() =>
        Assert.All(World.Parcels.Where(static parcel => parcel.IsOnRoad), static parcel =>
            Assert.All(WorldPlaces.JumpPoints(parcel).Take(3), stop =>
                Assert.True(Vector3.Dot(Vector3.Transform(Vector3.UnitZ, stop.rotation), parcel.FromMiddle(0) - stop.position) > 0)));

    /// <summary>He has room to turn in, and nearer places to stop aren't passed over.</summary>
    [Fact]
    public void WhoIsBroughtToASiteHasItsEntranceRightAhead() => Assert.Empty(
        from parcel in World.Parcels
        where parcel is { Plan: SitePlan, IsOnRoad: false, Within: null }
        let stop = WorldPlaces.JumpPoints(parcel).First()
        let ahead = Vector3.Dot(Vector3.Transform(Vector3.UnitZ, stop.rotation), parcel.At(0, 0).At(0) - stop.position)
        where ahead is < 10 or > 75
        select $"{parcel.Plan.Id}: {ahead:0} m");

    /// <summary>A place as seen from the street lies in something solid, or right beside it.</summary>
    private static bool IsSolid(Parcel parcel, Vector3 spot) =>
        Obstacles.StandAt(parcel.At(spot.X, spot.Z).At(parcel.Level + spot.Y));
}
