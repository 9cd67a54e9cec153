using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Persistence;
using Kr.UI;
using static Kr.UI.KrUIScreen;

[assembly: MenuScreen<KrUICompanyMenu, KrUICompanyScreenSelection>(ScreenType.CompanySelection)]

namespace Kr.UI;

/// <summary>
/// How the company stands, for which machine it is saving, and the ways out of the office. When nothing is missing, the machine that the
/// player has left stands there.
/// </summary>
public sealed class KrUICompanyScreenSelection : KrUIScreen
{
    private const int Rows = 9;
    private const float RowHeight = 52;
    private const float CountsWidth = 320;

    private readonly List<KrUILabelPair> rows = [];
    private PageFrame frame = null!;
    private MachineSheet machine = null!;
    private KrUIMachineInfo counts = null!;
    private Text place = null!;
    private Image yard = null!;
    private Area facts;

    /// <summary>The machine's whole card. It leads to the dealer who has it.</summary>
    private Button toNext = null!;

    /// <summary>One of them is shown: the way to what is new, to the machine that the company can buy now, or else to its own.</summary>
    private KrUIButton toLessons = null!, toMissions = null!, toTrader = null!, toMachines = null!;

    private KrUIButton toMap = null!, toHall = null!;

    /// <summary>The button by which the player has left the page for a while.</summary>
    private KrUIButton? wayOut;

    /// <summary>The company is saving for it.</summary>
    private KrMachine.MachineData? next;

    public override void InitScreen()
    {
        frame = PageFrame.BesideRooms(this, KrText.company_title);
        Kit kit = frame.Kit;
        place = kit.Label(KrUICompanyMenu.PagePlace with { X = KrUICompanyMenu.PagePlace.X + 116, Y = KrUICompanyMenu.PagePlace.Y + 62,
            Width = 500, Height = 34 }, "", Lettering.Small, Palette.Text);
        BuildWays(kit, frame.Place.CutBottom(Kit.ButtonHeight, 24));
        BuildFacts(kit, frame.Place.CutLeft(678, 24));
        Area sheet = frame.Place;
        Image plate = kit.Plate(sheet, Palette.Ground, name: "Machine");
        toNext = kit.Pressable(plate, VisitDealer);
        machine = new MachineSheet(kit.In(plate, sheet), ref sheet);
    }

    /// <summary>The rows stand at the bottom. The yard has the room that they leave.</summary>
    private void BuildFacts(Kit kit, Area place)
    {
        Kit card = kit.Card(place);
        facts = new(0, 0, place.Width, place.Height);
        yard = card.Picture(null, place, Kit.Corner, focus: new(0.64f, 0.5f)); // where the buildings stand
        yard.IsPointerTarget = false;
        Area inside = place.Inset(28, 0);
        inside.Height -= 16;
        for (int i = 0; i < Rows; i++)
        {
            rows.Add(KrUILabelPair.Build(card, inside.CutBottom(RowHeight)));
            rows[i].SetBackgroundColor(i % 2 == 0 ? KrUIHelper.COLOR_TRANSPARENT : KrUIHelper.COLOR_WHITE_10);
        }
        rows.Reverse();
    }

    /// <summary>What is still nothing isn't worth a line.</summary>
    private void ShowFacts(List<KrProfile.PlayerStats.StatsWrapper<string>> stats)
    {
        stats.RemoveAll(static row => !row.value.Any(static sign => sign is >= '1' and <= '9'));
        for (int i = 0; i < Rows; i++)
        {
            int line = i - (Rows - stats.Count);
            rows[i].Object.SetActive(line >= 0);
            if (line >= 0) rows[i].SetPair(stats[line].id.Translate(), stats[line].value);
        }
        yard.Sprite = Pictures.Find(FindPictureOfYard());
        yard.Color = yard.Sprite is null ? Color.Clear : Color.White;
        yard.UiRect.Cover(facts with { Height = facts.Height - stats.Count * RowHeight - 28 });
    }

    /// <summary>With what the company has built there.</summary>
    private static string FindPictureOfYard()
    {
        string home = FindHomebase();
        KrEVOStage stage = Array.Find([KrEVOStage.EVO3, KrEVOStage.EVO2], stage => KrLocationManager.GetHomebaseID(stage) == home);
        if (stage == KrEVOStage.None) stage = KrEVOStage.EVO1;
        return $"UI/Extensions/Yard_{stage}" + string.Concat(KrProfileManager.ActiveProfile.Data.GetExtensions(stage)
            .Where(static building => building.IsBuilt()).Select(static building => "_" + building.Kind));
    }

