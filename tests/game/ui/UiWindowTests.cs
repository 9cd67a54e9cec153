/*
 * Queues windows through the static calls of KrUIWindowController and checks when each opens, what
 * it does to pause and input, and which callbacks run. A typical test queues, lets time go by with
 * Pass or Frames, presses a button, waits again and then compares Told, the list into which the
 * callbacks made by Tell write their words. The second wait matters because an answer is delivered
 * only when its window has closed. Confirm, Question and Queue shorten this path for the confirm
 * window, which also serves to show what keeps a question back: loading, a black screen, a held
 * control or another window.
 */
using System.Runtime.CompilerServices;
using Kr;
using Kr.Core;
using Kr.Engine;
using Kr.Mission;
using Kr.Persistence;
using Kr.UI;
using static Kr.KrAdministration;
using Ask = Kr.UI.KrUIConfirmWindow.KrUIConfirmWindowData;

namespace Game.Tests;

public sealed class UiWindowTests : UiFixture
{
    private static KrUIWindowController Windows => KrUIWindowController.Instance;

    private static KrUIConfirmWindow Confirm => Windows.confirmWindow;

    /// <summary>
    /// Only the first of two header labels is read, and a title is split over both ("Sell it?"
    /// gives "Sell" and "it?"), so tests that compare Question use titles of one word. The empty
    /// result means that no question is open.
    /// </summary>
    private static string Question => Confirm.IsOpen ? Confirm.sheet.labelHeader01.Content : "";

    /// <summary>
    /// The answers are recorded as "A yes" and "A no" for the name A. The id decides what happens
    /// to a second record with the same one: 0 keeps both, as Equal_ids_drop_or_replace_records
    /// shows.
    /// </summary>
    private void Queue(string name, int id = 0) =>
        KrUIWindowController.ShowConfirmWindow(new Ask(name, "", Tell($"{name} yes"), Tell($"{name} no"), "", "", id));

    [Fact]
    public void A_question_pauses_the_game_and_answers_when_it_has_gone()
    {
        // The lambda reads GamePaused and WindowActive when it is called, not when it is queued,
        // so "sold False False" proves that the pause had ended and the window had gone before the
        // answer came.
        KrUIWindowController.ShowConfirmWindow("Sell it?", "For good.", () => Told.Add($"sold {GamePaused} {WindowActive}"), Tell("kept"));
        Frames();
        Assert.Equal((true, true, true), (GamePaused, WindowActive, Confirm.IsOpen));
        Assert.Equal(("Sell", "it?"), (Confirm.sheet.labelHeader01.Content, Confirm.sheet.labelHeader02.Content));
        Click(Confirm.sheet.buttonAccept);
        Click(Confirm.sheet.buttonCancel); // too late
        Assert.Empty(Told);
        Pass(0.4f);
        Assert.Equal(["sold False False"], Told);
    }

    /// <summary>Silence followed, for the news of other missions had been dropped while the question waited.</summary>
    [Fact]
    public void Who_leaves_the_next_mission_for_later_is_told_where_missions_are()
    {
        new SceneObject("Levels").Add<KrBalancingManager>();
        Frames(5);
        KrProfileManager.Init();
        KrProfileManager.SetActiveSlot(KrProfileSlot.Slot01);
        try
        {
            MissionFacts.AskToFollow("Next", Tell("begun"));
            Pass(0.5f);
            Assert.False(Windows.messageWindow.IsOpen);
            Click(Confirm.sheet.buttonCancel);
            Pass(1);
            Assert.True(Windows.messageWindow.IsOpen);
            Assert.Empty(Told);
        }
        finally { KrProfileManager.SetActiveSlot(KrProfileSlot.Undefined); }
    }

