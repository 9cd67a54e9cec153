using System.Numerics;
using Jitter2.Collision;
using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Kr.Engine;

// Which collider the solver means in its contacts, and how they are dropped when the game changes what touches.
public static partial class Physics
{
    private static readonly Dictionary<ulong, Collider> collidersById = [];

    internal static void Remember(Collider collider) => collidersById[collider.Form!.Id] = collider;

    internal static void Forget(Collider collider) => collidersById.Remove(collider.Form!.Id);

    internal static Collider? ColliderOf(ulong id) => collidersById.GetValueOrDefault(id);

    /// <summary>
    /// The solver keeps a contact as long as both bodies stay put, even if the ground between them is gone.
    /// Drops what it remembers of this collider and wakes whoever rested on it.
    /// </summary>
    internal static void ForgetContacts(Collider collider)
    {
        ulong id = collider.Form!.Id;
        foreach (Arbiter arbiter in collider.Form.Rigid.Contacts)
        {
            ref ContactData data = ref arbiter.Handle.Data;
            if (data.Key.Key1 != id && data.Key.Key2 != id) continue;
            data.UsageMask = 0;
            arbiter.Body1.SetActivationState(true);
            arbiter.Body2.SetActivationState(true);
        }
        foreach (Wheel wheel in Wheels)
            if (wheel.Chassis && ReferenceEquals(wheel.Ground, collider)) wheel.Chassis.WakeUp();
    }

    /// <summary>Wakes what rests on one part of a collider.</summary>
    internal static void WakeWithin(Collider collider, in JBoundingBox changed)
    {
        Query q = Ask(AllLayers, TriggerQuery.Ignore);
        var place = new JBoundingBox(changed.Min - new JVector(0.05f), changed.Max + new JVector(0.05f));
        World.DynamicTree.Query(ref q, place);
        foreach (IDynamicTreeProxy proxy in q.Found)
        {
            if (proxy is not ConvexForm { RigidBody.MotionType: MotionType.Dynamic } form) continue;
            form.RigidBody.SetActivationState(true);
            if (World.GetArbiter(collider.Form!.Id, form.Id, out Arbiter? arbiter)) arbiter.Handle.Data.UsageMask = 0;
        }
        foreach (Wheel wheel in Wheels)
            if (wheel.Chassis && ReferenceEquals(wheel.Ground, collider) && place.Contains(wheel.ContactPoint)) wheel.Chassis.WakeUp();
    }

    /// <summary>Whether two poses differ by no more than the precision of a long chain of parents.</summary>
    internal static bool IsSamePose(Vector3 a, Vector3 b, Quaternion rotationA, Quaternion rotationB) =>
        Vector3.DistanceSquared(a, b) < 1e-9f
        && MathF.Min((rotationA - rotationB).LengthSquared(), (rotationA + rotationB).LengthSquared()) < 1e-11f;

    /// <summary>
    /// A pose in an object's space as seen from one above it, or from the world. Walks up the parents instead of comparing
    /// world poses, which are coarse far from the world's origin.
    /// </summary>
    internal static (Vector3, Quaternion) PoseWithin(Transform from, Transform? above, Vector3 at, Quaternion rotation)
    {
        for (Transform? t = from; !ReferenceEquals(t, above); t = t!.Parent)
        {
            at = t!.LocalPosition + Vector3.Transform(at * t.LocalScale, t.LocalRotation);
            rotation = t.LocalRotation * rotation;
        }
        return (above is null ? at : at * above.WorldScale, rotation);
    }
}