    /// <summary>The first leads on in the menu, the others out of it.</summary>
    private void BuildWays(Kit kit, Area row)
    {
        counts = KrUIMachineInfo.Build(kit, row.CutRight(CountsWidth));
        Area first = row.CutLeft(280, 16);
        toLessons = BuildWay(KrText.missions_lessons, ScreenType.TutorialOverview, "x50_Icons_Contracts");
        toMissions = BuildWay(KrText.company_missions, ScreenType.MissionSelection, "x50_Icons_Contracts");
        toMachines = BuildWay(KrText.company_motorPool, ScreenType.Motorpool, "x50_Icons_Vehicle");
        toTrader = kit.Button(first, KrText.VehicleTrader, VisitDealer, Rank.Main, "x50_Icons_VehicleTrader");
        toMap = kit.Button(row.CutLeft(180, 16), KrText.company_map, () => Open(ScreenType.FakeScreen_Map), icon: "x50_Icons_Map");
        toHall = kit.Button(row.CutLeft(276, 16), KrText.hall_title, () => Open(ScreenType.FakeScreen_Vehiclehall),
            icon: "x50_Icons_VehicleHallPreview");
        kit.Button(row.CutLeft(260), KrText.company_leaveShort, () => Open(ScreenType.FakeScreen_ExitGame), icon: "x50_Icons_Power");

        KrUIButton BuildWay(KrText name, ScreenType screen, string icon) =>
            kit.Button(first, name, () => menu.ShowScreen(screen), Rank.Main, icon);
    }

    private void VisitDealer()
    {
        wayOut = null;
        KrUIManager.VisitTrader(KrLocationType.VehicleTrader, next);
    }

    /// <summary>Whoever comes back from the map or the garage goes on at the button that led there.</summary>
    internal void BeginAtWayOut()
    {
        LastActiveNavigationElement = wayOut;
        BeginNavigation();
    }

    private static bool IsDealerKnown => KrLocationManager.Instance.FindKnown(KrLocationType.VehicleTrader) is not null;

    /// <summary>Whoever has read that a lesson or a mission is waiting comes here, and looks for it.</summary>
    private void ShowWayOn()
    {
        bool canBuy = next is { IsUnlocked: true } && IsDealerKnown
            && KrEconomyManager.HasMoneyFor(KrEconomyManager.Instance.GetMachineOffer(next.machineID));
        KrUIButton way = KrMissionManager.IsMissionActive || MissionFacts.CountNew() == 0 ? canBuy ? toTrader : toMachines
            : MissionFacts.HasNewLesson() ? toLessons : toMissions;
        foreach (KrUIButton button in new[] { toLessons, toMissions, toTrader, toMachines }) button.Object.SetActive(button == way);
        NavigationStartElement = way;
    }

    private void Open(ScreenType way)
    {
        switch (way)
        {
            case ScreenType.FakeScreen_ExitGame:
                ((KrUICompanyMenu)menu).AskToLeave();
                break;
            case ScreenType.FakeScreen_Map:
                wayOut = toMap;
                CloseMenu(enableHUD: true);
                KrUIManager.ShowMapOfOffice();
                break;
            case ScreenType.FakeScreen_Vehiclehall:
                wayOut = toHall;
                KrUIManager.Instance.vehicleHallController.OpenVehicleHall(KrMachineManager.CurrentMachineData);
                break;
        }
    }

    /// <summary>Opened without a region, the page is that of the region where the player is; between two, of the last home.</summary>
    private static string FindHomebase()
    {
        KrLocationManager locations = KrLocationManager.Instance;
        KrEVOStage stage = KrUIManager.CompanyMenu.EvoStage;
        if (stage == KrEVOStage.None) stage = locations.GetCurrentStage();
        return stage == KrEVOStage.None ? locations.LastHomebase : KrLocationManager.GetHomebaseID(stage);
    }

    public override void FillScreen()
    {
        KrProfile profile = KrProfileManager.ActiveProfile;
        frame.SetTitle(profile.companyName.Length > 0 ? profile.companyName : KrText.company_title.Translate());
        place.Content = KrTextManager.GetTranslation(FindHomebase());
        ShowFacts(profile.Data.PlayerStats.GetPlayerStats());
        KrMissionGenerator.Goal? goal = KrMissionGenerator.ChooseGoal();
        next = goal?.Machine;
        if (goal is not null) machine.Show(goal);
        else if (KrMachineManager.CurrentMachineData is { } driven) machine.Show(driven);
        toNext.Interactable = next is not null && IsDealerKnown;
        counts.UpdateInfo();
        ShowWayOn();
        frame.ShowKeys(("A", KrText.UILegend_Confirm));
    }
}
