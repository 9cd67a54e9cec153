/*
 * Builds the options page of the debug menu and ties its controls to the running game. InitScreen
 * lays the sections on one DebugSheet and stores the controls in fields, so it must run before
 * FillScreen, which reads the present state into them. Changes go the other way through callbacks,
 * which write straight to the managers and settings. ShowQuality is shared: it runs on filling and
 * again after a quality level is chosen.
 */
using Kr.VisualFx;
using Kr.Localization;
using static Kr.KrQualitySettings;

namespace Kr.UI;

/// <summary>Switches of the systems that run the game. Almost all act at once and last until the program ends.</summary>
public sealed partial class KrUIDebugScreenOptions : KrUIDebugScreen
{
    private const int UnlockedFrameRate = 300;
    private const float ExperimentalNoteSeconds = 2;

    /// <summary>Megabytes of the world that may come into the picture in one frame: more loads sooner, less runs smoother.</summary>
    private static readonly (string Name, int Megabytes)[] loadingPriorities =
        [("Low", 2), ("BelowNormal", 4), ("Normal", 8), ("High", 32)];

    public KrUIScrollRect scrollView = null!;
    public KrUIText labelName = null!;
    public Dropdown dropdownSelection = null!;
    public KrUIToggle toggleDaytime = null!, toggleVegetationPool = null!, toggleSiteNames = null!, toggleComplexLighting = null!;
    public KrUIToggle toggleDrawDistance = null!;
    public KrUIToggle toggleCruiseControl = null!, toggleFrameCounter = null!;
    public KrUIDebugMenuSlider sliderDaytime = null!, sliderFogDensity = null!, errorHandlingSlider = null!;
    public KrUIToggle togglePedestrians = null!, toggleNpcVehicles = null!, toggleStreetLamps = null!, toggleWorldParticles = null!;
    public KrUIToggle toggleFXAA = null!, toggleShadows = null!, toogleAndroidDebug = null!;
    /// <summary>
    /// Holds the buttons in the order of KrBilling.IAPPackages. AddCoinPacks appends without
    /// clearing, so building the page twice would keep the earlier buttons in the list.
    /// </summary>
    public readonly List<KrUIButton> buttonsIAP = [];

    /// <summary>
    /// Native names in the order of availableLanguages, so that a position in the dropdown is also
    /// the position of its language.
    /// </summary>
    private List<string> dropdownOptions = [];

    protected override KrUIScrollRect? ScrolledList => scrollView;

    /// <summary>
    /// The fields stay null until the matching Add method has run. The start element is therefore
    /// set last, when AddLanguage has made the dropdown.
    /// </summary>
    public override void InitScreen()
    {
        var sheet = new DebugSheet(Kit.On(Object), PagePlace);
        scrollView = sheet.View;
        AddLanguage(sheet);
        AddWorld(sheet);
        AddPools(sheet);
        AddQuality(sheet);
        AddProgram(sheet);
        AddTools(sheet);
        AddCoinPacks(sheet);
        NavigationStartElement = dropdownSelection;
    }

    private void AddLanguage(DebugSheet sheet)
    {
        sheet.Section("Language");
        dropdownSelection = sheet.Choice(i =>
        {
            // The index counts in availableLanguages, the list FillScreen made the options from;
            // both must keep the same order. The page is refreshed afterwards because labelName
            // shows a translated text.
            KrTextManager.ChangeLanguage(KrTextManager.availableLanguages[i]);
            RefreshScreen(immediate: true);
        });
        labelName = sheet.Label();
    }

    private void AddWorld(DebugSheet sheet)
    {
        sheet.Section("World");
        sliderDaytime = sheet.Slider("Time of day", 0, 1, static time => KrVisualFxSystem.Instance.CurrentDaytime = time);
        toggleDaytime = sheet.Toggle("Time goes on", static on => KrVisualFxSystem.Instance.animateDayTime = on);
        toggleComplexLighting = sheet.Toggle("Complex lighting", static on => KrVisualFxSystem.Instance.useComplexLighting = on);
        // The callback drops the switch's own value and flips the state instead. Switch and state
        // agree only if they start out equal, so FillScreen sets the switch from ShowSiteNames.
        toggleSiteNames = sheet.Toggle("Names of sites", static _ => Mission.KrConstructionSiteManager.ToggleSiteNames());
        AddWeather(sheet);
        AddTraffic(sheet);
    }

    /// <summary>The switches of cars and people.</summary>
    partial void AddTraffic(DebugSheet sheet);

