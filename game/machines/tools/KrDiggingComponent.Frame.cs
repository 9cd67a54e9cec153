using Kr.Debugging;
using Kr.Localization;
using Kr.Scene.Terrain;
using Kr.UI;

namespace Kr.MachineSystem;

// The work of one frame: what the bucket touches, and what becomes of it.
public partial class KrDiggingComponent
{
    private const TerrainDataState Pressed = TerrainDataState.TOUCHED | TerrainDataState.QUAD_STEEPNESS;
    private const TerrainDataState CutOpen = Pressed | TerrainDataState.EXCAVATED;

    private readonly List<KrTerrainTextureIndex> setVerticesMovement = [];

    private bool isInEarth, outerUnderside, innerContact, groundDust, isSupporting;

    /// <summary>A loader's bucket that is in the ground, which it fills with on level ground, too, until the wheels spin.</summary>
    public bool HoldsLoader => isFrontLoader && isInEarth;

    /// <summary>How much ground the bucket works in this frame.</summary>
    private int texelsInside;

    /// <summary>The share of the ground below the bucket that it works.</summary>
    private float cutShare;

    /// <summary>How far down the opening looks, from -1 (straight up) to 1.</summary>
    private float bucketDot;

    /// <summary>Where the bucket has been moving lately, of length 1; 0 while it rests.</summary>
    private Vector3 moveDir;

    /// <summary>Share up to which the bucket can be filled at its present tilt.</summary>
    private float maxFillState;

    /// <summary>The point that was found in the earth, and the ground above it.</summary>
    private float lowestEarthY, groundHeight;

    public override void UpdateComponent()
    {
        FollowMovement();
        LiftToCurl();
        bucketDot = firstPoint is null || secondPoint is null ? 0 : -KrMath.Direction(secondPoint.Position - firstPoint.Position).Y;
        isInEarth = outerUnderside = innerContact = groundDust = false;
        if (!IsOverTerrain())
        {
            texelsBelow = 0;
            if (isFrontLoader) HoldVehicleBack();
            StopPushingUp();
            RefuseToUnload();
            TellWhyItStops(canDig: false);
            return;
        }
        ShowIndicator();
        isSupporting = IsSupporting();
        FindEarth();
        if (isFrontLoader && !isSupporting) HoldVehicleBack();
        blockDownDirection = false;
        DropStrayBalls();
        float before = fillState;
        WorkGround();
        if (fillState != before) KrUIManager.RegisterFillState(this, Transform);
        BlockMovement();
        SlideOverGround();
        TellWhyItStops(canDig: true);
        if (unloadComponent) unloadComponent.Unload(fillState > 0 && IsTipped);
        if (flattenComponent) flattenComponent.IsEnabled = bucketDot > unloadDot;
        ShowEffects();
        if (KrDebugDraw.IsShown) DrawBucket();
    }

    /// <summary>What is in it falls out.</summary>
    private bool IsTipped => bucketDot > unloadDot || isFrontLoader && !isInEarth && bucketDot > loadStartDot && IsHeldFromTipping;

    /// <summary>Where a loader comes aslant to a truck, a corner of its bucket stands on the side before that is tipped.</summary>
    private bool IsHeldFromTipping => movementComponent && movementComponent.IsTouched && movementComponent.IsAskedToRetract;

    private bool IsOverTerrain()
    {
        foreach (Vector3 point in earthCheckPoints)
            if (KrTerrainManager.GetAnyTerrainAtWorldPosition(Transform.ToWorldPoint(point))) return true;
        return false;
    }

    private void RefuseToUnload()
    {
        if (fillState > 0 && unloadComponent && IsTipped) refusals.Tell(KrText.cantUnloadHere);
        if (flattenComponent) flattenComponent.IsEnabled = false;
    }

    /// <summary>A bucket that props its machine up does not dig.</summary>
    private bool IsSupporting() => movementComponent && movementComponent.isStabilizer
        && (Stands(movementComponent) || Array.Exists(movementComponent.connectedStabilizers, static leg => Stands(leg)));

    private static bool Stands(KrMovementComponent leg) => leg.IsStabilized || leg.IsAutoMoving;

    private void FindEarth()
    {
        lowestEarthY = float.MaxValue;
        groundHeight = KrTerrainManager.NoGround;
        Quaternion level = noRotationOnEarthChecks ? Turn.About(Vector3.UnitX, -Transform.Euler.X) : Quaternion.Identity;
        foreach (Vector3 point in earthCheckPoints)
        {
            Vector3 at = Transform.ToWorldPoint(Vector3.Transform(point, level));
            float height = KrTerrainManager.GetSmoothedHeightAtWorldPosition(at);
            if (at.Y > height) continue;
            lowestEarthY = at.Y;
            groundHeight = height;
            isInEarth = true;
            return;
        }
    }

