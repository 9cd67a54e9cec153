using System.Numerics;

namespace Kr.Engine;

/// <summary>Where the player hears from: the main camera, unless somebody lends other ears.</summary>
public static class Ears
{
    private static Vector3 last;
    private static bool hasLast;

    /// <summary>Hears in place of the main camera.</summary>
    public static Transform? Lent { get; set; }

    internal static Vector3 Position { get; private set; }

    internal static Quaternion Rotation { get; private set; } = Quaternion.Identity;

    internal static Vector3 Velocity { get; private set; }

    internal static void Follow(float seconds)
    {
        Transform? place = Lent is { } lent && lent.Object ? lent : Camera.Main ? Camera.Main.Transform : null;
        if (place is null) return;
        (Position, Rotation) = (place.Position, place.Rotation);
        Vector3 velocity = hasLast && seconds > 0 ? (Position - last) / seconds : Vector3.Zero;
        Velocity = velocity.LengthSquared() > 10000 ? Vector3.Zero : Vector3.Lerp(Velocity, velocity, 0.3f);
        (last, hasLast) = (Position, true);
    }
}
