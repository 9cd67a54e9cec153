using System.Collections;
using static Kr.KrInputManager;
using static Kr.KrKeyboardInputBehaviour;

namespace Kr;

// The camera of the map: high above the world, with north up. The game stands still meanwhile, so it moves in unscaled time.
public partial class KrCameraManager
{
    public sealed class MapCamConfiguration
    {
        public float farClipPlane = 1500;

        /// <summary>How far the ground moves under a dragging finger.</summary>
        public float distanceMultiplier = 1.6f;

        /// <summary>Metres per second: of a drag, and of the stick at the highest and lowest place.</summary>
        public float maxVelocity = 1500, maxControllerVeloctiy = 1500, minControllerVelocity = 200;

        /// <summary>How slowly the view gains and loses speed: left alone, dragged, and pushed back from the edge.</summary>
        public float inertiaDefault = 30, inertiaOnInput = 3, inertiaBounds = 10;

        /// <summary>Metres from the ground, and metres for a pinch of 1.</summary>
        public float zoomMin = 200, zoomMax = 500, zoomSpeed = 350, zoomSpeedController = 25, zoomSmoothing = 5;

        /// <summary>Tilt of the view in degrees, by its distance from the ground.</summary>
        public Curve tiltAngle = Curve.Linear(200, 55, 500, 75);

        /// <summary>What drags hold on to.</summary>
        public Plane groundPlane = new(Vector3.UnitY, -37);

        /// <summary>Where the view may go, at the lowest and highest place.</summary>
        public Vector3 floorBoundsMin = new(-2100, 40, -1300), floorBoundsMax = new(900, 40, 600), highBoundsMin = new(-2100, 40, -1300),
            highBoundsMax = new(900, 40, 600);

        public float boundsBounciness = 10;

        /// <summary>Whether the gamepad leaves the map alone, because it moves something else.</summary>
        public bool blockControllerInput;

        internal Vector3 mapCamTarget, velocity, delta, guiPos, jumpPosition;
        internal bool gotInput;
        internal Routine? jumpCoroutine;
    }

    /// <summary>Metres that a glide may end short of its goal.</summary>
    private const float GlideEnd = 2;

    /// <summary>How much one notch of the wheel is of a pinch.</summary>
    private const float WheelStep = 0.08f;

    /// <summary>The icons of the map appear once the view is turned north to within so many degrees.</summary>
    private const float FacesNorth = 1;

    public MapCamConfiguration mapCamConfiguration = new();

    private float shadowDistanceBefore;
    private bool wasDistanceApart;

    public bool MapCameraActive { get; private set; }

    public void EnableMapCamera(bool enable)
    {
        if (enable == MapCameraActive) return;
        if (enable) EnterMap();
        else LeaveMap();
        uint npcs = 1u << (int)KrLayer.NPC_Systems;
        mainCamera!.LayerMask = enable ? mainCamera.LayerMask & ~npcs : mainCamera.LayerMask | npcs;
    }

    private void EnterMap()
    {
        cameraUpdateAction = UpdateMapTarget;
        TakeBackPivot();
        mapCamConfiguration.mapCamTarget = CurrentTarget ? CurrentTarget.Transform.Position : cameraPivot!.Position;
        mapCamConfiguration.velocity = Vector3.Zero;
        TargetLookAngle = rise = 0;
        zoomDistanceTarget = mapCamConfiguration.zoomMax * 0.5f;
        wasDistanceApart = DistanceCamera.Enabled;
        DistanceCamera.Enabled = false;
        mainCamera!.Far = mapCamConfiguration.farClipPlane;
        shadowDistanceBefore = PictureSettings.ShadowDistance;
        MapCameraActive = true;
    }

    private void LeaveMap()
    {
        MapCameraActive = false;
        mapCamConfiguration.jumpCoroutine?.Stop();
        mapCamConfiguration.jumpCoroutine = null;
        if (CurrentTarget && CurrentTarget.isStatic) cameraPivot!.SetParent(CurrentTarget.Transform);
        PictureSettings.ShadowDistance = shadowDistanceBefore;
        ReturnToMachine();
        ResetLens();
        DistanceCamera.Enabled = wasDistanceApart;
    }

