namespace Kr.Engine;

public enum TextureFormat { Rgba32, Rgb24, R8, Rg8, RgbaHalf, RFloat }

public enum TextureWrap { Repeat, Clamp }

public enum TextureFilter { Point, Bilinear, Trilinear }

/// <summary>Pixels in plain memory, lowest row first, one layer after the other. The renderer uploads each new <see cref="Version"/>.</summary>
public sealed class Texture : EngineObject
{
    public Texture(int width, int height, TextureFormat format = TextureFormat.Rgba32, int layers = 1, bool mips = true)
    {
        (Width, Height, Format, Layers, HasMips) = (width, height, format, layers, mips);
        Pixels = new byte[width * height * layers * BytesPerPixel];
    }

    public int Width { get; }

    public int Height { get; }

    public int Layers { get; }

    public TextureFormat Format { get; }

    public bool HasMips { get; }

    public TextureWrap Wrap { get; set; } = TextureWrap.Repeat;

    public TextureFilter Filter { get; set; } = TextureFilter.Trilinear;

    public byte[] Pixels { get; set; }

    public int BytesPerPixel => Format switch
    {
        TextureFormat.Rgba32 or TextureFormat.RFloat => 4, TextureFormat.Rgb24 => 3, TextureFormat.R8 => 1, TextureFormat.Rg8 => 2, _ => 8,
    };

    public int Version { get; private set; } = 1;

    public void Changed() => Version++;
}
