using Kr.Core;
using Kr.Localization;
using Kr.Persistence;
using Kr.UI;

namespace Kr.Mission;

// What a step brings: its pay, once, or its material if it is given up.
public partial class KrSubmission
{
    /// <summary>Wages that it has brought in earlier runs of the mission.</summary>
    private int paidBefore;

    /// <summary>
    /// Done to its end, it has earned all its pay. Whoever skips it again, or takes a lesson again, gets only what is new.
    /// </summary>
    private bool PaysInFull => state == KrSubmissionState.Finished && !Mission.metaData.IsLesson;

    private int PaidBefore => PaysInFull ? 0 : paidBefore;

    /// <summary>The step is over, but its reward has not been paid: a save would lose it.</summary>
    internal bool IsRewardDue { get; private set; }

    /// <summary>The player works at it in this run of the mission. All others were done when he gave the mission up.</summary>
    internal bool IsChosen => Mission.SelectedSubmissions.Contains(submissionIndex);

    internal void RecallPay() => paidBefore = KrProfileManager.ActiveProfile.PaidFor(MissionID, UID);

    /// <summary>The money for what has been done up to now.</summary>
    public int GetCurrentProfit() => MaterialCosts + WageLeft;

    /// <summary>What of it the player has earned himself. The bonus for his skills counts no more.</summary>
    internal int GetOwnProfit() => PaidBefore > 0 ? WageLeft
        : Math.Max(0, GetCurrentProfit() - allConditions.Sum(static condition => condition.CostsOfOthers));

    public int GetCurrentExperience()
    {
        int experience = Math.Max(0, allConditions.Sum(ExperienceOf));
        return PaidBefore == 0 ? experience : (int)((long)experience * WageLeft / Math.Max(1, Wage));
    }

    /// <summary>With what an earlier run has brought.</summary>
    private int WholeProfit => IsChosen ? allConditions.Sum(static condition => condition.EarnedMoney) : 0;

    /// <summary>The part of it that the player has spent on goods and material, and gets back each time. A lesson gives them.</summary>
    private int MaterialCosts => Mission.metaData.IsLesson ? 0
        : Math.Min(WholeProfit, KrMoney.Round(allConditions.Sum(static task => task.CostsOfGoods + task.ValueOfBulk)));

    private int Wage => WholeProfit - MaterialCosts;

    private int WageLeft => Math.Max(0, Wage - PaidBefore);

    /// <summary>Called when the mission ends, so that the next run knows what was paid.</summary>
    internal void NotePay()
    {
        if (!IsOver || !IsChosen || IsGivenUp) return;
        KrProfileManager.ActiveProfile.NotePaid(MissionID, UID, PaysInFull ? 0 : Math.Max(Wage, paidBefore));
    }

    private static int ExperienceOf(KrMissionCondition condition)
    {
        KrMissionConditionMetaData record = condition.metaData;
        int gain = record.Profit - record.RequiredMoneyForCargos - record.customCosts;
        float experience = record.customExperience ? record.experience : gain * KrBalancingManager.MONEY_TO_XP_FACTOR;
        return (int)MathF.Ceiling(condition.OwnProgress * experience);
    }

    /// <summary>Pays for a step that is over, once.</summary>
    internal void PayDueReward()
    {
        if (!IsRewardDue) return;
        int money = GetCurrentProfit();
        if (money > 0) Pay(money, GetCurrentExperience());
        IsRewardDue = false;
    }

    private static void Pay(int money, int experience)
    {
        KrProfile profile = KrProfileManager.ActiveProfile;
        profile.Book(TransactionItem.Mission, money);
        KrAchievementManager.IncreaseAchievement(KrAchievements.MoneyEarned, money);
        profile.AdjustPlayerHighscore(money);
        KrGameServices.PostScoreToLeaderboard(KrGameServices.DefaultLeaderboardID, profile.Data.Highscore);
        if (!KrMissionManager.isStartTutorialActive) profile.AdjustPlayerExperience(experience);
    }

    /// <summary>Pieces that the player has bought are set already. Given up now, they would go to his warehouse.</summary>
    internal bool HasGoodsOfPlayer => allConditions.Exists(static task => task.RequiresCargoObjects && task.Progress > 0);

    /// <summary>
    /// Nobody has paid for what was done: the loose material that the player had bought for it is sold. His goods go to the warehouse by
    /// themselves. A lesson gives all that it needs.
    /// </summary>
    private void GiveBackMaterial()
    {
        if (Mission.metaData.IsLesson) return;
        float volume = allConditions.Sum(static task => task.BulkInside);
        int money = KrMoney.Round(allConditions.Sum(static task => task.ValueOfBulk));
        if (money <= 0) return;
        KrProfileManager.ActiveProfile.Book(TransactionItem.MaterialSale, money);
        KrUIWindowController.ShowMessageWindow(
            KrText.Message_RefundBulk.Translate(MoneyText.Earned(money), Written.Number(volume, "0.00")), 2);
    }
}
