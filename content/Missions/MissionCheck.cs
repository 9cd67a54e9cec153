/*
 * Looks for ids in a mission that match nothing in the game, and returns the faults as lines of
 * text; an empty list means none was found. Build makes the mission's objects from its plan and
 * hands them to FindFaults, which also takes a mission that already exists. That goes through the
 * record, the texts and then the conditions of each submission, and all steps add to one list. The
 * known ids are read once, when the class is first used.
 */
using Kr.Content.Cargo;
using Kr.Content.Machines;
using Kr.Content.World;
using Kr.Mission;

namespace Kr.Content.Missions;

/// <summary>Finds what a mission names and the game doesn't have.</summary>
internal static class MissionCheck
{
    /// <summary>
    /// "mission" counts as a location besides the ids of the yards.
    /// </summary>
    private static readonly KnownNames missions = new("mission", AllMissions.Plans.Select(static plan => plan.Id)),
        sites = new("site", Plan.Sites.Select(static site => site.Id)),
        places = new("location", Plan.Yards.Select(static yard => yard.Id).Append("mission")),
        cargo = new("cargo", Goods.Cargo.Select(static good => good.Id));

    /// <summary>Makes the mission and looks through it. What names a place or a plant that isn't there can't be made at all.</summary>
    public static List<string> Build(MissionPlan plan, out KrMission? mission)
    {
        // Stays null if the plan can't be built. If the search throws instead, the mission is
        // already set, but only the exception's message comes back.
        mission = null;
        try
        {
            mission = plan.Build().Get<KrMission>()!;
            return FindFaults(mission);
        }
        catch (Exception unknown) when (unknown is ArgumentException or InvalidOperationException)
        {
            return [unknown.Message];
        }
    }

    public static List<string> FindFaults(KrMission mission)
    {
        var faults = new List<string>();
        FindFaults(mission.metaData, faults);
        FindMissingTexts(mission, faults);
        var conditions = new List<KrMissionCondition>();
        foreach (KrSubmission part in mission.submissions) part.GetAllChildConditions(conditions);
        foreach (KrMissionCondition condition in conditions) FindFaults(condition, faults);
        // One line for each shared UID, however many conditions have it.
        faults.AddRange(conditions.GroupBy(static condition => condition.UID).Where(static same => same.Count() > 1)
            .Select(static same => $"several conditions are {same.Key}"));
        return faults;
    }

    private static void FindFaults(KrMissionMetaData record, List<string> faults)
    {
        // An unknown site gets this far because CompleteRecord leaves its name in the record and
        // returns early.
        if (record.useDefinedSite) sites.Check(record.definedSite, "Site", faults);
        foreach (string id in record.requiredPlayedMissions) missions.Check(id, nameof(record.requiredPlayedMissions), faults);
        foreach (string id in record.unlockedMissions) missions.Check(id, nameof(record.unlockedMissions), faults);
        if (record.nextMissionToStart is not "" and var next) missions.Check(next, nameof(record.nextMissionToStart), faults);
    }

    /// <summary>The mission itself knows which texts it shows, and logs each that there isn't.</summary>
    private static void FindMissingTexts(KrMission mission, List<string> faults)
    {
        // Listens only during this call. Without the finally, an exception would leave Note
        // attached, and later errors would still go into this list.
        Log.Received += Note;
        try { mission.GetUsedLocaKeys(); }
        finally { Log.Received -= Note; }

        void Note(LogMessage message)
        {
            if (message.Kind == LogKind.Error) faults.Add(message.Text);
        }
    }

    private static void FindFaults(KrMissionCondition condition, List<string> faults)
    {
        string name = $"{condition.Name} ({condition.UID})";
        foreach (KrMachine.MachineID machine in condition.metaData.requiredMachines)
            if (!Catalogue.Has(machine)) faults.Add($"{name} needs the machine {machine}, which isn't in the catalogue");
        foreach (string place in PlacesOf(condition)) places.Check(place, name, faults);
        // A delivery may list the same cargo several times; Distinct reports it once.
        foreach (string kind in CargoOf(condition).Distinct()) cargo.Check(kind, name, faults);
    }

    /// <summary>
    /// A delivery gives its two ends only with a source of its own, a drive its location only if
    /// its area is one.
    /// </summary>
    private static IEnumerable<string> PlacesOf(KrMissionCondition condition) => condition switch
    {
        KrConditionMachineTrigger { areaType: KrMissionAreaType.Location } drive => [drive.locationID],
        KrConditionDeliverObjects { useCustomSourceLocation: true } haul => [haul.sourceLocationID, haul.locationID],
        _ => [],
    };

    private static IEnumerable<string> CargoOf(KrMissionCondition condition) => condition switch
    {
        KrConditionDeliverObjects delivery => delivery.cargoIDs,
        KrConditionCargoStored store => [store.cargoID],
        KrConditionCargoConnected { cargoID: not "" } hook => [hook.cargoID],
        _ => [],
    };
}