    /// <summary>The distance may have a camera of its own. The map is drawn by one.</summary>
    private KrDrawDistance DistanceCamera => mainCamera!.Get<KrDrawDistance>()!;

    private void UpdateMapTarget(float deltaTime)
    {
        if (!MapCameraActive) return;
        if (mapCamConfiguration.jumpCoroutine is not { IsDone: false }) MapCamTranslate();
        MapCamRotate(Clock.UnscaledDelta);
    }

    private void MapCamTranslate()
    {
        MapCamConfiguration map = mapCamConfiguration;
        Vector3 inertia = new(map.inertiaDefault), drag = Vector3.Zero;
        if (map.gotInput || Touches.All.Count > 0)
        {
            drag = DragOnGround(map);
            inertia = new(map.inertiaOnInput);
        }
        Vector3 push = PushFromEdge(map, ref inertia);
        if (gotControllerInput)
        {
            float height = (zoomDistance - map.zoomMin) / (map.zoomMax - map.zoomMin);
            map.mapCamTarget += (controllerInput * KrGlide.Lerp(map.minControllerVelocity, map.maxControllerVeloctiy, height) + push)
                * Clock.UnscaledDelta;
            return;
        }
        Vector3 change = drag + push - map.velocity;
        map.velocity += new Vector3(change.X / inertia.X, change.Y, change.Z / inertia.Z);
        if (map.velocity.Length() > map.maxVelocity) map.velocity = Vector3.Normalize(map.velocity) * map.maxVelocity;
        map.mapCamTarget += map.velocity * Clock.UnscaledDelta;
        map.delta = Vector3.Zero;
    }

    /// <summary>The speed at which the ground follows the finger.</summary>
    private Vector3 DragOnGround(MapCamConfiguration map)
    {
        if (Clock.UnscaledDelta == 0) return Vector3.Zero;
        Ray ray = mainCamera!.ViewRay(new(map.guiPos.X, map.guiPos.Z));
        float slope = Plane.DotNormal(map.groundPlane, ray.Direction);
        if (slope >= 0) return Vector3.Zero; // the sky
        float distance = -Plane.DotCoordinate(map.groundPlane, ray.Origin) / slope;
        return Vector3.Transform(-map.delta / Clock.UnscaledDelta * (distance * map.distanceMultiplier),
            Turn.Euler(0, Turn.ToEuler(cameraPivot!.LocalRotation).Y, 0));
    }

    private Vector3 PushFromEdge(MapCamConfiguration map, ref Vector3 inertia)
    {
        float height = KrMath.InverseLerp(map.zoomMin, map.zoomMax, zoomDistance);
        Vector3 low = KrGlide.Lerp(map.floorBoundsMin, map.highBoundsMin, height);
        Vector3 high = KrGlide.Lerp(map.floorBoundsMax, map.highBoundsMax, height);
        Vector3 push = Vector3.Clamp(map.mapCamTarget, low, high) - map.mapCamTarget;
        if (push.X != 0) inertia.X = map.inertiaBounds;
        if (push.Z != 0) inertia.Z = map.inertiaBounds;
        return push with { Y = 0 } * map.boundsBounciness;
    }

    private void MapCamRotate(float deltaTime)
    {
        zoomDistance = KrGlide.Lerp(zoomDistance, zoomDistanceTarget, mapCamConfiguration.zoomSmoothing * deltaTime);
        PictureSettings.ShadowDistance = 2 * zoomDistance;
        TargetTiltAngle = mapCamConfiguration.tiltAngle.Evaluate(zoomDistance);
        LerpTiltAngle(5 * deltaTime);
        LerpLookAngle(TargetLookAngle, 3 * deltaTime);
        ApplyTiltAndLook(5);
        bool facesNorth = MathF.Abs(Turn.Difference(0, Turn.ToEuler(cameraPivot!.Rotation).Y)) < FacesNorth;
        if (facesNorth && UI.KrUIMapController.Instance) UI.KrUIMapController.Instance.RegisterUpdate();
        CameraTransform!.Position = Vector3.Transform(new Vector3(0, 0, -zoomDistance), cameraPivot!.Rotation)
            + mapCamConfiguration.mapCamTarget;
    }

