using Kr.Localization;
using Kr.Persistence;
using Kr.UI;
using static Kr.UI.KrUIScreen;

[assembly: MenuScreen<KrUICompanyMenu, KrUICompanyScreenManagement>(ScreenType.ManagementSelection, above: ScreenType.CompanySelection)]

namespace Kr.UI;

/// <summary>The way to accounts, home bases and staff.</summary>
public sealed class KrUICompanyScreenManagement : KrUISelectionScreen
{
    protected override KrText Title => KrText.company_management;

    protected override IReadOnlyList<Way> Ways { get; } =
    [
        new(ScreenType.Finances, "x50_Icons_Money", KrText.Finances, DescribeMonth),
        new(ScreenType.HomebaseExtension, "x50_Icons_Homebase", KrText.extensions_title, DescribeExtensions),
        new(ScreenType.Staff, "x50_Icons_Credits", KrText.staff_title, DescribeStaff),
    ];

    private static KrProfile.PlayerData Company => KrProfileManager.ActiveProfile.Data;

    private static string DescribeMonth() => KrText.management_month.Translate(KrUIHelper.GetMoneyString(
        Company.CurrentSheet.AccountBalance, KrUIHelper.KrColorFormat.Auto, unsigned: false, showCurrencySymbol: true));

    private static string DescribeExtensions() =>
        KrText.management_extensions.Translate(Company.WorkshopsBuilt + Company.GasstationsBuilt, Company.AllHomeBaseExtensions.Count);

    private static string DescribeStaff() => KrText.management_staff.Translate(Company.Employees);
}
