using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Persistence;
using Kr.UI;
using static Kr.MachineSystem.KrMachineExistence;
using static Kr.UI.KrUIScreen;

[assembly: MenuScreen<KrUILocationMenu, KrUILocationScreenVehicleTrader>(ScreenType.VehicleTrader)]

namespace Kr.UI;

/// <summary>One of the dealer's machines stands in the hall, with its price; the others wait in a row below.</summary>
public sealed class KrUILocationScreenVehicleTrader : KrUICardsScreen<KrMachine.MachineData>, IScreenAction, ITurningScreen
{
    private const int MachinesInRow = 7;
    private const float FilterWidth = 300;
    private const float TurnSpeed = 120;
    private const float DragSpeed = 0.25f;

    /// <summary>The machine stands to the left of the price card.</summary>
    private const float Aside = 0.14f;

    /// <summary>And above the row of the others.</summary>
    private const float Lift = 0.085f;

    /// <summary>What the player has come across since the page was opened.</summary>
    private readonly HashSet<KrMachine.MachineData> inSight = [];

    private PageFrame frame = null!;
    private TraderCard card = null!;
    private SceneObject nothing = null!;
    private KrUIText nothingText = null!;
    private SceneObject row = null!;
    private KrUIText filterText = null!;
    private KrUIButton lesson = null!;
    private KrVehicleHallController? hall;
    private KrMachine.MachineData? chosen;
    private KrText toldOffer, toldSecond;
    private List<KrMachineNeed> lacked = [];

    /// <summary>What the player has bought or rented since the page was opened. It stays on the stage.</summary>
    private readonly HashSet<KrMachine.MachineData> acquired = [];

    /// <summary>The player has come for this machine. Set before the page opens.</summary>
    public KrMachine.MachineData? Wanted { get; set; }

    private static KrMachineManager Fleet => KrMachineManager.Instance;

    private string Here => ((KrUILocationMenu)menu).currentLocation!.uid;

    protected override float CellWidth => KrUIMachineThumbnail.Width;

    public override void InitScreen()
    {
        BuildShades();
        frame = PageFrame.OfFullWidth(this, KrText.VehicleTrader, () => menu.OnBackButton());
        Kit kit = frame.Kit;
        Area place = frame.Place;
        Area thumbnails = place.CutBottom(KrUIMachineThumbnail.Height, 32);
        BuildRow(kit, thumbnails);
        Area price = place.CutRight(TraderCard.Width) with { Height = TraderCard.Height };
        BuildTurning(kit, place);
        card = new TraderCard(kit, price, BuyOrLeave, Rent) { FocusChanged = () => { if (card.Offer != toldOffer) ShowKeys(); } };
        nothing = kit.EmptyNote(place, "x50_Icons_Vehicle", KrText.trader_nothing).Parent;
        nothingText = nothing.GetInChildren<KrUIText>(includeInactive: true)!;
    }

    /// <summary>Title and legend stand on the hall's walls and floor.</summary>
    private void BuildShades()
    {
        Drawing shade = Object.AddChild<Drawing>("Shade");
        shade.UiRect.Stretch();
        shade.IsPointerTarget = false;
        shade.Draw = static pen =>
        {
            Area upper = pen.Area with { Height = pen.Area.Height * 0.24f };
            Area lower = pen.Area.Below(pen.Area.Height * 0.62f);
            pen.Fade(upper, Color.Black.WithAlpha(0.55f), Color.Clear);
            pen.Fade(lower, Color.Clear, Color.Black.WithAlpha(0.78f));
        };
    }

    private void BuildRow(Kit kit, Area place)
    {
        float width = MachinesInRow * (KrUIMachineThumbnail.Width + Gap) - Gap;
        Area view = new(place.X - FocusRoom, place.Y - FocusRoom, width + 2 * FocusRoom, place.Height + 2 * FocusRoom);
        BuildCards(kit, view);
        row = Scroller.Object;
    }

    /// <summary>The mouse turns the machine by dragging it; the filter stands above.</summary>
    private void BuildTurning(Kit kit, Area place)
    {
        Image area = kit.Plate(place, Color.Clear, 0, "Stage");
        area.Object.Add<DragArea>().Dragged.Add(by => TurnStage(-by.X * DragSpeed));
        KrUIButton filter = kit.Button<KrUIButton>(
            new(place.X, place.Bottom - Kit.ButtonHeight, FilterWidth, Kit.ButtonHeight), "", OpenFilter, icon: "x50_Icons_Filter");
        filter.Object.Name = "Filter";
        filterText = filter.textLabel!;
        lesson = kit.Button(
            new(place.X + FilterWidth + Gap, place.Bottom - Kit.ButtonHeight, FilterWidth, Kit.ButtonHeight), KrText.trader_tryOut, TryOut);
        lesson.Object.Name = "Try out";
    }

