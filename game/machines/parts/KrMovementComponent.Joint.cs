namespace Kr.MachineSystem;

// The joint that holds the part, and the pose that belongs to each state.
public partial class KrMovementComponent
{
    public enum KrMovementDriveMode { Position = 0, Velocity = 1, Undefined = 2 }

    private const float FullTurn = 360;

    /// <summary>Degrees: of the whole range, and from the low limit to where the part is now.</summary>
    protected float fullAngle, angle;

    protected KrMovementDriveMode currentDriveMode = KrMovementDriveMode.Undefined;

    /// <summary>The joint's axes in the world, as of the last physics step.</summary>
    protected Vector3 jointRightAxis, jointUpAxis;

    private Transform? parentTransform;
    private Quaternion jointFrame = Quaternion.Identity;   // the joint's axes in the part's own space
    private Quaternion jointLocalRotation = Quaternion.Identity, initialJointLocalRotation = Quaternion.Identity; // in the parent's space
    private Vector3 jointLocalPosition, initialJointLocalPosition;

    /// <summary>Degrees that a turning part has turned from its low limit.</summary>
    public float Angle => angle;

    private bool HasJoint => joint && componentRigidbody && parentTransform is not null;

    private bool Turns => movementType == KrMovementType.Rotation;

    /// <summary>Radians or metres per second that the joint is to move at; positive leads to state 1.</summary>
    private float TargetSpeed
    {
        get => Turns ? joint!.TargetAngularVelocity.X : -joint!.TargetVelocity.X;
        set
        {
            if (Turns) joint!.TargetAngularVelocity = new(value, 0, 0);
            else joint!.TargetVelocity = new(-value, 0, 0);
        }
    }

    private void SetupJoint()
    {
        Vector3 right = Vector3.Normalize(joint!.Axis), forward = Vector3.Normalize(Vector3.Cross(right, joint.SecondaryAxis));
        jointFrame = Turn.Look(forward, Vector3.Cross(forward, right));
        MeasureJoint();
        initialJointLocalRotation = jointLocalRotation;
        initialJointLocalPosition = jointLocalPosition;
        fullAngle = !hasLimits ? FullTurn : useOldAngleCalculation ? MathF.Abs(WrapAngle(highLimit - lowLimit)) : highLimit - lowLimit;
        if (isStabilizer) velocityMaximumForce = 9999;
        componentRigidbody!.Interpolate = true;
        ApplyMotionSettings();
        SetDrive(KrMovementDriveMode.Position);
        UpdateState();
    }

    /// <summary>Leaves the joint one way to move, within the part's limits.</summary>
    private void ApplyMotionSettings()
    {
        JointMotion free = hasLimits ? JointMotion.Limited : JointMotion.Free;
        joint!.XMotion = Turns ? JointMotion.Locked : free;
        joint.AngularXMotion = Turns ? free : JointMotion.Locked;
        joint.YMotion = joint.ZMotion = joint.AngularYMotion = joint.AngularZMotion = JointMotion.Locked;
        if (Turns)
        {
            joint.LowAngularXLimit = new(-highLimit);
            joint.HighAngularXLimit = new(-lowLimit);
        }
        else joint.LinearLimit = new(MathF.Max(highLimit, -lowLimit));
    }

    private void SetDrive(KrMovementDriveMode mode, float damper = 1, float maximumForce = 9_999_999)
    {
        if (mode == currentDriveMode) return;
        currentDriveMode = mode;
        var drive = new JointDrive(mode == KrMovementDriveMode.Position ? defaultPositionSpringValue : 0, damper, maximumForce);
        if (Turns) joint!.AngularXDrive = drive;
        else joint!.XDrive = drive;
    }

    private void Stop()
    {
        MeasureJoint();
        FollowPose();
        joint!.TargetVelocity = joint.TargetAngularVelocity = Vector3.Zero;
        SetDrive(KrMovementDriveMode.Position);
    }

    /// <summary>Where the joint stands now.</summary>
    private void MeasureJoint()
    {
        Quaternion toParent = Quaternion.Inverse(parentTransform!.Rotation), jointRotation = Transform.Rotation * jointFrame;
        jointRightAxis = Vector3.Transform(Vector3.UnitX, jointRotation);
        jointUpAxis = Vector3.Transform(Vector3.UnitY, jointRotation);
        jointLocalRotation = toParent * jointRotation;
        // The difference first: far from the world's origin it keeps the millimetres.
        jointLocalPosition = Vector3.Transform(Transform.Position - parentTransform.Position, toParent);
    }

    /// <summary>Degrees by which the part has turned from its place in the template.</summary>
    private float TurnedBy(Quaternion jointLocalRotation)
    {
        Quaternion turn = Quaternion.Inverse(initialJointLocalRotation) * jointLocalRotation;
        return float.RadiansToDegrees(2 * MathF.Atan2(turn.X, turn.W));
    }

