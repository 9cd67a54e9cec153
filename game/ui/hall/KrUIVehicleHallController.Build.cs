using Kr.Localization;
using Kr.MachineSystem;
using Kr.Persistence;

namespace Kr.UI;

// The hall's own page: who stands there, and what is to be read and done.
public partial class KrUIVehicleHallController
{
    private const float SheetWidth = 620;
    private const int StatisticsRows = 3;

    private readonly List<KrUILabelPair> statistics = [];
    private CanvasGroup group = null!;
    private Text title = null!;
    private Text kind = null!;
    private Text count = null!;
    private SceneObject sheet = null!;
    private KrUIMachineFunctions functions = null!;
    private Bar conditionBar = null!;
    private Text condition = null!;
    private Text upkeep = null!;
    private Text value = null!;
    private Text figures = null!;
    private Text info = null!;
    private KrUIButton repair = null!;
    private KrUIButton next = null!;
    private KrUIButton trader = null!;
    private Legend legend = null!;

    private void Build()
    {
        Drawing shade = Kit.ShadeBelow(Object, 700, 1080, 0.75f);
        shade.IsPointerTarget = false;
        Kit page = Kit.On(Object);
        group = page.Fader;
        Area place = Kit.Page;
        Image area = page.Plate(place, Color.Clear, 0, "Turn");
        area.Object.Add<DragArea>().Dragged.Add(by => Turn(-by.X * DragSpeed));
        MoneyDisplay.Build(page, place);
        title = page.PageHead(ref place, "");
        kind = page.Label(place.CutTop(40, 20), "", Lettering.Body, Palette.SoftText);
        Area bottom = place.CutBottom(Kit.ButtonHeight, 24);
        legend = page.Legend(bottom with { X = bottom.X + 1200, Width = bottom.Width - 1200 });
        BuildButtons(page, bottom);
        BuildSheet(page, place.CutRight(SheetWidth));
    }

    private void BuildButtons(Kit page, Area row)
    {
        page.Button(row.CutLeft(240, 24), KrText.UILegend_Back, Leave);
        BuildArrow(page, row.CutLeft(Kit.ButtonHeight, 12), -1, "Previous", "xbox_bumper_left");
        count = page.Label(row.CutLeft(120, 12), "", Lettering.Strong, Palette.Text, TextAlign.Center);
        next = BuildArrow(page, row.CutLeft(Kit.ButtonHeight, 24), 1, "Next", "xbox_bumper_right");
        page.Button(row.CutLeft(300, 24), KrText.hall_sheet, ToggleSheet, icon: "x50_Icons_Info", key: "Y");
        trader = page.Button(row.CutLeft(300), KrText.VehicleTrader, VisitTrader, icon: "x50_Icons_VehicleTrader");
    }

    private KrUIButton BuildArrow(Kit page, Area at, int by, string name, string padIcon)
    {
        KrUIButton arrow = page.IconButton<KrUIButton>(at, "x34_Icons_Arrow", () => Step(by), turn: by < 0 ? 180 : 0);
        arrow.Object.Name = name;
        KeyCap.Put(page, at.MiddleX, at.Bottom + 4, KeyCode.None, padIcon);
        return arrow;
    }

    private void BuildSheet(Kit page, Area place)
    {
        Kit card = page.Card(place, "Data sheet");
        sheet = card.Parent;
        Area inside = place.Inset(36, 28);
        repair = card.Button<KrUIButton>(inside.CutBottom(Kit.ButtonHeight, 20), "", AskToRepair, Rank.Main, "x50_Icons_RepairSpeed", "X");
        repair.Object.Name = "Repair";
        Area state = inside.CutTop(44, 8);
        card.Icon("x50_Icons_RepairSpeed", state.X + 18, state.MiddleY, 34, Palette.SoftText);
        condition = card.Label(state.CutRight(110), "", Lettering.Strong, Palette.Text, TextAlign.Right);
        conditionBar = card.Bar(new(state.X + 52, state.MiddleY - 8, state.Width - 64, 16), 1, Palette.Lime);
        upkeep = card.Pair(inside.CutTop(44), "x50_Icons_UpkeepCost", KrText.trader_upkeep);
        value = card.Pair(inside.CutTop(44, 12), "x50_Icons_Money", KrText.hall_value);
        functions = KrUIMachineFunctions.Build(card, inside.CutTop(64, 12), places: 6);
        functions.Get<HorizontalLayout>()!.Alignment = new(0, 0.5f);
        figures = card.Label(inside.CutTop(36, 12), "", Lettering.SmallStrong, Palette.Text);
        figures.MinSize = MachineSheet.SmallestKind;
        for (int i = 0; i < StatisticsRows; i++)
            statistics.Add(KrUILabelPair.Build(card, inside.CutTop(48).Inset(-KrUILabelPair.Margin, 0), valueShare: 0.4f));
        inside.CutTop(12);
        info = card.Paragraph(inside, "", Lettering.Small, Palette.SoftText);
    }

