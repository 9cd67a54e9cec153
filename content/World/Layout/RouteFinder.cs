using Kr.Content.World.Traffic;
using Kr.Mission;
using Kr.TrafficSystem;

namespace Kr.Content.World;

/// <summary>Leads a machine from any place to any other: out by the gate, along the roads, and in by the next gate.</summary>
internal sealed class RouteFinder
{
    /// <summary>Metres behind and before the line of a gate where one drives straight.</summary>
    private const float BehindGate = 6, BeforeGate = 4;

    /// <summary>Metres that the middle of a machine keeps from the posts of a gate.</summary>
    private const float BesidePost = 2.5f;

    /// <summary>Where the drive of a yard ends.</summary>
    private const float EndOfDrive = 8;

    /// <summary>Metres to a gate at which whoever stands in the street before it goes straight there, and not by the right lane.</summary>
    private const float BesideGate = 22;

    /// <summary>Metres from its middle to where a site on the road is reached.</summary>
    private const float AtSite = 5;

    /// <summary>Metres before a chute from where one drives straight between its posts.</summary>
    private const float BeforeChute = 14;

    /// <summary>Metres from a yard's fence within which one crosses the fields to it, and from a road to where those begin.</summary>
    private const float FieldBesideYard = 90, OffRoad = 12;

    /// <summary>Metres at which one sees a place across a meadow, and between the places of a way that are tried.</summary>
    private const float InSight = 250, BetweenPlaces = 8;

    /// <summary>Ways are found on other threads, too.</summary>
    private readonly Lock atWork = new();

    private static readonly Lazy<RouteFinder> shared = new(static () => new(Layout.Shared));

    private readonly Layout layout;
    private readonly Dictionary<Parcel, YardMap> yards = [], yardsInFields = [];
    private readonly Parcel[] fencedYards;
    private readonly OpenCountry country;

    /// <summary>Sites on the road, each with a node that is blocked while nobody can pass.</summary>
    private readonly (Parcel Site, TrafficSystemNode Node)[] roadworks;

    private RouteFinder(Layout layout)
    {
        this.layout = layout;
        country = new(layout);
        fencedYards = [.. layout.Parcels.Where(static parcel => parcel is { Plan: YardPlan, IsOnRoad: false, Within: null })];
        RoadLanes lanes = RoadLanes.Shared;
        roadworks = [.. from site in layout.Parcels
            where site.IsOnRoad
            let nodes = lanes.NodesIn(site.Area)
            where nodes.Count > 0
            select (site, lanes.Network.trafficSystemNodes[nodes[0]])];
    }

    public static RouteFinder Shared => shared.Value;

    /// <summary>From one place to the other, both included.</summary>
    /// <param name="ahead">Where the machine drives now: it rather goes on than turns round.</param>
    public Vector3[] Find(Vector3 from, Vector3 to, Vector3 ahead = default)
    {
        lock (atWork) return FindWay(from, to, ahead);
    }

    private Vector3[] FindWay(Vector3 from, Vector3 to, Vector3 ahead)
    {
        Vector2 start = from.OnMap(), goal = to.OnMap();
        Parcel? first = ParcelAt(start), last = ParcelAt(goal);
        List<Vector2> way = first == last && first is not null
            ? [.. WayFrom(goal, first, start).Reverse()]
            : [.. Leave(first, start), .. Drive(first, start, last, goal, ahead.OnMap()), .. Leave(last, goal).Reverse()];
        if (first is null) CutAcrossFields(way);
        return [.. way.Select(static place => place.At(0))];
    }

