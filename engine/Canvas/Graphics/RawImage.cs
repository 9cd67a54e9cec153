namespace Kr.Engine;

/// <summary>A texture as it is, or a part of it. Follows the texture's changes.</summary>
public sealed class RawImage : Graphic
{
    private Texture? texture;
    private Rectangle part = new(0, 0, 1, 1);

    public Texture? Texture { get => texture; set => Set(ref texture, value); }

    /// <summary>The part shown, from (0, 0) lower left to (1, 1).</summary>
    public Rectangle Part { get => part; set => Set(ref part, value); }

    protected internal override void OnPaint(Pen pen) => throw new NotImplementedException();
}
