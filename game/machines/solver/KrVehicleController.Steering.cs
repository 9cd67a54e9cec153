namespace Kr.MachineSystem;

// The wheels turn about one common point, so that none of them is dragged sideways.
public partial class KrVehicleController
{
    private const float ToDegrees = 180 / MathF.PI;

    /// <summary>Degrees by which the wheels steer at most.</summary>
    public float maxSteerAngle = 35;

    /// <summary>How fast the hinge of an articulated machine follows the wheel, per second.</summary>
    public float steerLerpFactor = 2;

    /// <summary>Metres per second squared. Full steering never asks for more, so that a fast truck stays on its wheels.</summary>
    public float maxSidewaysAcceleration = 3;

    private float steer, pivot, wheelBase = 4;
    private int drivenWheels;

    public override float MaxSteerAngle => maxSteerAngle;

    /// <summary>Steering as it is now, from -1 to 1.</summary>
    public float SteerState => steer;

    /// <summary>Unsteered axles roll straight: the middle between them is level with the point that the vehicle turns about.</summary>
    private void FindSteering()
    {
        float fixedSum = 0, fixedCount = 0, first = float.MinValue, last = float.MaxValue;
        foreach (KrWheelState wheel in wheelState) wheel.place = Transform.ToLocalPoint(wheel.wheelCol.Transform.Position);
        for (int i = 0; i < axles.Length; i++)
        {
            KrAxle axle = axles[i];
            float z = wheelState[2 * i].place.Z;
            first = MathF.Max(first, z);
            last = MathF.Min(last, z);
            if (axle.isDriven) drivenWheels += 2;
            if (axle.isSteered) continue;
            fixedSum += z;
            fixedCount++;
        }
        if (axles.Length == 0) return;
        if (machine.articulatedJoint && machine.articulatedJoint.articulatedFront is { } front && front)
            foreach (KrAxle axle in front.axles) first = MathF.Max(first, Transform.ToLocalPoint(axle.left.Transform.Position).Z);
        bool isTowed = machine.MachineType == KrMachineType.Trailer;
        if (isTowed) first = MathF.Max(first, 0); // its coupling
        pivot = fixedCount > 0 ? fixedSum / fixedCount : (first + last) / 2;
        wheelBase = MathF.Max(1, MathF.Max(first - pivot, pivot - last));
        // A driver says where the vehicle shall go, a trailer's steering the way in which its wheels look, behind the point it turns about.
        if (isTowed) wheelBase = -wheelBase;
    }

    private void DoSteer(float steerInput)
    {
        if (machine.driveType == KrMachineDriveType.Wheel) SteerWheels(steer = steerInput);
        else if (machine.driveType == KrMachineDriveType.Articulated) BendHinge(steerInput);
    }

    private void SteerWheels(float steerInput)
    {
        float angle = steerInput * maxSteerAngle * SteerRange, slope = MathF.Tan(angle / ToDegrees);
        for (int i = 0; i < wheelState.Length; i++)
        {
            if (!axles[i / 2].isSteered) continue;
            Vector3 place = wheelState[i].place;
            // tan = way ahead of the turning point / way beside it, with the latter written as wheel base / slope
            float turned = slope == 0 ? 0 : MathF.Atan((place.Z - pivot) * slope / (wheelBase - place.X * slope)) * ToDegrees;
            wheelState[i].wheelCol.SteerAngle = WithinGrip(wheelState[i], turned);
        }
    }

    /// <summary>Tyres that are turned further than they hold would slide, and turn the vehicle less.</summary>
    /// <param name="angle">Degrees by which the wheel shall be turned.</param>
    private float WithinGrip(KrWheelState wheel, float angle)
    {
        const float Walks = 3, Drives = 6; // metres per second; whoever shunts turns his wheels as he likes
        const float LeftByBrakes = 0.8f;
        float quickness = KrMath.InverseLerp(Walks, Drives, Speed);
        if (quickness == 0) return angle;
        Vector3 way = Vector3.Transform(wheel.wheelVelocity, Quaternion.Conjugate(Body.Rotation));
        float straight = MathF.Atan2(way.X, way.Z) * ToDegrees;
        float most = LeftByBrakes * wheel.wheelCol.SidewaysGrip / wheel.wheelCol.CorneringStiffness * ToDegrees / quickness;
        return Math.Clamp(angle, straight - most, straight + most);
    }

    /// <summary>
    /// Whoever turns the wheel fully on the road wants to get round a corner. The vehicle slows down to the speed at which it does.
    /// </summary>
    private void SlowForCorner(ref float throttle, ref float brake)
    {
        const float Bend = 0.6f, Corner = 0.8f; // of the steering that the speed allows
        const float Radius = 10, SlowsFor = 1;  // metres of the curve at a junction; metres per second above its speed
        const float Pedal = 0.6f;
        float turned = KrMath.InverseLerp(Bend, Corner, MathF.Abs(data[KrInputChannel.Steer]) / 10000f);
        float fastest = MathF.Sqrt(maxSidewaysAcceleration * Radius);
        float share = turned * KrMath.InverseLerp(fastest, fastest + SlowsFor, Speed);
        throttle *= 1 - share;
        brake = MathF.Max(brake, share * Pedal);
    }

    /// <summary>The part of the steering that the present speed allows.</summary>
    private float SteerRange
    {
        get
        {
            float most = MathF.Atan(maxSidewaysAcceleration * MathF.Abs(wheelBase) / MathF.Max(0.01f, Speed * Speed)) * ToDegrees;
            return MathF.Min(1, most / maxSteerAngle);
        }
    }

    private void BendHinge(float steerInput)
    {
        float rate = steerLerpFactor;
        if (KrGameSettings.IsSteeredByTilting && KrInputManager.Instance is { } input && input)
        {
            rate *= input.tiltSteerLerpFactor;
            if (MathF.Abs(steerInput) <= input.steerDeadZone) steerInput = 0;
        }
        steer = float.Lerp(steer, steerInput, MathF.Min(1, rate * Clock.Step));
        if (MathF.Abs(steer - steerInput) < 0.003f) steer = steerInput; // a hinge at rest lets the machine fall asleep
        if (machine.articulatedJoint) machine.articulatedJoint.targetAngle = -maxSteerAngle * SteerRange * steer;
    }
}