    /// <summary>
    /// Whoever stands in the open country is led straight to the last place of his way that he sees from there: a gate across the meadow,
    /// or the road on which he drives on.
    /// </summary>
    private void CutAcrossFields(List<Vector2> way)
    {
        Vector2 start = way[0];
        if (layout.Network.Nearest(start).Foot.Distance < OffRoad) return;
        Vector2 tried = new(float.MaxValue);
        for (int i = way.Count - 1; i > 1; i--)
        {
            if (Vector2.Distance(start, way[i]) > InSight || Vector2.Distance(tried, way[i]) < BetweenPlaces) continue;
            tried = way[i];
            if (!country.IsOpen(start, tried)) continue;
            way.RemoveRange(1, i - 1);
            return;
        }
    }

    /// <summary>
    /// The fenced ground on which a place lies. Sites in a yard have no fence of their own, nor have plots before a site is divided.
    /// </summary>
    internal Parcel? ParcelAt(Vector2 place)
    {
        Parcel? found = layout.Parcels.FindLast(parcel => !parcel.IsOnRoad && parcel.Area.Contains(place));
        return found?.Within is { } whole && (whole.Plan is YardPlan || IsLocked(found)) ? whole : found;
    }

    private static bool IsLocked(Parcel parcel) =>
        KrConstructionSiteManager.GetSite(parcel.Plan.Id, includeLockedSites: true) is { } site && site
            ? site.IsLocked : Array.Exists(Plan.Sites, other => other.Opens.Contains(parcel.Plan.Id));

    /// <summary>From a place on a parcel out through its gate.</summary>
    private IEnumerable<Vector2> Leave(Parcel? parcel, Vector2 place)
    {
        if (parcel is null) return [place];
        if (parcel.HasDrive) return WayFrom(place, parcel, InDrive(parcel, place));
        float aside = AsideInGate(parcel, place);
        Vector2 outside = parcel.At(aside, -BeforeGate);
        // The fence of a site comes with the work, and no map shows it.
        return parcel.Plan is YardPlan ? WayFrom(place, parcel, outside)
            : [.. MapOf(parcel).Way(place, parcel.At(aside, BehindGate)), outside];
    }

    /// <summary>Where one comes into the drive of a yard: at its end, or right there if one stands nearer to the street.</summary>
    private static Vector2 InDrive(Parcel parcel, Vector2 place) =>
        parcel.At(0, Math.Clamp(Vector2.Dot(place - parcel.At(0, 0), parcel.Inwards), 0, EndOfDrive));

    /// <summary>
    /// Metres from the middle of its gate at which one leaves a parcel. Sites are wide open to the street: one drives straight out, and not
    /// to the middle first and then back.
    /// </summary>
    private static float AsideInGate(Parcel parcel, Vector2 place)
    {
        if (parcel.Plan is not SitePlan) return 0;
        float room = (float)Sites.Grounds.HalfGate(parcel.Width) - BesidePost;
        return Math.Clamp(Vector2.Dot(place - parcel.At(0, 0), Line.Right(parcel.Inwards)), -room, room);
    }

    /// <summary>Between two places of a yard. Below a chute one drives straight on, to whichever side the other place lies.</summary>
    private IEnumerable<Vector2> WayFrom(Vector2 place, Parcel parcel, Vector2 to)
    {
        float ahead = Vector2.Dot(to - place, parcel.Inwards);
        if (!IsBelowChute(parcel, place) || MathF.Abs(ahead) < BeforeChute) return MapOf(parcel).Way(place, to);
        return MapOf(parcel).Way(place + parcel.Inwards * MathF.CopySign(BeforeChute, ahead), to).Prepend(place);
    }

    private static bool IsBelowChute(Parcel parcel, Vector2 place) =>
        Array.Find(AllPlaces.Definitions, plant => plant.Id == parcel.Plan.Id) is { } plant
        && plant.Chutes.Any(chute => Vector2.Distance(parcel.At(chute.Mouth.X, chute.Mouth.Z), place) < 1);