    /// <summary>"Something is in the way" was gone after five seconds, and the machine still stood there.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_is_told_of_the_machine_stays_while_it_is_so_and_lets_others_speak(bool hasOther)
    {
        // A captured variable: isStillSo reads it anew at each call, so setting it to false below
        // ends the condition for a notice that is already shown.
        bool isSo = true;
        KrUIMessageWindow.KrUIMessageWindowData notice = new("In the way", duration: 1) { isStillSo = () => isSo };
        KrUIWindowController.ShowMessageWindow(notice);
        Pass(4);
        Assert.True(KrUIWindowController.Has(notice));
        // Two ways to end it: another message takes its place though the condition still holds, or
        // the condition ceases. Only the first leaves the message window open, which is why
        // hasOther is the expected value.
        if (hasOther) KrUIWindowController.ShowMessageWindow("Another", 1);
        else isSo = false;
        Pass(1);
        Assert.Equal((false, hasOther), (KrUIWindowController.Has(notice), Windows.messageWindow.IsOpen));
    }

    /// <summary>Whoever closed the task's window with B, as all others, was led somewhere.</summary>
    [Theory]
    [InlineData(false, "closed")]
    [InlineData(true, "led")]
    public void What_the_second_button_offers_is_not_taken_by_going_back(bool isOfferTaken, string answer)
    {
        // With isCancelAnOffer set, going back runs the first callback, "closed", and the second,
        // "led", needs the separate help button. Without it, Escape on a Confirm record runs the
        // cancel callback, as Escape_accepts_what_is_no_question shows.
        KrUIWindowController.ShowConfirmWindow(new Ask("The way home", "", Tell("closed"), Tell("led"), "", "") { isCancelAnOffer = true });
        Pass(1);
        if (isOfferTaken) Confirm.OnControllerHelpButton(KrInputManager.ButtonState.Up);
        else Confirm.OnBackButton(KrInputManager.ButtonState.Up);
        Pass(1);
        Assert.Equal([answer], Told);
    }

    private sealed class Asker : Component
    {
        public List<string> heard = null!;

        public void Hear() => heard.Add("answered");
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void An_answer_reaches_only_somebody_who_is_still_there(bool hasEnded)
    {
        Asker mission = Put<Asker>(asker => asker.heard = Told);
        // The method group makes the mission itself the delegate's Target. A lambda around the
        // call would have a closure as its target, and the tie to the component that gets
        // destroyed would be hidden.
        KrUIWindowController.ShowConfirmWindow(new Ask("Show it?", "", mission.Hear, null, "", "", 0));
        Pass(0.5f);
        if (hasEnded) mission.Object.Destroy();
        Frames();
        Click(Confirm.sheet.buttonAccept);
        Pass(0.5f);
        Assert.Equal(hasEnded ? [] : ["answered"], Told);
    }

    [Theory]
    [InlineData(KrInputManager.InputData.AXIS_THROTTLE)]
    [InlineData(KrInputManager.InputData.AXIS_DPAD_VERTICAL)]
    public void A_question_waits_until_the_player_lets_go_of_the_machine(string control)
    {
        KrInputManager.VirtualInput.SetAxis(control, 1);
        Queue("First");
        // The talk stands behind the question. Alone it opens after 2 to 4 seconds of a held
        // throttle, as A_talk_waits_only_so_long_for_a_player_at_work shows; behind the waiting
        // question it is still closed after 5.
        KrUIWindowController.ShowDialogueWindow("", [new(true, true, "Then", "")], null);
        Pass(5);
        // The control rests for only 0.2 seconds before it is pushed the other way, which is too
        // short to let the question in. The rest of 0.5 seconds further down is enough.
        KrInputManager.VirtualInput.SetAxis(control, 0);
        Pass(0.2f);
        KrInputManager.VirtualInput.SetAxis(control, -1); // the other way: his hands weren't free
        Pass(1);
        Assert.Equal((false, false, false), (GamePaused, Confirm.IsOpen, Windows.dialogueWindow.IsOpen));
        KrInputManager.VirtualInput.SetAxis(control, 0);
        Pass(0.5f);
        Assert.Equal("First", Question);
        Click(Confirm.sheet.buttonAccept);
        Pass(0.5f);
        Assert.True(Windows.dialogueWindow.IsOpen);
    }

