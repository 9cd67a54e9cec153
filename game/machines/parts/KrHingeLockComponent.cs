/*
 * Holds a hinged part near its rest angle by a spring in its joint, or lets it swing with damping
 * alone. LockHinge sets both states, and start, target part, manual switch, reset, switching off
 * and restoring all go through it. Locking takes two stages: the spring first draws the part back,
 * then FixedUpdateComponent fixes the axis once the angle is close enough. InitComponent has to
 * run before that, since it finds the joint and measures the rest angle. Saved games keep the lock
 * and the pose relative to the machine.
 */
using Kr.Persistence;
using Kr.Sound;

namespace Kr.MachineSystem;

/// <summary>A flap or hose on a hinge: it is either held at its rest angle or hangs freely.</summary>
public sealed class KrHingeLockComponent : KrMachineComponent
{
    public bool startLocked = true;

    /// <summary>A part that frees the hinge when it has passed a state, and locks it on its way back.</summary>
    [Unused] public KrMachineComponent? targetComponent;
    /// <summary>
    /// State of the target part below which the hinge locks and above which it is freed. With 0.5,
    /// a state of 0.6 frees it, 0.4 locks it, and exactly 0.5 leaves it as it is.
    /// </summary>
    [Unused] public float lockState;

    [Unused] public bool overrideCenterOfMass;
    public Vector3 centerOfMass = new(0, -0.05f, 0);

    /// <summary>Degrees between which the free hinge swings.</summary>
    public bool hasLimits = true;
    public float minAngle = 5, maxAngle = 85;
    public float limitsSpring = 100, bounce, limitsDamper = 0.5f;

    public float freeDamper = 0.5f, freeMaxForce = 1, freeAngularDrag = 2.5f;
    public float snapSpring = 10, snapDamper = 0.5f, snapMaxForce = 20, snapAngularDrag = 0.05f;

    /// <summary>A locked hinge is fixed for good once it is so many degrees from its rest angle.</summary>
    public float lockCloseEnoughAngle = 1;

    /// <summary>The hinge is locked when the machine is switched off.</summary>
    [Unused] public bool resetOnExit;

    /// <summary>A freed part is given a push.</summary>
    [Unused] public bool applyInitialForce;
    public float initialForce = -0.5f;

    public readonly KrComponentSoundDataHodler soundData = new();

    private ConfigurableJoint? confJoint;
    private Body? rigidBody;
    private Transform? parent;
    private Collider? colliderToDisable;
    private float initAngle;
    /// <summary>
    /// While set, the target part no longer locks the hinge, though it can still free it.
    /// </summary>
    private bool manualOverride;

    public bool isLocked { get; private set; }

    private JointMotion FreeMotion => hasLimits ? JointMotion.Limited : JointMotion.Free;

    public override void InitComponent()
    {
        confJoint = Get<ConfigurableJoint>();
        rigidBody = Get<Body>();
        colliderToDisable = Get<Collider>();
        if (!confJoint || !rigidBody)
        {
            Log.Error("Set the configurable joint reference in the inspector to avoid mixups!", Object);
            Enabled = false;
            return;
        }
        parent = confJoint.ConnectedBody ? confJoint.ConnectedBody.Transform : null;
        confJoint.LowAngularXLimit = new(minAngle, bounce);
        confJoint.HighAngularXLimit = new(maxAngle, bounce);
        confJoint.AngularXLimitSpring = new(limitsSpring, limitsDamper);
        if (overrideCenterOfMass) rigidBody.CenterOfMass = centerOfMass;
        // The rest angle is whatever angle the part has to its parent at this moment; later steps
        // compare against it.
        initAngle = AngleToParent;
        confJoint.AngularXMotion = FreeMotion;
        LockHinge(startLocked, preventAudio: true, isRestore: true);
    }

    /// <summary>
    /// The angle has no sign: 10 degrees to either side both give 10. Rounding can bring the dot
    /// product of two unit vectors just above 1, where Acos would return NaN, hence the clamp.
    /// </summary>
    private float AngleToParent => parent is null ? 0
        : float.RadiansToDegrees(MathF.Acos(Math.Clamp(Vector3.Dot(Transform.Forward, parent.Forward), -1, 1)));

    public override void FixedUpdateComponent()
    {
        if (!confJoint) return;
        // With a rest angle of 30 and a limit of 1, the axis is fixed at 29.4 degrees but not yet
        // at 28. Without a parent the spring alone holds the part.
        if (isLocked && parent is not null && MathF.Abs(initAngle - AngleToParent) < lockCloseEnoughAngle)
            confJoint.AngularXMotion = JointMotion.Locked;
        // A special kind of moving part does not count.
        if (targetComponent && targetComponent.GetType() == typeof(KrMovementComponent))
            FollowTarget(((KrMovementComponent)targetComponent).state);
        soundData.ProcessAudio();
    }

    private void FollowTarget(float state)
    {
        if (!isLocked && !manualOverride && state < lockState) LockHinge(true);
        else if (isLocked && state > lockState) LockHinge(false);
    }

    public void LockHinge(bool locked, bool preventAudio = false, bool isRestore = false)
    {
        isLocked = locked;
        if (!confJoint || !rigidBody) return;
        // Only freeing changes the motion here. Fixing the axis at once when locking would freeze
        // the part wherever it hangs, before the spring could bring it back.
        if (!locked) confJoint.AngularXMotion = FreeMotion;
        rigidBody.AngularDrag = locked ? snapAngularDrag : freeAngularDrag;
        confJoint.AngularXDrive = locked ? new(snapSpring, snapDamper, snapMaxForce) : new(0, freeDamper, freeMaxForce);
        // Restoring a saved game skips the push, as the part was already free when it was saved.
        if (!locked && applyInitialForce && !isRestore) rigidBody.AddForce(new(initialForce, 0, 0), ForceMode.Impulse);
        if (!preventAudio) soundData.DispatchSoundEvent(locked ? SoundEvent.On : SoundEvent.Off);
    }

    [Unused]
    public void ManualLockHinge()
    {
        manualOverride = !manualOverride;
        LockHinge(!isLocked);
    }

    /// <summary>A part that hangs freely can be made to pass through others.</summary>
    [Unused]
    public void SetColliderState(bool setActive)
    {
        // Passing through others needs both a false argument and a free hinge; a locked part stays
        // solid.
        if (colliderToDisable) colliderToDisable.IsTrigger = !setActive && !isLocked;
    }

    public override void ResetComponent(ResetObjectType setType) => LockHinge(true, preventAudio: true);

    public override void OnMachineStateChange(KrMachineState lastState, KrMachineState newState)
    {
        if (resetOnExit && newState == KrMachineState.Off) LockHinge(true, preventAudio: true);
    }

    public override void OnStore()
    {
        // The pose is taken relative to the machine's main transform, so it still fits when the
        // machine stands elsewhere.
        var record = new KrHingeLockpersistence { isLocked = isLocked };
        (record.positionOffset, record.rotationOffset) = KrHingePose.On(machine, Transform);
        componentData = record;
        base.OnStore();
    }

    public override void OnRestore()
    {
        base.OnRestore();
        if (componentData is not KrHingeLockpersistence record) return;
        LockHinge(record.isLocked, preventAudio: true, isRestore: true);
        KrHingePose.Apply(machine, Transform, record.positionOffset, record.rotationOffset);
    }
}
