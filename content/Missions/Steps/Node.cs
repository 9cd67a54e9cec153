using Kr.Mission;

namespace Kr.Content.Missions;

/// <summary>One condition of a mission that is to be built, with those that follow when it is fulfilled.</summary>
/// <param name="minutes">How long a player needs for it: its share of the fee.</param>
/// <param name="materials">What the player has to buy for it. The client pays for that.</param>
internal sealed class Node(string name, Func<SceneObject, KrMissionCondition> add, float minutes = 0, Materials? materials = null)
{
    public List<Node> Next { get; } = [];

    public float Minutes { get; set; } = minutes;

    /// <summary>What the mission does when the condition begins, and when it is fulfilled.</summary>
    public List<Act> Opening { get; } = [];

    public List<Act> Closing { get; } = [];

    /// <summary>By which saved games know it. 0 counts on from the node before.</summary>
    public int Number { get; set; }

    /// <summary>It only shows the player the way, and is no work.</summary>
    public bool IsGuidance { get; set; }

    /// <summary>It ends when the work beside it is done.</summary>
    public bool IsOptional { get; set; }

    /// <summary>The ground that it is about.</summary>
    public Patch? Ground { get; init; }

    /// <summary>It is fulfilled when these are done.</summary>
    public List<Node> WaitsFor { get; init; } = [];

    private KrMissionCondition? built;

    /// <summary>Minutes of this and of all that follows.</summary>
    public float AllMinutes => (IsGuidance ? 0 : Minutes) + Next.Sum(static next => next.AllMinutes);

    /// <summary>What the player has to buy for this and for all that follows.</summary>
    public IEnumerable<KrMissionBulk> AllBulk =>
        Next.SelectMany(static next => next.AllBulk).Concat(materials?.Bulk is { } own && !IsGuidance ? [own] : []);

    public KrMissionCondition Build(SceneObject parent, Wages wages, KrMissionMetaData site)
    {
        var place = new SceneObject(name, parent);
        KrMissionCondition condition = add(place);
        built = condition;
        if (Number > 0) condition.metaData.uid = $"C{Number}";
        if (Ground is not null) condition.SetTerrainFractions(Patch.InCells(site, Ground));
        if (IsOptional) condition.priority = KrMissionConditionPriority.NotImportant;
        if (IsGuidance)
        {
            condition.showInMissionOverview = KrMissionConditionShowInOverview.Hide;
            condition.skipBehaviour = KrMissionConditionSkipBehaviour.Skip;
        }
        else
        {
            condition.bulk = materials?.Bulk;
            wages.Pay(condition, Minutes, materials?.Price ?? 0);
        }
        condition.initActions.AddRange(Opening.ConvertAll(act => act.Build(place, site)));
        condition.fullfillActions.AddRange(Closing.ConvertAll(act => act.Build(place, site)));
        condition.conditions.AddRange(Next.ConvertAll(next => next.Build(place, wages, site)));
        return condition;
    }

    /// <summary>Once all conditions have their uids.</summary>
    public void Link()
    {
        if (built is KrConditionWaitForConditions all && WaitsFor.Count > 0)
            all.conditionIDs = WaitsFor.ConvertAll(static node => node.built!.UID);
        foreach (Node next in Next) next.Link();
    }
}
