using System.Numerics;

namespace Kr.Engine;

/// <summary>The mouse, or the first finger on a touch screen. Its buttons are key codes, see <see cref="Buttons"/>.</summary>
public static class Mouse
{
    private static bool wasSeen;

    /// <summary>In pixels from the lower left corner of the picture.</summary>
    public static Vector2 Position { get; private set; }

    /// <summary>How far it moved since the frame before.</summary>
    public static Vector2 Delta { get; private set; }

    /// <summary>Notches turned since the frame before: y is positive away from the hand, x to the right.</summary>
    public static Vector2 Wheel { get; private set; }

    public static bool IsCursorVisible { get; set; } = true;

    /// <summary>The mouse is on something that can be pressed: then its cursor is a hand.</summary>
    public static bool IsOnButton { get; internal set; }

    public static void MoveTo(Vector2 position) => InputQueue.Add(new(InputKind.MouseMove, 0, position));

    public static void Scroll(Vector2 notches) => InputQueue.Add(new(InputKind.MouseWheel, 0, notches));

    internal static void ApplyMove(Vector2 to)
    {
        if (wasSeen) Delta += to - Position;
        wasSeen = true;
        Position = to;
    }

    internal static void ApplyWheel(Vector2 notches) => Wheel += notches;

    internal static void BeginFrame() => Delta = Wheel = Vector2.Zero;

    internal static void Reset()
    {
        BeginFrame();
        Position = Vector2.Zero;
        wasSeen = false;
    }
}
