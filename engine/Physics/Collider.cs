using System.Numerics;

namespace Kr.Engine;

/// <summary>
/// A solid shape, or a trigger that only tells who is inside. It belongs to the nearest body on its object or above it;
/// without one it is part of the world and stands still. Its layer is that of its object; its size follows the object's scale.
/// </summary>
public abstract class Collider : Component
{
    public bool IsTrigger { get; set; }

    public float Friction { get; set; } = 0.6f;

    /// <summary>0 to 1: how much of a blow's speed comes back.</summary>
    public float Bounciness { get; set; }

    /// <summary>The body it belongs to, if any.</summary>
    public Body? Body => throw new NotImplementedException();

    /// <summary>A box along the world's axes around the shape as it stands now.</summary>
    public Bounds Bounds => throw new NotImplementedException();

    /// <summary>A ray against this collider alone. The direction need not have length 1.</summary>
    public bool Raycast(Vector3 origin, Vector3 direction, out RayHit hit, float distance = float.PositiveInfinity) =>
        throw new NotImplementedException();
}
