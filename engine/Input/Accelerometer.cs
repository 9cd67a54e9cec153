using System.Numerics;

namespace Kr.Engine;

/// <summary>How the device is held, where it can tell: the pull felt along its axes, in multiples of the earth's.</summary>
public static class Accelerometer
{
    /// <summary>x right, y up along the screen, z out of it towards the player. Zero on a device without a sensor.</summary>
    public static Vector3 Value { get; private set; }

    public static void Set(Vector3 value) => Value = value;
}