    private void UpdateMapZoom(float step, float speed) => zoomDistanceTarget =
        Math.Clamp(zoomDistanceTarget - step * speed, mapCamConfiguration.zoomMin, mapCamConfiguration.zoomMax);

    private static readonly KeyCode[] mapKeys =
    [
        .. KeysOf(InputData.AXIS_THUMBSTICKLEFT_VERTICAL, InputData.AXIS_THUMBSTICKLEFT_HORIZONTAL),
        .. KeysOf(InputData.AXIS_THUMBSTICKRIGHT_VERTICAL, InputData.AXIS_THUMBSTICKRIGHT_HORIZONTAL),
        KeysOf(InputData.AXIS_TRIGGER_LEFT).Positive, KeysOf(InputData.AXIS_TRIGGER_RIGHT).Positive,
    ];

    /// <summary>Some key that moves the map went down.</summary>
    internal static bool IsMapKeyPressed => Array.Exists(mapKeys, KrKeys.WentDown);

    /// <summary>On the keyboard the arrows move the map, too.</summary>
    private static void AddArrowKeys(ref float horizontal, ref float vertical)
    {
        horizontal = Math.Clamp(horizontal + MapInput.GetAxis(InputData.AXIS_THUMBSTICKRIGHT_HORIZONTAL), -1, 1);
        vertical = Math.Clamp(vertical + MapInput.GetAxis(InputData.AXIS_THUMBSTICKRIGHT_VERTICAL), -1, 1);
    }

    /// <summary>One notch of the wheel is 1.</summary>
    internal void ZoomMapByWheel(float notches) { if (MapCameraActive) UpdateMapZoom(notches * WheelStep, mapCamConfiguration.zoomSpeed); }

    /// <summary>Zooms by the shoulder buttons and the triggers.</summary>
    private void ZoomMapByGamepad()
    {
        float step = (MapInput.GetAxis(InputData.AXIS_TRIGGER_RIGHT) - MapInput.GetAxis(InputData.AXIS_TRIGGER_LEFT))
            * Clock.UnscaledDelta;
        if (MapInput.GetButton(InputData.BUTTON_BUMPER_LEFT)) step -= 0.013f;
        if (MapInput.GetButton(InputData.BUTTON_BUMPER_RIGHT)) step += 0.013f;
        UpdateMapZoom(step, mapCamConfiguration.zoomSpeedController);
    }

    private void DragMap(Vector2 delta, Vector2 position)
    {
        mapCamConfiguration.guiPos = new(position.X, 0, position.Y);
        mapCamConfiguration.delta = new(delta.X, 0, delta.Y);
        mapCamConfiguration.gotInput = true;
    }

    /// <summary>Glides to a place. A distance of 0 keeps the present one.</summary>
    public void MapCamJumpToPosition(Vector3 position, float zoom)
    {
        if (!MapCameraActive) return;
        mapCamConfiguration.jumpPosition = position;
        if (zoom != 0) zoomDistanceTarget = Math.Clamp(zoom, mapCamConfiguration.zoomMin, mapCamConfiguration.zoomMax);
        mapCamConfiguration.jumpCoroutine?.Stop();
        mapCamConfiguration.jumpCoroutine = StartRoutine(MapCamLerp());
    }

    /// <summary>Looks at a place without gliding there.</summary>
    public void MapCamShow(Vector3 position, float zoom)
    {
        if (!MapCameraActive) return;
        mapCamConfiguration.mapCamTarget = position;
        zoomDistanceTarget = Math.Clamp(zoom, mapCamConfiguration.zoomMin, mapCamConfiguration.zoomMax);
    }

    private IEnumerator MapCamLerp()
    {
        MapCamConfiguration map = mapCamConfiguration;
        while (true)
        {
            float left = KrUtil.Distance2d(map.mapCamTarget, map.jumpPosition);
            map.mapCamTarget = KrGlide.Lerp(map.mapCamTarget, map.jumpPosition, Clock.UnscaledDelta * map.maxVelocity / 750);
            yield return null;
            if (left <= GlideEnd) yield break;
        }
    }
}
