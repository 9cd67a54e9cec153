/*
 * Sets a flat field that can be dug into a wider land, and lets derived journeys place machines,
 * aim the camera, pile up ground and measure it. Begin builds the scene and sets site and camera,
 * then Open waits until the ground can be used. Take and Look count from the field's middle, but
 * Heap wants a world position.
 */
using System.Numerics;
using Kr;
using Kr.Content;
using Kr.Content.Machines;
using Kr.Content.World.TestTrack;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Scene.Terrain;

namespace Journeys;

/// <summary>A journey on a field of 50 by 50 metres that can be dug, with the company's machines.</summary>
public abstract class EarthJourney : Journey
{
    protected const float Floor = 20;

    protected static readonly Vector3 Field = new(1025, Floor, 1025);

    private KrTerrainSite site = null!;
    private Camera camera = null!;

    /// <summary>Cubic metres of ground, all kinds together.</summary>
    protected static double Earth
    {
        get
        {
            // Climbs from each grid entry through overlyingTerrain, since layers lie on one
            // another; each Volume needs its own layer's multiplier before they can be added.
            double sum = 0;
            foreach (int id in KrTerrainManager.terrainGridIds)
                for (KrTerrain? layer = KrTerrainManager.terrainGrid[id]; layer; layer = layer.overlyingTerrain)
                    sum += layer.Volume * layer.HeightToVolumeMultiplier;
            return sum;
        }
    }

    protected override void Begin()
    {
        // The land's opening and the site must stay the same square, 25 metres to each side of
        // Field; Describe counts from that edge too.
        BuildManagers();
        var root = new SceneObject("Place");
        root.Transform.Position = Field;
        var land = new Land(static (x, z) => Describe(x, z)) { Opening = (-25, -25, 25, 25) };
        land.Build(root, (80, 1, true), (240, 4, false), (720, 12, false), (2160, 36, false));
        site = root.Add<KrTerrainSite>(s => s.Cover(Field - new Vector3(25, 0, 25), 50, 50));
        new SceneObject("Sun").Add<SunLight>().Transform.LocalRotation = Turn.Euler(29, 22, 0);
        Sky.Exposure = 1.5f;
        camera = new SceneObject("Camera") { Tag = "MainCamera" }.Add<Camera>(c =>
        {
            c.FieldOfView = 45;
            c.Far = 12000;
        });
    }

    private static Spot Describe(float x, float z)
    {
        // Metres beyond the field's edge, below 0 inside it. At x = 28, z = 0 it is 3: the ground
        // is half countryside, but has only 1/30 of its height. The land stays level up to 27
        // metres from the middle, so it meets the field without a step.
        float outside = Math.Max(MathF.Abs(x), MathF.Abs(z)) - 25, wild = Math.Clamp(outside / 6, 0, 1);
        Spot spot = Countryside.Describe(x, z);
        return Spot.Mix(new(0, Soil: 0.95f, Gravel: 0.12f), spot,
            wild) with { Height = spot.Height * Math.Clamp((outside - 2) / 30, 0, 1) };
    }

    protected void Open()
    {
        AwaitManagers();
        Until(() => site.IsReady, "the ground is there");
    }

    /// <summary>Puts a machine on the field, relative to its middle, and the player into it.</summary>
    protected KrMachine Take(KrMachine.MachineID id, Vector3 at = default, float heading = 0)
    {
        KrMachine machine = Spawn(id, Field + at, heading);
        TakeControl(machine);
        return machine;
    }

    /// <summary>Both relative to the field's middle.</summary>
    protected void Look(Vector3 from, Vector3 to)
    {
        camera.Transform.Position = Field + from;
        camera.Transform.LookAt(Field + to);
    }

    internal static void Heap(Vector3 at, float height, GroundType material)
    {
        // A cone that falls 0.65 metres per metre: a height of 1.3 reaches 2 metres out and is
        // 0.65 high halfway. Corners of the square beyond it give no top above 0 and are left
        // alone.
        const float Step = KrTerrainManager.SITE_TERRAIN_RESOLUTION, Fall = 0.65f;
        float reach = height / Fall;
        for (float x = -reach; x <= reach; x += Step)
            for (float z = -reach; z <= reach; z += Step)
                if (height - Fall * MathF.Sqrt(x * x + z * z) is > 0 and var top)
                    KrTerrainManager.SetHeightDeltaAtWorldPosition(at + new Vector3(x, 0, z), top, material, true);
    }
}
