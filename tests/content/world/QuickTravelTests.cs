using System.Numerics;
using Kr;
using Kr.Content.Cargo;
using Kr.Content.World;
using Kr.Engine;
using Kr.MachineSystem;

namespace Content.Tests;

/// <summary>Whoever is brought to a place for his job stands where that goes on.</summary>
public sealed class QuickTravelTests : FleetFixture
{
    private const float Straight = 0.5f;

    private readonly KrMachine truck;

    public QuickTravelTests()
    {
        new SceneObject("places").Add<KrPositionManager>();
        new SceneObject("locations").Add<KrLocationManager>(WorldPlaces.Set);
        Seconds(1);
        truck = Park(KrMachine.MachineID.DROVIK_VS_D31_DumperCrane, new(5, 0, 5));
    }

    [Fact]
    public void HeLooksIntoTheLaneOfHisChuteOrHasTheBayBehindHim() => Assert.Empty(
        from place in AllPlaces.Definitions
        where place.Type == KrLocationType.GravelPlant
        from spot in place.Chutes.Select(static chute => chute.Mouth).Append(place.Tip!.Value)
        where MathF.Abs(SeenFromStreet(place, BringTo(place, spot.X, spot.Z)).X - spot.X) > Straight
        select $"{place.Id}: {spot:0}");

    /// <summary>He stood before the fence, with a wall that he was to load right behind it.</summary>
    [Fact]
    public void HeStandsInTheYardOfTheMerchantWhereverHisGoodsLie() => Assert.Empty(
        from place in AllPlaces.Definitions
        where place.Type == KrLocationType.BuildingMerchant
        let goods = place.Goods!.Value
        from x in new[] { goods.Left + 0.5f, goods.Left + 2, goods.Middle.X, goods.Right - 0.5f }
        from z in new[] { goods.Near + 0.5f, goods.Far - 0.5f }
        where SeenFromStreet(place, BringTo(place, x, z)).Y < goods.Near
        select $"{place.Id}: {x:0.0}, {z:0.0}");

    /// <summary>
    /// The truck was set down on the toilets that he was to load: as long as he is far away, nothing of them is solid.
    /// </summary>
    [Fact]
    public void HeHasRoomBesideWhatAMerchantHasPutOutForHim()
    {
        const float Least = 3; // metres from the middle of the truck to the middle of a piece
        new SceneObject("cargo").Add<KrCargoManager>(CargoCatalogue.Set);
        foreach (Place place in AllPlaces.Definitions.Where(static place => place.Type == KrLocationType.BuildingMerchant))
        {
            Vector3 piece = WorldPlaces.PutOutAt(place.Id, -1.2f);
            var toilet = new KrCargoManager.CargoRef(new() { cargoUID = place.Id, currentPosition = piece });
            KrLocationManager.Instance.CheckLocations(toilet);
            Vector2 spot = SeenFromStreet(place, piece.OnMap()), stand = SeenFromStreet(place, BringTo(place, spot.X, spot.Y));
            Assert.True(MathF.Abs(stand.X - spot.X) > Least, $"{place.Id}: {stand} beside {spot}");
        }
    }

    /// <summary>Where his rear end is put down when a hint leads him to a spot of the place.</summary>
    private Vector2 BringTo(Place place, float right, float deep)
    {
        KrLocation location = KrLocationManager.Instance.GetLocation(place.Id)!;
        location.HintedAt = Layout.Shared[place.Id].At(right, deep).At(Layout.Shared[place.Id].Level);
        Seconds(Clock.Step); // the place that was found last is free again
        return location.GetFreeJumpPoint(truck, includeGlobalPoints: false, includeCoupledMachine: false).position.OnMap();
    }

    private static Vector2 SeenFromStreet(Place place, Vector2 spot)
    {
        Parcel parcel = Layout.Shared[place.Id];
        Vector2 way = spot - parcel.At(0, 0);
        return new(Vector2.Dot(way, Line.Right(parcel.Inwards)), Vector2.Dot(way, parcel.Inwards));
    }
}
