using System.Numerics;

namespace Kr.Engine;

/// <summary>The place that the player hears the world from: the main camera's.</summary>
public static class SoundListener
{
    private static Vector3 last;
    private static bool hasLast;

    /// <summary>What sends the world's sounds back. The game finds out now and then.</summary>
    public static SoundWalls Walls { get; set; }

    internal static Vector3 Position { get; private set; }

    internal static Quaternion Rotation { get; private set; } = Quaternion.Identity;

    internal static Vector3 Velocity { get; private set; }

    internal static void Follow(float seconds)
    {
        if (!Camera.Main) return;
        Transform place = Camera.Main.Transform;
        Position = place.Position;
        Rotation = place.Rotation;
        Vector3 velocity = hasLast && seconds > 0 ? (Position - last) / seconds : Vector3.Zero;
        Velocity = velocity.LengthSquared() > 10000 ? Vector3.Zero : Vector3.Lerp(Velocity, velocity, 0.3f);
        last = Position;
        hasLast = true;
    }
}
