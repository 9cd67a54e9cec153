using Kr.Engine;

namespace Engine.Tests;

public sealed class WindowPlaceTests
{
    /// <summary>Screens without their task bar, as players have them.</summary>
    [Theory]
    [InlineData(1920, 1040, 1, 1571, 884)]
    [InlineData(2560, 1400, 1, 2115, 1190)]
    [InlineData(3840, 2080, 2, 3143, 1768)]     // a large screen at 200 %
    [InlineData(1920, 1055, 0, 1594, 896)]      // a system that tells no scale
    [InlineData(3440, 1400, 1, 2115, 1190)]     // very wide
    [InlineData(1080, 1880, 1, 0, 0)]           // upright
    [InlineData(1366, 728, 1, 0, 0)]            // small laptops, and one at 150 %
    [InlineData(1920, 1020, 1.5f, 0, 0)]
    public void TheFirstWindowTakesMostOfALargeScreenAndAllOfASmallOne(int width, int height, float scale, int wide, int high)
    {
        (int, int)? size = GameWindow.FirstSize(width, height, scale);
        Assert.Equal(wide == 0 ? null : (wide, high), size);
    }
}