    /// <summary>
    /// There is no task until the foreman has spoken: a player who went on pushing had neither hint nor mark, and ran into what she was
    /// going to warn him of.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_talk_waits_only_so_long_for_a_player_at_work(bool holdsAction)
    {
        KrInputManager.VirtualInput.SetAxis(KrInputManager.InputData.AXIS_THROTTLE, 1);
        if (holdsAction) KrInputManager.VirtualInput.PressButton(KrInputManager.InputData.BUTTON_A); // it would press "Continue"
        KrUIWindowController.ShowDialogueWindow("", [new(true, true, "Hold it", "")], null);
        // The limit of the wait lies between 2 and 4 seconds: nothing opens after the first pass,
        // and after the second the talk is open and pauses the game, unless button A is still
        // held.
        Pass(2);
        Assert.False(Windows.dialogueWindow.IsOpen);
        Pass(2);
        Assert.Equal((!holdsAction, !holdsAction), (Windows.dialogueWindow.IsOpen, GamePaused));
    }

    /// <summary>A backhoe backed two metres away from where the mission had put it, and its arm no longer came to the truck.</summary>
    [Fact]
    public void What_was_held_while_the_screen_was_black_counts_when_it_is_pressed_anew()
    {
        const string Pedal = KrInputManager.InputData.AXIS_THROTTLE;
        new SceneObject("input").Add<KrInputManager>();
        Frames(20);
        Push(-1);
        Assert.Equal(-1, KrInputManager.WorldInput.GetAxis(Pedal));
        KrUIWindowController.ShowFadeToBlackWindow();
        Pass(0.1f);
        Assert.Equal(0, KrInputManager.WorldInput.GetAxis(Pedal));
        KrUIWindowController.CloseFadeToBlackWindow();
        Pass(2);
        // The screen is back, but the pedal has been at -1 all the time, so it still counts as 0.
        // Push(0) below is the letting go that makes the next push count.
        Assert.Equal((false, 0), (KrUIWindowController.IsBlack, KrInputManager.WorldInput.GetAxis(Pedal)));
        Push(0);
        Push(1);
        Assert.Equal(1, KrInputManager.WorldInput.GetAxis(Pedal));

        static void Push(float pedal)
        {
            KrInputManager.VirtualInput.SetAxis(Pedal, pedal);
            Frames();
        }
    }

    [Fact]
    public void A_question_waits_until_the_screen_is_back()
    {
        KrUIWindowController.ShowFadeToBlackWindow();
        Pass(0.1f);
        Queue("First");
        Pass(3);
        Assert.Equal((false, false), (Confirm.IsOpen, GamePaused));
        KrUIWindowController.CloseFadeToBlackWindow();
        Pass(2);
        Assert.Equal("First", Question);
    }

    [Fact]
    public void A_player_with_a_gamepad_types_by_choosing_letters()
    {
        InputField field = Put<InputField>(f => f.CharacterLimit = 5);
        EventSystem.Device = UsedDevice.Gamepad;
        field.OnSubmit(new UiEvent());
        Frames(2);
        KrUIKeyboardWindow letters = Windows.keyboardWindow;
        Assert.True(letters.IsOpen);
        // Traced: a, b, space and c give "Ab C", as the first letter of a word becomes a capital.
        // d makes "Ab Cd", five characters and so the limit; e is dropped. The filter button then
        // takes away the last letter, which leaves "Ab C".
        foreach (string key in (string[])["a", "b", "keyboard_space", "c", "d", "e"]) Click(Key(letters, key));
        letters.OnControllerFilterButton(KrInputManager.ButtonState.Up);
        Assert.Equal("m", Key(letters, "j").Navigation.Down!.Object.Name);
        Assert.Equal(letters.sheet.buttonAccept, Key(letters, "delete").Navigation.Down);
        Assert.Equal("", field.Value);
        Click(letters.sheet.buttonAccept);
        Pass(0.5f);
        Assert.Equal("Ab C", field.Value);

        field.OnSubmit(new UiEvent());
        Frames(2);
        foreach (string key in (string[])["e", "f"]) Click(Key(letters, key)); // in place of the old name
        Click(letters.sheet.buttonAccept);
        Pass(0.5f);
        Assert.Equal("Ef", field.Value);

        // First throws if no key bears the name, so a wrong key name fails the test at once.
        static KrUIButton Key(KrUIKeyboardWindow window, string name) =>
            window.Object.GetAllInChildren<KrUIButton>().First(button => button.Object.Name == name);
    }

