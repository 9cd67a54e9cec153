/*
 * Lays out flat ground, places seven standing machines and three active or coupled ones on it, and
 * measures whole frames while a tractor with its trailer and an excavator move. The managers must
 * be initialized before any machine is placed, and baking is waited for before the two drivers are
 * activated. Input components are switched off at the end of SetUp, and Run feeds the controllers
 * itself before each frame.
 */
using System.Numerics;
using Kr;
using Kr.Content;
using Kr.Content.Machines;
using Kr.Content.Modelling;
using Kr.Engine;
using Kr.MachineSystem;

namespace Groundwork.Benchmarks;

/// <summary>A frame with ten real machines in the world: a road train and an excavator drive in circles, the others stand.</summary>
internal sealed class DrivingFleet : Benchmark
{
    private const float Ground = 10;

    private static readonly KrMachine.MachineID[] parked =
    [
        KrMachine.MachineID.Velk_A40_ArticulatedTruck, KrMachine.MachineID.Quist_C11_Compactor,
        KrMachine.MachineID.KR_SemiTrailer_LowLoader,
    ];

    private KrMachine truck = null!, excavator = null!;

    public override string Name => "driving";

    public override void SetUp()
    {
        AllModels.Register();
        AllMachines.Register();
        new SceneObject("Layers").Add<KrLayerManager>();
        new SceneObject("Fleet").Add<KrMachineManager>(m => m.machineData = Catalogue.Create());
        while (!KrManagerBase.AllManagersInitialized) Frame();
        for (int i = 0; i < 64; i++)
        {
            // An 8 by 8 grid with 25 between neighbours: cell 9 lies in column 1 and row 1, at x =
            // -75 and z = -75. A fresh array holds zeros, so each cell is level.
            var cell = new SceneObject("Ground");
            cell.Transform.Position = new(i % 8 * 25 - 100, Ground, i / 8 * 25 - 100);
            cell.Add<GroundCollider>().SetHeights(new float[51 * 51]);
        }
        // The three kinds take turns, so the first appears three times and the others twice, in a
        // row from x = -40 to x = 32.
        for (int i = 0; i < 7; i++) Place(parked[i % parked.Length], new(i * 12 - 40, 0, -60));
        truck = Place(KrMachine.MachineID.DROVIK_VX_Tractor, new(30, 0, 0));
        excavator = Place(KrMachine.MachineID.Ostrin_E49_Excavator, new(-30, 0, 20));
        KrMachine trailer = Place(KrMachine.MachineID.Sundrel_H44_Semitrailer_Halfpipe, new(30, 0, -4));
        Models.Baking.Wait();
        truck.ActivateMachine();
        excavator.ActivateMachine();
        // The trailer was placed 4 behind the tractor, on the same x, and is coupled only after
        // the tractor is active.
        trailer.GetInChildren<KrMachineCouplingPassive>()!.ConnectCoupling(truck.GetInChildren<KrMachineCouplingActive>());
        // Without this, the machines' own input components would stay enabled beside the values
        // that Run sets.
        foreach (KrMachine machine in new[] { truck, excavator })
            foreach (KrMachineComponent input in machine.machineComponents.Where(static part => part is KrMachineInput or KrTrackInput))
                input.Enabled = false;
    }

    /// <summary>
    /// Replaces the height by Ground, so callers may pass 0 for Y. The machine comes back
    /// initialized but not activated.
    /// </summary>
    private static KrMachine Place(KrMachine.MachineID id, Vector3 at)
    {
        KrMachine machine = Resources.Create($"KrVehicles/{id}", at with { Y = Ground }, Quaternion.Identity)!.Get<KrMachine>()!;
        machine.Init();
        return machine;
    }

    protected override void Run()
    {
        KrVehicleData data = truck.machineController!.data;
        data.SetGear(KrVehicleData.GearDrive);
        // The second value is chosen anew each frame: 1 below a speed of 6, and 0.1 from 6 on,
        // which keeps the tractor from being driven at full all the time.
        data.SetPedals(1, truck.machineController.Speed < 6 ? 1 : 0.1f, 0);
        if (excavator.machineController is KrTrackController tracks)
        {
            // Unequal values on the two sides make the excavator turn instead of going straight.
            tracks.leftInputValue = 1;
            tracks.rightInputValue = 0.4f;
        }
        Frame();
    }
}
