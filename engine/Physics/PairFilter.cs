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

    public static bool HaveDifferentBodies(IDynamicTreeProxy a, IDynamicTreeProxy b) =>
        !ReferenceEquals(RigidOf(a), RigidOf(b));

    /// <summary>Asked for every two boxes that meet, where a call through an interface would count.</summary>
    private static RigidBody RigidOf(IDynamicTreeProxy proxy) => proxy is ConvexForm convex ? convex.RigidBody : ((Surface)proxy).Rigid;

    bool IBroadPhaseFilter.Filter(IDynamicTreeProxy a, IDynamicTreeProxy b)
    {
        var formA = (IColliderForm)a;
        var formB = (IColliderForm)b;
        if (!formA.Rigid.IsActive && !formB.Rigid.IsActive || !Collide(formA.Owner, formB.Owner)) return false;
        if (a is ConvexForm convexA)
        {
            if (b is ConvexForm) return true;
            ((Surface)b).Collide(convexA, MostDepth(formA.Owner));
        }
        else if (b is ConvexForm convexB) ((Surface)a).Collide(convexB, MostDepth(formB.Owner));
        return false;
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
