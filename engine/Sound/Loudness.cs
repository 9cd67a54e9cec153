namespace Kr.Engine;

/// <summary>How loud something is to the ear, as broadcasters measure it, without their gate. Games aim at about -23.</summary>
public static class Loudness
{
    /// <param name="samples">Left and right take turns.</param>
    /// <param name="rate">Any rate: the two filters are worked out for it.</param>
    public static float Of(ReadOnlySpan<float> samples, int rate)
    {
        double sum = 0;
        for (int ear = 0; ear < 2; ear++)
        {
            var head = new Filter(rate, 1681.97, 0.70718, 3.99984);
            var deep = new Filter(rate, 38.135, 0.50033, null);
            for (int i = ear; i < samples.Length; i += 2)
            {
                double heard = deep.Next(head.Next(samples[i]));
                sum += heard * heard;
            }
        }
        return (float)(-0.691 + 10 * Math.Log10(sum / Math.Max(1, samples.Length / 2) + 1e-12));
    }

    /// <summary>Raises what lies above a pitch by some decibels; without any it takes away what lies below.</summary>
    private struct Filter
    {
        private readonly double b0, b1, b2, a1, a2;
        private double x1, x2, y1, y2;

        public Filter(int rate, double pitch, double q, double? decibels)
        {
            double k = Math.Tan(Math.PI * pitch / rate), a0 = 1 + k / q + k * k;
            double high = Math.Pow(10, (decibels ?? 0) / 20), band = Math.Pow(high, 0.49967);
            (b0, b1, b2) = decibels is null
                ? (1, -2, 1)
                : ((high + band * k / q + k * k) / a0, 2 * (k * k - high) / a0, (high - band * k / q + k * k) / a0);
            a1 = 2 * (k * k - 1) / a0;
            a2 = (1 - k / q + k * k) / a0;
        }

        public double Next(double x)
        {
            double y = b0 * x + b1 * x1 + b2 * x2 - a1 * y1 - a2 * y2;
            (x2, x1, y2, y1) = (x1, x, y1, y);
            return y;
        }
    }
}
