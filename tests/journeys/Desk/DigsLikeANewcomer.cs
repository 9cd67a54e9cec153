using System.Numerics;
using Kr;
using Kr.Content.World.TestTrack;
using Kr.Engine;
using Kr.MachineSystem;

namespace Journeys;

/// <summary>
/// Somebody who has never dug presses a few keys of the excavator, one after the other: the ground bears the bucket, and still it comes up
/// full. Where nothing can be dug, the game says so.
/// </summary>
public sealed class DigsLikeANewcomer : Journey
{
    private static readonly Vector3 field = Yard.Middle + new Vector3(Yard.Field.West, 0, Yard.Field.South);

    private KrMachine machine = null!;
    private KrDiggingComponent bucket = null!;

    protected override void Play()
    {
        TakeTheSeat();
        machine = SitIn(KrMachine.MachineID.Ostrin_E49_Excavator);
        bucket = machine.GetInChildren<KrDiggingComponent>()!;
        Work(field + new Vector3(13.5f, 0.1f, 10));
        Dig();
        Work(Yard.Middle + new Vector3(-10, 0.1f, -12));
        ReachOut();
        Picture("asphalt");
    }

    private void Work(Vector3 place)
    {
        machine.SetObject(place, Quaternion.Identity, SetObjectParams.Reset, ResetObjectType.SetPosition);
        if (machine.currentMachineState != KrMachineState.Function1) Tap(KeyCode.Tab);
        Until(() => machine.currentMachineState == KrMachineState.Function1, "the excavator works");
        Pass(1);
    }

    private void Dig()
    {
        ReachOut();
        float depth = field.Y - bucket.earthCheckPoints.Min(tooth => bucket.Transform.ToWorldPoint(tooth).Y);
        Check(depth is > 0.2f and < 0.8f, $"the teeth are a little way in the ground, not {depth} m");
        Picture("cuts");
        Hold(KeyCode.D, 1);
        Picture("swings");
        Hold(KeyCode.S, 2.5f);
        Hold(KeyCode.LeftArrow, 2);
        Picture("full");
        Check(bucket.FillState > 0.8f, $"the bucket is full ({bucket.FillState})");
        Hold(KeyCode.UpArrow, 2);
        Check(bucket.Transform.Position.Y > field.Y + 3, "the bucket comes up");
    }

    private void ReachOut()
    {
        Hold(KeyCode.W, 2.5f);
        Hold(KeyCode.RightArrow, 1.5f);
        Hold(KeyCode.DownArrow, 3);
    }
}
