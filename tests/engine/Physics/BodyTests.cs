/*
 * Checks how single bodies move, rest, collide and follow their parents. Each test builds a small
 * scene from the helpers of its base class, runs steps of 0.02 s, so that 50 steps make a second,
 * and compares positions and speeds with values worked out by hand. Blocks are one metre wide
 * unless a size is given, so one that lies on flat ground has its centre at 0.5. Several tests
 * change a body between steps through its transform, its layer or its kinematic switch, and expect
 * the simulation to take that up.
 */
using System.Numerics;
using Kr.Engine;

namespace Engine.Tests;

public sealed class BodyTests : PhysicsTest
{
    /// <summary>
    /// The push is 2 along the body's own Z, which the turn by 90 degrees lays along the world's X.
    /// Over a step of 0.02 s and a mass of 4, a force gives 2 * 0.02 / 4 = 0.01, an acceleration 2
    /// * 0.02 = 0.04, an impulse 2 / 4 = 0.5, and a change of velocity the full 2.
    /// </summary>
    [Theory]
    [InlineData(ForceMode.Force, 0.01f)]         // 2 kN on 4 t for a step
    [InlineData(ForceMode.Acceleration, 0.04f)]
    [InlineData(ForceMode.Impulse, 0.5f)]
    [InlineData(ForceMode.VelocityChange, 2)]
    public void Each_kind_of_push_gives_its_speed_within_one_step(ForceMode mode, float speed)
    {
        Body body = Block(V(0, 5, 0), 4);
        body.UseGravity = false;
        body.Rotation = Turn.Euler(0, 90, 0);
        body.AddRelativeForce(V(0, 0, 2), mode);
        Steps(1);
        Near(V(speed, 0, 0), body.Velocity, 1e-4f);
        // A push lasts for one step only; were it kept, the speed would go on growing here.
        Steps(10);
        Near(V(speed, 0, 0), body.Velocity, 1e-4f);
    }

    [Fact]
    public void A_body_falls_from_its_first_step_and_pause_holds_it()
    {
        Body body = Block(V(0, 50, 0));
        Steps(1);
        Assert.Equal(-9.81f * 0.02f, body.Velocity.Y, 1e-4f);
        Steps(49);
        // One second of free fall is 4.905 m. Adding the new speed once for each whole step would
        // give 5.003 m and miss the tolerance, so the fall has to be reckoned more finely than
        // that.
        Assert.Equal(50 - 9.81f / 2, body.Position.Y, 0.02f);
        Clock.Scale = 0;
        Steps(10);
        Assert.Equal(50 - 9.81f / 2, body.Position.Y, 0.02f);
    }

    [Fact]
    public void Turning_a_long_beam_takes_its_inertia()
    {
        Body beam = Block(V(0, 5, 0), 2, V(6, 0.2f, 0.2f));
        beam.UseGravity = false;
        beam.AngularDrag = 0;
        // For a box this is m * (x² + z²) / 12, about 6 here, so the turning impulse of 3 below
        // gives 0.5 rad/s, and a point 3 m out moves at 1.5 m/s.
        Assert.Equal(2 * 36 / 12f, beam.InertiaTensor.Y, 0.02f);
        beam.AddTorque(V(0, 3, 0), ForceMode.Impulse);
        Steps(1);
        Assert.Equal(0.5f, beam.AngularVelocity.Y, 0.005f);
        Near(V(0, 0, -1.5f), beam.VelocityAt(V(3, 5, 0)), 0.03f);
    }