    /// <summary>The machine on the stage, while the player is at the dealer's.</summary>
    public KrMachine.MachineData? OnStage => IsOpen ? chosen : null;

    /// <summary>Whoever was at the price, or at the filter, comes back there; anybody else is at the machine on the stage.</summary>
    protected override KrMachine.MachineData? LastItem =>
        LastActiveNavigationElement && !LastActiveNavigationElement.Transform.IsChildOf(row.Transform) ? null : chosen;

    /// <summary>Whoever comes for a machine, or needs one for his job, begins with that: it is the first.</summary>
    internal override void BeginAnew()
    {
        base.BeginAnew();
        if (Wanted is not null || KrMachineNeed.LackedNow().Count > 0) chosen = null;
    }

    public override void OpenScreen()
    {
        ((KrUILocationMenu)menu).ShowBackdrop(false);
        hall = KrVehicleHallController.Open();
        if (hall)
        {
            hall.Aside = Aside;
            hall.Lift = Lift;
            hall.Arrived = () => card.ShowFigures(chosen!, isModelThere: true);
            hall.stageCamera.Enabled = true;
        }
        KrUIManager.OnFilterButton += OpenFilter;
        if (Wanted is not null) KrUILocationScreenVehicleFilter.Chosen = KrMachineCategory.None;
        base.OpenScreen();
        TellDiscount();
    }

    public override void CloseScreen()
    {
        KrUIManager.OnFilterButton -= OpenFilter;
        MarkAsSeen();
        base.CloseScreen();
        if (hall) hall.Close();
        hall = null;
        Wanted = null;
        acquired.Clear();
        ((KrUILocationMenu)menu).ShowBackdrop(true);
    }

    /// <summary>What can't be bought yet stays new until it can.</summary>
    private void MarkAsSeen()
    {
        KrProfile.PlayerStats stats = KrProfileManager.ActiveProfile.Data.PlayerStats;
        foreach (KrMachine.MachineData machine in inSight) if (machine.IsUnlocked) stats.AddSeenMachine(machine.machineID);
        inSight.Clear();
    }

    private static void TellDiscount()
    {
        if (KrFirebase.VehicleDiscountEnabled)
            KrUIWindowController.ShowConfirmWindow(KrText.pushNotificationHeader, KrText.pushNotificationAdditionalDiscount, null);
    }

    public override void FillScreen()
    {
        ShowKeys();
        KrMachineCategory filter = KrUILocationScreenVehicleFilter.Chosen;
        filterText.Content = filter == KrMachineCategory.None ? KrText.trader_all.Translate()
            : KrMachine.MachineData.FunctionCategory.GetCategoryLocaKey(filter).Translate();
        items.Clear();
        lacked = KrMachineNeed.LackedNow();
        KrMachine.MachineData? now = lacked.Select(static need => need.FindForSale()).OfType<KrMachine.MachineData>().FirstOrDefault();
        KrMachine.MachineData? next = KrMissionGenerator.ChooseGoal()?.Machine;
        items.AddRange(Fleet.AllMachineData.Where(machine => IsOffered(machine, filter) || acquired.Contains(machine))
            .OrderByDescending(acquired.Contains).ThenByDescending(machine => machine == Wanted).ThenByDescending(machine => machine == now)
            .ThenBy(static machine => !machine.IsUnlocked).ThenByDescending(IsNeeded).ThenByDescending(machine => machine == next)
            .ThenBy(static machine => machine.IsInCompany).ThenBy(static machine => machine.UnlockLevel));
        bool isEmpty = items.Count == 0;
        nothing.SetActive(isEmpty);
        nothingText.SetLocaKey(filter == KrMachineCategory.None ? KrText.trader_soldOut : KrText.trader_nothing);
        ((KrUILocationMenu)menu).ShowBackdrop(isEmpty); // the machine that was shown last would stand behind the words
        card.SetActive(!isEmpty);
        row.SetActive(!isEmpty);
        lesson.Object.SetActive(false);
        Scroller.ReloadData();
        if (!isEmpty && (chosen is null || !items.Contains(chosen)))
        {
            chosen = items[0];
            LastActiveNavigationElement = null; // the next press must not buy another machine than the one that was there
        }
        if (!isEmpty) Choose(chosen!);
        NavigationStartElement = Scroller.ActiveCellViews is [KrUIMachineThumbnail first, ..] ? first.Button : null;
    }

