/*
 * Treats the conditions of a step as one tree: lists and counts them, finds them by id, gathers
 * the jobs they ask for and ties them to their records. GetAllChildConditions flattens the tree
 * into lists that the other methods and the step's progress read. Some readers fill the lists
 * themselves while allConditions is empty; after that, a changed tree shows up only when
 * GetAllChildConditions runs again, as StartSubmission makes it do. Records are matched to
 * conditions by their order alone.
 */
using Kr.Localization;
using Kr.MachineSystem;

namespace Kr.Mission;

public partial class KrSubmission
{
    private static readonly KrFunctionCategoryComparer byStrength = new();

    public void SetReferences(KrMission mission)
    {
        this.mission = mission;
        foreach (KrMissionCondition condition in conditions) condition.SetReferences(mission, this, null);
    }

    /// <summary>Collects and counts the conditions.</summary>
    public void GetAllChildConditions()
    {
        // The lists are reused, so without clearing a second call would hold each condition twice
        // and double both counts.
        allConditions.Clear();
        GetAllChildConditions(allConditions);
        allVisibleConditions.Clear();
        allVisibleConditions.AddRange(allConditions.FindAll(static condition => condition.ShowInMissionOverview));
        allVisibleImportantConditions.Clear();
        allVisibleImportantConditions.AddRange(
            allVisibleConditions.FindAll(static condition => condition.priority == KrMissionConditionPriority.Important));
        // Hidden conditions count here too, unlike in the two visible lists.
        allImportantConditionsCount = allConditions.Count(static condition => condition.priority == KrMissionConditionPriority.Important);
        // The divisor of the step's progress: with 4 such conditions a progressSum of 3 gives
        // 0.75, and with none the progress stays 0.
        allProgressConditionsCount = allConditions.Count(static condition => condition.CountInProgress);
    }

    /// <summary>
    /// Appends without clearing, so KrWorkAhead can pass one list through all steps of a mission
    /// and get the tasks in their order.
    /// </summary>
    public void GetAllChildConditions(List<KrMissionCondition> list)
    {
        foreach (KrMissionCondition condition in conditions) condition.GetAllChildConditions(list, includeSelf: true);
    }

    public KrMissionCondition? GetConditionById(string id)
    {
        if (allConditions.Count == 0) GetAllChildConditions();
        return allConditions.Find(condition => condition.UID == id);
    }

    /// <summary>
    /// The step itself is tried first, then each branch in turn; the first match wins, and null
    /// means that no branch has the id.
    /// </summary>
    public KrMissionStructureObject? GetStructureObjectByID(string id, bool searchActions)
    {
        if (UID == id) return this;
        foreach (KrMissionCondition condition in conditions)
        {
            KrMissionStructureObject? found = condition.GetStructureObjectByID(id, searchActions);
            if (found) return found;
        }
        return null;
    }

    [Unused]
    public bool HasConditionWithState(KrMissionConditionState state) => allConditions.Exists(condition => condition.State == state);

    /// <summary>What the player needs on the site now.</summary>
    public Dictionary<string, int> GetRequiredCargoObjects() =>
        KrMissionCargo.Sum(activeConditions.Where(static condition => condition.RequiresCargoObjects)
            .Select(static condition => condition.GetRequiredCargoObjects()));

    /// <summary>The machines and jobs without which the step can't be skipped.</summary>
    public void GetRequiresMachinesForSkipping(List<KrMachine.MachineID> machineIDs,
        List<KrMachine.MachineData.FunctionCategory> machineCategories)
    {
        machineIDs.Clear();
        machineCategories.Clear();
        var functions = new List<KrMachine.MachineData.FunctionCategory>();
        foreach (KrMissionCondition condition in AllVisibleImportantConditions)
        {
            // A condition in another state, such as Fulfilled or Finished, no longer asks for a
            // machine.
            if (!condition.RequiresMachinesForSkipping
                || condition.State is not (KrMissionConditionState.Active or KrMissionConditionState.Inactive))
                continue;
            // Functions are gathered over all conditions before WithoutCovered sees them, as one
            // condition's need can be covered by another's.
            functions.AddRange(condition.GetRequieredFunctions());
            foreach (KrMachine.MachineID machine in condition.GetRequieredMachineIDs()) machineIDs.AddIfNotContained(machine);
        }
        machineCategories.AddRange(KrMissionMetaData.WithoutCovered(functions));
        machineCategories.Sort(byStrength);
    }