    private void ShowMachine(KrMachine.MachineData machine)
    {
        KrEconomyManager economy = KrEconomyManager.Instance;
        legend.Set(("A", KrText.UILegend_Confirm.Translate()), ("R", KrText.trader_turn.Translate()),
            ("B", KrText.UILegend_Back.Translate()));
        title.Content = KrTextManager.GetTranslation(machine.machineID);
        kind.Content = machine.KindName;
        count.Content = $"{shown + 1}/{machines.Count}";
        conditionBar.Jump(machine.MachineCondition);
        conditionBar.Color = machine.MachineCondition switch { > 0.6f => Palette.Lime, > 0.3f => Palette.Yellow, _ => Palette.BrightRed };
        condition.Content = Written.Percent(machine.MachineCondition);
        upkeep.Content = MoneyText.Plain(economy.GetMachineMaintenanceCosts(machine.machineID, fullHealth: false));
        value.Content = MoneyText.Plain(economy.GetMachineResellingValue(machine.machineID));
        functions.SetupSprites(machine.functionCategories, showWorkingHeight: true);
        figures.Content = "";
        KrMachineFigures.Await([machine], () =>
        {
            if (machines.Count > 0 && Machine == machine) figures.Content = KrMachineFigures.Describe(machine);
        });
        info.Content = machine.machineInfo == KrText.Undefined ? "" : machine.machineInfo.Translate();
        ShowStatistics(machine);
        ShowRepair(machine);
    }

    private void ShowStatistics(KrMachine.MachineData machine)
    {
        List<KrProfile.PlayerStats.StatsWrapper<string>> rows =
            KrProfileManager.ActiveProfile.Data.PlayerStats.GetMachineStats(machine.machineID);
        for (int i = 0; i < StatisticsRows; i++)
        {
            statistics[i].Object.SetActive(i < rows.Count);
            if (i < rows.Count) statistics[i].SetPair(rows[i].id.Translate(), rows[i].value);
        }
    }

    private void ShowRepair(KrMachine.MachineData machine)
    {
        int price = KrMoney.Round(KrEconomyManager.Instance.GetMachineRepairCosts(machine.machineID));
        bool isWorn = machine.IsWorn, isStored = machine.machineExistence == KrMachineExistence.Stored;
        repair.textLabel!.Content = !isWorn ? KrText.hall_asNew.Translate()
            : isStored ? KrText.hall_repairFor.Translate(MoneyText.Plain(price)) : KrText.hall_storeFirst.Translate();
        repair.SetEnabled(isWorn && isStored, keepFunctionalityActive: isWorn);
        KeepSelection();
    }

    private void ShowSheet(bool isOpen)
    {
        sheet.SetActive(isOpen);
        KeepSelection();
    }

    /// <summary>What was selected may have gone, or do nothing any more.</summary>
    private void KeepSelection()
    {
        SceneObject? selected = EventSystem.Current ? EventSystem.Current.Selected : null;
        bool isKept = selected && selected.ActiveInHierarchy && selected.Transform.IsChildOf(Transform)
            && selected.Get<Selectable>() is { IsInteractable: true };
        if (!isKept) SelectStart();
    }

    /// <summary>Nobody is led to a button that does nothing.</summary>
    internal void SelectStart()
    {
        if (!Object.ActiveSelf) return;
        KrUIButton start = sheet.ActiveSelf && repair.IsInteractable ? repair : next;
        start.Select();
    }

    public void FadeCanvas(bool show, bool instant)
    {
        group.Interactable = show;
        group.BlocksPointer = show;
        Motion.Fade(group, show ? 1 : 0, instant ? 0 : Motion.Hud);
    }
}
