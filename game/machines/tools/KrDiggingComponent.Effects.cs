using Kr.Scene.Terrain;
using Kr.Sound;

namespace Kr.MachineSystem;

// What is seen and heard of the bucket's work.
public partial class KrDiggingComponent
{
    private const float ForceChangeRate = 6, LoadInEffort = 0.3f;

    /// <summary>Metres in half a second by which an arm only settles.</summary>
    private const float Settles = 0.004f;

    /// <summary>Share of the bucket from which on it is to be emptied, and from which on a loader has something to tip out.</summary>
    private const float HalfALoad = 0.5f, SomeLoad = 0.1f;

    /// <summary>How hard the ground is here, and until when.</summary>
    private float hardness = 1;
    private double nextHardness;

    private Vector3 lastPosition, fxLastPosition, fxLastMovementDirection;
    private double lastPositionCheck, lastMaxDeltaTimer = float.MaxValue;
    private float movementDirectionDeltaSquared, maxMovementDirectionDeltaSquared;
    private bool lastInEarth;

    private void BeginMovementWindow()
    {
        lastPosition = Transform.Position;
        lastPositionCheck = Clock.UnscaledNow;
    }

    /// <summary>Finds where the bucket goes, and whether it jerks against its machine.</summary>
    private void FollowMovement()
    {
        if (Clock.UnscaledNow > lastPositionCheck + 0.5) BeginMovementWindow();
        Vector3 way = Transform.Position - lastPosition;
        moveDir = way.Length() > Settles ? Vector3.Normalize(way) : Vector3.Zero;
        bool isArticulated = isFrontLoader && machine.articulatedJoint;
        Transform? carrier = isArticulated ? machine.articulatedJoint!.Transform : machine.MainTransform;
        if (carrier is null || Clock.UnscaledDelta <= 0) return;

        Vector3 place = carrier.ToLocalPoint(Transform.Position), speed = (place - fxLastPosition) / Clock.UnscaledDelta;
        movementDirectionDeltaSquared = MathF.Abs(speed.LengthSquared() - fxLastMovementDirection.LengthSquared());
        fxLastPosition = place;
        fxLastMovementDirection = speed;
        if (movementDirectionDeltaSquared > soundMovementDeltaThresholdNew * soundMovementDeltaThresholdNew) Jerk();
        if (Clock.Now <= lastMaxDeltaTimer + soundEventDelay) return;
        soundData.soundVelocityChange = maxMovementDirectionDeltaSquared;
        soundData.DispatchSoundEvent(SoundEvent.Hit);
        maxMovementDirectionDeltaSquared = 0;
        lastMaxDeltaTimer = float.MaxValue;
    }

    private void Jerk()
    {
        if (movementDirectionDeltaSquared > maxMovementDirectionDeltaSquared)
        {
            maxMovementDirectionDeltaSquared = movementDirectionDeltaSquared;
            lastMaxDeltaTimer = Clock.Now;
        }
        bool isHard = movementDirectionDeltaSquared > particleMovementDeltaThreshold * particleMovementDeltaThreshold;
        if (isHard && fillState > 0) Crumble();
    }

    private void Crumble()
    {
        if (!particleFx) return;
        particleFx.DoDust(containedMaterial);
        particleFx.DoRocks(containedMaterial);
    }

    /// <summary>A loader's driver sees what he digs. He only needs the mark at a truck.</summary>
    private void ShowIndicator()
    {
        if (!showIndicator || isFrontLoader && (isInEarth || fillState < SomeLoad)) return;
        if (!Physics.Raycast(MouthWhenTipped, -Vector3.UnitY, out RayHit hit, 20, KrLayerManager.Earth)) return;
        Color? tint = BucketMark.TintAt(hit.Point, isFrontLoader || fillState > HalfALoad);
        if (tint is not null || !isFrontLoader) KrGroundIndicator.Show(hit.Point, indicatorSize, tint);
    }

    /// <summary>Straight above where the load will fall. A loader's bucket opens further ahead than where it carries its load.</summary>
    public Vector3 MouthWhenTipped
    {
        get
        {
            const float FallsOut = 25, SlidesOn = 0.4f; // degrees below level to which the opening looks meanwhile, and metres
            Vector3 mouth = Transform.ToWorldPoint(indicatorRayOffset);
            if (!isFrontLoader || !movementComponent || firstPoint is null || secondPoint is null) return mouth;
            Transform tilt = movementComponent.Transform;
            Vector3 opening = secondPoint.Position - firstPoint.Position, ahead = Vector3.Cross(tilt.Right, Vector3.UnitY);
            float above = float.RadiansToDegrees(MathF.Atan2(opening.Y, Vector3.Dot(opening, ahead)));
            Vector3 turned = Vector3.Transform(mouth - tilt.Position, Turn.About(tilt.Right, above + FallsOut));
            return tilt.Position + turned + SlidesOn * ahead;
        }
    }

    private void ShowEffects()
    {
        if (particleFx && groundDust && moveDir != Vector3.Zero)
        {
            particleFx.SetDustPosition(Transform.Position);
            particleFx.DoGroundDust(containedMaterial);
        }
        if (isInEarth != lastInEarth)
        {
            if (!isInEarth) Crumble();
            soundData.DispatchSoundEvent(isInEarth ? SoundEvent.On : SoundEvent.Off);
            soundData.soundState = 1;
        }
        lastInEarth = isInEarth;
    }

    /// <summary>The deeper the cut and the fuller the bucket, the harder it works: 0 to 1.</summary>
    private float Effort => isInEarth ? float.Lerp(cutShare, fillState, LoadInEffort) : 0;

    public override void FixedUpdateComponent()
    {
        bool isMoving = movementComponent && movementComponent.DidMove || movementDirectionDeltaSquared > 0.05f;
        soundData.soundVelocity = isInEarth && isMoving ? 1 : 0;
        MeetOtherGround();
        soundData.soundForce = KrGlide.Lerp(soundData.soundForce, MathF.Min(1, Effort * hardness), ForceChangeRate * Clock.Step);
        soundData.ProcessAudio();
    }

    /// <summary>Now the edge meets stones, now loose earth: the engine and the pumps labour accordingly.</summary>
    private void MeetOtherGround()
    {
        const float Loose = 0.5f, Stony = 1.5f, Shortest = 0.2f, Longest = 0.9f;
        if (Clock.Now < nextHardness) return;
        nextHardness = Clock.Now + rnd.Between(Shortest, Longest);
        hardness = rnd.Between(Loose, Stony);
    }
}
