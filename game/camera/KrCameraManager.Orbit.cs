using Kr.MachineSystem;

namespace Kr;

// Places the camera around the current target. Each angle and the distance has a goal, which the player and the views change, and a
// present value, which follows it. Houses between the camera and a machine that drives are not drawn. Two rules keep the target in sight
// where the ground hides it, or a house a machine at work: the camera rises over what stands between, and comes in front of what is left.
public partial class KrCameraManager
{
    private const float LargestDrag = 150, RotationStep = 5, HeightOverTarget = 0.3f;

    /// <summary>How fast the camera rises over an obstacle, and comes down again, per second.</summary>
    private const float RiseSpeed = 4, SinkSpeed = 1.5f;

    /// <summary>Share of its distance that the camera needs behind what it looks at, from its steepest angle.</summary>
    private const float RoomBehind = 0.3f;

    /// <summary>Metres above the ground below which a machine may be hidden: by a kerb, a low wall or the earth it stands in.</summary>
    private const float KneeHigh = 0.8f;

    /// <summary>Of a machine at work, only so many metres below the point looked at have to be seen.</summary>
    private const float SeenAtWork = 3;

    /// <summary>Cosine of the 5 degrees by which a target may stand beside the middle of the picture.</summary>
    private const float StillInMiddle = 0.9962f;

    /// <summary>Degrees by which a view has to sink to be seen sinking.</summary>
    private const float LeastSinking = 2;

    /// <summary>Steepest look down, in degrees.</summary>
    public float maxTiltAngle = 60;

    public bool collisionCheckActive = true;

    /// <summary>Whether the camera keeps its whole picture clear; if not, it jumps in front of the first thing in between.</summary>
    public bool useLineCast = true;

    public bool SphereIntersectionEnabled = true;

    /// <summary>Seconds in which the camera returns once its way is free.</summary>
    public float zoomBackDuration = 2;

    /// <summary>Metres kept in front of the target, and towards it from an obstacle.</summary>
    public float minCamDistance = 0.5f, collisionOffset = 0.5f;

    /// <summary>Half the room that the camera needs, in metres.</summary>
    public float cameraBounds = 0.1f;

    /// <summary>The angles go on but the pivot keeps its rotation.</summary>
    public bool camBlocked;

    private float tiltAngle, targetTiltAngle, lookAngle, zoomDistance, zoomDistanceTarget;
    private Quaternion preCalcRotation = Quaternion.Identity;
    private Vector3 preCalcPosition, currentTargetPosition;
    private float collisionLerpOffset, collisionLerpTime = 1;

    /// <summary>Degrees by which the camera looks down more steeply than the player wants, to look over what stands between.</summary>
    private float rise;

    /// <summary>Share of its distance from which the camera sees the whole machine.</summary>
    private float nearness = 1;

    /// <summary>Share of the way from the machine's middle to what the view looks at behind it, as far as that leaves room.</summary>
    private float lookBack = 1;

    /// <summary>What has to be seen of the end of the machine or its trailer that is turned to the camera.</summary>
    private Vector3 foot;

    /// <summary>Length in metres of what the machine tows, which belongs to the picture, too.</summary>
    private float towedLength;

    private KrCameraRise CameraRise => field ??= new(cameraCollision!);

    /// <summary>Goal of the yaw, in degrees.</summary>
    public float TargetLookAngle { get; set; }

    /// <summary>Goal of the angle from which the camera looks down.</summary>
    public float TargetTiltAngle { get => targetTiltAngle; set => targetTiltAngle = value; }

    /// <summary>Metres to the target. Setting it leaves the camera no time to follow.</summary>
    public float ZoomDistance { get => zoomDistance; set => zoomDistance = zoomDistanceTarget = value; }

    /// <summary>Metres at which the camera will come to rest.</summary>
    public float ZoomGoal => zoomDistanceTarget;

    private float LowestTilt => CurrentTarget!.tiltImpact.Evaluate(zoomDistance);

    /// <summary>Where the view looks down from until the player changes it.</summary>
    private float UsualTilt => MathF.Max(CurrentTarget!.tiltAtStart, LowestTilt);

