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

    /// <summary>What is to be filled lies beside the truck, so far ahead that the chute doesn't come there from behind it.</summary>
    public bool HasToPass(Bounds goal)
    {
        const float HalfWidth = 1.3f, Swing = 1.5f;
        Transform truck = machine.MainTransform!;
        Vector3 place = truck.ToLocalPoint(goal.Center), chute = truck.ToLocalPoint(outlet.Transform.Position);
        float room = MathF.Min(goal.Size.X, goal.Size.Z) / 2;
        return MathF.Abs(place.X) > HalfWidth + room && place.Z - room > chute.Z + Swing;
    }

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
