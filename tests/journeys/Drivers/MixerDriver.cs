using System.Numerics;
using Kr.Engine;
using Kr.MachineSystem;

namespace Journeys;

/// <summary>Drives a mixer and swings its chute by the keyboard.</summary>
public sealed class MixerDriver(KrMachine machine, Action step) : YardDriver(machine, step)
{
    private Transform Outlet { get; } = machine.GetInChildren<KrConcretePouringComponent>()!.Transform;

    /// <summary>Where it is filled, at the rear.</summary>
    private Transform Drum { get; } = machine.GetInChildren<KrConcreteGathererComponent>()!.Transform;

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

    /// <summary>
    /// Comes to a place on the line that leads below a chute, unless it is on that line already. A long truck needs a run-up to get to the
    /// side, so it goes straight back first.
    /// </summary>
    /// <param name="runUp">Metres before the place.</param>
    public void LineUp(Vector3 place, float heading, float runUp)
    {
        const int MostTries = 4;
        Vector3 forward = Vector3.Transform(Vector3.UnitZ, Turn.Euler(0, heading, 0));
        for (int i = 0; i < MostTries && !IsOnLine(place, heading); i++)
        {
            float back = runUp - Vector3.Dot(place - Machine.MainTransform!.Position, forward);
            Go(Drum.Position - forward * back, heading, OnMachine(Drum.Position), seconds: 30);
            Go(place, heading, seconds: 30);
        }
    }

    private bool IsOnLine(Vector3 place, float heading)
    {
        const float Beside = 0.5f, Askew = 8;
        Vector3 right = Vector3.Transform(Vector3.UnitX, Turn.Euler(0, heading, 0));
        Transform main = Machine.MainTransform!;
        return MathF.Abs(Vector3.Dot(place - main.Position, right)) < Beside && MathF.Abs(Wrapped(heading - main.Euler.Y)) < Askew;
    }

    /// <summary>Stands so that its drum is filled through a chute above this place.</summary>
    public bool GoBelow(Vector3 mouth, float heading, float seconds = 40) =>
        Go(mouth, heading, OnMachine(Drum.Position), seconds: seconds);

    /// <summary>Backs up until the end of its chute, straight back, is over a place, or as near to it as the boards let it come.</summary>
    public bool BackUpTo(Vector3 place, float heading, float seconds = 40)
    {
        SwingChute(0);
        return Go(place, heading, OnMachine(End), seconds: seconds, isOver: () => IsAtBoards) || IsAtBoards;
    }

    private bool IsAtBoards => Array.Exists(Machine.machineController!.wheelState, static wheel => wheel.wheelCol.IsAtStop);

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
