/*
 * Checks KrImageBlur through its effect on simple pictures: a dot must spread evenly to both
 * sides, a plain area must not change, and no blur must return the same object.
 */
using Kr.Engine;
using Kr.VisualFx;
using Xunit;

namespace Game.Tests;

public sealed class BlurTests
{
    private static Texture Picture(int side, Func<int, int, byte> tone)
    {
        var picture = new Texture(side, side, mips: false);
        // The index runs over bytes, so i / 4 is the pixel, and all four channels get the same
        // tone.
        for (int i = 0; i < side * side * 4; i++) picture.Pixels[i] = tone(i / 4 % side, i / 4 / side);
        return picture;
    }

    [Theory]
    [InlineData(BlurType.GaussianBlur3x3, 3)]
    [InlineData(BlurType.GaussianBlur5x5, 5)]
    [InlineData(BlurType.GaussianBlur9x9, 9)]
    [InlineData(BlurType.GaussianBlur13x13, 13)]
    public void ADotSpreadsOverItsNeighboursAndAnEvenPictureStaysAsItIs(BlurType type, int width)
    {
        // The dot has 10 pixels on each side, more than the 6 that the widest blur reaches, so no
        // edge disturbs the row.
        Texture dot = KrImageBlur.ImageBlurFilter(Picture(21, static (x, y) => (byte)(x == 10 && y == 10 ? 255 : 0)), type)!;
        byte[] row = [.. Enumerable.Range(0, 21).Select(x => dot.Pixels[(10 * 21 + x) * 4])];
        Assert.Equal(row.Max(), row[10]);
        // Up to two pixels at each end may round down to 0.
        Assert.InRange(row.Count(static tone => tone > 0), width - 4, width);
        Assert.Equal(row, row.Reverse());
        Texture even = KrImageBlur.ImageBlurFilter(Picture(8, static (_, _) => 90), type)!;
        Assert.All(even.Pixels, static tone => Assert.Equal(90, tone));
    }

    [Fact]
    public void NoBlurGivesThePictureItself()
    {
        Texture picture = Picture(4, static (_, _) => 1);
        Assert.Same(picture, KrImageBlur.ImageBlurFilter(picture, BlurType.None));
    }
}
