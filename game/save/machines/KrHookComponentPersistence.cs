using Kr.FileSystem;
using static Kr.FileSystem.KrBuiltinTypeSerializer;

namespace Kr.Persistence;

/// <summary>The cargo on a hook.</summary>
public sealed class KrHookComponentPersistence : KrAttachedCargoPersistence
{
    /// <summary>The concrete that a hooked bucket holds.</summary>
    public float currentFillState;

    protected override void WriteContent(BinaryWriter writer) => WriteSingle(writer, currentFillState);

    protected override void ReadContent(BinaryReader reader, KrFile? file)
    {
        if (VersionOf(file) > 1.0f) currentFillState = ReadSingle(reader);
    }
}
