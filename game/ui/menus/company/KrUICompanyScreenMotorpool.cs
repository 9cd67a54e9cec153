using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Persistence;
using Kr.UI;
using static Kr.MachineSystem.KrMachineCategory;
using static Kr.MachineSystem.KrMachineExistence;
using static Kr.UI.KrUIScreen;

[assembly: MenuScreen<KrUICompanyMenu, KrUICompanyScreenMotorpool>(ScreenType.Motorpool, above: ScreenType.CompanySelection)]

namespace Kr.UI;

/// <summary>
/// The company's machines, three cards at a time, those for the running mission first: driven, stored, taken out, sent home, sold and given
/// back from here.
/// </summary>
public sealed class KrUICompanyScreenMotorpool : KrUICardsScreen<KrMachine.MachineData>, IPagedScreen, IScreenAction
{
    private static readonly (KrText Name, KrMachineCategory[] Jobs)[] pages =
    [
        (KrText.fleet_all, []),
        (KrText.fleet_earth, [Excavator, FrontLoader, Blade, TransportSoil, Ripping, CompactingSoil]),
        (KrText.fleet_lifting, [Hook, ForkLift, RotaryDrill, PourConcrete]),
        (KrText.fleet_transport, [TransportGoods, TransportVehicle, TransportConcrete, Coupling]),
        (KrText.fleet_road, [Paving, Milling, CompactingAsphalt, TransportAsphalt]),
    ];

    /// <summary>Cards that fill the page.</summary>
    private const int AtOnce = 3;

    private PageFrame frame = null!;
    private Tabs tabs = null!;
    private SceneObject nothing = null!;
    private Button toHall = null!, trader = null!;
    private float cardHeight;

    /// <summary>What the row of keys says of the selected machine; null when none is selected.</summary>
    private bool? showsStoring;

    private List<KrMachine.MachineData> needed = [];

    protected override float CellWidth => KrUICardMachine.Width;

    private static KrMachineManager Fleet => KrMachineManager.Instance;

    private static string Home => KrLocationManager.Instance.LastHomebase;

    public KrUICompanyScreenMotorpool()
    {
        sendUIEvent = true;
        uiEventType = KrUIEventArgs.KrUIEventType.CompanyMenu_Motorpool;
    }

    public override void InitScreen()
    {
        frame = PageFrame.BesideRooms(this, KrText.company_motorPool);
        Area hall = KrUICompanyMenu.PagePlace.CutBottom(Kit.ButtonHeight) with { Width = 250 };
        frame.Place.Height = hall.Y - 20 - frame.Place.Y;
        Kit kit = frame.Kit;
        Area row = frame.Place.CutTop(56, 36);
        tabs = kit.Tabs(row, 0);
        tabs.Changed.Add(_ => Show(0));
        toHall = kit.Button(hall, KrText.hall_title, () => OpenHall(null), icon: "x50_Icons_VehicleHallPreview");
        trader = kit.Button(hall with { X = hall.Right + 20, Width = 300 }, KrText.VehicleTrader,
            static () => KrUIManager.VisitTrader(KrLocationType.VehicleTrader), icon: "x50_Icons_VehicleTrader");
        trader.EndsRow = true; // above it stand machines, and whoever presses one drives off in it
        foreach (Button way in (Button[])[toHall, trader])
            way.StateChanged.Add(change => { if (change.State == SelectableState.Selected) ShowKeysOfWay(); });
        Area place = frame.Place;
        cardHeight = place.Height;
        nothing = kit.EmptyNote(place, "x50_Icons_Vehicle", KrText.fleet_nothing).Parent;
        BuildCards(kit, new(place.X - FocusRoom, place.Y - FocusRoom, place.Width + 2 * FocusRoom, place.Height + 2 * FocusRoom));
        Scroller.MakeAhead("machine", CardsAhead, MakeCard);
    }

    public override void FillScreen()
    {
        if (!HasPages || !MachinesOn(tabs.Chosen).Any()) tabs.BeginAnew();
        tabs.SetNames([.. from page in pages select page.Name.Translate()], tabs.Chosen);
        trader.Object.SetActive(KrLocationManager.Instance.FindKnown(KrLocationType.VehicleTrader) is not null);
        toHall.EndsRow = !trader.Object.ActiveSelf;
        tabs.Object.SetActive(HasPages);
        Show(0);
    }

