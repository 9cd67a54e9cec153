/*
 * Shows two scrolling tables side by side, the company's counters on the left and each machine's
 * time and distance on the right, with two buttons below them. InitScreen divides the space, and
 * its order matters because frame.Place is cut down on the way. FillScreen decides which buttons
 * are shown and fills both tables from the active profile's statistics. Redeeming a code ends in a
 * refresh, which runs through the same path.
 */
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Persistence;
using Kr.UI;
using static Kr.UI.KrUIScreen;

[assembly: MenuScreen<KrUICompanyMenu, KrUICompanyScreenStatistics>(ScreenType.ProfileStatistics, above: ScreenType.ProfileSelection)]

namespace Kr.UI;

/// <summary>All that is counted of the company, and of each machine that it has had.</summary>
public sealed class KrUICompanyScreenStatistics : KrUIScreen
{
    private const float ValueWidth = 230;
    private const float TimeWidth = 160;
    private const float DistanceWidth = 170;

    private PageFrame frame = null!;
    private Table company = null!;
    private Table machines = null!;
    private KrUIButton leaderboard = null!;
    private KrUIButton supportCode = null!;

    public override void InitScreen()
    {
        frame = PageFrame.BesideRooms(this, KrText.statistics_title);
        Kit kit = frame.Kit;
        // Both buttons are placed from the frame's full size and so must be built before
        // frame.Place is changed below.
        leaderboard = kit.Button(
            new(frame.Place.Right - 360, frame.Place.Bottom + 8, 360, Kit.ButtonHeight), KrText.services_leaderboard, ShowLeaderboard);
        supportCode = kit.Button(
            new(frame.Place.Right - 744, frame.Place.Bottom + 8, 360, Kit.ButtonHeight), KrText.support_redeem, AskForSupportCode);
        // Fits the height to whole rows, so that no row is cut in half at the lower edge. The 24
        // stand for the inset of 12 above and below each table.
        frame.Place = PageFrame.ForWholeRows(frame.Place, Table.RowHeight, 0, Table.HeadHeight + 24 + Kit.ListMargin);
        // Half of the width without the gap of 24; the cut leaves the other half in frame.Place
        // for the machines.
        Area left = frame.Place.CutLeft((frame.Place.Width - 24) / 2, 24);
        company = kit.Card(left, "Company").Table(left.Inset(8, 12), scrolls: true, ValueWidth);
        company.SetHead("x50_Icons_Contracts");
        Area right = frame.Place;
        machines = kit.Card(right, "Machines").Table(right.Inset(8, 12), scrolls: true, TimeWidth, DistanceWidth);
        machines.SetHead("x34_Icons_Clock", "x78_Icons_Speed");
    }

    public override void FillScreen()
    {
        frame.ShowKeys();
        leaderboard.SetActive(KrGameServices.IsAvailable);
        supportCode.SetActive(KrAdministration.CanRedeemCodes);
        FillCompany();
        FillMachines();
    }

    private void FillCompany()
    {
        KrProfile.PlayerStats stats = KrProfileManager.ActiveProfile.Data.PlayerStats;
        // The screen is filled again at every refresh, and without this the rows would be there
        // twice.
        company.Clear();
        // The rows that the statistics name themselves come first, then the counters that are
        // named here.
        foreach (KrProfile.PlayerStats.StatsWrapper<string> row in stats.GetPlayerStats()) company.AddRow(row.id.Translate(), row.value);
        Add(KrText.stats_missions, stats.completedMissions);
        Add(KrText.stats_steps, stats.completedSubMissions);
        Add(KrText.stats_abortedMissions, stats.abortedMissions);
        Add(KrText.stats_digged, stats.DiggedVolumen);
        Add(KrText.stats_transported, stats.TransportedVolumen);
        Add(KrText.stats_cargo, stats.TransportedCargos);
    }

    /// <summary>
    /// N0 is the .NET format for a number with group separators and no decimals.
    /// </summary>
    private void Add(KrText name, long value) => company.AddRow(name.Translate(), Written.Number(value, "N0"));

    private void FillMachines()
    {
        KrProfile.PlayerStats stats = KrProfileManager.ActiveProfile.Data.PlayerStats;
        // A machine gets a row only if its statistics have exactly three entries: the first is
        // shown as time, the third as distance, and the second is left out. With another count, or
        // with none at all, the machine is passed over.
        machines.Clear();
        foreach (KrMachine.MachineData machine in KrMachineManager.Instance.AllMachineData)
            if (stats.GetMachineStats(machine.machineID) is [var used, _, var distance])
                machines.AddRow(KrTextManager.GetTranslation(machine.machineID), used.value, distance.value);
    }

    /// <summary>
    /// Keys begin in the company's table, so that it can be scrolled at once; no
    /// NavigationStartElement is set on this screen.
    /// </summary>
    public override void ActivateNavigation() => company.SelectFirst();

    private void AskForSupportCode() => KrUIWindowController.AskForSupportCode(
        code => KrAdministration.Instance.RefundByTan(code, () => RefreshScreen(immediate: true)));

    /// <summary>The platform shows the leaderboard; without an account it is asked for first.</summary>
    private static void ShowLeaderboard()
    {
        // An account that is signed in goes straight to the leaderboard. Otherwise the same call
        // is handed over for a successful sign-in, and a message of failure for the other case.
        if (KrGameServices.Authenticated) KrGameServices.ShowDefaultLeaderboardsUI();
        else
            KrGameServices.Authenticate(KrGameServices.ShowDefaultLeaderboardsUI,
                static () => KrUIWindowController.ShowMessageWindow(KrText.services_failed, 3));
    }
}
