/*
 * Keeps a state number and, in saves newer than version 1.8, the offsets of the pose; with older
 * ones the identity rotation and the zero position remain.
 */
using Kr.FileSystem;

namespace Kr.Persistence;

/// <summary>The saved record of a swinging part: its pose.</summary>
public sealed class KrHingeSwingComponentPersistence : KrMachineComponentPersistence
{
    public int state;
    public Quaternion rotationOffset = Quaternion.Identity;
    public Vector3 positionOffset;

    protected override void Fields(KrRecordFields fields)
    {
        fields.Of(ref state);
        fields.After(1.8f).Of(ref rotationOffset);
        fields.After(1.8f).Of(ref positionOffset);
    }
}
