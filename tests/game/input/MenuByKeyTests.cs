using Kr;
using Kr.Engine;
using Kr.UI;
using static Kr.UI.KrUIContextMenu;

namespace Game.Tests;

/// <summary>The menu of the player's machine, opened by its key.</summary>
public sealed class MenuByKeyTests : FleetFixture
{
    private sealed class Hint(ContextMenuParam place) : IKrContextMenuItemValidator
    {
        public ContextMenuState CheckContextMenuItemState(KrUIContextMenuItem item) =>
            (ContextMenuParam)(1 << item.itemIndex) == place ? ContextMenuState.Highlighted : ContextMenuState.Enabled;

        public void ExecuteContextMenuItem(KrUIContextMenuItem item) { }
    }

    /// <summary>Who confirmed at once did what stood first: his machine went into the hall.</summary>
    [Fact]
    public void The_entry_that_a_hint_asks_for_is_chosen_at_once_and_else_the_first()
    {
        Own(Truck);
        AwaitLoadingScreen();
        new SceneObject("UI").Add<KrUIManager>();
        new SceneObject("input").Add<KrInputManager>();
        Frames(30);
        KrUIManager.CloseStartMenu();
        KrAdministration.CurrentState = KrAdministration.State.Game;
        KrUIContextMenu menu = KrUIWindowController.Instance.contextMenu!;

        KrUIContextMenuButton first = Open();
        KrUIContextMenuButton last = menu.contextMenuButtons.Last(static entry => entry.HasEntry);
        Assert.NotEqual(first, last);
        Assert.Equal(menu.contextMenuButtons.First(static entry => entry.HasEntry), first);
        var hint = new Hint(last.ButtonIndex);
        Close();

        menu.RequestEvent(hint);
        Assert.Equal(last, Open());
        Close();
        menu.ClearEvent(hint);
        Assert.Equal(first, Open());

        KrUIContextMenuButton Open()
        {
            Tap(KrInputManager.KeyMachineMenu);
            Assert.True(menu.IsOpen);
            return menu.contextMenuButtons.Single(static entry => entry.IsChosen);
        }

        void Close()
        {
            Tap(KrInputManager.KeyMachineMenu);
            Assert.True(menu.IsClosed);
        }
    }

    private static void Tap(KeyCode key)
    {
        Buttons.Press(key);
        Frames(1);
        Buttons.Release(key);
        Frames(60);
    }
}
