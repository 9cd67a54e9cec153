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
    /// <param name="nearing">Remembers whether he backs up towards a place beside him, or drives on first.</param>
    /// <returns>Null where the truck has to back up.</returns>
    public Word? FindMove(Bounds goal, bool isBucket, Latch nearing)
    {
        const float EasyCurve = 9, TightCurve = 6.5f;
        KrMovementComponent? hinge = Swing;
        if (!hinge || machine.hasConnectedHookCargo) return null;
        bool isFolded = outlet.Extension is { State: 0 };
        if (isBucket && !isFolded) return KrText.Bucket_chuteIn;
        Vector3 way = FromHinge(hinge, goal.Center), end = FromHinge(hinge, outlet.Transform.Position);
        float reach = end.OnMap().Length(), room = MathF.Min(goal.Size.X, goal.Size.Z) / 2;
        float behind = -way.Z, aside = MathF.Abs(way.X);
        if (IsAhead(hinge, way, room)) return isBucket ? KrText.Bucket_turnRound : null;
        if (behind > -room && MathF.Abs(way.OnMap().Length() - reach) < room)
            return Word.Named(KrText.Hint_chuteOver, AngleOf(way) > AngleOf(end) ? "RightRight" : "RightLeft");
        if (aside > reach + room && !nearing.Holds(IsBehind(aside, behind - reach, EasyCurve), IsBehind(aside, behind - reach, TightCurve)))
            return isFolded && !isBucket ? KrText.Hint_chuteOut : KrText.Hint_chuteTooFar;
        return behind < MathF.Sqrt(MathF.Max(0, reach * reach - aside * aside)) ? KrText.Hint_driveOn : null;
    }

    /// <summary>The truck itself is in the way, or it would have to drive on and on: it has to turn its rear there.</summary>
    private bool IsAhead(KrMovementComponent hinge, Vector3 way, float room)
    {
        const float HalfWidth = 1.3f;
        BoxCollider box = machine.machineTrigger!;
        float nose = box.Center.Z + box.Size.Z / 2 - machine.MainTransform!.ToLocalPoint(hinge.Transform.Position).Z;
        float aside = MathF.Abs(way.X);
        return way.Z > 0 && aside < HalfWidth + room || way.Z - nose > aside;
    }

    /// <summary>It gets there backwards in one go: round a curve of such a radius, and straight on.</summary>
    /// <param name="aside">Metres from the line of the truck to the hinge's goal, and metres to it along that line.</param>
    private static bool IsBehind(float aside, float behind, float radius)
    {
        float inCurve = MathF.Min(aside, radius);
        return behind > MathF.Sqrt(inCurve * (2 * radius - inCurve));
    }

    private Vector3 FromHinge(KrMovementComponent hinge, Vector3 place) =>
        machine.MainTransform!.ToLocalPoint(place) - machine.MainTransform.ToLocalPoint(hinge.Transform.Position);

    /// <summary>Radians from straight back to the truck's right.</summary>
    private static float AngleOf(Vector3 fromHinge) => MathF.Atan2(fromHinge.X, -fromHinge.Z);

    /// <summary>Where the truck stands to fill a bucket: its nose points to the street, and its chute straight back.</summary>
    /// <param name="bucket">In the task's own space, as the corners that it gives.</param>
    public List<Vector3> StandBefore(Vector2 bucket)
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
