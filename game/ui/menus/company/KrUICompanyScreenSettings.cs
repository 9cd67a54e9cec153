/*
 * Shows the settings as tabs, each with a page whose rows are built when it is first opened.
 * InitScreen lists the pages with their building methods; FillScreen and the tabs lead to
 * ShowPage, which builds the page if need be, hides the others and reads the values again. The
 * building methods add rows through Add, each with functions that read and store its value, so the
 * rows needn't know each other: after a change that touches several, ReadAgain refreshes the open
 * page. The index in open ties tabs, pages and refreshing together.
 */
using System.Globalization;
using Kr.Localization;
using Kr.UI;
using static Kr.KrInputManager;
using static Kr.KrKeyboardInputBehaviour;
using static Kr.KrQualitySettings;
using static Kr.PlayerSetting;
using static Kr.UI.KrUIScreen;
using Quality = Kr.KrQualitySettings;

[assembly: MenuScreen<KrUICompanyMenu, KrUICompanyScreenSettings>(ScreenType.ProfileSettings, above: ScreenType.CompanySelection)]

namespace Kr.UI;

/// <summary>All that the player can set, in several pages. At the start menu those are missing that belong to a company.</summary>
public sealed class KrUICompanyScreenSettings : KrUIScreen, IPagedScreen
{
    /// <summary>One page: its name, and a method that adds its rows when it is first seen.</summary>
    private sealed record Page(KrText Name, Action<Page> Build)
    {
        /// <summary>
        /// In the order in which they were added. The first one gets the focus and decides the
        /// legend, so a page must have at least one row.
        /// </summary>
        public readonly List<KrUISettingsEntry> Rows = [];

        /// <summary>Blocks the rows that can't be changed now.</summary>
        public Action? Hold;
        /// <summary>
        /// Null means that the page isn't built; ShowPage goes by this.
        /// </summary>
        public ScrollView? List;
        public CanvasGroup? Group;

        /// <summary>Builds the page anew when it is seen next.</summary>
        public void Forget()
        {
            // A page that was never opened has no group. The object must be destroyed before the
            // reference to it is dropped.
            if (Group) Group.Object.Destroy();
            List = null;
            Group = null;
            // Otherwise the new rows would be added behind the destroyed ones, and the first row
            // would be one of those.
            Rows.Clear();
            // Building adds to this delegate, so old calls would go on reaching for destroyed
            // rows.
            Hold = null;
        }
    }

    /// <summary>What is done, and the keys for it. Several in a row stand for the ways of one control.</summary>
    private static readonly (KrText Does, KeyCode[] Keys)[] keys =
    [
        (KrText.keys_drive, KeysOf(InputData.AXIS_THROTTLE, InputData.AXIS_STEER)),
        (KrText.keys_work, [KeyCode.Tab]),
        (KrText.keys_leftLever, KeysOf(InputData.AXIS_THUMBSTICKLEFT_VERTICAL, InputData.AXIS_THUMBSTICKLEFT_HORIZONTAL)),
        (KrText.keys_rightLever, KeysOf(InputData.AXIS_THUMBSTICKRIGHT_VERTICAL, InputData.AXIS_THUMBSTICKRIGHT_HORIZONTAL)),
        (KrText.keys_thirdLever, [KeysOf(InputData.AXIS_DPAD_VERTICAL).Positive, KeysOf(InputData.AXIS_DPAD_VERTICAL).Negative]),
        (KrText.keys_turnLoad, [KeysOf(InputData.AXIS_DPAD_HORIZONTAL).Negative, KeysOf(InputData.AXIS_DPAD_HORIZONTAL).Positive]),
        (KrText.keys_take, [InputData.SPECIAL_ACTION]),
        (KrText.keys_machineMenu, [KrInputManager.KeyMachineMenu]),
        (KrText.keys_placeMenu, [KrInputManager.KeyPlaceMenu]),
        (KrText.keys_turnView, [KeyTurnView]),
        (KrText.keys_views, [KrUIHUDController.KeyViews]),
        (KrText.keys_machines, [KrUIHUDController.KeyMachines]),
        (KrText.keys_places, [KrUIHUDController.KeyMap, KrUIHUDController.KeyPlaces]),
        (KrText.keys_mission, [KrUIHUDController.KeyMission]),
        (KrText.toggleHeadLights, [KeyCode.L]),
        (KrText.keys_company, [KeyCode.Escape]),
        (KrText.keys_controls, [KrUIHUDController.KeyHelp]),
        (KrText.keys_fullScreen, [KeyCode.F11]),
        (KrText.keys_picture, [KeyCode.F12]),
    ];

