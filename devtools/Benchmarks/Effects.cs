/*
 * Measures only the update calls of the effects: the effects system, the truck's light, exhaust
 * and tyre parts, and the particle systems. SetUp builds the ground, a truck with its lamps on and
 * a rainy sky, then drives the truck for 200 full frames. Only then does it collect the parts and
 * particles, which Run updates directly without going through Frame.
 */
using System.Numerics;
using Kr;
using Kr.Content;
using Kr.Content.Effects;
using Kr.Content.Machines;
using Kr.Content.Modelling;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.VisualFx;

namespace Groundwork.Benchmarks;

/// <summary>What light, heavy rain and a driving truck's lamps, smoke and dust cost in a frame, without the physics.</summary>
internal class Effects : Benchmark
{
    /// <summary>
    /// Set once in SetUp; derived benchmarks can read it from then on, but not replace it.
    /// </summary>
    protected KrMachine Truck { get; private set; } = null!;

    private KrMachineComponent[] parts = [];
    private List<Particles> systems = [];

    public override string Name => "effects";

    public override void SetUp()
    {
        AllModels.Register();
        AllMachines.Register();
        new SceneObject("Layers").Add<KrLayerManager>();
        new SceneObject("Effects").Add<KrVisualFxSystem>(EffectsSetUp.Set);
        new SceneObject("Fleet").Add<KrMachineManager>(m => m.machineData = Catalogue.Create());
        while (!KrManagerBase.AllManagersInitialized) Frame();
        for (int i = 0; i < 64; i++)
        {
            // The cells form an 8 by 8 grid with 25 between neighbours, on the layer for digable
            // ground. The truck starts near the low end of z.
            var cell = new SceneObject("Ground") { Layer = (int)KrLayer.DigableGround };
            cell.Transform.Position = new(i % 8 * 25 - 100, 10, i / 8 * 25 - 100);
            cell.Add<GroundCollider>().SetHeights(new float[51 * 51]);
        }
        Truck = Resources.Create($"KrVehicles/{KrMachine.MachineID.Velk_A40_ArticulatedTruck}", new Vector3(0, 10, -90),
            Quaternion.Identity)!.Get<KrMachine>()!;
        Truck.Init();
        Models.Baking.Wait();
        Truck.ActivateMachine();
        Truck.LightsWrapper!.ToggleHeadLights();
        Truck.LightsWrapper.ToggleRotatingLights();
        new SceneObject("Camera") { Tag = "MainCamera" }.Add<Camera>().Transform.Position = new(0, 14, -80);
        KrVisualFxSystem.Instance.AnimateDayTime = true;
        // Relies on heavy rain being the last entry of the array, so an entry appended after it
        // would change what is measured.
        KrVisualFxSystem.Instance.StartAtmosphereSequence(KrVisualFxSystem.Instance.atmosphereSequences.Length - 1, 0.5f); // heavy rain
        foreach (KrMachineComponent input in Truck.machineComponents.Where(static part => part is KrMachineInput)) input.Enabled = false;
        Truck.machineController!.data.SetGear(KrVehicleData.GearDrive);
        // Lets the truck drive so that the effects are under way before anything is collected. The
        // pedals are set again before each frame.
        for (int i = 0; i < 200; i++)
        {
            Truck.machineController.data.SetPedals(0, 1, 0);
            Frame();
        }
        // The list is taken once, so a particle system created later is not updated by Run. Taking
        // it before the drive would miss those that appear during it.
        systems = Scenes.FindAll<Particles>();
        parts = [.. Truck.machineComponents.Where(static part => part is KrLightsWrapperComponent or KrExhaustComponent or KrTyreFx)];
    }

    protected override void Run()
    {
        // The order is system, truck parts, particles. As no game loop runs here, physics and
        // other components stay out of the figure.
        KrVisualFxSystem.Instance.OnUpdate();
        foreach (KrMachineComponent part in parts) part.UpdateComponent();
        foreach (Particles system in systems) system.OnFrame();
    }
}
