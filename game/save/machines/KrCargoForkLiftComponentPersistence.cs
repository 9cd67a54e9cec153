using Kr.FileSystem;

namespace Kr.Persistence;

/// <summary>The cargo on a fork.</summary>
public sealed class KrCargoForkLiftComponentPersistence : KrMachineComponentPersistence
{
    public bool isConnected;
    public string cargoID = "", cargoUID = "";

    /// <summary>All that is known of the piece, also what lies in it. Null in old saves.</summary>
    public KrCargoPersistence? cargo;

    protected override void Fields(KrRecordFields fields)
    {
        fields.Of(ref isConnected);
        if (!isConnected) return;
        fields.Of(ref cargoID);
        fields.Of(ref cargoUID);
        KrCargoPersistence.Fields(fields, ref cargo);
    }
}
