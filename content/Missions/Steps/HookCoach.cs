using Kr.Content.World;
using Kr.Localization;
using Kr.Mission;
using static Kr.UI.KrUIVirtualInput;

namespace Kr.Content.Missions;

/// <summary>Helps with an empty hook, whichever crane it belongs to.</summary>
internal static class HookCoach
{
    /// <summary>Metres to the side within which a hook finds the piece below it.</summary>
    private const float ASIDE = 0.7f;

    /// <summary>The share of a section's way from which on it is out.</summary>
    private const float IS_OUT = 0.97f;

    /// <summary>Metres from a piece within which a low hook has to be lifted first.</summary>
    private const float BESIDE_PIECE = 6;

    /// <summary>Metres by which hook and goal may lie apart beside each other, and along the boom.</summary>
    private const float BESIDE = 0.45f, ALONG = 0.55f;

    /// <summary>
    /// Metres over its place at which a load travels there, and up to which it is lifted then. Lower, it would drag along the ground or
    /// catch on a roof's edge.
    /// </summary>
    private const float TRAVELS = 1.2f, LIFTED = 1.8f;

    /// <summary>Metres from its place within which a load may be lowered.</summary>
    private const float COMES_DOWN = 2;

    /// <summary>The share of its way from which on a boom can't be raised any more.</summary>
    private const float IS_STEEP = 0.97f;

    /// <summary>
    /// The share of its way from which on a boom stands at 45 degrees. Lower, it lifts more by rising than by growing longer, and a load
    /// would go to the wall instead of up.
    /// </summary>
    private const float STANDS_UP = 0.56f;

    /// <summary>Metres from which a hook is a dot, and from it to the work that the player wants to see.</summary>
    private const float FROM_AFAR = 25, AT_WORK = 8;

    /// <summary>Seconds for which a better view is recommended.</summary>
    private const float RECOMMENDS = 5;

    /// <summary>
    /// A load is lifted before it goes to its place. Where the winch has no way left, the boom does it: longer towards a far place, steeper
    /// towards a near one.
    /// </summary>
    public static KrMissionHint[] LiftingOver(Func<KrMissionCondition, bool> when, Func<KrMissionCondition, Vector3?> goal)
    {
        Func<KrMissionCondition, bool> isLow = When.From(task => when(task) && HangsLow(Lead(goal(task)), TRAVELS),
            task => !when(task) || !HangsLow(Lead(goal(task)), LIFTED));
        Func<KrMissionCondition, bool> needsBoom = task => isLow(task) && TruckCraneCoach.IsWoundUp && Sections.Any();
        Func<KrMissionCondition, bool> getsLonger = task => Slides(1)
            && (IsSteep || Boom.state > STANDS_UP && MissingTo(goal(task)) > 0);
        return
        [
            new(KrText.Crane_lift, task => isLow(task) && !TruckCraneCoach.IsWoundUp)
            {
                Control = InputElement.Slider_Vertical, IsAim = true,
            },
            Coaches.Swing(KrText.Crane_out, "LeftUp", task => needsBoom(task) && getsLonger(task)) with { IsAim = true },
            new(KrText.Crane_boom, task => needsBoom(task) && !IsSteep) { Control = InputElement.Thumbstick_Right, IsAim = true },
        ];
    }

    private static KrMovementComponent Boom => TruckCraneCoach.Find("Boom")!;

    private static bool IsSteep => Boom.state > IS_STEEP;

    private static bool HangsLow(Vector3? goal, float room) => goal is { } place
        && KrUtil.Distance2d(place, Hook) > COMES_DOWN
        && When.PlayersPart<KrHookComponent>()!.ConnectedCargo!.Transform.Position.Y < place.Y + room;

