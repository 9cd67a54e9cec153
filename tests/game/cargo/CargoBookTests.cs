using System.Numerics;
using Kr;
using Kr.Engine;
using Option = Kr.KrCargoManager.BuyCargoOption;

namespace Game.Tests;

/// <summary>Whatever a player does with cargo, in whatever order: no piece and no money is lost or doubled.</summary>
public class CargoBookTests : CargoFixture
{
    private static readonly string[] kinds = [Bricks, Beam, Rack];

    private readonly Dictionary<string, int> owned = kinds.ToDictionary(static id => id, static _ => 0);
    private readonly List<string> done = [];
    private int money;

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    [InlineData(5)]
    public void Nothing_is_lost_or_doubled(int seed)
    {
        var chance = new Random(seed);
        money = Profile.PlayerMoney;
        for (int i = 0; i < 400; i++)
        {
            string id = kinds[chance.Next(kinds.Length)];
            DoSomething(chance, id);
            CheckBook();
        }
    }

    private void DoSomething(Random chance, string id)
    {
        KrCargoManager.CargoRef[] all = [.. Cargo.CargoObjects.Values];
        KrCargoManager.CargoRef? any = all.Length > 0 ? all[chance.Next(all.Length)] : null;
        int act = chance.Next(14);
        done.Add($"{act} {id} {any?.data.cargoID}");
        switch (act)
        {
            case 0: Buy(id, chance.Next(4), Option.ToLocation, Home); break;
            case 1: Buy(id, chance.Next(30), Option.ToStorage, ""); break;
            case 2: Cargo.UnloadCargoFromStorage(id, chance.Next(4), Home, Option.ToLocation, null, subtractDeliveryCosts: false); break;
            case 3: if (any is not null) Cargo.StoreCargo(any); break;
            case 4: Cargo.ReturnCargoToStorage(id); break;
            case 5: SellStored(id, chance.Next(3)); break;
            case 6: if (any is not null) SellPlaced(any); break;
            case 7: if (any is not null) any.ResetToHomebase(KrEVOStage.EVO1); break;
            case 8: if (any is not null) Hold(any, chance); break;
            case 9: Release(chance); break;
            case 10: SellCarrier(); break;
            case 11: Go(chance.Next(2) * 400); break;
            case 12: Frames(chance.Next(10)); break;
            case 13: SaveAndLoadAll(); break;
        }
    }

    private void Buy(string id, int amount, Option option, string place)
    {
        KrCargoManager.KrBuyCargoReturnData result = Cargo.BuyCargos(id, amount, option, place);
        if (result.fatalError) return;
        owned[id] += result.bought;
        money -= KrMoney.Round(KrEconomyManager.Instance.GetTotalCargoPrice(id, result.bought))
            + KrMoney.Round(KrEconomyManager.Instance.GetCargoDeliveryCosts(id, result.bought, option, toGo: false));
    }

    private void SellStored(string id, int amount)
    {
        int sold = Cargo.SellStoredCargos(id, amount);
        owned[id] -= sold;
        money += KrMoney.Round(sold * KrEconomyManager.Instance.GetCargoResellingValue(id));
    }

    private void SellPlaced(KrCargoManager.CargoRef piece)
    {
        string id = piece.data.cargoID;
        if (!piece.IsFree) Cargo.SellInstantiatedCargos(piece.data.cargoUID);
        else
        {
            Cargo.SellInstantiatedCargos(piece.data.cargoUID);
            owned[id]--;
            money += KrMoney.Round(KrEconomyManager.Instance.GetCargoResellingValue(id));
        }
    }

    /// <summary>Puts a piece onto the truck or into a rack.</summary>
    private void Hold(KrCargoManager.CargoRef piece, Random chance)
    {
        if (!piece.obj || !piece.IsFree) return;
        KrCargoManager.CargoRef? rack =
            Cargo.CargoObjects.Values.FirstOrDefault(other => other.obj && other.obj.CargoFrame && other != piece);
        bool isForRack = rack is not null && !piece.obj.CargoFrame && chance.Next(2) == 0;
        if (isForRack) rack!.obj!.CargoFrame!.Connect(piece.obj);
        else Truck().Connect(piece.obj);
    }

    private static Carrier Truck()
    {
        SceneObject? truck = SceneObject.Find("truck");
        return truck ? truck.Get<Carrier>()! : new SceneObject("truck").Add<Carrier>();
    }

    private static void Release(Random chance)
    {
        List<KrCargoObject?> load = Truck().CargoObjects;
        if (load.Count > 0) Truck().Disconnect(load[chance.Next(load.Count)]);
    }

    /// <summary>What it carries stays in the world.</summary>
    private static void SellCarrier()
    {
        Carrier truck = Truck();
        foreach (KrCargoObject? piece in truck.CargoObjects.ToArray()) truck.ForceDisconnect(piece);
        truck.Object.Destroy();
    }

    /// <summary>The truck keeps the records of its load, as machines do.</summary>
    private static void SaveAndLoadAll()
    {
        KrCargoPersistence[] load = [.. Truck().CargoObjects.Select(static piece => piece!.GeneratePersistenceData(isInstantiated: true))];
        SaveAndLoad(() =>
        {
            foreach (KrCargoPersistence record in load)
                Truck().Connect(Cargo.AddFromPersistence(record, Cargo.CargoParent, isLoaded: false)!.obj);
        });
    }

    private void CheckBook()
    {
        string story = string.Join('\n', done.TakeLast(12));
        Assert.True(money == Profile.PlayerMoney, $"the company has {Profile.PlayerMoney}, not {money}, after\n{story}");
        foreach (string id in kinds)
            Assert.True(owned[id] == Cargo.GetOwnedCargoAmountByID(id),
                $"there are {Cargo.GetOwnedCargoAmountByID(id)} {id}, not {owned[id]}, after\n{story}");
        KrCargoObject[] standing = [.. Scenes.FindAll<KrCargoObject>()];
        KrCargoObject[] known = [.. Cargo.CargoObjects.Values.Where(static piece => piece.obj).Select(static piece => piece.obj!)];
        Assert.True(standing.Length == known.Length && standing.ToHashSet().SetEquals(known),
            $"{standing.Length} pieces stand, {known.Length} are known, after\n{story}");
    }
}
