/*
 * Sets up just the managers that the HUD needs, a truck as current machine and a HUD in its
 * driving state, without loading a real game. SetUp then stops the clock, and each Run turns the
 * camera, moves the right stick and reports the truck's condition before it runs a frame.
 */
using System.Numerics;
using Kr;
using Kr.Content;
using Kr.Content.Machines;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.UI;

namespace Groundwork.Benchmarks;

/// <summary>
/// A frame in which nothing happens but the HUD: the player holds a stick and looks round, so that the minimap turns and bars move.
/// </summary>
internal sealed class HudFrame : Benchmark
{
    private KrMachine truck = null!;
    private float angle;

    public override string Name => "hud";

    public override void SetUp()
    {
        AllModels.Register();
        AllMachines.Register();
        // The numbers give the order of initialization, from layers at 0 to the UI at 5.
        Add<KrLayerManager>(0);
        Add<KrInputManager>(1);
        Add<KrCameraManager>(2);
        Add<KrLocationManager>(3);
        Add<KrMachineManager>(4).machineData = Catalogue.Create();
        Add<KrUIManager>(5);
        while (!KrManagerBase.AllManagersInitialized) Frame();
        truck = Resources.Create($"KrVehicles/{KrMachine.MachineID.Velk_A40_ArticulatedTruck}", new(0, 10, 0),
            Quaternion.Identity)!.Get<KrMachine>()!;
        truck.Init();
        // Sets the field directly, as the truck is never activated here.
        KrMachineManager.Instance.machineHandler.currentMachine = truck;
        KrUIManager.CloseStartMenu();
        KrAdministration.CurrentState = KrAdministration.State.Game;
        // Comes after the wait for the managers, so they are initialized while the clock still
        // runs.
        Clock.Scale = 0; // the truck's physics has a figure of its own
        KrUIHUDController hud = KrUIHUDController.Instance!;
        hud.EnableController(true);
        hud.SetupControls(KrMachineState.Drive, truck.inputContainer!);
        hud.RegisterMachineCondition(truck, truck.Transform);
    }

    /// <summary>
    /// Sets the order inside the callback of Add and returns the manager, so that a caller can go
    /// on to fill it, as with machineData.
    /// </summary>
    private static T Add<T>(int order) where T : KrManagerBase, new() =>
        new SceneObject(typeof(T).Name).Add<T>(manager => manager.initOrder = order);

    protected override void Run()
    {
        // The camera turns by 1 per frame. Sin reads the same number as radians, so the stick
        // swings to and fro in about 6.3 frames: the first frame gives sin 1 times 100, about 84.
        angle += 1;
        KrCameraManager.CurrentCamera!.Transform.Rotation = Turn.Euler(20, angle, 0);
        KrUIHUDController.Instance!.rightStick.UpdateAxes(MathF.Sin(angle) * 100, 50);
        KrUIManager.RegisterMachineCondition(truck, truck.Transform);
        Frame();
    }
}
