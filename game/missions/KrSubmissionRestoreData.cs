using Kr.FileSystem;
using Kr.Persistence;
using static Kr.FileSystem.KrBuiltinTypeSerializer;

namespace Kr.Mission;

/// <summary>One step of the running mission as the saved game keeps it.</summary>
public sealed class KrSubmissionRestoreData
{
    public Dictionary<string, KrMissionConditionRestoreData> conditionRestoreData = [];
    public string uid = "";
    public KrSubmissionState state;
    public float playedTime;

    /// <summary>The cargo as it was when the step began.</summary>
    public List<KrCargoPersistence> restoreCargos = [];

    public void Write(BinaryWriter writer)
    {
        WriteString(writer, uid);
        WriteInt32(writer, (int)state);
        WriteSingle(writer, playedTime);
        WriteInt32(writer, conditionRestoreData.Count);
        foreach ((string condition, KrMissionConditionRestoreData data) in conditionRestoreData)
        {
            WriteString(writer, KrMissionRecords.NameOf(data));
            WriteString(writer, condition);
            data.Write(writer);
        }
        WriteInt32(writer, restoreCargos.Count);
        foreach (KrCargoPersistence cargo in restoreCargos) cargo.Write(writer, typeof(KrCargoPersistence), cargo);
    }

    public KrSubmissionRestoreData Read(BinaryReader reader, KrFile? file)
    {
        float version = KrProfile.VersionOf(file);
        uid = ReadString(reader);
        state = (KrSubmissionState)ReadInt32(reader);
        playedTime = ReadSingle(reader);
        int conditions = CheckCount(reader, ReadInt32(reader));
        for (int i = 0; i < conditions; i++)
        {
            string name = ReadString(reader);
            string condition = ReadString(reader);
            conditionRestoreData[condition] = KrMissionRecords.CreateRestoreData(name).Read(reader, version);
        }
        if (version < 2.7f) return this;
        int cargos = CheckCount(reader, ReadInt32(reader));
        for (int i = 0; i < cargos; i++)
            restoreCargos.Add((KrCargoPersistence)KrCargoPersistence.CreateInstance().Read(reader, typeof(KrCargoPersistence), file));
        return this;
    }
}
