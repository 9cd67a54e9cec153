/*
 * Holds one outcome, pending until the first Resolve or Reject, and passes it to callbacks. Then
 * stores its callbacks while the promise is pending, and otherwise calls the matching one at once.
 * Settling again in the same way does nothing; settling in the opposite way throws.
 */
namespace Kr;

/// <summary>Work that finishes later, on the main thread and without a result.</summary>
public sealed partial class KrPromise : IKrPromise
{
    private Exception? exception;

    public event Action? resolveCallbacks;

    public event Action<Exception>? rejectCallbacks;

    public PromiseState State { get; private set; }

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
        // The state changes before the callbacks run, so a Then called from inside one runs at
        // once instead of joining a list that is already being worked through.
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
}
