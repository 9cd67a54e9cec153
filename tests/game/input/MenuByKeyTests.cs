/*
 * Checks the menu opened by the machine key, moving through it with a gamepad, and a confirm
 * window that a loading screen has interrupted. Sit builds the player's truck and the UI and input
 * managers, and has to run before any key is sent. Tap then presses and releases one key and lets
 * enough frames pass for the result to be read. The tests change input state that outlives them,
 * the mouse module and the device in use, so Dispose sets both back.
 */
using Kr;
using Kr.Engine;
using Kr.UI;
using static Kr.UI.KrUIContextMenu;

namespace Game.Tests;

/// <summary>The menu of the player's machine, opened by its key.</summary>
public sealed class MenuByKeyTests : FleetFixture
{
    /// <summary>
    /// Highlights a single entry. An item index is turned into a flag before the comparison, so
    /// index 2 becomes 1 &lt;&lt; 2 = 4 and matches a place of 4. A place that combined two flags
    /// would match no item.
    /// </summary>
    private sealed class Hint(ContextMenuParam place) : IKrContextMenuItemValidator
    {
        public ContextMenuState CheckContextMenuItemState(KrUIContextMenuItem item) =>
            (ContextMenuParam)(1 << item.itemIndex) == place ? ContextMenuState.Highlighted : ContextMenuState.Enabled;

        /// <summary>
        /// Empty because the test looks at which entry is chosen and does not run one.
        /// </summary>
        public void ExecuteContextMenuItem(KrUIContextMenuItem item) { }
    }

    /// <summary>
    /// Mouse and device are static state and would leak into the next test. The base comes last, so
    /// that they are reset before the fixture is taken down.
    /// </summary>
    public override void Dispose()
    {
        KrStandaloneInput.SetMouseModuleActive(true);
        EventSystem.Device = UsedDevice.Pointer;
        base.Dispose();
    }

    /// <summary>Whoever confirmed at once did what stood first: his machine went into the hall.</summary>
    [Fact]
    public void The_entry_that_a_hint_asks_for_is_chosen_at_once_and_else_the_first()
    {
        KrUIContextMenu menu = Sit();
        KrUIContextMenuButton first = Open();
        KrUIContextMenuButton last = menu.contextMenuButtons.Last(static entry => entry.HasEntry);
        // With a single entry the hinted one and the first would be the same, and the rest of the
        // test would prove nothing.
        Assert.NotEqual(first, last);
        Assert.Equal(menu.contextMenuButtons.First(static entry => entry.HasEntry), first);
        var hint = new Hint(last.ButtonIndex);
        // The same key opens and closes the menu, so it must be closed here or the next Open would
        // shut it.
        Close();

        menu.RequestEvent(hint);
        Assert.Equal(last, Open());
        Close();
        // Without its hint the menu must fall back to the first entry and not remember the last
        // choice.
        menu.ClearEvent(hint);
        Assert.Equal(first, Open());

        KrUIContextMenuButton Open()
        {
            Tap(KrInputManager.KeyMachineMenu);
            Assert.True(menu.IsOpen);
            // Single fails when no entry is chosen and also when two are.
            return menu.contextMenuButtons.Single(static entry => entry.IsChosen);
        }

        void Close()
        {
            Tap(KrInputManager.KeyMachineMenu);
            Assert.True(menu.IsClosed);
        }
    }

    /// <summary>Only the stick had any effect, and only while it was held.</summary>
    [Fact]
    public void What_the_gamepads_cross_chooses_stays_chosen()
    {
        KrUIContextMenu menu = Sit();
        int pad = Gamepads.Connect("Pad");
        KrInputManager.Instance.SetActiveControllerSupport(true);
        Tap(KrInputManager.KeyMachineMenu);
        (ContextMenuParam Place, int Axis, int Push)[] ways =
        [
            (ContextMenuParam.Item00, 6, 1), (ContextMenuParam.Item02, 5, 1), (ContextMenuParam.Item04, 6, -1),
            (ContextMenuParam.Item06, 5, -1),
        ];
        // Which places have an entry that does something depends on the machine, so directions
        // that lead to an empty place are left out.
        var reached = ways.Where(way => Array.Exists(menu.contextMenuButtons,
            entry => entry.ButtonIndex == way.Place && entry.buttonContextAction.HasFunctionality)).ToArray();
        // If nothing were left, the loop below would pass without checking anything.
        Assert.NotEmpty(reached);
        foreach (var (place, axis, push) in reached)
        {
            Gamepads.MoveAxis(pad, axis, push);
            Frames(2);
            // The axis goes back to zero before the check, so a choice that lasts only while the
            // cross is held fails.
            Gamepads.MoveAxis(pad, axis, 0);
            Frames(2);
            Assert.Equal(place, menu.contextMenuButtons.Single(static entry => entry.IsChosen).ButtonIndex);
        }
    }

    /// <summary>A machine far away was entered behind it, and no button answered any more.</summary>
    [Fact]
    public void A_question_that_a_journey_has_put_aside_can_be_answered_afterwards()
    {
        Sit();
        int pad = Gamepads.Connect("Pad");
        KrInputManager.Instance.SetActiveControllerSupport(true);
        KrUIMenu page = KrUIManager.Instance.menuStart;
        page.OpenMenu(KrUIMenu.MenuParams.Default, KrUIScreen.ScreenType.StartLoading);
        // Collects what the two answers call. Comparing the whole list at the end also rules out a
        // second call or both answers at once.
        List<string> told = [];
        KrUIWindowController.ShowConfirmWindow(new KrUIConfirmWindow.KrUIConfirmWindowData("Sell?", "", () => told.Add("sold"),
            () => told.Add("kept"), "Sell", "Cancel") { useSecureConfirm = true });
        Frames(60);
        // The enumerator is empty, so the screen has no steps to work through and merely comes and
        // goes over the open question.
        KrUILoadingScreenController.OpenLoadingScreen(Enumerable.Empty<int>().GetEnumerator(), null, null, waitForTileLoading: false,
            KrUILoadingScreenController.ScreenType.Black, instantBlack: false);
        page.CloseMenu(enableHUD: true);
        AwaitLoadingScreen();
        Frames(100);
        // The question must be back in front before the button is sent, or the press would go to
        // something else.
        Assert.Equal(KrForeground.Question, KrInputManager.Foreground);
        Tap(Gamepads.Code(pad, 1));
        Assert.Equal(["kept"], told);
    }

    /// <summary>
    /// The managers are added before the start menu is closed and the state set to Game, and the
    /// menu is fetched last, after 30 frames for them to start.
    /// </summary>
    private KrUIContextMenu Sit()
    {
        Own(Truck);
        AwaitLoadingScreen();
        new SceneObject("UI").Add<KrUIManager>();
        new SceneObject("input").Add<KrInputManager>();
        Frames(30);
        KrUIManager.CloseStartMenu();
        KrAdministration.CurrentState = KrAdministration.State.Game;
        return KrUIWindowController.Instance.contextMenu!;
    }

    /// <summary>
    /// The key is down for one frame. The 60 frames after the release let the menu finish opening
    /// or closing, which callers check at once.
    /// </summary>
    private static void Tap(KeyCode key)
    {
        Buttons.Press(key);
        Frames(1);
        Buttons.Release(key);
        Frames(60);
    }
}
