/*
 * Shrinks a texture by averaging square blocks of its full-size pixels, byte by byte, into a new
 * texture of the same shape.
 */
namespace Kr.VisualFx;

public static class CubemapExtension
{
    /// <summary>Makes a smaller cube map of the same things: each level halves its sides. Null where there is no such level.</summary>
    [Unused]
    public static Texture? CreateMapFromMip(this Texture map, int mipLevel, bool enableMipmap)
    {
        // The caller gets the same texture back here, not a copy.
        if (mipLevel <= 0) return map;
        int side = map.Width >> mipLevel;
        bool isReadable = map.Pixels.Length > 0 && map.Format is not (TextureFormat.RgbaHalf or TextureFormat.RFloat);
        if (!map.HasMips || side == 0 || !isReadable)
        {
            Log.Error("Source Cubemap has no mipmap enabled oder to less count.");
            return null;
        }
        var made = new Texture(side, side, map.Format, map.Layers, enableMipmap, map.Shape) { Name = map.Name, Wrap = map.Wrap };
        int channels = map.BytesPerPixel;
        for (int i = 0; i < made.Pixels.Length; i++)
        {
            // For side 32 at level 3 with four bytes per pixel, byte 4230 is in pixel 1057: row
            // 33, column 1, channel 2. Its block starts at column 8, row 264.
            int pixel = i / channels, row = pixel / side; // rows go on through all faces
            made.Pixels[i] = Mean(map, pixel % side << mipLevel, row << mipLevel, 1 << mipLevel, i % channels);
        }
        made.Changed();
        return made;
    }

    private static byte Mean(Texture map, int left, int low, int size, int channel)
    {
        int sum = 0;
        for (int y = low; y < low + size; y++)
            for (int x = left; x < left + size; x++) sum += map.Pixels[(y * map.Width + x) * map.BytesPerPixel + channel];
        // Whole-number division rounds down: 10, 10, 10 and 13 give 10.
        return (byte)(sum / (size * size));
    }
}
