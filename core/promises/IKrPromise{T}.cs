namespace Kr;

/// <summary>Work that gives its result later.</summary>
public interface IKrPromise<T>
{
    PromiseState State { get; }

    /// <summary>Either callback may be missing. They are called at once when the work has ended already.</summary>
    IKrPromise<T> Then(Action<T>? onResolve, Action<Exception>? onReject = null);
}
