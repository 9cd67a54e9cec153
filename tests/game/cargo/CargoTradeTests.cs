using System.Numerics;
using Kr;
using Kr.Engine;
using Option = Kr.KrCargoManager.BuyCargoOption;
using Result = Kr.KrCargoManager.KrBuyCargoReturnData;

namespace Game.Tests;

public class CargoTradeTests : CargoFixture
{
    private static int PriceOf(string id, int count, Option option) =>
        KrMoney.Round(KrEconomyManager.Instance.GetTotalCargoPrice(id, count))
            + KrMoney.Round(KrEconomyManager.Instance.GetCargoDeliveryCosts(id, count, option, toGo: false));

    [Fact]
    public void Only_pieces_that_find_a_place_are_bought_and_paid()
    {
        Result result = Cargo.BuyCargos(Bricks, 8, Option.ToLocation, Home);
        Assert.Equal((8, 6, false), (result.requested, result.bought, result.fatalError));
        Assert.Equal(6, Cargo.GetOwnedCargoAmountByID(Bricks));
        Assert.Equal(100_000 - PriceOf(Bricks, 6, Option.ToLocation), Profile.PlayerMoney);
    }

    [Theory]
    [InlineData("Cargo_Dinosaur", 1, Option.ToStorage, "")]
    [InlineData(Bricks, 1, Option.ToLocation, "Atlantis")]
    [InlineData(Bricks, 1, Option.ToLoadingArea, "")]
    [InlineData(Bricks, 200, Option.ToStorage, "")]
    [InlineData(Bricks, 20_000_000, Option.ToStorage, "")]
    public void A_purchase_that_cannot_be_changes_nothing_and_says_why(string id, int amount, Option option, string location)
    {
        Result result = Cargo.BuyCargos(id, amount, option, location);
        Assert.True(result.fatalError);
        Assert.NotEmpty(result.errorMessage);
        Assert.Equal(0, result.bought);
        Assert.Empty(Cargo.CargoObjects);
        Assert.Empty(Cargo.StoredCargoObjects);
        Assert.Equal(100_000, Profile.PlayerMoney);
    }

    [Fact]
    public void A_full_yard_takes_no_more_and_costs_nothing()
    {
        Yard.cargoSpawnPoints = [];
        Result result = Cargo.BuyCargos(Bricks, 1, Option.ToLocation, Home);
        Assert.True(result.fatalError);
        Assert.NotEmpty(result.errorMessage);
        Assert.Equal(100_000, Profile.PlayerMoney);
    }

    [Fact]
    public void Cargo_for_a_mission_belongs_to_it_wherever_it_is_put()
    {
        Result result = Cargo.BuyCargos(Bricks, 3, Option.ToWorldPositionNoJumppoints, missionID: "house", missionActionUID: "walls",
            worldPos: Middle + new Vector3(5, 0.05f, 0), worldRotation: Quaternion.Identity, calculateCosts: false);
        Assert.Equal(1, result.bought); // the others would stand in the first
        Assert.Single(Cargo.GetMissionCargos("walls", "house"));
        Assert.Equal(100_000, Profile.PlayerMoney);
        KrCargoManager.CargoRef piece = Cargo.GetAllMissionCargos("house")[0];
        Assert.False(Cargo.StoreCargo(piece));
        Cargo.SellInstantiatedCargos(piece.data.cargoUID);
        Assert.Single(Cargo.CargoObjects);
        Cargo.DestroyAllMissionCargo("house");
        Assert.Empty(Cargo.CargoObjects);
    }

    [Fact]
    public void Selling_pays_the_same_from_the_warehouse_and_from_the_yard()
    {
        Cargo.AddCargoToStorage(Bricks, 3);
        Assert.Equal(0, Cargo.SellStoredCargos(Bricks, 4));
        Assert.Equal(0, Cargo.SellStoredCargos(Bricks, -1));
        Assert.Equal(2, Cargo.SellStoredCargos(Bricks, 2));
        Assert.Equal(101_000, Profile.PlayerMoney);
        KrCargoManager.CargoRef piece = Put(Bricks);
        Cargo.SellInstantiatedCargos(piece.data.cargoUID);
        Cargo.SellInstantiatedCargos(piece.data.cargoUID);
        Assert.Equal(101_500, Profile.PlayerMoney);
        Assert.Equal(1, Cargo.SellStoredCargos(Bricks, 1));
        Assert.DoesNotContain(Bricks, Cargo.StoredCargoObjects.Keys);
    }

    [Fact]
    public void The_warehouse_takes_pieces_back_from_whoever_holds_them()
    {
        Carrier truck = new SceneObject("truck").Add<Carrier>();
        truck.Connect(Put(Bricks).obj);
        truck.Connect(Put(Beam, 20).obj);
        Put(Bricks, 400);
        Assert.False(Cargo.StoreCargo(truck.CargoObjects[0]!.CargoUID));
        Assert.Equal(2, Cargo.ReturnCargoToStorage(Bricks));
        Assert.Equal(2, Cargo.GetStoredCargoAmount(Bricks));
        Assert.Equal(Beam, Assert.Single(truck.CargoObjects)!.cargoID);
    }

    [Fact]
    public void What_leaves_the_warehouse_stands_in_the_yard()
    {
        var told = new List<bool>();
        void OnStored(KrCargoStoredArgs args) => told.Add(args.stored);
        Kr.Events.KrEvents.CargoStored += OnStored;
        Cargo.AddCargoToStorage(Bricks, 2);
        Assert.Equal(2, Cargo.UnloadCargoFromStorage(Bricks, 3, Home, Option.ToLocation, null, subtractDeliveryCosts: false));
        Assert.Equal(0, Cargo.UnloadCargoFromStorage(Bricks, 1, Home, Option.ToLocation, null, subtractDeliveryCosts: false));
        Kr.Events.KrEvents.CargoStored -= OnStored;
        Assert.Equal([false, false], told);
        Assert.Equal((2, 0), (Cargo.CargoObjects.Count, Cargo.GetStoredCargoAmount(Bricks)));
        Assert.Equal(100_000, Profile.PlayerMoney);
    }
}
