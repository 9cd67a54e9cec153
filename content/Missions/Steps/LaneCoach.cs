using Kr.Localization;
using Kr.Mission;

namespace Kr.Content.Missions;

/// <summary>Looks on while a machine goes over the ground, lane beside lane, with a tool that has to be switched on.</summary>
/// <param name="change">Told to whoever has no such tool, and no machine with one.</param>
/// <param name="begin">Told while it is off.</param>
/// <param name="goOn">Told while it works.</param>
internal sealed class LaneCoach<T>(Vector2 place, KrText change, KrText begin, Func<T, bool> isOn, KrText goOn) : GroundCoach(place)
    where T : KrMachineComponent
{
    protected internal override Word? Decide(KrMissionCondition task)
    {
        if (When.PlayersPart<T>() is not { } tool) return When.ChangeTo(change);
        if (IsFar(task)) return Arrive(task);
        return isOn(tool) ? ShowRest(task) ?? goOn : begin;
    }
}
