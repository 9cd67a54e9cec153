using Kr.Content.World;
using Kr.Localization;
using Kr.Mission;

namespace Kr.Content.Missions;

/// <summary>The mixer or pump in which the player sits, or his crane with a bucket of concrete.</summary>
internal sealed class ConcreteTruck(KrMachine machine, KrConcreteGathererComponent drum, KrConcretePouringComponent outlet)
{
    /// <summary>That of a chute, if it has one.</summary>
    private readonly KrMovementComponent? hinge =
        machine.machineComponents.OfType<KrMovementComponent>().FirstOrDefault(static part => part.Swings);

    public static ConcreteTruck? Find() => KrMachineManager.CurrentMachine is { } machine && machine.concreteGatherer is { } drum
        && drum && machine.concretePouringComponents is [var outlet, ..] ? new(machine, drum, outlet) : null;

    public KrConcreteGathererComponent Drum => drum;

    public KrConcretePouringComponent Outlet => outlet;

    public bool IsPump => outlet.hose;

    /// <summary>It has a hose, or a bucket on its hook.</summary>
    public bool ReachesUp => IsPump || machine.hasConnectedHookCargo;

    /// <summary>The key with which the player turns the boom against something; otherwise nothing.</summary>
    public string HeldTurn => machine.HeldArm is var turret && turret && turret.Swings ? turret.ControlFor(turret.Push > 0) : "";

    /// <summary>It is a mixer, and no crane with a bucket.</summary>
    public bool HasChute => hinge && !machine.hasConnectedHookCargo;

    /// <summary>Metres from the hinge of its chute to its nose.</summary>
    public float Length => machine.machineTrigger!.Center.Z + machine.machineTrigger.Size.Z / 2 - HingeOnTruck.Z;

    /// <summary>It has come in from the street forwards: what is built there doesn't let it drive on.</summary>
    public bool LooksIn(KrMissionCondition task)
    {
        const float Mostly = 0.5f;
        return Vector3.Dot(machine.MainTransform!.Forward, task.Transform.Forward) > Mostly;
    }

    /// <summary>Metres to a place from the hinge of its chute, to the right and ahead.</summary>
    public Vector2 FromHinge(Vector3 place) => (machine.MainTransform!.ToLocalPoint(place) - HingeOnTruck).OnMap();

    /// <summary>Metres that it can still back up towards boards.</summary>
    public float RoomBefore(Bounds boards) => -FromHinge(Vector3.Clamp(hinge!.Transform.Position, boards.Min, boards.Max)).Y;

    /// <summary>Where the truck stands to fill a bucket: its nose points to the street, and its chute straight back.</summary>
    /// <param name="bucket">In the task's own space, as the corners that it gives.</param>
    public List<Vector3> StandBefore(Vector2 bucket)
    {
        if (!hinge) return [];
        Vector3 size = machine.machineTrigger!.Size;
        float toNose = FromHinge(outlet.Transform.Position).Length() + Length;
        return StandOutline.Box(bucket - new Vector2(0, toNose - size.Z / 2), size.X, size.Z);
    }

    private Vector3 HingeOnTruck => machine.MainTransform!.ToLocalPoint(hinge!.Transform.Position);

    /// <summary>Chute or boom are over a place, to which no hook would come down.</summary>
    public bool Covers(Vector3 place)
    {
        const float RoomForHook = 1.8f;
        Vector3 from = (PumpStand.Turret ?? machine.MainTransform!).Position, to = outlet.Transform.Position;
        return KrMath.DistanceToSegment(place.OnMap(), from.OnMap(), to.OnMap()) < RoomForHook;
    }
}
