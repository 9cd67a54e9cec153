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
    private const float LOWEST_HEIGHT_TOLD = 0.1f;

    /// <summary>It isn't the company's: the mission lends it.</summary>
    public bool IsLent { get; private init; }

    /// <summary>What is done on the site itself: a machine that stands there comes before the one that is driven elsewhere.</summary>
    private const KrMachineCategory GROUND_WORK = KrMachineCategory.Excavator | KrMachineCategory.Blade | KrMachineCategory.Ripping
        | KrMachineCategory.CompactingSoil | KrMachineCategory.CompactingAsphalt | KrMachineCategory.Paving | KrMachineCategory.Milling;

    /// <summary>For the whole mission; a lesson lends what it needs.</summary>
    public static List<KrMachineNeed> Of(KrMissionMetaData mission) => mission.missionType == KrMissionType.Tutorial
        ? [] : ChooseCranes(KrCraneArea.FindFor(mission.missionID), mission.RequiredMachineIDs.Select(Of)
            .Concat(mission.RequiredMachineFunctions.Select(job => Of(mission, job))).SelectMany(WithTractor))
            .ConvertAll(need => need.OrLentBy(mission));

    private KrMachineNeed OrLentBy(KrMissionMetaData mission) => Own is null && mission.FindLent(WouldDo) is { } lent
        ? this with { Own = lent, IsLent = true } : this;

    /// <summary>Where the machine is, or that the mission brings it.</summary>
    public string Place => Own is null ? "" : IsLent ? KrText.missions_lent.Translate() : PlaceOf(Own);

    /// <summary>
    /// The company's machines for what the running mission asks for now. Lists mark them, and hints name them. Who has to set up a tower
    /// crane first comes to its pad in another machine.
    /// </summary>
    /// <param name="job">None for all.</param>
    public static List<KrMachine.MachineData> OwnForNow(KrMachineCategory job = KrMachineCategory.None) =>
        [.. ForNow().Where(need => job == KrMachineCategory.None || need.Job == job)
            .Select(static need => need.Own).OfType<KrMachine.MachineData>().Select(FindWayToPad).Distinct()];

    /// <summary>The company's cranes that the running mission's pad waits for.</summary>
    public static List<KrMachine.MachineData> OwnForPad() =>
        [.. ForNow().Select(static need => need.Own).OfType<KrMachine.MachineData>().Distinct()];

    /// <summary>What the running mission asks for now, and none of the company's machines can do.</summary>
    public static List<KrMachineNeed> LackedNow() => [.. ForNow().Where(static need => need.Own is null)];

    /// <summary>What a task asks for, and who can do it there.</summary>
    public static KrMachineNeed Of(KrMissionCondition task, FunctionCategory job) => Of(job).FitTo(PadFor(task));

    /// <summary>A list of machines as the player needs them: those for the running mission, then the one that is driven.</summary>
    /// <param name="needed">Those for the running mission, in their order.</param>
    public static IEnumerable<KrMachine.MachineData> Sort(
        IEnumerable<KrMachine.MachineData> machines, List<KrMachine.MachineData> needed) => machines
        .OrderBy(machine => needed.Contains(machine) ? needed.IndexOf(machine) : needed.Count)
        .ThenByDescending(static machine => machine == KrMachineManager.CurrentMachineData);

    /// <summary>The truck or trailer for a task's goods, as the lists of machines mark it, and what has to pull a trailer.</summary>
    public static KrMachineNeed[] ForGoodsOf(KrMissionCondition task) => !task.Submission ? []
        : [.. Of(task.Submission).SkipWhile(static need => need.Job != KrMachineCategory.TransportGoods).Take(2)];

    private static List<KrMachineNeed> ForNow()
    {
        if (!KrMissionManager.IsMissionActive) return [];
        KrMission mission = KrMissionManager.CurrentMission!;
        int step = Math.Max(0, mission.CurrentSubmissionIndex);
        return step >= mission.submissions.Count ? [] : ChooseCranes(PadFor(mission, step), Of(mission.submissions[step]));
    }

    private static KrCraneArea? PadFor(KrMissionCondition task) =>
        task.Submission is var step && step ? PadFor(task.Mission, task.Mission.submissions.IndexOf(step)) : null;

    private static KrCraneArea? PadFor(KrMission mission, int step) =>
        mission.hasCraneArea && mission.craneArea.IsFor(step) ? mission.craneArea : null;

    private static List<KrMachineNeed> ChooseCranes(KrCraneArea? pad, IEnumerable<KrMachineNeed> needs) =>
        TakeTowerCrane(pad, ShareCranes([.. needs.Select(need => need.FitTo(pad))]));

    /// <summary>
    /// A tower crane is of use only on a site's pad, and only if it fits there. Where there is a pad, and the company has no crane for the
    /// job, the client asks for such a one.
    /// </summary>
    private KrMachineNeed FitTo(KrCraneArea? pad)
    {
        Func<KrMachine.MachineData, bool> canDo = WouldDo;
        bool CanDoHere(KrMachine.MachineData machine) => canDo(machine) && IsOfUse(machine, pad);
        bool FitsPad(KrMachine.MachineData machine) => canDo(machine) && pad!.Takes(machine);
        KrMachine.MachineData? own = Own is null || IsOfUse(Own, pad) ? Own : FindOwn(CanDoHere, static _ => false).FirstOrDefault();
        bool asksForTower = own is null && Job == KrMachineCategory.Hook && pad is not null
            && KrMachineManager.Instance.AllMachineData.Any(FitsPad);
        return this with { Own = own, WouldDo = asksForTower ? FitsPad : CanDoHere };
    }

    /// <summary>It can work at all where a task is.</summary>
    public static bool IsOfUse(KrMachine.MachineData machine, KrMissionCondition task) => IsOfUse(machine, PadFor(task));

    /// <param name="pad">That of the site, if it has one.</param>
    private static bool IsOfUse(KrMachine.MachineData machine, KrCraneArea? pad) =>
        machine.type != KrMachineType.Stationary || pad is not null && (pad.CurrentMachine == machine || pad.Takes(machine));

    /// <summary>A tower crane is set up from the site: the player gets there in the one that he drives, or else in the nearest.</summary>
    private static KrMachine.MachineData FindWayToPad(KrMachine.MachineData own)
    {
        if (own.type != KrMachineType.Stationary || StandsOnPad(own)) return own;
        KrMachineManager fleet = KrMachineManager.Instance;
        Vector3 site = KrMissionManager.CurrentMission!.Transform.Position;
        return fleet.ActiveMachineData.Where(static machine => machine is { type: KrMachineType.Vehicle, IsInstantiated: true })
            .OrderByDescending(static machine => machine == KrMachineManager.CurrentMachineData)
            .ThenBy(machine => KrUtil.Distance2d(machine.machineInstance!.GetPosition(), site)).FirstOrDefault() ?? own;
    }

    /// <summary>A large crane that has to come anyway lifts what is light as well, unless another stands ready on its pad.</summary>
    private static List<KrMachineNeed> ShareCranes(List<KrMachineNeed> needs)
    {
        KrMachine.MachineData[] cranes = [.. needs.Where(static need => need.Job == KrMachineCategory.Hook).Select(static need => need.Own)
            .OfType<KrMachine.MachineData>().Where(static crane => crane.type != KrMachineType.Stationary)
            .OrderByDescending(static crane => crane.GetRankForCategory(KrMachineCategory.Hook))];
        return needs.ConvertAll(need => need.Job != KrMachineCategory.Hook || need.Own is { } own && StandsOnPad(own) ? need
            : need with { Own = Array.Find(cranes, crane => need.WouldDo(crane)) ?? need.Own });
    }

    /// <summary>Where a site has a place for one, the client asks for a tower crane, and nobody has to bring another.</summary>
    private static List<KrMachineNeed> TakeTowerCrane(KrCraneArea? pad, List<KrMachineNeed> needs)
    {
        KrMachine.MachineData? tower = pad?.CurrentMachine ?? pad?.PossibleMachines
            .OrderByDescending(crane => needs.Count(need => need.Job == KrMachineCategory.Hook && need.WouldDo(crane)))
            .ThenBy(static crane => crane.GetRankForCategory(KrMachineCategory.Hook)).FirstOrDefault();
        return tower is null ? needs
            : needs.ConvertAll(need => need.Job == KrMachineCategory.Hook && need.WouldDo(tower) ? need with { Own = tower } : need);
    }

    /// <summary>What is left to do of a step. A crane that stands ready on its pad comes first.</summary>
    private static IEnumerable<KrMachineNeed> Of(KrSubmission step)
    {
        List<FunctionCategory> jobs = step.GetOpenJobs();
        bool IsTooWeak(KrMachine.MachineData machine) => machine.HasMachineCategory(KrMachineCategory.Hook)
            && jobs.Exists(job => job.category == KrMachineCategory.Hook && !machine.HasFunctionCategory(job));
        var tasks = new List<KrMissionCondition>();
        step.GetAllChildConditions(tasks);
        KrCargoObject.CargoData[] GoodsFor(FunctionCategory job) => FindGoods(tasks.OfType<KrConditionDeliverObjects>()
            .Where(task => task.rank == job.rank).SelectMany(static task => task.cargoIDs));
        // Who is sent to a truck with a small crane takes it for the crane that the step asks for.
        return step.metaData.RequiredMachineIDs.Select(Of)
            .Concat(jobs.Select(job => job.category == KrMachineCategory.TransportGoods
                ? Of(job, GoodsFor(job), IsTooWeak) : Of(job, tasks)))
            .SelectMany(WithTractor)
            .OrderByDescending(static need => need.Own is not null && StandsOnPad(need.Own));
    }

    /// <summary>Who reads a hint finds the machine that it names.</summary>
    private static KrMachineNeed Of(FunctionCategory job, List<KrMissionCondition> tasks)
    {
        KrMachineNeed usual = Of(job);
        foreach (KrMissionCondition task in tasks.Where(task => !task.IsOver && task.GetOpenJobs().Contains(job)))
            foreach (KrActionCoach coach in task.initActions.OfType<KrActionCoach>())
                if (coach.findMachine?.Invoke(task) is { } named) return usual with { Own = named };
        return usual;
    }

    private static KrMachineNeed Of(KrMissionMetaData mission, FunctionCategory job) => job.category != KrMachineCategory.TransportGoods
        ? Of(job)
        : Of(job, [.. FindGoods(mission.RequiredCargoObjects.Keys).Where(goods => goods.cargoRank == job.rank)], static _ => false);

    private static KrCargoObject.CargoData[] FindGoods(IEnumerable<string> kinds) =>
        [.. kinds.Distinct().Select(static kind => KrCargoManager.Instance.GetCargoData(kind)).OfType<KrCargoObject.CargoData>()];

    /// <summary>A truck whose bed is long enough, rather than one on which other things stand.</summary>
    private static KrMachineNeed Of(FunctionCategory job, KrCargoObject.CargoData[] goods, Func<KrMachine.MachineData, bool> isSecondChoice)
    {
        KrMachineNeed any = Of(job, machine => IsFullOfOthers(machine, goods) || isSecondChoice(machine));
        if (any.Own is null || CanHold(any.Own, goods)) return any;
        return any with { Own = FindOwn(machine => machine.HasFunctionCategory(job) && CanHold(machine, goods), static _ => false)
            .FirstOrDefault() ?? any.Own };
    }

    /// <summary>Each piece finds room on its bed while that is empty.</summary>
    public static bool CanHold(KrMachine.MachineData truck, KrCargoObject.CargoData[] goods) => Array.TrueForAll(goods, piece =>
        piece.dimensions.x <= truck.goodsBed.x && piece.dimensions.y <= truck.goodsBed.y && piece.dimensions.z <= truck.goodsBed.z);

    /// <summary>Nothing that is wanted stands on it, or finds room there.</summary>
    public static bool IsFullOfOthers(KrMachine.MachineData truck, KrCargoObject.CargoData[] wanted) =>
        truck.machineInstance is { } machine && machine && machine.CargoArea is var bed && bed && wanted.Length > 0
        && !Array.Exists(wanted, goods => bed.CountRoomFor(goods.dimensions) > 0
            || bed.cargoObjects.Exists(piece => piece && piece!.cargoID == goods.id));

    /// <summary>A trailer needs somebody to pull it.</summary>
    private static KrMachineNeed[] WithTractor(KrMachineNeed need) => need.Own is { type: KrMachineType.Trailer }
        ? [need, Of(new FunctionCategory(KrMachineCategory.Coupling, KrMachineCategoryRank.Rank1, 0))]
        : [need];

    /// <summary>The dealer's cheapest machine for it, rather one that the company may buy already. Null when he has none.</summary>
    public KrMachine.MachineData? FindForSale() => KrMachineManager.Instance.AllMachineData
        .Where(machine => machine.IsForSale && WouldDo(machine))
        .OrderBy(static machine => !machine.IsUnlocked).ThenBy(machine => IsMakeshift(machine, Job))
        .ThenBy(static machine => machine.price).FirstOrDefault();

    /// <summary>Which machine a player who has none for it looks for at the dealer's. His list opens on it.</summary>
    public string NameForSale => FindForSale() is { } offer ? KrTextManager.GetTranslation(offer.machineID) : Name;

    /// <summary>Of the company's machines that can do it: one that is out already, and no larger than it has to be.</summary>
    /// <param name="isSecondChoice">Others are taken that are as near.</param>
    internal static KrMachine.MachineData? FindOwn(FunctionCategory job, Func<KrMachine.MachineData, bool> isSecondChoice) =>
        FindOwn(machine => machine.HasFunctionCategory(job), machine => IsMakeshift(machine, job.category))
            .ThenBy(isSecondChoice).ThenByDescending(machine => (job.category & GROUND_WORK) != 0 && StandsOnSite(machine))
            .ThenByDescending(static machine => machine == KrMachineManager.CurrentMachineData)
            .ThenBy(machine => machine.GetRankForCategory(job.category)).ThenBy(static machine => machine.price).FirstOrDefault();

    /// <summary>Where one of the company's machines is, in a few words.</summary>
    public static string PlaceOf(KrMachine.MachineData machine)
    {
        if (machine.machineExistence == KrMachineExistence.Stored) return KrText.fleet_inHall.Translate();
        if (machine == KrMachineManager.CurrentMachineData) return KrText.fleet_driven.Translate();
        string? place = machine.locationUIDs.Find(KrTextManager.HasTranslation);
        return place is null ? KrText.fleet_atWork.Translate() : KrTextManager.GetTranslation(place);
    }

    private static KrMachineNeed Of(KrMachine.MachineID model)
    {
        bool IsModel(KrMachine.MachineData machine) => machine.machineID == model;
        return new(KrTextManager.GetTranslation(model), KrMachineCategory.None, FindOwn(IsModel, static _ => false).FirstOrDefault(),
            IsModel);
    }

    private static KrMachineNeed Of(FunctionCategory job) => Of(job, static _ => false);

    private static KrMachineNeed Of(FunctionCategory job, Func<KrMachine.MachineData, bool> isSecondChoice)
    {
        string name = job.GetCategoryLocaKey().Translate();
        if (job.rank > KrMachineCategoryRank.Rank1) name += $" ({KrTextManager.GetTranslation(job.rank)})";
        if (job.workingHeight > LOWEST_HEIGHT_TOLD) name += $", {KrText.map_Metres.Translate(MathF.Ceiling(job.workingHeight))}";
        return new(name, job.category, FindOwn(job, isSecondChoice), machine => machine.HasFunctionCategory(job));
    }

    /// <summary>The running mission's tower crane.</summary>
    private static bool StandsOnPad(KrMachine.MachineData machine) => KrMissionManager.CurrentMission is { } mission && mission
        && mission.hasCraneArea && mission.craneArea.CurrentMachine == machine;

    /// <summary>It is where the running mission has its work.</summary>
    private static bool StandsOnSite(KrMachine.MachineData machine) => KrMissionManager.IsMissionActive
        && KrMissionManager.CurrentMission!.location is { } site && machine.IsOnLocation(site.uid);

    /// <summary>It can do the job, but only with more than itself.</summary>
    private static bool IsMakeshift(KrMachine.MachineData machine, KrMachineCategory job) =>
        machine.type == KrMachineType.Trailer || job == KrMachineCategory.PourConcrete && machine.PoursFromBucket;

    /// <summary>A machine that stays where it is set up is the last choice, unless that is where it is needed.</summary>
    private static IOrderedEnumerable<KrMachine.MachineData> FindOwn(
        Func<KrMachine.MachineData, bool> wouldDo, Func<KrMachine.MachineData, bool> isLastChoice) =>
        KrMachineManager.Instance.AllMachineData
            .Where(machine => machine.IsInCompany && wouldDo(machine))
            .OrderBy(isLastChoice)
            .ThenBy(static machine => machine.type == KrMachineType.Stationary && !StandsOnPad(machine))
            .ThenByDescending(StandsOnPad)
            .ThenBy(static machine => machine.machineExistence == KrMachineExistence.Stored);
}
