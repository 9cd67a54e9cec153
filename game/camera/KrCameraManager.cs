using System.Collections;
using Kr.MachineSystem;
using static Kr.KrAdministration;
using static Kr.KrInputManager;

namespace Kr;

/// <summary>Owns the camera and its pivot. One action at a time moves it in each late frame, mostly the current view.</summary>
public partial class KrCameraManager : KrManager<KrCameraManager>
{
    /// <summary>Metres that no view moves in a frame, however fast the machine.</summary>
    private const float Leap = 60;

    private static readonly ShaderValue cameraRollCorrection = "_cameraRollCorrection";

    /// <summary>The camera that draws the world. It hangs on the pivot; both are made at the start unless the scene brings them.</summary>
    public Camera? mainCamera;
    public Transform? cameraPivot;

    /// <summary>The camera of the interface, where it has one.</summary>
    [Unused] public Camera? uiCamera;

    public KrCameraCollisionCheck? cameraCollision;
    public KrCameraResolution cameraResolution = new();

    /// <summary>What moves the camera now; it is given the frame's time.</summary>
    private Action<float>? cameraUpdateAction;

    // The left stick, as the map and the garage use it.
    private Vector3 controllerInput;
    private bool gotControllerInput;
    private Vector3 camPositionBuffered, camForwardBuffered;
    private bool cameraControllActive;

    /// <summary>The camera that shows the world; null in a game without a picture.</summary>
    [AliveOrNull] public static Camera? CurrentCamera => Instance ? Instance.mainCamera.OrNull() : null;

    [AliveOrNull] public static Camera? UICamera => Instance ? Instance.uiCamera.OrNull() : null;

    /// <summary>Where the camera was at the end of the frame before.</summary>
    public static Vector3 CameraPositionBuffered => Instance ? Instance.camPositionBuffered : default;

    public static Vector3 CameraForwardBuffered => Instance ? Instance.camForwardBuffered : Vector3.UnitZ;

    /// <summary>The last frame showed quite another place: nobody knows yet who was about there.</summary>
    public static bool HasLeapt { get; private set; }

    /// <summary>The player turns the camera with the sticks: machines must not listen to them meanwhile.</summary>
    public static bool CameraControllActive => Instance && Instance.cameraControllActive;

    /// <summary>What the camera sees, renewed in each late frame.</summary>
    public KrCameraFrustum CameraFrustum { get; } = new();

    /// <summary>The camera's own object, moved by views that need no pivot.</summary>
    public Transform? CameraTransform { get; set; }

    public override IEnumerator Init()
    {
        BuildCamera();
        if (KrInputManager.Instance) ListenToGestures(KrInputManager.Instance);
        cameraCollision!.Init();
        ResetLens();
        SetCameraCullingLayers();
        cameraResolution.Init();
        KrEvents.MachineModeSwitched.Subscribe(OnMachineModeSwitched);
        yield return null;
    }

    private void BuildCamera()
    {
        cameraPivot ??= new SceneObject("Camera pivot", Object).Transform;
        if (!mainCamera) mainCamera = new SceneObject("Camera", cameraPivot.Object) { Tag = "MainCamera" }.Add<Camera>();
        if (!mainCamera!.Get<KrDrawDistance>()) mainCamera.Object.Add<KrDrawDistance>(static distance => distance.Enabled = false);
        if (!cameraCollision) cameraCollision = Object.GetOrAdd<KrCameraCollisionCheck>();
        CameraTransform ??= mainCamera!.Transform;
    }

    public override IEnumerator SetInitialValues()
    {
        KrEvents.GameStarted += OnGameStartedEvent;
        yield return null;
    }

    private void OnGameStartedEvent(KrGameStartedArgs args)
    {
        if (!args.gameStarted) return;
        RegisterForUpdateEvent(OnUpdate);
        RegisterForLateUpdateEvent(OnLateUpdate);
        KrEvents.GameStarted -= OnGameStartedEvent;
    }

    public override IEnumerator Stop()
    {
        KrEvents.GameStarted -= OnGameStartedEvent;
        UnregisterFromUpdateEvent(OnUpdate);
        UnregisterFromLateUpdateEvent(OnLateUpdate);
        HasLeapt = false;
        if (externCameraActionActive) ResetCameraAction(waitForNextAction: false); // whoever leaves in a film doesn't come back into it
        TakeBackPivot();
        cameraPivot!.LocalPosition = Vector3.Zero;
        yield return null;
    }

    protected override void OnDestroy()
    {
        KrEvents.MachineModeSwitched -= OnMachineModeSwitched;
        KrEvents.GameStarted -= OnGameStartedEvent;
    }

    private void OnUpdate()
    {
        if (!MapCameraActive) UpdateCameraRoll();
        if (IsControllerActive || MapCameraActive) MapControllerInput();
        else gotControllerInput = false; // a key may still be held that moved the map, or a stick that is no longer asked
        if (DevelopmentBuild && !externCameraActionActive && KrKeys.WentUp(KeyCode.P)) ToggleDebugCamera();
    }

    private void OnLateUpdate()
    {
        bool isUnscaled = VehicleHallActive || externCameraActionActive && externCameraActionUnscaled;
        UpdateCameraTarget(isUnscaled ? Clock.UnscaledDelta : Clock.Delta);
        Transform view = mainCamera!.Transform;
        HasLeapt = !KrUtil.InRadius(camPositionBuffered, view.Position, Leap);
        camPositionBuffered = view.Position;
        camForwardBuffered = view.Forward;
        CameraFrustum.UpdatePlanes(mainCamera);
        ClearView(Clock.UnscaledDelta);
        ShaderGlobals.Values.Set(cameraRollCorrection, Matrix4x4.CreateRotationZ(Turn.ToEuler(view.Rotation).Z * (MathF.PI / 180)));
    }

    private void UpdateCameraTarget(float deltaTime)
    {
        if (GameLoading || !GameStarted) return;
        UpdateCameraControl();
        cameraUpdateAction?.Invoke(deltaTime);
    }

    /// <summary>The usual action: the current view of the machine.</summary>
    public void UpdateMachineTarget(float deltaTime)
    {
        if (!CurrentTarget) return;
        zoomDistance = KrGlide.Lerp(zoomDistance, zoomDistanceTarget, CurrentTarget.zoomSmoothing * deltaTime);
        LookForTrailer(deltaTime);
        Rise(deltaTime);
        CurrentTarget.UpdateCamera(deltaTime);
    }

    /// <summary>Moves the view after its machine was placed elsewhere; at once, the camera arrives together with it.</summary>
    public void UpdateMachineTarget(bool instant) => UpdateMachineTarget(instant ? 1 : Clock.Delta);

    public void SetCameraPivotWorldSpace(Vector3? position = null, Quaternion? rotation = null)
    {
        if (position is { } place) cameraPivot!.Position = place;
        if (rotation is { } turn) cameraPivot!.Rotation = turn;
    }

    public void ResetCameraPivotLocal() => cameraPivot!.SetLocalPose(Vector3.Zero, Quaternion.Identity);

    /// <summary>Takes the pivot from whatever it hangs on.</summary>
    internal void TakeBackPivot() => cameraPivot?.SetParent(Transform);

    internal void TakeBackPivotFrom(Transform place)
    {
        if (cameraPivot?.Parent == place) TakeBackPivot();
    }
}
