using System.Numerics;
using Kr;
using Kr.Content.Missions;
using Kr.Localization;
using Kr.Mission;

namespace Content.Tests;

/// <summary>
/// Leads a crane to a piece, and with what hangs on it to a place, by the moves that missions tell. Its hints are asked in another order
/// each time: that must not matter.
/// </summary>
/// <param name="place">Without one, the load goes onto the truck.</param>
internal sealed class LeadsCrane(KrCargoManager.CargoRef[] pieces, Vector3? place = null, KrConditionDeliverObjectsTrigger? picture = null)
    : CraneErrand
{
    private readonly Random chance = new(1);

    public override KrMissionHint[] Hints => [.. Moves, .. Loading];

    /// <summary>What the player is told now; null when the hook is over its goal.</summary>
    public KrMissionHint? Next()
    {
        Look(null!);
        KrMissionHint[] hints = Hints;
        chance.Shuffle(hints);
        KrMissionHint? next = Array.Find(hints, static hint => hint.IsDue(null!));
        return next is { Text: KrText.Crane_hookDown or KrText.Crane_take or KrText.Hint_fitsOnTruck } ? null : next;
    }

    protected override Word? Decide(KrMissionCondition task)
    {
        if (Crane is not { } crane) return null;
        if (crane.GetReady() is { } ready) return ready;
        if (!crane.Load) return TakeUp(crane);
        if (picture) return TurnLoad(crane, picture!);
        return place is { } goal ? GoTo(crane, goal, Destination.Place) : ((TruckCrane)crane).LoadBed();
    }

    protected override IEnumerable<KrCargoManager.CargoRef> FindPieces(KrMissionCondition task) => pieces;

    protected override Vector3? FindPlace(KrMissionCondition task, PlayersCrane crane, KrCargoObject load) => place;
}
