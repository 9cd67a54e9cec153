/*
 * Joins bodies with configurable, fixed, distance and hinge joints and checks where drives,
 * limits, springs and ropes bring them in steps of 0.02 s. A configurable joint measures its
 * angles and positions against the movement of its own part: when the part turns by +15 degrees,
 * the joint reads -15, and targets and limits carry the same sign. Other tests switch, move,
 * reconnect or destroy the joined bodies and check that the joint follows without a jolt, or ends.
 */
using System.Numerics;
using Kr.Engine;

namespace Engine.Tests;

public sealed class JointTests : PhysicsTest
{
    /// <summary>
    /// The first has a stiff spring and pulls to a target position or rotation; the second has no
    /// spring and only follows a target speed.
    /// </summary>
    private static readonly JointDrive holding = new(1e9f, 1, 9_999_999), moving = new(0, 9999, 9999);

    /// <summary>
    /// The parent is set before the caller's settings are applied. Without a parent the part hangs
    /// in the world.
    /// </summary>
    private static ConfigurableJoint Join(Body part, Body? parent, Action<ConfigurableJoint> set) =>
        part.Object.Add<ConfigurableJoint>(j =>
        {
            j.ConnectedBody = parent;
            set(j);
        });

    /// <summary>The pose relative to the parent from which the target rotation is measured.</summary>
    private static Quaternion Relative(Body part, Body parent) => Quaternion.Inverse(parent.Rotation) * part.Rotation;

    [Fact]
    public void A_turning_part_obeys_speed_limits_and_target()
    {
        Body parent = Block(V(0, 9, 0), 10, kinematic: true), boom = Block(V(0, 10, 2), 1, V(0.2f, 0.2f, 3));
        parent.Rotation = Turn.Euler(0, 30, 0);
        boom.CenterOfMass = Vector3.Zero;
        ConfigurableJoint joint = Join(boom, parent, j =>
        {
            j.AngularXMotion = JointMotion.Limited;
            // the part itself turns from -20 to 60 degrees
            j.LowAngularXLimit = new(-60);
            j.HighAngularXLimit = new(20);
            j.AngularXDrive = moving;
            j.TargetAngularVelocity = V(0.5f, 0, 0);
        });
        // Taken before the first step, as the pose at joining is the zero of the joint's angles.
        Quaternion zero = Relative(boom, parent);
        Steps(50);
        // 50 steps are one second, so 0.5 rad/s makes 28.6 degrees. The part turns by that much
        // forwards while the joint counts it backwards.
        float turned = 0.5f * 180 / MathF.PI;
        Assert.Equal(-turned, joint.CurrentAngleX, 0.3f);
        Assert.True(Turn.Angle(Relative(boom, parent), zero * Turn.Euler(turned, 0, 0)) < 0.5f);
        // Two more seconds would bring the part to 86 degrees; the limit stops it at 60.
        Steps(100);
        Assert.Equal(-60, joint.CurrentAngleX, 0.2f);

        Quaternion target = Turn.Euler(-15, 0, 0);                       // holds the part at +15 degrees
        joint.AngularXDrive = holding;
        joint.TargetRotation = target;
        Steps(100);
        Assert.Equal(-15, joint.CurrentAngleX, 0.2f);
        Assert.True(Turn.Angle(Relative(boom, parent), zero * Quaternion.Inverse(target)) < 0.2f);
        // The target reads back as it was set, not turned round into the part's own direction.
        Assert.Equal(target, joint.TargetRotation);
    }

    [Fact]
    public void A_sliding_part_moves_against_the_sign_of_its_target()
    {
        Body parent = Block(V(0, 9, 0), 10, kinematic: true), mast = Block(V(2, 9, 0));
        ConfigurableJoint joint = Join(mast, parent, j =>
        {
            // The joint's X now points up in the world, so all values for X below are heights.
            j.Axis = Vector3.UnitY;
            j.SecondaryAxis = Vector3.UnitZ;
            j.XMotion = JointMotion.Limited;
            j.LinearLimit = new(1.5f);
            j.XDrive = moving;
            j.TargetVelocity = V(-1, 0, 0);        // outwards
        });
        Steps(50);
        // One second at -1 m/s lifts the mast by 1 m, from 9 to 10. The limit of 1.5 then stops it
        // at 10.5, and a target of +0.7 brings it down to 9 - 0.7.
        Near(V(2, 10, 0), mast.Position, 0.02f);
        Assert.Equal(-1, joint.CurrentPosition.X, 0.02f);
        Steps(50);
        Near(V(2, 10.5f, 0), mast.Position, 0.01f);
        joint.XDrive = holding;
        joint.TargetPosition = V(0.7f, 0, 0);
        joint.TargetVelocity = default;
        Steps(100);
        Near(V(2, 8.3f, 0), mast.Position, 0.01f);
    }

