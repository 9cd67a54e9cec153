using Kr;
using Kr.Engine;
using Kr.Mission;
using Kr.UI;
using ScreenType = Kr.UI.KrUIScreen.ScreenType;

namespace Game.Tests;

public sealed class NextMissionTests : UiFixture
{
    private sealed class Company : KrBehaviour;

    /// <summary>Only who looked at missions was asked. Whoever was on another page was taken away from his plans.</summary>
    [Theory]
    [InlineData(ScreenType.None, false)]
    [InlineData(ScreenType.ContactSelection, true)]
    [InlineData(ScreenType.ContactCredits, true)]
    public void Who_is_in_the_company_s_menu_is_asked_before_the_next_mission_begins(ScreenType page, bool isAsked)
    {
        KrMissionManager missions = IdleManager.Add<KrMissionManager>();
        if (page != ScreenType.None) KrUIManager.CompanyMenu.OpenMenu(KrUIMenu.MenuParams.Everything, page);
        new SceneObject("company").Add<Company>().StartRoutine(missions.StartNextMission("Next", null, null));
        Pass(5);
        Assert.Equal(page != ScreenType.None, missions.IsNextWaiting);
        KrUIManager.CompanyMenu.CloseMenu(enableHUD: true);
        Pass(4);
        Assert.False(missions.IsNextWaiting);
        Assert.Equal(isAsked, KrUIWindowController.Instance.confirmWindow.IsOpen);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void Who_had_left_it_for_later_is_asked_again(bool wasPutOff)
    {
        KrMissionManager missions = IdleManager.Add<KrMissionManager>();
        new SceneObject("company").Add<Company>().StartRoutine(missions.StartNextMission("Next", null, null, asksFirst: wasPutOff));
        Pass(4);
        Assert.Equal((false, wasPutOff), (missions.IsNextWaiting, KrUIWindowController.Instance.confirmWindow.IsOpen));
    }

    /// <summary>It began right after somebody had left a dealer, and unasked if he had only glanced at the company's menu.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void The_next_mission_waits_anew_after_each_menu(bool isCompany)
    {
        KrMissionManager missions = IdleManager.Add<KrMissionManager>();
        KrUIMenu menu = isCompany ? KrUIManager.CompanyMenu : KrUIManager.Instance.menuLocation;
        new SceneObject("company").Add<Company>().StartRoutine(missions.StartNextMission("Next", null, null));
        Pass(1);
        menu.OpenMenu(KrUIMenu.MenuParams.Everything, isCompany ? ScreenType.ContactSelection : ScreenType.VehicleFilter);
        Pass(1);
        menu.CloseMenu(enableHUD: true);
        Pass(2.5f);
        Assert.True(missions.IsNextWaiting);
        Pass(1);
        Assert.False(missions.IsNextWaiting);
        Assert.Equal(isCompany, KrUIWindowController.Instance.confirmWindow.IsOpen);
    }

    /// <summary>A report that waits for the player's free hands came only after the next mission had begun.</summary>
    [Fact]
    public void The_next_mission_waits_as_long_as_somebody_works()
    {
        KrMissionManager missions = IdleManager.Add<KrMissionManager>();
        KrInputManager.VirtualInput.SetAxis(KrInputManager.InputData.AXIS_DPAD_VERTICAL, 1);
        new SceneObject("company").Add<Company>().StartRoutine(missions.StartNextMission("Next", null, null));
        Pass(5);
        KrInputManager.VirtualInput.SetAxis(KrInputManager.InputData.AXIS_DPAD_VERTICAL, 0);
        Pass(2.5f);
        Assert.True(missions.IsNextWaiting);
        Pass(1);
        Assert.False(missions.IsNextWaiting);
    }
}