    /// <summary>
    /// The callbacks look up KrPoolManager.Instance when pressed, not when the page is built. The
    /// page can thus be built before the pool manager exists, but a press on one of these buttons
    /// needs it.
    /// </summary>
    private void AddPools(DebugSheet sheet)
    {
        sheet.Section("What is shown of the world");
        sheet.Button("Boxes on", static () => KrPoolManager.Instance.SetActiveColliderPool(value: true, clear: false));
        sheet.Button("Boxes off", static () => KrPoolManager.Instance.SetActiveColliderPool(value: false, clear: true));
        sheet.Button("Near things on", static () => KrPoolManager.Instance.SetActiveStaticRangePool(true));
        sheet.Button("Near things off", static () => KrPoolManager.Instance.SetActiveStaticRangePool(false));
        sheet.Button("Parked cars on", static () => KrPoolManager.Instance.SetActiveStaticCarPool(true));
        sheet.Button("Parked cars off", static () => KrPoolManager.Instance.SetActiveStaticCarPool(false));
        toggleVegetationPool = sheet.Toggle("Plants", static on =>
        {
            // Without a vegetation pool the switch changes nothing.
            if (KrPoolManager.Instance.VegetationPool is { } plants) plants.IsActive = on;
        });
        toggleDrawDistance = sheet.Toggle("Distance apart", static on =>
        {
            // The component may be absent. It is read once into a local, so the object tested is
            // also the one switched.
            KrDrawDistance? distance = KrVisualFxSystem.Instance.drawDistance;
            if (distance) distance.Enabled = on;
        });
    }

    /// <summary>
    /// Bare names such as ViewDistance, FXAA and FogMultiplier are settings of KrQualitySettings,
    /// brought in by the static using. An assignment to one of them in a callback therefore changes
    /// the game's settings and not a field of this page.
    /// </summary>
    private void AddQuality(DebugSheet sheet)
    {
        sheet.Section("Picture");
        // C# gives each pass of a foreach its own variable, so the button keeps the level it was
        // made for.
        foreach (KrGraphicSettings level in Enum.GetValues<KrGraphicSettings>())
            sheet.Button($"Quality {level}", () =>
            {
                ChangeQuality(level);
                // Reads the settings back once the level is applied, so the switches and the fog
                // slider show what it left behind. Those controls are made further down, but the
                // callback runs only on a press, when they exist.
                ShowQuality();
            });
        foreach (KrResolutionSettings level in Enum.GetValues<KrResolutionSettings>())
            sheet.Button($"Resolution {level}", () => ScreenResolution = level);
        sheet.Button("Resolution -", static () => KrCameraManager.Instance.cameraResolution.Decrease());
        sheet.Button("Resolution +", static () => KrCameraManager.Instance.cameraResolution.Increase());
        AddLevels(sheet, "View distance", static level => ViewDistance = level);
        AddLevels(sheet, "Far plane", static level => FarClipPlane = level);
        AddLevels(sheet, "Light maps", static level => KrQualitySettings.LightMaps = level);
        sheet.Button("Textures high", static () => TextureSize = KrGraphicSettings.High);
        sheet.Button("Textures low", static () => TextureSize = KrGraphicSettings.Low);
        togglePedestrians = sheet.Toggle("People", static on => NpcPedestrians = on);
        toggleNpcVehicles = sheet.Toggle("Cars", static on => NpcVehicles = on);
        toggleStreetLamps = sheet.Toggle("Street lamps", static on => StreetLamps = on);
        toggleWorldParticles = sheet.Toggle("Leaves and insects", static on => WorldParticles = on);
        sliderFogDensity = sheet.Slider("Fog", 1, 3, static thickness => FogMultiplier = thickness);
        toggleFXAA = sheet.Toggle("Smooth edges", static on => FXAA = on);
        toggleShadows = sheet.Toggle("Shadows", static on => KrQualitySettings.Shadow = on);
    }

    /// <summary>
    /// Makes one button for each value of KrGraphicSettings and hands its number to the callback,
    /// since the settings served here are written as an int. A value added to the enum gets its
    /// button without a change here.
    /// </summary>
    private static void AddLevels(DebugSheet sheet, string name, Action<int> choose)
    {
        foreach (KrGraphicSettings level in Enum.GetValues<KrGraphicSettings>())
            sheet.Button($"{name} {level}", () => choose((int)level));
    }

