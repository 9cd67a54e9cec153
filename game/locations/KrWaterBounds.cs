namespace Kr;

/// <summary>Some water, from which machines are fished out.</summary>
public sealed class KrWaterBounds
{
    /// <summary>Its outline, as x and z.</summary>
    public Vector2[] bounds = [];

    /// <summary>Height of its surface. Whoever is higher crosses it by a bridge.</summary>
    public float surface = float.MaxValue;
}
