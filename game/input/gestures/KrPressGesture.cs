namespace Kr;

/// <summary>A pointer comes down on the world, or is lifted.</summary>
public sealed class KrPressGesture(bool onRelease) : KrGesture
{
    /// <summary>Tells the place in pixels.</summary>
    public event Action<Vector2>? Happened;

    public override void Look(KrPointers pointers)
    {
        for (int i = 0; i < pointers.All.Count; i++)
        {
            KrPointer pointer = pointers.All[i];
            if (onRelease ? pointer.isOver : pointer.startTime == Clock.UnscaledNow) Happened?.Invoke(pointer.position);
        }
    }
}
