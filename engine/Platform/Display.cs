using System.Numerics;

namespace Kr.Engine;

/// <summary>The picture's size and pace. Without a window the game sees a picture of 1280 × 720 pixels.</summary>
public static class Display
{
    /// <summary>Many rules of the game count frames, so there are never more.</summary>
    public const int MostFramesPerSecond = 60;

    private static int framesPerSecond = MostFramesPerSecond;
    private static float sincePicture;

    public static int Width { get; internal set; } = 1280;

    public static int Height { get; internal set; } = 720;

    public static Vector2 Size => new(Width, Height);

    /// <summary>Pixels to an inch.</summary>
    public static float Dpi { get; internal set; } = 96;

    /// <summary>The part of the picture that no notch or rounded corner covers: its lower left corner and its size, in pixels.</summary>
    public static (Vector2 Corner, Vector2 Size) SafeArea { get; internal set; } = (Vector2.Zero, new(1280, 720));

    /// <summary>Game frames a second.</summary>
    public static int FrameRate { get => framesPerSecond; set => framesPerSecond = Math.Clamp(value, 1, MostFramesPerSecond); }

    /// <summary>Game frames for each picture: more than one where nothing moves yet, but much waits for the next frame.</summary>
    public static int FramesPerPicture { get; set; } = 1;

    /// <summary>Pictures since the start. A slow computer draws fewer than there are game frames.</summary>
    public static int Pictures { get; private set; }

    /// <summary>Seconds from the picture before to this one.</summary>
    public static float PictureTime { get; private set; }

    /// <summary>Shows each picture when the screen begins to refresh, so that none is torn.</summary>
    public static bool IsSynchronised { get; set; } = true;

    public static bool IsFullScreen { get; set; }

    /// <summary>What happens when the player presses F11, or Alt and Enter.</summary>
    public static Action? FullScreenKey { get; set; }

    internal static GameWindow? Window { get; set; }

    internal static void CountPicture(float seconds, bool isShown)
    {
        sincePicture += seconds;
        if (!isShown) return;
        Pictures++;
        PictureTime = sincePicture;
        sincePicture = 0;
    }

    /// <summary>The finished picture of this frame, or null in a game without a window.</summary>
    public static Texture? Capture() => Window?.Capture();

    /// <summary>The same on the GPU, scaled to the size of another picture. False in a game without a window.</summary>
    public static bool Capture(RenderTexture into) => Window is not null && Window.Capture(into);
}
