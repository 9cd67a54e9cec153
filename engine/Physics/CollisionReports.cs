using System.Numerics;
using System.Runtime.InteropServices;
using Jitter2.Dynamics;

namespace Kr.Engine;

/// <summary>Finds out after each step who touches whom, and tells those who want to know.</summary>
internal static class CollisionReports
{
    /// <summary>Metres per second by which a touch that is already over has to have changed the speed to be told.</summary>
    private const float LeastBlow = 0.1f;

    private enum Phase { Enter, Stay, Exit }

    /// <summary>Two colliders in contact that someone is told about; normals point from A into B.</summary>
    private sealed class ContactPair
    {
        public Collider A = null!, B = null!;
        public Body? BodyA, BodyB;
        public readonly ContactPoint[] Points = new ContactPoint[4];
        public int Count, LastSeen, LastBegun;
        public bool IsTold;
        public float Impulse;
        public Vector3 Velocity;                      // of B as seen from A

        /// <summary>The solver leaves a contact alone while both sides rest.</summary>
        public bool IsAsleep => A.Form is { Rigid.IsActive: false } && B.Form is { Rigid.IsActive: false };

        /// <summary>Unused ones hold nobody: whoever they were about may be destroyed.</summary>
        public void Forget()
        {
            A = null!;
            B = null!;
            BodyA = null;
            BodyB = null;
        }
    }

    private static readonly Dictionary<ArbiterKey, ContactPair> pairs = [];
    private static readonly List<ContactPair> seen = [];
    private static readonly List<ArbiterKey> gone = [];
    private static readonly Stack<ContactPair> unused = [];
    private static readonly Collision report = new();
    private static int step;

    /// <summary>Raised by the solver before it handles a new contact: the only moment at which the speed of the impact is known.</summary>
    public static void OnBegin(Arbiter arbiter)
    {
        ref ContactData data = ref arbiter.Handle.Data;
        Collider? a = Physics.ColliderOf(data.Key.Key1), b = Physics.ColliderOf(data.Key.Key2);
        if (!a || !b) return;
        data.Friction = a.IsSmooth || b.IsSmooth ? 0 : (a.Friction + b.Friction) / 2;
        float bounciness = MathF.Max(a.Bounciness, b.Bounciness);
        if (bounciness > 0) Bounce(arbiter, ref data, bounciness);
        if (!IsHeard(a) && !IsHeard(b)) return;
        if (!pairs.TryGetValue(data.Key, out ContactPair? pair))
        {
            pair = Open(data.Key, a, b);
            pair.Velocity = VelocityAt(arbiter, PointOf(arbiter, data.Contact0));
            Read(arbiter, pair);
        }
        pair.LastBegun = step + 1;
    }

    private static void Bounce(Arbiter arbiter, ref ContactData data, float bounciness)
    {
        Span<ContactData.Contact> contacts = MemoryMarshal.CreateSpan(ref data.Contact0, 4);
        for (int i = 0; i < 4; i++)
        {
            if ((data.UsageMask >> i & 1) == 0) continue;
            float approach = -Vector3.Dot(VelocityAt(arbiter, PointOf(arbiter, contacts[i])), contacts[i].Normal);
            if (approach > 0.5f) contacts[i].Bias = bounciness * approach;
        }
    }

    private static Vector3 PointOf(Arbiter arbiter, in ContactData.Contact contact) => arbiter.Body1.Position + contact.RelativePosition1;

    /// <summary>The velocity of the second body at a point, as seen from the first.</summary>
    private static Vector3 VelocityAt(Arbiter arbiter, Vector3 point) =>
        VelocityAt(arbiter.Body2, point) - VelocityAt(arbiter.Body1, point);

    private static Vector3 VelocityAt(RigidBody rigid, Vector3 point) =>
        (Vector3)rigid.Velocity + Vector3.Cross(rigid.AngularVelocity, point - (Vector3)rigid.Position);

    private static bool IsHeard(Collider collider) =>
        collider.Node.WantsCollisions || collider.Owner && collider.Owner.Node.WantsCollisions;

    private static ContactPair Open(ArbiterKey key, Collider a, Collider b)
    {
        if (!unused.TryPop(out ContactPair? pair)) pair = new ContactPair();
        pair.A = a;
        pair.B = b;
        pair.IsTold = false;
        pair.LastSeen = 0;
        pair.LastBegun = 0;
        return pairs[key] = pair;
    }

    /// <summary>Reports the state after a step.</summary>
    public static void Deliver()
    {
        step++;
        seen.Clear();
        foreach (PhysicsNode node in PhysicsNode.Listening) if (node.WantsCollisions) Look(node);
        SeeShortBlows();
        for (int i = 0; i < seen.Count; i++)
        {
            ContactPair pair = seen[i];
            Phase phase = pair.IsTold ? Phase.Stay : Phase.Enter;
            pair.IsTold = true;
            Tell(pair, phase);
        }
        EndContacts();
    }

