using Kr.Content.World;
using Kr.Localization;
using Kr.Mission;
using static Kr.UI.KrUIVirtualInput;

namespace Kr.Content.Missions;

/// <summary>Looks on while a hole is drilled and lined, and tells the next thing to do at the rig.</summary>
internal sealed class DrillingCoach : HintGuide
{
    private const KrMachine.MachineID Machine = KrMachine.MachineID.BR_ZE28_RotaryDrill;

    /// <summary>Metres within which a slot pulls a casing in, and from the hole at which earth doesn't fall back into it.</summary>
    private const float PULLED = 1.3f, ASIDE = 2.7f;

    /// <summary>Metres by which hook and drive may hang beside a casing.</summary>
    private const float HOOK_OVER = 0.5f, DRIVE_OVER = 0.3f;

    private readonly Vector2 spot;

    /// <summary>1 to 4, as the hole counts them; 0 for whichever it is at.</summary>
    private readonly int step;

    private readonly DrillStand stand;
    private DrillingRig? rig;

    private DrillingCoach(Vector2 spot, int step)
    {
        this.spot = spot;
        this.step = step;
        stand = new(spot);
    }

    /// <summary>Raises the mast of a rig that has come folded.</summary>
    public static Act Unfolding() => Coaches.Coach(
        new(KrText.Drill_seat, When.Outside(Machine)),
        new(KrText.Drill_wake, When.Drives(Machine)),
        new(KrText.Drill_unfold, static _ => true));

    /// <summary>Makes a whole hole, from the first casing to the bottom.</summary>
    public static Act Piling(Vector2 spot) => Coaches.Coach(() => new DrillingCoach(spot, step: 0));

    /// <summary>Sets a casing into the marked spot.</summary>
    /// <param name="casing">Its kind.</param>
    public static Act Setting(string casing, Vector2 spot) =>
        Coaches.Coach(() => new DrillingCoach(spot, casing == KrCargoManager.CARGOID_DRILLHEAD ? 1 : 3));

    /// <summary>Drills the casing in the marked spot into the ground.</summary>
    public static Act Drilling(Vector2 spot) => Coaches.Coach(() => new DrillingCoach(spot, step: 2));

    public override KrMissionHint[] Hints =>
    [
        .. Say(KrText.Drill_seat, KrText.Drill_wake, KrText.Drill_rises, KrText.Hint_driveOff, KrText.Hint_setUpright),
        .. Take(KrText.Drill_later, KrText.Drill_hookTakes, KrText.Drill_setDown, KrText.Drill_release, KrText.Drill_driveTakes,
            KrText.Drill_fullRelease),
        .. Choose(KrText.toggleExtension, KrText.Drill_unfold),
        .. Choose(KrText.rotaryDrillingUnload, KrText.Drill_fullEmpty),
        .. Array.ConvertAll(Lead(stand.Find, KrText.Hint_toHole, KrText.Hint_backToHole, KrText.Hint_turnToHole),
            hint => hint with { Stand = stand.Outline, IsAim = true }),
        .. Push(InputElement.Slider_Vertical, KrText.Drill_hookUp, KrText.Drill_hookDown, KrText.Crane_lift),
        .. Push(InputElement.Thumbstick_Left, KrText.Drill_clear),
        .. Array.ConvertAll(Push(InputElement.Thumbstick_Left, KrText.Crane_turnTo, KrText.Drill_toSpot, KrText.Drill_driveOver,
            KrText.Drill_fullAside, KrText.Drill_bore), static hint => hint with { IsAim = true }),
        .. Push(InputElement.Thumbstick_Right, KrText.Drill_driveDown, KrText.Drill_raise, KrText.Drill_fullRaise),
    ];

    protected override Word? Decide(KrMissionCondition task)
    {
        if (KrMachineManager.CurrentMachineID != Machine || DrillingRig.Find() is not { } found)
        {
            Forget();
            return KrText.Drill_seat;
        }
        rig = found;
        int at = step == 0 && task is KrConditionDrilling hole ? hole.Step : step;
        string? casing = at switch { 1 => KrCargoManager.CARGOID_DRILLHEAD, 3 => KrCargoManager.CARGOID_DRILLPIPE, _ => null };
        Vector3 place = When.OnSite(task, spot);
        KrCargoObject? next = casing is null || rig.Held ? null : DrillStand.FindCasing(casing, place);
        rig.Show(next, place, isForHook: casing is not null);
        if (!rig.IsHeld && !stand.Suits(task, rig.Rest, at)) return When.IsDriving ? rig.WayTo(stand.Find(task)) : KrText.Hint_driveOff;
        if (!rig.IsHeld && next && next.HasToppled) return KrText.Hint_setUpright; // it may stand elsewhere then
        if (When.IsDriving) return KrText.Drill_wake;
        if (!rig.IsMastUp) return rig.IsMastMoving ? KrText.Drill_rises : KrText.Drill_unfold;
        return casing is null ? DrillCasing(rig, place) : rig.Held ? BringCasing(rig, place, casing) : TakeCasing(rig, next, place);
    }

