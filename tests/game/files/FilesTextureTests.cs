/*
 * Writes textures with KrTextureSerializer, checks the 13-byte head and the pixels read back, and
 * expects null for damaged data.
 */
using Kr.Engine;
using Kr.FileSystem;

namespace Game.Tests;

public class FilesTextureTests
{
    /// <summary>
    /// The head starts with width and height as 16-bit numbers, low byte first: 0001 is 256 and
    /// 8000 is 128. The fifth byte is 4 for Rgba32 and 3 for Rgb24.
    /// </summary>
    [Theory]
    [InlineData(TextureFormat.Rgba32, "00018000040000010001000100")]
    [InlineData(TextureFormat.Rgb24, "00018000030000010001000100")]
    public void Textures_come_back(TextureFormat format, string head)
    {
        var texture = new Texture(256, 128, format, mips: false) { Filter = TextureFilter.Bilinear, Wrap = TextureWrap.Clamp };
        new Random(1).NextBytes(texture.Pixels);
        byte[] bytes = KrTextureSerializer.WriteTexture(texture)!;

        Texture read = KrTextureSerializer.ReadTexture(bytes)!;

        Assert.Equal(head, Convert.ToHexString(bytes, 0, 13));
        Assert.Equal((256, 128, format, false), (read.Width, read.Height, read.Format, read.HasMips));
        Assert.Equal((TextureFilter.Bilinear, TextureWrap.Clamp), (read.Filter, read.Wrap));
        Assert.Equal(texture.Pixels, read.Pixels);
    }

    [Fact]
    public void Damaged_textures_are_refused()
    {
        byte[] bytes = KrTextureSerializer.WriteTexture(new Texture(16, 16))!;
        // Four bytes end inside the head; 40 bytes hold the head but too few pixels.
        Assert.Null(KrTextureSerializer.ReadTexture(bytes.AsSpan(0, 4)));
        Assert.Null(KrTextureSerializer.ReadTexture(bytes.AsSpan(0, 40)));
        // This is the high byte of the width, which goes from 16 to 65296, far more than the
        // pixels present.
        bytes[1] = 0xFF;
        Assert.Null(KrTextureSerializer.ReadTexture(bytes));
    }
}
