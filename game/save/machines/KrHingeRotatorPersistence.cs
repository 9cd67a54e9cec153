using Kr.FileSystem;

namespace Kr.Persistence;

/// <summary>The saved record of a part that turns: how far it has.</summary>
public sealed class KrHingeRotatorPersistence : KrMachineComponentPersistence
{
    public Quaternion rotation = Quaternion.Identity;
    public float targetAngle;

    protected override void Fields(KrRecordFields fields)
    {
        fields.Of(ref rotation);
        fields.Of(ref targetAngle);
    }
}
