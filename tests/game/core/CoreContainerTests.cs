/*
 * Runs short histories on the small containers, the enum, type and collection helpers and the
 * promises of the Kr core, and compares what comes out. The container tests compare tuples whose
 * parts are evaluated from left to right, so calls that change a container take effect in the
 * order written. The promise tests write into the shared list told, which starts empty because
 * xUnit makes a new instance for each test. Their promises settle inside the calls shown, so
 * results can be checked without waiting.
 */
using Kr;
using Kr.MachineSystem;

namespace Game.Tests;

public class CoreContainerTests
{
    [Fact]
    public void A_small_list_keeps_its_storage()
    {
        var list = new KrSmallList<int>();
        // An empty list answers with 0, the default of int, instead of throwing.
        Assert.Equal((0, 0, 0), (list.First(), list.RemoveEnd(), list.RemoveStart()));

        // Adding 65 items makes the storage grow to 128, and Clear sets Count to 0 without giving
        // that storage back.
        for (int i = 0; i < 65; i++) list.Add(i);
        list.Clear();
        Assert.Equal((128, 0), (list.data.Length, list.Count));

        foreach (int i in new[] { 6, 7 }) list.Add(i);
        list.AddStart(5);
        Assert.Equal(6, list.RemoveAt(1));
        // Place 2 held other numbers before, so the 0 shows that nothing stale is read beyond
        // Count.
        Assert.Equal((5, 7, 2, 0), (list[0], list[1], list.Count, list[2]));
        Assert.Equal((0, 7, false), (list.Remove(9), list.Last(), list.Contains(6)));
    }

    [Fact]
    public void Nothing_waits_twice_in_a_queue()
    {
        var queue = new KrRandomAccessQueue<Int2>();
        foreach (int x in new[] { 1, 2, 1, 3 }) queue.Enqueue(new(x, 0));
        queue.Remove(new(2, 0));
        // The second 1 was ignored because 1 was still waiting, and 2 was taken out of the middle.
        // That leaves 1 and 3, and the third Dequeue finds the queue empty and gives the default.
        Assert.Equal((2, new Int2(1, 0), new Int2(3, 0), Int2.Zero), (queue.Count, queue.Dequeue(), queue.Dequeue(), queue.Dequeue()));
    }

    [Fact]
    public void A_full_ring_drops_its_oldest_item_or_refuses()
    {
        var ring = new CircularBuffer<int>(3);
        foreach (int i in new[] { 1, 2, 3, 4 }) ring.Put(i);
        Assert.Equal([2, 3, 4], ring);
        // Head is the oldest item and Tail the newest. IndexOf counts from the oldest, so 3 is at
        // 1, and the overwritten 1 is not found.
        Assert.Equal((2, 4, 1, -1), (ring.Head(), ring.Tail(), ring.IndexOf(3), ring.IndexOf(1)));

        ring.RemoveAt(1);
        ring.capacity = 4;
        ring.Put([5, 6]);
        Assert.Equal([2, 4, 5, 6], ring);
        // Get takes the two oldest items out, whereas enumerating the ring, as in the line before,
        // leaves it unchanged.
        Assert.Equal([2, 4], ring.Get(2));
        Assert.Equal([5, 6], ring);

        var strict = new CircularBuffer<int>(3, allowOverflow: false);
        strict.Put([1, 2]);
        // One place is free but two items come. The call is refused as a whole, so not even the 3
        // is stored.
        Assert.Throws<InvalidOperationException>(() => strict.Put([3, 4]));
        Assert.Equal([1, 2], strict);
        Assert.Throws<ArgumentOutOfRangeException>(() => strict.capacity = 1);
    }

    /// <summary>
    /// One byte wide and with its highest bit set: a conversion must neither read four bytes nor
    /// turn 255 into -1.
    /// </summary>
    private enum Small : byte { Last = 255 }

    [Fact]
    public void Enumerations_read_as_numbers()
    {
        Assert.Equal((255, 99), (EnumInt32ToInt.Convert(Small.Last), EnumInt32ToInt.Convert(KrLocationType.Undefined)));
        var machines = new Dictionary<KrMachine.MachineID, int>(
            new KrEnumComparer<KrMachine.MachineID>()) { [KrMachine.MachineID.KR_SUV] = 1 };
        Assert.True(machines.ContainsKey((KrMachine.MachineID)70));
    }

