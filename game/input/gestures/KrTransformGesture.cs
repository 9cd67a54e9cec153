namespace Kr;

/// <summary>One or more hands drag, spread or close. It begins as soon as one has moved a little and ends when all are lifted.</summary>
public sealed class KrTransformGesture : KrGesture
{
    private bool isActive;

    /// <summary>The wheel takes part: it spreads and closes two fingers.</summary>
    public bool withWheel;

    public event Action<KrTransformGesture>? TransformStarted, Transformed, TransformCompleted;

    public int NumTouches { get; private set; }

    /// <summary>Middle between the hands, 0 to 1 across the screen.</summary>
    public Vector2 NormalizedScreenPosition { get; private set; }

    public Vector2 PreviousNormalizedScreenPosition { get; private set; }

    /// <summary>How much further apart the hands are than in the frame before; 1 for no change.</summary>
    public float DeltaScale { get; private set; } = 1;

    public override void Look(KrHands hands)
    {
        if (withWheel && hands.WheelScale != 1) Spread(hands.WheelScale);
        bool hasMoved = false;
        NumTouches = 0;
        Vector2 now = Vector2.Zero, before = Vector2.Zero;
        for (int i = 0; i < hands.All.Count; i++)
        {
            KrHand hand = hands.All[i];
            if (hand.isOver) continue;
            NumTouches++;
            now += hand.position;
            before += hand.previous;
            hasMoved |= hand.HasMoved;
        }
        if (NumTouches == 0)
        {
            if (isActive) TransformCompleted?.Invoke(this);
            isActive = false;
            return;
        }
        (now, before) = (now / NumTouches, before / NumTouches);
        (NormalizedScreenPosition, PreviousNormalizedScreenPosition) = (now / Display.Size, before / Display.Size);
        DeltaScale = ScaleOf(hands, now, before);
        if (!isActive && !hasMoved) return;
        if (!isActive) TransformStarted?.Invoke(this);
        isActive = true;
        if (now != before || DeltaScale != 1) Transformed?.Invoke(this);
    }

    private static float ScaleOf(KrHands hands, Vector2 middle, Vector2 middleBefore)
    {
        float spread = 0, spreadBefore = 0;
        for (int i = 0; i < hands.All.Count; i++)
        {
            KrHand hand = hands.All[i];
            if (hand.isOver) continue;
            spread += Vector2.Distance(hand.position, middle);
            spreadBefore += Vector2.Distance(hand.previous, middleBefore);
        }
        return spread > 1 && spreadBefore > 1 ? spread / spreadBefore : 1;
    }

    private void Spread(float scale)
    {
        (NumTouches, DeltaScale) = (2, scale);
        NormalizedScreenPosition = PreviousNormalizedScreenPosition = Mouse.Position / Display.Size;
        TransformStarted?.Invoke(this);
        Transformed?.Invoke(this);
    }
}
