using Kr.Localization;
using Kr.MachineSystem;

namespace Kr;

/// <summary>Circles around the machine and turns with it.</summary>
public class KrCameraTargetOrbitStatic : KrCameraTargetOrbit
{
    /// <summary>Degrees from the machine's heading at the beginning.</summary>
    public int startLookAngle = 90;

    /// <summary>The highest of these stays in the picture: the view rises and draws back with it.</summary>
    public Transform[] highParts = [];

    /// <summary>
    /// What hangs on the crane. Where a house would hide it, the view turns aside: in a street it looks along the houses.
    /// </summary>
    public Transform? load;

    /// <summary>
    /// Finds what is to be worked on near a place. Until the player turns the view, it begins on that side: else the machine would hide it.
    /// </summary>
    public Func<Vector3, Vector3?>? findWork;

    /// <summary>
    /// Finds what a long boom serves, near a place: boards on top of a house. The view looks at them over the machine, and from where no
    /// house hides them.
    /// </summary>
    public Func<Vector3, Vector3?>? findServed;

    /// <summary>Seconds from one look for a free view to the next, and the degrees between two that are tried.</summary>
    private const float LookEvery = 0.4f, Step = 10;

    /// <summary>Degrees to either side of straight behind the boom, which would hide what hangs on it.</summary>
    private const float BehindBoom = 15;

    /// <summary>Degrees from the boom's direction from which on it stands well beside what hangs on it.</summary>
    private const float BesideBoom = 35;

    /// <summary>Degrees between where the view looks and a way that leads into the picture.</summary>
    private const float IntoPicture = 50;

    /// <summary>Degrees beside the usual view within which the crane is still seen from behind.</summary>
    private const float Behind = 90;

    /// <summary>Metres over the machine's ground: a load in a trench is seen from above its edge.</summary>
    private const float OverTrench = 2.5f;

    /// <summary>Share of the usual distance that is seen above the target, below the instructions.</summary>
    private const float RoomAbove = 0.27f;

    /// <summary>The share of what is missing above that the view rises; for the rest it draws back.</summary>
    private const float Lift = 0.75f;

    /// <summary>Metres that the boom takes above what it serves.</summary>
    private const float BoomRoom = 4;

    /// <summary>Metres of steel above the point that stands for a part.</summary>
    private const float PartSize = 1.2f;

    private Vector3 startPos;

    /// <summary>Metres by which the view has risen.</summary>
    private float rise;

    private float drawBack;

    /// <summary>Degrees by which the view stands aside because of houses.</summary>
    private float aside;

    private float sinceLook;

    // Both are measured from the machine's heading.
    private float lookAngleStaticOrbit, targetLookAngle;

    private bool isTurned;
    private Vector3? served;

    public KrCameraTargetOrbitStatic() => cameraName = KrText.CameraTargetOrbitStatic;

    public override bool AllowLookAt => false;

    public override int GetOrder() => 4;

    public override float DrawBack => drawBack;

    /// <summary>Degrees to which the view is turned, or turning.</summary>
    protected float Yaw => ForwardYaw + lookAngleStaticOrbit;

    public override void InitComponent() => startPos = Transform.LocalPosition;

    public override void SetActive()
    {
        if (SavedSwitchData) ReturnToSavedView();
        else Manager.EvalTilt(lerp: false);
        served = findServed?.Invoke(Forward.Position);
        if (!isTurned) targetLookAngle = served is { } place ? PastBoom(place) : IsWorkOnRight() ? -startLookAngle : startLookAngle;
        FollowMachine();
    }

    private Transform Forward => forwardTarget ?? Transform;

    private bool IsWorkOnRight() => findWork?.Invoke(Forward.Position) is { } work && Forward.ToLocalPoint(work).X > 0;

    /// <summary>Degrees to look along towards a place, beside the boom that will reach there.</summary>
    private float PastBoom(Vector3 place)
    {
        Vector3 way = Forward.ToLocalPoint(place);
        float heading = float.RadiansToDegrees(MathF.Atan2(way.X, way.Z));
        return heading - MathF.CopySign(startLookAngle, heading);
    }

    protected override void FollowMachine()
    {
        lookAngleStaticOrbit = targetLookAngle;
        FitPicture(float.PositiveInfinity);
        aside = 0;
        TurnAside();
        lookAngleStaticOrbit = targetLookAngle + aside;
        FitPicture(float.PositiveInfinity);
        Manager.SnapTo(ForwardYaw + lookAngleStaticOrbit);
    }

