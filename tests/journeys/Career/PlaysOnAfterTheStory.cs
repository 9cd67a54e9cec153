/*
 * Founds a company that has all contracts, special missions and events behind it but the last
 * mission, skips a part of that one and reads the windows that follow. Then it plays contracts by
 * skipping their parts, one contract after the other. Each round checks the offers before it takes
 * one, so the list has to fill up again from what was finished before.
 */
using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Persistence;
using Kr.UI;

namespace Journeys;

/// <summary>The last mission ends, the player is told that work goes on, and finds new contracts after each one.</summary>
public sealed class PlaysOnAfterTheStory : MissionJourney
{
    private const string Last = "Expansion_EVOIV";

    private const int Contracts = 8, FewestOffers = 5, Money = 1_800_000;

    public override bool IsLong => true;

    /// <summary>
    /// Searched anew at each access, so it shows what is offered at that moment and not what was
    /// offered before the latest contract.
    /// </summary>
    private static List<KrMissionMetaData> Offers =>
        KrMissionManager.Instance.missionMetaData.FindAll(static offer => offer.missionType == KrMissionType.Contract);

    protected override void Play()
    {
        AwaitCompanies();
        // The last mission is left out, or the check that the story is over would pass without it
        // being played.
        FoundCompany(20, [.. KrMissionManager.Instance.allMissionMetaDatas
            .Where(static mission => mission.missionType is KrMissionType.Contract or KrMissionType.Special or KrMissionType.Event
                && mission.missionID != Last).Select(static mission => mission.missionID)]);
        Company.PlayerUnlockedEVOStage = KrEVOStage.EVO3;
        Company.PlayerUnlockedEvoStageBarriers = KrEVOStage.EVO3;
        Company.AdjustPlayerMoney(Money); // contracts are offered to those who can pay their materials, and skipping earns nothing
        KrAdministration.Instance.LoadGameSceneAsync();
        AwaitSeat();
        DismissWindows(1);
        if (!Mission) Check(KrMissionManager.StartMission(Last), "the last mission begins");
        AwaitMission();
        DismissWindows(2);
        Mission!.SkipCurrentSubmission();
        Until(static () => KrUIManager.ActiveWindow, "Hedda has a last word", 60);
        // A window may close by itself during the wait, so it is looked up again before it is
        // read. Twelve rounds at most keep an endless talk from hanging the journey.
        for (int i = 0; i < 12 && KrUIManager.ActiveWindow; i++)
        {
            Pass(0.6f);
            See($"end {i}");
            if (KrUIManager.ActiveWindow) ReadOn(KrUIManager.ActiveWindow);
            Pass(1);
        }
        DismissWindows(2);
        Check(Company.HasFinishedMission(Last), "the story is over");
        for (int i = 0; i < Contracts; i++) PlayNext(i);
    }

    private void PlayNext(int number)
    {
        Console.WriteLine($"offers: {string.Join(' ', Offers.Select(static offer => offer.missionID))}");
        Check(Offers.Count >= FewestOffers, $"there are contracts after {number} more, not {Offers.Count}");
        // Goes round the list: with 5 offers, number 6 takes the one at index 1. The check above
        // rules out an empty list, by which the remainder could not be taken.
        string id = Offers[number % Offers.Count].missionID;
        if (number == 0)
        {
            Until(static () => !KrUIWindowController.IsBlack, "it is a little later", 10);
            Pass(1);
            Tap(KeyCode.Escape);
            Arrive(KrUIScreen.ScreenType.CompanySelection);
            See("company menu");
            LeaveMenu();
        }
        Check(KrMissionManager.StartMission(id), $"{id} begins");
        AwaitMission();
        for (int part = 0; IsAt(part, id); part++)
        {
            DismissWindows(1);
            // A lambda would share the loop's own variable, which counts on; the copy keeps this
            // round's part.
            int now = part;
            if (IsAt(part, id)) SkipPart(() => IsAt(now, id), $"{id}: part {part + 1}");
        }
        DismissWindows(2);
        Check(Company.HasFinishedMission(id), $"the company remembers {id}");
    }

    /// <summary>
    /// Also false when no mission runs or another has begun, which is what ends the loop over the
    /// parts.
    /// </summary>
    private static bool IsAt(int part, string id) => Mission && Mission.metaData.missionID == id && Mission.CurrentSubmissionIndex == part;
}