    /// <summary>The same for a gamepad, with the names of the buttons' pictures.</summary>
    private static readonly (KrText Does, string[] Buttons)[] padButtons =
    [
        (KrText.hud_PadPedals, ["trigger_right", "trigger_left"]),
        (KrText.hud_PadSteer, ["stick_left"]),
        (KrText.hud_PadForwards, ["trigger_left", "trigger_right"]),
        (KrText.hud_PadBackwards, ["bumper_left", "bumper_right"]),
        (KrText.hud_PadTip, ["bumper_right", "bumper_left"]),
        (KrText.keys_work, ["btn_X", "stick_left_up"]),
        (KrText.keys_leftLever, ["stick_left"]),
        (KrText.keys_rightLever, ["stick_right"]),
        (KrText.keys_thirdLever, ["dpad_up", "dpad_down"]),
        (KrText.keys_turnLoad, ["dpad_left", "dpad_right"]),
        (KrText.keys_take, ["btn_A"]),
        (KrText.keys_machineMenu, ["btn_X"]),
        (KrText.keys_placeMenu, ["btn_A_long"]),
        (KrText.keys_things, ["btn_Y"]),
        (KrText.hud_PadView, ["stick_right", "btn_B+stick_left"]),
        (KrText.UILegend_Zoom, ["btn_B+bumper_left", "btn_B+bumper_right"]),
        (KrText.keys_views, ["dpad_left", "btn_B+dpad_left"]),
        (KrText.keys_machines, ["dpad_down", "btn_B+dpad_down"]),
        (KrText.keys_places, ["btn_select", "dpad_up", "btn_B+dpad_up"]),
        (KrText.keys_mission, ["dpad_right", "btn_B+dpad_right"]),
        (KrText.hud_Minimap, ["btn_stick_right"]),
        (KrText.keys_company, ["btn_menu"]),
        (KrText.keys_controls, ["btn_stick_left"]),
    ];

    /// <summary>
    /// Set by InitScreen. A page's position here is also the position of its tab.
    /// </summary>
    private Page[] pages = [];
    private Kit kit;
    /// <summary>
    /// Shrinks while InitScreen cuts off head, tabs and legend; what is left is the room for the
    /// pages.
    /// </summary>
    private Area place;
    private Tabs tabs = null!;
    private Legend legend = null!;
    private int open;
    /// <summary>
    /// The language in which the pages were last filled.
    /// </summary>
    private System.Globalization.CultureInfo? language;

    private bool IsInGame => menu is KrUICompanyMenu;

    public override void InitScreen()
    {
        // At the start menu the pages for controls and for the game are missing, so the same page
        // can have another index there. Look pages up by name, not by a fixed number.
        pages = IsInGame
            ? [new(KrText.settings_picture, AddPicture), new(KrText.settings_sound, AddSound), new(KrText.settings_controls, AddControls),
                new(KrText.keys_title, AddKeys), new(KrText.settings_gamepad, AddPadButtons),
                new(KrText.settings_game, AddCompanySettings), new(KrText.settings_general, AddGeneral)]
            : [new(KrText.settings_picture, AddPicture), new(KrText.settings_sound, AddSound), new(KrText.keys_title, AddKeys),
                new(KrText.settings_gamepad, AddPadButtons), new(KrText.settings_general, AddGeneral)];
        kit = Kit.On(Object);
        place = IsInGame ? KrUICompanyMenu.PagePlace : Kit.Page;
        // Head, tabs and legend each take their strip from what the one before has left, so the
        // order of these steps decides the layout.
        kit.PageHead<KrUIText>(ref place, "").SetLocaKey(KrText.settings_title);
        tabs = kit.Tabs(place.CutTop(56, 26), 0);
        tabs.Changed.Add(ShowPage);
        Area row = place.CutBottom(52, 24);
        legend = kit.Legend(row);
        if (!IsInGame)
            kit.Button(row with { Y = row.Bottom - Kit.ButtonHeight, Width = 280, Height = Kit.ButtonHeight }, KrText.UILegend_Back,
                () => ShowPreviousScreen());
    }

