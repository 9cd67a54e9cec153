using System.Collections;
using Kr.MachineSystem;
using Kr.Persistence;
using Kr.Pooling;
using Kr.Pooling.DynamicObject;
using Kr.Scene.GridSystem;
using Kr.VisualFx;

namespace Kr;

/// <summary>Owns all pools of things that come and go with the tiles of the world, and lets them work in each frame.</summary>
public sealed partial class KrPoolManager : KrManager<KrPoolManager>, IKrTileListener, IKrLoadingPart
{
    /// <summary>Metres within which parked cars are shown.</summary>
    private const float CarRange = 153;

    private const uint Colliders = 1000;

    /// <summary>
    /// What is seen is measured from here, and what is solid from there. Unless the scene names them, they are the camera and its pivot.
    /// </summary>
    public Transform? cameraOrigin, colliderOrigin;

    public float colliderRadius = 100;

    /// <summary>Parked cars, and where they stand. Content names them.</summary>
    public Func<KrStaticCarPool.PointToType[]> spawnPoints = static () => [];

    public Func<KrStaticCarData[]> staticCarDescriptors = static () => [];

    public bool staticRangePoolActive = true, colliderPoolActive = true, staticCarPoolActive = true, staticVegetationPoolActive = true,
        dynamicObjectPoolActive = true;

    /// <summary>No pool works, and the grid stands still.</summary>
    public bool debugBlockUpdate;

    private bool mapOpen, areCarsMade;
    private KrRangeMeshWrapper[] rangeMeshs = [];
    private int rangeMeshCheckIndex;
    private SceneObject? carShadowPlanes;

    public KrVisibleTileContainer VisibleTiles { get; } = new();

    public KrStaticRangePool StaticRagePool { get; private set; } = null!;

    public KrBoxColliderPool ColliderPool { get; private set; } = null!;

    public KrStaticCarPool StaticCarPool { get; private set; } = null!;

    public KrGroundPool GroundPool { get; private set; } = null!;

    public KrSceneryPool SceneryPool { get; } = new();

    public KrDynamicObjectPool DynamicObjectPool { get; } = new();

    private readonly KrStaticVegetationPool staticVegetationPool;

    public KrPoolManager() => staticVegetationPool = new(VisibleTiles);

    [Unused] public bool VegetationPoolActive => staticVegetationPoolActive;

    /// <summary>Null while it is switched off.</summary>
    public KrStaticVegetationPool? VegetationPool => staticVegetationPoolActive ? staticVegetationPool : null;

    public static KrSkidmarkManager? SkidMarkManager => KrVisualFxSystem.Instance ? KrVisualFxSystem.Instance.SkidMarkManager : null;

    /// <summary>All that the present tiles hold stands.</summary>
    public bool IsAtRest =>
        SceneryPool.IsComplete && ColliderPool.IsComplete && (!staticVegetationPoolActive || staticVegetationPool.IsComplete);

    public override IEnumerator Init()
    {
        if (KrCameraManager.Instance)
        {
            if (cameraOrigin is null && KrCameraManager.CurrentCamera) cameraOrigin = KrCameraManager.CurrentCamera.Transform;
            colliderOrigin ??= KrCameraManager.Instance.cameraPivot;
        }
        bool hasTiles = KrPersistenceManager.Instance && KrPersistenceManager.Instance.HasTiles;
        StaticRagePool = new KrStaticRangePool(cameraOrigin, VisibleTiles);
        ColliderPool = new KrBoxColliderPool(Object, colliderOrigin, hasTiles ? Colliders : 0, Colliders, colliderRadius);
        StaticCarPool = new KrStaticCarPool(colliderOrigin, [], []);
        GroundPool = new KrGroundPool(Object);
        yield return null;
    }

