/*
 * Carries the mission with its old and new state, so receivers of MissionStateChanged can react to
 * one particular step.
 */
using Kr.Mission;

namespace Kr.Events;

public sealed class KrMissionStateChangeArgs(KrMission mission, KrMissionState oldState, KrMissionState newState) : KrEventArgs
{
    [KrEventParameter(0)] public KrMission mission = mission;
    [KrEventParameter(1)] public KrMissionState oldState = oldState;
    [KrEventParameter(2)] public KrMissionState newState = newState;
}
