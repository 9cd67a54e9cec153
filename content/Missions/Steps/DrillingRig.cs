using Kr.Content.World;
using Kr.Localization;
using Kr.Mission;

namespace Kr.Content.Missions;

/// <summary>The drilling rig in which the player sits, as hints ask about it: made anew for each look.</summary>
internal sealed class DrillingRig(KrMachine machine)
{
    public const KrMachine.MachineID MACHINE = KrMachine.MachineID.BR_ZE28_RotaryDrill;

    /// <summary>Metres that a casing hangs over the ground when it can be swung, and the auger's tip over a casing.</summary>
    private const float CLEAR = 0.25f;

    /// <summary>Metres from the ground to the auger's tip at which its heap doesn't grow round it.</summary>
    private const float HEAP = 2;

    public readonly KrDrillingPipeConnecterComponent Clamp = machine.drillingPipeConnectorComponents[0];
    public readonly KrDrillingComponent Auger = machine.GetInChildren<KrDrillingComponent>()!;
    public readonly KrHookComponent Hook = machine.hookComponents[0];

    /// <returns>Null if he sits in another machine.</returns>
    public static DrillingRig? Find() =>
        KrMachineManager.CurrentMachine is { } seat && seat.data.machineID == MACHINE ? new(seat) : null;

    /// <summary>Where a casing is held.</summary>
    public Vector3 Drive => Clamp.ConnectionPointTriggerWorld;

    /// <summary>The drive holds a casing.</summary>
    public bool HasCasing => Clamp.HasConnectedCargo;

    /// <summary>The casing on the hook.</summary>
    public KrCargoObject? Held => Hook.ConnectedCargo;

    /// <summary>The marked spot shows in green that it takes the casing on the hook.</summary>
    public bool IsInSlot => Held is var held && held && held.triggeredLoadingComponent is KrConditionDeliverObjectsTrigger;

    public bool IsMastUp => MathF.Abs(Clamp.mcDrillingCylinder!.Transform.Forward.Y) > Clamp.angleDotLimit;

    /// <summary>The auger is in the ground or in a casing, so that the rig can't swing.</summary>
    public bool IsStuck => Array.Exists(Clamp.blockComponents, static part => !part.canMoveComponent);

    /// <summary>It holds a casing, or its auger is in one: it can't be moved.</summary>
    public bool IsHeld => HasCasing || Held || IsStuck;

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
        if (MathF.Abs(ahead) < Straight * MathF.Abs(aside)) return Word.Named(KrText.Hint_turnToHole, Word.TurnKey(MathF.Sign(aside)));
        return ahead < 0 ? KrText.Hint_backToHole : KrText.Hint_toHole;
    }

    /// <summary>
    /// The height of the casing in its hole that is nearest to the drive. Those that wait beside it would be tipped over.
    /// </summary>
    private float TopOfStanding => KrCargoManager.Instance.CargoObjects.Values
        .Where(static piece => piece.IsDrillingCargo && piece.IsInPlace)
        .MinBy(piece => KrUtil.Distance2d(piece.Position, Drive))?.obj is var pipe && pipe ? TopOf(pipe) : float.MinValue;

    public bool IsDriveOverCasing => Drive.Y > TopOfStanding;

    /// <summary>It can be swung over the casing.</summary>
    public bool IsAugerFree => !IsStuck && Auger.WorldTerrainCheckPosition.Y > TopOfStanding + CLEAR;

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

    public bool IsAugerLow => Auger.WorldTerrainCheckPosition.Y < machine.GetPosition().Y + HEAP;

    /// <summary>The height of a standing casing's upper end.</summary>
    public static float TopOf(KrCargoObject pipe) => DrillStand.MiddleOf(pipe).Y + pipe.cargoTrigger!.Size.Z / 2;
}
