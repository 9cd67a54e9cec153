/*
 * Runs the game once for each language folder but English and checks how its screens hold the
 * translated texts. The language is stored before the game starts; from the start menu the run
 * founds or takes a company's seat, then goes through the office pages, the windows, the notices,
 * the dashboards and at last the merchant. Each stop takes a picture through See, while covered
 * buttons and dashboard faults are searched for by HudCheck and reported through Check. The order
 * matters: the merchant is made known before the pages, and the office is closed before anything
 * is shown over the driver's view.
 */
using Kr;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.UI;
using static Kr.UI.KrUIScreen;

namespace Journeys;

/// <summary>
/// Every page, the traders, the hall, the map, each kind of window and the dashboards of all kinds of machines in another language:
/// nothing is cut off, too small to read or in the way of something else.
/// </summary>
public sealed class SpeaksAnotherLanguage : Journey
{
    private static readonly ScreenType[] pages =
    [
        ScreenType.CompanySelection, ScreenType.Motorpool, ScreenType.Warehouse, ScreenType.MissionSelection, ScreenType.MissionOverview,
        ScreenType.TutorialOverview, ScreenType.MissionProgress, ScreenType.ManagementSelection, ScreenType.Finances,
        ScreenType.HomebaseExtension, ScreenType.Staff, ScreenType.BankLoanSelection, ScreenType.ProfileSkills,
        ScreenType.ProfileSelection, ScreenType.ProfileAchievements, ScreenType.ProfileStatistics, ScreenType.ProfileSettings,
        ScreenType.ContactSelection, ScreenType.ContactSupport, ScreenType.ContactFacebook, ScreenType.BankInAppPurchase,
    ];

    /// <summary>The longest questions and answers.</summary>
    private static readonly (KrText Title, KrText Text)[] questions =
    [
        (KrText.cloud_takenHeader, KrText.cloud_takenText), (KrText.Bank_Loan_Take_Confirm_Title, KrText.Bank_Loan_Take_Confirm_Text),
        (KrText.missions_skip, KrText.missions_skipText), (KrText.trader_rentHeader, KrText.trader_rentText),
        (KrText.skipStageRequirementsHeader, KrText.skipStageRequirementsMessage),
    ];

    /// <summary>All languages that have texts, but English.</summary>
    public override IEnumerable<string> Cases =>
        new DirectoryInfo(Path.Combine(Harness.Root, "content/Texts")).GetDirectories().Select(static folder => folder.Name).Order()
            .Except(["en"]);

    /// <summary>Russian words are long and its letters wide.</summary>
    public override bool IsLong => Case != "ru";

    /// <summary>
    /// The preference is written before the base begins, so that whatever it starts can already
    /// read the chosen language. Play checks first that this has worked.
    /// </summary>
    protected override void Begin()
    {
        KrPlayerPrefs.SetString("Language", Case);
        base.Begin();
    }

    protected override void Play()
    {
        AwaitCompanies();
        // Without a current language the comparison with null is false, so the check fails with
        // its own message and no exception hides the cause.
        Check(KrTextManager.currentLanguage?.Name == Case && KrTextManager.HasLanguage(Case), "the game speaks the language");
        See("start");
        TakeTheSeat();
        TradesCargo.OpenMerchant().Discover(showNotification: false); // pages lead to a merchant that is known
        foreach (ScreenType page in pages) Visit(page);
        // The office has to make way for the HUD here, because the questions, notices and
        // dashboards that follow are looked at from the driver's seat.
        KrUIManager.CompanyMenu.CloseMenu(enableHUD: true);
        Pass(0.5f);
        Ask();
        Notify();
        LookAtDashboards();
        VisitTrader();
    }

    private void Visit(ScreenType page)
    {
        KrUIManager.OpenCompanyMenu(KrUIMenu.MenuParams.Everything, page);
        Arrive(page);
        See(page.ToString());
        // The picture is taken first, so it still shows windows that came up with the page. They
        // must be gone before the search below, which is about buttons hidden by the page itself.
        DismissWindows(calm: 0.6f);
        string[] covered = [.. HudCheck.FindCoveredButtons(KrUIManager.CompanyMenu.CurrentScreen!.Object)];
        Check(covered.Length == 0, string.Join('\n', covered));
    }

