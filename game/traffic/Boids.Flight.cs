using Kr.VisualFx;
using ZelBoids;

namespace Kr.TrafficSystem;

// How the birds fly: near each other but not too near, the same way, and round a middle, until it is time to come down.
public sealed partial class Boids
{
    private const float WingsFolded = 78, WingsLifted = 42; // degrees by which they lie back on the ground, and are lifted in flight
    private const float Pecks = 38; // degrees by which a bird bows to peck

    private const float Slowest = 6, Fastest = 13; // metres per second
    private const float ShortestFlight = 6, LongestFlight = 12; // seconds in the air

    /// <summary>Metres above the ground, and of the circle that the flock flies. Whoever drives a machine doesn't look up.</summary>
    private const float Height = 5.5f, Circle = 26;

    private const float Apart = 1.8f, Beats = 21;

    private Vector3 middle, heading;
    private float inAir, flight;
    private bool isComingDown;

    private void Rise()
    {
        IsFlying = true;
        isComingDown = false;
        inAir = 0;
        flight = chance.Between(ShortestFlight, LongestFlight);
        Vector3 away = Vector3.Zero;
        foreach (AvoidBehaviour other in AvoidBehaviour.All)
            if (KrUtil.InRadius(other.Transform.Position, home, other.radius + Spread)) away += home - other.Transform.Position;
        away = away.LengthSquared() > 0.1f ? Vector3.Normalize(away with { Y = 0 }) : Vector3.UnitZ;
        foreach (Bird bird in birds)
        {
            bird.IsDown = false;
            bird.Speed = away * chance.Between(2, 5) + new Vector3(chance.Between(-2, 2), chance.Between(2, 5), chance.Between(-2, 2));
            bird.Beat = chance.Between(0, MathF.Tau);
        }
        PlayStart();
    }

    private void Fly(float time)
    {
        inAir += time;
        if (inAir > flight && !isComingDown)
        {
            isComingDown = ChooseHome(KrCameraManager.CameraPositionBuffered, Nearest, MadeOut, IsBeforePlayer)
                || ChooseHome(middle, 0, Farthest, static _ => true);
            flight += isComingDown ? 0 : 2;
        }
        middle = Vector3.Zero;
        heading = Vector3.Zero;
        foreach (Bird bird in birds)
        {
            middle += bird.Place / birds.Length;
            heading += bird.Speed / birds.Length;
        }
        bool areAllDown = true;
        foreach (Bird bird in birds)
        {
            if (!bird.IsDown) Fly(bird, time);
            areAllDown &= bird.IsDown;
        }
        if (areAllDown)
        {
            IsFlying = false;
            lastSeen = Clock.Now;
        }
        else if (isComingDown && IsScared(home)) Rise();
    }

    private void Fly(Bird bird, float time)
    {
        Vector3 pull = isComingDown ? FindPullDown(bird) : FindPullRound(bird);
        foreach (Bird other in birds)
        {
            if (other.IsDown) continue; // or those that sit would keep the last ones off
            Vector3 off = bird.Place - other.Place;
            float near = off.LengthSquared();
            if (near is > 1e-4f and < Apart * Apart) pull += off / near * 6;
        }
        foreach (AvoidBehaviour other in AvoidBehaviour.All)
        {
            Vector3 off = bird.Place - other.Transform.Position;
            if (off.LengthSquared() < other.radius * other.radius) pull += (Vector3.Normalize(off) + Vector3.UnitY) * 12;
        }
        bird.Speed += pull * time;
        float speed = bird.Speed.Length();
        float slowest = isComingDown ? 2 : Slowest;
        if (speed > 0.01f) bird.Speed *= Math.Clamp(speed, slowest, Fastest) / speed;
        bird.Place += (bird.Speed + Wind) * time;
        if (isComingDown && Vector3.DistanceSquared(bird.Place, bird.Spot) < 0.6f)
        {
            bird.Place = bird.Spot;
            bird.IsDown = true;
            bird.Heading = Turn.ToEuler(Turn.Look(bird.Speed with { Y = 0 })).Y;
            Show(bird, Turn.Euler(0, bird.Heading, 0), lift: 0, WingsFolded);
            return;
        }
        bird.Place.Y = Math.Max(bird.Place.Y, bird.Spot.Y + 0.05f);
        bird.Beat = (bird.Beat + time * Beats) % MathF.Tau;
        Show(bird, Turn.Look(bird.Speed with { Y = bird.Speed.Y * 0.6f }), MathF.Sin(bird.Beat) * WingsLifted, fold: 0);
    }

    private static Vector3 Wind => KrVisualFxSystem.Instance ? KrVisualFxSystem.Instance.wind.WindVector * 0.3f : Vector3.Zero;

    /// <summary>Round the place from which they rose, together.</summary>
    private Vector3 FindPullRound(Bird bird)
    {
        Vector3 off = bird.Place - home;
        Vector3 outwards = off with { Y = 0 };
        float distance = Math.Max(1, outwards.Length());
        outwards /= distance;
        Vector3 round = new(outwards.Z, 0, -outwards.X);
        return round * 3 + outwards * Math.Clamp((Circle - distance) * 0.3f, -5, 3) + Vector3.UnitY * (Height - off.Y) * 0.35f
            + (middle - bird.Place) * 0.35f + (heading - bird.Speed) * 0.8f;
    }

    /// <summary>In a long curve down to its own spot, slower and slower.</summary>
    private static Vector3 FindPullDown(Bird bird)
    {
        Vector3 way = bird.Spot - bird.Place;
        float distance = way.Length();
        Vector3 wanted = way / Math.Max(distance, 0.1f) * Math.Clamp(distance * 0.5f, 2, Fastest);
        return (wanted - bird.Speed) * 2.5f;
    }

    private static void Show(Bird bird, Quaternion turn, float lift, float fold)
    {
        bird.Body.SetPose(bird.Place, turn);
        bird.LeftWing.LocalRotation = Turn.Euler(0, -fold, -lift);
        bird.RightWing.LocalRotation = Turn.Euler(0, fold, lift);
    }
}
