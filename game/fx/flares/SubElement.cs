namespace Kr;

/// <summary>One of the shapes that make up a lens flare.</summary>
public sealed class SubElement
{
    public Color color = Color.White;

    /// <summary>Computed from <see cref="color"/> in each frame.</summary>
    public Color colorFinal = Color.White;
    public float position;
    public Vector3 offset;
    public float angle;
    public float scale;
    public float random = 0.5f;
    public float random2 = 0.5f;
    public float RandomScaleSeed = 0.5f;
    public float RandomColorSeedR = 0.5f;
    public float RandomColorSeedG = 0.5f;
    public float RandomColorSeedB = 0.5f;
    public float RandomColorSeedA = 0.5f;
}
