namespace Kr.Engine;

/// <summary>
/// A set of listeners that can be kept, replaced and put back as a whole. A listener that throws is logged and the others still run;
/// listeners may come and go during a call.
/// </summary>
public sealed class Signal
{
    private Action[] listeners = [];

    public int Count => listeners.Length;

    public void Add(Action listener) => listeners = [.. listeners, listener];

    /// <summary>Takes out one entry of this listener.</summary>
    public void Remove(Action listener) => listeners = Signals.Without(listeners, listener);

    public void Clear() => listeners = [];

    public void Invoke()
    {
        foreach (Action listener in listeners)
        {
            try { listener(); }
            catch (Exception e) { Log.Exception(e, listener.Target); }
        }
    }

    public static Signal operator +(Signal signal, Action listener)
    {
        signal.Add(listener);
        return signal;
    }

    public static Signal operator -(Signal signal, Action listener)
    {
        signal.Remove(listener);
        return signal;
    }
}

/// <summary>A set of listeners that are told a value.</summary>
public sealed class Signal<T>
{
    private Action<T>[] listeners = [];

    public int Count => listeners.Length;

    public void Add(Action<T> listener) => listeners = [.. listeners, listener];

    public void Remove(Action<T> listener) => listeners = Signals.Without(listeners, listener);

    public void Clear() => listeners = [];

    public void Invoke(T value)
    {
        foreach (Action<T> listener in listeners)
        {
            try { listener(value); }
            catch (Exception e) { Log.Exception(e, listener.Target); }
        }
    }

    public static Signal<T> operator +(Signal<T> signal, Action<T> listener)
    {
        signal.Add(listener);
        return signal;
    }

    public static Signal<T> operator -(Signal<T> signal, Action<T> listener)
    {
        signal.Remove(listener);
        return signal;
    }
}

file static class Signals
{
    public static T[] Without<T>(T[] listeners, T listener) where T : Delegate
    {
        int at = Array.LastIndexOf(listeners, listener);
        return at < 0 ? listeners : [.. listeners[..at], .. listeners[(at + 1)..]];
    }
}
