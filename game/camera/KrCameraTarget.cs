using Kr.Localization;
using Kr.MachineSystem;

namespace Kr;

/// <summary>One way of looking at a machine in one of its states. Most only set angles and distance for the manager.</summary>
public abstract class KrCameraTarget : KrMachineComponent
{
    public KrCameraType type = KrCameraType.Unknown;

    /// <summary>The view to begin with in its state.</summary>
    public bool defaultForState;

    /// <summary>Metres from the target.</summary>
    public float zoomMin = 4, zoomMax = 25;

    /// <summary>Where the view comes to rest until the player has chosen another distance; 0 for the shortest.</summary>
    public float zoomAtStart;

    /// <summary>Metres for a pinch of 1; a notch of the wheel counts for about 0.08.</summary>
    public float zoomSpeed = 1;

    /// <summary>How fast the distance follows its goal, per second.</summary>
    public float zoomSmoothing = 0.3f;

    /// <summary>Lowest angle from which the view looks down, in degrees, by distance.</summary>
    public Curve tiltImpact = new();

    /// <summary>Degrees from which the view looks down until the player has chosen others; 0 for the lowest.</summary>
    public float tiltAtStart;

    /// <summary>What the driver works with: the player comes nearer to see it, and nothing may stand before it.</summary>
    public Transform? tool;

    /// <summary>The body whose speed counts, for views that follow how the machine drives.</summary>
    public Body? targetRigidbody;

    /// <summary>The view's name for the player.</summary>
    public KrText cameraName = KrText.CameraTargetOrbit;

    // Where the camera manager's goals stood when the view was left; the yaw is that from the machine's heading.
    private float lookAngle, tiltAngle, zoomDistance;

    /// <summary>The camera hangs on this object instead of circling around it.</summary>
    public bool isStatic { get; protected set; }

    /// <summary>The view that its state returns to.</summary>
    public bool Selected { get; set; }

    /// <summary>The view was in use before and knows how it was left.</summary>
    public bool SavedSwitchData { get; private set; }

    internal float UsualZoom => MathF.Max(zoomAtStart, zoomMin);

    /// <summary>Adds the places that the player has to see besides his machine.</summary>
    public virtual void AddSeen(List<Vector3> places) { }

    /// <summary>How much farther away the view stands now than the player has chosen, as a share of that distance.</summary>
    public virtual float DrawBack { get; protected set; }

    /// <summary>Degrees by which the view looks down more steeply than the player has chosen.</summary>
    public virtual float Lean { get; protected set; }

    /// <summary>Degrees by which the camera looks down: at its target, or over it at what lies beyond.</summary>
    /// <param name="tilt">Those down to the target.</param>
    /// <param name="toFoot">Those down to the foot of the machine's near end.</param>
    public virtual float LooksDown(float tilt, float toFoot) => tilt;

    /// <summary>Degrees from bottom to top.</summary>
    public float FieldOfView => 60;

    public KrText CameraName => cameraName;

    /// <summary>km/h, negative backwards.</summary>
    public float TargetSpeed => targetRigidbody ? Vector3.Dot(targetRigidbody.Velocity, targetRigidbody.Transform.Forward) * 3.6f : 0;

    /// <summary>The game may turn this view to show something.</summary>
    public virtual bool AllowLookAt => false;

    protected static KrCameraManager Manager => KrCameraManager.Instance;

    /// <summary>Place of this kind of view among the others.</summary>
    public abstract int GetOrder();

    public static int Compare(KrCameraTarget a, KrCameraTarget b) => a.GetOrder().CompareTo(b.GetOrder());

    /// <summary>The view's work in each frame while it is current.</summary>
    public virtual void UpdateCamera(float deltaTime) { }

    /// <summary>The view has become current, or its machine has been placed elsewhere.</summary>
    public virtual void SetActive() { }

    /// <summary>The view was left, or taken away while it was current.</summary>
    public virtual void OnTargetLeft() { }

    public virtual void OnCameraDeactivated() { }

    /// <summary>The player comes back from the map or the garage.</summary>
    public virtual void LookAhead() { }

    public virtual void OnPinch(float localDeltaScale) { }

    public virtual void OnPinchStart(float localDeltaScale) { }

    /// <summary>The player drags over the world, by thousandths of the screen.</summary>
    public virtual void OnSinglePan(Vector2 delta) { }

    public virtual void OnDoublePan(Vector2 delta) { }

    public virtual void OnSingleTap(Vector2 screenPosition) { }

    public virtual void OnDoubleTap(Vector2 screenPosition) { }

    [Unused] public virtual void OnLongPress(Vector2 screenPosition) { }

    public virtual void OnPress(Vector2 screenPosition) { }

    public virtual void OnRelease(Vector2 screenPosition) { }

    /// <summary>Leaves the view and remembers how it stood.</summary>
    public void DeactivateCamera()
    {
        lookAngle = Turn.Difference(MachineYaw, Manager.TargetLookAngle);
        tiltAngle = Manager.TargetTiltAngle;
        zoomDistance = Math.Clamp(Manager.ZoomGoal, zoomMin, zoomMax);
        SavedSwitchData = true;
        OnCameraDeactivated();
        OnTargetLeft();
    }

    /// <summary>The player has chosen the view that he has already: he wants it as it was before he turned it.</summary>
    public virtual void BeginAnew() => SavedSwitchData = false;

    /// <summary>Lets the camera glide to where this view was left.</summary>
    protected void ReturnToSavedView() => Manager.SetCameraTo(tiltAngle, Turn.Wrap(MachineYaw + lookAngle), zoomDistance);

    private float MachineYaw => Turn.ToEuler(machine.GetRotation()).Y;

    /// <summary>The machine has been placed elsewhere while the view is current.</summary>
    protected virtual void FollowMachine() => SetActive();

    public override void OnSetMachine(SetObjectParams setParams, ResetObjectType setType)
    {
        if (setType != ResetObjectType.ResetFunction && IsStateActive && Manager && Manager.CurrentTarget == this) FollowMachine();
    }

    protected override void OnDisable()
    {
        if (!Manager) return;
        Manager.TakeBackPivotFrom(Transform); // otherwise the camera would go with the machine
        if (Manager.CurrentTarget == this) OnTargetLeft();
    }
}
