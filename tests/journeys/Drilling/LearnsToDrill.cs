/*
 * Plays the drilling lesson by keyboard and checks its progress. Play begins the mission itself
 * and afterwards checks the company's record, while WorkIn joins a journey that is under way; both
 * run Work. Work alternates between acting through a DrillDriver and waiting for Hole.Step to move
 * on, so the order of its calls follows the lesson. DrillToTheBottom then repeats drilling and
 * emptying until the condition is no longer active.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;

namespace Journeys;

/// <summary>The lesson on the drilling rig, from its folded mast to the bottom of the hole.</summary>
public sealed class LearnsToDrill : MissionJourney
{
    private const string Id = "Tutorial_75x50_RotaryDrill_01";
    private const KrMachine.MachineID Rig = KrMachine.MachineID.BR_ZE28_RotaryDrill;

    /// <summary>
    /// Looked up anew at each use, so it may only be read once Work has seen the task appear.
    /// </summary>
    private static KrConditionDrilling Hole => Task<KrConditionDrilling>()!;

    protected override void Play()
    {
        BeginAfter(10, [], Id);
        HearOut("1 begins");
        Work();
        Check(Company.HasFinishedMission(Id), "the company remembers it");
    }

    /// <summary>Does what the lesson asks for, which has begun in a longer journey.</summary>
    internal void WorkIn(Journey longer)
    {
        Join(longer);
        Work();
    }

    private void Work()
    {
        Until(static () => KrMachineManager.CurrentMachine is var rig && rig && rig.data.machineID == Rig, "he sits in the rig", 20);
        KrMachine rig = KrMachineManager.CurrentMachine!;
        Pass(2);
        See("2 folded");
        if (rig.currentMachineState != KrMachineState.Function1) Tap(KeyCode.Tab);
        Until(() => rig.currentMachineState == KrMachineState.Function1, "the rig works", 5);
        ChooseByKeys(KrText.toggleExtension);
        Until(static () => Task<KrConditionDrilling>(), "the hole can be drilled", 30);
        Pass(16);
        See("3 first casing");
        var driver = new DrillDriver(rig, Step);
        KrCargoObject casing = KrCargoManager.Instance.GetFreeCargos(KrCargoManager.CARGOID_DRILLHEAD)[0].obj!;
        Check(driver.TakeUp(casing), "the hook takes the casing");
        Pass(1);
        See("4 takes it");
        Check(driver.SetInto(Hole.Spot, casing), "the casing is let go");
        // SetInto only tells that the hook is empty; the step shows that the lesson has accepted
        // the casing.
        Until(static () => Hole.Step == 2, "the casing stands in its place", 5);
        driver.RaiseAll();
        driver.SwingOver(Hole.Spot);
        Pass(1);
        See("5 over the casing");
        Check(driver.Take(casing), "the drive takes the casing");
        // Drill also returns on a full auger, a lost casing or after 60 seconds, hence the check
        // that follows.
        driver.Drill(static () => Hole.Step == 3, 60);
        Check(Hole.Step == 3, "the first hole is done");
        Pass(4);
        See("6 first hole");
        driver.RaiseAll();
        KrCargoObject second = KrCargoManager.Instance.GetFreeCargos(KrCargoManager.CARGOID_DRILLPIPE)[0].obj!;
        Check(driver.TakeUp(second), "the hook takes the second casing");
        Check(driver.SetInto(Hole.Spot, second), "the second casing is let go");
        Until(static () => Hole.Step == 4, "both casings are one", 5);
        See("7 second casing");
        DrillToTheBottom(driver);
        HearOut("9 done");
        Until(static () => !Mission, "the lesson has ended", 20);
    }

    /// <summary>The auger has to be emptied on the way.</summary>
    private void DrillToTheBottom(DrillDriver driver)
    {
        const int MostBites = 4;
        // Kept, because the loop still reads the state of this same condition once it has ended.
        KrConditionDrilling hole = Hole;
        for (int i = 0; hole.State == KrMissionConditionState.Active; i++)
        {
            // Rounds 0 to 3 may drill; entering a fifth with the hole still active fails here.
            Check(i < MostBites, "the bottom is reached");
            driver.RaiseAll();
            driver.SwingOver(hole.Spot);
            Check(driver.Take(KrCargoManager.Instance.GetCargoByUID(hole.connectedCargoObjects[0])!.obj!), "the drive takes both casings");
            driver.Drill(() => hole.State != KrMissionConditionState.Active, 120);
            if (hole.State != KrMissionConditionState.Active) break;
            // Lets go of the casings before the drive rises; the next round takes them again.
            driver.Tap(KeyCode.Space);
            driver.RaiseAll();
            // The offset turns with the hole, about 3.5 m aside (√(3.2² + 1.4²)) whichever way it
            // faces.
            driver.SwingOver(hole.Spot + Vector3.Transform(new(-3.2f, 0, -1.4f), hole.Transform.Rotation));
            See("8 full auger");
            ChooseByKeys(KrText.rotaryDrillingUnload);
            // With the auger still full, the next Drill would return at once.
            Until(() => driver.Auger.CurrentFillAmount <= 0, "the auger is empty", 15);
        }
    }
}
