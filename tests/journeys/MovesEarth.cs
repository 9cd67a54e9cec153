using System.Numerics;
using Kr;
using Kr.Content;
using Kr.Content.Fleet;
using Kr.Content.Places;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Scene.Terrain;

namespace Journeys;

/// <summary>An excavator digs and tips out, by the keyboard; no earth is made or lost.</summary>
public sealed class MovesEarth : Journey
{
    private const float Floor = 20;

    private static readonly Vector3 middle = new(1025, Floor, 1025);

    private KrTerrainSite site = null!;
    private Camera camera = null!;
    private KrMachine excavator = null!;
    private ExcavatorDriver driver = null!;
    private KrDiggingComponent bucket = null!;

    protected override void Begin()
    {
        AllModels.Register();
        AllMachines.Register();
        new SceneObject("layers").Add<KrLayerManager>(m => (m.solidObjects, m.earth) =
            (KrLayerManager.Mask(KrLayer.Default, KrLayer.DigableGround), KrLayerManager.Mask(KrLayer.Default, KrLayer.DigableGround)));
        new SceneObject("input").Add<KrInputManager>();
        new SceneObject("Ground manager").Add<KrTerrainManager>();
        new SceneObject("fleet").Add<KrMachineManager>(m => (m.machineData, m.machineParent) = (Catalogue.Create(), m.Object));
        new SceneObject("places").Add<KrPositionManager>();
        var root = new SceneObject("Place");
        root.Transform.Position = middle;
        var land = new Land(static (x, z) => Describe(x, z)) { Opening = (-25, -25, 25, 25) };
        land.Build(root, (80, 1, true), (240, 4, false), (720, 12, false), (2160, 36, false));
        site = root.Add<KrTerrainSite>(s => s.Cover(middle - new Vector3(25, 0, 25), 50, 50));
        var sun = new SceneObject("Sun");
        sun.Transform.LocalRotation = Turn.Euler(29, 22, 0);
        sun.Add<SunLight>();
        Sky.Exposure = 1.5f;
        camera = new SceneObject("Camera") { Tag = "MainCamera" }.Add<Camera>(c => (c.FieldOfView, c.Far) = (45, 12000));
    }

    private static Spot Describe(float x, float z)
    {
        float outside = Math.Max(MathF.Abs(x), MathF.Abs(z)) - 25, wild = Math.Clamp(outside / 6, 0, 1);
        Spot spot = Countryside.Describe(x, z);
        return Spot.Mix(new(0, Soil: 0.95f, Gravel: 0.12f), spot, wild) with { Height = spot.Height * Math.Clamp((outside - 2) / 30, 0, 1) };
    }

    protected override void Play()
    {
        PictureSettings.Apply(PictureLevel.Medium);
        Until(() => KrManagerBase.AllManagersInitialized, "the managers are ready");
        KrAdministration.CurrentState = KrAdministration.State.Game;
        Until(() => site.IsReady, "the ground is there");
        excavator = KrMachineManager.Instance.machineHandler.SpawnMachine(KrMachine.MachineID.Ostrin_E49_Excavator, middle, Quaternion.Identity,
            KrMachineExistence.Purchased, null, true)!.machineInstance!;
        KrMachineManager.Instance.machineHandler.currentMachine = excavator;
        excavator.ActivateMachine();
        Pass(1);
        excavator.SetMachineState(KrMachineState.Function1);
        bucket = excavator.GetInChildren<KrDiggingComponent>()!;
        driver = new ExcavatorDriver(excavator, Step);
        Look(new(9, 3, 4), new(0, 1, 7));
        double before = Earth();
        Dig(depth: 0);
        Check(bucket.FillState > 0.9f, "the bucket is full");
        CheckNear((float)bucket.CurrentFillAmount, (float)(before - Earth()), 0.02f, "cubic metres that the ground lost");
        driver.Swing(90);
        driver.Reach(7, 4, -20, 3);
        Look(new(12, 3, 8), new(6, 2, 0));
        Picture("tips");
        Until(() => bucket.FillState == 0, "the bucket is empty");
        CheckNear(0, (float)(before - Earth()), 0.02f, "cubic metres lost");
    }

    private void Dig(float depth)
    {
        driver.Reach(8.5f, 2.5f - depth, -85);
        driver.Reach(8.2f, 1.3f - depth, -85);
        driver.Reach(6.4f, 1 - depth, -110);
        Picture("cuts");
        driver.Reach(5.6f, 1.3f - depth, -165);
        driver.Reach(6, 4, -165);
        Picture("lifts");
    }

    private void Look(Vector3 from, Vector3 to)
    {
        camera.Transform.Position = middle + from;
        camera.Transform.LookAt(middle + to);
    }

    private const double Texel = KrTerrainManager.SITE_TERRAIN_RESOLUTION * KrTerrainManager.SITE_TERRAIN_RESOLUTION;

    /// <summary>Cubic metres in all cells.</summary>
    private static double Earth() => KrTerrainManager.terrainGridIds.Sum(id => KrTerrainManager.terrainGrid[id]!.Volume) * Texel;
}
