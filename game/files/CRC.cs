/*
 * Computes the CRC-32 of a span of bytes with a table of 256 entries that is filled once.
 */
namespace Kr.FileSystem;

/// <summary>Checksums of the data files.</summary>
public static class CRC
{
    private static readonly uint[] table = Table(0xEDB88320);

    /// <summary>The checksum of zlib and PNG, most significant byte first.</summary>
    public static byte[] CRC32(ReadOnlySpan<byte> bytes)
    {
        uint crc = uint.MaxValue;
        // The low byte picks the entry; the shift binds tighter than the XOR around it.
        foreach (byte b in bytes) crc = table[(byte)(crc ^ b)] ^ crc >> 8;
        // Empty input skips the loop and gives four zero bytes.
        crc = ~crc;
        return [(byte)(crc >> 24), (byte)(crc >> 16), (byte)(crc >> 8), (byte)crc];
    }

    private static uint[] Table(uint polynomial)
    {
        var result = new uint[256];
        for (uint i = 0; i < 256; i++)
        {
            uint entry = i;
            for (int bit = 0; bit < 8; bit++) entry = (entry & 1) != 0 ? entry >> 1 ^ polynomial : entry >> 1;
            result[i] = entry;
        }
        return result;
    }
}
