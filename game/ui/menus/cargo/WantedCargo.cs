using Kr.Mission;
using static Kr.KrCargoManager;

namespace Kr.UI;

/// <summary>Cargo that a task of the running mission still needs, and the purchase that brings it there at once.</summary>
internal static class WantedCargo
{
    private static KrCargoManager Cargo => KrCargoManager.Instance;

    /// <summary>The first task for which the player has to buy cargo of this kind.</summary>
    public static KrConditionDeliverObjects? FindTask(string cargoID)
    {
        KrSubmission? step = KrMissionManager.IsMissionActive ? KrMissionManager.CurrentMission!.ActiveSubmission : null;
        if (!step) return null;
        return step.ActiveConditions.OfType<KrConditionDeliverObjects>()
            .FirstOrDefault(task => task.RequiresCargoObjects && task.NeedCargo(cargoID) > 0);
    }

    /// <summary>How many pieces of this kind the running mission still takes from the player, now and in the steps to come.</summary>
    public static int Count(string cargoID)
    {
        if (!KrMissionManager.IsMissionActive) return 0;
        return OpenTasks().Where(static task => task.RequiresCargoObjects)
            .Sum(task => task.GetRequiredCargoObjects().GetValueOrDefault(cargoID));
    }

    /// <summary>How many pieces of which cargo a step still takes from the player.</summary>
    public static Dictionary<string, int> In(KrSubmission step)
    {
        var tasks = new List<KrMissionCondition>();
        step.GetAllChildConditions(tasks);
        return KrMissionCargo.Sum(tasks.Where(static task => IsOpen(task) && task.RequiresCargoObjects)
            .Select(static task => task.GetRequiredCargoObjects()));
    }

    /// <summary>Loose material that the running mission still wants from the player.</summary>
    public static IEnumerable<KrMissionBulk> Bulk() => OpenTasks().Where(static task => task.bulk is not null)
        .Select(static task => task.bulk! with { Volume = task.bulk.Volume * (1 - task.Progress) });

    /// <summary>Of the running mission, in this step and in those to come.</summary>
    private static IEnumerable<KrMissionCondition> OpenTasks()
    {
        KrMission mission = KrMissionManager.CurrentMission!;
        var tasks = new List<KrMissionCondition>();
        foreach (KrSubmission step in mission.submissions.Skip(Math.Max(0, mission.CurrentSubmissionIndex)))
            step.GetAllChildConditions(tasks);
        return tasks.Where(IsOpen);
    }

    private static bool IsOpen(KrMissionCondition task) =>
        task.State is KrMissionConditionState.Inactive or KrMissionConditionState.Active;

    /// <summary>Those of them that don't stand in the world yet, at the site or on the way to it.</summary>
    public static int CountToBring(string cargoID)
    {
        int wanted = Count(cargoID);
        return wanted == 0 ? 0 : Math.Max(0, wanted - Cargo.GetCargosById(cargoID, excludeMissionObjects: true).Count);
    }

    /// <summary>Those of them that the company doesn't have in its warehouse either.</summary>
    public static int CountToBuy(string cargoID) => Math.Max(0, CountToBring(cargoID) - Cargo.GetStoredCargoAmount(cargoID));

    /// <summary>How many of those that a task still needs the company has nowhere: in no warehouse, and on no truck.</summary>
    public static int CountToBuy(KrConditionDeliverObjects task, string cargoID) =>
        Math.Max(0, task.NeedCargo(cargoID) - KrMissionCargo.CountOwned(cargoID));

    /// <summary>Pieces with a place of their own are set down there; all others find room on the location.</summary>
    public static BuyCargoOption OptionFor(KrConditionDeliverObjects task) =>
        task.Location is null ? BuyCargoOption.ToWorldPositionNoJumppoints : BuyCargoOption.ToLocation;

    /// <summary>Gives how many pieces found room; only these are paid.</summary>
    public static int Buy(KrCargoObject.CargoData cargo, int count, KrConditionDeliverObjects task) => task.Location is { } place
        ? Cargo.BuyCargos(cargo.id, count, BuyCargoOption.ToLocation, place.uid).bought : BuyForSlots(cargo, count, task);

    /// <summary>The pieces stand in their slots at once, however far away the player is.</summary>
    private static int BuyForSlots(KrCargoObject.CargoData cargo, int count, KrConditionDeliverObjects task)
    {
        int bought = 0;
        foreach (KrConditionDeliverObjectsTrigger slot in task.triggers.ToArray())
        {
            if (bought == count) break;
            if (slot.CargoID != cargo.id) continue;
            slot.ClearTrigger(removeFromCondition: true, fulfill: true, buyCargo: false);
            bought++;
        }
        if (bought == 0) return 0;
        task.NoteCrew(bought, KrMoney.Round(KrEconomyManager.Instance.GetTotalCargoPrice(cargo.id, bought)));
        Cargo.ChargePlayer(cargo, bought, BuyCargoOption.ToWorldPositionNoJumppoints, toGo: false);
        return bought;
    }
}
