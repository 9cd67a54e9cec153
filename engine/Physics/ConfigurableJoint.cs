using System.Numerics;
using static Kr.Engine.JointSettings;

namespace Kr.Engine;

public enum JointMotion { Locked, Limited, Free }

/// <summary>
/// Force = Spring × distance to the target + Damper × missing speed, at most MaxForce. An infinite damper keeps the speed exactly.
/// </summary>
public record struct JointDrive(float Spring, float Damper, float MaxForce);

/// <summary>
/// Metres or degrees, the share of speed that comes back at the limit, and how far ahead of it the solver begins to watch.
/// </summary>
public record struct JointLimit(float Limit, float Bounciness = 0, float ContactDistance = 0);

/// <summary>A spring at the end of a range; with 0 for both values the end is hard.</summary>
public record struct LimitSpring(float Spring, float Damper);

/// <summary>
/// A joint whose three linear and three angular motions are each locked, limited or free, with a drive along x and one about x.
/// Target position and velocity, target rotation and angular limits are measured from this body to the connected one:
/// a part that has moved by +1 m along the axis is at position -1, one that has turned by +30° is at angle -30.
/// The target angular velocity alone is this body's own turning: +1 makes it turn by +1 radian per second.
/// </summary>
public sealed class ConfigurableJoint : Joint
{
    private const float ToRadians = MathF.PI / 180;

    private Vector3 secondaryAxis = Vector3.UnitY, targetPosition, targetVelocity, targetAngularVelocity;
    private Quaternion targetRotation = Quaternion.Identity;
    private JointLimit linearLimit, lowAngularXLimit, highAngularXLimit, angularYLimit, angularZLimit;
    private LimitSpring linearLimitSpring, angularXLimitSpring;
    private JointDrive xDrive, angularXDrive;

    /// <summary>Sets the joint's y axis, in the object's own space.</summary>
    public Vector3 SecondaryAxis
    {
        get => secondaryAxis;
        set
        {
            secondaryAxis = value;
            SetZero();
        }
    }

    private protected override Vector3 Side => secondaryAxis;

    public JointMotion XMotion { get => Settings.Motions[LinearX]; set => Set(ref Settings.Motions[LinearX], value); }

    public JointMotion YMotion { get => Settings.Motions[LinearY]; set => Set(ref Settings.Motions[LinearY], value); }

    public JointMotion ZMotion { get => Settings.Motions[LinearZ]; set => Set(ref Settings.Motions[LinearZ], value); }

    public JointMotion AngularXMotion { get => Settings.Motions[AngularX]; set => Set(ref Settings.Motions[AngularX], value); }

    public JointMotion AngularYMotion { get => Settings.Motions[AngularY]; set => Set(ref Settings.Motions[AngularY], value); }

    public JointMotion AngularZMotion { get => Settings.Motions[AngularZ]; set => Set(ref Settings.Motions[AngularZ], value); }

    /// <summary>Sets all linear motions, and how far the limited ones go together.</summary>
    public void LimitLinearMotion(JointMotion x, JointMotion y, JointMotion z, JointLimit limit)
    {
        XMotion = x;
        YMotion = y;
        ZMotion = z;
        LinearLimit = limit;
    }

    /// <summary>Sets all angular motions, each with the end or ends at which it stops when it is limited.</summary>
    public void LimitAngularMotion((JointMotion Motion, JointLimit Low, JointLimit High) x, (JointMotion Motion, JointLimit End) y,
        (JointMotion Motion, JointLimit End) z)
    {
        AngularXMotion = x.Motion;
        LowAngularXLimit = x.Low;
        HighAngularXLimit = x.High;
        AngularYMotion = y.Motion;
        AngularYLimit = y.End;
        AngularZMotion = z.Motion;
        AngularZLimit = z.End;
    }

    /// <summary>How far the anchors may be apart, over all limited linear motions together.</summary>
    public JointLimit LinearLimit { get => linearLimit; set => Set(ref linearLimit, value); }

    public LimitSpring LinearLimitSpring { get => linearLimitSpring; set => Set(ref linearLimitSpring, value); }

    /// <summary>Degrees; a range may be wider than 360.</summary>
    public JointLimit LowAngularXLimit { get => lowAngularXLimit; set => Set(ref lowAngularXLimit, value); }

    public JointLimit HighAngularXLimit { get => highAngularXLimit; set => Set(ref highAngularXLimit, value); }

    /// <summary>Per radian.</summary>
    public LimitSpring AngularXLimitSpring { get => angularXLimitSpring; set => Set(ref angularXLimitSpring, value); }

    /// <summary>Symmetric, below 90 degrees.</summary>
    public JointLimit AngularYLimit { get => angularYLimit; set => Set(ref angularYLimit, value); }

    public JointLimit AngularZLimit { get => angularZLimit; set => Set(ref angularZLimit, value); }

    public JointDrive XDrive { get => xDrive; set => Set(ref xDrive, value); }

    /// <summary>Per radian.</summary>
    public JointDrive AngularXDrive { get => angularXDrive; set => Set(ref angularXDrive, value); }

    /// <summary>Only x is driven.</summary>
    public Vector3 TargetPosition { get => targetPosition; set => Set(ref targetPosition, value); }

    /// <summary>Only x is driven.</summary>
    public Vector3 TargetVelocity { get => targetVelocity; set => Set(ref targetVelocity, value); }

    /// <summary>Only its turn about x is driven.</summary>
    public Quaternion TargetRotation { get => targetRotation; set => Set(ref targetRotation, value); }

    /// <summary>Radians per second; only x is driven.</summary>
    public Vector3 TargetAngularVelocity { get => targetAngularVelocity; set => Set(ref targetAngularVelocity, value); }

    /// <summary>Where the body is now, as the target position that would hold it there.</summary>
    public Vector3 CurrentPosition => -Motion.Position;

    /// <summary>The present angle about x in degrees, as the limits measure it; counts on past 180.</summary>
    public float CurrentAngleX => -Motion.AngleX;

    private void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        Changed();
    }

    private protected override void Fill(JointSettings s)
    {
        s.Linear = StopAt(0, linearLimit.Limit, linearLimit, linearLimitSpring);
        s.Angular[0] = StopAt(-highAngularXLimit.Limit * ToRadians, -lowAngularXLimit.Limit * ToRadians, highAngularXLimit,
            angularXLimitSpring);
        s.Angular[1] = StopAt(-angularYLimit.Limit * ToRadians, angularYLimit.Limit * ToRadians, angularYLimit, default);
        s.Angular[2] = StopAt(-angularZLimit.Limit * ToRadians, angularZLimit.Limit * ToRadians, angularZLimit, default);
        s.LinearDrive = xDrive;
        s.AngularDrive = angularXDrive;
        s.TargetPosition = -targetPosition.X;
        s.TargetSpeed = -targetVelocity.X;
        s.TargetAngle = -2 * MathF.Atan2(targetRotation.X, targetRotation.W);
        s.TargetAngularSpeed = targetAngularVelocity.X;
    }

    private static Stop StopAt(float low, float high, JointLimit limit, LimitSpring spring) =>
        new() { Low = low, High = high, Bounciness = limit.Bounciness, ContactDistance = limit.ContactDistance, Spring = spring };
}
