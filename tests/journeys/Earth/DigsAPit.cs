/*
 * Digs and heaps by calling the terrain functions directly, without a machine, and checks the
 * volume at the end. Begin builds flat ground inside a ring of countryside; Play then removes nine
 * layers with Scoop and empties the imaginary bucket with Dump after each row. The field carried
 * links the two: both book the height change that the terrain reports, so the ground and the
 * bucket together should stay constant.
 */
using System.Numerics;
using Kr;
using Kr.Content;
using Kr.Content.World.TestTrack;
using Kr.Engine;
using Kr.Scene.Terrain;

namespace Journeys;

/// <summary>A pit is dug where four cells of ground meet, and what comes out of it is heaped beside it. No earth is lost.</summary>
public sealed class DigsAPit : Journey
{
    private const float Floor = 20;

    /// <summary>
    /// Static fields are set in the order they are written, so middle has to come before pit and
    /// heap.
    /// </summary>
    private static readonly Vector3 middle = new(1025, Floor, 1025), pit = middle + new Vector3(3, 0, -1),
        heap = middle + new Vector3(-9, 0, 5);

    private KrTerrainSite site = null!;
    private Camera camera = null!;
    /// <summary>
    /// Cubic metres in the bucket: Scoop adds to it and Dump takes from it.
    /// </summary>
    private double carried;

    protected override void Begin()
    {
        MainScene.Build(typeof(KrTerrainManager));
        var root = new SceneObject("Place");
        root.Transform.Position = middle;
        // The opening of 25 to each side is the same square of 50 by 50 that the terrain site
        // covers below; change both together.
        var land = new Land(static (x, z) => Describe(x, z)) { Opening = (-25, -25, 25, 25) };
        land.Build(root, (80, 1, true), (240, 4, false), (720, 12, false), (2160, 36, false));
        site = root.Add<KrTerrainSite>(s => s.Cover(middle - new Vector3(25, 0, 25), 50, 50));
        var sun = new SceneObject("Sun");
        sun.Transform.LocalRotation = Turn.Euler(29, 22, 0);
        sun.Add<SunLight>();
        Sky.Exposure = 1.5f;
        camera = FreeCamera.Create(middle + new Vector3(14.2f, 3.6f, -11.6f), middle + new Vector3(2.2f, 0.2f, 0));
    }

    private static Spot Describe(float x, float z)
    {
        // Distance beyond the square's edge, negative inside. The ground's look blends into
        // countryside over 6 m, while hills start 2 m out and reach full height at 32 m. At x =
        // 40, z = 0, outside is 15, wild is 1 and the height is 13/30 of the countryside's.
        float outside = Math.Max(MathF.Abs(x), MathF.Abs(z)) - 25, wild = Math.Clamp(outside / 6, 0, 1);
        Spot spot = Countryside.Describe(x, z);
        return Spot.Mix(new(0, Soil: 0.95f, Gravel: 0.12f), spot,
            wild) with { Height = spot.Height * Math.Clamp((outside - 2) / 30, 0, 1) };
    }

    protected override void Play()
    {
        Until(() => site.IsReady, "the ground is there");
        Shot untouched = Picture("before");
        double before = Earth();

        // The fixed seed repeats the same scatter in each run, which keeps the pictures
        // comparable.
        var random = new Random(5);
        for (int layer = 0; layer < 9; layer++)
            for (float x = -3.3f; x <= 3.3f; x += 0.8f)
            {
                for (float z = -2.4f; z <= 2.4f; z += 0.35f) Scoop(pit + new Vector3(x + random.NextSingle() * 0.1f, 0, z), 0.3f);
                while (carried > 0.5) Dump(heap + new Vector3(random.NextSingle() - 0.5f, 0, random.NextSingle() - 0.5f) * 1.4f);
            }
        Check(KrTerrainManager.GetTerrainHeightAtPosition(pit) < Floor - 2, "the pit is deep");
        Pass(8);
        Shot dug = Picture("pit");
        Check(dug.Changed(untouched, dug.Part(0.35f, 0.4f, 0.65f, 0.7f)) > 0.5f, "pit and heap are seen");
        Check(dug.Changed(untouched, dug.Part(0, 0, 1, 0.25f)) < 0.1f, "the ground before them is as it was");
        Look(new(3, 1.7f, 1), new(3, -1.2f, -3));
        Picture("inside");
        Look(new(-3.5f, 2.2f, -3.5f), new(-9, 0.7f, 5));
        Picture("heap");
        // Earth here is a bare sum of heights, so carried is divided by the texel's area to bring
        // it to the same unit.
        CheckNear(0, (float)(Earth() + carried / Texel - before), 0.5f, "earth lost, in texels of a metre");
    }

