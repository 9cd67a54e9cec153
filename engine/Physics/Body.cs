using System.Numerics;

namespace Kr.Engine;

/// <summary>How a push acts: over the coming step or at once, and whether the mass counts.</summary>
public enum ForceMode { Force, Acceleration, Impulse, VelocityChange }

/// <summary>
/// Makes its object a rigid body, together with the colliders on it and below it that have no nearer body.
/// One unit of mass is a tonne, so forces are kN, torques kN m; angular velocities are radians per second.
/// A dynamic body ignores the motion of the objects above it, but is moved along when game code places one of them.
/// A kinematic one follows them, unless a joint holds it to a dynamic body above: then it stands and carries that body.
/// </summary>
public sealed partial class Body : Component
{
    public float Mass { get; set; } = 1;

    /// <summary>In the body's own space; found from the colliders until it is set.</summary>
    public Vector3 CenterOfMass { get; set; }

    public Vector3 WorldCenterOfMass => throw new NotImplementedException();

    /// <summary>Moments of inertia about the centre of mass, along the axes of <see cref="InertiaTensorRotation"/>; found from the colliders until set.</summary>
    public Vector3 InertiaTensor { get; set; }

    public Quaternion InertiaTensorRotation { get; set; }

    /// <summary>Goes back to the centre of mass and the inertia that the colliders give.</summary>
    public void ResetMassDistribution() => throw new NotImplementedException();

    /// <summary>Part of the speed lost each second.</summary>
    public float Drag { get; set; }

    public float AngularDrag { get; set; } = 0.05f;

    public bool UseGravity { get; set; } = true;

    /// <summary>Moved by the game or its parent instead of by forces.</summary>
    public bool IsKinematic { get; set; }

    /// <summary>Between two physics steps the object is shown in between their poses; for what the player looks at.</summary>
    public bool Interpolate { get; set; }

    /// <summary>How many solver iterations a step the body asks for. All bodies get 32, as many as the heaviest machine needs.</summary>
    public int SolverIterations { get; set; } = 6;

    public float MaxAngularVelocity { get; set; } = 50;

    /// <summary>The most speed with which the body is pushed out of something it stands in.</summary>
    public float MaxDepenetrationVelocity { get; set; } = 10;

    public Vector3 Velocity { get; set; }

    public Vector3 AngularVelocity { get; set; }

    /// <summary>Where the solver has the body; its transform may be shown in between two steps. Setting it is a teleport.</summary>
    public Vector3 Position { get; set; }

    public Quaternion Rotation { get; set; }

    /// <summary>Moves a kinematic body there within the next step, taking along what rests on it.</summary>
    public void MoveTo(Vector3 position, Quaternion rotation) => throw new NotImplementedException();

    public void AddForce(Vector3 force, ForceMode mode = ForceMode.Force) => throw new NotImplementedException();

    /// <summary>A force along the body's own axes.</summary>
    public void AddRelativeForce(Vector3 force, ForceMode mode = ForceMode.Force) => throw new NotImplementedException();

    public void AddForceAt(Vector3 force, Vector3 worldPoint, ForceMode mode = ForceMode.Force) => throw new NotImplementedException();

    public void AddTorque(Vector3 torque, ForceMode mode = ForceMode.Force) => throw new NotImplementedException();

    public void AddRelativeTorque(Vector3 torque, ForceMode mode = ForceMode.Force) => throw new NotImplementedException();

    /// <summary>Velocity of a point that moves with the body.</summary>
    public Vector3 VelocityAt(Vector3 worldPoint) => throw new NotImplementedException();

    public bool IsSleeping => throw new NotImplementedException();

    public void WakeUp() => throw new NotImplementedException();

    public void Sleep() => throw new NotImplementedException();
}
