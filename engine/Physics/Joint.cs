using System.Numerics;

namespace Kr.Engine;

/// <summary>
/// Holds the body of its object to another one, or to the world. The pose in which the two stand when the connected body,
/// the anchor or an axis is set is the joint's zero; it survives teleports, kinematic switches and deactivation.
/// </summary>
public abstract class Joint : Component
{
    /// <summary>None holds the body to the world.</summary>
    public Body? ConnectedBody { get; set; }

    /// <summary>The joint's point in the object's own space.</summary>
    public Vector3 Anchor { get; set; }

    /// <summary>The same point in the connected body's space. Found from the present pose unless it is set.</summary>
    public Vector3 ConnectedAnchor { get; set; }

    /// <summary>The joint's x axis in the object's own space.</summary>
    public Vector3 Axis { get; set; } = Vector3.UnitX;

    /// <summary>Whether the two bodies may touch each other.</summary>
    public bool BodiesCollide { get; set; }
}