    private void Look(Vector3 from, Vector3 to)
    {
        camera.Transform.Position = middle + from;
        camera.Transform.LookAt(middle + to);
    }

    private const double Texel = KrTerrainManager.SITE_TERRAIN_RESOLUTION * KrTerrainManager.SITE_TERRAIN_RESOLUTION;

    private static double Earth() => KrTerrainManager.terrainGridIds.Sum(id => KrTerrainManager.terrainGrid[id]!.Volume);

    /// <summary>One bite of a bucket.</summary>
    private void Scoop(Vector3 at, float depth)
    {
        const float R = KrTerrainManager.SITE_TERRAIN_RESOLUTION;
        // A bite is seven texels by three and shallower towards its ends: with a depth of 0.3 the
        // middle loses 0.3 and the outermost texels, at a factor of 0.4, lose 0.12.
        for (int i = -3; i <= 3; i++)
            for (int j = -1; j <= 1; j++)
            {
                Vector3 texel = at + new Vector3(i * R, 0, j * R);
                // Texels already more than 2.6 below the floor are left alone, which limits the
                // pit's depth.
                if (KrTerrainManager.GetTerrainHeightAtPosition(texel) < Floor - 2.6f) continue;
                // The returned change is negative when digging, so subtracting it fills the
                // bucket. Booking the returned value instead of the wanted one keeps the balance
                // right where the two differ.
                carried -= KrTerrainManager.SetHeightDeltaAtWorldPosition(texel, -depth * (1 - MathF.Abs(i) / 5f), true) * Texel;
                KrTerrainManager.AddStateAtWorldPosition(texel, (TerrainDataState)13, true);
            }
        // Smoothing is not booked in carried, so the final balance also relies on it keeping the
        // volume.
        KrTerrainManager.SmoothTerrainAtWorldPosition(at, 0.3f, true);
    }

    /// <summary>Half a cubic metre falls from the bucket.</summary>
    private void Dump(Vector3 at)
    {
        // The shares below form a bell whose sum is about π × 12.5, or 39.3. Dividing by 39.4
        // texels' worth of area therefore makes the whole heap about half a cubic metre.
        const float R = KrTerrainManager.SITE_TERRAIN_RESOLUTION, Most = 0.5f / ((float)Texel * 39.4f);
        for (int i = -8; i <= 8; i++)
            for (int j = -8; j <= 8; j++)
            {
                Vector3 texel = at + new Vector3(i * R, 0, j * R);
                float share = MathF.Exp(-(i * i + j * j) / 12.5f);
                // Cuts the bell off at roughly 6.6 texels from its middle, which leaves the heap
                // slightly under the half cubic metre; carried follows what was really laid.
                if (share < 0.03f) continue;
                carried -= KrTerrainManager.SetHeightDeltaAtWorldPosition(texel, Most * share, GroundType.SOIL, true) * Texel;
                KrTerrainManager.RemoveStateAtWorldPosition(texel, TerrainDataState.QUAD_STEEPNESS, true);
                KrTerrainManager.AddStateAtWorldPosition(texel, TerrainDataState.TOUCHED, true);
            }
        Step();
    }
}
