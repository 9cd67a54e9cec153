/*
 * Walks through the console's debug menu with the cross alone: up and down choose an element,
 * right enters or runs it, left goes back.
 */
using Kr;

namespace Game.Tests;

public sealed class ToolsMenuTests : UiFixture
{
    [Fact]
    public void Commands_are_found_run_and_left_again()
    {
        // Before Create there is no menu to add to, and the answer is null.
        Assert.Null(KrConsoleDebugMenu.AddElement("too early", closeDebugMenu: false));
        KrConsoleDebugMenu.Create();
        KrConsoleDebugMenu.AddElement("save", (_, _) => Told.Add("saved"), closeDebugMenu: true);
        KrConsoleDebugMenu.KrConsoleDebugMenuElement cargo = KrConsoleDebugMenu.AddElement("cargo", closeDebugMenu: false)!;
        cargo.AddElement("pallets").AddElement("bricks", (_, _) => Told.Add("bricks"), closeDebugMenu: false);
        KrConsoleDebugMenu menu = KrConsoleDebugMenu.Instance!;
        menu.Toggle();

        menu.OnDpadY(1); // from the first to the last
        menu.OnDpadX(1);
        menu.OnDpadX(1);
        menu.OnDpadX(1);
        Assert.Equal(["bricks"], Told);
        Assert.Equal("bricks ", menu.Selected!.Label);

        menu.OnDpadX(-1);
        Assert.Equal("pallets  →", menu.Selected!.Label);
        // One step up from the first element wraps to the entry that leads back, where "save" is
        // then selected.
        menu.OnDpadY(-1);
        menu.OnDpadX(1); // the way back
        menu.OnDpadX(1);

        Assert.Equal(["bricks", "saved"], Told);
        Assert.False(menu.Active);
    }
}
