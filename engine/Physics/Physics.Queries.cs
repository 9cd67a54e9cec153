/*
 * Answers ray, overlap and moving-box questions by searching the solver's tree. Each one passes
 * through Ask, which brings the tree up to date and loads the conditions into a single shared
 * Query, whose callbacks then pick the proxies that count. Raycast and BoxCast let the tree choose
 * the nearest hit; the list versions gather and sort, and overlaps test each candidate exactly. As
 * the Query and its lists are shared, one question must be finished before the next is asked, and
 * two threads must not ask at once.
 */
using System.Numerics;
using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.DataStructures;
using Jitter2.LinearMath;

namespace Kr.Engine;

// Queries see everything that was created, moved or destroyed before them. Bit n of a mask stands for layer n.
// Directions need not have length 1. A ray that starts inside a shape does not hit it. Lists are emptied first.
public static partial class Physics
{
    /// <summary>
    /// Caps the length handed to the tree by Raycast, BoxCast and BoxCastAll, whose default is
    /// infinite. The list version of RaycastAll compares with the caller's distance itself and has
    /// no such cap.
    /// </summary>
    private const float Farthest = 100_000;

    private static readonly Query query = new();

    /// <summary>Nearest hit of a ray.</summary>
    public static bool Raycast(Vector3 origin, Vector3 direction, out RayHit hit, float distance = float.PositiveInfinity,
        int mask = AllLayers, TriggerQuery triggers = TriggerQuery.Default) =>
        Raycast(Ask(mask, triggers), origin, direction, out hit, distance);

    public static bool Raycast(Ray ray, out RayHit hit, float distance = float.PositiveInfinity,
        int mask = AllLayers, TriggerQuery triggers = TriggerQuery.Default) =>
        Raycast(ray.Origin, ray.Direction, out hit, distance, mask, triggers);

    /// <summary>A ray that sees only what its own body may collide with.</summary>
    internal static bool RaycastFrom(Body body, Vector3 origin, Vector3 direction, float distance, int mask, out RayHit hit)
    {
        Query q = Ask(mask, TriggerQuery.Ignore);
        // Set after Ask, because Ask clears it. The next question clears it again, so one body's
        // view does not leak into another's.
        q.Asker = body;
        return Raycast(q, origin, direction, out hit, distance);
    }

    private static bool Raycast(Query q, Vector3 origin, Vector3 direction, out RayHit hit, float distance)
    {
        hit = default;
        // Normalizing a zero vector would give NaN, so no direction means no hit.
        if (direction == Vector3.Zero) return false;
        // With length 1 the tree's result is a distance in world units: along (0, 0, 5), a wall 3
        // away gives 3 and not 0.6.
        direction = Vector3.Normalize(direction);
        if (!World.DynamicTree.RayCast(origin, direction, MathF.Min(distance, Farthest), q.Ray, q.Outside, out IDynamicTreeProxy? proxy,
            out JVector normal, out float at))
            return false;
        hit = HitOf(proxy!, origin + direction * at, normal, at);
        return true;
    }

    /// <summary>
    /// Works only for proxies that are an IColliderForm too; anything else put into the tree would
    /// make the cast throw.
    /// </summary>
    private static RayHit HitOf(IDynamicTreeProxy proxy, Vector3 point, Vector3 normal, float distance) =>
        new() { Collider = ((IColliderForm)proxy).Owner, Point = point, Normal = normal, Distance = distance };

    /// <summary>Lists everything that a ray hits, the nearest first.</summary>
    public static int RaycastAll(Vector3 origin, Vector3 direction, List<RayHit> hits, float distance = float.PositiveInfinity,
        int mask = AllLayers, TriggerQuery triggers = TriggerQuery.Default)
    {
        hits.Clear();
        if (direction == Vector3.Zero) return 0;
        JVector from = origin, along = Vector3.Normalize(direction);
        Query q = Ask(mask, triggers);
        // This only collects wanted proxies whose boxes the ray meets, through Query.Add. The loop
        // below casts against the real shapes, and its test for more than 0 drops those the ray
        // starts in, as Outside does for Raycast.
        World.DynamicTree.Query(ref q, from, along);
        foreach (IDynamicTreeProxy proxy in q.Found)
            if (((IRayCastable)proxy).RayCast(from, along, out JVector normal, out float at) && at > 0 && at <= distance)
                hits.Add(HitOf(proxy, from + along * at, normal, at));
        hits.Sort(byDistance);
        return hits.Count;
    }

