namespace Kr;

/// <summary>
/// One or more pointers drag, spread or close. The gesture begins as soon as one has moved a little and ends when all are lifted.
/// </summary>
public sealed class KrTransformGesture : KrGesture
{
    private bool isActive;

    /// <summary>The wheel takes part: it spreads and closes two fingers.</summary>
    public bool withWheel;

    public event Action<KrTransformGesture>? TransformStarted, Transformed, TransformCompleted;

    public int NumTouches { get; private set; }

    /// <summary>Middle between the pointers, 0 to 1 across the screen.</summary>
    public Vector2 NormalizedScreenPosition { get; private set; }

    public Vector2 PreviousNormalizedScreenPosition { get; private set; }

    /// <summary>How much further apart the pointers are than in the frame before; 1 for no change.</summary>
    public float DeltaScale { get; private set; } = 1;

    public override void Look(KrPointers pointers)
    {
        if (withWheel && pointers.WheelScale != 1) Spread(pointers.WheelScale);
        bool hasMoved = false;
        NumTouches = 0;
        Vector2 now = Vector2.Zero, before = Vector2.Zero;
        for (int i = 0; i < pointers.All.Count; i++)
        {
            KrPointer pointer = pointers.All[i];
            if (pointer.isOver) continue;
            NumTouches++;
            now += pointer.position;
            before += pointer.previous;
            hasMoved |= pointer.HasMoved;
        }
        if (NumTouches == 0)
        {
            if (isActive) TransformCompleted?.Invoke(this);
            isActive = false;
            return;
        }
        now = now / NumTouches;
        before = before / NumTouches;
        NormalizedScreenPosition = now / Display.Size;
        PreviousNormalizedScreenPosition = before / Display.Size;
        DeltaScale = ScaleOf(pointers, now, before);
        if (!isActive && !hasMoved) return;
        if (!isActive) TransformStarted?.Invoke(this);
        isActive = true;
        if (now != before || DeltaScale != 1) Transformed?.Invoke(this);
    }

    private static float ScaleOf(KrPointers pointers, Vector2 middle, Vector2 middleBefore)
    {
        float spread = 0, spreadBefore = 0;
        for (int i = 0; i < pointers.All.Count; i++)
        {
            KrPointer pointer = pointers.All[i];
            if (pointer.isOver) continue;
            spread += Vector2.Distance(pointer.position, middle);
            spreadBefore += Vector2.Distance(pointer.previous, middleBefore);
        }
        return spread > 1 && spreadBefore > 1 ? spread / spreadBefore : 1;
    }

    private void Spread(float scale)
    {
        NumTouches = 2;
        DeltaScale = scale;
        NormalizedScreenPosition = PreviousNormalizedScreenPosition = Mouse.Position / Display.Size;
        TransformStarted?.Invoke(this);
        Transformed?.Invoke(this);
    }
}
