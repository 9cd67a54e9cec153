namespace Kr.Engine;

/// <summary>The range of a hinge in degrees.</summary>
public record struct HingeLimits(float Min, float Max, float Bounciness = 0);

/// <summary>Pulls the hinge to an angle in degrees; spring and damper are per radian.</summary>
public record struct HingeSpring(float Spring, float Damper, float TargetPosition);

/// <summary>Lets the body turn about one axis. Angles are the body's own turn from the joint's zero, in degrees.</summary>
public sealed class HingeJoint : Joint
{
    private const float ToRadians = MathF.PI / 180;

    private bool usesLimits, usesSpring;
    private HingeLimits limits;
    private HingeSpring spring;

    public bool UseLimits
    {
        get => usesLimits;
        set
        {
            usesLimits = value;
            Changed();
        }
    }

    public HingeLimits Limits
    {
        get => limits;
        set
        {
            limits = value;
            Changed();
        }
    }

    public bool UseSpring
    {
        get => usesSpring;
        set
        {
            usesSpring = value;
            Changed();
        }
    }

    public HingeSpring Spring
    {
        get => spring;
        set
        {
            spring = value;
            Changed();
        }
    }

    public float Angle => Motion.AngleX;

    private protected override void Fill(JointSettings s)
    {
        s.Motions[JointSettings.AngularX] = usesLimits ? JointMotion.Limited : JointMotion.Free;
        s.Angular[0] = new() { Low = limits.Min * ToRadians, High = limits.Max * ToRadians, Bounciness = limits.Bounciness };
        s.AngularDrive = usesSpring ? new JointDrive(spring.Spring, spring.Damper, float.MaxValue) : default;
        s.TargetAngle = spring.TargetPosition * ToRadians;
    }
}
