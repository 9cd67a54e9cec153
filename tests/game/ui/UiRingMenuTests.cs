/*
 * Checks the ring menu in two ways: through the static calls of KrUIWindowController, with Offer
 * as the thing a menu is opened for, and on menus built directly on a test canvas, where itemIndex
 * gives the entries their places. Opening is judged by GamePaused, layout by rectangles on the
 * screen, and choice by the state of the buttons. Hint is the validator that marks one entry as
 * wanted. Tests that look at a finished change of windows let time run with Pass first.
 */
using System.Runtime.CompilerServices;
using Kr;
using Kr.Engine;
using Kr.Localization;
using Kr.UI;
using static Kr.KrAdministration;
using static Kr.UI.KrUIContextMenu;

namespace Game.Tests;

public sealed class UiRingMenuTests : UiFixture
{
    private sealed class Offer : IKrContextMenu
    {
        public Collider[] ContextColliders => [];

        public ContextMenuType MenuType => default;

        public string MenuName => "";

        public bool IsSelected { get; set; }

        /// <summary>
        /// Use is an instance method, so the entry's delegate refers to this offer. A menu that
        /// kept its entries after closing would keep the offer alive too, which the weak reference
        /// in A_closed_menu_keeps_nothing_of_what_it_was_for would show.
        /// </summary>
        public List<KrUIContextMenuItem> GetContextItems() => [new(Use, static () => "Entry", ContextMenuFunction.None)];

        public void FireEvent(ContextMenuFunction function) { }

        private void Use() => IsSelected = true;
    }

    private sealed class Hint(string entry) : IKrContextMenuItemValidator
    {
        public ContextMenuState CheckContextMenuItemState(KrUIContextMenuItem item) =>
            item.ToolTip == entry ? ContextMenuState.Highlighted : ContextMenuState.Enabled;

        public void ExecuteContextMenuItem(KrUIContextMenuItem item) { }
    }

    /// <summary>A button that was held before the screen went dark opens the menu when it is.</summary>
    [Fact]
    public void No_menu_opens_in_the_dark_and_pauses_what_goes_on_there()
    {
        // A first opening under normal conditions proves that an open menu pauses the game.
        // Without it, the later checks for no pause would also pass if menus never paused
        // anything.
        KrUIWindowController.OpenContextMenu(new Offer());
        Assert.True(GamePaused);
        KrUIWindowController.CloseContextMenu();

        KrUIWindowController.ShowFadeToBlackWindow("");
        Pass(0.2f);
        KrUIWindowController.OpenContextMenu(new Offer());
        Assert.False(GamePaused);
        KrUIWindowController.CloseFadeToBlackWindow();
        Pass(1);

        GameLoading = true;
        KrUIWindowController.OpenContextMenu(new Offer());
        GameLoading = false;
        Assert.False(GamePaused);
    }

    /// <summary>The menu is that of a machine, which may be sold, with all of its models.</summary>
    [Fact]
    public void A_closed_menu_keeps_nothing_of_what_it_was_for()
    {
        WeakReference offer = OpenAndClose();
        Pass(1);
        GC.Collect();
        Assert.False(offer.IsAlive);
    }

    /// <summary>
    /// Kept out of line so that the local reference to the offer ends with this method's frame.
    /// Inlined, it could stay reachable from the test's own frame and survive GC.Collect.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static WeakReference OpenAndClose()
    {
        var offer = new Offer();
        KrUIWindowController.OpenContextMenu(offer);
        KrUIWindowController.CloseContextMenu();
        return new(offer);
    }

    [Fact]
    public void What_was_told_before_covers_no_title_of_a_ring()
    {
        KrUIWindowController windows = KrUIWindowController.Instance!;
        KrUIWindowController.ShowMessageWindow("Something is in the way", 5);
        Pass(1);
        KrUIWindowController.PrepareContextMenu(Display.Size / 2, showLoadingAnimation: false);
        KrUIWindowController.OpenContextMenu(new Offer());
        Pass(1);
        Rect title = windows.contextMenu!.Object.GetAllInChildren<Image>().First(static part => part.Name == "Title").UiRect.OnScreen;
        Rect told = windows.messageWindow.buttonMessageWindow.UiRect.OnScreen;
        Assert.True(told.X > title.XMax || told.Y > title.YMax, $"{told} covers {title}");
        KrUIWindowController.CloseContextMenu();
        // The message lasts 5 seconds and is 3 seconds old at the last check, so it is still on
        // show when it must have moved back. The title's rectangle was measured while the menu was
        // open.
        Pass(1);
        Assert.True(windows.messageWindow.buttonMessageWindow.UiRect.OnScreen.X < title.XMax, "it is back in the middle");
    }

    /// <summary>
    /// Places 1 and 5 are empty. From 2 towards 4 the key moves one place, to 3; from 0 towards 2
    /// it skips the empty 1; from 0 towards 6 it takes the short way and stops at 7. From 0 towards
    /// 4 both ways are equally long, and it goes straight across.
    /// </summary>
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

