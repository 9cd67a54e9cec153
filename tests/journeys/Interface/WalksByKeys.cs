using Kr;
using Kr.Engine;
using Kr.Mission;
using Kr.UI;
using static Kr.UI.KrUIScreen;

namespace Journeys;

/// <summary>
/// Through the office with nothing but the keys: up to the tabs, on in a long text, never by accident into the menu beside the page, and
/// with Escape back to where a page was opened.
/// </summary>
public sealed class WalksByKeys : MapJourney
{
    /// <summary>Its page is longer than the screen.</summary>
    private const string Contract = "EVOI_Residential_25x25_01";

    private static SceneObject? Selected => EventSystem.Current!.Selected;

    protected override void Play()
    {
        TakeTheSeatOfAnOldCompany();
        FindTheNewLesson();
        GoUpToTheTabs();
        StayOnThePage();
        LearnASkill();
        AskWhatItMeans();
        WatchTheTime();
        ReadOn();
        ComeBackToTheBank();
        ComeBackFromTheHall();
        ComeAndGoByOneKey();
    }

    private void Open(ScreenType page)
    {
        KrUIManager.OpenCompanyMenu(KrUIMenu.MenuParams.Everything, page);
        Arrive(page);
    }

    /// <summary>"A new lesson is waiting: Esc" led to a page from where nothing led on to it.</summary>
    private void FindTheNewLesson()
    {
        Tap(KeyCode.Escape);
        Arrive(ScreenType.CompanySelection);
        Pass(0.5f);
        See("0-company");
        ClickOn("missions_lessons");
        Arrive(ScreenType.TutorialOverview);
        Pass(0.5f);
        See("0-lessons");
        Tap(KeyCode.Escape);
    }

    private void GoUpToTheTabs()
    {
        Open(ScreenType.MissionSelection);
        for (int i = 0; i < 2; i++) Tap(KeyCode.RightArrow);
        Tap(KeyCode.UpArrow);
        See("1-tabs");
        Check(Selected && Selected.GetInParents<Tabs>() is { } tabs, "Up leads from a card to the tabs");
    }

    /// <summary>A few presses too many up or down lead nowhere else. To the left lies the menu.</summary>
    private void StayOnThePage()
    {
        const int TooMany = 12;
        foreach (ScreenType page in (ScreenType[])
            [ScreenType.ProfileSkills, ScreenType.HomebaseExtension, ScreenType.Finances, ScreenType.Staff, ScreenType.MissionSelection])
        {
            Open(page);
            foreach (KeyCode way in (KeyCode[])[KeyCode.DownArrow, KeyCode.UpArrow])
            {
                for (int i = 0; i < TooMany; i++) Tap(way);
                Check(Selected && !IsInSideMenu(), $"{way} stays on {page}");
            }
            for (int i = 0; i < TooMany && !IsInSideMenu(); i++) Tap(KeyCode.LeftArrow);
            Check(IsInSideMenu(), $"Left leads from {page} to the menu");
        }

        static bool IsInSideMenu() => Selected!.GetInParents<SideMenu>();
    }

    /// <summary>The keys are back at the skill afterwards, from where the next one is near.</summary>
    private void LearnASkill()
    {
        Open(ScreenType.ProfileSkills);
        for (int i = 0; i < 3; i++) Tap(KeyCode.Return);
        See("1-learned");
        Check(Selected && Selected.Get<SkillNode>() is { Skill: SkillState.Learned }, "the learned skill is selected");
    }

    private void AskWhatItMeans()
    {
        Open(ScreenType.ProfileSettings);
        Tap(KeyCode.DownArrow);
        See("1-setting");
        Tap(KeyCode.F1);
        Until(static () => KrUIManager.ActiveWindow, "the setting is explained", 2);
        Pass(0.5f);
        Tap(KeyCode.Return);
        Until(static () => !KrUIManager.ActiveWindow, "the page is back", 2);
    }

    private void WatchTheTime()
    {
        Open(ScreenType.MissionSelection);
        string before = KrUIManager.CompanyMenu.labelHeaderInfo!.Content;
        Pass(2);
        Check(KrUIManager.CompanyMenu.labelHeaderInfo.Content == before, "the offers wait while they are read");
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

    /// <summary>The key that leads to a page when it is held leads back when it is pressed again, and not to the page once more.</summary>
    private void ComeAndGoByOneKey()
    {
        Tap(KeyCode.Escape);
        foreach (var (key, page) in new[] { (KeyCode.J, ScreenType.MissionSelection), (KeyCode.N, ScreenType.Motorpool) })
        {
            Hold(key, 1);
            Arrive(page);
            See($"5-{page}");
            Hold(key, 1);
            Check(!KrUIManager.ActiveMenu && KrAdministration.GameRunning, $"{key} leads back from {page}");
        }
    }
}
