using Kr.Localization;

namespace Kr.UI;

/// <summary>The tips that the player reads while the game loads.</summary>
public sealed class KrTooltipData(params KrText[] tips)
{
    public string GetRandomTip() => tips.Length == 0 ? "" : tips[Random.Shared.Next(tips.Length)].Translate();
}
