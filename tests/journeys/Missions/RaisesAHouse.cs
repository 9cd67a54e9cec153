using Kr.Content.Cargo;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;
using static Kr.MachineSystem.KrMachine.MachineID;

namespace Journeys;

/// <summary>
/// A floor is poured, a tower crane rented for its pad, and a house lifted together from what a flatbed brings: walls, pallets through the
/// roof, trusses, and a tree onto the ridge.
/// </summary>
public sealed class RaisesAHouse : CareerJourney
{
    private const string Wool = "Pallet_Insulation_01", Boards = "Pallet_Drywall_01", Tree = "Tree_Cargo";

    /// <summary>Where the flatbed's front stands before the house.</summary>
    private const float Parked = -7.5f;

    public override bool IsLong => true;

    public override string Id => "EVOI_Residential_25x25_02";

    protected override int Level => 4;

    protected override string[] Before => [.. FirstFour, "EVOI_Residential_25x25_01"];

    protected override void Work()
    {
        HearOut("1 letter");
        PourTheFloor();
        HearOut("4 walls");
        Pass(1);
        See("5 pad");
        RentWhatLifts();
        Lift(clear: 4, (Goods.TimberWall, 2));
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

    /// <summary>A dealer brings a crane to the pad that waits for one.</summary>
    private void RentWhatLifts()
    {
        Rent(Ostrin_T66_FlatbedTruck, "T66");
        Rent(BR_S10_TowerCrane, "S10");
        Check(Mission!.craneArea.Occupied, "the crane stands on its pad");
        Pass(1);
        See("6 crane");
        ChangeTo(Ostrin_T66_Mixer_8x6, "T66");
        SendHome(); // it would bar the dealer's gate
    }

    /// <summary>Fetches pieces with the truck, which drives in, and empties it with the tower crane.</summary>
    /// <param name="clear">Metres over its place at which a piece travels.</param>
    private void Lift(float clear, params (string Cargo, int)[] order)
    {
        ChangeTo(Ostrin_T66_FlatbedTruck, "T66");
        BuyOntoTruck(order);
        DriveIn(0, Parked);
        Untie();
        ChangeTo(BR_S10_TowerCrane, "S10");
        Pass(1);
        See($"load of {order[0].Cargo}");
        SetPieces(new TowerCraneDriver(KrMachineManager.CurrentMachine!, Step), clear);
    }
}
