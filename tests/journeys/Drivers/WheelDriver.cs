using System.Numerics;
using Kr.Engine;
using Kr.MachineSystem;

namespace Journeys;

/// <summary>Drives a machine on wheels with the keys for pedals and steering.</summary>
public abstract class WheelDriver(KrMachine machine, Action step) : Driver(machine, step)
{
    /// <summary>Metres by which one backs off from a fence or a wall, and the seconds in which that must have happened.</summary>
    protected const float Room = 6;
    private const float LongestWayBack = 6;

    /// <summary>Brakes until the machine stands.</summary>
    public void Stop()
    {
        LetGo();
        for (int i = 0; i < 600 && Machine.AbsCurrentSpeed > 0.3f; i++)
        {
            Hold(KeyCode.S, Machine.CurrentSpeed > 0);
            Hold(KeyCode.W, Machine.CurrentSpeed < 0);
            Step();
        }
        LetGo();
        Step();
    }

    /// <summary>Backs off from what the machine has run into, and turns its front to one side meanwhile.</summary>
    protected void BackOff(bool isToTheRight)
    {
        Vector3 from = Machine.GetPosition();
        LetGo();
        Hold(KeyCode.S, true);
        Hold(isToTheRight ? KeyCode.A : KeyCode.D, true);
        for (double end = Clock.UnscaledNow + LongestWayBack; Clock.UnscaledNow < end;)
        {
            Step();
            if (Vector3.Distance(from, Machine.GetPosition()) > Room) break;
        }
        Stop();
    }
}
