using Kr.FileSystem;
using static Kr.FileSystem.KrBuiltinTypeSerializer;

namespace Kr;

// The saved game knows of a location only whether it has been found.
public partial class KrLocation : ISerializableData
{
    public static KrLocation CreateInstance() => new();

    public virtual void Write(BinaryWriter writer, Type declaredType, object instance)
    {
        WriteString(writer, uid);
        WriteBoolean(writer, Discovered);
    }

    public virtual object Read(BinaryReader reader, Type declaredType, KrFile? file)
    {
        uid = ReadString(reader);
        Discovered = ReadBoolean(reader);
        return this;
    }

    /// <summary>Takes over what was saved. Everybody knows the training ground.</summary>
    public void Restore(KrLocation locationData) => Discovered = type == KrLocationType.TutorialArea || locationData.Discovered;
}
