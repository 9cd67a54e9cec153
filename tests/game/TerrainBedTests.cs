/*
 * Checks the heap of loose ground in a truck's cargo bed: its shape when full, its flow when
 * tipped, and its place in the world and in the save. The constructor makes a vehicle, a bed as
 * its child and a terrain of 16 by 32 cells through Create. The tests fill that terrain with
 * SpawnVehicleTerrain, pass frames and read the heights back. Row 0 lies at the rear and row 31 at
 * the front.
 */
using System.Numerics;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Persistence;
using Kr.Scene.Terrain;
using static Kr.Scene.Terrain.GroundType;

namespace Game.Tests;

public sealed class TerrainBedTests : TerrainFixture
{
    private readonly KrBulkCargoComponent bed;
    private readonly KrTerrain floor;

    public TerrainBedTests()
    {
        var truck = new SceneObject("truck").Add<KrVehicle>();
        truck.data.machineID = KrMachine.MachineID.Ostrin_A45_ArticulatedTruck;
        bed = new SceneObject("bed", truck.Object).Add<KrBulkCargoComponent>(b =>
        {
            b.machine = truck;
            (b.minBounds, b.maxBounds) = (new(-1, 0, -2), new(1, 0, 2));
            (b.maxHeightBack, b.maxHeightFront, b.maxHeightLeft, b.maxHeightRight, b.maxHeightCenter) = (0.4f, 1, 0.8f, 0.8f, 1.5f);
        });
        floor = Create();
    }

    /// <summary>
    /// Runs the steps in the order they depend on: the terrain gets its size and grid, then the
    /// height limits from the bed, and only then is it registered with the manager. The size of 2
    /// by 4 repeats the bounds given to the bed, so change both together. After SaveHeightData, a
    /// second call gives a terrain that already holds the saved load.
    /// </summary>
    private KrTerrain Create()
    {
        KrTerrain terrain = KrTerrain.CreateInstance(bed.Object);
        terrain.Init(new(2, 4), bed.textureSize, new(int.MinValue, int.MinValue), 0, NONE, false, 0, null, null, bed);
        terrain.CreateBulkCargoMinHeights();
        Manager.RegisterDynamicTerrain(terrain);
        return terrain;
    }

    /// <summary>
    /// Adds up the heights in the rows from fromRow up to, but without, toRow. Rows 0 to 8 are thus
    /// the rear quarter of the 32.
    /// </summary>
    private static float Load(KrTerrain bed, int fromRow, int toRow)
    {
        float sum = 0;
        for (int y = fromRow; y < toRow; y++)
            for (int x = 0; x < 16; x++) sum += bed.TopTerrain.GetHeightAtIndex(x, y);
        return sum;
    }

    [Fact]
    public void A_full_bed_has_the_shape_of_its_limits()
    {
        // The sum of the limits times the volume of one unit of height is just what fills each
        // cell to its limit.
        floor.SpawnVehicleTerrain(floor.stackData.minHeightsHeightSum * floor.HeightToVolumeMultiplier, SOIL_CARGO);

        Assert.Equal([NONE, SOIL_CARGO], Layers(floor));
        for (int i = 0; i < 16 * 32; i++) Assert.Equal(floor.stackData.minimumHeights[i], floor.TopTerrain.GetHeightAtIndex(i % 16, i / 16), 4);
        Assert.Equal(0.4f, floor.GetMinHeightAtIndex(8, 0), 3);
        Assert.Equal(1.5f, floor.GetMinHeightAtIndex(8, 16), 3);
        Assert.True(floor.GetRenderer!.Enabled);
        floor.TopTerrain.Unload(false);
        Assert.False(floor.GetRenderer!.Enabled);
    }

    [Fact]
    public void A_tipped_load_runs_to_the_rear_unless_it_is_locked()
    {
        floor.SpawnVehicleTerrain(3, SOIL_CARGO);
        double all = Sum(floor);
        float rear = Load(floor, 0, 8);
        bed.TiltAngle = 45;
        // While the lock is on, even a tilt of 45 degrees must not move anything, hence the exact
        // comparison after 20 frames.
        bed.lockFlowByFillstate = true;
        floor.UpdateVehicleTerrain(bed);
        Frames(20);
        Assert.Equal(rear, Load(floor, 0, 8));

        bed.lockFlowByFillstate = false;
        Frames(100);

        Assert.True(Load(floor, 0, 8) > rear * 1.8f, $"{rear} became {Load(floor, 0, 8)}");
        Assert.Equal(all, Sum(floor), 0.01);
    }

    [Fact]
    public void A_load_is_found_where_its_truck_is_and_kept_with_it()
    {
        TerrainFixture.Load();
        floor.SpawnVehicleTerrain(2, GRAVEL_CARGO);
        bed.Transform.SetPose(new(10, 52, 10), Turn.Euler(0, 90, 0));
        var above = new Vector3(11.9f, 53, 10.9f); // the front of the bed points east

        // The bed now reaches from 8 to 12 along x and from 9 to 11 along z. The point lies 3.9 of
        // 4 metres from the rear, and 3.9 / 4 * 32 = 31.2 gives row 31. Across, it is 0.1 of 2
        // metres from the edge, which gives column 0.
        KrTerrainTextureIndex found = KrTerrainManager.GetDynamicTerrainTextureIndices(above);
        Assert.Equal((0, 31), (found.x, found.y));
        Assert.Same(floor, KrTerrainManager.GetAnyTerrainAtWorldPosition(above));
        // At z = 12 the point is beside the bed, so the ground of the world answers instead of the
        // load.
        Assert.Equal(SOIL, KrTerrainManager.GetAnyTerrainAtWorldPosition(new(10, 53, 12))!.groundType);
        Frames(3);
        Assert.True(Physics.Raycast(new(10, 60, 10), -Vector3.UnitY, out RayHit hit, 20) && hit.Point.Y > 52.1f);

        floor.SaveHeightData(false);
        Assert.True(KrProfileManager.ActiveFiles!.Exists("Ostrin_A45_ArticulatedTruck_cargo.td"));
        KrTerrain again = Create();
        Assert.Equal(Sum(floor), Sum(again), 2.5); // centimetres
        Assert.Equal([NONE, GRAVEL_CARGO], Layers(again));
    }
}
