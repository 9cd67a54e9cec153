namespace Kr;

/// <summary>Work that finishes later, on the main thread and without a result.</summary>
public sealed class KrPromise : IKrPromise
{
    private Exception? exception;

    public event Action? resolveCallbacks;

    public event Action<Exception>? rejectCallbacks;

    public PromiseState State { get; private set; }

    [Unused] public static IKrPromise ResolvedPromise() => new KrPromise { State = PromiseState.Resolved };

    [Unused] public static IKrPromise RejectPromise(Exception e) => new KrPromise { State = PromiseState.Rejected, exception = e };

    /// <summary>Runs steps one after another; the first one that fails ends the run and rejects the returned promise.</summary>
    [Unused] public static IKrPromise Sequence(params Func<IKrPromise>?[]? list) => Run(list, (whole, _) => whole.Reject);

    /// <summary>
    /// Runs steps one after another. A failed step is passed over, unless there is an <paramref name="onReject"/>: that is called,
    /// the run stops and the returned promise stays pending.
    /// </summary>
    [Unused]
    public static IKrPromise All(Action<Exception>? onReject, params Func<IKrPromise>?[]? list) =>
        Run(list, (_, goOn) => onReject ?? (_ => goOn()));

    public IKrPromise Then(Action? onResolve, Action<Exception>? onReject = null)
    {
        if (State == PromiseState.Resolved) onResolve?.Invoke();
        else if (State == PromiseState.Rejected) onReject?.Invoke(exception!);
        else
        {
            resolveCallbacks += onResolve;
            rejectCallbacks += onReject;
        }
        return this;
    }

    public void Resolve()
    {
        if (State == PromiseState.Rejected) throw new InvalidOperationException("Trying to resolve a rejected promise!");
        if (State == PromiseState.Resolved) return;
        State = PromiseState.Resolved;
        resolveCallbacks?.Invoke();
    }

    public void Reject(Exception ex)
    {
        if (State == PromiseState.Resolved) throw new InvalidOperationException("Trying to reject a resolved promise!");
        if (State == PromiseState.Rejected) return;
        State = PromiseState.Rejected;
        exception = ex;
        rejectCallbacks?.Invoke(ex);
    }

    public void Reject(string msg) => Reject(new Exception(msg));

    /// <param name="list">The steps; missing ones are passed over.</param>
    /// <param name="whenRejected">Tells what a failed step leads to, from the promise for the whole run and the way to go on.</param>
    private static KrPromise Run(Func<IKrPromise>?[]? list, Func<KrPromise, Action, Action<Exception>> whenRejected)
    {
        var whole = new KrPromise();
        Step(0);
        return whole;

        void Step(int index)
        {
            while (index < list?.Length && list[index] is null) index++;
            if (index < list?.Length) list[index]!().Then(Next, whenRejected(whole, Next));
            else whole.Resolve();

            void Next() => Step(index + 1);
        }
    }
}
