/*
 * Plays the interface with a gamepad and compares the pages it came to, kept in seen, with the
 * values of ScreenType. Play prepares the company, lets VisitPages walk through the company's
 * menu, then goes to the hall, to four places on the map and into a mission. The steps outside
 * VisitPages add their pages to seen themselves, after they have waited for them. The hall, Enter
 * and BeginAMission start with LeaveMenus, so they don't depend on what the step before left open.
 * The mission comes last, because nothing here leads back out of it.
 */
using Kr;
using Kr.Engine;
using Kr.Localization;
using Kr.Mission;
using Kr.UI;
using static Kr.UI.KrUIMapItemHolder;
using static Kr.UI.KrUIScreen;

namespace Journeys;

/// <summary>
/// With nothing but a gamepad, the owner of a company comes to every page that the game has: in the office, in the garage, at each
/// dealer's, and of a mission, which is begun from its icon on the map.
/// </summary>
public sealed class ReachesEveryScreen : PadMapJourney
{
    /// <summary>The shoulder turns the lists of missions, which other pages can also open one by one.</summary>
    private static readonly ScreenType[] lists =
    [
        ScreenType.MissionOverview, ScreenType.ContractOverview, ScreenType.SpecialContractOverview, ScreenType.TutorialOverview,
        ScreenType.ReplayMissionOverview,
    ];

    /// <summary>
    /// The five lists count as seen from the start, because they are turned inside MissionSelection
    /// and not awaited by Arrive; the comparison at the end doesn't ask for them.
    /// </summary>
    private readonly HashSet<ScreenType> seen = [.. lists];

    /// <summary>Pages before the game and those of developers have journeys of their own. Others need a service.</summary>
    private static bool IsElsewhere(ScreenType page) =>
        page is ScreenType.None or ScreenType.BankInAppPurchase or ScreenType.ContactFacebook or ScreenType.ContactSupport
        || $"{page}" is var name && (name.StartsWith("Start") || name.StartsWith("Debug") || name.StartsWith("Fake"));

    public override bool IsLong => true;

    protected override void Play()
    {
        TakeTheSeatOfAnOldCompany();
        Company.PlayerUnlockedEvoStageBarriers = KrEVOStage.EVO2;
        // Enter later goes to this place's icon on the map.
        KrLocationManager.Instance.GetLocation("SteelFactory")!.Discover(showNotification: false);
        HeldPad = PlugInPad();
        PressPad(Start);
        if (!KrUIManager.ActiveMenu) PressPad(Start);
        Arrive(ScreenType.CompanySelection);
        VisitPages(seen, page =>
        {
            // The third page whose help is read, VehicleTrader, is handled in Enter.
            if (page is ScreenType.Motorpool or ScreenType.MissionSelection) ReadTheHelp(page);
            if (page != ScreenType.MissionSelection) return;
            // The picture comes before the press, so its name fits as long as the page opens with
            // the first entry of lists and the shoulder turns in the same order.
            foreach (ScreenType list in lists)
            {
                See($"0 {list}");
                PressPad(RightShoulder);
                Pass(0.3f);
            }
        });
        VisitTheHall();
        Enter(KrLocationType.BuildingMerchant, ScreenType.BuildingMerchant);
        Enter(KrLocationType.SteelFactory, ScreenType.SteelFactory);
        Enter(KrLocationType.Bank, ScreenType.BankSelection);
        Enter(KrLocationType.VehicleTrader, ScreenType.VehicleTrader);
        BeginAMission();
        // A page newly added to ScreenType lands here and fails the journey until a step visits it
        // or IsElsewhere excepts it.
        ScreenType[] missed = [.. Enum.GetValues<ScreenType>().Where(page => !IsElsewhere(page) && !seen.Contains(page))];
        Check(missed.Length == 0, $"every page was seen, also {string.Join(", ", missed)}");
    }

