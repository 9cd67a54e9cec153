using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Scene.Terrain;

namespace Journeys;

/// <summary>
/// Shows by keys that a machine does one kind of work as well as its data sheet says. Derive one for each kind, with the same two
/// parameters:
/// <see cref="EarnsItsPrice"/> finds it by itself.
/// </summary>
public abstract class Proof(KrMachine machine, Action step) : Driver(machine, step)
{
    /// <summary>Share by which a figure may miss the data sheet.</summary>
    protected const float Tolerated = 0.15f;

    /// <summary>Takes a picture; both places are in the machine's own frame.</summary>
    public delegate void Camera(string name, Vector3 eye, Vector3 target);

    /// <summary>The machine has the parts for this kind of work. Don't ask for its name: so a new machine is proven, too.</summary>
    protected abstract bool IsMeant { get; }

    /// <summary>What is tried: the driven machine, or the trailer that hangs on it.</summary>
    protected KrMachine Tried => Machine.HasConnectedPassiveCoupling ? Machine.ConnectedPassiveMachine! : Machine;

    /// <summary>What tips loose material out. The hopper of a paver doesn't.</summary>
    protected KrBulkCargoComponent? TippingBed =>
        Tried.machineComponents.OfType<KrBulkCargoComponent>().FirstOrDefault(static bed => bed.unloadComponents.Length > 0);

    protected bool Tips(GroundType material)
    {
        KrBulkCargoComponent? bed = TippingBed;
        return bed && bed.canLoadMaterials.Contains(material);
    }

    /// <summary>Concrete leaves it through a hose at the end of its arms, not over a chute.</summary>
    protected bool HasPumpingBoom => Machine.GetInChildren<KrConcreteGathererComponent>() && Machine.GetInChildren<KrHingeLockComponent>();

    /// <summary>What was measured.</summary>
    protected List<string> Figures { get; } = [];

    /// <summary>Those that aren't as the data sheet says.</summary>
    private readonly List<string> wrongFigures = [];

    protected abstract void Show(Camera camera);

    /// <summary>Shows it, prints all that was measured, also when it fails on the way, and fails if a figure is wrong.</summary>
    public void Run(Camera camera)
    {
        try
        {
            Show(camera);
        }
        finally
        {
            Console.WriteLine($"{Tried.data.machineID}: {GetType().Name} {string.Join(", ", Figures)}");
        }
        Check(wrongFigures.Count == 0, $"the data sheet is right within {Tolerated:0%}: {string.Join(", ", wrongFigures)}");
    }

    /// <summary>All that are meant for a machine.</summary>
    public static IEnumerable<Proof> For(KrMachine machine, Action step) =>
        from kind in typeof(Proof).Assembly.GetTypes()
        where !kind.IsAbstract && kind.IsSubclassOf(typeof(Proof))
        orderby kind.Name
        let proof = (Proof)Activator.CreateInstance(kind, machine, step)!
        where proof.IsMeant
        select proof;

    /// <summary>What the data sheet of a machine says about this kind of work.</summary>
    protected T PromiseOf<T>(KrMachine machine, Dictionary<KrMachine.MachineID, T> promised) =>
        promised.TryGetValue(machine.data.machineID, out T? promise)
            ? promise
            : throw new JourneyException($"{machine.data.machineID} does this work, too: say in {GetType().Name} what it promises");

    protected static void Check(bool holds, string what)
    {
        if (!holds) throw new JourneyException($"not so: {what}");
    }

    /// <summary>A wrong figure doesn't end the proof: one run tells all that a new machine promises wrongly.</summary>
    protected void CheckFigure(float promised, float measured, string what)
    {
        string figure = $"{what}: {measured:0.00} of {promised:0.00}";
        Figures.Add(figure);
        if (MathF.Abs(measured - promised) > promised * Tolerated) wrongFigures.Add(figure);
    }

    /// <summary>A pallet stands upright where it shall. Gives the metres by which it misses that place.</summary>
    protected static float CheckStands(KrCargoObject pallet, Vector3 place)
    {
        const float Near = 0.2f;
        float missed = Vector3.Distance(pallet.Transform.Position with { Y = 0 }, place with { Y = 0 });
        Check(missed < Near && pallet.Transform.Up.Y > 0.999f, $"the pallet stands in its place, not {missed:0.00} m away");
        return missed;
    }

    /// <summary>Folds up what an earlier proof has left standing out, so that the machine can drive.</summary>
    protected void PackUp()
    {
        if (Machine.currentMachineState == KrMachineState.Drive) return;
        MakesWay.FoldUp(Machine, Step);
        Press(KeyCode.Tab, 0.05f);
        for (int i = 0; i < 1800 && Machine.currentMachineState != KrMachineState.Drive; i++) Step();
        Check(Machine.currentMachineState == KrMachineState.Drive, "it can drive again");
    }

    /// <summary>Presses a key for a while.</summary>
    protected void Press(KeyCode key, float seconds)
    {
        Hold(key, true);
        Rest(seconds);
        Hold(key, false);
        Step();
    }
}
