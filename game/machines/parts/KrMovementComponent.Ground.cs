namespace Kr.MachineSystem;

// An arm whose tool has reached as deep into the ground as it can cut.
public partial class KrMovementComponent
{
    /// <summary>Metres: a point nearer to the joint than this is not raised or lowered by it.</summary>
    private const float ShortestLever = 0.5f;

    /// <summary>Radians per second.</summary>
    private const float StandsStill = 0.02f;

    /// <summary>The player pushes the part's lever, but what the part touches keeps it where it is.</summary>
    public bool IsHeldBack => IsStateActive && isColliding && !inputPressed && HasJoint && MathF.Abs(ReadInput()) > SlideDeadZone;

    /// <summary>The part pushes as the player wants it, but what it touches is stronger.</summary>
    public bool IsStalled => isColliding && PushesInVain;

    /// <summary>The same while only what the part carries touches something.</summary>
    public bool PushesInVain => Turns && DidMove && !IsAutoMoving && componentRigidbody
        && componentRigidbody.AngularVelocity.LengthSquared() < StandsStill * StandsStill;

    /// <summary>The player pushes the part's lever towards state 1.</summary>
    public bool IsAskedToExtend => HasJoint && ReadInput() > SlideDeadZone;

    /// <summary>The player pushes the part's lever towards state 0.</summary>
    public bool IsAskedToRetract => HasJoint && ReadInput() < -SlideDeadZone;

    /// <summary>The part turns about an upright axis.</summary>
    public bool Swings => Turns && MathF.Abs(jointRightAxis.Y) > SteepestGround;

    /// <summary>Bars the direction in which the part would lower a point.</summary>
    public void BarLowering(Vector3 point)
    {
        float lever = LeverOf(point);
        if (MathF.Abs(lever) <= ShortestLever) return;
        if (lever > 0) blockNegativeInput = true;
        else blockPositiveInput = true;
        isColliding = true;
        if (TargetSpeed * lever < 0) Stop();
    }

    /// <summary>Raises a point by turning the part, unless the player moves it.</summary>
    public void Raise(Vector3 point, float metres)
    {
        float lever = LeverOf(point);
        if (MathF.Abs(lever) > ShortestLever) Trim(float.RadiansToDegrees(metres / lever) / fullAngle);
    }

    /// <summary>Metres by which a point rises for each radian that the part turns towards state 1.</summary>
    private float LeverOf(Vector3 point) =>
        Turns && HasJoint ? Vector3.Cross(jointRightAxis, point - Transform.Position).Y : 0;
}
