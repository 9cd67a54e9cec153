using Kr.FileSystem;
using Kr.MachineSystem;
using Kr.Persistence;
using static Kr.FileSystem.KrBuiltinTypeSerializer;

namespace Kr.Mission;

/// <summary>The running mission as the saved game keeps it.</summary>
public sealed class KrMissionPersistence(bool activeMisson) : ISerializableData
{
    public bool isActiveMission = activeMisson;
    public float version = -1;
    public string missionID = "", siteID = "", activeSubmissionUID = "";
    public int activeSubmissionIndex = -1;

    /// <summary>The steps that were chosen at the start.</summary>
    public List<string> selectedSubmissionIds = [];
    public KrMachine.MachineID machineActiveOnStart, lastTriggeredMachine, selectedMachine;

    /// <summary>The uids of actions that were due and had not ended, such as a dialogue and the cargo that comes after it.</summary>
    public List<string> unfinishedActions = [];

    /// <summary>The state of each step, in the order of the mission.</summary>
    public Dictionary<string, KrSubmissionRestoreData> submissionRestoreData = [];

    /// <summary>
    /// All of a record that this version of the game cannot read: damaged, or with kinds of tasks that it doesn't know. It is saved again
    /// as it was.
    /// </summary>
    private byte[] unread = [];

    public KrMissionPersistence() : this(false) { }

    public bool IsUnreadable => unread.Length > 0;

    public static KrMissionPersistence CreateInstance() => new();

    public void Write(BinaryWriter writer, Type declaredType, object instance)
    {
        if (IsUnreadable)
        {
            foreach (byte part in unread) WriteByte(writer, part);
            return;
        }
        WriteBoolean(writer, isActiveMission);
        if (!isActiveMission) return;
        WriteSingle(writer, version);
        WriteString(writer, missionID);
        WriteString(writer, siteID);
        WriteString(writer, activeSubmissionUID);
        WriteInt32(writer, activeSubmissionIndex);
        WriteInt32(writer, submissionRestoreData.Count);
        foreach (KrSubmissionRestoreData submission in submissionRestoreData.Values) submission.Write(writer);
        WriteInt32(writer, selectedSubmissionIds.Count);
        foreach (string id in selectedSubmissionIds) WriteString(writer, id);
        WriteInt32(writer, (int)machineActiveOnStart);
        WriteInt32(writer, (int)lastTriggeredMachine);
        WriteInt32(writer, (int)selectedMachine);
        if (unfinishedActions.Count == 0) return;
        WriteInt32(writer, unfinishedActions.Count);
        foreach (string uid in unfinishedActions) WriteString(writer, uid);
    }

    public object Read(BinaryReader reader, Type declaredType, KrFile? file)
    {
        try
        {
            isActiveMission = ReadBoolean(reader);
            if (isActiveMission) ReadMission(reader, file);
            return this;
        }
        catch (Exception e) when (e is SerializerException or IOException or ArgumentException)
        {
            Log.Exception(e, typeof(KrMissionPersistence));
            isActiveMission = false;
            reader.BaseStream.Position = 0; // the record has a stream of its own
            unread = reader.ReadBytes((int)reader.BaseStream.Length);
            return this;
        }
    }

    private void ReadMission(BinaryReader reader, KrFile? file)
    {
        version = ReadSingle(reader);
        missionID = ReadString(reader);
        siteID = ReadString(reader);
        activeSubmissionUID = ReadString(reader);
        activeSubmissionIndex = ReadInt32(reader);
        int submissions = CheckCount(reader, ReadInt32(reader));
        for (int i = 0; i < submissions; i++)
        {
            KrSubmissionRestoreData submission = new KrSubmissionRestoreData().Read(reader, file);
            submissionRestoreData[submission.uid] = submission;
        }
        int selected = CheckCount(reader, ReadInt32(reader));
        for (int i = 0; i < selected; i++) selectedSubmissionIds.Add(ReadString(reader));
        machineActiveOnStart = (KrMachine.MachineID)ReadInt32(reader);
        if (KrProfile.VersionOf(file) > 0.6f) lastTriggeredMachine = (KrMachine.MachineID)ReadInt32(reader);
        if (KrProfile.VersionOf(file) > 2.2f) selectedMachine = (KrMachine.MachineID)ReadInt32(reader);
        if (BytesLeft(reader) == 0) return;
        int unfinished = CheckCount(reader, ReadInt32(reader));
        for (int i = 0; i < unfinished; i++) unfinishedActions.Add(ReadString(reader));
    }
}
