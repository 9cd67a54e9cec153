/*
 * Drives a truck with forks, hook and bed through 300 random acts and checks the books after each
 * one. DoSomething picks an act and a piece, and writes both down before acting. CheckBook then
 * compares three views of the cargo: the pieces the test knows to exist, those the carriers hold,
 * and those a save would contain. The set of owned pieces is the yardstick, so whatever adds or
 * stores a piece must keep it up to date. A sale replaces the truck, and the carriers are
 * therefore looked up through it on each use.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Persistence;

namespace Game.Tests;

/// <summary>Hook, forks, bed and racks take pieces from each other in whatever order: none is lost, doubled or held twice.</summary>
public sealed class CarriersBookTests : LiftingFixture
{
    private const string Box = "box", Rack = "rack";
    /// <summary>
    /// At this number no further pieces are added, which keeps the world small.
    /// </summary>
    private const int Most = 14;

    /// <summary>
    /// Acts in the order they happened; the last twelve are printed when a check fails.
    /// </summary>
    private readonly List<string> done = [];
    /// <summary>
    /// The identifiers of the pieces that must exist. It changes where a piece is added and where
    /// storing one has succeeded.
    /// </summary>
    private readonly HashSet<string> owned = [];
    private KrVehicle truck = null!;

    private KrCargoForkLiftComponent Forks => truck.GetInChildren<KrCargoForkLiftComponent>()!;

    private KrHookComponent Hook => truck.GetInChildren<KrHookComponent>()!;

    private KrCargoAreaMobile Bed => truck.CargoArea!;

    /// <summary>
    /// A seed fixes the choice of acts, so a failing run can be repeated with the same number.
    /// </summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    public void No_piece_is_lost_or_doubled(int seed)
    {
        Kind(Box);
        Kind(Rack, new(2, 2, 2), more: static root => root.Add<KrCargoFrameComponent>(static frame =>
        {
            frame.initOrder = KrBehaviour.InitOrder.Awake;
            frame.snapPoints = [new(-0.5f, 0.2f, 0), new(0.5f, 0.2f, 0)];
        }));
        MakeTruck();
        var chance = new Random(seed);
        for (int i = 0; i < 300; i++)
        {
            DoSomething(chance);
            // Checked after every step, so the last line of the story is the act that broke the
            // book.
            CheckBook();
        }
    }

    private void MakeTruck()
    {
        // Runs at the start and again after a sale. The bed, the forks at the nose and the hook
        // further ahead are all within reach of one driver, so a press can concern more than one
        // of them.
        truck = Truck(static (_, chassis) =>
        {
            AddArea(chassis, new(2, 2, 4));
            var forks = new SceneObject("forks", chassis);
            forks.Transform.LocalPosition = new Vector3(0, 0.15f, 3.2f);
            forks.Add<KrCargoForkLiftComponent>(static part =>
            {
                part.machineState = KrMachineState.Drive;
                part.componentUID = 30;
            });
            var hook = new SceneObject("hook", chassis);
            hook.Transform.LocalPosition = new Vector3(0, 2.2f, 8);
            hook.Add<Body>(static body => body.IsKinematic = true);
            hook.Add<KrHookComponent>(static part =>
            {
                part.machineState = KrMachineState.Drive;
                part.componentUID = 21;
                part.cargoRank = KrMachineCategoryRank.Rank1;
            });
        });
        Drive(truck);
    }

    private void DoSomething(Random chance)
    {
        // A copy, as the acts below change the collection. Entries without an object in the scene
        // are left out.
        KrCargoObject[] pieces = [.. Cargo.CargoObjects.Values.Where(static piece => piece.obj).Select(static piece => piece.obj!)];
        int act = chance.Next(16);
        // Below three pieces one is always added. The other acts may therefore rely on having a
        // piece, which is why they use it without a check for null.
        if (pieces.Length < 3) act = 0;
        KrCargoObject? piece = pieces.Length > 0 ? pieces[chance.Next(pieces.Length)] : null;
        IKrLoadComponent? holder = piece ? piece.owningLoadingComponent : null;
        // Written before the act, so that it is in the story even if the act itself throws.
        done.Add($"{act} {(piece ? piece.cargoID : "")} {(holder.IsAlive() ? holder.GetType().Name : "")}");
        // Of sixteen numbers, adding, the bed, the racks and the plain press have two each and the
        // other acts one.
        switch (act)
        {
            case 0 or 1: if (pieces.Length < Most) AddPiece(chance, pieces.Length); break;
            // The button is pressed only if the forks accept the piece; the hook below is treated
            // alike.
            case 2: if (Forks.SetTriggeredCargo(piece!)) Press(); break;
            case 3: if (Hook.SetTriggeredCargo(piece!)) Press(); break;
            case 4 or 5: Bed.OnTriggerEnter(piece!.cargoTrigger!); break;
            case 6 or 7: OfferToRack(pieces, piece!); break;
            case 8 or 9: Press(); break;
            case 10: piece!.ForceDisconnect(); break;
            case 11: Bed.FixateCargosToggle(); break;
            case 12: Store(piece!, chance.Next(2) == 0); break;
            case 13: SaveAndLoad(); break;
            case 14: SellTruck(chance); break;
            default: Frames(chance.Next(8)); break;
        }
    }

    /// <summary>
    /// About one piece in four is a rack. They stand in rows of five: number 7 gives X = 12 + 4 * 2
    /// = 20 and Z = 8 * 1 = 8.
    /// </summary>
    private void AddPiece(Random chance, int number) =>
        owned.Add(Put(chance.Next(4) == 0 ? Rack : Box, new(12 + 4 * (number % 5), 0, 8 * (number / 5))).CargoUID);

    private static void OfferToRack(KrCargoObject[] pieces, KrCargoObject piece)
    {
        // Takes the first other rack with room. A rack is not offered to another rack.
        KrCargoObject? rack = Array.Find(pieces, other => other != piece && other.CargoFrame && other.CargoFrame.HasFreeSpace());
        if (rack && !piece.CargoFrame) rack.CargoFrame!.OnTriggerEnter(piece.cargoTrigger!);
    }

    /// <summary>
    /// Half of the time the piece is still held when it is stored. Its identifier is read first,
    /// and it is struck off only if the store really took it.
    /// </summary>
    private void Store(KrCargoObject piece, bool letsGo)
    {
        string uid = piece.CargoUID;
        if (letsGo) piece.ForceDisconnect();
        if (Cargo.StoreCargo(uid)) owned.Remove(uid);
    }

    /// <summary>What it carries stays in the world.</summary>
    private void SellTruck(Random chance)
    {
        // A sale goes through one time in three. The owned set is left as it is, so the next check
        // fails if cargo vanished with the truck.
        if (chance.Next(3) > 0) return;
        truck.SelfDestruct();
        Frames(2);
        MakeTruck();
    }

    /// <summary>
    /// Plays a save and a load in one go. All records are taken while everything is still in its
    /// place, then the world is cleared, the carriers get their loads back and the loose pieces
    /// follow.
    /// </summary>
    private void SaveAndLoad()
    {
        (KrMachineComponent Part, KrMachineComponentPersistence Record)[] carriers =
            [.. new KrMachineComponent[] { Forks, Hook, Bed }.Select(static part => (part, RecordOf(part)))];
        // Has to be read before anything is let go, since a released piece would be listed here as
        // loose and also in its carrier's record.
        List<KrCargoPersistence> loose = Cargo.GetCargoPersistence();
        foreach (KrCargoManager.CargoRef piece in Cargo.CargoObjects.Values.ToArray())
        {
            // Let go before it is destroyed, so that no carrier goes on holding a piece that is
            // gone.
            if (piece.obj) piece.obj.ForceDisconnect();
            Cargo.DestroyCargoObject(piece.data.cargoUID);
        }
        Frames(2);
        foreach (var (part, record) in carriers)
        {
            part.componentData = record;
            part.OnRestore();
        }
        foreach (KrCargoPersistence record in loose)
        {
            // A loose piece has no carrier to place it, so it is taken out of the parent it was
            // created under.
            Cargo.AddFromPersistence(record, Cargo.CargoParent, isLoaded: false)!.obj!.RemoveFromParent();
        }
        Frames(2);
    }

    /// <summary>
    /// The part writes its state into componentData and that is handed out. CheckBook does this
    /// after each act, so storing must not disturb what is carried.
    /// </summary>
    private static KrMachineComponentPersistence RecordOf(KrMachineComponent part)
    {
        part.OnStore();
        return part.componentData!;
    }

    private void CheckBook()
    {
        string story = string.Join('\n', done.TakeLast(12));
        string[] known = [.. Cargo.CargoObjects.Keys];
        Assert.True(owned.SetEquals(known), $"there are {known.Length} pieces, not {owned.Count}, after\n{story}");
        // Racks are carriers too, wherever they are, and their contents must not appear in a
        // second list.
        IKrLoadComponent[] holders = [Forks, Hook, Bed, .. Cargo.CargoObjects.Values
            .Where(static piece => piece.obj && piece.obj.CargoFrame).Select(static piece => piece.obj!.CargoFrame!)];
        // Empty entries and destroyed pieces are dropped before counting.
        string[] held = [.. holders.SelectMany(static holder => holder.CargoObjects).Where(static piece => piece)
            .Select(static piece => piece!.CargoUID)];
        Assert.True(held.Distinct().Count() == held.Length, $"two hold the same piece after\n{story}");
        // A rack's record carries those of its pieces. They are laid out beside it, so a rack with
        // two panels counts as three.
        string[] saved = [.. Cargo.GetCargoPersistence().Concat(CarriedRecords())
            .SelectMany(static record => (record.framedCargos ?? []).Prepend(record)).Select(static record => record.cargoUID)];
        Assert.True(saved.Distinct().Count() == saved.Length, $"a piece is saved twice after\n{story}");
        // Having ruled out doubles, this finds a piece that no record mentions, or a record of one
        // that should not exist.
        Assert.True(owned.SetEquals(saved), $"{saved.Length} of {owned.Count} pieces are saved after\n{story}");
    }

    /// <summary>
    /// Forks and hook give at most one record, and only while connected; the bed gives its whole
    /// list. Loose pieces are not among them.
    /// </summary>
    private IEnumerable<KrCargoPersistence> CarriedRecords()
    {
        if (RecordOf(Forks) is KrCargoForkLiftComponentPersistence { isConnected: true } forks) yield return forks.cargo!;
        if (RecordOf(Hook) is KrHookComponentPersistence { isConnected: true } hook) yield return hook.ToCargo();
        foreach (KrCargoPersistence? cargo in ((KrCargoAreaMobilePersistence)RecordOf(Bed)).cargos) yield return cargo!;
    }
}
