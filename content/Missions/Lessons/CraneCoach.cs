using Kr.Localization;
using Kr.Mission;

namespace Kr.Content.Missions.Lessons;

/// <summary>
/// Looks on at any kind of crane, of which all have the same sticks: one turns and reaches, the other raises the boom, the lever is the
/// winch.
/// </summary>
/// <param name="place">Where the load has to go.</param>
/// <param name="there">Told when it hangs over that.</param>
internal sealed class CraneCoach(string cargo, Func<KrMissionCondition, Vector3?> place, KrText there) : CraneErrand
{
    /// <summary>Takes a piece up.</summary>
    public static Act Taking(string cargo) => Coaches.Coach(() => new CraneCoach(cargo, static _ => null, KrText.Crane_take));

    /// <summary>Sets all pieces into their places.</summary>
    public static Act Setting(string cargo) => Coaches.Coach(() => new CraneCoach(cargo, static task =>
        task is KrConditionDeliverObjects { triggers: [var slot, ..] } ? slot.Transform.Position : null, KrText.Crane_setDown));

    /// <summary>Empties a bucket of concrete over a slab.</summary>
    /// <param name="slab">Its middle on the site.</param>
    public static Act Pouring(string bucket, Vector2 slab) =>
        Coaches.Coach(() => new CraneCoach(bucket, task => When.OnSite(task, slab), KrText.Crane_lower));

    protected internal override Word? Decide(KrMissionCondition task)
    {
        if (Crane is not { } crane) return KrText.Crane_seat;
        if (crane.Load is var load && !load) return TakeUp(crane);
        if (load.cargoID != cargo) return KrText.Hint_notWanted;
        if (there == KrText.Crane_lower) return PourOut(task, crane, load);
        return Goal is { } goal ? GoTo(crane, goal) ?? there : null;
    }

    protected override Vector3? FindPlace(KrMissionCondition task, PlayersCrane crane, KrCargoObject load) => place(task);

    protected override IEnumerable<KrCargoManager.CargoRef> FindPieces(KrMissionCondition task) =>
        KrCargoManager.Instance.GetFreeCargos(cargo).Where(static piece => piece.IsLoose);
}
