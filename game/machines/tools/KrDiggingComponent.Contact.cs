using Kr.Scene.Terrain;

namespace Kr.MachineSystem;

// How the ground resists the bucket.
public partial class KrDiggingComponent
{
    private const int MostPushUpColliders = 15;

    /// <summary>Texels that bear the bucket: a narrower rim crumbles under it.</summary>
    private const int LeastBearing = 5;

    /// <summary>Height of the normal of ground that still bears the bucket.</summary>
    private const float SteepestBearing = 0.85f;

    private static readonly int terrainColliderLayer = KrLayerManager.Mask(KrLayer.DigableGround);
    private static readonly FastRandom rnd = new();

    private readonly List<KrTerrainTextureIndex> addedPushUpCollider = [];
    private readonly List<SphereCollider> pushUpSpheres = [];
    private SceneObject? pushColliderObject;

    /// <summary>How much ground the back touches: in this frame so far, and in the one before.</summary>
    private int texelsBelow, bearingBefore;

    private bool blockDownDirection, slowDownActivated;
    private double nextArmStop, nextBucketStop;

    /// <summary>The ground carries the bucket, or the bucket is in it.</summary>
    public bool RestsOnGround => texelsBelow > 0 || TouchesGround;

    /// <summary>Whether a point lies in one of the outer boxes.</summary>
    public bool OuterContainsTest(Vector3 point)
    {
        foreach (BoxCollider box in outerBoundTransforms)
            if (box.Contains(point, pointSize / 2)) return true;
        return false;
    }

    /// <summary>Whether a point lies in one of the inner boxes or anywhere above it.</summary>
    public bool InnerContainsTest(Vector3 point)
    {
        foreach (BoxCollider box in innerBoundTransforms)
        {
            Bounds around = new Bounds(box.Center, box.Size).Transformed(box.Transform.LocalToWorld);
            if (around.Contains(point))
            {
                if (box.Contains(point, pointSize / 2)) return true;
            }
            else if (point.Y >= around.Max.Y && around.Contains(point with { Y = around.Center.Y })) return true;
        }
        return false;
    }

    private void PressOn(in KrTerrainTextureIndex texel, Vector3 at)
    {
        texelsBelow++;
        bool blocksDown = bucketDot < outerBlockDownDot && !isInEarth && bearingBefore >= LeastBearing && !IsBeside(at);
        outerUnderside |= bucketDot < 0;
        blockDownDirection |= blocksDown || bucketDot < 0 && fillState == 1;
        if (!blocksDown || !enablePushupCollider) return;
        if (!isFrontLoader && movementComponent) movementComponent.ignoreBlocking = true;
        texel.terrain!.AddStateAtTextureIndex(texel.x, texel.y, Pressed, true);
        PushUp(texel, at);
    }

    /// <summary>The bucket reaches far below that ground: it leans against a wall and does not stand on it.</summary>
    private bool IsBeside(Vector3 ground)
    {
        const float Deep = 0.2f;
        return OuterContainsTest(ground with { Y = ground.Y - Deep });
    }

    /// <summary>Puts a small ball between the bucket and the ground: what the ground bears the machine by.</summary>
    private void PushUp(in KrTerrainTextureIndex texel, Vector3 at)
    {
        if (addedPushUpCollider.Count >= MostPushUpColliders || addedPushUpCollider.Contains(texel)) return;
        if (!Physics.Raycast(at + Vector3.UnitY, -Vector3.UnitY, out RayHit hit, 2, terrainColliderLayer) || hit.Normal.Y < SteepestBearing)
            return;
        if (!pushColliderObject) pushColliderObject = new SceneObject("PushUpCollider", Object);
        float radius = pointSize / 4;
        if (pushUpSpheres.Count == addedPushUpCollider.Count) pushUpSpheres.Add(pushColliderObject.Add<SphereCollider>(s =>
        {
            s.Radius = radius;
            s.Enabled = false;
        }));
        SphereCollider sphere = pushUpSpheres[addedPushUpCollider.Count];
        sphere.Center = pushColliderObject.Transform.ToLocalPoint(hit.Point + new Vector3(0, radius, 0));
        sphere.Enabled = true;
        addedPushUpCollider.Add(texel);
    }

    /// <summary>Takes away the balls that have left their place as the bucket moved: between slopes they would wedge it fast.</summary>
    private void DropStrayBalls()
    {
        for (int i = addedPushUpCollider.Count - 1; i >= 0; i--)
        {
            SphereCollider ball = pushUpSpheres[i];
            if (KrTerrainManager.GetStaticTerrainTextureIndices(pushColliderObject!.Transform.ToWorldPoint(ball.Center))
                == addedPushUpCollider[i])
                continue;
            int last = addedPushUpCollider.Count - 1;
            ball.Enabled = false;
            pushUpSpheres[i] = pushUpSpheres[last];
            pushUpSpheres[last] = ball;
            addedPushUpCollider[i] = addedPushUpCollider[last];
            addedPushUpCollider.RemoveAt(last);
        }
    }

    private void StopPushingUp()
    {
        if (movementComponent) movementComponent.ignoreBlocking = false;
        for (int i = 0; i < addedPushUpCollider.Count; i++) pushUpSpheres[i].Enabled = false;
        addedPushUpCollider.Clear();
    }

    private void SlowArmDown()
    {
        if (!slowDownForAndBackMovement || !forAndBackMovementComponent || Clock.UnscaledNow <= nextArmStop) return;
        forAndBackMovementComponent.SlowDown(0);
        nextArmStop = Clock.UnscaledNow + NextPause();
    }

