namespace Kr.VisualFx;

/// <summary>Blurs pictures and whatever else lies on a grid.</summary>
public static partial class KrImageBlur
{
    /// <summary>Weights of a Gaussian blur over a square; they sum up to 1. The length must be odd.</summary>
    public static double[,] CalculateKernel(int length, double weight)
    {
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
}
