using Kr.MachineSystem;
using static Kr.KrMath;

namespace Kr;

// Places the camera around the current target. Each angle and the distance has a goal, which the player and the views change, and a
// present value, which follows it. The camera keeps them whatever stands between; only the ground moves it: it rises over a bank, and
// comes in front of what is left.
public partial class KrCameraManager
{
    private const float LargestDrag = 150, RotationStep = 5, HeightOverTarget = 0.3f;

    /// <summary>How fast the camera rises over the ground, and comes down again, per second.</summary>
    private const float RiseSpeed = 4, SinkSpeed = 1.5f;

    /// <summary>Seconds after which the ground is looked at again: the view follows softly anyway, and many rays cost time.</summary>
    private const float LooksAgain = 0.1f;

    /// <summary>Metres above the ground below which a machine may be hidden: by a kerb, a low wall or the earth it stands in.</summary>
    private const float KneeHigh = 0.4f;

    /// <summary>Metres that the camera goes back, and that it looks further back, for each metre of trailer.</summary>
    private const float BackForTrailer = 0.6f, AimForTrailer = 0.4f;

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
    [Unused] public bool camBlocked;

    private float tiltAngle, lookAngle, zoomDistance, zoomDistanceTarget;
    private Quaternion preCalcRotation = Quaternion.Identity;
    private Vector3 currentTargetPosition;
    private float collisionLerpOffset, collisionLerpTime = 1;

    /// <summary>Degrees by which the camera looks down more steeply than the player wants, to look over the ground.</summary>
    private float rise;

    /// <summary>Those of them for the ground alone, and seconds since that was looked at.</summary>
    private float overGround, sinceLook;

    /// <summary>Length in metres of what the machine tows, which belongs to the picture, too.</summary>
    private float towedLength;

    /// <summary>Goal of the yaw, in degrees.</summary>
    public float TargetLookAngle { get; set; }

