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

    /// <summary>
    /// What brings the chute over a place. It swings round its hinge at the truck's rear, so that the truck has to stand right both ways.
    /// </summary>
    /// <param name="isBucket">So high that only a folded chute ends over it, and that ends right behind the truck.</param>
    /// <returns>Null where the truck has to back up.</returns>
    public Word? FindMove(Bounds goal, bool isBucket)
    {
        const float HalfWidth = 1.3f;
        KrMovementComponent? hinge = Swing;
        if (!hinge || machine.hasConnectedHookCargo) return null;
        bool isFolded = outlet.Extension is { State: 0 };
        if (isBucket && !isFolded) return KrText.Bucket_chuteIn;
        Vector3 way = FromHinge(hinge, goal.Center), end = FromHinge(hinge, outlet.Transform.Position);
        float reach = end.OnMap().Length(), room = MathF.Min(goal.Size.X, goal.Size.Z) / 2;
        float behind = -way.Z, aside = MathF.Abs(way.X);
        if (behind < 0 && isBucket) return KrText.Bucket_turnRound;
        if (behind < 0 && aside < HalfWidth + room) return null;
        if (behind > -room && MathF.Abs(way.OnMap().Length() - reach) < room)
            return Word.Named(KrText.Hint_chuteOver, AngleOf(way) > AngleOf(end) ? "RightRight" : "RightLeft");
        // Too far beside the truck, however far that drives on or back.
        if (aside > reach + room) return isFolded && !isBucket ? KrText.Hint_chuteOut : KrText.Hint_chuteTooFar;
        return behind < MathF.Sqrt(MathF.Max(0, reach * reach - aside * aside)) ? KrText.Hint_driveOn : null;
    }

    private Vector3 FromHinge(KrMovementComponent hinge, Vector3 place) =>
        machine.MainTransform!.ToLocalPoint(place) - machine.MainTransform.ToLocalPoint(hinge.Transform.Position);

    /// <summary>Radians from straight back to the truck's right.</summary>
    private static float AngleOf(Vector3 fromHinge) => MathF.Atan2(fromHinge.X, -fromHinge.Z);

    /// <summary>Where the truck stands to fill a bucket: its nose points to the street, and its chute straight back.</summary>
    /// <returns>Corners in the task's own space.</returns>
    public List<Vector3> StandBefore(KrMissionCondition task, Vector2 bucket)
    {
        const float OverGround = 0.08f;
        if (Swing is not { } hinge || !hinge) return [];
        BoxCollider box = machine.machineTrigger!;
        float reach = FromHinge(hinge, outlet.Transform.Position).OnMap().Length();
        float end = machine.MainTransform!.ToLocalPoint(hinge.Transform.Position).Z - reach;
        float tail = box.Center.Z - box.Size.Z / 2 - end, half = box.Size.X / 2;
        return [.. from corner in new[] { (-half, tail), (half, tail), (half, tail + box.Size.Z), (-half, tail + box.Size.Z) }
            select (bucket - new Vector2(corner.Item1, corner.Item2)).At(OverGround)];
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