    [Fact]
    public void Letters_can_be_chosen_for_a_field_in_a_window()
    {
        KrUIInputConfirmWindow code = Windows.inputConfirmWindow;
        KrUIWindowController.Instance.inputConfirmWindow.QueueWindow(new("Code", "", Tell("sent"), Tell("kept"), "", ""));
        Pass(0.5f);
        Assert.Equal(code.inputfield, code.sheet.buttonCancel.Navigation.Up);
        EventSystem.Device = UsedDevice.Gamepad;
        code.inputfield.OnSubmit(new UiEvent());
        Frames(2);
        KrUIKeyboardWindow letters = Windows.keyboardWindow;
        Assert.True(letters.IsOpen);
        foreach (char digit in "123456")
            Click(letters.Object.GetAllInChildren<KrUIButton>().First(button => button.Object.Name == digit.ToString()));
        Click(letters.sheet.buttonAccept);
        Pass(0.5f);
        // Accepting the letters closes only the keyboard: the code window beneath has taken the
        // digits, is still open and is the active window again, so its own accept button can be
        // pressed next.
        Assert.Equal(("123456", true, code), (code.CurrentToken, code.IsOpen, KrUIManager.ActiveWindow));
        Click(code.sheet.buttonAccept);
        Pass(0.5f);
        Assert.Equal(["sent"], Told);
        Assert.False(WindowActive);
    }

    [Fact]
    public void A_window_of_the_start_menu_waits_for_the_one_before_it()
    {
        CurrentState = State.StartMenu;
        Queue("A");
        Windows.inputConfirmWindow.QueueWindow(new("Code", "", null, ""));
        Pass(0.5f);
        Assert.Equal(("A", false), (Question, Windows.inputConfirmWindow.IsOpen));
        Click(Confirm.sheet.buttonAccept);
        Pass(1);
        Assert.True(Windows.inputConfirmWindow.IsOpen);
    }

    [Fact]
    public void A_talk_waits_until_the_ring_of_entries_has_gone()
    {
        Windows.contextMenu!.SetupMenu(0, 0, showLoadingAnimation: false);
        Queue("A");
        Pass(0.5f);
        Assert.Equal("", Question);
        Windows.contextMenu.CloseMenu();
        Pass(0.5f);
        Assert.Equal("A", Question);
    }

    [Fact]
    public void Who_has_not_paused_the_game_does_not_unpause_it()
    {
        // The game is paused before the question comes, so the pause isn't the question's own.
        // Closing may lift only a pause that the window itself has set.
        SetGamePaused(true);
        Queue("A");
        // No Pass is needed before the click: a question that nothing holds back opens within
        // Queue itself.
        Click(Confirm.sheet.buttonAccept);
        Pass(0.4f);
        Assert.True(GamePaused);
    }

