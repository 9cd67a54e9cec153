using System.Collections;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;

namespace Kr.UI;

// Opens and closes the big screens.
public partial class KrUIManager
{
    private const float StartPictureSeconds = 2;

    /// <summary>The screen that is open; None outside the menus.</summary>
    public static KrUIScreen.ScreenType OpenScreen =>
        ActiveMenu && ActiveMenu.CurrentScreen ? ActiveMenu.CurrentScreen.screenType : KrUIScreen.ScreenType.None;

    /// <summary>Once everything is ready, the game's name gives way to the profiles.</summary>
    public static void ShowProfileSelection() => Instance.StartRoutine(Instance.OpenProfileSelection());

    private IEnumerator OpenProfileSelection()
    {
        yield return Wait.RealSeconds(StartPictureSeconds);
        menuStart.ShowScreen(KrUIScreen.ScreenType.StartProfileSelection);
    }

    public static void CloseStartMenu()
    {
        KrAdministration.StartMenuActive = false;
        Instance.menuStart.CloseMenu(enableHUD: false);
        if (!KrAdministration.ClosedBeta && (!KrAdministration.DevelopmentBuild || KrAdministration.CommunityBuild))
            Instance.windowController.labelVersion.Object.SetActive(false);
    }

    public static void ShowMap(bool show, bool counterEnableHUD, bool playSound, bool fadeToBlack)
    {
        if (show) Instance.OpenMap(counterEnableHUD, playSound);
        else CloseMap(fadeToBlack, counterEnableHUD, playSound);
    }

    /// <summary>Whoever looks at the map from the office comes back there.</summary>
    public static void ShowMapOfOffice()
    {
        ShowMap(show: true, counterEnableHUD: true, playSound: true, fadeToBlack: false);
        Instance.isMapOfOffice = KrAdministration.MapActive;
    }

    /// <summary>Back to where the map was opened: the office, or the driver's seat.</summary>
    public static void LeaveMap()
    {
        bool isOffice = Instance.isMapOfOffice;
        CloseMap(fadeToBlack: !isOffice, counterEnableHUD: !isOffice, playSound: true);
        if (isOffice) ReopenOffice(KrUIScreen.ScreenType.CompanySelection);
    }

    /// <summary>Whoever looks from the map at what a location offers comes back to the map.</summary>
    public static void ShowLocationMenuOfMap(KrLocation location) => OpenFromMap(() => ShowLocationMenu(location));

    /// <summary>Puts a menu in the place of the map, which comes back when the menu is left.</summary>
    public static void OpenFromMap(Action open)
    {
        Action returning = Instance.isMapOfOffice ? ShowMapOfOffice
            : static () => ShowMap(show: true, counterEnableHUD: true, playSound: true, fadeToBlack: false);
        CloseMap(fadeToBlack: false, counterEnableHUD: false, playSound: false);
        open();
        if (ActiveMenu) ActiveMenu.LeadBackTo(returning);
    }

    private bool isMapOfOffice;

    private void OpenMap(bool counterEnableHUD, bool playSound)
    {
        if (KrAdministration.MapActive || !KrMapManager.Instance) return;
        isMapOfOffice = false;
        KrAdministration.MapActive = true;
        KrUIWindowController.CloseQuickSelection();
        windowController.messageWindow.CloseIfPast();
        windowController.accomplishmentWindow.Place();
        // It would go on to hear the gamepad, and take the camera back from the map.
        if (KrInputManager.Instance) KrInputManager.Instance.LeaveConstructionSight();
        if (counterEnableHUD) ShowHUD(false);
        KrMapManager.Instance.EnableMap(true, playSound);
        mapController.OpenMap();
    }

    /// <param name="onClosed">Called behind the black screen, once the world is there.</param>
    public static void CloseMap(bool fadeToBlack, bool counterEnableHUD, bool playSound, Action? onClosed = null)
    {
        if (!KrAdministration.MapActive) return;
        if (fadeToBlack)
            KrUILoadingScreenController.OpenLoadingScreen(CloseMapUnseen(counterEnableHUD, playSound), onClosed, null,
                waitForTileLoading: true, KrUILoadingScreenController.ScreenType.Black, instantBlack: false);
        else
        {
            KrAdministration.MapActive = false;
            if (counterEnableHUD) ShowHUD(true);
            if (KrMapManager.Instance) KrMapManager.Instance.EnableMap(false, playSound);
            Instance.mapController.CloseMap();
            Instance.windowController.messageWindow.Place();
            Instance.windowController.accomplishmentWindow.Place();
        }
    }

    private static IEnumerator CloseMapUnseen(bool counterEnableHUD, bool playSound)
    {
        CloseMap(fadeToBlack: false, counterEnableHUD, playSound);
        yield return null;
    }

    public static void OpenCompanyMenu(KrUIMenu.MenuParams menuParams, KrUIScreen.ScreenType screenType,
        KrEVOStage evoStage = KrEVOStage.None)
    {
        // Its row of keys would lie on that of the menu.
        if (KrInputManager.Instance) KrInputManager.Instance.LeaveConstructionSight();
        CompanyMenu.SetEvoStage(evoStage);
        CompanyMenu.OpenMenu(menuParams, screenType);
    }

