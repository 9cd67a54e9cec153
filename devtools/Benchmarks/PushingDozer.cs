/*
 * Times frames in which a dozer shoves soil across a terrain site. SetUp registers the content,
 * creates the managers, runs frames until the site is ready, then places the dozer and lowers its
 * blade. It drives with Run itself until the blade has filled, so the measured frames continue the
 * same movement.
 */
using System.Numerics;
using Kr;
using Kr.Content;
using Kr.Content.Machines;
using Kr.Content.Modelling;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Scene.Terrain;

namespace Groundwork.Benchmarks;

/// <summary>A whole frame with its physics step while a dozer goes round and round with a full blade.</summary>
internal sealed class PushingDozer : Benchmark
{
    private static readonly Vector3 corner = new(100, 20, 100);

    private KrTrackController tracks = null!;
    private KrFlattenComponent blade = null!;

    public override string Name => "pushing";

    public override void SetUp()
    {
        AllModels.Register();
        AllMachines.Register();
        new SceneObject("Layers").Add<KrLayerManager>();
        new SceneObject("Ground").Add<KrTerrainManager>();
        new SceneObject("Fleet").Add<KrMachineManager>(m => m.machineData = Catalogue.Create());
        KrTerrainSite site = new SceneObject("Site").Add<KrTerrainSite>(s => s.Cover(corner, 50, 50));
        while (!site.IsReady) Frame();
        KrMachine dozer = Resources.Create($"KrVehicles/{KrMachine.MachineID.Ostrin_Z80_Dozer}", corner + new Vector3(12, 0, 25),
            Quaternion.Identity)!.Get<KrMachine>()!;
        dozer.Init();
        Models.Baking.Wait();
        dozer.ActivateMachine();
        // Cuts the input components off from the controller, so that they do not write over the
        // values that Run sets.
        foreach (KrTrackInput input in dozer.machineComponents.OfType<KrTrackInput>()) input.trackController = null;
        tracks = (KrTrackController)dozer.machineController!;
        blade = dozer.GetInChildren<KrFlattenComponent>()!;
        blade.movementComponent!.MoveToState(0.05f);
        for (int i = 0; i < 900; i++) Run();
        // An empty blade would make a cheaper frame and a misleading figure, so a load below 0.25
        // stops the benchmark.
        if (blade.Load < 0.25f) throw new InvalidOperationException($"The dozer does not push: its blade is filled to {blade.Load}.");
    }

    protected override void Run()
    {
        tracks.leftInputValue = 1;
        // The right track runs slower than the left, which bends the path into a circle.
        tracks.rightInputValue = 0.75f;
        Frame();
    }
}
