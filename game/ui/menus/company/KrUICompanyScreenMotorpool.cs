using Kr.Localization;
using Kr.MachineSystem;
using Kr.Persistence;
using Kr.UI;
using static Kr.MachineSystem.KrMachineExistence;
using static Kr.UI.KrUIScreen;

[assembly: MenuScreen<KrUICompanyMenu, KrUICompanyScreenMotorpool>(ScreenType.Motorpool, above: ScreenType.CompanySelection)]

namespace Kr.UI;

/// <summary>The company's machines, three cards at a time: driven, stored, taken out, bought and sold from here.</summary>
public class KrUICompanyScreenMotorpool : KrUICardsScreen<KrMachine.MachineData>, IPagedScreen
{
    private static readonly (KrText Name, Func<KrMachine.MachineData, bool> Shows)[] pages =
    [
        (KrText.fleet_own, static machine => machine.ShowInMotorPool),
        (KrText.fleet_inHall, static machine => machine.machineExistence == Stored),
        (KrText.fleet_atTrader,
            static machine => machine.machineExistence == None && machine.ShowInVehicleTrader
                && Resources.Exists<Template>($"KrVehicles/{machine.machineID}")),
    ];

    protected const int OWN = 0, TRADER = 2;

    private Tabs tabs = null!;
    private Text money = null!, counts = null!, nothing = null!;
    private Legend legend = null!;
    private float cardHeight;

    private static KrMachineManager Fleet => KrMachineManager.Instance;

    /// <summary>The page that the player sees first.</summary>
    protected virtual int FirstPage => OWN;

    protected virtual KrText Title => KrText.company_motorPool;

    public override void InitScreen()
    {
        Kit kit = Kit.On(Object);
        Area page = Kit.Page;
        money = kit.Money(page, "");
        kit.PageHead<KrUIText>(ref page, "").SetLocaKey(Title);
        Area row = page.CutTop(56, 36), bottom = page.CutBottom(Kit.ButtonHeight, 20);
        tabs = kit.Tabs(row, FirstPage);
        tabs.Changed.Add(_ => Show(0));
        counts = kit.Label(row with { X = row.Right - 700, Width = 700 }, "", Lettering.Small, Palette.SoftText, TextAlign.Right);
        kit.Button(bottom with { Width = 280 }, KrText.UILegend_Back, () => menu.OnBackButton());
        legend = kit.Legend(bottom with { Y = bottom.Y + 20, Height = 52 });
        cardHeight = page.Height;
        nothing = kit.Label(page.Center(1200, 60), KrText.fleet_nothing, Lettering.Body, Palette.SoftText, TextAlign.Center);
        BuildCards(kit, new(page.X - FocusRoom, page.Y - FocusRoom, page.Width + 2 * FocusRoom, page.Height + 2 * FocusRoom));
    }

    public override void FillScreen()
    {
        tabs.SetNames([.. from page in pages select page.Name.Translate()], FirstPage == OWN ? tabs.Chosen : FirstPage);
        legend.Set(("A", KrText.UILegend_Confirm.Translate()), ("X", KrText.fleet_store.Translate()), ("Y", KrText.fleet_sell.Translate()),
            ("B", KrText.UILegend_Back.Translate()));
        Show(0);
    }

    public override KrUIRecyclingScrollerCellView GetCellView(KrUIRecyclingScroller scroller, int dataIndex, int cellIndex)
    {
        KrUICardMachine card = scroller.GetCellView("machine", MakeCard);
        card.SetItem(items[dataIndex]);
        return card;
    }

    private KrUICardMachine MakeCard(SceneObject parent)
    {
        KrUICardMachine card = KrUICardMachine.Build(parent, cardHeight);
        card.Chosen = Use;
        card.Storing = Store;
        card.Selling = AskToSell;
        return card;
    }

    public void TurnPage(int by) => tabs.Step(by);

    /// <summary>Lists the machines of the chosen page anew; the one that is driven comes first.</summary>
    private void Show(float from)
    {
        items.Clear();
        items.AddRange(Fleet.AllMachineData.Where(pages[tabs.Chosen].Shows)
            .OrderByDescending(static machine => machine == KrMachineManager.CurrentMachineData));
        nothing.Object.SetActive(items.Count == 0);
        Scroller.ReloadData(from);
        ShowNumbers();
        NavigationStartElement = Scroller.ActiveCellViews is [KrUICardMachine first, ..] ? first.Button : null;
        if (IsOpen && EventSystem.ShowsFocus && NavigationStartElement) NavigationStartElement.Select();
    }

    private void ShowNumbers()
    {
        money.Content = KrUIHelper.GetMoneyString(KrProfileManager.ActiveProfile.PlayerMoney, KrUIHelper.KrColorFormat.Disabled,
            unsigned: false, showCurrencySymbol: false);
        counts.Content = KrText.fleet_counts.Translate(Fleet.machineHandler.ActiveMachinesCount(), KrMachineManager.MAX_MACHINE_COUNT,
            Fleet.StoredMachineData.Count);
    }

    /// <summary>What the card's large button offers.</summary>
    private void Use(KrMachine.MachineData machine)
    {
        if (machine.machineExistence == None) AskToBuy(machine);
        else if (machine.machineExistence == Stored)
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

    private static string Home => KrLocationManager.GetHomebaseID(KrEVOStage.None);

    private void AskToBuy(KrMachine.MachineData machine)
    {
        if (!machine.IsUnlocked)
        {
            KrUIWindowController.ShowConfirmWindow(machine.GetMissingRequirements());
            return;
        }
        Ask(KrText.fleet_buyHeader, KrText.fleet_buyText, machine, KrEconomyManager.Instance.GetMachinePrice(machine.machineID),
            KrUIHelper.KrColorFormat.Negative, KrText.fleet_buy, () => Fleet.BuyVehicle(machine.machineID, Home));
    }

    private void AskToSell(KrMachine.MachineData machine) => Ask(KrText.fleet_sellHeader, KrText.fleet_sellText, machine,
        KrEconomyManager.Instance.GetMachineResellingValue(machine.machineID), KrUIHelper.KrColorFormat.Positive, KrText.fleet_sell,
        () => Unload(machine, MachineUnloadMode.Sell));

    private void Store(KrMachine.MachineData machine)
    {
        if (machine.machineExistence != Purchased) return;
        Unload(machine, MachineUnloadMode.Store);
        Refresh();
    }

    private static void Unload(KrMachine.MachineData machine, MachineUnloadMode mode) =>
        Fleet.UnloadMachine(machine.machineID, mode, out _, KrMachine.UnloadTime.Instant);

    private void Ask(KrText header, KrText text, KrMachine.MachineData machine, float amount, KrUIHelper.KrColorFormat color, KrText accept,
        Action act) =>
        KrUIWindowController.ShowConfirmWindow(header.Translate(),
            text.Translate(KrUIHelper.GetColoredMachineName(machine.machineID),
                KrUIHelper.GetMoneyString(KrMoney.Round(amount), color, unsigned: true, showCurrencySymbol: true)),
            () =>
            {
                act();
                Refresh();
            }, null, accept.Translate(), KrText.cancel.Translate());

    private void Refresh() { if (IsOpen) Show(Scroller.ScrollRect.HorizontalPosition); }

    /// <summary>Y offers to sell the selected machine.</summary>
    public void SellSelected()
    {
        if (SelectedCard is { } card && card && card.Item is { IsOwnedByPlayer: true } machine) AskToSell(machine);
    }
}
