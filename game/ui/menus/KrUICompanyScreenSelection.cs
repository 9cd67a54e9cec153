/*
 * Shows the company's name, money and six figures beside the current machine, with a button that
 * leads to the motor pool. InitScreen lays out the empty controls and FillScreen writes the values
 * into them, so it must run after InitScreen. The labels, the rows and the values are matched by
 * position alone.
 */
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Persistence;

namespace Kr.UI;

/// <summary>How the company stands, and which machine the player has left for the office.</summary>
public sealed class KrUICompanyScreenSelection : KrUIScreen
{
    /// <summary>
    /// The order is shared with the values in FillScreen: a new label needs its value at the same
    /// index there, and InitScreen adds a row for it by itself.
    /// </summary>
    private static readonly KrText[] names =
    [
        KrText.playerLevel, KrText.stats_overallTime, KrText.stats_overallEarnedMoney, KrText.stats_overallSpentMoney, KrText.fleet_atWork, KrText.fleet_inHall,
    ];

    private readonly List<KrUILabelPair> rows = [];
    private Text company = null!, money = null!, machineName = null!, machineKind = null!;
    private Image picture = null!;
    private Legend legend = null!;

    public override void InitScreen()
    {
        Kit kit = Kit.On(Object);
        Area page = KrUICompanyMenu.PagePlace;
        // Placed while the page is still whole, because PageHead takes its strip off the page by
        // reference.
        money = kit.Money(page, "");
        company = kit.PageHead(ref page, "");
        // The name comes from the profile; as plain text, any mark-up in it is shown as written.
        company.IsRich = false;
        legend = kit.Legend(page.CutBottom(52, 32));
        // Fixes one height for both cards: the facts take 678 of the width, the machine what is
        // left after a gap of 24. More rows would have to fit into these 560.
        page = page with { Height = 560 };
        Area facts = page.CutLeft(678, 24);
        Kit card = kit.Card(facts);
        Area inside = facts.Inset(28, 28);
        for (int i = 0; i < names.Length; i++)
        {
            rows.Add(KrUILabelPair.Build(card, inside.CutTop(KrUILabelPair.Height, 12)));
            rows[i].SetBackgroundColor(i % 2 == 0 ? KrUIHelper.COLOR_TRANSPARENT : KrUIHelper.COLOR_WHITE_10);
        }
        BuildMachine(kit.Card(page), page);
    }

    private void BuildMachine(Kit card, Area place)
    {
        picture = card.Picture(null, place.CutTop(330), Kit.Corner);
        picture.IsPointerTarget = false;
        Area inside = place.Inset(28, 20), button = inside.CutBottom(Kit.ButtonHeight, 8);
        machineName = card.Label(inside.CutTop(46), "", Lettering.Heading, Palette.Text);
        machineKind = card.Label(inside.CutTop(34), "", Lettering.Small, Palette.SoftText);
        // The button is also where navigation by keys or gamepad starts on this screen.
        NavigationStartElement = card.Button(button, KrText.company_motorPool, () => menu.ShowScreen(ScreenType.Motorpool), icon: "x50_Icons_Vehicle");
    }

    public override void FillScreen()
    {
        KrProfile profile = KrProfileManager.ActiveProfile;
        KrMachineManager fleet = KrMachineManager.Instance;
        // A company without a name goes by the general title.
        company.Content = profile.companyName.Length > 0 ? profile.companyName : KrText.company_title.Translate();
        money.Content = KrUIHelper.GetMoneyString(profile.PlayerMoney, KrUIHelper.KrColorFormat.Disabled, unsigned: false, showCurrencySymbol: false);
        string[] values =
        [
            profile.PlayerLevel.ToString(), KrUIStartScreenProfileDetails.GetFormattedTimeString(profile.TotalPlayedTime),
            Money(profile.Data.PlayerStats.overallEarnedMoney), Money(profile.Data.PlayerStats.overallSpentMoney),
            $"{fleet.machineHandler.ActiveMachinesCount()}/{KrMachineManager.MAX_MACHINE_COUNT}", fleet.StoredMachineData.Count.ToString(),
        ];
        for (int i = 0; i < rows.Count; i++) rows[i].SetPair(names[i].Translate(), values[i]);
        ShowMachine();
        legend.Set(("A", KrText.UILegend_Confirm.Translate()), ("B", KrText.company_stay.Translate()));
    }

    /// <summary>
    /// The totals are long but the formatter is given an int. Larger sums stop at 2,147,483,647;
    /// without the limit 3,000,000,000 would wrap round to a negative amount.
    /// </summary>
    private static string Money(long amount) => KrUIHelper.GetMoneyString((int)Math.Min(amount, int.MaxValue), KrUIHelper.KrColorFormat.Disabled, unsigned: true, showCurrencySymbol: true);

    private void ShowMachine()
    {
        // Without a current machine the picture and both labels stay as they are.
        if (KrMachineManager.CurrentMachineData is not { } machine) return;
        picture.Show(Pictures.Find($"UI/Machines/{machine.machineID}"));
        machineName.Content = KrTextManager.GetTranslation(machine.machineID);
        machineKind.Content = KrTextManager.GetTranslation(machine.machineClass);
    }
}
