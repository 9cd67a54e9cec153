using Kr.Localization;
using Kr.Mission;
using static Kr.UI.KrUIVirtualInput;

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

    private readonly GoodsTruck goodsTruck = new();

    protected PlayersCrane? Crane { get; private set; }

    /// <summary>The next piece to take, as long as nothing hangs on the hook.</summary>
    public KrCargoManager.CargoRef? Piece { get; private set; }

    /// <summary>Over which place the hook has to come, or its load.</summary>
    public Vector3? Goal { get; private set; }

    /// <summary>All that has still to be carried.</summary>
    protected abstract IEnumerable<KrCargoManager.CargoRef> FindPieces(KrMissionCondition task);

    /// <summary>Where the load has to go; null where it hangs well, or may be set down anywhere.</summary>
    protected abstract Vector3? FindPlace(KrMissionCondition task, PlayersCrane crane, KrCargoObject load);

    public sealed override void Look(KrMissionCondition task)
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
        base.Look(task);
    }

    public sealed override void Forget()
    {
        base.Forget();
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
        if (crane.Hook.HasMarked && piece.obj!.IsTriggered) return KrText.Crane_take;
        return Approach(crane, mark, Destination.Piece(piece.data.cargoID))
            ?? (crane.IsTooHighFor(mark) ? KrText.Crane_hookDown : KrText.Hint_takeUp);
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

    /// <summary>What is to be lifted or its place are beyond the crane's reach.</summary>
    /// <param name="drive">Told once the crane can.</param>
    protected static Word GoCloser(PlayersCrane? crane, KrText drive, KrText packUp = KrText.Hint_packUpForNext) =>
        crane is { IsUnfolded: true } ? packUp : When.IsDriving ? drive : KrText.Hint_tooFar;

    /// <summary>Onto the truck, if the crane belongs to one.</summary>
    protected static Word? LoadBed(PlayersCrane crane) => crane.GetReady() ?? (crane as TruckCrane)?.LoadBed();

    /// <summary>Onto a truck that stands beside the crane.</summary>
    protected Word LoadOther(PlayersCrane crane, KrCargoAreaMobile bed)
    {
        if (crane.GetReady() is { } ready) return ready;
        if (bed.HasPlaceFor(crane.Load!)) return KrText.Hint_fitsOnTruck;
        if (bed.FindRoomFor(crane.Load!) is not { } room) return KrText.Hint_noRoomOnTruck;
        return Approach(crane, room, Destination.Truck) ?? KrText.Hint_loadTruck;
    }

    /// <summary>Leads to a truck or trailer that takes the goods.</summary>
    /// <param name="truck">Told where another truck only has to be chosen in the list.</param>
    protected Word FindTruck(KrMissionCondition task, KrText truck = KrText.Hint_goodsTruck) => goodsTruck.Find(task, truck);

    /// <summary>A trailer has a menu of its own.</summary>
    protected static Word Strap => IsOnTrailer ? KrText.Hint_strapTrailer : KrText.Hint_strap;

    protected static Word Unstrap => IsOnTrailer ? KrText.Hint_unstrapTrailer : KrText.Hint_unstrap;

    private static bool IsOnTrailer => When.GoodsBed is var bed && bed && bed.machine != KrMachineManager.CurrentMachine;

    /// <summary>Gets ready and up first, then over the place.</summary>
    /// <returns>Null when hook or load hang well.</returns>
    protected Word? GoTo(PlayersCrane crane, Vector3 place, Destination there) => crane.GetReady() ?? Approach(crane, place, there);

    private Word? Approach(PlayersCrane crane, Vector3 place, Destination there)
    {
        Word? lift = crane.Clear(place);
        if (recommendsView.Lasts(lift is null && IsSeenFromAfar(crane, place)))
            return new Word(KrText.Crane_view, KrText.CameraTargetHook.Translate());
        return lift ?? crane.GoOver(place, there);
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
        return Word.Named(KrText.Crane_turnLoad, isClockwise ? "LoadLeft" : "LoadRight");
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

    /// <summary>Hints for all that a crane does. While it is led somewhere, a small sign stands there.</summary>
    protected KrMissionHint[] Moves =>
    [
        .. Say(KrText.Hint_legsMove, KrText.legWithoutGround, KrText.Hint_craneReady, KrText.Hint_bedIsUp, KrText.Hint_takeUp,
            KrText.Hint_setUpright),
        .. Take(KrText.Crane_take),
        .. Push(InputElement.Thumbstick_Right, KrText.Hint_lowerBed, KrText.Hint_raiseCrane, KrText.Crane_boom),
        .. Push(InputElement.Thumbstick_Left, KrText.Hint_unfoldCrane),
        .. Aim(
        [
            .. Say(KrText.Crane_view),
            .. Push(InputElement.Slider_Vertical, KrText.Crane_lift, KrText.Crane_liftOver, KrText.Crane_hookDown),
            .. Steer(KrText.Crane_turnLoad, KrText.Crane_out, KrText.Crane_in, KrText.Crane_getPast, KrText.Crane_both,
                KrText.Crane_bothTo, KrText.Crane_turn, KrText.Crane_turnTo, KrText.Hint_turnToTruck),
        ]),
    ];

    /// <summary>Hints that lead hook or load to the goal.</summary>
    protected KrMissionHint[] Aim(KrMissionHint[] hints) =>
        Array.ConvertAll(hints, hint => hint with { IsAim = true, IsSpot = true, Goal = _ => Goal ?? Vector3.Zero });

    /// <summary>Hints for a bucket of concrete on the hook.</summary>
    protected KrMissionHint[] PouringOut =>
    [
        .. Say(KrText.Crane_lower, KrText.Hint_fills),
        .. Choose(KrText.toggleConcretePouring, KrText.Crane_pour),
        .. Steer(KrText.Crane_poursOn, KrText.Crane_poursBack),
    ];

    /// <summary>Hints for a site with a place for a tower crane.</summary>
    protected KrMissionHint[] SettingUpTower =>
    [
        .. Say(KrText.Hint_craneOffPad, KrText.clearCraneAreaCargos, KrText.clearCraneAreaMachines),
        .. Lead(static task => task.Mission.craneArea.CenterPoint.position, KrText.Hint_cranePad, KrText.Hint_toCranePad),
    ];

    /// <summary>Hints for a truck that carries what its own crane lifts.</summary>
    protected KrMissionHint[] Loading =>
    [
        .. Say(KrText.Hint_noRoomOnTruck, KrText.Hint_driveOff, KrText.Hint_tooFar),
        .. Take(KrText.Hint_fitsOnTruck, KrText.Hint_loadTruck),
        .. Choose(KrText.toggleCargoFixation, KrText.Hint_strap, KrText.Hint_unstrap, KrText.Hint_strapTrailer,
            KrText.Hint_unstrapTrailer),
        .. Choose(KrText.foldCrane, KrText.Hint_packUp, KrText.Hint_packUpForNext),
        .. Lead(NearestLeft, KrText.Hint_toCargo),
    ];

    /// <summary>Hints for the way to a truck or trailer that takes the goods.</summary>
    protected KrMissionHint[] FindingTruck =>
    [
        .. Say(KrText.Hint_goodsTruck, KrText.Hint_truckTooSmall, KrText.Hint_inTheHall, KrText.Hint_tractor, KrText.Hint_tailToTrailer,
            KrText.Hint_backToTrailer),
        .. Choose(KrText.toggleCoupling, KrText.Hint_couple, KrText.Hint_otherTrailer),
        .. Lead(_ => goodsTruck.Stand, KrText.Hint_toTrailer),
        .. Lead(When.NearestDealer, KrText.Hint_longerTruck, KrText.Hint_dealer),
    ];

    /// <summary>Where the nearest piece stands, on a truck or beside it.</summary>
    protected Vector3 NearestPiece(KrMissionCondition task) => Nearest(FindPieces(task).Select(static piece => piece.Position));

    /// <summary>Where the nearest piece stands that isn't on a truck.</summary>
    protected Vector3 NearestLeft(KrMissionCondition task) =>
        Nearest(FindPieces(task).Where(static piece => !piece.IsLoaded).Select(static piece => piece.Position));

    protected static Vector3 Nearest(IEnumerable<Vector3> places) =>
        places.DefaultIfEmpty(Player).MinBy(static place => KrUtil.Distance2d(place, Player));

    /// <summary>Whoever has stored or sold all machines sits in none.</summary>
    protected static Vector3 Player => KrMachineManager.CurrentMachine is var machine && machine
        ? machine.GetPosition() : KrCameraManager.CameraPositionBuffered;
}
