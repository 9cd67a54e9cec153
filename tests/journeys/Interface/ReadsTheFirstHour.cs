/*
 * Follows two companies and takes a numbered picture at each stop. A new company is founded and
 * plays its first mission; then the game is restarted and an older company looks at the yard, the
 * map, offers, menus and dealers, and takes two lessons. Stop numbers the pictures by the shared
 * counter stops, so the order of calls is the order of the pictures. The set hints is shared as
 * well, so a hint pictured in the mission isn't pictured again in a lesson.
 */
using Kr;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.UI;
using static Kr.MachineSystem.KrMachine.MachineID;
using static Kr.UI.KrUIScreen;

namespace Journeys;

/// <summary>
/// What a player reads in the first hour, for somebody who judges the texts of a language where they stand. Each stop is a picture,
/// out/ReadsTheFirstHour-LANGUAGE-NUMBER-STOP.png; --language=de takes them in German.
/// </summary>
public sealed class ReadsTheFirstHour : MissionJourney
{
    /// <summary>
    /// Names of two places, by which GetLocation finds them; the map's icon is matched by Merchant
    /// too.
    /// </summary>
    private const string Merchant = "BuildingMerchantEVO1", Dealer = "VehicleTraderEVO1";

    /// <summary>
    /// Pages that need no more than a visit; those with something to press have methods of their
    /// own.
    /// </summary>
    private static readonly ScreenType[] pages =
    [
        ScreenType.CompanySelection, ScreenType.BankLoanSelection, ScreenType.HomebaseExtension, ScreenType.Staff, ScreenType.Finances,
        ScreenType.ProfileAchievements, ScreenType.ProfileSkills,
    ];

    /// <summary>
    /// The texts of hints already pictured, for the whole journey.
    /// </summary>
    private readonly HashSet<string> hints = [];

    private int stops;

    public override bool IsLong => true;

    protected override void Play()
    {
        PictureSettings.Apply(QualityOr(PictureLevel.Low));
        FoundACompany();
        PlayTheFirstMission();
        // Leaves the new company without saving its profile, before the older one is set up.
        KrAdministration.Instance.InitRestartGame(saveProfile: false);
        RunAnOlderCompany();
        TakeLessons();
    }

    /// <summary>
    /// The counter goes up before it is written, with two digits: in German the first picture is
    /// de-01-start.
    /// </summary>
    private void Stop(string name) => See($"{KrTextManager.currentLanguage!.Name}-{++stops:00}-{name}");

    private void FoundACompany()
    {
        AwaitCompanies();
        Stop("start");
        ClickOn("Slot 2"); // the older company has the first
        Arrive(ScreenType.StartProfileCreation);
        ClickOn("Character 2");
        ClickOn("Continue");
        // The button has the same name on the next page, so the pause keeps the next click from
        // hitting this page again.
        Pass(0.4f);
        Type("Amara");
        ClickOn("Continue");
        Pass(0.4f);
        Stop("options");
        ClickOn("Continue");
        Pass(0.4f);
        ClickOn("startScreen_buttonStart");
        AwaitSeat();
    }

    /// <summary>
    /// The steps follow the mission's own course: a talk, digging, two talks about the hole and the
    /// truck, the change of machine, the result. A mission told in another order would leave a wait
    /// here unanswered.
    /// </summary>
    private void PlayTheFirstMission()
    {
        AwaitMission();
        ReadTalk("welcome");
        Until(static () => Task<KrConditionDigging>(), "the hole can be dug", 30);
        ReadHints("digging", 3);
        WorkUntil(static () => KrUIManager.ActiveWindow is KrUIDialogueWindow);
        ReadTalk("hole");
        ReadTalk("truck");
        ChangeTo(DROVIK_VS_D31_DumperCrane, "D31");
        WorkUntil(static () => KrUIManager.ActiveWindow is KrUIMissionEndingWindow);
        Pass(1);
        Stop("result");
        // The result takes two presses before the level's window is awaited.
        Tap(KeyCode.Return);
        Tap(KeyCode.Return);
        Until(static () => KrUIManager.ActiveWindow is KrUILevelUpWindow, "the level is celebrated", 20);
        Pass(1);
        Stop("level");
    }

    /// <summary>What the mission asks for counts as done, until something else comes.</summary>
    private void WorkUntil(Func<bool> isDone)
    {
        const float Patience = 180;
        // The deadline is set once for the whole wait, not for each task. isDone is asked before a
        // window is confirmed, so the window that the caller waits for stays open.
        for (double end = Clock.UnscaledNow + Patience; !isDone(); Pass(0.5f))
        {
            Check(Clock.UnscaledNow < end, "the mission goes on");
            // A window in front is confirmed first; tasks are skipped only in rounds without one.
            // They are copied to an array because skipping one may change the list, and groups are
            // passed over so that just their single tasks are skipped.
            if (KrUIManager.ActiveWindow) PressOkay();
            else if (Mission && Mission!.ActiveSubmission is { } part)
                foreach (KrMissionCondition task in part.ActiveConditions.ToArray())
                    if (task is not KrConditionGroup && task.State == KrMissionConditionState.Active) task.SkipCondition(null);
        }
    }