    private IEnumerable<Vector2> Drive(Parcel? first, Vector2 start, Parcel? last, Vector2 goal, Vector2 ahead)
    {
        if (first is null && last is { HasDrive: false } && Vector2.Distance(start, last.At(0, -BeforeGate)) < BesideGate) return [];
        Vector2 facing = first is null ? ahead : default;
        List<Vector3> byRoad = layout.Network.Route(OnStreet(first, start), OnStreet(last, goal), IsClosed, facing);
        if (first is null && last is not null && IsInFieldBeside(last, start) && WayRoundFence(last, start) is { } roundFence
            && roundFence.Length < GuidedWay.LengthOf([start.At(0), .. byRoad])) return roundFence.Points[1..];
        return byRoad.Select(static place => place.OnMap());
    }

    /// <summary>
    /// Straight to the corner of the fence, in a wide bend round it, and in by the gate. Null where something else lies in between.
    /// </summary>
    private Line? WayRoundFence(Parcel yard, Vector2 place)
    {
        const float AlongFence = 1.5f, BeforeFence = YardMap.BesideFence + 2, Bend = 20, Step = 4;
        if (!yardsInFields.TryGetValue(yard, out YardMap? map)) yardsInFields.Add(yard, map = YardMap.WithFields(yard, layout.Lots));
        if (map.WayRound(place, yard.At(0, -BeforeFence)) is not { } way) return null;
        Oblong fence = yard.Area.Grown(AlongFence);
        while (way.Count > 2 && !fence.IsCrossed(place, way[1])) way.RemoveAt(0);
        return IsField(place, way[0]) ? new Line([place, .. way, yard.At(0, EndOfDrive)], Bend, Step) : null;
    }

    private bool IsField(Vector2 from, Vector2 to)
    {
        const float Step = 4;
        float length = Vector2.Distance(from, to);
        for (float gone = 0; gone < length; gone += Step)
            if (layout.Lots.UseAt(Vector2.Lerp(from, to, gone / length)) == Lots.Use.Built) return false;
        return !IsBehindYard(from, to);
    }

    /// <summary>From there one sees the yard, and drives round its fence sooner than to a road that leads away from it.</summary>
    private bool IsInFieldBeside(Parcel yard, Vector2 place) => yard is { HasDrive: true, IsPit: false }
        && yard.Area.DistanceTo(place) < FieldBesideYard && layout.Network.Nearest(place).Foot.Distance > OffRoad;

    /// <summary>Whether one would have to pass a closed site. Whoever only wants to get there may.</summary>
    private bool IsClosed(Roadway road, float from, float to)
    {
        foreach (var (site, node) in roadworks)
            if (node.blocked && site.Road == road && site.Access.Along > from + AtSite && site.Access.Along < to - AtSite) return true;
        return false;
    }

    private Vector2 OnStreet(Parcel? parcel, Vector2 place) =>
        parcel is null ? BesideYards(place)
        : parcel.HasDrive ? InDrive(parcel, place)
        : parcel.Within is null ? parcel.Access.At + Line.Right(parcel.Inwards) * AsideInGate(parcel, place)
        : parcel.Access.At;

    /// <summary>Where one comes onto the road from the fields without crossing a yard, whose own drive may be nearest.</summary>
    private Vector2 BesideYards(Vector2 place)
    {
        if (!IsBehindYard(place, layout.Network.Nearest(place).Foot.At)) return place;
        Vector2 found = place;
        float nearest = float.MaxValue;
        foreach (Vector2 on in layout.Network.Roads.SelectMany(static road => road.Line.Points))
        {
            float away = Vector2.DistanceSquared(place, on);
            if (away >= nearest || IsBehindYard(place, on)) continue;
            nearest = away;
            found = on;
        }
        return found;
    }

    private bool IsBehindYard(Vector2 place, Vector2 road)
    {
        foreach (Parcel yard in fencedYards)
            if (yard.Area.IsCrossed(place, road)) return true;
        return false;
    }

    private YardMap MapOf(Parcel parcel)
    {
        if (!yards.TryGetValue(parcel, out YardMap? map)) yards.Add(parcel, map = new(parcel, layout.Lots));
        return map;
    }
}
