using Kr.Localization;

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

    /// <summary>
    /// What brings the chute over a place. It swings round its hinge at the truck's rear, so that the truck has to stand right both ways.
    /// </summary>
    /// <returns>Null where the truck has to back up or turn first.</returns>
    public KrText? FindMove(Bounds goal)
    {
        const float HalfWidth = 1.3f;
        KrMovementComponent? hinge = Swing;
        if (!hinge || machine.hasConnectedHookCargo) return null;
        Transform truck = machine.MainTransform!;
        Vector3 way = truck.ToLocalPoint(goal.Center) - truck.ToLocalPoint(hinge.Transform.Position);
        float reach = KrUtil.Distance2d(outlet.Transform.Position, hinge.Transform.Position);
        float room = MathF.Min(goal.Size.X, goal.Size.Z) / 2;
        float behind = -way.Z, aside = MathF.Abs(way.X);
        if (behind < 0 && aside < HalfWidth + room) return null; // before the truck
        if (behind > -room && MathF.Abs(way.OnMap().Length() - reach) < room) return KrText.Hint_chuteOver;
        // Too far beside the truck, however far that drives on or back. A folded chute ends right behind it.
        if (aside > reach + room) return outlet.Extension is { State: 0 } ? KrText.Hint_chuteOut : KrText.Hint_chuteTooFar;
        return behind < MathF.Sqrt(MathF.Max(0, reach * reach - aside * aside)) ? KrText.Hint_driveOn : null;
    }

    private KrMovementComponent? Swing =>
        machine.machineComponents.OfType<KrMovementComponent>().FirstOrDefault(static part => part.Swings);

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