    /// <summary>Brings the tilt above what the distance allows, or at once to where the view begins.</summary>
    public void EvalTilt(bool lerp)
    {
        if (lerp) targetTiltAngle = HoldTilt(targetTiltAngle);
        else tiltAngle = targetTiltAngle = UsualTilt;
    }

    private float SteepestTilt => MathF.Min(maxTiltAngle, CurrentTarget!.SteepestTilt(zoomDistance));

    private float HoldTilt(float angle) => MathF.Min(MathF.Max(angle, LowestTilt), SteepestTilt);

    /// <summary>A positive value brings the camera nearer.</summary>
    public void UpdateZoom(float value) =>
        zoomDistanceTarget = Math.Clamp(zoomDistanceTarget - CurrentTarget!.zoomSpeed * value, CurrentTarget.zoomMin,
            CurrentTarget.zoomMax);

    public void UpdateRotation(float value, float speed) =>
        TargetLookAngle = Turn.ToEuler(preCalcRotation).Y + Math.Clamp(value * speed, -LargestDrag, LargestDrag);

    public void UpdateTiltRoation(float value, float speed)
    {
        if (value < 0 && !CanSink()) value = 0;
        targetTiltAngle = HoldTilt(targetTiltAngle + Math.Clamp(value * speed, -LargestDrag, LargestDrag));
    }

    /// <summary>
    /// Whether a lower view is free. Else whoever turned it down would see nothing of that at first, and later only roofs, without knowing
    /// why.
    /// </summary>
    private bool CanSink()
    {
        if (!collisionCheckActive || CurrentTarget!.isStatic || !cameraCollision) return true;
        float yaw = Turn.ToEuler(preCalcRotation).Y, lowest = HoldTilt(LowestTilt + CurrentTarget.Lean);
        return CameraRise.Find(ShownPoint, yaw, lowest, Distance(zoomDistanceTarget)) < tiltAngle + rise - LeastSinking;
    }

    public void LerpTiltAngle(float delta) => tiltAngle = KrGlide.Lerp(tiltAngle, targetTiltAngle, delta);

    public void LerpLookAngle(float angle, float delta) =>
        lookAngle = Turn.ToEuler(KrGlide.Lerp(preCalcRotation, Turn.Euler(0, angle, 0), 2 * delta)).Y;

    public void SetLookAngle() => lookAngle = TargetLookAngle;

    public void SetLookAngle(float value) => lookAngle = TargetLookAngle = value;

    public void SetCameraTo(float tilt, float look, float zoom)
    {
        targetTiltAngle = tilt;
        TargetLookAngle = look;
        zoomDistanceTarget = zoom;
    }

    /// <summary>Metres from the target, for those that the player has chosen. A trailer belongs to the picture, too.</summary>
    private float Distance(float zoom) => zoom * (1 + towedLength * 0.6f / CurrentTarget!.UsualZoom + CurrentTarget.DrawBack);

    /// <summary>Looks over what stands between, and as the view needs it.</summary>
    private void RiseOverObstacles(float deltaTime)
    {
        if (CurrentTarget!.isStatic) return;
        cameraCollision!.SeesThrough = CurrentTarget.machineState == KrMachineState.Drive;
        if (cameraCollision.SeesThrough && KrPoolManager.Instance)
            cameraCollision.FindHouses(CurrentTarget.Middle, cameraPivot!, KrPoolManager.Instance.SceneryPool.Hiding);
        KeepRoomBehind(deltaTime);
        float wanted = HoldTilt(tiltAngle + CurrentTarget.Lean), goal = wanted, share = 1, yaw = Turn.ToEuler(preCalcRotation).Y;
        Vector3 target = ShownPoint;
        foot = CurrentTarget.AlsoSeen ?? FindFoot(yaw, target.Y);
        if (collisionCheckActive)
        {
            CameraRise.Lowest = LowestTilt;
            CameraRise.Steepest = SteepestTilt;
            CameraRise.Machine = CurrentTarget.machine;
            CameraRise.ToFoot = foot - target;
            goal = CameraRise.Find(target, yaw, wanted, Distance(zoomDistanceTarget));
            share = CameraRise.Share;
        }
        goal -= tiltAngle;
        rise = KrGlide.Lerp(rise, goal, (goal > rise ? RiseSpeed : SinkSpeed) * deltaTime);
        nearness = KrGlide.Lerp(nearness, share, (share < nearness ? RiseSpeed : SinkSpeed) * deltaTime);
    }

