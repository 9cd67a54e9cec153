using Kr;
using Kr.UI;
using static Kr.UI.KrUIContextMenu;

namespace Game.Tests;

public sealed class UiRingMenuTests : UiFixture
{
    [Theory]
    [InlineData(2, 4, 3)] // right, then down
    [InlineData(3, 4, 4)]
    [InlineData(0, 2, 2)] // nothing is offered in between
    [InlineData(0, 6, 7)]
    [InlineData(0, 4, 4)] // what lies opposite
    public void Keys_pressed_one_after_the_other_go_round_the_ring(int from, int towards, int expected)
    {
        KrUIContextMenu menu = KrUIContextMenu.Build(KrUIRootElement.NewCanvas("Test", KrUILayer.Menu));
        menu.SetContextMenuButtons([.. new[] { 0, 2, 3, 4, 6, 7 }.Select(static place =>
            new KrUIContextMenuItem(static () => { }, static () => "Entry", ContextMenuFunction.None) { itemIndex = place })]);
        Assert.Equal(expected, WorldMenus.NextPlace(menu, from, towards));
    }
}
