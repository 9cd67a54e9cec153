namespace Kr.TrafficSystem;

// How fast the car drives.
public sealed partial class TrafficSystemVehicle
{
    /// <summary>Metres per second². Only in need does anybody brake harder than usual.</summary>
    private const float Braking = 3, HardestBraking = 8, Gaining = 1.8f;

    /// <summary>Metres to the car before, when both stand, and seconds behind it, when both drive.</summary>
    private const float Gap = 2, GapSeconds = 0.8f;

    /// <summary>Metres to a machine: it may roll back, and one wants to get past it.</summary>
    private const float MachineGap = 6.5f;

    /// <summary>Metres before the line at which one stops, and at which one begins to look whether one has to.</summary>
    private const float LineGap = 0.6f, LineSight = 8;

    /// <summary>Metres per second below which a car counts as standing.</summary>
    private const float Standing = 0.3f;

    private static readonly float[] sights = [0, 6, 14, 26, 42];

    private float speed, temper, driven;
    private bool isBraking;

    /// <summary>Metres per second.</summary>
    public float Speed => speed;

    /// <summary>Seconds for which the car has stood.</summary>
    public float StandsFor { get; private set; }

    /// <summary>Nobody drives exactly what is allowed.</summary>
    private void BeginDriving()
    {
        temper = chance.Between(0.86f, 1.04f);
        driven = 0;
        passEnd = 0;
        obstacleAt = float.PositiveInfinity;
        StandsFor = 0;
        returned = 0;
    }

    /// <summary>One physics step.</summary>
    internal void Drive(float time)
    {
        if (isLoose) RestBesideTheRoad(time);
        else
        {
            ChooseWay();
            float change = Math.Clamp(FindSpeed() - speed, -HardestBraking * time, Gaining * time);
            isBraking = change < -0.5f * time || speed < Standing;
            speed = Math.Max(0, speed + change);
            along += speed * time;
            driven += speed * time;
            StandsFor = speed < Standing ? StandsFor + time : 0;
            MoveOn();
            if (isSolid) SteerBody();
            Hoot();
            LookForAWayPast();
        }
        Signal();
        m_Sound.DoFixedUpdate(speed, time);
    }

    private float FindSpeed()
    {
        float most = SpeedBefore(obstacleAt - driven - MachineGap, 0);
        if (IsPassing) most = Math.Min(most, PassingSpeed);
        foreach (float sight in sights)
            most = Math.Min(most, SpeedBefore(sight, temper * SpeedAt(along + wheelbase + sight)));
        float front = Front;
        float begin = 0;
        for (int i = 0; i < route.Count; i++)
        {
            TrafficLane lane = route[i];
            float line = begin - front;
            if (line > speed * speed / (2 * Braking) + LineSight) return most;
            if (i > 0 && lane.From is not null && !IsLetOnto(i)) return Math.Min(most, SpeedBefore(line - LineGap, 0));
            TrafficSystemVehicle? other = FindBefore(lane, i == 0);
            if (other)
            {
                float gap = begin + other.along - other.rearOverhang - front;
                return Math.Min(most, SpeedBefore(gap - Gap - GapSeconds * speed, other.speed));
            }
            if (lane.BlockedFrom + begin > front) most = Math.Min(most, SpeedBefore(lane.BlockedFrom + begin - front - Gap, 0));
            begin += lane.Length;
        }
        return Math.Min(most, SpeedBefore(begin - front - Gap, 0)); // the road ends
    }

    /// <summary>The next car on a lane: of the own lane the one before this, of others the last.</summary>
    private TrafficSystemVehicle? FindBefore(TrafficLane lane, bool isOwn)
    {
        int place = isOwn ? lane.Vehicles.IndexOf(this) - 1 : lane.Vehicles.Count - 1;
        return place < 0 ? null : lane.Vehicles[place];
    }

    /// <summary>From this speed one can come down to another within a distance, without haste.</summary>
    private static float SpeedBefore(float distance, float then) => MathF.Sqrt(then * then + 2 * Braking * Math.Max(0, distance));
}
