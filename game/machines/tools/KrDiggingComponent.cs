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

    // What the bucket is

    public Transform? firstPoint, secondPoint;

    /// <summary>Teeth and edges of the bucket, in its own space: it digs while one of them is below the ground.</summary>
    public Vector3[] earthCheckPoints = [];

    /// <summary>The <see cref="earthCheckPoints"/> stay as low as they are, however the shovel is tilted.</summary>
    public bool noRotationOnEarthChecks;

    /// <summary>The bucket as it is seen. Its box in the world bounds the work of a frame.</summary>
    public MeshRenderer? meshRenderer;

    /// <summary>Boxes inside the bucket and around it. They need not be enabled.</summary>
    public List<BoxCollider> innerBoundTransforms = [], outerBoundTransforms = [];

    /// <summary>Metres by which the bucket's boxes count as larger than they are, on every side.</summary>
    public float pointSize = KrEarthLogicCommon.POINT_SIZE;

    /// <summary>Outlet through which the bucket is emptied.</summary>
    public KrUnloadComponent? unloadComponent;

    /// <summary>The parts that move the bucket and the arm that carries it.</summary>
    public KrMovementComponent? movementComponent, forAndBackMovementComponent;

    /// <summary>The blade of the same machine; it works while the bucket is tipped.</summary>
    public KrFlattenComponent? flattenComponent;

    /// <summary>The shovel of a wheel loader: in the earth it holds its vehicle back.</summary>
    public bool isFrontLoader;

    // How it digs

    /// <summary>Cubic metres that the bucket holds, before skills.</summary>
    public float fillAmount = 1;

    /// <summary>Metres dug from one texel in one frame.</summary>
    public float maxHeightChange = 0.7f;

    /// <summary>Metres that the teeth can be pressed into ground that the bucket doesn't take in.</summary>
    public float deepestCut = 0.5f;

    /// <summary>
    /// Share of the arm's speed that the earth takes in each frame in which the bucket cuts in full: a steady pull in place of the stops.
    /// </summary>
    public float resistance;

    /// <summary>In the earth the arm stops, and the bucket loses speed, again and again.</summary>
    public bool slowDownForAndBackMovement = true, slowDownInEarth = true;

    /// <summary>Share of its speed that the bucket keeps.</summary>
    public float slowDownAmount = 0.5f;

    /// <summary>The bucket pushes some earth ahead while it cuts without loading.</summary>
    public bool enableEarthMove;

    /// <summary>
    /// How far down the opening looks, from -1 (straight up) to 1: below the first it begins to load and below the second it can be filled
    /// up, but not below the third; above the fourth it tips out.
    /// </summary>
    public float loadStartDot = -0.2f, fullLoadDot = -0.5f, endLoadDot = -1, unloadDot = 0.5f;

    /// <summary>The boom is borne by the ground while the opening looks less far down than this.</summary>
    public float outerBlockDownDot = 0.5f;

    /// <summary>The ground that the bucket presses on bears the machine.</summary>
    public bool enablePushupCollider = true;

    /// <summary>Metres below the ground at which the shovel stops its vehicle.</summary>
    public float customBreakForceMaxHeight = 0.5f;

    // When it keeps its driver

    /// <summary>The machine can neither drive nor be left while the bucket hangs in the air.</summary>
    [Unused] public bool checkGroundForFunctionSwitch, checkMachineExit;
    public KrMachineState checkMachineExitState = KrMachineState.Drive;

    // What is seen and heard of it

    /// <summary>Dust and clods.</summary>
    public KrSoilUnloadParticleComponent? particleFx;

    /// <summary>Metres per second by which the bucket's speed must change for a cloud of dust, and for an impact to be heard.</summary>
    public float particleMovementDeltaThreshold = 2, soundMovementDeltaThresholdNew = 1;

    /// <summary>Seconds between the hardest jerk and its sound.</summary>
    public float soundEventDelay = 0.2f;

    /// <summary>Marks the ground below the bucket, seen straight down from a point in its own space. Its size is in metres.</summary>
    public bool showIndicator = true;
    public Vector3 indicatorRayOffset;
    public float indicatorSize = 0.3f;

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
        leansAside = false; // who drives leaves what the bucket leant on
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
