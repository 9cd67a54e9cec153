using System.Numerics;
using Kr.Engine;
using Kr.MachineSystem;

namespace Journeys;

/// <summary>Takes a machine on tracks over a site: it turns on the spot and goes straight on.</summary>
public sealed class CrawlerDriver(KrMachine machine, Action step) : Driver(machine, step)
{
    /// <summary>Degrees beside its way at which the machine turns before it goes on, and within which it needn't steer.</summary>
    private const float Wrong = 20, Right = 2;

    /// <summary>Goes until the machine's middle is over a place.</summary>
    public bool GoTo(Vector3 place, float seconds = 90)
    {
        const float Near = 0.4f, Close = 2.5f, Passed = 0.3f; // its middle moves a little while it turns on the spot
        double end = Clock.UnscaledNow + seconds;
        for (float last = float.MaxValue; Clock.UnscaledNow < end; Step())
        {
            float left = Way(place).Length(), turn = Missing(Heading(place));
            bool isCaught = IsCaught(left + MathF.Abs(turn));
            if (left < Near || left < Close && (isCaught || left > last + Passed)) break;
            last = MathF.Min(last, left);
            Steer(turn);
            Hold(KeyCode.W, MathF.Abs(turn) < Wrong);
            if (isCaught) DriveStraight();
        }
        Stop();
        return Way(place).Length() < Close;
    }

    /// <summary>Turns on the spot.</summary>
    public void Face(float heading, float seconds = 30)
    {
        for (double end = Clock.UnscaledNow + seconds; Clock.UnscaledNow < end && MathF.Abs(Missing(heading)) > Right; Step())
            Steer(Missing(heading));
        Stop();
    }

    /// <summary>Metres and degrees that were left together, and since when they have been.</summary>
    private float before;
    private double since;

    /// <summary>A long tail meets a lamp post or a wall while the machine turns.</summary>
    private bool IsCaught(float left)
    {
        const float Noticeable = 0.3f, Patience = 2;
        if (MathF.Abs(left - before) < Noticeable) return Clock.UnscaledNow > since + Patience;
        before = left;
        since = Clock.UnscaledNow;
        return false;
    }

    /// <summary>That takes the tail away from where it is caught.</summary>
    private void DriveStraight()
    {
        const float Seconds = 2;
        Steer(0);
        Hold(KeyCode.W, true);
        Rest(Seconds);
        since = Clock.UnscaledNow;
    }

    private Vector2 Way(Vector3 place) => new(place.X - Machine.GetPosition().X, place.Z - Machine.GetPosition().Z);

    private float Heading(Vector3 place) => Degrees(MathF.Atan2(Way(place).X, Way(place).Y));

    private float Missing(float heading) => Wrapped(heading - Machine.MainTransform!.Euler.Y);

    private void Steer(float turn)
    {
        Hold(KeyCode.D, turn > Right);
        Hold(KeyCode.A, turn < -Right);
    }

    private void Stop()
    {
        LetGo();
        Rest(0.5f);
    }
}
