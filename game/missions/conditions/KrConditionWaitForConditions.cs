/*
 * Ties a condition to others of the same submission, named by their uids. FindConditions turns the
 * uids into objects, at the start and, if some are missing, once a frame in a coroutine until the
 * set is complete. CheckCondition gives 0 until then and afterwards looks at the states of the
 * conditions found. When one is enough and alternatives are to be disabled, it also skips the
 * rest.
 */
using System.Collections;

namespace Kr.Mission;

/// <summary>Fulfilled when other conditions of its step are over: all of them, or the first.</summary>
public sealed class KrConditionWaitForConditions : KrMissionCondition
{
    /// <summary>The uids of the conditions.</summary>
    public List<string> conditionIDs = [];
    public bool oneIsEnough;

    /// <summary>With the first one over, the others are skipped, and what lies below them too if wanted.</summary>
    public bool disableAlternativesOnceTriggered, skipChildConditions;

    private readonly List<KrMissionCondition> conditionsToWaitFor = [], conditionsToDisable = [];
    private bool allDone, allConditionsFound;

    public override bool ShowInMissionOverviewOverride => false;

    public override bool CountInProgressOverride => false;

    public override void OnResetCondition() => allDone = false;

    public override bool InitCondition(KrMissionConditionRestoreData? restoreData)
    {
        allConditionsFound = FindConditions();
        // False in either case: even if the others are already over, the first CheckCondition has
        // to find that out.
        if (allConditionsFound) return false;
        Log.Error($"[{nameof(KrConditionWaitForConditions)}]: Not all conditions could be found.");
        StartRoutine(WaitForConditions());
        return false;
    }

    private IEnumerator WaitForConditions()
    {
        while (!(allConditionsFound = FindConditions())) yield return null;
    }

    /// <summary>The player has done another of these, which was enough.</summary>
    public bool IsDoneWithout(KrMissionCondition one) => oneIsEnough && disableAlternativesOnceTriggered && conditionIDs.Contains(one.UID)
        && conditionIDs.Exists(id => id != one.UID && Submission.GetConditionById(id) is var other && other
            && other!.FinishedState == KrMissionConditionFinishedState.FinishedByPlayer);

    private bool FindConditions()
    {
        bool areAllFound = true;
        foreach (string id in conditionIDs)
        {
            // An empty entry is passed over and does not count as missing; otherwise the search
            // would go on forever.
            if (id.Length == 0) continue;
            KrMissionCondition? found = Submission.GetConditionById(id);
            // A repeated search meets the conditions found earlier again, so each is added only if
            // it is not yet in the list.
            if (found) conditionsToWaitFor.AddIfNotContained(found);
            else areAllFound = false;
        }
        return areAllFound;
    }

    public override float CheckCondition()
    {
        if (!allConditionsFound) return 0;
        // The first in list order, not the first in time. An aborted condition counts here, but
        // not below, where all have to be finished.
        KrMissionCondition? first = conditionsToWaitFor.Find(static condition =>
            condition.State is KrMissionConditionState.Finished or KrMissionConditionState.Aborted);
        // With an empty list the two modes differ: TrueForAll is true and the condition is
        // fulfilled at once, while Find gives null and the result stays 0.
        allDone = oneIsEnough
            ? first
            : conditionsToWaitFor.TrueForAll(static condition => condition.State == KrMissionConditionState.Finished);
        if (allDone && oneIsEnough && disableAlternativesOnceTriggered) SkipOthers(first!);
        return allDone ? 1 : 0;
    }

    private void SkipOthers(KrMissionCondition first)
    {
        conditionsToDisable.Clear();
        // The others are gathered in a list of their own because the loop removes entries from
        // conditionsToWaitFor, and changing a list while it is enumerated throws.
        conditionsToDisable.AddRange(
            conditionsToWaitFor.FindAll(condition => condition != first && condition.State != KrMissionConditionState.Finished));
        foreach (KrMissionCondition condition in conditionsToDisable)
        {
            condition.SkipCondition(() => condition.skippedByWaitForCondition = true);
            // Keeps the next check from skipping it again. With A finished, B active and C
            // finished, B is skipped and A and C remain, so nothing is left to skip.
            conditionsToWaitFor.Remove(condition);
            if (!skipChildConditions) continue;
            var below = new List<KrMissionCondition>();
            condition.GetAllChildConditions(below, includeSelf: false);
            // Children get no callback, so this call does not mark them as
            // skippedByWaitForCondition.
            foreach (KrMissionCondition child in below) child.SkipCondition(null);
        }
    }
}
