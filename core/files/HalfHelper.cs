namespace Kr.FileSystem;

/// <summary>Half floats as the mesh files keep them: surplus digits are cut off, where <see cref="Half"/> would round.</summary>
public static class HalfHelper
{
    private const uint Infinity = 0x7F800000, TooLarge = 0x47800000, SmallestNormal = 0x38800000, ExponentShift = 0x38000000;

    public static ushort SingleToHalf(float value)
    {
        uint bits = BitConverter.SingleToUInt32Bits(value);
        uint sign = bits >> 16 & 0x8000, magnitude = bits & 0x7FFFFFFF;
        if (magnitude >= Infinity) return (ushort)(sign | 0x7C00 | magnitude >> 13 & 0x3FF);
        if (magnitude >= TooLarge) return (ushort)(sign | 0x7C00);
        if (magnitude >= SmallestNormal) return (ushort)(sign | magnitude - ExponentShift >> 13);
        return (ushort)(sign | (uint)(MathF.Abs(value) * (1 << 24)));
    }

    public static float HalfToSingle(ushort half) => (float)BitConverter.UInt16BitsToHalf(half);
}
