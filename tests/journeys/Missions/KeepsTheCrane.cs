using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Persistence;
using Kr.UI;

namespace Journeys;

/// <summary>
/// Between two steps of a mission the crew clears the site. The tower crane, which the next step needs, still stands on its pad then, and
/// who was sent off the site isn't told of the pad's menu any more.
/// </summary>
public sealed class KeepsTheCrane : MissionJourney
{
    private const string Id = "EVOIII_Residential_50x25_01";

    /// <summary>The first step for which the crane is there, and that after whose end the site is cleared.</summary>
    private const int First = 1, Cleared = 2;

    private static KrCraneArea Pad => Mission!.craneArea;

    protected override void Play()
    {
        BeginAfter(20, [], Id);
        KrMachineManager.Instance.BuyAllMachinesDebug(KrEVOStage.None);
        Skip(0);
        AwaitWork(Id, First);
        Pad.CalculatePossibleMachines();
        Pad.SpawnCrane(Pad.AllowedMachines[0]);
        Until(static () => Pad.Occupied, "the crane stands on its pad", 10);
        Skip(First);
        Skip(Cleared);
        AwaitWork(Id, Cleared + 1);
        Check(Pad.Occupied && Pad.CurrentMachine!.IsInstantiated, "the crane still stands there");
        bool isOnLocation = KrMachineManager.CurrentMachineData!.IsOnLocation();
        Check(isOnLocation || !KrUIHUDController.ItemActive(KrUIHUDHelpController.HelpType.LocationMenu), "no menu is offered from afar");
        See("crane");
        LookAtTheList();
        BeginAnew();
    }

    /// <summary>The last step that needs the crane began anew without it.</summary>
    private void BeginAnew()
    {
        Check(Mission!.CurrentSubmissionIndex == Pad.clearSubmissionIndex, "no later step needs the crane");
        Mission.RestartCurrentSubmission();
        Until(static () => !Mission.ActiveSubmission!.RestartSubmissionRunning, "the step has begun anew");
        Check(Pad.Occupied, "the crane still stands there");
    }

    /// <summary>The loads for the roof lie there, so the crane is all that is needed.</summary>
    private void LookAtTheList()
    {
        Tap(KeyCode.N);
        Until(KrUIWindowController.IsQuickSelectionActive, "the machines are listed", 5);
        Pass(0.4f);
        See("list");
        Check(KrMachineNeed.OwnForNow() is [var first] && first == Pad.CurrentMachine, "only the crane is marked for the job");
    }

    private void Skip(int part)
    {
        AwaitWork(Id, part);
        SkipPart(() => IsAt(Id, part), $"part {part}");
    }
}