    /// <summary>Both marks are shown again.</summary>
    public override void Forget()
    {
        base.Forget();
        rig?.Show(null, null, isForHook: null);
        rig = null;
    }

    /// <summary>An auger that would be full in the middle of the next casing is emptied first.</summary>
    private static Word? TakeCasing(DrillingRig rig, KrCargoObject? next, Vector3 hole)
    {
        const float TooMuch = 0.3f;
        if (rig.Clamp.HasConnectedCargo) return KrText.Drill_release;
        if (rig.IsStuck) return KrText.Drill_clear;
        if (rig.Auger.IsUnloading) return null;
        if (rig.Auger.FillState > TooMuch) return EmptyAuger(rig, hole);
        if (!next) return KrText.Hint_setUpright;
        if (rig.Hook.HasMarked && next.IsTriggered) return KrText.Drill_hookTakes;
        Vector3 place = DrillStand.MiddleOf(next), hook = rig.Hook.Transform.Position;
        if (rig.SideOf(place, hook, HOOK_OVER) is not 0 and var side)
        {
            if (hook.Y < DrillingRig.TopOf(next)) return KrText.Crane_lift;
            Word turn = Word.Named(KrText.Crane_turnTo, KeyTo(side));
            return turn with { Detail = $"{KrTextManager.GetTranslation(next.cargoID)} {turn.Detail}" };
        }
        return KrText.Drill_hookDown;
    }

    private static Word BringCasing(DrillingRig rig, Vector3 hole, string casing)
    {
        KrCargoObject held = rig.Held!;
        if (held.cargoID != casing) return KrText.Drill_later;
        if (rig.IsInSlot) return KrText.Drill_setDown;
        Vector3 middle = DrillStand.MiddleOf(held);
        if (rig.IsLow(held) && KrUtil.Distance2d(middle, hole) > PULLED) return KrText.Drill_hookUp;
        return rig.SideOf(hole, middle, PULLED) is not 0 and var side ? Word.Named(KrText.Drill_toSpot, KeyTo(side)) : KrText.Drill_setDown;
    }

    private static Word DrillCasing(DrillingRig rig, Vector3 hole)
    {
        if (rig.Auger.MaxFillStateReached) return EmptyAuger(rig, hole);
        if (rig.Clamp.HasConnectedCargo) return KrText.Drill_bore;
        if (rig.Clamp.HasMarked) return KrText.Drill_driveTakes;
        int side = rig.SideOf(hole, rig.Drive, DRIVE_OVER);
        if (rig.Standing is var pipe && pipe)
        {
            if (side == 0 && rig.Drive.Y > DrillingRig.TopOf(pipe)) return KrText.Drill_driveDown;
            if (!rig.IsClearOf(pipe)) return KrText.Drill_clear;
        }
        if (rig.IsStuck) return KrText.Drill_raise;
        return side == 0 ? KrText.Drill_driveDown : Word.Named(KrText.Drill_driveOver, KeyTo(side));
    }

    private static Word EmptyAuger(DrillingRig rig, Vector3 hole)
    {
        if (rig.Clamp.HasConnectedCargo) return KrText.Drill_fullRelease;
        if (rig.IsStuck || rig.IsAugerLow) return KrText.Drill_fullRaise;
        bool isOverHole = KrUtil.Distance2d(rig.Drive, hole) < ASIDE;
        return isOverHole ? Word.Named(KrText.Drill_fullAside, KeyTo(-rig.SideOfCasings)) : KrText.Drill_fullEmpty;
    }

    private static string KeyTo(int side) => side < 0 ? "LeftLeft" : "LeftRight";

    /// <summary>Frees a finished hole, in which the drill still stands.</summary>
    public static KrMissionHint[] LeavingTheHole =>
    [
        new(KrText.Drill_release, static _ => IsInHole && DrillingRig.Find()!.Clamp.HasConnectedCargo),
        new(KrText.Drill_clear, static _ => IsInHole) { Control = InputElement.Thumbstick_Right },
    ];

    private static bool IsInHole => KrMachineManager.CurrentMachineID == Machine && DrillingRig.Find() is { IsHeld: true };

    /// <summary>The rig, as hints ask about it.</summary>
    private sealed class DrillingRig(KrMachine machine)
    {
        /// <summary>Metres that a casing hangs over the ground when it can be swung, and the auger's tip over a casing.</summary>
        private const float CLEAR = 0.25f;

        /// <summary>Metres from the ground to the auger's tip at which its heap doesn't grow round it.</summary>
        private const float HEAP = 2;

        public readonly KrDrillingPipeConnecterComponent Clamp = machine.drillingPipeConnectorComponents[0];
        public readonly KrDrillingComponent Auger = machine.GetInChildren<KrDrillingComponent>()!;
        public readonly KrHookComponent Hook = machine.hookComponents[0];

