/*
 * Tests the physics of heavy machines on ground made for it: flat, then a stretch of bumps, flat
 * again, and a slope that begins at SlopeFoot. Haul couples a tractor and a trailer, drives them
 * along Z over the bumps, brakes, and then moves them onto the slope. Play removes both before
 * HoldALoad spawns an excavator and hangs a load from its bucket. The field machine holds the one
 * under control, and Way reads its Z.
 */
using System.Numerics;
using Kr;
using Kr.Content.Machines;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Scene.Terrain;

namespace Journeys;

/// <summary>
/// A loaded road train takes bumps at full speed, stops and stands on a steep slope; an excavator holds two tonnes at full reach.
/// </summary>
public sealed class ShowsItsStrength : Journey
{
    /// <summary>
    /// 80 km/h are 22.2 m/s: body velocities are in metres per second, while CurrentSpeed is in
    /// km/h.
    /// </summary>
    private const float Ground = 10, SlopeFoot = 210, FullSpeed = 80 / 3.6f;

    private static readonly float steep = MathF.Tan(15 * MathF.PI / 180);

    private OpenGround ground = null!;
    private KrMachine machine = null!;

    protected override void Begin()
    {
        // The bumps are 5 m long and up to 0.08 m high; 30 and 70 are multiples of 5, so the wave
        // begins and ends at zero without a step.
        ground = new OpenGround(-7, 11,
            static (_, z) =>
                Ground + (z is > 30 and < 70 ? 0.04f * (1 - MathF.Cos(z * MathF.Tau / 5)) : MathF.Max(0, z - SlopeFoot) * steep));
        BuildManagers();
    }

    protected override void Play()
    {
        AwaitManagers();
        Haul();
        machine.ConnectedPassiveMachine!.Object.Destroy();
        machine.Object.Destroy();
        Step();
        HoldALoad();
    }

    private void Take(KrMachine.MachineID id, float z)
    {
        machine = Spawn(id, new(0, Ground, z));
        TakeControl(machine);
    }

