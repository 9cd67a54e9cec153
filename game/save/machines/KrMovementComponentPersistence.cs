using Kr.MachineSystem;
using Kr.FileSystem;

namespace Kr.Persistence;

/// <summary>The saved record of a moving part: how far it stands out.</summary>
public sealed class KrMovementComponentPersistence : KrMachineComponentPersistence
{
    public float state;
    public bool isStabilized;
    public KrMovementComponent.AutoInputMovement lastAutoMovement = KrMovementComponent.AutoInputMovement.None;

    protected override void Fields(KrRecordFields fields)
    {
        fields.Of(ref state);
        fields.Of(ref isStabilized);
        fields.Of(ref lastAutoMovement);
    }
}
