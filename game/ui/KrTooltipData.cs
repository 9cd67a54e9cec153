using Kr.Localization;

namespace Kr.UI;

/// <summary>The tips that the player reads while the game loads.</summary>
public sealed class KrTooltipData(params KrText[] tips)
{
    private static readonly FastRandom rnd = new();

    public string GetRandomTip() => tips.Length == 0 ? "" : tips[rnd.Next(tips.Length)].Translate();
}
