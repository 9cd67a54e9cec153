namespace Kr;

/// <summary>The outline of some water, as x and z.</summary>
public sealed class KrWaterBounds
{
    public Vector2[] bounds = [];
}
