/*
 * Tests how menus, screens and windows open, close, hand back control and keep the focus. The
 * constructor builds a menu with three screens, which write their filling and clearing to the
 * shared Told list. Tests then open the menu, switch screens or press keys through Escape and
 * Enter, and check the list, the selected control and the static state of the game. The merchant
 * test at the end builds a second menu with a scrolling list of cards. Pausing, the active menu
 * and the selection are global, so the fixture's reset between tests matters.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.Localization;
using Kr.UI;
using static Kr.KrAdministration;
using static Kr.UI.KrUIMenu;
using ScreenType = Kr.UI.KrUIScreen.ScreenType;

namespace Game.Tests;

public sealed class UiMenuTests : UiFixture
{
    private sealed class Menu : KrUIMenu
    {
        public override void InitMenu() { }

        /// <summary>
        /// Leaves the choice between the previous screen and closing to ReturnOrLeave, which the
        /// tests on going back rely on.
        /// </summary>
        public override void OnBackButton() => ReturnOrLeave();
    }

    /// <summary>
    /// Records each call with the type of its screen. Its list is handed over in Add and is the
    /// fixture's own, so entries of screens and callbacks stand in one order.
    /// </summary>
    private sealed class Screen : KrUIScreen
    {
        public List<string> Told = null!;

        public override void InitScreen() => Told.Add($"init {screenType}");

        public override void FillScreen() => Told.Add($"fill {screenType}");

        public override void ClearScreen() => Told.Add($"clear {screenType}");
    }

    private readonly Menu menu;
    private readonly Screen office, pool, bank;

    public UiMenuTests()
    {
        SceneObject canvas = KrUIRootElement.NewCanvas("Office", KrUILayer.Menu);
        office = Add(canvas, ScreenType.CompanySelection);
        pool = Add(canvas, ScreenType.Motorpool);
        bank = Add(canvas, ScreenType.BankSelection);
        // Back from the motor pool leads to the office by default; the other two screens get no
        // previous one here.
        pool.PreviousScreen = office;
        menu = canvas.Add<Menu>(m => m.defaultScreen = office);
        menu.Init();
        // Init makes the screens write their "init" lines; they are dropped so each test starts
        // with an empty list.
        Told.Clear();
    }

    private Screen Add(SceneObject canvas, ScreenType type) => canvas.AddChild($"{type}").Add<Screen>(s =>
    {
        s.screenType = type;
        s.Told = Told;
    });

    [Fact]
    public void Screens_are_filled_when_shown_and_cleared_when_left()
    {
        menu.OpenMenu(MenuParams.Default);
        Assert.True(menu.ShowScreen(ScreenType.Motorpool));
        // Asking for the screen already shown succeeds and fills it afresh, which gives the second
        // clear and fill of the motor pool. Finances has no screen in this menu, so that call
        // returns false and leaves no entry.
        Assert.True(menu.ShowScreen(ScreenType.Motorpool));
        Assert.False(menu.ShowScreen(ScreenType.Finances));
        Assert.Equal(["clear CompanySelection", "fill CompanySelection", "clear CompanySelection", "clear Motorpool", "fill Motorpool",
            "clear Motorpool", "fill Motorpool"], Told);
        Assert.Equal((false, true), (office.Object.ActiveSelf, pool.IsOpen));
    }

    [Fact]
    public void Every_explanation_belongs_to_a_page()
    {
        // A name such as "X_ScreenInfo" must begin with a screen type. Enum.Parse throws for an
        // unknown one, which fails the test; NotEmpty guards against a search that finds nothing.
        string[] explained = [.. Enum.GetNames<KrText>().Where(static name => name.EndsWith("_ScreenInfo", StringComparison.Ordinal))];
        Assert.NotEmpty(explained);
        Assert.All(explained, static name => Enum.Parse<ScreenType>(name.Split('_')[0]));
    }

    [Fact]
    public void Wishes_of_one_frame_fill_a_screen_once()
    {
        menu.OpenMenu(MenuParams.Default);
        office.RefreshScreen(immediate: false);
        office.RefreshScreen(immediate: false);
        Frames(2);
        // Pairs every entry with the one after it, so a, b, c become (a, b) and (b, c), and looks
        // for two fillings in direct succession.
        Assert.DoesNotContain(Told.Zip(Told.Skip(1)), static two => two is ("fill CompanySelection", "fill CompanySelection"));
    }

    [Fact]
    public void The_developers_window_in_front_takes_back_before_the_menu_and_holds_the_game()
    {
        Button behind = Put(office, 100);
        // Opened with None, the menu does not hold the game. The pause seen below therefore comes
        // from the two windows and must end with them.
        menu.OpenMenu(MenuParams.None);
        SceneObject[] logs = [Log("old"), Log("new")];
        foreach (SceneObject log in logs) log.SetActive(true);
        Assert.True(GamePaused);
        Button close = logs[1].GetInChildren<Button>()!;
        Assert.Equal(close.Object, EventSystem.Current!.Selected);
        // No direction may lead out of the window, or the keys could reach the button behind it.
        foreach (Vector2 way in new[] { Vector2.UnitX, -Vector2.UnitX, Vector2.UnitY, -Vector2.UnitY }) Assert.Null(close.Find(way));
        Told.Clear();
        Escape();
        Assert.Equal(["new"], Told);
        Assert.True(GamePaused);
        // Start and back together may add just one "old" and must leave the menu open: neither
        // gets through to the menu behind the window.
        KrUIManager.Instance.OnControllerStartButton(KrInputManager.ButtonState.Up);
        KrUIManager.Instance.OnControllerBackButton(KrInputManager.ButtonState.Up);
        Assert.Equal(["new", "old"], Told);
        Assert.Equal((false, true), (GamePaused, menu.IsOpen));
        Assert.Equal(behind.Object, EventSystem.Current.Selected);
        Escape();
        Assert.False(menu.IsOpen);

        SceneObject Log(string name)
        {
            SceneObject window = KrUIRootElement.NewCanvas(name, KrUILayer.Debug);
            Button close = window.AddChild<Button>("Close");
            // Hidden before it is registered, so that the test decides when and in which order the
            // windows appear; the one shown last is in front.
            window.SetActive(false);
            ToolWindow.Put(window, close, () =>
            {
                Told.Add(name);
                window.SetActive(false);
            });
            return window;
        }
    }

    [Fact]
    public void A_menu_undoes_only_what_it_did_itself()
    {
        menu.OpenMenu(MenuParams.Default);
        // Opens the menu a second time while it is open. A single CloseMenu must still undo the
        // pause and bring back the HUD.
        menu.OpenMenu(MenuParams.Default, ScreenType.Motorpool);
        Assert.Equal((true, true, false), (GamePaused, MenuActive, KrUIHUDController.HUDActive));
        menu.CloseMenu(enableHUD: true);
        Assert.Equal((false, false, true), (GamePaused, MenuActive, KrUIHUDController.HUDActive));

        // This pause was there before the menu opened, so closing the menu may not lift it.
        SetGamePaused(true);
        menu.OpenMenu(MenuParams.Default);
        menu.CloseMenu(enableHUD: false);
        Assert.True(GamePaused);
    }

    [Fact]
    public void Escape_goes_back_one_screen_then_out_and_a_window_comes_first()
    {
        menu.OpenMenu(MenuParams.Default, ScreenType.Motorpool);
        KrUIWindowController.ShowConfirmWindow("A", "B", Tell("accepted"), "");
        Pass(0.3f);
        // The window takes this press, so the motor pool stays. The next two go to the office and
        // out, and by the end the window's callback has run once, not again with each press.
        Escape();
        Assert.Equal(pool, menu.CurrentScreen);
        Escape();
        Assert.Equal(office, menu.CurrentScreen);
        Escape();
        Assert.False(menu.IsOpen);
        Assert.Equal(1, Told.Count(t => t == "accepted"));
    }

    [Fact]
    public void Who_was_led_to_a_screen_from_elsewhere_leaves_by_the_same_way()
    {
        menu.OpenMenu(MenuParams.Default, ScreenType.Motorpool);
        menu.LeadBackTo(Tell("map"));
        Told.Clear();
        // Although the office is the motor pool's previous screen, the way set by LeadBackTo comes
        // first: the menu closes at once and "map" is told.
        Escape();
        Assert.Equal((false, true), (menu.IsOpen, Told.Contains("map")));

        // The way was used up by the first leaving. Now back goes through the office as usual, and
        // "map" is still counted once.
        menu.OpenMenu(MenuParams.Default, ScreenType.Motorpool);
        Escape();
        Assert.Equal(office, menu.CurrentScreen);
        Escape();
        Assert.Equal((false, 1), (menu.IsOpen, Told.Count(static told => told == "map")));
    }

    /// <summary>From the garage, B led past the office to the map.</summary>
    [Fact]
    public void Who_comes_back_to_a_later_page_still_leaves_by_the_first()
    {
        menu.OpenMenu(MenuParams.Default, ScreenType.CompanySelection);
        menu.LeadBackTo(Tell("map"));
        menu.ShowScreen(ScreenType.Motorpool);
        // The way back belongs to the office, where the visit began. WayThrough is called before
        // the menu closes, and the action it returns opens the motor pool again with that way
        // intact, so the first Escape reaches the office and the second the map.
        Action returning = menu.WayThrough(() => menu.OpenMenu(MenuParams.Default, ScreenType.Motorpool));
        menu.CloseMenu(enableHUD: false);
        returning();
        Escape();
        Assert.Equal((office, false), (menu.CurrentScreen, Told.Contains("map")));
        Escape();
        Assert.Equal((false, true), (menu.IsOpen, Told.Contains("map")));
    }

    [Fact]
    public void Back_leads_to_the_screen_that_led_here_and_later_to_the_usual_one_again()
    {
        menu.OpenMenu(MenuParams.Default, ScreenType.BankSelection);
        // LeadTo makes the bank the screen to return to for this visit. The later ShowScreen goes
        // there directly, and back leads to PreviousScreen, the office, again.
        bank.LeadTo(ScreenType.Motorpool);
        Escape();
        Assert.Equal(bank, menu.CurrentScreen);
        menu.ShowScreen(ScreenType.Motorpool);
        Escape();
        Assert.Equal(office, menu.CurrentScreen);
    }

    [Fact]
    public void Nothing_opens_unseen_behind_a_black_screen()
    {
        KrUIWindowController.ShowFadeToBlackWindow();
        Pass(1);
        // No menu is open here, so Escape would normally open one, as it does at the end once the
        // black window has gone.
        Escape();
        Assert.False(KrUIManager.ActiveMenu);
        KrUIWindowController.CloseFadeToBlackWindow();
        Pass(1.5f);
        Escape();
        Assert.True(KrUIManager.ActiveMenu);
    }

    /// <summary>
    /// A frame passes between press and release so that the key is seen as down. The 0.4 seconds
    /// afterwards, 20 frames, let what it set off take effect.
    /// </summary>
    private static void Escape()
    {
        Buttons.Press(KeyCode.Escape);
        Frames();
        Buttons.Release(KeyCode.Escape);
        Pass(0.4f);
    }

    [Fact]
    public void Escape_that_ends_typing_does_nothing_else()
    {
        InputField field = pool.Object.AddChild<InputField>("Name");
        menu.OpenMenu(MenuParams.Default, ScreenType.Motorpool);
        // Opening the screen puts the focus into its text field. The first Escape must end the
        // typing and stay on the screen; the second one goes back.
        Assert.True(field.IsFocused);
        Frames();
        Escape();
        Assert.Equal((false, pool), (field.IsFocused, (Screen)menu.CurrentScreen!));
        Escape();
        Assert.Equal(office, menu.CurrentScreen);
    }

    [Fact]
    public void Keys_that_drive_a_machine_press_nothing_on_the_screen()
    {
        Button button = Put(office, 100);
        button.Clicked.Add(Tell("pressed"));
        menu.OpenMenu(MenuParams.None);
        Frames();
        Enter();
        // The menu stays open and the button stays where it was; the change of state alone must
        // keep the second Enter from pressing it.
        CurrentState = State.Game;
        Frames();
        Enter();
        Assert.Equal(1, Told.Count(t => t == "pressed"));
    }

    private static void Enter()
    {
        Buttons.Press(KeyCode.Return);
        Frames();
        Buttons.Release(KeyCode.Return);
        Frames();
    }

    [Fact]
    public void A_screen_remembers_its_own_control_and_not_the_one_that_led_away()
    {
        Put(office, 100);
        Button second = Put(office, 200);
        // Belongs to the menu and not to a screen, so it can lead away from the office without
        // being a control that the office should remember.
        var room = menu.Object.AddChild<Button>("Room");
        menu.OpenMenu(MenuParams.Default);
        second.Select();
        menu.ShowScreen(ScreenType.Motorpool);
        menu.ShowScreen(ScreenType.CompanySelection);
        Assert.Equal(second.Object, EventSystem.Current!.Selected);

        // The focus is on the room button when the office is left. On return the office must still
        // choose its second button, the last of its own that was selected.
        room.Select();
        menu.ShowScreen(ScreenType.Motorpool);
        menu.ShowScreen(ScreenType.CompanySelection);
        Assert.Equal(second.Object, EventSystem.Current.Selected);
    }

    /// <summary>Whoever had the page explained found himself at its first button.</summary>
    [Fact]
    public void After_a_question_keys_go_on_where_they_were()
    {
        Put(office, 100);
        var room = menu.Object.AddChild<Button>("Room");
        menu.OpenMenu(MenuParams.Default);
        room.Select();
        KrUIWindowController.ShowConfirmWindow("Why?", "So.", null, "Good");
        Pass(1);
        // The question has to take the focus first, or finding it on the room button at the end
        // would prove nothing.
        Assert.NotEqual(room.Object, EventSystem.Current!.Selected);
        KrUIManager.ActiveWindow!.OnAndroidBackButton();
        Pass(1);
        Assert.Equal((false, room.Object), (WindowActive, EventSystem.Current.Selected));
    }

    [Fact]
    public void Leaving_a_game_leaves_nothing_but_the_start_menu()
    {
        menu.OpenMenu(MenuParams.Default);
        KrUIWindowController.ShowConfirmWindow("A", "B", null, "");
        KrUIManager.Instance.StartRoutine(KrUIManager.Instance.Stop());
        // A single frame must be enough: menu and window are gone without waiting for a closing
        // animation, and the start menu holds the game.
        Frames();
        Assert.Equal((false, false, true), (menu.IsOpen, WindowActive, GamePaused));
        Assert.Equal(KrUIManager.Instance.menuStart, (KrUIMenu)KrUIManager.ActiveMenu!);
    }

    [Fact]
    public void Keys_begin_where_they_were_else_at_the_start_else_at_the_left()
    {
        // The right button is created first, so choosing the left one shows that the place decides
        // and not the order of creation.
        Button right = Put(pool, 300), left = Put(pool, 100);
        menu.OpenMenu(MenuParams.Default, ScreenType.Motorpool);
        Assert.Equal(left.Object, EventSystem.Current!.Selected);
        right.Select();
        menu.ShowScreen(ScreenType.CompanySelection);
        menu.ShowScreen(ScreenType.Motorpool);
        Assert.Equal(right.Object, EventSystem.Current!.Selected);
        menu.ShowScreen(ScreenType.CompanySelection);
        // The remembered button can no longer be used, so the choice falls back to the left one.
        right.Interactable = false;
        menu.ShowScreen(ScreenType.Motorpool);
        Assert.Equal(left.Object, EventSystem.Current!.Selected);
    }

    private sealed class Card : KrUICard<string>
    {
        /// <summary>
        /// Button is assigned while the card is being built, so it is there when FillScreen makes
        /// it the start of navigation.
        /// </summary>
        public static Card Make(SceneObject list) =>
            list.AddChild("Card").Add<Card>(static card => card.Button = card.Object.Add<KrUICardButton>());

        public override void RefreshCellView() { }
    }

    private sealed class Goods : KrUICardsScreen<string>
    {
        protected override float CellWidth => 100;

        public string? Selected => SelectedCard is { } card ? card.Item : null;

        public override void InitScreen() => BuildCards(Kit.In(Object), new(0, 0, 300, 100));

        /// <summary>
        /// Runs on every showing, so the items are cleared first or they would pile up. The reload
        /// has to come before the first active cell is read, since it creates the cards for the new
        /// items.
        /// </summary>
        public override void FillScreen()
        {
            items.Clear();
            items.AddRange(["wanted", "b", "c", "d", "e", "f", "g", "last"]);
            Scroller.ReloadData();
            NavigationStartElement = ((Card)Scroller.ActiveCellViews[0]).Button;
        }

        public override KrUIRecyclingScrollerCellView GetCellView(KrUIRecyclingScroller scroller, int dataIndex, int cellIndex)
        {
            // The card may have shown another item before, so its item is set each time it is
            // handed out.
            Card card = scroller.GetCellView("card", Card.Make);
            card.SetItem(items[dataIndex]);
            return card;
        }

        public void Select(string item) => ButtonOf(item)!.Select();
    }

    /// <summary>What the job needs comes first, and the merchant's list opened at its far end, where the player had been before.</summary>
    [Fact]
    public void A_list_begins_anew_when_its_menu_was_closed()
    {
        SceneObject canvas = KrUIRootElement.NewCanvas("Merchant", KrUILayer.Menu);
        Add(canvas, ScreenType.CompanySelection);
        Goods goods = canvas.AddChild("Goods").Add<Goods>(static screen => screen.screenType = ScreenType.BuildingMerchant);
        Menu merchant = canvas.Add<Menu>(m => m.defaultScreen = goods);
        merchant.Init();
        merchant.OpenMenu(MenuParams.Default, ScreenType.BuildingMerchant);
        // Eight cards of 100 do not fit into the width of 300, so the last one lies out of sight
        // at the start and selecting it means the list has moved.
        goods.Select("last");
        merchant.ShowScreen(ScreenType.CompanySelection);
        merchant.ShowScreen(ScreenType.BuildingMerchant);
        Assert.Equal("last", goods.Selected);
        // Switching screens kept the place in the list; closing the menu must forget it, so the
        // first item is selected and the position is 0 again.
        merchant.CloseMenu(enableHUD: true);
        merchant.OpenMenu(MenuParams.Default, ScreenType.BuildingMerchant);
        Assert.Equal(("wanted", 0), (goods.Selected, goods.Scroller.ScrollPosition));
    }

    /// <summary>
    /// All buttons share the same height on the screen and differ in x alone, which also serves as
    /// their name.
    /// </summary>
    private static Button Put(KrUIScreen screen, float x)
    {
        Button button = screen.Object.AddChild<Button>($"{x}");
        button.UiRect.Pin(Vector2.Zero, Vector2.Zero, new(x, 100), new(50, 50));
        return button;
    }
}
