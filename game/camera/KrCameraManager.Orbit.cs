using Kr.MachineSystem;

namespace Kr;

// Places the camera around the current target, clear of walls and ground. Each angle and the distance has a goal, which the player
// and the views change, and a present value, which follows it.
public partial class KrCameraManager
{
    private const float LargestDrag = 150, RotationStep = 5, HeightOverGround = 0.3f, PullInSpeed = 45, LetGoSpeed = 15;

    /// <summary>Free room behind the target that the camera needs, as a share of the shortest distance.</summary>
    private const float RoomNeeded = 0.8f;

    /// <summary>Cosine of the 5 degrees by which a target may stand beside the middle of the picture.</summary>
    private const float StillInMiddle = 0.9962f;

    /// <summary>Degrees by which a machine nods anyway.</summary>
    private const float LevelGround = 3;

    /// <summary>The camera looks over what is lower than this, in metres above its target.</summary>
    private const float LowObstacle = 1.5f;

    /// <summary>Metres above the camera from which its ground is looked for: higher than any hill.</summary>
    private const float AboveGround = 100;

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
    private float collisionLerpOffset, collisionLerpTime = 1, validDistanceLerped;

    /// <summary>Degrees. Where there is no room behind the target, the camera looks at it from above.</summary>
    private float tiltForRoom;

    /// <summary>Metres behind the target, as far as they matter.</summary>
    private float room;

    /// <summary>Length in metres of what the machine tows, which belongs to the picture, too.</summary>
    private float towedLength;

    /// <summary>Goal of the yaw, in degrees.</summary>
    public float TargetLookAngle { get; set; }

    /// <summary>Goal of the angle from which the camera looks down.</summary>
    public float TargetTiltAngle { get => targetTiltAngle; set => targetTiltAngle = value; }

    /// <summary>Metres to the target. Setting it leaves the camera no time to follow.</summary>
    public float ZoomDistance { get => zoomDistance; set => zoomDistance = zoomDistanceTarget = value; }

    /// <summary>Metres at which the camera will come to rest.</summary>
    public float ZoomGoal => zoomDistanceTarget;

    private float LowestTilt => CurrentTarget!.tiltImpact.Evaluate(zoomDistance);

    /// <summary>Brings the tilt above what the distance allows, or at once exactly there.</summary>
    public void EvalTilt(bool lerp)
    {
        if (lerp) targetTiltAngle = HoldTilt(targetTiltAngle);
        else tiltAngle = targetTiltAngle = LowestTilt;
    }

    private float HoldTilt(float angle) => MathF.Min(MathF.Max(angle, LowestTilt), maxTiltAngle);

    /// <summary>A positive value brings the camera nearer.</summary>
    public void UpdateZoom(float value) =>
        zoomDistanceTarget = Math.Clamp(zoomDistanceTarget - CurrentTarget!.zoomSpeed * value, CurrentTarget.zoomMin,
            CurrentTarget.zoomMax);

    public void UpdateRotation(float value, float speed) =>
        TargetLookAngle = Turn.ToEuler(preCalcRotation).Y + Math.Clamp(value * speed, -LargestDrag, LargestDrag);

    public void UpdateTiltRoation(float value, float speed) =>
        targetTiltAngle = HoldTilt(targetTiltAngle + Math.Clamp(value * speed, -LargestDrag, LargestDrag));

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

    /// <summary>
    /// Finds how steep the view must be so that the camera, close to a wall or bank, does not end in its target, and looks down a slope
    /// with the machine instead of out of the hill behind it.
    /// </summary>
    private void LookForRoom(float deltaTime)
    {
        float needed = MathF.Min(zoomDistance, CurrentTarget!.UsualZoom) * RoomNeeded, free = needed, slope = 0;
        if (collisionCheckActive && !CurrentTarget.isStatic)
        {
            Vector3 back = Vector3.Transform(-Vector3.UnitZ, Turn.Euler(0, Turn.ToEuler(preCalcRotation).Y, 0));
            if (CurrentTarget.machine.MainTransform is { } body && body.Up.Y > 0.7f)
                back = Vector3.Normalize(back - body.Up * Vector3.Dot(back, body.Up));
            free = cameraCollision!.FreeWay(ShownPoint + Vector3.UnitY * LowObstacle, back, needed);
            slope = MathF.Asin(back.Y) * (180 / MathF.PI);
        }
        float wanted = MathF.Min(MathF.Max(MathF.Acos(free / needed) * (180 / MathF.PI),
            slope > LevelGround ? LowestTilt + slope - LevelGround : 0), maxTiltAngle);
        tiltForRoom = KrGlide.Lerp(tiltForRoom, wanted, (wanted > tiltForRoom ? 4 : 1.5f) * deltaTime);
        room = KrGlide.Lerp(room, free, 5 * deltaTime);
    }

