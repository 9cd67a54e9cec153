using Kr.Content.World;
using Kr.Localization;
using Kr.Mission;

namespace Kr.Content.Missions;

/// <summary>
/// Looks on while the client's pieces are taken to another place, where they may stand anywhere, or home, from where they are sent into the
/// warehouse.
/// </summary>
/// <param name="fetch">Told on the way to them.</param>
/// <param name="bring">Told on the way with them.</param>
internal sealed class MovingCoach(Func<KrMissionCondition, Vector3> to, KrText fetch, KrText bring, params string[] kinds) : CraneErrand
{
    /// <summary>What has still to be moved.</summary>
    private List<KrCargoManager.CargoRef> left = [];

    /// <summary>It takes what hangs on the hook.</summary>
    private KrCargoAreaMobile? bedForLoad;

    /// <summary>Fetches pieces from elsewhere and sets them down on the site.</summary>
    public static Act Hauling(string cargo, Vector2 place) =>
        Coaches.Coach(() => new MovingCoach(task => When.OnSite(task, place), KrText.Hint_toCargo, KrText.Hint_cargoToSite, cargo));

    /// <summary>Takes pieces from the site to a location.</summary>
    public static Act Delivering(string cargo, string to)
    {
        Vector3 yard = SettingCoach.GoodsOf(to);
        return Coaches.Coach(() => new MovingCoach(_ => yard, KrText.Hint_toCargo, KrText.Hint_cargoThere, cargo));
    }

    /// <summary>Puts pieces into the warehouse, by crane or by forks.</summary>
    public static Act Storing(KrText fetch, params string[] kinds)
    {
        Vector3 home = Layout.Shared["HomebaseEVO1"].FromMiddle(0);
        return Coaches.Coach(() => new MovingCoach(_ => home, fetch, KrText.Straps_home, kinds));
    }

    protected internal override Word? Decide(KrMissionCondition task)
    {
        bool holds = Crane is { Load: var load } && load, isAtGoal = !IsAway(task);
        bool isPieceThere = left.Exists(piece => IsThere(piece, task));
        if (holds && !IsClients(Piece!)) return KrText.Hint_notWanted;
        if (isPieceThere && task is KrConditionCargoStored) return KrText.Straps_send;
        if (left.Exists(static piece => piece.IsForked)) return null;
        if (holds && isAtGoal) return (Goal is { } inside ? GoTo(Crane!, inside) : null) ?? KrText.Hint_unload;
        if (isAtGoal && isPieceThere) return Untie() ?? TakeNext(task, null);
        if (!holds && left.TrueForAll(static piece => piece.IsLoaded))
        {
            if (left.Exists(IsOnOwnBed)) return DriveOff(Word.To(to(task), bring));
            if (!isPieceThere) return GoodsTruck.Find(task);
            return Crane is null ? When.ChangeTo(KrText.Hint_craneMachine, KrMachineCategory.Hook)
                : DriveOff(Word.To(to(task), KrText.Hint_craneToSite));
        }
        KrCargoAreaMobile? bed = holds ? bedForLoad : FindBed();
        if (!bed) return holds ? KrText.Hint_truckFirst : GoodsTruck.Find(task);
        if (Crane is not null && HoldsEarth(bed)) return KrText.machineHasBulkCargoLoaded;
        return holds ? LoadOnto(bed, Crane!) : TakeNext(task, bed);
    }

    /// <summary>The last load isn't quite out yet: nothing would stand on it, and the truck stays a tipper until it is.</summary>
    private static bool HoldsEarth(KrCargoAreaMobile bed) =>
        Array.Exists(bed.machine.machineComponents, static part => part is KrBulkCargoComponent { InUse: true });

    /// <param name="bed">Of the truck that takes it; null where it is set down anywhere.</param>
    private Word? TakeNext(KrMissionCondition task, KrCargoAreaMobile? bed)
    {
        if (Crane is not { } crane)
        {
            Vector3 place = Piece!.Position;
            bool hasForks = When.PlayersPart<KrCargoForkLiftComponent>();
            if ((hasForks || When.GoodsBed) && KrUtil.Distance2d(When.Player, place) > NEAR) return DriveTo(Piece, fetch);
            return hasForks ? null : When.ChangeTo(KrText.Hint_craneMachine, KrMachineCategory.Hook);
        }
        if (!crane.IsStrongEnoughFor(Piece!.data.cargoID)) return When.ChangeTo(KrText.Hint_largerCrane, KrMachineCategory.Hook);
        if (GoToPiece(task, crane, fetch) is { } closer) return closer;
        return bed && bed != When.GoodsBed && !crane.Reaches(bed.Middle) ? KrText.Hint_truckFar : TakeUp(crane);
    }

