using Kr.Localization;
using Kr.Mission;
using static Kr.UI.KrUIVirtualInput;

namespace Kr.Content.Missions;

/// <summary>Helps with the crane behind a truck's cab: it lies folded at first, and doesn't reach far.</summary>
internal static class TruckCraneCoach
{
    private const string COLUMN = "Column", BOOM = "CraneBoom", ARM = "CraneArm", BEAM = "CraneExtension", BED = "Bed";

    /// <summary>Shares of their ways from which on the boom is up, and the arm no longer folded back.</summary>
    private const float IS_UP = 0.6f, IS_UNFOLDED = 0.25f;

    private const float IS_STRAIGHT = 0.93f;

    /// <summary>
    /// Metres from the column within which a piece stands close behind the cab, from that up to a tip that is high enough, and beyond it.
    /// </summary>
    private const float BEHIND_CAB = 2.2f, ROOM_FOR_HOOK = 3, OVER = 0.7f;

    /// <summary>Metres from the column at which a load passes beside the cab.</summary>
    private const float PAST_CAB = 2.8f;

    /// <summary>Metres beside a piece within which its hook finds it.</summary>
    private const float BESIDE = 0.5f;

    private const float IS_FOLDED = 0.05f; // or, of a bed, down

    /// <summary>The hook hangs lower than the column's top, and the arm never lies quite level.</summary>
    private const float SHARE = 0.95f;

    /// <summary>Entries of the truck's menu: one ties the load down and releases it, the other folds the crane.</summary>
    public static KrText Straps() => KrText.toggleCargoFixation;

    public static KrText Folds() => KrText.foldCrane;

    /// <summary>What to do before the hook can go anywhere.</summary>
    public static KrMissionHint[] GettingReady =>
    [
        LoweringTheBed,
        AwaitingTheLegs,
        new(KrText.Hint_craneReady, static _ => When.PlayersPart<KrHookComponent>() && IsDriving),
        new(KrText.Hint_bedIsUp, static _ => IsBedUp),
        new(KrText.Hint_raiseCrane, static _ => IsFolded && Find(BOOM)!.state < IS_UP) { Control = InputElement.Thumbstick_Right },
        new(KrText.Hint_unfoldCrane, static _ => IsFolded) { Control = InputElement.Thumbstick_Left },
        new(KrText.Crane_boom, static _ => HookCoach.IsBoomLying) { Control = InputElement.Thumbstick_Right },
    ];

    /// <summary>Nothing can be set down on a bed that still stands up from tipping.</summary>
    private static KrMissionHint LoweringTheBed =>
        new(KrText.Hint_lowerBed, static _ => IsBedUp && IsDriving) { Control = InputElement.Thumbstick_Right };

    /// <summary>The crane works only when its legs stand. Whoever pressed the key again meanwhile would call them back.</summary>
    public static KrMissionHint AwaitingTheLegs =>
        new(KrText.Hint_legsMove, static _ => Parts.Any(static part => part.isStabilizer && part.IsAutoMoving));

    /// <summary>Brings what hangs on the hook onto the truck: over the bed's side, on which it would catch and tip over.</summary>
    public static KrMissionHint[] Loading(Func<KrMissionCondition, bool> isDue)
    {
        const float Clear = 0.1f, WellClear = 0.3f;
        Func<KrMissionCondition, bool> catches = When.From(static _ => CatchesOnSide(Clear), static _ => !CatchesOnSide(WellClear));
        return
        [
            new(KrText.Hint_fitsOnTruck, task => isDue(task) && FitsOnBed) { IsAim = true },
            .. Lifting(task => isDue(task) && catches(task)),
            .. Bringing(KrText.Hint_turnToTruck, task => isDue(task) ? RoomOnBed : null),
            new(KrText.Hint_loadTruck, isDue),
        ];
    }

    /// <summary>The winch is the quickest. What already hangs right below the tip rises with the crane.</summary>
    private static KrMissionHint[] Lifting(Func<KrMissionCondition, bool> isLow) =>
    [
        new(KrText.Crane_lift, task => isLow(task) && !IsWoundUp) { Control = InputElement.Slider_Vertical, IsAim = true },
        new(KrText.Hint_raiseCrane, task => isLow(task) && IsBent(BOOM)) { Control = InputElement.Thumbstick_Right, IsAim = true },
        new(KrText.Hint_unfoldCrane, task => isLow(task) && IsBent(ARM)) { Control = InputElement.Thumbstick_Left, IsAim = true },
    ];

