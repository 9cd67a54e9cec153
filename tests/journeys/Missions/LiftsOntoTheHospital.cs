/*
 * Lifts one load with a mobile crane and judges the camera meanwhile. Play sets up the mission,
 * crane and slot, then hands Watch to the driver as its step, so Watch runs while the driver
 * works. About once a second Watch compares boom, view, hook and house, and passes complaints to
 * Note. These gather in a list that fails the journey only at its end. Crane, hook and hospital
 * must be set before the driver starts, since Watch reads them.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;

namespace Journeys;

/// <summary>
/// Whoever lifts the air plant onto the hospital sees hook, load and house all the time, and the view of the hook only turns with the boom.
/// </summary>
public sealed class LiftsOntoTheHospital : MissionJourney
{
    private const string Giraffe = "EVOIII_Special_25x25_01";

    /// <summary>Seconds between two pictures, and metres over the roof at which the load travels.</summary>
    private const float Apart = 8, Clear = 3;

    /// <summary>Degrees by which the view may turn in a second, so many seconds after a new goal or the boom's last turn.</summary>
    private const float Calm = 3, SettlesFor = 5;

    private const float BoomRests = 0.2f;

    private readonly List<string> faults = [];
    private KrMachine crane = null!;
    private KrHookComponent hook = null!;
    private MeshRenderer hospital = null!;
    /// <summary>
    /// Watch compares this with "take up" to leave the house out until the load hangs, so both
    /// texts must stay alike.
    /// </summary>
    private string stage = "take up";
    private double lastPicture, lastLook, settled;
    private float lastBoom, lastView;

    public override bool IsLong => true;

    protected override void Play()
    {
        AwaitCompanies();
        BeginAfter(14, FirstFour, Giraffe);
        AwaitWork(Giraffe, 0);
        crane = Spawn(KrMachine.MachineID.BR_M300_MobileCrane, OnSite(3, -2) + Vector3.UnitY / 10, Inwards);
        SitIn(crane.data.machineID);
        hook = crane.GetInChildren<KrHookComponent>()!;
        SwitchTo(KrMachineState.Function1);
        Until(() => crane.isStabilized, "the crane stands on its legs", 40);
        KrConditionDeliverObjectsTrigger slot = Slots.First();
        Vector3 place = slot.Transform.Position;
        // A point 3 m under the slot lies inside the building; of the meshes whose bounds hold it,
        // the tallest is taken.
        hospital = Scenes.FindAll<MeshRenderer>().Where(thing => thing.Mesh && thing.WorldBounds.Contains(place - 3 * Vector3.UnitY))
            .MaxBy(static thing => thing.WorldBounds.Size.Y)!;
        // Counted from the crane's own height: a slot at 20 m and a crane at 2 m give 21.
        var driver = new MobileCraneDriver(crane, Watch) { Highest = place.Y - crane.GetPosition().Y + Clear };
        driver.Unfold();
        LookWith<KrCameraTargetHook>();
        Check(driver.TakeUp(FindPiece(slot.CargoID)), "the hook takes the air plant");
        settled = Clock.UnscaledNow + SettlesFor;
        stage = "lift";
        driver.Hoist(place.Y + Clear + 5);
        LookAround("lifted");
        stage = "set down";
        Check(driver.SetDown(place, Clear, slot.Transform.Euler.Y), "the air plant is let go");
        stage = "next";
        LookAround("set");
        driver.TakeUp(FindPiece(slot.CargoID));
        LookAround("second");
        Check(faults.Count == 0, string.Join("; ", faults));
    }

    private void LookAround(string name)
    {
        foreach (KrCameraTarget view in KrCameraManager.GetCameraTargets(KrMachineState.Function1).ToArray())
        {
            KrCameraManager.SetCameraTarget(view, clearCurrentSelected: true);
            Pass(2.5f);
            Picture($"{name} {view.CameraName}");
        }
        LookWith<KrCameraTargetHook>();
    }

    private void LookWith<T>() where T : KrCameraTarget
    {
        KrCameraManager.SetCameraTarget(
            KrCameraManager.GetCameraTargets(KrMachineState.Function1).OfType<T>().First(), clearCurrentSelected: true);
        // LookAround passes time without Watch, so lastView is still from before it. The new wait
        // keeps that jump from counting as a turn.
        settled = Clock.UnscaledNow + SettlesFor;
    }

    private void Watch()
    {
        Step();
        if (Clock.UnscaledNow > lastPicture + Apart)
        {
            lastPicture = Clock.UnscaledNow;
            Picture($"{stage} {Clock.UnscaledNow:0000}");
        }
        if (Clock.UnscaledNow < lastLook + 1) return;
        float boom = Turn.ToEuler(crane.transformChains[0].transformChain[0].Rotation).Y;
        float view = Turn.ToEuler(Camera.Main!.Transform.Rotation).Y;
        // Looks lie at least a second apart, so these are roughly degrees per second: a view going
        // from 40 to 42 is calm, from 40 to 44 is noted once settled.
        float boomTurned = MathF.Abs(Turn.Difference(boom, lastBoom)), viewTurned = MathF.Abs(Turn.Difference(view, lastView));
        Vector3 seen = Camera.Main.WorldToView(hook.Transform.Position);
        Console.WriteLine(
            $"{stage} {Clock.UnscaledNow:0}: boom {boomTurned:0.0} view {viewTurned:0.0} hook {seen:0.00} house {hospital.Shown:0.0}");
        if (boomTurned > BoomRests) settled = Math.Max(settled, Clock.UnscaledNow + SettlesFor);
        bool isSettled = Clock.UnscaledNow > settled;
        if (isSettled && viewTurned > Calm) Note($"the view turns by itself: {stage}");
        if (stage != "take up" && hospital.Shown != 1) Note($"the hospital fades: {stage}");
        // In the picture X and Y run from 0 to 1, and Z is above 0 in front of the camera; a hook
        // at Y 1.1 is outside.
        if (isSettled && seen is not { Z: > 0, X: > 0 and < 1, Y: > 0 and < 1 }) Note($"the hook is out of the picture: {stage}");
        lastBoom = boom;
        lastView = view;
        lastLook = Clock.UnscaledNow;
    }

    private void Note(string fault)
    {
        // A lasting fault would come back with each look; with the stage in its text, it is kept
        // once per stage.
        if (!faults.Contains(fault)) faults.Add(fault);
    }
}
