using Kr.Localization;
using Kr.Mission;

namespace Kr.Content.Missions;

/// <summary>
/// Knows what the player's crane has to carry now, and where to. It alone tells the hook, from which the crane takes its speed and the
/// camera its view, and takes that back in the end.
/// </summary>
internal abstract class CraneErrand : HintGuide
{
    /// <summary>Metres from the middle of a site or yard within which the work is plain to see.</summary>
    protected const float NEAR = 24;

    /// <summary>Seconds for which a better view is recommended, and for which the player is told to turn a load.</summary>
    private readonly Patience recommendsView = new(5), asksToTurn = new(60);

    private readonly Latch liesAcross = new(), turnsClockwise = new();

    private readonly ConcreteLeft concreteLeft = new();

    protected PlayersCrane? Crane { get; private set; }

    /// <summary>The next piece to take, as long as nothing hangs on the hook.</summary>
    public KrCargoManager.CargoRef? Piece { get; private set; }

    /// <summary>Over which place the hook has to come, or its load.</summary>
    public Vector3? Goal { get; private set; }

    /// <summary>All that has still to be carried.</summary>
    protected abstract IEnumerable<KrCargoManager.CargoRef> FindPieces(KrMissionCondition task);

    /// <summary>Where the load has to go; null where it hangs well, or may be set down anywhere.</summary>
    protected abstract Vector3? FindPlace(KrMissionCondition task, PlayersCrane crane, KrCargoObject load);

    public sealed override KrMissionHint? Look(KrMissionCondition task)
    {
        PlayersCrane? crane = PlayersCrane.Find(Crane);
        if (crane != Crane) Forget();
        Crane = crane;
        if (crane is not null)
        {
            KrCargoManager.CargoRef[] pieces = [.. FindPieces(task).Where(static piece => piece.obj && !piece.IsInPlace)];
            KrCargoManager.CargoRef[] upright = Array.FindAll(pieces, static piece => !piece.obj!.HasToppled);
            Piece = crane.Load ? null : ChoosePiece(upright.Length > 0 ? upright : pieces, crane);
            Goal = crane.Load is var load && load ? FindPlace(task, crane, load) : Piece?.IndicatorPosition;
            crane.Hook.Sought = Piece;
            crane.Hook.GoalOfLoad = crane.Load ? Goal : null;
        }
        return base.Look(task);
    }

    public sealed override void Forget()
    {
        if (Crane is { Hook: var hook } && hook)
        {
            hook.Sought = null;
            hook.GoalOfLoad = null;
        }
        Crane = null;
        Piece = null;
        Goal = null;
    }

    /// <summary>The nearest one stays chosen until it is taken, or the hook comes over another.</summary>
    private KrCargoManager.CargoRef? ChoosePiece(KrCargoManager.CargoRef[] left, PlayersCrane crane)
    {
        KrCargoManager.CargoRef? nearest = left.MinBy(DistanceTo);
        bool isOverOne = nearest is not null && DistanceTo(nearest) < PlayersCrane.ASIDE;
        return isOverOne || Piece is null || !left.Contains(Piece) ? nearest : Piece;

        float DistanceTo(KrCargoManager.CargoRef piece) => KrUtil.Distance2d(piece.IndicatorPosition, crane.LowerEnd);
    }

    /// <summary>Leads the empty hook to the next piece.</summary>
    protected Word TakeUp(PlayersCrane crane)
    {
        if (crane.GetReady() is { } ready) return ready;
        if (Piece is not { } piece || Goal is not { } mark) return KrText.Hint_takeUp;
        if (piece.obj!.HasToppled) return KrText.Hint_setUpright;
        if (crane.Hook.HasMarked && piece.obj.IsTriggered) return KrText.Crane_take;
        if (Approach(crane, mark, Destination.Piece(piece.data.cargoID)) is { } move) return move;
        return crane.IsTooHighFor(mark) ? new Word(KrText.Crane_hookDown).Over(mark) : KrText.Hint_takeUp;
    }

    /// <summary>Empties a bucket of concrete over its goal.</summary>
    protected Word PourOut(KrMissionCondition task, PlayersCrane crane, KrCargoObject bucket)
    {
        KrConcretePouringComponent? outlet = bucket.ConcretePouringComponent;
        if (outlet && outlet.IsPouring) return PourOn(task, crane, outlet);
        return outlet && outlet.IsOverForm ? KrText.Crane_pour : GoTo(crane, Goal!.Value, Destination.Place) ?? KrText.Crane_lower;
    }

    /// <summary>Leads the open bucket to where concrete is missing, and back over the boards when it has left them.</summary>
    private Word PourOn(KrMissionCondition task, PlayersCrane crane, KrConcretePouringComponent outlet)
    {
        if (concreteLeft.Find(task, outlet.Transform.Position, outlet.IsOverForm) is not { } gap) return KrText.Hint_fills;
        return crane.GoOver(gap, Destination.Of(outlet.IsOverForm ? KrText.Crane_poursOn : KrText.Crane_poursBack)) ?? KrText.Hint_fills;
    }

    /// <summary>Puts what hangs on the hook onto a truck, where the goal is the room for it.</summary>
    protected Word LoadOnto(KrCargoAreaMobile bed, PlayersCrane crane)
    {
        if (crane.GetReady() is { } ready) return ready;
        if (bed.HasPlaceFor(crane.Load!)) return KrText.Hint_fitsOnTruck; // its picture stands there, however high it still hangs
        if (Goal is not { } room) return KrText.Hint_noRoomOnTruck;
        return Approach(crane, room, Destination.Truck) ?? KrText.Hint_loadTruck;
    }

