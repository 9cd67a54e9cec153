/*
 * Encodes one large mesh in SetUp and decodes the same bytes in each Run, so neither building nor
 * encoding is measured.
 */
using System.Numerics;
using Kr.Engine;
using Kr.FileSystem;

namespace Groundwork.Benchmarks;

/// <summary>Decodes the largest mesh that a file can hold, as a worker thread does.</summary>
internal sealed class MeshDecode : Benchmark
{
    private const int Vertices = 65535;

    private byte[] bytes = [];

    public override string Name => "mesh-decode";

    public override int Samples => 200;

    /// <summary>
    /// Positions vary with the index, while normals and UVs stay zero. The indices run 0, 0, 0, 1,
    /// 1, 1 and so on, 196,605 in all, so each triangle names one vertex three times.
    /// </summary>
    public override void SetUp() => bytes = KrMeshSerializer.WriteMeshComplete(new Mesh
    {
        Vertices = [.. Enumerable.Range(0, Vertices).Select(i => new Vector3(i % 150, i / 1000f, i / 500f))],
        Normals = new Vector3[Vertices],
        Uv = new Vector2[Vertices],
        Indices = [.. Enumerable.Range(0, 3 * Vertices).Select(i => i / 3)],
    })!;

    protected override void Run() => KrMeshSerializer.ReadMeshBuffered(bytes);
}
