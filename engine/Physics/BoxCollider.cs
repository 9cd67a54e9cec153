/*
 * Fits a solver box to the object's scale: a new centre or size asks for a renewal, which calls
 * Shape and places the result at Middle.
 */
using System.Numerics;
using Jitter2.Collision.Shapes;

namespace Kr.Engine;

/// <summary>A box along the object's axes.</summary>
public sealed class BoxCollider : Collider
{
    private Vector3 center, size = Vector3.One;
    private BoxShape? shape;
    private ConvexForm? form;

    public Vector3 Center
    {
        get => center;
        set
        {
            center = value;
            Reshape();
        }
    }

    public Vector3 Size
    {
        get => size;
        set
        {
            size = value;
            Reshape();
        }
    }

    private protected override Vector3 Middle => center;

    private protected override IColliderForm Shape(Vector3 scale)
    {
        // A mirrored or flat side still needs a positive length: size 2 at scale -0.5 gives 1,
        // size 0 gives 1 mm.
        Vector3 wanted = Vector3.Max(Vector3.Abs(size * scale), new Vector3(1e-3f));
        if (shape is null) form = new ConvexForm(this, shape = new BoxShape(wanted));
        else shape.Size = wanted;
        return form!;
    }
}
