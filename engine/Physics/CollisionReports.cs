using System.Numerics;
using System.Runtime.InteropServices;
using Jitter2.Dynamics;

namespace Kr.Engine;

/// <summary>Finds out after each step who touches whom, and tells those who want to know.</summary>
internal static class CollisionReports
{
    private enum Phase { Enter, Stay, Exit }

    /// <summary>A touch that someone is told about; normals point from A into B.</summary>
    private sealed class Touch
    {
        public Collider A = null!, B = null!;
        public Body? BodyA, BodyB;
        public readonly ContactPoint[] Points = new ContactPoint[4];
        public int Count, LastSeen;
        public bool IsTold;
        public float Impulse;
        public Vector3 Velocity;                      // of B as seen from A

        /// <summary>The solver leaves a touch alone while both sides rest.</summary>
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

    private static readonly Dictionary<ArbiterKey, Touch> touches = [];
    private static readonly List<Touch> seen = [];
    private static readonly List<ArbiterKey> gone = [];
    private static readonly Stack<Touch> unused = [];
    private static readonly Collision report = new();
    private static int step;

    /// <summary>Raised by the solver before it handles a new touch: the only moment at which the speed of the blow is known.</summary>
    public static void OnBegin(Arbiter arbiter)
    {
        ref ContactData data = ref arbiter.Handle.Data;
        Collider? a = Physics.ColliderOf(data.Key.Key1), b = Physics.ColliderOf(data.Key.Key2);
        if (!a || !b) return;
        data.Friction = (a.Friction + b.Friction) / 2;
        float bounciness = MathF.Max(a.Bounciness, b.Bounciness);
        if (bounciness > 0) Bounce(arbiter, ref data, bounciness);
        if (!IsHeard(a) && !IsHeard(b) || touches.ContainsKey(data.Key)) return;
        Touch touch = Open(data.Key, a, b);
        touch.Velocity = VelocityAt(arbiter, PointOf(arbiter, data.Contact0));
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

    private static Touch Open(ArbiterKey key, Collider a, Collider b)
    {
        if (!unused.TryPop(out Touch? touch)) touch = new Touch();
        touch.A = a;
        touch.B = b;
        touch.IsTold = false;
        touch.LastSeen = 0;
        return touches[key] = touch;
    }

    /// <summary>Reports the state after a step.</summary>
    public static void Deliver()
    {
        step++;
        seen.Clear();
        foreach (PhysicsNode node in PhysicsNode.Listening) if (node.WantsCollisions) Look(node);
        for (int i = 0; i < seen.Count; i++)
        {
            Touch touch = seen[i];
            Phase phase = touch.IsTold ? Phase.Stay : Phase.Enter;
            touch.IsTold = true;
            Tell(touch, phase);
        }
        EndTouches();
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
        if (!touches.TryGetValue(data.Key, out Touch? touch))
        {
            Collider? a = Physics.ColliderOf(data.Key.Key1), b = Physics.ColliderOf(data.Key.Key2);
            if (!a || !b) return;
            touch = Open(data.Key, a, b);
        }
        if (touch.LastSeen == step) return;
        touch.LastSeen = step;
        touch.BodyA = touch.A.Owner;
        touch.BodyB = touch.B.Owner;
        Span<ContactData.Contact> contacts = MemoryMarshal.CreateSpan(ref data.Contact0, 4);
        touch.Count = 0;
        touch.Impulse = 0;
        for (int i = 0; i < 4; i++)
        {
            if ((data.UsageMask >> i & 1) == 0) continue;
            touch.Impulse += contacts[i].Impulse * Physics.World.SubstepCount; // the solver keeps the last substep's
            touch.Points[touch.Count++] = new ContactPoint(PointOf(arbiter, contacts[i]), contacts[i].Normal);
        }
        if (touch.IsTold) touch.Velocity = VelocityAt(arbiter, touch.Points[0].Point);
        seen.Add(touch);
    }

    private static void EndTouches()
    {
        gone.Clear();
        foreach ((ArbiterKey key, Touch touch) in touches)
            if (touch.LastSeen != step && !touch.IsAsleep) gone.Add(key);
        foreach (ArbiterKey key in gone)
        {
            touches.Remove(key, out Touch? touch);
            touch!.Count = 0;
            if (touch.IsTold) Tell(touch, Phase.Exit);
            touch.Forget();
            unused.Push(touch);
        }
    }

    private static void Tell(Touch touch, Phase phase)
    {
        Tell(touch, phase, touch.A, touch.BodyA, touch.B, touch.BodyB, -1);
        Tell(touch, phase, touch.B, touch.BodyB, touch.A, touch.BodyA, 1);
    }

    private static void Tell(Touch touch, Phase phase, Collider own, Body? ownBody, Collider other, Body? otherBody, float sign)
    {
        Span<IPhysicsReport> receivers = PhysicsNode.ReceiversOf(own, ownBody);
        if (receivers.IsEmpty) return;
        report.OwnCollider = own;
        report.Collider = other;
        report.Body = otherBody;
        report.RelativeVelocity = touch.Velocity * -sign;
        report.Impulse = touch.Impulse;
        report.SetPoints(touch.Points.AsSpan(0, touch.Count), sign);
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

    public static void Reset() => touches.Clear();
}
