using Kr.MachineSystem;

namespace Kr.Mission;

// Something to look forward to: one of the offers pays well and asks for a machine that the company has still to buy, and the next job
// doesn't begin as the last ones did.
public static partial class KrMissionGenerator
{
    /// <summary>So many levels before the player may take it, such a mission is shown.</summary>
    private const int LEVELS_AHEAD = 2;

    /// <summary>So many jobs in a row begin differently, if there is a choice.</summary>
    private const int JOBS_REMEMBERED = 2;

    /// <summary>With which work the latest jobs have begun.</summary>
    private static readonly List<KrMachineCategory> beginnings = [];

    /// <summary>The player would rather do something else first.</summary>
    internal static bool BeginsLikeTheLast(KrMissionMetaData mission) => beginnings.Contains(FirstWorkOf(mission));

    private static void NoteBeginning(string missionID)
    {
        if (KrMissionManager.GetMissionMetaData(missionID) is not { IsLesson: false } mission) return;
        beginnings.Add(FirstWorkOf(mission));
        if (beginnings.Count > JOBS_REMEMBERED) beginnings.RemoveAt(0);
    }

    private static KrMachineCategory FirstWorkOf(KrMissionMetaData mission) => mission.submissions
        .SelectMany(static part => part.AllVisibleImportantConditions).SelectMany(static task => task.requiredFunctionCategories)
        .Select(static job => job.category).FirstOrDefault();

    /// <summary>Rented ones don't count: they go back.</summary>
    private static int CountMachinesToBuy(KrMissionMetaData mission)
    {
        KrMissionRequirements needs = mission.MissionRequirements;
        return needs.missingMachinesRentedExcluded.Count + needs.missingMachineFunctionsRentedExcluded.Count;
    }

    /// <summary>Adds one where all that was drawn can be done with what the company has.</summary>
    private static void AddWish(List<KrMissionMetaData> offers, List<KrMissionMetaData> playable)
    {
        if (offers.Exists(static offer => CountMachinesToBuy(offer) > 0)) return;
        KrMissionMetaData? wish = FindWish(playable.FindAll(mission => !offers.Contains(mission)));
        if (wish is not null) ChooseSite(wish, wish.evoStages.Count > 0 ? wish.evoStages[0] : KrEVOStage.EVO1, offers);
        wish ??= FindWish(FindComing());
        if (wish is not null) offers.Add(wish);
    }

    /// <summary>The next one to be had; of these the one for which the fewest machines are missing, and then the best paid.</summary>
    private static KrMissionMetaData? FindWish(List<KrMissionMetaData> missions) =>
        (from mission in missions
            let missing = CountMachinesToBuy(mission)
            where missing is > 0 and < TOO_MANY_MISSING
            orderby Math.Max(Player.PlayerLevel, mission.neededPlayerLevel), missing, mission.totalProfit descending
            select mission).FirstOrDefault();

    private static List<KrMissionMetaData> FindComing() => Manager.allMissionMetaDatas.FindAll(static mission =>
        !mission.isHidden && mission.missionType == KrMissionType.Contract && !mission.WasPlayed
        && mission.neededPlayerLevel > Player.PlayerLevel && mission.neededPlayerLevel <= Player.PlayerLevel + LEVELS_AHEAD
        && (mission.evoStages.Count == 0 || mission.evoStages.Min() <= Player.PlayerUnlockedEVOStage));
}
