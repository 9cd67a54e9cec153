using System.Numerics;
using Kr;
using Kr.Content.Cargo;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.UI;
using static Kr.MachineSystem.KrMachine.MachineID;

namespace Journeys;

/// <summary>
/// A floor is poured, a tower crane rented for its pad, and a house lifted together from what a flatbed brings: walls, pallets through the
/// roof, trusses, and a tree onto the ridge.
/// </summary>
public sealed class RaisesAHouse : CareerJourney
{
    private const string Wool = "Pallet_Insulation_01", Boards = "Pallet_Drywall_01", Tree = "Tree_Cargo";

    /// <summary>Walls that a flatbed takes at once.</summary>
    private const int WallsInALoad = 2;

    /// <summary>Where the flatbed's front stands before the house.</summary>
    private const float Parked = -7.5f;

    private static KrCraneArea Pad => Mission!.craneArea;

    public override bool IsLong => true;

    protected override string Id => "EVOI_Residential_25x25_02";

    protected override int Level => 4;

    protected override string[] Before => [.. FirstFour, "EVOI_Residential_25x25_01"];

    protected override void Work()
    {
        HearOut("1 letter");
        PourTheFloor();
        HearOut("4 walls");
        Pass(1);
        See("5 pad");
        SetUpTheCrane();
        RaiseTheWalls();
        HearOut("10 upstairs");
        Lift(clear: 8, (Wool, 1), (Boards, 1));
        HearOut("11 trusses");
        Lift(clear: 5, (Goods.Truss, 2));
        HearOut("12 tree");
        Lift(clear: 4, (Tree, 1));
        SeeTheResult("13 house");
        HearOut("14 tea");
    }

    private void PourTheFloor()
    {
        ChangeTo(DROVIK_VS_D31_DumperCrane, "D31");
        Rent(Ostrin_T66_Mixer_8x6, "T66");
        FillDrum("GravelPlantEVO1");
        BackUpTo(-0.6f, -2.7f);
        See("2 boards");
        PourAll();
    }

    /// <summary>The pad's menu leads to the dealer of one who has no crane yet.</summary>
    private void SetUpTheCrane()
    {
        PointAtPlace(Pad.CenterPoint.position + new Vector3(0, 1, 0));
        Press(KeyCode.MouseLeft);
        Until(KrUIWindowController.IsContextMenuOpen, "the pad's menu is open", 4);
        PointAt(Mouse.Position + new Vector2(0, 108));
        Pass(0.3f);
        Release(KeyCode.MouseLeft);
        Until(static () => KrUIManager.ActiveWindow, "the company has no crane", 4);
        Pass(0.6f);
        See("6 no crane");
        Tap(KeyCode.Return);
        Arrive(KrUIScreen.ScreenType.VehicleTrader);
        Pass(1);
        Buy(BR_S10_TowerCrane, "Rent");
        Until(static () => Pad.Occupied, "the crane stands on its pad", 10);
    }

    private void RaiseTheWalls()
    {
        int walls = CountSlots();
        Rent(Ostrin_T66_FlatbedTruck, "T66");
        BuyForStore((Goods.TimberWall, walls));
        for (int i = 0; i < walls; i += WallsInALoad)
        {
            ChangeTo(Ostrin_T66_FlatbedTruck, "T66");
            LoadFromStore((Goods.TimberWall, WallsInALoad));
            LiftFromTruck($"{7 + i / WallsInALoad} load", clear: 4);
        }
    }

    private void Lift(float clear, params (string, int)[] order)
    {
        ChangeTo(Ostrin_T66_FlatbedTruck, "T66");
        BuyOntoTruck(order);
        LiftFromTruck($"load of {order[0].Item1}", clear);
    }

    /// <summary>The truck drives in, and the tower crane empties it.</summary>
    /// <param name="clear">Metres over its place at which a piece travels.</param>
    private void LiftFromTruck(string name, float clear)
    {
        DriveIn(0, Parked);
        int pieces = KrMachineManager.CurrentMachine!.CargoArea!.cargoObjects.Count(static piece => piece);
        Untie();
        ChangeTo(BR_S10_TowerCrane, "S10");
        Pass(1);
        See(name);
        SetPieces(new TowerCraneDriver(KrMachineManager.CurrentMachine!, Step), clear, pieces);
    }
}
