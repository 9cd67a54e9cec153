using static Kr.FileSystem.KrBuiltinTypeSerializer;

namespace Kr.Mission;

/// <summary>One condition of the running mission as the saved game keeps it.</summary>
public class KrMissionConditionRestoreData
{
    public string uid = "";
    public KrMissionConditionState state;
    public float progress;
    public KrMissionConditionFinishedState finishedState = KrMissionConditionFinishedState.Undefined;
    public float playedTime;
    public bool childConditionsStarted;

    public virtual KrMissionConditionRestoreData Read(BinaryReader reader, float profileVersion)
    {
        uid = ReadString(reader);
        state = (KrMissionConditionState)ReadInt32(reader);
        progress = ReadSingle(reader);
        if (profileVersion >= 1.2f) finishedState = (KrMissionConditionFinishedState)ReadInt32(reader);
        else
            finishedState = ReadBoolean(reader)
                ? KrMissionConditionFinishedState.FinishedByPlayer
                : KrMissionConditionFinishedState.Aborted;
        playedTime = ReadSingle(reader);
        if (profileVersion > 0.2f) childConditionsStarted = ReadBoolean(reader);
        return this;
    }

    public virtual void Write(BinaryWriter writer)
    {
        WriteString(writer, uid);
        WriteInt32(writer, (int)state);
        WriteSingle(writer, progress);
        WriteInt32(writer, (int)finishedState);
        WriteSingle(writer, playedTime);
        WriteBoolean(writer, childConditionsStarted);
    }
}
