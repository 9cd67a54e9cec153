using Kr.MachineSystem;
using Kr.UI;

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

    /// <summary>What the company saves for.</summary>
    /// <param name="Job">The machine opens it. Null when the machine is only better than the company's own.</param>
    internal sealed record Goal(KrMachine.MachineData Machine, KrMissionMetaData? Job);

    private static Goal? goal;

    /// <summary>
    /// Chooses a machine that opens a job, rather one that the company can't pay yet, and keeps to it until the company has that or
    /// something better. Without such a job it is one that only does more. Null when there is nothing left to want.
    /// </summary>
    internal static Goal? ChooseGoal()
    {
        if (!Manager) return null;
        List<Goal> ways = [.. FindWays(Manager.missionMetaData), .. FindWays(FindComing(Player.GetFinishedMissions()))];
        return goal = ways.Find(static way => way.Machine == goal?.Machine) ?? ways.Find(static way => !HasMoneyFor(way.Machine))
            ?? ways.FirstOrDefault() ?? KeepWithoutJob() ?? FindBetter();
    }

    private static Goal? KeepWithoutJob() =>
        goal is { Machine.IsToBuy: true } && OwnMachines.FindGain(goal.Machine) is not null ? goal with { Job = null } : null;

    /// <summary>
    /// Jobs that the company can't do yet, each with the machine for which it has to save the most. Those for which only one machine is
    /// missing come first, and of these the one that earns the price of its machine the soonest.
    /// </summary>
    private static List<Goal> FindWays(List<KrMissionMetaData> missions) =>
    [
        .. from mission in missions
        where !mission.IsLesson
        let lacked = FindLacked(mission).ToArray()
        where lacked.Length is > 0 and < TooManyMissing
        let machine = lacked[^1]
        orderby lacked.Length, MissionFacts.LeftOf(mission) / (float)Math.Max(1, machine.price) descending
        select new Goal(machine, mission),
    ];

    /// <summary>The next that is better than what the company owns: of the lowest level.</summary>
    private static Goal? FindBetter() => KrMachineManager.Instance.AllMachineData
        .Where(static machine => machine is { IsToBuy: true, IsTowable: false } && !HasMoneyFor(machine)
            && OwnMachines.FindGain(machine) is not null)
        .OrderBy(static machine => Math.Max(Player.PlayerLevel, machine.UnlockLevel)).ThenBy(static machine => machine.price)
        .Select(static machine => new Goal(machine, null)).FirstOrDefault();

    private static bool HasMoneyFor(KrMachine.MachineData machine) =>
        KrEconomyManager.HasMoneyFor(KrEconomyManager.Instance.GetMachineOffer(machine.machineID));

    /// <summary>What the dealer has for it, the cheapest first.</summary>
    private static IEnumerable<KrMachine.MachineData> FindLacked(KrMissionMetaData mission) => KrMachineNeed.Of(mission)
        .Where(static need => !need.IsMetForGood).Select(static need => need.FindForSale()).OfType<KrMachine.MachineData>()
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
