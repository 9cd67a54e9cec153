using System.Numerics;
using Jitter2.LinearMath;

namespace Kr.Engine;

// How heavy the body is and where its weight sits.
public sealed partial class Body
{
    private readonly List<Collider> colliders = [];
    private float mass = 1;
    private Vector3 centerOfMass;
    private Vector3? ownCenter, ownInertia;
    private Vector3 inertia = Vector3.One;
    private Quaternion inertiaRotation = Quaternion.Identity;
    private bool hasStaleMass = true;

    public float Mass
    {
        get => mass;
        set
        {
            if (mass == value) return;
            mass = MathF.Max(value, 1e-6f);
            hasStaleMass = true;
        }
    }

    /// <summary>The centre of mass in the body's own space; found from the solid colliders until it is set.</summary>
    public Vector3 CenterOfMass
    {
        get
        {
            FindMass();
            return centerOfMass;
        }
        set
        {
            ownCenter = value;
            hasStaleMass = true;
        }
    }

    public Vector3 WorldCenterOfMass => Position + Vector3.Transform(CenterOfMass, Rotation);

    /// <summary>
    /// Moments of inertia about the centre of mass, along the axes of <see cref="InertiaTensorRotation"/>; found from the colliders until
    /// set.
    /// </summary>
    public Vector3 InertiaTensor
    {
        get
        {
            FindMass();
            return inertia;
        }
        set
        {
            ownInertia = value;
            hasStaleMass = true;
        }
    }

    public Quaternion InertiaTensorRotation
    {
        get => inertiaRotation;
        set
        {
            inertiaRotation = value;
            hasStaleMass = true;
        }
    }

    /// <summary>Goes back to the centre of mass and the inertia that the colliders give.</summary>
    public void ResetMassDistribution()
    {
        ownCenter = null;
        ownInertia = null;
        inertiaRotation = Quaternion.Identity;
        hasStaleMass = true;
    }

    internal IReadOnlyList<Collider> Colliders => colliders;

    internal void Add(Collider collider)
    {
        colliders.Add(collider);
        hasStaleMass = true;
    }

    internal void Remove(Collider collider)
    {
        colliders.Remove(collider);
        hasStaleMass = true;
    }

    internal void Add(Joint joint)
    {
        Joints.Add(joint);
        hasStaleMass = true;
    }

    internal void Remove(Joint joint)
    {
        Joints.Remove(joint);
        hasStaleMass = true;
    }

    private void FindMass()
    {
        Physics.TakeChanges();
        ApplyMass();
    }

    /// <summary>Hands mass, centre and inertia to the solver when one of them may have changed.</summary>
    private void ApplyMass()
    {
        if (!hasStaleMass || rigid is null) return;
        hasStaleMass = false;
        (Vector3 center, Vector3 spread) = Distribution();
        inertia = ownInertia ?? spread;
        MoveCenter(ownCenter ?? center);
        SetInertia();
    }

    /// <summary>Where the weight sits if every solid collider is of the same stuff, and the moments of inertia about that point.</summary>
    private (Vector3 Center, Vector3 Inertia) Distribution()
    {
        float volume = 0;
        Vector3 center = Vector3.Zero;
        foreach (Collider c in colliders)
        {
            if (c.IsTrigger) continue;
            volume += c.Volume;
            center += c.LocalCenter * c.Volume;
        }
        if (volume <= 0) return (Vector3.Zero, new Vector3(0.1f * mass)); // as a ball of half a metre
        center /= volume;
        Vector3 sum = Vector3.Zero;
        foreach (Collider c in colliders)
        {
            if (c.IsTrigger) continue;
            Vector3 d = c.LocalCenter - center, square = d * d;
            sum += (c.UnitInertia + new Vector3(square.Y + square.Z, square.X + square.Z, square.X + square.Y)) * c.Volume;
        }
        return (center, sum * (mass / volume));
    }

    private void SetInertia()
    {
        Vector3 inverse = Vector3.One / Vector3.Max(inertia, new Vector3(LeastInertia));
        JMatrix rotation = JMatrix.CreateFromQuaternion(inertiaRotation);
        var tensor = JSymmetricMatrix.Transform(new JSymmetricMatrix(inverse.X, 0, 0, inverse.Y, 0, inverse.Z), rotation);
        rigid!.SetMassInertia(tensor, 1 / mass, setAsInverse: true);
    }

    /// <summary>
    /// A small body with its joints far outside turns so easily that the solver would need hundreds of iterations to hold
    /// a chain of them still. It is made as sluggish as one that reaches to its joints.
    /// </summary>
    private float LeastInertia
    {
        get
        {
            float reach = 0.03f;
            foreach (Joint joint in Joints) reach = MathF.Max(reach, Vector3.Distance(joint.AnchorOn(this), centerOfMass));
            return 0.1f * mass * reach * reach;
        }
    }

    /// <summary>The solver keeps a body at its centre of mass, so shapes and joints move the other way and stay where they are.</summary>
    private void MoveCenter(Vector3 center)
    {
        if (center == centerOfMass) return;
        Vector3 origin = Origin;
        centerOfMass = center;
        foreach (Collider c in colliders) c.CenterMoved();
        foreach (Joint joint in Joints) joint.CenterMoved();
        rigid!.Position = origin + Vector3.Transform(center, rigid.Orientation);
    }
}
