using Kr.Localization;
using Kr.Mission;

namespace Kr.Content.Missions;

/// <summary>Looks on while the client's pieces are taken to another place, where they may stand anywhere.</summary>
/// <param name="bring">Told on the way.</param>
internal sealed class MovingCoach(
    string cargo, int amount, Func<KrMissionCondition, Vector3> from, Func<KrMissionCondition, Vector3> to, KrText bring) : CraneErrand
{
    /// <summary>Fetches pieces from elsewhere and sets them down on the site.</summary>
    /// <param name="from">Where they stand in the world.</param>
    public static Act Hauling(string cargo, int amount, Vector3 from, Vector2 place) =>
        Coaches.Coach(() => new MovingCoach(cargo, amount, _ => from, task => When.OnSite(task, place), KrText.Hint_cargoToSite));

    /// <summary>Takes pieces from the site to a location.</summary>
    /// <param name="place">Where they stand on the site.</param>
    public static Act Delivering(string cargo, int amount, Vector2 place, string to)
    {
        Vector3 yard = SettingCoach.GoodsOf(to);
        return Coaches.Coach(() => new MovingCoach(cargo, amount, task => When.OnSite(task, place), _ => yard, KrText.Hint_cargoThere));
    }

    public override KrMissionHint[] Hints =>
        [.. Moves, .. Loading, .. Say(KrText.Hint_craneMachine, KrText.Hint_unload), .. Lead(to, bring)];

    protected override Word? Decide(KrMissionCondition task)
    {
        bool isAway = IsAway(task), isOnWay = isAway && CarriesRest(task);
        if (Crane is not { } crane) return isOnWay ? bring : KrText.Hint_craneMachine;
        if (!crane.Load)
        {
            if (isOnWay) return crane.PackUp() ?? bring;
            if (!isAway && Pieces.Exists(static piece => piece.IsFixated)) return KrText.Hint_unstrap;
            if (!crane.Reaches(FindNext(task))) return GoCloser(crane, KrText.Hint_toCargo);
        }
        if (!crane.Load) return TakeUp(crane);
        return (isAway ? LoadBed(crane) : null) ?? KrText.Hint_unload;
    }

    /// <summary>The next piece, also while it is so far away that only its record is left.</summary>
    private Vector3 FindNext(KrMissionCondition task) =>
        Pieces.Count == 0 ? from(task) : Piece?.Position ?? Nearest(FindPieces(task).Select(static piece => piece.Position));

    protected override Vector3? FindPlace(KrMissionCondition task, PlayersCrane crane, KrCargoObject load) =>
        crane is TruckCrane truck && IsAway(task) ? truck.RoomOnBed : null;

    /// <summary>
    /// At their goal those on the truck are meant, and else the others. Who brings them one at a time doesn't come back for what he has
    /// set down.
    /// </summary>
    protected override IEnumerable<KrCargoManager.CargoRef> FindPieces(KrMissionCondition task)
    {
        List<KrCargoManager.CargoRef> left = Pieces.FindAll(piece => !IsDone(task, piece));
        bool unloads = !IsAway(task) && left.Exists(static piece => piece.IsLoaded);
        return left.Where(piece => piece.IsLoaded == unloads);
    }

    /// <summary>Some are on the truck, and all others are at their goal.</summary>
    private bool CarriesRest(KrMissionCondition task)
    {
        List<KrCargoManager.CargoRef> pieces = Pieces;
        return pieces.Exists(piece => piece.IsLoaded && !IsDone(task, piece))
            && pieces.Count(piece => piece.IsLoaded || IsDone(task, piece)) >= amount;
    }

    private static bool IsDone(KrMissionCondition task, KrCargoManager.CargoRef piece) =>
        task is KrConditionDeliverObjectsBase wanted && wanted.connectedCargoObjects.Contains(piece.data.cargoUID);

    private bool IsAway(KrMissionCondition task) => KrUtil.Distance2d(Player, to(task)) > NEAR;

    private List<KrCargoManager.CargoRef> Pieces => KrCargoManager.Instance.GetCargosById(cargo, excludeMissionObjects: false);
}
