/*
 * Plays the start menu as a user would, by building a KrUIManager over a saved company in slot 2
 * and clicking controls found by their object names. Click sends the pointer events and lets
 * frames run, so that the next lookup finds the screen that has followed; Answer does the same for
 * the confirm window, which is reached through KrUIWindowController instead. Results are read
 * mostly from the current screen and from KrProfileManager.
 */
using Kr;
using Kr.Engine;
using Kr.Events;
using Kr.Localization;
using Kr.Persistence;
using Kr.UI;
using static Kr.UI.KrUIScreen.ScreenType;

namespace Game.Tests;

/// <summary>The start menu without a picture: founding, changing, restoring and deleting companies.</summary>
public sealed class UiStartMenuTests : SaveFixture
{
    public UiStartMenuTests()
    {
        KrAdministration.DevelopmentBuild = false;
        Save(KrProfileSlot.Slot02, "Jonas", KrUIHelper.COLOR_PINK);
        new SceneObject("UI").Add<KrUIManager>();
        // Runs one frame at a time until the managers are ready, but at most 20, so that one that
        // never gets ready cannot hang the run. The company is saved before this, so the menu
        // finds slot 2 taken.
        for (int i = 0; i < 20 && !KrManagerBase.AllManagersInitialized; i++) Pass(0.02f);
        Open(StartProfileSelection);
        Pass(1);
    }

    private static KrUIStartMenu Menu => KrUIManager.Instance.menuStart;

    /// <summary>
    /// SerializeProfile takes no slot, so the slot must be active before the profile is filled and
    /// written. A test that needs an active slot afterwards sets it again.
    /// </summary>
    private static void Save(KrProfileSlot slot, string name, Color32 color)
    {
        KrProfileManager.SetActiveSlot(slot);
        Profile.profileName = name;
        Profile.companyColor = color;
        Profile.character = KrProfile.CharacterIcon.Character03;
        KrSerializableObjectManager.SerializeProfile();
        KrProfileManager.SetInitialValues();
    }

    private static void Pass(float seconds)
    {
        // Each round is 0.02 s: half a second makes 25 frames, and a remainder counts as a whole
        // frame.
        for (int i = 0; i < seconds * 50; i++)
        {
            GameLoop.Frame(0.02f);
            GameLoop.EndFrame();
        }
    }

    private static void Open(KrUIScreen.ScreenType screen) => Menu.ShowScreen(screen);

    private static void Click(string name) =>
        Click(Menu.CurrentScreen!.Object.GetAllInChildren<Selectable>().First(c => c.Object.Name == name));

    private static void Answer(bool yes)
    {
        KrUIWindowSheet question = KrUIWindowController.Instance.confirmWindow.sheet;
        Click(yes ? question.buttonAccept : question.buttonCancel);
    }

    private static void Click(Selectable control)
    {
        // The three events share one press and no time passes between them, which makes this a
        // click and not a hold.
        var press = new PointerEvent();
        Dispatch.Down(control.Object, press);
        Dispatch.Up(control.Object, press);
        Dispatch.Click(control.Object, press);
        Pass(0.6f);
    }

    private static InputField[] Fields => [.. Menu.CurrentScreen!.Object.GetAllInChildren<InputField>(includeInactive: true)];

    [Fact]
    public void A_new_company_begins_with_defaults_and_is_only_kept_when_it_starts()
    {
        // Set against the default, so that the True below can only come from founding the company.
        KrGameSettings.TrafficViolations = false;
        Click("Slot 3");
        Assert.Equal(StartProfileCreation, Menu.CurrentScreen!.screenType);
        Assert.Equal(["Player 3", "Example Inc."], Fields.Select(field => field.Value));
        Assert.True(KrGameSettings.TrafficViolations);
        Click("Character 4");
        Menu.OnBackButton();
        Assert.Equal((StartProfileSelection, KrProfileSlot.Undefined), (Menu.CurrentScreen.screenType, KrProfileManager.ActiveSlot));
        // Character 4 was clicked before going back, so Character01 here shows that the choice was
        // dropped with the unfinished company.
        Assert.True(
            KrProfileManager.GetProfile(KrProfileSlot.Slot03) is { newProfile: true, character: KrProfile.CharacterIcon.Character01 });
    }

