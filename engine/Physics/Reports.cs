using System.Numerics;

namespace Kr.Engine;

/// <summary>Marks the interfaces below, so that components with one are found as they come and go.</summary>
public interface IPhysicsReport;

// Each is called within the physics step, after the solver, on live components of the collider's object and of its body's object.

/// <summary>Two colliders began to touch.</summary>
public interface ICollisionEnter : IPhysicsReport { void OnCollisionEnter(Collision collision); }

/// <summary>Called in each step in which two colliders still touch.</summary>
public interface ICollisionStay : IPhysicsReport { void OnCollisionStay(Collision collision); }

/// <summary>Two colliders parted, or one of them was switched off, destroyed or given to another body.</summary>
public interface ICollisionExit : IPhysicsReport { void OnCollisionExit(Collision collision); }

/// <summary>
/// A collider entered a trigger; told to both sides. Two triggers meet too. At least one of them must belong to a body.
/// Whoever already stands in a new trigger enters it in the next step.
/// </summary>
public interface ITriggerEnter : IPhysicsReport { void OnTriggerEnter(Collider other); }

public interface ITriggerStay : IPhysicsReport { void OnTriggerStay(Collider other); }

/// <summary>
/// A collider left the trigger, was switched off or destroyed. A destroyed collider equals null but can still be found in lists.
/// </summary>
public interface ITriggerExit : IPhysicsReport { void OnTriggerExit(Collider other); }

/// <summary>One point of a contact. The normal points into the one who is told.</summary>
public readonly record struct ContactPoint(Vector3 Point, Vector3 Normal);

/// <summary>What one side of a contact is told. Valid during the call only.</summary>
public sealed class Collision
{
    private readonly ContactPoint[] points = new ContactPoint[4];
    private int count;

    /// <summary>The collider of the one who is told.</summary>
    public Collider OwnCollider { get; internal set; } = null!;

    /// <summary>The collider that was touched, or that touched the one who is told.</summary>
    public Collider Collider { get; internal set; } = null!;

    /// <summary>The other side's body, if it has one.</summary>
    public Body? Body { get; internal set; }

    /// <summary>The other body's object, or the other collider's without a body.</summary>
    public SceneObject Object => ReferenceEquals(Body, null) ? Collider.Object : Body.Object; // also when it has just been destroyed

    /// <summary>
    /// Velocity of the other side as seen from the one who is told, at the first point. When the contact begins, that before the impact.
    /// </summary>
    public Vector3 RelativeVelocity { get; internal set; }

    /// <summary>kN s exchanged during the step.</summary>
    public float Impulse { get; internal set; }

    /// <summary>Up to four points; none when they part.</summary>
    public ReadOnlySpan<ContactPoint> Points => points.AsSpan(0, count);

    internal void SetPoints(ReadOnlySpan<ContactPoint> of, float sign)
    {
        count = of.Length;
        for (int i = 0; i < count; i++) points[i] = new ContactPoint(of[i].Point, of[i].Normal * sign);
    }
}
