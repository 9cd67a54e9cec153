/*
 * Sets a box or ball off from the centre of its rigid body, and asks the unturned shape inside for
 * its volume, inertia and ray hits.
 */
using System.Numerics;
using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Kr.Engine;

/// <summary>A box or ball inside the solver.</summary>
internal sealed class ConvexForm(Collider owner, RigidBodyShape shape) : TransformedShape(shape, JVector.Zero), IColliderForm
{
    public Collider Owner => owner;

    public ulong Id => ShapeId;

    public RigidBody Rigid => RigidBody;

    public float Volume
    {
        get
        {
            OriginalShape.CalculateMassInertia(out _, out _, out float volume);
            return volume;
        }
    }

    public void Place(Vector3 position, Quaternion rotation)
    {
        Transformation = JMatrix.CreateFromQuaternion(rotation);
        Translation = position;
    }

    /// <summary>
    /// Preserve keeps the library from working out the body's mass and inertia anew, here and in
    /// Detach.
    /// </summary>
    public void AttachTo(RigidBody rigid) => rigid.AddShape(this, MassInertiaUpdateMode.Preserve);

    public void Detach() => RigidBody.RemoveShape(this, MassInertiaUpdateMode.Preserve);

    public Vector3 InertiaAlong(Quaternion rotation)
    {
        // The library reckons mass at a density of one, so the mass it gives is the volume.
        // Dividing by it leaves the inertia for each unit of mass, about the three axes after the
        // turn.
        OriginalShape.CalculateMassInertia(out JSymmetricMatrix inertia, out _, out float volume);
        JSymmetricMatrix rotated = JSymmetricMatrix.Transform(inertia, JMatrix.CreateFromQuaternion(rotation));
        return new Vector3(rotated.M11, rotated.M22, rotated.M33) / volume;
    }

    /// <summary>Uses the exact ray test of boxes and balls instead of the general iterative one.</summary>
    public override bool LocalRayCast(in JVector origin, in JVector direction, out JVector normal, out float lambda)
    {
        // A rotation keeps lengths, so lambda holds in both spaces; only the normal has to be
        // turned back.
        JVector from = JVector.TransposedTransform(origin - Translation, Transformation);
        JVector along = JVector.TransposedTransform(direction, Transformation);
        bool hit = OriginalShape.LocalRayCast(from, along, out normal, out lambda);
        normal = JVector.Transform(normal, Transformation);
        return hit;
    }
}
