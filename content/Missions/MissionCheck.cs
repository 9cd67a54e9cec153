using Kr.Content.Machines;
using Kr.Content.World;
using Kr.Localization;
using Kr.Mission;

namespace Kr.Content.Missions;

/// <summary>Finds what a mission names and the game doesn't have.</summary>
internal static class MissionCheck
{
    public static List<string> FindFaults(KrMission mission)
    {
        KrMissionMetaData record = mission.metaData;
        var faults = new List<string>();
        if (record.useDefinedSite && !Array.Exists(Plan.Sites, site => site.Id == record.definedSite))
            faults.Add($"there is no site {record.definedSite}");
        FindMissingTexts(mission, faults);
        var conditions = new List<KrMissionCondition>();
        foreach (KrSubmission part in mission.submissions) part.GetAllChildConditions(conditions);
        foreach (KrMissionCondition condition in conditions) FindFaults(condition, faults);
        faults.AddRange(conditions.GroupBy(static condition => condition.UID).Where(static same => same.Count() > 1)
            .Select(static same => $"several conditions are {same.Key}"));
        return faults;
    }

    /// <summary>The mission itself knows which texts it shows, and logs each that there isn't.</summary>
    private static void FindMissingTexts(KrMission mission, List<string> faults)
    {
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
        if (condition is KrConditionMachineTrigger { areaType: KrMissionAreaType.Location, locationID: not "mission" and var place }
            && !Array.Exists(Plan.Yards, yard => yard.Id == place)) faults.Add($"{name} leads to {place}, which is no location");
        foreach (string cargo in condition.metaData.requiredCargoObjects.Keys)
            if (!HasText(cargo)) faults.Add($"{name} needs the cargo {cargo}, which doesn't exist");
    }

    private static bool HasText(string name) => Enum.TryParse(name, out KrText text) && text != KrText.Undefined;
}