    private void VisitTheHall()
    {
        LeaveMenus();
        PressPad(Start);
        Arrive(ScreenType.CompanySelection);
        // The message is put together after the walk, so Chosen names the place where the stick
        // ended.
        Check(WalkTo("hall_title"), $"the stick comes to the vehicle hall, not only to {Chosen}");
        PressPad(A);
        Until(static () => KrAdministration.VehicleHallActive, "the hall is open", LoadingTime);
        Pass(1);
        See("1 hall");
        // The hall is recognised by VehicleHallActive and not by Arrive, so its page is noted by
        // hand.
        seen.Add(ScreenType.VehicleHall);
        PressPad(B);
        Until(static () => !KrAdministration.VehicleHallActive, "B leads out of the hall", 5);
    }

    private void LeaveMenus()
    {
        // Each round presses B once, so a window above a menu takes at least two rounds. With
        // nothing open B isn't pressed at all. The limit of 8 ends the loop if something stays
        // open, and the wait below then reports it.
        for (int i = 0; i < 8 && (KrUIManager.ActiveMenu || KrUIManager.ActiveWindow || KrAdministration.MapActive); i++)
        {
            PressPad(B);
            Pass(0.6f);
        }
        Until(static () => KrAdministration.GameRunning, "B leads back to the machine", LoadingTime);
    }

    /// <summary>
    /// Starts from wherever the last step ended: back to the machine, onto the map, to the icon of
    /// that type, and in through its menu.
    /// </summary>
    private void Enter(KrLocationType type, ScreenType page)
    {
        LeaveMenus();
        OpenTheMap();
        ZoomOut();
        GoTo(() => IconOf(type));
        Choose(KrText.enterLocation);
        Arrive(page);
        Pass(1);
        See($"2 {page}");
        seen.Add(page);
        if (page != ScreenType.VehicleTrader) return;
        ReadTheHelp(page);
        // The filter opens from the dealer's page, so it is visited here, after the help window
        // has closed.
        PressPad(X);
        Arrive(ScreenType.VehicleFilter);
        See("3 filter");
        seen.Add(ScreenType.VehicleFilter);
    }

    /// <summary>
    /// Needs the page open with no window in front: a window already there would satisfy the first
    /// wait before Y had done anything.
    /// </summary>
    private void ReadTheHelp(ScreenType page)
    {
        PressPad(Y);
        Until(static () => KrUIManager.ActiveWindow, $"Y explains {page}", 3);
        Pass(0.5f);
        See($"help {page}");
        PressPad(B);
        Until(static () => !KrUIManager.ActiveWindow, $"B leads back to {page}", 3);
        Pass(0.5f);
    }

    private void BeginAMission()
    {
        LeaveMenus();
        OpenTheMap();
        ZoomOut();
        // Whichever site IconOf finds will do; the journey doesn't depend on a certain mission.
        GoTo(static () => IconOf(static holder => holder.itemType == MapItemType.SITE));
        Choose(KrText.missionDetails);
        Arrive(ScreenType.MissionDetails);
        Picture("4 details");
        seen.Add(ScreenType.MissionDetails);
        PressPad(A);
        Pass(0.7f);
        // The pause before this press lets the question come up, so that A answers it and doesn't
        // hit the page again.
        PressPad(A); // yes, take it
        Until(static () => KrMissionManager.IsMissionActive, "A begins the mission", LoadingTime);
        // An active mission isn't enough to go on: the game must have started and finished loading
        // before windows are dismissed and Start is pressed.
        Until(static () => KrAdministration.GameStarted && !KrAdministration.GameLoading, "the site is loaded", LoadingTime);
        DismissWindows(6); // the client's letter comes after a look at the site
        PressPad(Start);
        Arrive(ScreenType.CompanySelection);
        // The second walk is tried only if the first fails; by either entry A must lead to
        // MissionProgress.
        Check(WalkTo(nameof(ScreenType.MissionProgress)) || WalkTo(nameof(ScreenType.MissionSelection)), "the stick comes to the mission");
        PressPad(A);
        Arrive(ScreenType.MissionProgress);
        See("5 progress");
        seen.Add(ScreenType.MissionProgress);
    }

    /// <summary>
    /// Confirms with the gamepad, as the journey is to manage without keyboard and mouse.
    /// </summary>
    protected override void PressOkay() => PressPad(A);
}
