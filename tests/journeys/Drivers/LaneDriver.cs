using System.Numerics;
using Kr.Engine;
using Kr.MachineSystem;

namespace Journeys;

/// <summary>Drives a slow machine along a straight line by the keyboard, forwards and back again.</summary>
/// <param name="line">Its origin lies in the middle of the line, which leads along its forward axis.</param>
public sealed class LaneDriver(KrMachine machine, Action step, Transform line) : Driver(machine, step)
{
    /// <summary>Degrees towards the line for each metre beside it, and at most.</summary>
    private const float Correction = 25, SteepestWay = 14;

    /// <summary>Degrees that it may be wrong before it is steered. An articulated machine swings its rear out first.</summary>
    public float Deadzone { get; init; } = 0.8f;

    /// <summary>Share of that; fast machines need less.</summary>
    public float CorrectsBy { get; init; } = 1;

    /// <summary>Seconds for which a fast machine turns on after the key is let go: it is let go as much earlier.</summary>
    public float TurnsOn { get; init; }

    /// <summary>km/h above which the pedal is let go.</summary>
    public Func<float>? Fastest { get; init; }

    /// <summary>Where the machine is along the line.</summary>
    public float At => line.ToLocalPoint(Machine.MainTransform!.Position).Z;

    /// <summary>How far to the right of the line the machine is.</summary>
    public float Aside => line.ToLocalPoint(Machine.MainTransform!.Position).X;

    /// <summary>
    /// Drives until the machine is so far along the line, so many metres beside it. `whileDriving` is called in each frame and
    /// tells whether to go on.
    /// </summary>
    public void Go(float end, float aside, Func<bool>? whileDriving = null, float seconds = 90)
    {
        int way = MathF.Sign(end - At);
        bool steersByWheels = Machine.driveType != KrMachineDriveType.Track;
        double latest = Clock.UnscaledNow + seconds;
        float last = Wrapped(Machine.MainTransform!.Euler.Y - line.Euler.Y);
        while ((end - At) * way > 0 && Clock.UnscaledNow < latest && (whileDriving is null || whileDriving()))
        {
            float missing = aside - Aside;
            float now = Wrapped(Machine.MainTransform!.Euler.Y - line.Euler.Y), heading = now + Wrapped(now - last) * TurnsOn / Clock.Delta;
            last = now;
            float turn = Math.Clamp(missing * Correction * CorrectsBy, -SteepestWay * CorrectsBy, SteepestWay * CorrectsBy) * way - heading;
            if (steersByWheels) turn *= way;
            bool isFast = Fastest is not null && Machine.AbsCurrentSpeed >= Fastest();
            Hold(KeyCode.W, way > 0 && !isFast);
            Hold(KeyCode.S, way < 0 && !isFast);
            Hold(KeyCode.D, turn > Deadzone);
            Hold(KeyCode.A, turn < -Deadzone);
            Step();
        }
        Stop();
    }

    public void Stop()
    {
        LetGo();
        for (int i = 0; i < 240 && Machine.AbsCurrentSpeed > 0.1f; i++) Step();
    }
}
