using Kr.Localization;
using Kr.MachineSystem;

namespace Kr;

/// <summary>
/// Follows a machine from straight behind, so that it drives where the picture points. Only on a long way back it looks at its front.
/// Whoever turns it, to see his flank at a wall or what lies behind, keeps it so until he drives ahead.
/// </summary>
public class KrCameraTargetVehicle : KrCameraTargetOrbit
{
    /// <summary>Seconds after the player's last turn of the view until it swings back.</summary>
    private const float Patience = 1;

    /// <summary>Degrees per second: faster than any machine turns, slow enough to watch.</summary>
    private const float FastestSwing = 120;

    /// <summary>km/h between which the view sinks from over the machine's roof to the height for the road.</summary>
    private const float WorkingSpeed = 12, RoadSpeed = 35;

    /// <summary>Degrees by which a machine nods anyway.</summary>
    private const float LevelGround = 3;

    /// <summary>Metres from where the tool was last used at which the machine drives off, and at which it has left its work.</summary>
    private const float DrivenOff = 7, LeftWork = 40;

    /// <summary>Share of its distance by which the view stands farther away at work: from higher up, it would else see less far.</summary>
    private const float FartherAtWork = 0.15f;

    /// <summary>Share of its way by which a lever has to be moved to count.</summary>
    private const float LeastPush = 0.1f;

    /// <summary>Degrees by which the view stands aside before marked ground, after so many seconds there.</summary>
    private const float BesideWork = 35, Rests = 2;

    /// <summary>How much sooner than to the front the view returns behind the machine.</summary>
    private const float SoonerForward = 4;

    /// <summary>Km/h from which on the machine drives back or ahead, and how fast the view follows, per second.</summary>
    private const float ClearlyMoving = 1, LiftSpeed = 1.5f;

    /// <summary>Degrees from the way ahead at which a view rather shows what lies behind.</summary>
    private const float ToRear = 120;

    /// <summary>Km/h for which a machine that has backed up and stands counts: it tips or couples there.</summary>
    private const float BacksUp = 2;

    /// <summary>
    /// Degrees by which the camera looks down on the way ahead, from however high: the horizon stays a third of the picture below its top.
    /// </summary>
    public const float ToHorizon = 10;

    /// <summary>Degrees from the middle of the picture down to the machine's foot, at most: below lie the instruments.</summary>
    private const float ToFoot = 25;

    /// <summary>Metres in one go backwards after which the view looks at the front. Who shunts keeps looking ahead.</summary>
    public float longWayBack = 40;

    public float drivingLookSmoothing = 5, reverseLerp = 1;

    /// <summary>Degrees by which the view leads into a curve at full steering.</summary>
    public float advancedSteerAngle;

    /// <summary>km/h below which the view stays as the player has turned it.</summary>
    public float camAlignAtSpeed = 5;

    /// <summary>Degrees by which the view looks down less steeply on the road, where what matters is far away.</summary>
    public float lowerOnRoad;

    /// <summary>Share of its distance by which it comes nearer there.</summary>
    public float nearerOnRoad;

    /// <summary>
    /// Degrees by which it looks down more steeply at the tool and the ground before that, which the cab would hide, until the machine has
    /// driven elsewhere.
    /// </summary>
    public float higherAtWork;

    /// <summary>Degrees by which it looks down more steeply over a trailer, whose load would hide the machine and its way.</summary>
    public float higherOverTrailer;

    /// <summary>
    /// The view looks over the machine at the way ahead. So it can stand high enough to see the road over the roof, and the land belongs to
    /// the picture all the same.
    /// </summary>
    public bool looksAhead;

    /// <summary>
    /// Degrees by which the view stands aside once the player moves the tool, until the machine has driven off: from behind, forks and
    /// their pallet are hidden.
    /// </summary>
    public float asideAtWork;

    /// <summary>Metres by which the point looked at moves while driving, and how much of it by speed and by distance.</summary>
    public Vector3 pivotDrivingOffset;
    public Curve offsetSpeedImpact = new(), offsetZoomImpact = new();

    /// <summary>Finds marked ground near a place. While the machine waits there, the view stands aside: the cab would hide it.</summary>
    public Func<Vector3, Vector3?>? findWork;

