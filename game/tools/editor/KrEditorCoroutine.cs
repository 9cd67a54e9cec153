using System.Collections;

namespace Kr.Editor;

/// <summary>Runs a routine for the makers' tools while no game runs. The running game has its own routines, and none of these.</summary>
[Unused]
public sealed class KrEditorCoroutine
{
    private readonly IEnumerator routine;

    internal KrEditorCoroutine(IEnumerator routine) => this.routine = routine;

    public bool isRunning { get; private set; }

    /// <summary>Null while a game runs: there the routine isn't begun.</summary>
    public static KrEditorCoroutine? StartCoroutine(IEnumerator routine)
    {
        if (KrAdministration.Instance) return null;
        var runner = new KrEditorCoroutine(routine);
        runner.Start();
        return runner;
    }

    public void Start() => isRunning = !KrAdministration.Instance;

    public void Stop() => isRunning = false;

    /// <summary>Goes on by one step. A tool calls this until the routine has ended.</summary>
    public void Update()
    {
        if (isRunning && !routine.MoveNext()) Stop();
    }
}
