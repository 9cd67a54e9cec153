using Kr.Localization;
using Kr.Persistence;
using Kr.UI;
using static Kr.UI.KrUIScreen;

[assembly: MenuScreen<KrUICompanyMenu, KrUICompanyScreenExtensions>(ScreenType.HomebaseExtension, above: ScreenType.ManagementSelection)]

namespace Kr.UI;

/// <summary>What can be built at each home base.</summary>
public sealed class KrUICompanyScreenExtensions : KrUIScreen
{
    private static readonly KrEVOStage[] stages = [KrEVOStage.EVO1, KrEVOStage.EVO2, KrEVOStage.EVO3];

    private readonly List<KrUIHomebaseExtensionElement> elements = [];
    private readonly List<KrUIText> bases = [];
    private PageFrame frame = null!;

    public override void InitScreen()
    {
        frame = PageFrame.BesideRooms(this, KrText.extensions_title);
        Area names = frame.Place.CutTop(44, 12);
        Area[] heads = names.Columns(stages.Length, 24);
        Area upper = frame.Place.CutTop((frame.Place.Height - 24) / 2, 24);
        Area[] workshops = upper.Columns(stages.Length, 24);
        Area[] gasStations = frame.Place.Columns(stages.Length, 24);
        for (int i = 0; i < stages.Length; i++)
        {
            bases.Add(frame.Kit.Label<KrUIText>(heads[i], "", Lettering.Strong, Palette.Blue));
            elements.Add(KrUIHomebaseExtensionElement.Build(frame.Kit, workshops[i], Refresh));
            elements.Add(KrUIHomebaseExtensionElement.Build(frame.Kit, gasStations[i], Refresh));
        }
        NavigationStartElement = elements[0].Button;
    }

    private void Refresh() => RefreshScreen(immediate: true);

    public override void FillScreen()
    {
        frame.ShowKeys(("A", KrText.UILegend_Confirm));
        for (int i = 0; i < stages.Length; i++)
        {
            int upkeep = KrEconomyManager.Instance.GetHomebaseMaintainingCost(stages[i]);
            string cost = upkeep == 0 ? KrText.extensions_noUpkeep.Translate()
                : KrText.homebaseExtension_MonthlyCost.Translate(MoneyText.Plain(upkeep));
            bases[i].Content = Written.Labelled(KrTextManager.GetTranslation(KrLocationManager.GetHomebaseID(stages[i])), cost);
            List<KrHomebaseExtension> own = KrProfileManager.ActiveProfile.Data.GetExtensions(stages[i]);
            elements[2 * i].Show(own[0]);
            elements[2 * i + 1].Show(own[1]);
        }
    }
}
