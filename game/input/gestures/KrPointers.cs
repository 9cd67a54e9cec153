namespace Kr;

/// <summary>
/// The fingers and mouse buttons that came down on the world and not on the interface, for the gestures. A held mouse button is a finger,
/// the wheel is two that spread or close.
/// </summary>
public sealed class KrPointers
{
    /// <summary>One notch of the wheel brings two fingers this much further apart.</summary>
    private const float SpreadPerNotch = 0.15f;

    private static readonly KeyCode[] mouseButtons = [KeyCode.MouseLeft, KeyCode.MouseRight, KeyCode.MouseMiddle];

    private readonly List<KrGesture> gestures = [];
    private readonly List<KrPointer> all = [];
    private readonly Stack<KrPointer> spare = new();

    /// <summary>Pointers in the order in which they came down.</summary>
    public IReadOnlyList<KrPointer> All => all;

    /// <summary>How much the wheel spreads two fingers in this frame; 1 while it rests.</summary>
    public float WheelScale { get; private set; } = 1;

    /// <summary>Pixels up to which a pointer that has moved counts as still.</summary>
    internal static float StillPixels => Display.Dpi / 12;

    /// <summary>Lets a gesture see the pointers from now on, or no longer.</summary>
    public void Watch(KrGesture? gesture, bool active)
    {
        if (gesture is null) return;
        gestures.Remove(gesture);
        if (active) gestures.Add(gesture);
    }

    /// <summary>Reads the devices and lets all gestures look at them.</summary>
    public void Update()
    {
        for (int i = all.Count - 1; i >= 0; i--)
        {
            if (all[i].isOver)
            {
                spare.Push(all[i]);
                all.RemoveAt(i);
            }
            else all[i].previous = all[i].position;
        }
        IReadOnlyList<Touch> fingers = Touches.All;
        for (int i = 0; i < fingers.Count; i++) Follow(fingers[i]);
        // A touch screen also plays the mouse with the first finger.
        if (fingers.Count == 0) foreach (KeyCode button in mouseButtons) FollowMouse(button);
        WheelScale = Mouse.Wheel.Y != 0 && KrInputManager.IsValidInputPosition(Mouse.Position, false)
            ? MathF.Exp(Mouse.Wheel.Y * SpreadPerNotch)
            : 1;
        for (int i = 0; i < gestures.Count; i++) gestures[i].Look(this);
    }

    private void Follow(in Touch touch)
    {
        if (touch.Phase == TouchPhase.Began) Begin(touch.Finger, KrPointer.Kind.Finger, touch.Position);
        if (Find(touch.Finger) is not { } pointer) return;
        pointer.position = touch.Position;
        pointer.isOver = touch.IsOver;
        pointer.isCancelled = touch.Phase == TouchPhase.Cancelled;
    }

    private void FollowMouse(KeyCode button)
    {
        long id = -(long)button; // fingers count up from 0
        if (Buttons.WentDown(button))
            Begin(id, button == KeyCode.MouseLeft ? KrPointer.Kind.LeftMouse : KrPointer.Kind.OtherMouse, Mouse.Position);
        if (Find(id) is not { } pointer) return;
        pointer.position = Mouse.Position;
        pointer.isOver = !Buttons.IsHeld(button);
    }

    private void Begin(long id, KrPointer.Kind kind, Vector2 position)
    {
        if (Find(id) is not null || !KrInputManager.IsValidInputPosition(position, false)) return;
        KrPointer pointer = spare.Count > 0 ? spare.Pop() : new KrPointer();
        pointer.id = id;
        pointer.kind = kind;
        pointer.startTime = Clock.UnscaledNow;
        pointer.position = pointer.previous = pointer.start = position;
        pointer.isOver = pointer.isCancelled = false;
        all.Add(pointer);
    }

    private KrPointer? Find(long id)
    {
        foreach (KrPointer pointer in all) if (pointer.id == id) return pointer;
        return null;
    }
}
