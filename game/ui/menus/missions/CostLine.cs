using Kr.Localization;

namespace Kr.UI;

/// <summary>A line that tells beside a mission's pay what that costs. Where there is nothing to pay it is away.</summary>
internal sealed class CostLine
{
    public const float Height = 36;

    private const float AmountShare = 0.4f;

    private readonly SceneObject line;
    private readonly Text amount;

    public CostLine(Kit card, Area place, KrText name)
    {
        Kit kit = card.Group(place, "Cost");
        line = kit.Parent;
        amount = kit.Label(place.CutRight(place.Width * AmountShare, 12), "", Lettering.SmallStrong, Palette.Text, TextAlign.Right);
        kit.Label(place, name, Lettering.Small, Palette.SoftText);
    }

    public void Show(float cost)
    {
        line.SetActive(cost > 0);
        amount.Content = MoneyText.Plain(cost);
    }
}
