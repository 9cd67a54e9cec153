using Kr.Content.World;
using Kr.Localization;
using Kr.Mission;
using static Kr.UI.KrUIVirtualInput;
using Situation = System.Func<Kr.Mission.KrMissionCondition, bool>;

namespace Kr.Content.Missions;

/// <summary>Looks on while a hole is drilled, and tells the next thing to do at the rig.</summary>
internal static class DrillingCoach
{
    private const KrMachine.MachineID Machine = KrMachine.MachineID.BR_ZE28_RotaryDrill;

    /// <summary>Metres within which the hook is over its goal, and the drive, and within which a slot pulls a casing in.</summary>
    private const float OVER = 0.6f, DRIVE_OVER = 0.35f, PULLED = 1.3f;

    /// <summary>Metres from the hole within which the rig must stand: the drive has one distance from its middle.</summary>
    private const float NEAREST = 3.2f, FARTHEST = 4.7f;

    /// <summary>Metres from the hole at which the auger can be emptied.</summary>
    private const float ASIDE = 2.5f;

    private const InputElement Left = InputElement.Thumbstick_Left, Right = InputElement.Thumbstick_Right;

    private static readonly KrMissionHint seat = new(KrText.Drill_seat, When.Outside(Machine));

    private static readonly KrMissionHint wake = new(KrText.Drill_wake, When.Drives(Machine));

    private static KrMissionHint[] ToWork(Vector2 spot) =>
    [
        seat,
        new(KrText.Hint_tooFar, When.All(When.Not(When.Drives(Machine)), When.Far(Machine, spot, FARTHEST))),
        new(KrText.Hint_toHole, When.Far(Machine, spot, FARTHEST)) { Goal = task => When.OnSite(task, spot) },
        wake,
        new(KrText.Hint_tooClose, When.Not(When.Far(Machine, spot, NEAREST))),
    ];

    /// <summary>Raises the mast of a rig that has come folded.</summary>
    public static Act Unfolding() => Coaches.Coach([seat, wake, new(KrText.Drill_unfold, static _ => true)]);

    /// <summary>Makes a whole hole, from the first casing to the bottom.</summary>
    public static Act Piling(Vector2 spot) => Coaches.Coach([
        .. ToWork(spot),
        new(KrText.Drill_unfold, On(static rig => !rig.IsMastUp)),
        .. In(1, SetCasing(KrCargoManager.CARGOID_DRILLHEAD, spot)),
        .. In(3, SetCasing(KrCargoManager.CARGOID_DRILLPIPE, spot)),
        .. DrillCasing(spot)]);

    /// <summary>For one of the steps of a hole.</summary>
    private static KrMissionHint[] In(int step, KrMissionHint[] hints) => Array.ConvertAll(hints, hint =>
        hint with { IsDue = task => task is KrConditionDrilling hole && hole.Step == step && hint.IsDue(task) });

    private static bool HasToppled(string casing) =>
        KrCargoManager.Instance.GetFreeCargos(casing).Exists(static piece => piece.obj && piece.obj!.HasToppled);

    /// <summary>Sets a casing into the marked spot.</summary>
    /// <param name="casing">Its kind.</param>
    public static Act Setting(string casing, Vector2 spot) =>
        Coaches.Coach([.. ToWork(spot), new(KrText.Drill_rises, On(static rig => !rig.IsMastUp)), .. SetCasing(casing, spot)]);

    private static KrMissionHint[] SetCasing(string casing, Vector2 spot) =>
    [
        new(KrText.Drill_setDown, On(static rig => rig.IsInSlot)),
        new(KrText.Drill_hookUp, task => DrillingRig.Find() is { Held: var held } rig && held && rig.IsLow(held!)
            && KrUtil.Distance2d(DrillingRig.MiddleOf(held!), When.OnSite(task, spot)) > PULLED),
        .. Swing(KrText.Drill_toSpot, (rig, task) => rig.Held is var held && held
            ? rig.SideOf(When.OnSite(task, spot), DrillingRig.MiddleOf(held), PULLED) : 0),
        new(KrText.Drill_setDown, On(static rig => rig.Held)),
        new(KrText.Drill_release, On(static rig => rig.Clamp.HasConnectedCargo)),
        new(KrText.Drill_clear, On(static rig => rig.IsStuck)) { Control = Left },
        new(KrText.Drill_hookTakes, On(rig => rig.Hook.HasMarked && rig.FindLoose(casing) is var piece && piece && piece.IsTriggered)),
        new(KrText.Hint_setUpright, _ => HasToppled(casing)),
        .. Swing(KrText.Drill_hookOver, (rig, _) => rig.FindLoose(casing) is var piece && piece
            ? rig.SideOf(DrillingRig.MiddleOf(piece), rig.Hook.Transform.Position, OVER) : 0),
        new(KrText.Drill_hookDown, static _ => true),
    ];

    /// <summary>Drills the casing in the marked spot into the ground.</summary>
    public static Act Drilling(Vector2 spot) => Coaches.Coach([.. ToWork(spot), .. DrillCasing(spot)]);