    [Fact]
    public void Equal_ids_drop_or_replace_records()
    {
        // A opens at once. B has the same id -1 and is dropped while A is there. C and D share 7,
        // so D takes the place of C, which is still waiting. The two E's have id 0 and both come.
        Queue("A", -1);
        Queue("B", -1);
        Queue("C", 7);
        Queue("D", 7);
        Queue("E");
        Queue("E");
        List<string> seen = [];
        for (int i = 0; i < 8; i++)
        {
            if (Question.Length > 0) seen.Add(Question);
            if (Confirm.IsOpen) Click(Confirm.sheet.buttonAccept);
            Pass(0.4f);
        }
        Assert.Equal(["A", "D", "E", "E"], seen);
        // The id -1 blocks a second record only as long as the first is there, so A can be asked
        // again.
        Queue("A", -1);
        Assert.Equal("A", Question);
    }

    [Fact]
    public void Mixed_windows_queued_while_loading_come_once_each_in_order()
    {
        GameLoading = true;
        for (int i = 0; i < 10; i++)
        {
            // The loop has a single variable i that the lambdas would share; without the copy the
            // callbacks would report its last value, "closed 10".
            int number = i;
            // Remainder 1 gives messages (1, 4, 7), 2 gives input windows (2, 5, 8) and 0 gives
            // questions (0, 3, 6, 9), so neighbours are of different kinds and the order is tested
            // across kinds.
            if (i % 3 == 1) KrUIWindowController.ShowMessageWindow($"{i}", () => Told.Add($"closed {number}"), 0.2f, 0);
            else if (i % 3 == 2) KrUIWindowController.ShowInputConfirmWindow($"{i}", "", null, null);
            else Queue($"{i}");
        }
        Pass(0.5f);
        Assert.False(KrUIWindowController.IsAnyWindowOpen || Windows.messageWindow.IsOpen);

        GameLoading = false;
        List<string> seen = [];
        for (int i = 0; i < 500 && seen.Count < 10; i++)
        {
            string now = Question.Length > 0 ? Question
                : Windows.inputConfirmWindow.IsOpen ? Windows.inputConfirmWindow.sheet.labelHeader01.Content
                : Windows.messageWindow.IsOpen ? Windows.messageWindow.buttonMessageWindow.textLabel!.Content : "";
            // The same window is seen for many frames, so only a change of text is noted. That
            // works because neighbouring records have different texts.
            if (now.Length > 0 && (seen.Count == 0 || seen[^1] != now)) seen.Add(now);
            // Reading comes before clicking in a round, so a window is noted before it is
            // answered. Messages aren't clicked: they end by their duration of 0.2 seconds.
            if (i % 10 == 0 && Confirm.IsOpen) Click(Confirm.sheet.buttonAccept);
            if (i % 10 == 0 && Windows.inputConfirmWindow.IsOpen) Click(Windows.inputConfirmWindow.sheet.buttonCancel);
            Frames();
        }
        Assert.Equal(["0", "1", "2", "3", "4", "5", "6", "7", "8", "9"], seen);
        Assert.Equal(["closed 1", "closed 4", "closed 7"], Told.Where(t => t.StartsWith("closed", StringComparison.Ordinal)));
    }

    [Fact]
    public void A_question_ends_a_message_and_puts_a_banner_aside()
    {
        KrUIWindowController.ShowMessageWindow("saved", Tell("message closed"), 5, 0);
        KrUIWindowController.ShowOverlayWindow("Drive on");
        Pass(0.4f);
        Queue("A");
        Pass(0.4f);
        // The message had 5 seconds but is ended by the question after less than one, and its
        // callback still runs. The banner, in contrast, is only hidden and returns after the
        // answer.
        Assert.Equal(["message closed"], Told);
        Assert.False(Windows.overlayWindow.IsOpen);
        Click(Confirm.sheet.buttonAccept);
        Pass(0.6f);
        Assert.Equal((true, false), (Windows.overlayWindow.IsOpen, Windows.messageWindow.IsOpen));
    }