    private void ShowKeys()
    {
        toldOffer = card.Offer;
        toldSecond = Second;
        if (toldSecond == KrText.Undefined) frame.ShowKeys(("A", toldOffer), ("X", KrText.trader_filter), ("R", KrText.trader_turn));
        else frame.ShowKeys(("A", toldOffer), ("RT", toldSecond), ("X", KrText.trader_filter), ("R", KrText.trader_turn));
    }

    /// <summary>Nothing for a machine that the company has bought.</summary>
    private KrText Second => chosen is { IsInCompany: true, machineExistence: not Rented } ? KrText.Undefined : card.Second;

    /// <summary>The running mission asks for such a machine now, and the company has none.</summary>
    private bool IsNeeded(KrMachine.MachineData machine) => lacked.Exists(need => need.WouldDo(machine));

    private static bool IsOffered(KrMachine.MachineData machine, KrMachineCategory filter) =>
        machine.IsToBuy && (filter == KrMachineCategory.None || machine.HasMachineCategory(filter));

    public override KrUIRecyclingScrollerCellView GetCellView(KrUIRecyclingScroller scroller, int dataIndex, int cellIndex)
    {
        KrUIMachineThumbnail thumbnail = scroller.GetCellView("machine", MakeThumbnail);
        thumbnail.IsNeeded = IsNeeded(items[dataIndex]);
        thumbnail.SetItem(items[dataIndex]);
        inSight.Add(items[dataIndex]);
        thumbnail.Mark(chosen);
        return thumbnail;
    }

    private KrUIMachineThumbnail MakeThumbnail(SceneObject parent)
    {
        KrUIMachineThumbnail thumbnail = KrUIMachineThumbnail.Build(parent);
        thumbnail.Chosen = Choose;
        thumbnail.Pressed = _ => card.Main.Select();
        thumbnail.Button.FindEntrance = () => chosen is null ? null : ButtonOf(chosen);
        return thumbnail;
    }

    private void Choose(KrMachine.MachineData machine)
    {
        if (machine != chosen || !acquired.Contains(machine)) card.PlaceOfAcquired = KrText.Undefined;
        chosen = machine;
        foreach (KrUIRecyclingScrollerCellView cell in Scroller.ActiveCellViews) ((KrUIMachineThumbnail)cell).Mark(machine);
        card.Show(machine, Here, IsNeeded(machine), isModelThere: !hall);
        if (Second != toldSecond) ShowKeys();
        lesson.Object.SetActive(KrMissionManager.HasTutorial(machine.machineID));
        lesson.SetEnabled(KrMissionManager.Refusal is null, keepFunctionalityActive: true); // pressed, it says why not
        if (hall) hall.Show(machine.machineID);
    }

    public void Turn(float push) => TurnStage(-push * TurnSpeed * Clock.UnscaledDelta);

    private void TurnStage(float by)
    {
        if (hall) hall.TurnStage(by);
    }

    /// <summary>
    /// A lesson lends the machine to a player who wants to know it before paying for it. When it is over, he is back before the machine.
    /// </summary>
    private void TryOut()
    {
        KrMachine.MachineID machine = chosen!.machineID;
        if (KrMissionManager.Refusal is { } reason)
        {
            KrUIWindowController.ShowConfirmWindow(KrText.missions_notNow, reason, null);
            return;
        }
        KrUIWindowController.ShowConfirmWindow(
            KrTextManager.GetTranslation(machine), KrText.startTutorialConfirmText.Translate(), () =>
            {
                Action? back = ((KrUILocationMenu)menu).WayHere;
                // A lesson that can't start has said why.
                if (KrMissionManager.StartTutorial(machine, () => KrMissionManager.CurrentMission!.LeadBackTo(back)))
                    menu.CloseMenu(enableHUD: true);
            }, null, KrText.missions_accept.Translate(), KrText.cancel.Translate());
    }

