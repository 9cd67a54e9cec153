using Kr;
using Kr.Engine;
using Kr.Mission;
using Kr.UI;
using static Kr.UI.KrUIScreen;

namespace Journeys;

/// <summary>
/// Through the office with nothing but the keys: up to the tabs, on in a long text, and with Escape back to where a page was opened.
/// </summary>
public sealed class WalksByKeys : MapJourney
{
    /// <summary>Its page is longer than the screen.</summary>
    private const string Contract = "EVOI_Residential_25x25_01";

    private static SceneObject? Selected => EventSystem.Current!.Selected;

    protected override void Play()
    {
        TakeTheSeatOfAnOldCompany();
        GoUpToTheTabs();
        WatchTheTime();
        ReadOn();
        ComeBackToTheBank();
        ComeBackFromTheHall();
    }

    private void Open(ScreenType page)
    {
        KrUIManager.OpenCompanyMenu(KrUIMenu.MenuParams.Everything, page);
        Arrive(page);
    }

    private void GoUpToTheTabs()
    {
        Open(ScreenType.MissionSelection);
        for (int i = 0; i < 2; i++) Tap(KeyCode.RightArrow);
        Tap(KeyCode.UpArrow);
        See("1-tabs");
        Check(Selected && Selected.GetInParents<Tabs>() is { } tabs && tabs, "Up leads from a card to the tabs");
    }

    private void WatchTheTime()
    {
        string before = KrUIManager.CompanyMenu.labelHeaderInfo!.Content;
        Pass(2);
        Check(KrUIManager.CompanyMenu.labelHeaderInfo.Content != before, "the time until the next offers goes on");
    }

    private void ReadOn()
    {
        KrUIManager.ShowMissionDetailsScreen(KrMissionManager.GetMissionMetaData(Contract)!);
        Arrive(ScreenType.MissionDetails);
        ScrollView text = KrUIManager.CompanyMenu.CurrentScreen!.Object.GetInChildren<ScrollView>()!;
        for (int i = 0; i < 6; i++) Tap(KeyCode.PageDown);
        See("2-end");
        Check(KrUIManager.OpenScreen == ScreenType.MissionDetails && text.VerticalPosition < 0.05f, "Page Down leads to the text's end");
        for (int i = 0; i < 6; i++) Tap(KeyCode.PageUp);
        Check(KrUIManager.OpenScreen == ScreenType.MissionDetails && text.VerticalPosition > 0.95f, "Page Up leads to its beginning");
    }

    private void ComeBackToTheBank()
    {
        Open(ScreenType.BankSelection);
        Click(Middle(KrUIManager.CompanyMenu.CurrentScreen!.Object.GetAllInChildren<KrUIButton>()
            .First(static button => button.Object.Name == nameof(ScreenType.Finances))));
        Arrive(ScreenType.Finances);
        See("3-finances");
        Tap(KeyCode.Escape);
        Arrive(ScreenType.BankSelection);
    }

    private void ComeBackFromTheHall()
    {
        Open(ScreenType.CompanySelection);
        ClickOn("hall_title");
        Until(static () => KrAdministration.VehicleHallActive, "the hall is open", LoadingTime);
        Pass(1);
        See("4-hall");
        Tap(KeyCode.Escape);
        Arrive(ScreenType.CompanySelection);
    }
}
