using System.Buffers.Binary;

namespace Kr;

/// <summary>Cheap random numbers (Marsaglia's xorshift). A seed gives the same sequence everywhere.</summary>
public sealed class FastRandom
{
    private const uint Y = 842502087, Z = 3579807591, W = 273326509;
    private const double REAL_UNIT_INT = 1.0 / 0x80000000, REAL_UNIT_UINT = 1.0 / 0x100000000;

    private uint x, y, z, w;
    private uint bitBuffer, bitMask = 1;

    /// <summary>Set before the game begins, it makes every run alike. Otherwise the time is the seed.</summary>
    public static int? UsualSeed { get; set; }

    public FastRandom() : this(UsualSeed ?? Environment.TickCount) { }

    public FastRandom(int seed) => Reinitialise(seed);

    public void Reinitialise(int seed)
    {
        x = (uint)seed;
        y = Y;
        z = Z;
        w = W;
    }

    /// <summary>Any 32 bits.</summary>
    public uint NextUInt()
    {
        uint t = x ^ x << 11;
        x = y;
        y = z;
        z = w;
        return w = w ^ w >> 19 ^ (t ^ t >> 8);
    }

    /// <summary>From 0 to the largest int.</summary>
    public int NextInt() => (int)(NextUInt() & int.MaxValue);

    /// <summary>From 0 to below the largest int.</summary>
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
        if (bitMask == 1)
        {
            bitBuffer = NextUInt();
            bitMask = 0x80000000;
        }
        else bitMask >>= 1;
        return (bitBuffer & bitMask) == 0;
    }
}
