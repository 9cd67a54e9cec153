using Jitter2;
using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Kr.Engine;

/// <summary>Tells the solver which colliders touch each other, and finds the contacts of surfaces itself.</summary>
internal sealed class PairFilter : IBroadPhaseFilter, INarrowPhaseFilter
{
    /// <summary>Metres: a deeper contact comes from an impact or from a thing that was put into another.</summary>
    public const float Deep = 0.1f;

    /// <summary>Steps in which the contacts of things at rest are found once. In between, the solver moves those that it knows.</summary>
    private const int StepsBetweenLooks = 4;

    /// <summary>Metres and radians a second: below, a thing rests.</summary>
    private const float RestingSpeed = 0.02f;

    private ulong step;

    public static bool HaveDifferentBodies(IDynamicTreeProxy a, IDynamicTreeProxy b) =>
        !ReferenceEquals(RigidOf(a), RigidOf(b));

    /// <summary>Asked for every two boxes that meet, where a call through an interface would count.</summary>
    private static RigidBody RigidOf(IDynamicTreeProxy proxy) => proxy is ConvexForm convex ? convex.RigidBody : ((Surface)proxy).Rigid;

    bool IBroadPhaseFilter.Filter(IDynamicTreeProxy a, IDynamicTreeProxy b)
    {
        var formA = (IColliderForm)a;
        var formB = (IColliderForm)b;
        if (!formA.Rigid.IsActive && !formB.Rigid.IsActive || !Collide(formA.Owner, formB.Owner)) return false;
        if (IsKnown(formA, formB)) return false;
        if (a is ConvexForm convexA)
        {
            if (b is ConvexForm) return true;
            ((Surface)b).Collide(convexA, MostDepth(formA.Owner));
        }
        else if (b is ConvexForm convexB) ((Surface)a).Collide(convexB, MostDepth(formB.Owner));
        return false;
    }

    /// <summary>To be called before each step.</summary>
    public void Begin(TimeStep time) => step++;

    /// <summary>
    /// Whether two things rest on each other as in the last step. A heap that wakes, but hardly moves, would spend much of its time on
    /// finding the same contacts again. Each pair has its turn in another step.
    /// </summary>
    private bool IsKnown(IColliderForm a, IColliderForm b)
    {
        if (!Rests(a) || !Rests(b)) return false;
        (ulong first, ulong second) = a.Id < b.Id ? (a.Id, b.Id) : (b.Id, a.Id);
        if ((step + first + second) % StepsBetweenLooks == 0) return false;
        return (Physics.World.GetArbiter(first, second, out Arbiter? arbiter) || Physics.World.GetArbiter(second, first, out arbiter))
            && (arbiter.Handle.Data.UsageMask & ContactData.MaskContactAll) != 0;
    }

    /// <summary>
    /// What hangs on something, or is moved by a motor, may press against a wall without any speed, and the game moves kinematic bodies
    /// without giving them one.
    /// </summary>
    private static bool Rests(IColliderForm form)
    {
        Body? body = form.Owner.Owner;
        if (body && (body.IsKinematic || body.Joints.Count > 0)) return false;
        ref RigidBodyData data = ref form.Rigid.Data;
        return data.Velocity.LengthSquared() < RestingSpeed * RestingSpeed
            && data.AngularVelocity.LengthSquared() < RestingSpeed * RestingSpeed;
    }

    /// <summary>Whether two colliders push each other, by all the game has said about them.</summary>
    private static bool Collide(Collider a, Collider b) =>
        !a.IsTrigger && !b.IsTrigger && MayMeet(a, b) && (!a.Owner || !b.Owner || MayPush(a.Owner, b.Owner));

    /// <summary>Whether their layers meet and nobody said that they ignore each other.</summary>
    public static bool MayMeet(Collider a, Collider b) =>
        Physics.DoLayersCollide(a.Object.Layer, b.Object.Layer) && !a.Ignored.Contains(b) &&
        (!a.Owner || !b.Owner || !a.Owner.Ignored.Contains(b.Owner));

    /// <summary>Bodies that are joined or carried do not push each other.</summary>
    public static bool MayPush(Body a, Body b)
    {
        if (a.Ignored.Contains(b) || a.RidesOn(b) || b.RidesOn(a)) return false;
        foreach (Joint joint in a.Joints)
            if (!joint.BodiesCollide && ReferenceEquals(joint.OtherBody(a), b)) return false;
        return true;
    }

    /// <summary>The solver pushes faster the deeper a body is in another; a limit on the depth is one on the speed.</summary>
    private static float MostDepth(Collider collider)
    {
        float allowed = collider.Owner ? collider.Owner.MaxDepenetrationVelocity : VelocityLimiter.DepenetrationSpeed;
        return 0.01f + MathF.Min(VelocityLimiter.DepenetrationSpeed, allowed) * (5 * Clock.Step);
    }

    bool INarrowPhaseFilter.Filter(RigidBodyShape shapeA, RigidBodyShape shapeB,
        ref JVector pointA, ref JVector pointB, ref JVector normal, ref float penetration)
    {
        Collider a = ((ConvexForm)shapeA).Owner;
        Collider b = ((ConvexForm)shapeB).Owner;
        if (penetration < Deep)
        {
            VelocityLimiter.NoteContact(a.Owner, b.Owner);
            return true;
        }
        VelocityLimiter.NotePenetration(a.Owner, b.Owner);
        float most = MathF.Min(MostDepth(a), MostDepth(b));
        if (penetration <= most) return true;
        pointA -= normal * (penetration - most);
        penetration = most;
        return true;
    }
}
