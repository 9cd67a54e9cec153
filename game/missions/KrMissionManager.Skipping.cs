/*
 * Brings a running mission to a chosen step, condition or action. SkipToID is a coroutine, so
 * nothing happens until it is run; it finds the id in currentMission, has LoadRequiredMachines
 * supply the step's machines, then settles the conditions around the target. Off the test track
 * LoadRequiredMachines returns at once, and the skipping goes on without it.
 */
using System.Collections;
using Kr.MachineSystem;
using FunctionCategory = Kr.MachineSystem.KrMachine.MachineData.FunctionCategory;

namespace Kr.Mission;

// For the makers of the game: jumps to any place of a running mission.
public partial class KrMissionManager
{
    private const string Lender = "VehicleTraderEVO1";

    /// <summary>Settles all that comes before a condition, an action or the beginning of a step.</summary>
    [Unused]
    public IEnumerator SkipToID(KrMission mission, string id)
    {
        KrMissionStructureObject? target = currentMission ? currentMission.GetStructureObjectByID(id, searchActions: true) : null;
        if (!target) yield break;
        if (!target.IsSubmission && target.Submission != mission.ActiveSubmission) yield return null;
        LoadRequiredMachines(target.Submission, mission.Transform);
        if (target.IsSubmission) yield break;
        KrMissionCondition? condition = target as KrMissionCondition;
        if (!condition) condition = target.ParentCondition;
        // The walk goes from the inside out, the stack turns it round: for a target in C, with C
        // in B and B in A, A is skipped first, then B. C itself stays open.
        var before = new Stack<KrMissionCondition>();
        for (KrMissionCondition? above = condition ? condition.ParentCondition : null; above; above = above.ParentCondition)
            before.Push(above);
        while (before.TryPop(out KrMissionCondition? next)) next.SkipCondition(null);
    }

    /// <summary>On the proving ground: brings a machine for each job of a step, and puts the player into the first.</summary>
    public static void LoadRequiredMachines(KrSubmission submission, Transform transform)
    {
        if (!KrAdministration.IsOnTestTrack) return;
        KrMachineManager machines = KrMachineManager.Instance;
        foreach (KrMachine.MachineData active in machines.ActiveMachineDataCopy)
            if (active.IsInstantiated && active.machineInstance) active.machineInstance.ResetObject();
        KrMachine? first = null;
        foreach (FunctionCategory job in submission.metaData.RequiredMachineFunctions)
        {
            // CanDo must stand first, since IsToBeHad may borrow a machine: so none is requested
            // that can't do the job, and the search ends at the first success.
            KrMachine.MachineData? found = machines.AllMachineData.FirstOrDefault(machine => CanDo(machine, job) && IsToBeHad(machine));
            if (found is null || !found.machineInstance)
            {
                Log.Info($"[MissionManager]: No Machine found for category: {job.category} and Rank {job.rank}");
                continue;
            }
            found.machineInstance.SetToNextGlobalJumpPoint(transform.Position, SetObjectParams.ResetStore);
            // Later jobs don't replace it, so the order of RequiredMachineFunctions decides where
            // the player sits.
            if (!first) first = found.machineInstance;
        }
        if (first) machines.SwitchMachine(first, skipExitCheck: true, skipLoadingscreen: false, null);
    }

    private static bool CanDo(KrMachine.MachineData machine, FunctionCategory job) =>
        machine.manufacturer != KrMachine.ManufacturerID.Dunmar && machine.HasMachineCategory(job.category, job.rank);

    /// <summary>
    /// Asking can change the world: a machine that is not instantiated is requested on loan here.
    /// </summary>
    private static bool IsToBeHad(KrMachine.MachineData machine) => machine.IsInstantiated
        || KrMachineManager.Instance.GetTemporaryVehicle(machine.machineID, Lender, skipMaxMachineCountCheck: false);
}
