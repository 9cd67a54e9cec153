using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;

namespace Journeys;

/// <summary>Drives slowly and exactly by the keyboard, as one does between pallets and trucks.</summary>
public class YardDriver(KrMachine machine, Action step) : Driver(machine, step)
{
    /// <summary>Metres ahead of the machine at which it aims for its line. On a long way backwards it needs more, or it weaves.</summary>
    private const float Ahead = 3.5f, FarAhead = 8;

    /// <summary>Metres within which it creeps, and at which it counts as there.</summary>
    private const float Creeps = 1.6f;
    private const float Arrived = 0.04f;

    private const float Creeping = 1.3f;

    /// <summary>Km/h below which it stands, and the seconds after which something must be in its way.</summary>
    private const float Standing = 0.2f, Patience = 4;

    /// <summary>
    /// Metres by which it passes what doesn't go away, such as a barrier, first to the right and then to the left, and for which it stays
    /// beside its line.
    /// </summary>
    private const float Detour = 3.2f, RoundIt = 9;

    /// <summary>Metres that it backs off for the first time, and how often as far in the end.</summary>
    private const float Room = 4;
    private const int MostRooms = 3;

    /// <summary>Takes a picture of what the machine has run into.</summary>
    public Action<string> See { get; init; } = static _ => { };

    /// <summary>
    /// Drives until a point of the machine has come to a place, on a line that leads there. Backwards where the line leads behind the
    /// machine.
    /// </summary>
    /// <param name="part">In the machine's own frame, such as the root of its forks.</param>
    /// <param name="heading">The way in which the machine shall look in the end, in degrees.</param>
    /// <param name="isOver">Asked in each frame whether there is no more reason to go on.</param>
    /// <returns>Whether it got there.</returns>
    public bool Go(
        Vector3 place, float heading, Vector3 part = default, float speed = 8, float seconds = 40, Func<bool>? isOver = null)
    {
        Vector3 forward = Vector3.Transform(Vector3.UnitZ, Turn.Euler(0, heading, 0));
        Vector3 right = Vector3.Transform(Vector3.UnitX, Turn.Euler(0, heading, 0));
        double end = Clock.UnscaledNow + seconds, lastMoved = Clock.UnscaledNow;
        bool isThere = false;
        int timesStuck = 0;
        Vector3 stuckAt = default;
        while (!isThere && Clock.UnscaledNow < end && (isOver is null || !isOver()))
        {
            Transform main = Machine.MainTransform!;
            Vector3 missing = place - main.ToWorldPoint(part);
            float along = Vector3.Dot(missing, forward);
            isThere = MathF.Abs(along) < Arrived;
            int way = MathF.Sign(along);
            if (Machine.AbsCurrentSpeed > Standing || KrAdministration.CinematicActive) lastMoved = Clock.UnscaledNow;
            if (Clock.UnscaledNow > lastMoved + Patience)
            {
                timesStuck++;
                stuckAt = main.Position;
                BackOff(-way, room: Room * Math.Min(timesStuck, MostRooms));
                lastMoved = Clock.UnscaledNow;
            }
            float ahead = way > 0 ? Ahead : Math.Clamp(MathF.Abs(along) / 3, Ahead, FarAhead);
            bool isNearIt = timesStuck > 1 && Vector3.Distance(stuckAt, main.Position) < RoundIt;
            float detour = !isNearIt ? 0 : timesStuck % 2 == 0 ? Detour : -Detour;
            Steer(main, forward * (ahead * way), Vector3.Dot(missing, right) + detour, way);
            float wanted = MathF.Abs(along) < Creeps ? Creeping : MathF.Min(speed, Creeping + (MathF.Abs(along) - Creeps) * 2.5f);
            Accelerate(way, isThere ? 0 : wanted);
            Step();
        }
        Stop();
        return isThere;
    }

    /// <summary>
    /// Goes to a place on the line that leads there. Whoever was too near to come to the line is beside it in the end, and takes another
    /// run-up.
    /// </summary>
    /// <param name="runUp">Metres, behind the machine; below 0 before it, for a way backwards.</param>
    /// <returns>Whether it is there, and on its line.</returns>
    public bool GoOnLine(Vector3 place, float heading, float runUp, float speed = 8, float seconds = 40)
    {
        const float Beside = 1;
        const int MostTries = 5;
        Quaternion turn = Turn.Euler(0, heading, 0);
        Vector3 start = place - Vector3.Transform(new(0, 0, runUp), turn), right = Vector3.Transform(Vector3.UnitX, turn);
        for (int i = 0; i < MostTries; i++)
        {
            if (!Go(place, heading, speed: speed, seconds: seconds)) return false;
            if (MathF.Abs(Vector3.Dot(place - Machine.GetPosition(), right)) < Beside) return true;
            Go(start, heading, speed: speed, seconds: seconds);
        }
        return false;
    }

