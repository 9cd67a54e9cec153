namespace Kr;

/// <summary>A finger on the world, or a mouse button held over it. Positions are in pixels from the lower left corner.</summary>
public sealed class KrPointer
{
    public enum Kind { Finger, LeftMouse, OtherMouse }

    public long id;
    public Kind kind;
    public Vector2 position, previous, start;

    /// <summary>Unscaled time at which the pointer came down.</summary>
    public double startTime;

    /// <summary>The pointer was lifted in this frame, and is listed for the last time.</summary>
    public bool isOver;

    /// <summary>The system took the pointer away: what it began must not count as done.</summary>
    public bool isCancelled;

    public float Age => (float)(Clock.UnscaledNow - startTime);

    public bool HasMoved => (position - start).Length() > KrPointers.StillPixels;
}
