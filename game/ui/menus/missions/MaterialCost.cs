using Kr.Localization;
using Kr.Mission;

namespace Kr.UI;

/// <summary>A line that tells beside a mission's pay what its material costs. Missions that need none do without it.</summary>
internal sealed class MaterialCost
{
    public const float Height = 36;

    private const float AmountShare = 0.4f;

    private readonly SceneObject line;
    private readonly Text amount;

    public MaterialCost(Kit card, Area place)
    {
        Kit kit = card.Group(place, "Material");
        line = kit.Parent;
        amount = kit.Label(place.CutRight(place.Width * AmountShare, 12), "", Lettering.SmallStrong, Palette.Text, TextAlign.Right);
        kit.Label(place, KrText.missions_cargo, Lettering.Small, Palette.SoftText);
    }

    public void Show(KrMissionMetaData mission)
    {
        float cost = MissionNeeds.MaterialCostOf(mission);
        line.SetActive(cost > 0);
        amount.Content = MoneyText.Plain(cost);
    }
}
