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

    /// <summary>Swings the chute until it ends over a place behind the truck, or as near as it can.</summary>
    public void SwingOver(Vector3 place)
    {
        Transform main = Machine.MainTransform!;
        Vector3 hinge = main.ToLocalPoint(Part("Chute").Transform.Position), way = main.ToLocalPoint(place) - hinge;
        SwingChute(Degrees(MathF.Atan2(way.X, -way.Z)));
    }

    /// <summary>Stands so that its drum is filled through a chute above this place.</summary>
    public bool GoBelow(Vector3 mouth, float heading, float seconds = 40)
    {
        Transform drum = Machine.GetInChildren<KrConcreteGathererComponent>()!.Transform;
        return Go(mouth, heading, OnMachine(drum.Position), seconds: seconds);
    }

    /// <summary>Backs up until the end of its chute, straight back, is over a place.</summary>
    public bool BackUpTo(Vector3 place, float heading, float seconds = 40)
    {
        SwingChute(0);
        return Go(place, heading, OnMachine(End), seconds: seconds);
    }

    private Vector3 OnMachine(Vector3 place) => Machine.MainTransform!.ToLocalPoint(place) with { Y = 0 };

    private float Now
    {
        get
        {
            Vector3 ahead = Vector3.Transform(Vector3.UnitZ, Part("Chute").Transform.LocalRotation);
            return Degrees(MathF.Atan2(ahead.X, -ahead.Z));
        }
    }
}