    [Fact]
    public void Notices_that_name_the_way_to_the_office_end_with_the_opening_of_a_menu()
    {
        KrUIWindowController.ShowMessageWindow(KrUIText.ReplaceIconTag("Offers: {KEY.Company}"), 5);
        KrUIWindowController.ShowMessageWindow(KrUIText.ReplaceIconTag("A lesson: {KEY.Mission}"), 5);
        KrUIWindowController.ShowMessageWindow("saved", 5);
        Pass(0.4f);
        Assert.StartsWith("Offers", Shown(), StringComparison.Ordinal);
        // Opening the menu ends the shown notice with {KEY.Company} and also the waiting one with
        // {KEY.Mission}. "saved" names neither and is the next to appear.
        KrUIManager.Instance.menuStart.OpenMenu(KrUIMenu.MenuParams.None, KrUIScreen.ScreenType.StartLoading);
        Pass(0.4f);
        Assert.Equal("saved", Shown());

        static string Shown() => Windows.messageWindow.IsOpen ? Windows.messageWindow.buttonMessageWindow.textLabel!.Content : "";
    }

    [Fact]
    public void A_new_banner_takes_the_place_of_the_old_one()
    {
        NoticePlate plate = Windows.overlayWindow.GetInChildren<NoticePlate>(includeInactive: true)!;
        KrUIWindowController.ShowOverlayWindow("first");
        KrUIWindowController.ShowOverlayWindow("second");
        // No time passes between the three calls: the last one wins, and with it its own alignment
        // at the bottom.
        KrUIWindowController.ShowOverlayWindow("third", KrUIVerticalAlignment.Bottom);
        Pass(0.6f);
        Assert.Equal(("third", 44), (plate.Label.Content, plate.UiRect.AnchoredPosition.Y));
        KrUIWindowController.CloseOverlayWindow();
        Pass(0.4f);
        Assert.False(Windows.overlayWindow.IsOpen);
    }

    [Fact]
    public void A_fade_that_is_closed_halfway_gives_the_screen_back()
    {
        KrUIWindowController.ShowFadeToBlackWindow("", Tell("black"), Tell("back"));
        // 0.2 seconds is too short to reach full black, so "black" is missing from the expected
        // list while "back" is still told. The second fade gets a full second and reports both.
        Pass(0.2f);
        KrUIWindowController.CloseFadeToBlackWindow();
        Pass(1);
        KrUIWindowController.ShowFadeToBlackWindow("", Tell("black again"), Tell("back again"));
        Pass(1);
        KrUIWindowController.CloseFadeToBlackWindow();
        Pass(1);
        Assert.Equal(["back", "black again", "back again"], Told);
        Assert.False(Windows.fadeToBlackWindow.IsOpen);
    }

    [Fact]
    public void A_step_that_is_skipped_before_the_black_comes_stays_in_sight()
    {
        KrActionFadeToBlack step = new SceneObject("Step").Add<KrActionFadeToBlack>(static step => step.showText = false);
        KrConditionGroup work = new SceneObject("Work").Add<KrConditionGroup>(work => work.fullfillActions = [step]);
        step.Parent = work;
        step.StartRoutine(step.DoAction());
        Pass(1);
        step.OnConditionEnd(KrMissionOperation.AbortSubmission);
        Pass(4);
        Assert.False(KrUIWindowController.IsBlack);
    }

    [Fact]
    public void A_mission_that_ends_on_the_way_to_black_leaves_no_black_screen()
    {
        KrActionFadeToBlack step = new SceneObject("Step").Add<KrActionFadeToBlack>(static step => step.showText = false);
        step.StartRoutine(step.DoAction());
        Pass(0.2f);
        // IsBlack is true already on the way to black, not only at its end.
        Assert.True(KrUIWindowController.IsBlack);
        step.Object.Destroy();
        Pass(3);
        Assert.False(KrUIWindowController.IsBlack);
    }