    /// <summary>How much of its usual distance the camera has behind its target when it looks along this yaw, up to 1.</summary>
    internal float ShareOfRoom(float yaw)
    {
        if (!collisionCheckActive || !CurrentTarget || !cameraCollision) return 1;
        float wanted = CurrentTarget.UsualZoom;
        Vector3 back = Vector3.Transform(-Vector3.UnitZ, Turn.Euler(0, yaw, 0));
        return cameraCollision.FreeWay(ShownPoint + Vector3.UnitY * LowObstacle, back, wanted) / wanted;
    }

    private void LookForTrailer(float deltaTime)
    {
        KrMachine? machine = CurrentTarget!.machineState == KrMachineState.Drive ? CurrentTarget.machine : null;
        float length = machine && machine.HasConnectedPassiveCoupling ? machine.ConnectedPassiveMachine!.Length : 0;
        towedLength = KrGlide.Lerp(towedLength, length, 2 * deltaTime);
    }

    /// <summary>The middle of the machine together with what it tows.</summary>
    private Vector3 ShownPoint
    {
        get
        {
            Vector3 target = CurrentTarget!.Transform.Position;
            return towedLength < 0.01f || CurrentTarget.machine.MainTransform is not { } body
                ? target
                : target - body.Forward * (towedLength * 0.4f);
        }
    }

    /// <summary>The distance that fits into the room behind the target: from above a wall, its other side would fill the picture.</summary>
    private float DistanceInRoom
    {
        get
        {
            float share = Math.Clamp((tiltForRoom - tiltAngle) / 15, 0, 1);
            float distance = zoomDistance + towedLength * 0.6f + CurrentTarget!.DrawBack;
            return share == 0
                ? distance
                : float.Lerp(distance, MathF.Min(distance, room / MathF.Cos(tiltForRoom * (MathF.PI / 180))), share);
        }
    }

    /// <summary>Turns the pivot towards the present angles, by at most 5 × <paramref name="maxDelta"/> degrees.</summary>
    public void ApplyTiltAndLook(float maxDelta)
    {
        preCalcRotation = Turn.Towards(preCalcRotation, Turn.Euler(MathF.Max(tiltAngle, tiltForRoom), lookAngle, Roll),
            RotationStep * maxDelta);
        if (!camBlocked || RollsWithMachine) cameraPivot!.Rotation = preCalcRotation;
    }

    public void ApplyPosition(float delta) => cameraPivot!.Position = CalculatePosition(delta);

    public Vector3 CalculatePosition(float delta)
    {
        currentTargetPosition = AboveHeaps(ShownPoint);
        preCalcPosition = currentTargetPosition + Vector3.Transform(new Vector3(0, 0, -DistanceInRoom), preCalcRotation);
        Vector3 correction = CollisionCheck(useLineCast ? 1 : 2, preCalcPosition);
        if (correction != Vector3.Zero)
        {
            collisionLerpTime = 0;
            collisionLerpOffset = correction.Length() + 2 * cameraBounds;
        }
        else collisionLerpTime = Math.Clamp(collisionLerpTime + delta / zoomBackDuration, 0, 1);

        float way = KrGlide.Lerp(collisionLerpOffset, 0, KrMath.SmoothStep(collisionLerpTime));
        Vector3 corrected = preCalcPosition + Direction(correction) * way;
        if (IsInSomething(preCalcPosition))
        {
            if (LooksAtTarget) return StayInRange();
            if (IsInSomething(corrected)) return ComeNearer();
        }
        return preCalcPosition = LiftOverGround(corrected);
    }