    [Theory]
    [InlineData("Slot 1", StartProfileCreation)] // free, and nobody gives out codes
    [InlineData("Slot 2", StartProfileEditDelete)]
    public void Whoever_holds_a_place_for_long_gets_an_answer(string place, KrUIScreen.ScreenType expected)
    {
        SceneObject slot = Menu.CurrentScreen!.Object.GetAllInChildren<KrUIButton>().First(button => button.Object.Name == place).Object;
        var press = new PointerEvent();
        Dispatch.Down(slot, press);
        // The late release and click still go to the slot and must not replace the screen that the
        // hold leads to: a plain click on Slot 2 would end at StartProfileDetails.
        Pass(1.2f);
        Dispatch.Up(slot, press);
        Dispatch.Click(slot, press);
        Pass(0.6f);
        Assert.Equal(expected, Menu.CurrentScreen.screenType);
    }

    [Fact]
    public void A_name_takes_no_characters_that_files_and_texts_cannot_bear()
    {
        foreach (char refused in "#$%/*;<=>[\\]{|}~\"") Assert.Equal('\0', KrUIStartScreenProfileCreation.ValidateInput(refused));
        foreach (char taken in "Aé ß9&!?().,-_'@+") Assert.Equal(taken, KrUIStartScreenProfileCreation.ValidateInput(taken));
    }

    [Fact]
    public void Changing_a_company_begins_with_what_it_has()
    {
        Click("Slot 2");
        Assert.Equal(StartProfileDetails, Menu.CurrentScreen!.screenType);
        Open(StartProfileEditDelete);
        Click("startScreen_buttonEditProfile");
        Assert.Equal("Jonas", Fields[0].Value);
        List<KrUIToggle> on = [.. Menu.CurrentScreen.Object.GetAllInChildren<KrUIToggle>().Where(toggle => toggle.IsOn)];
        // The name Colour does not tell which colour is on, so the toggle's picture is compared as
        // well. Index 1 relies on the order checked here.
        Assert.Equal(["Character 3", "Colour"], on.Select(toggle => toggle.Object.Name));
        Assert.Equal((Color)KrUIHelper.COLOR_PINK, on[1].imgToggle!.Color);
    }

    /// <summary>The player has changed its name meanwhile, and starts all the same.</summary>
    [Fact]
    public void A_start_without_a_connection_leaves_cloud_saves_on()
    {
        const int MostAnswers = 5;
        IKrGameServicesPlatform before = KrGameServices.Platform;
        KrGameServices.Platform = new Unreachable();
        bool loads = false;
        KrEvents.GameLoading += Note;
        try
        {
            KrProfileManager.SetActiveSlot(KrProfileSlot.Slot02);
            Profile.useCloudSync = true;
            Open(StartProfileCreation);
            for (int step = 0; step < 4; step++) Click("Continue");
            Click("startScreen_buttonStart");
            // He signs in, and then starts without; each question comes as soon as the one before has gone.
            List<string> told = [];
            // Each question is read before it is answered, since the answer takes it away. The
            // limit ends the loop if loading never begins, and the assertion on loads then fails.
            for (int i = 0; i < MostAnswers && !loads; i++)
            {
                told.Add(KrUIWindowController.Instance.confirmWindow.sheet.labelText.Content);
                Answer(yes: true);
            }
            Assert.True(loads);
            Assert.Contains(KrText.message_cloudSyncLoginFailedText.Translate(), told);
            Assert.True(Profile.useCloudSync);
        }
        finally
        {
            KrGameServices.Platform = before;
            KrEvents.GameLoading -= Note;
        }

        // Once loading has been reported, a later event with false does not clear it.
        void Note(KrGameLoadingArgs args) => loads |= args.gameLoading;
    }