    /// <summary>
    /// The general page is spared when the language changes, because the choice of language is made
    /// in one of its rows and would destroy that row while it is in use. ReadAgain renews its texts
    /// instead.
    /// </summary>
    public override void FillScreen()
    {
        // Some values are made of words.
        if (language != KrTextManager.currentLanguage)
            foreach (Page page in pages) if (page.Name != KrText.settings_general) page.Forget();
        language = KrTextManager.currentLanguage;
        tabs.SetNames([.. from page in pages select page.Name.Translate()], open);
        // May build the page, so it must come before the first row is used for the legend.
        ShowPage(open);
        ShowKeys(pages[open].Rows[0]);
    }

    /// <summary>
    /// Called for the first row when the screen is filled, and afterwards by each row that is
    /// selected. A row without a button or values has nothing to confirm, so that key is left out.
    /// </summary>
    private void ShowKeys(KrUISettingsEntry row)
    {
        (string, string) help = ("Y", KrText.UILegend_Help.Translate()), back = ("B", KrText.UILegend_Back.Translate());
        if (row.HasButton || row.HasValues) legend.Set(("A", KrText.UILegend_Confirm.Translate()), help, back);
        else legend.Set(help, back);
    }

    public override void OpenScreen()
    {
        if (menu is KrUIStartMenu start) start.HideTitle(true);
        base.OpenScreen();
    }

    /// <summary>The options of a company are kept in its saved game.</summary>
    public override void CloseScreen()
    {
        base.CloseScreen();
        if (menu is KrUIStartMenu start) start.HideTitle(false);
        // Without a started game there is no profile to save here. The request asks neither for
        // haste nor for the cloud.
        if (KrAdministration.GameStarted) KrAdministration.Instance.SaveProfile(requestCloudSync: false, immediately: false);
    }

    internal override void BeginAnew()
    {
        base.BeginAnew();
        open = 0;
    }

    /// <summary>
    /// Moves only the tabs; ShowPage is registered with them for the change.
    /// </summary>
    public bool TurnPage(int by) => tabs.Step(by);

    private void ShowPage(int index)
    {
        // Must be taken before open is overwritten. Its sign tells the direction: from page 1 to
        // page 3 it is 2, from page 1 to page 0 it is -1.
        int side = index - open;
        open = index;
        Page page = pages[index];
        if (page.List == null)
        {
            // Focus frames need the room beside the rows; below there are none that are cut in two.
            const float Gap = 10, Step = KrUISettingsEntry.Height + Gap;
            // The height is rounded down to whole rows. If rows were 50 high with a gap of 10, a
            // room of 640 would hold ten steps of 60, and the group would be 610 high with the gap
            // above the first row.
            Kit group = kit.Group(new(place.X - Gap, place.Y - Gap, place.Width + 2 * Gap, MathF.Floor(place.Height / Step) * Step + Gap),
                page.Name.ToString());
            // Must be set before Build runs, since Add puts the rows into this list.
            page.List = group.List(group.Area, Gap);
            page.Group = group.Fader;
            page.Build(page);
        }
        // Pages that weren't opened yet have no group and are passed over.
        foreach (Page built in pages)
            if (built.Group) built.Group.Object.SetActive(built == page);
        // Values may have changed while another page was open, and only the open page is refreshed
        // by ReadAgain.
        ReadAgain();
        // FillScreen shows the page that is already open; then nothing turns and the focus stays
        // where it is.
        if (side == 0) return;
        Motion.Turn(page.Group!, Math.Sign(side));
        if (EventSystem.ShowsFocus) page.Rows[0].Select();
    }

    public override void ActivateNavigation()
    {
        // An element that was active before is preferred; the first row is the start only when
        // there is none.
        if (!LastActiveNavigationElement) NavigationStartElement = pages[open].Rows[0];
        base.ActivateNavigation();
    }

