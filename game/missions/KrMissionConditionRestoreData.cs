/*
 * Carries one condition's state to and from the saved game. Write and Read both wrap their stream
 * in a KrRecordFields and pass it to Fields, so one list of calls serves both directions, and its
 * order is the layout of the record. Read fills this same object and returns it.
 */
using Kr.FileSystem;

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

    [Unused] public void Write(BinaryWriter writer) => Fields(new(writer));

    [Unused]
    public KrMissionConditionRestoreData Read(BinaryReader reader, float profileVersion)
    {
        Fields(new(reader, profileVersion));
        return this;
    }

    /// <summary>Kinds with fields of their own call the base first.</summary>
    protected internal virtual void Fields(KrRecordFields fields)
    {
        fields.Of(ref uid);
        fields.Of(ref state);
        fields.Of(ref progress);
        // This place in the record changed its type: one of version 1.1 holds a bool here, one of
        // 1.2 the enum itself.
        if (fields.IsOlderThan(1.2f)) finishedState = ReadOldState(fields);
        else fields.Of(ref finishedState);
        fields.Of(ref playedTime);
        fields.After(0.2f).Of(ref childConditionsStarted);
    }

    private static KrMissionConditionFinishedState ReadOldState(KrRecordFields fields)
    {
        bool isDone = false;
        fields.Of(ref isDone);
        return isDone ? KrMissionConditionFinishedState.FinishedByPlayer : KrMissionConditionFinishedState.Aborted;
    }
}
