using Kr.MachineSystem;

namespace Kr.Mission;

// Something to look forward to: one of the offers pays well and asks for a machine that the company has still to buy, and the next job
// doesn't begin as the last ones did.
public static partial class KrMissionGenerator
{
    /// <summary>So many levels before the player may take it, such a mission is shown.</summary>
    private const int LevelsAhead = 2;

    /// <summary>So many jobs in a row begin differently, if there is a choice.</summary>
    private const int JobsRemembered = 2;

    /// <summary>With which work the latest jobs have begun.</summary>
    private static readonly List<KrMachineCategory> beginnings = [];

    /// <summary>The player would rather do something else first.</summary>
    internal static bool BeginsLikeTheLast(KrMissionMetaData mission) => beginnings.Contains(FirstWorkOf(mission));

    private static void NoteBeginning(string missionID)
    {
        if (KrMissionManager.GetMissionMetaData(missionID) is not { IsLesson: false } mission) return;
        beginnings.Add(FirstWorkOf(mission));
        if (beginnings.Count > JobsRemembered) beginnings.RemoveAt(0);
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
    /// <param name="contracts">Also those whose material he can't pay now.</param>
    private static void AddWish(List<KrMissionMetaData> offers, List<KrMissionMetaData> contracts, List<string> finished)
    {
        KrMissionMetaData? wish = FindWishes(contracts).FirstOrDefault() ?? FindWishes(FindComing(finished)).FirstOrDefault();
        if (wish is null || offers.Contains(wish)) return;
        if (contracts.Contains(wish)) ChooseSite(wish, wish.evoStages.Count > 0 ? wish.evoStages[0] : KrEVOStage.EVO1, offers);
        offers.Add(wish);
    }

    /// <summary>For which the company has been saving since it couldn't have it yet.</summary>
    private static KrMachine.MachineData? savedFor;

    /// <summary>
    /// Chooses the machine for which the company saves, and keeps to it until the company has that or something better. Null when there is
    /// nothing left to want.
    /// </summary>
    internal static KrMachine.MachineData? ChooseNextMachine()
    {
        if (!Manager) return null;
        List<KrMachine.MachineData> wanted = [.. FindWishes(Manager.missionMetaData.FindAll(static offer => !offer.IsLesson))
            .SelectMany(FindLacked)];
        if (savedFor is not { IsForSale: true } || !wanted.Contains(savedFor) && OwnMachines.FindGain(savedFor) is null)
            savedFor = wanted.Find(IsOutOfReach) ?? FindBetter();
        return savedFor;
    }

    /// <summary>The next that is better than what the company owns: of the lowest level, and rather one that has to be saved for.</summary>
    private static KrMachine.MachineData? FindBetter() => KrMachineManager.Instance.AllMachineData
        .Where(static machine => machine is { IsForSale: true, IsTowable: false } && OwnMachines.FindGain(machine) is not null)
        .OrderByDescending(IsOutOfReach).ThenBy(static machine => Math.Max(Player.PlayerLevel, machine.UnlockLevel)).ThenBy(HasMoneyFor)
        .ThenBy(static machine => machine.price).FirstOrDefault();

    private static bool IsOutOfReach(KrMachine.MachineData machine) => !machine.IsUnlocked || !HasMoneyFor(machine);

    private static bool HasMoneyFor(KrMachine.MachineData machine) =>
        KrEconomyManager.HasMoneyFor(KrEconomyManager.Instance.GetMachineOffer(machine.machineID));

    /// <summary>What the dealer has for it, the cheapest first.</summary>
    private static IEnumerable<KrMachine.MachineData> FindLacked(KrMissionMetaData mission) => KrMachineNeed.Of(mission)
        .Where(static need => need.Own is null).Select(static need => need.FindForSale()).OfType<KrMachine.MachineData>()
        .Distinct().OrderBy(static machine => machine.price);

    /// <summary>The next ones to be had; of these the one whose machines cost the least, and then the best paid.</summary>
    private static IEnumerable<KrMissionMetaData> FindWishes(List<KrMissionMetaData> missions) =>
        from mission in missions
        where CountMachinesToBuy(mission) is > 0 and < TooManyMissing
        orderby Math.Max(Player.PlayerLevel, mission.neededPlayerLevel), FindLacked(mission).Sum(static machine => machine.price),
            mission.totalProfit descending
        select mission;

    private static List<KrMissionMetaData> FindComing(List<string> finished) =>
        FindPlayable(finished, checkPlayedMissions: true, LevelsAhead).FindAll(static mission =>
            mission.missionType == KrMissionType.Contract && !mission.WasPlayed && mission.neededPlayerLevel > Player.PlayerLevel);
}
