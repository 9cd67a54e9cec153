/*
 * Lifts a slung load with an excavator, turns it and sets it down, checking that the arm holds,
 * that the load comes to rest and that it lands on its plate. Begin builds the scene on flat
 * ground at height 5, so every height in Play counts from there. Play runs as one chain: a move
 * starts from the pose the last one left, so steps can't be swapped freely. Move sets a joint
 * going, waits for a condition and halts the joint again.
 */
using System.Numerics;
using Kr.Engine;

namespace Journeys;

/// <summary>An excavator lifts two tonnes of concrete on a sling, turns and sets them down on a plate.</summary>
public sealed class ExcavatorLiftsLoad : Journey
{
    private OpenGround ground = null!;
    private Excavator excavator = null!;
    private Body load = null!;
    private Sling sling = null!;

    protected override void Begin()
    {
        ground = new OpenGround(-1, 1, static (_, _) => 5);
        excavator = new Excavator(new(0, 5, 0));
        load = OpenGround.Block(new(0.1f, 5, 7.2f), new(1.2f, 0.6f, 1.2f), 2).Get<Body>()!;
        OpenGround.Block(new(7, 5, 0), new(4, 0.2f, 4));
        ground.Look(new(12, 9, 13), new(2, 7, 2));
    }

    protected override void Play()
    {
        Move(excavator.Boom, 0.2f, () => excavator.Bucket.Position.Y > 8.2f, "the bucket is above the load");
        sling = Sling.Tie(load, 0.6f, excavator.Bucket, new(0, -0.2f, 0.9f));
        // as all that hangs on a hook, so that it stops swinging
        load.Drag = 1;
        load.AngularDrag = 10;
        // A block's position is its lowest point, so 6.5 means 1.5 m of air over ground at 5.
        Move(excavator.Boom, 0.2f, () => load.Position.Y > 6.5f, "the load hangs a metre and a half above the ground");
        Vector3 before = excavator.Bucket.Position;
        Picture("lifted");
        Pass(5);
        CheckNear(0, Vector3.Distance(before, excavator.Bucket.Position), 0.02f, "the way the arm sinks in five seconds");

        Move(excavator.Swing, 0.25f, () => excavator.Swing.CurrentAngleX < -88, "the house has turned");
        Pass(4);
        Picture("turned");
        // The top of the plate is at 5 + 0.2 = 5.2, so the arm stops with at most 5 cm left to go,
        // and the sling is let go only then.
        Move(excavator.Boom, -0.15f, () => load.Position.Y < 5.25f, "the load is down");
        sling.Release();
        Move(excavator.Boom, 0.2f, () => excavator.Bucket.Position.Y > 9, "the arm is clear");
        Pass(1); // it comes to rest
        Picture("set down");
        CheckNear(5.2f, load.Position.Y, 0.03f, "the height of the load on its plate");
        // The upward part of the up axis is the cosine of the tilt: 0.999 allows about 2.6
        // degrees.
        CheckNear(1, load.Transform.Up.Y, 0.001f, "its upright");
        CheckNear(0, load.Velocity.Length(), 0.01f, "its speed");
        Check(MathF.Abs(load.Position.X - 7) < 1.5f && MathF.Abs(load.Position.Z) < 1.5f, $"it stands on the plate ({load.Position})");
    }

    private void Move(ConfigurableJoint joint, float speed, Func<bool> isThere, string what)
    {
        Excavator.Move(joint, speed);
        Until(isThere, what, 15);
        // Speed zero ends the move; without it the joint would still be driven during the pauses
        // and checks that follow.
        Excavator.Move(joint, 0);
    }
}