    /// <summary>
    /// The usual view shows all of a long boom. At the work there is a better one, which nobody finds by himself. The sign over the work
    /// stays meanwhile.
    /// </summary>
    public static KrMissionHint LookingCloser(Func<KrMissionCondition, bool> when, Func<KrMissionCondition, Vector3?> work) =>
        WithSign(work, new(KrText.Crane_view, When.AtMost(RECOMMENDS, task => when(task) && IsFarFromEye
            && work(task) is { } place && KrUtil.Distance2d(place, Hook) < AT_WORK))
        {
            Detail = static _ => KrText.CameraTargetHook.Translate(),
        });

    private static bool IsFarFromEye => When.PlayersPart<KrCameraTargetHook>() is var view && view && KrCameraManager.Instance
        && KrCameraManager.Instance.CurrentTarget != view && Vector3.Distance(KrCameraManager.CameraPositionBuffered, Hook) > FROM_AFAR;

    /// <summary>Brings the hook over a place: which way it is wrong, and by which keys that is mended.</summary>
    public static KrMissionHint[] GoingOver(Func<KrMissionCondition, bool> when, Func<KrMissionCondition, Vector3?> goal)
    {
        Func<KrMissionCondition, Vector3?> led = task => Lead(goal(task));
        return
        [
            .. Both(when, led),
            .. Turning(KrText.Crane_turn, task => when(task) ? SideTo(goal(task)) : 0),
            .. Reaching(task => when(task) ? MissingTo(goal(task)) : 0),
        ];
    }

    /// <summary>
    /// A long load that hangs across its place catches on what stands beside that. It may come to lie either way round. Who lets it down as
    /// it hangs gets it into its place as well, if there is room: he isn't told for ever.
    /// </summary>
    /// <param name="picture">The place of what hangs on the hook; null while there is nothing to turn.</param>
    public static KrMissionHint[] TurningLoad(Func<KrMissionCondition, KrConditionDeliverObjectsTrigger?> picture)
    {
        const float Across = 0.5f, Along = 0.2f, NearlySquare = 1.2f; // radians
        const float Tells = 60; // seconds
        Func<KrMissionCondition, bool> isAcross = When.AtMost(Tells, When.From(
            task => MathF.Abs(MissingTurn(picture(task))) > Across, task => MathF.Abs(MissingTurn(picture(task))) < Along));
        // Square to its place, a load that swings would want to go the other way each moment.
        Func<KrMissionCondition, bool> isClockwise = When.From(
            task => MissingTurn(picture(task)) is > 0 and < NearlySquare, task => MissingTurn(picture(task)) is < 0 and > -NearlySquare);
        return
        [
            Turn("LoadLeft", task => isAcross(task) && isClockwise(task)),
            Turn("LoadRight", task => isAcross(task) && !isClockwise(task)),
        ];

        static KrMissionHint Turn(string key, Func<KrMissionCondition, bool> isDue) => new(KrText.Crane_turnLoad, isDue)
        {
            Control = InputElement.Slider_Horizontal, IsAim = true, Detail = _ => Coaches.Key(key),
        };
    }

    /// <summary>Radians by which a long load has to turn clockwise, seen from above, to lie along its picture.</summary>
    private static float MissingTurn(KrConditionDeliverObjectsTrigger? picture)
    {
        KrHookComponent? hook = When.PlayersPart<KrHookComponent>();
        KrCargoObject? load = hook && hook.rotateableHook ? hook.ConnectedCargo : null;
        if (!picture || !load || !IsLong(load.CargoDimensions)) return 0;
        Vector3 now = load.Transform.Forward, then = picture.Transform.Forward;
        return MathF.IEEERemainder(MathF.Atan2(Vector3.Cross(now, then).Y, Vector2.Dot(now.OnMap(), then.OnMap())), MathF.PI);
    }

    private static bool IsLong(Int3 cells) => Math.Max(cells.x, cells.z) > 2 * Math.Min(cells.x, cells.z);