    /// <summary>Below the end of the machine or its trailer that is turned to the camera: a roof or a pit's edge hides it first.</summary>
    private Vector3 FindFoot(float yaw, float target)
    {
        KrMachine machine = CurrentTarget!.machine;
        Vector3 ahead = Vector3.Transform(Vector3.UnitZ, Turn.Euler(0, yaw, 0));
        bool isBehind = Vector3.Dot(Forward(machine), ahead) > 0;
        if (isBehind && machine.HasConnectedPassiveCoupling) machine = machine.ConnectedPassiveMachine!;
        Vector3[] corners = machine.MachineBounds;
        float end = isBehind ? corners[2].Z : corners[0].Z;
        Vector3 below = machine.GetPosition() + Forward(machine) * (end * MathF.Abs(Vector3.Dot(Forward(machine), ahead)));
        float lowest = CurrentTarget.machineState == KrMachineState.Drive ? below.Y : target - SeenAtWork;
        return below with { Y = MathF.Min(MathF.Max(below.Y + KneeHigh, lowest), target) };
    }

    private static Vector3 Forward(KrMachine machine) => Vector3.Transform(Vector3.UnitZ, machine.GetRotation());

    private void LookForTrailer(float deltaTime)
    {
        KrMachine? machine = CurrentTarget!.machineState == KrMachineState.Drive ? CurrentTarget.machine : null;
        float length = machine && machine.HasConnectedPassiveCoupling ? machine.ConnectedPassiveMachine!.Length : 0;
        towedLength = KrGlide.Lerp(towedLength, length, 2 * deltaTime);
    }

    /// <summary>Above the earth that may lie around it.</summary>
    private Vector3 ShownPoint => OverEarth(CurrentTarget!.Middle + WayBack * lookBack);

    /// <summary>
    /// What a crane's view looks at is as much nearer to the hook as the camera is: so hook and goal stay where they are in the picture.
    /// </summary>
    private Vector3 LooksAt =>
        CurrentTarget!.machineState == KrMachineState.Drive ? ShownPoint
            : OverEarth(CurrentTarget.Middle + WayBack * (lookBack * nearness));

    private Vector3 OverEarth(Vector3 point) => point + Vector3.UnitY * cameraCollision!.EarthAbove(point);

    /// <summary>From the middle of the machine to its rear end while it backs up, and to the middle of it and what it tows.</summary>
    private Vector3 WayBack
    {
        get
        {
            Vector3 way = CurrentTarget!.Transform.Position - CurrentTarget.Middle;
            if (towedLength > 0.01f && CurrentTarget.machine.MainTransform is { } body) way -= body.Forward * (towedLength * 0.4f);
            return way;
        }
    }

    /// <summary>With a house behind the machine, what the view looks at would lie at the wall or in it, and the camera beyond.</summary>
    private void KeepRoomBehind(float deltaTime)
    {
        Vector3 way = WayBack, middle = CurrentTarget!.Middle;
        float length = way.Length(), goal = 1;
        if (collisionCheckActive && length > 0.01f)
        {
            float needed = zoomDistanceTarget * RoomBehind;
            goal = Math.Clamp((cameraCollision!.FreeWay(middle, middle + way * (1 + needed / length)) - needed) / length, 0, 1);
        }
        lookBack = KrGlide.Lerp(lookBack, goal, (goal < lookBack ? RiseSpeed : SinkSpeed) * deltaTime);
    }

    /// <summary>Turns the pivot towards the present angles, by at most 5 × <paramref name="maxDelta"/> degrees.</summary>
    public void ApplyTiltAndLook(float maxDelta)
    {
        preCalcRotation = Turn.Towards(preCalcRotation, Turn.Euler(tiltAngle + rise, lookAngle, Roll), RotationStep * maxDelta);
        if (!camBlocked || RollsWithMachine) cameraPivot!.Rotation = preCalcRotation;
    }

    /// <summary>Looks along a yaw at once, and from where there is room.</summary>
    internal void SnapTo(float yaw)
    {
        SetLookAngle(yaw);
        preCalcRotation = Turn.Euler(0, yaw, 0);
        RiseOverObstacles(1);
        collisionLerpTime = 1;
        ApplyTiltAndLook(360);
        ApplyPosition(0);
    }

