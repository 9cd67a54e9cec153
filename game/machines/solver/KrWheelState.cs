namespace Kr.MachineSystem;

/// <summary>What one wheel of a vehicle does, as others see it.</summary>
public sealed partial class KrWheelState(Wheel wheelCol)
{
    /// <summary>The engine's wheel: radius, suspension, ground, load, slip, forces and turning speed.</summary>
    public readonly Wheel wheelCol = wheelCol;

    /// <summary>Metres per second over the ground, in the world.</summary>
    public Vector3 wheelVelocity;

    /// <summary>Load on the wheel over its share of the vehicle's weight.</summary>
    public float weightRatio;

    /// <summary>How much the tyre slips in all directions together.</summary>
    public float combinedTireSlip;
}
