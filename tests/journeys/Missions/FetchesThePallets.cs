using System.Numerics;
using Kr;
using Kr.Content.World;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.UI;

namespace Journeys;

/// <summary>
/// The map shows the way to the merchant's, where two pallets stand. One is lifted onto the truck, strapped down and driven home, the other
/// sent to the warehouse from where it stands.
/// </summary>
public sealed class FetchesThePallets : CareerJourney
{
    private const string Merchant = "BuildingMerchantEVO1", Bricks = "Pallet_Bricks_01", Wood = "Pallet_Wood_01";

    /// <summary>From the middle of the ring to the entry for the warehouse, at its upper left.</summary>
    private static readonly Vector2 toWarehouse = new(-70, 70);

    public override string Id => "EVOI_GameStart_25x25_03";

    protected override string[] Before => ["EVOI_GameStart_25x25_01", "EVOI_GameStart_25x25_02"];

    protected override void Work()
    {
        HearOut("1 Hedda");
        ChangeTo(KrMachine.MachineID.DROVIK_VS_D31_DumperCrane, "D31");
        Pass(1);
        See("2 way");
        ShowTheWayTo(Merchant);
        Parcel yard = Layout.Shared[Merchant];
        Drive(static () => KrUIManager.ActiveWindow, 300, yard.At(0, 10));
        HearOut("3 straps");
        Drive(static () => false, 60, yard.At(0, yard.Depth / 2 - 3));
        Pass(1);
        See("4 pallets");
        Send(Wood);
        Load();
        Drive(static () => false, 300, Layout.Shared["HomebaseEVO1"].At(0, 12));
        Pass(1);
        See("7 home");
        Send(Bricks);
        HearOut("8 roof");
    }

    private void Load()
    {
        TruckCraneDriver crane = ReadyTheCrane();
        Check(crane.TakeUp(Find(Bricks)), "the hook takes the bricks");
        KrCargoAreaMobile bed = KrMachineManager.CurrentMachine!.CargoArea!;
        Check(crane.SetDown(bed.Transform.ToWorldPoint(new Vector3(0.6f, 0, -1.95f)), clear: 2), "they stand on the truck");
        Pass(1);
        See("5 loaded");
        PackUpTheCrane();
        Check(bed.CargosFixated, "they are strapped down");
        See("6 strapped");
        new YardDriver(KrMachineManager.CurrentMachine!, Step).TurnTo(Degrees(-Layout.Shared[Merchant].Inwards), first: -1);
    }

    private static KrCargoObject Find(string kind) =>
        KrCargoManager.Instance.GetCargosById(kind, excludeMissionObjects: false).First(static piece => piece.obj).obj!;

    private void Send(string kind)
    {
        KrCargoManager cargo = KrCargoManager.Instance;
        KrCargoObject pallet = Find(kind);
        PointAtPlace(pallet.Transform.Position + new Vector3(0, 0.5f, 0));
        Press(KeyCode.MouseLeft);
        Until(KrUIWindowController.IsContextMenuOpen, $"the menu of {kind} is open", 4);
        PointAt(Mouse.Position + toWarehouse);
        Pass(0.2f);
        Release(KeyCode.MouseLeft);
        Until(() => cargo.GetStoredCargoAmount(kind) == 1, $"{kind} is in the warehouse", 5);
        Pass(1);
    }
}
