using System.Numerics;
using Kr;
using Kr.Content;
using Kr.Content.Machines;
using Kr.Engine;
using Kr.Events;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Persistence;
using Kr.Scene.Terrain;

namespace Content.Tests;

/// <summary>Level ground at a height of 10 m on which the company's real machines work, without a window.</summary>
public abstract class FleetFixture : IDisposable
{
    protected const float Ground = 10;

    /// <summary>The axis of parts that no stick moves.</summary>
    private const string MovesByItself = "Automatic";

    protected readonly List<string> Errors = [];

    private static readonly HashSet<string> pushed = [];

    public static TheoryData<KrMachine.MachineID> Vehicles => Those(static machine => machine.Type == KrMachineType.Vehicle);

    /// <summary>
    /// The cases of a test: all machines of which this is true, so that a new one is tested without being entered anywhere.
    /// </summary>
    protected static TheoryData<KrMachine.MachineID> Those(Predicate<MachineDefinition> areMeant) =>
        [.. from machine in AllMachines.Definitions where areMeant(machine) select machine.Id];

    protected FleetFixture()
    {
        GameLoop.Reset();
        FastRandom.UsualSeed = 1; // no test depends on those before it
        MainThread.WaitsForWork = true;                                  // else solid ground follows the diggers late on a busy computer
        KrTextManager.Init(); // else all that a player is told would be the same text
        AllModels.Register();
        AllMachines.Register();
        Log.Received += Note;
        KrAdministration.CurrentState = KrAdministration.State.Game;
        new SceneObject("layers").Add<KrLayerManager>(m =>
            m.solidObjects = m.earth = KrLayerManager.Mask(KrLayer.Default, KrLayer.DigableGround));
        new SceneObject("terrain").Add<KrTerrainManager>();
        new SceneObject("fleet").Add<KrMachineManager>(m =>
            m.machineData = [.. Enum.GetValues<KrMachine.MachineID>().Skip(1).Select(id => new KrMachine.MachineData { machineID = id })]);
        GameLoop.Run(0.5f, Clock.Step);
        for (int x = -2; x < 8; x++)                                     // room for the fastest car to speed up, turn and stop
            for (int z = -2; z < 10; z++)
            {
                var cell = new SceneObject("ground");
                cell.Transform.Position = new(x * 25, Ground, z * 25);
                cell.Add<GroundCollider>().SetHeights(new float[4]);
            }
    }

    public virtual void Dispose()
    {
        Log.Received -= Note;
        foreach (string axis in pushed) KrInputManager.VirtualInput.SetAxis(axis, 0); // else the next machine works by itself
        MainThread.WaitsForWork = false;
        KrAdministration.CurrentState = KrAdministration.State.None;
        KrProfileManager.SetActiveSlot(KrProfileSlot.Undefined); // else the next test's machines find the loads that these left
        GameLoop.Reset();
        GC.SuppressFinalize(this);
    }

    private void Note(LogMessage message)
    {
        if (message.Kind is LogKind.Error or LogKind.Exception && !message.Text.StartsWith("[Localization]", StringComparison.Ordinal))
            Errors.Add(message.Text);
    }

    protected static void Seconds(float seconds) => GameLoop.Run(seconds, Clock.Step);

    /// <summary>What turns keys, sticks and gestures into views.</summary>
    protected static void AddInputAndCamera()
    {
        new SceneObject("input").Add<KrInputManager>();
        new SceneObject("camera").Add<KrCameraManager>(m => m.initOrder = 2);
        Seconds(1);
        KrEvents.GameStarted.Fire(null, new KrGameStartedArgs(true));
    }

    protected static void Push(string axis, float value)
    {
        pushed.Add(axis);
        KrInputManager.VirtualInput.SetAxis(axis, value);
    }

    protected static KrMachine Park(KrMachine.MachineID id, Vector3 at)
    {
        KrMachine machine = Resources.Create($"KrVehicles/{id}", at with { Y = Ground }, Quaternion.Identity)!.Get<KrMachine>()!;
        machine.Init();
        return machine;
    }

    protected static KrMachine Drive(KrMachine.MachineID id)
    {
        KrMachine machine = Park(id, new(5, 0, 5));
        TakeSeat(machine);
        return machine;
    }

    /// <summary>A piece of cargo that is there to be touched, however far away the player is.</summary>
    protected static KrCargoObject PutCargo(string id, Vector3 place, Quaternion turn)
    {
        KrCargoManager cargo = KrCargoManager.Instance;
        KrCargoManager.CargoRef piece = cargo.GetCargoByUID(cargo.InstantiateCargoObject(id, place, turn))!;
        if (!piece.obj) piece.data.InstantiateCargoObject(initRigidbody: true, piece);
        return piece.obj!;
    }

