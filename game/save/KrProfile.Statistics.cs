/*
 * Counts what the player does with machines and missions, and answers questions about it, all on
 * the PlayerStats of the profile's Data. Methods that count go through GetMachineStats or Entry,
 * which make a missing entry, and then often raise a total for the company as well. Questions
 * about one mission only look it up, so asking leaves no empty entry behind. Missions hold
 * submissions and these hold conditions, so reaching a lower level also makes the levels above it.
 */
using Kr.MachineSystem;
using Kr.Mission;

namespace Kr.Persistence;

public sealed partial class KrProfile
{
    private const string FirstMission = "EVOI_GameStart_25x25_03";

    /// <summary>The two tutorials of the dozer count as one.</summary>
    private static readonly string[] dozerTutorials = [KrMissionManager.TUTORIAL_DOZER_01, KrMissionManager.TUTORIAL_DOZER_02];

    public void IncreaseBoughtMachines() => Data.PlayerStats.boughtMachines++;

    public void IncreaseSoldMachines() => Data.PlayerStats.soldMachines++;

    /// <summary>
    /// Count changes the field in the stored entry through the reference. A stored -1 and 30 more
    /// give 30; a stored 20 and 30 more give 50.
    /// </summary>
    public void UpdateDiggedVolumen(KrMachine.MachineID mId, int volumen) => Count(ref GetMachineStats(mId).diggedVolumen, volumen);

    public void UpdateTransportedVolumen(KrMachine.MachineID mId, int volumen) =>
        Count(ref GetMachineStats(mId).transportedVolumen, volumen);

    public void UpdateTransportedCargos(KrMachine.MachineID mId, int amount) => Count(ref GetMachineStats(mId).transportedCargos, amount);

    /// <summary>A figure below 0 has not been counted yet.</summary>
    private static void Count(ref int figure, int more) => figure = Math.Max(0, figure) + more;

    /// <summary>The entry of a machine, made now when it is missing.</summary>
    public MachineStatsData GetMachineStats(KrMachine.MachineID machineID)
    {
        // The new entry is stored and returned as the same object, so what a caller changes in it
        // lands in the statistics.
        if (!Data.PlayerStats.machineStats.TryGetValue(machineID, out MachineStatsData? stats))
            AddOrUpdateMachineStats(stats = new(machineID));
        return stats;
    }

    /// <summary>
    /// An entry already there under this ID is replaced, not merged. Changes to the old object no
    /// longer count.
    /// </summary>
    public void AddOrUpdateMachineStats(MachineStatsData data) => Data.PlayerStats.machineStats[data.machineID] = data;

    /// <summary>
    /// Counts the IDs that were bought, not the purchases: two machines with one ID count once
    /// here, but twice in boughtMachines when each purchase is counted. Entries also exist for
    /// machines that were only used, hence the flag.
    /// </summary>
    public int GetBoughtMachineCount() => Data.PlayerStats.machineStats.Values.Count(static machine => machine.wasBoughtByPlayer);

    /// <summary>
    /// Called only for its effect of making the entry; one that exists stays as it is.
    /// </summary>
    [Unused] public void AddMissionStatsData(string missionUID) => MissionStats(missionUID);

    [Unused] public void AddSubMissionStatsData(string missionUID, string submissionUID) => SubmissionStats(missionUID, submissionUID);

    [Unused]
    public void AddConditionStatsData(string missionUID, string submissionUID, string conditionUID) =>
        ConditionStats(missionUID, submissionUID, conditionUID);

    public void IncreaseFinishedMission(string missionUID, float time, bool isTutorial)
    {
        MissionStatsData stats = MissionStats(missionUID);
        // This must come before UpdateData. It asks whether the tutorial was finished earlier,
        // that is, whether completionCounter is above 0; afterwards even the first completion
        // would look like a repeat. The catch lets the completion count even when the achievement
        // fails.
        try { CountForAchievements(missionUID, isTutorial); }
        catch (Exception e) { Log.Error($"Error while Updating Achievement for Tutorial Mission: {missionUID} {e.Message}"); }
        stats.UpdateData(time);
        Data.PlayerStats.completedMissions++;
    }

    public void IncreaseFinishedSubMissions(string missionUID, string submissionUID, float time)
    {
        // The mission gets an entry if it has none, but its own completionCounter stays: a
        // finished part does not make a finished mission.
        SubmissionStats(missionUID, submissionUID).UpdateData(time);
        Data.PlayerStats.completedSubMissions++;
    }

    public void IncreaseFinishedConditions(
        string missionUID, string submissionUID, string conditionUID, float time, KrMachineCategory machineCategory)
    {
        ConditionStats(missionUID, submissionUID, conditionUID).UpdateData(time);
        PlayerStats stats = Data.PlayerStats;
        stats.completedConditions++;
        // A category that is not named here counts in completedConditions alone.
        switch (machineCategory)
        {
            case KrMachineCategory.Hook:
                stats.completedHookConditions++;
                break;
            case KrMachineCategory.Excavator or KrMachineCategory.Blade or KrMachineCategory.FrontLoader
                or KrMachineCategory.CompactingSoil:
                stats.completedDigConditions++;
                break;
            case KrMachineCategory.Paving or KrMachineCategory.CompactingAsphalt or KrMachineCategory.Milling:
                stats.completedRoadConditions++;
                break;
            case KrMachineCategory.PourConcrete:
                stats.completedConcreteConditions++;
                break;
        }
    }