    /// <summary>Something is in the way: it gets some room and tries again.</summary>
    private void BackOff(int way, float room)
    {
        const float ForEachMetre = 1.3f;
        Vector3 from = Machine.GetPosition();
        Console.WriteLine($"{Machine.data.machineID} can't go on at {from:0.0}");
        See($"stuck at {from.X:0} {from.Z:0}");
        for (double end = Clock.UnscaledNow + room * ForEachMetre; Clock.UnscaledNow < end; Step())
        {
            if (Vector3.Distance(from, Machine.GetPosition()) > room) break;
            Accelerate(way, Creeping * 3);
        }
        Stop();
    }

    /// <summary>Holds the speed in km/h; below 0 backwards.</summary>
    private void Accelerate(int way, float wanted)
    {
        float speed = Machine.CurrentSpeed * way;
        Hold(KeyCode.W, way > 0 ? speed < wanted : speed > wanted + 0.8f);
        Hold(KeyCode.S, way > 0 ? speed > wanted + 0.8f : speed < wanted);
    }

    /// <param name="ahead">From the machine along its line.</param>
    /// <param name="aside">Metres from the machine to its line, which lies to the right of it.</param>
    private void Steer(Transform main, Vector3 ahead, float aside, int way)
    {
        Vector3 aim = ahead + Vector3.Cross(Vector3.UnitY, Vector3.Normalize(ahead * way)) * aside;
        Vector3 local = Vector3.Transform(aim, Quaternion.Inverse(main.Rotation)) * way;
        float angle = MathF.Atan2(local.X, local.Z);
        if (way > 0) angle -= BendToRight;
        float wanted = Math.Clamp(angle * 2.2f, -1, 1);
        KrVehicleController? wheels = Machine.machineController!.Get<KrVehicleController>();
        // One that turns by its sides' speeds has no wheels to bring back, and a key turns it the same way backwards.
        float now = wheels ? wheels.SteerState : 0, side = wheels ? way : 1;
        Hold(KeyCode.D, wanted * side > now + 0.04f);
        Hold(KeyCode.A, wanted * side < now - 0.04f);
    }

    /// <summary>Forwards, an articulated machine goes where its front body looks, not its main one behind.</summary>
    private float BendToRight
    {
        get
        {
            KrArticulatedComponent? hinge = Machine.articulatedJoint;
            return hinge ? -float.DegreesToRadians(hinge.targetAngle) : 0;
        }
    }

    /// <summary>Turns round where there is little room, going to and fro.</summary>
    /// <param name="heading">In degrees.</param>
    /// <param name="first">1 to begin forwards, -1 backwards.</param>
    public void TurnTo(float heading, int first = 1)
    {
        const int MostLegs = 16;
        const float Leg = 4.5f, Near = 10;
        float Missing() => Wrapped(heading - Machine.MainTransform!.Euler.Y);
        for (int leg = 0, way = first; leg < MostLegs && MathF.Abs(Missing()) > Near; leg++, way = -way)
        {
            Vector3 from = Machine.GetPosition();
            for (double end = Clock.UnscaledNow + 6; Clock.UnscaledNow < end && Vector3.Distance(from, Machine.GetPosition()) < Leg; Step())
            {
                if (MathF.Abs(Missing()) <= Near) break;
                Hold(KeyCode.D, Missing() * way > 0);
                Hold(KeyCode.A, Missing() * way < 0);
                Accelerate(way, 6);
            }
            Stop();
        }
    }

    public void Stop()
    {
        Hold(KeyCode.A, false);
        Hold(KeyCode.D, false);
        for (int i = 0; i < 300 && Machine.AbsCurrentSpeed > 0.1f; i++)
        {
            bool isForward = Machine.CurrentSpeed > 0;
            Hold(KeyCode.S, isForward);
            Hold(KeyCode.W, !isForward);
            Step();
        }
        Hold(KeyCode.S, false);
        Hold(KeyCode.W, false);
        Step();
    }
}
