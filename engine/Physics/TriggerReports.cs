/*
 * Turns overlaps between colliders into enter, stay and exit calls by comparing each step with the
 * visits remembered from earlier ones. Deliver first lets the listening nodes search around their
 * colliders, which fills the visits and the list of those seen in this step. Only then does it
 * call receivers, first for the pairs seen and then for the visits that this step did not renew.
 * The lists and the step counter are static and reused from call to call.
 */
using Jitter2.Collision;
using Jitter2.DataStructures;

namespace Kr.Engine;

/// <summary>
/// Finds out after each step who stands in which trigger. The solver knows no triggers and looks at no pair that rests, so those who
/// want to know look around themselves; all other triggers cost nothing.
/// </summary>
internal static class TriggerReports
{
    private sealed class Visit
    {
        public Collider A = null!, B = null!;
        public Body? BodyA, BodyB;
        public int LastSeen;
        public bool IsTold;

        /// <summary>Unused ones hold nobody: whoever they were about may be destroyed.</summary>
        public void Forget()
        {
            A = null!;
            B = null!;
            BodyA = null;
            BodyB = null;
        }
    }

    private sealed class Around : ISink<IDynamicTreeProxy>
    {
        public readonly List<IColliderForm> Found = [];

        public void Add(in IDynamicTreeProxy proxy) => Found.Add((IColliderForm)proxy);
    }

    private static readonly Dictionary<(ulong, ulong), Visit> visits = [];
    private static readonly List<Visit> seen = [];
    private static readonly List<(ulong, ulong)> gone = [];
    private static readonly Stack<Visit> unused = [];
    /// <summary>
    /// Not readonly, because the tree's query takes it by ref.
    /// </summary>
    private static Around around = new();
    private static int step;

    public static void Deliver()
    {
        step++;
        seen.Clear();
        foreach (PhysicsNode node in PhysicsNode.Listening) if (node.WantsTriggers) Look(node);
        for (int i = 0; i < seen.Count; i++)
        {
            Visit visit = seen[i];
            Tell(visit, isInside: true);
            // Set only after telling, so the first step of a visit gives enter and later ones give
            // stay.
            visit.IsTold = true;
        }
        EndVisits();
    }

    private static void Look(PhysicsNode node)
    {
        if (node.Body)
            foreach (Collider collider in node.Body.Colliders) LookFrom(collider);
        // Colliders owned by the node's body were already searched from in the loop above.
        foreach (Collider collider in node.Colliders)
            if (!node.Body || !ReferenceEquals(collider.Owner, node.Body)) LookFrom(collider);
    }

    private static void LookFrom(Collider collider)
    {
        if (collider.Form is not ConvexForm form) return;
        around.Found.Clear();
        // Boxes only give candidates; See makes the exact test.
        Physics.World.DynamicTree.Query(ref around, form.WorldBoundingBox);
        foreach (IColliderForm other in around.Found) if (CanMeet(collider, other.Owner)) See(form, other);
    }

    private static bool CanMeet(Collider a, Collider b)
    {
        if (!a.IsTrigger && !b.IsTrigger || b is GroundCollider) return false;
        return !ReferenceEquals(a.Owner, b.Owner) && PairFilter.MayMeet(a, b); // two without a body have the same owner: none
    }

    private static void See(ConvexForm form, IColliderForm other)
    {
        (ulong, ulong) key = form.Id < other.Id ? (form.Id, other.Id) : (other.Id, form.Id);
        // Both sides may find the same pair: ids 7 and 3 give (3, 7) either way, so the second
        // find stops here and the pair is told once.
        if (visits.TryGetValue(key, out Visit? visit) && visit.LastSeen == step) return;
        // Leaving here keeps the old LastSeen, by which EndVisits knows that a known visit is
        // over.
        if (!Physics.Overlaps(form, form.RigidBody.Orientation, form.RigidBody.Position, other)) return;
        if (visit is null)
        {
            if (!unused.TryPop(out visit)) visit = new Visit();
            visit.A = form.Owner;
            visit.B = other.Owner;
            visit.IsTold = false;
            visits[key] = visit;
        }
        // Renewed at each sighting, so an exit goes to the bodies that the colliders had when they
        // last overlapped.
        visit.BodyA = visit.A.Owner;
        visit.BodyB = visit.B.Owner;
        visit.LastSeen = step;
        seen.Add(visit);
    }

    private static void EndVisits()
    {
        // Keys are gathered first, so that no receiver runs while the dictionary is being
        // enumerated.
        gone.Clear();
        foreach (((ulong, ulong) key, Visit visit) in visits) if (visit.LastSeen != step) gone.Add(key);
        foreach ((ulong, ulong) key in gone)
        {
            visits.Remove(key, out Visit? visit);
            Tell(visit!, isInside: false);
            // Must follow Tell, which still needs the colliders and bodies.
            visit!.Forget();
            unused.Push(visit);
        }
    }

    private static void Tell(Visit visit, bool isInside)
    {
        Tell(visit.A, visit.BodyA, visit.B, isInside, visit.IsTold);
        Tell(visit.B, visit.BodyB, visit.A, isInside, visit.IsTold);
    }

    private static void Tell(Collider own, Body? ownBody, Collider other, bool isInside, bool isTold)
    {
        foreach (IPhysicsReport receiver in PhysicsNode.ReceiversOf(own, ownBody))
        {
            // A receiver called earlier may have ended this one.
            if (!((Component)receiver).IsLive) continue;
            try
            {
                if (!isInside) (receiver as ITriggerExit)?.OnTriggerExit(other);
                else if (isTold) (receiver as ITriggerStay)?.OnTriggerStay(other);
                else (receiver as ITriggerEnter)?.OnTriggerEnter(other);
            }
            catch (Exception e) { Log.Exception(e, receiver); }
        }
    }

    /// <summary>
    /// Drops visits without exit calls; a pair that still overlaps gets a new enter.
    /// </summary>
    public static void Reset() => visits.Clear();
}