    internal override void BeginAnew()
    {
        base.BeginAnew();
        tabs.BeginAnew();
    }

    private void ShowKeys(bool canStore)
    {
        showsStoring = canStore;
        if (canStore) frame.ShowKeys(("A", KrText.UILegend_Confirm), ("X", KrText.fleet_store), ("RT", KrText.fleet_details));
        else frame.ShowKeys(("A", KrText.UILegend_Confirm), ("RT", KrText.fleet_details));
    }

    /// <summary>Beside the cards there is no machine to store or to look at.</summary>
    private void ShowKeysOfWay()
    {
        showsStoring = null;
        frame.ShowKeys(("A", KrText.UILegend_Confirm));
    }

    /// <summary>A machine that is in the garage can't be stored once more.</summary>
    private void ShowKeysOf(KrUICardMachine card)
    {
        bool canStore = card.Item is { machineExistence: Purchased or Rented };
        if (canStore != showsStoring) ShowKeys(canStore);
    }

    public override KrUIRecyclingScrollerCellView GetCellView(KrUIRecyclingScroller scroller, int dataIndex, int cellIndex)
    {
        KrUICardMachine card = scroller.GetCellView("machine", MakeCard);
        card.IsNeeded = needed.Contains(items[dataIndex]);
        card.SetItem(items[dataIndex]);
        return card;
    }

    private KrUICardMachine MakeCard(SceneObject parent)
    {
        KrUICardMachine card = KrUICardMachine.Build(parent, cardHeight);
        card.Button.StateChanged.Add(change => { if (change.State == SelectableState.Selected) ShowKeysOf(card); });
        card.Chosen = Use;
        card.Storing = StoreOrReturn;
        card.SendingHome = SendHome;
        card.Selling = AskToSell;
        card.Repairing = OpenHall;
        card.Buying = machine => RentedMachine.AskToBuy(machine, Refresh);
        return card;
    }

    /// <summary>A small fleet is in sight at once, and needs no sorting.</summary>
    public bool HasPages => MachinesOn(0).Skip(AtOnce).Any();

    private static IEnumerable<KrMachine.MachineData> MachinesOn(int page) => Fleet.AllMachineData.Where(machine =>
        machine.ShowInMotorPool && (pages[page].Jobs is [] || Array.Exists(pages[page].Jobs, machine.HasMachineCategory)));

    /// <summary>Past those that are empty.</summary>
    public bool TurnPage(int by)
    {
        if (!HasPages) return false;
        for (int page = tabs.Chosen + by; page >= 0 && page < pages.Length; page += by)
            if (MachinesOn(page).Any()) return tabs.Choose(page);
        return false;
    }

    /// <summary>
    /// Lists the machines of the chosen page anew. Those for the running mission come first, then the one that is driven.
    /// </summary>
    private void Show(float from, KrMachine.MachineData? selected = null)
    {
        needed = KrMachineNeed.OwnForNow();
        items.Clear();
        items.AddRange(KrMachineNeed.Sort(MachinesOn(tabs.Chosen), needed));
        nothing.SetActive(items.Count == 0);
        if (items.Count == 0) frame.ShowKeys(("A", KrText.UILegend_Confirm));
        else ShowKeys(canStore: true);
        Scroller.ReloadData(from);
        ShowNumbers();
        NavigationStartElement = selected is not null ? ButtonOf(selected) : null;
        if (!NavigationStartElement && Scroller.ActiveCellViews is [KrUICardMachine first, ..]) NavigationStartElement = first.Button;
        if (items.Count == 0) NavigationStartElement = tabs.ChosenButton;
        if (NeedsSelection && NavigationStartElement) NavigationStartElement.Select();
        if (SelectedCard is KrUICardMachine card) ShowKeysOf(card); // who stays at his machine has selected nothing anew
    }

    private void ShowNumbers()
    {
        int rented = Fleet.ActiveMachineData.Count(static machine => machine.machineExistence == Rented);
        menu.labelHeaderInfo!.Content = KrText.fleet_counts.Translate(
            Fleet.machineHandler.ActiveMachinesCount(), KrMachineManager.MAX_MACHINE_COUNT, Fleet.StoredMachineData.Count, rented);
    }

