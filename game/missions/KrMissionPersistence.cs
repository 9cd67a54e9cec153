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

    /// <summary>What it has put into machines.</summary>
    public KrMissionGifts gifts = new();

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
        var fields = new KrRecordFields(writer);
        Fields(fields);
        if (isActiveMission && unfinishedActions.Count > 0) fields.Of(unfinishedActions);
    }

    public object Read(BinaryReader reader, Type declaredType, KrFile? file)
    {
        try
        {
            var fields = new KrRecordFields(reader, KrProfile.VersionOf(file));
            Fields(fields);
            if (isActiveMission && BytesLeft(reader) > 0) fields.Of(unfinishedActions);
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

    private void Fields(KrRecordFields fields)
    {
        fields.Of(ref isActiveMission);
        if (!isActiveMission) return;
        fields.Of(ref version);
        fields.Of(ref missionID);
        fields.Of(ref siteID);
        fields.Of(ref activeSubmissionUID);
        fields.Of(ref activeSubmissionIndex);
        fields.Of(submissionRestoreData, static (fields, ref uid, ref submission) =>
        {
            (submission ??= new()).Fields(fields);
            uid = submission.uid;
        });
        fields.Of(selectedSubmissionIds);
        fields.Of(ref machineActiveOnStart);
        fields.After(0.6f).Of(ref lastTriggeredMachine);
        fields.After(2.2f).Of(ref selectedMachine);
        gifts.Fields(fields.After(2.9f));
    }
}
