namespace Kr.VisualFx;

/// <summary>A place where a tyre has left something on the ground, joined to the one before it.</summary>
internal struct KrMarkSection
{
    public Vector3 pos, posl, posr;

    /// <summary>How black the mark is: 0 is invisible, 1 the most.</summary>
    public float intensity;

    /// <summary>Running number of the section before it in the same strip, or -1.</summary>
    public int lastIndex;

    public Color32 color;
}
