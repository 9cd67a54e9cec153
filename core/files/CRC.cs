namespace Kr.FileSystem;

/// <summary>Checksums that notice damaged data.</summary>
public static class CRC
{
    private static readonly uint[] table32 = CreateTable(0xEDB88320), table16 = CreateTable(0xA001);

    /// <summary>The checksum of zlib and PNG, most significant byte first.</summary>
    public static byte[] CRC32(ReadOnlySpan<byte> bytes)
    {
        uint crc = ~Run(bytes, table32, uint.MaxValue);
        return [(byte)(crc >> 24), (byte)(crc >> 16), (byte)(crc >> 8), (byte)crc];
    }

    /// <summary>The checksum of a whole stream, which is closed.</summary>
    [Unused]
    public static byte[] CRC32(Stream stream)
    {
        using (stream)
        {
            stream.Position = 0;
            using var bytes = new MemoryStream();
            stream.CopyTo(bytes);
            return CRC32(bytes.GetBuffer().AsSpan(0, (int)bytes.Length));
        }
    }

    /// <summary>The checksum of MODBUS, least significant byte first.</summary>
    [Unused]
    public static byte[] CRC16S(ReadOnlySpan<byte> bytes)
    {
        uint crc = Run(bytes, table16, ushort.MaxValue);
        return [(byte)crc, (byte)(crc >> 8)];
    }

    private static uint Run(ReadOnlySpan<byte> bytes, uint[] table, uint crc)
    {
        foreach (byte b in bytes) crc = table[(byte)(crc ^ b)] ^ crc >> 8;
        return crc;
    }

    private static uint[] CreateTable(uint polynomial)
    {
        var table = new uint[256];
        for (uint i = 0; i < table.Length; i++)
        {
            uint entry = i;
            for (int bit = 0; bit < 8; bit++) entry = (entry & 1) != 0 ? entry >> 1 ^ polynomial : entry >> 1;
            table[i] = entry;
        }
        return table;
    }
}
