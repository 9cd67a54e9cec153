using Kr.Localization;
using static Kr.UI.KrUIScreen;

namespace Kr.UI;

/// <summary>What the traders offer.</summary>
public partial class KrUILocationMenu : KrUIMenu
{
    private WorldBackdrop background = null!;

    /// <summary>The location whose menu is open.</summary>
    public KrLocation? currentLocation { get; private set; }

    public static KrUILocationMenu Create()
    {
        KrUILocationMenu menu = NewCanvas("Trader", KrUILayer.Menu).Add<KrUILocationMenu>();
        menu.background = WorldBackdrop.Create(menu.Object);
        menu.AddScreen<KrUILocationScreenVehicleTrader>(ScreenType.VehicleTrader);
        return menu;
    }

    public override void InitMenu() { }

    public void OpenLocationMenu(KrLocation location)
    {
        ScreenType screen = location.type switch
        {
            KrLocationType.BuildingMerchant => ScreenType.BuildingMerchant,
            KrLocationType.VehicleTrader => ScreenType.VehicleTrader,
            KrLocationType.SteelFactory => ScreenType.SteelFactory,
            _ => ScreenType.None,
        };
        if (screen == ScreenType.None) return;
        if (!HasScreen(screen))
        {
            KrUIWindowController.ShowMessageWindow(KrText.notAvailable, 2);
            return;
        }
        currentLocation = location;
        background.Take();
        OpenMenu(MenuParams.Everything, screen);
    }

    public override void OnBackButton()
    {
        if (!CurrentScreen || !CurrentScreen.ShowPreviousScreen()) CloseMenu(enableHUD: true);
    }
}
