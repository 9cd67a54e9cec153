using Kr.Content.World;
using Kr.Localization;
using Kr.Mission;
using static Kr.UI.KrUIVirtualInput;
using Place = System.Func<Kr.Mission.KrMissionCondition, System.Numerics.Vector3?>;
using Situation = System.Func<Kr.Mission.KrMissionCondition, bool>;

namespace Kr.Content.Missions.Lessons;

/// <summary>
/// Looks on at any kind of crane, of which all have the same sticks: one turns and reaches, the other raises the boom, the lever is the
/// winch.
/// </summary>
internal static class CraneCoach
{
    /// <summary>The share of a boom's way below which it lies on its machine.</summary>
    private const float LIES = 0.3f;

    private const InputElement Left = InputElement.Thumbstick_Left, Right = InputElement.Thumbstick_Right;

    /// <summary>Takes a piece up.</summary>
    public static Act Taking(string cargo) => Coaches.Coach([.. Ready, .. TakeUp(cargo)]);

    /// <summary>Sets all pieces into their places.</summary>
    public static Act Setting(string cargo) => Coaches.Coach([.. Ready, .. Bring(SlotOf, KrText.Crane_setDown), .. TakeUp(cargo)]);

    /// <summary>Empties a bucket of concrete over a slab.</summary>
    /// <param name="slab">Its middle on the site.</param>
    public static Act Pouring(string bucket, Vector2 slab) => Coaches.Coach([
        .. Ready,
        new(KrText.Crane_poursOn, static _ => Outlet is var outlet && outlet && outlet.IsPouring) { Control = Left },
        new(KrText.Crane_pour, static _ => Outlet is var outlet && outlet && outlet.IsOverConcrete),
        .. Bring(task => When.OnSite(task, slab), KrText.Crane_lower),
        .. TakeUp(bucket)]);

    private static KrMissionHint[] Ready =>
    [
        new(KrText.Crane_seat, static _ => !Hook),
        new(KrText.Hint_craneReady, static _ => KrMachineManager.CurrentMachine!.currentMachineState == KrMachineState.Drive),
        new(KrText.Crane_boom, static _ => Boom is var boom && boom && boom.state < LIES) { Control = Right },
    ];

    /// <summary>While a load hangs on the hook.</summary>
    private static KrMissionHint[] Bring(Place goal, KrText there)
    {
        Situation isLoaded = static _ => Hook!.HasConnectedCargo;
        return
        [
            .. HookCoach.LiftingOver(isLoaded, goal),
            .. HookCoach.GoingOver(isLoaded, goal),
            new(there, isLoaded),
        ];
    }

    private static KrMissionHint[] TakeUp(string cargo)
    {
        Place piece = _ => Find(cargo) is var found && found ? found.Transform.Position : null;
        return
        [
            new(KrText.Crane_take, _ => Find(cargo) is var found && found && found.IsTriggered),
            .. HookCoach.GoingOver(static _ => true, piece),
            new(KrText.Crane_hookDown, static _ => true),
        ];
    }

    private static KrHookComponent? Hook => KrMachineManager.CurrentMachine is var machine && machine && machine.hookComponents.Length > 0
        ? machine.hookComponents[0] : null;

    /// <summary>Tower cranes have none that could be raised.</summary>
    private static KrMovementComponent? Boom => KrMachineManager.CurrentMachine!.data.type == KrMachineType.Stationary ? null
        : KrMachineManager.CurrentMachine.transformChains[0].transformChain[1].Object.Get<KrMovementComponent>();

    private static KrConcretePouringComponent? Outlet =>
        Hook is var hook && hook && hook.ConnectedCargo is var cargo && cargo ? cargo.ConcretePouringComponent : null;

    private static Vector3? SlotOf(KrMissionCondition task) =>
        task is KrConditionDeliverObjects { triggers: [var slot, ..] } ? slot.Transform.Position : null;

    /// <summary>The nearest piece that isn't in its place yet.</summary>
    private static KrCargoObject? Find(string cargo)
    {
        KrCargoObject? best = null;
        foreach (KrCargoManager.CargoRef piece in KrCargoManager.Instance.GetFreeCargos(cargo))
        {
            if (!piece.IsLoose) continue;
            if (!best || DistanceTo(piece.obj) < DistanceTo(best)) best = piece.obj;
        }
        return best;

        static float DistanceTo(KrCargoObject piece) => Vector3.Distance(piece.Transform.Position, Hook!.Transform.Position);
    }
}
