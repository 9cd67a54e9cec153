/*
 * Decodes the bytes that WriteMeshComplete makes into plain arrays, which GetMesh later turns into
 * a scene mesh. ReadMeshBuffered drives it: each call of Take cuts the next values off the front
 * of one span, so the order of the calls is the format itself. The parts carry no sizes of their
 * own; these follow from the two counts and the flags at the start. Wrong counts or indices end in
 * Refuse with null, data that is too short in an exception.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Kr.FileSystem;

public static partial class KrMeshSerializer
{
    /// <summary>A decoded mesh that has not been in touch with the scene yet.</summary>
    public sealed class KrMesh
    {
        public MeshData meshDataFlags;
        /// <summary>
        /// Parts that the data lacks keep these empty arrays, so GetMesh has no null to pass on.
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
            // A new field needs a line here too, or it would keep its old value.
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
        if (vertexCount is < 1 or > MAX_VERTICES) return Refuse("Invalid vertex count in the mesh data!");
        // The limits also keep the products in Take small: 65535 tangents of 16 bytes are 1048560,
        // far from overflowing an int.
        if (indexCount is < 0 or > MAX_INDICES) return Refuse("Invalid triangle count in the mesh data!");
        var mesh = new KrMesh { meshDataFlags = Take<MeshData>(ref data, 1)[0] };
        mesh.vertices = ReadVertices(ref data, vertexCount);
        if (Has(MeshData.Normals)) mesh.normals = ReadNormals(Take<byte>(ref data, 3 * vertexCount));
        if (Has(MeshData.Tangents)) mesh.tangents = Take<Vector4>(ref data, vertexCount).ToArray();
        if (Has(MeshData.UV)) mesh.uv = ReadUvs(Take<ushort>(ref data, 2 * vertexCount));
        if (Has(MeshData.UV2)) mesh.uv2 = ReadUvs(Take<ushort>(ref data, 2 * vertexCount));
        if (Has(MeshData.Colors)) mesh.colors32 = Take<Color32>(ref data, vertexCount).ToArray();
        mesh.triangles = Take<int>(ref data, indexCount).ToArray();
        if (Has(MeshData.Bounds)) mesh.bounds = Take<Bounds>(ref data, 1)[0];
        // As an unsigned number -1 is 4294967295, so one comparison catches negative indices as
        // well as those past the last vertex.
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
        // A lone vertex has no steps; Take then gets a count of 0 and the loop does not run.
        ReadOnlySpan<short> steps = Take<short>(ref data, 3 * (count - 1));
        for (int i = 1; i < count; i++)
        {
            var offset = new Vector3(steps[3 * i - 3], steps[3 * i - 2], steps[3 * i - 1]);
            // Undoes WriteVertices: a step of 163 gives 163 * 200 / 32767, about 0.995 m from the
            // first vertex.
            vertices[i] = first + offset * VERT_MULTIPLICATOR / short.MaxValue;
        }
        return vertices;
    }

    private static Vector3[] ReadNormals(ReadOnlySpan<byte> steps)
    {
        var normals = new Vector3[steps.Length / 3];
        // Bytes 1, 128 and 255 become -1, 0 and 1.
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
        // A view of the caller's bytes, not a copy; arrays that the mesh keeps are therefore made
        // with ToArray or computed anew.
        ReadOnlySpan<T> values = MemoryMarshal.Cast<byte, T>(data[..size]);
        data = data[size..];
        return values;
    }
}
