using System.Collections.Concurrent;
using System.Reflection;

namespace Kr.MachineSystem;

/// <summary>
/// Makes one call to those parts of a machine that do something with it, in the machine's order. A part that fails is logged
/// and the others still work.
/// </summary>
/// <param name="operation">Name of the operation in <see cref="KrMachineComponent"/>.</param>
internal sealed class KrPartCalls(string operation, Action<KrMachineComponent> call)
{
    private static readonly ConcurrentDictionary<(Type Part, string Operation), bool> overrides = [];

    private readonly HashSet<KrMachineComponent> failing = [];
    private KrMachineComponent[] parts = [];

    public void Take(IEnumerable<KrMachineComponent> all)
    {
        parts = [.. all.Where(IsCalled)];
        failing.Clear();
    }

    private bool IsCalled(KrMachineComponent part) => overrides.GetOrAdd((part.GetType(), operation), static key =>
        key.Part.GetMethod(key.Operation, BindingFlags.Instance | BindingFlags.Public, [])!.DeclaringType != typeof(KrMachineComponent));

    public void Call()
    {
        foreach (KrMachineComponent part in parts)
        {
            if (!part.IsStateActive || !part.Enabled || part.IsDestroyed) continue;
            try
            {
                call(part);
                if (failing.Count > 0) failing.Remove(part);
            }
            catch (Exception e)
            {
                // What fails in every frame would flood the log: it is told again only after it has worked once.
                if (failing.Add(part)) Log.Exception(e, part);
            }
        }
    }
}
