/*
 * Goes through a trial mission's ground works one after another, doing a little of some and
 * skipping the rest. Play first gives up the mission that a new game begins with, as the trial is
 * started in its place. For each work it waits until the condition is active, takes pictures of
 * the coloured ground, and skips on. Mission and Work are read anew at each use, so they follow
 * the game from part to part.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Scene.Terrain;
using Kr.UI;
using Kr.VisualFx;

namespace Journeys;

/// <summary>
/// Digs, levels, fills, rolls, rips and shapes the ground of a site, as a mission wants it. At each work a double click shows in colour
/// what is left to be done.
/// </summary>
public sealed class ShapesTheSite : Journey
{
    private const string Trial = "Test_Ground_01";

    public override bool IsLong => true;

    protected override bool IsInOpenWorld => true;

    private static KrMission Mission => KrMissionManager.CurrentMission!;

    /// <summary>
    /// Throws when no ground condition is active, so Await has to come before Look.
    /// </summary>
    private static KrConditionTerrainBase Work => Mission.ActiveSubmission!.ActiveConditions.OfType<KrConditionTerrainBase>().First();

    protected override void Play()
    {
        TakeTheSeat();
        PictureSettings.Apply(PictureLevel.Medium);
        HearTheFirstMission();
        Mission.AbortMission(isReturnToHomescreen: false, null);
        Until(() => !KrMissionManager.CurrentMission && !KrAdministration.GameLoading, "the first mission is given up", 20);
        DismissWindows();
        Check(KrMissionManager.StartMission(Trial), "the mission is accepted");
        Until(() => KrMissionManager.IsMissionActive && !KrAdministration.GameLoading, "the mission has begun", 60);

        Await<KrConditionDigging>();
        BeginToWork();
        See("1 pit");
        Look("1 pit wanted");
        // Only begins the pit, so that the next picture has both finished and unfinished ground to
        // show.
        Dig();
        Look("1 pit begun");
        Skip<KrConditionFlatten>();
        BeginToWork();
        Look("2 lawn wanted");
        Push();
        See("2 lawn rest");
        Look("2 lawn begun");
        Skip<KrConditionUnloadBulk>();
        SitIn(KrMachine.MachineID.Kobbin_E05_CompactExcavator);
        Pass(2);
        Look("3 filling wanted");
        Skip<KrConditionCompacting>();
        Roll();
        Look("4 rolling begun");
        // Ends the condition itself rather than the submission, so Skip's wait for the colours
        // does not apply here.
        Work.SkipCondition(null);
        Await<KrConditionRipping>();
        Look("5 ripping wanted");
        Skip<KrConditionTerrainSculpting>();
        SitIn(KrMachine.MachineID.Ostrin_Z80_Dozer);
        Pass(2);
        Look("6 mound wanted");
        // Nothing follows the mound, so there is no condition to await, only the mission's end.
        Skip();
        Until(() => !KrMissionManager.CurrentMission, "the mission has ended", 20);
    }

    private void Await<T>() where T : KrConditionTerrainBase
    {
        // The submission is tested first, as there may be none for a moment between two parts.
        Until(static () => Mission.ActiveSubmission && Mission.ActiveSubmission.ActiveConditions.OfType<T>().Any(),
            $"{typeof(T).Name} has begun", 20);
        Pass(2);
    }

    private void Skip<T>() where T : KrConditionTerrainBase
    {
        Skip();
        Await<T>();
    }

    private void Skip()
    {
        // Look leaves the ground coloured; waiting here keeps one work's colours from running into
        // the next.
        Until(() => !KrVisualFxSystem.Instance.IsTerrainHighlightActive, "the colours have gone", 10);
        Mission.SkipCurrentSubmission();
        Pass(2);
    }

    private void BeginToWork()
    {
        KrMachine machine = KrMachineManager.CurrentMachine!;
        // Tab is pressed only in the Drive state; a machine already in another state stays as it
        // is.
        if (machine.currentMachineState == KrMachineState.Drive) Tap(KeyCode.Tab);
        Pass(2);
    }

    /// <summary>A double click on the ground.</summary>
    private void Look(string name)
    {
        // The middle of the width at 0.8 of the height, (960, 864) on a display of 1920 by 1080.
        // Both clicks need the same point to count as a double click.
        Vector2 free = new(Display.Width * 0.5f, Display.Height * 0.8f);
        Click(free);
        Click(free);
        Until(() => KrVisualFxSystem.Instance.IsTerrainHighlightActive, "the ground is shown in colour", 3);
        Pass(1);
        Console.WriteLine($"{name}: {Work.GetType().Name} {Work.Progress:0.00}, up to {KrTerrain.MaxConditionDelta:0.00} m");
        Picture(name);
        Pass(4);
    }

    private void Dig()
    {
        KrMachine machine = KrMachineManager.CurrentMachine!;
        var driver = new ExcavatorDriver(machine, Step);
        driver.Reach(4.4f, 0.7f, -85, 6);
        driver.Reach(3.2f, 0.2f, -110, 6);
        driver.Reach(3.2f, 1.6f, -165, 4);
    }

    private void Push()
    {
        // The blade goes down before the machine drives, or it would pass over the ground without
        // moving it.
        Hold(KeyCode.DownArrow, 2);
        Hold(KeyCode.W, 6);
    }

    private void Roll()
    {
        // Switched on at the component, not by a key. The player must already sit in a machine
        // that has one, as Play changes no seat before this.
        KrMachineManager.CurrentMachine!.GetInChildren<KrRollingComponent>()!.ToggleRolling();
        Hold(KeyCode.W, 6);
    }
}
