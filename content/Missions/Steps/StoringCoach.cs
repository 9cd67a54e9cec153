using Kr.Content.World;
using Kr.Localization;
using Kr.Mission;

namespace Kr.Content.Missions;

/// <summary>
/// Looks on while cargo is lifted onto the player's truck, strapped down, driven home and put into the warehouse, by crane or by forks.
/// </summary>
internal static class StoringCoach
{
    /// <summary>Metres within which cargo is plain to see, and from the middle of the yard to its edge.</summary>
    private const float NEAR = 22, YARD = 35;

    /// <param name="find">Told while the player is away from a piece that isn't on the truck.</param>
    /// <param name="kinds">Of the mission's own cargo.</param>
    public static Act Storing(KrText find, params string[] kinds)
    {
        Vector3 home = Layout.Shared["HomebaseEVO1"].FromMiddle(0);
        Func<KrMissionCondition, bool> areHome = _ => AreAll(kinds, piece => KrUtil.Distance2d(piece.Position, home) < YARD);
        Func<KrMissionCondition, bool> areLoaded = _ => AreAll(kinds, static piece => piece.IsLoaded);
        Func<KrMissionCondition, bool> areStrapped = _ => AreAll(kinds, static piece => piece.IsFixated);
        Func<KrMissionCondition, bool> isLifting = _ => !AreAll(kinds, static piece => !piece.IsHooked && !piece.IsForked);
        return Coaches.Coach([
            new(KrText.Straps_send, areHome),
            new(KrText.Hint_packUpForNext,
                task => TruckCraneCoach.IsUnfolded && !areLoaded(task) && !isLifting(task) && IsFar(FindLeft(kinds)))
            {
                MenuEntry = TruckCraneCoach.Folds,
            },
            new(KrText.Hint_tooFar, task => !IsDriving && !areLoaded(task) && !isLifting(task) && IsFar(FindLeft(kinds))),
            new(find, task => !areLoaded(task) && !isLifting(task) && IsFar(FindLeft(kinds))) { Goal = _ => FindLeft(kinds) },
            new(KrText.Hint_craneMachine, task => !HasCrane && (!HasForks || areLoaded(task))),
            new(KrText.Straps_strap, task => areLoaded(task) && !areStrapped(task)) { MenuEntry = TruckCraneCoach.Straps },
            .. TruckCraneCoach.PackingUp(areLoaded),
            new(KrText.Straps_home, areLoaded) { Goal = _ => home },
            .. TruckCraneCoach.GettingReady,
            .. TruckCraneCoach.Loading(isLifting),
            new(KrText.Hint_setUpright, _ => !AreAll(kinds, static piece => !piece.obj || !piece.obj!.HasToppled)),
            .. TruckCraneCoach.Aiming(_ => HookCoach.NextMark(FindAllLeft(kinds))),
            HookCoach.LettingDown(static _ => false),
            new(KrText.Hint_takeUp, static _ => HasCrane)]);
    }

    private static bool HasCrane => When.PlayersPart<KrHookComponent>();

    private static bool HasForks => When.PlayersPart<KrCargoForkLiftComponent>();

    private static bool IsDriving => KrMachineManager.CurrentMachine!.currentMachineState == KrMachineState.Drive;

    private static bool IsFar(Vector3 place) => KrMachineManager.CurrentMachine is var machine && machine
        && (TruckCraneCoach.IsTooShortFor(place) || KrUtil.Distance2d(machine.GetPosition(), place) > NEAR);

    /// <summary>Whether it is so for all that isn't in the warehouse yet.</summary>
    private static bool AreAll(string[] kinds, Predicate<KrCargoManager.CargoRef> isSo) => Array.TrueForAll(kinds, kind =>
        KrCargoManager.Instance.GetCargosById(kind, excludeMissionObjects: false).TrueForAll(piece => !piece.data.isMissionObject
            || isSo(piece)));

    /// <summary>Where the nearest piece stands that isn't on the truck.</summary>
    private static Vector3 FindLeft(string[] kinds)
    {
        Vector3 player = KrMachineManager.CurrentMachine is var machine && machine ? machine.GetPosition() : default;
        return FindAllLeft(kinds).Select(static piece => piece.Position).DefaultIfEmpty()
            .MinBy(place => KrUtil.Distance2d(place, player));
    }

    private static IEnumerable<KrCargoManager.CargoRef> FindAllLeft(string[] kinds) =>
        kinds.SelectMany(static kind => KrCargoManager.Instance.GetCargosById(kind, excludeMissionObjects: false))
            .Where(static piece => piece.data.isMissionObject && !piece.IsLoaded);
}
