/*
 * Keeps handlers in an array sorted by falling priority and calls them one after another on the
 * thread that fires. Subscribing first drops handlers of destroyed objects, then refuses a
 * duplicate, then inserts by priority; the operators lead to the same methods. One way of firing
 * passes on a ready argument object, the other checks loose values against the fields that the
 * constructor found by attribute and builds the object from them.
 */
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Kr.Events;

/// <summary>Tells its handlers, the highest priority first, that something has happened.</summary>
public sealed class KrEvent<T> : KrEvent where T : KrEventArgs
{
    private readonly record struct Entry(KrEventManager.KrEventHandler<T> Handler, int Priority);

    private readonly FieldInfo[] parameterFields;

    // Replaced at each change, never changed: a firing goes on with the handlers it began with.
    private Entry[] entries = [];

    public KrEvent(string eventName) : base(eventName, typeof(T))
    {
        FieldInfo[] fields = typeof(T).GetFields(BindingFlags.Instance | BindingFlags.Public);
        // GetFields also returns the inherited sender, which is no parameter, hence one slot less.
        // With sender and two marked fields there are two slots, and the indexes must be 0 and 1;
        // a larger index throws here, in the constructor.
        parameterFields = new FieldInfo[fields.Length - 1];
        foreach (FieldInfo field in fields)
        {
            if (field.GetCustomAttribute<KrEventParameter>() is { } parameter) parameterFields[parameter.index] = field;
            else if (field.Name != nameof(KrEventArgs.sender))
                Log.Error(
                    $"The field '{field.Name}' in event arguments from type '{typeof(T).FullName}' has no KrEvenetParameter Attribute!");
        }
        KrEventManager.AddEvent(this);
    }

    /// <summary>
    /// Gives back the same event, so that += on a field or property stores the object it read.
    /// Handlers added this way get priority 0.
    /// </summary>
    public static KrEvent<T> operator +(KrEvent<T> target, KrEventManager.KrEventHandler<T> handler)
    {
        target.Subscribe(handler);
        return target;
    }

    public static KrEvent<T> operator -(KrEvent<T> target, KrEventManager.KrEventHandler<T> handler)
    {
        target.Unsubscribe(handler);
        return target;
    }

    /// <summary>Handlers of equal priority are called in the order in which they subscribed.</summary>
    public void Subscribe(KrEventManager.KrEventHandler<T> handler, int priority = 0)
    {
        // The array is copied only if some handler is gone.
        if (Array.Exists(entries, IsGone)) entries = [.. entries.Where(static entry => !IsGone(entry))];
        if (IsSubscribed(handler))
        {
            Log.Info($"Event handler already contained in event \"{eventName}\". Please check subscriptions to this event!");
            return;
        }
        // The first entry of lower priority marks the place, so equal ones stay ahead. With
        // priorities 5, 0, 0 a new 3 goes to index 1, while a new 0 finds nothing lower, gets -1
        // and goes to the end.
        int at = Array.FindIndex(entries, e => e.Priority < priority);
        if (at < 0) at = entries.Length;
        entries = [.. entries[..at], new Entry(handler, priority), .. entries[at..]];
    }

    /// <summary>Its object was destroyed without unsubscribing, and would stay in memory with all that it knows.</summary>
    private static bool IsGone(Entry entry) => entry.Handler.Target is EngineObject target && target.IsDestroyed;

    public void Unsubscribe(KrEventManager.KrEventHandler<T> handler)
    {
        int at = IndexOf(handler);
        if (at >= 0) entries = [.. entries[..at], .. entries[(at + 1)..]];
    }

    public bool IsSubscribed(KrEventManager.KrEventHandler<T> handler) => IndexOf(handler) >= 0;

    /// <summary>
    /// Delegates are equal when method and target are, so a new delegate for the same method of the
    /// same object finds the old entry.
    /// </summary>
    private int IndexOf(KrEventManager.KrEventHandler<T> handler) => Array.FindIndex(entries, e => e.Handler == handler);

    internal override int HandlerCount => entries.Length;

    public override void Clear() => entries = [];

    /// <summary>Calls every handler before it returns. One that fails is logged and the others still run.</summary>
    [OverloadResolutionPriority(1)]
    public void Fire(object? sender, T eventArgs)
    {
        foreach (Entry entry in entries)
        {
            try
            {
                // Set again before each call, so a handler that overwrites the sender does not
                // affect the next one.
                eventArgs.sender = sender;
                entry.Handler(eventArgs);
            }
            catch (Exception e) { Log.Error($"Error while calling event handler: {Describe(entry, e)}", sender as EngineObject); }
        }
    }

    /// <summary>Makes the arguments from values in the order of their parameter index; their types must match exactly.</summary>
    [Unused]
    public void Fire(object? sender, object?[] parameters)
    {
        foreach (Entry entry in entries)
        {
            try
            {
                // Checked and built anew for each handler, so here handlers do not share one
                // argument object. A mismatch is logged once per handler, and with no handlers
                // nothing is checked.
                if (AreValid(sender, parameters)) entry.Handler(MakeArguments(sender, parameters));
            }
            catch (Exception e) { Log.Error($"Event \"{eventName}\": Error while calling event handler: {Describe(entry, e)}"); }
        }
    }

    private bool AreValid(object? sender, object?[] parameters)
    {
        if (parameters.Length != parameterFields.Length)
        {
            string wanted = string.Join(",", parameterFields.Select(f => f.FieldType.FullName));
            Log.Info($"{parameters.Length} | {parameterFields.Length}");
            Log.Error($"Event \"{eventName}\": Type mismatch: The Event wants parameters of type: {wanted}. "
                + $"Make sure you defined a sender and the needed parameters! Sender: {sender}", sender);
            return false;
        }
        for (int i = 0; i < parameters.Length; i++)
        {
            // An int for a long field fails, as does an instance of a derived class. Null has no
            // type to compare, so it fails as well.
            if (parameters[i]?.GetType() == parameterFields[i].FieldType) continue;
            Log.Error($"Event \"{eventName}\": Type mismatch at parameter index {i}");
            return false;
        }
        return true;
    }

    private T MakeArguments(object? sender, object?[] parameters)
    {
        // No constructor runs, so T needs none without parameters. Its field initializers are
        // skipped too: a field that is not a parameter keeps its type's default value.
        var made = (T)RuntimeHelpers.GetUninitializedObject(typeof(T));
        made.sender = sender;
        for (int i = 0; i < parameters.Length; i++) parameterFields[i].SetValue(made, parameters[i]);
        return made;
    }

    private static string Describe(Entry entry, Exception e) =>
        $"{entry.Handler.Method.DeclaringType?.FullName}.{entry.Handler.Method.Name}\n{e.Message}\n{e.InnerException}\n{e.StackTrace}\n";
}