    /// <summary>While the camera waits it goes on turning, until its target would leave the picture.</summary>
    private bool LooksAtTarget =>
        Vector3.Dot(cameraPivot!.Forward, Direction(currentTargetPosition - cameraPivot.Position)) > StillInMiddle;

    /// <summary>The farthest free place on the line of sight.</summary>
    private Vector3 ComeNearer()
    {
        const float Step = 0.1f;
        for (float share = 1 - Step; share > Step; share -= Step)
            if (Vector3.Lerp(currentTargetPosition, preCalcPosition, share) is var place && !IsInSomething(place)
                && cameraCollision!.SimpleCollision(currentTargetPosition, place) == 0) return LiftOverGround(place);
        return StayInRange();
    }

    private bool IsInSomething(Vector3 position) =>
        SphereIntersectionEnabled && cameraCollision!.SphereIntersection(position, 2 * cameraBounds);

    /// <summary>The wanted place is inside something: the camera waits where it is, unless the target has gone too far.</summary>
    private Vector3 StayInRange()
    {
        Vector3 toCamera = cameraPivot!.Position - currentTargetPosition;
        float longest = CurrentTarget!.zoomMax;
        return toCamera.Length() > longest ? currentTargetPosition + Direction(toCamera) * longest : cameraPivot.Position;
    }

    /// <summary>From below the edge of a pit, or from within a heap, the camera would find no free way out and stay right there.</summary>
    private Vector3 AboveHeaps(Vector3 target)
    {
        const float Clear = 0.4f;
        return target + Vector3.UnitY * DepthBelowGround(target - Vector3.UnitY * Clear);
    }

    private Vector3 LiftOverGround(Vector3 position) => position + Vector3.UnitY * (DepthBelowGround(position) + HeightOverGround);

    private float DepthBelowGround(Vector3 position)
    {
        float toGround = cameraCollision!.SimpleTerrainCollision(position + Vector3.UnitY * AboveGround, position);
        return toGround > 0 ? AboveGround - toGround : 0;
    }

    /// <summary>Even from above the ground there the camera would not see its target.</summary>
    private bool IsBehindHill(Vector3 position) =>
        cameraCollision!.SimpleTerrainCollision(currentTargetPosition, LiftOverGround(position)) > 0;

    /// <summary>All that stands between is low, like a fence right behind a truck, and hides no more than the wheels.</summary>
    private bool LooksOverObstacles(Vector3 position) =>
        cameraCollision!.SimpleCollision(currentTargetPosition + Vector3.UnitY * LowObstacle, position) == 0;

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
        float toGround = cameraCollision!.SimpleTerrainCollision(currentTargetPosition, position);
        float tooFar = cameraCollision.NearClipPlaneCollisionCheck(position, currentTargetPosition, toGround + minCamDistance,
            cameraPivot!);
        if (tooFar > 0 && LooksOverObstacles(position)) tooFar = 0;
        if (toGround > 0 && IsBehindHill(position))
            tooFar = MathF.Max(tooFar, Vector3.Distance(position, currentTargetPosition) - toGround);
        // Quickly out of the wall, softly back: nobody wants to see it from inside.
        float goal = tooFar + collisionOffset, speed = goal > validDistanceLerped ? PullInSpeed : LetGoSpeed;
        validDistanceLerped = KrGlide.Lerp(validDistanceLerped, goal, Clock.Delta * speed);
        return Direction(currentTargetPosition - position) * validDistanceLerped;
    }

    private Vector3 JumpInFrontOfObstacle(Vector3 position)
    {
        float wanted = Vector3.Distance(position, currentTargetPosition);
        foreach (Vector3 point in cameraCollision!.RayCastAllCollision(currentTargetPosition, position))
            if (Vector3.Distance(point, currentTargetPosition) is var distance && distance > CurrentTarget!.zoomMin && distance < wanted)
                return point - position;
        return Vector3.Zero;
    }
}
