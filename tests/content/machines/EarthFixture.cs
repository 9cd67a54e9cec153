using System.Numerics;
using Kr;
using Kr.Content.Machines;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Scene.Terrain;

namespace Content.Tests;

/// <summary>A site, 50 m by 50 m, for machines that shape the ground by the player's levers.</summary>
public abstract class EarthFixture : FleetFixture
{
    protected const float Site = 20, Texel = KrTerrainManager.SITE_TERRAIN_RESOLUTION;

    protected EarthFixture()
    {
        KrTerrainSite site = new SceneObject("site").Add<KrTerrainSite>(s => s.Cover(new(100, Site, 100), 50, 50));
        for (int i = 0; i < 200 && !site.IsReady; i++) Seconds(Clock.Step);
        Assert.True(site.IsReady);
    }

    protected static KrMachine Work(KrMachine.MachineID id, Vector3 place)
    {
        KrMachine machine = Resources.Create($"KrVehicles/{id}", place, Quaternion.Identity)!.Get<KrMachine>()!;
        machine.Init();
        TakeSeat(machine);
        return machine;
    }

    protected static double Earth() =>
        KrTerrainManager.terrainGridIds.Sum(static id => KrTerrainManager.terrainGrid[id]!.Volume) * Texel * Texel;

    protected static void Tracks(float speed)
    {
        Push("TrackLeft", speed);
        Push("TrackRight", speed);
    }

    protected static float HeightAt(Vector3 place) => KrTerrainManager.GetTerrainHeightAtPosition(place) - Site;

    protected static bool Is(Vector3 place, TerrainDataState state) => (KrTerrainManager.GetStateAtWorldPosition(place) & state) == state;

    /// <summary>A cone.</summary>
    protected static void Heap(Vector3 middle, float height)
    {
        for (int i = -20; i <= 20; i++)
            for (int j = -20; j <= 20; j++)
                KrTerrainManager.SetHeightDeltaAtWorldPosition(middle + new Vector3(i, 0, j) * Texel,
                    MathF.Max(0, height - 0.14f * MathF.Sqrt(i * i + j * j)), GroundType.SOIL, false);
    }
}