    /// <summary>
    /// Low and high are the angles of the arm itself; the joint gets them swapped and with the
    /// other sign. At 2 rad/s the arm would turn 688 degrees in six seconds, so it reaches either
    /// limit, and the angle has to be counted on past half a turn.
    /// </summary>
    [Theory]
    [InlineData(-30, 250, 1)]
    [InlineData(-500, 0, -1)]
    public void Limits_beyond_half_a_turn_hold(float low, float high, float direction)
    {
        Body arm = Block(V(0, 5, 0));
        ConfigurableJoint joint = Join(arm, null, j =>
        {
            j.Axis = Vector3.UnitY;
            j.AngularXMotion = JointMotion.Limited;
            j.LowAngularXLimit = new(-high);
            j.HighAngularXLimit = new(-low);
            j.AngularXDrive = moving;
            j.TargetAngularVelocity = V(direction * 2, 0, 0);
        });
        Steps(300);
        Assert.Equal(direction > 0 ? high : low, -joint.CurrentAngleX, 0.5f);
        joint.AngularXDrive = holding;
        // A rotation does not tell whole turns apart: 300 degrees is also -60 and 660. Only 300
        // lies within the joint's range of 0 to 500, so that one must be chosen, even though 660
        // is nearer to the 500 where the arm stands. In the other case it is -200, not 160, within
        // -250 to 30.
        joint.TargetRotation = Turn.Euler(direction > 0 ? -200 : 300, 0, 0);
        Steps(300);
        Assert.Equal(direction > 0 ? 200 : -300, -joint.CurrentAngleX, 0.5f); // not the short way through the limit
    }

    [Fact]
    public void A_chain_can_be_placed_anew_as_a_whole_and_still_carries_itself()
    {
        Body post = Block(V(0, 5, 0), kinematic: true), last = post;
        var joints = new List<ConfigurableJoint>();
        for (int i = 0; i < 4; i++)
        {
            // Each link is a child of the one before and lighter than it, from 1 down to a
            // quarter, and sits 1 m further out.
            Body next = Block(V(0, 0, 1), 1f / (i + 1), V(0.2f, 0.2f, 0.2f), parent: last.Object);
            joints.Add(Join(next, last, j =>
            {
                j.AngularXMotion = JointMotion.Free;
                j.AngularXDrive = holding;
            }));
            last = next;
        }
        Steps(100);
        // Only the post is moved; the links follow as its children. The joints must find their
        // bodies in the same relation as before, or the strain would show as speed in the steps
        // that follow.
        post.Transform.SetPose(V(500, 5, -300), Turn.Euler(0, 115, 0));
        Vector3 tip = last.Position;
        float fastest = 0;
        for (int i = 0; i < 100; i++)
        {
            Steps(1);
            fastest = MathF.Max(fastest, last.Velocity.Length());
        }
        Assert.True(fastest < 0.05f, $"{fastest} m/s");
        // The tip was read before any step, so the whole chain has to be in its new place at once:
        // four links of 1 m along the turned Z.
        Near(V(500, 5, -300) + Vector3.Transform(V(0, 0, 4), Turn.Euler(0, 115, 0)), tip, 0.003f);
        Near(tip, last.Position, 0.003f);
    }

