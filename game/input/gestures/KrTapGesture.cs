namespace Kr;

/// <summary>Short touches with one finger or the left mouse button, as many as asked for in quick succession.</summary>
public sealed class KrTapGesture : KrGesture
{
    /// <summary>Seconds that a tap may last, and that may pass before the next.</summary>
    private const float LongestTap = 0.3f, LongestGap = 0.3f;

    public int numberOfTaps = 1;

    /// <summary>The gesture waits whether another tap follows, which would make it something else.</summary>
    public bool waitsForMore;

    private int taps;
    private double lastTap;
    private Vector2 position;

    /// <summary>Tells the place of the last tap in pixels.</summary>
    public event Action<Vector2>? Tapped;

    public override void Look(KrPointers pointers)
    {
        bool isGapOver = Clock.UnscaledNow > lastTap + LongestGap;
        if (isGapOver && taps > 0 && !IsTouching(pointers))
        {
            if (waitsForMore && taps == numberOfTaps) Tapped?.Invoke(position);
            taps = 0;
        }
        for (int i = 0; i < pointers.All.Count; i++)
        {
            KrPointer pointer = pointers.All[i];
            if (!pointer.isOver || pointer.kind == KrPointer.Kind.OtherMouse) continue;
            if (pointer.isCancelled || pointer.HasMoved || pointer.Age > LongestTap || pointers.All.Count > 1)
            {
                taps = 0;
                continue;
            }
            position = pointer.position;
            lastTap = Clock.UnscaledNow;
            taps++;
            if (!waitsForMore && taps == numberOfTaps) Tapped?.Invoke(position);
        }
    }

    private static bool IsTouching(KrPointers pointers)
    {
        for (int i = 0; i < pointers.All.Count; i++) if (!pointers.All[i].isOver) return true;
        return false;
    }
}
