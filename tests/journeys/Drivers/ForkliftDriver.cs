using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;

namespace Journeys;

/// <summary>Takes cargo up with a forklift and puts it down, by the keyboard.</summary>
public sealed class ForkliftDriver : YardDriver
{
    /// <summary>Metres in front of a piece from where its forks are lined up.</summary>
    private const float RunUp = 4.5f;

    private readonly KrCargoForkLiftComponent forks;

    public ForkliftDriver(KrMachine machine, Action step) : base(machine, step) =>
        forks = machine.GetInChildren<KrCargoForkLiftComponent>()!;

    private Vector3 ForksOnMachine => Machine.MainTransform!.ToLocalPoint(forks.Transform.Position) with { Y = 0 };

    public bool IsLoaded => forks.CargoConnected;

    /// <summary>Brings the upper side of the forks to a height above the ground on which the machine stands.</summary>
    public void Lift(float height, float seconds = 20) => Move(seconds, new Control(
        KeyCode.UpArrow, KeyCode.DownArrow, () => (height - (forks.Transform.Position.Y - Machine.GetPosition().Y)) * Fine));

    /// <summary>The keys let go within one degree or metre; forks need a hundredth of that.</summary>
    private const float Fine = 60;

    /// <summary>Slides the forks under a piece from the side that faces `heading`, and takes it up.</summary>
    public bool TakeUp(KrCargoObject cargo, float heading)
    {
        if (!SlideUnder(cargo, heading)) return false;
        Tap(KeyCode.Space);
        return IsLoaded;
    }

    public bool SlideUnder(KrCargoObject cargo, float heading)
    {
        Vector3 forward = Vector3.Transform(Vector3.UnitZ, Turn.Euler(0, heading, 0));
        Vector3 edge = cargo.Transform.Position - forward * (HalfAlong(cargo, forward) + 0.05f);
        Lift(0.12f + cargo.Transform.Position.Y - Machine.GetPosition().Y);
        return Go(edge - forward * RunUp, heading, ForksOnMachine) && Go(edge, heading, ForksOnMachine, speed: 4);
    }

    /// <summary>Half of a piece's length in a direction.</summary>
    private static float HalfAlong(KrCargoObject cargo, Vector3 direction)
    {
        Vector3 local = Vector3.Abs(Vector3.Transform(direction, Quaternion.Inverse(cargo.Transform.Rotation)));
        return Vector3.Dot(local, cargo.cargoTrigger!.Size) / 2;
    }

    /// <summary>Carries the piece to where its middle shall stand and lets go of it there.</summary>
    public bool PutDown(Vector3 place, float heading)
    {
        KrCargoObject cargo = forks.ConnectedCargo!;
        Vector3 forward = Vector3.Transform(Vector3.UnitZ, Turn.Euler(0, heading, 0));
        Vector3 middle = Machine.MainTransform!.ToLocalPoint(cargo.Transform.Position) with { Y = 0 };
        float floor = place.Y - Machine.GetPosition().Y;
        Lift(floor + 0.35f);
        if (!Go(place - forward * RunUp, heading, middle) || !Go(place, heading, middle, speed: 4)) return false;
        Lift(floor + 0.05f);
        Tap(KeyCode.Space);
        return !IsLoaded;
    }

    /// <summary>Backs out so far that the forks are free.</summary>
    public void BackOut(float heading)
    {
        Vector3 back = Vector3.Transform(-Vector3.UnitZ, Turn.Euler(0, heading, 0));
        Go(Machine.GetPosition() + back * 4, heading, speed: 5);
    }
}
