using Kr.Engine;
using Kr.Mission;

namespace Kr.Content.Missions;

/// <summary>
/// What a player does in a mission. What is joined by &amp; is done side by side. A part of a mission is a list of steps, each of which
/// begins when the last condition of the step before it is fulfilled.
/// </summary>
internal sealed class Step
{
    private readonly Node last;

    /// <summary>Guidance and the work that it leads to stand in a group, so that it ends with the work.</summary>
    private readonly Node? guided;

    private Step(Node[] first, Node last, Node? guided = null)
    {
        First = first;
        this.last = last;
        this.guided = guided;
    }

    public Node[] First { get; }

    public static Step Of<T>(string name, float minutes, Action<T> set, int materials = 0) where T : KrMissionCondition, new()
    {
        var node = new Node(name, place => place.Add(set), minutes, materials);
        return new([node], node);
    }

    /// <summary>One after the other.</summary>
    public static Step Chain(params Step[] steps)
    {
        for (int i = 1; i < steps.Length; i++) steps[i - 1].last.Next.AddRange(steps[i].First);
        return new(steps[0].First, steps[^1].last);
    }

    /// <summary>Hints for the work beside them, one after the other.</summary>
    public static Step Guide(params Step[] hints)
    {
        Node head = Chain(hints).First[0];
        head.IsOptional = true;
        MarkAsGuidance(head);
        var group = new Node("Guided work", static place => place.Add<KrConditionGroup>());
        group.Next.Add(head);
        return new([group], group, group);
    }

    public static Step operator &(Step left, Step right)
    {
        if (left.guided is null) return new([.. left.First, .. right.First], right.last);
        left.guided.Next.AddRange(right.First);
        return new(left.First, right.last, left.guided);
    }

    private static void MarkAsGuidance(Node node)
    {
        node.IsGuidance = true;
        foreach (Node next in node.Next) MarkAsGuidance(next);
    }
}