    /// <summary>The load's picture stands on the bed, and there it comes to stand, however high it still hangs.</summary>
    private static bool FitsOnBed => When.PlayersPart<KrCargoAreaMobile>() is var bed && bed
        && When.PlayersPart<KrHookComponent>()!.ConnectedCargo is var load && load && bed!.HasPlaceFor(load!);

    private static Vector3? RoomOnBed => When.PlayersPart<KrCargoAreaMobile>() is var bed && bed
        && When.PlayersPart<KrHookComponent>()!.ConnectedCargo is var load && load ? bed!.FindRoomFor(load!) : null;

    /// <summary>The load hangs beside the bed, or leans on its side, and isn't that many metres above it.</summary>
    private static bool CatchesOnSide(float room)
    {
        const float Inside = 0.4f; // what stands upright in the bed has its middle farther from the side
        KrBulkCargoComponent? bed = When.PlayersPart<KrBulkCargoComponent>();
        if (!IsLifting || !bed) return false;
        Vector3 load = bed!.Transform.ToLocalPoint(When.PlayersPart<KrHookComponent>()!.ConnectedCargo!.Transform.Position);
        bool isInside = load.X > bed.minBounds.X + Inside && load.X < bed.maxBounds.X - Inside
            && load.Z > bed.minBounds.Z + Inside && load.Z < bed.maxBounds.Z - Inside;
        return !isInside && load.Y < bed.maxHeightLeft + room;
    }

    /// <summary>The hook is as near to the crane's tip as it comes.</summary>
    public static bool IsWoundUp => When.PlayersPart<KrHookMovementComponent>() is var rope && rope
        && Vector3.Distance(Tip, rope!.Transform.Position) < rope.minBoomHookDistance + 0.1f;

    /// <summary>What to do before the truck can drive away with its load.</summary>
    public static KrMissionHint[] PackingUp(Func<KrMissionCondition, bool> isDone) =>
    [
        new(KrText.Hint_strap, task => isDone(task) && IsLoose) { MenuEntry = Straps },
        new(KrText.Hint_packUp, task => isDone(task) && IsUnfolded) { MenuEntry = Folds },
        new(KrText.Hint_driveOff, task => isDone(task) && !IsDriving),
    ];

    /// <summary>
    /// Where a piece or its place is beyond the crane's reach, the truck goes there: first to the piece, and with that on its bed to the
    /// place.
    /// </summary>
    /// <param name="isLoaded">What is to be taken along is on the truck.</param>
    /// <param name="piece">The nearest that isn't.</param>
    public static KrMissionHint[] Carrying(Func<KrMissionCondition, bool> isLoaded, Func<KrMissionCondition, Vector3> piece,
        Func<KrMissionCondition, Vector3> place, KrText bring)
    {
        Func<KrMissionCondition, bool> toPiece = task => !IsLifting && !isLoaded(task) && IsTooShortFor(piece(task));
        Func<KrMissionCondition, bool> toPlace = task => !IsLifting && isLoaded(task) && IsTooShortFor(place(task));
        return
        [
            .. Loading(task => IsLifting && IsTooShortFor(place(task), share: 1)),
            new(KrText.Hint_packUpForNext, task => IsUnfolded && toPiece(task)) { MenuEntry = Folds },
            new(KrText.Hint_tooFar, task => !IsDriving && toPiece(task)),
            .. PackingUp(toPlace),
            new(KrText.Hint_toCargo, toPiece) { Goal = piece },
            new(bring, toPlace) { Goal = place },
        ];
    }

    /// <summary>The truck stands beside a piece that it can take up now: there is nothing to bring anywhere yet.</summary>
    public static bool CanFetch(bool hasLoaded, Vector3 piece) => !hasLoaded && Find(COLUMN) && !IsTooShortFor(piece);

    /// <summary>What stands right behind the cab is only reached with a crane that is steep and straight.</summary>
    public static KrMissionHint[] ReachingClose =>
    [
        new(KrText.Hint_unfoldCrane, static _ => HangsLow && IsBent(ARM)) { Control = InputElement.Thumbstick_Left },
        new(KrText.Hint_raiseCrane, static _ => HangsBeyond && IsBent(BOOM)) { Control = InputElement.Thumbstick_Right },
        new(KrText.Hint_unfoldCrane, static _ => HangsBeyond && IsBent(ARM)) { Control = InputElement.Thumbstick_Left },
    ];

    /// <summary>Leads the empty hook over the next piece.</summary>
    /// <param name="next">The mark on its top.</param>
    public static KrMissionHint[] Aiming(Func<KrMissionCondition, Vector3?> next) =>
    [
        .. ClearingBed(task => CanAim ? next(task) : null),
        .. HookCoach.TurningToNext(task => CanAim && next(task) is { } mark ? SideTo(mark) : 0),
        .. KnuckleCoach.Reaching(task => CanAim && next(task) is { } mark ? MissingTo(mark) : 0),
    ];

