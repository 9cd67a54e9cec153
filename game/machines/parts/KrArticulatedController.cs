namespace Kr.MachineSystem;

/// <summary>Wheels and brakes under the front body of an articulated machine. It obeys the pedals of the main vehicle.</summary>
public partial class KrArticulatedController : KrMachineComponent
{
    private const float CoastingBrake = 0.2f;

    /// <summary>Drives the rear body.</summary>
    public KrVehicleController? vehicleController;

    [Unused] public Transform? centerOfMass;

    /// <summary>Axles of the front body, from the front to the back.</summary>
    public KrAxle[] axles = [];

    public KrWheelState[] wheelState = [];

    /// <summary>kN along the vehicle that the ground gives the front wheels.</summary>
    internal float GroundForce => KrWheelState.GroundForceOf(wheelState);

    public override void InitComponent()
    {
        if (!hasRigidbody || !vehicleController)
        {
            Log.Error("The front of an articulated machine needs a body and the main vehicle.", Object);
            return;
        }
        Body body = cachedRigidbody!;
        if (centerOfMass is not null) body.CenterOfMass = Transform.ToLocalPoint(centerOfMass.Position);
        body.MaxAngularVelocity = 14;
        body.MaxDepenetrationVelocity = 8;
        wheelState = KrAxle.WheelsOf(axles, body.Mass * -Physics.Gravity.Y);
    }

    public override void FixedUpdateComponent()
    {
        if (wheelState.Length == 0 || cachedRigidbody!.IsKinematic) return;
        foreach (KrWheelState wheel in wheelState) wheel.Read(cachedRigidbody);
        foreach (KrAxle axle in axles) axle.SetAntiRoll();
        // A standing machine can bend only if its front wheels roll a little.
        bool holds = vehicleController!.IsHeld && !(machine.articulatedJoint && machine.articulatedJoint.IsBending);
        float share = MathF.Max(Pedal * vehicleController.brakeDeceleration / -Physics.Gravity.Y, vehicleController.Resting);
        foreach (KrWheelState wheel in wheelState)
            if (holds) wheel.Hold();
            else wheel.Brake(share);
    }

    /// <summary>While neither pedal is pressed, the front wheels drag a little.</summary>
    private float Pedal
    {
        get
        {
            KrVehicleData data = vehicleController!.data;
            bool isCoasting = data[KrInputChannel.Throttle] == 0 && data[KrInputChannel.Brake] == 0;
            return MathF.Max(isCoasting ? CoastingBrake : 0, vehicleController.Braking);
        }
    }

    public override void UpdateComponent()
    {
        foreach (KrWheelState wheel in wheelState) wheel.Show();
    }

    public override void ResetComponent(ResetObjectType setType)
    {
        foreach (KrWheelState wheel in wheelState) wheel.wheelCol.AngularVelocity = 0;
    }

    public override void OnMachineStateChange(KrMachineState lastState, KrMachineState newState)
    {
        if ((machineState & newState) != 0) return;
        foreach (KrWheelState wheel in wheelState) wheel.Rest();
    }

    public override void OnTransportModeChanged(bool enable)
    {
        foreach (KrWheelState wheel in wheelState) wheel.wheelCol.Enabled = !enable;
    }
}