    private KrMovementComponent[] tools = [];
    private float steerLookAngle, wayBack, wayFromWork = DrivenOff, shareAtWork, aside, shareAhead, lastHeading;
    private double lastDriven, lastAhead, lastPan = double.NegativeInfinity, lastTurn = double.NegativeInfinity;
    private bool looksBack, isBacking, isBeforeWork, isElsewhere;
    private KrVehicleBase? vehicleBase;
    private Vector3 startPos;

    public KrCameraTargetVehicle()
    {
        cameraName = KrText.CameraTargetVehicle;
        lookSmoothing = 5;
    }

    /// <summary>Down a slope with the machine, instead of out of the hill behind it; and as road and trailer need it.</summary>
    public override float Lean
    {
        get
        {
            float slope = targetRigidbody ? MathF.Asin(-targetRigidbody.Transform.Forward.Y) * (180 / MathF.PI) : 0;
            float higher = machine.HasConnectedPassiveCoupling ? higherOverTrailer : higherAtWork * shareAtWork - lowerOnRoad * OnRoad;
            return MathF.Max(slope - LevelGround, 0) + higher;
        }
    }

    public override float DrawBack => machine.HasConnectedPassiveCoupling ? 0 : FartherAtWork * shareAtWork - nearerOnRoad * OnRoad;

    private float OnRoad => KrMath.InverseLerp(WorkingSpeed, RoadSpeed, TargetSpeed);

    private float Steering => vehicleBase ? vehicleBase.data[KrInputChannel.Steer] * 0.0001f : 0;

    /// <summary>The view is on what lies behind: after a long way back, or as the player has looked round and backs up.</summary>
    private bool SeesRear => isBacking && MathF.Abs(Turn.Difference(ForwardYaw, Manager.TargetLookAngle)) > ToRear;

    /// <summary>The tool was used right here.</summary>
    private bool IsAtWork => wayFromWork < DrivenOff;

    /// <summary>The player has turned the view, and not driven ahead for long since.</summary>
    private bool IsAsTurned => lastTurn + Patience > lastAhead;

    /// <summary>A machine that turns on the spot is followed, too.</summary>
    private bool IsMoving => MathF.Abs(TargetSpeed) > camAlignAtSpeed || machine.IsTurning;