    /// <summary>Fills the buffer with the nearest things that a ray hits.</summary>
    public static int RaycastAll(Vector3 origin, Vector3 direction, Span<RayHit> hits, float distance = float.PositiveInfinity,
        int mask = AllLayers, TriggerQuery triggers = TriggerQuery.Default)
    {
        // All hits are gathered and sorted before the cut, so of 10 hits a buffer of 4 gets the
        // nearest 4 and the result is 4.
        int count = Math.Min(RaycastAll(origin, direction, query.Hits, distance, mask, triggers), hits.Length);
        for (int i = 0; i < count; i++) hits[i] = query.Hits[i];
        return count;
    }

    /// <summary>
    /// The sort is not stable: hits at equal distances come in no particular order.
    /// </summary>
    private static readonly Comparison<RayHit> byDistance = static (a, b) => a.Distance.CompareTo(b.Distance);

    /// <summary>Whether something lies between two points.</summary>
    public static bool Linecast(Vector3 from, Vector3 to, out RayHit hit, int mask = AllLayers,
        TriggerQuery triggers = TriggerQuery.Default) =>
        Raycast(from, to - from, out hit, Vector3.Distance(from, to), mask, triggers);

    public static bool CheckSphere(Vector3 center, float radius, int mask = AllLayers, TriggerQuery triggers = TriggerQuery.Default) =>
        Overlap(SupportPrimitives.CreateSphere(radius), center, Quaternion.Identity, null, mask, triggers) > 0;

    public static int OverlapSphere(Vector3 center, float radius, List<Collider> found, int mask = AllLayers,
        TriggerQuery triggers = TriggerQuery.Default) =>
        Overlap(SupportPrimitives.CreateSphere(radius), center, Quaternion.Identity, found, mask, triggers);

    public static bool CheckBox(Vector3 center, Vector3 halfSize, Quaternion rotation,
        int mask = AllLayers, TriggerQuery triggers = TriggerQuery.Default) =>
        Overlap(SupportPrimitives.CreateBox(halfSize), center, rotation, null, mask, triggers) > 0;

    /// <summary>Lists the colliders that a shape overlaps; without a list it stops at the first.</summary>
    private static int Overlap<T>(in T shape, JVector center, JQuaternion rotation, List<Collider>? found, int mask, TriggerQuery triggers)
        where T : ISupportMappable
    {
        found?.Clear();
        Query q = Ask(mask, triggers);
        // The box makes a cheap first choice; a shape's corner may lie in it while the shape
        // itself is clear, hence the exact test for each candidate.
        ShapeHelper.CalculateBoundingBox(shape, rotation, center, out JBoundingBox box);
        World.DynamicTree.Query(ref q, box);
        int count = 0;
        foreach (IDynamicTreeProxy proxy in q.Found)
        {
            if (!Overlaps(shape, rotation, center, proxy)) continue;
            count++;
            // Without a list the result is therefore 0 or 1, enough for the Check methods but not
            // a count.
            if (found is null) break;
            found.Add(((IColliderForm)proxy).Owner);
        }
        return count;
    }

    /// <summary>
    /// A proxy that is no ConvexForm must be a Surface, so a third kind of form needs its own
    /// branch here.
    /// </summary>
    internal static bool Overlaps<T>(in T shape, in JQuaternion rotation, in JVector center, IDynamicTreeProxy proxy)
        where T : ISupportMappable =>
        proxy is ConvexForm convex
            ? NarrowPhase.Overlap(shape, convex, rotation, convex.RigidBody.Orientation, center, convex.RigidBody.Position)
            : ((Surface)proxy).Overlaps(shape, rotation, center);