    /// <summary>From the price back to the machines, and only from there out of the shop.</summary>
    public override bool HandleControllerBackButton()
    {
        Selectable? machine = chosen is not null && card.HasFocus ? ButtonOf(chosen) : null;
        if (!machine) return false;
        machine.Select();
        return true;
    }

    private void OpenFilter() => menu.ShowScreen(ScreenType.VehicleFilter);

    /// <summary>Y rents the machine on the stage.</summary>
    public void Act() => Rent();

    /// <summary>Whoever has the machine on the stage already goes out to it.</summary>
    private void BuyOrLeave()
    {
        if (chosen is { IsInCompany: true }) menu.CloseMenu(enableHUD: true);
        else Buy();
    }

    private void Buy() => Acquire(KrText.fleet_buyHeader, KrText.trader_buyText, MoneyText.Paid(card.Price), KrText.fleet_buy, () =>
    {
        if (!Fleet.BuyVehicle(chosen!.machineID, Here, KrEconomyManager.OfferFactor)) return false;
        if (KrFirebase.VehicleDiscountEnabled) KrFirebase.VehicleDiscountEnabled = false;
        return true;
    });

    /// <summary>What is rented already can be bought instead.</summary>
    private void Rent()
    {
        if (chosen is { machineExistence: Rented } rented) RentedMachine.AskToBuy(rented, () => ShowAcquired(rented));
        else
            Acquire(KrText.trader_rentHeader, KrText.trader_rentText,
                MoneyText.Paid(KrEconomyManager.Instance.GetMachineRentalCosts(chosen!.machineID)), KrText.trader_rent,
                () => Fleet.RentVehicle(chosen.machineID, Here));
    }

    /// <summary>Says first what stands in the way: a locked model, too many machines out, or too little money.</summary>
    private void Acquire(KrText header, KrText text, string price, KrText accept, Func<bool> act)
    {
        if (chosen is not { IsInCompany: false } machine) return;
        if (!machine.IsUnlocked)
        {
            KrUIWindowController.ShowConfirmWindow(KrText.trader_notYet.Translate(), machine.GetMissingRequirements(), null);
            return;
        }
        if (!Fleet.machineHandler.CanSpawnNewMachine(showMessage: true)) return;
        if (accept == KrText.fleet_buy && !KrEconomyManager.CanPay(card.Price)) return;
        KrUIWindowController.ShowConfirmWindow(
            header.Translate(), text.Translate(KrUIHelper.GetColoredMachineName(machine.machineID), price) + TellMissing(machine), () =>
            {
                if (act()) Deliver(machine);
            }, null, accept.Translate(), KrText.cancel.Translate());
    }

    /// <summary>Reminds a player who is about to spend money on something else than the machine that the mission asks for.</summary>
    private static string TellMissing(KrMachine.MachineData chosen)
    {
        KrSubmission? step = KrMissionManager.IsMissionActive ? KrMissionManager.CurrentMission!.ActiveSubmission : null;
        if (!step) return "";
        KrMachine.MachineID[] missing = [.. step.AllVisibleImportantConditions.SelectMany(static task => task.GetRequieredMachineIDs())
            .Where(static id => Fleet.GetMachineData(id).machineExistence == None)];
        return missing.Length == 0 || missing.Contains(chosen.machineID) ? ""
            : "\n" + KrText.trader_missionNeeds.Translate(KrUIHelper.GetColoredMachineName(missing[0]));
    }

    /// <summary>
    /// A crane goes to the site that waits for one. Other machines stay in the yard unless the player wants them at home.
    /// </summary>
    private void Deliver(KrMachine.MachineData machine)
    {
        KrCraneArea? pad = KrMissionManager.IsMissionActive ? KrMissionManager.CurrentMission!.craneArea : null;
        if (pad is { CraneAreaInitialized: true } && pad.AddMachineAsCraneAreaMachine(machine))
            card.PlaceOfAcquired = KrText.trader_onCranePad;
        else
        {
            bool isAtHome = card.IsForHomebase && HomeDelivery.Bring(machine.machineInstance!, card.DeliveryPrice);
            card.PlaceOfAcquired = isAtHome ? KrText.trader_waitsHome : KrText.trader_waitsHere;
        }
        ShowAcquired(machine);
    }

    private void ShowAcquired(KrMachine.MachineData machine)
    {
        if (!IsOpen) return;
        acquired.Add(machine);
        RefreshScreen(immediate: true);
        BeginNavigation();
    }
}
