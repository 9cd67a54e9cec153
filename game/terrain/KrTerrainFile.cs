using System.IO.Compression;

namespace Kr.Scene.Terrain;

/// <summary>
/// The file of a stack of ground: packed with GZip, for each layer from the lowest up its ground type and six bytes for each texel.
/// </summary>
internal static class KrTerrainFile
{
    /// <summary>Bytes of one texel.</summary>
    private const int HEIGHT_DATA_BYTE_SIZE = 6;

    /// <summary>More than the game ever stacks; a damaged file must not fill the memory.</summary>
    private const int MostLayers = 32;

    private static byte[] buffer = [];

    /// <summary>Unpacks a file. Layers that are not whole are left out; null when the lowest one is not.</summary>
    public static BinaryReader? Open(Stream packed, int texels, out bool isWhole)
    {
        int layerSize = 1 + texels * HEIGHT_DATA_BYTE_SIZE;
        byte[] bytes = Take(layerSize * MostLayers);
        int length = 0;
        bool isReadable = true;
        try
        {
            using var stream = new GZipStream(packed, CompressionMode.Decompress);
            for (int read; length < bytes.Length && (read = stream.Read(bytes, length, bytes.Length - length)) > 0;) length += read;
        }
        catch (InvalidDataException) { isReadable = false; }
        int whole = length / layerSize * layerSize;
        isWhole = isReadable && whole == length && whole > 0;
        return whole > 0 ? new BinaryReader(new MemoryStream(bytes.AsSpan(0, whole).ToArray())) : null;
    }

    public static void ReadTexels(BinaryReader reader, Span<KrEncodedTerrainDataValue> texels)
    {
        Span<byte> bytes = Take(texels.Length * HEIGHT_DATA_BYTE_SIZE).AsSpan(0, texels.Length * HEIGHT_DATA_BYTE_SIZE);
        reader.BaseStream.ReadExactly(bytes);
        for (int i = 0; i < texels.Length; i++)
        {
            ReadOnlySpan<byte> from = bytes.Slice(i * HEIGHT_DATA_BYTE_SIZE, HEIGHT_DATA_BYTE_SIZE);
            texels[i] = new()
            {
                height = (from[0] * 255 + from[1]) / 100f, b = from[2], a = from[3], state = (TerrainDataState)(from[4] | from[5] << 8),
            };
        }
    }

    /// <param name="withLayers">Writes what lies on the terrain too.</param>
    public static void Write(Stream stream, KrTerrain terrain, CompressionLevel level, bool withLayers = true)
    {
        using var packed = new GZipStream(stream, level, leaveOpen: true);
        for (KrTerrain? layer = terrain; layer; layer = withLayers ? layer.overlyingTerrain : null)
        {
            packed.WriteByte((byte)layer.groundType);
            packed.Write(Encode(layer.encodedColorArray));
        }
    }

    /// <summary>Writes a single layer.</summary>
    public static void Write(Stream stream, GroundType type, ReadOnlySpan<KrEncodedTerrainDataValue> texels, CompressionLevel level)
    {
        using var packed = new GZipStream(stream, level, leaveOpen: true);
        packed.WriteByte((byte)type);
        packed.Write(Encode(texels));
    }

    private static ReadOnlySpan<byte> Encode(ReadOnlySpan<KrEncodedTerrainDataValue> texels)
    {
        Span<byte> bytes = Take(texels.Length * HEIGHT_DATA_BYTE_SIZE).AsSpan(0, texels.Length * HEIGHT_DATA_BYTE_SIZE);
        for (int i = 0; i < texels.Length; i++)
        {
            KrEncodedTerrainDataValue texel = texels[i];
            Span<byte> to = bytes.Slice(i * HEIGHT_DATA_BYTE_SIZE, HEIGHT_DATA_BYTE_SIZE);
            to[0] = texel.HeightFirstComponent;
            to[1] = texel.HeightSecondComponent;
            to[2] = texel.b;
            to[3] = texel.a;
            to[4] = (byte)texel.state;
            to[5] = (byte)((ushort)texel.state >> 8);
        }
        return bytes;
    }

    private static byte[] Take(int size) => buffer.Length < size ? buffer = new byte[size] : buffer;
}
