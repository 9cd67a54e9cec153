using Kr.FileSystem;

namespace Kr.Persistence;

/// <summary>The saved record of a hook: where it hangs. The class name is stored in saved games.</summary>
public sealed class KrHookMovementPersitence : KrMachineComponentPersistence
{
    public bool cargoConnected;
    public Vector3 position;

    protected override void Fields(KrRecordFields fields)
    {
        fields.Of(ref cargoConnected);
        fields.Of(ref position);
    }
}
