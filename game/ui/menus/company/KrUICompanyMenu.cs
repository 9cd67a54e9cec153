using Kr.Mission;
using Kr.Persistence;
using static Kr.UI.KrUIScreen;

namespace Kr.UI;

/// <summary>The company's office: machines, missions, bank, settings. Its rooms stand in a rail on the left.</summary>
public partial class KrUICompanyMenu : KrUIMenu
{
    private KrEVOStage evoStage;
    private KrMissionMetaData? missionDetails;

    /// <summary>The part of the map whose company is shown; None for the one that the player is in.</summary>
    public KrEVOStage EvoStage => evoStage;

    public KrMissionMetaData? MissionDetails => missionDetails;

    public override void InitMenu() { }

    public void SetEvoStage(KrEVOStage stage) => evoStage = stage;

    public void SetMissionDetailsData(KrMissionMetaData metaData) => missionDetails = metaData;

    public override void OpenMenu(MenuParams menuParams, ScreenType screenType)
    {
        ShowHead();
        KrEvents.LanguageChanged -= OnLanguageChanged; // it may be open already
        KrEvents.LanguageChanged += OnLanguageChanged;
        background.Take();
        base.OpenMenu(menuParams, screenType);
        KrEvents.UIEvent.Fire(this, new(KrUIEventArgs.KrUIEventType.CompanyMenu_Open));
    }

    public override bool ShowScreen(ScreenType screenType)
    {
        if (!base.ShowScreen(screenType)) return false;
        ShowRoom(CurrentScreen!);
        return true;
    }

    public override void CloseMenu(bool enableHUD)
    {
        if (!IsOpen) return;
        KrEvents.LanguageChanged -= OnLanguageChanged;
        base.CloseMenu(enableHUD);
        KrEvents.UIEvent.Fire(this, new(KrUIEventArgs.KrUIEventType.CompanyMenu_Close));
    }

    /// <summary>Returns to the previous page, or closes the menu.</summary>
    public override void OnBackButton()
    {
        if (!CurrentScreen || !CurrentScreen.ShowPreviousScreen()) CloseMenu(enableHUD: true);
    }

    /// <summary>Saves the company and goes back to the start menu.</summary>
    public void LeaveGame()
    {
        CloseMenu(enableHUD: false);
        KrAdministration.Instance.InitRestartGame(saveProfile: true);
    }

    private void OnLanguageChanged(KrLanguageChangedArgs args) => ShowHead();

    private void ShowHead()
    {
        if (KrProfileManager.ActiveSlot == KrProfileSlot.Undefined) return;
        KrProfile profile = KrProfileManager.ActiveProfile;
        portrait.ShowFace(Pictures.Find(profile.GetCurrentCharacterIconResourcePath(large: false)), profile.companyColor);
        portrait.ShowLevel($"{Localization.KrText.playerLevel.Translate()} {profile.PlayerLevel}", profile.Data.GetLevelProgess());
    }
}
