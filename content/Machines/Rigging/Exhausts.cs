using System.Numerics;
using Kr.Engine;
using Kr.MachineSystem;
using static Kr.MachineSystem.KrMachine.MachineID;

namespace Kr.Content.Machines;

/// <summary>Where each machine's exhaust pipe ends.</summary>
internal static class Exhausts
{
    private static readonly Dictionary<KrMachine.MachineID, (string Part, Vector3 End)> pipes = new()
    {
        [BR_M60_MobileCrane] = ("Chassis", new(1.10f, 2.46f, 2.74f)),
        [DROVIK_VX_Tractor] = ("Cab", new(0.86f, 2.80f, -2.36f)),
        [Ostrin_E49_Excavator] = ("House", new(1.02f, 2.02f, -1.44f)),
        [Ostrin_W50_WheelLoader] = ("Rear", new(0.56f, 3.14f, -1.70f)),
        [Ostrin_Z80_Dozer] = ("Chassis", new(-0.24f, 3.04f, 1.18f)),
        [Quist_C11_Compactor] = ("Rear", new(0.50f, 2.60f, -1.40f)),
        [Velk_A40_ArticulatedTruck] = ("Front", new(0.78f, 3.25f, 0.40f)),
    };

    public static void AddExhaust(this Rigging rig, KrMachine.MachineID id)
    {
        if (!pipes.TryGetValue(id, out var pipe)) return;
        var end = new SceneObject("Exhaust", rig[pipe.Part]);
        end.Transform.SetLocalPose(pipe.End, Turn.Look(new(0, 0.8f, -0.6f)));
        end.Add<KrExhaustComponent>(smoke =>
        {
            (smoke.machineState, smoke.isActive) = (KrMachineState.Active, true);
            (smoke.minSize, smoke.maxSize, smoke.minSpeed, smoke.maxSpeed) = (0.3f, 0.55f, 0.9f, 3.5f);
            (smoke.minColor, smoke.maxColor) = (new(0.42f, 0.42f, 0.45f, 0.07f), new(0.22f, 0.22f, 0.23f, 0.34f));
            (smoke.minEmission, smoke.maxEmission, smoke.windMultiplier) = (10, 30, 0.5f);
        });
    }
}