    /// <summary>Leads what hangs on the hook over its place.</summary>
    /// <param name="turn">Names the key that turns the crane there.</param>
    private static KrMissionHint[] Bringing(KrText turn, Func<KrMissionCondition, Vector3?> place) =>
    [
        .. HookCoach.Turning(turn, task => IsTruckCrane && HookCoach.Lead(place(task)) is { } goal ? SideTo(goal) : 0),
        .. KnuckleCoach.Reaching(task => IsTruckCrane && place(task) is { } goal ? MissingTo(goal) : 0),
    ];

    /// <summary>The same from the truck: first up from between what stands there, and out from behind the cab.</summary>
    public static KrMissionHint[] Unloading(KrText turn, Func<KrMissionCondition, Vector3?> place) =>
    [
        .. ClearingBed(task => IsTruckCrane && IsLifting ? HookCoach.Lead(place(task)) : null),
        .. KnuckleCoach.Reaching(task => IsTruckCrane && place(task) is { } goal && IsBesideCab ? MathF.Max(0, MissingTo(goal)) : 0),
        .. Bringing(turn, place),
    ];

    /// <summary>A load that is swung so near the column leans on the cab, and goes no further.</summary>
    private static bool IsBesideCab => FromColumn(Tip) < PAST_CAB;

    /// <summary>What stands on the truck would hold a low arm, or the load that swings over it.</summary>
    /// <param name="goal">Where the crane has to turn.</param>
    private static KrMissionHint[] ClearingBed(Func<KrMissionCondition, Vector3?> goal)
    {
        const float Clear = 0.15f, WellClear = 0.45f;
        return Lifting(When.From(task => goal(task) is { } place && Lowest < TopOnWayTo(place) + Clear,
            task => goal(task) is not { } place || Lowest > TopOnWayTo(place) + WellClear));
    }

    /// <summary>The height of the load's foot, or else that down to which an empty hook would find a piece.</summary>
    private static float Lowest
    {
        get
        {
            const float Finds = 0.6f;
            KrHookComponent hook = When.PlayersPart<KrHookComponent>()!;
            return hook.HasConnectedCargo ? hook.ConnectedCargo!.Transform.Position.Y
                : MathF.Min(Tip.Y, hook.Transform.ToWorldPoint(hook.ropeOffset).Y - Finds);
        }
    }

    /// <summary>The height of the bed's side, if a load has to come over it, and of the pieces over which the crane turns.</summary>
    private static float TopOnWayTo(Vector3 place)
    {
        float top = float.MinValue;
        if (SideTo(place) == 0) return top;
        if (IsLifting && IsOverBed && When.PlayersPart<KrBulkCargoComponent>() is var sides && sides)
            top = sides!.Transform.ToWorldPoint(new Vector3(0, sides.maxHeightLeft, 0)).Y;
        if (When.PlayersPart<KrCargoAreaMobile>() is not { } bed || !bed) return top;
        foreach (KrCargoObject? piece in bed.cargoObjects)
            if (piece && !piece!.IsHooked && piece.cargoTrigger && IsOnWay(piece.Transform.Position, place))
                top = MathF.Max(top, piece.Transform.Position.Y + piece.cargoTrigger!.Size.Y);
        return top;
    }

    private static bool IsOverBed
    {
        get
        {
            const float HalfBed = 1.9f; // with half a pallet that leans on its side
            Vector3 tip = KrMachineManager.CurrentMachine!.MainTransform!.ToLocalPoint(Tip);
            return MathF.Abs(tip.X) < HalfBed && tip.Z < 0;
        }
    }

    /// <summary>The crane's arm, or what hangs on it, comes over a piece while it turns to a place.</summary>
    private static bool IsOnWay(Vector3 piece, Vector3 place)
    {
        const float HalfPiece = 0.8f;
        if (FromColumn(piece) > FromColumn(Tip) + 2 * HalfPiece) return false;
        float toPlace = TurnTo(place), toPiece = TurnTo(piece) * MathF.Sign(toPlace), half = HalfPiece / FromColumn(piece);
        return toPiece > -half && toPiece < MathF.Abs(toPlace) + half;
    }

    /// <summary>Radians by which the column has to turn to a place, on the shorter way; to the right above 0.</summary>
    private static float TurnTo(Vector3 place)
    {
        Vector3 local = Find(COLUMN)!.Transform.ToLocalPoint(place);
        return MathF.Atan2(local.X, local.Z);
    }