    /// <summary>Places the camera, which may look at what lies beyond its target.</summary>
    public void ApplyPosition(float delta)
    {
        cameraPivot!.Position = CalculatePosition(delta);
        Vector3 way = cameraPivot.Position - foot;
        float tilt = tiltAngle + rise, toFoot = float.RadiansToDegrees(MathF.Atan2(way.Y, KrUtil.Distance2d(way, default)));
        float beyond = tilt - CurrentTarget!.LooksDown(tilt, toFoot);
        if (beyond != 0 && !camBlocked) cameraPivot.Rotation = preCalcRotation * Turn.Euler(-beyond, 0, 0);
    }

    /// <summary>Comes in front of an obstacle at once, and returns slowly.</summary>
    public Vector3 CalculatePosition(float delta)
    {
        currentTargetPosition = LooksAt;
        float distance = Distance(zoomDistance) * nearness;
        preCalcPosition = currentTargetPosition - Vector3.Transform(Vector3.UnitZ * distance, preCalcRotation);
        float needed = CollisionCheck(useLineCast ? 1 : 2, preCalcPosition).Length();
        collisionLerpTime = Math.Clamp(collisionLerpTime + delta / zoomBackDuration, 0, 1);
        float nearer = collisionLerpOffset * (1 - KrMath.SmoothStep(collisionLerpTime));
        if (needed >= nearer)
        {
            collisionLerpOffset = nearer = needed;
            collisionLerpTime = 0;
        }
        Vector3 place = preCalcPosition + Direction(currentTargetPosition - preCalcPosition) * nearer + Vector3.UnitY * HeightOverTarget;
        return preCalcPosition = IsInSomething(place) && LooksAtTarget ? StayInRange() : place;
    }

    private bool LooksAtTarget =>
        Vector3.Dot(cameraPivot!.Forward, Direction(currentTargetPosition - cameraPivot.Position)) > StillInMiddle;

    private bool IsInSomething(Vector3 position) =>
        SphereIntersectionEnabled && cameraCollision!.SphereIntersection(position, 2 * cameraBounds);

    /// <summary>The wanted place is inside something: the camera waits where it is, unless the target has gone too far.</summary>
    private Vector3 StayInRange()
    {
        Vector3 toCamera = cameraPivot!.Position - currentTargetPosition;
        float longest = Distance(CurrentTarget!.zoomMax);
        return toCamera.Length() > longest ? currentTargetPosition + Direction(toCamera) * longest : cameraPivot.Position;
    }

    private static Vector3 Direction(Vector3 v) => v.LengthSquared() > 1e-10f ? Vector3.Normalize(v) : Vector3.Zero;

    /// <summary>
    /// How far the camera must move so that nothing stands between it and its target. Mode 1 keeps the whole picture clear.
    /// </summary>
    public Vector3 CollisionCheck(int mode, Vector3 position)
    {
        if (!collisionCheckActive) return Vector3.Zero;
        return mode switch { 1 => KeepPictureClear(position), 2 => JumpInFrontOfObstacle(position), _ => Vector3.Zero };
    }

    private Vector3 KeepPictureClear(Vector3 position)
    {
        float tooFar = cameraCollision!.NearClipPlaneCollisionCheck(position, currentTargetPosition, minCamDistance, cameraPivot!);
        float way = Vector3.Distance(position, currentTargetPosition), longest = MathF.Max(0, way - minCamDistance);
        tooFar = MathF.Max(tooFar, way - cameraCollision.FreeWay(currentTargetPosition, position));
        return Direction(currentTargetPosition - position) * MathF.Min(tooFar + collisionOffset + 2 * cameraBounds, longest);
    }

    private Vector3 JumpInFrontOfObstacle(Vector3 position)
    {
        float wanted = Vector3.Distance(position, currentTargetPosition);
        foreach (Vector3 point in cameraCollision!.RayCastAllCollision(currentTargetPosition, position))
            if (Vector3.Distance(point, currentTargetPosition) is var distance && distance > CurrentTarget!.zoomMin && distance < wanted)
                return Direction(currentTargetPosition - position) * (wanted - distance + 2 * cameraBounds);
        return Vector3.Zero;
    }
}
