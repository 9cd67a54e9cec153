using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;

namespace Journeys;

/// <summary>Drives a wheeled machine along a route by the keyboard, and slows down before bends.</summary>
/// <param name="route">Points that lie <see cref="Spacing"/> metres apart.</param>
public sealed class RoadDriver(KrMachine machine, Action step, IReadOnlyList<Vector3> route) : WheelDriver(machine, step)
{
    public const float Spacing = 2;

    /// <summary>Km/h.</summary>
    private const float InBends = 15;

    /// <summary>Km/h at the end of the way, and more with each metre before it: there may be a ditch behind.</summary>
    private const float AtTheEnd = 10, AtTheSpot = 3, ForEachMetre = 1;

    /// <summary>Metres ahead where the road's direction decides the speed, and the radians that make it a bend.</summary>
    private const float Foresight = 28, Bend = 0.35f;

    /// <summary>Points ahead among which the nearest is looked for: who cuts a corner never comes near those in it.</summary>
    private const int Lookout = 12;

    /// <summary>Seconds after which a machine that doesn't move has run into something.</summary>
    private const float Patience = 3;

    /// <summary>
    /// Metres to the side at which it passes a machine that stands on the way, half of the way on which it keeps so far away, and metres
    /// before in which it gets there.
    /// </summary>
    private const float Clear = 4.2f, Beside = 5, Before = 9;

    /// <summary>Metres that it may leave its lane to the right.</summary>
    private const float OffTheRoad = 0.8f;

    /// <summary>The company's other machines.</summary>
    private readonly Vector3[] parked = [.. KrMachineManager.Instance.AllMachineData
        .Where(other => other.machineInstance && other.machineInstance != machine
            && other.machineInstance != machine.ConnectedPassiveMachine)
        .Select(static other => other.machineInstance!.GetPosition())];

    private int reached;
    private double lastMoved = Clock.Now;

    /// <summary>Km/h where the road is straight.</summary>
    public float Fastest { get; init; } = 52;

    /// <summary>Share of what a truck's driver turns the wheel. A light car steers so sharply that it would weave more and more.</summary>
    public float CorrectsBy { get; init; } = 1;

    /// <summary>Whether it creeps to the very end of the way: a crane reaches only so far.</summary>
    public bool EndsOnTheSpot { get; init; }

    /// <summary>Takes a picture of what the machine has run into.</summary>
    public Action<string> See { get; init; } = static _ => { };

    /// <summary>How often the machine has run into something.</summary>
    public int TimesStuck { get; private set; }

    /// <summary>Metres to go.</summary>
    public float Left => (route.Count - reached) * Spacing;

    public bool IsThere => EndsOnTheSpot ? reached >= route.Count - 1 : reached >= route.Count - 3;

    /// <summary>Metres between the machine and its route.</summary>
    public float Stray => Vector3.Distance(Machine.GetPosition(), route[reached]);

    /// <summary>Presses what is right for the next frame. The caller lets it pass.</summary>
    public void Steer()
    {
        if (Machine.AbsCurrentSpeed > 1 || KrAdministration.CinematicActive) lastMoved = Clock.Now; // a new place is shown
        if (Clock.Now > lastMoved + Patience) GetFree();
        Vector3 at = Machine.GetPosition();
        for (int i = reached + 1, last = Math.Min(reached + Lookout, route.Count - 1); i <= last; i++)
            if (Vector3.Distance(route[i], at) <= Vector3.Distance(route[reached], at) + 0.01f) reached = i;
        float speed = Machine.AbsCurrentSpeed, atTheEnd = EndsOnTheSpot ? AtTheSpot : AtTheEnd;
        float wanted = MathF.Min(IsBend ? InBends : Fastest, atTheEnd + Left * ForEachMetre);
        float steer = Math.Clamp(DirectionTo(4 + speed / 6) * (1.6f + speed / 12) * CorrectsBy, -1, 1)
            - Machine.machineController!.Get<KrVehicleController>()!.SteerState;
        Hold(KeyCode.D, steer > 0.03f);
        Hold(KeyCode.A, steer < -0.03f);
        Hold(KeyCode.W, speed < wanted);
        Hold(KeyCode.S, speed > wanted + 6);
    }

    /// <summary>Goes back from a fence or a wall, and turns towards the route.</summary>
    private void GetFree()
    {
        TimesStuck++;
        bool isToTheRight = DirectionTo(Room) > 0;
        Vector3 from = Machine.GetPosition();
        Console.WriteLine($"{Machine.data.machineID} has run into something at {from:0}, {Left:0} m to go");
        See($"stuck at {from.X:0} {from.Z:0}");
        BackOff(isToTheRight);
        lastMoved = Clock.Now;
    }

    private bool IsBend => MathF.Abs(DirectionTo(Foresight)) > Bend || DodgeAt(IndexAhead(Before)) != Vector3.Zero;

    /// <summary>Radians to the right of the machine at which the route lies, so many metres ahead.</summary>
    private float DirectionTo(float metres)
    {
        int i = IndexAhead(metres);
        Vector3 aim = Machine.MainTransform!.ToLocalPoint(route[i] + DodgeAt(i));
        return MathF.Atan2(aim.X, aim.Z);
    }

    private int IndexAhead(float metres) => Math.Min(reached + (int)(metres / Spacing), route.Count - 1);

    /// <summary>How far to the side one drives there, for a machine that is parked on the way.</summary>
    private Vector3 DodgeAt(int index)
    {
        if (index + 2 >= route.Count) return Vector3.Zero; // it shall end there
        Vector3 ahead = Vector3.Normalize((route[index + 1] - route[index]) with { Y = 0 });
        Vector3 right = Vector3.Cross(Vector3.UnitY, ahead);
        Vector3 dodge = Vector3.Zero;
        foreach (Vector3 other in parked)
        {
            Vector3 way = other - route[index];
            float along = MathF.Abs(Vector3.Dot(way, ahead)), aside = Vector3.Dot(way, right);
            if (along > Beside + Before || MathF.Abs(aside) > Clear) continue;
            float wanted = Clear * Math.Clamp((Beside + Before - along) / Before, 0, 1);
            int side = aside > -0.5f ? -1 : 1; // who is parked stands at the right
            float missing = wanted + aside * side;
            if (side > 0) missing = MathF.Min(missing, OffTheRoad); // beyond the kerb are gardens
            if (missing > dodge.Length()) dodge = right * (side * missing);
        }
        return dodge;
    }
}
