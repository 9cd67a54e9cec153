using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.UI;

namespace Journeys;

/// <summary>Drives as a player does who knows nothing but the arrow on the screen.</summary>
public sealed class ArrowDriver(KrMachine machine, Action step, WaySign sign) : Driver(machine, step)
{
    /// <summary>Km/h straight ahead, and with the arrow far aside.</summary>
    private const float Fastest = 30, Slowest = 9;

    /// <summary>Degrees at which the arrow is straight ahead, and at which it is far aside.</summary>
    private const float Ahead = 5, Aside = 22;

    /// <summary>Seconds after which a machine that doesn't move has run into something.</summary>
    private const float Patience = 4;

    private double lastMoved = Clock.Now;

    public bool IsStuck => Clock.Now > lastMoved + Patience;

    /// <summary>Presses what is right for the next frame. The caller lets it pass.</summary>
    public void Steer()
    {
        if (Machine.AbsCurrentSpeed > 1 || KrAdministration.CinematicActive) lastMoved = Clock.Now;
        Vector3 look = KrCameraManager.CurrentCamera!.Transform.Forward;
        float toArrow = Wrapped(Degrees(MathF.Atan2(look.X, look.Z)) + sign.Direction - Machine.MainTransform!.Euler.Y);
        float share = Math.Clamp((MathF.Abs(toArrow) - Ahead) / (Aside - Ahead), 0, 1), speed = Machine.CurrentSpeed;
        float wanted = float.Lerp(Fastest, Slowest, share);
        float steer = Math.Clamp(toArrow / Aside, -1, 1) - Machine.machineController!.Get<KrVehicleController>()!.SteerState;
        Hold(KeyCode.D, steer > 0.04f);
        Hold(KeyCode.A, steer < -0.04f);
        Hold(KeyCode.W, speed < wanted);
        Hold(KeyCode.S, speed > wanted + 4);
    }

    public void Stop()
    {
        foreach (KeyCode key in (ReadOnlySpan<KeyCode>)[KeyCode.W, KeyCode.A, KeyCode.D]) Hold(key, false);
        for (int i = 0; i < 600 && Machine.CurrentSpeed > 0.3f; i++)
        {
            Hold(KeyCode.S, true);
            Step();
        }
        Hold(KeyCode.S, false);
    }
}
