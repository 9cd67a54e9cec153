using Kr.FileSystem;

namespace Kr.Persistence;

/// <summary>An object in the tree of a tile, with those below it, as files hold it.</summary>
public sealed class KrTilePersistence : KrFieldRecord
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

    /// <summary>It has been the same in all versions.</summary>
    protected override float VersionOf(KrFile? file) => 0;

    protected internal override void Fields(KrRecordFields fields)
    {
        fields.Of(ref xCoords);
        fields.Of(ref zCoords);
        fields.Of(ref evo);
        fields.Of(ref name);
        fields.Of(ref templatePath);
        fields.Of(ref position);
        fields.Of(ref rotation);
        fields.Of(ref scale);
        Array.Resize(ref children, fields.Count(children.Length));
        for (int i = 0; i < children.Length; i++) (children[i] ??= new()).Fields(fields);
    }
}
