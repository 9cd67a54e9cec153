namespace Kr;

/// <summary>The region of one stage; heights do not count.</summary>
public struct KrEvoBounds
{
    public KrEVOStage stage;
    public Vector3[] bounds;

    /// <summary>The player's machine is inside.</summary>
    public bool active;
}
