/*
 * Turns meshes into a compact block of bytes and back. Writing goes through FindFault first, then
 * puts down both counts, a byte of flags and the arrays in one fixed order; reading takes them off
 * in that same order, so a change to one side needs the same change on the other. The flags tell
 * the reader which optional arrays follow, as nothing else marks where one ends and the next
 * begins. Decoding yields a KrMesh, which only holds the data, and GetMesh makes the real mesh of
 * it in a separate step.
 */
using System.Runtime.CompilerServices;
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
    /// The index limit is three times the vertex limit: 3 * 65535 = 196605.
    /// </summary>
    private const int MaxVertices = 65535, MaxIndices = 196605;

    /// <summary>What a stored mesh holds besides vertices and triangles.</summary>
    [Flags]
    public enum MeshData : byte { Normals = 2, Tangents = 4, UV = 8, UV1 = 16, UV2 = 32, Colors = 64, Bounds = 128 }

    /// <summary>Encodes a mesh; null, with the reason in the log, when it can't be stored.</summary>
    public static byte[]? WriteMeshComplete(Mesh? mesh)
    {
        // Must come first: the code below relies on a mesh that is not null, has a first vertex
        // and has arrays of matching length.
        if (FindFault(mesh) is { } fault)
        {
            Log.Error(fault, mesh);
            return null;
        }
        mesh!.RecalculateBounds();
        using var stream = new MemoryStream();
        using var writer = new BinaryWriter(stream);
        writer.Write(mesh.Vertices.Length);
        writer.Write(mesh.Indices.Length);
        writer.Write((byte)FlagsOf(mesh));
        WriteVertices(writer, mesh.Vertices);
        // An empty array writes nothing, which agrees with its flag being left out by FlagsOf.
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
        if (count > MaxVertices) return "Invalid vertex count in the mesh data! Too many Verteces : " + count;
        if (indexCount > MaxIndices) return "Invalid triangle count in the mesh data! Too many Triangles : " + indexCount;
        // The cast turns a negative index into a huge number, -1 into 4294967295, so one
        // comparison covers both ends of the range.
        if (mesh.Indices.Any(index => (uint)index >= count)) return "Invalid mesh data! A triangle has a vertex that is not there.";
        int[] lengths = [mesh.Normals.Length, mesh.Uv.Length, mesh.Uv2.Length, mesh.Colors.Length];
        // An optional array is either empty or has one entry for each vertex, since the reader
        // works out its size from the vertex count alone.
        if (lengths.Any(length => length != 0 && length != count)) return "Invalid mesh data! Some vertices lack what others have.";
        Vector3 first = mesh.Vertices[0], farthest = new(VERT_MULTIPLICATOR);
        // This limit keeps the steps in WriteVertices within a short. A NaN coordinate fails the
        // comparison, too, and so refuses the mesh.
        bool isSmall = mesh.Vertices.All(vertex => Vector3.LessThanOrEqualAll(Vector3.Abs(vertex - first), farthest));
        return isSmall ? null : "Invalid mesh data! A vertex is farther than 200 m from the first one.";
    }

    /// <summary>
    /// Tangents are never flagged, as they aren't written. A mesh with normals and the first
    /// texture coordinates gets 128 + 2 + 8 = 138.
    /// </summary>
    private static MeshData FlagsOf(Mesh mesh) =>
        MeshData.Bounds
        | (mesh.Normals.Length > 0 ? MeshData.Normals : 0)
        | (mesh.Uv.Length > 0 ? MeshData.UV : 0)
        | (mesh.Uv2.Length > 0 ? MeshData.UV2 : 0)
        | (mesh.Colors.Length > 0 ? MeshData.Colors : 0);

    private static void WriteVertices(BinaryWriter writer, Vector3[] vertices)
    {
        // The first vertex is stored as three full floats, because the others are only offsets
        // from it.
        writer.Write(MemoryMarshal.AsBytes(vertices.AsSpan(0, 1)));
        foreach (Vector3 vertex in vertices.AsSpan(1))
        {
            // An offset of 200 becomes 32767. One of 1 becomes 163.8, which the cast cuts to 163,
            // and reads back as about 0.995.
            Vector3 steps = (vertex - vertices[0]) * short.MaxValue / VERT_MULTIPLICATOR;
            writer.Write((short)steps.X);
            writer.Write((short)steps.Y);
            writer.Write((short)steps.Z);
        }
    }

    private static void WriteNormal(BinaryWriter writer, Vector3 normal)
    {
        // Maps -1 to 1, 0 to 128 and 1 to 255, so that zero survives exactly. The clamp keeps
        // components of overlong normals from leaving the range of a byte.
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

    /// <summary>A decoded mesh that has not been in touch with the scene yet.</summary>
    public sealed class KrMesh
    {
        public MeshData meshDataFlags;
        /// <summary>
        /// Parts that the data lacks stay empty arrays, not null.
        /// </summary>
        public Vector3[] vertices = [], normals = [];
        public Vector4[] tangents = [];
        public Vector2[] uv = [], uv2 = [];
        public Color32[] colors32 = [];
        public int[] triangles = [];
        public Bounds bounds;

        /// <summary>Becomes what another one is; both share their arrays.</summary>
        internal void Take(KrMesh other)
        {
            meshDataFlags = other.meshDataFlags;
            vertices = other.vertices;
            normals = other.normals;
            tangents = other.tangents;
            uv = other.uv;
            uv2 = other.uv2;
            colors32 = other.colors32;
            triangles = other.triangles;
            bounds = other.bounds;
        }

        /// <summary>Main thread only.</summary>
        public Mesh GetMesh() => new()
        {
            Vertices = vertices, Normals = normals, Tangents = tangents, Uv = uv, Uv2 = uv2, Colors = colors32,
            Indices = triangles, Bounds = bounds,
        };
    }

    /// <summary>
    /// Decodes a mesh on any thread; null, with the reason in the log, when the data can't be a mesh. Data that ends too early fails.
    /// </summary>
    public static KrMesh? ReadMeshBuffered(ReadOnlySpan<byte> data)
    {
        int vertexCount = Take<int>(ref data, 1)[0], indexCount = Take<int>(ref data, 1)[0];
        // Both counts are checked before they are multiplied into sizes, so the products below
        // stay far from overflow; the largest block, the tangents, is 65535 * 16 = 1048560 bytes.
        if (vertexCount is < 1 or > MaxVertices) return Refuse("Invalid vertex count in the mesh data!");
        if (indexCount is < 0 or > MaxIndices) return Refuse("Invalid triangle count in the mesh data!");
        var mesh = new KrMesh { meshDataFlags = Take<MeshData>(ref data, 1)[0] };
        mesh.vertices = ReadVertices(ref data, vertexCount);
        if (Has(MeshData.Normals)) mesh.normals = ReadNormals(Take<byte>(ref data, 3 * vertexCount));
        // WriteMeshComplete never sets this flag, but data that has it carries 16 bytes for each
        // vertex here, which must be consumed to keep the later blocks in step.
        if (Has(MeshData.Tangents)) mesh.tangents = Take<Vector4>(ref data, vertexCount).ToArray();
        if (Has(MeshData.UV)) mesh.uv = ReadUvs(Take<ushort>(ref data, 2 * vertexCount));
        if (Has(MeshData.UV2)) mesh.uv2 = ReadUvs(Take<ushort>(ref data, 2 * vertexCount));
        if (Has(MeshData.Colors)) mesh.colors32 = Take<Color32>(ref data, vertexCount).ToArray();
        mesh.triangles = Take<int>(ref data, indexCount).ToArray();
        if (Has(MeshData.Bounds)) mesh.bounds = Take<Bounds>(ref data, 1)[0];
        // Indices from the data are checked like those in FindFault, so a mesh with an index
        // outside its vertices isn't handed out.
        bool isWhole = !Array.Exists(mesh.triangles, index => (uint)index >= vertexCount);
        return isWhole ? mesh : Refuse("Invalid mesh data! A triangle has a vertex that is not there.");

        bool Has(MeshData part) => (mesh.meshDataFlags & part) != 0;
    }

    private static KrMesh? Refuse(string reason)
    {
        Log.Error(reason);
        return null;
    }

    private static Vector3[] ReadVertices(ref ReadOnlySpan<byte> data, int count)
    {
        var vertices = new Vector3[count];
        Vector3 first = vertices[0] = Take<Vector3>(ref data, 1)[0];
        // Needs a count of at least 1, which the caller has checked. With exactly 1 it takes no
        // steps and the loop doesn't run.
        ReadOnlySpan<short> steps = Take<short>(ref data, 3 * (count - 1));
        for (int i = 1; i < count; i++)
        {
            // The steps begin with the second vertex: i = 1 uses 0 to 2, i = 2 uses 3 to 5.
            var offset = new Vector3(steps[3 * i - 3], steps[3 * i - 2], steps[3 * i - 1]);
            vertices[i] = first + offset * VERT_MULTIPLICATOR / short.MaxValue;
        }
        return vertices;
    }

    /// <summary>
    /// Undoes WriteNormal: 255 gives 1, 128 gives 0, and a clamped 0 gives about -1.008. Results
    /// aren't normalized again.
    /// </summary>
    private static Vector3[] ReadNormals(ReadOnlySpan<byte> steps)
    {
        var normals = new Vector3[steps.Length / 3];
        for (int i = 0; i < normals.Length; i++)
            normals[i] = (new Vector3(steps[3 * i], steps[3 * i + 1], steps[3 * i + 2]) - new Vector3(128)) / 127;
        return normals;
    }

    private static Vector2[] ReadUvs(ReadOnlySpan<ushort> halves)
    {
        var uvs = new Vector2[halves.Length / 2];
        for (int i = 0; i < uvs.Length; i++)
            uvs[i] = new Vector2(HalfHelper.HalfToSingle(halves[2 * i]), HalfHelper.HalfToSingle(halves[2 * i + 1]));
        return uvs;
    }

    /// <summary>The next <paramref name="count"/> values, which move on the data.</summary>
    private static ReadOnlySpan<T> Take<T>(ref ReadOnlySpan<byte> data, int count) where T : unmanaged
    {
        int size = count * Unsafe.SizeOf<T>();
        if (size > data.Length) throw new EndOfStreamException("The data ends in the middle of a mesh.");
        // A view of the same memory, not a copy, so whoever keeps the values has to copy or
        // convert them, as the callers do.
        ReadOnlySpan<T> values = MemoryMarshal.Cast<byte, T>(data[..size]);
        // Moves the caller's own span forward, which is why the order of the Take calls is the
        // order of the format.
        data = data[size..];
        return values;
    }
}
