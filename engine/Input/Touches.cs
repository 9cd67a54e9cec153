using System.Numerics;

namespace Kr.Engine;

public enum TouchPhase { Began, Moved, Still, Ended, Cancelled }

/// <summary>One finger on the screen. Positions are in pixels from the lower left corner of the picture.</summary>
public readonly record struct Touch(long Finger, TouchPhase Phase, Vector2 Position, Vector2 Delta, Vector2 Start)
{
    public bool IsOver => Phase is TouchPhase.Ended or TouchPhase.Cancelled;
}

/// <summary>The fingers on the screen in the order in which they came down. A lifted finger is listed once more as ended.</summary>
public static class Touches
{
    private static readonly List<Touch> all = [];

    public static IReadOnlyList<Touch> All => all;

    public static void Press(long finger, Vector2 position) => InputQueue.Add(new(InputKind.TouchDown, finger, position));

    public static void Move(long finger, Vector2 position) => InputQueue.Add(new(InputKind.TouchMove, finger, position));

    public static void Lift(long finger, Vector2 position) => InputQueue.Add(new(InputKind.TouchUp, finger, position));

    /// <summary>The system took the finger away, for a gesture of its own for instance.</summary>
    public static void Cancel(long finger) => InputQueue.Add(new(InputKind.TouchCancel, finger));

    internal static bool HasBegunOrEnded(long finger) =>
        Find(finger) is var at and >= 0 && all[at].Phase is not (TouchPhase.Moved or TouchPhase.Still);

    internal static void Apply(in InputEvent e)
    {
        int at = Find(e.Id);
        if (e.Kind == InputKind.TouchDown)
        {
            if (at >= 0) all.RemoveAt(at);
            all.Add(new Touch(e.Id, TouchPhase.Began, e.At, Vector2.Zero, e.At));
            return;
        }
        if (at < 0) return;
        Touch touch = all[at];
        all[at] = e.Kind switch
        {
            InputKind.TouchCancel => touch with { Phase = TouchPhase.Cancelled },
            InputKind.TouchUp => Moved(touch, e.At) with { Phase = TouchPhase.Ended },
            _ => Moved(touch, e.At),
        };
    }

    private static Touch Moved(in Touch touch, Vector2 to) =>
        touch with { Phase = TouchPhase.Moved, Position = to, Delta = touch.Delta + to - touch.Position };

    private static int Find(long finger)
    {
        for (int i = 0; i < all.Count; i++) if (all[i].Finger == finger) return i;
        return -1;
    }

    internal static void BeginFrame()
    {
        all.RemoveAll(static t => t.IsOver);
        for (int i = 0; i < all.Count; i++) all[i] = all[i] with { Phase = TouchPhase.Still, Delta = Vector2.Zero };
    }

    internal static void Reset() => all.Clear();
}
