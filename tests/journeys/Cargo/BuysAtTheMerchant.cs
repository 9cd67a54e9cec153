/*
 * Buys one piece of each kind in the order, delivered to the merchant's location, and checks that
 * all of them stand there. The same check is repeated after the machine has been away at the home
 * base and back, and after the game was saved, left and loaded again. At last the machine is moved
 * to where the goods can be seen past it, for a picture.
 */
using System.Numerics;
using Kr;
using Kr.Content.Cargo;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Persistence;

namespace Journeys;

/// <summary>What is bought at the merchant's stands on the ground of his yard, also when the player comes back from far away.</summary>
public sealed class BuysAtTheMerchant : Journey
{
    private const string Merchant = "BuildingMerchantEVO1";

    /// <summary>
    /// Each kind is bought once, so the length is also the number of pieces expected in the book
    /// and the divisor for their middle.
    /// </summary>
    private static readonly string[] order =
        [Goods.Bricks, "Pallet_Wood_01", "Pallet_ConcreteBag_01", "Wood_01", "DrumSmallCable_01", "Tree_Cargo"];

    protected override bool IsInOpenWorld => true;

    private static KrCargoManager Cargo => KrCargoManager.Instance;

    protected override void Play()
    {
        TakeTheSeat();
        GoTo(Merchant);
        foreach (string id in order)
        {
            KrCargoManager.KrBuyCargoReturnData result = Cargo.BuyCargos(id, 1, KrCargoManager.BuyCargoOption.ToLocation, Merchant);
            Check(result.AllCargosBought, $"{id} was bought: {result.errorMessage}");
        }
        Pass(4);
        CheckAllStand();

        GoTo("HomebaseEVO1");
        // Only the objects are gone; their records stay in the book, and the check after the
        // return counts them.
        Check(Cargo.CargoObjects.Values.All(static piece => !piece.obj), "no piece is in the scene");
        GoTo(Merchant);
        CheckAllStand();
        KrAdministration.Instance.InitRestartGame(saveProfile: true);
        Until(static () => !KrAdministration.GameStarted, "the game is left");
        TakeTheSeat(KrProfileSlot.Slot01);
        Pass(4);
        CheckAllStand();

        // From the driver's seat, past the machine.
        KrLocation yard = KrLocationManager.Instance.GetLocation(Merchant)!;
        KrMachine machine = KrMachineManager.CurrentMachine!;
        // The mean of the positions. It divides by the length of the order, which the check just
        // before has found equal to the number of pieces.
        Vector3 middle = Cargo.CargoObjects.Values.Aggregate(Vector3.Zero, static (sum, piece) => sum + piece.Position) / order.Length;
        Vector3 way = Vector3.Normalize((middle - yard.center) with { Y = 0 });
        // At a right angle to the level way, 5 long. If the way is (0, 0, 1), this is (5, 0, 0),
        // and the machine stands 12 before the goods and 5 to the side, looking along the way.
        Vector3 aside = Vector3.Cross(Vector3.UnitY, way) * 5;
        machine.SetObject(middle - way * 12 + aside, Turn.Look(way), SetObjectParams.None, ResetObjectType.SetPosition);
        Pass(2);
        Picture("yard");
    }

    private void GoTo(string location)
    {
        KrMachine machine = KrMachineManager.CurrentMachine!;
        KrPoint place = KrLocationManager.Instance.GetLocation(location)!
            .GetFreeJumpPoint(machine, includeGlobalPoints: false, includeCoupledMachine: false);
        // Has to come before the move, as a null point has no usable position.
        Check(!place.IsNull(), $"there is room for the machine at {location}");
        machine.SetObject(place.position, place.rotation, SetObjectParams.None, ResetObjectType.SetPosition);
        Pass(5);
    }

    private static void CheckAllStand()
    {
        Check(Cargo.CargoObjects.Count == order.Length, "each piece is in the book once");
        foreach (KrCargoManager.CargoRef piece in Cargo.CargoObjects.Values) CheckStands(piece);
    }

    private static void CheckStands(KrCargoManager.CargoRef piece)
    {
        string kind = piece.data.cargoID;
        Check(piece.obj, $"{kind} is there");
        Check(piece.IsOnLocation(Merchant), $"{kind} is at the merchant's");
        // The height of the piece's own up vector is the cosine of its tilt, so about 8 degrees
        // are allowed.
        Check(Vector3.Transform(Vector3.UnitY, piece.Rotation).Y > 0.99f, $"{kind} stands upright");
        // Starts a little above the piece's position, so that ground is also found when the piece
        // has sunk into it slightly.
        bool hasGround = Physics.Raycast(piece.Position + new Vector3(0, 0.3f, 0), -Vector3.UnitY, out RayHit hit, 1,
            KrLayerManager.Mask(KrLayer.Default, KrLayer.DigableGround));
        Check(hasGround, $"{kind} has ground below it");
        // Wrong in both directions: a piece at 10.05 over ground at 10.00 passes, one at 10.08
        // floats and one at 9.92 is sunk.
        CheckNear(0, hit.Point.Y - piece.Position.Y, 0.06f, $"the gap below {kind}");
    }
}
