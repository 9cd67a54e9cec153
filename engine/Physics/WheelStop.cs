using System.Numerics;

namespace Kr.Engine;

/// <summary>
/// A low edge that no wheel rolls over from outside, such as a board round fresh concrete. It lies along x on its object's ground, and
/// its outside is towards z. What hangs over it passes, and whoever is inside already rolls out.
/// </summary>
public sealed class WheelStop : Component
{
    /// <summary>Metres behind it from which a wheel counts as being inside.</summary>
    private const float Inside = 0.8f;

    /// <summary>Metres above and below the edge within which a wheel can touch it.</summary>
    private const float Reach = 1;

    /// <summary>Metres along x, to either side of its object.</summary>
    public float Length { get; set; } = 1;

    /// <summary>Metres above its object.</summary>
    public float Height { get; set; } = 0.3f;

    protected internal override void OnEnable() => Physics.WheelStops.Add(this);

    protected internal override void OnDisable() => Physics.WheelStops.Remove(this);

    /// <summary>Metres by which a wheel stands in the edge; below 0 when they don't touch.</summary>
    /// <param name="hub">The middle of the wheel.</param>
    internal float DepthOf(Vector3 hub, float radius)
    {
        Vector3 local = Transform.ToLocalPoint(hub);
        if (MathF.Abs(local.X) > Length / 2 || MathF.Abs(local.Y - radius) > Reach) return -1;
        float high = MathF.Min(Height, radius), touch = MathF.Sqrt(2 * radius * high - high * high);
        return local.Z > -Inside ? touch - local.Z : -1;
    }
}
