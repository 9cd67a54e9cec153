/*
 * Starts one mission and, for each part but the last, skips the part, aborts the mission and
 * starts it again. The index and the money noted on the way must be the same after the restart.
 * The last part is then skipped without a break, and the company must list the mission as
 * finished.
 */
using Kr.Content.Missions;
using Kr.Engine;
using Kr.Mission;

namespace Journeys;

/// <summary>
/// Any mission, given up after each of its parts and taken again: it goes on with the next, what was done stands there, and nobody pays for
/// it twice.
/// </summary>
public sealed class TakesItUpAgain : MissionJourney
{
    private const int Level = 20;

    public override IEnumerable<string> Cases => AllMissions.Ids;

    public override bool IsLong => true;

    protected override void Play()
    {
        BeginAfterOpeners(Level, Case);
        int parts = Mission!.submissions.Count;
        for (int part = 0; part < parts - 1; part++)
        {
            AwaitWork(Case, part);
            // The mission may have moved past this part by itself, and then there is nothing to
            // skip.
            if (!IsAt(Case, part)) continue;
            See($"{part + 1} begins");
            SkipPart(() => IsAt(Case, part), $"part {part}");
            DismissWindows(2);
            // Has to be read before the abort, after which there is no mission to ask.
            int next = Mission!.CurrentSubmissionIndex;
            Mission.AbortMission(isReturnToHomescreen: false, null);
            Until(static () => !Mission && !Kr.KrAdministration.GameLoading, "it is given up", 60);
            DismissWindows(2);
            // Taken after the abort and its windows, so only what the restart itself pays or costs
            // can make a difference.
            int money = Company.PlayerMoney;
            Check(KrMissionManager.StartMission(Case), "it begins again");
            AwaitMission();
            Check(IsAt(Case, next), $"it goes on with part {next + 1}, and not with {Mission!.CurrentSubmissionIndex + 1}");
            Check(Company.PlayerMoney == money, $"nobody pays twice: {Company.PlayerMoney - money}");
        }
        AwaitWork(Case, parts - 1);
        See("the last part");
        if (IsAt(Case, parts - 1)) SkipPart(() => IsAt(Case, parts - 1), "the last part");
        DismissWindows(2);
        Check(Company.HasFinishedMission(Case), "the company remembers it");
        See("ended");
    }
}
