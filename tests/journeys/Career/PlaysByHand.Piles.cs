/*
 * Bores a hole with the rotary rig, in two halves, with a casing for each. Drill stands the rig at
 * a fixed distance from the spot, raises the mast, sets the first casing and bores until the
 * hole's Step is 3, then sets the second and waits for Step 4, when both are joined.
 * DrillToTheBottom repeats bite and emptying until the task is over. The hole's own Step and
 * triggers tell how far the work is, and one DrillDriver is handed through all of it.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using static Kr.MachineSystem.KrMachine.MachineID;

namespace Journeys;

// Work with the drilling rig.
public sealed partial class PlaysByHand
{
    /// <summary>Metres from the middle of the rig to its drill.</summary>
    private const float ReachOfTheRig = 3.95f;

    /// <summary>
    /// Drill head first, then drill pipe: the second casing is set only after Step 3 is reached,
    /// and the joined pair is needed for the rest of the depth.
    /// </summary>
    private void Drill(KrConditionDrilling hole)
    {
        KrMachine rig = Take(BR_ZE28_RotaryDrill);
        DismissWindows(3); // they tell what comes next, here and below
        StandBefore(hole);
        if (rig.currentMachineState != KrMachineState.Function1) SwitchTo(KrMachineState.Function1);
        // The entry is a toggle, so it is chosen only while a part is still folded; otherwise it
        // would fold a mast that stands. A state near 0 means stretched.
        if (Folded("Mast") > 0.01f || Folded("MastTop") > 0.01f)
        {
            ChooseByKeys(KrText.toggleExtension);
            Until(static () => Folded("Mast") < 0.01f && Folded("MastTop") < 0.01f, "the mast stands", 60);
        }
        See("rig");
        var driver = new DrillDriver(rig, Step);
        // Earth left in the auger from an earlier hole is thrown off before the first casing is
        // taken up.
        if (driver.Auger.CurrentFillAmount > 0) EmptyTheAuger(driver, hole);
        KrCargoObject casing = SetCasing(driver, hole, KrCargoManager.CARGOID_DRILLHEAD);
        driver.RaiseAll();
        driver.SwingOver(hole.Spot);
        Check(driver.Take(casing), "the drive takes the casing");
        driver.Drill(() => hole.Step == 3, 90);
        Check(hole.Step == 3, "the first half of the hole is done");
        Pass(4);
        DismissWindows(4);
        driver.RaiseAll();
        SetCasing(driver, hole, KrCargoManager.CARGOID_DRILLPIPE);
        Until(() => hole.Step == 4, "both casings are one", 5);
        DismissWindows(4);
        DrillToTheBottom(driver, hole);
        if (driver.HasCasing) driver.Tap(KeyCode.Space);
        driver.RaiseAll();
    }

    private static float Folded(string part) =>
        Machine.machineComponents.OfType<KrMovementComponent>().Single(moving => moving.Name == part).state;

    /// <summary>The drill has one distance from the rig's middle, so the rig comes straight to its place.</summary>
    private void StandBefore(KrConditionDrilling hole)
    {
        // Metres of straight way before the final place. The rig first goes 3.95 + 5 = 8.95 m
        // before the hole, turns inwards there, and covers the last 5 m along a line whose origin
        // is the hole.
        const float RunUp = 5;
        if (Machine.currentMachineState == KrMachineState.Function1)
        {
            SwitchTo(KrMachineState.Drive);
            Hold(KeyCode.S, 5); // back from the pile before, which stands close to the mast
        }
        Vector3 spot = Mission!.Transform.ToLocalPoint(hole.Spot);
        GoOnto(spot.X, spot.Z - ReachOfTheRig - RunUp);
        new CrawlerDriver(Machine, Step).Face(Inwards);
        Transform line = new SceneObject("Way to the hole").Transform;
        line.SetPose(hole.Spot, Mission.Transform.Rotation);
        new LaneDriver(Machine, Step, line).Go(-ReachOfTheRig, 0);
        line.Object.Destroy();
        Creep(hole.Spot);
    }

    /// <summary>To and fro by a touch of the levers, until the drill has its distance from the spot.</summary>
    private void Creep(Vector3 spot)
    {
        const float Near = 0.04f;
        const int MostTries = 30;
        // Positive when the rig stands too far off, negative when too near. The distance itself
        // has no sign, so W and S are right only while the rig faces the spot.
        float Missing() => KrUtil.Distance2d(Machine.GetPosition(), spot) - ReachOfTheRig;
        for (int i = 0; i < MostTries && MathF.Abs(Missing()) > Near; i++)
        {
            // The touch gets shorter as the error shrinks: 0.5 m gives 0.3 s, 2 m is capped at 1
            // s, and 0.05 m is raised to 0.05 s so that the rig still moves.
            Hold(Missing() > 0 ? KeyCode.W : KeyCode.S, Math.Clamp(MathF.Abs(Missing()) * 0.6f, 0.05f, 1));
            Pass(0.5f);
        }
        Console.WriteLine($"the rig stands {Missing():0.00} m wrong");
    }

    private KrCargoObject SetCasing(DrillDriver driver, KrConditionDrilling hole, string kind)
    {
        // Of the free pieces of this kind that have an object in the scene, the one nearest to the
        // hole.
        KrCargoObject casing = KrCargoManager.Instance.GetFreeCargos(kind).Select(static piece => piece.obj!).Where(static piece => piece)
            .MinBy(piece => Vector3.Distance(piece.Transform.Position, hole.Spot))!;
        Check(driver.TakeUp(casing), $"the hook takes {kind}");
        Check(driver.SetInto(hole.Spot, casing), "the casing is let go");
        // An empty list of triggers is the hole's sign that the casing stands where it should.
        Until(() => hole.triggers.Count == 0, "the casing stands in its place", 5);
        See(kind);
        return casing;
    }

    /// <summary>The auger has to be emptied on the way.</summary>
    private void DrillToTheBottom(DrillDriver driver, KrConditionDrilling hole)
    {
        const int MostBites = 5;
        for (int i = 0; IsOn(hole); i++)
        {
            // Five bites may be taken; the check fails when a sixth would begin with the task
            // still on.
            Check(i < MostBites, "the bottom is reached");
            driver.RaiseAll();
            driver.SwingOver(hole.Spot);
            KrCargoObject both = KrCargoManager.Instance.GetCargoByUID(hole.connectedCargoObjects[0])!.obj!;
            Console.WriteLine("before: " + driver.Describe(both));
            Check(driver.Take(both), $"the drive takes both casings: {driver.Describe(both)}");
            driver.Drill(() => !IsOn(hole), 120);
            if (!IsOn(hole)) break;
            // The casings stay in the hole while the auger is raised, so the drive must let go of
            // them first. The check below confirms that before the rig swings aside.
            driver.Tap(KeyCode.Space);
            driver.RaiseAll();
            Check(driver.IsClearOf(both), "the auger is out of the casings: " + driver.Describe(both));
            EmptyTheAuger(driver, hole);
        }
    }

    /// <summary>Throws the earth off beside the hole.</summary>
    private void EmptyTheAuger(DrillDriver driver, KrConditionDrilling hole)
    {
        driver.RaiseAll();
        // The offset is turned with the hole, so the heap lies on the same side of it however the
        // site is oriented. It is about 3.5 m away: the root of 3.2² + 1.4².
        driver.SwingOver(hole.Spot + Vector3.Transform(new(-3.2f, 0, -1.4f), hole.Transform.Rotation));
        ChooseByKeys(KrText.rotaryDrillingUnload);
        Until(() => driver.Auger.CurrentFillAmount <= 0, "the auger is empty", 15);
    }
}
