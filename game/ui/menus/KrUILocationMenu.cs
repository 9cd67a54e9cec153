/*
 * Opens the trade screen that fits a location's type, and on the back button returns to the
 * previous screen or closes the menu.
 */
namespace Kr.UI;

/// <summary>What the traders offer.</summary>
public partial class KrUILocationMenu : KrUIMenu
{
    public static KrUILocationMenu Create() => NewCanvas("Trader", KrUILayer.Menu).Add<KrUILocationMenu>();

    public override void InitMenu() { }

    public void OpenLocationMenu(KrLocation location)
    {
        KrUIScreen.ScreenType screen = location.type switch
        {
            KrLocationType.BuildingMerchant => KrUIScreen.ScreenType.BuildingMerchant,
            KrLocationType.VehicleTrader => KrUIScreen.ScreenType.VehicleTrader,
            KrLocationType.SteelFactory => KrUIScreen.ScreenType.SteelFactory,
            _ => KrUIScreen.ScreenType.None,
        };
        // Other types, such as a bank, map to None, and for them the menu stays unopened.
        if (screen != KrUIScreen.ScreenType.None) OpenMenu(MenuParams.Everything, screen);
    }

    public override void OnBackButton()
    {
        // ShowPreviousScreen answers false when it has nowhere to go back to.
        if (!CurrentScreen || !CurrentScreen.ShowPreviousScreen()) CloseMenu(enableHUD: true);
    }
}
