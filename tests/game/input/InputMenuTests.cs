/*
 * Checks that a thumbstick direction picks the right one of eight buttons in a ring, without
 * needing a running game.
 */
using System.Numerics;
using Kr;
using static Kr.UI.KrUIContextMenu;

namespace Game.Tests;

public sealed class InputMenuTests
{
    /// <summary>
    /// Item00 is at the top and the numbers go clockwise in steps of 45 degrees. About 10 degrees
    /// off the top still means Item00, while about 30 already means Item01.
    /// </summary>
    [Theory]
    [InlineData(0, 1, ContextMenuParam.Item00)]
    [InlineData(0.17f, 0.98f, ContextMenuParam.Item00)]
    [InlineData(0.5f, 0.87f, ContextMenuParam.Item01)]
    [InlineData(1, 0, ContextMenuParam.Item02)]
    [InlineData(1, -1, ContextMenuParam.Item03)]
    [InlineData(0, -1, ContextMenuParam.Item04)]
    [InlineData(-1, -1, ContextMenuParam.Item05)]
    [InlineData(-1, 0, ContextMenuParam.Item06)]
    [InlineData(-1, 1, ContextMenuParam.Item07)]
    public void The_stick_points_at_a_button_of_the_ring(float x, float y, ContextMenuParam expected) =>
        Assert.Equal(expected, KrInputManager.GetContextItemFromThumbstick(new Vector2(x, y)));
}
