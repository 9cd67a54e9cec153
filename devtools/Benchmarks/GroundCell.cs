using System.Numerics;
using Kr.Engine;
using Kr.Scene.Terrain;

namespace Groundwork.Benchmarks;

/// <summary>One cell of ground after a bite of a bucket: its edits, its picture and its solid surface.</summary>
internal sealed class GroundCell : Benchmark
{
    private static readonly Vector3 middle = new(1012, 20, 1012);

    private KrTerrain cell = null!;
    private int bite;

    public override string Name => "ground";

    public override void SetUp()
    {
        new SceneObject("Ground manager").Add<KrTerrainManager>();
        GameLoop.Run(seconds: 0.2f);
        cell = KrTerrainManager.Instance.LoadTerrain(40, 40, 0, true, GroundType.SOIL, middle.Y, false);
        GameLoop.Run(seconds: 0.2f);
    }

    protected override void Run()
    {
        Bite();
        cell.stackData.terrainCollider!.UpdateCollider();
    }

    /// <summary>Takes a little from 100 texels in one place, lays it down in another, and smooths both.</summary>
    private void Bite()
    {
        const float Texel = KrTerrainManager.SITE_TERRAIN_RESOLUTION;
        float depth = bite++ / 100 % 2 == 0 ? 0.02f : -0.02f;
        for (int i = 0; i < 100; i++)
        {
            Vector3 at = middle + new Vector3(i % 10, 0, i / 10) * Texel;
            float dug = KrTerrainManager.SetHeightDeltaAtWorldPosition(at, -depth, true);
            KrTerrainManager.AddStateAtWorldPosition(at,
                TerrainDataState.TOUCHED | TerrainDataState.QUAD_STEEPNESS | TerrainDataState.EXCAVATED, true);
            KrTerrainManager.SetHeightDeltaAtWorldPosition(at + new Vector3(-5, 0, 3), -dug, true);
            if (i % 10 == 0) KrTerrainManager.SmoothTerrainAtWorldPosition(at, 0.3f, true);
        }
    }
}
