using Kr.FileSystem;

namespace Kr.Persistence;

/// <summary>Whether a body is switched to its cargo state. The class name is stored in saved games.</summary>
public sealed class KrSwitcherPerstistence : KrMachineComponentPersistence
{
    public bool isInCargoState;

    protected override void Fields(KrRecordFields fields) => fields.Of(ref isInCargoState);
}
