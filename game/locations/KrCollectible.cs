namespace Kr;

/// <summary>A place where a medal is hidden.</summary>
public struct KrCollectible(Vector3 position)
{
    public Vector3 position = position;

    /// <summary>Saved.</summary>
    public bool discovered;

    /// <summary>The player looks at it from nearby.</summary>
    public bool inScene;
}
