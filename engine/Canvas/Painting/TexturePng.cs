using SkiaSharp;

namespace Kr.Engine;

/// <summary>Textures of 3 or 4 bytes a pixel as PNG pictures.</summary>
public static class TexturePng
{
    /// <summary>No more than this can be packed into a byte of a PNG picture.</summary>
    private const long BestCompression = 1032;

    public static byte[] Encode(Texture texture)
    {
        using SKImage image = TexturePixels.ToImage(texture)
            ?? throw new NotSupportedException($"No PNG picture can hold the format {texture.Format}.");
        using SKData data = image.Encode(SKEncodedImageFormat.Png, 100);
        return data.ToArray();
    }

    /// <summary>Reads a picture of the expected size; null when it is damaged or has another size.</summary>
    public static Texture? Decode(ReadOnlySpan<byte> png, int width, int height, TextureFormat format, bool mips)
    {
        SKImageInfo found = SKBitmap.DecodeBounds(png);
        if (found.Width != width || found.Height != height || 4L * width * height > BestCompression * png.Length) return null;
        using SKBitmap? picture = SKBitmap.Decode(png, new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        if (picture is null) return null;
        var texture = new Texture(width, height, format, mips: mips);
        int step = texture.BytesPerPixel;
        for (int y = 0; y < height; y++)
        {
            ReadOnlySpan<byte> from = picture.GetPixelSpan().Slice(y * picture.RowBytes, width * 4);
            Span<byte> to = texture.Pixels.AsSpan((height - 1 - y) * width * step);
            for (int x = 0; x < width; x++) from.Slice(x * 4, step).CopyTo(to[(x * step)..]);
        }
        return texture;
    }
}
