namespace Kr;

/// <summary>
/// The fingers and mouse buttons that came down on the world and not on the interface, for the gestures. A held mouse button is a finger,
/// the wheel is two that spread or close.
/// </summary>
public sealed class KrHands
{
    /// <summary>One notch of the wheel brings two fingers this much further apart.</summary>
    private const float SpreadPerNotch = 0.15f;

    private static readonly KeyCode[] mouseButtons = [KeyCode.MouseLeft, KeyCode.MouseRight, KeyCode.MouseMiddle];

    private readonly List<KrGesture> gestures = [];
    private readonly List<KrHand> all = [];
    private readonly Stack<KrHand> spare = new();

    /// <summary>In the order in which they came down.</summary>
    public IReadOnlyList<KrHand> All => all;

    /// <summary>How much the wheel spreads two fingers in this frame; 1 while it rests.</summary>
    public float WheelScale { get; private set; } = 1;

    /// <summary>A hand that has moved less is still.</summary>
    internal static float StillPixels => Display.Dpi / 12;

    /// <summary>Lets a gesture see the hands from now on, or no longer.</summary>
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
            if (all[i].isOver) { spare.Push(all[i]); all.RemoveAt(i); }
            else all[i].previous = all[i].position;
        }
        IReadOnlyList<Touch> fingers = Touches.All;
        for (int i = 0; i < fingers.Count; i++) Follow(fingers[i]);
        // A touch screen also plays the mouse with the first finger.
        if (fingers.Count == 0) foreach (KeyCode button in mouseButtons) FollowMouse(button);
        WheelScale = Mouse.Wheel.Y != 0 && KrInputManager.IsValidInputPosition(Mouse.Position, false) ? MathF.Exp(Mouse.Wheel.Y * SpreadPerNotch) : 1;
        for (int i = 0; i < gestures.Count; i++) gestures[i].Look(this);
    }

    private void Follow(in Touch touch)
    {
        if (touch.Phase == TouchPhase.Began) Begin(touch.Finger, KrHand.Kind.Finger, touch.Position);
        if (Find(touch.Finger) is not { } hand) return;
        hand.position = touch.Position;
        (hand.isOver, hand.isCancelled) = (touch.IsOver, touch.Phase == TouchPhase.Cancelled);
    }

    private void FollowMouse(KeyCode button)
    {
        long id = -(long)button; // fingers count up from 0
        if (Buttons.WentDown(button)) Begin(id, button == KeyCode.MouseLeft ? KrHand.Kind.LeftMouse : KrHand.Kind.OtherMouse, Mouse.Position);
        if (Find(id) is not { } hand) return;
        hand.position = Mouse.Position;
        hand.isOver = !Buttons.IsHeld(button);
    }

    private void Begin(long id, KrHand.Kind kind, Vector2 position)
    {
        if (Find(id) is not null || !KrInputManager.IsValidInputPosition(position, false)) return;
        KrHand hand = spare.Count > 0 ? spare.Pop() : new KrHand();
        (hand.id, hand.kind, hand.startTime) = (id, kind, Clock.UnscaledNow);
        hand.position = hand.previous = hand.start = position;
        hand.isOver = hand.isCancelled = false;
        all.Add(hand);
    }

    private KrHand? Find(long id)
    {
        foreach (KrHand hand in all) if (hand.id == id) return hand;
        return null;
    }
}
