/*
 * Offers two separate ways to blur. RenderTextureBlurFilter works in place on the GPU with pairs
 * of shader passes, while ImageBlurFilter picks a kernel and a factor and lets ConvolutionFilter
 * compute a new texture on the CPU. Fixed kernels hold whole numbers and need a factor of one over
 * their sum; those of CalculateKernel already sum up to 1 and take a factor of 1.
 */
namespace Kr.VisualFx;

/// <summary>Blurs pictures, on the GPU or in memory, and whatever else lies on a grid.</summary>
public static partial class KrImageBlur
{
    private const int Channels = 4;

    public static double[,] GaussianBlur3x3 => new double[,] { { 1, 2, 1 }, { 2, 4, 2 }, { 1, 2, 1 } };

    public static double[,] GaussianBlur5x5 => new double[,]
    {
        { 2, 4, 5, 4, 2 }, { 4, 9, 12, 9, 4 }, { 5, 12, 15, 12, 5 }, { 4, 9, 12, 9, 4 }, { 2, 4, 5, 4, 2 },
    };

    /// <summary>As if the picture had moved up or down.</summary>
    public static double[,] MotionBlur7x7
    {
        get
        {
            var kernel = new double[7, 7];
            // Only the middle column is filled, with 1, 3, 5, 7, 5, 3, 1. The sum is 25, hence the
            // factor 0.04 in ImageBlurFilter.
            for (int row = 0; row < 7; row++) kernel[row, 3] = 7 - 2 * Math.Abs(3 - row);
            return kernel;
        }
    }

    /// <summary>Blurs a texture on the GPU, more with every iteration.</summary>
    public static void RenderTextureBlurFilter(RenderTexture texture, BlurType blurType, int iterations)
    {
        if (blurType == BlurType.None) return;
        // Passes go in pairs, this one and the next: 1 and 2, 3 and 4, or 5 and 6. Types not named
        // here share the first pair.
        int pass = blurType switch
        {
            BlurType.GaussianBlur9x9 => 3, BlurType.GaussianBlur11x11 or BlurType.GaussianBlur13x13 => 5, _ => 1,
        };
        var temporary = new RenderTexture(texture.Width, texture.Height);
        for (int i = 0; i < iterations; i++)
        {
            // Each round goes to the temporary texture and back, so the result ends up in the
            // caller's texture. The radius grows with the rounds: 1, 2, 3. With no iterations the
            // texture stays as it is.
            temporary.TakeBlurred(texture, pass, radius: i + 1);
            texture.TakeBlurred(temporary, pass + 1, radius: i + 1);
        }
        temporary.Destroy();
    }

    /// <summary>Weights of a Gaussian blur over a square; they sum up to 1. The length must be odd.</summary>
    public static double[,] CalculateKernel(int length, double weight)
    {
        // For length 3 and weight 1 the centre starts as 1, an edge as 0.607 and a corner as
        // 0.368; divided by their sum of 4.897, the centre becomes 0.204. A weight of 0 would make
        // the centre 0/0, and through the sum every entry NaN.
        int half = length / 2;
        var kernel = new double[length, length];
        double sum = 0;
        for (int i = 0; i < length; i++)
            for (int j = 0; j < length; j++)
                sum += kernel[i, j] = Math.Exp(-((half - i) * (half - i) + (half - j) * (half - j)) / (2 * weight * weight));
        for (int i = 0; i < length; i++)
            for (int j = 0; j < length; j++) kernel[i, j] /= sum;
        return kernel;
    }

    /// <summary>A blurred copy of a small picture; without a blur the picture itself.</summary>
    [Unused]
    public static Texture? ImageBlurFilter(Texture texture, BlurType blurType) => blurType switch
    {
        BlurType.None => texture,
        BlurType.GaussianBlur3x3 => ConvolutionFilter(texture, GaussianBlur3x3, 1 / 16.0),
        BlurType.GaussianBlur5x5 => ConvolutionFilter(texture, GaussianBlur5x5, 1 / 159.0),
        BlurType.GaussianBlur9x9 => ConvolutionFilter(texture, CalculateKernel(9, 3), 1),
        BlurType.GaussianBlur11x11 => ConvolutionFilter(texture, CalculateKernel(11, 3), 1),
        BlurType.GaussianBlur13x13 => ConvolutionFilter(texture, CalculateKernel(13, 4), 1),
        BlurType.MotionBlur7x7 => ConvolutionFilter(texture, MotionBlur7x7, 0.04),
        _ => null,
    };

    /// <summary>Mixes each texel with its neighbours; beyond an edge, the edge goes on.</summary>
    public static Texture ConvolutionFilter(Texture texture, double[,] kernel, double factor, int bias = 0)
    {
        int width = texture.Width, height = texture.Height, side = kernel.GetLength(0), half = (side - 1) / 2;
        // The result needs its own texture: writing into the source would feed blurred texels to
        // the neighbours still to come.
        var result = new Texture(width, height, mips: texture.HasMips) { Wrap = texture.Wrap, Filter = texture.Filter };
        // Allocated once outside the loops, as stack memory is freed only when the method returns;
        // it is cleared for each texel instead.
        Span<double> sums = stackalloc double[Channels];
        for (int y = 0; y < height; y++)
            for (int x = 0; x < width; x++)
            {
                sums.Clear();
                for (int row = 0; row < side; row++)
                    for (int column = 0; column < side; column++)
                    {
                        // With a side of 3, column 0 at x = 0 asks for -1 and gets 0, so the edge
                        // texel counts again.
                        int fromX = Math.Clamp(x + column - half, 0, width - 1), fromY = Math.Clamp(y + row - half, 0, height - 1);
                        int from = (fromY * width + fromX) * Channels;
                        for (int c = 0; c < Channels; c++) sums[c] += kernel[row, column] * texture.Pixels[from + c];
                    }
                int to = (y * width + x) * Channels;
                // The bias is added after scaling, to all four channels. Clamping comes before the
                // cast, which would not keep a value such as 260 at the upper end.
                for (int c = 0; c < Channels; c++) result.Pixels[to + c] = (byte)Math.Clamp(Math.Round(bias + factor * sums[c]), 0, 255);
            }
        return result;
    }
}