    public override float LooksDown(float tilt, float toFoot) =>
        KrGlide.Lerp(tilt, MathF.Min(tilt, MathF.Max(ToHorizon, toFoot - ToFoot)), shareAhead);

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
        if (tool is not null) tools = [.. machine.Object.GetAllInChildren<KrMovementComponent>()];
    }

    public override void UpdateCamera(float deltaTime)
    {
        CountWayBack(deltaTime);
        WatchTools(deltaTime);
        LookWhereItDrives(deltaTime);
        Manager.TargetLookAngle = VehicleMovementAlignment(deltaTime);
        ShiftTarget(deltaTime);
        base.UpdateCamera(deltaTime);
    }

    /// <summary>Whoever has backed up and left the view sees the way ahead when he comes back, unless he still backs up.</summary>
    public override void SetActive()
    {
        base.SetActive();
        lastHeading = ForwardYaw; // the view has turned with the machine meanwhile
        if (TargetSpeed < -ClearlyMoving) return;
        if (looksBack) Manager.TargetLookAngle = ForwardYaw;
        ForgetWayBack();
    }

    public override void LookAhead()
    {
        ForgetWayBack();
        lastTurn = double.NegativeInfinity;
    }

    private void ForgetWayBack()
    {
        wayBack = 0;
        looksBack = isBacking = false;
    }

    protected override void TurnBy(float pan)
    {
        base.TurnBy(pan);
        lastTurn = Clock.UnscaledNow;
    }

    protected override void FollowMachine()
    {
        LookAhead();
        wayFromWork = DrivenOff;
        isElsewhere = tool is null;
        shareAtWork = isElsewhere ? 0 : 1;
        aside = 0;
        lastPan = double.NegativeInfinity;
        shareAhead = looksAhead ? 1 : 0;
        base.FollowMachine();
    }

    /// <summary>The yaw to look along from now on.</summary>
    private float VehicleMovementAlignment(float deltaTime)
    {
        float yaw = Manager.TargetLookAngle, turned = Turn.Difference(lastHeading, ForwardYaw);
        lastHeading = ForwardYaw;
        if (KrInputManager.SinglePanActive || KrCameraManager.CameraControllActive)
        {
            lastPan = Clock.UnscaledNow;
            return yaw;
        }
        if (TargetSpeed > ClearlyMoving) lastAhead = Clock.UnscaledNow;
        if (IsAsTurned) return yaw + turned;
        if (!IsMoving && !IsAtWork && !isBeforeWork) return yaw;
        steerLookAngle = KrGlide.Lerp(steerLookAngle, Steering, 2 * deltaTime);
        float curve = steerLookAngle * advancedSteerAngle * Math.Clamp(TargetSpeed / WorkingSpeed, 0, 1);
        float heading = ForwardYaw + (looksBack ? 180 : aside) + curve;
        float share = Math.Clamp((float)(Clock.UnscaledNow - Patience - lastPan), 0, 1);
        float turn = Turn.Difference(yaw, heading) * Math.Clamp(share * reverseLerp * deltaTime * drivingLookSmoothing, 0, 1);
        return yaw + Math.Clamp(turn, -FastestSwing * deltaTime, FastestSwing * deltaTime);
    }

    private void CountWayBack(float deltaTime)
    {
        float back = -TargetSpeed / 3.6f * deltaTime;
        wayBack = IsAsTurned ? 0 : Math.Clamp(wayBack + (back > 0 ? back : back * SoonerForward), 0, longWayBack);
        if (wayBack == longWayBack) looksBack = true;
        else if (wayBack == 0) looksBack = false;
    }

    /// <summary>Over the machine at the way ahead; while it backs up, or stands with its chute over a form, at its rear end.</summary>
    private void LookWhereItDrives(float deltaTime)
    {
        if (MathF.Abs(TargetSpeed) > ClearlyMoving) isBacking = TargetSpeed < 0;
        else if (Array.Exists(machine.concretePouringComponents, IsAtForm)) isBacking = true;
        bool isAhead = looksAhead && (SeesRear || !isBacking);
        shareAhead = KrGlide.Lerp(shareAhead, isAhead ? 1 : 0, LiftSpeed * deltaTime);
    }

    /// <summary>A pump's hose that is folded for the road still finds the forms that it passes.</summary>
    private static bool IsAtForm(KrConcretePouringComponent chute) => chute.IsStateActive && chute.IsOverConcrete;

    private void WatchTools(float deltaTime)
    {
        LookForWork();
        wayFromWork += MathF.Abs(TargetSpeed) / 3.6f * deltaTime;
        if (TargetSpeed > WorkingSpeed) isElsewhere |= wayFromWork > LeftWork;
        else if (Array.Exists(tools, IsUsed))
        {
            wayFromWork = 0;
            isElsewhere = false;
        }
        shareAtWork = KrGlide.Lerp(shareAtWork, isElsewhere ? 0 : 1, LiftSpeed * deltaTime);
        aside = KrGlide.Lerp(aside, IsAtWork ? asideAtWork : isBeforeWork ? BesideWork : 0, LiftSpeed * deltaTime);
    }

    private void LookForWork()
    {
        if (findWork is null) return;
        if (MathF.Abs(TargetSpeed) > ClearlyMoving)
        {
            isBeforeWork = false;
            lastDriven = Clock.UnscaledNow;
        }
        if (isBeforeWork || Clock.UnscaledNow < lastDriven + Rests) return;
        lastDriven = Clock.UnscaledNow; // looks again after as long
        isBeforeWork = findWork(Transform.Position) is { } work && Heading.ToLocalPoint(work).Z > 0;
    }

    /// <summary>Also when the tool lies on the ground and can't go further down.</summary>
    private static bool IsUsed(KrMovementComponent tool) => MathF.Abs(tool.Push) > LeastPush && !tool.IsAutoMoving;

    private void ShiftTarget(float deltaTime)
    {
        Vector3 shift = pivotDrivingOffset * offsetZoomImpact.Evaluate(Manager.ZoomDistance);
        float speed = SeesRear ? MathF.Max(TargetSpeed, 0) : isBacking ? MathF.Min(TargetSpeed, -BacksUp) : TargetSpeed;
        Vector3 goal = startPos + shift * offsetSpeedImpact.Evaluate(speed);
        Transform.LocalPosition = KrGlide.Lerp(Transform.LocalPosition, goal, deltaTime);
    }
}
