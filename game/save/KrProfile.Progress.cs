using Kr.Sound;
using Kr.UI;

namespace Kr.Persistence;

public sealed partial class KrProfile
{
    /// <summary>More than this is never taken from the player at once.</summary>
    public const int LARGEST_CHARGE = 10_000_000;

    /// <summary>
    /// Gives or takes money. Never refuses: the account stops at 0, so a seller makes sure first that the player can pay.
    /// </summary>
    public void AdjustPlayerMoney(int amount)
    {
        if (amount < -LARGEST_CHARGE)
        {
            Log.Error("Reducing an unrealistic amount of money! There is possibly something wrong!");
            amount = 0;
        }
        PlayerStats stats = Data.PlayerStats;
        Data.money = Math.Max(0, KrMoney.Add(Data.money, amount));
        if (amount > 0)
        {
            stats.overallEarnedMoney = KrMoney.Add(stats.overallEarnedMoney, amount);
            KrSoundManager.PlayUISound(KrUISoundId.CASH_IN);
        }
        else stats.overallSpentMoney = KrMoney.Add(stats.overallSpentMoney, -amount);

        if (Data.money > stats.maximumBalance)
        {
            stats.maximumBalance = Data.money;
            KrAchievementManager.SetAchievementValue(KrAchievements.MaxAccountBalance, Data.money);
        }
        else if (Data.money < stats.minimumBalance) stats.minimumBalance = Data.money;
        KrUIManager.UpdatePlayerMoney(amount);
    }

    /// <summary>Gives or takes money, and notes on the month's sheet what for: so the account and the sheets agree.</summary>
    /// <param name="amount">Below 0 for an expense.</param>
    public void Book(TransactionItem item, int amount)
    {
        AdjustPlayerMoney(amount);
        Data.CurrentSheet.Add(amount < 0 ? TransactionCategory.OneTimeExpense : TransactionCategory.OneTimeRevenue, item, amount);
    }

    public void Spend(TransactionItem item, int price, KrAnalytics.MoneySpentCategory reason)
    {
        Book(item, -price);
        KrAnalytics.LogMoneySpent(reason, price);
    }

    /// <summary>Experience only grows; an amount below 0 changes nothing.</summary>
    public void AdjustPlayerExperience(int amount)
    {
        if (amount > 0) Data.Experience = KrMoney.Add(Data.Experience, amount);
    }

    /// <summary>Turns earned money into points of the leaderboard.</summary>
    public void AdjustPlayerHighscore(int earnedMoney) =>
        Data.Highscore = KrMoney.Add(Data.Highscore, KrGameServices.GetScoreForMoneyValue(earnedMoney));
}
