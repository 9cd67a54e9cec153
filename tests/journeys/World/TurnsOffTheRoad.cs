using System.Numerics;
using Kr;
using Kr.Content.Cargo;
using Kr.Content.World;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.TrafficSystem;

namespace Journeys;

/// <summary>
/// Full trucks turn off Alder Vale's roads by somebody who goes on holding the throttle while he steers: they slow down and stay on the
/// road.
/// </summary>
public sealed class TurnsOffTheRoad : Journey
{
    private const int MostJunctions = 3;

    /// <summary>Km/h, and the metres before the middle of the junction at which the driver turns the wheel.</summary>
    private const float Speed = 43, TurnsAt = 21;

    /// <summary>Metres beyond the kerb that no wheel may come.</summary>
    private const float Verge = 1.2f;

    /// <summary>Cosine of the angle to the new road at which the driver lets go of the wheel.</summary>
    private const float Round = 0.97f;

    private static readonly KrMachine.MachineID[] trucks =
        [KrMachine.MachineID.Ostrin_T66_FlatbedTruck, KrMachine.MachineID.Ostrin_T66_Dumper6x4, KrMachine.MachineID.Ostrin_T66_Mixer_8x6];

    protected override bool IsInOpenWorld => true;

    protected override bool IsSeen => false;

    protected override void Play()
    {
        TakeTheSeat();
        HearTheFirstMission();
        foreach (KrLocation location in KrLocationManager.Instance.staticLocations.Values) location.Discover(false); // each would brake
        KrTrafficSystemManager.DisableTrafficSystem(true);
        Parcel home = Layout.Shared["HomebaseEVO1"];
        (Arm From, Arm To)[] turnings = [.. Turnings(home).Take(MostJunctions)];
        Check(turnings.Length == MostJunctions, "there are junctions with a straight way to them");
        foreach (KrMachine.MachineID id in trucks)
        {
            if (!KrMachineManager.Instance.GetMachine(id)) Spawn(id, home.Stands[1].At(home.Level + 0.1f));
            KrMachine truck = SitIn(id);
            Fill(truck);
            foreach (var (from, to) in turnings) TurnOff(truck, from, to);
            truck.ResetToHomebase(); // the next one comes the same way
            Pass(1);
        }
    }

    /// <summary>From the road that has the right of way into one that ends there, near a yard.</summary>
    private static IEnumerable<(Arm From, Arm To)> Turnings(Parcel home)
    {
        const float Straight = 0.999f, RunUp = 50, Square = 0.2f;
        return from junction in Layout.Shared.Network.Junctions
            where !junction.IsGate && junction.Arms.Count == 3
            orderby Vector2.Distance(junction.At, home.Area.Middle)
            from arm in junction.Arms
            from side in junction.Arms
            where arm.HasRightOfWay && !side.HasRightOfWay && side.Road.Kind == RoadKind.Country
                && MathF.Abs(Vector2.Dot(arm.Outwards, side.Outwards)) < Square
                && Vector2.Dot(arm.Outwards, arm.Road.Line.Ahead(arm.Along + arm.Way * RunUp) * arm.Way) > Straight
            select (arm, side);
    }

    private void Fill(KrMachine truck)
    {
        if (truck.CargoArea is { } deck && deck)
        {
            KrCargoObject.CargoData bricks = KrCargoManager.Instance.GetCargoData(Goods.Bricks)!;
            while (deck.LoadFromStorage(bricks)) { }
            deck.FixateCargosToggle();
        }
        if (truck.GetInChildren<KrBulkCargoComponent>() is { } bed) bed.FillState = 1;
        if (truck.concreteGatherer is { } drum && drum) drum.FillState = 1;
        Pass(1);
    }

    private void TurnOff(KrMachine truck, Arm from, Arm to)
    {
        Vector2 ahead = -from.Outwards, there = to.Outwards;
        DriveUp(truck, from, ahead);
        KeyCode key = Vector2.Dot(Line.Right(ahead), there) > 0 ? KeyCode.D : KeyCode.A;
        string way = $"{truck.data.machineID} turns from {from.Road.Name} into {to.Road.Name}";
        float astray = 0;
        Until(() => Vector2.Dot(from.Junction.At - truck.GetPosition().OnMap(), ahead) < TurnsAt, "it comes to the junction");
        Press(key);
        Until(() =>
        {
            astray = MathF.Max(astray, Astray(truck));
            return Vector2.Dot(Vector2.Normalize(truck.MainTransform!.Forward.OnMap()), there) > Round;
        }, way);
        Release(key);
        Release(KeyCode.W);
        Console.WriteLine($"{way}, {astray:0.0} m beyond the kerb, at {truck.CurrentSpeed:0} km/h");
        Check(astray < Verge, $"{way} and stays on the road, not {astray:0.0} m beside it");
    }

    private void DriveUp(KrMachine truck, Arm from, Vector2 ahead)
    {
        const float RunUp = 20;
        Vector3 place = Layout.Shared.Ground.On(from.At(TurnsAt + RunUp, -RoadKind.LaneWidth / 2));
        truck.SetObject(place + new Vector3(0, 0.1f, 0), Turn.Look(ahead.At(0)), SetObjectParams.None, ResetObjectType.SetPosition);
        Pass(1.5f);
        Press(KeyCode.W);
        Pass(0.3f);
        truck.MainTransform!.Object.Get<Body>()!.Velocity = ahead.At(0) * (Speed / 3.6f);
    }

    /// <summary>Metres by which its furthest wheel is beyond the kerb.</summary>
    private static float Astray(KrMachine truck) => truck.machineController!.wheelState
        .Max(static wheel => Layout.Shared.Ground.EdgesAt(wheel.wheelCol.Transform.Position.OnMap()).Road);
}