    public override IEnumerator SetInitialValues()
    {
        if (!KrAdministration.IsOnTestTrack)
        {
            RegisterForUpdateEvent(UpdateAction);
            RegisterForLateUpdateEvent(LateUpdateAction);
        }
        KrEvents.MapToggle += OnMapToggle;
        if (staticVegetationPoolActive) yield return staticVegetationPool.Init();
        if (dynamicObjectPoolActive && Resources.Exists<KrDynamicObjectPoolData>(KrDynamicObjectPool.POOL_DATA_PATH))
            yield return DynamicObjectPool.Init();
        yield return null;
    }

    /// <summary>Nothing of this company's world is left for the next.</summary>
    public override IEnumerator Stop()
    {
        UnregisterFromUpdateEvent(UpdateAction);
        UnregisterFromLateUpdateEvent(LateUpdateAction);
        KrEvents.MapToggle -= OnMapToggle;
        mapOpen = false;
        debugBlockUpdate = false;
        StaticRagePool.DisableAllNodes(unloadMesh: true);
        StaticRagePool.DeleteAllNodes();
        StaticCarPool.ClearPool();
        HideAllExtensions();
        ColliderPool.ForgetAll();
        SceneryPool.Clear();
        GroundPool.Clear();
        if (staticVegetationPoolActive) staticVegetationPool.ClearPool(clearData: true);
        if (dynamicObjectPoolActive) DynamicObjectPool.ClearPool();
        yield return null;
    }

    public void UpdateAction()
    {
        if (debugBlockUpdate || mapOpen) return;
        VisibleTiles.UpdateGridLod();
        if (colliderPoolActive) ColliderPool.UpdateRange();
        if (staticRangePoolActive) StaticRagePool.UpdateNodes();
        SceneryPool.UpdatePool();
        if (staticCarPoolActive) StaticCarPool.UpdateStaticCars();
        DynamicObjectPool.UpdatePool();
    }

    public void LateUpdateAction()
    {
        if (debugBlockUpdate || mapOpen) return;
        if (staticVegetationPoolActive) staticVegetationPool.UpdateVegetation();
        if (KrAdministration.IsCaptureMode || rangeMeshs.Length == 0 || !KrCameraManager.Instance) return;
        rangeMeshCheckIndex = (rangeMeshCheckIndex + 1) % rangeMeshs.Length;
        KrRangeMeshWrapper next = rangeMeshs[rangeMeshCheckIndex];
        if (cameraOrigin is not null) next.CheckInRange(cameraOrigin.Position, Clock.Delta);
        KrCameraFrustum frustum = KrCameraManager.Instance.CameraFrustum;
        if (frustum.hasChangedSinceLastFrame) foreach (KrRangeMeshWrapper wrapper in rangeMeshs) wrapper.CheckVisibility(frustum);
        else next.CheckVisibility(frustum); // it may have come into range in the last frame in which the camera moved
    }

    /// <summary>Fills the pools at once. For the loading screen, behind which a frame may take longer.</summary>
    public void TriggerUpdateAction()
    {
        int nodes = StaticRagePool.nodesPerFrame, looks = ColliderPool.nodesPerFrame, moves = ColliderPool.MovesPerFrame;
        StaticRagePool.nodesPerFrame = ColliderPool.nodesPerFrame = ColliderPool.MovesPerFrame = 50_000;
        UpdateAction();
        if (staticVegetationPoolActive) staticVegetationPool.PlaceAll();
        SceneryPool.PlaceAll();
        StaticRagePool.nodesPerFrame = nodes;
        ColliderPool.nodesPerFrame = looks;
        ColliderPool.MovesPerFrame = moves;
    }

    /// <summary>The world has been loaded: its cars and its large things are known from now on.</summary>
    void IKrLoadingPart.OnSceneStands()
    {
        GetStaticRangeObjects();
        if (areCarsMade) return;
        areCarsMade = true;
        StaticCarPool = new KrStaticCarPool(colliderOrigin, staticCarDescriptors(), spawnPoints()) { forwardRange = CarRange };
    }

    void IKrLoadingPart.OnAwaitGround() => TriggerUpdateAction();

    private void OnMapToggle(KrMapToggleArgs args) => SetMapOpen(args.open);
}
