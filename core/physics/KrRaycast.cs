namespace Kr;

/// <summary>
/// A ray that is cast again and again. It tries the collider of its last hit first, and finds that one even behind a nearer new one:
/// call <see cref="Reset"/> where something may come between.
/// </summary>
public sealed class KrRaycast
{
    public RayHit hit;

    /// <summary>The component that the last cast for one found, if any.</summary>
    public object? component;

    private Collider? lastCollider;

    [Unused] public bool hasComponent => component is not null;

    public bool Fire(Vector3 origin, Vector3 direction, float distance = 1, int layerMask = Physics.AllLayers,
        TriggerQuery queryTrigger = TriggerQuery.Default) =>
        HitsLastCollider(origin, direction, distance) || HitsAnything(origin, direction, distance, layerMask, queryTrigger);

    /// <summary>Also looks for a component on the object that was hit.</summary>
    public bool Fire<T>(Vector3 origin, Vector3 direction, float distance = 1, int layerMask = Physics.AllLayers,
        TriggerQuery queryTrigger = TriggerQuery.Default) where T : class
    {
        if (HitsLastCollider(origin, direction, distance)) return true;
        bool hasHit = HitsAnything(origin, direction, distance, layerMask, queryTrigger);
        component = hasHit ? hit.Collider.Get<T>() : null;
        return hasHit;
    }

    /// <summary>The next cast asks the whole world.</summary>
    public void Reset() => lastCollider = null;

    private bool HitsLastCollider(Vector3 origin, Vector3 direction, float distance)
    {
        if (!lastCollider || direction.AlmostEquals(Vector3.Zero)) return false;
        if (!lastCollider.Raycast(origin, direction, out RayHit found, distance)) return false;
        hit = found;
        return true;
    }

    private bool HitsAnything(Vector3 origin, Vector3 direction, float distance, int layerMask, TriggerQuery queryTrigger)
    {
        bool hasHit = Physics.Raycast(origin, direction, out RayHit found, distance, layerMask, queryTrigger);
        if (hasHit) hit = found;
        lastCollider = hasHit ? found.Collider : null;
        return hasHit;
    }
}
