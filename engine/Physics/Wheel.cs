using System.Numerics;

namespace Kr.Engine;

/// <summary>
/// A sprung wheel of the body above it. Its object marks the top of the suspension's travel, with y up and z forward.
/// The game sets steering and torques before each physics step and reads the rest after it.
/// </summary>
public sealed class Wheel : Component
{
    public float Radius { get; set; } = 0.5f;

    /// <summary>Tonnes.</summary>
    public float Mass { get; set; } = 0.08f;

    /// <summary>How far the wheel can drop below its object, in metres.</summary>
    public float SuspensionDistance { get; set; } = 0.3f;

    /// <summary>kN per metre.</summary>
    public float SpringRate { get; set; } = 300;

    /// <summary>kN per metre and second.</summary>
    public float DamperRate { get; set; } = 30;

    /// <summary>Tyre force along the wheel over the load on it, before it slips.</summary>
    public float ForwardGrip { get; set; } = 0.9f;

    public float SidewaysGrip { get; set; } = 0.9f;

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

    public bool IsGrounded => throw new NotImplementedException();

    /// <summary>What the wheel stands on.</summary>
    public Collider? Ground => throw new NotImplementedException();

    public Vector3 ContactPoint => throw new NotImplementedException();

    public Vector3 ContactNormal => throw new NotImplementedException();

    /// <summary>Metres from the lowest place of the wheel; more than the suspension distance when it bottoms out.</summary>
    public float Compression => throw new NotImplementedException();

    /// <summary>kN with which the wheel stands on the ground.</summary>
    public float Load => throw new NotImplementedException();

    /// <summary>kN that the ground gives the tyre: x to the right, y forward.</summary>
    public Vector2 TyreForce => throw new NotImplementedException();

    /// <summary>Speed of the wheel's centre over the ground, along the contact: x to the right, y forward.</summary>
    public Vector2 GroundVelocity => throw new NotImplementedException();

    /// <summary>Speed with which the tyre's tread rubs over the ground, in metres per second: x to the right, y forward.</summary>
    public Vector2 Slip => throw new NotImplementedException();

    /// <summary>Where to show the wheel: on its suspension, steered and turned.</summary>
    public void GetPose(out Vector3 position, out Quaternion rotation) => throw new NotImplementedException();
}
