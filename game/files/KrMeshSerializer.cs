using Kr.Engine;

namespace Kr.FileSystem;

/// <summary>Stores meshes compactly.</summary>
public static class KrMeshSerializer
{
    public sealed class KrMesh
    {
        public Mesh GetMesh() => throw new NotImplementedException();
    }

    public static byte[]? WriteMeshComplete(Mesh? mesh) => throw new NotImplementedException();

    public static KrMesh? ReadMeshBuffered(Stream? stream) => throw new NotImplementedException();
}