    /// <summary>Gets ready and up first, then over the place.</summary>
    /// <returns>Null when hook or load hang well.</returns>
    protected Word? GoTo(PlayersCrane crane, Vector3 place, Destination there) => crane.GetReady() ?? Approach(crane, place, there);

    private Word? Approach(PlayersCrane crane, Vector3 place, Destination there)
    {
        Word? move = crane.Clear(place);
        if (recommendsView.Lasts(move is null && IsSeenFromAfar(crane, place)))
            move = new Word(KrText.Crane_view, KrText.CameraTargetHook.Translate());
        return (move ?? crane.GoOver(place, there))?.Over(place);
    }

    /// <summary>The usual view shows all of a long boom. At the work there is a better one, which nobody finds by himself.</summary>
    private static bool IsSeenFromAfar(PlayersCrane crane, Vector3 work)
    {
        const float FromAfar = 25, AtWork = 8;
        Vector3 hook = crane.Hook.Transform.Position;
        return When.PlayersPart<KrCameraTargetHook>() is var near && near && KrCameraManager.Instance
            && KrCameraManager.Instance.CurrentTarget != near && KrUtil.Distance2d(work, hook) < AtWork
            && Vector3.Distance(KrCameraManager.CameraPositionBuffered, hook) > FromAfar;
    }

    /// <summary>
    /// A long load that hangs across its place catches on what stands beside that. It may come to lie either way round. Who lets it down as
    /// it hangs gets it into its place as well, if there is room: he isn't told for ever.
    /// </summary>
    /// <param name="picture">The load's place.</param>
    protected Word? TurnLoad(PlayersCrane crane, KrConditionDeliverObjectsTrigger picture)
    {
        const float Across = 0.5f, Along = 0.2f, NearlySquare = 1.2f; // radians
        float missing = MissingTurn(crane, picture), much = MathF.Abs(missing);
        if (!asksToTurn.Lasts(liesAcross.Holds(much > Across, much >= Along))) return null;
        // Square to its place, a load that swings would want to go the other way each moment.
        bool isClockwise = turnsClockwise.Holds(missing is > 0 and < NearlySquare, missing is not (< 0 and > -NearlySquare));
        return Word.Named(KrText.Crane_turnLoad, isClockwise ? "LoadLeft" : "LoadRight").Over(picture.Transform.Position);
    }

    /// <summary>Radians by which a long load has to turn clockwise, seen from above, to lie along its picture.</summary>
    private static float MissingTurn(PlayersCrane crane, KrConditionDeliverObjectsTrigger picture)
    {
        KrCargoObject? load = crane.Load;
        if (!crane.Hook.rotateableHook || !load || !IsLong(load.CargoDimensions)) return 0;
        Vector3 now = load.Transform.Forward, then = picture.Transform.Forward;
        return MathF.IEEERemainder(MathF.Atan2(Vector3.Cross(now, then).Y, Vector2.Dot(now.OnMap(), then.OnMap())), MathF.PI);
    }

    private static bool IsLong(Int3 cells) => Math.Max(cells.x, cells.z) > 2 * Math.Min(cells.x, cells.z);

    /// <summary>What is to be lifted or its place are beyond the crane's reach.</summary>
    /// <param name="drive">Told once the crane can.</param>
    protected static Word GoCloser(PlayersCrane? crane, Word drive, KrText packUp = KrText.Hint_packUpForNext) =>
        crane is { IsUnfolded: true } ? packUp : When.IsDriving ? drive : KrText.Hint_tooFar;

    /// <summary>What to do before the player can drive away. Whoever drives off with a loose load may only creep.</summary>
    protected Word? PackUp() =>
        When.GoodsBed is var bed && bed && bed.HasCargoObjects && !bed.CargosFixated
            ? IsOnTrailer(bed) ? KrText.Hint_strapTrailer : KrText.Hint_strap : Crane?.PackUp();

    /// <summary>Takes the straps off what has to be lifted. Null when it is free.</summary>
    protected Word? Untie(KrMissionCondition task)
    {
        if (!FindPieces(task).Any(static piece => piece.IsFixated)) return null;
        if (!HasLoaded(task)) return KrText.Hint_strapsOnTruck;
        return IsOnTrailer(When.GoodsBed!) ? KrText.Hint_unstrapTrailer : KrText.Hint_unstrap;
    }

    /// <summary>A trailer has a menu of its own.</summary>
    private static bool IsOnTrailer(KrCargoAreaMobile bed) => bed.machine != KrMachineManager.CurrentMachine;

    /// <summary>One is on the player's truck or trailer.</summary>
    protected bool HasLoaded(KrMissionCondition task) => FindPieces(task).Any(IsOnOwnBed);

    /// <summary>It stands on the player's truck or trailer, and not on another.</summary>
    protected static bool IsOnOwnBed(KrCargoManager.CargoRef piece) =>
        When.GoodsBed is var bed && bed && piece.obj && piece.obj.Transform.IsChildOf(bed.Transform);

    /// <summary>Where the player's truck or trailer has room for what hangs on the hook.</summary>
    protected static Vector3? RoomOnOwnBed(KrCargoObject load) => When.GoodsBed is var bed && bed ? bed.FindRoomFor(load) : null;

    /// <summary>Where the nearest piece stands, on a truck or beside it.</summary>
    protected Vector3 NearestPiece(KrMissionCondition task) => Nearest(FindPieces(task).Select(static piece => piece.Position));

    /// <summary>Where the nearest piece stands that isn't on a truck.</summary>
    protected Vector3 NearestLeft(KrMissionCondition task) =>
        Nearest(FindPieces(task).Where(static piece => !piece.IsLoaded).Select(static piece => piece.Position));

    protected static Vector3 Nearest(IEnumerable<Vector3> places) =>
        places.DefaultIfEmpty(When.Player).MinBy(static place => KrUtil.Distance2d(place, When.Player));
}
