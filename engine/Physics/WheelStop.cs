using System.Numerics;

namespace Kr.Engine;

/// <summary>
/// A low edge that no wheel rolls over from outside, such as a board round fresh concrete. It lies along x on its object's ground, and
/// its outside is towards z. What hangs over it passes, and whoever stands inside or across it already rolls out.
/// </summary>
public sealed class WheelStop : Component
{
    /// <summary>Metres below the edge's foot down to which a wheel that has sunk in still touches it.</summary>
    private const float Sunk = 1;

    /// <summary>Half of the metres that a narrow tyre is wide: it doesn't slip past a corner.</summary>
    private const float HalfTyre = 0.15f;

    /// <summary>Metres along x, half of them to either side of its object.</summary>
    public float Length { get; set; } = 1;

    /// <summary>Metres above its object.</summary>
    public float Height { get; set; } = 0.3f;

    protected internal override void OnEnable() => Physics.WheelStops.Add(this);

    protected internal override void OnDisable() => Physics.WheelStops.Remove(this);

    /// <summary>Whether the middle of a vehicle is outside: otherwise its wheels would hold it between two edges.</summary>
    internal bool IsBefore(Vector3 middle) => Vector3.Dot(middle - Transform.Position, Transform.Forward) > 0;

    /// <summary>Metres by which a wheel stands in the edge; below 0 when they don't touch.</summary>
    /// <param name="hub">The middle of the wheel.</param>
    internal float DepthOf(Vector3 hub, float radius)
    {
        Vector3 local = Transform.ToLocalPoint(hub);
        float overFoot = Height - (local.Y - radius);
        bool isBeside = MathF.Abs(local.X) < Length / 2 + HalfTyre && local.Z > 0;
        if (!isBeside || overFoot <= 0 || overFoot > Height + Sunk) return -1;
        float high = MathF.Min(overFoot, radius);
        return MathF.Sqrt(2 * radius * high - high * high) - local.Z;
    }
}
