using Kr.FileSystem;

namespace Kr.Persistence;

/// <summary>Whether a hinge is locked, and where. The class name is stored in saved games.</summary>
public sealed class KrHingeLockpersistence : KrMachineComponentPersistence
{
    public bool isLocked;
    public Quaternion rotationOffset = Quaternion.Identity;
    public Vector3 positionOffset;

    protected override void Fields(KrRecordFields fields)
    {
        fields.Of(ref isLocked);
        fields.Of(ref rotationOffset);
        fields.Of(ref positionOffset);
    }
}
