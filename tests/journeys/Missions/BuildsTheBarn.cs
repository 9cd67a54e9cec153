using Kr.MachineSystem;
using Kr.Mission;
using static Kr.MachineSystem.KrMachine.MachineID;

namespace Journeys;

/// <summary>
/// A barn goes up round a dead tractor: the yard is made flat, a floor poured, and beams and sheets lifted to a deck under the eaves.
/// </summary>
public sealed class BuildsTheBarn : CareerJourney
{
    private const string Plant = "GravelPlantEVO1";

    private const string Cement = "Pallet_ConcreteBag_01", Beam = "Wood_03", Battens = "Wood_01", Sheets = "Cargo_CorrugatedIronSheet_5m";

    /// <summary>Degrees by which the crane's arm rises to get over the deck.</summary>
    private const float Steep = 32;

    public override bool IsLong => true;

    public override string Id => "EVOI_Industrial_50x25_01";

    protected override string[] Before => [.. FirstFour, "EVOI_Roadworks_50x25_01"];

    protected override int Level => 4;

    protected override void Work()
    {
        HearOut("1 note");
        LevelTheYard();
        HearOut("3 floor");
        SendHome(); // the mixer needs the room
        PourTheGangway();
        Fetch("6 cement", ahead: -10, slope: 0, (Cement, 1));
        HearOut("7 frame");
        Fetch("8 deck", ahead: -14.5f, Steep, (Beam, 3), (Battens, 1));
        HearOut("9 roof");
        Fetch("10 sheets", ahead: -14.5f, Steep, (Sheets, 3));
        SeeTheResult("11 barn");
        HearOut("12 speech");
    }

    private void LevelTheYard()
    {
        ChangeTo(DROVIK_VS_D31_DumperCrane, "D31");
        Rent(Ostrin_T66_FlatbedTruck, "T66");
        Rent(TREVA_Z20_Dozer, "Z20");
        BringIn((-8, -9));
        See("2 yard");
        PushAll<KrConditionFlatten>();
    }

    private void PourTheGangway()
    {
        ChangeTo(Ostrin_T66_FlatbedTruck, "T66");
        Rent(Ostrin_T66_Mixer_8x6, "T66");
        FillDrum(Plant);
        BackUpTo(-7.5f, -2.2f);
        See("4 boards");
        PourAll();
        SendHome();
    }

    /// <param name="ahead">Where the truck stands before the barn.</param>
    private void Fetch(string name, float ahead, float slope, params (string Cargo, int Pieces)[] order)
    {
        KrMachine truck = ChangeTo(Ostrin_T66_FlatbedTruck, "T66");
        if (truck.currentMachineState != KrMachineState.Drive) PackUpTheCrane();
        BuyOntoTruck(order);
        DriveIn(0, ahead);
        See(name);
        Untie();
        SetPieces(ReadyTheCrane(slope), clear: 1.2f);
    }
}
