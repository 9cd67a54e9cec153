/*
 * Lays out one button per kind of work and keeps the player's pick in the static Chosen, which
 * outlives the page. InitScreen builds the buttons once in the order of jobs; FillScreen then
 * writes their labels and highlights the current pick. The trader page reads Chosen to choose
 * which machines it offers.
 */
using Kr.Localization;
using Kr.MachineSystem;
using Kr.UI;
using static Kr.MachineSystem.KrMachineCategory;
using static Kr.UI.KrUIScreen;

[assembly: MenuScreen<KrUILocationMenu, KrUILocationScreenVehicleFilter>(ScreenType.VehicleFilter, above: ScreenType.VehicleTrader)]

namespace Kr.UI;

/// <summary>What the dealer's machines shall be able to do.</summary>
public sealed class KrUILocationScreenVehicleFilter : KrUIScreen
{
    private const int Columns = 4;
    private const float Gap = 16;

    /// <summary>
    /// A button's index in buttons is its job's index here, so this order is also the order on the
    /// page.
    /// </summary>
    private static readonly KrMachineCategory[] jobs =
    [
        None, Excavator, FrontLoader, Blade, TransportSoil, TransportGoods, TransportVehicle, TransportConcrete, TransportAsphalt, Hook,
        ForkLift, PourConcrete, Paving, CompactingSoil, CompactingAsphalt, Milling, Ripping, RotaryDrill, Coupling,
    ];

    private readonly List<KrUIButton> buttons = [];
    private PageFrame frame = null!;

    /// <summary>None for all machines.</summary>
    public static KrMachineCategory Chosen { get; internal set; } = None;

    public override void InitScreen()
    {
        frame = PageFrame.OfFullWidth(this, KrText.trader_filterTitle, () => menu.OnBackButton());
        // Rounds up so that a part-filled last row counts: 19 jobs in 4 columns give (19 + 3) / 4
        // = 5 rows.
        int rows = (jobs.Length + Columns - 1) / Columns;
        float height = MathF.Min(120, (frame.Place.Height - (rows - 1) * Gap) / rows);
        Area[] columns = frame.Place.Columns(Columns, Gap);
        for (int i = 0; i < jobs.Length; i++)
        {
            KrMachineCategory job = jobs[i];
            // The integer division comes first and gives the row: i = 6 lands in column 2, row 1,
            // counted from 0.
            Area place = columns[i % Columns] with { Y = frame.Place.Y + i / Columns * (height + Gap), Height = height };
            string icon = job == None ? "x50_Icons_Vehicle" : KrUIMachineFunctionsItem.IconOf(job).ToString();
            KrUIButton button = frame.Kit.Button<KrUIButton>(place, "", () => Choose(job), icon: icon);
            button.Object.Name = job.ToString();
            buttons.Add(button);
        }
    }

    public override void FillScreen()
    {
        frame.ShowKeys(("A", KrText.UILegend_Confirm));
        for (int i = 0; i < jobs.Length; i++)
        {
            buttons[i].textLabel!.Content = jobs[i] == None ? KrText.trader_all.Translate()
                : KrMachine.MachineData.FunctionCategory.GetCategoryLocaKey(jobs[i]).Translate();
            buttons[i].Get<ControlLook>()!.SetRank(jobs[i] == Chosen ? Rank.Main : Rank.Other);
        }
        // Chosen must be one of jobs; for any other value IndexOf gives -1 and the lookup throws.
        NavigationStartElement = buttons[Array.IndexOf(jobs, Chosen)];
    }

    private void Choose(KrMachineCategory job)
    {
        Chosen = job;
        ShowPreviousScreen();
    }
}
