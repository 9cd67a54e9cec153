namespace Kr.Content.Machines;

/// <summary>
/// Loads models in the background for machines that will probably come into the world soon: one that the player looks at in a menu, or the
/// next of a company's. They wait in memory until the machine is made, or until the player has looked at a few others.
/// </summary>
internal static class ModelsAhead
{
    private const int Most = 3;

    private sealed class Waiting(KrMachine.MachineID id)
    {
        public readonly KrMachine.MachineID Id = id;
        private readonly Task load = Task.Run(() => Models.Load(id.ToString()));

        public void GiveBack() => load.ContinueWith(_ => Models.Release(Id.ToString()), TaskScheduler.Default);
    }

    private static readonly List<Waiting> waiting = [];

    /// <summary>Main thread only. Whoever needs the model before it is there waits for it.</summary>
    public static void Load(KrMachine.MachineID id)
    {
        if (waiting.Exists(model => model.Id == id)) return;
        if (waiting.Count == Most) Forget(waiting[0].Id);
        waiting.Add(new(id));
    }

    /// <summary>The machine is there and has the model for itself.</summary>
    public static void Forget(KrMachine.MachineID id)
    {
        int index = waiting.FindIndex(model => model.Id == id);
        if (index < 0) return;
        waiting[index].GiveBack();
        waiting.RemoveAt(index);
    }
}
