/*
 * Runs one excavator through a fixed sequence on generated ground: switched on, working, moved,
 * reset, switched off and on, and put on a slope. Begin builds the ground and the managers, and
 * Play spawns the machine into the field that StandsStill, Poses and Show read, so these need the
 * spawn first. StandsStill and Poses print measurements for a reader, while the pass or fail
 * conditions are the checks and waits in Play.
 */
using System.Numerics;
using Kr;
using Kr.Content.Fleet;
using Kr.Engine;
using Kr.MachineSystem;

namespace Journeys;

/// <summary>An excavator is switched on, works, is put elsewhere with its boom up, is reset and switched off, and never twitches.</summary>
public sealed class PlacesAMachine : Journey
{
    private const float Ground = 10;

    private OpenGround ground = null!;
    private KrMachine machine = null!;

    protected override void Begin()
    {
        // The height is 10 up to z = 50, then rises 0.1 m per metre. At z = 80 it is 13, the
        // Ground + 3 of the last placement, and atan(0.1) is the 5.71 degrees it is tilted by.
        ground = new OpenGround(-1, 4, static (_, z) => Ground + MathF.Max(0, z - 50) * 0.1f);
        AllMachines.Register();
        new SceneObject("layers").Add<KrLayerManager>(
            m => m.machineLayers = KrLayerManager.Mask(KrLayer.M_CompIgnore, KrLayer.M_Comp, KrLayer.M_Body, KrLayer.GroundManipulator));
        new SceneObject("fleet").Add<KrMachineManager>(m =>
        {
            m.machineData = [new() { machineID = KrMachine.MachineID.Ostrin_E49_Excavator, type = KrMachineType.Vehicle }];
            m.machineParent = m.Object;
        });
        new SceneObject("places").Add<KrPositionManager>();
        new SceneObject("locations").Add<KrLocationManager>(m => m.jumpPoints = [new(new(0, Ground, 30), Turn.Euler(0, 90, 0))]);
    }

    protected override void Play()
    {
        Until(() => KrManagerBase.AllManagersInitialized, "the managers are ready");
        machine = KrMachineManager.Instance.machineHandler
            .SpawnMachine(KrMachine.MachineID.Ostrin_E49_Excavator, new(0, Ground, 0), Quaternion.Identity, KrMachineExistence.Purchased, null, false)!.machineInstance!;
        Show("spawned");
        Poses("spawned");

        KrMachineManager.Instance.machineHandler.currentMachine = machine;
        machine.ActivateMachine();
        StandsStill("after it was switched on");
        Check(machine.SetNextMachineState(), "it begins to work");
        KrMovementComponent boom = machine.Object.GetAllInChildren<KrMovementComponent>().Single(part => part.Name == "Boom");
        boom.MoveToState(0.9f);
        Pass(6);
        // The state the boom reached is kept, not the 0.9 asked for, so the later comparison shows
        // only what the move changed.
        float raised = boom.state;
        StandsStill("with its boom up");
        Show("working");

        machine.SetObject(new(-12, Ground, 20), Turn.Euler(0, 45, 0), SetObjectParams.None, ResetObjectType.SetPosition);
        StandsStill("elsewhere");
        CheckNear(raised, boom.state, 0.01f, "the boom's state");
        Show("elsewhere");

        // From here the boom is expected at its initial state again, no longer at the raised one.
        machine.SetMachineState(KrMachineState.Drive);
        machine.ResetObject();
        Poses("reset");
        StandsStill("after its reset");
        CheckNear(boom.initialState, boom.state, 0.01f, "the boom's state");
        Show("reset");

        machine.DeactivateMachine();
        // Taken after switching off, so the 2 cm limit covers the pause and the time StandsStill
        // watches after switching on.
        Vector3 off = machine.GetPosition();
        Pass(1);
        machine.ActivateMachine();
        StandsStill("when it was switched on again");
        CheckNear(0, Vector3.Distance(off, machine.GetPosition()), 0.02f, "the way it moved meanwhile");

        machine.SetObject(new(0, Ground + 3, 80), Turn.Euler(-5.71f, 0, 0), SetObjectParams.Reset, ResetObjectType.SetPosition);
        StandsStill("on the slope");
        Show("slope");
    }

    /// <summary>The way of the main body and the fastest part during two seconds tell of any twitch.</summary>
    private void StandsStill(string when)
    {
        // Max throws on an empty sequence, so the machine needs at least one Body.
        Body[] bodies = [.. machine.Object.GetAllInChildren<Body>()];
        Vector3 before = machine.GetPosition();
        float fastest = 0;
        for (int i = 0; i < 120; i++)
        {
            Step();
            fastest = MathF.Max(fastest, bodies.Max(body => body.Velocity.Length()));
            if (i < 30 && when.Contains("reset")) Console.WriteLine($"{i} {string.Join(", ", bodies.Select(b => $"{b.Name} {b.Velocity:0.00} {b.AngularVelocity:0.00}"))}");
        }
        // The distance is between start and end only; a part that jerks and returns shows up in
        // the fastest speed instead.
        Console.WriteLine($"{when}: {Vector3.Distance(before, machine.GetPosition()) * 1000:0.0} mm, up to {fastest:0.000} m/s, at the end {bodies.Max(body => body.Velocity.Length()):0.0000} m/s");
    }

    private void Poses(string when)
    {
        // Position and rotation are relative to the machine, so the lines for "spawned" and
        // "reset" can be compared although it stands elsewhere.
        foreach (Body b in machine.Object.GetAllInChildren<Body>())
            Console.WriteLine($"{when} {b.Name} {machine.MainTransform!.ToLocalPoint(b.Transform.Position):0.000} {Turn.ToEuler(Quaternion.Inverse(machine.GetRotation()) * b.Transform.Rotation):0.0} kin {b.IsKinematic} body {b.Position:0.00} {b.Transform.Position:0.00}");
    }

    private void Show(string name)
    {
        // The offset follows the world's axes, so a turned machine is seen from another side.
        ground.Look(machine.GetPosition() + new Vector3(14, 7, -10), machine.GetPosition() + new Vector3(0, 2, 2));
        Picture(name);
    }
}
