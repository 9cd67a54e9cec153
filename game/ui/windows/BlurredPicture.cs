namespace Kr.UI;

/// <summary>A soft, small copy of a picture. Drawn large again, it costs no blur of its own.</summary>
internal static class BlurredPicture
{
    private const int Channels = 4;

    /// <summary>The copy is smaller by the reduction, a multiple of 4.</summary>
    public static Texture Of(Texture picture, int reduction = 16)
    {
        int width = Math.Max(1, picture.Width / reduction), height = Math.Max(1, picture.Height / reduction);
        var small = new Texture(width, height, mips: false) { Wrap = TextureWrap.Clamp };
        for (int y = 0; y < height; y++)
            for (int x = 0; x < width; x++)
                for (int c = 0; c < Channels; c++)
                    small.Pixels[(y * width + x) * Channels + c] = Average(picture, x * reduction, y * reduction, c, reduction);
        Soften(small.Pixels, width, height, Channels);
        Soften(small.Pixels, height, width, width * Channels);
        return small;
    }

    /// <summary>Sixteen pixels of each square are enough.</summary>
    private static byte Average(Texture picture, int left, int low, int channel, int size)
    {
        int sum = 0;
        for (int y = size / 8; y < size; y += size / 4)
            for (int x = size / 8; x < size; x += size / 4)
            {
                int fromX = Math.Min(left + x, picture.Width - 1), fromY = Math.Min(low + y, picture.Height - 1);
                sum += picture.Pixels[(fromY * picture.Width + fromX) * Channels + channel];
            }
        return (byte)(sum / 16);
    }

    /// <summary>Mixes each pixel with its neighbours along one direction: <paramref name="step"/> bytes lead to the next one.</summary>
    private static void Soften(byte[] pixels, int length, int lines, int step)
    {
        int lineStep = step == Channels ? length * Channels : Channels;
        var line = new int[length];
        for (int l = 0; l < lines; l++)
            for (int c = 0; c < Channels; c++)
            {
                int start = l * lineStep + c;
                for (int i = 0; i < length; i++) line[i] = pixels[start + i * step];
                for (int i = 0; i < length; i++)
                    pixels[start + i * step] =
                        (byte)((At(line, i - 2) + 4 * At(line, i - 1) + 6 * line[i] + 4 * At(line, i + 1) + At(line, i + 2)) / 16);
            }
    }

    private static int At(int[] line, int i) => line[Math.Clamp(i, 0, line.Length - 1)];
}
