using System.Numerics;
using Kr.Engine;
using Kr.MachineSystem;

namespace Journeys;

/// <summary>Drives a mixer and swings its chute by the keyboard.</summary>
public sealed class MixerDriver(KrMachine machine, Action step) : YardDriver(machine, step)
{
    private Transform Outlet { get; } = machine.GetInChildren<KrConcretePouringComponent>()!.Transform;

    public Vector3 End => Outlet.Position;

    /// <summary>Swings the chute to so many degrees from straight back; above 0 to the truck's right.</summary>
    public void SwingChute(float degrees, float seconds = 12) => Move(seconds, new Control(KeyCode.RightArrow, KeyCode.LeftArrow,
        () => degrees - Now));

    private float Now
    {
        get
        {
            Vector3 ahead = Vector3.Transform(Vector3.UnitZ, Part("Chute").Transform.LocalRotation);
            return Degrees(MathF.Atan2(ahead.X, -ahead.Z));
        }
    }
}
