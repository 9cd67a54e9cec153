using System.Collections;

namespace Kr.VisualFx;

/// <summary>
/// Draws all lens flares as one mesh, over the finished picture, and finds out which of them are hidden. Those that nobody sees for some
/// seconds leave the mesh until they are seen again.
/// </summary>
public sealed partial class QuellumBatch : KrManager<QuellumBatch>
{
    private const int FlareLayer = 30, AfterTheWorld = 10;

    /// <summary>The picture that the flares' shapes are in.</summary>
    public QuellumAtlas? _atlas;
    public KrQuellumPool? flarePool;

    /// <summary>Sees only the flares, on a plane that is two metres high.</summary>
    public Camera? FlareCamera;

    /// <summary>The camera whose lens it is.</summary>
    public Camera? GameCamera;

    public int raycastsPerTick = 15;
    public bool useCulling = true, debugMessages;

    /// <summary>Flares leave the mesh when so many have not been seen for so many seconds.</summary>
    public float cullFlaresAfterTime = 5;
    public int cullFlaresAfterCount = 5;
    public float reshowCulledFlaresAfter = 0.3f;

    internal Vector3 gameCameraPosition;

    /// <summary>The flares that take part have changed.</summary>
    internal bool dirty = true;

    private int rayCastCounter;
    private bool showsFlares = true;

    public List<Quellum> FlaresList { get; } = [];

    public override IEnumerator Init()
    {
        if (!FlareCamera) FlareCamera = MakeCamera();
        if (flarePool) flarePool.Init();
        if (!FindCamera()) Log.Warning("QuellumBatch: Could not find main camera.", Object);
        ReBuildGeometry();
        yield return null;
    }

    public override IEnumerator SetInitialValues()
    {
        RegisterForUpdateEvent(OnUpdate);
        RegisterForFixedUpdateEvent(OnFixedUpdate);
        RegisterForLateUpdateEvent(OnLateUpdate);
        yield break;
    }

    public override IEnumerator Stop()
    {
        UnregisterFromUpdateEvent(OnUpdate);
        UnregisterFromFixedUpdateEvent(OnFixedUpdate);
        UnregisterFromLateUpdateEvent(OnLateUpdate);
        ShowFlares(true);
        yield break;
    }

    private Camera MakeCamera()
    {
        var holder = new SceneObject("Flare camera", Object);
        holder.Transform.SetPose(new(0, 0, -5), Quaternion.Identity);
        return holder.Add<Camera>(static camera =>
        {
            camera.OrthographicSize = 1;
            camera.Far = 10;
            camera.Order = AfterTheWorld;
            camera.Background = Background.Overlay;
            camera.LayerMask = 1u << FlareLayer;
            camera.ShowsShadows = false;
            camera.Enabled = false; // until there is a flare to see
        });
    }

    private bool FindCamera()
    {
        Camera? current = KrCameraManager.CurrentCamera;
        if (!current) current = Camera.Main;
        GameCamera = current && current != FlareCamera ? current : null;
        return GameCamera;
    }

    internal void AddFlare(Quellum flare)
    {
        if (flare.place >= 0) return;
        flare.place = FlaresList.Count;
        FlaresList.Add(flare);
        dirty = true;
    }

    /// <summary>The last one takes its place.</summary>
    internal void RemoveFlare(Quellum flare)
    {
        if (flare.place < 0) return;
        Quellum last = FlaresList[^1];
        FlaresList[flare.place] = last;
        last.place = flare.place;
        FlaresList.RemoveAt(FlaresList.Count - 1);
        flare.place = -1;
        dirty = true;
    }

    /// <summary>The map, for example, is drawn without flares.</summary>
    public void ShowFlares(bool show) => showsFlares = show;

    /// <summary>Another camera, or one that has leapt: what is hidden from there must not flash up.</summary>
    public void SwitchCamera(Camera camera)
    {
        GameCamera = camera;
        gameCameraPosition = camera.Transform.Position;
        foreach (Quellum flare in FlaresList)
        {
            if (flare.DisabledPlayMode) continue;
            flare.OnFixedUpdateOcclusion();
            if (flare.occlusion.occluded) flare.occlusion.occlusionScale = 0;
        }
    }

    private void OnUpdate()
    {
        if (dirty) ReBuildGeometry();
    }

    /// <summary>Casts some rays in each step, for one flare after the other.</summary>
    private void OnFixedUpdate()
    {
        if (dirty || !GameCamera) return;
        gameCameraPosition = GameCamera.Transform.Position;
        for (int tests = 0; tests < raycastsPerTick && rayCastCounter < FlaresList.Count; rayCastCounter++)
        {
            Quellum flare = FlaresList[rayCastCounter];
            if (flare.isMachineFlare || !flare.RaycastPhysics || flare.distOccluded || flare.DisabledPlayMode) continue;
            flare.OnFixedUpdateOcclusion();
            tests++;
        }
        if (rayCastCounter >= FlaresList.Count) rayCastCounter = 0;
    }

    private void OnLateUpdate()
    {
        bool canSee = _atlas && _atlas.texture && showsFlares && (GameCamera || FindCamera()) && GameCamera!.IsActiveAndEnabled;
        bool isSeen = canSee && UpdateFlares();
        if (FlareCamera) FlareCamera.Enabled = isSeen;
    }
}