    /// <summary>
    /// What machines have to do now: for the tasks that wait for the player or, between two of them, for all that are left. One crane lifts
    /// all: what a stronger one is needed for anyway isn't listed.
    /// </summary>
    public List<KrMachine.MachineData.FunctionCategory> GetOpenJobs()
    {
        if (allConditions.Count == 0) GetAllChildConditions();
        // The Inactive tasks get their turn whenever the active ones yield no job, even if some
        // are active but need no machine.
        List<KrMachine.MachineData.FunctionCategory> now = JobsIn(KrMissionConditionState.Active);
        List<KrMachine.MachineData.FunctionCategory> jobs = now.Count > 0 ? now : JobsIn(KrMissionConditionState.Inactive);
        // With a light lift A that crane job B can do, but not the reverse, A is dropped and B
        // stays. Two equal jobs cover each other, and the second test keeps both; without it both
        // would vanish.
        return jobs.FindAll(job => job.category != KrMachineCategory.Hook
            || !jobs.Exists(other => job.CanBeDoneWith(other) && !other.CanBeDoneWith(job)));
    }

    private List<KrMachine.MachineData.FunctionCategory> JobsIn(KrMissionConditionState state) => KrMissionMetaData.WithoutCovered(
        [.. allConditions.Where(task => task.priority == KrMissionConditionPriority.Important && task.State == state)
            .SelectMany(static task => task.GetOpenJobs())]);

    public override string GetSpecificDescription()
    {
        if (allConditions.Count == 0) GetAllChildConditions();
        // Only the conditions at the top are asked. Texts "A", "" and "B" give "A\nB\n": empty
        // ones leave no blank line, and the last one ends with a break too.
        return string.Concat(conditions.Select(static condition => condition.GetDescription()).Where(static text => text.Length > 0)
            .Select(static text => text + "\n"));
    }

    public override void GetUsedLocaKeys(Dictionary<string, List<KrText>> map)
    {
        if (!map.TryGetValue(UID, out List<KrText>? texts)) map[UID] = texts = [];
        KrText header = metaData.useCustomHeaderID ? metaData.customHeaderID : KrTextManager.GetLocaKey(TranslationID + "_h");
        // A missing header is logged and left out, and the conditions still add their keys.
        if (header == KrText.Undefined) Log.Error($"{DebugHeader}Could not find Loca Key '{TranslationID}_h'");
        else texts.Add(header);
        if (allConditions.Count == 0) GetAllChildConditions();
        foreach (KrMissionCondition condition in allConditions)
        {
            condition.GetUsedLocaKeys(map);
            foreach (KrMissionAction action in condition.initActions) action.GetUsedLocaKeys(map);
            foreach (KrMissionAction action in condition.fullfillActions) action.GetUsedLocaKeys(map);
        }
    }

    public void SetUID(bool forceOverride, bool setChildren)
    {
        // The counter is passed by reference and belongs to the mission, so its steps draw on the
        // same one; Mission must be set before.
        metaData.uid = NextUID(UID, "S", forceOverride, ref Mission.metaData.submissionIncrement);
        if (setChildren) foreach (KrMissionCondition condition in conditions) condition.SetUID(forceOverride, setChildren: true);
    }

    /// <summary>Makes the record of the step and of all its conditions from the template.</summary>
    public void UpdateMetaData()
    {
        SetUID(forceOverride: false, setChildren: false);
        metaData.ClearRequiredCargoObject();
        // A new list leaves one that somebody still holds from before unchanged.
        metaData.conditions = [];
        metaData.missionID = MissionID;
        metaData.missionMetaData = Mission.metaData;
        foreach (KrMissionCondition condition in conditions)
        {
            condition.Mission = Mission;
            condition.UpdateMetaData();
            // Added in the order of conditions, on which Fits and SetMetaData rely.
            metaData.conditions.Add(condition.metaData);
        }
    }

    /// <summary>The record has the shape of this template.</summary>
    internal bool Fits(KrSubmissionMetaData record) => record.conditions.Count == conditions.Count
        && conditions.Zip(record.conditions).All(static pair => pair.First.Fits(pair.Second));

    /// <summary>
    /// Call it only with a record that Fits accepts: with too few conditions the index would throw
    /// after metaData has already been replaced.
    /// </summary>
    internal void SetMetaData(KrSubmissionMetaData record)
    {
        metaData = record;
        for (int i = 0; i < conditions.Count; i++) conditions[i].SetMetaData(record.conditions[i]);
    }
}
