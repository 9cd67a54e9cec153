/*
 * Turns radius, height, direction and scale into a solver capsule, which is made on the first call
 * of Shape and resized on later ones. A changed setting only marks the shape as stale, so several
 * changes can share one renewal.
 */
using System.Numerics;
using Jitter2.Collision.Shapes;

namespace Kr.Engine;

/// <summary>A cylinder with half spheres as its ends.</summary>
public sealed class CapsuleCollider : Collider
{
    private Vector3 center;
    private float radius = 0.5f, height = 2;
    private int direction = 1;
    private CapsuleShape? shape;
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

    /// <summary>Length from end to end, the half spheres included.</summary>
    public float Height
    {
        get => height;
        set
        {
            height = value;
            Reshape();
        }
    }

    /// <summary>The object's axis along which the bar lies: 0 x, 1 y, 2 z.</summary>
    public int Direction
    {
        get => direction;
        set
        {
            direction = value;
            Reshape();
        }
    }

    private protected override Vector3 Middle => center;

    private protected override Quaternion OwnTurn => direction switch
    {
        0 => Turn.Euler(0, 0, 90),
        1 => Quaternion.Identity,
        _ => Turn.Euler(90, 0, 0),
    };

    private protected override IColliderForm Shape(Vector3 scale)
    {
        scale = Vector3.Abs(scale);
        // The cross-section stays round, so the larger of the two other scales counts for the
        // radius.
        float along = scale[direction], across = MathF.Max(scale[(direction + 1) % 3], scale[(direction + 2) % 3]);
        // With radius 0.5, height 2 along y and scale (1, 3, 2), the radius becomes 1 and the
        // straight part 6 - 2 = 4. A height below two radii leaves 1 mm between the half spheres.
        float wide = MathF.Max(radius * across, 1e-3f), straight = MathF.Max(height * along - 2 * wide, 1e-3f);
        if (shape is null) form = new ConvexForm(this, shape = new CapsuleShape(wide, straight));
        else
        {
            shape.Radius = wide;
            shape.Length = straight;
        }
        return form!;
    }
}
