using System.Numerics;
using Kr;
using Kr.Content.Cargo;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.UI;

namespace Journeys;

/// <summary>
/// A tower crane is set up on its pad and lifts a house together: walls, pallets through the roof, trusses, and a tree onto the ridge. The
/// floor is there already, and the pieces wait on the site.
/// </summary>
public sealed class RaisesAHouse : MissionJourney
{
    private const string Id = "EVOI_Residential_25x25_02";

    private const KrMachine.MachineID Crane = KrMachine.MachineID.BR_S10_TowerCrane;

    public override bool IsLong => true;

    private static KrCraneArea Pad => Mission!.craneArea;

    protected override void Play()
    {
        BeginAfter(4, [.. FirstFour, "EVOI_Residential_25x25_01"], Id, PutCraneIntoStore);
        int money = Company.PlayerMoney;
        HearOut("1 letter");
        Mission!.SkipCurrentSubmission();
        Until(static () => Mission!.CurrentSubmissionIndex == 1, "the floor is there", 60);
        HearOut("2 walls");
        Deliver();
        GoToThePad();
        SetUp();
        var crane = new TowerCraneDriver(KrMachineManager.CurrentMachine!, Step);
        SetPieces(crane, clear: 4);
        HearOut("5 upstairs");
        SetPieces(crane, clear: 8);
        HearOut("6 trusses");
        SetPieces(crane, clear: 5);
        HearOut("7 tree");
        SetPieces(crane, clear: 4);
        HearOut("8 tea");
        SeeTheEnd(Id, money);
    }

    private static void PutCraneIntoStore()
    {
        Spawn(Crane, KrMachineManager.CurrentMachine!.GetPosition() + new Vector3(0, 0.1f, 25));
        KrMachineManager.Instance.UnloadMachine(Crane, MachineUnloadMode.Store, out _, KrMachine.UnloadTime.Instant);
    }

    /// <summary>What the merchant would have brought, in front of the house.</summary>
    private static void Deliver()
    {
        string[] walls = [.. Enumerable.Repeat(Goods.TimberWall, 4)];
        for (int i = 0; i < walls.Length; i++) Lay(walls[i], -9 + i * 0.9f, -8);
        Lay(Goods.Truss, -5, -8);
        Lay(Goods.Truss, -4.2f, -8);
        Lay("Pallet_Insulation_01", 1, -9);
        Lay("Pallet_Drywall_01", 3, -8.5f);
        Lay("Tree_Cargo", 5, -9);
    }

    private static void Lay(string cargo, float right, float away)
    {
        Transform site = Mission!.Transform;
        KrCargoManager.Instance.InstantiateCargoObject(cargo, site.ToWorldPoint(new(right, 0.1f, away)), site.Rotation);
    }

    /// <summary>The player's truck stands before the site, from where the pad is seen.</summary>
    private void GoToThePad()
    {
        Transform site = Mission!.Transform;
        KrMachineManager.CurrentMachine!.SetObject(site.ToWorldPoint(new(6, 0.1f, -18)), site.Rotation, SetObjectParams.Reset,
            ResetObjectType.ResetDrive);
        Pass(4);
        See("3 pad");
    }

    private void SetUp()
    {
        PointAtPlace(Pad.CenterPoint.position + new Vector3(0, 1, 0));
        Press(KeyCode.MouseLeft);
        Until(KrUIWindowController.IsContextMenuOpen, "the pad's menu is open", 4);
        PointAt(Mouse.Position + new Vector2(0, 108));
        Pass(0.3f);
        Release(KeyCode.MouseLeft);
        Until(KrUIWindowController.IsQuickSelectionActive, "the cranes are offered", 4);
        Pass(0.5f);
        Tap(KeyCode.Return);
        Until(static () => Pad.Occupied, "the crane stands on its pad", 10);
        ChangeTo(Crane, "S10");
        Pass(2);
        See("4 crane");
    }
}
