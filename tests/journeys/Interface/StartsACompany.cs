/*
 * Plays through the life of two companies by mouse and keyboard and checks after each stage what
 * the game's data say. The first company is founded, sits in another machine, sells one, tries the
 * settings and is left; the second is founded to show that it starts afresh; then the first is
 * continued, left and deleted. Most steps rely on the screen where the step before them ended, so
 * their order in Play is part of the test. Money and machine counts link them: what the sale
 * changes is looked for again when the first company returns.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Persistence;
using Kr.UI;
using static Kr.UI.KrUIScreen.ScreenType;

namespace Journeys;

/// <summary>
/// With the mouse from the first picture into the driver's seat, through the office and out again; then a second company, of which the
/// first has left nothing behind, and the first one once more. At last it is deleted.
/// </summary>
public sealed class StartsACompany : Journey
{
    /// <summary>Pages of the settings. The start menu has fewer of them.</summary>
    private const int GameRules = 5, General = 6, GeneralAtStart = 4;

    private static KrMachineManager Fleet => KrMachineManager.Instance;

    /// <summary>
    /// Counted anew at each reading, and for the company that is running at that moment. The same
    /// expression therefore speaks of the first company before Leave and of the second after Found.
    /// </summary>
    private static int Machines => Fleet.AllMachineData.Count(machine => machine.IsOwnedByPlayer);

    /// <summary>The track is so small that the first step discovers all of it, and that is rewarded.</summary>
    private static int Earned =>
        KrProfileManager.ActiveProfile.Data.CurrentSheet.GetTransactions(TransactionCategory.OneTimeRevenue).Sum(row => row.Value);

    protected override (int Width, int Height)? OtherSize => (1920, 1080);

    protected override void Play()
    {
        AwaitCompanies();
        // Pictures are numbered in the order of the journey, so a step that moves needs its names
        // changed too.
        See("01-companies");
        SpeakGerman();
        Found(1, "Amara", withPictures: true);
        Check(KrProfileManager.ActiveProfile.character == KrProfile.CharacterIcon.Character02, "the chosen character runs the company");
        OpenAMachinesMenu();
        SellATrailer();
        LookAtSettings();
        SpeakGermanAtWork();
        Leave();
        See("15-one-company");

        Found(2, "Jonas", withPictures: false);
        // Rewards are taken off before the comparison: with 300 earned the money would be 50,300,
        // and 50,300 - 300 gives the 50,000 of a new company. The machine count must be the full
        // default fleet, although the first company has sold one.
        Check(Machines == Fleet.defaultMachineData.Length && KrProfileManager.ActiveProfile.PlayerMoney - Earned == 50_000,
            "the second company has all that a new one has");
        // A towable machine has no place for a driver, so the first machine of a new company must
        // not be one.
        Check(!Fleet.GetMachineData(KrMachineManager.CurrentMachineID).IsTowable, "its driver sits in a machine");
        // Found ends in the seat. Escape opens the office, from where Leave can go on.
        Tap(KeyCode.Escape);
        Leave();
        ReturnToTheFirst();
        Tap(KeyCode.Escape);
        Leave();
        DeleteTheFirst();
    }

    private void ReturnToTheFirst()
    {
        ClickOn("Slot 1");
        Arrive(StartProfileDetails);
        See("16-details");
        ClickOn("startScreen_continue");
        AwaitSeat();
        KrProfile profile = KrProfileManager.ActiveProfile;
        Check(profile.profileName == "Amara" && profile.character == KrProfile.CharacterIcon.Character02, "Amara runs the company again");
        // One less than the default fleet, because SellATrailer sold one machine before the
        // company was left. A sale that was not saved would show up here as the full number.
        Check(Machines == Fleet.defaultMachineData.Length - 1 && profile.PlayerMoney > 50_000, "it stands as she left it");
    }

    /// <summary>The settings at the start menu, in another language and back.</summary>
    private void SpeakGerman()
    {
        ClickOn("x50_Icons_Settings");
        Arrive(ProfileSettings);
        See("02-settings");
        ChooseLanguage("de");
        See("03-german");
        // The way back is taken once with the button and once, further down, with Escape; both
        // must lead to the list of companies.
        ClickOn("UILegend_Back");
        Arrive(StartProfileSelection);
        See("04-companies-german");
        ClickOn("x50_Icons_Settings");
        Arrive(ProfileSettings);
        ChooseLanguage("en");
        Tap(KeyCode.Escape);
        Arrive(StartProfileSelection);
    }

    /// <summary>
    /// Looked up again at each use, in whichever menu is active. A screen with tabs must be open,
    /// or there is nothing to choose from.
    /// </summary>
    private static Tabs SettingsTabs => KrUIManager.ActiveMenu!.CurrentScreen!.Object.GetInChildren<Tabs>()!;

    private void ChooseLanguage(string code, int page = GeneralAtStart)
    {
        SettingsTabs.Choose(page);
        Pass(0.4f);
        // The language first in the list is reached with Decrease, a later one with Increase. If
        // "en" were at 0 and "de" at 1, German would take Increase and English Decrease. Only one
        // click is made, so the two must be neighbours; the check below fails if the click ends
        // elsewhere.
        ClickOn(KrTextManager.availableLanguages.FindIndex(l => l.Name == code) > 0 ? "Increase" : "Decrease");
        Pass(0.2f);
        Check(KrTextManager.currentLanguage!.Name == code, $"the language is {code}");
    }

    /// <summary>
    /// Starts at the list of companies and ends in the driver's seat. Pictures are left out for the
    /// second company, which passes through the same pages.
    /// </summary>
    private void Found(int slot, string name, bool withPictures)
    {
        ClickOn($"Slot {slot}");
        Arrive(StartProfileCreation);
        ClickOn("Character 2");
        Pass(0.2f);
        if (withPictures) See("05-character");
        ClickOn("Continue");
        Pass(0.4f);
        // Two characters that a name may not hold are typed after it. The check at the end
        // compares with the bare name: "Amara#;" has to become "Amara".
        Type(name + "#;");
        Pass(0.2f);
        if (withPictures) See("06-names");
        ClickOn("Continue");
        Pass(0.4f);
        if (withPictures) See("07-options");
        ClickOn("Continue");
        Pass(0.4f);
        if (withPictures) See("08-ready");
        // Taken before the click, so the time printed below covers the loading screen and all the
        // waiting up to the seat.
        double start = Clock.RealNow;
        ClickOn("startScreen_buttonStart");
        // Waiting for the loading screen first proves that the click was taken, and gives the
        // picture something to show.
        Until(() => KrUILoadingScreenController.Instance.CurrentState == KrUILoadingScreenController.ScreenState.Active,
            "the loading screen is shown");
        if (withPictures) See("09-loading");
        AwaitSeat();
        Console.WriteLine($"in the seat after {Clock.RealNow - start:0.0} s");
        Check(KrProfileManager.ActiveProfile.profileName == name, $"{name} runs the company");
    }

    /// <summary>A long press on a machine opens its menu; sliding onto a part of the ring and letting go chooses it.</summary>
    private void OpenAMachinesMenu()
    {
        Pass(0.5f);
        KrMachine other = Fleet.GetMachine(KrMachine.MachineID.DROVIK_VX_Tractor)!;
        // The point lies 2.2 above the machine's position, to meet its body and not the ground at
        // its foot.
        PointAtPlace(other.GetPosition() + new Vector3(0, 2.2f, 0));
        // The button stays down until Release below. Letting go earlier would end the long press,
        // and the menu would have nothing to choose.
        Press(KeyCode.MouseLeft);
        Until(KrUIWindowController.IsContextMenuOpen, "the machine's menu is open", 4);
        PointAt(Mouse.Position + new Vector2(0, 100));
        Pass(0.2f);
        See("10-machine-menu");
        Release(KeyCode.MouseLeft);
        Until(() => KrMachineManager.CurrentMachine == other, "the player sits in the other machine", 3);
        Pass(0.5f);
        Check(!KrAdministration.GamePaused, "the game goes on");
    }

    private void SellATrailer()
    {
        Tap(KeyCode.Escape);
        Arrive(CompanySelection);
        See("11-company");
        ClickOn("Motorpool");
        Arrive(Motorpool);
        See("12-motor-pool");
        // Read before the sale, since the check below is about the difference: one machine less
        // than there was.
        int before = Machines;
        ClickOn("Sell");
        Pass(0.6f);
        See("13-sell");
        ClickAccept();
        Pass(0.8f);
        // Windows that the sale brings up would otherwise take the Escape that is meant for the
        // motor pool.
        DismissWindows();
        Check(Machines == before - 1 && KrProfileManager.ActiveProfile.PlayerMoney > 50_000, "a machine has become money");
        Tap(KeyCode.Escape);
        Arrive(CompanySelection);
    }

    /// <summary>
    /// Begins at the office's first page and ends in the settings with English chosen again.
    /// SpeakGermanAtWork relies on both, as it leaves the settings first and gathers English words.
    /// </summary>
    private void LookAtSettings()
    {
        ClickOn("ProfileSettings");
        Arrive(ProfileSettings);
        ChangeTheQuality();
        SettingsTabs.Choose(GameRules);
        Pass(0.4f);
        See("14-game-settings");
        ChooseLanguage("de", page: General);
        // The language is on another page, so the rules have to be opened again before their
        // values can be read in German.
        SettingsTabs.Choose(GameRules);
        Pass(0.4f);
        Check(KrUIManager.ActiveMenu!.Object.GetAllInChildren<KrUIText>().Any(text => text.Content == "60 Minuten"),
            "the values speak German too");
        ChooseLanguage("en", page: General);
    }

    /// <summary>Whoever changes the language in the middle of the work finds all of the screen in the new one.</summary>
    private void SpeakGermanAtWork()
    {
        // Words that are written alike in both languages. Without them the comparison below would
        // take them for untranslated ones.
        string[] sameInBoth = ["Bank", "km/h", "Normal"];
        GoBackToWork();
        // The HUD and the office are read in English first and in German later; the two sets are
        // compared only when both are complete.
        HashSet<string> english = Words(KrUIHUDController.Instance!.Object);
        Tap(KeyCode.Escape);
        Arrive(CompanySelection);
        english.UnionWith(Words(KrUIManager.ActiveMenu!.Object));
        ClickOn("ProfileSettings");
        Arrive(ProfileSettings);
        ChooseLanguage("de", page: General);
        HashSet<string> german = Words(KrUIManager.ActiveMenu!.Object);
        GoBackToWork();
        See("14-work-in-german");
        german.UnionWith(Words(KrUIHUDController.Instance.Object));
        // What is in both sets has not changed with the language. If "Bank" and "Sell" were in
        // both, "Bank" would be excused and "Sell" would remain and fail the check. Words takes
        // only texts with a small Latin letter, so bare numbers never get here.
        string left = string.Join(", ", german.Intersect(english).Except(sameInBoth));
        Check(left.Length == 0, $"nothing stays English: {left}");
        Tap(KeyCode.Escape);
        Arrive(CompanySelection);
        ClickOn("ProfileSettings");
        Arrive(ProfileSettings);
        // English comes back before the journey goes on. The screen is still that of the settings,
        // which Leave takes into account.
        ChooseLanguage("en", page: General);
    }

    /// <summary>Leaves the settings and then the office.</summary>
    private void GoBackToWork()
    {
        Tap(KeyCode.Escape);
        Tap(KeyCode.Escape);
        Until(static () => KrAdministration.GameRunning, "the player is back at work", 3);
        Pass(0.6f);
    }

    /// <summary>What is written there, but for the names of machines, which begin with their maker's in bold.</summary>
    private static HashSet<string> Words(SceneObject page) =>
    [
        .. from text in page.GetAllInChildren<Text>()
        where text.Content.Any(char.IsAsciiLetterLower) && !text.Content.StartsWith("<b>", StringComparison.Ordinal)
        select text.Content,
    ];

    private void ChangeTheQuality()
    {
        SettingsTabs.Choose(0);
        Pass(0.4f);
        KrQualitySettings.KrGraphicSettings quality = KrQualitySettings.CurrentSettings;
        int shadows = PictureSettings.ShadowSize;
        ClickOn("Increase");
        Pass(0.4f);
        // Better settings have the smaller value, hence the "less than", while the shadows must
        // grow. Looking at both shows that the choice has reached the picture and not just the
        // setting.
        Check(KrQualitySettings.CurrentSettings < quality && PictureSettings.ShadowSize > shadows, "the picture is a better one");
        See("14-picture-settings");
        ClickOn("Decrease");
        Pass(0.4f);
        Check(KrQualitySettings.CurrentSettings == quality, "the picture is the old one");
    }

    private void Leave()
    {
        // Callers come from the settings or from the office's first page. The click is needed only
        // in the first case.
        if (OpenScreen != CompanySelection) ClickOn("CompanySelection");
        Arrive(CompanySelection);
        ClickOn("company_leaveShort");
        Pass(0.6f);
        ClickAccept();
        // The game has to be over before the list is awaited, so that the next step does not act
        // on a company that is still closing.
        Until(() => !KrAdministration.GameStarted, "the game is left", 5);
        AwaitCompanies();
    }

    private void DeleteTheFirst()
    {
        ClickOn("Slot 1");
        Arrive(StartProfileDetails);
        ClickOn("startScreen_editProfileTitle");
        Arrive(StartProfileEditDelete);
        See("17-edit");
        ClickOn("delete");
        Pass(0.6f);
        See("18-delete");
        ClickAccept();
        Arrive(StartProfileSelection);
        See("19-deleted");
        // A slot counts as empty when its profile is a new one. The second slot is checked as
        // well, to show that deleting touched one company and not its neighbour.
        Check(KrProfileManager.GetProfile(KrProfileSlot.Slot01).newProfile && !KrProfileManager.GetProfile(KrProfileSlot.Slot02).newProfile,
            "only the first company is gone");
    }
}
