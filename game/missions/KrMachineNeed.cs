using Kr.Localization;
using Kr.MachineSystem;
using Kr.UI;
using FunctionCategory = Kr.MachineSystem.KrMachine.MachineData.FunctionCategory;

namespace Kr.Mission;

/// <summary>A machine that a job asks for, and the one of the company's that does it with the least trouble.</summary>
/// <param name="Name">The model, or what the machine has to do and how strong it must be.</param>
/// <param name="Job">What the machine is for; None where a certain model is asked for.</param>
/// <param name="Own">Null when the company has none.</param>
/// <param name="WouldDo">Tells whether a machine can do the job, whoever has it.</param>
public sealed record KrMachineNeed(
    string Name, KrMachineCategory Job, KrMachine.MachineData? Own, Func<KrMachine.MachineData, bool> WouldDo)
{
    private const float LowestHeightTold = 0.1f;

    /// <summary>It isn't the company's: the mission lends it.</summary>
    public bool IsLent { get; private init; }

    /// <summary>Where the machine is, or that the mission brings it.</summary>
    public string Place => Own is null ? "" : IsLent ? KrText.missions_lent.Translate() : PlaceOf(Own);

    /// <summary>Which machine a player who has none for it looks for at the dealer's. His list opens on it.</summary>
    public string NameForSale => FindForSale() is { } offer ? KrTextManager.GetTranslation(offer.machineID) : Name;

    /// <summary>
    /// The dealer's cheapest machine for it, rather one that the company may buy already. One that is rented can be bought, too. Null when
    /// he has none.
    /// </summary>
    public KrMachine.MachineData? FindForSale() => KrMachineManager.Instance.AllMachineData
        .Where(machine => machine.IsToBuy && WouldDo(machine))
        .OrderBy(static machine => !machine.IsUnlocked).ThenBy(machine => OwnMachines.IsMakeshift(machine, Job))
        .ThenBy(static machine => machine.price).FirstOrDefault();

    /// <summary>The company will always have a machine for it: rented ones go back.</summary>
    public bool IsMetForGood => IsLent
        || KrMachineManager.Instance.AllMachineData.Any(machine => machine.IsOwnedByPlayer && WouldDo(machine));

    // What missions, steps and tasks ask for.

    /// <summary>For the whole mission; a lesson lends what it needs.</summary>
    public static List<KrMachineNeed> Of(KrMissionMetaData mission)
    {
        if (mission.missionType == KrMissionType.Tutorial) return [];
        IEnumerable<KrMachineNeed> needs = mission.RequiredMachineIDs.Select(ForModel)
            .Concat(mission.RequiredMachineFunctions.Select(job => ForJobOf(mission, job))).SelectMany(WithTractor);
        return NeededCranes.Choose(KrCraneArea.FindFor(mission.missionID), needs).ConvertAll(need => need.OrLentBy(mission));
    }

    /// <summary>What a task asks for, and who can do it there.</summary>
    public static KrMachineNeed Of(KrMissionCondition task, FunctionCategory job) =>
        NeededCranes.FitTo(NeededCranes.PadFor(task), ForJob(job));

    /// <summary>The truck or trailer for a task's goods, as the lists of machines mark it, and what has to pull a trailer.</summary>
    public static KrMachineNeed[] ForGoodsOf(KrMissionCondition task) => !task.Submission ? []
        : [.. LeftOf(task.Submission).SkipWhile(static need => need.Job != KrMachineCategory.TransportGoods).Take(2)];

    /// <summary>
    /// The company's machines for what the running mission asks for now. Lists mark them, and hints name them. Whoever has to set up a
    /// tower crane first comes to its pad in another machine.
    /// </summary>
    /// <param name="job">None for all.</param>
    public static List<KrMachine.MachineData> OwnForNow(KrMachineCategory job = KrMachineCategory.None) =>
        [.. ForNow().Where(need => job == KrMachineCategory.None || need.Job == job)
            .Select(static need => need.Own).OfType<KrMachine.MachineData>().Select(NeededCranes.FindWayToPad).Distinct()];

    /// <summary>The company's cranes that the running mission's pad waits for.</summary>
    public static List<KrMachine.MachineData> OwnForPad() =>
        [.. ForNow().Select(static need => need.Own).OfType<KrMachine.MachineData>().Distinct()];

    /// <summary>What the running mission asks for now, and none of the company's machines can do.</summary>
    public static List<KrMachineNeed> LackedNow() => [.. ForNow().Where(static need => need.Own is null)];

    /// <summary>What fetches the goods comes first, until they are there.</summary>
    private static List<KrMachineNeed> ForNow()
    {
        if (!KrMissionManager.IsMissionActive) return [];
        KrMission mission = KrMissionManager.CurrentMission!;
        int step = Math.Max(0, mission.CurrentSubmissionIndex);
        if (step >= mission.submissions.Count) return [];
        List<KrMachineNeed> needs = NeededCranes.Choose(NeededCranes.PadFor(mission, step), LeftOf(mission.submissions[step]));
        return !HasGoodsToFetch(mission.submissions[step]) ? needs
            : [.. needs.OrderByDescending(static need => need.Job is KrMachineCategory.TransportGoods or KrMachineCategory.Coupling)];
    }

    /// <summary>What is left to do of a step. A crane that stands ready on its pad comes first.</summary>
    private static IEnumerable<KrMachineNeed> LeftOf(KrSubmission step)
    {
        List<FunctionCategory> jobs = step.GetOpenJobs();
        bool IsTooWeak(KrMachine.MachineData machine) => machine.HasMachineCategory(KrMachineCategory.Hook)
            && jobs.Exists(job => job.category == KrMachineCategory.Hook && !machine.HasFunctionCategory(job));
        var tasks = new List<KrMissionCondition>();
        step.GetAllChildConditions(tasks);
        KrCargoObject.CargoData[] GoodsFor(FunctionCategory job) => FindGoods(tasks.OfType<KrConditionDeliverObjects>()
            .Where(task => task.rank == job.rank).SelectMany(static task => task.cargoIDs));
        // Whoever is sent to a truck with a small crane takes it for the crane that the step asks for.
        return step.metaData.RequiredMachineIDs.Select(ForModel)
            .Concat(jobs.Select(job => job.category == KrMachineCategory.TransportGoods
                ? ForGoods(job, GoodsFor(job), IsTooWeak) : AsHintsName(job, tasks)))
            .SelectMany(WithTractor)
            .OrderByDescending(static need => need.Own is not null && NeededCranes.StandsOnPad(need.Own));
    }

    /// <summary>Some of what the player buys for a step is nowhere in the world yet.</summary>
    private static bool HasGoodsToFetch(KrSubmission step) => WantedCargo.In(step)
        .Any(static cargo => cargo.Value > KrCargoManager.Instance.GetCargosById(cargo.Key, excludeMissionObjects: true).Count);

    // The need for one machine.

    private static KrMachineNeed ForModel(KrMachine.MachineID model)
    {
        bool IsModel(KrMachine.MachineData machine) => machine.machineID == model;
        return new(KrTextManager.GetTranslation(model), KrMachineCategory.None, OwnMachines.Find(IsModel), IsModel);
    }

    private static KrMachineNeed ForJob(FunctionCategory job) => ForJob(job, isSecondChoice: static _ => false);

    private static KrMachineNeed ForJob(FunctionCategory job, Func<KrMachine.MachineData, bool> isSecondChoice)
    {
        string name = job.GetCategoryLocaKey().Translate();
        if (job.rank > KrMachineCategoryRank.Rank1) name += $" ({KrTextManager.GetTranslation(job.rank)})";
        if (job.workingHeight > LowestHeightTold) name += $", {KrText.map_Metres.Translate(MathF.Ceiling(job.workingHeight))}";
        return new(name, job.category, OwnMachines.Find(job, isSecondChoice), machine => machine.HasFunctionCategory(job));
    }

    private static KrMachineNeed ForJobOf(KrMissionMetaData mission, FunctionCategory job)
    {
        if (job.category != KrMachineCategory.TransportGoods) return ForJob(job);
        IEnumerable<KrCargoObject.CargoData> goods = FindGoods(mission.RequiredCargoObjects.Keys);
        return ForGoods(job, [.. goods.Where(piece => piece.cargoRank == job.rank)], isSecondChoice: static _ => false);
    }

    /// <summary>Whoever reads a hint finds the machine that it names.</summary>
    private static KrMachineNeed AsHintsName(FunctionCategory job, List<KrMissionCondition> tasks)
    {
        KrMachineNeed usual = ForJob(job);
        foreach (KrMissionCondition task in tasks.Where(task => !task.IsOver && task.GetOpenJobs().Contains(job)))
            foreach (KrActionCoach coach in task.initActions.OfType<KrActionCoach>())
                if (coach.findMachine?.Invoke(task) is { } named) return usual with { Own = named };
        return usual;
    }

    /// <summary>A truck whose bed is long enough, rather than one on which other things stand.</summary>
    private static KrMachineNeed ForGoods(
        FunctionCategory job, KrCargoObject.CargoData[] goods, Func<KrMachine.MachineData, bool> isSecondChoice)
    {
        KrMachineNeed any = ForJob(job, machine => IsFullOfOthers(machine, goods) || isSecondChoice(machine));
        if (any.Own is null || CanHold(any.Own, goods)) return any;
        return any with { Own = OwnMachines.Find(machine => machine.HasFunctionCategory(job) && CanHold(machine, goods)) ?? any.Own };
    }

    private static KrCargoObject.CargoData[] FindGoods(IEnumerable<string> kinds) =>
        [.. kinds.Distinct().Select(static kind => KrCargoManager.Instance.GetCargoData(kind)).OfType<KrCargoObject.CargoData>()];

    /// <summary>A trailer needs somebody to pull it.</summary>
    private static KrMachineNeed[] WithTractor(KrMachineNeed need) => need.Own is { type: KrMachineType.Trailer }
        ? [need, ForJob(new FunctionCategory(KrMachineCategory.Coupling, KrMachineCategoryRank.Rank1, 0))]
        : [need];

    private KrMachineNeed OrLentBy(KrMissionMetaData mission) => Own is null && mission.FindLent(WouldDo) is { } lent
        ? this with { Own = lent, IsLent = true } : this;

    // What lists and hints ask about a machine.

    /// <summary>A list of machines as the player needs them: those for the running mission, then the one that is driven.</summary>
    /// <param name="needed">Those for the running mission, in their order.</param>
    public static IEnumerable<KrMachine.MachineData> Sort(
        IEnumerable<KrMachine.MachineData> machines, List<KrMachine.MachineData> needed) => machines
        .OrderBy(machine => needed.Contains(machine) ? needed.IndexOf(machine) : needed.Count)
        .ThenByDescending(static machine => machine == KrMachineManager.CurrentMachineData);

    /// <summary>It can work at all where a task is.</summary>
    public static bool IsOfUse(KrMachine.MachineData machine, KrMissionCondition task) =>
        NeededCranes.IsOfUse(machine, NeededCranes.PadFor(task));

    /// <summary>Each piece finds room on its bed while that is empty.</summary>
    public static bool CanHold(KrMachine.MachineData truck, KrCargoObject.CargoData[] goods) => Array.TrueForAll(goods, piece =>
        piece.dimensions.x <= truck.goodsBed.x && piece.dimensions.y <= truck.goodsBed.y && piece.dimensions.z <= truck.goodsBed.z);

    /// <summary>Nothing that is wanted stands on it, or finds room there.</summary>
    public static bool IsFullOfOthers(KrMachine.MachineData truck, KrCargoObject.CargoData[] wanted) =>
        truck.machineInstance is { } machine && machine && machine.CargoArea is var bed && bed && wanted.Length > 0
        && !Array.Exists(wanted, goods => bed.CountRoomFor(goods.dimensions) > 0
            || bed.cargoObjects.Exists(piece => piece && piece!.cargoID == goods.id));

    /// <summary>Where one of the company's machines is, in a few words.</summary>
    public static string PlaceOf(KrMachine.MachineData machine)
    {
        if (machine.machineExistence == KrMachineExistence.Stored) return KrText.fleet_inHall.Translate();
        if (machine == KrMachineManager.CurrentMachineData) return KrText.fleet_driven.Translate();
        string? place = machine.locationUIDs.Find(KrTextManager.HasTranslation);
        return place is null ? KrText.fleet_atWork.Translate() : KrTextManager.GetTranslation(place);
    }
}
