using Kr.FileSystem;

namespace Kr.Persistence;

/// <summary>Which lights are on. The class name is stored in saved games.</summary>
public sealed class KrLightsPersitence : KrMachineComponentPersistence
{
    public int lightState;

    protected override void Fields(KrRecordFields fields) => fields.Of(ref lightState);
}
