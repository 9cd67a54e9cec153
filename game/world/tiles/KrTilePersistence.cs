using Kr.FileSystem;
using static Kr.FileSystem.KrBuiltinTypeSerializer;

namespace Kr.Persistence;

/// <summary>An object in the tree of a tile, with those below it, as files hold it.</summary>
public sealed class KrTilePersistence : ISerializableData
{
    private const int NoTile = -9999;

    public int xCoords = NoTile, zCoords = NoTile, evo = 1;
    public string name = "";

    /// <summary>The template from which it was made.</summary>
    public string templatePath = "";

    public Vector3 position, scale;
    public Quaternion rotation;
    public KrTilePersistence[] children = [];

    public static ISerializableData CreateInstance() => new KrTilePersistence();

    public void Write(BinaryWriter writer, Type declaredType, object instance)
    {
        WriteInt32(writer, xCoords);
        WriteInt32(writer, zCoords);
        WriteInt32(writer, evo);
        WriteString(writer, name);
        WriteString(writer, templatePath);
        WriteVector3(writer, position);
        WriteQuaternion(writer, rotation);
        WriteVector3(writer, scale);
        WriteLength(writer, (uint)children.Length);
        foreach (KrTilePersistence child in children) child.Write(writer, typeof(KrTilePersistence), child);
    }

    public object Read(BinaryReader reader, Type declaredType, KrFile? file)
    {
        xCoords = ReadInt32(reader);
        zCoords = ReadInt32(reader);
        evo = ReadInt32(reader);
        name = ReadString(reader);
        templatePath = ReadString(reader);
        position = ReadVector3(reader);
        rotation = ReadQuaternion(reader);
        scale = ReadVector3(reader);
        children = new KrTilePersistence[ReadLength(reader)];
        for (int i = 0; i < children.Length; i++)
            children[i] = (KrTilePersistence)new KrTilePersistence().Read(reader, typeof(KrTilePersistence), file);
        return this;
    }
}
