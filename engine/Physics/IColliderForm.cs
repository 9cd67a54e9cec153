using System.Numerics;
using Jitter2.Collision;
using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Kr.Engine;

/// <summary>A collider's shape inside the solver.</summary>
internal interface IColliderForm : IDynamicTreeProxy, IRayCastable
{
    Collider Owner { get; }

    /// <summary>Names the shape in the solver's contacts.</summary>
    ulong Id { get; }

    RigidBody Rigid { get; }

    JBoundingBox Box => WorldBoundingBox;

    float Volume { get; }

    /// <summary>Moves the shape to a pose relative to the centre of mass of its body.</summary>
    void Place(Vector3 position, Quaternion rotation);

    void AttachTo(RigidBody rigid);

    void Detach();

    /// <summary>Moments of inertia about the shape's middle for a mass of 1, along the axes in which it is turned so.</summary>
    Vector3 InertiaAlong(Quaternion rotation);
}
