using Kr.Content.Cargo;
using Kr.Content.World;
using Kr.FileSystem;
using Kr.Mission;

namespace Kr.Content.Missions;

/// <summary>Finds the missions, and makes their files while the game is being built.</summary>
public static class AllMissions
{
    /// <summary>Each class that describes one, in the order of their ids.</summary>
    internal static readonly MissionPlan[] Plans =
        [.. typeof(AllMissions).Assembly.GetTypes().Where(static type => type.IsSubclassOf(typeof(MissionPlan)) && !type.IsAbstract)
            .Select(static type => (MissionPlan)Activator.CreateInstance(type)!).OrderBy(static plan => plan.Id, StringComparer.Ordinal)];

    /// <summary>The ids of those that leave something of their own on their site.</summary>
    public static IEnumerable<string> WithResult => from plan in Plans where plan.Result is not null select plan.Id;

    /// <summary>The only site on which this mission leaves something; null if it may be any that fits.</summary>
    public static string? SiteOfResult(string mission) => Array.Find(Plans, plan => plan.Id == mission)?.ResultSite;

    /// <summary>The ids of all that a player can meet.</summary>
    public static IEnumerable<string> Ids =>
        Plans.Where(static plan => plan.Record.missionType != KrMissionType.Test).Select(static plan => plan.Id);

    /// <summary>The ids of those that another follows by itself.</summary>
    public static IEnumerable<string> WithNext => from plan in Plans where plan.Record.nextMissionToStart.Length > 0 select plan.Id;

    /// <summary>The mission that is played on this site and on no other; empty without one.</summary>
    public static string OnSite(string site) => Array.Find(Plans, plan => plan.Site == site)?.Id ?? "";

    /// <summary>On the proving ground there are only trials.</summary>
    public static void SetTrials(KrMissionManager manager) => Set(manager, static plan => plan.Record.missionType == KrMissionType.Test);

    public static void Set(KrMissionManager manager) => Set(manager, static _ => true);

    private static void Set(KrMissionManager manager, Func<MissionPlan, bool> isPossible)
    {
        PlaceMark.Register();
        MarkMaterials.Register();
        GroundMarks.Register();
        foreach (MissionPlan plan in Plans)
        {
            Resources.Register("Missions/" + plan.Id, plan.Open);
            plan.RegisterProps();
            plan.RegisterStages();
        }
        KrMissionBulk.FindFor = static id => Array.Find(Plans, plan => plan.Id == id)?.Bulk ?? [];
        KrCraneArea.FindFor = static id => Array.Find(Plans, plan => plan.Id == id)?.Crane?.Make();
        manager.possibleMissions = [.. Plans.Where(isPossible).Select(static plan => plan.Id)];
        manager.generatorSettings = Offers.Settings;
    }

    /// <summary>Writes the file of each mission. Returns what doesn't fit together; then a mission has no file.</summary>
    public static List<string> Write(string folder)
    {
        Dictionary<string, KrCargoObject.CargoData> cargo = CargoCatalogue.Create().ToDictionary(static entry => entry.id);
        KrMissionCargo.FindEntry = id => cargo.GetValueOrDefault(id);
        var faults = new List<string>();
        Directory.CreateDirectory(folder);
        foreach (MissionPlan plan in Plans)
        {
            List<string> own = MissionCheck.Build(plan, out KrMission? mission);
            faults.AddRange(own.ConvertAll(fault => $"{plan.GetType().Name}: {fault}"));
            if (own.Count > 0) continue;
            using var file = new KrMissionData();
            file.Create(Path.Combine(folder, plan.Id + ".krm"));
            file.metaData.Add(mission!.metaData);
            file.Write();
        }
        return faults;
    }
}
