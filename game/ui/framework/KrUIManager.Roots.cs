/*
 * Builds the root elements of the interface in two passes that Init runs one frame apart.
 * CreateRoots calls each template, marks the result to outlast scene changes and stores it in a
 * field; InitRoots then initialises the controllers, the menus and the legend. Because every field
 * is filled before the first Init runs, one root can already reach another. The fields hold null
 * until CreateRoots has run, so nothing may use them earlier.
 */
namespace Kr.UI;

// Every part of the interface that has a canvas of its own is built once, from its template, and lives until the program ends.
public partial class KrUIManager
{
    public KrUIPlatformPrefab<KrUIWindowController> prefabWindowControllerWrapper = new(KrUIWindowController.Create);
    public KrUIPlatformPrefab<KrUIHUDController> prefabHudControllerWrapper = new(KrUIHUDController.Create);
    public KrUIPlatformPrefab<KrUIMapController> prefabMapControllerWrapper = new(KrUIMapController.Create);
    public KrUIPlatformPrefab<KrUIVehicleHallController> prefabVehicleHallControllerWrapper = new(KrUIVehicleHallController.Create);
    public KrUIPlatformPrefab<KrUILoadingScreenController> prefabLoadingScreenControllerWrapper = new(KrUILoadingScreenController.Create);
    public KrUIPlatformPrefab<KrUIStartMenu> prefabMenuStartWrapper = new(KrUIStartMenu.Create);
    public KrUIPlatformPrefab<KrUICompanyMenu> prefabMenuCompanyWrapper = new(KrUICompanyMenu.Create);
    public KrUIPlatformPrefab<KrUILocationMenu> prefabMenuLocationWrapper = new(KrUILocationMenu.Create);
    public KrUIPlatformPrefab<KrUILegend> legendPrefab = new(KrUILegend.Create);

    public KrUIWindowController windowController = null!;
    public KrUIHUDController hudController = null!;
    public KrUIMapController mapController = null!;
    public KrUIVehicleHallController vehicleHallController = null!;
    public KrUILoadingScreenController loadingScreenController = null!;
    public KrUIStartMenu menuStart = null!;
    public KrUILocationMenu menuLocation = null!;

    private KrUICompanyMenu menuCompany = null!;
    /// <summary>
    /// Nullable because LegendPanel answers null while there is no manager or no living legend;
    /// InitRoots relies on CreateRoots having set it.
    /// </summary>
    private KrUILegend? legendInstance;

    public static KrUICompanyMenu CompanyMenu => Instance.menuCompany;

    /// <summary>What the gamepad's buttons do now.</summary>
    [AliveOrNull] public static KrUILegend? LegendPanel => Instance ? Instance.legendInstance.OrNull() : null;

    public static KrUIConstructionSightObjectLabel? ConstructionSightLabel { get; private set; }

    private KrUIWorldIndicator worldIndicator = null!;

    private void CreateRoots()
    {
        windowController = Create(prefabWindowControllerWrapper);
        hudController = Create(prefabHudControllerWrapper);
        mapController = Create(prefabMapControllerWrapper);
        vehicleHallController = Create(prefabVehicleHallControllerWrapper);
        loadingScreenController = Create(prefabLoadingScreenControllerWrapper);
        menuStart = Create(prefabMenuStartWrapper);
        menuCompany = Create(prefabMenuCompanyWrapper);
        menuLocation = Create(prefabMenuLocationWrapper);
        legendInstance = Create(legendPrefab);
        ConstructionSightLabel = Create(new KrUIPlatformPrefab<KrUIConstructionSightObjectLabel>(KrUIConstructionSightObjectLabel.Create));
        // Does not pass through the generic Create, so neither the scene flag nor the canvas is
        // set here.
        worldIndicator = KrUIWorldIndicator.Create();
        // Needs the object of windowController, which therefore has to be created first.
        KrUIHighlightHelper.Create(windowController.Object);
        if (KrAdministration.DevelopmentBuild) KrConsoleDebugMenu.Create();
    }

    private T Create<T>(KrUIPlatformPrefab<T> prefab) where T : KrUIRootElement
    {
        // GetCurrentPrefab returns the factory and the second pair of parentheses runs it, so a
        // missing factory fails here.
        T root = prefab.GetCurrentPrefab()!();
        root.Object.KeepAcrossScenes = true;
        root.SetupCanvas(uiCamera);
        return root;
    }

    private void InitRoots()
    {
        foreach (KrUIRootElement root in (KrUIRootElement[])
            [windowController, hudController, mapController, loadingScreenController, vehicleHallController]) root.Init();
        foreach (KrUIMenu menu in (KrUIMenu[])[menuStart, menuCompany, menuLocation])
        {
            menu.Init();
            // Hidden only after Init has run. SetupValues opens the start menu one frame later;
            // the other two wait until something opens them.
            menu.Object.SetActive(false);
        }
        legendInstance!.Init();
        // The version label starts visible in every build, while the debug settings depend on the
        // build. CloseStartMenu may hide the label, and Stop shows it again.
        EnableDebugSettings(KrAdministration.DevelopmentBuild, enableVersionLabel: true);
        frameCounterActive = KrAdministration.DevelopmentBuild;
    }
}
