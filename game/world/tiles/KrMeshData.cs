namespace Kr.Persistence;

/// <summary>A mesh of the world that comes and goes with its tile.</summary>
public sealed class KrMeshData(string name)
{
    /// <summary>Its path below the tile meshes.</summary>
    public readonly string name = name;

    public Mesh? mesh;

    public bool isLoading;

    /// <summary>Asked for, and not there yet.</summary>
    public bool loadingRequested;

    /// <summary>Set also when there was no such mesh: it is not asked for again.</summary>
    public bool isMeshLoaded;

    /// <summary>Waits for its turn to leave.</summary>
    public bool meshUnloadRequested;
}
