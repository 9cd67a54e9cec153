using Kr.Scene.Terrain;
using Kr.Sound;

namespace Kr.MachineSystem;

/// <summary>
/// A bucket or shovel. While it is curled, the ground that stands in or above its inner boxes goes into it; its outer boxes press on the
/// ground and bear the machine. Its axis, from the first to the second point, looks out of its opening.
/// </summary>
public partial class KrDiggingComponent : KrMachineComponent
{
    public const float terrainResolution = KrTerrainManager.SITE_TERRAIN_RESOLUTION, halfTerrainResolution = terrainResolution / 2;

    /// <summary>Square metres of a texel: cubic metres in each metre of height.</summary>
    public const float vertexVolume = terrainResolution * terrainResolution;

    /// <summary>Metres by which the bucket's boxes count as larger than they are, on every side.</summary>
    public float pointSize = KrEarthLogicCommon.POINT_SIZE;

    public Transform? firstPoint, secondPoint;

    /// <summary>Teeth and edges of the bucket, in its own space: it digs while one of them is below the ground.</summary>
    public Vector3[] earthCheckPoints = [];

    /// <summary>The <see cref="earthCheckPoints"/> stay as low as they are, however the shovel is tilted.</summary>
    public bool noRotationOnEarthChecks;

    /// <summary>The bucket as it is seen. Its box in the world bounds the work of a frame.</summary>
    public MeshRenderer? meshRenderer;

    /// <summary>Boxes inside the bucket and around it. They need not be enabled.</summary>
    public List<BoxCollider> innerBoundTransforms = [], outerBoundTransforms = [];

    /// <summary>Outlet through which the bucket is emptied.</summary>
    public KrUnloadComponent? unloadComponent;

    /// <summary>The parts that move the bucket and the arm that carries it.</summary>
    public KrMovementComponent? movementComponent, forAndBackMovementComponent;

    /// <summary>The blade of the same machine; it works while the bucket is tipped.</summary>
    public KrFlattenComponent? flattenComponent;

    /// <summary>The machine can neither drive nor be left while the bucket hangs in the air.</summary>
    public bool checkGroundForFunctionSwitch, checkMachineExit;
    public KrMachineState checkMachineExitState = KrMachineState.Drive;

    public readonly KrComponentSoundDataHodler soundData = new();

    public override void InitComponent()
    {
        if (useOldVersion) CreateKDTrees();
        if (unloadComponent)
        {
            if ((unloadComponent.machineState & machineState) == 0)
                Log.Warning("unload component has different machine state than digging component. This might be a problem", Object);
            unloadComponent.SetFillStateProvider(this);
        }
        if (soundMovementDeltaThresholdNew > particleMovementDeltaThreshold)
            Log.Warning($"{machine.data.machineID}: soundMovementDeltaThreshold has to be smaller than "
                + "particleMovementDeltaThreshold to work. Please fix!", Object);
        OnSkillTreeChange();
        if (flattenComponent) flattenComponent.skipBreakOnUndiggable = true;
    }

    public override void OnMachineStateChange(KrMachineState lastState, KrMachineState newState)
    {
        if ((machineState & newState) != 0) BeginMovementWindow();
        else if (unloadComponent) unloadComponent.Unload(false); // a tipped bucket would seem to pour for ever
    }

    public override void ResetComponent(ResetObjectType setType) => lastPosition = Transform.Position;

    /// <summary>What carries the coupler that has taken the bucket moves it from now on.</summary>
    public override void OnComponentConnected(Transform? newParent, Vector3 connectedPos, Quaternion connectedRot)
    {
        movementComponent = Object.GetInParents<KrMovementComponent>();
        if (!isFrontLoader && movementComponent) forAndBackMovementComponent = movementComponent.ParentComponent;
    }

    /// <summary>A bucket can be taken off while it rests on something.</summary>
    public override bool CanDisconnect() =>
        movementComponent
        && (movementComponent.IsColliding || movementComponent.blockNegativeInput || movementComponent.blockPositiveInput);

    public override void OnSelfDestruct() => UI.KrUIManager.UnregisterFillState(this);
}
