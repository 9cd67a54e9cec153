using Kr.FileSystem;

namespace Kr.Persistence;

/// <summary>Whether a machine is folded up. The class name is stored in saved games.</summary>
public sealed class KrPrepareMachineTransportComponentPerstistence : KrMachineComponentPersistence
{
    public bool isRetracted;

    protected override void Fields(KrRecordFields fields) => fields.Of(ref isRetracted);
}
