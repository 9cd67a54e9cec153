/*
 * Checks what hangs from a boom: a winched hook, the rope drawn to it, a gripping hook, a swinging
 * hook and hinged flaps. Crane builds the common case, a boom with a tip object that carries both
 * the hook and the rope, while other tests put their own parts on a post. The left stick winches
 * the hook and the right one moves the boom. With the boom level, its pivot is at height 12 and
 * its tip at z = 54, and the obstacles are placed to match.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;

namespace Game.Tests;

/// <summary>Hooks, ropes and hinges.</summary>
public sealed class PartsHookTests : PartsFixture
{
    private KrMovementComponent boom = null!;
    private SceneObject tip = null!, hook = null!;

    /// <summary>
    /// The hook starts 2 m under the tip, which is the starting rope length in the tests below. The
    /// orders 30, 60 and 70 for boom, hook and rope follow the way each depends on the one before.
    /// </summary>
    private KrVehicle Crane(Action<KrHookMovementComponent>? set = null)
    {
        // Names the layer that counts as solid; the obstacles in these tests are made without a
        // layer of their own.
        KrLayerManager.Instance.solidObjects = KrLayerManager.Mask(KrLayer.Default);
        Resources.Register("Highlight_Hook", () => new Material("Highlight"));
        return Post(chassis =>
        {
            boom = Boom(chassis, new(0, 2, 0), 0, 70);
            tip = new SceneObject("tip", boom.Object);
            tip.Transform.LocalPosition = new(0, 0, 4);
            hook = new SceneObject("hook", tip);
            hook.Transform.LocalPosition = new(0, -2, 0);
            hook.Add<KrHookMovementComponent>(h =>
            {
                h.machineState = KrMachineState.Function1;
                h.componentOrder = 60;
                h.inputAxis = LeftStick;
                h.ropeStart = tip.Transform;
                h.parentRotation = boom.Transform;
                h.maxRopeExtension = 8;
                set?.Invoke(h);
            });
            tip.Add<KrRopeComponent>(r =>
            {
                r.machineState = KrMachineState.Function1;
                r.componentOrder = 70;
                r.target = hook.Transform;
                r.ropeMaterial = new Material("Unlit");
            });
        });
    }

    /// <summary>
    /// This is a difference in height, which equals the length of the rope just as long as the hook
    /// hangs plumb.
    /// </summary>
    private float RopeLength => tip.Transform.Position.Y - hook.Transform.Position.Y;

    [Fact]
    public void A_hook_hangs_plumb_and_moves_between_its_limits()
    {
        Crane();
        // State 0.5 raises the boom by 35 degrees, so a hook that turned with its parent would
        // visibly hang askew.
        boom.SetState(0.5f);
        Push(LeftStick, -1);
        Seconds(1);
        // A negative push lets the rope out at about 1 m per second: 2 m at the start and 3 m
        // after a second.
        Assert.Equal(3, RopeLength, 0.05f);
        // Seven more seconds would give 10 m, so the 8 m measured is the limit set in Crane and
        // not the end of the push.
        Seconds(7);
        Assert.Equal(8, RopeLength, 0.06f);
        Vector3 way = tip.Transform.Position - hook.Transform.Position;
        Assert.True(MathF.Abs(way.X) + MathF.Abs(way.Z) < 0.01f, "it hangs straight down though the boom is raised");
        Push(LeftStick, 1);
        // Long enough to wind in more than the whole rope; the hook stops 1 m below the tip.
        Seconds(10);
        Assert.Equal(1, RopeLength, 0.06f);
        // A push of 0.1 lies within the stick's dead range, so the hook must not creep.
        Push(LeftStick, -0.1f);
        Seconds(1);
        Assert.Equal(1, RopeLength, 0.06f);
    }

    [Fact]
    public void A_hook_stops_above_ground_and_while_its_boom_touches_something()
    {
        Crane(h =>
        {
            h.crabBlockComponent = boom;
            h.raycastOffset = new(0, -0.3f, 0);
        });
        var ground = new SceneObject("ground");
        // The top of this block is at 6.5, right below the hook. The rope would reach down to 4,
        // so it is the ground that stops it, half a metre above.
        ground.Transform.Position = new(50, 6, 54);
        ground.Add<BoxCollider>(b => b.Size = new(4, 1, 4));
        var notice = new SceneObject("notice"); // only tells something to whoever comes near
        notice.Transform.Position = new(50, 8.4f, 54);
        // The trigger lies between the hook's start at height 10 and the ground. If triggers
        // counted as solid, the hook would stop here and never get down to 7.
        notice.Add<BoxCollider>(b => b.IsTrigger = true);
        Push(LeftStick, -1);
        Seconds(6);
        Assert.Equal(6.5f + 0.5f, hook.Transform.Position.Y, 0.05f);
        // With the ground gone, just the contact on the boom is left to hold the hook; the stick
        // is still pushed down.
        ground.Destroy();
        for (int i = 0; i < 50; i++)
        {
            // Reports a contact by hand and then steps the hook directly, so that no other step
            // comes between and uses up the contact. The rope may then not change at all, hence
            // the exact comparison.
            boom.CheckCollisionNormal(default, Vector3.UnitX, Vector3.UnitX);
            float before = RopeLength;
            hook.Get<KrHookMovementComponent>()!.FixedUpdateComponent();
            Assert.Equal(before, RopeLength);
        }
    }

    [Fact]
    public void A_boom_that_can_go_no_lower_holds_its_hook()
    {
        Crane(h => h.verticalBlockComponent = boom);
        Push(LeftStick, -1);
        for (int i = 0; i < 50; i++)
        {
            // A block holds for a single step, so it has to be set again before each frame.
            boom.blockNegativeInput = true; // as whatever touches it does in each step
            Frames(1);
        }
        Assert.Equal(2, RopeLength, 0.05f);
        // Without the block the same push lowers the hook again, from 2 m to 3 m in a second,
        // which shows that the stick was alive all along.
        Seconds(1);
        Assert.Equal(3, RopeLength, 0.1f);
    }

    /// <summary>
    /// Here the hook is fixed to the boom and has a kinematic body. Such a body is not stopped by
    /// contacts, so the boom itself has to stop when the hook's anchor reaches the bed.
    /// </summary>
    [Fact]
    public void A_boom_sets_its_hook_down_on_something_and_not_into_it()
    {
        const float Top = 10.5f;
        KrLayerManager.Instance.solidObjects = KrLayerManager.Mask(KrLayer.Default);
        KrHookComponent grip = null!;
        Post(chassis =>
        {
            boom = Boom(chassis, new(0, 2, 0));
            hook = new SceneObject("hook", boom.Object);
            hook.Transform.LocalPosition = new(0, -1, 4);
            hook.Add<Body>(static body => body.IsKinematic = true);
            grip = hook.Add<KrHookComponent>(static g =>
            {
                g.machineState = KrMachineState.Function1;
                g.componentOrder = 64;
                g.jointAnchorOffset = new(0, -0.5f, 0);
                g.showIndicator = false;
            });
        });
        // Height of the anchor, half a metre below the hook along its own axes, so it takes the
        // tilt of the boom into account.
        float Tip() => grip.Transform.ToWorldPoint(grip.jointAnchorOffset).Y;
        var bed = new SceneObject("bed");
        bed.Transform.Position = new(50, Top - 0.5f, 54);
        bed.Add<BoxCollider>(static b => b.Size = new(4, 1, 4));
        // State 0.6 is 24 degrees up, which puts the anchor at about 12.3, well clear of the bed.
        boom.SetState(0.6f);
        Push(RightStick, -1);
        // Ample time for the whole way down. At the low limit of -30 degrees the anchor would be
        // at about 8.7, under the bed, so staying near 10.5 proves that something held the boom.
        Seconds(8);
        Assert.InRange(Tip(), Top - 0.25f, Top + 0.1f);
        Push(RightStick, 1);
        // Going up must stay possible after the contact, or a hook that was set down could not be
        // lifted off again.
        Seconds(2);
        Assert.True(Tip() > Top + 0.5f, "it comes up again");
    }

    [Fact]
    public void A_rope_reaches_from_tip_to_hook_also_while_its_machine_is_off()
    {
        KrVehicle crane = Crane();
        Push(LeftStick, -1);
        Seconds(2);
        Push(LeftStick, 0);
        // The stick is released first; the rope is about 4 m long by now, and it has to stay drawn
        // although its component's machine no longer works.
        crane.DeactivateMachine();
        Frames(2);
        MeshRenderer rope = tip.FindChild("Rope")!.Get<MeshRenderer>()!;
        Assert.True(rope.IsActiveAndEnabled);
        // The boom is level and the hook plumb, so the box around the rope is thin in X and Z and
        // its top and bottom are the two ends of the rope.
        Bounds bounds = rope.WorldBounds;
        Assert.Equal(tip.Transform.Position.Y, bounds.Max.Y, 0.02f);
        Assert.Equal(hook.Transform.Position.Y, bounds.Min.Y, 0.02f);
        Assert.True(bounds.Size is { X: < 0.07f, Z: < 0.07f });
    }

    [Fact]
    public void A_swinging_hook_comes_to_rest_below_its_target()
    {
        SceneObject goal = null!, swing = null!;
        Post(chassis =>
        {
            goal = new SceneObject("goal", chassis);
            goal.Transform.LocalPosition = new(0, 5, 0);
            swing = new SceneObject("swing", chassis);
            swing.Transform.LocalPosition = new(0, 5, 0);
            swing.Add<KrSwingComponent>(s =>
            {
                s.machineState = KrMachineState.Function1;
                s.componentOrder = 60;
                s.target = goal.Transform;
                s.heightImpact = Curve.Linear(0, 0.5f, 10, 0.5f);
                s.rotationImpact = Curve.Linear(0, 0, 2, 20);
            });
        });
        // Both objects started in one place, so the whole distance comes from this jump of the
        // goal. The swing must follow the drop at once but lag behind sideways.
        goal.Transform.LocalPosition += new Vector3(1, -0.5f, 0);
        Frames(1);
        Assert.True(Vector3.Distance(goal.Transform.Position, swing.Transform.Position) > 0.5f, "it trails behind");
        Assert.Equal(goal.Transform.Position.Y, swing.Transform.Position.Y, 0.001f);
        // Twenty seconds let the swinging die away, so that what is measured is the resting place
        // and not a passing one.
        Seconds(20);
        Assert.True(Vector3.Distance(goal.Transform.Position, swing.Transform.Position) < 0.05f);
    }

    /// <summary>
    /// Makes a light flap whose weight lies half a metre in front of its pivot, so gravity turns it
    /// down when nothing holds it. The body is there before the callback runs, since the joint
    /// added there needs one.
    /// </summary>
    private static SceneObject Flap(SceneObject chassis, Action<SceneObject> set)
    {
        var flap = new SceneObject("flap", chassis) { Layer = (int)KrLayer.M_CompIgnore };
        flap.Transform.LocalPosition = new(0, 3, 4);
        flap.Add<Body>(b =>
        {
            b.Mass = 0.02f;
            b.CenterOfMass = new(0, 0, 0.5f);
        });
        set(flap);
        return flap;
    }

    [Fact]
    public void A_hinge_is_fixed_at_rest_and_freed_by_the_part_it_watches()
    {
        SceneObject flap = null!;
        Post(chassis =>
        {
            boom = Boom(chassis, new(2, 2, 0), 0, 60);
            flap = Flap(chassis, f =>
            {
                f.Add<ConfigurableJoint>(j =>
                {
                    j.ConnectedBody = chassis.Get<Body>();
                    j.Axis = Vector3.UnitX;
                });
                f.Add<KrHingeLockComponent>(h =>
                {
                    h.machineState = KrMachineState.Function1;
                    h.componentOrder = 60;
                    h.targetComponent = boom;
                    h.lockState = 0.5f;
                    // The angles count the other way from the local Euler X read below: a limit of
                    // -80 lets the flap drop to about +80.
                    h.minAngle = -80;
                    h.maxAngle = 0;
                    h.freeDamper = 0.1f;
                });
            });
        });
        KrHingeLockComponent hinge = flap.Get<KrHingeLockComponent>()!;
        // The boom is at state 0, below the lock state of 0.5, so the flap must stay level against
        // its own weight.
        Seconds(1);
        Assert.True(hinge.isLocked);
        Assert.Equal(0, flap.Transform.LocalEuler.X, 0.5f);
        boom.SetState(0.6f);
        Seconds(4);
        Assert.False(hinge.isLocked);
        // Free, the flap would hang at 90 degrees; the limit stops it at about 80, which also
        // shows that it rests on the limit and did not swing through.
        Assert.True(flap.Transform.LocalEuler.X is > 65 and < 81, $"{flap.Transform.LocalEuler.X}");
        boom.SetState(0.4f);
        Seconds(4);
        Assert.True(hinge.isLocked);
        // The flap may come back slightly above level and then read almost 360, so the signed
        // difference is compared and not the raw angle.
        Assert.Equal(0, Turn.Difference(0, flap.Transform.LocalEuler.X), 1.1f);
    }

    [Fact]
    public void A_hinge_bends_as_far_as_a_part_has_moved()
    {
        SceneObject flap = null!;
        Post(chassis =>
        {
            boom = Boom(chassis, new(2, 2, 0), 0, 60);
            flap = Flap(chassis, f =>
            {
                // Without gravity just the joint's spring acts, so the final angle is the one that
                // the component asks for, with no sag from the flap's weight.
                f.Get<Body>()!.UseGravity = false;
                f.Add<HingeJoint>(j =>
                {
                    j.ConnectedBody = chassis.Get<Body>();
                    j.Axis = Vector3.UnitX;
                    j.UseLimits = true;
                    j.Limits = new(0, 80);
                    j.UseSpring = true;
                    j.Spring = new(10, 1, 0);
                });
                f.Add<KrHingeRotatorComponent>(h =>
                {
                    h.machineState = KrMachineState.Function1;
                    h.componentOrder = 60;
                    h.targetComp = boom;
                });
            });
        });
        boom.SetState(0.5f);
        Seconds(2);
        // Half of the boom's travel gives half of the hinge's range of 0 to 80 degrees.
        Assert.Equal(40, flap.Transform.LocalEuler.X, 1);
    }
}