    /// <summary>The crane slows down as its load comes there, and the view shows the place.</summary>
    public static Vector3? Lead(Vector3? goal)
    {
        KrHookComponent? hook = When.PlayersPart<KrHookComponent>();
        if (hook && hook!.HasConnectedCargo) hook.GoalOfLoad = goal;
        return goal;
    }

    /// <summary>Who is wrong both ways pushes both at once.</summary>
    private static KrMissionHint[] Both(Func<KrMissionCondition, bool> when, Func<KrMissionCondition, Vector3?> goal)
    {
        return [Over("LeftRight", "LeftUp"), Over("LeftRight", "LeftDown"), Over("LeftLeft", "LeftUp"), Over("LeftLeft", "LeftDown")];

        KrMissionHint Over(string turn, string reach) => Coaches.Swing(KrText.Crane_both, turn, task => when(task)
            && goal(task) is { } place && SideTo(place) is not 0 and var side
            && MissingTo(place) is not 0 and var missing && Slides(missing) && !(missing < 0 && Sections.Any() && IsOverRoof(place))
            && side > 0 == (turn == "LeftRight") && missing > 0 == (reach == "LeftUp")) with
        {
            IsAim = true, Detail = _ => $"{Coaches.Key(turn)} {Coaches.Key(reach)}",
        };
    }

    /// <summary>The same for the next piece to take, which is named: it isn't the only one.</summary>
    public static KrMissionHint[] GoingOverNext(Func<KrMissionCondition, bool> when, Func<KrMissionCondition, Vector3?> goal) =>
    Array.ConvertAll<KrMissionHint, KrMissionHint>(
    [
        .. Both(when, goal),
        .. TurningToNext(task => when(task) ? SideTo(goal(task)) : 0),
        .. Reaching(task => when(task) ? MissingTo(goal(task)) : 0),
    ], hint => WithSign(goal, hint));

    /// <summary>A sign stands over the place, which is hard to find from a jib.</summary>
    private static KrMissionHint WithSign(Func<KrMissionCondition, Vector3?> goal, KrMissionHint hint) =>
        hint with { Goal = task => goal(task) ?? default, IsSpot = true };

    /// <summary>Names the key that turns a boom the right way.</summary>
    /// <param name="side">Above 0 when the place lies to the right, below when to the left; 0 when there is nothing to turn.</param>
    public static KrMissionHint[] Turning(KrText text, Func<KrMissionCondition, float> side) =>
    [
        Coaches.Swing(text, "LeftRight", task => side(task) > 0) with { IsAim = true },
        Coaches.Swing(text, "LeftLeft", task => side(task) < 0) with { IsAim = true },
    ];

    /// <summary>Names the piece that <see cref="NextMark"/> has found as well.</summary>
    public static KrMissionHint[] TurningToNext(Func<KrMissionCondition, float> side) => Array.ConvertAll(
        Turning(KrText.Crane_turnTo, side), static hint => hint with { Detail = task => $"{NameOfNext} {hint.Detail!(task)}" });

    private static string NameOfNext => When.PlayersPart<KrHookComponent>() is var hook && hook && hook!.Sought is { } piece
        ? KrTextManager.GetTranslation(piece.data.cargoID) : "";

    /// <summary>0 when the hook hangs well enough.</summary>
    private static float SideTo(Vector3? goal) =>
        goal is { } place && TurnTo(place) > BESIDE && Column is { } column ? SideOf(column, Hook, place) : 0;

    /// <summary>Metres that the hook has to come out, or in when below 0; 0 when it hangs well enough.</summary>
    private static float MissingTo(Vector3? goal) => goal is { } place && MathF.Abs(ReachTo(place)) > ALONG ? ReachTo(place) : 0;