    private void AddProgram(DebugSheet sheet)
    {
        sheet.Section("Program");
        toggleCruiseControl = sheet.Toggle("Cruise control", static on =>
        {
            KrGameSettings.CruiseControl = on;
            // The note appears on switching on only; switching off is silent.
            if (on) KrUIWindowController.ShowMessageWindow("Experimental only!", ExperimentalNoteSeconds);
        });
        // The flag and the label's object are switched together. FillScreen reads the flag alone,
        // so changing one without the other would make the switch disagree with what is on the
        // screen.
        toggleFrameCounter = sheet.Toggle("Frame rate", static on =>
        {
            KrUIManager.Instance.frameCounterActive = on;
            KrUIManager.Instance.windowController.labelFPS.Object.SetActive(on);
        });
        // Both settings are needed: while frames wait for the display, a higher target rate would
        // not be reached.
        sheet.Button("Unlock frame rate", static () =>
        {
            Display.FrameRate = UnlockedFrameRate;
            Display.IsSynchronised = false;
        });
        foreach ((string name, int megabytes) in loadingPriorities)
            sheet.Button($"Loading {name}", () =>
            {
                // The shift by 20 turns megabytes into bytes: 4 << 20 is 4,194,304.
                PictureSettings.UploadBudget = megabytes << 20;
                Log.Info($"Loading Priority: {name}");
            });
        toogleAndroidDebug = sheet.Toggle("Log calls to the phone", static on => NativeBridge.LogsCalls = on);
        sheet.Button("Update live values", static () => KrEvents.LiveValuesChanged.Fire(null, new()));
        // A slider used as a switch: 0 is off and anything above it, even 0.01, is on. It is built
        // without a callback, so the handler is added to the inner slider on the next line.
        errorHandlingSlider = sheet.Slider("Errors open log", 0, 1);
        errorHandlingSlider.slider.Changed.Add(static value => KrAdministration.PauseOnException = value > 0);
    }

    private void AddCoinPacks(DebugSheet sheet)
    {
        sheet.Section("Coin packs");
        foreach (InAppPurchasePackage pack in KrBilling.IAPPackages)
        {
            string price = pack.Product.LocalizedPrice;
            // An empty price leaves the title alone, without empty brackets. A pack titled Small
            // with the price 4.99 reads "Small (4.99)".
            buttonsIAP.Add(sheet.Button(price.Length > 0 ? $"{pack.Product.Title} ({price})" : pack.Product.Title));
        }
    }

    /// <summary>
    /// Reads the live state into the controls. Where IsOn or Value is assigned, the control's
    /// callback would at most write the same value back. The switch for site names is different, as
    /// its callback flips the state whatever the value, so it has to be set quietly.
    /// </summary>
    public override void FillScreen()
    {
        labelName.Content = KrText.mission.Translate();
        dropdownOptions = [.. KrTextManager.availableLanguages.Select(static language => language.NativeName)];
        // The options go in before the selection, because the index on the next line refers to
        // this new list. A current language that is not in the list gives -1.
        dropdownSelection.Options = dropdownOptions;
        dropdownSelection.SetQuietly(KrTextManager.availableLanguages.IndexOf(KrTextManager.currentLanguage!));
        KrVisualFxSystem fx = KrVisualFxSystem.Instance;
        sliderDaytime.slider.Value = fx.CurrentDaytime;
        toggleDaytime.IsOn = fx.animateDayTime;
        // Without a site manager the switch shows off.
        toggleSiteNames.SetQuietly(
            Mission.KrConstructionSiteManager.Instance && Mission.KrConstructionSiteManager.Instance.ShowSiteNames);
        toggleComplexLighting.IsOn = fx.useComplexLighting;
        FillWeather();
        FillTraffic();
        ShowQuality();
        // The pattern also fails on a null pool, so a missing pool reads as off.
        toggleVegetationPool.SetQuietly(KrPoolManager.Instance && KrPoolManager.Instance.VegetationPool is { IsActive: true });
        toggleDrawDistance.SetQuietly(fx.drawDistance && fx.drawDistance.Enabled);
        toggleShadows.IsOn = KrQualitySettings.Shadow;
        toggleFXAA.IsOn = FXAA;
        toggleCruiseControl.SetQuietly(KrGameSettings.CruiseControl);
        toggleFrameCounter.SetQuietly(KrUIManager.Instance.frameCounterActive);
        toogleAndroidDebug.SetQuietly(NativeBridge.LogsCalls);
        FillTools();
    }

    /// <summary>
    /// C# drops the calls to a partial method that has no body, so the page compiles with or
    /// without the traffic switches.
    /// </summary>
    partial void FillTraffic();

    /// <summary>
    /// Copies five settings into their controls. It is kept apart from FillScreen so that the
    /// quality buttons can update these controls without filling the whole page again.
    /// </summary>
    private void ShowQuality()
    {
        togglePedestrians.IsOn = NpcPedestrians;
        toggleNpcVehicles.IsOn = NpcVehicles;
        toggleStreetLamps.IsOn = StreetLamps;
        toggleWorldParticles.IsOn = WorldParticles;
        sliderFogDensity.slider.Value = FogMultiplier;
    }
}
