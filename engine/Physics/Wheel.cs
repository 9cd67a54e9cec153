using System.Numerics;

namespace Kr.Engine;

/// <summary>
/// A sprung wheel of the body above it. Its object marks the top of the suspension's travel, with y up and z forward.
/// The game sets steering and torques before each physics step and reads the rest after it. The wheel stands on what collides
/// with its object's layer.
/// </summary>
public sealed partial class Wheel : Component
{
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
    /// Sideways force over the load for each radian between heading and way: a rolling tyre gives way a little, a standing one does not.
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
        rotation = Transform.Rotation * Turn.Euler(turned, SteerAngle, 0);
    }
}