    /// <summary>The bucket itself turns more easily than the arm pulls.</summary>
    private void Resist()
    {
        const float FullCut = 35;
        float taken = resistance * MathF.Min(1, texelsInside / FullCut);
        if (taken <= 0) return;
        if (forAndBackMovementComponent) forAndBackMovementComponent.SlowDown(1 - taken);
        if (movementComponent) movementComponent.SlowDown(1 - taken / 3);
    }

    /// <summary>
    /// Teeth go only so deep into unbroken ground. Then the boom can't be lowered, and it gives way when the arm is pulled in: the bucket
    /// cuts a layer of even depth.
    /// </summary>
    private void HoldDepth()
    {
        const float Rising = 1.5f; // metres per second
        if (isFrontLoader || !isInEarth || !forAndBackMovementComponent) return;
        KrMovementComponent? boom = forAndBackMovementComponent.ParentComponent;
        if (!boom) return;
        float excess = DeepestTooth(out Vector3 tooth) - deepestCut;
        if (excess <= 0) return;
        boom.BarLowering(tooth);
        boom.Raise(tooth, MathF.Min(excess, Rising * Clock.Delta));
    }

    /// <summary>
    /// On ground that it doesn't cut, a bucket that is pressed down would hold the whole arm, whichever way that is pushed. The boom gives
    /// way, and the bucket slides along.
    /// </summary>
    private void SlideOverGround()
    {
        const float Rising = 0.5f; // metres per second
        if (isFrontLoader || !RestsOnGround || !forAndBackMovementComponent) return;
        if (!forAndBackMovementComponent.PushesInVain && !forAndBackMovementComponent.IsHeldBack) return;
        KrMovementComponent? boom = forAndBackMovementComponent.ParentComponent;
        if (boom) boom.Raise(Transform.Position, Rising * Clock.Delta);
    }

    /// <summary>A tipped shovel that stands on its edge lifts the arms when it is curled again: the ground would hold it.</summary>
    private void LiftToCurl()
    {
        const float Rising = 0.8f; // metres per second
        if (!isFrontLoader || bucketDot <= unloadDot || !movementComponent) return;
        if (!movementComponent.IsColliding || !movementComponent.IsAskedToExtend) return;
        KrMovementComponent? arms = movementComponent.ParentComponent;
        if (arms) arms.Raise(Transform.Position, Rising * Clock.Delta);
    }

    private float DeepestTooth(out Vector3 tooth)
    {
        float deepest = 0;
        tooth = default;
        foreach (Vector3 point in earthCheckPoints)
        {
            Vector3 at = Transform.ToWorldPoint(point);
            float depth = LowestGroundAround(at) - at.Y;
            if (depth <= deepest) continue;
            deepest = depth;
            tooth = at;
        }
        return deepest;
    }

    private static readonly Vector3[] aroundTooth = [-Vector3.UnitX, -Vector3.UnitZ, Vector3.UnitX, Vector3.UnitZ];

    /// <summary>The wall of a pit is no ground above the teeth that cut into it.</summary>
    private static float LowestGroundAround(Vector3 at)
    {
        const float Reach = 3 * terrainResolution;
        float lowest = KrTerrainManager.GetSmoothedHeightAtWorldPosition(at);
        foreach (Vector3 aside in aroundTooth)
        {
            float height = KrTerrainManager.GetSmoothedHeightAtWorldPosition(at + aside * Reach);
            if (height > KrTerrainManager.NoGround) lowest = MathF.Min(lowest, height);
        }
        return lowest;
    }

    private static float NextPause() => rnd.Between(0.2f, 0.5f);

    /// <summary>Bars the ways on which the bucket would go through firm ground.</summary>
    private void BlockMovement()
    {
        Resist();
        HoldDepth();
        Vector3 place = Transform.Position, right = Transform.Right;
        if (blockDownDirection && !isInEarth)
        {
            if (movementComponent)
                movementComponent.CheckCollisionNormal(place, Vector3.UnitY, Vector3.UnitY, blockImmediately: true, dotRegion: 0.1f);
        }
        else if (enablePushupCollider) StopPushingUp();

        if (!outerUnderside && !innerContact || !movementComponent) return;
        movementComponent.CheckCollisionNormal(place, right, right, blockImmediately: true, dotRegion: 0.3f);
        movementComponent.CheckCollisionNormal(place, -right, -right, blockImmediately: true, dotRegion: 0.3f);
        if (!slowDownInEarth || Clock.UnscaledNow <= nextBucketStop) return;
        movementComponent.SlowDown(slowDownAmount);
        nextBucketStop = Clock.UnscaledNow + NextPause();
    }

    /// <summary>The deeper the shovel is in the earth, the more that holds its vehicle.</summary>
    private void HoldVehicleBack()
    {
        const float Ramming = 7, Full = 0.99f; // km/h, and share of the shovel
        if (isInEarth != slowDownActivated) machine.SlowDown(isInEarth);
        slowDownActivated = isInEarth;
        if (!isInEarth) return;
        // Deep in a heap a shovel would hold a loader for ever that backs out of it.
        bool isUsual = machine.AbsCurrentSpeed > Ramming || fillState >= Full || machine.IsInReverse;
        machine.SetCustomCounterForce(isUsual && machine.machineController ? machine.machineController.CounterForceBrakeFactor
            : KrMath.InverseLerp(0, customBreakForceMaxHeight, groundHeight - lowestEarthY));
    }
}