    [Fact]
    public void A_part_on_a_machine_is_placed_with_it_but_moves_by_itself()
    {
        Body machine = Block(V(0, 20, 0), kinematic: true), part = Block(V(0, 0, 3), parent: machine.Object);
        part.UseGravity = false;
        part.Velocity = V(1, 0, 0);
        machine.Transform.SetPose(V(100, 30, 0), Turn.Euler(0, 90, 0));
        // Read before any step: the body has to follow its transform at once. The offset (0, 0, 3)
        // is turned to (3, 0, 0).
        Near(V(103, 30, 0), part.Position, 1e-3f);
        // The velocity belongs to the world and is not turned with the machine, so the part goes 1
        // m along X in this second.
        Steps(50);
        Near(V(104, 30, 0), part.Transform.Position, 0.01f);
        machine.IsKinematic = false;                                     // falls away below its part
        Steps(50);
        Near(V(105, 30, 0), part.Transform.Position, 0.01f);
        Assert.True(machine.Transform.Position.Y < 26);
    }

    [Fact]
    public void A_kinematic_body_rides_on_its_carrier()
    {
        Flat();
        // The underside of the load hangs 0.1 m above the truck, so nothing but the parent carries
        // it until it is freed.
        Body truck = Block(V(0, 0.51f, 0), 10, V(2, 1, 4)), load = Block(V(0, 1.1f, 0), 5, kinematic: true, parent: truck.Object);
        truck.AngularDrag = 0;
        Steps(20);
        truck.Velocity = V(0, 0, 3);
        for (int i = 0; i < 10; i++)
        {
            Steps(1);
            Near(truck.Position + V(0, 1.1f, 0), load.Position, 0.01f);
            Near(truck.Velocity, load.Velocity, 0.2f);
        }
        Assert.True(truck.Position.Z > 0.3f);
        load.IsKinematic = false;
        Steps(100);
        Assert.Equal(1.5f, load.Position.Y, 0.05f);                      // now it stands on the truck and pushes it
        Assert.Equal(0.5f, truck.Position.Y, 0.05f);
    }

    [Fact]
    public void A_moved_platform_takes_along_what_stands_on_it()
    {
        Body platform = Block(V(0, 5, 0), kinematic: true, size: V(4, 1, 4)), crate = Block(V(0, 6, 0));
        Steps(20);
        for (int i = 1; i <= 100; i++)
        {
            // MoveTo gives the platform a speed of 0.02 m a step, or 1 m/s, and friction hands it
            // on to the crate. The crate may lag a little while it gains speed.
            platform.MoveTo(V(i * 0.02f, 5, 0), Quaternion.Identity);
            Steps(1);
        }
        Near(V(2, 5, 0), platform.Position, 1e-4f);
        Near(V(2, 6, 0), crate.Position, 0.1f);
    }

    [Fact]
    public void Cargo_becomes_part_of_its_carrier_and_leaves_again()
    {
        Body truck = Block(V(0, 5, 0), 10, kinematic: true), cargo = Block(V(0, 9, 0));
        BoxCollider crate = cargo.Get<BoxCollider>()!;
        // Ends only the body; the object and its collider live on and look for a body among their
        // parents.
        cargo.Destroy();
        Assert.True(crate.Body == null);
        crate.Transform.SetParent(truck.Transform);
        Assert.Equal(truck, crate.Body);
        truck.Transform.Position = V(7, 5, 0);
        Assert.True(Physics.Raycast(V(7, 20, 0), V(0, -1, 0), out RayHit hit));
        // The crate kept its place in the world when it got its parent, 4 m above the truck, so
        // its top is at 5 + 4 + 0.5.
        Assert.Equal((crate, truck, 9.5f), (hit.Collider, hit.Body, hit.Point.Y));
        crate.Transform.SetParent(null);
        Body again = crate.Object.Add<Body>();
        Assert.Equal(again, crate.Body);
        Steps(50);
        Assert.Equal(6, again.Position.Y, 0.1f);                         // has fallen onto the truck
    }

