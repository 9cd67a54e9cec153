using Kr.Localization;
using Kr.Mission;
using Function = Kr.UI.KrUIContextMenu.ContextMenuFunction;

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

    /// <summary>Who has looked from there and gone back to another view likes that better.</summary>
    private bool knowsCloseView;

    protected PlayersCrane? Crane { get; private set; }

    /// <summary>All that has still to be carried. Of those that are far away, only the records are there.</summary>
    protected KrCargoManager.CargoRef[] Pieces { get; private set; } = [];

    /// <summary>What hangs on the hook, or else the next one to take.</summary>
    protected KrCargoManager.CargoRef? Piece { get; private set; }

    /// <summary>Over which place the hook has to come, or its load.</summary>
    protected Vector3? Goal { get; private set; }

    protected abstract IEnumerable<KrCargoManager.CargoRef> FindPieces(KrMissionCondition task);

    /// <summary>Where the load has to go; null where it hangs well, or may be set down anywhere.</summary>
    protected abstract Vector3? FindPlace(KrMissionCondition task, PlayersCrane crane, KrCargoObject load);

    public sealed override Word? Look(KrMissionCondition task)
    {
        PlayersCrane? crane = PlayersCrane.Find(Crane);
        if (crane != Crane) Forget();
        Crane = crane;
        knowsCloseView |= IsCloseView;
        Pieces = [.. FindPieces(task).Where(CanBeMoved)];
        KrCargoObject? load = crane?.Load;
        Piece = load ? load.cargoRef : ChoosePiece();
        Goal = load ? FindPlace(task, crane!, load) : Piece?.IndicatorPosition;
        TellHook(load ? null : Piece, load ? Goal : null);
        return base.Look(task);
    }

    public sealed override void Forget()
    {
        TellHook(null, null);
        Crane = null;
    }

    /// <summary>Some stand in their places for good.</summary>
    protected static bool CanBeMoved(KrCargoManager.CargoRef piece) => !piece.IsInPlace && !piece.data.isForceStatic;

    private void TellHook(KrCargoManager.CargoRef? sought, Vector3? goalOfLoad)
    {
        if (Crane is not { Hook: var hook } || !hook) return;
        hook.Sought = sought;
        hook.GoalOfLoad = goalOfLoad;
    }

    /// <summary>
    /// The nearest one, but rather one that stands upright, and that the crane reaches from here. That stays chosen until it is taken, or
    /// the hook comes over another.
    /// </summary>
    private KrCargoManager.CargoRef? ChoosePiece()
    {
        Vector3 hook = Crane?.LowerEnd ?? When.Player;
        KrCargoManager.CargoRef? nearest = Pieces.OrderBy(static piece => !Stands(piece))
            .ThenBy(piece => Crane?.Reaches(piece.Position) == false).ThenBy(DistanceTo).FirstOrDefault();
        bool stays = Piece is { } last && Pieces.Contains(last) && Stands(last) && Crane is { } crane && crane.Reaches(last.Position);
        return stays && DistanceTo(nearest!) > PlayersCrane.ASIDE ? Piece : nearest;

        static bool Stands(KrCargoManager.CargoRef piece) => piece.obj && !piece.obj.HasToppled;

        float DistanceTo(KrCargoManager.CargoRef piece) => KrUtil.Distance2d(piece.IndicatorPosition, hook);
    }

    /// <summary>Leads the empty hook to the next piece.</summary>
    protected Word TakeUp(PlayersCrane crane)
    {
        if (crane.GetReady() is { } ready) return ready;
        if (Piece is not { obj: var piece } || !piece) return KrText.Hint_takeUp;
        if (piece.HasToppled) return KrText.Hint_setUpright;
        if (crane.Hook.HasMarked && piece.IsTriggered) return KrText.Crane_take;
        Vector3 mark = Goal!.Value;
        if (Approach(crane, mark)?.About(piece.cargoID) is { } move) return move;
        return crane.IsTooHighFor(mark) ? new Word(KrText.Crane_hookDown).Over(mark) : KrText.Hint_takeUp;
    }

    /// <summary>Empties a bucket of concrete over its goal, and then where concrete is missing.</summary>
    protected Word PourOut(KrMissionCondition task, PlayersCrane crane, KrCargoObject bucket)
    {
        KrConcretePouringComponent outlet = bucket.ConcretePouringComponent!;
        if (!outlet.IsPouring) return outlet.IsOverForm ? StartPouring : GoTo(crane, Goal!.Value) ?? KrText.Crane_lower;
        Word? move = concreteLeft.Find(task, outlet.Transform.Position, outlet.IsOverForm) is { } gap ? crane.GoOver(gap) : null;
        return move?.Always(outlet.IsOverForm ? KrText.Crane_poursOn : KrText.Crane_poursBack) ?? KrText.Hint_fills;
    }

    private static Word StartPouring =>
        Word.Choose(KrText.Crane_pour, Function.Machine_EnableConcretePouring, Function.Cargo_EnableConcretePouring);

    /// <summary>Puts what hangs on the hook onto a truck, where the goal is the room for it.</summary>
    protected Word LoadOnto(KrCargoAreaMobile bed, PlayersCrane crane)
    {
        if (crane.GetReady() is { } ready) return ready;
        if (bed.HasPlaceFor(crane.Load!)) return KrText.Hint_fitsOnTruck; // its picture stands there, however high it still hangs
        if (Goal is not { } room) return KrText.Hint_noRoomOnTruck;
        Word move = Approach(crane, room) ?? KrText.Hint_loadTruck;
        return move.Text == KrText.Crane_turn ? move with { Text = KrText.Hint_turnToTruck } : move;
    }

    /// <summary>Gets ready and up first, then over the place.</summary>
    /// <returns>Null when hook or load hang well.</returns>
    protected Word? GoTo(PlayersCrane crane, Vector3 place) => crane.GetReady() ?? Approach(crane, place);

    private Word? Approach(PlayersCrane crane, Vector3 place)
    {
        Word? move = crane.Clear(place);
        if (recommendsView.Lasts(move is null && !knowsCloseView && IsSeenFromAfar(crane, place)))
            move = new Word(KrText.Crane_view, KrText.CameraTargetHook.Translate());
        return (move ?? crane.GoOver(place))?.Over(place);
    }

    /// <summary>The usual view shows all of a long boom. At the work there is a better one, which nobody finds by himself.</summary>
    private static bool IsSeenFromAfar(PlayersCrane crane, Vector3 work)
    {
        const float FromAfar = 25, AtWork = 8;
        Vector3 hook = crane.Hook.Transform.Position;
        return When.PlayersPart<KrCameraTargetHook>() && KrCameraManager.Instance && KrUtil.Distance2d(work, hook) < AtWork
            && Vector3.Distance(KrCameraManager.CameraPositionBuffered, hook) > FromAfar;
    }

    private static bool IsCloseView => KrCameraManager.Instance && KrCameraManager.Instance.CurrentTarget is KrCameraTargetHook;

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
        KrCargoObject load = crane.Load!;
        Int3 cells = load.CargoDimensions;
        bool isLong = Math.Max(cells.x, cells.z) > 2 * Math.Min(cells.x, cells.z);
        if (!isLong || !crane.Hook.rotateableHook) return 0;
        Vector3 now = load.Transform.Forward, then = picture.Transform.Forward;
        return MathF.IEEERemainder(MathF.Atan2(Vector3.Cross(now, then).Y, Vector2.Dot(now.OnMap(), then.OnMap())), MathF.PI);
    }

    /// <summary>The next piece is beyond the crane's reach. In sight of it, paint shows where that has to stand.</summary>
    /// <param name="drive">Told on the way there.</param>
    protected Word? GoToPiece(KrMissionCondition task, PlayersCrane crane, KrText drive = KrText.Hint_toCargo)
    {
        if (Piece is not { Position: var place } piece || crane.Reaches(place)) return null;
        string name = KrTextManager.GetTranslation(piece.data.cargoID);
        if (crane.PackUp(KrText.Hint_packUpForNext, KrText.Hint_pieceTooFar) is { } pack)
            return pack with { Name = name, Goal = place, IsSpot = true };
        if (!piece.obj || KrUtil.Distance2d(When.Player, place) > 2 * NEAR) return DriveTo(piece, drive);
        Word ring = new Word(KrText.Hint_parkBeside, name) { Goal = place }.Within(task, place, () => crane.ReachAt(place.Y));
        return ring with { Stand = () => (crane as TruckCrane)?.StandBeside(task, place) ?? ring.Stand!() };
    }

    /// <summary>Leads him to a piece, and names it with the place where it is.</summary>
    protected static Word DriveTo(KrCargoManager.CargoRef piece, KrText drive)
    {
        string name = KrTextManager.GetTranslation(piece.data.cargoID);
        string? place = piece.LocationUIDs.Find(KrTextManager.HasTranslation) is { } known ? KrTextManager.GetTranslation(known)
            : KrMissionManager.IsMissionActive && KrMissionManager.CurrentMission!.location is { } site && piece.IsOnLocation(site.uid)
                ? KrText.constructionSite.Translate() : null;
        return new Word(drive, place is null ? name : $"{name}, {place}") { Goal = piece.Position };
    }

    /// <summary>A crane that carries nothing along has to reach both the next piece and its place.</summary>
    /// <param name="stand">From where it does.</param>
    protected Word? GoBetween(PlayersCrane crane, Vector3 place, Vector3 stand)
    {
        bool reaches = crane.Reaches(place) && crane.Reaches(Piece!.Position);
        if (SitesCrane.IsSetUp && (crane.IsDriving || !reaches)) return When.ChangeTo(KrText.Crane_seat, KrMachineCategory.Hook);
        return reaches ? null : crane.PackUp(start: KrText.Hint_tooFar) ?? Word.To(stand, KrText.Hint_craneToSite);
    }

    /// <summary>Whoever drives off with a loose load may only creep.</summary>
    protected Word DriveOff(Word drive)
    {
        if (When.GoodsBed is var bed && bed && bed.HasCargoObjects && !bed.CargosFixated)
        {
            KrText strap = IsOnTrailer(bed) ? KrText.Hint_strapTrailer : KrText.Hint_strap;
            return Word.Choose(strap, Function.Machine_FixateCargo, Function.Cargo_FixateCargo);
        }
        return Crane?.PackUp() ?? drive;
    }

    /// <summary>Takes the straps off what has to be lifted. Null when it is free.</summary>
    protected Word? Untie()
    {
        if (!Array.Exists(Pieces, static piece => piece.IsFixated)) return null;
        if (!HasLoaded) return KrText.Hint_strapsOnTruck;
        KrText untie = IsOnTrailer(When.GoodsBed!) ? KrText.Hint_unstrapTrailer : KrText.Hint_unstrap;
        return Word.Choose(untie, Function.Machine_ReleaseCargo, Function.Cargo_ReleaseCargo);
    }

    /// <summary>A trailer has a menu of its own.</summary>
    private static bool IsOnTrailer(KrCargoAreaMobile bed) => bed.machine != KrMachineManager.CurrentMachine;

    protected bool HasLoaded => Array.Exists(Pieces, IsOnOwnBed);

    /// <summary>It stands on the player's truck or trailer, and not on another.</summary>
    protected static bool IsOnOwnBed(KrCargoManager.CargoRef piece) =>
        When.GoodsBed is var bed && bed && piece.obj && piece.obj.Transform.IsChildOf(bed.Transform);

    /// <summary>A crane that carries no goods itself has been brought to a site, to lift what comes there on trucks.</summary>
    protected static bool HasCraneNear(Vector3 site)
    {
        const float Near = 40;
        return MachinesNear(site, Near).Any(static crane => !crane.CargoArea && crane.drillingPipeConnectorComponents.Length == 0
            && crane.GetInChildren<KrHookComponent>());
    }

    /// <summary>The company's own.</summary>
    protected static IEnumerable<KrMachine> MachinesNear(Vector3 place, float metres) => KrMachineManager.Instance.AllMachineData
        .Where(static entry => entry.IsInCompany).Select(static entry => entry.machineInstance).OfType<KrMachine>()
        .Where(machine => machine && KrUtil.Distance2d(machine.GetPosition(), place) < metres);

    /// <summary>Where the player's truck or trailer has room for what hangs on the hook.</summary>
    protected static Vector3? RoomOnOwnBed(KrCargoObject load) => When.GoodsBed is var bed && bed ? bed.FindRoomFor(load) : null;
}
