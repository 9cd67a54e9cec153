namespace Kr.UI;

public partial class KrUICompanyScreenFinance
{
    /// <summary>Which month is shown first: 0 is the running one, 1 the last that has ended.</summary>
    public static int startSheetOffset;
}
