namespace Kr.Content.World.Plants;

/// <summary>Noise in several layers: how land and stones get their shape.</summary>
public static class Relief
{
    /// <summary>Each layer is twice as fine and half as strong as the one before: 0 to 1 around 0.5.</summary>
    public static float Rough(float x, float y, int layers = 4)
    {
        float sum = 0, whole = 0, weight = 1;
        for (int i = 0; i < layers; i++, weight /= 2, x = x * 2 + 17.3f, y = y * 2 + 5.1f)
        {
            sum += weight * Noise.Perlin(x, y);
            whole += weight;
        }
        return sum / whole;
    }

    /// <summary>0 to 1 with soft ends: how one kind of ground passes into the next.</summary>
    public static float Ease(float t)
    {
        t = Math.Clamp(t, 0, 1);
        return t * t * (3 - 2 * t);
    }
}
