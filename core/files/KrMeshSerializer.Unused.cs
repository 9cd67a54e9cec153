/*
 * Adds helpers around the mesh format: a flag test, a buffer that grows, decoding into an existing
 * mesh, and raw array input and output. The typed array methods all go through WriteArray and
 * ReadArray, which store no length, so the caller has to keep the count elsewhere and pass it when
 * reading.
 */
using System.Runtime.InteropServices;

namespace Kr.FileSystem;

// What the delivered game never uses.
public static partial class KrMeshSerializer
{
    /// <summary>
    /// True when at least one bit is shared, not only when all are: Normals | UV (10) against UV |
    /// Colors (72) gives 8, so true.
    /// </summary>
    [Unused] public static bool Contains(MeshData flags, MeshData flag) => (flags & flag) != 0;

    /// <summary>Makes an array at least so long. What is in it stays.</summary>
    [Unused]
    public static void ResizeBuffer<T>(ref T[]? buffer, int length)
    {
        if (buffer is null) buffer = new T[length];
        else if (buffer.Length < length) Array.Resize(ref buffer, length);
    }

    /// <summary>Decodes into a mesh that is there already; it is gone when the data can't be a mesh.</summary>
    [Unused]
    public static void ReadMeshBuffered(ReadOnlySpan<byte> data, ref KrMesh? mesh)
    {
        // Data that ends too early throws here, before the caller's mesh is touched.
        KrMesh? read = ReadMeshBuffered(data);
        // An existing mesh is filled in place, so others who hold it see the new content.
        if (mesh is null || read is null) mesh = read;
        else mesh.Take(read);
    }

    // Arrays as they lie in memory, for files that need them exact.

    [Unused] public static void WriteIntArray(BinaryWriter writer, int[] values) => WriteArray(writer, values);

    [Unused] public static void WriteColor32Array(BinaryWriter writer, Color32[] values) => WriteArray(writer, values);

    [Unused] public static void WriteVector2Array(BinaryWriter writer, Vector2[] values) => WriteArray(writer, values);

    [Unused] public static void WriteVector3Array(BinaryWriter writer, Vector3[] values) => WriteArray(writer, values);

    [Unused] public static void WriteVector4Array(BinaryWriter writer, Vector4[] values) => WriteArray(writer, values);

    [Unused] public static int[] ReadIntArray(BinaryReader reader, int count) => ReadArray<int>(reader, count);

    [Unused] public static Color32[] ReadColor32Array(BinaryReader reader, int count) => ReadArray<Color32>(reader, count);

    [Unused] public static Vector2[] ReadVector2Array(BinaryReader reader, int count) => ReadArray<Vector2>(reader, count);

    [Unused] public static Vector3[] ReadVector3Array(BinaryReader reader, int count) => ReadArray<Vector3>(reader, count);

    [Unused] public static Vector4[] ReadVector4Array(BinaryReader reader, int count) => ReadArray<Vector4>(reader, count);

    private static void WriteArray<T>(BinaryWriter writer, T[] values) where T : unmanaged =>
        writer.Write(MemoryMarshal.AsBytes(values.AsSpan()));

    private static T[] ReadArray<T>(BinaryReader reader, int count) where T : unmanaged
    {
        Stream stream = reader.BaseStream;
        // An element takes at least one byte, so a count above the bytes left is refused before
        // memory is allocated for it. Smaller shortfalls with wider elements, and streams that
        // can't seek, are caught by ReadExactly.
        if (stream.CanSeek && count > stream.Length - stream.Position)
            throw new EndOfStreamException("The data ends in the middle of an array.");
        var values = new T[count];
        stream.ReadExactly(MemoryMarshal.AsBytes(values.AsSpan()));
        return values;
    }
}
