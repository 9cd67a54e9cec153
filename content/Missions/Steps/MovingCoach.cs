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

    protected internal override Word? Decide(KrMissionCondition task)
    {
        bool holds = Crane is { Load: var load } && load, isAtGoal = !IsAway(task);
        if (holds && isAtGoal) return KrText.Hint_unload;
        if (isAtGoal && Pieces.Exists(piece => IsAtGoal(task, piece))) return Untie(task) ?? TakeNext(task, null);
        if (!holds && CarriesRest(task)) return DriveOff(task);
        if (FindBed(task) is var bed && !bed) return holds ? KrText.Hint_truckFirst : GoodsTruck.Find(task);
        if (holds) return LoadOnto(bed, Crane!);
        if (Crane is null && When.GoodsBed && KrUtil.Distance2d(When.Player, FindNext(task)) > NEAR) return ToPieces(task);
        return TakeNext(task, bed);
    }

    private Word ToPieces(KrMissionCondition task) => Word.To(NearestLeft(task), KrText.Hint_toCargo);

    /// <summary>One that is still to be set down there.</summary>
    private bool IsAtGoal(KrMissionCondition task, KrCargoManager.CargoRef piece) =>
        !IsDone(task, piece) && KrUtil.Distance2d(piece.Position, to(task)) <= 2 * NEAR;

    /// <summary>All that has to go is on a truck. Where that has come to its goal, only the crane is missing.</summary>
    private Word DriveOff(KrMissionCondition task)
    {
        bool isThere = Pieces.Exists(piece => IsAtGoal(task, piece));
        if (isThere && Crane is null) return KrText.Hint_craneMachine;
        if (!isThere && !Pieces.Exists(IsOnOwnBed)) return GoodsTruck.Find(task);
        return PackUp() ?? Word.To(to(task), isThere ? KrText.Hint_craneToSite : bring);
    }

    /// <param name="bed">Of the truck that takes it; null where it is set down anywhere.</param>
    private Word TakeNext(KrMissionCondition task, KrCargoAreaMobile? bed)
    {
        if (Crane is not { } crane) return KrText.Hint_craneMachine;
        if (!crane.IsStrongEnoughFor(cargo)) return KrText.Hint_largerCrane;
        if (!crane.Reaches(FindNext(task))) return GoCloser(crane, ToPieces(task));
        return bed && bed != When.GoodsBed && !crane.Reaches(bed.Transform.Position) ? KrText.Hint_truckFar : TakeUp(crane);
    }

    /// <summary>The bed that takes the next piece: that of the player's truck, or of one that stands beside the piece.</summary>
    private KrCargoAreaMobile? FindBed(KrMissionCondition task)
    {
        KrCargoObject.CargoData piece = KrCargoManager.Instance.GetCargoData(cargo)!;
        if (When.GoodsBed is var own && own && own.IsMadeFor(piece)) return own;
        Vector3 place = FindNext(task);
        foreach (KrMachine.MachineData truck in KrMachineManager.Instance.AllMachineData)
        {
            if (!truck.IsInCompany || truck.machineInstance is not { } machine || !machine) continue;
            KrCargoAreaMobile? bed = KrUtil.Distance2d(machine.GetPosition(), place) < NEAR ? machine.CargoArea : null;
            if (bed && bed.IsMadeFor(piece) && bed.CountRoomFor(piece.dimensions) > 0) return bed;
        }
        return null;
    }

    /// <summary>The next piece, also while it is so far away that only its record is left.</summary>
    private Vector3 FindNext(KrMissionCondition task) =>
        Pieces.Count == 0 ? from(task) : Piece?.Position ?? NearestPiece(task);

    protected override Vector3? FindPlace(KrMissionCondition task, PlayersCrane crane, KrCargoObject load) =>
        IsAway(task) && FindBed(task) is var bed && bed ? bed.FindRoomFor(load) : null;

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

    private bool IsAway(KrMissionCondition task) => KrUtil.Distance2d(When.Player, to(task)) > NEAR;

    private List<KrCargoManager.CargoRef> Pieces => KrCargoManager.Instance.GetCargosById(cargo, excludeMissionObjects: false);
}
