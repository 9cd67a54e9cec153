using Kr.Localization;
using Kr.Persistence;

namespace Kr.UI;

/// <summary>The three companies that can be carried on or begun.</summary>
public sealed partial class KrUIStartScreenProfileSelection : KrUIScreen
{
    private const int Slots = 3;

    public CanvasGroup canvasGroupProfileButtons = null!;
    public KrUIButton signInButton = null!, syncButton = null!;
    public SceneObject blockerOverlay = null!;
    public KrUIAnimationControl aniControlLogo = null!, aniControlProfiles = null!;

    private readonly KrUIButton[] buttonProfiles = new KrUIButton[Slots];
    private readonly KrUIProfileSlot[] slots = new KrUIProfileSlot[Slots];
    private Legend legend = null!;
    private HudName signInName = null!;
    private bool isFirstStart = true, tellsEditing;

    private KrUIStartMenu StartMenu => (KrUIStartMenu)menu;

    public override void InitScreen()
    {
        Kit page = Kit.On(Object);
        var row = new Area(96, 372, Slots * KrUIProfileSlot.Width + (Slots - 1) * 24, KrUIProfileSlot.Height);
        Kit companies = page.Group(row, "Companies");
        canvasGroupProfileButtons = companies.Fader;
        canvasGroupProfileButtons.Interactable = false;
        Area[] places = row.Columns(Slots, 24);
        for (int i = 0; i < Slots; i++) BuildSlot(companies, places[i], i);
        KrGameServices.Initialize();
        NavigationStartElement = buttonProfiles[0];
        legend = page.Legend(new(96, 972, 1728, 52));
        BuildCorner(page);
        BuildBlocker();

        aniControlLogo = Fading.On(StartMenu.TitleGroup, normal: 0, seconds: Motion.Window);
        aniControlProfiles = Fading.On(canvasGroupProfileButtons, normal: 0, seconds: Motion.Window);
        CopyPresetProfiles();
        loginWithGameServices = KrPlayerPrefs.GetInt(KrGameServices.LOGIN_KEY) == 1;
    }

    private void BuildSlot(Kit companies, Area place, int index)
    {
        Image card = companies.Plate(place, Color.Clear, name: $"Slot {index + 1}");
        slots[index] = KrUIProfileSlot.Build(companies.In(card, place), place);
        KrUIButton button = buttonProfiles[index] = companies.Pressable<KrUIButton>(card);
        KrProfileSlot slot = (KrProfileSlot)(index + 1);
        button.onClick += () => LoadProfile(slot);
        button.onLongPress += () => OnProfileLongPress(slot);
        button.StateChanged.Add(_ => { if (IsOpen && CanEdit != tellsEditing) ShowKeys(); });
        slots[index].Init();
        slots[index].ShowSlot(true);
    }

    /// <summary>Round buttons in the upper right corner, from the edge inwards.</summary>
    private void BuildCorner(Kit page)
    {
        float x = 1784;
        Corner("x50_Icons_Power", KrText.startScreen_buttonQuit).onClick += App.Quit;
        Corner("x50_Icons_Settings", KrText.settings_title).onClick += StartMenu.ShowSettings;
        signInButton = Corner("x50_Icons_Controller", KrText.googlePlayGames);
        signInButton.onClick += Authenticate;
        syncButton = Corner("x50_Icons_SavedGames", KrText.startScreen_cloudSync);
        syncButton.onClick += Synchronise;
        signInButton.SetActive(KrGameServices.IsAvailable && !KrAdministration.IsConsole);
        if (KrAdministration.DevelopmentBuild)
            Corner("x50_Icons_Info", KrText.Information).onClick +=
                static () => KrDebugConsoleUI.ToggleDebugConsoleUI(includeStacktrace: false);

        KrUIButton Corner(string icon, KrText name)
        {
            KrUIButton button = page.RoundButton<KrUIButton>(x, 104, 40, icon);
            HudName shown = HudName.Put(button, 1, above: false, new(name));
            if (name == KrText.googlePlayGames) signInName = shown;
            x -= 96;
            return button;
        }
    }

    public override void OpenScreen()
    {
        RefreshImmediate();
        KrEvents.CloudSyncFinished += OnCloudSyncFinished;
        KrEvents.CloudSyncAllActive += OnCloudSyncAllActive;
        if (canvasGroupProfileButtons.Interactable) BeginNavigation();
        if (!KrAdministration.ClosedBeta && !KrGameServices.Authenticated && loginWithGameServices) Authenticate();
    }

