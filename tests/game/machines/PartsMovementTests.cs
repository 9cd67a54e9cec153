/*
 * Checks the movement component itself, as driven by a stick, by automatic moves and by setting a
 * state directly. Most tests mount one boom or mast on a post, act on it, run the simulation and
 * read either the state, from 0 to 1, or the angle through Lift. A default boom starts level at
 * state 1/3, so it can go both ways, while a mast starts at its lower end. Blocks on input must be
 * renewed for each step, and automatic moves report their arrival through a callback.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Persistence;

namespace Game.Tests;

/// <summary>
/// The expected numbers rest on the limits and speeds that PartsFixture gives its booms and masts,
/// so a change there must be followed here.
/// </summary>
public sealed class PartsMovementTests : PartsFixture
{
    private KrMovementComponent part = null!, child = null!;

    /// <summary>
    /// Height angle of a boom in degrees, positive when raised. Raising turns it negatively about
    /// X, and an Euler angle may read 330 for -30, so the signed difference to 0 is taken and then
    /// negated to give 30.
    /// </summary>
    private static float Lift(KrMovementComponent part) => -Turn.Difference(0, part.Transform.LocalEuler.X);

    [Fact]
    public void A_boom_starts_softly_holds_its_load_and_stops_at_its_limits()
    {
        Post(chassis => part = Boom(chassis, new(0, 2, 1)));
        Load(part, new(0, 0, 4), 2);
        Push(RightStick, 1);
        var speeds = new List<float>();
        float before = Lift(part);
        for (int i = 0; i < 100; i++)
        {
            Frames(1);
            // Speed in degrees per second, taken from the change of the pose and not from the
            // component's own idea of its speed.
            speeds.Add((Lift(part) - before) / Clock.Step);
            before = Lift(part);
        }
        float top = float.RadiansToDegrees(0.5f);
        // By the sixth frame it may have reached at most 30 % of about 28.6 degrees per second;
        // later the full speed must be met within 3 %, in spite of the two tonnes hanging from it.
        Assert.True(speeds[5] < top * 0.3f, $"{speeds[5]} after 0.1 s");
        Assert.Equal(top, speeds.Max(), top * 0.03f);

        Push(RightStick, 0);
        // Two frames let the stop take effect before the pose is noted; after that the load must
        // not pull the boom down over five seconds.
        Frames(2);
        float held = Lift(part);
        Seconds(5);
        Assert.Equal(held, Lift(part), 0.01f);
        // Keeps the check honest: the boom must have moved, and must not have been stopped by its
        // limit at 60 instead of by the released stick.
        Assert.True(held is > 10 and < 50, $"{held}");

        Push(RightStick, 1);
        Seconds(12);
        Assert.Equal(60, Lift(part), 1);
        Assert.Equal(1, part.state, 0.015f);
        Push(RightStick, -1);
        Seconds(15);
        Assert.Equal(-30, Lift(part), 1);
        Assert.Equal(0, part.state, 0.015f);
    }

    [Fact]
    public void A_mast_slides_and_stays_where_it_is_let_go()
    {
        Post(chassis => part = Mast(chassis, new(0, 2, 0)));
        float foot = part.Transform.LocalPosition.Y;
        Push(RightStick, 1);
        Seconds(1.5f);
        Push(RightStick, 0);
        Frames(2);
        float held = part.Transform.LocalPosition.Y - foot;
        // The mast travels 2 m in all, so its state is half the metres it has risen.
        Assert.Equal(held / 2, part.state, 0.01f);
        Assert.True(held is > 0.5f and < 1.5f, $"{held} m");
        Seconds(5);
        Assert.Equal(held, part.Transform.LocalPosition.Y - foot, 0.001f);
        Push(RightStick, 1);
        Seconds(10);
        Assert.Equal(2, part.Transform.LocalPosition.Y - foot, 0.03f);
    }

    /// <summary>
    /// The dead range depends on the kind of movement: a boom ignores 0.02 but follows 0.03, a mast
    /// ignores 0.2 and follows 0.25. The mast stands at its lower end, so it can be tested just
    /// with upward pushes.
    /// </summary>
    [Theory]
    [InlineData(false, 0.02f, false)]
    [InlineData(false, -0.03f, true)]
    [InlineData(true, 0.2f, false)]
    [InlineData(true, 0.25f, true)]
    public void A_stick_that_is_hardly_touched_moves_nothing(bool slides, float push, bool moves)
    {
        Post(chassis => part = slides ? Mast(chassis, new(0, 2, 0)) : Boom(chassis, new(0, 2, 0)));
        Push(RightStick, push);
        Seconds(1);
        Assert.Equal(moves, part.DidMove);
    }

    /// <summary>
    /// Both swap flags are set in each case, so the first one also shows that they leave the
    /// default layout alone. ISO keeps the right stick and reverses it; SAE_Euro reads the left
    /// stick, reversed.
    /// </summary>
    [Theory]
    [InlineData(KrGameSettings.KrMachineInputMode.Default, RightStick, 1)]
    [InlineData(KrGameSettings.KrMachineInputMode.ISO, RightStick, -1)]
    [InlineData(KrGameSettings.KrMachineInputMode.SAE_Euro, LeftStick, -1)]
    public void The_players_layout_chooses_stick_and_direction(KrGameSettings.KrMachineInputMode mode, string stick, int direction)
    {
        // Chosen before the part is built, so the layout is in place by the time the part first
        // looks for its stick.
        KrGameSettings.DataInstance.inputMode = mode;
        Post(chassis => part = Boom(chassis, new(0, 2, 0), set: p => p.swapDefaultAxisForISO = p.swapSAEAxisInputDirection = true));
        Push(stick, 1);
        Seconds(0.5f);
        Assert.Equal(direction, MathF.Sign(Lift(part)));
    }

    [Fact]
    public void A_stick_that_turns_the_camera_moves_no_part()
    {
        AddInputAndCamera();
        Post(chassis => part = Boom(chassis, new(0, 2, 0)));
        float before = Lift(part);
        HoldCameraButton(true);
        // The stick stays pushed to the end of the test; what changes is the camera button, so the
        // second half needs no new push.
        Push(RightStick, 1);
        Seconds(1);
        Assert.Equal(before, Lift(part), 0.01f);

        HoldCameraButton(false);
        Seconds(1);
        Assert.True(Lift(part) > before + 5, "it has its stick back");
    }

    /// <summary>
    /// Compares two ways to stop with a slow braking rate. A block lets the boom run out at that
    /// rate, while a released stick halts it within a frame.
    /// </summary>
    [Fact]
    public void Letting_go_stops_at_once_and_refused_input_brakes()
    {
        Post(chassis => part = Boom(chassis, new(0, 2, 0), set: p => p.speedDecrease = 1));
        Push(RightStick, 1);
        Seconds(0.6f);
        // A block counts for one step and must be set before each frame, as a contact would do.
        part.blockPositiveInput = true;
        Frames(1);
        // Noted after the first blocked frame, so the half degree and more that follows is pure
        // run-out.
        float first = Lift(part);
        for (int i = 0; i < 5; i++)
        {
            part.blockPositiveInput = true;
            Frames(1);
        }
        Assert.True(Lift(part) - first > 0.5f, "it runs out");
        for (int i = 0; i < 50; i++)
        {
            part.blockPositiveInput = true;
            Frames(1);
        }
        float stopped = Lift(part);
        part.blockPositiveInput = true;
        Frames(1);
        Assert.Equal(stopped, Lift(part), 0.001f);
        // No block is set during this half second and the stick is still pushed, so the boom must
        // set off again by itself.
        Seconds(0.5f);
        Assert.True(Lift(part) > stopped + 2, "a block lasts one step");
        Push(RightStick, 0);
        // The boom is moving when the stick is let go. One frame later it must stand still,
        // although a speedDecrease of 1 would leave it coasting after a block.
        Frames(1);
        stopped = Lift(part);
        Frames(10);
        Assert.Equal(stopped, Lift(part), 0.01f);
    }

    [Fact]
    public void A_boom_that_rests_on_something_cannot_be_pressed_into_it()
    {
        var wall = new SceneObject("wall");
        // The top of the wall is at 11, a metre below the boom's pivot, so the boom meets it at
        // about 13.5 degrees below level, well before its own limit of -30.
        wall.Transform.Position = new(50, 10.5f, 54);
        wall.Add<BoxCollider>(b => b.Size = new(4, 1, 1));
        Post(chassis => part = Boom(chassis, new(0, 2, 1)));
        Push(RightStick, -1);
        Seconds(3);
        float resting = Lift(part);
        Assert.True(resting is > -25 and < -5, $"{resting}");
        Assert.True(part.IsColliding);
        Seconds(1);
        // Another second of pushing must not sink the boom into the wall or shake it off.
        Assert.Equal(resting, Lift(part), 0.3f);
        Push(RightStick, 1);
        Seconds(1);
        Assert.True(Lift(part) > resting + 10);
    }

    [Fact]
    public void Parts_of_a_chain_wait_for_each_other()
    {
        Post(chassis =>
        {
            part = Boom(chassis, new(0, 2, 1));
            child = Boom(part.Object, new(0, 0, 4), set: p =>
            {
                // The child may not move before its parent has reached state 0.6, which is 24
                // degrees up.
                p.parentStateDelay = 0.6f;
                p.inputAxis_krDefault = LeftStick;
            });
        });
        Assert.Same(child, part.ChildComponent);
        Push(LeftStick, 1);
        Seconds(1);
        // The parent is level at 1/3, so the child stays at its own starting state although its
        // stick has been pushed for a second.
        Assert.Equal(1 / 3f, child.state, 0.01f);
        Push(RightStick, 1);
        Seconds(8);
        // The child is extended now, so lowering the parent is refused; a second of free movement
        // would have taken it well below 0.9.
        Push(RightStick, -1);
        Seconds(1);
        Assert.True(child.state > 0.9f && part.state > 0.9f, "an extended child holds its parent");
        // Both sticks now point down. The child has to come in first, and then the parent is
        // released and reaches its lower end.
        Push(LeftStick, -1);
        Seconds(8);
        Assert.Equal(0, part.state, 0.1f);
    }

    [Fact]
    public void Synced_parts_keep_pace_with_the_slowest()
    {
        KrMovementComponent slow = null!;
        Post(chassis =>
        {
            part = Mast(chassis, new(1, 2, 0));
            slow = Mast(chassis, new(-1, 2, 0), set: p =>
            {
                // The other mast could go five times as fast, so without the sync it would soon be
                // far ahead.
                p.maxSpeed = 0.2f;
                p.componentOrder = 31;
            });
            // Just the fast mast is given the list; it has to wait for the slow one, and may lead
            // by less than 0.06, or 12 cm of the 2 m.
            part.syncedComponents = [slow];
        });
        Push(RightStick, 1);
        for (int i = 0; i < 150; i++)
        {
            Frames(1);
            Assert.True(part.state < slow.state + 0.06f, $"{part.state} and {slow.state}");
        }
        // Rules out that the pair kept pace by standing still.
        Assert.True(slow.state > 0.2f);
    }

    [Fact]
    public void A_move_to_a_state_calls_back_once()
    {
        int calls = 0;
        KrVehicle post = Post(chassis =>
            part = Boom(chassis, new(0, 2, 0), set: p => p.autoInputRetractDirection = KrMovementComponent.AutoInputDirection.TargetState));
        part.initialState = 1 / 3f;
        part.MoveToState(part.state, () => calls++);
        // The part is already where it is sent, so the callback comes at once, before any frame
        // has run.
        Assert.Equal(1, calls);
        part.MoveToState(0.8f, () => calls++);
        Assert.True(part.IsAutoMoving);
        Seconds(6);
        Assert.Equal((2, false), (calls, part.IsAutoMoving));
        Assert.Equal(0.8f, part.state, 0.011f);

        // Toggling sends the part to its far end at 1, since it was not yet extended.
        part.ToggleAutoInput();
        Seconds(8);
        Assert.Equal(1, part.state, 0.011f);
        part.ToggleAutoInput(KrMovementComponent.AutoInputMovement.Extend, () => calls++);
        // It is extended already, so this request also ends at once: the third call arrives
        // without any movement.
        Assert.Equal((3, false), (calls, part.IsAutoMoving));
        part.ToggleAutoInput();
        Seconds(8);
        // Retracting ends at the initialState set above and not at the low limit, which is state
        // 0.
        Assert.Equal(1 / 3f, part.state, 0.011f);

        part.MoveToState(0.9f, () => calls++);
        post.ResetMachineComponents(resetAll: true, ResetObjectType.ResetFunction);
        Seconds(1);
        // A reset drops the move under way together with its callback, so the count stays at 3 and
        // the boom is level again.
        Assert.Equal((3, false), (calls, part.IsAutoMoving));
        Assert.Equal(0, Lift(part), 0.01f);
        part.MoveToState(1.2f);
        Assert.True(Logged.Messages.Exists(m => m.Text.Contains("Unknown state: 1.2")));
    }

    [Fact]
    public void A_part_that_is_called_back_as_it_leaves_returns()
    {
        Post(chassis => part = Boom(chassis, new(0, 2, 0), set: static p => p.speedIncrease = 2));
        float from = part.state;
        // Each round sends the part away for 1 to 15 frames and then calls it back to where it
        // began. After few frames it is still close to its goal but moving away, and arrival must
        // not be reported on nearness alone while it drifts on.
        for (int frames = 1; frames < 16; frames++)
        {
            int calls = 0;
            part.MoveToState(1);
            Frames(frames);
            part.MoveToState(from, () => calls++);
            Seconds(2);
            Assert.True(calls == 1 && MathF.Abs(part.state - from) < 0.011f, $"called back after {frames} frames it is at {part.state}");
        }
    }

    /// <summary>
    /// The cases cover a range wider than half a turn, a range that leaves out 0, and equal limits,
    /// which stand for free turning. State 0.65 of -40 to 250 is 148.5 degrees, and 0.95 is 235.5,
    /// past the point where a signed angle flips over.
    /// </summary>
    [Theory]
    [InlineData(-40, 250, 0.05f)]
    [InlineData(-40, 250, 0.65f)]
    [InlineData(-40, 250, 0.95f)]
    [InlineData(20, 80, 0.5f)]
    [InlineData(0, 0, 0.3f)]
    [InlineData(0, 0, 0.8f)]
    public void A_state_is_a_pose_whatever_the_range_and_however_the_machine_stands(float low, float high, float state)
    {
        KrVehicle post = Post(chassis =>
        {
            part = Boom(chassis, new(0, 2, 1), low, high);
            child = Boom(part.Object, new(0, 0, 4));
        });
        child.SetState(0.9f);
        // A point on the child seen from the part; it must be the same after the move if the child
        // was carried along rigidly.
        Vector3 bend = part.Transform.ToLocalPoint(child.Transform.ToWorldPoint(Vector3.UnitZ));
        // Moves the machine far away and tilts it on three axes, so that a pose worked out in
        // world axes would be wrong.
        post.MainTransform!.SetPose(new(3000, 40, -2000), Turn.Euler(10, 130, -20));
        part.StateToPosition(state, out Vector3 position, out Quaternion rotation);
        part.SetState(state, updateChildren: true);
        Assert.True(Vector3.Distance(position, part.Transform.Position) < 0.001f && Turn.Angle(rotation, part.Transform.Rotation) < 0.1f);
        Assert.Equal(state, part.RotationToState(rotation), 0.001f);
        // With equal limits the state is a share of a full turn: 0.3 gives 108 degrees. Otherwise
        // it lies between the limits: 0.5 of 20 to 80 gives 50.
        float turned = high == low ? state * 360 : low + state * (high - low);
        Quaternion expected = post.MainTransform.Rotation * Turn.Euler(-turned, 0, 0);
        Assert.True(Turn.Angle(expected, part.Transform.Rotation) < 0.1f);
        // Lets the physics run, since a pose that is set without moving the joint's target as well
        // would be pulled back.
        Seconds(1);
        Assert.Equal(state, part.state, 0.001f);
        Assert.True(Turn.Angle(expected, part.Transform.Rotation) < 0.2f, "the joint holds the pose");
        Assert.True(Vector3.Distance(bend, part.Transform.ToLocalPoint(child.Transform.ToWorldPoint(Vector3.UnitZ))) < 0.02f,
            "its child has come along");
    }

    [Fact]
    public void A_part_that_slides_by_itself_arrives_a_kilometre_from_the_middle_of_the_world()
    {
        KrVehicle post = Post(chassis => part = Moving(chassis, "wing", new(0, 2, 0), Vector3.UnitZ, Vector3.UnitY, new(0.2f, 0.2f, 1),
            Vector3.Zero, static wing =>
            {
                wing.movementType = KrMovementComponent.KrMovementType.Translation;
                wing.highLimit = 0.9f;
                wing.maxSpeed = 0.3f;
            }));
        // Turned by 45 degrees, the wing slides along X and Z at once. Near 1100 neighbouring
        // float values are about 0.0001 m apart, so small steps get rounded and the arrival check
        // has to cope with it.
        post.SetObject(new(1100, 0, 1100), Turn.Euler(0, 45, 0), SetObjectParams.None, ResetObjectType.SetPosition);
        Seconds(0.5f);
        part.MoveToState(1);
        // The slide of 0.9 m at 0.3 m/s takes about three seconds, so ten leave ample room.
        Seconds(10);
        Assert.False(part.IsAutoMoving, $"it is on its way at {part.state}");
    }

    [Fact]
    public void A_saved_pose_comes_back()
    {
        Post(chassis => part = Boom(chassis, new(0, 2, 0)));
        part.MoveToState(0.7f);
        part.lastAutoMovement = KrMovementComponent.AutoInputMovement.Extend;
        Seconds(5);
        part.OnStore();
        // The record is kept aside while the part is moved away and its last automatic movement
        // cleared, then handed back for the restore.
        KrMachineComponentPersistence record = part.componentData!;
        float lift = Lift(part);
        part.SetState(0);
        part.lastAutoMovement = KrMovementComponent.AutoInputMovement.None;
        part.componentData = record;
        part.OnRestore();
        // State 0 is 30 degrees below level and 0.7 is 33 above, so the match cannot come from a
        // restore that did nothing.
        Assert.Equal(lift, Lift(part), 0.1f);
        Assert.True(part.IsAutoMovingExtended);
    }

    [Fact]
    public void World_angle_limits_turn_a_part_back_by_what_it_is_over()
    {
        KrVehicle post = Post(chassis => part = Boom(chassis, new(0, 2, 0), -60, 60, p =>
        {
            p.useGlobalLimits = true;
            // The limit called minimum is the upper one here: the allowed band runs from -30 to
            // -10 degrees. A level boom is 10 degrees over it and must be turned down by just that
            // much, without any push on a stick.
            p.minGlobalLimit = -10;
            p.maxGlobalLimit = -30;
            p.axis = -Vector3.UnitX;
        }), drive: false);
        Work(post);
        Frames(2);
        Assert.Equal(-10, Lift(part), 0.5f);
    }

    [Fact]
    public void Faulty_templates_stay_still_and_say_so()
    {
        Post(chassis =>
        {
            // A sliding part needs some way to go, so a travel of 0 metres counts as a fault in
            // the template.
            part = Mast(chassis, new(0, 2, 0), way: 0);
            // One missing axis is enough to hold the part, although its default axis still names
            // the stick that is pushed below.
            child = Boom(chassis, new(0, 2, 0), set: p => p.inputAxis_SaeEuro = "None");
        });
        Push(RightStick, 1);
        Seconds(1);
        Assert.True(part.state == 0 && MathF.Abs(child.state - 1 / 3f) < 0.01f);
        Assert.Contains("Translation Components must have a defined limit!", part.InitialSetupAndCheck());
        Assert.Contains("No Input axis defined!", child.InitialSetupAndCheck());
        Assert.True(Logged.Messages.Exists(m => m.Text.Contains("IT WON'T MOVE! Name: boom")));
    }

    [Fact]
    public void A_machine_drives_only_with_its_boom_at_rest()
    {
        KrVehicle post = Post(chassis => part = Boom(chassis, new(0, 2, 0)));
        part.initialState = 0.5f;
        part.SetState(0.56f);
        // The state may differ from the initial one by a small amount: 0.06 is refused and 0.04
        // accepted.
        Assert.False(post.CanSwitchMode(KrMachineState.Drive));
        part.SetState(0.54f);
        Assert.True(post.CanSwitchMode(KrMachineState.Drive));
        part.SetState(0.9f);
        post.SetMachineState(KrMachineState.Function1);
        Assert.False(post.CanSwitchMode(KrMachineState.Drive));
        part.machineState = KrMachineState.Drive; // nobody could lower it here
        Assert.True(post.CanSwitchMode(KrMachineState.Drive));
    }
}