    /// <summary>Hears somebody out, and looks at all that was said at first.</summary>
    private void ReadTalk(string name)
    {
        const float Calm = 1.5f;
        Until(static () => KrUIManager.ActiveWindow is KrUIDialogueWindow, $"somebody talks: {name}", 60);
        bool isRead = false;
        // The talk is over when no window has been seen for 1.5 seconds. If one is read on at
        // second 10 and the next comes at 11, the count starts anew; if none comes, the loop ends
        // at about 11.5.
        for (double last = Clock.UnscaledNow; Clock.UnscaledNow < last + Calm; Pass(0.3f))
        {
            if (!KrUIManager.ActiveWindow) continue;
            Pass(0.6f);
            // The picture waits for the confirm button to be shown, and is taken once for a talk.
            // Later windows are just read on.
            if (!isRead && KrUIManager.ActiveWindow is KrUIDialogueWindow talk && talk.buttonConfirm.Object.ActiveSelf)
            {
                Stop(name);
                isRead = true;
            }
            ReadOn(KrUIManager.ActiveWindow);
            // Set after ReadOn, so the time that reading takes doesn't count as calm.
            last = Clock.UnscaledNow;
        }
    }

    /// <summary>Holds the keys that the hints name, until so many have come that are new to the player.</summary>
    private void ReadHints(string name, int wanted)
    {
        const float Patience = 120, Longest = 5, Moment = 0.25f, SeatTurns = 8;
        // Turns a number of new hints into a total. The mission asks for 3 and ends with 3 in the
        // set; the first lesson asks for 2 more, so its total is 5.
        wanted += hints.Count;
        for (double end = Clock.UnscaledNow + Patience; hints.Count < wanted;)
        {
            Check(Clock.UnscaledNow < end, $"{name}: there are {wanted - hints.Count} more hints");
            string words = Words;
            // An empty text is no hint, and Add gives true only for words not yet in the set, so a
            // repeated hint takes no picture and doesn't count.
            if (words.Length > 0 && hints.Add(words)) Stop(name);
            KeyCode[] keys = [.. ControlsIn(words).Select(ControlIcons.KeyFor)];
            // This key is tapped, not held, and gets 8 seconds for its effect. Other keys of the
            // same hint aren't pressed in this round.
            if (keys.Contains(KrUIHUDController.KeyState))
            {
                Tap(KrUIHUDController.KeyState);
                Pass(SeatTurns);
                continue;
            }
            foreach (KeyCode key in keys) Press(key);
            // The keys stay down until the hint changes, or for 5 seconds at most.
            for (float t = 0; t < Longest && Words == words; t += Moment) Pass(Moment);
            // Releases the same array that was pressed, not the keys of a newer hint, so that none
            // stays down.
            foreach (KeyCode key in keys) Release(key);
            Pass(Moment);
        }
    }

    // What a company reads that has done its first missions.

    private void RunAnOlderCompany()
    {
        FoundCompany(5, FirstFour);
        KrAdministration.Instance.LoadGameSceneAsync();
        AwaitSeat();
        Pass(2);
        // Places of the first stage are discovered so that the map and the visits below can use
        // them.
        foreach (KrLocation place in KrLocationManager.Instance.staticLocations.Values)
            if (place.evoStage == KrEVOStage.EVO1) place.Discover(showNotification: false);
        DismissWindows();
        LookRoundTheYard();
        LookAtTheMap();
        LookAtOffers();
        foreach (ScreenType page in pages) Visit(page, $"{page}");
        LookAtSettings();
        LookAtTheFleet();
        VisitTheDealer();
        VisitTheMerchant();
    }

    /// <summary>
    /// Opens the page by a call, not by clicks, and leaves the menu open; callers that go elsewhere
    /// close it themselves.
    /// </summary>
    private void Visit(ScreenType page, string name)
    {
        KrUIManager.OpenCompanyMenu(KrUIMenu.MenuParams.Everything, page);
        Arrive(page);
        Pass(0.6f);
        Stop(name);
    }

    private void LookRoundTheYard()
    {
        KrUIHUDController.HelpActive = true;
        Pass(5); // the notice of a new lesson goes away
        KrUIWindowController.ShowMessageWindow(KrText.hud_StopFirst);
        Pass(0.6f);
        Stop("controls");
        OpenRing(KrInputManager.KeyMachineMenu, "machine-menu");
        OpenRing(KrInputManager.KeyPlaceMenu, "place-menu");
    }

