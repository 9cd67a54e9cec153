/*
 * Takes one excavator through all that could make it jump: spawning, switching on, a move, a
 * reset, switching off, loading and a slope. Begin builds the ground and the managers, then Play
 * runs the stations in a fixed order, since later checks use places and boom states taken earlier.
 * StandsStill watches the machine after a change, and Show takes a picture. Loading replaces the
 * machine field, and the helpers follow it.
 */
using System.Numerics;
using Kr;
using Kr.Content.Machines;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Persistence;

namespace Journeys;

/// <summary>
/// An excavator is switched on, works, is put elsewhere with its boom up, reset, switched off, saved and loaded, and never twitches.
/// </summary>
public sealed class PlacesAMachine : Journey
{
    private const float Ground = 10;

    private OpenGround ground = null!;
    private KrMachine machine = null!;

    /// <summary>
    /// Looked up afresh at each use, so it belongs to the loaded machine once the field is
    /// replaced. Single throws unless exactly one part has this name.
    /// </summary>
    private KrMovementComponent Boom => machine.Object.GetAllInChildren<KrMovementComponent>().Single(static part => part.Name == "Boom");

    protected override void Begin()
    {
        // Flat at 10 up to z = 50, then rising by a tenth: at z = 80 it lies at 10 + 30 * 0.1 =
        // 13.
        ground = new OpenGround(-1, 4, static (_, z) => Ground + MathF.Max(0, z - 50) * 0.1f);
        KrProfileManager.Init();
        KrProfileManager.SetActiveSlot(KrProfileSlot.Slot01);
        BuildManagers(typeof(KrLocationManager));
        KrLocationManager.Instance.jumpPoints = [new(new(0, Ground, 30), Turn.Euler(0, 90, 0))];
    }

    protected override void Play()
    {
        Until(() => KrManagerBase.AllManagersInitialized, "the managers are ready");
        machine = Spawn(KrMachine.MachineID.Ostrin_E49_Excavator, new(0, Ground, 0));
        Show("spawned");

        KrMachineManager.Instance.machineHandler.currentMachine = machine;
        machine.ActivateMachine();
        StandsStill("after it was switched on");
        Check(machine.SetNextMachineState(), "it begins to work");
        Boom.MoveToState(0.9f);
        Pass(6);
        // Later checks compare with the state the boom really reached, not with the 0.9 asked for.
        float raised = Boom.state;
        StandsStill("with its boom up");
        Show("working");

        machine.SetObject(new(-12, Ground, 20), Turn.Euler(0, 45, 0), SetObjectParams.None, ResetObjectType.SetPosition);
        StandsStill("elsewhere");
        CheckNear(raised, Boom.state, 0.01f, "the boom's state");
        Show("elsewhere");

        // The move above passes None and must keep the boom up; this reset must bring it back to
        // its initial state.
        machine.SetMachineState(KrMachineState.Drive);
        machine.ResetObject();
        StandsStill("after its reset");
        CheckNear(Boom.initialState, Boom.state, 0.01f, "the boom's state");
        Show("reset");

        machine.DeactivateMachine();
        Vector3 off = machine.GetPosition();
        Pass(1);
        machine.ActivateMachine();
        StandsStill("when it was switched on again");
        CheckNear(0, Vector3.Distance(off, machine.GetPosition()), 0.02f, "the way it moved meanwhile");

        machine.SetMachineState(KrMachineState.Function1);
        Boom.MoveToState(0.9f);
        Pass(6);
        Vector3 saved = machine.GetPosition();
        // Stored while the machine still exists: the record is all that is left of it after
        // unloading.
        machine.data.OnStore();
        KrMachinePersistence record = machine.data.persistenceData;
        KrMachineManager.Instance.machineHandler.UnloadAllMachines();
        Step();
        machine = KrMachineManager.Instance.machineHandler.SpawnMachine(record, ignoreOffset: true)!.machineInstance!;
        CheckNear(raised, Boom.state, 0.01f, "the boom's state as it is loaded");
        machine.ActivateMachine();
        StandsStill("after it was loaded");
        CheckNear(0, Vector3.Distance(saved, machine.GetPosition()), 0.02f, "the way between saving and loading");
        CheckNear(raised, Boom.state, 0.01f, "the loaded boom's state");
        Check(machine.currentMachineState == KrMachineState.Function1, "it goes on working");
        Show("loaded");

        // The ground is at 13 here, and atan(0.1) is 5.71 degrees, so it is set down parallel to
        // the slope.
        machine.SetObject(new(0, Ground + 3, 80), Turn.Euler(-5.71f, 0, 0), SetObjectParams.Reset, ResetObjectType.SetPosition);
        StandsStill("on the slope");
        Show("slope");
    }

    /// <summary>It may settle for a second, but never leap.</summary>
    private void StandsStill(string when)
    {
        Body[] bodies = [.. machine.Object.GetAllInChildren<Body>()];
        Vector3 settled = default;
        float fastest = 0;
        for (int i = 0; i < 120; i++)
        {
            Step();
            fastest = MathF.Max(fastest, bodies.Max(static body => body.Velocity.Length()));
            // Speed counts from the first step, but drift only over the 59 steps after this one:
            // settling passes, creeping doesn't.
            if (i == 60) settled = machine.GetPosition();
        }
        Check(fastest < 0.5f, $"no part moves faster than 0.5 m/s {when} ({fastest})");
        CheckNear(0, Vector3.Distance(settled, machine.GetPosition()), 0.002f, $"the way it moves by itself {when}");
    }

    private void Show(string name)
    {
        ground.Look(machine.GetPosition() + new Vector3(14, 7, -10), machine.GetPosition() + new Vector3(0, 2, 2));
        Picture(name);
    }
}