    /// <summary>A piece has to be set down somewhere ahead of a place.</summary>
    protected static KrConditionDeliverObjects Wants(Vector3 place, float ahead, string cargo)
    {
        KrConditionDeliverObjects task = new SceneObject("task").Add<KrConditionDeliverObjects>();
        task.Transform.Position = place;
        var slot = new SceneObject("slot", task.Object);
        slot.Transform.LocalPosition = new(0, 0, ahead);
        KrConditionDeliverObjectsTrigger trigger = slot.Add<KrConditionDeliverObjectsTrigger>();
        task.triggers.Add(trigger);
        trigger.Init(task, cargo, 0, "slot");
        return task;
    }

    /// <summary>A square to be dug.</summary>
    protected static KrConditionDigging Mark(Vector3 middle, float half)
    {
        var task = new SceneObject("task");
        task.SetActive(false);
        task.Transform.Position = middle;
        return task.Add<KrConditionDigging>(dig =>
            dig.markerPoints = [new(-half, 0, -half), new(-half, 0, half), new(half, 0, half), new(half, 0, -half)]);
    }

    /// <summary>Nobody waits until the engine's start has been heard: only some tests have the sounds, by what ran before them.</summary>
    protected static void TakeSeat(KrMachine machine)
    {
        KrMachineManager.Instance.machineHandler.currentMachine = machine;
        machine.ActivateMachine();
        machine.StartSoundFinished();
        Seconds(1);
    }

    protected static KrMovementComponent[] PartsWithSticks(KrMachine machine) =>
        [.. machine.machineComponents.OfType<KrMovementComponent>().Where(static part => part.inputAxis_krDefault != MovesByItself)];

    /// <summary>Pushes the stick of each part that has one, both ways, and tells how many these are.</summary>
    protected static int TrySticks(KrMachine machine)
    {
        KrMovementComponent[] parts = PartsWithSticks(machine);
        var tried = new HashSet<KrMovementComponent>();
        foreach (KrMachineState state in (KrMachineState[])[KrMachineState.Function1, KrMachineState.Function2, KrMachineState.Drive])
        {
            if ((machine.availableStates & state) == 0) continue;
            machine.SetMachineState(state);
            KrMovementComponent[] working = [.. parts.Where(part => part.IsStateActive && !tried.Contains(part))];
            if (working.Length == 0) continue;
            KrMovementComponent? boom = Array.Find(working, static part => part.Name == "Boom");
            if (boom) boom.MoveToState(0.8f);
            Seconds(8);
            foreach (KrMovementComponent part in working) TryStick(part);
            tried.UnionWith(working);
        }
        Assert.Equal(parts, parts.Where(tried.Contains));
        return parts.Length;
    }

    /// <summary>Share of its range by which a part may settle when it is let go: a long slide some millimetres.</summary>
    private static float MayGiveWay(KrMovementComponent part)
    {
        const float Usual = 0.0005f, Millimetres = 0.004f;
        return part.movementType == KrMovementComponent.KrMovementType.Translation
            ? MathF.Max(Usual, Millimetres / (part.highLimit - part.lowLimit))
            : Usual;
    }

    /// <summary>Share of its range by which a part moves in a second at least: a trolley on a long jib some decimetres.</summary>
    private static float LeastWay(KrMovementComponent part)
    {
        const float Usual = 0.015f, Metres = 0.2f;
        return part.movementType == KrMovementComponent.KrMovementType.Translation
            ? MathF.Min(Usual, Metres / (part.highLimit - part.lowLimit))
            : Usual;
    }

    /// <summary>A part may stand at its end at first. From there it has to go back, and to come again.</summary>
    private static void TryStick(KrMovementComponent part)
    {
        bool isFirst = true;
        foreach (float push in new[] { 1f, -1f, 1 })
        {
            float before = part.state;
            Push(part.inputAxis, push);
            Seconds(1);
            Push(part.inputAxis, 0);
            Seconds(0.1f);
            float stopped = part.state;
            float way = (stopped - before) * (part.flipInput ? -push : push);
            if (part.HasLimits && !isFirst)
                Assert.True(way > LeastWay(part) || part.state is < 0.02f or > 0.98f, $"{part.Name} went from {before} to {stopped}");
            Seconds(2);
            Assert.True(MathF.Abs(stopped - part.state) < MayGiveWay(part), $"{part.Name} was left at {stopped} and went to {part.state}");
            part.StateToPosition(part.state, out _, out Quaternion meant);
            float aside = 2 * MathF.Acos(MathF.Min(1, MathF.Abs(Quaternion.Dot(meant, part.Transform.Rotation))));
            Assert.True(aside < 0.01f, $"{part.Name} stands {float.RadiansToDegrees(aside)} degrees from where it is held");
            isFirst = false;
        }
    }
}
