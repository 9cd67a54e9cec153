/*
 * Checks how KrPromise orders its callbacks and how Sequence and All join several steps. Step
 * makes a function that notes its name when it is started and returns a promise that is already
 * settled, so the calls list shows which steps ran and in which order.
 */
using Kr;

namespace Game.Tests;

public class KrPromiseTests
{
    private readonly List<string> calls = [];

    [Fact]
    public void Callbacks_run_once_and_late_ones_at_once()
    {
        var promise = new KrPromise();
        // The inner Then is called while Resolve is working through the callbacks. The promise
        // counts as resolved by then, so "within" runs at once and comes before "early".
        promise.Then(() => promise.Then(() => calls.Add("within")));
        promise.Then(() => calls.Add("early"), _ => calls.Add("rejected"));

        promise.Resolve();
        promise.Resolve();
        promise.Then(() => calls.Add("late"));

        Assert.Equal(["within", "early", "late"], calls);
        Assert.Equal("Trying to reject a resolved promise!", Assert.Throws<InvalidOperationException>(() => promise.Reject("x")).Message);
    }

    [Fact]
    public void A_sequence_ends_with_its_first_failure()
    {
        string error = "";
        // The null step is passed over. Steps are functions and not promises, so "c" is not
        // started after "b" has failed.
        IKrPromise whole = KrPromise.Sequence(null, Step("a"), Step("b", fails: true), Step("c")).Then(null, e => error = e.Message);

        Assert.Equal(["a", "b"], calls);
        Assert.Equal((PromiseState.Rejected, "b"), (whole.State, error));
        Assert.Equal(PromiseState.Resolved, KrPromise.Sequence().State);
    }

    [Fact]
    public void A_sequence_waits_for_each_step()
    {
        var first = new KrPromise();
        IKrPromise whole = KrPromise.Sequence(() => first, Step("b"));
        Assert.Empty(calls);

        first.Resolve();

        Assert.Equal(["b"], calls);
        Assert.Equal(PromiseState.Resolved, whole.State);
    }

    [Fact]
    public void All_passes_over_failures_unless_someone_takes_them()
    {
        Assert.Equal(PromiseState.Resolved, KrPromise.All(null, Step("a", fails: true), Step("b")).State);
        // With a handler the failure goes to it, the whole stays pending and "d" is not started.
        // Without one, "b" above still ran after the failure of "a".
        Assert.Equal(PromiseState.Pending, KrPromise.All(e => calls.Add("error " + e.Message), Step("c", fails: true), Step("d")).State);
        Assert.Equal(["a", "b", "c", "error c"], calls);
    }

    private Func<IKrPromise> Step(string name, bool fails = false) => () =>
    {
        calls.Add(name);
        return fails ? KrPromise.RejectPromise(new Exception(name)) : KrPromise.ResolvedPromise();
    };
}
