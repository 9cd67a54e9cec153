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
    private bool isKinematic, usesGravity = true;
    private float drag, angularDrag = 0.05f;

    /// <summary>Share of the speed that is lost each second.</summary>
    public float Drag
    {
        get => drag;
        set
        {
            drag = value;
            SetDamping();
        }
    }

    public float AngularDrag
    {
        get => angularDrag;
        set
        {
            angularDrag = value;
            SetDamping();
        }
    }

    public bool UseGravity
    {
        get => usesGravity;
        set
        {
            if (usesGravity == value) return;
            usesGravity = value;
            if (rigid is null) return;
            rigid.AffectedByGravity = value;
            ClearForces();
            WakeUp();
        }
    }

    /// <summary>Moved by the game or its parent instead of by forces. Switching it on stops the body.</summary>
    public bool IsKinematic
    {
        get => isKinematic;
        set
        {
            if (isKinematic == value) return;
            isKinematic = value;
            if (rigid is not null) SetMotionType();
        }
    }

    /// <summary>Between two physics steps the object is shown in between their poses; for what the player looks at.</summary>
    public bool Interpolate { get; set; }

    /// <summary>How many solver iterations a step the body asks for. All bodies get 32, as many as the heaviest machine needs.</summary>
    public int SolverIterations { get; set; } = 6;

    public float MaxAngularVelocity { get; set; } = 50;

    /// <summary>The most speed with which the body is pushed out of something it stands in.</summary>
    public float MaxDepenetrationVelocity { get; set; } = 10;

    /// <summary>Velocity of the centre of mass in metres per second. Setting it has no effect on a kinematic body.</summary>
    public Vector3 Velocity
    {
        get => rigid is null ? velocity : IsAtRest ? Vector3.Zero : rigid.Velocity;
        set
        {
            if (rigid is null) velocity = value;
            else if (!isKinematic) rigid.Velocity = value;
        }
    }

    public Vector3 AngularVelocity
    {
        get => rigid is null ? angularVelocity : IsAtRest ? Vector3.Zero : rigid.AngularVelocity;
        set
        {
            if (rigid is null) angularVelocity = value;
            else if (!isKinematic) rigid.AngularVelocity = value;
        }
    }

    /// <summary>Where the solver has the body; its transform may be shown in between two steps. Setting it is a teleport.</summary>
    public Vector3 Position
    {
        get
        {
            if (rigid is null) return Transform.Position;
            Physics.TakeChanges();
            return Origin;
        }
        set => SetPose(value, Rotation);
    }

    public Quaternion Rotation
    {
        get
        {
            if (rigid is null) return Transform.Rotation;
            Physics.TakeChanges();
            return rigid.Orientation;
        }
        set => SetPose(Position, value);
    }

    /// <summary>Teleports the body with everything below its object.</summary>
    public void SetPose(Vector3 position, Quaternion rotation) => Transform.SetPose(position, rotation);

    /// <summary>Moves a kinematic body there within the next step, taking along what rests on it.</summary>
    public void MoveTo(Vector3 position, Quaternion rotation)
    {
        if (rigid is null || !isKinematic) SetPose(position, rotation);
        else destination = (position, rotation);
    }

    /// <summary>
    /// Within the next step, what hangs on a kinematic body is drawn along at this speed. The body itself stays where the game puts it: so
    /// one that the game moves from frame to frame isn't felt as standing still between two jumps.
    /// </summary>
    public void DrawAlong(Vector3 speed) => drawing = (speed, default);

    public void AddForce(Vector3 force, ForceMode mode = ForceMode.Force) => Push(force, Vector3.Zero, mode);

    /// <summary>A force along the body's own axes.</summary>
    public void AddRelativeForce(Vector3 force, ForceMode mode = ForceMode.Force) =>
        Push(Vector3.Transform(force, Rotation), Vector3.Zero, mode);

    public void AddForceAt(Vector3 force, Vector3 worldPoint, ForceMode mode = ForceMode.Force) =>
        Push(force, Vector3.Cross(worldPoint - WorldCenterOfMass, force), mode);

    public void AddTorque(Vector3 torque, ForceMode mode = ForceMode.Force) => Push(Vector3.Zero, torque, mode);

    /// <summary>Velocity of a point that moves with the body.</summary>
    public Vector3 VelocityAt(Vector3 worldPoint) => Velocity + Vector3.Cross(AngularVelocity, worldPoint - WorldCenterOfMass);

    /// <summary>The solver lets a body fall asleep with the last trace of its speed.</summary>
    private bool IsAtRest => !isKinematic && !IsAwake;

    public bool IsSleeping => rigid is not null && !IsAwake;

    public void WakeUp() => rigid?.SetActivationState(true);

    /// <summary>Lets the body rest, with all that touches it, until something moves it.</summary>
    public void Sleep()
    {
        if (rigid is not null) Physics.World.ForceSleepIsland(rigid.Island);
    }
}