    private sealed class Unreachable : IKrGameServicesPlatform
    {
        /// <summary>
        /// Answers before SignIn returns, with a text that makes the sign-in count as failed.
        /// </summary>
        public void SignIn(Action<string> answer) => answer("no connection");
    }

    [Fact]
    public void A_backup_brings_the_old_company_back()
    {
        // Writes over the Jonas save from the constructor, which thereby becomes the backup that
        // is restored below.
        Save(KrProfileSlot.Slot02, "Petra", KrUIHelper.COLOR_BLUE);
        KrProfileManager.SetActiveSlot(KrProfileSlot.Slot02);
        Open(StartProfileEditDelete);
        Click("startScreen_buttonRestoreBackup");
        Click("Pair");
        Answer(yes: true);
        Pass(0.5f);
        Assert.Equal(StartProfileSelection, Menu.CurrentScreen!.screenType);
        Assert.Equal("Jonas", KrProfileManager.GetProfile(KrProfileSlot.Slot02).profileName);
    }

    [Fact]
    public void A_company_goes_only_after_a_second_yes()
    {
        KrProfileManager.SetActiveSlot(KrProfileSlot.Slot02);
        Open(StartProfileEditDelete);
        Click("delete");
        Answer(yes: false);
        Assert.False(KrProfileManager.GetProfile(KrProfileSlot.Slot02).newProfile);
        Click("delete");
        Answer(yes: true);
        Pass(0.5f);
        Assert.True(KrProfileManager.GetProfile(KrProfileSlot.Slot02).newProfile);
        Assert.Equal(StartProfileSelection, Menu.CurrentScreen!.screenType);
    }

    [Fact]
    public void A_company_whose_files_are_held_stays_and_the_player_is_told()
    {
        // Path and name are joined without a separator, so the path must end in one for this file
        // to block the folder.
        File.WriteAllText($"{KrProfileManager.GetSavegamePath()}deleted", ""); // stands in the way of its folder
        KrProfileManager.SetActiveSlot(KrProfileSlot.Slot02);
        Open(StartProfileEditDelete);
        Click("delete");
        Answer(yes: true);
        Pass(0.5f);
        // The question has been answered with yes, so a confirm window that is open now is a new
        // message to the player.
        Assert.True(KrUIWindowController.Instance.confirmWindow.IsOpen);
        Assert.Equal("Jonas", KrProfileManager.GetProfile(KrProfileSlot.Slot02).profileName);
    }

    /// <summary>
    /// The split is at the first space, which goes to the light part. A space at the very start
    /// does not split, nor does a later one then, and the whole title stays bold.
    /// </summary>
    [Theory]
    [InlineData("Your name", "Your", " name")]
    [InlineData("Firmenfarbe", "Firmenfarbe", "")]
    [InlineData(" odd one", " odd one", "")]
    public void The_first_word_of_a_title_is_bold(string title, string bold, string light)
    {
        KrUIText first = new(), second = new();
        KrUIStartMenu.SetFormattedTitle(title, first, second);
        Assert.Equal((bold, light), (first.Content, second.Content));
    }

    /// <summary>
    /// Seconds are cut off, not rounded: 59 s give 0 minutes, and 3725 s are 1 hour and 125 s, told
    /// as 2 minutes.
    /// </summary>
    [Theory]
    [InlineData(59, "0", "0")]
    [InlineData(3725, "1", "2")]
    public void Playing_time_is_told_in_whole_minutes(float seconds, string hours, string minutes) =>
        Assert.Equal($"{hours} {KrText.startScreen_hourShort.Translate()} {minutes} {KrText.startScreen_minShort.Translate()}",
            KrUIStartScreenProfileDetails.GetFormattedTimeString(seconds));
}