    [Fact]
    public void Flags_are_added_removed_and_shown()
    {
        KrMachineState state = KrMachineState.Off.Add(KrMachineState.Function1);
        // Has wants every bit of the value asked for, so Function1 alone does not make the state
        // Active. Remove clears each bit of Active, Function1 among them, and the text also names
        // values that share just some bits with the state.
        Assert.True(state.Has(KrMachineState.Function1) && !state.Has(KrMachineState.Active) && state.Has(KrMachineState.Undefined));
        Assert.Equal(KrMachineState.Off, state.Remove(KrMachineState.Active));
        Assert.Equal("KrMachineState: Off | Function1 | Active | Always | ", state.ToFlagsString());
        Assert.Throws<ArgumentException>(() => Small.Last.Add(Small.Last));
    }

    [Fact]
    public void Types_tell_how_they_are_stored()
    {
        Assert.All(new[] { typeof(int), typeof(string), typeof(Small), typeof(decimal), typeof(float?) }, t => Assert.True(t.IsAtomic()));
        Assert.All([typeof(System.Numerics.Vector3), typeof(Kr.Engine.Bounds)],
            t => Assert.True(t.IsSerializableEngineType() && !t.IsAtomic()));
        Assert.True(typeof(List<int>).IsGenericList() && typeof(HashSet<int>).IsHashSet()
            && typeof(Dictionary<int, int>).IsGenericDictionary());
        // An array is no generic type to .NET, yet the helper counts it as a generic collection.
        Assert.All(new[] { typeof(List<int>), typeof(int[]), typeof(Dictionary<int, int>) }, t => Assert.True(t.IsGenericCollection()));
        Assert.True(typeof(string).ImplementsInterface(typeof(IComparable)) && !typeof(string).ImplementsInterface(typeof(IDisposable)));
    }

    [Fact]
    public void Collections_are_compared_and_cleaned()
    {
        // The same pairs in another order, because equality must not depend on the order of
        // insertion.
        Dictionary<string, int> a = new() { ["x"] = 1, ["y"] = 2 }, b = new() { ["y"] = 2, ["x"] = 1 };
        Assert.True(a.DictEquals(b) && new Dictionary<string, int>().DictEquals([]));
        b["x"] = 3;
        Assert.False(a.DictEquals(b));

        List<int> list = [1];
        Assert.True(list.AddIfNotContained(2) && !list.AddIfNotContained(2));
        Assert.Equal(["a", "b"], new[] { "a", null, "b" }.RemoveNulls()!);
        Assert.Equal(("a, , b", "null"), (new[] { "a", null, "b" }.ToStringContent(), ((int[]?)null).ToStringContent()));
    }

    private readonly List<string> told = [];

    [Fact]
    public void A_result_reaches_all_and_a_failure_the_last_who_asked()
    {
        KrPromise<int> good = new(), bad = new();
        foreach (KrPromise<int> promise in new[] { good, bad })
            foreach (string who in new[] { "a", "b" })
                promise.Then(value => told.Add($"{who} {value}"), e => told.Add($"{who} {e.Message}"));

        good.Resolve(1);
        good.Resolve(2);
        // A later failure handler replaces the earlier one, so b hears of the failure and a does
        // not.
        bad.Reject("no");
        good.Then(value => told.Add($"late {value}"));

        Assert.Equal(["a 1", "b 1", "b no", "late 1"], told);
        Assert.Throws<InvalidOperationException>(() => good.Reject("x"));
        Assert.Throws<InvalidOperationException>(() => bad.Resolve(1));
    }

    /// <summary>
    /// Makes a step that notes its call and returns a promise already settled; a negative result
    /// stands for failure.
    /// </summary>
    private Func<string, IKrPromise<int>> Step(int result) => machine =>
    {
        told.Add($"{machine} {result}");
        var promise = new KrPromise<int>();
        if (result < 0) promise.Reject("failed");
        else promise.Resolve(result);
        return promise;
    };

    [Fact]
    public void A_sequence_gives_its_last_result_or_the_first_failure()
    {
        int last = 0;
        // The null step is skipped, and the value of the last step is passed on.
        KrPromise<int>.Sequence("truck", Step(1), null, Step(3)).Then(value => last = value);
        Assert.Equal(PromiseState.Rejected, KrPromise<int>.Sequence("crane", Step(1), Step(-1), Step(2)).State);

        Assert.Equal(3, last);
        Assert.Equal(["truck 1", "truck 3", "crane 1", "crane -1"], told);
    }

    [Fact]
    public void All_steps_run_whatever_fails()
    {
        IKrPromise all = KrPromise<int>.All(e => told.Add(e.Message), () => Step(1)("a"), () => Step(-1)("b"), () => Step(3)("c"));
        Assert.Equal(PromiseState.Resolved, all.State);
        Assert.Equal(["a 1", "b -1", "failed", "c 3"], told);
    }
}
