/*
 * Passes driving input from a towing vehicle to the machine it tows, by writing into the input
 * channels of the towed machine's controller. InitComponent finds that controller, and the change
 * out of the Off state looks up the towing one. Each physics step then copies the enabled
 * channels, or works out the steering from the angle between the two, and does nothing while
 * either controller is missing.
 */
namespace Kr.MachineSystem;

/// <summary>Makes a trailer brake and steer with the machine that tows it, or steer by the angle between the two.</summary>
public partial class KrRemoteMachineInput : KrMachineComponent
{
    /// <summary>Steer by the angle between trailer and towing machine instead of copying its steering.</summary>
    public bool enableAutoSteer;

    /// <summary>Degrees; smaller angles count as straight.</summary>
    public float autoSteerThreshold = 10;

    /// <summary>
    /// The steer switch has no effect while enableAutoSteer is set.
    /// </summary>
    public bool enableSteerInput, enableThrottleInput, enableBrakeInput, enableHandbrakeInput;
    public float steerInputFactor = 1, throttleInputFactor = 1, brakeInputFactor = 1, handbrakeInputFactor = 1;

    public KrVehicleController? vehicleController;
    public KrVehicleController? connectedVehicleController;

    /// <summary>
    /// From -1 to 1, kept between steps so that an early return from SteerByAngle writes the last
    /// value again.
    /// </summary>
    private float steerInput;

    public override void InitComponent()
    {
        if (machine.driveType == KrMachineDriveType.Track)
        {
            Log.Error("This is a track driven machine, use the RemoteTrackInput instead of a RemoteMachineInput", Object);
            return;
        }
        if (vehicleController) return;
        vehicleController = Get<KrVehicleController>();
        if (!vehicleController) Log.Warning("VehicleController script was not assigned and there is none on the object.", Object);
    }

    public override void OnMachineStateChange(KrMachineState lastState, KrMachineState newState)
    {
        // The towing machine is looked up only on leaving Off; other state changes keep the
        // controller already found.
        if (lastState != KrMachineState.Off) return;
        connectedVehicleController = null;
        if (!machine.HasConnectedActiveCoupling)
        {
            Log.Warning($"Not connected to an active machine! {Clock.Frame}", Object);
            return;
        }
        KrMachine towing = machine.ConnectedActiveMachine!;
        // A tracked or non-vehicle towing machine leaves the field null, which turns the physics
        // step off.
        if (towing.MachineType == KrMachineType.Vehicle && towing.driveType != KrMachineDriveType.Track)
            connectedVehicleController = towing.machineController as KrVehicleController;
    }

    public override void FixedUpdateComponent()
    {
        if (!vehicleController || !connectedVehicleController) return;
        if (enableAutoSteer)
        {
            SteerByAngle();
            // The channel holds whole numbers: -0.5 becomes -5000.
            vehicleController.data[KrInputChannel.Steer] = (int)(steerInput * 10000);
        }
        else if (enableSteerInput) Copy(KrInputChannel.Steer, steerInputFactor);
        if (enableThrottleInput) Copy(KrInputChannel.Throttle, throttleInputFactor);
        if (enableBrakeInput) Copy(KrInputChannel.Brake, brakeInputFactor);
        if (enableHandbrakeInput) Copy(KrInputChannel.Handbrake, handbrakeInputFactor);
    }

    /// <summary>Standing, slow or reversing, the trailer keeps its last steering.</summary>
    private void SteerByAngle()
    {
        if (machine.ConnectedActiveMachine!.CurrentSpeed <= 1) return;
        Transform towing = connectedVehicleController!.Transform;
        float angle = KrMath.SignedAngleDeg(vehicleController!.Transform.Forward, towing.Forward, towing.Up);
        // With a threshold of 10, 9 degrees give 0 but 10 count in full.
        if (MathF.Abs(angle) < autoSteerThreshold) angle = 0;
        // At a maxSteerAngle of 40, 20 degrees give -0.5 and 60 are clamped to -1.
        steerInput = Math.Clamp(-angle / vehicleController.maxSteerAngle, -1, 1);
    }

    /// <summary>
    /// The cast drops the fraction: 5001 at a factor of 0.5 gives 2500.
    /// </summary>
    private void Copy(KrInputChannel slot, float factor) =>
        vehicleController!.data[slot] = (int)(connectedVehicleController!.data[slot] * factor);
}
