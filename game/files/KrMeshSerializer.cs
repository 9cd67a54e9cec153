/*
 * Turns a mesh into one byte array, the counterpart of ReadMeshBuffered. WriteMeshComplete first
 * lets FindFault reject what the format can't express, then writes the two counts, the flags and
 * the parts in the sequence in which the reader takes them. The flags alone tell the reader which
 * optional parts follow, so FlagsOf, the order of writing and the order of reading must change
 * together.
 */
using System.Runtime.InteropServices;

namespace Kr.FileSystem;

/// <summary>
/// Stores meshes in about 13 bytes for each vertex: positions in steps of 6 mm from the first vertex, normals in bytes, texture
/// coordinates as half floats. Tangents are read but not written.
/// </summary>
public static partial class KrMeshSerializer
{
    /// <summary>The farthest that a vertex may lie from the first one along an axis.</summary>
    private const float VERT_MULTIPLICATOR = 200;
    /// <summary>
    /// FindFault and ReadMeshBuffered both hold to these limits; 196605 is 3 * 65535.
    /// </summary>
    private const int MAX_VERTICES = 65535, MAX_INDICES = 196605;

    /// <summary>What a stored mesh holds besides vertices and triangles.</summary>
    [Flags]
    public enum MeshData : byte { Normals = 2, Tangents = 4, UV = 8, UV1 = 16, UV2 = 32, Colors = 64, Bounds = 128 }

    /// <summary>Encodes a mesh; null, with the reason in the log, when it can't be stored.</summary>
    public static byte[]? WriteMeshComplete(Mesh? mesh)
    {
        if (FindFault(mesh) is { } fault)
        {
            Log.Error(fault, mesh);
            return null;
        }
        // Changes the mesh that was passed in, so that the bounds written last fit its present
        // vertices.
        mesh!.RecalculateBounds();
        using var stream = new MemoryStream();
        using var writer = new BinaryWriter(stream);
        writer.Write(mesh.Vertices.Length);
        writer.Write(mesh.Indices.Length);
        writer.Write((byte)FlagsOf(mesh));
        WriteVertices(writer, mesh.Vertices);
        // An empty array writes nothing and has no flag, so the optional parts need no condition
        // here.
        foreach (Vector3 normal in mesh.Normals) WriteNormal(writer, normal);
        foreach (Vector2 uv in mesh.Uv) WriteUv(writer, uv);
        foreach (Vector2 uv in mesh.Uv2) WriteUv(writer, uv);
        writer.Write(MemoryMarshal.AsBytes(mesh.Colors.AsSpan()));
        writer.Write(MemoryMarshal.AsBytes(mesh.Indices.AsSpan()));
        writer.Write(MemoryMarshal.AsBytes([mesh.Bounds]));
        return stream.ToArray();
    }

    private static string? FindFault(Mesh? mesh)
    {
        if (mesh == null) return "No mesh given!";
        int count = mesh.Vertices.Length, indexCount = mesh.Indices.Length;
        if (count == 0) return "Invalid mesh data! There are no vertices.";
        if (count > MAX_VERTICES) return "Invalid vertex count in the mesh data! Too many Verteces : " + count;
        if (indexCount > MAX_INDICES) return "Invalid triangle count in the mesh data! Too many Triangles : " + indexCount;
        if (mesh.Indices.Any(index => (uint)index >= count)) return "Invalid mesh data! A triangle has a vertex that is not there.";
        // A part is either absent or has one entry for each vertex, because the reader derives its
        // size from the vertex count: 4 vertices with 3 normals are refused.
        int[] lengths = [mesh.Normals.Length, mesh.Uv.Length, mesh.Uv2.Length, mesh.Colors.Length];
        if (lengths.Any(length => length != 0 && length != count)) return "Invalid mesh data! Some vertices lack what others have.";
        Vector3 first = mesh.Vertices[0], farthest = new(VERT_MULTIPLICATOR);
        // Each axis counts by itself. Up to 200 m the steps fit a short, since 200 * 32767 / 200
        // is 32767; a NaN fails the comparison and is refused too.
        bool isSmall = mesh.Vertices.All(vertex => Vector3.LessThanOrEqualAll(Vector3.Abs(vertex - first), farthest));
        return isSmall ? null : "Invalid mesh data! A vertex is farther than 200 m from the first one.";
    }

    private static MeshData FlagsOf(Mesh mesh) =>
        MeshData.Bounds
        | (mesh.Normals.Length > 0 ? MeshData.Normals : 0)
        | (mesh.Uv.Length > 0 ? MeshData.UV : 0)
        | (mesh.Uv2.Length > 0 ? MeshData.UV2 : 0)
        | (mesh.Colors.Length > 0 ? MeshData.Colors : 0);

    private static void WriteVertices(BinaryWriter writer, Vector3[] vertices)
    {
        writer.Write(MemoryMarshal.AsBytes(vertices.AsSpan(0, 1)));
        foreach (Vector3 vertex in vertices.AsSpan(1))
        {
            // The casts below cut toward zero: 1 m is 163.835 steps, stored as 163.
            Vector3 steps = (vertex - vertices[0]) * short.MaxValue / VERT_MULTIPLICATOR;
            writer.Write((short)steps.X);
            writer.Write((short)steps.Y);
            writer.Write((short)steps.Z);
        }
    }

    private static void WriteNormal(BinaryWriter writer, Vector3 normal)
    {
        // Maps -1, 0 and 1 to 1, 128 and 255. Without the clamp a component of 1.1 would give
        // 267.7, too much for a byte.
        Vector3 steps = Vector3.Clamp(normal * 127 + new Vector3(128), Vector3.Zero, new Vector3(255));
        writer.Write((byte)steps.X);
        writer.Write((byte)steps.Y);
        writer.Write((byte)steps.Z);
    }

    private static void WriteUv(BinaryWriter writer, Vector2 uv)
    {
        writer.Write(HalfHelper.SingleToHalf(uv.X));
        writer.Write(HalfHelper.SingleToHalf(uv.Y));
    }
}