    /// <summary>The nearest thing that a turned box meets on its way. What it stands in at the start is hit at distance 0.</summary>
    public static bool BoxCast(Vector3 center, Vector3 halfSize, Vector3 direction, out RayHit hit, Quaternion rotation,
        float distance = float.PositiveInfinity, int mask = AllLayers, TriggerQuery triggers = TriggerQuery.Default)
    {
        hit = default;
        if (direction == Vector3.Zero) return false;
        Query q = Ask(mask, triggers);
        if (!World.DynamicTree.SweepCastBox(halfSize, rotation, center, Vector3.Normalize(direction), MathF.Min(distance, Farthest),
            q.Sweep, null, out IDynamicTreeProxy? proxy, out _, out JVector point, out JVector normal, out float at)) return false;
        hit = HitOf(proxy!, point, normal, at);
        return true;
    }

    /// <summary>Lists everything that a moving box hits, the nearest first.</summary>
    public static int BoxCastAll(Vector3 center, Vector3 halfSize, Vector3 direction, List<RayHit> hits, Quaternion rotation,
        float distance = float.PositiveInfinity, int mask = AllLayers, TriggerQuery triggers = TriggerQuery.Default)
    {
        hits.Clear();
        if (direction == Vector3.Zero) return 0;
        Query q = Ask(mask, triggers);
        // Gather writes straight into the caller's list during the sweep and refuses each hit, so
        // the sweep's own results are of no use and are discarded.
        q.Gathered = hits;
        World.DynamicTree.SweepCastBox(halfSize, rotation, center, Vector3.Normalize(direction), MathF.Min(distance, Farthest),
            q.Sweep, q.Gather, out _, out _, out _, out _, out _);
        hits.Sort(byDistance);
        return hits.Count;
    }

    private static Query Ask(int mask, TriggerQuery triggers)
    {
        // Must come before the search, or the tree would still hold the old poses and shapes.
        TakeChanges();
        query.Mask = mask;
        // And binds before or: Hit gives true, Ignore false, and Default whatever
        // QueriesHitTriggers says.
        query.HitsTriggers = triggers == TriggerQuery.Hit || triggers == TriggerQuery.Default && QueriesHitTriggers;
        query.Asker = null;
        query.Found.Clear();
        return query;
    }

    /// <summary>What is asked for, and lists that are used again and again, so that queries make no garbage.</summary>
    private sealed class Query : ISink<IDynamicTreeProxy>
    {
        public int Mask;
        public bool HitsTriggers;
        public Body? Asker;
        public readonly List<IDynamicTreeProxy> Found = [];
        public readonly List<RayHit> Hits = [];
        public List<RayHit> Gathered = [];
        public readonly DynamicTree.RayCastFilterPre Ray;
        public readonly DynamicTree.RayCastFilterPost Outside = static r => r.Lambda > 0;
        public readonly DynamicTree.SweepCastFilterPre Sweep;
        public readonly DynamicTree.SweepCastFilterPost Gather;

        public Query()
        {
            // The delegates are made once and read the fields when called, so Ask need only change
            // the fields.
            Ray = IsWanted;
            Sweep = IsWanted;
            Gather = r =>
            {
                Gathered.Add(HitOf(r.Entity!, r.PointB, r.Normal, r.Lambda));
                return false; // not taken as the nearest, so the search goes on to the others
            };
        }

        private bool IsWanted(IDynamicTreeProxy proxy)
        {
            Collider collider = ((IColliderForm)proxy).Owner;
            // Mask 5 (binary 101) lets layers 0 and 2 through and stops layer 1; AllLayers, being
            // -1, has each bit set.
            if ((Mask >> collider.Object.Layer & 1) == 0 || !HitsTriggers && collider.IsTrigger) return false;
            Body? other = collider.Owner;
            // Without an asker, or for a collider without a body, mask and trigger rule alone
            // decide. Otherwise the asker's own body is left out and PairFilter judges the rest.
            return !Asker || !other || !ReferenceEquals(other, Asker) && PairFilter.MayPush(Asker, other);
        }

        public void Add(in IDynamicTreeProxy item)
        {
            if (IsWanted(item)) Found.Add(item);
        }
    }
}
