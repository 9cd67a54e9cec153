using System.Numerics;
using Kr;
using Kr.Content;
using Kr.Content.Machines;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Scene.Terrain;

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
        new SceneObject(
            "layers").Add<KrLayerManager>(m => m.solidObjects = m.earth = KrLayerManager.Mask(KrLayer.Default, KrLayer.DigableGround));
        new SceneObject("terrain").Add<KrTerrainManager>();
        new SceneObject("fleet").Add<KrMachineManager>(m =>
            m.machineData = [.. Enum.GetValues<KrMachine.MachineID>().Skip(1).Select(id => new KrMachine.MachineData { machineID = id })]);
        GameLoop.Run(0.5f, Clock.Step);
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
        if (message.Kind is LogKind.Error or LogKind.Exception && !message.Text.StartsWith("[Localization]", StringComparison.Ordinal))
            Errors.Add(message.Text);
    }

    protected static void Seconds(float seconds) => GameLoop.Run(seconds, Clock.Step);

    protected static void Push(string axis, float value) => KrInputManager.VirtualInput.SetAxis(axis, value);

    protected static KrMachine Park(KrMachine.MachineID id, Vector3 at)
    {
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

    /// <summary>Pushes the stick of each part that works now, both ways.</summary>
    protected static void TrySticks(KrMachine machine, int count)
    {
        if ((machine.availableStates & KrMachineState.Function1) != 0) machine.SetMachineState(KrMachineState.Function1);
        KrMovementComponent[] parts = [.. machine.machineComponents.OfType<KrMovementComponent>().Where(part => part.IsStateActive)];
        Assert.Equal(count, parts.Length);
        if (Array.Find(parts, part => part.Name == "Boom") is { } boom && boom) boom.MoveToState(0.8f);
        Seconds(8);
        foreach (KrMovementComponent part in parts)
            foreach (float push in new[] { 1f, -1f })
            {
                float before = part.state;
                Push(part.inputAxis, push);
                Seconds(1);
                Push(part.inputAxis, 0);
                Seconds(0.1f);
                float stopped = part.state, way = (stopped - before) * (part.flipInput ? -push : push);
                if (part.HasLimits)
                    Assert.True(way > 0.015f || part.state is < 0.02f or > 0.98f, $"{part.Name} went from {before} to {stopped}");
                Seconds(2);
                Assert.Equal(stopped, part.state, 0.0005f);
            }
    }
}
