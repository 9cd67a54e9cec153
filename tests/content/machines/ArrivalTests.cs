/*
 * Checks that a truck which is sent to a place with a heap of soil on it ends up standing upright.
 * The test builds the ground and the heap, registers a location around them with a single point to
 * stand on, sends the truck there and then watches how far it leans. A height of zero is the same
 * arrival on flat ground.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Scene.Terrain;
using static Kr.MachineSystem.KrMachine.MachineID;

namespace Content.Tests;

/// <summary>Machines that the map brings to a place.</summary>
public sealed class ArrivalTests : FleetFixture
{
    /// <summary>A flatbed arrived with half its wheels in a heap that a dozer had left there, leaned over and nearly fell.</summary>
    /// <param name="height">Of the heap, in metres.</param>
    [Theory, InlineData(0), InlineData(0.35f), InlineData(0.9f)]
    public void A_truck_that_is_brought_to_a_heap_stands_on_its_wheels(float height)
    {
        const float Texel = KrTerrainManager.SITE_TERRAIN_RESOLUTION, Middle = 12.5f, LeastUpright = 0.99f;
        new SceneObject("places").Add<KrLocationManager>();
        new SceneObject("room").Add<KrPositionManager>();
        Seconds(0.2f);
        KrMachine truck = Drive(Ostrin_T66_FlatbedTruck);
        KrTerrainManager.Instance.LoadTerrain(0, 0, 0, planar: true, GroundType.SOIL, Ground, fromBackup: false);
        Assert.True(KrTerrainManager.GetStaticTerrainAtWorldPosition(new(Middle, Ground, Middle), out KrTerrain? cell));
        // The heap covers x from 12.5 to 15 and z from 6 to 14, while the truck's point is at x
        // 12.5 and z 4, facing along z. So the heap begins at the truck's middle line and lies
        // under one side only.
        for (float x = Middle; x < Middle + 2.5f; x += Texel)
            for (float z = 6; z < 14; z += Texel)
                cell.SetHeightDeltaAtTextureIndex((int)(x / Texel), (int)(z / Texel), height, GroundType.SOIL, true);
        Seconds(1);
        Vector3[] outline = [new(8, 0, 0), new(8, 0, 25), new(17, 0, 25), new(17, 0, 0)];
        KrLocation? site = KrLocationManager.RegisterLocation("site", KrLocationType.MissionLocation, outline,
            [new(new(Middle, Ground + 0.05f, 4), Quaternion.Identity)], default, false, 0, false);
        Assert.True(truck.SetToLocation(site, includeGlobalPoints: false, calcDeliveryCost: false, SetObjectParams.ResetStore,
            instant: false));
        float least = 1;
        for (int i = 0; i < 40; i++)
        {
            // The worst lean within four seconds counts, so a truck that tips and then settles
            // again fails too. A least value of 0.99 allows about 8 degrees.
            Seconds(0.1f);
            least = MathF.Min(least, truck.MainTransform!.Up.Y);
        }
        Assert.True(least > LeastUpright, $"it leaned by {MathF.Acos(least) * 57.3f:0} degrees");
    }
}
