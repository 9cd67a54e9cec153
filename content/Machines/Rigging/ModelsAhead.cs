namespace Kr.Content.Machines;

/// <summary>
/// Loads models in the background for machines that will probably come into the world soon: one that the player looks at in a menu, or the
/// next of a company's. They wait in memory until the machine is made, or until the player has looked at a few others.
/// </summary>
internal static class ModelsAhead
{
    /// <summary>As many as a page of the fleet shows, and one more.</summary>
    private const int Most = 6;

    private sealed class Waiting(KrMachine.MachineID id)
    {
        public readonly KrMachine.MachineID Id = id;
        public readonly Task Loading = Task.Run(() => Models.Load(id.ToString()));

        public void GiveBack() => Loading.ContinueWith(_ => Models.Release(Id.ToString()), TaskScheduler.Default);
    }

    private static readonly List<Waiting> waiting = [];

    /// <summary>Main thread only. Whoever needs the model before the task has ended waits for it.</summary>
    public static Task Load(KrMachine.MachineID id)
    {
        if (waiting.Find(model => model.Id == id) is { } known) return known.Loading;
        if (waiting.Count == Most) Forget(waiting[0].Id);
        waiting.Add(new(id));
        return waiting[^1].Loading;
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
