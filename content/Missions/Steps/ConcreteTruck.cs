using Kr.Content.World;
using Kr.Localization;
using Kr.Mission;

namespace Kr.Content.Missions;

/// <summary>The mixer or pump in which the player sits, or his crane with a bucket of concrete.</summary>
internal sealed class ConcreteTruck(KrMachine machine, KrConcreteGathererComponent drum, KrConcretePouringComponent outlet)
{
    public static ConcreteTruck? Find() => KrMachineManager.CurrentMachine is { } machine && machine && machine.concreteGatherer is { } drum
        && drum && machine.concretePouringComponents is [var outlet, ..] ? new(machine, drum, outlet) : null;

    public KrConcreteGathererComponent Drum => drum;

    public KrConcretePouringComponent Outlet => outlet;

    public bool IsPump => outlet.hose;

    /// <summary>Legs and boom are folded.</summary>
    public bool CanDrive => Array.TrueForAll(machine.machineComponents,
        static part => part is not KrMovementComponent arm || arm.CanSwitchMode(KrMachineState.Drive));

    /// <summary>The key with which the player turns the boom against something; else nothing.</summary>
    public string HeldTurn
    {
        get
        {
            KrMovementComponent? turret = machine.machineComponents.OfType<KrMovementComponent>()
                .FirstOrDefault(static part => part.Swings && part.IsHeldBack);
            return turret ? turret.ControlFor(turret.Push > 0) : "";
        }
    }

    /// <summary>It is a mixer, and no crane with a bucket.</summary>
    public bool HasChute => Hinge && !machine.hasConnectedHookCargo;

    /// <summary>Metres from the hinge of its chute to its nose.</summary>
    public float Length => Nose - HingeOnTruck.Z;

    /// <summary>It has come in from the street forwards: what is built there doesn't let it drive on.</summary>
    public bool LooksIn(KrMissionCondition task)
    {
        const float Mostly = 0.5f;
        return Vector3.Dot(machine.MainTransform!.Forward, task.Transform.Forward) > Mostly;
    }

    /// <summary>Metres to a place from the hinge of its chute, to the right and ahead.</summary>
    public Vector2 FromHinge(Vector3 place) => (machine.MainTransform!.ToLocalPoint(place) - HingeOnTruck).OnMap();

    /// <summary>Where the truck stands to fill a bucket: its nose points to the street, and its chute straight back.</summary>
    /// <param name="bucket">In the task's own space, as the corners that it gives.</param>
    public List<Vector3> StandBefore(Vector2 bucket)
    {
        const float OverGround = 0.08f;
        if (!Hinge) return [];
        Vector3 size = machine.machineTrigger!.Size;
        float reach = FromHinge(outlet.Transform.Position).Length();
        float nose = Length + reach, tail = nose - size.Z, half = size.X / 2;
        return [.. from corner in new Vector2[] { new(-half, tail), new(half, tail), new(half, nose), new(-half, nose) }
            select (bucket - corner).At(OverGround)];
    }

    private KrMovementComponent? Hinge =>
        machine.machineComponents.OfType<KrMovementComponent>().FirstOrDefault(static part => part.Swings);

    private Vector3 HingeOnTruck => machine.MainTransform!.ToLocalPoint(Hinge!.Transform.Position);

    private float Nose => machine.machineTrigger!.Center.Z + machine.machineTrigger.Size.Z / 2;

    /// <summary>Chute or boom are over a place, to which no hook would come down.</summary>
    public bool Covers(Vector3 place)
    {
        const float RoomForHook = 1.8f;
        Vector2 from = (PumpStand.Turret ?? machine.MainTransform!).Position.OnMap();
        Vector2 way = outlet.Transform.Position.OnMap() - from, goal = place.OnMap() - from;
        float share = Math.Clamp(Vector2.Dot(goal, way) / way.LengthSquared(), 0, 1);
        return Vector2.Distance(goal, share * way) < RoomForHook;
    }
}