    [Fact]
    public void A_menu_knows_what_a_hint_asks_for_until_that_is_done()
    {
        KrUIContextMenu menu = KrUIContextMenu.Build(KrUIRootElement.NewCanvas("Test", KrUILayer.Menu));
        List<KrUIContextMenuItem> entries = [.. new[] { 0, 2 }.Select(static place =>
            new KrUIContextMenuItem(static () => { }, () => $"Entry {place}", ContextMenuFunction.None) { itemIndex = place })];
        var hint = new Hint("Entry 2");
        menu.RequestEvent(hint);
        menu.SetContextMenuButtons(entries);
        // The buttons are indexed by place, not by position in the list: Entry 2 is second in the
        // list but sits at index 2.
        Assert.Equal(menu.contextMenuButtons[2].ButtonIndex, menu.Wanted);
        menu.ClearEvent(hint);
        menu.SetContextMenuButtons(entries);
        Assert.Null(menu.Wanted);
    }

    /// <summary>Beginners took what lay under the mouse: it was brighter than what the hint spoke of.</summary>
    [Fact]
    public void Nothing_under_the_mouse_outshines_what_a_hint_asks_for()
    {
        KrUIContextMenu menu = KrUIContextMenu.Build(KrUIRootElement.NewCanvas("Test", KrUILayer.Menu));
        menu.RequestEvent(new Hint("Entry 2"));
        menu.SetContextMenuButtons([.. new[] { 0, 2 }.Select(static place =>
            new KrUIContextMenuItem(static () => { }, () => $"Entry {place}", ContextMenuFunction.None) { itemIndex = place })]);
        RingSlice[] ring = [.. menu.contextMenuButtons.Select(static entry => entry.Object.Get<RingSlice>()!)];
        Color untouched = ring[0].Surface;
        Dispatch.Enter(ring[0].Object, new());
        // Shows that the mouse does change the slice, or the loop would prove nothing. The loop
        // then samples up to twice Motion.Highlight, because a slice that fades or pulses could
        // lose its lead for only part of that time.
        Assert.NotEqual(untouched, ring[0].Surface);
        for (float passed = 0; passed < 2 * Motion.Highlight; passed += 0.1f)
        {
            Assert.True(Glow(ring[2]) > 1.3f * Glow(ring[0]), $"{ring[2].Surface} beside {ring[0].Surface} after {passed} s");
            Pass(0.1f);
        }

        // Weighs the channels and multiplies by opacity: white at half opacity gives 0.5, pure
        // green at half opacity 0.35. The var pattern matches any value and only gives the colour
        // a name.
        static float Glow(RingSlice part) => part.Surface is var seen ? seen.A * (0.2f * seen.R + 0.7f * seen.G + 0.1f * seen.B) : 0;
    }

    [Fact]
    public void An_entry_that_cannot_be_used_now_tells_why_under_its_name()
    {
        KrUIContextMenu menu = KrUIContextMenu.Build(KrUIRootElement.NewCanvas("Test", KrUILayer.Menu));
        var entry = new KrUIContextMenuItem(Tell("used"), static () => "Entry", ContextMenuFunction.None);
        Assert.Equal($"Entry\n{KrText.hud_StopFirst.Translate()}", Point(isEnabled: false));
        Assert.Equal("Entry", Point(isEnabled: true));

        string Point(bool isEnabled)
        {
            entry.Enable(isEnabled, KrText.hud_StopFirst);
            menu.SetContextMenuButtons([entry]);
            menu.SetButtonSelected(ContextMenuParam.Item00);
            // A disabled entry can still be pointed at and fills the label, but it does not count
            // as selected.
            Assert.Equal(isEnabled, menu.AnySelected());
            return menu.labelInfo.Content;
        }
    }

    /// <summary>The one that was used last has chosen. The mouse may also rest where the ring opens, and leave later.</summary>
    [Fact]
    public void Mouse_and_keys_never_choose_two_entries_at_once()
    {
        KrUIContextMenu menu = KrUIContextMenu.Build(KrUIRootElement.NewCanvas("Test", KrUILayer.Menu));
        menu.SetContextMenuButtons([.. new[] { 0, 2 }.Select(static place =>
            new KrUIContextMenuItem(static () => { }, static () => "Entry", ContextMenuFunction.None) { itemIndex = place })]);
        KrUIContextMenuButton[] ring = menu.contextMenuButtons;
        menu.SetButtonSelected(ContextMenuParam.Item00);
        Dispatch.Enter(ring[2].Object, new());
        Assert.Equal([ring[2]], ring.Where(static entry => entry.IsChosen));
        // AnySelected reports the choice made through SetButtonSelected, not the one made by the
        // mouse.
        Assert.False(menu.AnySelected());
        menu.SetButtonSelected(ContextMenuParam.Item00);
        // The mouse leaves only after the keys have chosen again, so its exit must not clear a
        // choice that is no longer its own.
        Dispatch.Exit(ring[2].Object, new());
        Assert.Equal([ring[0]], ring.Where(static entry => entry.IsChosen));
    }
}