    [Fact]
    public void A_leg_made_kinematic_on_the_ground_goes_on_lifting_its_machine()
    {
        Flat();
        Body machine = Block(V(3, 1, 3), 20, V(2, 1, 4), layer: 5);
        var legs = new List<ConfigurableJoint>();
        foreach (float x in new[] { -1.5f, 1.5f })
            foreach (float z in new[] { -1.5f, 1.5f })
            {
                Body leg = Block(V(x, -0.7f, z), 0.2f, V(0.3f, 0.5f, 0.3f), parent: machine.Object);
                legs.Add(Join(leg, machine, j =>
                {
                    // The joint's X points down, so a negative target speed pushes the leg
                    // downwards from the machine.
                    j.Axis = -Vector3.UnitY;
                    j.SecondaryAxis = Vector3.UnitZ;
                    j.XMotion = JointMotion.Limited;
                    j.LinearLimit = new(1);
                    j.XDrive = holding;
                }));
            }
        Steps(100);
        float parked = machine.Position.Y;
        foreach (ConfigurableJoint leg in legs)
        {
            // A kinematic child would otherwise ride on its parent. Here the joint's drive has to
            // move the machine instead, while the foot stays where it stands.
            leg.Get<Body>()!.IsKinematic = true;
            leg.XDrive = moving;
            leg.TargetVelocity = V(-0.2f, 0, 0);
        }
        Vector3 foot = legs[0].Transform.Position;
        Steps(100);
        // Two seconds at 0.2 m/s.
        Assert.Equal(parked + 0.4f, machine.Position.Y, 0.02f);
        Near(foot, legs[0].Transform.Position, 1e-3f);
        machine.IsKinematic = true;                                      // held up; now everything rides on the machine
        machine.Transform.Position += V(10, 5, 0);
        Steps(5);
        Near(foot + V(10, 5, 0), legs[0].Transform.Position, 0.02f);
    }

    [Fact]
    public void What_was_strained_between_fixed_bodies_does_not_leap_when_they_are_freed()
    {
        Flat();
        Body machine = Block(V(0, 1, 0), 20, V(2, 1, 4));
        Body beam = Block(V(1.5f, 1, 0), 0.3f, V(0.5f, 0.2f, 0.2f), layer: 5);
        Body leg = Block(V(2, 0.7f, 0), 0.2f, V(0.2f, 0.4f, 0.2f), layer: 5);
        beam.Object.Add<FixedJoint>(j => j.ConnectedBody = machine);
        leg.Object.Add<FixedJoint>(j => j.ConnectedBody = beam);
        Steps(5);
        machine.IsKinematic = leg.IsKinematic = true;
        // From here on the beam is pulled to two places 1 cm apart, for 20 seconds of steps.
        leg.Transform.Position += V(0, 0.01f, 0);                        // the beam cannot suit both
        for (int i = 0; i < 1000; i++)
        {
            beam.WakeUp();                                               // as when the machine works
            Steps(1);
        }
        machine.IsKinematic = leg.IsKinematic = false;
        // Whatever push the joints had stored up in that time would show as speed in this single
        // step.
        Steps(1);
        Assert.True(machine.Velocity.Length() < 0.5f && leg.Velocity.Length() < 2, $"{machine.Velocity} {leg.Velocity}");
    }

    [Fact]
    public void A_joint_outlives_switching_its_bodies_and_ends_with_them()
    {
        Body upper = Block(V(0, 5, 0), kinematic: true), lower = Block(V(0, 3, 0));
        FixedJoint joint = lower.Object.Add<FixedJoint>(j => j.ConnectedBody = upper);
        // Switching to kinematic and back must neither lose the joint nor move the body.
        foreach (bool kinematic in new[] { true, false })
        {
            lower.IsKinematic = kinematic;
            Steps(30);
        }
        Near(V(0, 3, 0), lower.Position, 1e-3f);

        upper.Object.SetActive(false);
        Steps(10);
        // Ten steps of free fall are about 0.2 m, which shows that the joint lets go while its
        // other body is inactive.
        Assert.True(lower.Position.Y < 2.9f);
        upper.Object.SetActive(true);
        Steps(200);
        Near(V(0, 3, 0), lower.Position, 0.01f);                         // its zero is kept, not taken anew

        joint.ConnectedBody = null;                                      // hangs in the world from here on
        upper.Transform.Position = V(0, 50, 0);
        Steps(50);
        // The upper body has gone to a height of 50, so a joint that still held on to it would
        // drag this one along.
        Near(V(0, 3, 0), lower.Position, 0.01f);
        joint.ConnectedBody = upper;
        upper.Object.Destroy();
        Steps(50);
        // One second of free fall from 3 m ends near -1.9, so nothing holds the body any more.
        Assert.True(lower.Position.Y < -1);
    }

