namespace Kr.Engine;

public record struct HingeLimits(float Min, float Max, float Bounciness = 0);

/// <summary>Pulls the hinge to an angle in degrees.</summary>
public record struct HingeSpring(float Spring, float Damper, float TargetPosition);

/// <summary>Lets the body turn about one axis. Angles are the body's own turn from the joint's zero, in degrees.</summary>
public sealed class HingeJoint : Joint
{
    public bool UseLimits { get; set; }

    public HingeLimits Limits { get; set; }

    public bool UseSpring { get; set; }

    public HingeSpring Spring { get; set; }

    public float Angle => throw new NotImplementedException();
}
