using System.Numerics;
using Kr.Engine;
using Kr.MachineSystem;

namespace Journeys;

/// <summary>Takes loose material from a heap with a loader's bucket, and tips it out elsewhere, by the keyboard.</summary>
public sealed class LoaderDriver : YardDriver
{
    private readonly KrDiggingComponent bucket;
    private readonly KrMovementComponent arms, tilt;

    public LoaderDriver(KrMachine machine, Action step) : base(machine, step)
    {
        bucket = machine.machineComponents.OfType<KrDiggingComponent>().Single(static bucket => bucket.isFrontLoader);
        tilt = bucket.movementComponent!;
        arms = bucket.flattenComponent!.movementComponent!;
    }

    public float FillState => bucket.FillState;

    public Vector3 BucketPosition => bucket.Transform.Position;

    private Vector3 Mouth => Machine.MainTransform!.ToLocalPoint(bucket.Transform.Position) with { Y = 0 };

    /// <summary>Drives into a heap with the bucket on the ground, curls it, and backs out.</summary>
    public void TakeFrom(Vector3 heap, float heading)
    {
        const float Before = 9, Out = 12;
        Vector3 ahead = Vector3.Transform(Vector3.UnitZ, Turn.Euler(0, heading, 0));
        Go(heap - ahead * Before, heading, Mouth);
        Lift(0);
        Slope(0);
        for (double end = Clock.UnscaledNow + 9; Clock.UnscaledNow < end && bucket.FillState < 0.95f; Step()) Hold(KeyCode.W, true);
        Hold(KeyCode.LeftArrow, true);
        Rest(1.2f);
        Hold(KeyCode.W, false);
        Rest(0.6f);
        Hold(KeyCode.LeftArrow, false);
        Lift(0.2f);
        Go(heap - ahead * Out, heading, Mouth);
    }

    /// <summary>Tips the load out over a place to which it drives straight on.</summary>
    /// <param name="height">The share of its way to which the arms are raised for that.</param>
    public void TipAt(Vector3 place, float heading, float height)
    {
        const float Before = 4.5f;
        Vector3 ahead = Vector3.Transform(Vector3.UnitZ, Turn.Euler(0, heading, 0));
        Go(place - ahead * Before, heading, Mouth);
        Lift(height);
        Go(place, heading, Mouth, speed: 3);
        See("tips");
        Hold(KeyCode.RightArrow, true);
        for (double end = Clock.UnscaledNow + 6; Clock.UnscaledNow < end && bucket.FillState > 0.02f;) Step();
        Hold(KeyCode.RightArrow, false);
        Slope(0);
        Go(place - ahead * Before * 2, heading, Mouth);
    }

    /// <summary>Raises or lowers the arms to a share of their way.</summary>
    public void Lift(float state) =>
        Move(12, new Control(KeyCode.UpArrow, KeyCode.DownArrow, () => (state - arms.state) * 60));

    /// <summary>Tilts the bucket until its mouth looks so many degrees up.</summary>
    private void Slope(float degrees) => Move(6, new Control(KeyCode.LeftArrow, KeyCode.RightArrow,
        () => degrees - Degrees(MathF.Asin(Math.Clamp(tilt.Transform.Forward.Y, -1, 1)))));
}
