using Kr;
using Kr.Content.World;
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
    private const string Plant = "GravelPlantEVO1";

    /// <summary>Metres from the middle of the road to that of the wall's footing.</summary>
    private const float Wall = 8;

    private const int MostBuckets = 40;

    public override bool IsLong => true;

    public override string Id => "EVOI_Gatekeeper_50x50_01";

    protected override string[] Before => [.. FirstFour, "EVOI_Event_50x25_01", "EVOI_Residential_25x25_01"];

    protected override int Level => 5;

    private static float East => Inwards + 90;

    /// <summary>Only who has bought two machines gets this work.</summary>
    protected override void Equip()
    {
        ChangeTo(DROVIK_VS_D31_DumperCrane, "D31");
        FetchFromDealer(Dunmar_E34_Excavator, "Buy");
    }

    protected override void Work()
    {
        HearOut("1 note");
        RentAll();
        DigAway();
        FreeTheVan();
        SetTheVanAside();
        MakeTheRoad();
        PourTheFooting();
        SetTheWall();
        LayTheGravel();
        RollTheRoad();
        HearOut("20 letter");
    }

    /// <summary>All that is needed, at the town's dealer.</summary>
    private void RentAll()
    {
        foreach (var (machine, name) in new[]
        {
            (Ostrin_T66_FlatbedTruck, "T66"), (Ostrin_T66_Mixer_8x6, "T66"), (Ostrin_T66_Dumper6x4, "T66"), (Quist_C11_Compactor, "C11"),
            (TREVA_Z20_Dozer, "Z20"), (Dunmar_E34_Excavator, "E34"),
        })
        {
            ChangeTo(DROVIK_VS_D31_DumperCrane, "D31");
            Rent(machine, name);
        }
        ChangeTo(DROVIK_VS_D31_DumperCrane, "D31");
        SendHome(); // it would bar the dealer's gate
    }

    private void DigAway()
    {
        ChangeTo(Dunmar_E34_Excavator, "E34");
        SendToSite();
        Roll(-16.5f, 0);
        See("2 slide");
        DigUntil(static () => !Task<KrConditionDigging>(), OnSite(-17, -7), MostBuckets, bucket => { if (bucket == 3) See("3 digs"); });
    }

    private void FreeTheVan()
    {
        HearOut("4 yellow");
        ChangeTo(Dunmar_E34_Excavator, "E34");
        new DiggerDriver(KrMachineManager.CurrentMachine!, Step).Fold(); // stretched out, the arm runs into the van
        Roll(-4.6f, 0);
        See("5 van");
        DigUntil(static () => !Task<KrConditionDigging>(), OnSite(-4, -8), MostBuckets, bucket => { if (bucket == 3) See("6 frees"); });
        HearOut("7 found");
        SendHome();
    }

    private void SetTheVanAside()
    {
        ChangeTo(Ostrin_T66_FlatbedTruck, "T66");
        SendToSite();
        StandAt(3, -3.4f);
        See("8 crane");
        SetPieces(ReadyTheCrane(), clear: 1.5f);
        HearOut("9 level");
        PackUpTheCrane();
        SendHome();
    }

    private void MakeTheRoad()
    {
        ChangeTo(TREVA_Z20_Dozer, "Z20");
        SendToSite();
        See("10 bumps");
        PushAll<KrConditionFlatten>();
        HearOut("11 footing");
        SendHome();
    }

    private void PourTheFooting()
    {
        ChangeTo(Ostrin_T66_Mixer_8x6, "T66");
        FillDrum(Plant);
        ComeTo(2); // it stops a little before, and turns to the right
        BackUpToFooting();
        See("12 boards");
        PourAll();
        HearOut("13 wall");
        SendHome();
    }

    /// <summary>Goes to and fro until the truck stands right: there is little room beside the road.</summary>
    private void BackUpToFooting()
    {
        const int MostTries = 8;
        const float Near = 0.6f, Ahead = -8;
        KrMachine mixer = KrMachineManager.CurrentMachine!;
        var driver = new MixerDriver(mixer, Step);
        float heading = Inwards + 180;
        driver.TurnTo(heading);
        float missing = float.MaxValue;
        for (int i = 0; i < MostTries && missing > Near; i++)
        {
            driver.Go(OnSite(0, Ahead), heading);
            driver.BackUpTo(OnSite(0, Wall - 0.4f), heading);
            missing = MathF.Abs(Mission!.Transform.ToLocalPoint(driver.End).X);
        }
        Check(missing <= Near, $"the mixer stands before the boards, not {missing:0.0} m beside its place");
    }

    /// <summary>From the middle of the road the crane reaches the pieces and all their places.</summary>
    private void SetTheWall()
    {
        ChangeTo(Ostrin_T66_FlatbedTruck, "T66");
        SendToSite();
        StandAt(0.9f, 0);
        See("14 pieces");
        SetPieces(ReadyTheCrane(slope: 20), clear: 2.5f); // over those that still wait
        HearOut("15 gravel");
        PackUpTheCrane();
        SendHome();
    }

    private void LayTheGravel()
    {
        const float Behind = 0.8f; // the truck drives forwards while the heap grows
        ChangeTo(Ostrin_T66_Dumper6x4, "T66");
        DriveToBay(Plant);
        FillUnder("GRAVEL", Plant);
        ComeTo(-8);
        var tipper = new TipperDriver(KrMachineManager.CurrentMachine!, Step);
        tipper.TurnTo(East + 180);
        Check(tipper.Tip(OnSite(Behind, 0), East + 180), "the load is tipped");
        Until(static () => !Task<KrConditionUnloadBulk>(), "there is enough of it", 20);
        See("16 gravel");
        SendHome();
    }

    private void RollTheRoad()
    {
        ChangeTo(Quist_C11_Compactor, "C11");
        SendToSite();
        See("17 roller");
        RollAll();
        Picture("18 rolled"); // the banner is fading
        SendHome();
        SeeTheResult("19 open");
    }

    /// <summary>Comes along the road to the site.</summary>
    private void ComeTo(float right) => Drive(static () => false, 300, OnSite(right, 0).OnMap());

    /// <summary>Stands on the site and looks to the port.</summary>
    private void StandAt(float right, float ahead) => Check(
        new YardDriver(KrMachineManager.CurrentMachine!, Step).Go(OnSite(right, ahead), East, seconds: 60), "the truck stands on the road");

    /// <summary>Drives a slow machine along the road without turning it.</summary>
    private void Roll(float right, float ahead)
    {
        SwitchTo(KrMachineState.Drive);
        Transform road = new SceneObject("Road").Transform;
        road.SetPose(OnSite(0, 0), Mission!.Transform.Rotation * Turn.Euler(0, 90, 0));
        var driver = new LaneDriver(KrMachineManager.CurrentMachine!, Step, road);
        float from = driver.At;
        driver.Go(right, -ahead);
        Check((driver.At - right) * (right - from) >= 0, $"the machine rolls from {from:0.0} to {right:0.0}, not only to {driver.At:0.0}");
        road.Object.Destroy();
    }
}
