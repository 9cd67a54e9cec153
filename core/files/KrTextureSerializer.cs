using System.Runtime.InteropServices;

namespace Kr.FileSystem;

/// <summary>Stores textures as PNG pictures behind a head with their sampler settings.</summary>
public static class KrTextureSerializer
{
    private const int HeadLength = 17;
    private const ushort Rgb24Code = 3, Rgba32Code = 4, AnisotropicLevel = 1;

    /// <summary>Encodes a texture; nothing, with a line in the log, when there is none.</summary>
    public static byte[]? WriteTexture(Texture? texture)
    {
        if (texture == null)
        {
            Log.Error("No Texture2D given!");
            return null;
        }
        byte[] png = TexturePng.Encode(texture);
        using var stream = new MemoryStream();
        using var writer = new BinaryWriter(stream);
        writer.Write((ushort)texture.Width);
        writer.Write((ushort)texture.Height);
        writer.Write(texture.Format == TextureFormat.Rgb24 ? Rgb24Code : Rgba32Code);
        writer.Write(texture.HasMips);
        writer.Write(AnisotropicLevel);
        writer.Write((ushort)texture.Filter);
        writer.Write((ushort)texture.Wrap);
        writer.Write(png.Length);
        writer.Write(png);
        return stream.ToArray();
    }

    /// <summary>Decodes a texture; nothing, with a line in the log, when the data can't be one.</summary>
    public static Texture? ReadTexture(ReadOnlySpan<byte> data)
    {
        Texture? texture = data.Length > HeadLength ? ReadPicture(data) : null;
        if (texture == null)
        {
            Log.Error("Invalid Texture file!");
            return null;
        }
        ReadOnlySpan<ushort> sampler = MemoryMarshal.Cast<byte, ushort>(data[9..13]);
        texture.Filter = (TextureFilter)Math.Min(sampler[0], (ushort)TextureFilter.Trilinear);
        texture.Wrap = sampler[1] <= (ushort)TextureWrap.MirrorOnce ? (TextureWrap)sampler[1] : TextureWrap.Repeat;
        return texture;
    }

    private static Texture? ReadPicture(ReadOnlySpan<byte> data)
    {
        ReadOnlySpan<ushort> head = MemoryMarshal.Cast<byte, ushort>(data[..6]);
        TextureFormat format = head[2] == Rgb24Code ? TextureFormat.Rgb24 : TextureFormat.Rgba32;
        return TexturePng.Decode(data[HeadLength..], head[0], head[1], format, mips: data[6] != 0);
    }
}
