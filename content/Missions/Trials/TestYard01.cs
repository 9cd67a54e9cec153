using Kr.Content.World.TestTrack;
using Kr.Mission;
using static Kr.Content.Missions.Steps;

namespace Kr.Content.Missions.Trials;

/// <summary>For the makers of the game: a short drive on the proving ground, which goes through all that missions have in common.</summary>
internal sealed class TestYard01 : MissionPlan
{
    public static readonly Vector3 FirstGate = Yard.Middle + new Vector3(-10, 0, -12), SecondGate = Yard.Middle + new Vector3(16, 0, -12);

    public override string Id => "Test_Yard_01";

    public override KrMissionMetaData Record =>
        new() { missionType = KrMissionType.Test, evoStages = [KrEVOStage.EVO1], contractor = "Hedda Rook" };

    public override int Fee => 3000;

    public override Step[][] Parts =>
    [
        [Seat(KrMachine.MachineID.Velk_A40_ArticulatedTruck), Go(FirstGate), Go(SecondGate)],
        [Wait(2) & Go(FirstGate)],
    ];
}
