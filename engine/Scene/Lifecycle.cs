/*
 * Moves components through the flags IsCreated, IsLive, IsStarted and IsDestroyed. New ones enter
 * through Added, which creates them at once or, inside a Build scope, collects them for Complete.
 * Refresh keeps IsLive, the hook lists and OnEnable or OnDisable in step, and RunStarts gives the
 * one OnStart. Destroy switches off at once and queues in dying; Bury, at the end of the frame,
 * detaches and calls OnDestroy.
 */
namespace Kr.Engine;

/// <summary>Brings components to life in order: all created, then enabled, then started before their first frame.</summary>
internal static class Lifecycle
{
    private static readonly List<Component> waitingForStart = [];
    private static readonly List<EngineObject> dying = [];
    private static List<Component>? beingBuilt;

    /// <summary>Until the scope ends, components of new objects wait with their hooks.</summary>
    public static BuildScope Build(List<Component> into)
    {
        var scope = new BuildScope(beingBuilt);
        beingBuilt = into;
        return scope;
    }

    public readonly struct BuildScope(List<Component>? outer) : IDisposable
    {
        public void Dispose() => beingBuilt = outer;
    }

    public static void Added(Component component)
    {
        if (beingBuilt is not null) beingBuilt.Add(component);
        else Create(component);
    }

    /// <summary>Hands components that were built together on to the outer scope, or brings them to life.</summary>
    public static void Complete(List<Component> built)
    {
        // The builder's own scope must be disposed before this call; otherwise beingBuilt is still
        // the same list, which would be added to itself with nothing created.
        if (beingBuilt is not null)
        {
            beingBuilt.AddRange(built);
            return;
        }
        // Two passes, so that each OnCreate in the list has run before the first OnEnable. A
        // component destroyed by an earlier OnCreate is skipped and stays uncreated.
        foreach (Component c in built) Guard(c, static c => c.OnCreate(), c => c.IsCreated = true);
        foreach (Component c in built) Refresh(c);
    }

    private static void Create(Component component)
    {
        Guard(component, static c => c.OnCreate(), c => c.IsCreated = true);
        Refresh(component);
    }

    private static void Guard(Component component, Action<Component> hook, Action<Component>? first = null)
    {
        if (component.IsDestroyed) return;
        first?.Invoke(component);
        Call(component, hook);
    }

    private static void Call(Component component, Action<Component> hook)
    {
        try { hook(component); }
        catch (Exception e) { Log.Exception(e, component); }
    }

    /// <summary>Runs OnEnable or OnDisable when the component's effective state has changed.</summary>
    public static void Refresh(Component component)
    {
        if (!component.IsCreated) return;
        bool live = component.IsActiveAndEnabled;
        if (live == component.IsLive) return;
        // Set before the hooks, since they may lead back here: if OnEnable sets Enabled to false,
        // OnDisable runs inside it, and RunStarts later passes over the component.
        component.IsLive = live;
        if (live)
        {
            HookLists.Add(component);
            Call(component, static c => c.OnEnable());
            if (!component.IsStarted) waitingForStart.Add(component);
        }
        else
        {
            HookLists.Remove(component);
            Call(component, static c => c.OnDisable());
        }
    }

    /// <summary>Starts what became active since the last call, in the order in which it did.</summary>
    public static void RunStarts()
    {
        // Count is read anew each round, so what an OnStart activates is started in the same call.
        // A component switched off and on again can be listed twice, hence the IsStarted test; one
        // that is not live is dropped until Refresh lists it again.
        for (int i = 0; i < waitingForStart.Count; i++)
        {
            Component c = waitingForStart[i];
            if (c.IsStarted || !c.IsLive) continue;
            c.IsStarted = true;
            Call(c, static c => c.OnStart());
        }
        waitingForStart.Clear();
    }

    public static void Destroy(Component component)
    {
        if (component.IsDestroyed) return;
        SwitchOff(component);
        dying.Add(component);
    }

    public static void Destroy(SceneObject target)
    {
        if (target.IsDestroyed) return;
        SwitchOff(target);
        dying.Add(target);
    }

    /// <summary>Takes apart what was destroyed during the frame.</summary>
    public static void Bury()
    {
        // An OnDestroy may destroy more, which is appended and taken apart in this same loop.
        for (int i = 0; i < dying.Count; i++)
            if (dying[i] is SceneObject o) TakeApart(o);
            else TakeApart((Component)dying[i]);
        dying.Clear();
    }

    /// <summary>
    /// Also accepts an object already waiting in dying; Bury then finds IsTakenApart set and passes
    /// over it.
    /// </summary>
    public static void DestroyNow(SceneObject target)
    {
        if (!target.IsDestroyed) SwitchOff(target);
        TakeApart(target);
    }

    /// <summary>First tells every component below, while all of them still exist, then lets all of them equal null.</summary>
    private static void SwitchOff(SceneObject target)
    {
        Disable(target);
        MarkDestroyed(target);
    }

    private static void Disable(SceneObject target)
    {
        for (int i = 0; i < target.ComponentList.Count; i++) Disable(target.ComponentList[i]);
        for (int i = 0; i < target.Children.Count; i++) Disable(target.Children[i]);
    }

    private static void Disable(Component component)
    {
        if (!component.IsLive) return;
        component.IsLive = false;
        HookLists.Remove(component);
        Call(component, static c => c.OnDisable());
    }

    private static void MarkDestroyed(SceneObject target)
    {
        // Marked before its components, so that IsActiveAndEnabled is false and Refresh cannot
        // revive them. SwitchOff still disables any that went live during the OnDisable calls.
        target.SetDestroyed();
        for (int i = 0; i < target.ComponentList.Count; i++) SwitchOff(target.ComponentList[i]);
        for (int i = 0; i < target.Children.Count; i++) MarkDestroyed(target.Children[i]);
    }

    private static void SwitchOff(Component component)
    {
        if (component.IsDestroyed) return;
        // OnDisable runs while the component still exists for others. Routines and delayed calls
        // are ended last, which catches those that OnDisable began.
        Disable(component);
        component.IsDestroyed = true;
        component.StopAllRoutines();
        DelayedCalls.CancelAll(component);
    }

    private static void TakeApart(SceneObject target)
    {
        if (target.IsTakenApart) return;
        SwitchOff(target); // something may have been added since it was destroyed
        TakeApartBelow(target);
        target.LeaveParent();
    }

    private static void TakeApartBelow(SceneObject target)
    {
        // Set before any OnDestroy, so that a nested DestroyNow on this object returns at once.
        // Children come before the object's own components, so OnDestroy runs from the bottom up.
        target.IsTakenApart = true;
        for (int i = 0; i < target.Children.Count; i++) TakeApartBelow(target.Children[i]);
        target.Children.Clear();
        foreach (Component c in target.ComponentList.ToArray()) TakeApart(c);
    }

    private static void TakeApart(Component component)
    {
        // A second visit ends here, as when a component and then its object are destroyed in one
        // frame, so OnDestroy is not repeated.
        if (!component.Object.ComponentList.Remove(component)) return;
        if (component.IsCreated) Call(component, static c => c.OnDestroy());
    }

    public static void Reset()
    {
        waitingForStart.Clear();
        dying.Clear();
        beingBuilt = null;
    }
}
