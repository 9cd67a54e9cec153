using Kr;
using Kr.Content.Missions;
using Kr.Engine;
using Kr.Mission;
using Kr.Persistence;
using Kr.UI;

namespace Journeys;

/// <summary>
/// Quits while the result sheet of a mission is open that another follows, the natural place to stop: at the next start that one begins,
/// and is saved at once.
/// </summary>
public sealed class LeavesOnTheSheet : MissionJourney
{
    public override IEnumerable<string> Cases => AllMissions.WithNext;

    /// <summary>They all go the same way; the first is the one that every player comes to.</summary>
    public override bool IsLong => Case != KrMissionManager.START_TUTORIAL_ID;

    protected override bool IsSeen => false;

    protected override void Play()
    {
        BeginAfterOpeners(20, Case);
        Company.PlayerUnlockedEVOStage = KrEVOStage.EVO3; // else machines are sent back over the border
        string next = Mission!.metaData.nextMissionToStart;
        int last = Mission.submissions.Count - 1;
        for (int part = 0; part < last; part++)
        {
            int now = part;
            AwaitWork(Case, now);
            if (IsAt(Case, now)) SkipPart(() => IsAt(Case, now), $"part {now + 1}");
        }
        AwaitWork(Case, last);
        if (IsAt(Case, last)) Mission.SkipCurrentSubmission();
        Until(ReadToTheSheet, "the result sheet is there", 120);
        StartAgain();
        TakeTheSeat();
        Until(() => Mission && Mission.metaData.missionID == next && Mission.ActiveSubmission, $"{next} begins", 60);
        Until(() => KrSerializableObjectManager.LoadMissionPersistence().missionID == next, "it is saved", 5);
    }

    private bool ReadToTheSheet()
    {
        if (KrUIManager.ActiveWindow is KrUIMissionEndingWindow) return true;
        if (KrUIManager.ActiveWindow) PressOkay();
        return false;
    }
}