    /// <summary>Names the key that brings the hook out or in. Where no section of a boom has way left, its angle does it.</summary>
    /// <param name="missing">Metres that it has to come out; below 0 when it has to come in.</param>
    private static KrMissionHint[] Reaching(Func<KrMissionCondition, float> missing) =>
    [
        Coaches.Swing(KrText.Crane_out, "LeftUp", task => missing(task) > 0 && Slides(1)) with { IsAim = true },
        Coaches.Swing(KrText.Crane_in, "LeftDown", task => missing(task) < 0 && Slides(-1)) with { IsAim = true },
        Tilting(KrText.Crane_out, "RightDown", task => missing(task) > 0),
        Tilting(KrText.Crane_in, "RightUp", task => missing(task) < 0),
    ];

    private static KrMissionHint Tilting(KrText text, string key, Func<KrMissionCondition, bool> isDue) =>
        Coaches.Swing(text, key, isDue) with { Control = InputElement.Thumbstick_Right, IsAim = true };

    /// <summary>A mobile crane's boom lies on its cab, and can't grow longer before it has been raised.</summary>
    public static bool IsBoomLying => Sections.Any(static part => !part.canMoveComponent);

    /// <summary>The hook can go that way along the boom. Trolleys always can.</summary>
    /// <param name="missing">Above 0 for out, below for in.</param>
    private static bool Slides(float missing) =>
        !Sections.Any() || Sections.Any(part => (missing > 0 ? part.state : 1 - part.state) < IS_OUT);

    private static IEnumerable<KrMovementComponent> Sections =>
        TruckCraneCoach.Parts.Where(static part => part.Name.StartsWith("BoomSection", StringComparison.Ordinal));

    /// <summary>Above 0 when a place lies to the right of the way from the column to the boom's end.</summary>
    public static float SideOf(Vector3 column, Vector3 end, Vector3 place) => Vector3.Cross(end - column, place - column).Y;

    /// <summary>The part on which all turns is the first of the chain that reaches out.</summary>
    private static Vector3? Column =>
        KrMachineManager.CurrentMachine!.transformChains is [{ transformChain: [var column, ..] }, ..] ? column.Position : null;

    private static Vector3 Hook => When.PlayersPart<KrHookComponent>()!.Transform.Position;

    /// <summary>Metres by which the hook lies beside the line from the crane to a place.</summary>
    private static float TurnTo(Vector3 place)
    {
        if (Column is not { } column) return 0;
        Vector2 way = place.OnMap() - column.OnMap(), hook = Hook.OnMap() - column.OnMap();
        bool isBehind = Vector2.Dot(way, hook) < 0;
        return isBehind ? float.MaxValue : MathF.Abs(way.X * hook.Y - way.Y * hook.X) / hook.Length();
    }

    /// <summary>Metres by which it hangs too far in; below 0 when too far out.</summary>
    private static float ReachTo(Vector3 place) =>
        Column is { } column ? KrUtil.Distance2d(place, column) - KrUtil.Distance2d(Hook, column) : 0;

    /// <summary>
    /// An empty hook is caught on a roof or hangs low over it, or beside the next piece, lower than its top: it would only knock against
    /// it.
    /// </summary>
    public static KrMissionHint ClearingTop(Func<KrMissionCondition, Vector3?> next)
    {
        const float Low = 2.5f, Clear = 5; // metres over the roof
        Func<KrMissionCondition, bool> isLowOverRoof = When.From(task => next(task) is { } mark && IsOverRoof(mark) && IsLower(Low),
            task => next(task) is not { } mark || !IsOverRoof(mark) || !IsLower(Clear));
        return new(KrText.Crane_lift, task =>
            When.PlayersPart<KrHookComponent>() is var hook && hook && !hook!.HasUseForAction && next(task) is { } mark
            && ((hook.NeedsLift || isLowOverRoof(task)) && !TruckCraneCoach.IsWoundUp || IsLowBeside(hook, mark)))
        {
            Control = InputElement.Slider_Vertical, IsAim = true,
        };

        static bool IsLower(float metres) => When.PlayersPart<KrHookComponent>()!.HeightOverGround < metres;
    }