    /// <summary>Goes over all texels below and around the bucket.</summary>
    private void WorkGround()
    {
        setVerticesMovement.Clear();
        bearingBefore = texelsBelow;
        texelsBelow = 0;
        texelsInside = 0;
        if (!meshRenderer) return;
        maxFillState = bucketDot < endLoadDot ? 0 : KrMath.InverseLerp(loadStartDot, fullLoadDot, bucketDot);
        Bounds around = meshRenderer.WorldBounds;
        var corner = new Vector3(around.Min.X + pointSize / 2, around.Max.Y, around.Min.Z + pointSize / 2);
        KrEarthLogicCommon.GetExactPixelPosition(ref corner);
        corner += new Vector3(0.005f, 0, 0.005f);   // rounding must not lead to the texel before
        int countX = (int)MathF.Ceiling(around.Size.X / terrainResolution), countZ = (int)MathF.Ceiling(around.Size.Z / terrainResolution);
        for (int i = 0; i < countX; i++)
            for (int j = 0; j < countZ; j++) WorkTexel(corner + new Vector3(i, 0, j) * terrainResolution, around.Min.Y - pointSize);
        cutShare = (float)texelsInside / Math.Max(1, countX * countZ);
    }

    private void WorkTexel(Vector3 at, float lowest)
    {
        if (!KrTerrainManager.GetStaticTerrainAtWorldPosition(at, out KrTerrain? cell)) return;
        KrTerrainTextureIndex texel = cell.GetTetxureIndices(at);
        at.Y = cell.GetSmoothedHeightAtTextureIndex(texel.x, texel.y);
        if (at.Y < lowest) return;
        if (KrDebugDraw.IsShown) DrawTexel(at);
        if (TouchesOutside(at)) PressOn(texel, at);
        if (isSupporting || !TouchesInside(at)) return;
        innerContact = true;
        texelsInside++;
        SlowArmDown();
        if (enableEarthMove && bucketDot > -0.3f && MathF.Abs(moveDir.Y) < 0.5f) PushAhead(texel, at);
        if (bucketDot < loadStartDot) Load(texel);
        else cell.AddStateAtTextureIndex(texel.x, texel.y, Pressed, true);
    }

    /// <summary>Moves a little earth one texel further, in each frame: at 30 frames a second half as much as at 60.</summary>
    private void PushAhead(in KrTerrainTextureIndex from, Vector3 at)
    {
        const float Portion = 0.02f;
        KrTerrainTextureIndex to = KrTerrainManager.GetStaticTerrainTextureIndices(at + moveDir * terrainResolution);
        if (!to.terrain || to == from || setVerticesMovement.Contains(to)) return;
        KrTerrain source = from.terrain!;
        if ((source.GetTopStateAtTextureIndex(from.x, from.y) & TerrainDataState.UNDIGABLE) != 0) return;
        GroundType type = source.GetSurfaceType(from.x, from.y);
        float moved = -source.SetHeightDeltaAtTextureIndex(from.x, from.y, -Portion, type, false);
        if (moved <= 0) return;
        source.AddStateAtTextureIndex(from.x, from.y, CutOpen, true);
        to.terrain.SetHeightDeltaAtTextureIndex(to.x, to.y, moved, type, false);
        to.terrain.AddStateAtTextureIndex(to.x, to.y, CutOpen, true);
        setVerticesMovement.Add(to);
        groundDust = true;
    }

    /// <summary>Takes ground into the bucket, if it is of the kind that is in there already.</summary>
    private void Load(in KrTerrainTextureIndex texel)
    {
        if (fillState >= maxFillState) return;
        KrTerrain cell = texel.terrain!;
        if ((cell.GetTopStateAtTextureIndex(texel.x, texel.y) & TerrainDataState.UNDIGABLE) != 0) return;
        if (!KrTerrainManager.staticToCargoTypeMapping.TryGetValue(cell.GetSurfaceType(texel.x, texel.y), out GroundType material)) return;
        if (containedMaterial != GroundType.NONE && containedMaterial != material) return;
        float depth = maxHeightChange;
        if (noRotationOnEarthChecks && isFrontLoader) depth = MathF.Min(depth, cell.GetHeightAtIndex(texel.x, texel.y) - lowestEarthY);
        if (depth < 0) return;

        float dug = -cell.SetHeightDeltaAtTextureIndex(texel.x, texel.y, -depth, GroundType.SOIL, false);
        if (dug <= 0) return;
        groundDust = true;
        cell.AddStateAtTextureIndex(texel.x, texel.y, CutOpen, true);
        TakeDug(dug * cell.HeightToVolumeMultiplier);
        containedMaterial = material;
    }
}