    private static KrMissionHint[] DrillCasing(Vector2 spot)
    {
        Situation isFull = On(static rig => rig.Auger.MaxFillStateReached);
        return
        [
            new(KrText.Drill_fullRelease, When.All(isFull, On(static rig => rig.Clamp.HasConnectedCargo))),
            new(KrText.Drill_fullRaise, When.All(isFull, On(static rig => rig.IsStuck))) { Control = Right },
            .. Swing(KrText.Drill_fullAside, (rig, task) => rig.Auger.MaxFillStateReached
                && KrUtil.Distance2d(rig.Drive, When.OnSite(task, spot)) < ASIDE ? -rig.SideOfCasings : 0),
            new(KrText.Drill_fullEmpty, isFull),
            new(KrText.Drill_augerDown, On(static rig => rig.Clamp.HasConnectedCargo && !rig.IsAugerThrough)) { Control = Left },
            new(KrText.Drill_press, On(static rig => rig.Clamp.HasConnectedCargo)) { Control = Right },
            new(KrText.Drill_driveTakes, On(static rig => rig.Clamp.HasMarked)),
            new(KrText.Drill_driveDown, On(static rig => rig.Standing is var pipe && pipe && rig.Drive.Y > DrillingRig.TopOf(pipe)
                && KrUtil.Distance2d(rig.Drive, DrillingRig.MiddleOf(pipe)) < DRIVE_OVER)) { Control = Right },
            new(KrText.Drill_clear, On(static rig => rig.Standing is var pipe && pipe && !rig.IsClearOf(pipe))) { Control = Right },
            new(KrText.Drill_raise, On(static rig => rig.IsStuck)) { Control = Right },
            .. Swing(KrText.Drill_driveOver, (rig, task) => rig.SideOf(When.OnSite(task, spot), rig.Drive, 0)),
        ];
    }

    /// <summary>Frees a finished hole, in which the drill still stands.</summary>
    public static KrMissionHint[] LeavingTheHole
    {
        get
        {
            Situation isSeated = When.Not(When.Outside(Machine));
            return
            [
                new(KrText.Drill_release, When.All(isSeated, On(static rig => rig.Clamp.HasConnectedCargo))),
                new(KrText.Drill_clear, When.All(isSeated, On(static rig => rig.IsStuck))) { Control = Right },
            ];
        }
    }

    /// <summary>Names the one key that swings the rig there.</summary>
    /// <param name="side">Where it has to go: less than 0 is to the left, and 0 is nowhere.</param>
    private static KrMissionHint[] Swing(KrText text, Func<DrillingRig, KrMissionCondition, int> side) =>
    [
        Coaches.Swing(text, "LeftLeft", task => DrillingRig.Find() is { } rig && side(rig, task) < 0),
        Coaches.Swing(text, "LeftRight", task => DrillingRig.Find() is { } rig && side(rig, task) > 0),
    ];

    private static Situation On(Predicate<DrillingRig> isSo) => _ => DrillingRig.Find() is { } rig && isSo(rig);

    /// <summary>What a hint looks at.</summary>
    private sealed class DrillingRig(KrMachine machine)
    {
        /// <summary>Metres that a casing hangs over the ground when it can be swung, and the auger's tip over a casing.</summary>
        private const float CLEAR = 0.25f;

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

        /// <summary>The casing in its hole that is nearest to the drive. Those that wait beside it would be tipped over.</summary>
        public KrCargoObject? Standing => KrCargoManager.Instance.CargoObjects.Values
            .Where(static piece => piece.IsDrillingCargo && piece.IsInPlace)
            .MinBy(piece => KrUtil.Distance2d(piece.Position, Drive))?.obj;

        /// <summary>On which side of a part a place lies, as the rig swings; 0 if it is no farther away than that.</summary>
        public int SideOf(Vector3 place, Vector3 part, float near)
        {
            if (KrUtil.Distance2d(place, part) <= near) return 0;
            Vector3 axis = ArmReach.FindSwing(Clamp.Transform, machine)!.Transform.Position;
            return ArmAim.AngleBetween((part - axis).OnMap(), (place - axis).OnMap()) > 0 ? -1 : 1;
        }

        /// <summary>Where the next casing waits, which earth would tip over. Without any, either side will do.</summary>
        public int SideOfCasings => FindLoose(KrCargoManager.CARGOID_DRILLPIPE) is var piece && piece
            ? SideOf(MiddleOf(piece), Drive, 0) : 1;

        public KrCargoObject? FindLoose(string casing) => KrCargoManager.Instance.GetFreeCargos(casing)
            .Find(static piece => piece.IsLoose)?.obj;

        public bool IsLow(KrCargoObject casing) =>
            MiddleOf(casing).Y - casing.cargoTrigger!.Size.Z / 2 < machine.GetPosition().Y + CLEAR;

        public bool IsClearOf(KrCargoObject pipe) =>
            Auger.WorldTerrainCheckPosition.Y > TopOf(pipe) + CLEAR;

        public bool IsAugerThrough => Clamp.ConnectedCargo is var pipe && pipe
            && Auger.WorldTerrainCheckPosition.Y < Drive.Y - pipe.cargoTrigger!.Size.Z - CLEAR / 2;

        /// <summary>The height of a standing casing's upper end.</summary>
        public static float TopOf(KrCargoObject pipe) => MiddleOf(pipe).Y + pipe.cargoTrigger!.Size.Z / 2;

        public static Vector3 MiddleOf(KrCargoObject piece) => piece.Transform.ToWorldPoint(piece.cargoTrigger!.Center);
    }
}
