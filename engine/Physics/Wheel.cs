using System.Numerics;
using Jitter2.Dynamics;

namespace Kr.Engine;

/// <summary>
/// A sprung wheel of the body above it. Its object marks the top of the suspension's travel, with y up and z forward.
/// The game sets steering and torques before each physics step and reads the rest after it. The wheel stands on what collides
/// with its object's layer.
/// </summary>
public sealed class Wheel : Component
{
    private const float SideRay = 0.6f;               // of the radius, ahead of and behind the axle
    private const float HighestGround = 0.5f;         // of the radius above the travel's top; what is higher is a wall and not ground

    private WheelRows? rows;
    private float rollAngle;                          // degrees that the wheel has rolled, below 360

    public float Radius { get; set; } = 0.5f;

    /// <summary>Tonnes, with what turns along.</summary>
    public float Mass { get; set; } = 0.1f;

    /// <summary>How far the wheel can drop below its object, in metres.</summary>
    public float SuspensionDistance { get; set; } = 0.3f;

    /// <summary>kN per metre.</summary>
    public float SpringRate { get; set; } = 300;

    /// <summary>kN for each metre per second.</summary>
    public float DamperRate { get; set; } = 30;

    /// <summary>Tyre force along the wheel over the load on it, before it slips.</summary>
    public float ForwardGrip { get; set; } = 0.9f;

    public float SidewaysGrip { get; set; } = 0.9f;

    /// <summary>
    /// Sideways force over the load for each radian of slip angle: a rolling tyre gives way a little, a standing one does not.
    /// </summary>
    public float CorneringStiffness { get; set; } = 12;

    /// <summary>The part of the grip that is left while the tyre slips.</summary>
    public float SlidingGrip { get; set; } = 0.75f;

    /// <summary>Degrees to the right.</summary>
    public float SteerAngle { get; set; }

    /// <summary>kN m.</summary>
    public float DriveTorque { get; set; }

    /// <summary>The most torque that brings the wheel to <see cref="BrakeTarget"/>.</summary>
    public float BrakeTorque { get; set; }

    /// <summary>Radians per second: 0 for a brake, the sprocket's speed for a track or a hydraulic motor.</summary>
    public float BrakeTarget { get; set; }

    /// <summary>kN added to the spring, for anti-roll bars.</summary>
    public float AddedSpringForce { get; set; }

    /// <summary>Radians per second, positive when rolling forward.</summary>
    public float AngularVelocity { get; set; }

    public bool IsGrounded => Ground;

    /// <summary>A <see cref="WheelStop"/> holds it up.</summary>
    public bool IsAtStop => StopDepth > 0;

    /// <summary>What the wheel stands on.</summary>
    public Collider? Ground { get; private set; }

    public Vector3 ContactPoint { get; private set; }

    public Vector3 ContactNormal { get; private set; }

    /// <summary>Metres from the lowest place of the wheel; more than the suspension distance when it bottoms out.</summary>
    public float Compression { get; internal set; }

    /// <summary>kN with which the wheel stands on the ground.</summary>
    public float Load { get; internal set; }

    /// <summary>kN that the ground gives the tyre: x to the right, y forward.</summary>
    public Vector2 TyreForce { get; internal set; }

    /// <summary>Speed of the wheel over the ground: x to the right, y forward.</summary>
    public Vector2 GroundVelocity { get; internal set; }

    /// <summary>Speed with which the tread rubs over the ground: x to the right, y forward.</summary>
    public Vector2 Slip => IsGrounded ? GroundVelocity - new Vector2(0, AngularVelocity * Radius) : Vector2.Zero;

    /// <summary>Where to show the wheel: on its suspension, steered and turned.</summary>
    public void GetPose(out Vector3 position, out Quaternion rotation)
    {
        float drop = SuspensionDistance - Math.Clamp(Compression, 0, SuspensionDistance);
        position = Transform.Position - Transform.Up * drop;
        rotation = Transform.Rotation * Turn.Euler(rollAngle, SteerAngle, 0);
    }

    // Finds the ground under the wheel before each step and joins the wheel to the body that it stands on.