    /// <summary>Opens what a location offers.</summary>
    public static void ShowLocationMenu(KrLocation location)
    {
        switch (location.type)
        {
            case KrLocationType.Bank: OpenCompanyMenu(KrUIMenu.MenuParams.Everything, KrUIScreen.ScreenType.BankSelection); break;
            case KrLocationType.Homebase:
                OpenCompanyMenu(KrUIMenu.MenuParams.Everything, KrUIScreen.ScreenType.CompanySelection, location.evoStage);
                break;
            case KrLocationType.GravelPlant: break;
            default: Instance.menuLocation.OpenLocationMenu(location); break;
        }
    }

    /// <summary>Leads from a page of the office to the nearest dealer that the player knows, and from there back to the page.</summary>
    /// <param name="wanted">The machine that the player wants to see there.</param>
    public static void VisitTrader(KrLocationType kind, KrMachine.MachineData? wanted = null)
    {
        if (KrLocationManager.Instance.FindKnown(kind) is not { } trader) return;
        Action returning = WayToOpenPage();
        CompanyMenu.CloseMenu(enableHUD: false);
        var shop = (KrUILocationScreenVehicleTrader)Instance.menuLocation.GetScreen(KrUIScreen.ScreenType.VehicleTrader);
        shop.Wanted = wanted;
        ShowLocationMenu(trader);
        Instance.menuLocation.LeadBackTo(returning);
    }

    /// <summary>Opens the office again at its present page, and leads on to where the player came from.</summary>
    public static Action WayToOpenPage()
    {
        KrUIScreen.ScreenType page = CompanyMenu.IsOpen ? OpenScreen : KrUIScreen.ScreenType.Motorpool;
        return CompanyMenu.WayThrough(() => ReopenOffice(page));
    }

    private static void ReopenOffice(KrUIScreen.ScreenType page)
    {
        OpenCompanyMenu(KrUIMenu.MenuParams.Everything, page);
        if (CompanyMenu.CurrentScreen is KrUICompanyScreenSelection office) office.BeginAtWayOut();
    }

    /// <summary>Opens the bank from wherever the player is, closing what is in the way. A shop waits until the player is back.</summary>
    public static void OpenBank() => LeaveFor(KrUIScreen.ScreenType.BankSelection);

    /// <summary>Leads to a skill that the player has to learn for something. A shop waits until he is back.</summary>
    public static void ShowSkill(KrText name)
    {
        if (CompanyMenu.IsOpen) CompanyMenu.CurrentScreen!.LeadTo(KrUIScreen.ScreenType.ProfileSkills);
        else LeaveFor(KrUIScreen.ScreenType.ProfileSkills);
        if (CompanyMenu.CurrentScreen is KrUICompanyScreenSkills skills) skills.Choose(name);
    }

    private static void LeaveFor(KrUIScreen.ScreenType page)
    {
        Action? returning = Instance.menuLocation.WayHere;
        if (ActiveMenu) ActiveMenu.CloseMenu(enableHUD: false);
        if (KrAdministration.VehicleHallActive) Instance.vehicleHallController.CloseVehicleHall();
        if (KrAdministration.MapActive) CloseMap(fadeToBlack: false, counterEnableHUD: false, playSound: false);
        OpenCompanyMenu(KrUIMenu.MenuParams.Everything, page);
        CompanyMenu.LeadBackTo(returning);
    }

    public static void ShowMissionDetailsScreen(KrMissionMetaData missionMetaData)
    {
        CompanyMenu.SetMissionDetailsData(missionMetaData);
        if (CompanyMenu.IsOpen) CompanyMenu.ShowScreen(KrUIScreen.ScreenType.MissionDetails);
        else OpenCompanyMenu(KrUIMenu.MenuParams.Everything, KrUIScreen.ScreenType.MissionDetails);
    }

    /// <summary>Leads the player to a point of the world.</summary>
    public static void ShowNavigationIndicator(Vector3 position) => Minimap.ActivateNavigation(position);

    /// <summary>Asked a second time for the same location, it ends the navigation.</summary>
    public static void ShowNavigationIndicator(KrLocation location, bool showMessage)
    {
        if (showMessage && Minimap.IsTargetLocationSet && Minimap.TargetLocation == location)
        {
            CloseNavigationIndicator(location, showMessage: true);
            return;
        }
        // Where a hint has led before, nothing else would tell that the player's wish counts.
        KrText answer = location.HintedAt is not null ? KrText.navigationGoesOn : KrText.startNavigationToLocation;
        Minimap.ActivateNavigation(location, isOwnWay: showMessage);
        if (!showMessage) return;
        KrUIWindowController.ShowMessageWindow(answer.Translate(KrTextManager.GetTranslation(location.type)), 3, NavigationMessageID,
            soundOnOpen: false);
    }

    public static void CloseNavigationIndicator(KrLocation location, bool showMessage)
    {
        Minimap.DeactivateNavigation(location);
        TellNavigationEnd(showMessage);
    }

    public static void CloseNavigationIndicator(bool showMessage)
    {
        Minimap.DeactivateNavigation();
        TellNavigationEnd(showMessage);
    }

    public static void CloseNavigationIndicator(Vector3 position) => Minimap.DeactivateNavigation(position);

    /// <summary>Shows the way that a hint tells of, unless the player follows one of his own.</summary>
    public static void LeadPlayer(Vector3 goal) => Minimap.LeadTo(goal);

    public static void EndLead() => Minimap.EndLead();

    private const int NavigationMessageID = 4;

    private static KrUIMinimap Minimap => Instance.hudController.minimap!;

    private static void TellNavigationEnd(bool showMessage)
    {
        if (showMessage) KrUIWindowController.ShowMessageWindow(KrText.navigationStopped, 2, NavigationMessageID);
    }
}
