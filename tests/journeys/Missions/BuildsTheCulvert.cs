/*
 * Plays a career mission whose Work runs four stages in the order in which the mission hands out
 * its tasks, then drives the lane across the ditch. Places are given through OnSite, with the
 * ditch at 0 and the lane running along the first coordinate. Each stage relies on the tasks and
 * machines that the one before left, so they can't be swapped. StandOnLane sets a machine before
 * the ditch, EnterLane brings the dozer and the roller in, and both take their heading from
 * AlongLane.
 */
using System.Numerics;
using Kr;
using Kr.Content.World;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;
using static Kr.MachineSystem.KrMachine.MachineID;

namespace Journeys;

/// <summary>A ditch across a lane is dug deeper and gets pipes, gravel is brought, levelled and rolled, and the lane driven over.</summary>
public sealed class BuildsTheCulvert : CareerJourney
{
    private const string Plant = "GravelPlantEVO1", Pipe = "ConcreteCanal_Module_2m";

    /// <summary>Metres from the ditch to the machine that digs it.</summary>
    private const float Away = 5.4f;

    public override bool IsLong => true;

    public override string Id => "EVOI_Roadworks_50x25_01";

    protected override int Level => 4;

    protected override string[] Before => [.. FirstFour, "EVOI_Landscape_50x25_01"];

    protected override void Prepare() => GiveMachines(Ostrin_B43_Backhoe);

    protected override void Work()
    {
        DigTheBed();
        LayThePipes();
        BringGravel();
        LevelTheLane();
        HearOut("12 you first");
        Follow(OnSite(-17, 0).OnMap());
        Follow(OnSite(17, 0).OnMap());
        SeeTheResult("13 lane");
        HearOut("14 two words");
    }

    private void DigTheBed()
    {
        HearOut("1 problem");
        ChangeTo(Ostrin_B43_Backhoe, "B43");
        StandOnLane(Away, isTowardsDitch: false);
        See("2 ditch");
        // Done when no digging task is left. The earth lands 2.2 m nearer the ditch than the
        // backhoe stands, and 4.6 m to the lane's side.
        DigUntil(static () => !Task<KrConditionDigging>(), OnSite(3.2f, 4.6f), 24, bucket => { if (bucket == 3) See("3 digs"); });
    }

    private void LayThePipes()
    {
        HearOut("4 pipes");
        Follow(OnSite(24, 0).OnMap()); // out of the truck's way
        Rent(Ostrin_T66_FlatbedTruck, "T66");
        BuyOntoTruck((Pipe, 3));
        StandOnLane(Away, isTowardsDitch: true);
        See("5 site");
        Untie();
        SetPieces(ReadyTheCrane(), clear: 2.5f);
    }

    private void BringGravel()
    {
        HearOut("6 gravel");
        PackUpTheCrane();
        Rent(Ostrin_T66_Dumper6x4, "T66");
        DriveToBay(Plant);
        FillUnder("GRAVEL", Plant);
        // Kept from before the tipping, because the lookup finds nothing once the task is done.
        KrConditionUnloadBulk bed = Task<KrConditionUnloadBulk>()!;
        StandOnLane(14, isTowardsDitch: false);
        See("7 bed");
        var tipper = new TipperDriver(KrMachineManager.CurrentMachine!, Step);
        Check(tipper.Tip(OnSite(-0.8f, 0), AlongLane(isTowardsDitch: false)), "the load is tipped");
        Until(() => !Task<KrConditionUnloadBulk>(), $"there is enough gravel, not {bed.Progress:0.00}", 20);
    }

    private void LevelTheLane()
    {
        ChangeTo(Ostrin_T66_Dumper6x4, "T66");
        Follow(OnSite(30, 0).OnMap());
        Rent(Quist_C11_Compactor, "C11");
        // Rent ends in the seat of the rented machine, so without this the dozer would be fetched
        // from the roller's seat.
        ChangeTo(Ostrin_T66_Dumper6x4, "T66");
        Rent(TREVA_Z20_Dozer, "Z20");
        EnterLane();
        See("8 bumps");
        PushAll<KrConditionFlatten>();
        HearOut("9 roll");
        SendHome(); // the lane is narrow
        ChangeTo(Quist_C11_Compactor, "C11");
        EnterLane();
        See("10 flat");
        RollAll();
        Picture("11 firm"); // the banner is fading
    }

    /// <summary>Past the barrier at the end of the lane, to which a slow machine is brought.</summary>
    private void EnterLane()
    {
        const float Inside = 9;
        SendToSite();
        KrMachine machine = KrMachineManager.CurrentMachine!;
        Transform line = new SceneObject("Lane").Transform;
        bool facesDitch = Vector3.Dot(machine.MainTransform!.Forward, OnSite(0, 0) - OnSite(1, 0)) > 0;
        line.SetPose(OnSite(0, 0), Turn.Euler(0, AlongLane(facesDitch), 0));
        // Z runs along the machine's own heading. At 20 m, facing the ditch, it is -20 and the
        // goal -9; facing away it is 20 and the goal 9. Both are the same spot, 9 m out on the
        // machine's side, reached forwards or in reverse without turning round.
        float side = MathF.Sign(line.ToLocalPoint(machine.GetPosition()).Z);
        new LaneDriver(machine, Step, line).Go(Inside * side, aside: 0, seconds: 60);
        line.Object.Destroy();
    }

    /// <summary>
    /// The two headings are opposite: with Inwards at 0 they are -90 and 90 degrees.
    /// </summary>
    private static float AlongLane(bool isTowardsDitch) => Inwards + (isTowardsDitch ? -90 : 90);

    /// <summary>Comes from the east, where the lane leads to the town, and stops before the ditch.</summary>
    private void StandOnLane(float right, bool isTowardsDitch)
    {
        // Aims 12 m farther out first, 17.4 m for a stand at 5.4, which leaves a straight run on
        // which the heading can be held.
        Vector2 lane = OnSite(right + 12, 0).OnMap();
        TurnTowards(lane);
        Drive(static () => false, 300, lane);
        var driver = new YardDriver(KrMachineManager.CurrentMachine!, Step);
        driver.TurnTo(AlongLane(isTowardsDitch));
        Check(driver.Go(OnSite(right, 0), AlongLane(isTowardsDitch), speed: 7, seconds: 60), "the machine stands before the ditch");
    }
}
