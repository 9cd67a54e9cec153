/*
 * Gives the solver a sphere that is made once and afterwards only changes its radius, while
 * setting Center or Radius asks for a reshape.
 */
using System.Numerics;
using Jitter2.Collision.Shapes;

namespace Kr.Engine;

/// <summary>A ball; of an uneven scale it takes the largest.</summary>
public sealed class SphereCollider : Collider
{
    private Vector3 center;
    private float radius = 0.5f;
    private SphereShape? shape;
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

    public float Radius
    {
        get => radius;
        set
        {
            radius = value;
            Reshape();
        }
    }

    private protected override Vector3 Middle => center;

    private protected override IColliderForm Shape(Vector3 scale)
    {
        scale = Vector3.Abs(scale);
        // Radius 0.5 at scale (1, -3, 2) gives 1.5; the lower limit keeps a zero scale or negative
        // radius from reaching the solver.
        float wanted = MathF.Max(radius * MathF.Max(scale.X, MathF.Max(scale.Y, scale.Z)), 1e-3f);
        if (shape is null) form = new ConvexForm(this, shape = new SphereShape(wanted));
        else shape.Radius = wanted;
        return form!;
    }
}
