namespace Kr.Content.Missions;

/// <summary>
/// Tells for what something was worked out last. It keeps neither a mission in memory that is over, nor a machine that is sold.
/// </summary>
internal sealed class Latest<T> where T : EngineObject
{
    private readonly WeakReference<T?> known = new(null);

    public bool Is(T? thing) => ReferenceEquals(known.TryGetTarget(out T? last) ? last : null, thing);

    public void Set(T? thing) => known.SetTarget(thing);
}
