using Kr.MachineSystem;
using static Kr.Events.KrUIEventArgs;
using static Kr.UI.KrUIScreen;

namespace Kr.UI;

/// <summary>What the traders offer.</summary>
public partial class KrUILocationMenu : KrUIMenu
{
    private static readonly (KrLocationType Trader, ScreenType Screen, KrUIEventType Opened, KrUIEventType Closed)[] traders =
    [
        (KrLocationType.VehicleTrader, ScreenType.VehicleTrader, KrUIEventType.VehicleDealer_Open, KrUIEventType.VehicleDealer_Close),
        (KrLocationType.BuildingMerchant, ScreenType.BuildingMerchant, KrUIEventType.BuildingMerchant_Open,
            KrUIEventType.BuildingMerchant_Close),
        (KrLocationType.SteelFactory, ScreenType.SteelFactory, KrUIEventType.SteelFactory_Open, KrUIEventType.SteelFactory_Close),
    ];

    private WorldBackdrop background = null!;

    /// <summary>The location whose menu is open.</summary>
    public KrLocation? currentLocation { get; private set; }

    /// <summary>
    /// Opens the same shop again, at the machine that the player looks at now, and leads on to where he came from. Null while no shop is
    /// open.
    /// </summary>
    public Action? WayHere
    {
        get
        {
            if (currentLocation is not { } trader || !IsOpen) return null;
            var dealer = (KrUILocationScreenVehicleTrader)GetScreen(ScreenType.VehicleTrader);
            KrMachine.MachineData? machine = dealer.OnStage;
            return WayThrough(() =>
            {
                dealer.Wanted = machine;
                OpenLocationMenu(trader);
            });
        }
    }

    public static KrUILocationMenu Create()
    {
        KrUILocationMenu menu = NewCanvas("Trader", KrUILayer.Menu).Add<KrUILocationMenu>();
        menu.background = WorldBackdrop.Create(menu.Object);
        MenuScreenAttribute.AddScreens(menu);
        PageFrame.BuildSharedHead(menu);
        return menu;
    }

    public override void InitMenu() { }

    /// <summary>A location that sells nothing has no menu.</summary>
    public void OpenLocationMenu(KrLocation location)
    {
        int index = Array.FindIndex(traders, trader => trader.Trader == location.type);
        if (index < 0) return;
        currentLocation = location;
        background.Take();
        OpenMenu(MenuParams.Everything, traders[index].Screen);
        KrEvents.UIEvent.Fire(this, new(traders[index].Opened));
    }

    public override void CloseMenu(bool enableHUD)
    {
        if (!IsOpen) return;
        base.CloseMenu(enableHUD);
        int index = Array.FindIndex(traders, trader => trader.Trader == currentLocation?.type);
        currentLocation = null;
        if (index >= 0) KrEvents.UIEvent.Fire(this, new(traders[index].Closed));
    }

    /// <summary>A page that shows a hall of its own does without the picture of the world.</summary>
    public void ShowBackdrop(bool isShown) => background.Object.SetActive(isShown);

    public override void OnBackButton() => ReturnOrLeave();

    public override void OnControllerRightStick(float x, float y)
    {
        if (CurrentScreen is ITurningScreen screen) screen.Turn(x);
    }
}
