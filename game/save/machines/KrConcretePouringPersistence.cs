/*
 * Stores two flags and the extension number of the pump through one Fields method for both
 * directions; extensionState stays 0 when a save is too old to have it.
 */
using Kr.FileSystem;

namespace Kr.Persistence;

/// <summary>The state of a concrete pump.</summary>
public sealed class KrConcretePouringPersistence : KrMachineComponentPersistence
{
    public bool isPouring;
    public bool reachedExtendedBoomState;
    public int extensionState;

    protected override void Fields(KrRecordFields fields)
    {
        fields.Of(ref isPouring);
        fields.Of(ref reachedExtendedBoomState);
        fields.After(2.0f).Of(ref extensionState);
    }
}
