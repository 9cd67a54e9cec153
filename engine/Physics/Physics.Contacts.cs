using System.Numerics;
using Jitter2.Dynamics;

namespace Kr.Engine;

// Which collider the solver means in its contacts, and how they are dropped when the game changes what touches.
public static partial class Physics
{
    private static readonly Dictionary<ulong, Collider> collidersById = [];

    internal static void Remember(Collider collider) => collidersById[collider.Form!.Id] = collider;

    internal static void Forget(Collider collider) => collidersById.Remove(collider.Form!.Id);

    internal static Collider? ColliderOf(ulong id) => collidersById.GetValueOrDefault(id);

    /// <summary>
    /// The solver keeps a touch as long as both bodies stay put, even if the ground between them is gone.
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
            if (ReferenceEquals(wheel.Ground, collider)) wheel.Chassis?.WakeUp();
    }

    /// <summary>
    /// A pose in an object's space as seen from one above it, or from the world. Walks up the parents instead of comparing
    /// world poses, which are coarse far from the world's origin.
    /// </summary>
    internal static (Vector3, Quaternion) PoseWithin(Transform from, Transform? above, Vector3 at, Quaternion turn)
    {
        for (Transform? t = from; !ReferenceEquals(t, above); t = t!.Parent)
        {
            at = t!.LocalPosition + Vector3.Transform(at * t.LocalScale, t.LocalRotation);
            turn = t.LocalRotation * turn;
        }
        return (above is null ? at : at * above.WorldScale, turn);
    }
}
