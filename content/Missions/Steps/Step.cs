using Kr.Mission;

namespace Kr.Content.Missions;

/// <summary>
/// What a player does in a mission. What is joined by &amp; is done side by side. A part of a mission is a list of steps, each of which
/// begins when the one before it is done.
/// </summary>
internal sealed class Step
{
    /// <summary>Guidance and the work that it leads to stand in a group, so that it ends with the work.</summary>
    private readonly Node? guided;

    private Step(List<Node> first, List<Node> last, Node? guided = null)
    {
        First = first;
        Last = last;
        this.guided = guided;
    }

    /// <summary>The conditions with which it begins, and those with which it is done.</summary>
    public List<Node> First { get; }

    public List<Node> Last { get; }

    /// <param name="minutes">How long a player needs for it: its share of the fee.</param>
    /// <param name="materials">What the player has to buy for it. The client pays for that.</param>
    /// <param name="ground">The ground that the step is about.</param>
    public static Step Of<T>(string name, float minutes, Action<T> set, Materials? materials = null, Patch? ground = null)
        where T : KrMissionCondition, new()
    {
        var node = new Node(name, place => place.Add(set), minutes, materials) { Ground = ground };
        return new([node], [node]);
    }

    /// <summary>What the mission does when the step begins. Its goal is looked at afterwards.</summary>
    public Step Opens(params Act[] acts)
    {
        First[0].Opening.AddRange(acts);
        return this;
    }

    /// <summary>The same for each of the steps side by side, so that a coach goes on when the first of them is done.</summary>
    public Step EachOpens(Act act)
    {
        foreach (Node step in First) step.Opening.Add(act);
        return this;
    }

    /// <summary>What the mission does when the step is done, before the next begins.</summary>
    public Step Closes(params Act[] acts)
    {
        Join();
        Last[0].Closing.AddRange(acts);
        return this;
    }

    /// <summary>
    /// Saved games know each task by its number, and a mission numbers its tasks from first to last. One that is added later gets a number
    /// behind the last: so the others keep theirs. Where one is taken out, <see cref="Steps.Gone"/> keeps its place. Acts are numbered,
    /// too: one that is added shifts those after it, and cargo that was laid out is found by the number of its act. Whoever is past the new
    /// step when he loads never sees it: nothing that it lays, shapes or brings may be needed later.
    /// </summary>
    public Step Numbered(int number)
    {
        if (First.Count > 1) throw new InvalidOperationException($"Number {number} is for one task: give each of these its own.");
        First[0].Number = number;
        return this;
    }

    /// <summary>One after the other.</summary>
    public static Step Chain(params Step[] steps)
    {
        foreach (Step step in steps[..^1]) step.Join(); // before any of them is hung onto the one before it
        for (int i = 1; i < steps.Length; i++) steps[i - 1].Last[0].Next.AddRange(steps[i].First);
        return new(steps[0].First, steps[^1].Last);
    }

    /// <summary>Hints for the work beside them, one after the other.</summary>
    public static Step Guide(params Step[] hints)
    {
        Node head = Chain(hints).First[0];
        head.IsOptional = true;
        MarkAsGuidance(head);
        var group = new Node("Guided work", static place => place.Add<KrConditionGroup>());
        group.Next.Add(head);
        return new([group], [], group);
    }

    public static Step operator &(Step left, Step right)
    {
        if (left.guided is null) return new([.. left.First, .. right.First], [.. left.Last, .. right.Last]);
        left.guided.Next.AddRange(right.First);
        return new(left.First, [.. left.Last, .. right.Last], left.guided);
    }

    /// <summary>Either of both is enough. The other is dropped with it, so that neither is paid for by itself.</summary>
    public static Step operator |(Step left, Step right)
    {
        List<Node> both = [.. left.Last, .. right.Last];
        float minutes = both.Max(static node => node.Minutes);
        foreach (Node node in both) node.Minutes = 0;
        var either = new Node("Either", static place => place.Add<KrConditionWaitForConditions>(static wait =>
        {
            wait.oneIsEnough = true;
            wait.disableAlternativesOnceTriggered = true;
        }), minutes) { WaitsFor = both };
        return new([.. left.First, .. right.First, either], [either]);
    }

    /// <summary>Whatever follows on work that is done side by side waits for all of it.</summary>
    private void Join()
    {
        if (Last.Count == 1) return;
        var all = new Node("All of it", static place => place.Add<KrConditionWaitForConditions>()) { WaitsFor = [.. Last] };
        (guided?.Next ?? First).Add(all);
        Last.Clear();
        Last.Add(all);
    }

    private static void MarkAsGuidance(Node node)
    {
        node.IsGuidance = true;
        foreach (Node next in node.Next) MarkAsGuidance(next);
    }
}
