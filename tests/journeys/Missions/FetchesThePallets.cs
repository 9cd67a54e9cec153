using System.Numerics;
using Kr;
using Kr.Content.World;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.UI;

namespace Journeys;

/// <summary>Two pallets stand at the merchant's and are sent to the warehouse, each by its menu.</summary>
public sealed class FetchesThePallets : CareerJourney
{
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
        Parcel yard = Layout.Shared["BuildingMerchantEVO1"];
        Drive(static () => KrUIManager.ActiveWindow, 300, yard.At(0, 10));
        HearOut("3 straps");
        Drive(static () => false, 60, yard.At(0, yard.Depth / 2 - 14));
        Pass(1);
        See("4 pallets");
        Send("Pallet_Bricks_01");
        Send("Pallet_Wood_01");
        HearOut("5 roof");
    }

    private void Send(string kind)
    {
        KrCargoManager cargo = KrCargoManager.Instance;
        KrCargoObject pallet = cargo.GetCargosById(kind, excludeMissionObjects: false).First(static piece => piece.obj).obj!;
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
