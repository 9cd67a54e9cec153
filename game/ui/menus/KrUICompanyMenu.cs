using Kr.Mission;

namespace Kr.UI;

/// <summary>The company's office: machines, missions, bank, settings.</summary>
public partial class KrUICompanyMenu : KrUIMenu
{
    private KrEVOStage evoStage;
    private KrMissionMetaData? missionDetails;

    public static KrUICompanyMenu Create() => NewCanvas("Company menu", KrUILayer.Menu).Add<KrUICompanyMenu>();

    public override void InitMenu() { }

    /// <summary>The part of the map whose company is shown; None for the one that the player is in.</summary>
    public void SetEvoStage(KrEVOStage stage) => evoStage = stage;

    public void SetMissionDetailsData(KrMissionMetaData metaData) => missionDetails = metaData;

    /// <summary>One page back, or out of the office.</summary>
    public override void OnBackButton()
    {
        if (!CurrentScreen || !CurrentScreen.ShowPreviousScreen()) CloseMenu(enableHUD: true);
    }
}
