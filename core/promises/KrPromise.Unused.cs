namespace Kr;

// What the delivered game never uses.
public partial class KrPromise
{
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
