using Kr.Localization;
using Kr.Mission;
using Kr.Persistence;
using static Kr.UI.KrUIScreen;

namespace Kr.UI;

/// <summary>The company's office: machines, missions, bank, settings. Its rooms stand in a rail on the left.</summary>
public class KrUICompanyMenu : KrUIMenu
{
    private KrEVOStage evoStage;
    private KrMissionMetaData? missionDetails;

    private const float RailWidth = 396;
    private const float RoomHeight = 72;
    private const float RoomStep = 80;
    private const float FirstRoom = 188;

    /// <summary>The rooms in the rail. Screens below one of them belong to it.</summary>
    private static readonly (ScreenType Screen, string Icon, KrText Name)[] rooms =
    [
        (ScreenType.CompanySelection, "x50_Icons_Homebase", KrText.company_title),
        (ScreenType.MissionSelection, "x50_Icons_Contracts", KrText.company_missions),
        (ScreenType.Motorpool, "x50_Icons_Vehicle", KrText.company_motorPool),
        (ScreenType.Warehouse, "x50_Icons_StoreCargo", KrText.company_warehouse),
        (ScreenType.ManagementSelection, "x50_Icons_Workshop", KrText.company_management),
        (ScreenType.BankSelection, "x50_Icons_Bank", KrText.company_bank),
        (ScreenType.ProfileSkills, "x60_Icon_Skill_Business", KrText.company_skills),
        (ScreenType.ProfileSelection, "x50_Icons_Credits", KrText.company_profile),
        (ScreenType.ProfileSettings, "x50_Icons_Settings", KrText.company_settings),
    ];

    private readonly List<ScrollView> lists = [];
    private readonly List<(ScreenType Screen, Image Plate, Image Mark, ControlLook Look, Image Icon, KrUIText Name)> roomButtons = [];

    private WorldBackdrop background = null!;
    private SceneObject rail = null!;
    private KrUIButton? buttonClose;
    private Portrait portrait = null!;
    private ScreenType openRoom;
    private KeyCap[] shoulders = [];
    private int openedIn;

    /// <summary>How many missions the player hasn't seen yet, beside the room that has them.</summary>
    private Image newMissions = null!;
    private KrUIText newMissionsCount = null!;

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
        if (!IsOpen) openedIn = Clock.Frame;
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
    public override void OnBackButton() => ReturnOrLeave();

    /// <summary>Saves the company and goes back to the start menu.</summary>
    public void LeaveGame()
    {
        CloseMenu(enableHUD: false);
        KrAdministration.Instance.InitRestartGame(saveProfile: true);
    }

    /// <summary>The key that leads to a room from the driver's seat also leads back there.</summary>
    internal void ReadKeys()
    {
        KeyCode opener = openRoom switch
        {
            ScreenType.MissionSelection => KrUIHUDController.KeyMission,
            ScreenType.Motorpool => KrUIHUDController.KeyMachines,
            _ => KeyCode.None,
        };
        if (Clock.Frame > openedIn && KrKeys.WentDown(opener)) CloseMenu(enableHUD: true);
    }

    private void OnLanguageChanged(KrLanguageChangedArgs args) => ShowHead();

    private void ShowHead()
    {
        if (KrProfileManager.ActiveSlot == KrProfileSlot.Undefined) return;
        KrProfile profile = KrProfileManager.ActiveProfile;
        portrait.ShowFace(Pictures.Find(profile.GetCurrentCharacterIconResourcePath(large: false)), profile.companyColor);
        portrait.ShowLevel($"{Localization.KrText.playerLevel.Translate()} {profile.PlayerLevel}", profile.Data.GetLevelProgess());
    }

    public KrUIButton? CloseButton => buttonClose;

    /// <summary>What the rail leaves free for a page.</summary>
    public static Area PagePlace => new(444, 56, 1380, 968);

    public static KrUICompanyMenu Create()
    {
        KrUICompanyMenu menu = NewCanvas("Company menu", KrUILayer.Menu).Add<KrUICompanyMenu>();
        menu.Build();
        return menu;
    }

    private void Build()
    {
        background = WorldBackdrop.Create(Object);
        rail = Object.AddChild("Rail");
        rail.UiRect.Stretch();
        rail.Add<SideMenu>();
        Drawing glass = rail.AddChild<Drawing>("Glass");
        glass.UiRect.Stretch();
        glass.Draw = static pen => pen.Fill(pen.Area with { Width = (pen.Area.Width - Kit.Frame.Width) / 2 + RailWidth }, Palette.Glass);
        glass.IsPointerTarget = false;
        Kit kit = Kit.On(rail);
        portrait = kit.Portrait(new(96, 56, 276, 92));
        for (int i = 0; i < rooms.Length; i++) BuildRoom(kit, new(0, FirstRoom + i * RoomStep, RailWidth, RoomHeight), rooms[i]);
        BuildCountOfNewMissions(kit);
        BuildShoulders(kit);
        buttonClose = kit.Button(new(96, 936, 268, Kit.ButtonHeight), KrText.company_stay, () => CloseMenu(enableHUD: true));
        MenuScreenAttribute.AddScreens(this);
        PageFrame.BuildSharedHead(this);
        defaultScreen = Object.GetInChildren<KrUICompanyScreenSelection>(includeInactive: true);
    }

