/*
 * Plays through the career on paper, without running any mission: it reads the records of all
 * contracts, specials and events, and adds up experience to see which of them open. The
 * constructor must first build the scene with the balancing manager, whose experience table turns
 * experience into levels, and set the cargo lookup for the missions. Dispose resets the game loop,
 * so that the next test starts afresh.
 */
using Kr;
using Kr.Content;
using Kr.Content.Cargo;
using Kr.Content.Missions;
using Kr.Core;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;

namespace Content.Tests;

/// <summary>A company rises by its missions alone: each opens in time when those before it have been played once.</summary>
public sealed class MissionOrderTests : IDisposable
{
    private const string First = "EVOI_GameStart_25x25_01";

    public MissionOrderTests()
    {
        GameLoop.Reset();
        MainScene.Build(typeof(KrBalancingManager));
        Dictionary<string, KrCargoObject.CargoData> cargo = CargoCatalogue.Create().ToDictionary(static entry => entry.id);
        KrMissionCargo.FindEntry = kind => cargo.GetValueOrDefault(kind);
    }

    public void Dispose() => GameLoop.Reset();

    /// <summary>There was one job, and "Nothing here today" for the next eight minutes.</summary>
    [Fact]
    public void After_the_first_mission_there_is_a_choice_and_something_to_save_for()
    {
        const int SeenAhead = 2; // levels
        // The list pattern takes only missions that require the first one and nothing else.
        KrMissionMetaData[] open = [.. AllMissions.Plans.Select(static plan => plan.Build().Get<KrMission>()!.metaData)
            .Where(static mission => mission.missionType is KrMissionType.Contract or KrMissionType.Special or KrMissionType.Event
                && mission.requiredPlayedMissions is [First])];
        Assert.InRange(open.Count(static mission => mission.neededPlayerLevel == 1), 3, int.MaxValue);
        // With two levels seen ahead, this is a mission for level 2 or 3 that needs a concrete
        // transporter.
        Assert.Contains(open, static mission => mission.neededPlayerLevel is > 1 and <= 1 + SeenAhead
            && mission.RequiredMachineFunctions.Exists(static job => job.category == KrMachineCategory.TransportConcrete));
    }

    /// <summary>
    /// Counts the levels already begun: if they began at 10, 30 and 60, an experience of 30 would
    /// give 2, and 9 would give 0.
    /// </summary>
    private static int LevelAt(int experience) => KrBalancingManager.Instance.ExperienceTable.Count(begin => begin <= experience);

    [Fact]
    public void Each_mission_opens_after_playing_the_others_once()
    {
        List<KrMissionMetaData> left = [.. AllMissions.Plans.Select(static plan => plan.Build().Get<KrMission>()!.metaData)
            .Where(static mission => mission.missionType is KrMissionType.Contract or KrMissionType.Special or KrMissionType.Event)];
        var played = new List<KrMissionMetaData>();
        int experience = 0;
        // Each round plays one open mission and takes it off the list, so the loop ends when none
        // is left or none opens. IsOpen sees the new experience and played list in the next round.
        while (left.Find(IsOpen) is { } next)
        {
            left.Remove(next);
            played.Add(next);
            // The first mission counts for just what level 1 begins with, not for its own total.
            experience += next.missionID == First ? KrBalancingManager.Instance.ExperienceTable[0] : next.GetTotalExperience();
        }
        string closed = string.Join(", ", left.Select(static mission => mission.missionID));
        Assert.True(closed.Length == 0, $"level {LevelAt(experience)} doesn't open {closed}");
        Assert.True(LevelAt(experience) == KrBalancingManager.Instance.MaxPlayerLevel, $"{experience} is enough for the last level");

        // All three must hold: the level, each required mission played, and, for one that is
        // unlocked by a mission, a played one that names it.
        bool IsOpen(KrMissionMetaData mission) => mission.neededPlayerLevel <= LevelAt(experience)
            && mission.requiredPlayedMissions.TrueForAll(id => played.Exists(other => other.missionID == id))
            && (!mission.isUnlockedByMission || played.Exists(other => other.unlockedMissions.Contains(mission.missionID)));
    }
}