        public static DrillingRig? Find() => KrMachineManager.Instance.GetMachine(Machine) is var rig && rig ? new(rig) : null;

        /// <summary>Where a casing is held.</summary>
        public Vector3 Drive => Clamp.ConnectionPointTriggerWorld;

        /// <summary>The casing on the hook.</summary>
        public KrCargoObject? Held => Hook.ConnectedCargo;

        /// <summary>The marked spot shows in green that it takes the casing on the hook.</summary>
        public bool IsInSlot => Held is var held && held && held.triggeredLoadingComponent is KrConditionDeliverObjectsTrigger;

        public bool IsMastUp => MathF.Abs(Clamp.mcDrillingCylinder!.Transform.Forward.Y) > Clamp.angleDotLimit;

        /// <summary>The auger is in the ground or in a casing, so that the rig can't swing.</summary>
        public bool IsStuck => Array.Exists(Clamp.blockComponents, static part => !part.canMoveComponent);

        /// <summary>It holds a casing, or its auger is in one: it can't be moved.</summary>
        public bool IsHeld => Clamp.HasConnectedCargo || Held || IsStuck;

        public bool IsMastMoving =>
            Array.Exists(machine.machineComponents, static part => part is KrMovementComponent { IsAutoMoving: true });

        /// <summary>
        /// Only the part that is needed now marks its place on the ground. The hook points to its casing, or with that to the hole, and the
        /// rig slows down as it comes there.
        /// </summary>
        /// <param name="isForHook">Null for both.</param>
        public void Show(KrCargoObject? next, Vector3? hole, bool? isForHook)
        {
            Hook.Sought = next ? next.cargoRef : null;
            Hook.GoalOfLoad = Held ? hole : null;
            Hook.showIndicator = isForHook != false;
            Clamp.showIndicator = isForHook != true;
        }

        /// <summary>Where it comes to rest when the player is told to stop.</summary>
        public Vector3 Rest => machine.GetPosition() + ArmReach.WayToStop(machine);

        /// <summary>Near by, the rig rather backs up or turns on the spot than to drive round.</summary>
        public Word WayTo(Vector3 place)
        {
            const float Near = 20, Straight = 2;
            Vector3 way = place - Rest;
            float ahead = Vector3.Dot(way, machine.MainTransform!.Forward), aside = Vector3.Dot(way, machine.MainTransform!.Right);
            if (way.Length() > Near) return KrText.Hint_toHole;
            if (MathF.Abs(ahead) < Straight * MathF.Abs(aside)) return Word.Named(KrText.Hint_turnToHole, KeyTo(MathF.Sign(aside)));
            return ahead < 0 ? KrText.Hint_backToHole : KrText.Hint_toHole;
        }

        /// <summary>The casing in its hole that is nearest to the drive. Those that wait beside it would be tipped over.</summary>
        public KrCargoObject? Standing => KrCargoManager.Instance.CargoObjects.Values
            .Where(static piece => piece.IsDrillingCargo && piece.IsInPlace)
            .MinBy(piece => KrUtil.Distance2d(piece.Position, Drive))?.obj;

        /// <summary>To which side the rig has to swing; 0 if the part comes no farther than that from the place.</summary>
        /// <returns>-1 to the left, 1 to the right.</returns>
        public int SideOf(Vector3 place, Vector3 part, float near)
        {
            Vector3 axis = machine.GetPosition();
            float angle = ArmAim.AngleBetween((part - axis).OnMap(), (place - axis).OnMap());
            return MathF.Abs(angle) * DrillStand.REACH <= near ? 0 : angle > 0 ? -1 : 1;
        }

        /// <summary>Where the nearest casing waits, which earth would tip over. Without any, either side will do.</summary>
        public int SideOfCasings => KrCargoManager.Instance.CargoObjects.Values
            .Where(static piece => piece.IsDrillingCargo && piece.IsLoose)
            .MinBy(piece => KrUtil.Distance2d(piece.Position, Drive)) is { } piece ? SideOf(DrillStand.MiddleOf(piece.obj!), Drive, 0) : 1;

        public bool IsLow(KrCargoObject casing) =>
            DrillStand.MiddleOf(casing).Y - casing.cargoTrigger!.Size.Z / 2 < machine.GetPosition().Y + CLEAR;

        public bool IsClearOf(KrCargoObject pipe) =>
            Auger.WorldTerrainCheckPosition.Y > TopOf(pipe) + CLEAR;

        public bool IsAugerLow => Auger.WorldTerrainCheckPosition.Y < machine.GetPosition().Y + HEAP;

        /// <summary>The height of a standing casing's upper end.</summary>
        public static float TopOf(KrCargoObject pipe) => DrillStand.MiddleOf(pipe).Y + pipe.cargoTrigger!.Size.Z / 2;
    }
}
