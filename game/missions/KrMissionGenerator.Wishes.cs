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

    /// <summary>Adds it unless it was drawn. It stays the same until the company has its machine: the player is saving for that.</summary>
    private static void AddWish(List<KrMissionMetaData> offers, List<KrMissionMetaData> playable, List<string> finished)
    {
        KrMissionMetaData? wish = FindWish(playable) ?? FindWish(FindComing(finished));
        if (wish is null || offers.Contains(wish)) return;
        if (playable.Contains(wish)) ChooseSite(wish, wish.evoStages.Count > 0 ? wish.evoStages[0] : KrEVOStage.EVO1, offers);
        offers.Add(wish);
    }

    /// <summary>The machine for which the company is saving: the cheapest that the offer lacks. Null when all can be done.</summary>
    internal static KrMachine.MachineData? FindNextMachine()
    {
        if (!Manager || FindWish(Manager.missionMetaData.FindAll(static offer => !offer.IsLesson)) is not { } wish) return null;
        return KrMachineNeed.Of(wish).Where(static need => need.Own is null).Select(static need => need.FindForSale())
            .OfType<KrMachine.MachineData>().MinBy(static machine => machine.price);
    }

    /// <summary>The next one to be had; of these the one for which the fewest machines are missing, and then the best paid.</summary>
    private static KrMissionMetaData? FindWish(List<KrMissionMetaData> missions) =>
        (from mission in missions
            let missing = CountMachinesToBuy(mission)
            where missing is > 0 and < TOO_MANY_MISSING
            orderby Math.Max(Player.PlayerLevel, mission.neededPlayerLevel), missing, mission.totalProfit descending
            select mission).FirstOrDefault();

    private static List<KrMissionMetaData> FindComing(List<string> finished) =>
        FindPlayable(finished, checkPlayedMissions: true, LEVELS_AHEAD).FindAll(static mission =>
            mission.missionType == KrMissionType.Contract && !mission.WasPlayed && mission.neededPlayerLevel > Player.PlayerLevel);
}
