namespace Kr;

/// <summary>Circles around a part of the machine as the player turns it.</summary>
public class KrCameraTargetOrbit : KrCameraTarget
{
    /// <summary>How fast the picture follows what belongs to it, per second.</summary>
    private const float FitSpeed = 1.5f;

    /// <summary>A mouse has more room than a finger: a small movement turns the view a little.</summary>
    private const float MouseShare = 0.3f;

    /// <summary>The view begins behind this part.</summary>
    public Transform? forwardTarget;

    /// <summary>Finds what is to be worked on near a place. The view stands so that the machine doesn't hide it.</summary>
    public Func<Vector3, Vector3?>? findWork;

    public float panSpeed = 1, lookSmoothing = 0.3f;

    /// <summary>From the place that the view follows to what it looks at, as the camera is turned.</summary>
    private Vector3 middle;

    public override bool AllowLookAt => true;

    /// <summary>What a drag up or down counts in relation to one sideways.</summary>
    protected virtual float VerticalPanFactor => 0.5f;

    protected Transform Heading => forwardTarget ?? Transform;

    protected float ForwardYaw => Turn.ToEuler(Heading.Rotation).Y;

    /// <summary>Where the view looks by itself: at first, or as it turns with its machine.</summary>
    protected virtual float OwnYaw => ForwardYaw;

    /// <summary>The place that the view follows to keep a picture together. Without one it stays on its mark.</summary>
    protected virtual Vector3? Followed => null;

    public override int GetOrder() => 2;

    public override void SetActive()
    {
        if (SavedSwitchData)
        {
            ReturnToSavedView();
            return;
        }
        Manager.EvalTilt(lerp: false);
        FollowMachine();
    }

    protected override void FollowMachine()
    {
        Manager.SetLookAngle(OwnYaw);
        FitPicture(1);
        Manager.SnapTo(Manager.TargetLookAngle);
    }

    public override void UpdateCamera(float deltaTime)
    {
        Manager.EvalTilt(lerp: true);
        TurnView(deltaTime);
        FitPicture(FitSpeed * deltaTime);
        Manager.LerpTiltAngle(3 * deltaTime);
        Manager.ApplyTiltAndLook(5);
        Manager.ApplyPosition(deltaTime);
    }

    protected virtual void TurnView(float deltaTime) => Manager.LerpLookAngle(Manager.TargetLookAngle, lookSmoothing * deltaTime);

    /// <summary>Includes all that belongs to the picture.</summary>
    private protected virtual void Compose(ref KrCameraFit fit) { }

    /// <summary>Looks from where all that belongs to the picture is seen.</summary>
    /// <param name="share">Of what is missing.</param>
    protected virtual void FitPicture(float share)
    {
        if (Followed is not { } around) return;
        Quaternion look = Look(Manager.TargetLookAngle, Lean);
        (Vector3 seen, float distance) = Fit(around, look);
        middle = KrGlide.Lerp(middle, seen, share);
        DrawBack = KrGlide.Lerp(DrawBack, distance / UsualZoom - 1, share);
        Transform.Position = around + Vector3.Transform(middle * (Manager.ZoomDistance / UsualZoom), look);
    }

    private protected (Vector3 Middle, float Distance) Fit(Vector3 around, Quaternion look)
    {
        var fit = new KrCameraFit(look, around, UsualZoom);
        Compose(ref fit);
        return fit.Find();
    }

    /// <summary>How the camera is turned if it looks along a yaw.</summary>
    private protected static Quaternion Look(float yaw, float lean) =>
        Turn.Euler(MathF.Min(Manager.TargetTiltAngle + lean, Manager.maxTiltAngle), yaw, 0);

    public override void OnSinglePan(Vector2 delta)
    {
        if (Manager.IsDraggedByMouse) delta *= MouseShare;
        if (MathF.Abs(delta.X) > MathF.Abs(delta.Y)) TurnBy(delta.X);
        else Manager.UpdateTiltRoation(-delta.Y, VerticalPanFactor * panSpeed);
    }

    protected static float YawAlong(Vector3 way) => float.RadiansToDegrees(MathF.Atan2(way.X, way.Z));

    protected virtual void TurnBy(float pan) => Manager.UpdateRotation(pan, panSpeed);

    public override void OnPinch(float localDeltaScale) => Manager.UpdateZoom(localDeltaScale);
}