    /// <summary>Metres by which the part has slid from its place in the template.</summary>
    private float SlidBy() =>
        Vector3.Transform(jointLocalPosition - initialJointLocalPosition, Quaternion.Inverse(jointLocalRotation)).X;

    /// <summary>Has the joint hold the part so many degrees or metres from its place in the template.</summary>
    private void SetTarget(float moved)
    {
        if (Turns) joint!.TargetRotation = Turn.Euler(-moved, 0, 0);
        else joint!.TargetPosition = new(-moved, 0, 0);
    }

    /// <summary>While the part moves, its target moves along, so that it can be held wherever it stops.</summary>
    private void FollowPose()
    {
        if (currentDriveMode == KrMovementDriveMode.Velocity) SetTarget(Turns ? TurnedBy(jointLocalRotation) : SlidBy());
    }

    /// <summary>Holds a part that nobody pushes a little further on, by a share of its range: a blade that follows the ground.</summary>
    public void Trim(float change)
    {
        if (HasJoint && !IsPushed && currentDriveMode == KrMovementDriveMode.Position) SetTarget(MovedAt(state + change));
    }

    /// <summary>Finds the state from the joint.</summary>
    public void UpdateState()
    {
        if (!Turns)
        {
            state = KrMath.InverseLerp(lowLimit, highLimit, SlidBy());
            return;
        }
        Quaternion target = joint!.TargetRotation;
        angle = FromLowLimit(-float.RadiansToDegrees(2 * MathF.Atan2(target.X, target.W)));
        state = KrMath.InverseLerp(0, fullAngle, angle);
    }

    /// <summary>Of the angles that mean the same pose, the one that lies within the range or nearest to it.</summary>
    private float FromLowLimit(float turned)
    {
        float from = turned - (hasLimits ? lowLimit : 0);
        return useOldAngleCalculation ? MathF.Abs(WrapAngle(from)) : WrapAngle(from - fullAngle / 2) + fullAngle / 2;
    }

    /// <summary>The state in which a turning part would have this rotation in the world.</summary>
    public float RotationToState(Quaternion rotation, Transform? parent = null)
    {
        Quaternion local = Quaternion.Inverse((parent ?? parentTransform!).Rotation) * rotation * jointFrame;
        return KrMath.InverseLerp(0, fullAngle, FromLowLimit(TurnedBy(local)));
    }

    /// <summary>The same angle between -180 and 180.</summary>
    public static float WrapAngle(float angle)
    {
        while (angle > 180) angle -= FullTurn;
        while (angle < -180) angle += FullTurn;
        return angle;
    }

    /// <summary>Poses the part at once, with what hangs on it. The parts below may also be posed anew at their own states.</summary>
    public void SetState(float state, bool updateChildren = false)
    {
        StateToPosition(state, out Vector3 position, out Quaternion rotation);
        SetTarget(MovedAt(state));
        Transform.SetPose(position, rotation);
        MeasureJoint();
        if (Turns) angle = fullAngle * Math.Clamp(state, 0, 1);
        this.state = state;
        if (updateChildren && child) child.SetState(child.state, updateChildren: true);
    }

    /// <summary>The pose that the part would have in a state.</summary>
    public void StateToPosition(float state, out Vector3 position, out Quaternion rotation)
    {
        float moved = MovedAt(state);
        Quaternion joint = initialJointLocalRotation;
        Vector3 point = initialJointLocalPosition;
        if (Turns) joint *= Turn.Euler(moved, 0, 0);
        else point += Vector3.Transform(new(moved, 0, 0), joint);
        rotation = Quaternion.Normalize(parentTransform!.Rotation * joint * Quaternion.Inverse(jointFrame));
        position = parentTransform.Position + Vector3.Transform(point, parentTransform.Rotation);
    }

    /// <summary>Degrees or metres between the part's place in the template and a state.</summary>
    private float MovedAt(float state)
    {
        float low = hasLimits ? lowLimit : 0, range = Turns ? fullAngle : highLimit - lowLimit;
        return low + range * Math.Clamp(state, 0, 1);
    }

    public override void OnComponentConnected(Transform? newParent, Vector3 connectedPos, Quaternion connectedRot)
    {
        if (newParent is null || newParent.Object.Get<Body>() is not { } body) return;
        if (!joint) joint = Get<ConfigurableJoint>();
        if (!joint) joint = Object.Add<ConfigurableJoint>(made =>
        {
            made.Axis = axis;
            made.SecondaryAxis = secondaryAxis;
        });
        joint.ConnectedBody = body;
        this.connectedRot = connectedRot;
        getsConnected = true;
    }

    public override void OnComponentDisconnected()
    {
        if (isStabilizer) machine.UnregisterStabilizer(this);
        if (componentRigidbody) componentRigidbody.Velocity = componentRigidbody.AngularVelocity = Vector3.Zero;
        LeaveChain();
        if (joint) joint.Destroy();
        joint = null;
        currentDriveMode = KrMovementDriveMode.Undefined;
        properSetup = false;
    }
}
