/*
 * Sets the virtual stick axes directly and checks that the parts of an excavator, a wheel loader
 * and a crane move. Take replaces the shared machine and aims the camera; Push then finds a part
 * by name, holds its axis for a while and compares its state before and after. The pushes build on
 * each other, since each starts from the pose that the last one left.
 */
using System.Numerics;
using Kr;
using Kr.Content;
using Kr.Engine;
using Kr.MachineSystem;

namespace Journeys;

/// <summary>Each machine of the company stretches its arms, blades and legs by the player's sticks.</summary>
public sealed class MovesTheParts : Journey
{
    private const float Ground = 10;

    private OpenGround ground = null!;
    private KrMachine machine = null!;

    protected override void Begin()
    {
        ground = new OpenGround(-1, 2, static (_, _) => Ground);
        // Without an input manager, which would return the sticks to rest in every frame.
        MainScene.Build(typeof(KrLayerManager), typeof(KrPositionManager), typeof(KrMachineManager));
    }

    protected override void Play()
    {
        AwaitManagers();
        // The managers built in Begin include none for texts, so this message is expected.
        AllowError("TextManager not initialized");
        Excavator();
        WheelLoader();
        Crane();
    }

    private void Excavator()
    {
        Take(KrMachine.MachineID.Ostrin_E49_Excavator, new(13, 6, 4), new(0, 3, 4));
        Picture("excavator at rest");
        // The arm is worked in this state, so the switch comes before the first push.
        machine.SetMachineState(KrMachineState.Function1);
        Push("Boom", 1, 1.5f);
        Push("Stick", 1, 2.5f);
        Push("Bucket", 1, 1);
        Picture("excavator stretched");
        Push("House", 1, 1.5f);
        Push("Stick", -1, 4);
        Push("Bucket", -1, 2);
        Picture("excavator curled");
    }

    private void WheelLoader()
    {
        Take(KrMachine.MachineID.Ostrin_W50_WheelLoader, new(10, 4, 6), new(0, 2, 1));
        Picture("loader at rest");
        Push("Boom", 1, 5);
        Picture("loader raised");
        Push("Bucket", 1, 2.5f);
        Picture("loader dumps");
    }

    private void Crane()
    {
        Take(KrMachine.MachineID.BR_M60_MobileCrane, new(12, 5, 10), new(0, 2, 1));
        Picture("crane on the road");
        machine.CycleThroughMachineStates();
        // The legs take time to come down, and only then can the wheels be expected to hang free
        // and the boom be pushed.
        Until(() => machine.isStabilized, "the crane stands on its legs", 20);
        Check(Array.TrueForAll(machine.machineController!.wheelState, static wheel => !wheel.wheelCol.IsGrounded), "its wheels hang free");
        Picture("crane on its legs");
        Push("Boom", 1, 7);
        Push("BoomSection1", 1, 12);
        // Push resets only the axis of its own part, so this second stick stays pushed during the
        // whole turn and has to be returned to 0 afterwards.
        KrInputManager.VirtualInput.SetAxis("Stick3Vertical", -1);
        Push("Superstructure", 1, 6);
        KrInputManager.VirtualInput.SetAxis("Stick3Vertical", 0);
        ground.Look(new(45, Ground + 10, 20), new(0, Ground + 11, 5));
        Picture("crane at work");
    }

    private void Take(KrMachine.MachineID id, Vector3 eye, Vector3 target)
    {
        if (machine) machine.Object.Destroy();
        machine = Spawn(id, new(0, Ground, 0));
        // Callers give heights above the ground, so both points are raised by its level: an eye at
        // 6 becomes 16.
        ground.Look(eye + new Vector3(0, Ground, 0), target + new Vector3(0, Ground, 0));
        TakeControl(machine);
    }

    /// <summary>
    /// Single throws if the machine has no part of this name or more than one, so a wrong name
    /// can't pass unnoticed.
    /// </summary>
    private KrMovementComponent Part(string name) =>
        machine.machineComponents.OfType<KrMovementComponent>().Single(part => part.Name == name);

    /// <summary>Pushes the stick of a part for some seconds.</summary>
    private void Push(string name, float value, float seconds)
    {
        KrMovementComponent part = Part(name);
        float before = part.state;
        KrInputManager.VirtualInput.SetAxis(part.inputAxis, value);
        Pass(seconds);
        // An axis keeps its value until it is set again; without this the part would go on moving
        // during the next push.
        KrInputManager.VirtualInput.SetAxis(part.inputAxis, 0);
        Pass(0.1f);
        // Only the distance counts, not the direction, because a push may raise or lower the
        // state.
        Check(MathF.Abs(part.state - before) > 0.03f, $"{name} moves ({before} to {part.state})");
    }
}
