using Kr.FileSystem;
using Kr.MachineSystem;

namespace Kr.Mission;

// The records of all missions, from a file for each.
public partial class KrMissionManager
{
    /// <summary>The place of each mission in the catalogue. For a lesson with several machines, that of the first.</summary>
    private readonly Dictionary<string, int> missionIDs = [];

    /// <summary>The record of the catalogue. Saved games name missions, too, so any other id has none.</summary>
    public static KrMissionMetaData? GetMissionMetaData(string missionID) =>
        Instance && Instance.missionIDs.TryGetValue(missionID, out int index) ? Instance.allMissionMetaDatas[index] : null;

    [Unused] public static bool MissionMetaDataExists(string missionId) => KrFileManager.StreamingFileExists(PathOf(missionId));

    /// <summary>Reads a new record from the mission's file.</summary>
    public static KrMissionMetaData? LoadMissionMetaData(string missionId)
    {
        string path = PathOf(missionId);
        try
        {
            KrMissionData? file = KrFileManager.StreamingFileExists(path) ? KrFileManager.GetStreamingFile<KrMissionData>(path) : null;
            if (file?.metaData[0]?.GetData<KrMissionMetaData>() is { } record) return record;
        }
        finally { KrFileManager.CloseStreamFromStreamingAssets(path); }
        Log.Warning("[MissionManager]: Could not load Mission Meta Data: " + missionId);
        return null;
    }

    /// <summary>The running game writes no mission files: they are made with the rest of the content.</summary>
    [Unused] public static bool ExportMissionMetaData(KrMission mission) => false;

    public void LoadAllMissionMetaData()
    {
        allMissionMetaDatas = [];
        missionIDs.Clear();
        string old = "";
        foreach (string id in possibleMissions)
        {
            try
            {
                if (LoadMissionMetaData(id) is not { } record) continue;
                if (record.version < CURRENT_MISSION_FILE_VERSION) old += id + "\n";
                Add(id, record);
            }
            catch (Exception e)
            {
                Log.Error(
                    $"[MissionManager]: Error while loading MissionData for '{id}. Please resave it in mission editor!\n"
                    + $"{e.Message}\n{e.StackTrace}");
            }
        }
        if (old.Length > 0) Log.Info("[MissionManager]: This Missions have an old file format and should be resaved:\n" + old);
    }

    /// <summary>A lesson for several machines gets a record for each.</summary>
    private void Add(string id, KrMissionMetaData record)
    {
        missionIDs.TryAdd(id, allMissionMetaDatas.Count);
        allMissionMetaDatas.Add(record);
        for (int i = 0; i < record.tutorialMachines.Count; i++)
        {
            KrMissionMetaData copy = i == 0 ? record : LoadMissionMetaData(id)!;
            copy.selectedMachine = record.tutorialMachines[i];
            if (i > 0) allMissionMetaDatas.Add(copy);
        }
    }

    private static string PathOf(string id) => $"/Missions/{id}.krm";
}