    public void IncreaseAbortedMission(string missionUID)
    {
        // This counter is apart from completionCounter, so a mission can be both given up and
        // finished.
        MissionStats(missionUID).abortCounter++;
        Data.PlayerStats.abortedMissions++;
    }

    /// <summary>
    /// Only the entry counts this; the company has no total for submissions given up, as it has for
    /// missions.
    /// </summary>
    public void IncreaseAbortedSubMission(string missionUID, string submissionUID) =>
        SubmissionStats(missionUID, submissionUID).abortCounter++;

    public void IncreaseAbortedConditions(string missionUID, string submissionUID, string conditionUID) =>
        ConditionStats(missionUID, submissionUID, conditionUID).abortCounter++;

    /// <summary>
    /// An entry alone proves nothing, as giving up or putting off a mission makes one too. Only a
    /// completion counts.
    /// </summary>
    public bool HasFinishedMission(string missionID) =>
        Data.PlayerStats.missionStats.TryGetValue(missionID, out MissionStatsData? stats) && stats.completionCounter > 0;

    /// <summary>At any time, whether or not he has finished it since.</summary>
    internal bool HasGivenUpMission(string missionID) =>
        Data.PlayerStats.missionStats.TryGetValue(missionID, out MissionStatsData? stats) && stats.abortCounter > 0;

    /// <summary>He was asked whether it may begin, and said "Later".</summary>
    internal bool HasPutOffMission(string missionID) =>
        Data.PlayerStats.missionStats.TryGetValue(missionID, out MissionStatsData? stats) && stats.isPutOff;

    internal void PutOffMission(string missionID) => MissionStats(missionID).isPutOff = true;

    /// <summary>
    /// Each finished mission stands here once, however often it was done.
    /// </summary>
    public List<string> GetFinishedMissions() =>
        [.. from mission in Data.PlayerStats.missionStats.Values where mission.completionCounter > 0 select mission.UID];

    /// <summary>What a part of a mission has paid when it was skipped, or one of a lesson at any time.</summary>
    public int PaidFor(string missionUID, string submissionUID) =>
        Data.PlayerStats.missionStats.TryGetValue(missionUID, out MissionStatsData? stats)
            ? stats.paidParts.GetValueOrDefault(submissionUID) : 0;

    /// <param name="money">0 for a part that pays anew.</param>
    internal void NotePaid(string missionUID, string submissionUID, int money) =>
        MissionStats(missionUID).paidParts[submissionUID] = money;

    /// <summary>The part was over when the mission was last given up.</summary>
    internal bool IsBehind(string missionUID, string submissionUID) =>
        Data.PlayerStats.missionStats.TryGetValue(missionUID, out MissionStatsData? stats) && stats.partsBehind.Contains(submissionUID);

    internal void LeaveBehind(string missionUID, IEnumerable<string> submissionUIDs)
    {
        // The new parts replace those of the last time. The sequence passed in must not draw on
        // this same list, as it is emptied before the sequence is read.
        List<string> behind = MissionStats(missionUID).partsBehind;
        behind.Clear();
        behind.AddRange(submissionUIDs);
    }

    /// <summary>
    /// Counts completions, not missions: one done three times and one done once give 4, where
    /// GetFinishedMissions lists two.
    /// </summary>
    public int GetFinishedMissionsCount() => (int)Data.PlayerStats.missionStats.Values.Sum(static mission => mission.completionCounter);

    private void CountForAchievements(string missionUID, bool isTutorial)
    {
        if (isTutorial)
        {
            // For a dozer tutorial both IDs are checked: whoever has finished the first gets
            // nothing more for the second, or the other way round. Any other tutorial is checked
            // against itself alone.
            string[] countedOnce = KrMissionManager.IsDozerTutorial(missionUID) ? dozerTutorials : [missionUID];
            if (!countedOnce.Any(HasFinishedMission)) KrAchievementManager.IncreaseAchievement(KrAchievements.EveryMachineTutorial, 1);
        }
        if (missionUID == FirstMission) KrAchievementManager.IncreaseAchievement(KrAchievements.AFreshStart, 1);
    }

    private MissionStatsData MissionStats(string uid) => Entry(Data.PlayerStats.missionStats, uid);

    private SubmissionStatsData SubmissionStats(string mission, string uid) => Entry(MissionStats(mission).submissionStats, uid);

    private ConditionStatsData ConditionStats(string mission, string submission, string uid) =>
        Entry(SubmissionStats(mission, submission).conditionStats, uid);

    /// <summary>
    /// The uid becomes both the key and the entry's UID. They must stay equal, as a record is read
    /// back under the UID of the entry.
    /// </summary>
    private static T Entry<T>(Dictionary<string, T> entries, string uid) where T : StatsData, new()
    {
        if (!entries.TryGetValue(uid, out T? entry)) entries.Add(uid, entry = new T { UID = uid });
        return entry;
    }
}
