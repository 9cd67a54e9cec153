using Kr.FileSystem;

namespace Kr.Persistence;

/// <summary>The saved record of a drum or bucket: how much concrete it holds.</summary>
public sealed class KrConcreteGathererPersistence : KrMachineComponentPersistence
{
    public float fillState;

    protected override void Fields(KrRecordFields fields) => fields.Of(ref fillState);
}
