using System.Numerics;

namespace Kr.Engine;

internal enum InputKind { ButtonDown, ButtonUp, MouseMove, MouseWheel, Text, PadAxis, PadSwap, TouchDown, TouchMove, TouchUp, TouchCancel }

internal readonly record struct InputEvent(InputKind Kind, long Id, Vector2 At = default, string? Text = null);

/// <summary>
/// Deals out what the devices reported, in its order, to the game frames. A key pressed and released between two frames
/// is seen going down by one frame and up by the next, and a click happens where the mouse was.
/// </summary>
internal static class InputQueue
{
    /// <summary>More than a person can do in a slow frame: then nothing is held back any longer.</summary>
    private const int MostWaiting = 200;

    private static readonly Queue<InputEvent> waiting = new();

    public static void Add(in InputEvent e) => waiting.Enqueue(e);

    public static void BeginFrame()
    {
        Buttons.BeginFrame();
        Mouse.BeginFrame();
        Keyboard.BeginFrame();
        Touches.BeginFrame();
        while (waiting.TryPeek(out InputEvent next) && (FitsThisFrame(next) || waiting.Count > MostWaiting))
            Apply(waiting.Dequeue());
    }

    private static bool FitsThisFrame(in InputEvent e) => e.Kind switch
    {
        InputKind.ButtonDown or InputKind.ButtonUp => !Buttons.HasChanged((int)e.Id),
        InputKind.MouseMove => !Buttons.HasMouseChanged,
        InputKind.TouchDown or InputKind.TouchMove or InputKind.TouchUp or InputKind.TouchCancel => !Touches.HasBegunOrEnded(e.Id),
        _ => true,
    };

    private static void Apply(in InputEvent e)
    {
        switch (e.Kind)
        {
            case InputKind.ButtonDown: Buttons.Apply((int)e.Id, isDown: true); break;
            case InputKind.ButtonUp: Buttons.Apply((int)e.Id, isDown: false); break;
            case InputKind.MouseMove: Mouse.ApplyMove(e.At); break;
            case InputKind.MouseWheel: Mouse.ApplyWheel(e.At); break;
            case InputKind.Text: Keyboard.ApplyText(e.Text!); break;
            case InputKind.PadAxis: Gamepads.ApplyAxis((int)e.Id, e.At.X); break;
            case InputKind.PadSwap: Gamepads.ApplySwap((int)e.Id, (int)e.At.X); break;
            default: Touches.Apply(e); break;
        }
    }

    public static void Reset()
    {
        waiting.Clear();
        Buttons.Reset();
        Mouse.Reset();
        Keyboard.BeginFrame();
        Touches.Reset();
        Gamepads.Reset();
    }
}
