/*
 * Plays 400 random acts with cargo for each seed and keeps its own book of them: pieces owned by
 * kind, which piece lies in which rack, and the money. DoSomething draws an act, the helpers carry
 * it out and enter the expected result, and CheckBook then compares the book with the game after
 * every act. An act that changes the game without the matching entry fails at that check, so both
 * must be changed together.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Option = Kr.KrCargoManager.BuyCargoOption;

namespace Game.Tests;

/// <summary>Whatever a player does with cargo, in whatever order: no piece and no money is lost or doubled.</summary>
public class CargoBookTests : CargoFixture
{
    private static readonly string[] kinds = [Bricks, Beam, Rack];

    /// <summary>
    /// Counts stored and placed pieces together, so moving one between storage, yard, truck and
    /// rack leaves it alone.
    /// </summary>
    private readonly Dictionary<string, int> owned = kinds.ToDictionary(static id => id, static _ => 0);
    private readonly List<string> done = [];

    /// <summary>The rack in which a piece lies, by uids.</summary>
    private readonly Dictionary<string, string> racked = [];
    private int money;

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    [InlineData(5)]
    public void Nothing_is_lost_or_doubled(int seed)
    {
        // The seed fixes the whole run. An additional draw anywhere shifts all later ones, so a
        // failing seed then tells another story.
        var chance = new Random(seed);
        Profile.AdjustPlayerMoney(2_000_000);
        Yard.cargoSpawnPoints = [.. Enumerable.Range(0, 30).Select(PlaceOf)];
        // Must follow the gift of money, or the book would start two million short.
        money = Profile.PlayerMoney;
        for (int i = 0; i < 400; i++)
        {
            string id = kinds[chance.Next(kinds.Length)];
            DoSomething(chance, id);
            CheckBook();
        }
    }

    private static KrLocation.CargoSpawnPoint PlaceOf(int i) =>
        new(new Vector3(473 + i % 6 * 9, 10, 474 + i / 6 * 11), Quaternion.Identity);

    private void DoSomething(Random chance, string id)
    {
        // A copy, as the acts change the collection; ReturnAll still needs the pieces that have
        // just left it.
        KrCargoManager.CargoRef[] all = [.. Cargo.CargoObjects.Values];
        KrCargoManager.CargoRef? any = all.Length > 0 ? all[chance.Next(all.Length)] : null;
        // Acts 13 to 23 need a piece and do nothing when there is none; 16 to 23 all hold one, to
        // keep truck and racks busy.
        int act = chance.Next(24);
        done.Add($"{act} {id} {any?.data.cargoID}");
        switch (act)
        {
            case 0: Buy(id, chance.Next(4), Option.ToLocation, Home); break;
            case 1: Buy(id, chance.Next(9), Option.ToStorage, ""); break;
            case 2: SellStored(id, chance.Next(3)); break;
            case 3: Release(chance); break;
            case 4: SellCarrier(); break;
            case 5: SaveAndLoadAll(); break;
            // One chance in 120 a round, about three times in a run; more often, the yard would
            // hardly fill.
            case 6: if (chance.Next(5) == 0) ReturnAll(id, all); break;
            case 7 or 8: Go(chance.Next(2) * 400); break;
            case 9 or 10: Frames(chance.Next(10)); break;
            case 11 or 12:
                // Pieces only change place here and no delivery is charged, so the book has no
                // entry for it.
                Cargo.UnloadCargoFromStorage(id, chance.Next(4), Home, Option.ToLocation, null, subtractDeliveryCosts: false);
                break;
            default: if (any is not null) DoSomethingWith(any, act, chance); break;
        }
    }

    private void DoSomethingWith(KrCargoManager.CargoRef piece, int act, Random chance)
    {
        switch (act)
        {
            case 13: if (Cargo.StoreCargo(piece)) TakeOut(piece); break;
            case 14: SellPlaced(piece); break;
            // Only the piece's own entry goes: if it is a rack, its contents are expected to stay
            // in it, unlike with TakeOut.
            case 15: if (piece.ResetToHomebase(KrEVOStage.EVO1)) racked.Remove(piece.data.cargoUID); break;
            default: Hold(piece, chance); break;
        }
    }

    private void ReturnAll(string id, KrCargoManager.CargoRef[] all)
    {
        Cargo.ReturnCargoToStorage(id);
        foreach (KrCargoManager.CargoRef piece in all) if (piece.data.cargoID == id) TakeOut(piece);
    }

    private void Buy(string id, int amount, Option option, string place)
    {
        KrCargoManager.KrBuyCargoReturnData result = Cargo.BuyCargos(id, amount, option, place);
        if (result.fatalError) return;
        // Counts what was really bought, which may differ from the amount asked for. Price and
        // delivery are rounded separately, and the book has to do it in the same way.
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
        // A piece that isn't free must not be sold. The sale is tried all the same, with no entry,
        // so a sale that went through would show in the check.
        if (!piece.IsFree) Cargo.SellInstantiatedCargos(piece.data.cargoUID);
        else
        {
            Cargo.SellInstantiatedCargos(piece.data.cargoUID);
            TakeOut(piece);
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
        // Three times in four a piece goes into the rack, if there is one; a rack itself goes only
        // onto the truck. A full rack leaves everything as it was.
        bool isForRack = rack is not null && !piece.obj.CargoFrame && chance.Next(4) > 0;
        if (!isForRack) Truck().Connect(piece.obj);
        else if (rack!.obj!.CargoFrame!.HasFreeSpace())
        {
            rack.obj.CargoFrame.Connect(piece.obj);
            racked[piece.data.cargoUID] = rack.data.cargoUID;
        }
    }

    /// <summary>The piece is in no rack any more, and nothing is in it.</summary>
    private void TakeOut(KrCargoManager.CargoRef gone)
    {
        racked.Remove(gone.data.cargoUID);
        // If the piece was a rack, all that lay in it is out as well. The keys are copied because
        // entries are removed on the way.
        foreach (string uid in racked.Keys.ToArray()) if (racked[uid] == gone.data.cargoUID) racked.Remove(uid);
    }

    private static Carrier Truck()
    {
        SceneObject? truck = SceneObject.Find("truck");
        // Made anew when there is none, so acts can go on after the truck has been sold.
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
        // The load is let go before the truck is destroyed, and from a copy, since disconnecting
        // changes the list.
        foreach (KrCargoObject? piece in truck.CargoObjects.ToArray()) truck.ForceDisconnect(piece);
        truck.Object.Destroy();
    }

    /// <summary>The truck keeps the records of its load, as machines do.</summary>
    private static void SaveAndLoadAll()
    {
        KrCargoPersistence[] load = [.. Truck().CargoObjects.Select(static piece => piece!.GeneratePersistenceData(isInstantiated: true))];
        SaveAndLoad(() =>
        {
            // The truck is looked up again here and not kept from before the loading, which may
            // have replaced it.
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
        // A rack's record holds those of its contents, so both are laid out in one list: a rack
        // with two pieces gives three uids. A piece saved in the rack and also by itself appears
        // twice.
        string[] saved = [.. Cargo.GetCargoPersistence().SelectMany(static record => (record.framedCargos ?? []).Prepend(record))
            .Select(static record => record.cargoUID)];
        Assert.True(saved.Distinct().Count() == saved.Length, $"a piece is saved twice after\n{story}");
        Dictionary<string, string> inRacks = Cargo.CargoObjects.Values.Where(static piece => RackOf(piece) is not null)
            .ToDictionary(static piece => piece.data.cargoUID, static piece => RackOf(piece)!);
        // Equal counts and no pair left over mean equal books. Pairs are compared whole, so a
        // piece in the wrong rack fails too.
        Assert.True(inRacks.Count == racked.Count && !inRacks.Except(racked).Any(),
            $"{inRacks.Count} pieces are in racks, not {racked.Count}, after\n{story}");
        KrCargoObject[] standing = [.. Scenes.FindAll<KrCargoObject>()];
        KrCargoObject[] known = [.. Cargo.CargoObjects.Values.Where(static piece => piece.obj).Select(static piece => piece.obj!)];
        // The lengths are compared as well, because a set would hide an object that is known under
        // two uids.
        Assert.True(standing.Length == known.Length && standing.ToHashSet().SetEquals(known),
            $"{standing.Length} pieces stand, {known.Length} are known, after\n{story}");
    }

    private static string? RackOf(KrCargoManager.CargoRef piece)
    {
        // The rack is taken from the record if it names one, otherwise from the object's owner. A
        // piece on the truck has an owner that is no rack and gives null.
        if (piece.Frame is { } far) return far.data.cargoUID;
        return piece.obj && piece.obj.owningLoadingComponent is KrCargoFrameComponent rack ? rack.OwnCargoObject!.CargoUID : null;
    }
}