    private void BuildRoom(Kit kit, Area row, (ScreenType Screen, string Icon, KrText Name) room)
    {
        Image plate = kit.Plate(row, Color.Clear, 0, room.Screen.ToString());
        Kit inside = kit.In(plate, row);
        Image mark = inside.Plate(row with { Width = 12 }, Palette.Yellow, 0, "Mark");
        Image icon = inside.Icon(room.Icon, 120, row.MiddleY, 48, Palette.SoftText);
        KrUIText name = inside.Label(new(168, row.Y, 212, row.Height), room.Name, Lettering.Body, Palette.SoftText);
        RoomButton button = plate.Object.Add<RoomButton>(b => b.Menu = this);
        button.onClick += () => EnterRoom(room.Screen);
        ControlLook look = ControlLook.On(button, plate, Tones.Of(Color.Clear), shrinks: false);
        look.FrameDistance = -6;
        mark.IsPointerTarget = false;
        roomButtons.Add((room.Screen, plate, mark, look, icon, name));
    }

    /// <summary>Above and below the rooms, through which they lead.</summary>
    private void BuildShoulders(Kit kit)
    {
        const float X = 144, Gap = 18;
        float end = FirstRoom + (rooms.Length - 1) * RoomStep + RoomHeight;
        shoulders = [KeyCap.Put(kit, X, FirstRoom - Gap, KeyCode.None, "xbox_bumper_left"),
            KeyCap.Put(kit, X, end + Gap, KeyCode.None, "xbox_bumper_right")];
    }

    /// <summary>On the corner of the room's picture, where no language has its name.</summary>
    private void BuildCountOfNewMissions(Kit kit)
    {
        const float Radius = 17, X = 144, Above = 16;
        int room = Array.FindIndex(rooms, static room => room.Screen == ScreenType.MissionSelection);
        float y = FirstRoom + room * RoomStep + RoomHeight / 2 - Above;
        newMissions = kit.Disc(X, y, Radius, Palette.Yellow);
        newMissions.IsPointerTarget = false;
        Area place = Area.Around(X, y, Radius);
        newMissionsCount = kit.In(newMissions, place).Label<KrUIText>(place, "", Lettering.SmallStrong, Palette.OnYellow, TextAlign.Center);
        newMissionsCount.IsPointerTarget = false;
    }

    internal void CountNewMissions()
    {
        int count = KrMissionManager.IsMissionActive ? 0 : MissionFacts.CountNew();
        newMissions.Object.SetActive(count > 0);
        newMissionsCount.Content = count.ToString();
    }

    /// <summary>Keys that come from a page arrive at its room, and go back to the beginning of the page.</summary>
    private sealed class RoomButton : KrUIButton
    {
        public KrUICompanyMenu Menu { get; set; } = null!;

        protected override Selectable Receive(Selectable from)
        {
            if (from.Transform.IsChildOf(Menu.rail.Transform)) return this;
            var open = Menu.roomButtons.Find(room => room.Screen == Menu.openRoom);
            return open.Plate ? open.Plate.Object.Get<RoomButton>()! : this;
        }

        public override void OnMove(MoveEvent e)
        {
            if (e.Direction == MoveDirection.Right && Menu.CurrentScreen is { } page)
            {
                page.ActivateNavigation();
                e.Use();
            }
            else base.OnMove(e);
        }
    }

    /// <summary>
    /// While a mission runs, the player wants to know about that one first. From each room he goes back to the company's page, also where
    /// another room leads there, too.
    /// </summary>
    private void EnterRoom(ScreenType room)
    {
        if (room == ScreenType.MissionSelection && KrMissionManager.IsMissionActive) ShowScreen(ScreenType.MissionProgress);
        else if (room == ScreenType.CompanySelection) ShowScreen(room);
        else GetScreen(ScreenType.CompanySelection).LeadTo(room);
    }

    /// <summary>Behind the last tab of a page comes the next room.</summary>
    protected override void TurnPage(int by)
    {
        if (CurrentScreen is IPagedScreen pages && pages.TurnPage(by)) return;
        int now = Array.FindIndex(rooms, room => room.Screen == openRoom);
        if (now >= 0) EnterRoom(rooms[(now + by + rooms.Length) % rooms.Length].Screen);
    }

    /// <summary>Reads on in what is longer than the page.</summary>
    public override void OnControllerRightStick(float x, float y)
    {
        if (!CurrentScreen) return;
        lists.Clear();
        CurrentScreen.Object.GetAllInChildren(lists);
        foreach (ScrollView list in lists) list.Scroll(y * ScrollSpeed * Clock.UnscaledDelta);
    }

    /// <summary>The room of the open screen is marked.</summary>
    private void ShowRoom(KrUIScreen open)
    {
        foreach (KeyCap cap in shoulders) cap.HidesPad = open is IPagedScreen { HasPages: true };
        KrUIScreen? room = open;
        while (room && !Array.Exists(rooms, entry => entry.Screen == room.screenType)) room = room.PreviousScreen;
        openRoom = room ? room.screenType : ScreenType.None;
        CountNewMissions();
        foreach (var (screen, _, mark, look, icon, name) in roomButtons)
        {
            bool isOpen = screen == openRoom;
            mark.Object.SetActive(isOpen);
            look.SetPlate(Tones.Of(isOpen ? Palette.Control : Color.Clear));
            icon.Color = isOpen ? Palette.Yellow : Palette.SoftText;
            (isOpen ? Lettering.Strong : Lettering.Body).ApplyTo(name);
            name.Color = isOpen ? Palette.Text : Palette.SoftText;
        }
    }

    /// <summary>Goes back to the start menu, if the player wants that.</summary>
    public void AskToLeave() =>
        KrUIWindowController.ShowConfirmWindow(KrText.company_leaveHeader, KrText.company_leaveText, LeaveGame, null,
            KrText.company_leave.Translate(), KrText.company_stay.Translate());
}
