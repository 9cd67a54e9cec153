namespace Kr;

/// <summary>A result that comes later, for one who gives it and any number who wait.</summary>
public sealed class KrPromise<T> : IKrPromise<T>
{
    private Exception? exception;
    private T result = default!;
    private Action<T>? resolveCallbacks;
    private Action<Exception>? rejectCallback;

    public PromiseState State { get; private set; }

    /// <summary>While the work goes on, all who wait for the result are told, but only the last one to ask learns of a failure.</summary>
    public IKrPromise<T> Then(Action<T>? onResolve, Action<Exception>? onReject = null)
    {
        if (State == PromiseState.Resolved) onResolve?.Invoke(result);
        else if (State == PromiseState.Rejected) onReject?.Invoke(exception!);
        else
        {
            resolveCallbacks += onResolve;
            rejectCallback = onReject ?? rejectCallback;
        }
        return this;
    }

    public void Resolve(T value)
    {
        if (State == PromiseState.Rejected) throw new InvalidOperationException("Trying to resolve a rejected promise!");
        if (State == PromiseState.Resolved) return;
        State = PromiseState.Resolved;
        result = value;
        resolveCallbacks?.Invoke(value);
    }

    [Unused] public void Reject(string message) => Reject(new Exception(message));

    public void Reject(Exception error)
    {
        if (State == PromiseState.Resolved) throw new InvalidOperationException("Trying to reject a resolved promise!");
        if (State == PromiseState.Rejected) return;
        State = PromiseState.Rejected;
        exception = error;
        rejectCallback?.Invoke(error);
    }

    /// <summary>Runs the steps one after the other, past those that fail.</summary>
    [Unused]
    public static IKrPromise All(Action<Exception>? onReject, params Func<IKrPromise<T>>?[]? factories)
    {
        var all = new KrPromise();
        RunFrom(0);
        return all;

        void RunFrom(int index)
        {
            while (index < factories?.Length && factories[index] is null) index++;
            if (!(index < factories?.Length))
            {
                all.Resolve();
                return;
            }
            factories![index]!().Then(_ => RunFrom(index + 1), error =>
            {
                onReject?.Invoke(error);
                RunFrom(index + 1);
            });
        }
    }

    /// <summary>
    /// Runs the steps one after the other, each with the same argument; gives the last result. The first failure ends the run.
    /// </summary>
    [Unused]
    public static IKrPromise<T> Sequence<P>(P p1, params Func<P, IKrPromise<T>>?[]? factories)
    {
        var sequence = new KrPromise<T>();
        RunFrom(0, default!);
        return sequence;

        void RunFrom(int index, T last)
        {
            while (index < factories?.Length && factories[index] is null) index++;
            if (!(index < factories?.Length)) sequence.Resolve(last);
            else factories![index]!(p1).Then(value => RunFrom(index + 1, value), sequence.Reject);
        }
    }
}
