using System.Numerics;
using Kr;
using Kr.Content.Missions;
using Kr.Localization;
using Kr.Mission;

namespace Content.Tests;

/// <summary>Leads a crane to a piece, and with what hangs on it to a place, by the moves that missions tell.</summary>
/// <param name="place">Without one, the load goes onto the truck.</param>
internal sealed class LeadsCrane(KrCargoManager.CargoRef[] pieces, Vector3? place = null, KrConditionDeliverObjectsTrigger? picture = null)
    : CraneErrand
{
    /// <summary>What the player is told now; null when the hook is over its goal.</summary>
    public Word? Next()
    {
        Word? next = Look(null!);
        return next is { Text: KrText.Crane_hookDown or KrText.Crane_take or KrText.Hint_fitsOnTruck } ? null : next;
    }

    protected internal override Word? Decide(KrMissionCondition task)
    {
        if (Crane is not { } crane) return null;
        if (crane.GetReady() is { } ready) return ready;
        if (!crane.Load) return TakeUp(crane);
        if (picture) return TurnLoad(crane, picture!);
        return place is { } goal ? GoTo(crane, goal) : LoadOnto(When.GoodsBed!, crane);
    }

    protected override IEnumerable<KrCargoManager.CargoRef> FindPieces(KrMissionCondition task) => pieces;

    protected override Vector3? FindPlace(KrMissionCondition task, PlayersCrane crane, KrCargoObject load) =>
        place ?? RoomOnOwnBed(load);
}
