using Kr.Localization;
using Kr.MachineSystem;

namespace Kr;

/// <summary>
/// Follows a machine from straight behind, so that it drives where the picture points, also while it works to and fro. What else it may
/// look at is decided by the first of these that has a reason: the player's own turn, a long way back, marked ground that the cab would
/// hide.
/// </summary>
public class KrCameraTargetVehicle : KrCameraTargetOrbit
{
    /// <summary>Degrees per second: faster than any machine turns, slow enough to watch.</summary>
    private const float FastestSwing = 120;

    /// <summary>km/h between which the view sinks from over the machine's roof to the height for the road.</summary>
    private const float WorkingSpeed = 12, RoadSpeed = 35;

    /// <summary>Degrees by which a machine nods anyway.</summary>
    private const float LevelGround = 3;

    /// <summary>How fast the view turns from the way ahead to the machine's rear end and back, per second.</summary>
    private const float LiftSpeed = 1.5f;

    /// <summary>Degrees from the way ahead at which a view rather shows what lies behind.</summary>
    private const float ToRear = 120;

    /// <summary>Km/h for which a machine that has backed up and stands counts: it tips or couples there.</summary>
    private const float BacksUp = 2;

    /// <summary>Degrees by which the camera looks down on the way ahead, from however high: so the horizon stays in the picture.</summary>
    public const float ToHorizon = 10;

    /// <summary>
    /// Degrees from the middle of the picture down to the machine's foot, at most: below lie the instruments. And how many fewer for each
    /// that it climbs: in a heap, its rear hangs lower.
    /// </summary>
    private const float ToFoot = 25, FewerUphill = 0.15f;

    /// <summary>Whoever backs up with a shovel or a blade keeps in sight where he goes next.</summary>
    private const float AheadWhileBacking = 0.7f;

    /// <summary>Metres in one go backwards after which the view looks at the front.</summary>
    public float longWayBack = 40;

    public float drivingLookSmoothing = 5, reverseLerp = 1;

    /// <summary>Degrees by which the view leads into a curve at full steering.</summary>
    public float advancedSteerAngle;

    /// <summary>km/h below which the view stays as it is.</summary>
    public float camAlignAtSpeed = 5;

    /// <summary>Degrees by which the view looks down less steeply on the road, where what matters is far away.</summary>
    public float lowerOnRoad;

    /// <summary>Share of its distance by which it comes nearer there.</summary>
    public float nearerOnRoad;

    /// <summary>Degrees by which it looks down more steeply over a trailer, whose load would hide the machine and its way.</summary>
    public float higherOverTrailer;

    /// <summary>The view looks over the machine at the way ahead, and so it can stand high enough to see the road over the roof.</summary>
    public bool looksAhead;

    /// <summary>Metres by which the point looked at moves while driving, and how much of it by speed and by distance.</summary>
    public Vector3 pivotDrivingOffset;
    public Curve offsetSpeedImpact = new(), offsetZoomImpact = new();

    private readonly PlayersTurn playersTurn = new();
    private readonly WayBack wayBack = new();
    private BesideWork besideWork = new();
    private float steerLookAngle, shareAhead, onRoad, lastHeading;
    private bool isBacking;
    private KrVehicleBase? vehicleBase;
    private Vector3 startPos;

    public KrCameraTargetVehicle()
    {
        cameraName = KrText.CameraTargetVehicle;
        lookSmoothing = 5;
    }

    /// <summary>Down a slope with the machine, instead of out of the hill behind it; and as road and trailer need it.</summary>
    public override float Lean =>
        MathF.Max(Slope - LevelGround, 0) + (machine.HasConnectedPassiveCoupling ? higherOverTrailer : -lowerOnRoad * onRoad);

    public override float DrawBack => machine.HasConnectedPassiveCoupling ? 0 : -nearerOnRoad * onRoad;

    private float Slope => targetRigidbody ? float.RadiansToDegrees(MathF.Asin(-targetRigidbody.Transform.Forward.Y)) : 0;

    private float RoadGoal => KrMath.InverseLerp(WorkingSpeed, RoadSpeed, TargetSpeed);

    /// <summary>Degrees from the way ahead to where the view looks.</summary>
    private float FromAhead => MathF.Abs(Turn.Difference(ForwardYaw, Manager.TargetLookAngle));

    /// <summary>The view is on the machine's rear end, and doesn't look back itself: after a long way, or turned by the player.</summary>
    private bool SeesRearEnd => isBacking && FromAhead <= ToRear;

    /// <summary>A machine that turns on the spot is followed, too.</summary>
    private bool IsMoving => MathF.Abs(TargetSpeed) > camAlignAtSpeed || machine.IsTurning;

