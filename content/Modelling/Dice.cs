namespace Kr.Content.Modelling;

/// <summary>
/// Chance that is the same on every computer. Each window or house throws its own, so near and far versions agree whatever one leaves out.
/// </summary>
public sealed class Dice(int seed, int a = 0, int b = 0)
{
    private uint state = (uint)seed * 0x9E3779B1 + (uint)a * 0x85EBCA77 + (uint)b * 0xC2B2AE3D;

    public int Next(int below = int.MaxValue)
    {
        uint x = state += 0x6D2B79F5;
        x = (x ^ x >> 16) * 0x7FEB352D;
        x = (x ^ x >> 15) * 0x846CA68B;
        return (int)((x ^ x >> 16) % (uint)below);
    }

    public double Between(double low, double high) => low + (high - low) * Next(10_000) / 10_000;

    public bool Chance(double share) => Between(0, 1) < share;

    public T Pick<T>(params T[] choices) => choices[Next(choices.Length)];
}