    /// <summary>
    /// Makes an empty row at the end of the page and returns it, so that the caller can set it up.
    /// The page's list must exist already.
    /// </summary>
    private KrUISettingsEntry Add(Page page)
    {
        Kit row = Kit.Row(page.List!, KrUISettingsEntry.Height);
        KrUISettingsEntry entry = KrUISettingsEntry.Build(row, row.Area);
        entry.OnSelected += ShowKeys;
        page.Rows.Add(entry);
        return entry;
    }

    /// <summary>
    /// The setting gives name, info and value, but choose is passed separately, so that callers can
    /// do more than store: AddParts makes the picture the player's own first, AddCompanySettings
    /// refreshes the page afterwards.
    /// </summary>
    private KrUISettingsEntry Add(Page page, PlayerSetting setting, Action<int> choose)
    {
        // Settings measured in steps become a slider from 0 to MostSteps, all others a list of
        // their texts.
        if (setting.Words == Steps)
            return Add(page).SetupSlider(choose, () => setting.Value, 0, MostSteps, setting.Name, setting.Info, 1);
        KrUISettingsEntry row = Add(page).SetupText(choose, () => setting.Value, setting.Name, setting.Info, setting.Texts);
        // Lists of off and on keep their order, and so do the settings of a company.
        bool isBestFirst = setting is DeviceSetting && setting.Words != OffOn; // it stands on the right all the same
        return isBestFirst ? row.SwitchButtons() : row;
    }

    /// <summary>How the player drives and what happens in the game belong to the company.</summary>
    private void AddCompanySettings(Page page)
    {
        foreach (CompanySetting setting in KrGameSettings.AllSettings)
        {
            // All pages draw on the same settings, so each takes those that bear its name. Whether
            // a setting is offered is asked only now, while IsOpen is asked at each refresh.
            if (setting.Page != page.Name || !setting.IsOffered()) continue;
            KrUISettingsEntry row = Add(page, setting, value =>
            {
                setting.Choose(value);
                // One choice can open or close other settings, so the whole page is read again.
                ReadAgain();
            });
            // Each setting adds its own call, and ReadAgain runs them together. Blocking thus
            // follows the current state and not the one at building.
            page.Hold += () => (setting.IsOpen() ? (Action)row.UnBlock : row.Block)();
        }
    }

    private void AddControls(Page page)
    {
        // The switch for the gamepad isn't one of the company's settings; it is kept by the input
        // manager and added below them.
        AddCompanySettings(page);
        AddSwitch(page, WantGamepad, static () => KrInputManager.Instance.IsGamepadWanted, KrText.settings_gamepad,
            KrText.settings_gamepadInfo);
    }

    /// <summary>Whoever switches it off with itself has nothing in hand afterwards.</summary>
    private void WantGamepad(bool on)
    {
        // Switching on, or off by another device, takes effect at once. Switching off with the
        // gamepad itself asks first; after a "no" ReadAgain puts the row back to the stored value,
        // which hasn't changed.
        if (on || EventSystem.Device != UsedDevice.Gamepad) KrInputManager.Instance.IsGamepadWanted = on;
        else KrUIWindowController.ShowConfirmWindow(new KrUIConfirmWindow.KrUIConfirmWindowData(
            KrText.settings_gamepadOffHeader.Translate(), KrText.settings_gamepadOffText.Translate(), () =>
            {
                KrInputManager.Instance.IsGamepadWanted = false;
                ReadAgain();
            }, ReadAgain, KrText.yes.Translate(), KrText.no.Translate()) { useSecureConfirm = true });
    }

    /// <summary>
    /// OffOn names "off" first: index 0 stores false, index 1 true.
    /// </summary>
    private void AddSwitch(Page page, Action<bool> choose, Func<bool> isOn, KrText name, KrText info) =>
        Add(page).SetupText(index => choose(index == 1), isOn, name, info, OffOn);

    /// <summary>Rows that a change elsewhere has changed, too.</summary>
    private void ReadAgain()
    {
        // Other pages are left alone, since ShowPage reads them when they are opened.
        foreach (KrUISettingsEntry row in pages[open].Rows)
        {
            row.ReadSourceValue();
            row.Relocalize();
        }
        // Null on pages without settings of the company.
        pages[open].Hold?.Invoke();
    }

