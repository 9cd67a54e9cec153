namespace Kr;

/// <summary>Work that finishes later, seen by those who wait for it.</summary>
public interface IKrPromise
{
    PromiseState State { get; }

    /// <summary>Calls back when the work has ended, or at once when it has ended already.</summary>
    IKrPromise Then(Action? onResolve, Action<Exception>? onReject = null);
}
