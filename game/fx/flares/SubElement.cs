namespace Kr;

/// <summary>One of the shapes that make up a lens flare.</summary>
public sealed class SubElement
{
    public Color color = Color.White;

    /// <summary>Computed from <see cref="color"/> in each frame.</summary>
    public Color colorFinal = Color.White;
    [Unused] public float position;
    public Vector3 offset;
    [Unused] public float angle;
    [Unused] public float scale;
    [Unused] public float random = 0.5f;
    [Unused] public float random2 = 0.5f;
    [Unused] public float RandomScaleSeed = 0.5f;
    [Unused] public float RandomColorSeedR = 0.5f;
    [Unused] public float RandomColorSeedG = 0.5f;
    [Unused] public float RandomColorSeedB = 0.5f;
    [Unused] public float RandomColorSeedA = 0.5f;
}
