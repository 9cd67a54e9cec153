/*
 * Shows the number of employees, the salary of one and of all, and two buttons to hire and to
 * fire. InitScreen builds the card, and FillScreen reads the figures anew from the active profile
 * and from the economy. Hire and Fire change the profile's data and then go through Change, which
 * saves the company and refreshes the screen, so that the figures follow.
 */
using System.Globalization;
using Kr.Localization;
using Kr.Persistence;
using Kr.UI;
using static Kr.UI.KrUIScreen;

[assembly: MenuScreen<KrUICompanyMenu, KrUICompanyScreenStaff>(ScreenType.Staff, above: ScreenType.ManagementSelection)]

namespace Kr.UI;

/// <summary>What the company's people are good for, how many there are, and what they cost.</summary>
public sealed class KrUICompanyScreenStaff : KrUIScreen
{
    private const float CardWidth = 678;
    private const float InfoHeight = 150;

    private PageFrame frame = null!;
    private Text count = null!;
    private Text salary = null!;
    private Text total = null!;
    private KrUIButton fire = null!;

    /// <summary>
    /// Looked up at every use and not stored, so the screen follows the active profile.
    /// </summary>
    private static KrProfile.PlayerData Company => KrProfileManager.ActiveProfile.Data;

    public override void InitScreen()
    {
        frame = PageFrame.BesideRooms(this, KrText.staff_title);
        Area card = frame.Place with { Width = CardWidth, Height = 560 };
        Kit kit = frame.Kit.Card(card, "Staff");
        Area place = card.Inset(36, 32);
        Area buttons = place.CutBottom(Kit.ButtonHeight, 20);
        // Two equal buttons with 24 between them: the card's 678 less 36 on both sides is 606, and
        // (606 - 24) / 2 gives 291. Hire takes what CutLeft leaves.
        fire = kit.Button(buttons.CutLeft((buttons.Width - 24) / 2, 24), KrText.staff_fire, Fire);
        NavigationStartElement = kit.Button(buttons, KrText.staff_hire, Hire);
        kit.Paragraph<KrUIText>(place.CutTop(InfoHeight, 20), "", Lettering.Body, Palette.Text).SetLocaKey(KrText.staff_info);
        Area head = place.CutTop(128, 20);
        kit.Icon("x50_Icons_Credits", head.X + 60, head.MiddleY, 112, Palette.Yellow);
        count = kit.Label(head with { X = head.X + 148, Width = head.Width - 148 }, "", Lettering.Figure, Palette.Text);
        salary = kit.Pair(place.CutTop(48), "x50_Icons_UpkeepCost", KrText.staff_salary);
        total = kit.Pair(place.CutTop(48), "x50_Icons_Money", KrText.staff_total);
    }

    public override void FillScreen()
    {
        frame.ShowKeys(("A", KrText.UILegend_Confirm));
        KrEconomyManager economy = KrEconomyManager.Instance;
        count.Content = Company.Employees.ToString(CultureInfo.InvariantCulture);
        salary.Content = MoneyText.Plain(economy.GetEmployeeSalary(1));
        // The economy is asked for the whole staff, and the salary of one is not multiplied here;
        // a rule for larger staffs therefore belongs in GetEmployeeSalary.
        total.Content = MoneyText.Plain(economy.GetEmployeeSalary(Company.Employees));
        // Nobody can be fired from an empty staff. Navigation is kept, since the player may be
        // standing on this very button when the last employee goes.
        fire.SetEnabled(Company.Employees > 0, keepNavigation: true);
    }

    private void Hire()
    {
        Company.HireEmployee();
        Change();
    }

    private void Fire()
    {
        Company.FireEmployee();
        Change();
    }

    private void Change()
    {
        // Saved after every single change, before the screen is drawn again.
        KrAdministration.SaveCompany();
        RefreshScreen(immediate: true);
    }
}
