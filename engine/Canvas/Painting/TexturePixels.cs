using SkiaSharp;

namespace Kr.Engine;

/// <summary>Turns textures, whose lowest row comes first, into pictures for Skia and back.</summary>
internal static class TexturePixels
{
    /// <summary>For drawing on one canvas. What was rendered stays on the GPU if the canvas is there, too.</summary>
    public static SKImage? ToImage(Texture texture, SKCanvas canvas)
    {
        if (texture is not RenderTexture rendered) return ToImage(texture);
        if (canvas.Context is { } gpu) return WorldPicture.Current?.ToImage(rendered, gpu);
        var copy = new Texture(texture.Width, texture.Height, mips: false);
        rendered.ReadInto(copy);
        return ToImage(copy);
    }

    public static SKImage? ToImage(Texture texture)
    {
        if (texture.Format is not (TextureFormat.Rgba32 or TextureFormat.Rgb24 or TextureFormat.R8))
        {
            Log.Warning($"A texture of the format {texture.Format} cannot be shown on a canvas.", texture);
            return null;
        }
        var info = new SKImageInfo(texture.Width, texture.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        var pixels = new byte[info.BytesSize];
        int step = texture.BytesPerPixel, row = texture.Width * step;
        for (int y = 0; y < texture.Height; y++)
        {
            ReadOnlySpan<byte> from = texture.Pixels.AsSpan((texture.Height - 1 - y) * row, row);
            Span<byte> to = pixels.AsSpan(y * info.RowBytes, info.RowBytes);
            if (step == 4) from.CopyTo(to);
            else for (int x = 0; x < texture.Width; x++)
            {
                ReadOnlySpan<byte> p = from.Slice(x * step, step);
                (to[x * 4], to[x * 4 + 1], to[x * 4 + 2], to[x * 4 + 3]) = step == 3
                    ? (p[0], p[1], p[2], (byte)255)
                    : (p[0], p[0], p[0], (byte)255);
            }
        }
        return SKImage.FromPixelCopy(info, pixels);
    }

    /// <summary>Copies a picture's pixels into a texture of the same size.</summary>
    public static void Copy(SKPixmap from, Texture to)
    {
        ReadOnlySpan<byte> pixels = from.GetPixelSpan();
        int row = to.Width * 4;
        for (int y = 0; y < to.Height; y++) pixels.Slice(y * from.RowBytes, row).CopyTo(to.Pixels.AsSpan((to.Height - 1 - y) * row, row));
        to.Changed();
    }
}
