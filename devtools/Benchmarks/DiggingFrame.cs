/*
 * Builds a patch of ground and one excavator, then steps the arm through a cycle of five poses,
 * one whole frame per Run. SetUp already plays more than one cycle through Run itself and throws
 * if the bucket did not fill and empty again, so a figure is only taken from an arm that really
 * digs. The frame counter carries on from SetUp into the measured runs and alone decides which
 * pose is due.
 */
using System.Numerics;
using Kr;
using Kr.Content;
using Kr.Content.Effects;
using Kr.Content.Machines;
using Kr.Content.Modelling;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Scene.Terrain;
using Kr.VisualFx;

namespace Groundwork.Benchmarks;

/// <summary>A whole frame with its physics step while an excavator digs, lifts and tips out again and again, with dust and clods.</summary>
internal sealed class DiggingFrame : Benchmark
{
    /// <summary>
    /// One cycle is 5 poses of 200 frames, 1000 frames in all.
    /// </summary>
    private const int FramesForEach = 200;

    private static readonly Vector3 corner = new(100, 20, 100);

    /// <summary>Degrees of boom, stick and bucket: down to the ground, pull, curl, lift, tip.</summary>
    private static readonly (float Boom, float Stick, float Bucket)[] poses = [(18, -85, -20), (12, -116, -10), (20, -126, -70),
        (34, -105, -125), (36, -95, 25)];

    private KrDiggingComponent bucket = null!;
    private KrMovementComponent[] arm = [];
    private int frame;

    public override string Name => "digging";

    public override void SetUp()
    {
        AllModels.Register();
        AllMachines.Register();
        new SceneObject(
            "Layers").Add<KrLayerManager>(layers => layers.solidObjects = KrLayerManager.Mask(KrLayer.Default, KrLayer.DigableGround));
        new SceneObject("Effects").Add<KrVisualFxSystem>(EffectsSetUp.Set);
        new SceneObject("Ground").Add<KrTerrainManager>();
        new SceneObject("Fleet").Add<KrMachineManager>(m => m.machineData = Catalogue.Create());
        // The covered site must be ready before the excavator is put on it, hence the frames that
        // follow.
        KrTerrainSite site = new SceneObject("Site").Add<KrTerrainSite>(s => s.Cover(corner, 50, 50));
        while (!site.IsReady) Frame();
        KrMachine excavator = Resources.Create($"KrVehicles/{KrMachine.MachineID.Ostrin_E49_Excavator}", corner + new Vector3(25, 0, 16),
            Quaternion.Identity)!.Get<KrMachine>()!;
        excavator.Init();
        Models.Baking.Wait();
        excavator.ActivateMachine();
        excavator.SetMachineState(KrMachineState.Function1);
        bucket = excavator.GetInChildren<KrDiggingComponent>()!;
        // The order must match the fields of a pose, since Run addresses the parts by index.
        // Single throws if a part is missing or its name occurs twice.
        arm = [.. new[] { "Boom", "Stick",
            "Bucket" }.Select(name => excavator.machineComponents.OfType<KrMovementComponent>().Single(part => part.Name == name))];
        // The counter goes from 800 up to 2000: pose 4 first, then poses 0 to 4. The first
        // measured Run thus begins a new cycle at pose 0.
        float most = 0;
        // It begins with the last pose: from where the arm is carried, the bucket would come down on its back.
        for (frame = FramesForEach * (poses.Length - 1); frame < FramesForEach * poses.Length * 2;)
        {
            Run();
            most = MathF.Max(most, bucket.FillState);
        }
        // The fullest moment must reach one half, and after the tipping pose no more than one half
        // may be left.
        if (most < 0.5f || bucket.FillState > 0.5f)
            throw new InvalidOperationException(
                $"The excavator does not dig: its bucket was filled to {most} and now is to {bucket.FillState}.");
    }

    protected override void Run()
    {
        // Targets are set only on the first frame of a pose; the arm has the other 199 to get
        // there.
        if (frame % FramesForEach == 0)
        {
            var (boom, stick, open) = poses[frame / FramesForEach % poses.Length];
            Move(arm[0], boom, -35, 57);
            Move(arm[1], stick, -155, -38);
            Move(arm[2], open, -130, 35);
        }
        frame++;
        Frame();
    }

    /// <summary>
    /// Turns degrees into a share of the range from low to high. A boom at 18 in -35 to 57 gives 53
    /// / 92, about 0.58. Degrees outside the range would give a share below 0 or above 1, as
    /// nothing is clamped here.
    /// </summary>
    private static void Move(KrMovementComponent part, float degrees, float low, float high) =>
        part.MoveToState((degrees - low) / (high - low));
}