    [Fact]
    public void A_new_centre_of_mass_moves_nothing_but_the_balance()
    {
        Flat();
        Body block = Block(V(0, 0.5f, 0), 1, V(1, 1, 1));
        Steps(10);
        // 0.8 lies beyond the half width of 0.5, so the block can no longer stand. Its position is
        // that of the object, not of the balance point, and must not jump.
        block.CenterOfMass = V(0.8f, 0, 0);
        Near(V(0, 0.5f, 0), block.Position, 0.02f);
        Near(V(0.8f, 0.5f, 0), block.WorldCenterOfMass, 0.02f);
        Steps(100);
        Assert.InRange(MathF.Abs(block.Transform.Right.Y), 0.5f, 1);     // it has tipped over its edge
        block.ResetMassDistribution();
        Near(Vector3.Zero, block.CenterOfMass, 1e-4f);
    }

    [Fact]
    public void What_rests_sleeps_until_its_support_changes()
    {
        GroundCollider cell = Flat()[3];
        Body low = Block(V(5, 0.5f, 5)), high = Block(V(15, 1.5f, 15));
        BoxCollider plinth = Box(V(15, 0.5f, 15));
        Steps(150);
        Assert.True(low.IsSleeping && high.IsSleeping);
        low.Transform.Position = low.Transform.Position;                  // no move, no waking
        Steps(1);
        Assert.True(low.IsSleeping);

        var heights = new float[289];
        heights[^1] = -1;                                                // a hole in the far corner
        cell.SetHeights(heights);
        Steps(1);
        // The shape of the cell has changed, but not below this body, so it sleeps on.
        Assert.True(low.IsSleeping);
        Array.Fill(heights, -1);
        cell.SetHeights(heights);
        plinth.Object.Destroy();
        Steps(150);
        // The ground sank by 1 m, so this block ends at -0.5. The other one loses its plinth as
        // well and falls by 2 m to the same height.
        Assert.Equal(-0.5f, low.Position.Y, 0.03f);
        Assert.Equal(-0.5f, high.Position.Y, 0.03f);
    }

    [Fact]
    public void Between_two_steps_a_body_is_shown_on_its_way()
    {
        Body smooth = Block(V(0, 5, 0)), plain = Block(V(5, 5, 0));
        smooth.Interpolate = true;
        smooth.UseGravity = false;
        plain.UseGravity = false;
        smooth.Velocity = V(0, 0, 10);
        plain.Velocity = V(0, 0, 10);
        GameLoop.Frame(0.03f);                                           // one step and a half
        // One step has run and half a step is left over: the body is at 10 * 0.02 = 0.2, while its
        // transform is shown halfway there. The next frame brings the rest to 0.015 s, or three
        // quarters of the way.
        Assert.Equal(0.2f, smooth.Position.Z, 1e-4f);
        Assert.Equal(0.1f, smooth.Transform.Position.Z, 1e-4f);
        Assert.Equal(0.2f, plain.Transform.Position.Z, 1e-4f);
        GameLoop.Frame(0.005f);                                          // no step at all
        Assert.Equal(0.15f, smooth.Transform.Position.Z, 1e-4f);
        // A body that is placed by hand is shown there at once and does not glide over from its
        // old place.
        smooth.Transform.Position = V(0, 8, 0);
        GameLoop.Frame(0.001f);
        Near(V(0, 8, 0), smooth.Transform.Position, 1e-4f);
    }

    [Fact]
    public void Layers_and_ignored_pairs_pass_through_each_other()
    {
        Flat();
        Physics.SetLayersCollide(5, 0, false);
        Body through = Block(V(0, 1, 0), layer: 5);
        Body lower = Block(V(5, 0.5f, 0));
        Body upper = Block(V(5, 1.6f, 0));
        Body later = Block(V(9, 0.5f, 0));
        Physics.Ignore(lower, upper);
        Steps(50);
        Assert.True(through.Position.Y < -2);
        // Falls through the lower block, which it ignores, and comes to lie on the ground at the
        // same spot.
        Assert.Equal(0.5f, upper.Position.Y, 0.03f);
        later.Object.Layer = 5;                                          // loses the ground it rests on
        Steps(50);
        Assert.True(later.Position.Y < -2);
    }