    /// <summary>What happens behind the black would wait for the menu, and the menu's keys are dead in the dark.</summary>
    [Fact]
    public void A_mission_darkens_the_view_only_after_an_open_menu()
    {
        KrActionFadeToBlack step = new SceneObject("Step").Add<KrActionFadeToBlack>(static step => step.showText = false);
        // For the step, the pause is what makes a menu open: it waits for the end of the pause and
        // darkens the view within 0.2 seconds afterwards.
        SetGamePaused(true);
        step.StartRoutine(step.DoAction());
        Pass(1);
        Assert.False(KrUIWindowController.IsBlack);
        SetGamePaused(false);
        Pass(0.2f);
        Assert.True(KrUIWindowController.IsBlack);
    }

    [Theory]
    [InlineData(Ask.DataType.Popup, "yes")]
    [InlineData(Ask.DataType.Confirm, "no")]
    [InlineData(Ask.DataType.Info, "yes")]
    public void Escape_accepts_what_is_no_question(Ask.DataType kind, string heard)
    {
        KrUIWindowController.ShowConfirmWindow(new Ask("Title", "Text", Tell("yes"), Tell("no"), "", "") { dataType = kind });
        Pass(0.3f);
        Buttons.Press(KeyCode.Escape);
        // The frame between press and release lets the window see the key go down; a release whose
        // press came before the window doesn't answer it, as the test of the early Escape shows.
        Frames();
        Buttons.Release(KeyCode.Escape);
        Pass(0.4f);
        Assert.Equal([heard], Told);
    }

    /// <summary>The help of a menu's page has no button, and said nowhere how to go on.</summary>
    [Theory]
    [InlineData(Ask.DataType.Popup, null)]
    [InlineData(Ask.DataType.Info, KeyCode.Escape)]
    public void A_text_without_buttons_names_the_key_that_closes_it(Ask.DataType kind, KeyCode? expected)
    {
        KrUIWindowController.ShowConfirmWindow(new Ask("", "Text", null, "Okay") { dataType = kind });
        Pass(0.3f);
        // With no key cap in the window the ?. yields null, so null here means that no key is
        // named.
        Assert.Equal(expected, KrUIWindowController.Instance.confirmWindow.GetInChildren<KeyCap>()?.Key);
    }

    /// <summary>The player wanted to end what was there before: the loading screen, or nothing at all.</summary>
    [Fact]
    public void Escape_that_was_pressed_before_a_question_came_does_not_answer_it()
    {
        Buttons.Press(KeyCode.Escape);
        Frames();
        Queue("A");
        // The question opens while Escape is held. Then the release follows, and that alone must
        // not count as an answer.
        Pass(0.4f);
        Buttons.Release(KeyCode.Escape);
        Pass(0.4f);
        Assert.Equal("A", Question);
    }

    [Theory]
    [InlineData(true, "both")]
    [InlineData(false, "")]
    public void A_question_can_have_more_answers_and_do_without_accepting(bool canAccept, string enterSays)
    {
        KrUIWindowController.ShowConfirmWindow(new Ask("Which?", "", Tell("both"), null, canAccept ? "Both" : "", "Later")
        {
            choices = [new("This", "the first", Tell("this")), new("That", "the second", Tell("that"))],
        });
        Pass(0.4f);
        Buttons.Press(KeyCode.Return);
        Frames();
        Buttons.Release(KeyCode.Return);
        Pass(0.4f);
        Assert.Equal(enterSays, string.Concat(Told));

        Told.Clear();
        Ask.Choice[] one = [new("That", "", Tell("that"))];
        KrUIWindowController.ShowConfirmWindow(new Ask("Which?", "", null, null, "", "Later") { choices = one });
        Pass(0.4f);
        // Single fails if a button called That is left over from the first question beside the new
        // one, so it also checks that old choices are cleared.
        Click(Confirm.Object.GetAllInChildren<KrUIButton>().Single(static button => button.Object.Name == "That"));
        Pass(0.4f);
        Queue("A"); // has no such answer left
        Pass(0.4f);
        Assert.Equal(["that"], Told);
        Assert.DoesNotContain(Confirm.Object.GetAllInChildren<KrUIButton>(), static button => button.Object.Name == "That");
        Assert.True(Confirm.sheet.buttonAccept.IsActiveAndEnabled);
    }

