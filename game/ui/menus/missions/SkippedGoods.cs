using Kr.Localization;
using Kr.Mission;

namespace Kr.UI;

/// <summary>The goods that are built in for a player who skips a step: his own that stand about in the world, and new ones.</summary>
internal static class SkippedGoods
{
    /// <summary>A line for what he has and one for what is bought; nothing where the step needs no goods of his.</summary>
    public static string Describe(KrSubmission step)
    {
        var taken = new List<string>();
        var bought = new List<string>();
        float price = 0;
        foreach ((string cargo, int wanted) in WantedCargo.In(step))
        {
            int own = Math.Min(wanted, KrCargoManager.Instance.GetCargosById(cargo, excludeMissionObjects: true).Count);
            if (own > 0) taken.Add(Tell(cargo, own));
            if (own == wanted) continue;
            bought.Add(Tell(cargo, wanted - own));
            price += KrEconomyManager.Instance.GetTotalCargoPrice(cargo, wanted - own);
        }
        string text = taken.Count > 0 ? "\n" + KrText.missions_skipTakes.Translate(Written.List(taken)) : "";
        return bought.Count == 0 ? text
            : $"{text}\n{KrText.missions_skipBuys.Translate(Written.List(bought), MoneyText.Plain(price))}";
    }

    private static string Tell(string cargo, int count) => $"{count} × {KrTextManager.GetTranslation(cargo)}";
}