    /// <summary>What lies below the hook is much higher than its goal. A boom that grows shorter would let the hook down onto it.</summary>
    private static bool IsOverRoof(Vector3 goal)
    {
        const float Storey = 3;
        KrHookComponent hook = When.PlayersPart<KrHookComponent>()!;
        return hook.HeightOverGround is > 0 and var height && hook.Transform.Position.Y - height > goal.Y + Storey;
    }

    /// <summary>A caught hook that is wound up rises only with the boom.</summary>
    public static KrMissionHint RaisingCaught => new(KrText.Crane_boom, static _ =>
        When.PlayersPart<KrHookComponent>() is var hook && hook && hook!.NeedsLift && TruckCraneCoach.IsWoundUp && Sections.Any())
    {
        Control = InputElement.Thumbstick_Right, IsAim = true,
    };

    private static bool IsLowBeside(KrHookComponent hook, Vector3 mark) =>
        KrUtil.Distance2d(hook.Transform.Position, mark) is > ASIDE and < BESIDE_PIECE
        && hook.Transform.ToWorldPoint(hook.ropeOffset).Y < mark.Y;

    /// <summary>The hook hangs over a piece, too high to take it.</summary>
    /// <param name="unloads">Pieces on the truck are meant, too. Otherwise they have arrived there.</param>
    public static KrMissionHint LettingDown(Func<KrMissionCondition, bool> unloads) =>
        new(KrText.Crane_hookDown, task => IsTooHigh(unloads(task))) { Control = InputElement.Slider_Vertical, IsAim = true };

    private static bool IsTooHigh(bool unloads)
    {
        KrHookComponent? hook = When.PlayersPart<KrHookComponent>();
        if (!hook || hook.HasConnectedCargo || hook.HasMarked) return false;
        Vector3 tip = hook.Transform.ToWorldPoint(hook.ropeOffset);
        KrCargoManager.CargoRef? nearest = FindNearest(tip);
        if (nearest is null || nearest.IsLoaded && !unloads) return false;
        Vector3 mark = nearest.IndicatorPosition;
        return tip.Y > mark.Y && KrUtil.Distance2d(tip, mark) < ASIDE;
    }

    /// <summary>
    /// Where the player's hook takes the next piece that isn't in its place yet: the nearest one. It stays the same until it is taken, or
    /// the hook comes over another. The mark below the hook points to it.
    /// </summary>
    public static Vector3? NextMark(IEnumerable<KrCargoManager.CargoRef> pieces)
    {
        KrHookComponent? hook = When.PlayersPart<KrHookComponent>();
        if (!hook) return null;
        Vector3 tip = hook!.Transform.ToWorldPoint(hook.ropeOffset);
        KrCargoManager.CargoRef[] left = [.. pieces.Where(CanBeTaken)];
        KrCargoManager.CargoRef? nearest = left.MinBy(DistanceTo);
        bool isOverOne = nearest is not null && DistanceTo(nearest) < ASIDE;
        if (isOverOne || hook.Sought is null || !left.Contains(hook.Sought)) hook.Sought = nearest;
        return hook.Sought?.IndicatorPosition;

        float DistanceTo(KrCargoManager.CargoRef piece) => KrUtil.Distance2d(piece.IndicatorPosition, tip);
    }

    /// <summary>The piece nearest to a hook that it can take, whether it stands free or on a truck.</summary>
    public static KrCargoManager.CargoRef? FindNearest(Vector3 tip) => KrCargoManager.Instance.CargoObjects.Values
        .Where(static piece => !piece.IsHooked && CanBeTaken(piece)).MinBy(piece => Vector3.DistanceSquared(piece.Position, tip));

    /// <summary>It stands in the scene, and isn't in its place for good.</summary>
    public static bool CanBeTaken(KrCargoManager.CargoRef piece) =>
        piece.obj && !piece.IsInPlace;
}