    /// <summary>The flight would wait for the window for ever: the game is paused.</summary>
    [Fact]
    public void A_camera_flight_that_begins_behind_a_window_takes_no_key_from_it()
    {
        KrUIWindowController.ShowLevelUpWindow(1, paragonLevelUp: true);
        Pass(0.4f);
        // With nothing selected, Escape can't reach the window by way of a selected button.
        EventSystem.Current!.Select(null); // a click beside the window
        CinematicActive = true;
        Buttons.Press(KeyCode.Escape);
        Frames();
        Buttons.Release(KeyCode.Escape);
        Pass(0.4f);
        Assert.Equal((false, false), (Windows.paragonLevelUpWindow.IsOpen, GamePaused));

        // Each question opens while no flight is on, and the flight begins behind it. A is
        // answered by the gamepad's back button and B by Return, so both ways are tried during a
        // flight.
        CinematicActive = false;
        Queue("A");
        Pass(0.4f);
        CinematicActive = true;
        KrUIManager.Instance.OnControllerBackButton(KrInputManager.ButtonState.Up);
        Pass(0.4f);
        CinematicActive = false;
        Queue("B");
        Pass(0.4f);
        CinematicActive = true;
        Buttons.Press(KeyCode.Return);
        Frames();
        Buttons.Release(KeyCode.Return);
        Pass(0.4f);
        Assert.Equal(["A no", "B yes"], Told);
    }

    [Fact]
    public void A_restart_closes_and_forgets_everything_at_once()
    {
        Queue("A");
        Queue("B");
        KrUIWindowController.ShowFadeToBlackWindow("");
        Pass(0.3f);
        KrUIWindowController.StopController();
        // Checked without a frame in between: StopController closes the windows and lifts the
        // pause before it returns. The second that follows shows that the waiting B was dropped
        // too.
        Assert.Equal((false, false, false), (Confirm.IsOpen, Windows.fadeToBlackWindow.IsOpen, GamePaused));
        Pass(1);
        Assert.False(Confirm.IsOpen);
    }

    [Fact]
    public void A_talk_shows_one_line_after_the_other()
    {
        KrUIWindowController.ShowDialogueWindow("Jonas", [new(true, true, "Hello", ""), new(true, false, "Hello", "")], Tell("over"));
        KrUIDialogueWindow window = Windows.dialogueWindow;
        // The confirm button is hidden while a line is still to come; after the last line it ends
        // the talk.
        Assert.False(window.buttonConfirm.Object.ActiveSelf);
        Click(window.buttonNextItem);
        Assert.Equal(2, window.GetInChildren<ScrollView>()!.Content!.ChildCount);
        Click(window.buttonConfirm);
        Pass(0.5f);
        Assert.Equal(["over"], Told);
    }

    /// <summary>It is that of a mission, with all of its models.</summary>
    [Fact]
    public void The_action_at_the_end_of_a_talk_is_forgotten_with_it()
    {
        WeakReference action = Talk();
        Click(Windows.dialogueWindow.buttonConfirm);
        Pass(0.5f);
        Assert.Equal(["over"], Told);
        // Told holds only the word, not the action, so an action that outlives the collection
        // would mean that something, such as the window, still refers to it.
        GC.Collect();
        Assert.False(action.IsAlive);
    }

    /// <summary>
    /// Without inlining, the local variable over lies in a frame that has ended before the
    /// collection. Inlined into the test, it could keep the action alive and fail the check for the
    /// wrong reason.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private WeakReference Talk()
    {
        Action over = Tell("over");
        KrUIWindowController.ShowDialogueWindow("Jonas", [new(true, true, "Hello", "")], over);
        return new(over);
    }
}
