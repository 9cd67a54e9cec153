/*
 * Follows bought pieces through three states, loose, asleep and gone from the scene, and back.
 * `Buy` fills `pieces` with UIDs, `Leave` moves the machine to set distances from `home`, and
 * `CheckPlaces` compares the poses with those noted at the start. Poses are read from the
 * manager's records, which remain when the scene objects vanish. The same noted poses serve after
 * the return and after `Reload`.
 */
using System.Numerics;
using Kr;
using Kr.Content.Cargo;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Persistence;
using static Kr.UI.KrUIScreen.ScreenType;

namespace Journeys;

/// <summary>
/// Pieces fall asleep and vanish as the player drives off, and stand where they were when the player comes back, or loads the game.
/// </summary>
public sealed class FindsItsCargoAgain : Journey
{
    /// <summary>
    /// At this distance a piece keeps its scene object but loses its body; at `OutOfSight` the
    /// object goes as well.
    /// </summary>
    private const float OutOfReach = 130;
    private const float OutOfSight = 300;

    private static readonly string[] kinds = [Goods.Bricks, "Pallet_Wood_01", "DrumSmallCable_01", Goods.Rafters, "Cargo_WallFrame"];

    /// <summary>Over the cab towards the pieces, in the machine's frame.</summary>
    private static readonly Vector3 eye = new(7, 7, 3);
    private static readonly Vector3 target = new(0, 0, 15);

    private readonly List<string> pieces = [];
    private Vector3 home;

    private static KrCargoManager Cargo => KrCargoManager.Instance;

    protected override void Play()
    {
        TakeTheSeat();
        KrMachine machine = KrMachineManager.CurrentMachine!;
        home = machine.GetPosition();
        for (int i = 0; i < kinds.Length; i++) Buy(kinds[i], i);
        // The pieces are bought 0.3 m up and must settle before their poses are noted.
        Pass(3);
        Dictionary<string, (Vector3, Quaternion)> places = pieces.ToDictionary(static uid => uid, PoseOf);
        Check(pieces.TrueForAll(static uid => Cargo.GetCargoByUID(uid)!.obj!.Body), "all are loose");
        PictureOf(KrMachineManager.CurrentMachine!, "bought", eye, target);

        Leave(machine, OutOfReach);
        Check(pieces.TrueForAll(static uid => !Cargo.GetCargoByUID(uid)!.obj!.Body), "all are asleep");
        Leave(machine, OutOfSight);
        Check(pieces.TrueForAll(static uid => !Cargo.GetCargoByUID(uid)!.obj), "none is in the scene");
        // The distance counts from `home`, not from where the machine is now, so 0 brings it back.
        Leave(machine, 0);
        CheckPlaces(places);
        PictureOf(KrMachineManager.CurrentMachine!, "back", eye, target);

        // Added before the game is left, so that the stock goes through the save as well as the
        // pieces.
        Cargo.AddCargoToStorage(Goods.Bricks, 3);
        Reload();
        CheckPlaces(places);
        Check(Cargo.GetStoredCargoAmount(Goods.Bricks) == 3, "the warehouse holds three pallets");
        PictureOf(KrMachineManager.CurrentMachine!, "loaded", eye, target);
    }

    /// <summary>Puts a piece beside the player's machine, for money.</summary>
    private void Buy(string kind, int number)
    {
        int before = KrProfileManager.ActiveProfile.PlayerMoney;
        // The purchase result is not asked for a UID; the new piece is whatever key is missing
        // from this list afterwards.
        string[] known = [.. Cargo.CargoObjects.Keys];
        Transform machine = KrMachineManager.CurrentMachine!.MainTransform!;
        KrCargoManager.KrBuyCargoReturnData result = default;
        // Tries up to six rows, each 5 m further ahead, until one has room. `requested == 1` tells
        // a real answer from the default that `result` starts with. For number 2 in row 1 the
        // place is x = 0.4, z = 17 in the machine's frame.
        for (int row = 0; row < 6 && !(result.requested == 1 && result.AllCargosBought); row++)
        {
            Vector3 place = machine.ToWorldPoint(new Vector3(number * 3.2f - 6, 0.3f, 12 + 5 * row));
            result = Cargo.BuyCargos(kind, 1, KrCargoManager.BuyCargoOption.ToWorldPositionNoJumppoints, worldPos: place,
                worldRotation: machine.Rotation);
        }
        Check(result.AllCargosBought, $"{kind} was bought: {result.errorMessage}");
        Check(KrProfileManager.ActiveProfile.PlayerMoney < before, $"{kind} has its price");
        pieces.AddRange(Cargo.CargoObjects.Keys.Except(known));
    }

    private static (Vector3 Place, Quaternion Turn) PoseOf(string uid) =>
        (Cargo.GetCargoByUID(uid)!.Position, Cargo.GetCargoByUID(uid)!.Rotation);

    private static void CheckPlaces(Dictionary<string, (Vector3, Quaternion)> places)
    {
        foreach ((string uid, (Vector3 place, Quaternion turn)) in places)
        {
            KrCargoManager.CargoRef? piece = Cargo.GetCargoByUID(uid);
            Check(piece is not null && piece.obj, "a piece is there again");
            CheckNear(0, Vector3.Distance(place, piece!.Position), 0.03f, $"the way of {piece.data.cargoID}");
            // A quaternion and its negative are the same rotation, hence the absolute value. A dot
            // product of 0.999 is a turn of about 5 degrees.
            CheckNear(1, MathF.Abs(Quaternion.Dot(turn, piece.Rotation)), 0.001f, $"the rotation of {piece.data.cargoID}");
        }
    }

    /// <summary>Puts the machine so far from home.</summary>
    private void Leave(KrMachine machine, float distance)
    {
        Vector3 place = home + new Vector3(distance, 0.2f, 0);
        machine.SetObject(place, machine.MainTransform!.Rotation, SetObjectParams.None, ResetObjectType.SetPosition);
        Pass(2);
    }

    /// <summary>Through the office to the start menu and back into the seat.</summary>
    private void Reload()
    {
        Tap(KeyCode.Escape);
        Arrive(CompanySelection);
        ClickOn("company_leaveShort");
        Pass(0.6f);
        ClickAccept();
        Until(static () => !KrAdministration.GameStarted, "the game is left", 5);
        AwaitCompanies();
        // An empty list here proves that the pieces checked later come from the save, not from the
        // session before.
        Check(Cargo.CargoObjects.Count == 0, "no piece is left in the start menu");
        TakeTheSeat();
        Pass(2);
    }
}