    public override void UpdateCamera(float deltaTime)
    {
        FitPicture(deltaTime);
        sinceLook += deltaTime;
        if (sinceLook > LookEvery) TurnAside();
        lookAngleStaticOrbit = KrGlide.LerpAngle(lookAngleStaticOrbit, targetLookAngle + aside, lookSmoothing * deltaTime);
        Manager.TargetLookAngle = lookAngleStaticOrbit + ForwardYaw;
        Manager.EvalTilt(lerp: true);
        Manager.SetLookAngle();
        Place(deltaTime);
    }

    /// <summary>
    /// Turns the usual view until a way leads into the picture, and no further: it shall swing as little as it can. It keeps beside the
    /// boom, and where the player has turned it, it stays.
    /// </summary>
    /// <param name="share">Of what is missing.</param>
    protected void LookAlong(Vector3 way, float share)
    {
        if (isTurned) return;
        float wanted = Turn.Difference(ForwardYaw, float.RadiansToDegrees(MathF.Atan2(way.X, way.Z)));
        float missing = Turn.Difference(targetLookAngle, wanted);
        if (MathF.Abs(missing) >= IntoPicture) wanted -= MathF.CopySign(IntoPicture, missing);
        else wanted = targetLookAngle;
        wanted = Turn.Difference(0, wanted);
        if (MathF.Abs(wanted) < BesideBoom) wanted = MathF.CopySign(BesideBoom, wanted);
        targetLookAngle = KrGlide.LerpAngle(targetLookAngle, wanted, share);
    }

    /// <summary>
    /// Back to the usual view as soon as it is free; else by as little as possible from where the camera stands. It only looks into the
    /// driver's face, where left and right are swapped, as long as there is no free view from behind.
    /// </summary>
    private void TurnAside()
    {
        sinceLook = 0;
        if (load is null && served is null) return;
        if (IsFree(0)) aside = 0;
        else if (!IsFree(aside)) aside = FindFree(aside, 180) ?? aside;
        else if (MathF.Abs(aside) > Behind) aside = FindFree(0, Behind) ?? aside;
    }

    /// <param name="most">Degrees to either side.</param>
    private float? FindFree(float from, float most)
    {
        for (float way = Step; way <= most; way += Step)
        {
            if (ShowsLoad(from - way)) return Turn.Difference(0, from - way);
            if (ShowsLoad(from + way)) return Turn.Difference(0, from + way);
        }
        return null;
    }

    private bool ShowsLoad(float turned) => MathF.Abs(Turn.Difference(0, targetLookAngle + turned)) > BehindBoom && IsFree(turned);

    /// <summary>Whether no house hides the load, nor what else has to be seen, when the view is turned by so many degrees.</summary>
    private bool IsFree(float turned)
    {
        float yaw = ForwardYaw + targetLookAngle + turned;
        return WouldSee(load?.Position ?? served!.Value, yaw) && (AlsoSeen is not { } also || WouldSee(also, yaw));
    }

    private bool WouldSee(Vector3 place, float yaw) =>
        Manager.WouldSee(place with { Y = MathF.Max(place.Y, machine.GetPosition().Y + OverTrench) }, yaw, turned: yaw - Yaw);

    /// <summary>Brings all that the view has to show into the picture.</summary>
    /// <param name="seconds">Since the last time; infinitely many for at once.</param>
    protected virtual void FitPicture(float seconds)
    {
        if (highParts.Length == 0 && served is null) return;
        Transform.LocalPosition = startPos;
        FitParts();
        Transform.LocalPosition = startPos + Vector3.UnitY * rise;
    }

    private void FitParts()
    {
        float from = Transform.Position.Y + UsualZoom * RoomAbove - PartSize, missing = 0;
        foreach (Transform part in highParts) missing = MathF.Max(missing, part.Position.Y - from);
        if (served is { } place) missing = MathF.Max(missing, place.Y + BoomRoom - from);
        rise = missing * Lift;
        drawBack = missing * (1 - Lift) / (RoomAbove * UsualZoom);
    }

    /// <summary>From where the view stands now, even if it had turned aside by itself.</summary>
    protected override void TurnBy(float pan)
    {
        isTurned = true;
        targetLookAngle += aside + pan * panSpeed;
        aside = 0;
    }
}