    /// <summary>What the card's large button offers.</summary>
    private void Use(KrMachine.MachineData machine)
    {
        if (machine.machineExistence == Stored)
            Fleet.SpawnStoredMachine(machine.machineID, Home, overrideMaxMachineCounter: false, instant: true);
        else if (machine.IsTowable) return;
        else if (machine == KrMachineManager.CurrentMachineData
            || Fleet.SwitchMachine(machine.machineInstance!, skipExitCheck: false, skipLoadingscreen: false, null))
        {
            CloseMenu(enableHUD: true);
            return;
        }
        Refresh();
    }

    private void AskToSell(KrMachine.MachineData machine)
    {
        if (KrMissionManager.IsAnyStartTutorialActive)
        {
            KrUIWindowController.ShowMessageWindow(KrText.cantSellMissionMachines);
            return;
        }
        float value = KrEconomyManager.Instance.GetMachineResellingValue(machine.machineID);
        Ask(KrText.fleet_sellHeader, KrText.fleet_sellText, machine, MoneyText.Earned(value), KrText.fleet_sell, MachineUnloadMode.Sell);
    }

    /// <summary>A rented machine goes back to the dealer, who wants his rent.</summary>
    private void StoreOrReturn(KrMachine.MachineData machine)
    {
        if (machine.machineExistence == Rented)
        {
            int rent = KrEconomyManager.Instance.GetRentDue(machine.machineID);
            if (!KrEconomyManager.CanPay(rent)) return;
            Ask(KrText.vehicleTrader_restituteConfirmHeader, KrText.vehicleTrader_restituteConfirmDescription, machine,
                MoneyText.Paid(rent), KrText.restitute, MachineUnloadMode.Restitute);
            return;
        }
        if (machine.machineExistence != Purchased) return;
        if (KrMissionManager.isStartTutorialActive)
        {
            KrUIWindowController.ShowMessageWindow(KrText.cantSellMissionMachines);
            return;
        }
        string load = KrMachineLoad.TellValue(machine);
        if (load.Length == 0) Store();
        else
            KrUIWindowController.ShowConfirmWindow(KrText.storeMachineHeader.Translate(), KrText.storeMachineText.Translate() + load, Store,
                null, KrText.yes.Translate(), KrText.no.Translate());

        void Store()
        {
            Unload(machine, MachineUnloadMode.Store);
            Refresh();
        }
    }

    private static void Unload(KrMachine.MachineData machine, MachineUnloadMode mode) =>
        Fleet.UnloadMachine(machine.machineID, mode, out _, KrMachine.UnloadTime.Instant);

    private void Ask(KrText header, KrText text, KrMachine.MachineData machine, string amount, KrText accept, MachineUnloadMode mode) =>
        KrUIWindowController.ShowConfirmWindow(new KrUIConfirmWindow.KrUIConfirmWindowData(
            header.Translate(),
            text.Translate(KrUIHelper.GetColoredMachineName(machine.machineID), amount) + KrMachineLoad.TellValue(machine), () =>
            {
                Unload(machine, mode);
                Refresh();
            }, null, accept.Translate(), KrText.cancel.Translate()) { useSecureConfirm = true });

    private void SendHome(KrMachine.MachineData machine)
    {
        string name = KrUIHelper.GetColoredMachineName(machine.machineID);
        KrUIWindowController.ShowConfirmWindow(KrText.fleet_homeHeader.Translate(), KrText.fleet_homeText.Translate(name), () =>
        {
            if (!machine.machineInstance || !machine.machineInstance.ResetToHomebase()) return;
            KrAnalytics.LogVehicleResetToHomebase(machine.machineID.ToString());
            KrUIWindowController.ShowMessageWindow(KrText.MachineWasReset.Translate(name), 3);
            Refresh();
        }, null, KrText.fleet_home.Translate(), KrText.cancel.Translate());
    }

    /// <summary>Whoever works through the list by gamepad stays at the machine.</summary>
    private void Refresh()
    {
        if (!IsOpen) return;
        if (tabs.Object.ActiveSelf && !HasPages) tabs.BeginAnew(); // so few are left that they need none
        tabs.Object.SetActive(HasPages);
        KrUICard<KrMachine.MachineData>? card = SelectedCard;
        Show(Scroller.ScrollRect.HorizontalPosition, card ? card.Item : null);
    }

    /// <summary>Shows the selected machine in the hall.</summary>
    public void Act()
    {
        if (SelectedCard is { } card) OpenHall(card.Item);
    }

    private static void OpenHall(KrMachine.MachineData? machine) => KrUIManager.Instance.vehicleHallController.OpenVehicleHall(machine);
}
