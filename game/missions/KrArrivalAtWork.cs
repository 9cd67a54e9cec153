using Kr.MachineSystem;

namespace Kr.Mission;

/// <summary>
/// Whoever is brought to the site of his mission stands where he can begin. What digs or levels there faces its work, as near to it as
/// there is free ground. A truck with goods stands where they are lifted off. All else that crawls on tracks is at least inside the fence;
/// other trucks and cranes on wheels are quickly there from the street.
/// </summary>
internal static class KrArrivalAtWork
{
    /// <param name="machine">It has just been set down before the site, or on a place that the step has for it.</param>
    /// <param name="arrival">That place, for its rear end.</param>
    public static void GoOn(KrMachine machine, KrLocation place, KrPoint arrival)
    {
        KrMission? mission = KrMissionManager.CurrentMission;
        if (!mission || mission.location != place || mission.site is not { } site || !site || !mission.ActiveSubmission) return;
        if (!KrRoomForWork.CanGo(machine) || Array.IndexOf(mission.ActiveSubmission.jumpPoints, arrival) >= 0) return;
        KrMissionCondition? task = mission.ActiveSubmission.ActiveConditions.Find(static task => task.CountInProgress);
        if (!task) return;
        if (KrUnloadingBay.IsFor(machine, task))
        {
            KrRoomForWork.Put(machine, KrUnloadingBay.Find(machine, site, task));
            return;
        }
        var ahead = new KrWorkAhead(task, site, isIncluded: true);
        bool isForIt = ahead.Next is KrConditionEarthwork && ahead.IsFor(machine);
        if (!isForIt && (machine.driveType != KrMachineDriveType.Track || site.IsStreet)) return;
        KrPoint old = KrRoomForWork.MiddleOf(machine);
        if (KrRoomForWork.Put(machine, old, site, ahead)) return;
        KrRoomForWork.Put(machine, old, site, new(task, site, isIncluded: true, hasWays: false));
    }
}