    /// <summary>Goal of the angle from which the camera looks down.</summary>
    public float TargetTiltAngle { get; set; }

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
        if (lerp) TargetTiltAngle = HoldTilt(TargetTiltAngle);
        else tiltAngle = TargetTiltAngle = UsualTilt;
    }

    private float HoldTilt(float angle) => MathF.Min(MathF.Max(angle, LowestTilt), maxTiltAngle);

    /// <summary>A positive value brings the camera nearer.</summary>
    public void UpdateZoom(float value) =>
        zoomDistanceTarget = Math.Clamp(zoomDistanceTarget - CurrentTarget!.zoomSpeed * value, CurrentTarget.zoomMin,
            CurrentTarget.zoomMax);

    /// <summary>The mouse takes the goal along, however fast the view follows. All else pushes on from where the view stands.</summary>
    public void UpdateRotation(float value, float speed) =>
        TargetLookAngle = (IsDraggedByMouse ? TargetLookAngle : Turn.ToEuler(preCalcRotation).Y)
            + Math.Clamp(value * speed, -LargestDrag, LargestDrag);

    public void UpdateTiltRoation(float value, float speed)
    {
        if (value < 0 && !CanSink()) value = 0;
        TargetTiltAngle = HoldTilt(TargetTiltAngle + Math.Clamp(value * speed, -LargestDrag, LargestDrag));
    }

    /// <summary>Whether a lower view is free. Else whoever turned it down would see nothing of that at first, and later only sky.</summary>
    private bool CanSink()
    {
        if (!collisionCheckActive || CurrentTarget!.isStatic || !cameraCollision) return true;
        return RiseOverGround(HoldTilt(LowestTilt + CurrentTarget.Lean)) < tiltAngle + rise - LeastSinking;
    }

    public void LerpTiltAngle(float delta) => tiltAngle = KrGlide.Lerp(tiltAngle, TargetTiltAngle, delta);

    public void LerpLookAngle(float angle, float delta) =>
        lookAngle = Turn.ToEuler(KrGlide.Lerp(preCalcRotation, Turn.Euler(0, angle, 0), 2 * delta)).Y;

    [Unused] public void SetLookAngle() => lookAngle = TargetLookAngle;

    public void SetLookAngle(float value) => lookAngle = TargetLookAngle = value;

    public void SetCameraTo(float tilt, float look, float zoom)
    {
        TargetTiltAngle = tilt;
        TargetLookAngle = look;
        zoomDistanceTarget = zoom;
    }

    /// <summary>Metres from the target, for those that the player has chosen. A trailer belongs to the picture, too.</summary>
    private float Distance(float zoom) => zoom * (1 + towedLength * BackForTrailer / CurrentTarget!.UsualZoom + CurrentTarget.DrawBack);

    /// <summary>Looks down as the view needs it, and over the ground.</summary>
    private void Rise(float deltaTime)
    {
        FindSeen();
        if (CurrentTarget!.isStatic) return;
        float wanted = HoldTilt(tiltAngle + CurrentTarget.Lean);
        sinceLook += deltaTime;
        if (sinceLook > LooksAgain)
        {
            sinceLook = 0;
            overGround = collisionCheckActive ? RiseOverGround(wanted) - wanted : 0;
        }
        float goal = wanted + overGround - tiltAngle;
        rise = KrGlide.Lerp(rise, goal, (goal > rise ? RiseSpeed : SinkSpeed) * deltaTime);
    }

    /// <summary>The foot of the machine's end, or its trailer's, that is turned to the camera.</summary>
    private Vector3 FindFoot()
    {
        KrMachine machine = CurrentTarget!.machine;
        Vector3 ahead = Vector3.Transform(Vector3.UnitZ, Turn.Euler(0, Turn.ToEuler(preCalcRotation).Y, 0));
        bool isBehind = Vector3.Dot(Forward(machine), ahead) > 0;
        if (isBehind && machine.HasConnectedPassiveCoupling) machine = machine.ConnectedPassiveMachine!;
        Vector3[] corners = machine.MachineBounds;
        float end = isBehind ? corners[2].Z : corners[0].Z;
        end *= MathF.Abs(Vector3.Dot(Forward(machine), ahead));
        return machine.GetPosition() + Forward(machine) * end + KneeHigh * Vector3.UnitY;
    }

    private static Vector3 Forward(KrMachine machine) => Vector3.Transform(Vector3.UnitZ, machine.GetRotation());

    private void LookForTrailer(float deltaTime)
    {
        KrMachine machine = CurrentTarget!.machine;
        bool isTowing = CurrentTarget.machineState == KrMachineState.Drive && machine.HasConnectedPassiveCoupling;
        towedLength = KrGlide.Lerp(towedLength, isTowing ? machine.ConnectedPassiveMachine!.Length : 0, 2 * deltaTime);
    }

    /// <summary>The middle of the machine and what it tows, above the earth that may lie around it.</summary>
    private Vector3 LooksAt
    {
        get
        {
            Vector3 point = CurrentTarget!.Transform.Position;
            if (towedLength > 0.01f && CurrentTarget.machine.MainTransform is { } body)
                point -= body.Forward * (towedLength * AimForTrailer);
            return point + Vector3.UnitY * cameraCollision!.EarthAbove(point);
        }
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
        Rise(1);
        collisionLerpTime = 1;
        ApplyTiltAndLook(360);
        ApplyPosition(0);
    }

    /// <summary>The player comes out of the dark: the view stands where it belongs at once, and glides through no house.</summary>
    public void Settle()
    {
        if (!CurrentTarget || CurrentTarget.isStatic || cameraUpdateAction != UpdateMachineTarget) return;
        zoomDistance = zoomDistanceTarget;
        tiltAngle = TargetTiltAngle;
        SnapTo(TargetLookAngle);
    }

    /// <summary>Places the camera, which may look at what lies beyond its target.</summary>
    public void ApplyPosition(float delta)
    {
        cameraPivot!.Position = CalculatePosition(delta);
        Vector3 way = cameraPivot.Position - FindFoot();
        float tilt = tiltAngle + rise, toFoot = float.RadiansToDegrees(MathF.Atan2(way.Y, KrUtil.Distance2d(way, default)));
        float beyond = tilt - CurrentTarget!.LooksDown(tilt, toFoot);
        if (beyond != 0 && !camBlocked) cameraPivot.Rotation = preCalcRotation * Turn.Euler(-beyond, 0, 0);
    }

    /// <summary>Comes in front of an obstacle at once, and returns slowly.</summary>
    public Vector3 CalculatePosition(float delta)
    {
        currentTargetPosition = LooksAt;
        float distance = Distance(zoomDistance);
        Vector3 wanted = currentTargetPosition - Vector3.Transform(Vector3.UnitZ * distance, preCalcRotation);
        float needed = CollisionCheck(useLineCast ? 1 : 2, wanted).Length();
        collisionLerpTime = Math.Clamp(collisionLerpTime + delta / zoomBackDuration, 0, 1);
        float nearer = collisionLerpOffset * (1 - KrMath.SmoothStep(collisionLerpTime));
        if (needed >= nearer)
        {
            collisionLerpOffset = nearer = needed;
            collisionLerpTime = 0;
        }
        Vector3 place = wanted + Direction(currentTargetPosition - wanted) * nearer + Vector3.UnitY * HeightOverTarget;
        bool maySlip = SphereIntersectionEnabled && LooksAtTarget; // asked first: it costs nothing
        return maySlip && cameraCollision!.SphereIntersection(place, 2 * cameraBounds) ? StayInRange() : place;
    }

    private bool LooksAtTarget =>
        Vector3.Dot(cameraPivot!.Forward, Direction(currentTargetPosition - cameraPivot.Position)) > StillInMiddle;

    /// <summary>The wanted place is inside something: the camera waits where it is, unless the target has gone too far.</summary>
    private Vector3 StayInRange()
    {
        Vector3 toCamera = cameraPivot!.Position - currentTargetPosition;
        float longest = Distance(CurrentTarget!.zoomMax);
        return toCamera.Length() > longest ? currentTargetPosition + Direction(toCamera) * longest : cameraPivot.Position;
    }

    /// <summary>How far the camera must move for a free view of its target. Mode 1 keeps the whole picture clear.</summary>
    public Vector3 CollisionCheck(int mode, Vector3 position)
    {
        if (!collisionCheckActive) return Vector3.Zero;
        return mode switch { 1 => KeepPictureClear(position), 2 => JumpInFrontOfObstacle(position), _ => Vector3.Zero };
    }

    private Vector3 KeepPictureClear(Vector3 position)
    {
        float tooFar = cameraCollision!.NearClipPlaneCollisionCheck(position, currentTargetPosition, minCamDistance, cameraPivot!);
        float longest = MathF.Max(0, Vector3.Distance(position, currentTargetPosition) - minCamDistance);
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
