namespace Kr.TrafficSystem;

// Where the car drives, and when it may cross a junction.
public sealed partial class TrafficSystemVehicle
{
    /// <summary>Metres for which the way ahead is chosen.</summary>
    private const float Planned = 110;

    /// <summary>Metres that a waiting car needs behind the one before it.</summary>
    private const float QueueSpace = 7.5f;

    /// <summary>A driver gives way to those who reach the junction within so many seconds, until he has waited long enough.</summary>
    private const float GivesWay = 4, WaitedEnough = 15;

    private static readonly FastRandom chance = new();

    /// <summary>The lane under the rear axle, and those that follow.</summary>
    private readonly List<TrafficLane> route = [];

    /// <summary>Ways through junctions that it has been let onto and has not left with its rear end.</summary>
    private readonly List<TrafficLane> held = [];

    /// <summary>Metres from the beginning of the first lane to the rear axle.</summary>
    private float along;

    /// <summary>The lane that the car is on.</summary>
    public TrafficLane? Lane => route.Count > 0 ? route[0] : null;

    private float Front => along + wheelbase + frontOverhang;

    /// <summary>-1 when the car is about to turn left, 1 when it will turn right.</summary>
    private int NextTurn
    {
        get
        {
            if (IsPassing) return 2 * driven < passStart + passEnd ? -1 : 1;
            float left = TurnIsShown + Front;
            foreach (TrafficLane lane in route)
            {
                if (lane.From is not null) return lane.Turn;
                left -= lane.Length;
                if (left < 0) return 0;
            }
            return 0;
        }
    }

    /// <summary>A road was blocked or opened: all that does not bind the car yet is chosen anew.</summary>
    internal void PlanAnew()
    {
        int kept = 1;
        for (int i = 1; i < route.Count - 1; i++)
            if (held.Contains(route[i])) kept = i + 2;
        if (route.Count > 0 && route[0].From is not null) kept = Math.Max(kept, 2);
        if (kept < route.Count) route.RemoveRange(kept, route.Count - kept);
    }

    /// <summary>Metres from the beginning of the first lane give a place on the road.</summary>
    private Vector3 PathAt(float distance)
    {
        for (int i = 0; i < route.Count - 1; i++)
        {
            if (distance <= route[i].Length) return route[i].Path.At(distance);
            distance -= route[i].Length;
        }
        return route[^1].Path.At(distance);
    }

    private float SpeedAt(float distance)
    {
        for (int i = 0; i < route.Count - 1; i++)
        {
            if (distance <= route[i].Length) return route[i].SpeedAt(distance);
            distance -= route[i].Length;
        }
        return route[^1].SpeedAt(distance);
    }

    private void Begin(TrafficLane lane, float distance)
    {
        route.Clear();
        route.Add(lane);
        along = Math.Min(distance, Math.Max(0, lane.Length - Length));
        int place = lane.Vehicles.FindIndex(other => other.along < along);
        lane.Vehicles.Insert(place < 0 ? lane.Vehicles.Count : place, this);
        ChooseWay();
        float room = Math.Max(0, lane.Length - Front - 2);
        speed = Math.Min(0.8f * SpeedAt(along), MathF.Sqrt(Braking * room));
        BeginDriving();
    }

    /// <summary>Leaves all lanes and junctions as if the car had never been there.</summary>
    private void Forget()
    {
        if (route.Count > 0) route[0].Vehicles.Remove(this);
        while (held.Count > 0) LeaveJunction(held[0], hasArrived: held[0].Next[0] == Lane);
        route.Clear();
    }

    private void ChooseWay()
    {
        float ahead = -along;
        foreach (TrafficLane lane in route) ahead += lane.Length;
        while (ahead < Planned || route[^1].From is not null)
        {
            if (ChooseAfter(route[^1]) is not { } next) return;
            route.Add(next);
            ahead += next.Length;
        }
    }

    /// <summary>
    /// One of those that are open: straight on rather than round a corner, into a main road rather than out of it, and into the street
    /// along which the player looks.
    /// </summary>
    private static TrafficLane? ChooseAfter(TrafficLane lane)
    {
        TrafficLane? chosen = null;
        int tickets = 0;
        foreach (TrafficLane next in lane.Next)
        {
            if (!next.IsOpen) continue;
            int own = (next.Turn == 0 ? 3 : 2) * KrTrafficSystemManager.DrawOf(next.Street);
            tickets += own;
            if (chance.Next(tickets) < own) chosen = next;
        }
        return chosen;
    }

    /// <summary>Comes onto the next lanes as the car drives, and leaves the junctions behind it.</summary>
    private void MoveOn()
    {
        while (along > route[0].Length && route.Count > 1)
        {
            TrafficLane before = route[0];
            along -= before.Length;
            before.Vehicles.Remove(this);
            route.RemoveAt(0);
            route[0].Vehicles.Add(this);
            if (before.From is not null) route[0].Expected--;
        }
        for (int i = held.Count - 1; i >= 0; i--)
        {
            if (held[i] == route[0] || held[i].Next[0] != route[0]) continue;
            if (along > rearOverhang + 1) LeaveJunction(held[i], hasArrived: true);
        }
    }

    private void LeaveJunction(TrafficLane way, bool hasArrived)
    {
        held.Remove(way);
        way.Users--;
        if (!hasArrived) way.Next[0].Expected--;
    }

    /// <summary>Asks for a way through a junction. Whoever has it can be sure that nobody comes across.</summary>
    private bool IsLetOnto(int index)
    {
        TrafficLane way = route[index];
        if (held.Contains(way)) return true;
        if (index + 1 >= route.Count || way.Light is { Now: not TrafficLight.Phase.Green }) return false;
        if (!HasRoom(way.Next[0])) return false;
        foreach (TrafficLane other in way.Conflicts)
            if (other.Users > 0 || other.Rank > way.Rank && StandsFor < WaitedEnough && IsSomebodyComing(other)) return false;
        held.Add(way);
        way.Users++;
        way.Next[0].Expected++;
        return true;
    }

    /// <summary>Nobody may have to stop in the middle of the junction.</summary>
    private bool HasRoom(TrafficLane lane)
    {
        float room = lane.Length;
        if (lane.Vehicles.Count > 0)
        {
            TrafficSystemVehicle last = lane.Vehicles[^1];
            room = last.speed > 4 ? lane.Length : last.along - last.rearOverhang;
        }
        return room > lane.Expected * QueueSpace + Length + 2;
    }

    private static bool IsSomebodyComing(TrafficLane way)
    {
        List<TrafficSystemVehicle> coming = way.From!.Vehicles;
        if (coming.Count == 0 || way.Light is { Now: not TrafficLight.Phase.Green }) return false;
        TrafficSystemVehicle first = coming[0];
        if (first.isLoose || first.route.Count < 2 || first.route[1] != way) return false;
        return way.From.Length - first.Front < GivesWay * first.speed;
    }
}
