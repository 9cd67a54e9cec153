using Kr.Localization;
using Kr.MachineSystem;
using Kr.Persistence;
using Kr.UI;
using static Kr.UI.KrUIScreen;

[assembly: MenuScreen<KrUICompanyMenu, KrUICompanyScreenSelection>(ScreenType.CompanySelection)]

namespace Kr.UI;

/// <summary>How the company stands, and which machine the player has left for the office.</summary>
public sealed class KrUICompanyScreenSelection : KrUIScreen
{
    private const int ROWS = 9;

    private readonly List<KrUILabelPair> rows = [];
    private Text company = null!, money = null!;
    private MachineSheet machine = null!;
    private Legend legend = null!;

    public override void InitScreen()
    {
        Kit kit = Kit.On(Object);
        Area page = KrUICompanyMenu.PagePlace;
        money = kit.Money(page, "");
        company = kit.PageHead(ref page, "");
        company.IsRich = false;
        legend = kit.Legend(page.CutBottom(52, 32));
        Area facts = page.CutLeft(678, 24);
        Kit card = kit.Card(facts);
        Area inside = facts.Inset(28, 28);
        float step = (inside.Height + 12) / ROWS;
        for (int i = 0; i < ROWS; i++)
        {
            rows.Add(KrUILabelPair.Build(card, inside with { Y = inside.Y + i * step, Height = KrUILabelPair.Height }));
            rows[i].SetBackgroundColor(i % 2 == 0 ? KrUIHelper.COLOR_TRANSPARENT : KrUIHelper.COLOR_WHITE_10);
        }
        BuildMachine(kit.Card(page), page);
    }

    private void BuildMachine(Kit card, Area place)
    {
        Area button = place.CutBottom(Kit.ButtonHeight + 28).Inset(28, 0) with { Height = Kit.ButtonHeight };
        NavigationStartElement = card.Button(button, KrText.company_motorPool, () => menu.ShowScreen(ScreenType.Motorpool),
            icon: "x50_Icons_Vehicle");
        machine = new MachineSheet(card, ref place);
    }

    public override void FillScreen()
    {
        KrProfile profile = KrProfileManager.ActiveProfile;
        company.Content = profile.companyName.Length > 0 ? profile.companyName : KrText.company_title.Translate();
        money.Content = KrUIHelper.GetMoneyString(profile.PlayerMoney, KrUIHelper.KrColorFormat.Disabled, unsigned: false,
            showCurrencySymbol: false);
        List<KrProfile.PlayerStats.StatsWrapper<string>> stats = profile.Data.PlayerStats.GetPlayerStats();
        for (int i = 0; i < ROWS; i++) rows[i].SetPair(stats[i].id.Translate(), stats[i].value);
        if (KrMachineManager.CurrentMachineData is { } driven) machine.Show(driven);
        legend.Set(("A", KrText.UILegend_Confirm.Translate()), ("B", KrText.company_stay.Translate()));
    }
}