    /// <summary>
    /// Escape and the pause after it matter for the next ring: IsContextMenuOpen would otherwise
    /// still answer for this one.
    /// </summary>
    private void OpenRing(KeyCode key, string name)
    {
        Tap(key);
        Until(KrUIWindowController.IsContextMenuOpen, $"{name} is open", 4);
        Pass(0.5f);
        Stop(name);
        Tap(KeyCode.Escape);
        Pass(0.8f);
    }

    private void LookAtTheMap()
    {
        OpenMap();
        // The icon is found by its place's uid, not by its position or its translated name.
        OpenMenuOnMap(static thing => thing is KrLocation { uid: Merchant }, Merchant);
        Stop("map-place");
        Tap(KeyCode.Escape);
        CloseMap();
    }

    private void LookAtOffers()
    {
        Visit(ScreenType.MissionSelection, "offers");
        // Takes the first mission in the list, so there must be at least one.
        KrUIManager.ShowMissionDetailsScreen(KrMissionManager.Instance.missionMetaData[0]);
        Arrive(ScreenType.MissionDetails);
        Stop("offer");
        LeaveMenu();
    }

    /// <summary>Reads the question that a button asks, and says no.</summary>
    private void AskBy(string button, string name)
    {
        ClickOn(button);
        Pass(0.7f);
        Check(KrUIManager.ActiveWindow, $"{button} asks first");
        Stop(name);
        Tap(KeyCode.Escape);
        Pass(0.7f);
    }

    private void LookAtSettings()
    {
        const int Sound = 1; // two words
        KrUIManager.OpenCompanyMenu(KrUIMenu.MenuParams.Everything, ScreenType.ProfileSettings);
        Arrive(ScreenType.ProfileSettings);
        // Read after Arrive, since CurrentScreen must already be the settings page.
        Tabs tabs = KrUIManager.CompanyMenu.CurrentScreen!.Object.GetInChildren<Tabs>()!;
        // The tab shown on arrival is pictured before the first step; the loop ends when Step
        // finds no further tab.
        do
        {
            Pass(0.4f);
            if (tabs.Chosen != Sound) Stop("settings");
        }
        while (tabs.Step(1));
    }

    private void LookAtTheFleet()
    {
        Visit(ScreenType.Motorpool, "fleet");
        ClickOn("hall_title");
        Until(static () => KrAdministration.VehicleHallActive, "the garage is open", LoadingTime);
        Pass(2);
        Stop("garage");
        Tap(KeyCode.Escape);
        // Escape leads from the garage back to the fleet's page, not out of the menu, so the menu
        // is still to be left.
        Arrive(ScreenType.Motorpool);
        LeaveMenu();
    }

    private void VisitTheDealer()
    {
        KrUIManager.ShowLocationMenu(KrLocationManager.Instance.GetLocation(Dealer)!);
        Arrive(ScreenType.VehicleTrader);
        Pass(1);
        ChooseMachine(Ostrin_B43_Backhoe);
        Pass(1);
        Stop("dealer");
        // The question is answered with no, so the dealer's page stays and no machine is bought.
        AskBy("Buy", "buy");
        LeaveMenu();
    }

    private void VisitTheMerchant()
    {
        KrUIManager.ShowLocationMenu(KrLocationManager.Instance.GetLocation(Merchant)!);
        Arrive(ScreenType.BuildingMerchant);
        Pass(1);
        // The first card of cargo is selected directly, and Return then presses it. ActiveMenu is
        // relied on here because Arrive has already waited for the page.
        KrUIManager.ActiveMenu!.Object.GetInChildren<KrUICardCargo>()!.Button.Select();
        Tap(KeyCode.Return);
        Pass(0.5f);
        Stop("merchant");
        LeaveMenu();
    }

    private void TakeLessons()
    {
        TakeALesson(TREVA_W32_CompactWheelLoader, "loader");
        TakeALesson(Ostrin_T66_FlatbedTruck, "crane");
    }

    private void TakeALesson(KrMachine.MachineID machine, string name)
    {
        Check(KrMissionManager.StartTutorial(machine, null), "the lesson begins");
        AwaitMission();
        ReadTalk($"{name}-lesson");
        ReadHints($"{name}-hint", 2);
        // The lesson is broken off where it stands. The next one may begin only when no mission is
        // active and nothing is loading, hence the wait.
        Mission!.AbortMission(isReturnToHomescreen: false, null);
        Until(static () => !KrMissionManager.IsMissionActive && !KrAdministration.GameLoading, "the lesson is given up", LoadingTime);
        DismissWindows(2);
    }
}
