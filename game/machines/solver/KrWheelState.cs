namespace Kr.MachineSystem;

/// <summary>What one wheel of a vehicle does, as others see it, and its brake.</summary>
public sealed partial class KrWheelState(Wheel wheelCol)
{
    /// <summary>No brake takes more than this part of the grip, so that a braked wheel goes on rolling and can steer.</summary>
    private const float UsableGrip = 0.95f;

    private const float RollingResistance = 0.008f, HoldingGrip = 3;

    /// <summary>The engine's wheel: radius, suspension, ground, load, slip, forces and turning speed.</summary>
    public readonly Wheel wheelCol = wheelCol;

    /// <summary>Metres per second over the ground, in the world.</summary>
    public Vector3 wheelVelocity;

    /// <summary>Load on the wheel over its share of the vehicle's weight.</summary>
    public float weightRatio;

    /// <summary>How much the tyre slips in all directions together.</summary>
    public float combinedTireSlip;

    internal Transform? shown;

    /// <summary>Metres to the right of the wheel at which it is shown: a drum lies between its two ends.</summary>
    internal float shownAside;

    /// <summary>Top of the wheel's travel in the vehicle's frame.</summary>
    internal Vector3 place;

    /// <summary>The wheel's even share of the vehicle's weight, kN.</summary>
    internal float staticLoad = 1;

    /// <summary>kN that the wheel can pass on along its heading without spinning.</summary>
    internal float Traction => wheelCol.Load * wheelCol.ForwardGrip * UsableGrip;

    internal static float GroundForceOf(KrWheelState[] wheels)
    {
        float sum = 0;
        foreach (KrWheelState wheel in wheels) sum += wheel.wheelCol.TyreForce.Y;
        return sum;
    }

    /// <summary>Takes over what the last physics step gave.</summary>
    internal void Read(Body body)
    {
        wheelVelocity = body.VelocityAt(wheelCol.Transform.Position);
        weightRatio = wheelCol.Load / staticLoad;
        combinedTireSlip = wheelCol.Slip.Length();
    }

    /// <summary>Brakes the rolling wheel with a share of its load, and with kN m that the engine holds it back.</summary>
    internal void Brake(float share, float drag = 0)
    {
        // Over a bump the load comes and goes; the brake must not.
        float load = MathF.Max(wheelCol.Load, 0.3f * staticLoad), torque = (share + RollingResistance) * load * wheelCol.Radius + drag;
        wheelCol.BrakeTarget = 0;
        wheelCol.BrakeTorque = MathF.Min(torque, load * wheelCol.ForwardGrip * UsableGrip * wheelCol.Radius);
    }

    /// <summary>Locks the wheel of a standing vehicle.</summary>
    internal void Hold()
    {
        wheelCol.BrakeTarget = 0;
        wheelCol.BrakeTorque = HoldingGrip * MathF.Max(wheelCol.Load, staticLoad) * wheelCol.Radius;
    }

    internal void Rest()
    {
        wheelCol.DriveTorque = 0;
        wheelCol.BrakeTorque = 0;
        wheelCol.BrakeTarget = 0;
        wheelCol.AddedSpringForce = 0;
    }

    /// <summary>Puts the wheel that the player sees where the physics has it.</summary>
    internal void Show()
    {
        if (shown is null) return;
        wheelCol.GetPose(out Vector3 position, out Quaternion rotation);
        if (shownAside != 0) position += wheelCol.Transform.Right * shownAside;
        shown.SetPose(position, rotation);
    }
}