    // Picture, sound and language belong to this computer.

    private void AddPicture(Page page)
    {
        Add(page).SetupText(SetQuality, static () => (int)CurrentSettings, KrText.settings_quality, KrText.settings_presetInfo, Grades)
            .SwitchButtons();
        AddParts(page, screenResolution);
        // "Off" is an extra entry behind the resolutions. With three grades, 0 to 2 would be
        // resolutions and 3 would mean no shadows.
        Add(page).SetupText(SetShadows, static () => Quality.Shadow ? (int)ShadowResolution : FineGrades.Length, shadow.Name, shadow.Info,
            FineGradesOrOff).SwitchButtons();
        AddParts(page, msaa, fxaa, ssao, godRays, bloom, farClipPlane);
        AddAll(page, interfaceSize, safeFrame, fullScreen);
        Add(page).SetupSingleButton(ResetPicture, KrText.settings_preset, KrText.settings_resetInfo, KrText.settings_reset);
    }

    /// <summary>From the first choice on the picture is the player's own.</summary>
    private void AddParts(Page page, params ReadOnlySpan<DeviceSetting> parts)
    {
        // The function made for each row keeps its own part, as a span can't be kept beyond this
        // call.
        foreach (DeviceSetting part in parts)
            Add(page, part, value =>
            {
                MakeOwnPicture();
                part.Choose(value);
            });
    }

    private void AddAll(Page page, params ReadOnlySpan<DeviceSetting> settings)
    {
        foreach (DeviceSetting setting in settings) Add(page, setting, setting.Choose);
    }

    private void SetQuality(int level)
    {
        MakeOwnPicture();
        ChooseLevel((KrGraphicSettings)level);
        // A level sets several parts at once, and their rows stand on the same page.
        ReadAgain();
    }

    private static void SetShadows(int grade)
    {
        MakeOwnPicture();
        // Settled first, because only an index below the number of grades may be cast to a
        // resolution.
        Quality.Shadow = grade < FineGrades.Length;
        if (Quality.Shadow) ShadowResolution = (KrResolutionSettings)grade;
    }

    private void ResetPicture()
    {
        LoadDefault();
        // The defaults are loaded first, then applied, and the rows are read last, so that they
        // show the new values.
        ApplySettings();
        ReadAgain();
    }

    private void AddSound(Page page) => AddAll(page, sfxVolume, musicVolume);

    private void AddGeneral(Page page)
    {
        List<CultureInfo> languages = KrTextManager.availableLanguages;
        // Names and choices use the same list, so an index fits both. A current language that
        // isn't in it gives -1, which is raised to 0.
        Add(page).SetupText(index => SetLanguage(languages[index]), () => Math.Max(0, languages.IndexOf(KrTextManager.currentLanguage!)),
            KrText.settings_language, KrText.settings_languageInfo, [.. from language in languages select language.NativeName]);
        AddSwitch(page, static on => KrAnalytics.IsAllowed = on, static () => KrAnalytics.IsAllowed, KrText.settings_tracking,
            KrText.settings_trackingInfo);
    }

    private void SetLanguage(CultureInfo language)
    {
        KrTextManager.ChangeLanguage(language);
        // FillScreen compares the current language with the last one, so it must run after the
        // change to have the other pages built anew.
        FillScreen();
    }

    // Pages that tell which key or button does what.

    private void AddKeys(Page page)
    {
        foreach (var (does, buttons) in keys) Add(page).SetupFact(does, string.Join(" ", buttons.Select(ControlIcons.PictureOf)));
    }

    private void AddPadButtons(Page page)
    {
        Add(page).SetupSingleButton(KrUIWindowController.ShowControllerOverviewWindow, KrText.controller_title, KrText.controller_Info,
            KrText.controller_Show);
        // An entry such as "btn_B+dpad_left" goes to PictureOf as one name, while separate names
        // are joined by blanks.
        foreach (var (does, buttons) in padButtons) Add(page).SetupFact(does, string.Join(" ", buttons.Select(GamepadIcons.PictureOf)));
    }
}
