/*
 * Gives tests a running game without a window: the constructor registers models and machines,
 * creates the managers and lays flat ground. A test then gets a machine from Park or Drive, moves
 * its axes with Push and lets time pass with Seconds. Errors gathers what the log reports
 * meanwhile; nothing here asserts on it, so a derived test has to.
 */
using System.Numerics;
using Kr;
using Kr.Content;
using Kr.Content.Fleet;
using Kr.Engine;
using Kr.MachineSystem;

namespace Content.Tests;

/// <summary>Level ground at a height of 10 m on which the company's real machines work, without a window.</summary>
public abstract class FleetFixture : IDisposable
{
    protected const float Ground = 10;

    protected readonly List<string> Errors = [];

    protected FleetFixture()
    {
        GameLoop.Reset();
        AllModels.Register();
        AllMachines.Register();
        Log.Received += Note;
        KrAdministration.CurrentState = KrAdministration.State.Game;
        new SceneObject("layers").Add<KrLayerManager>();
        // The values come sorted by number, so Skip(1) leaves out the lowest id.
        new SceneObject("fleet").Add<KrMachineManager>(m =>
            m.machineData = [.. Enum.GetValues<KrMachine.MachineID>().Skip(1).Select(id => new KrMachine.MachineData { machineID = id })]);
        GameLoop.Run(0.5f, Clock.Step);
        // Four by four cells, with origins from -50 to 25 m on both axes.
        for (int x = -2; x < 2; x++)
            for (int z = -2; z < 2; z++)
            {
                var cell = new SceneObject("ground");
                cell.Transform.Position = new(x * 25, Ground, z * 25);
                cell.Add<GroundCollider>().SetHeights(new float[4]);
            }
    }

    public void Dispose()
    {
        Log.Received -= Note;
        KrAdministration.CurrentState = KrAdministration.State.None;
        GameLoop.Reset();
        GC.SuppressFinalize(this);
    }

    private void Note(LogMessage message)
    {
        // The pattern matches both kinds before && applies, so localization messages are left out
        // as errors and as exceptions.
        if (message.Kind is LogKind.Error or LogKind.Exception && !message.Text.StartsWith("[Localization]", StringComparison.Ordinal)) Errors.Add(message.Text);
    }

    protected static void Seconds(float seconds) => GameLoop.Run(seconds, Clock.Step);

    protected static void Push(string axis, float value) => KrInputManager.VirtualInput.SetAxis(axis, value);

    protected static KrMachine Park(KrMachine.MachineID id, Vector3 at)
    {
        // The given height is replaced: (5, 0, 5) becomes (5, 10, 5).
        KrMachine machine = Resources.Create($"KrVehicles/{id}", at with { Y = Ground }, Quaternion.Identity)!.Get<KrMachine>()!;
        machine.Init();
        return machine;
    }

    protected static KrMachine Drive(KrMachine.MachineID id)
    {
        KrMachine machine = Park(id, new(5, 0, 5));
        KrMachineManager.Instance.machineHandler.currentMachine = machine;
        machine.ActivateMachine();
        Seconds(1);
        return machine;
    }
}