    /// <summary>Metres by which the wheel stands in a low edge, and the way out of it; 0 where there is none.</summary>
    internal float StopDepth { get; private set; }

    internal Vector3 StopNormal { get; private set; }

    /// <summary>The body that the wheel carries.</summary>
    internal Body? Chassis { get; private set; }

    /// <summary>Top of the travel and directions of the wheel in the chassis' space.</summary>
    internal Vector3 Mount { get; private set; }

    internal Quaternion Facing { get; private set; }

    internal float Inertia => 0.5f * Mass * Radius * Radius;

    protected internal override void OnEnable() => Physics.Wheels.Add(this);

    protected internal override void OnDisable()
    {
        Physics.Wheels.Remove(this);
        Release();
        Chassis = null;
        Ground = null;
        Compression = Load = AngularVelocity = 0;
        TyreForce = GroundVelocity = default;
    }

    private void Release()
    {
        if (rows is { IsValid: true }) Physics.World.Remove(rows);
        rows = null;
    }

    internal void BeforeStep()
    {
        Chassis = PhysicsNode.BodyAbove(Object);
        if (!Chassis)
        {
            Release();
            return;
        }
        if (DriveTorque != 0 || BrakeTarget != 0 && BrakeTorque > 0) Chassis.WakeUp();
        if (!Chassis.IsAwake) return;
        (Mount, Facing) = Physics.PoseWithin(Transform, Chassis.Transform, Vector3.Zero, Quaternion.Identity);
        FindGround();
        FindStop();
        rollAngle = (rollAngle + AngularVelocity * Clock.Step * (180 / MathF.PI)) % 360;

        RigidBody under = Ground && Ground.Owner && Ground.Owner.Rigid is { } ground ? ground : Physics.Standing;
        if (rows is { IsValid: true } && rows.Body1 == under && rows.Body2 == Chassis.Rigid!) return;
        Release();
        rows = Physics.World.CreateConstraint<WheelRows>(under, Chassis.Rigid!);
        rows.Wheel = this;
    }

    private void FindStop()
    {
        StopDepth = 0;
        if (Physics.WheelStops.Count == 0 || !Ground) return;
        Vector3 hub = ContactPoint + Vector3.UnitY * Radius;
        foreach (WheelStop stop in Physics.WheelStops)
        {
            if (stop.DepthOf(hub, Radius) is var depth && (depth <= StopDepth || !stop.IsBefore(Chassis!.Position))) continue;
            StopDepth = depth;
            StopNormal = stop.Transform.Forward;
        }
    }

    /// <summary>
    /// Three rays stand for the round wheel: it rests on the ground below its axle, or on something higher just ahead or behind,
    /// so that it rolls up a kerb instead of jumping onto it.
    /// </summary>
    private void FindGround()
    {
        Vector3 origin = Chassis!.Position;
        Quaternion rotation = Chassis.Rotation, own = rotation * Facing * Turn.Euler(0, SteerAngle, 0);
        Vector3 top = origin + Vector3.Transform(Mount, rotation), up = Vector3.Transform(Vector3.UnitY, own);
        Vector3 ahead = Vector3.Transform(Vector3.UnitZ, own);
        int mask = Physics.LayersMeeting(Object.Layer);
        float height = MathF.Sqrt(1 - SideRay * SideRay) * Radius, lowest = SuspensionDistance;
        Ground = null;
        for (int i = 0; i < 3; i++)
        {
            float offset = i == 0 ? 0 : i == 1 ? SideRay * Radius : -SideRay * Radius, rim = i == 0 ? Radius : height;
            if (!Physics.RaycastFrom(Chassis, top + ahead * offset, -up, lowest + rim, mask, out RayHit hit)) continue;
            float drop = hit.Distance - rim;          // of the axle below the top, if the wheel rests here
            if (i > 0 && drop > lowest - 0.02f * Radius || drop < -HighestGround * Radius) continue;
            lowest = drop;
            Ground = hit.Collider;
            ContactPoint = hit.Point;
            ContactNormal = i == 0 ? hit.Normal : Vector3.Normalize(up * rim - ahead * offset);
        }
    }
}
