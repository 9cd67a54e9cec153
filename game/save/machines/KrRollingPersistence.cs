using Kr.FileSystem;

namespace Kr.Persistence;

/// <summary>Whether a roller is at work.</summary>
public sealed class KrRollingPersistence : KrMachineComponentPersistence
{
    public bool isEnabled;

    protected override void Fields(KrRecordFields fields) => fields.After(1.9f).Of(ref isEnabled);
}
