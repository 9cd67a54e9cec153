using System.Numerics;

namespace Kr.Engine;

public enum JointMotion { Locked, Limited, Free }

/// <summary>Force = Spring × way to the target + Damper × missing speed, at most MaxForce. An infinite damper keeps the speed exactly.</summary>
public record struct JointDrive(float Spring, float Damper, float MaxForce);

/// <summary>Metres or degrees, the share of speed that comes back at the limit, and how far ahead of it the limit is felt.</summary>
public record struct JointLimit(float Limit, float Bounciness = 0, float ContactDistance = 0);

/// <summary>Makes a limit soft; 0 for both is a hard one.</summary>
public record struct LimitSpring(float Spring, float Damper);

/// <summary>
/// A joint whose three linear and three angular motions are each locked, limited or free, with a drive along x and one about x.
/// Target positions, linear velocities, target rotations and angular limits are measured from this body to the connected one:
/// a part that has moved by +1 m along the axis is at position -1, one that has turned by +30° is at angle -30.
/// The target angular velocity alone is this body's own turning: +1 makes it turn by +1 radian per second.
/// </summary>
public sealed class ConfigurableJoint : Joint
{
    /// <summary>Sets the joint's y axis, in the object's own space.</summary>
    public Vector3 SecondaryAxis { get; set; } = Vector3.UnitY;

    public JointMotion XMotion { get; set; }

    public JointMotion YMotion { get; set; }

    public JointMotion ZMotion { get; set; }

    public JointMotion AngularXMotion { get; set; }

    public JointMotion AngularYMotion { get; set; }

    public JointMotion AngularZMotion { get; set; }

    /// <summary>How far the anchors may be apart, over all limited linear motions together.</summary>
    public JointLimit LinearLimit { get; set; }

    public LimitSpring LinearLimitSpring { get; set; }

    /// <summary>Degrees; a range may be wider than 360.</summary>
    public JointLimit LowAngularXLimit { get; set; }

    public JointLimit HighAngularXLimit { get; set; }

    public LimitSpring AngularXLimitSpring { get; set; }

    /// <summary>Symmetric, below 90 degrees.</summary>
    public JointLimit AngularYLimit { get; set; }

    public JointLimit AngularZLimit { get; set; }

    public JointDrive XDrive { get; set; }

    public JointDrive AngularXDrive { get; set; }

    /// <summary>Only x is driven.</summary>
    public Vector3 TargetPosition { get; set; }

    public Vector3 TargetVelocity { get; set; }

    /// <summary>Only its turn about x is driven.</summary>
    public Quaternion TargetRotation { get; set; } = Quaternion.Identity;

    /// <summary>Radians per second; only x is driven.</summary>
    public Vector3 TargetAngularVelocity { get; set; }

    /// <summary>Where the body stands now, as the target position that would hold it there.</summary>
    public Vector3 Position => throw new NotImplementedException();

    /// <summary>The present angle about x in degrees, as the limits measure it; counts on past 180.</summary>
    public float AngleX => throw new NotImplementedException();
}
