/*
 * Carries a mission condition with its old and new state, so receivers of ConditionStateChanged
 * need not remember the earlier one.
 */
using Kr.Mission;

namespace Kr.Events;

public sealed class KrMissionConditionStateChangeArgs(
    KrMissionCondition condition, KrMissionConditionState oldState, KrMissionConditionState newState) : KrEventArgs
{
    [KrEventParameter(0)] public KrMissionCondition condition = condition;
    [KrEventParameter(1)] public KrMissionConditionState oldState = oldState;
    [KrEventParameter(2)] public KrMissionConditionState newState = newState;
}
