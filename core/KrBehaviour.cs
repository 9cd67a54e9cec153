namespace Kr;

/// <summary>Base of the game's own components: decides when Init runs, and takes part in frames through an update provider.</summary>
public abstract class KrBehaviour : Component
{
    /// <summary>When the engine calls <see cref="Init"/>; with None the owner does.</summary>
    public enum InitOrder { None = 0, Awake = 1, Start = 2 }

    [Flags]
    public enum RegisteredEvents { None = 1, Update = 2, LateUpdate = 4, FixedUpdate = 8 }

    public InitOrder initOrder;
    protected RegisteredEvents registeredEvents = RegisteredEvents.None;

    private IUpdateProvider? updateProvider;
    private ILateUpdateProvider? lateUpdateProvider;
    private IFixedUpdateProvider? fixedUpdateProvider;

    public virtual void Init() { }

    public virtual void OnUpdate() { }

    public virtual void OnLateUpdate() { }

    public virtual void OnFixedUpdate() { }

    protected override void OnCreate()
    {
        if (initOrder == InitOrder.Awake) Init();
    }

    protected override void OnStart()
    {
        if (initOrder == InitOrder.Start) Init();
    }

    /// <summary>An override that does not call the base stays registered for ever.</summary>
    protected override void OnDestroy()
    {
        UnregisterFromUpdate();
        UnregisterFromFixedUpdate();
        UnregisterFromLateUpdate();
    }

    /// <summary>The provider calls OnUpdate each frame from its next turn on, also while this component is inactive.</summary>
    public void RegisterForUpdate(IUpdateProvider? provider)
    {
        if (!provider.IsAlive() || !Mark(RegisteredEvents.Update)) return;
        updateProvider = provider;
        provider.RegisterForUpdateEvent(OnUpdate);
    }

    public void UnregisterFromUpdate()
    {
        if (Unmark(RegisteredEvents.Update) && updateProvider.IsAlive()) updateProvider.UnregisterFromUpdateEvent(OnUpdate);
    }

    public void RegisterForFixedUpdate(IFixedUpdateProvider? provider)
    {
        if (!provider.IsAlive() || !Mark(RegisteredEvents.FixedUpdate)) return;
        fixedUpdateProvider = provider;
        provider.RegisterForFixedUpdateEvent(OnFixedUpdate);
    }

    public void UnregisterFromFixedUpdate()
    {
        if (Unmark(RegisteredEvents.FixedUpdate) && fixedUpdateProvider.IsAlive())
            fixedUpdateProvider.UnregisterFromFixedUpdateEvent(OnFixedUpdate);
    }

    public void RegisterForLateUpdate(ILateUpdateProvider? provider)
    {
        if (!provider.IsAlive() || !Mark(RegisteredEvents.LateUpdate)) return;
        lateUpdateProvider = provider;
        provider.RegisterForLateUpdateEvent(OnLateUpdate);
    }

    public void UnregisterFromLateUpdate()
    {
        if (Unmark(RegisteredEvents.LateUpdate) && lateUpdateProvider.IsAlive())
            lateUpdateProvider.UnregisterFromLateUpdateEvent(OnLateUpdate);
    }

    private bool Mark(RegisteredEvents kind)
    {
        if ((registeredEvents & kind) != 0) return false;
        registeredEvents |= kind;
        return true;
    }

    private bool Unmark(RegisteredEvents kind)
    {
        if ((registeredEvents & kind) == 0) return false;
        registeredEvents &= ~kind;
        return true;
    }

    /// <summary>Calls an operation of this component after scaled seconds.</summary>
    public void Invoke(Action action, float begin) => CallLater(action, begin);

    [Unused] public void InvokeRepeating(Action action, float begin, float repeat) => CallLater(action, begin, repeat);

    [Unused] public bool IsInvoking(Action action) => IsCallPending(action);

    public void CancelInvoke(Action action) => CancelCalls(action);
}