    [Fact]
    public void A_body_placed_in_the_ground_comes_out_gently()
    {
        Flat();
        // The block starts wholly below the ground and has to rise 2.5 m. At 0.5 m/s that takes 5
        // of the 8 seconds. The lower bound on its speed shows that the limit is really used.
        Body body = Block(V(3, -1.5f, 3), 5, V(1, 2, 1));
        body.MaxDepenetrationVelocity = 0.5f;
        float last = body.Position.Y, fastest = 0;
        for (int i = 0; i < 400; i++)
        {
            Steps(1);
            fastest = MathF.Max(fastest, (body.Position.Y - last) / Clock.Step);
            last = body.Position.Y;
        }
        Assert.Equal(1, last, 0.05f);
        Assert.InRange(fastest, 0.3f, 0.55f);
    }

    [Theory]
    [InlineData(0.5f)]
    [InlineData(3)]
    public void A_heavy_machine_presses_no_sign_through_the_ground(float fall)
    {
        Mesh ground = Meshes.Grid(8, 2, static (_, _) => 0);
        new SceneObject("ground").Add<MeshCollider>(collider =>
        {
            collider.Thickness = 1;
            collider.Mesh = ground;
        });
        Body sign = Block(V(8, 0.05f, 8), mass: 0.5f, size: V(0.6f, 0.03f, 0.6f));
        // The underside starts at the given height, and the block weighs fifty times as much as
        // the thin sign below it.
        Block(V(8, fall + 0.5f, 8), mass: 25);

        Steps(150);

        Assert.InRange(sign.Position.Y, -0.05f, 0.1f);
    }

    [Fact]
    public void Machines_that_stand_in_each_other_and_in_a_wall_part_slowly()
    {
        Flat();
        Box(V(0, 2, 3.2f), V(8, 4, 1));
        // The first two machines share 1.3 m of width and both reach into the wall, which begins
        // at z = 2.7. The arm goes right through the wall and is fixed to the first machine, so
        // the pushes work against each other.
        Body first = Block(V(0, 1, 1.8f), 15, V(2.5f, 2, 4));
        Body second = Block(V(1.2f, 1, 1.5f), 20, V(2.5f, 2, 4));
        Body arm = Block(V(0, 2.5f, 2.5f), 1, V(0.5f, 0.5f, 3));
        arm.Object.Add<FixedJoint>(j => j.ConnectedBody = first);
        float fastest = 0, highest = 0;
        for (int i = 0; i < 300; i++)
        {
            Steps(1);
            foreach (Body body in new[] { first, second, arm }) fastest = MathF.Max(fastest, body.Velocity.Length());
            highest = MathF.Max(highest, MathF.Max(first.Position.Y, second.Position.Y));
        }
        Assert.True(fastest < 3 && highest < 1.5f, $"{fastest} m/s, {highest} m up");
        Assert.True(Vector3.Distance(first.Position, second.Position) > 1.8f, "they have come apart");
    }

    [Fact]
    public void A_body_pushed_beyond_all_numbers_is_put_back_and_the_others_go_on()
    {
        Flat();
        var errors = new List<string>();
        void Note(LogMessage m) => errors.Add(m.Text);
        Log.Received += Note;
        Body wild = Block(V(0, 3, 0)), calm = Block(V(2, 3, 0));
        wild.Object.Add<FixedJoint>(j => j.ConnectedBody = calm);
        Steps(5);
        // Doubling the largest float gives infinity, and the next line adds a position that is no
        // number. The joint could carry both over to the calm body.
        wild.AddForce(V(float.MaxValue, 0, 0) * 2);
        wild.Transform.Position = V(float.NaN, 0, 0);
        Steps(100);
        Log.Received -= Note;
        Assert.NotEmpty(errors);
        Assert.InRange(wild.Position.Length(), 0, 5);
        Assert.Equal(0.5f, calm.Position.Y, 0.05f);
    }
}
