using System.Collections;

namespace Kr.Engine;

/// <summary>A piece of behaviour or data on a scene object.</summary>
public abstract class Component : EngineObject
{
    private bool enabled = true;
    private List<Routine>? routines;

    public SceneObject Object { get; internal set; } = null!;

    public Transform Transform => Object.Transform;

    /// <summary>The object's name, also while it is being destroyed.</summary>
    public override string Name { get => ReferenceEquals(Object, null) ? GetType().Name : Object.Name; set => Object.Name = value; }

    /// <summary>The component's own switch; it works only while its object is active too.</summary>
    public bool Enabled
    {
        get => enabled;
        set
        {
            if (enabled == value) return;
            enabled = value;
            Lifecycle.Refresh(this);
        }
    }

    public bool IsActiveAndEnabled => enabled && !IsDestroyed && Object && Object.ActiveInHierarchy;

    internal bool IsCreated, IsLive, IsStarted;

    /// <summary>Runs once when the component's whole template stands, also on an inactive object.</summary>
    protected internal virtual void OnCreate() { }

    /// <summary>Runs each time the component becomes active and enabled.</summary>
    protected internal virtual void OnEnable() { }

    /// <summary>Runs once, before the component's first frame.</summary>
    protected internal virtual void OnStart() { }

    protected internal virtual void OnDisable() { }

    protected internal virtual void OnDestroy() { }

    public T? Get<T>() where T : class => Object.Get<T>();

    public T? GetInChildren<T>(bool includeInactive = false) where T : class => Object.GetInChildren<T>(includeInactive);

    public T? GetInParents<T>(bool includeInactive = false) where T : class => Object.GetInParents<T>(includeInactive);

    /// <summary>Removes the component. It is switched off and equals null at once.</summary>
    public void Destroy() => Lifecycle.Destroy(this);

    /// <summary>Starts a routine hosted here: it ends silently when this object is deactivated or destroyed.</summary>
    public Routine StartRoutine(IEnumerator steps)
    {
        var routine = new Routine(this, steps);
        if (IsDestroyed || !Object || !Object.ActiveInHierarchy)
        {
            Log.Warning($"A routine was not started: its host {this} is inactive.", this);
            routine.IsDone = true; // whoever waits for it goes on
            return routine;
        }
        (routines ??= []).Add(routine);
        Routines.Begin(routine);
        return routine;
    }

    public void StopRoutine(Routine? routine) => routine?.Stop();

    /// <summary>Stops the routines running now; a routine that calls this finishes its current step.</summary>
    public void StopAllRoutines()
    {
        if (routines is null or []) return;
        List<Routine> stopping = routines;
        routines = null; // a finally block may start another one
        foreach (Routine r in stopping) r.StopWithoutForgetting();
    }

    internal void Forget(Routine routine) => routines?.Remove(routine);

    /// <summary>
    /// Calls an operation of this component after scaled seconds, and again each <paramref name="repeat"/> if above 0.
    /// </summary>
    public void CallLater(Action operation, float seconds, float repeat = 0) => DelayedCalls.Add(this, operation, seconds, repeat);

    public bool IsCallPending(Action operation) => DelayedCalls.IsPending(this, operation);

    public void CancelCalls(Action operation) => DelayedCalls.Cancel(this, operation);
}
