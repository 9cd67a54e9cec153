/*
 * Wraps PNG pictures from AppIcon in the icon containers of Windows and macOS. ForWindows writes a
 * header, a table of entries and then the pictures, in the same order as the table. ForMac nests
 * blocks: one per picture, all inside an outer one made by the same Block method.
 */
using System.Buffers.Binary;
using System.Text;

namespace Journeys;

/// <summary>Packs the icon in several sizes into one file, as each system wants it.</summary>
internal static class IconFiles
{
    /// <summary>
    /// Leaves 80.4 of 100 units for the plate, about 412 of 512 pixels.
    /// </summary>
    private const float MacMargin = 9.8f;

    public static byte[] ForWindows()
    {
        int[] sizes = [16, 24, 32, 48, 64, 128, 256];
        byte[][] pictures = Array.ConvertAll(sizes, size => AppIcon.Png(size, margin: size < 40 ? 0 : 2));
        using var file = new MemoryStream();
        using var writer = new BinaryWriter(file); // little-endian, as the format wants it
        // The types matter: BinaryWriter picks the field's width from them, and a short takes two
        // bytes. An int here would shift everything after it.
        const short Icon = 1, Planes = 1, BitsPerPixel = 32;
        const int HeaderLength = 6, EntryLength = 16;
        writer.Write((short)0);
        writer.Write(Icon);
        writer.Write((short)sizes.Length);
        // The first picture starts behind the header and the whole table: 6 + 16 * 7 = 118. Each
        // later one starts where the one before it ends.
        int offset = HeaderLength + EntryLength * sizes.Length;
        for (int i = 0; i < sizes.Length; i++)
        {
            byte edge = (byte)sizes[i]; // 256 is written as 0
            writer.Write(edge);
            writer.Write(edge);
            writer.Write((short)0); // no palette
            writer.Write(Planes);
            writer.Write(BitsPerPixel);
            writer.Write(pictures[i].Length);
            writer.Write(offset);
            offset += pictures[i].Length;
        }
        foreach (byte[] picture in pictures) writer.Write(picture);
        return file.ToArray();
    }

    public static byte[] ForMac()
    {
        (string Kind, int Size)[] entries = [("ic11", 32), ("ic12", 64), ("ic07", 128), ("ic08", 256), ("ic09", 512)];
        byte[] body = [.. entries.SelectMany(entry => Block(entry.Kind, AppIcon.Png(entry.Size, MacMargin)))];
        return Block("icns", body);
    }

    /// <summary>Four letters, the length of everything, and the content.</summary>
    private static byte[] Block(string kind, byte[] content)
    {
        byte[] length = new byte[4];
        // The length counts its own four bytes and the four letters too: 100 bytes of content give
        // 108.
        BinaryPrimitives.WriteInt32BigEndian(length, content.Length + 8);
        return [.. Encoding.ASCII.GetBytes(kind), .. length, .. content];
    }
}
