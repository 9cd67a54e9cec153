using Kr.MachineSystem;

namespace Kr.Mission;

/// <summary>Chooses the cranes for a job: the tower crane of the site's pad, or as few others as can lift all of it.</summary>
internal static class NeededCranes
{
    /// <summary>The pad on which a tower crane can stand for a task. Null where there is none.</summary>
    public static KrCraneArea? PadFor(KrMissionCondition task) =>
        task.Submission is var step && step ? PadFor(task.Mission, task.Mission.submissions.IndexOf(step)) : null;

    public static KrCraneArea? PadFor(KrMission mission, int step) =>
        mission.hasCraneArea && mission.craneArea.IsFor(step) ? mission.craneArea : null;

    /// <param name="pad">That of the site, if it has one.</param>
    /// <param name="needs">All that the job asks for, also other machines.</param>
    public static List<KrMachineNeed> Choose(KrCraneArea? pad, IEnumerable<KrMachineNeed> needs) =>
        TakeTowerCrane(pad, ShareCranes([.. needs.Select(need => FitTo(pad, need))]));

    /// <summary>
    /// A tower crane is of use only on a site's pad, and only if it fits there. Where there is a pad, and the company has no crane for the
    /// job, the client asks for such a one.
    /// </summary>
    public static KrMachineNeed FitTo(KrCraneArea? pad, KrMachineNeed need)
    {
        bool CanDoHere(KrMachine.MachineData machine) => need.WouldDo(machine) && IsOfUse(machine, pad);
        bool FitsPad(KrMachine.MachineData machine) => need.WouldDo(machine) && pad!.Takes(machine);
        KrMachine.MachineData? own = need.Own is null || IsOfUse(need.Own, pad) ? need.Own : OwnMachines.Find(CanDoHere);
        bool asksForTower = own is null && need.Job == KrMachineCategory.Hook && pad is not null
            && KrMachineManager.Instance.AllMachineData.Any(FitsPad);
        return need with { Own = own, WouldDo = asksForTower ? FitsPad : CanDoHere };
    }

    /// <summary>It can work at all on a site with that pad, or with none.</summary>
    public static bool IsOfUse(KrMachine.MachineData machine, KrCraneArea? pad) =>
        machine.type != KrMachineType.Stationary || pad is not null && (pad.CurrentMachine == machine || pad.Takes(machine));

    /// <summary>It is the running mission's tower crane.</summary>
    public static bool StandsOnPad(KrMachine.MachineData machine) => KrMissionManager.CurrentMission is { } mission
        && mission.hasCraneArea && mission.craneArea.CurrentMachine == machine;

    /// <summary>A tower crane is set up from the site: the player gets there in the one that he drives, or else in the nearest.</summary>
    public static KrMachine.MachineData FindWayToPad(KrMachine.MachineData own)
    {
        if (own.type != KrMachineType.Stationary || StandsOnPad(own)) return own;
        Vector3 site = KrMissionManager.CurrentMission!.Transform.Position;
        return KrMachineManager.Instance.ActiveMachineData
            .Where(static machine => machine is { type: KrMachineType.Vehicle, IsInstantiated: true })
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
}
