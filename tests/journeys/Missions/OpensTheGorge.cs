using System.Numerics;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;
using static Kr.MachineSystem.KrMachine.MachineID;

namespace Journeys;

/// <summary>
/// A slide is dug away from its foot, a van out of it, the road made flat, and the hill held by a wall. The road to the port is open then.
/// </summary>
public sealed class OpensTheGorge : CareerJourney
{
    public override bool IsLong => true;

    protected override string Id => "EVOI_Gatekeeper_50x50_01";

    protected override string[] Before => [.. FirstFour, "EVOI_Event_50x25_01", "EVOI_Residential_25x25_01"];

    protected override int Level => 5;

    protected override void Work()
    {
        Stand(BR_E36_Excavator, -17.5f, 0);
        Stand(TREVA_Z20_Dozer, -21, -4.5f);
        HearOut("1 note");
        DigAway();
        FreeTheVan();
        SetAside();
        MakeTheRoad();
    }

    private void DigAway()
    {
        ChangeTo(BR_E36_Excavator, "E36");
        Pass(1);
        See("2 slide");
        DigUntil(static () => !Task<KrConditionDigging>(), OnSite(-17, -7), 24, bucket => { if (bucket == 3) See("3 digs"); });
    }

    private void FreeTheVan()
    {
        HearOut("4 yellow");
        ChangeTo(BR_E36_Excavator, "E36");
        RollEast(-4.6f);
        See("5 van");
        DigUntil(static () => !Task<KrConditionDigging>(), OnSite(-4, -8), 24, bucket => { if (bucket == 3) See("6 frees"); });
        HearOut("7 found");
        RollEast(-21);
    }

    private void SetAside()
    {
        Stand(Ostrin_T66_FlatbedTruck, -8, -3.4f);
        ChangeTo(Ostrin_T66_FlatbedTruck, "T66");
        Check(new YardDriver(KrMachineManager.CurrentMachine!, Step).Go(OnSite(3, -3.4f), East, seconds: 60), "the truck stands by the van");
        See("8 crane");
        SetPieces(ReadyTheCrane(), clear: 1.5f);
        HearOut("9 level");
        PackUpTheCrane();
        new YardDriver(KrMachineManager.CurrentMachine!, Step).Go(OnSite(24, -3.4f), East, seconds: 60);
    }

    private void MakeTheRoad()
    {
        ChangeTo(TREVA_Z20_Dozer, "Z20");
        See("10 bumps");
        PushAll<KrConditionFlatten>();
        HearOut("11 footing");
    }

    private static float East => Inwards + 90;

    /// <summary>Drives a tracked machine along the road.</summary>
    private void RollEast(float right)
    {
        SwitchTo(KrMachineState.Drive);
        Transform road = new SceneObject("Road").Transform;
        road.SetPose(OnSite(0, 0), Mission!.Transform.Rotation * Turn.Euler(0, 90, 0));
        new LaneDriver(KrMachineManager.CurrentMachine!, Step, road).Go(right, 0);
        road.Object.Destroy();
    }

    /// <summary>In a company without this machine, it waits on the road.</summary>
    private static void Stand(KrMachine.MachineID machine, float right, float ahead)
    {
        if (!KrMachineManager.Instance.GetMachine(machine)) Spawn(machine, OnSite(right, ahead) + new Vector3(0, 0.1f, 0), East);
    }
}
