namespace Kr.VisualFx;

/// <summary>One of the shapes of a flare, or several of one kind.</summary>
public sealed class QuellumElement
{
    public enum Type { Single = 0, Multi = 1 }

    public Quellum flare = null!;
    [Unused] public Type type;

    /// <summary>Which of the atlas's shapes.</summary>
    public int elementTextureID;
    public bool Visible = true;

    /// <summary>Half its width and height, as shares of half the picture's height.</summary>
    public Vector2 size = Vector2.One;
    public float Scale = 1;

    /// <summary>Place on the line through the middle of the picture: -1 on the light, 0 in the middle, 1 opposite to the light.</summary>
    public float position = -1;

    /// <summary>The shapes of a <see cref="Type.Multi"/> lie at places of their own.</summary>
    [Unused] public bool useRangeOffset;

    /// <summary>At 1 it stays beside the light along an axis, wherever <see cref="position"/> is.</summary>
    [Unused] public Vector2 Anamorphic;
    [Unused] public Vector3 OffsetPostion;

    /// <summary>Degrees; the rotation follows the light over the picture, or time.</summary>
    public float angle, rotationSpeed, rotationOverTime;
    [Unused] public bool rotateToFlare;

    public Color ElementTint = Color.White;

    [Unused]
    public bool OverrideDynamicEdgeBoost, OverrideDynamicCenterBoost, OverrideDynamicEdgeBrightness, OverrideDynamicCenterBrightness;
    [Unused]
    public float DynamicEdgeBoostOverride, DynamicCenterBoostOverride, DynamicEdgeBrightnessOverride, DynamicCenterBrightnessOverride;

    public List<SubElement> subElements = [];

    // Worked out in each frame.
    internal float ScaleFinal, FinalAngle;
    internal Vector3 OffsetPosition;
    internal Color ElementFinalColor;

    /// <summary>How many shapes it draws.</summary>
    internal int Count => type == Type.Single ? 1 : subElements.Count;
}