    /// <summary>Metres that the hook will hang beside a place when it has come out as far; 0 when that is well enough.</summary>
    private static float SideTo(Vector3 place)
    {
        Transform column = Find(COLUMN)!.Transform;
        Vector3 local = column.ToLocalPoint(place);
        float aside = local.X - column.ToLocalPoint(Tip).X;
        return local.Z < 0 || MathF.Abs(aside) > BESIDE ? aside : 0;
    }

    /// <summary>Metres by which the tip has to come out; below 0 when it has to come in, and 0 when it hangs well enough.</summary>
    private static float MissingTo(Vector3 place)
    {
        float missing = FromColumn(place) - FromColumn(Tip);
        return MathF.Abs(missing) > BESIDE ? missing : 0;
    }

    private static IEnumerable<KrMovementComponent> Beams =>
        Parts.Where(static part => part.Name.StartsWith(BEAM, StringComparison.Ordinal));

    /// <summary>Once the hook has found a piece, it hangs well enough.</summary>
    private static bool CanAim => Find(COLUMN) && Find(ARM) && Find(BOOM)
        && When.PlayersPart<KrHookComponent>() is var hook && hook && !hook!.HasUseForAction;

    /// <summary>The player sits in a truck that has such a crane.</summary>
    public static bool IsTruckCrane => Find(COLUMN) && Find(ARM);

    private static bool IsBent(string part) => Find(part)!.state < IS_STRAIGHT;

    /// <summary>The crane's tip is too low to come over the piece behind the cab.</summary>
    private static bool HangsLow => FindBehindCab() is { } piece && Tip.Y < piece.Position.Y + ROOM_FOR_HOOK;

    private static bool HangsBeyond => FindBehindCab() is { } piece && FromColumn(Tip) > FromColumn(piece.Position) + OVER;

    private static KrCargoManager.CargoRef? FindBehindCab()
    {
        if (!CanAim) return null;
        KrCargoManager.CargoRef? piece = HookCoach.FindNearest(Tip);
        return piece is { IsLoaded: true } && FromColumn(piece.Position) < BEHIND_CAB ? piece : null;
    }

    /// <summary>The hook hangs from it.</summary>
    public static Vector3 Tip => When.PlayersPart<KrHookMovementComponent>()!.ropeStart!.Position;

    private static float FromColumn(Vector3 place) => KrUtil.Distance2d(Find(COLUMN)!.Transform.Position, place);

    private static bool IsLifting => When.PlayersPart<KrHookComponent>() is var hook && hook && hook.HasConnectedCargo;

    public static bool IsDriving => KrMachineManager.CurrentMachine!.currentMachineState == KrMachineState.Drive;

    private static bool IsBedUp => Find(COLUMN) && Find(BED) is var bed && bed && bed.state > IS_FOLDED;

    /// <summary>The player's truck has such a crane, and stands too far away for it.</summary>
    /// <param name="share">Of its length that counts: while it lifts something, all of it.</param>
    public static bool IsTooShortFor(Vector3 place, float share = SHARE) =>
        IsTruckCrane && FromColumn(place) > share * Length;

    /// <summary>The truck, or a mobile crane, won't drive like that.</summary>
    public static bool IsUnfolded => When.PlayersPart<KrHookComponent>()
        && !IsDriving && Parts.Any(static part => !part.CanSwitchMode(KrMachineState.Drive));

    /// <summary>Whoever drives off with it may only creep.</summary>
    private static bool IsLoose => When.PlayersPart<KrCargoAreaMobile>() is var bed && bed && bed!.HasCargoObjects && !bed.CargosFixated;

    private static bool IsFolded => Find(ARM) is var arm && arm && arm.state < IS_UNFOLDED && Find(BOOM);

    /// <summary>Metres from the column to the tip when all beams are out.</summary>
    private static float Length
    {
        get
        {
            KrMovementComponent[] beams = [.. Beams];
            return Vector3.Distance(Find(BOOM)!.Transform.Position, Find(ARM)!.Transform.Position)
                + Vector3.Distance(beams[^1].Transform.Position, Tip) + beams.Sum(static beam => beam.highLimit - beam.lowLimit);
        }
    }

    public static IEnumerable<KrMovementComponent> Parts => KrMachineManager.CurrentMachine is var machine && machine
        ? machine.machineComponents.OfType<KrMovementComponent>() : [];

    public static KrMovementComponent? Find(string name) => Parts.FirstOrDefault(part => part.Name == name);
}
