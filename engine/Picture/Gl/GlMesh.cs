using Silk.NET.OpenGL;

namespace Kr.Engine;

/// <summary>One mesh on the GPU: its arrays lie one behind the other in one buffer.</summary>
internal sealed class GlMesh
{
    public uint Array, Vertices, Indices;
    public int Version, ShapeVersion;

    /// <summary>Bytes that the two buffers hold.</summary>
    public int VertexBytes, IndexBytes;

    /// <summary>Where in the vertex buffer the colours begin.</summary>
    public int ColorsAt;

    public DrawElementsType IndexType;

    /// <summary>First index and number of indices of each part.</summary>
    public readonly int[] Start = new int[3], Count = new int[3];
}
