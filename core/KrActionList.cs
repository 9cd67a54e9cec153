namespace Kr;

/// <summary>
/// Actions that a manager calls in turn. Changes wait until they are applied, so the list stands still while it is walked.
/// </summary>
internal sealed class KrActionList
{
    private readonly List<Action> added = [], removed = [];
    private readonly HashSet<Action> failing = [];
    private List<Action> actions = [];

    public int Count => actions.Count;

    public bool HasPendingChanges => added.Count + removed.Count > 0;

    public void Add(Action action)
    {
        removed.Remove(action);
        if (!actions.Contains(action)) added.Add(action);
    }

    public void Remove(Action action)
    {
        added.Remove(action);
        if (actions.Contains(action)) removed.Add(action);
    }

    public void ApplyChanges()
    {
        if (!HasPendingChanges) return;
        foreach (Action action in removed)
        {
            actions.Remove(action);
            failing.Remove(action);
        }
        actions.AddRange(added);
        added.Clear();
        removed.Clear();
    }

    /// <summary>A walk that is under way still ends.</summary>
    public void Clear()
    {
        actions = [];
        added.Clear();
        removed.Clear();
        failing.Clear();
    }

    /// <summary>Calls the last one first. One that throws is logged and the others still run.</summary>
    public void Call()
    {
        List<Action> walked = actions;
        for (int i = walked.Count - 1; i >= 0; i--)
        {
            Action action = walked[i];
            if (action.Target is EngineObject { IsDestroyed: true }) continue;
            try
            {
                action();
                if (failing.Count > 0) failing.Remove(action);
            }
            catch (Exception e)
            {
                // What fails in every frame would flood the log: it is told again only after it has worked once.
                if (failing.Add(action)) Log.Exception(e, action.Target);
            }
        }
    }
}