    private void Haul()
    {
        KrMachine trailer = Spawn(KrMachine.MachineID.Sundrel_H44_Semitrailer_Halfpipe, new(0, Ground, -144));
        Take(KrMachine.MachineID.DROVIK_VX_Tractor, -140);
        Check(trailer.GetInChildren<KrMachineCouplingPassive>()!.ConnectCoupling(machine.GetInChildren<KrMachineCouplingActive>()),
            "the trailer is coupled");
        Body[] bodies = [.. machine.Object.GetAllInChildren<Body>(), .. trailer.Object.GetAllInChildren<Body>()];
        // Brings the sum of the masses to 40: with 28 so far, the body named "Body" gets 12 more.
        // Single throws unless exactly one bears that name.
        bodies.Single(static b => b.Object.Name == "Body").Mass += 40 - bodies.Sum(static b => b.Mass);
        Pass(2);

        // Pushed, it need not drive for a minute to be in its highest gear.
        Press(KeyCode.W);
        Pass(0.3f);
        // The condition also pushes: whenever it is polled, tractor and trailer get the same
        // velocity, so neither drags on the other. This ends once Z passes 0, 30 m before the
        // bumps.
        Until(() =>
        {
            foreach (Body body in bodies) body.Velocity = new(0, 0, FullSpeed);
            return Way > 0;
        }, "the train is at full speed");
        float lean = 0, rise = 0;
        Until(() =>
        {
            // The greatest values are collected while waiting. Right.Y is the sine of the lean, so
            // the limit of 0.035 below means about 2 degrees.
            lean = MathF.Max(lean, MathF.Abs(trailer.MainTransform!.Right.Y));
            rise = MathF.Max(rise, MathF.Abs(bodies[0].Velocity.Y));
            return Way > 45;
        }, "the train is on the bumps");
        PictureOf(machine, "bumps", new(-11, 3, 9), new(0, 1.5f, -4));
        Until(() => Way > 85, "the train is over the bumps");
        Release(KeyCode.W);
        float speed = machine.CurrentSpeed, from = Way;
        Press(KeyCode.S);
        Until(() => machine.CurrentSpeed < 0.5f, "the train stops");
        Release(KeyCode.S);
        float way = Way - from, fold = Vector3.Dot(machine.MainTransform!.Forward, trailer.MainTransform!.Forward);
        Log.Info($"40 t: {speed:0.0} km/h after the bumps, lean {lean:0.000}, {rise:0.00} m/s up and down, "
            + $"stops in {way:0.0} m, {machine.GetPosition().X:0.00} m aside");
        Check(way < 45 && speed > 76, $"it stops from {speed} km/h within 45 m ({way})");
        // fold is the cosine of the angle between tractor and trailer; 0.9995 allows about 1.8
        // degrees.
        Check(MathF.Abs(machine.GetPosition().X) < 0.3f && fold > 0.9995f,
            $"it stops in a straight line ({machine.GetPosition().X} m aside)");
        Check(lean < 0.035f, $"the trailer stays upright on the bumps ({lean})");

        // 25 m beyond its foot the slope is 6.7 m high; the pitch of 15 degrees matches it.
        machine.SetObject(new(0, Ground + 25 * steep, SlopeFoot + 25), Turn.Euler(-15, 0, 0), SetObjectParams.IgnoreCenterOffset,
            ResetObjectType.SetPosition);
        Pass(2);
        Vector3 stood = machine.GetPosition();
        Pass(5);
        PictureOf(machine, "slope", new(-13, 2, 4), new(0, 1.5f, -5));
        CheckNear(0, Vector3.Distance(stood, machine.GetPosition()), 0.002f, "the way it creeps on the slope in five seconds");
        float back = 0;
        Press(KeyCode.W);
        Until(() =>
        {
            // Rolling back shows as a negative speed, so the minimum is kept.
            back = MathF.Min(back, machine.CurrentSpeed);
            return machine.CurrentSpeed > 5;
        }, "it starts uphill");
        Release(KeyCode.W);
        Check(back > -0.2f, $"it does not roll back ({back} km/h)");
    }

    private float Way => machine.GetPosition().Z;

    private void HoldALoad()
    {
        Take(KrMachine.MachineID.Ostrin_E49_Excavator, 0);
        machine.SetMachineState(KrMachineState.Function1);
        KrMovementComponent Part(string name) => machine.machineComponents.OfType<KrMovementComponent>().Single(part => part.Name == name);
        foreach (var (name, state) in new[] { ("Bucket", 0.57f), ("Stick", 0.98f), ("Boom", 0.58f) })
        {
            Part(name).MoveToState(state);
            Until(() => !Part(name).IsAutoMoving, "the arm is stretched", 10);
        }
        Transform bucket = Part("Bucket").Transform;
        Body load = OpenGround.Block(bucket.Position with { Y = Ground }, new(1.2f, 0.6f, 1.2f), 2).Get<Body>()!;
        load.Drag = 1;
        load.AngularDrag = 10;
        Sling.Tie(load, 0.6f, bucket.Object.Get<Body>()!, Vector3.Zero);
        // Raising the boom lifts the block off the ground by its sling; the wait lets it settle
        // before the height is read.
        Hold(KeyCode.UpArrow, 0.7f);
        Pass(2);
        // The excavator was spawned at Z 0, so the bucket's Z serves as its reach.
        float height = bucket.Position.Y, reach = bucket.Position.Z;
        Check(load.Position.Y > Ground + 0.3f, $"the load hangs ({load.Position.Y - Ground} m)");
        Pass(5);
        ground.Look(new(16, Ground + 5, 9), new(0, Ground + 2.5f, 4));
        Picture("two tonnes");
        Log.Info($"2 t at {reach:0.0} m: sinks {(height - bucket.Position.Y) * 1000:0.00} mm");
        CheckNear(height, bucket.Position.Y, 0.005f, "the height of the arm after five seconds");
        Check(reach > 8.8f, $"the arm is stretched ({reach} m)");
    }
}
