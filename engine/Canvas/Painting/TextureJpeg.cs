using SkiaSharp;

namespace Kr.Engine;

/// <summary>Textures as JPEG pictures, for what is sent or kept for people.</summary>
public static class TextureJpeg
{
    /// <param name="quality">1 to 100.</param>
    public static byte[] ToJpeg(this Texture texture, int quality)
    {
        using SKImage image = TexturePixels.ToImage(texture)
            ?? throw new NotSupportedException($"No JPEG picture can hold the format {texture.Format}.");
        using SKData data = image.Encode(SKEncodedImageFormat.Jpeg, quality);
        return data.ToArray();
    }
}