    public override float LooksDown(float tilt, float toFoot) =>
        KrGlide.Lerp(tilt, MathF.Min(tilt, MathF.Max(ToHorizon, toFoot - ToFoot + MathF.Max(-Slope, 0) * FewerUphill)), shareAhead);

    public override int GetOrder() => 0;

    public override void AddSeen(List<Vector3> places)
    {
        foreach (KrConcretePouringComponent chute in machine.concretePouringComponents)
            if (IsAtForm(chute)) places.Add(chute.Transform.Position);
    }

    public override void InitComponent()
    {
        vehicleBase = machine.driveType == KrMachineDriveType.Articulated
            ? machine.GetInChildren<KrVehicleBase>() : GetInParents<KrVehicleBase>();
        startPos = Transform.LocalPosition;
    }

    public override void UpdateCamera(float deltaTime)
    {
        var now = new KrDriving(TargetSpeed, deltaTime, Turn.Difference(lastHeading, ForwardYaw));
        lastHeading = ForwardYaw;
        LookWhereItDrives(now);
        Manager.TargetLookAngle = VehicleMovementAlignment(now);
        onRoad = KrGlide.Lerp(onRoad, RoadGoal, LiftSpeed * deltaTime);
        ShiftTarget(deltaTime);
        base.UpdateCamera(deltaTime);
    }

    public override void SetActive()
    {
        base.SetActive();
        lastHeading = ForwardYaw; // the view has turned with the machine meanwhile
    }

    public override void LookAhead()
    {
        playersTurn.End();
        wayBack.Forget();
        isBacking = false;
    }

    protected override void TurnBy(float pan)
    {
        base.TurnBy(pan);
        playersTurn.Begin(isGlance: Manager.IsTurnedByStick && TargetSpeed > WorkingSpeed);
        wayBack.Forget();
    }

    protected override void FollowMachine()
    {
        LookAhead();
        besideWork = new();
        shareAhead = looksAhead ? 1 : 0;
        onRoad = RoadGoal;
        base.FollowMachine();
    }

    /// <summary>The yaw to look along from now on.</summary>
    private float VehicleMovementAlignment(in KrDriving now)
    {
        float yaw = Manager.TargetLookAngle;
        float? beside = besideWork.Propose(now, findWork, Heading);
        float share = playersTurn.Yields(now);
        if (share == 0) return yaw + now.Turned;
        if ((wayBack.Propose(now, longWayBack) ?? beside ?? (IsMoving ? 0 : null)) is not { } angle) return yaw;
        float steering = vehicleBase ? vehicleBase.data[KrInputChannel.Steer] * 0.0001f : 0;
        steerLookAngle = KrGlide.Lerp(steerLookAngle, steering, 2 * now.Seconds);
        float curve = steerLookAngle * advancedSteerAngle * Math.Clamp(TargetSpeed / WorkingSpeed, 0, 1);
        share = Math.Clamp(share * reverseLerp * drivingLookSmoothing * now.Seconds, 0, 1);
        float turn = share * Turn.Difference(yaw, ForwardYaw + angle + curve);
        return yaw + Math.Clamp(turn, -FastestSwing * now.Seconds, FastestSwing * now.Seconds);
    }

    /// <summary>
    /// Over the machine at the way ahead; while it backs up, or stands with its chute over a form, at its rear end. A truck that has backed
    /// up stands there to tip or to couple, and a machine with its tool at the front has its work before it.
    /// </summary>
    private void LookWhereItDrives(in KrDriving now)
    {
        if (!now.Stands) isBacking = now.IsBack;
        else if (tool is not null) isBacking = false;
        else if (Array.Exists(machine.concretePouringComponents, IsAtForm)) isBacking = true;
        float goal = !looksAhead ? 0 : !SeesRearEnd ? 1 : tool is null ? 0 : AheadWhileBacking;
        shareAhead = KrGlide.Lerp(shareAhead, goal, LiftSpeed * now.Seconds);
    }

    /// <summary>A pump's hose that is folded for the road still finds the forms that it passes.</summary>
    private static bool IsAtForm(KrConcretePouringComponent chute) => chute.IsStateActive && chute.IsOverConcrete;

    private void ShiftTarget(float deltaTime)
    {
        Vector3 shift = pivotDrivingOffset * offsetZoomImpact.Evaluate(Manager.ZoomDistance);
        float speed = SeesRearEnd ? MathF.Min(TargetSpeed, -BacksUp) : MathF.Max(TargetSpeed, 0);
        Vector3 goal = startPos + shift * offsetSpeedImpact.Evaluate(speed);
        float aside = MathF.Min(FromAhead / 90, 1); // from there, the tool is in the middle
        if (tool is not null) goal.Z += aside * Transform.Parent!.ToLocalPoint(tool.Position).Z;
        Transform.LocalPosition = KrGlide.Lerp(Transform.LocalPosition, goal, deltaTime);
    }
}
