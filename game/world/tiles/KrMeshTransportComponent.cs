namespace Kr.Persistence;

/// <summary>Remembers from which file a mesh of the world comes, and by which names the file knows it and its material.</summary>
[Unused]
public sealed class KrMeshTransportComponent : Component
{
    public string FBXName = "", meshName = "", materialName = "";
}
