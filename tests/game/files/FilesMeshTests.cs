/*
 * Pins down the binary mesh format of KrMeshSerializer and the half floats of HalfHelper. The mesh
 * tests write a Mesh, compare bytes at fixed offsets and read it back, so a change of layout fails
 * here even if writer and reader still agree. Meshes that do not fit the format must give null,
 * not an exception.
 */
using System.Numerics;
using Kr.Engine;
using Kr.FileSystem;

namespace Game.Tests;

public class FilesMeshTests
{
    [Fact]
    public void The_smallest_mesh_is_45_bytes()
    {
        // Nine bytes of head, 12 for the vertex as three floats and 24 for the bounds make 45.
        byte[] bytes = KrMeshSerializer.WriteMeshComplete(new Mesh { Vertices = [Vector3.Zero] })!;
        Assert.Equal([1, 0, 0, 0, 0, 0, 0, 0, 0x80, .. new byte[36]], bytes);
    }

    [Fact]
    public void Meshes_are_stored_in_steps()
    {
        var mesh = new Mesh
        {
            Vertices = [Vector3.Zero, new(1, -1, 0.5f), new(200, -200, 0)],
            Normals = [Vector3.UnitZ, new(0.5f, -0.5f, 0), new(-2, 0, 1)],
            Uv = [new(0.25f, 0.75f), default, default],
            Colors = [new(1, 2, 3, 4), default, default],
            Indices = [0, 1, 2],
        };
        byte[] bytes = KrMeshSerializer.WriteMeshComplete(mesh)!;

        // The first vertex fills bytes 9 to 20 as floats; later ones take three 16-bit steps of
        // 200/32767. So 1 becomes 163 (A300) and 0.5 is cut to 81 (5100), which read back as
        // 0.99490 and 0.49440, while 200 is exactly 32767 (FF7F).
        Assert.Equal("A3005DFF5100" + "FF7F01800000", Convert.ToHexString(bytes, 21, 12));
        // Normals take a byte per axis: 0 is 80, 1 is FF, 0.5 is BF, and -2 is clamped to 00.
        Assert.Equal("8080FF" + "BF4080" + "0080FF", Convert.ToHexString(bytes, 33, 9));
        // Two half floats, low byte first: 0x3400 is 0.25 and 0x3A00 is 0.75.
        Assert.Equal("0034003A", Convert.ToHexString(bytes, 42, 4));

        Mesh read = KrMeshSerializer.ReadMeshBuffered(bytes)!.GetMesh();
        AssertNear(new(0.99490f, -0.99490f, 0.49440f), read.Vertices[1]);
        Assert.Equal(new(200, -200, 0), read.Vertices[2]);
        Assert.Equal(Vector3.UnitZ, read.Normals[0]);
        Assert.Equal((mesh.Uv[0], mesh.Colors[0], mesh.Bounds), (read.Uv[0], read.Colors[0], read.Bounds));
        Assert.Equal(mesh.Indices, read.Indices);
        Assert.Empty(read.Uv2);
    }

    [Fact]
    public void Tangents_are_read_where_a_file_has_them()
    {
        // Built by hand: head, a vertex of 12 bytes, then a tangent of four floats whose last,
        // 0000803F, is 1. Without stored bounds the reader leaves them at their default.
        byte[] bytes = [1, 0, 0, 0, 0, 0, 0, 0, 4, .. new byte[12], .. new byte[12], 0, 0, 0x80, 0x3F];
        KrMeshSerializer.KrMesh mesh = KrMeshSerializer.ReadMeshBuffered(bytes)!;
        Assert.Equal([Vector4.UnitW], mesh.tangents);
        Assert.Equal(default, mesh.bounds);
    }

    [Fact]
    public void The_largest_mesh_comes_back_and_a_larger_one_is_refused()
    {
        Assert.Equal(65535,
            KrMeshSerializer.ReadMeshBuffered(
                KrMeshSerializer.WriteMeshComplete(new Mesh { Vertices = new Vector3[65535] }))!.vertices.Length);
        Assert.Null(KrMeshSerializer.WriteMeshComplete(new Mesh { Vertices = new Vector3[65536] }));
    }

    [Fact]
    public void What_can_not_be_stored_is_refused()
    {
        Assert.Null(KrMeshSerializer.WriteMeshComplete(null));
        Assert.Null(KrMeshSerializer.WriteMeshComplete(new Mesh()));
        // 201 lies just outside the range of 200 that a 16-bit step can reach.
        Assert.Null(KrMeshSerializer.WriteMeshComplete(new Mesh { Vertices = [Vector3.Zero, new(0, 201, 0)] }));
        Assert.Null(KrMeshSerializer.WriteMeshComplete(new Mesh { Vertices = [Vector3.Zero, new(0, float.NaN, 0)] }));
        Assert.Null(KrMeshSerializer.WriteMeshComplete(new Mesh { Vertices = [Vector3.Zero], Indices = [0, 0, 1] }));
        Assert.Null(KrMeshSerializer.WriteMeshComplete(new Mesh { Vertices = [Vector3.Zero], Normals = new Vector3[2] }));
    }

    /// <summary>
    /// Extra bits are dropped, not rounded: 65535 stays at the largest half, 65504, and
    /// 1.000732421875, three quarters of the way to the next half, stays 1. Infinity starts at
    /// 65536, and half of the smallest subnormal becomes 0.
    /// </summary>
    [Theory]
    [InlineData(1f, 0x3C00)]
    [InlineData(-2f, 0xC000)]
    [InlineData(65504f, 0x7BFF)]
    [InlineData(65535f, 0x7BFF)]
    [InlineData(65536f, 0x7C00)]
    [InlineData(float.NegativeInfinity, 0xFC00)]
    [InlineData(5.960464477539063e-08f, 0x0001)]
    [InlineData(2.9802322387695312e-08f, 0x0000)]
    [InlineData(6.103515625e-05f, 0x0400)]
    [InlineData(-0f, 0x8000)]
    [InlineData(0.1f, 0x2E66)]
    [InlineData(1.000732421875f, 0x3C00)]
    public void Half_floats_are_cut_off(float value, int half) => Assert.Equal(half, HalfHelper.SingleToHalf(value));

    [Fact]
    public void Every_half_float_comes_back()
    {
        // The counter is an int because a ushort would wrap to 0 after 65535 and the loop would
        // not end.
        for (int half = 0; half <= ushort.MaxValue; half++)
        {
            float value = HalfHelper.HalfToSingle((ushort)half);
            if (float.IsNaN(value)) Assert.True(float.IsNaN(HalfHelper.HalfToSingle(HalfHelper.SingleToHalf(value))));
            else Assert.Equal(half, HalfHelper.SingleToHalf(value));
        }
    }

    private static void AssertNear(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 1e-5f, $"{actual}");
}
