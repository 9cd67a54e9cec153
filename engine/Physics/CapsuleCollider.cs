using System.Numerics;

namespace Kr.Engine;

/// <summary>A round bar with half balls as its ends.</summary>
public sealed class CapsuleCollider : Collider
{
    public Vector3 Center { get; set; }

    public float Radius { get; set; } = 0.5f;

    /// <summary>From end to end.</summary>
    public float Height { get; set; } = 2;

    /// <summary>The object's axis along which the bar lies: 0 x, 1 y, 2 z.</summary>
    public int Direction { get; set; } = 1;
}