    private void Ask()
    {
        foreach (var (title, text) in questions)
        {
            // Every text is given the same three values, so a new entry in the list has to make do
            // with a machine, a sum and a number in this order. Both actions are null: dismissing
            // the window changes nothing in the company.
            KrUIWindowController.ShowConfirmWindow(title.Translate(), text.Translate("Drovik VS D31", "1.250.000 Cr", "12"),
                actionAccept: null, actionCancel: null);
            Pass(0.5f);
            See($"window {title}");
            DismissWindows(calm: 0.6f);
        }
        AskWhichStays();
    }

    /// <summary>No other question has so much to say.</summary>
    private void AskWhichStays()
    {
        string text = $"{KrText.cloud_sameText.Translate()}\n{KrText.cloud_setAside.Translate()}\n{KrText.cloud_bothInfo.Translate(3)}";
        string company = KrText.cloud_company.Translate(
            "Test driver (Drovik VS D31)", 12, "1.250.000 Cr", "30.12.2026 23:36:22", 12, "12 h 30 min");
        // Each answer becomes one choice whose label is a translated sentence around the
        // translated answer. Both choices show the same company details, so the two long blocks
        // stand in one window together with three lines of text and two more buttons.
        KrText[] answers = [KrText.cloud_stay, KrText.cloud_take];
        KrUIWindowController.ShowConfirmWindow(new KrUIConfirmWindow.KrUIConfirmWindowData(KrText.cloud_replaceHeader.Translate(), text,
            null, null, KrText.cloud_both.Translate(), KrText.cloud_later.Translate())
        {
            choices = Array.ConvertAll(answers, answer =>
                new KrUIConfirmWindow.KrUIConfirmWindowData.Choice(KrText.cloud_playedLast.Translate(answer.Translate()), company, null)),
        });
        Pass(0.5f);
        See("window which company stays");
        DismissWindows(calm: 0.6f);
    }

    private void Notify()
    {
        KrUIWindowController.ShowOverlayWindow(KrText.Hint_bite);
        KrUIWindowController.ShowMessageWindow(KrText.hud_CanCouple.Translate("KR Halfpipe", "G", KrText.attachMachine.Translate()), 1);
        Pass(0.6f);
        See("notices");
        // The overlay is closed by hand, and the pause after it keeps the notices out of the
        // dashboards' pictures.
        KrUIWindowController.CloseOverlayWindow();
        Pass(1.5f);
    }

    private void LookAtDashboards()
    {
        // Faults of all vehicles are collected and checked once at the end, so one bad dashboard
        // does not keep the others from being looked at. The message holds 20 of them at most.
        var faults = new List<string>();
        // The vehicles are copied into an array before the loop, since sitting in them changes the
        // scene that the search runs over.
        foreach (KrMachine machine in Scenes.FindAll<KrMachine>().Where(static machine => machine is KrVehicle).ToArray())
        {
            KrMachine.MachineID id = machine.data.machineID;
            SitIn(id);
            foreach (KrMachineState state in new[] { KrMachineState.Drive, KrMachineState.Function1 })
            {
                // States are bits. A machine whose available states lack the bit for Function1
                // gives 0 here and is looked at in Drive alone.
                if ((machine.availableStates & state) == 0) continue;
                machine.SetMachineState(state);
                // A few steps pass between the change of state and the search, so that the
                // dashboard can follow before it is judged.
                Steps(4);
                faults.AddRange(HudCheck.FindFaults().Select(fault => $"{id}, {state}: {fault}"));
            }
            See($"{id}");
        }
        Check(faults.Count == 0, string.Join('\n', faults.Take(20)));
    }

    private void VisitTrader()
    {
        // The merchant's own menu is opened directly, not by way of the office, and Escape leaves
        // it again.
        KrUIManager.ShowLocationMenu(TradesCargo.OpenMerchant());
        Arrive(ScreenType.BuildingMerchant);
        See("merchant");
        Tap(KeyCode.Escape);
        Pass(0.8f);
    }
}
