namespace Kr.Engine;

/// <summary>Shows what lies below it only inside its rectangle. The pointer meets nothing outside either.</summary>
public class Mask : UiComponent
{
    private float corner;

    /// <summary>Radius of the corners; half the height makes the ends round.</summary>
    public float Corner { get => corner; set { corner = value; MarkBranch(); } }

    internal int Version { get; private set; }

    internal void MarkChanged() => Version++;

    protected void MarkBranch() { if (Object is not null) Rect.MarkBranch(); }

    protected internal override void OnResized() => MarkBranch();

    protected internal override void OnEnable() { Rect.Mask = this; MarkBranch(); }

    protected internal override void OnDisable() { Rect.Mask = null; MarkBranch(); }
}

/// <summary>A mask with a band of light: what lies below fades out on both sides of it.</summary>
public sealed class SoftMask : Mask
{
    private float offset, alpha = 1, width = 1;

    /// <summary>Where the middle of the band lies, from 0 at the left edge to 1.</summary>
    public float Offset { get => offset; set { offset = value; MarkBranch(); } }

    public float AlphaMultiplier { get => alpha; set { alpha = value; MarkBranch(); } }

    /// <summary>Width of the band as a share of the rectangle.</summary>
    public float WidthFactor { get => width; set { width = value; MarkBranch(); } }
}