    /// <summary>The chosen company stays chosen for the next screen.</summary>
    public override void CloseScreen()
    {
        KrEvents.CloudSyncFinished -= OnCloudSyncFinished;
        KrEvents.CloudSyncAllActive -= OnCloudSyncAllActive;
        DeactivateNavigation();
    }

    public override void ClearScreen()
    {
        foreach (KrUIProfileSlot slot in slots) slot.ResetSlot();
        KrProfileManager.SetActiveSlot(KrProfileSlot.Undefined);
    }

    public override void FillScreen()
    {
        for (int i = 0; i < Slots; i++)
        {
            KrProfileSlot slot = (KrProfileSlot)(i + 1);
            KrProfile profile = KrProfileManager.GetProfile(slot);
            if (profile.IsOutOfReach) slots[i].ShowOutOfReach(profile);
            else if (profile.newProfile) slots[i].ShowNewProfileOverlay(true);
            else slots[i].SetProfileData(slot, showCloud: true, showBottomBar: true);
        }
        ShowKeys();
        ShowSignIn();
        if (isFirstStart) StartAnimation();
        if (!KrProfile.autoRestoreDone) return;
        KrUIWindowController.ShowConfirmWindow(KrText.message_AutoRestoreProfileText);
        KrProfile.autoRestoreDone = false;
    }

    /// <summary>X does something else on a free place.</summary>
    private bool CanEdit
    {
        get
        {
            int chosen = Array.FindIndex(buttonProfiles, static button => button.State == SelectableState.Selected);
            return chosen >= 0 && KrProfileManager.GetProfile((KrProfileSlot)(chosen + 1)) is { newProfile: false, IsOutOfReach: false };
        }
    }

    private void ShowKeys()
    {
        tellsEditing = CanEdit;
        (string, string) select = ("A", KrText.UILegend_Confirm.Translate()), settings = ("Y", KrText.settings_title.Translate());
        if (tellsEditing) legend.Set(select, ("X", KrText.startScreen_editProfileTitle.Translate()), settings);
        else legend.Set(select, settings);
    }

    /// <summary>First the game's name, then the companies.</summary>
    private void StartAnimation()
    {
        isFirstStart = false;
        aniControlLogo.StartAnimation(KrUIAnimation.State.Highlight, ShowProfiles, instant: false);
    }

    private void ShowProfiles()
    {
        canvasGroupProfileButtons.Interactable = true;
        aniControlProfiles.StartAnimation(KrUIAnimation.State.Highlight, () => { if (IsOpen) BeginNavigation(); }, instant: false);
        if (KrFirebase.BonusCoinsEnabled && KrFirebase.BonusCoins > 0)
            KrUIWindowController.ShowConfirmWindow(KrText.pushNotificationHeader, KrText.pushNotificationBonus, null);
    }

    private void LoadProfile(KrProfileSlot slot)
    {
        if (!blockerOverlay.ActiveSelf && !OffersSetAside(slot)) OpenPlace(slot); // keys reach the places behind the blocker, too
    }

    private void OpenPlace(KrProfileSlot slot)
    {
        KrProfileManager.SetActiveSlot(slot);
        if (KrProfileManager.ActiveProfile.IsOutOfReach)
        {
            (KrText title, KrText text) = KrUIProfileSlot.WhyOutOfReach(KrProfileManager.ActiveProfile);
            KrProfileManager.SetActiveSlot(KrProfileSlot.Undefined);
            KrUIWindowController.ShowConfirmWindow(title, text, null);
            return;
        }
        menu.ShowScreen(KrProfileManager.ActiveProfile.newProfile ? ScreenType.StartProfileCreation : ScreenType.StartProfileDetails);
    }

    private void OnProfileLongPress(KrProfileSlot slot)
    {
        KrProfile profile = KrProfileManager.GetProfile(slot);
        if (profile.newProfile) AskForCode(slot);
        else if (profile.IsOutOfReach) LoadProfile(slot);
        else
        {
            KrProfileManager.SetActiveSlot(slot);
            menu.ShowScreen(ScreenType.StartProfileEditDelete);
        }
    }
}
