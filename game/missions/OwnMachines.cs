using Kr.MachineSystem;
using FunctionCategory = Kr.MachineSystem.KrMachine.MachineData.FunctionCategory;

namespace Kr.Mission;

/// <summary>Finds the company's machine that does something with the least trouble.</summary>
internal static class OwnMachines
{
    /// <summary>What is done on the site itself: a machine that stands there comes before the one that is driven elsewhere.</summary>
    private const KrMachineCategory GroundWork = KrMachineCategory.Excavator | KrMachineCategory.Blade | KrMachineCategory.Ripping
        | KrMachineCategory.CompactingSoil | KrMachineCategory.CompactingAsphalt | KrMachineCategory.Paving | KrMachineCategory.Milling;

    /// <summary>So many times as heavy, a machine does noticeably more.</summary>
    private const float Heavier = 1.15f;

    /// <summary>One that is out already, and no larger than it has to be. Null when none can do the job.</summary>
    /// <param name="isSecondChoice">Others are taken that are as near.</param>
    public static KrMachine.MachineData? Find(FunctionCategory job, Func<KrMachine.MachineData, bool> isSecondChoice) =>
        Sort(machine => machine.HasFunctionCategory(job), machine => IsMakeshift(machine, job.category))
            .ThenBy(isSecondChoice).ThenByDescending(machine => (job.category & GroundWork) != 0 && StandsOnSite(machine))
            .ThenByDescending(static machine => machine == KrMachineManager.CurrentMachineData)
            .ThenBy(machine => machine.GetRankForCategory(job.category)).ThenBy(static machine => machine.price).FirstOrDefault();

    public static KrMachine.MachineData? Find(Func<KrMachine.MachineData, bool> wouldDo) =>
        Sort(wouldDo, isLastChoice: static _ => false).FirstOrDefault();

    /// <summary>
    /// The first thing that a machine does better than all that the company owns: none of them can do it, or they are lighter and do less
    /// at a time. Null when the company has no use for it.
    /// </summary>
    public static FunctionCategory? FindGain(KrMachine.MachineData machine)
    {
        foreach (FunctionCategory job in machine.functionCategories)
            if (job.category != KrMachineCategory.None && !OwnedFor(job.category).Any(own => own.HasFunctionCategory(job)
                && (own.GetRankForCategory(job.category) > job.rank || own.tonnes * Heavier >= machine.tonnes))) return job;
        return null;
    }

    /// <summary>Rented machines go back.</summary>
    public static IEnumerable<KrMachine.MachineData> OwnedFor(KrMachineCategory work) => KrMachineManager.Instance.AllMachineData
        .Where(machine => machine.IsOwnedByPlayer && machine.HasMachineCategory(work));

    /// <summary>It can do the job, but only with more than itself.</summary>
    public static bool IsMakeshift(KrMachine.MachineData machine, KrMachineCategory job) =>
        machine.type == KrMachineType.Trailer || job == KrMachineCategory.PourConcrete && machine.PoursFromBucket;

    /// <summary>A machine that stays where it is set up is the last choice, unless that is where it is needed.</summary>
    private static IOrderedEnumerable<KrMachine.MachineData> Sort(
        Func<KrMachine.MachineData, bool> wouldDo, Func<KrMachine.MachineData, bool> isLastChoice) =>
        KrMachineManager.Instance.AllMachineData
            .Where(machine => machine.IsInCompany && wouldDo(machine))
            .OrderBy(isLastChoice)
            .ThenBy(static machine => machine.type == KrMachineType.Stationary && !NeededCranes.StandsOnPad(machine))
            .ThenByDescending(NeededCranes.StandsOnPad)
            .ThenBy(static machine => machine.machineExistence == KrMachineExistence.Stored);

    /// <summary>It is where the running mission has its work.</summary>
    private static bool StandsOnSite(KrMachine.MachineData machine) => KrMissionManager.IsMissionActive
        && KrMissionManager.CurrentMission!.location is { } site && machine.IsOnLocation(site.uid);
}