    /// <summary>The bed that takes the next piece: that of the player's truck, or of one that stands beside the piece.</summary>
    private KrCargoAreaMobile? FindBed()
    {
        KrCargoObject.CargoData piece = KrCargoManager.Instance.GetCargoData(Piece!.data.cargoID)!;
        if (When.GoodsBed is var own && own && own.IsMadeFor(piece)) return own;
        return MachinesNear(Piece.Position, NEAR).Select(static truck => truck.CargoArea)
            .FirstOrDefault(bed => bed && bed.IsMadeFor(piece) && bed.CountRoomFor(piece.dimensions) > 0);
    }

    protected override Vector3? FindPlace(KrMissionCondition task, PlayersCrane crane, KrCargoObject load)
    {
        bool isWanted = IsClients(load.cargoRef), isAway = IsAway(task);
        bedForLoad = isWanted && isAway ? FindBed() : null;
        if (bedForLoad) return bedForLoad.FindRoomFor(load);
        return isWanted && !isAway && PlaceOf(task)?.ContainsPosition(load.Transform.Position) == false ? to(task) : null;
    }

    /// <summary>Who stands at the goal beside a truck that has brought some unloads those first. Elsewhere the others are meant.</summary>
    protected override IEnumerable<KrCargoManager.CargoRef> FindPieces(KrMissionCondition task)
    {
        left = FindLeft(task);
        List<KrCargoManager.CargoRef> brought = IsAway(task) ? [] : left.FindAll(piece => piece.IsLoaded && IsThere(piece, task));
        return brought.Count > 0 ? brought : left.Where(static piece => !piece.IsLoaded);
    }

    /// <summary>Who brings them one at a time doesn't come back for what he has set down before he has the others, too.</summary>
    private List<KrCargoManager.CargoRef> FindLeft(KrMissionCondition task)
    {
        List<string> done = task is KrConditionDeliverObjectsBase wanted ? wanted.connectedCargoObjects : [];
        List<KrCargoManager.CargoRef> all = [.. kinds
            .SelectMany(static kind => KrCargoManager.Instance.GetCargosById(kind, excludeMissionObjects: false))
            .Where(piece => IsClients(piece) && CanBeMoved(piece) && !done.Contains(piece.data.cargoUID))];
        if (task is not KrConditionCargoStored || IsInYard(When.Player, task)) return all;
        List<KrCargoManager.CargoRef> elsewhere = all.FindAll(piece => !IsInYard(piece.Position, task));
        return elsewhere.Count > 0 ? elsewhere : all;
    }

    /// <summary>The player may have pieces of the same kind himself.</summary>
    private bool IsClients(KrCargoManager.CargoRef piece) => piece.data.isMissionObject && kinds.Contains(piece.data.cargoID);

    /// <summary>It is where all of them have to go.</summary>
    private bool IsThere(KrCargoManager.CargoRef piece, KrMissionCondition task) =>
        task is KrConditionCargoStored ? IsInYard(piece.Position, task) : IsWithin(2 * NEAR, piece.Position, task);

    /// <summary>
    /// A crane reaches over a fence. A truck has to bring its goods in, with the middle of its bed: what is set down in the street doesn't
    /// count.
    /// </summary>
    private bool IsAway(KrMissionCondition task)
    {
        if (PlaceOf(task) is not { } place || When.GoodsBed is var bed && !bed) return !IsWithin(NEAR, When.Player, task);
        bool isLoadThere = Crane?.Load is var load && load && place.ContainsPosition(load.Transform.Position);
        return !isLoadThere && !place.ContainsPosition(bed.Middle);
    }

    /// <summary>Where the pieces count, wherever they stand there.</summary>
    private static KrLocation? PlaceOf(KrMissionCondition task) => task is KrConditionDeliverObjects wanted ? wanted.Location : null;

    private bool IsInYard(Vector3 place, KrMissionCondition task)
    {
        const float Yard = 35; // metres from its middle to its edge
        return IsWithin(Yard, place, task);
    }

    private bool IsWithin(float metres, Vector3 place, KrMissionCondition task) => KrUtil.Distance2d(place, to(task)) <= metres;
}
