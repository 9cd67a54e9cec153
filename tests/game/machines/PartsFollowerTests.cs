/*
 * Checks components that take their pose or their rules from a movement part: cylinders, linkages,
 * covers, switched colliders, aiming parts, unlocking rules and speed clamps. Each test builds a
 * post, mounts plain objects with At and gives them behaviour through Follower. It then sets the
 * state of a boom directly or pushes the sticks, runs frames so that the followers can update, and
 * compares the result with the geometry laid out in the test. Followers get a higher component
 * order than the booms they depend on.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;

namespace Game.Tests;

/// <summary>What moves along with booms and masts.</summary>
public sealed class PartsFollowerTests : PartsFixture
{
    private KrMovementComponent boom = null!;

    private static SceneObject At(SceneObject parent, string name, Vector3 place)
    {
        var made = new SceneObject(name, parent);
        made.Transform.LocalPosition = place;
        return made;
    }

    /// <summary>
    /// Adds a component that works in Function1 with order 60, above the 30 that a boom on the
    /// chassis gets. The test's own settings come last, so they can replace either value.
    /// </summary>
    private static T Follower<T>(SceneObject target, Action<T> set) where T : KrMachineComponent, new() => target.Add<T>(part =>
    {
        part.machineState = KrMachineState.Function1;
        part.componentOrder = 60;
        set(part);
    });

    [Fact]
    public void A_cylinder_keeps_pointing_at_the_boom_that_it_lifts()
    {
        SceneObject barrel = null!, mount = null!;
        KrVehicle post = Post(chassis =>
        {
            boom = Boom(chassis, new(0, 2, 0));
            mount = At(boom.Object, "mount", new(0, -0.2f, 2));
            barrel = At(chassis, "barrel", new(0, 1, 1));
            Follower<KrHydraulicComponent>(barrel, h =>
            {
                h.target = mount.Transform;
                // Called when the target is set and both ends are in their starting places, since
                // the direction between them is what has to be kept.
                h.SetInitialDirection();
            });
        });
        // Tilts the whole machine, so that a barrel aimed with world axes instead of its parent's
        // would miss.
        post.MainTransform!.Rotation = Turn.Euler(5, 70, 10);
        foreach (float state in new[] { 0, 0.3f, 0.6f, 1 })
        {
            boom.SetState(state);
            Frames(1);
            Vector3 way = Vector3.Normalize(mount.Transform.Position - barrel.Transform.Position);
            // A dot product of 0.9999 between unit vectors allows an error of about 0.8 degrees.
            Assert.True(Vector3.Dot(barrel.Transform.Forward, way) > 0.9999f, $"state {state}: {barrel.Transform.Forward} and {way}");
        }
    }

    [Fact]
    public void A_linkage_stays_closed()
    {
        SceneObject rocker = null!, pin = null!, end = null!;
        Post(chassis =>
        {
            rocker = At(chassis, "rocker", new(0, 3, 0));
            pin = At(rocker, "pin", new(0, 1, 0));
            SceneObject link = At(chassis, "link", new(0, 3, 1));
            end = At(link, "end", new(0, 0, 0.9f));
            // Raises the link until its end stands near the pin: the end comes to about (0, 3.89,
            // 1.16) with the pin at (0, 4, 0), so the missing rod between them is about 1.16 m
            // long.
            link.Transform.LocalRotation = Turn.Euler(-80, 0, 0);
            Follower<KrRotateWithComponent>(link, r =>
            {
                r.A = pin.Transform;
                r.B = rocker.Transform;
                r.D = end.Transform;
                r.SetInitialDirection();
            });
        });
        // Taken before the rocker is turned; this distance stands for a rigid rod, and the link
        // must turn by itself to keep it while the rocker swings through 80 degrees.
        float length = Vector3.Distance(pin.Transform.Position, end.Transform.Position);
        for (float angle = -40; angle <= 40; angle += 10)
        {
            rocker.Transform.LocalRotation = Turn.Euler(angle, 0, 0);
            Frames(1);
            Assert.Equal(length, Vector3.Distance(pin.Transform.Position, end.Transform.Position), 0.002f);
        }
    }

    [Fact]
    public void Rods_covers_and_colliders_follow_a_state()
    {
        SceneObject rod = null!, cover = null!;
        BoxCollider folded = null!, open = null!;
        Post(chassis =>
        {
            boom = Boom(chassis, new(0, 2, 0), 0, 60);
            rod = At(chassis, "rod", new(0, 1, 0));
            Follower<KrHydraulicCylinderComponent>(rod, r =>
            {
                r.movementComponent = boom;
                // The rod uses just the upper half of the boom's travel: it rests up to state 0.5
                // and then slides the full 2 m by state 1. At 0.75 it is halfway through that band
                // and has moved 1 m.
                r.stateBorders = new(0.5f, 1);
                r.axis = KrMachineComponent.Axis.Y;
                r.maxMovementRange = 2;
            });
            cover = At(chassis, "cover", default);
            Transform from = At(chassis, "from", new(0, 0, 1)).Transform;
            Transform to = At(chassis, "to", new(0, 0, 3)).Transform;
            Follower<KrMeshMovement>(cover, m =>
            {
                m.startPosition = from;
                m.endPosition = to;
                m.targetComponent = boom;
            });
            SceneObject one = At(chassis, "folded", default);
            SceneObject two = At(chassis, "open", default);
            folded = one.Add<BoxCollider>();
            open = two.Add<BoxCollider>();
            Follower<KrSwitchColliderComponent>(chassis, s =>
            {
                // The two colliders sit on separate objects because the component is given the
                // objects, not the colliders.
                s.state0Parent = one;
                s.state1Parent = two;
                s.movementComponent = boom;
            });
        });
        // The boom has not been moved yet and its low limit is 0, so a level boom means state 0
        // here and the folded collider counts.
        Assert.Equal((true, false), (folded.Enabled, open.Enabled));
        foreach (var (state, slid) in new[] { (0.5f, 0f), (0.75f, 1f), (1f, 2f) })
        {
            boom.SetState(state);
            Frames(1);
            Assert.Equal(1 + slid, rod.Transform.LocalPosition.Y, 0.01f);
            // The cover goes from z = 1 to z = 3 over the boom's whole travel, unlike the rod: at
            // state 0.75 it is at 1 + 2 * 0.75 = 2.5.
            Assert.Equal(1 + 2 * state, cover.Transform.LocalPosition.Z, 0.01f);
            Assert.Equal((false, true), (folded.Enabled, open.Enabled));
        }
    }

    [Fact]
    public void A_part_faces_its_target_only_about_free_axes()
    {
        SceneObject lamp = null!;
        Post(chassis =>
        {
            SceneObject goal = At(chassis, "goal", new(2, 3, 2));
            lamp = At(chassis, "lamp", new(0, 1, 0));
            Follower<KrLookAtComponent>(lamp, l =>
            {
                l.targetObject = goal.Transform;
                // A 0 holds an axis still and a 1 lets it turn, whatever the name suggests. The
                // goal lies at (2, 2, 2) from the lamp, so a free look would also pitch up by
                // about 35 degrees; with X at 0 just the 45 degrees of yaw remain.
                l.blockedAxes = new(0, 1, 1);
            });
        });
        Frames(1);
        Assert.True(Vector3.Distance(new(0, 45, 0), lamp.Transform.LocalEuler) < 0.1f, lamp.Transform.LocalEuler.ToString());
    }

    [Fact]
    public void Parts_are_unlocked_in_stages()
    {
        KrMovementComponent stick = null!, bucket = null!;
        KrVehicle post = Post(chassis =>
        {
            boom = Boom(chassis, new(0, 2, 0), 0, 60);
            stick = Boom(chassis, new(1, 2, 0), 0, 60, p => p.inputAxis_krDefault = LeftStick);
            bucket = Boom(chassis, new(2, 2, 0), 0, 60, p => p.inputAxis_krDefault = LeftStick);
            // The boom must reach 0.3 before the stick and the bucket may move, and the stick 0.5
            // before the bucket may, so the bucket waits for both.
            Follower<KrMovementComponentRules>(chassis,
                r => r.checkComponents = [new(boom, 0.3f, stick, bucket), new(stick, 0.5f, bucket)]);
        });
        Push(LeftStick, 1);
        Push(RightStick, 1);
        // State 0.3 is 18 degrees, which takes at least 0.63 s at 28.6 degrees per second, so
        // after half a second both followers must still be exactly at 0 although their stick is
        // pushed.
        Seconds(0.5f);
        Assert.Equal((0, 0), (stick.state, bucket.state));
        // By now the boom has passed 0.3 and the stick is on its way, but it has not yet brought
        // the bucket's own condition about.
        Seconds(1.5f);
        Assert.True(stick.state > 0.1f && bucket.state < 0.02f, $"{stick.state} and {bucket.state}");
        Seconds(2);
        Assert.True(bucket.state > 0.1f);
        // The sticks stay pushed through the reset. The boom starts again from the bottom, so the
        // stick staying at 0 shows that its lock is back in force.
        post.ResetMachineComponents(resetAll: true, ResetObjectType.ResetFunction);
        Seconds(0.5f);
        Assert.Equal(0, stick.state);
    }

    [Fact]
    public void A_machine_with_a_raised_part_is_held_back()
    {
        KrVehicle post = Post(chassis =>
        {
            boom = Boom(chassis, new(0, 2, 0), 0, 60);
            Follower<KrRetractionRules>(chassis, r =>
            {
                // Replaces the Function1 given by Follower, because the machine is in its Drive
                // state when this rule is tested.
                r.machineState = KrMachineState.Active;
                r.checkComponents = [new(boom, maxSpeed: 7)];
            });
        });
        Assert.False(IsClamped());
        boom.SetState(0.2f);
        Assert.True(IsClamped());
        Assert.Equal(7, post.maxClampSpeed);
        // At 0.05 the boom is still 3 degrees up, so a small remainder is tolerated and need not
        // be exactly 0.
        boom.SetState(0.05f);
        Assert.False(IsClamped());

        // The clamp shows only on a machine that drives.
        bool IsClamped()
        {
            post.SetMachineState(KrMachineState.Drive);
            Body body = post.machineController!.Get<Body>()!;
            // Post keeps the body kinematic, and a kinematic body would not take the speed. The 8
            // given below lies just above the allowed 7, so there is something to clamp.
            body.IsKinematic = false;
            body.Velocity = post.MainTransform!.Forward * 8;
            Frames(1);
            return post.ClampSpeed;
        }
    }
}
