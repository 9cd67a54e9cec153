using Kr.MachineSystem;

namespace Kr;

/// <summary>Looks out of the cab: around as the player wants, into curves, and to the rear while reversing.</summary>
public class KrCameraTargetInterieur : KrCameraTargetStatic
{
    /// <summary>How far the head turns, in degrees.</summary>
    public float tiltMin = -40, tiltMax = 40, lookMin = -120, lookMax = 120;

    /// <summary>Degrees for a drag of a thousandth of the screen.</summary>
    public float panRotationSpeed = 0.3f;

    /// <summary>Place of the camera while the driver looks ahead.</summary>
    public Vector3 initPosition;
    public Quaternion initRotation = Quaternion.Identity;

    /// <summary>Place of the camera while the driver reverses.</summary>
    public Vector3 localBackwardsPosition;
    public float backwardLookAngle = -150;

    /// <summary>km/h beyond which the machine counts as driving backwards or forwards.</summary>
    public float targetBackwardsSpeed = -4, targetForwardSpeed = 4;

    /// <summary>Seconds of reversing before the driver turns round, and the turn itself: its speed and its end.</summary>
    public float reverseCamStart = 1.5f, reverseLerpSpeed = 2, backwardsAnimationDuration = 1;

    /// <summary>The driver turns round at once.</summary>
    [Unused] public bool instantBackward;

    /// <summary>A bent machine is looked along when the driver turns round.</summary>
    [Unused] public bool articulatedAdvReverse;

    /// <summary>How fast the view returns to the front, and how fast it follows the player.</summary>
    public float initialLerpSpeed = 2, deltaModifier = 4;

    /// <summary>The view follows this part while it moves and works.</summary>
    public Body? lookAtTarget;

    /// <summary>Degrees of looking into a curve for a unit of steering, how fast, and the km/h at which they double.</summary>
    public float steerMultiplicator = 0.005f, steerLerpFactor = 0.3f, maxMachineLerpSpeed = 100;

    private bool wasDrivingBackwards;
    private float backwardsAnimationProgress, xPanRotation, yPanRotation;
    private double lastPan, reverseStart = -1;

    private Quaternion BaseRotation => (Transform.Parent?.Rotation ?? Quaternion.Identity) * initRotation;

    private Vector3 BaseForwardVector => Vector3.Transform(Vector3.UnitZ, BaseRotation);

    private bool IsDrivingBackwards => TargetSpeed < targetBackwardsSpeed && (machine.machineController is KrTrackController tracks
        ? tracks.leftInputValue + tracks.rightInputValue < 0
        : KrInputManager.WorldInput.GetAxis(KrInputManager.InputData.AXIS_THROTTLE) < 0);

    public override int GetOrder() => 1;

    public override void SetActive()
    {
        Manager.ResetCameraPivotLocal();
        Transform.SetLocalPose(initPosition, initRotation);
        if (machine.HasInterior) machine.GetInteriorController(machineState)!.ActivateInterior();
    }

    public override void BeginAnew()
    {
        base.BeginAnew();
        xPanRotation = yPanRotation = 0;
    }

    public override void OnCameraDeactivated()
    {
        if (machine.HasInterior) machine.GetInteriorController(machineState)!.DeactivateInterior();
    }

    public override void OnSinglePan(Vector2 delta)
    {
        if (IsDrivingBackwards) return;
        xPanRotation = Math.Clamp(xPanRotation + delta.X * panRotationSpeed, lookMin, lookMax);
        yPanRotation = Math.Clamp(yPanRotation - delta.Y * panRotationSpeed, tiltMin, tiltMax);
    }

    public override void UpdateCamera(float deltaTime)
    {
        base.UpdateCamera(deltaTime);
        bool isPanned = KrInputManager.SinglePanActive || KrCameraManager.CameraControllActive || Manager.IsTurnedByStick;
        if (isPanned) lastPan = Clock.UnscaledNow;
        if (machineState == KrMachineState.Drive) LookWhileDriving(isPanned, deltaTime);
        else
        {
            if (!isPanned && lookAtTarget && lookAtTarget.Velocity.LengthSquared() > 0.5f) LookAt(lookAtTarget.Transform.Position);
            LerpToPanningTarget(deltaTime);
        }
    }

    private void LookWhileDriving(bool isPanned, float deltaTime)
    {
        if (IsDrivingBackwards)
        {
            if (reverseStart < 0) reverseStart = Clock.UnscaledNow;
            if (Clock.UnscaledNow - reverseStart > reverseCamStart) LerpToBackwardPosition(deltaTime);
            return;
        }
        reverseStart = -1;
        backwardsAnimationProgress = 0;
        if (wasDrivingBackwards && instantBackward) Transform.SetLocalPose(initPosition, initRotation);
        wasDrivingBackwards = false;
        bool looksAhead = !isPanned && TargetSpeed > targetForwardSpeed && Clock.UnscaledNow - lastPan > 1;
        if (looksAhead) LerpToInitialPosition(deltaTime);
        else LerpToPanningTarget(deltaTime);
    }

    private void LerpToBackwardPosition(float deltaTime)
    {
        backwardsAnimationProgress = instantBackward ? 1
            : Math.Clamp(backwardsAnimationProgress + reverseLerpSpeed * deltaTime, 0, backwardsAnimationDuration);
        wasDrivingBackwards |= backwardsAnimationProgress > 0.1f;
        bool isBent = articulatedAdvReverse && machine.driveType == KrMachineDriveType.Articulated && machine.articulatedJoint;
        float goal = backwardLookAngle + (isBent ? machine.articulatedJoint!.targetAngle : 0);
        float yaw = KrGlide.LerpAngle(Turn.ToEuler(initRotation).Y, goal, KrMath.EaseInOutCubic(backwardsAnimationProgress));
        Transform.SetLocalPose(KrGlide.Lerp(Transform.LocalPosition, localBackwardsPosition, backwardsAnimationProgress),
            Turn.Euler(0, yaw, 0));
        xPanRotation = yPanRotation = 0;
    }

    private void LerpToInitialPosition(float deltaTime)
    {
        xPanRotation = yPanRotation = 0;
        LookTowards(BaseForwardVector, initialLerpSpeed * deltaTime);
        if (!machine.machineController) return;
        float yaw = machine.machineController.data[KrInputChannel.Steer] * steerMultiplicator
            * (KrMath.InverseLerp(0, maxMachineLerpSpeed, TargetSpeed) + 1);
        Transform.Rotation = KrGlide.Lerp(Transform.Rotation, Transform.Rotation * Turn.Euler(0, yaw, 0), steerLerpFactor * deltaTime);
    }

    private void LerpToPanningTarget(float deltaTime)
    {
        Vector3 ahead = Vector3.Transform(BaseForwardVector, Turn.Euler(0, xPanRotation, 0));
        LookTowards(Vector3.Transform(Vector3.UnitZ, Turn.Look(ahead) * Turn.Euler(yPanRotation, 0, 0)), deltaModifier * deltaTime);
    }

    private void LookTowards(Vector3 direction, float share)
    {
        Transform.Rotation = Turn.Look(KrGlide.Lerp(Transform.Forward, direction, share));
        Transform.LocalPosition = KrGlide.Lerp(Transform.LocalPosition, initPosition, share);
    }

    /// <summary>Turns the head to a point of the world.</summary>
    private void LookAt(Vector3 point)
    {
        Vector3 seen = Vector3.Transform(point - Transform.Position, Quaternion.Inverse(BaseRotation));
        xPanRotation = MathF.Atan2(seen.X, seen.Z) * (180 / MathF.PI);
    }
}
