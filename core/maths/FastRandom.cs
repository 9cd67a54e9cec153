using System.Buffers.Binary;

namespace Kr;

/// <summary>Cheap random numbers (Marsaglia's xorshift). A seed gives the same sequence everywhere.</summary>
public sealed class FastRandom
{
    private const uint Y = 842502087, Z = 3579807591, W = 273326509;
    private const double REAL_UNIT_INT = 1.0 / 0x80000000, REAL_UNIT_UINT = 1.0 / 0x100000000;

    private uint x, y, z, w;
    private uint bitBuffer, bitMask = 1;

    private static int? usualSeed;

    /// <summary>How often the usual seed has been set, and how often it had been when this sequence began.</summary>
    private static int seedings;
    private int seeding;

    private bool hasUsualSeed;

    /// <summary>
    /// Set before the game begins, it makes every run alike: all sequences without a seed of their own begin anew. Otherwise the time is
    /// their seed.
    /// </summary>
    public static int? UsualSeed
    {
        get => usualSeed;
        set
        {
            usualSeed = value;
            seedings++;
        }
    }

    public FastRandom() => BeginAsUsual();

    public FastRandom(int seed) => Reinitialise(seed);

    public void Reinitialise(int seed)
    {
        hasUsualSeed = false;
        x = (uint)seed;
        y = Y;
        z = Z;
        w = W;
    }

    private void BeginAsUsual()
    {
        Reinitialise(usualSeed ?? Environment.TickCount);
        hasUsualSeed = true;
        seeding = seedings;
        bitMask = 1;
    }

    /// <summary>Any 32 bits.</summary>
    public uint NextUInt()
    {
        if (hasUsualSeed && seeding != seedings) BeginAsUsual();
        uint t = x ^ x << 11;
        x = y;
        y = z;
        z = w;
        return w = w ^ w >> 19 ^ (t ^ t >> 8);
    }

    /// <summary>From 0 to the largest int.</summary>
    public int NextInt() => (int)(NextUInt() & int.MaxValue);

    /// <summary>From 0 to below the largest int.</summary>
    [Unused]
    public int Next()
    {
        int next;
        do next = NextInt(); while (next == int.MaxValue);
        return next;
    }

    public int Next(int upperBound)
    {
        if (upperBound < 0) throw new ArgumentOutOfRangeException(nameof(upperBound), upperBound, "upperBound must be >=0");
        return (int)(NextDouble() * upperBound);
    }

    [Unused]
    public int Next(int lowerBound, int upperBound)
    {
        if (lowerBound > upperBound)
            throw new ArgumentOutOfRangeException(nameof(upperBound), upperBound, "upperBound must be >=lowerBound");
        long range = (long)upperBound - lowerBound;
        if (range <= int.MaxValue) return lowerBound + (int)(NextDouble() * range);
        return (int)(lowerBound + (long)(REAL_UNIT_UINT * NextUInt() * range)); // 31 bits would not reach all of the range
    }

    /// <summary>From 0 to below 1.</summary>
    public double NextDouble() => REAL_UNIT_INT * NextInt();

    public float Between(float from, float to) => from + (to - from) * (float)NextDouble();

    [Unused]
    public void NextBytes(Span<byte> buffer)
    {
        for (; buffer.Length >= 4; buffer = buffer[4..]) BinaryPrimitives.WriteUInt32LittleEndian(buffer, NextUInt());
        if (buffer.IsEmpty) return;
        Span<byte> last = stackalloc byte[4];
        BinaryPrimitives.WriteUInt32LittleEndian(last, NextUInt());
        last[..buffer.Length].CopyTo(buffer);
    }

    /// <summary>Draws new random bits at every 32nd call only.</summary>
    public bool NextBool()
    {
        if (hasUsualSeed && seeding != seedings) BeginAsUsual();
        if (bitMask == 1)
        {
            bitBuffer = NextUInt();
            bitMask = 0x80000000;
        }
        else bitMask >>= 1;
        return (bitBuffer & bitMask) == 0;
    }
}
