namespace Kr.Engine;

public enum TextureFormat { Rgba32, Rgb24, R8, Rg8, RgbaHalf, RFloat }

/// <summary>What lies beyond a texture's edge: itself again, its last row, itself mirrored again and again, or mirrored once.</summary>
public enum TextureWrap { Repeat, Clamp, Mirror, MirrorOnce }

public enum TextureFilter { Point, Bilinear, Trilinear }

/// <summary>How the layers of a texture belong together.</summary>
public enum TextureShape
{
    /// <summary>One picture, or an array when there are several layers.</summary>
    Flat,

    /// <summary>Always an array, also with one layer.</summary>
    Array,

    /// <summary>Six layers: +x, -x, +y, -y, +z, -z.</summary>
    Cube,

    /// <summary>Slices of a block.</summary>
    Volume,
}

/// <summary>
/// Pixels in plain memory, lowest row first, one layer after the other. The renderer uploads what <see cref="Changed()"/> names.
/// </summary>
public class Texture : EngineObject
{
    public Texture(int width, int height, TextureFormat format = TextureFormat.Rgba32, int layers = 1, bool mips = true,
        TextureShape shape = TextureShape.Flat)
        : this(width, height, format, layers, mips, shape, withPixels: true) { }

    protected Texture(int width, int height, TextureFormat format, int layers, bool mips, TextureShape shape, bool withPixels)
    {
        (Width, Height, Format, Layers, HasMips, Shape) = (width, height, format, layers, mips, shape);
        if (shape == TextureShape.Flat && layers > 1) Shape = TextureShape.Array;
        Pixels = withPixels ? new byte[width * height * layers * BytesPerPixel] : [];
    }

    public int Width { get; }

    public int Height { get; }

    public int Layers { get; }

    public TextureFormat Format { get; }

    public TextureShape Shape { get; }

    public bool HasMips { get; }

    public TextureWrap Wrap { get; set; } = TextureWrap.Repeat;

    public TextureFilter Filter { get; set; } = TextureFilter.Trilinear;

    public byte[] Pixels { get; set; }

    public int BytesPerPixel => Format switch
    {
        TextureFormat.Rgba32 or TextureFormat.RFloat => 4, TextureFormat.Rgb24 => 3, TextureFormat.R8 => 1, TextureFormat.Rg8 => 2, _ => 8,
    };

    public int Version { get; private set; } = 1;

    /// <summary>First row and layer not yet on the GPU, and the ends of both.</summary>
    internal (int FromRow, int ToRow, int FromLayer, int ToLayer) Fresh { get; set; }

    /// <summary>What the renderer keeps for this texture.</summary>
    internal object? Uploaded { get; set; }

    /// <summary>Call after writing pixels.</summary>
    public void Changed() => Changed(0, Height, 0, Layers);

    /// <summary>Call after writing some rows only; the rest need not be sent again.</summary>
    public void Changed(int fromRow, int toRow, int fromLayer = 0, int toLayer = 1)
    {
        Version++;
        var (rowA, rowB, layerA, layerB) = Fresh;
        Fresh = rowB <= rowA
            ? (fromRow, toRow, fromLayer, toLayer)
            : (Math.Min(rowA, fromRow), Math.Max(rowB, toRow), Math.Min(layerA, fromLayer), Math.Max(layerB, toLayer));
    }

    /// <summary>Frees its memory on the GPU; from then on it equals null.</summary>
    public void Destroy() => IsDestroyed = true;
}
