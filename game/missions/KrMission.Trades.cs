/*
 * Reports the work in a mission from the conditions that the player met himself, in steps finished
 * wholly or partly.
 */
namespace Kr.Mission;

// What kinds of work the player has done in a mission, for accomplishments and statistics.
public partial class KrMission
{
    private const float MetresPerKilometre = 1000;

    private void ReportTrades()
    {
        List<KrMissionCondition> done = submissions
            .Where(static step => step.State is KrSubmissionState.Finished or KrSubmissionState.PartiallyFinished)
            .SelectMany(static step => step.AllVisibleImportantConditions)
            .Where(static condition => condition.FinishedState == KrMissionConditionFinishedState.FinishedByPlayer).ToList();
        // Conditions without a trade drop out, and each trade counts once per mission: three
        // conditions of one trade raise it by 1.
        foreach (KrAchievements trade in done.Select(static condition => condition.Trade).OfType<KrAchievements>().Distinct().Order())
            KrAchievementManager.IncreaseAchievement(trade, 1);
        // The longer side counts as the road's length: 1500 by 40 is logged as 1.5.
        if (done.Exists(static condition => condition.Trade == KrAchievements.CompleteRoadworksMissions))
            KrAnalytics.LogRoadRefurbished(Math.Max(metaData.xLength, metaData.zLength) / MetresPerKilometre);
        int pieces = done.OfType<KrConditionDeliverObjects>().Sum(static delivery => delivery.cargoAmounts.Sum());
        if (done.Exists(static condition => condition is KrConditionDeliverObjects)) KrAnalytics.LogUsedMaterials(pieces);
    }
}
