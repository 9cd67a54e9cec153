using System.Collections;

namespace Kr;

/// <summary>
/// A singleton that owns one area of the game. Managers are set up one after the other; from then on each calls the actions
/// registered with it. No manager calls any before all are set up.
/// </summary>
public abstract class KrManagerBase : Component, IComparable, IUpdateProvider, IFixedUpdateProvider, ILateUpdateProvider,
    IFrameHook, IPhysicsStepHook, ILateFrameHook
{
    /// <summary>All managers in the order of their set-up.</summary>
    public static List<KrManagerBase> managerList = [];

    /// <summary>Called once when the last manager is set up.</summary>
    public static Action? allManagersInitializedCallback;

    private static bool managersInitializing;

    private readonly KrActionList updates = new(), fixedUpdates = new(), lateUpdates = new();

    /// <summary>Position in the start-up, lower first.</summary>
    public int initOrder;

    /// <summary>Keeps the registered actions over a restart of the game.</summary>
    public bool preventFromClearing;

    public static bool AllManagersInitialized { get; private set; }

    public bool instanceInitialized { get; protected set; }

    /// <summary>Something went wrong in the manager's set-up; the rest of the game starts all the same.</summary>
    private protected bool hasFailed;

    public abstract IEnumerator Setup();

    /// <summary>Runs once, at the start of the program.</summary>
    public abstract IEnumerator Init();

    /// <summary>Ends what runs, before a restart of the game.</summary>
    public virtual IEnumerator Stop()
    {
        yield return null;
    }

    /// <summary>Runs after Init and again at each restart: brings everything that changes in a game to its beginning.</summary>
    public virtual IEnumerator SetInitialValues()
    {
        yield return null;
    }

    public int CompareTo(object? obj)
    {
        if (obj is KrManagerBase other && other) return initOrder.CompareTo(other.initOrder);
        Log.Error("Manager is null. If this happens, something is really wrong. Look in Manager Init please");
        return -1;
    }

    public void RegisterForUpdateEvent(Action action) => updates.Add(action);

    public void UnregisterFromUpdateEvent(Action action) => updates.Remove(action);

    public void RegisterForFixedUpdateEvent(Action action) => fixedUpdates.Add(action);

    public void UnregisterFromFixedUpdateEvent(Action action) => fixedUpdates.Remove(action);

    public void RegisterForLateUpdateEvent(Action action) => lateUpdates.Add(action);

    public void UnregisterFromLateUpdateEvent(Action action) => lateUpdates.Remove(action);

    void IFrameHook.OnFrame() => Dispatch(updates);

    void IPhysicsStepHook.OnPhysicsStep() => Dispatch(fixedUpdates);

    void ILateFrameHook.OnLateFrame() => Dispatch(lateUpdates);

    private void Dispatch(KrActionList actions)
    {
        if (!AllManagersInitialized) return;
        ApplyListChanges();
        actions.Call();
    }

    // All three at once: physics steps, which would apply their own, stand still while the game is paused.
    private void ApplyListChanges()
    {
        updates.ApplyChanges();
        fixedUpdates.ApplyChanges();
        lateUpdates.ApplyChanges();
    }

    /// <summary>Waits until this manager has applied what was registered and unregistered.</summary>
    public IEnumerator WaitForEventsToUnregister()
    {
        while (updates.HasPendingChanges || fixedUpdates.HasPendingChanges || lateUpdates.HasPendingChanges)
        {
            if (IsActiveAndEnabled) yield return null;
            else ApplyListChanges(); // an inactive manager has no turn in which it would
        }
    }

    public void ClearEvents()
    {
        if (preventFromClearing) return;
        updates.Clear();
        fixedUpdates.Clear();
        lateUpdates.Clear();
    }

    /// <summary>Logs how many actions are registered, if any.</summary>
    [Unused]
    public void CheckEvents()
    {
        if (updates.Count + fixedUpdates.Count + lateUpdates.Count == 0) return;
        Log.Info($"{Object.Name}\t\tUpdate: {updates.Count}\t\tFixedUpdate: {fixedUpdates.Count}\t\tLateUpdate: {lateUpdates.Count}");
    }

    /// <summary>A new manager stops all work until it, too, is set up.</summary>
    private protected static void AwaitStartUp()
    {
        managersInitializing = AllManagersInitialized = false;
        allManagersInitializedCallback = null;
    }

    /// <summary>The first manager to become active sets up all of them.</summary>
    protected sealed override void OnStart()
    {
        if (managersInitializing) return;
        managersInitializing = true;
        StartRoutine(InitManagers());
    }

    public IEnumerator InitManagers()
    {
        managerList = [.. Scenes.FindAll<KrManagerBase>().Order()];
        foreach (KrManagerBase manager in managerList) yield return manager.Setup();
        AllManagersInitialized = true;
        allManagersInitializedCallback?.Invoke();
        if (managerList.Exists(static manager => manager && manager.hasFailed)) TellOfFailedStart();
    }

    /// <summary>In a message box of the system: whatever failed, it appears.</summary>
    private static void TellOfFailedStart() =>
        Desktop.Ask("Groundwork", "A part of the game could not start. Is there room on the disk, and may the game write to it?\n"
            + FileSystem.KrFileManager.PersistentDataPath);

    public IEnumerator StopManagers()
    {
        foreach (KrManagerBase manager in LivingManagers()) yield return manager.Stop();
        yield return null;
    }

    public IEnumerator WaitAndClearEventLists()
    {
        yield return WaitForEventListsToBeCleared();
        ClearEventLists();
    }

    public IEnumerator WaitForEventListsToBeCleared()
    {
        foreach (KrManagerBase manager in LivingManagers()) yield return manager.WaitForEventsToUnregister();
    }

    public void ClearEventLists()
    {
        foreach (KrManagerBase manager in LivingManagers()) manager.ClearEvents();
    }

    public IEnumerator ResetInitialManagerValues()
    {
        foreach (KrManagerBase manager in LivingManagers()) yield return manager.SetInitialValues();
        yield return null;
    }

    private static IEnumerable<KrManagerBase> LivingManagers() => managerList.Where(static m => m);
}