    private static void Look(PhysicsNode node)
    {
        if (node.Body && node.Body.Rigid is { } rigid && (rigid.IsActive || node.WantsStay))
            foreach (Arbiter arbiter in rigid.Contacts) See(arbiter);
        foreach (Collider collider in node.Colliders)
        {
            if (collider.Form is not { } form || node.Body && ReferenceEquals(collider.Owner, node.Body)) continue;
            foreach (Arbiter arbiter in form.Rigid.Contacts)
                if (arbiter.Handle.Data.Key is var key && (key.Key1 == form.Id || key.Key2 == form.Id)) See(arbiter);
        }
    }

    private static void See(Arbiter arbiter)
    {
        ref ContactData data = ref arbiter.Handle.Data;
        if ((data.UsageMask & ContactData.MaskContactAll) == 0) return;
        if (!pairs.TryGetValue(data.Key, out ContactPair? pair))
        {
            Collider? a = Physics.ColliderOf(data.Key.Key1), b = Physics.ColliderOf(data.Key.Key2);
            if (!a || !b) return;
            pair = Open(data.Key, a, b);
        }
        if (pair.LastSeen == step) return;
        pair.LastSeen = step;
        Read(arbiter, pair);
        // The solver keeps a contact for one more step after it has ended. OnBegin doesn't announce who touches again in that step:
        // what is left of his speed counts, not that of an earlier impact.
        if (pair.IsTold || pair.LastBegun != step) pair.Velocity = VelocityAt(arbiter, pair.Points[0].Point);
        seen.Add(pair);
    }

    private static void Read(Arbiter arbiter, ContactPair pair)
    {
        ref ContactData data = ref arbiter.Handle.Data;
        pair.BodyA = pair.A.Owner;
        pair.BodyB = pair.B.Owner;
        Span<ContactData.Contact> contacts = MemoryMarshal.CreateSpan(ref data.Contact0, 4);
        pair.Count = 0;
        pair.Impulse = 0;
        for (int i = 0; i < 4; i++)
        {
            if ((data.UsageMask >> i & 1) == 0) continue;
            pair.Impulse += contacts[i].Impulse * Physics.World.SubstepCount; // the solver keeps the last substep's
            pair.Points[pair.Count++] = new ContactPoint(PointOf(arbiter, contacts[i]), contacts[i].Normal);
        }
    }

    /// <summary>
    /// Whoever runs into something at an angle slides on, and has left the place of the touch before the step is over. The blow counts all
    /// the same.
    /// </summary>
    private static void SeeShortBlows()
    {
        foreach (ContactPair pair in pairs.Values)
        {
            if (pair.LastBegun != step || pair.LastSeen == step || pair.IsTold || pair.Count == 0) continue;
            if (pair.A.Form is not { } a || pair.B.Form is not { } b) continue;
            (Vector3 point, Vector3 normal) = pair.Points[0];
            Vector3 change = VelocityAt(b.Rigid, point) - VelocityAt(a.Rigid, point) - pair.Velocity;
            if (MathF.Abs(Vector3.Dot(change, normal)) < LeastBlow) continue;
            pair.LastSeen = step;
            seen.Add(pair);
        }
    }

    private static void EndContacts()
    {
        gone.Clear();
        foreach ((ArbiterKey key, ContactPair pair) in pairs)
            if (pair.LastSeen != step && !(pair.IsTold && pair.LastBegun == step) && !pair.IsAsleep) gone.Add(key);
        foreach (ArbiterKey key in gone)
        {
            pairs.Remove(key, out ContactPair? pair);
            pair!.Count = 0;
            if (pair.IsTold) Tell(pair, Phase.Exit);
            pair.Forget();
            unused.Push(pair);
        }
    }

    private static void Tell(ContactPair pair, Phase phase)
    {
        Tell(pair, phase, pair.A, pair.BodyA, pair.B, pair.BodyB, -1);
        Tell(pair, phase, pair.B, pair.BodyB, pair.A, pair.BodyA, 1);
    }

    private static void Tell(ContactPair pair, Phase phase, Collider own, Body? ownBody, Collider other, Body? otherBody, float sign)
    {
        Span<IPhysicsReport> receivers = PhysicsNode.ReceiversOf(own, ownBody);
        if (receivers.IsEmpty) return;
        report.OwnCollider = own;
        report.Collider = other;
        report.Body = otherBody;
        report.RelativeVelocity = pair.Velocity * -sign;
        report.Impulse = pair.Impulse;
        report.SetPoints(pair.Points.AsSpan(0, pair.Count), sign);
        foreach (IPhysicsReport receiver in receivers)
        {
            if (!((Component)receiver).IsLive) continue;
            try
            {
                if (phase == Phase.Enter) (receiver as ICollisionEnter)?.OnCollisionEnter(report);
                else if (phase == Phase.Stay) (receiver as ICollisionStay)?.OnCollisionStay(report);
                else (receiver as ICollisionExit)?.OnCollisionExit(report);
            }
            catch (Exception e) { Log.Exception(e, receiver); }
        }
    }

    public static void Reset() => pairs.Clear();
}