    [Fact]
    public void A_joint_that_changed_hands_does_not_come_back_after_its_end()
    {
        Body first = Block(V(9, 5, 0), kinematic: true), second = Block(V(0, 5, 0), kinematic: true), load = Block(V(0, 3, 0));
        FixedJoint joint = load.Object.Add<FixedJoint>();
        joint.ConnectedBody = first;
        // The joint leaves its first body here. If it stayed noted with either body after its end,
        // the new block below could bring it back and the load would hang instead of falling.
        joint.ConnectedBody = second;
        joint.Destroy();
        Block(V(20, 5, 0));                                              // waiting joints look at every new body
        Steps(50);
        Assert.True(load.Position.Y < 0, $"{load.Position}");
    }

    /// <summary>
    /// In the second case the weight of 9.81 stretches a spring of 19.62 by 0.5 m, so the load
    /// hangs 2.5 m below the beam; the damper lets it come to rest within the ten seconds.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 2)]                    // holds its length
    [InlineData(9.81f / 0.5f, 2, 2.5f)]      // sinks by weight / spring
    public void A_rope_holds_its_length_and_can_be_wound_in(float spring, float damper, float expected)
    {
        Body beam = Block(V(0, 10, 0), kinematic: true), load = Block(V(0, 8, 0));
        DistanceJoint rope = load.Object.Add<DistanceJoint>(j =>
        {
            j.ConnectedBody = beam;
            j.ConnectedAnchor = Vector3.Zero;
            j.MaxDistance = 2;
            j.Spring = new(spring, damper);
        });
        Steps(500);
        Assert.Equal(10 - expected, load.Position.Y, 0.01f);
        if (spring > 0) return;
        for (int i = 0; i < 50; i++)
        {
            // Shortens the rope by 0.5 m in one second. The load has come to rest by now and has
            // to be set moving by the new length alone.
            rope.MaxDistance -= 0.01f;
            Steps(1);
        }
        Assert.Equal(8.5f, load.Position.Y, 0.01f);
        Assert.Equal(1.5f, rope.Distance, 0.01f);
    }

    [Fact]
    public void A_hinge_swings_to_its_spring_and_stops_at_its_limit()
    {
        Body frame = Block(V(0, 5, 0), kinematic: true), lid = Block(V(2, 5, 0), 0.05f);
        lid.UseGravity = false;
        HingeJoint hinge = lid.Object.Add<HingeJoint>(j =>
        {
            j.ConnectedBody = frame;
            j.Axis = Vector3.UnitZ;
            j.UseLimits = true;
            j.Limits = new(-10, 80);
            j.UseSpring = true;
            j.Spring = new(10, 1, 45);
        });
        Steps(150);
        // Unlike the configurable joint, the hinge counts in the same direction as its part turns,
        // as the next line shows.
        Assert.Equal(45, hinge.Angle, 0.5f);
        Near(V(0, 0, 45), lid.Transform.Euler, 0.6f);
        // The spring now wants 120 degrees, beyond the limit of 80, and the limit has to win.
        hinge.Spring = new(10, 1, 120);
        Steps(150);
        Assert.Equal(80, hinge.Angle, 0.5f);
    }

    [Fact]
    public void A_hook_catches_cargo_on_a_rope_of_the_length_between_them()
    {
        Body hook = Block(V(0, 10, 0), kinematic: true, size: V(0.2f, 0.2f, 0.2f)), cargo = Block(V(0.5f, 8, 0), 0.5f);
        ConfigurableJoint rope = hook.Object.Add<ConfigurableJoint>();   // on the hook, as the game adds it in play
        rope.ConnectedAnchor = V(0, 0.5f, 0);
        rope.Anchor = V(0, -0.1f, 0);
        rope.LinearLimit = new(1.6f);
        // With all three directions limited, the 1.6 m is a distance in any direction, like a
        // rope. The cargo starts about 1.49 m away from the hook's anchor, so the rope is slack at
        // first.
        rope.XMotion = rope.YMotion = rope.ZMotion = JointMotion.Limited;
        rope.AngularXMotion = rope.AngularYMotion = rope.AngularZMotion = JointMotion.Free;
        rope.ConnectedBody = cargo;
        cargo.Drag = 1;
        cargo.AngularDrag = 10;
        Steps(1500);
        // Straight below the hook, from top to bottom: the hook's anchor, the length of the rope,
        // and the half height of the cargo up to its own anchor, which makes 7.8. The drag has 30
        // seconds to end the swinging.
        Near(V(0, 10 - 0.1f - 1.6f - 0.5f, 0), cargo.Position, 0.05f);
    }
}
