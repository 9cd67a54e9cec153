using Kr.TrafficSystem;

namespace Kr.Content.World.Traffic;

/// <summary>Who sells and buys at market stalls: wherever some stand together, with nothing more to be said in the plan.</summary>
internal static class Markets
{
    /// <summary>Most people on a market at once.</summary>
    private const int Most = 20;

    /// <summary>Stalls that are nearer to each other belong to one market; metres.</summary>
    private const float Wide = 45;

    private const float AtCounter = 1.75f, Strolling = 3.4f; // metres from the middle of a stall to its customers, and to those who pass
    private const float BehindCounter = -0.55f, BehindStall = -1.2f; // the same behind it

    /// <summary>Metres from the middle of a stall to where somebody stands before or behind one of its ends.</summary>
    private const float Aside = 0.8f;

    private const float Spacing = 0.4f;

    public static KrCrews Crowd(SceneObject? parent) =>
        new(FindAll(), [.. Enumerable.Range(0, Most).Select(i => Somebody(i, parent))], isDayOnly: true);

    private static KrAgent Somebody(int number, SceneObject? parent)
    {
        KrAgent made = Walkers.Build($"Pedestrian{number * 5 % Look.Townspeople.Length}");
        ModelRig rig = made.Object.Get<ModelRig>()!;
        made.work = seconds => Gait.Trade(rig, number, seconds);
        if (parent) made.Transform.SetParent(parent.Transform, keepWorld: false);
        made.Object.SetActive(false);
        return made;
    }

    internal static KrPath[][] FindAll()
    {
        var markets = new List<List<Thing>>();
        foreach (Thing stall in Layout.Shared.Lots.Things.All.Where(IsStall))
        {
            List<Thing>? market = markets.Find(stalls => Vector3.Distance(stalls[0].At, stall.At) < Wide);
            if (market is null) markets.Add(market = []);
            market.Add(stall);
        }
        return [.. markets.Select(static stalls => WaysThrough(stalls))];
    }

    internal static bool IsStall(Thing thing) => thing.Item.Name.StartsWith("Stall", StringComparison.Ordinal);

    /// <summary>A seller for each stall, then customers who go from one stall to another.</summary>
    private static KrPath[] WaysThrough(List<Thing> stalls)
    {
        var ways = new List<KrPath>();
        foreach (var (i, stall) in stalls.Index())
            ways.Add(Way(stall, stall, BehindCounter, BehindStall, Aside, 11 + i * 3 % 7));
        for (int i = 0; ways.Count < Most && i < stalls.Count * 3 / 2; i++)
        {
            Thing from = stalls[i % stalls.Count];
            Thing[] row = [.. stalls.Where(other => IsInRow(from, other))];
            bool isFirst = i < stalls.Count;
            // As many come to each stall as leave it: no two customers have the same place.
            Thing to = row[(Array.IndexOf(row, from) + (isFirst ? 1 : 2)) % row.Length];
            ways.Add(Way(from, to, AtCounter, Strolling, isFirst ? Aside : Aside / 4, 8 + i * 5 % 13));
        }
        return [.. ways];
    }

    /// <summary>One strolls along a row of stalls: between two rows there may be a fountain.</summary>
    private static bool IsInRow(Thing stall, Thing other)
    {
        const float MostAhead = 2.5f;
        Vector3 ahead = Vector3.Transform(Vector3.UnitX, stall.Turn);
        return Vector3.Dot(ahead, Vector3.Transform(Vector3.UnitX, other.Turn)) > 0.9f
            && MathF.Abs(Vector3.Dot(other.At - stall.At, ahead)) < MostAhead;
    }

    /// <summary>From one counter to another, and back. Whoever stays at either looks at it.</summary>
    private static KrPath Way(Thing from, Thing to, float near, float away, float aside, float seconds) =>
        new([At(from, near, -aside), At(from, away, -aside), At(to, away, aside), At(to, near, aside)], Spacing) { stay = seconds };

    private static Vector3 At(Thing stall, float ahead, float aside) =>
        Layout.Shared.Ground.On((stall.At + Vector3.Transform(new Vector3(ahead, 0, aside), stall.Turn)).OnMap());
}
