using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.UI;

namespace Game.Tests;

public sealed class CameraViewTests : CameraFixture
{
    [Fact]
    public void Follows_behind_the_machine_and_looks_at_it()
    {
        Pass(1);
        Assert.Equal(Chase, Manager.CurrentTarget);
        Vector3 target = Chase.Transform.Position;
        Assert.Equal(target.X, Eye.Position.X, 0.01f);
        Assert.InRange(target.Z - Eye.Position.Z, 9, 10); // 0.7 m nearer than the zoom
        Assert.Equal(target.Y + 0.3f, Eye.Position.Y, 0.01f);
        Assert.True(Manager.CameraFrustum.IsSphereInFrustum(target, 0.1f));
        Assert.Equal(Eye.Position, KrCameraManager.CameraPositionBuffered);
    }

    [Fact]
    public void Swings_behind_a_driving_machine()
    {
        Pass(1);
        Body.Transform.Rotation = Turn.Euler(0, 90, 0);
        Pass(1);
        Assert.InRange(Yaw, -5, 5); // standing: stays as it is
        Move(8, 3);
        Assert.InRange(Yaw, 80, 95);
    }

    /// <summary>The cab would hide it. But whoever has looked round since he stopped has chosen his view.</summary>
    [Theory, InlineData(false, 35), InlineData(true, -60)]
    public void Stands_aside_before_marked_ground_unless_the_player_has_turned_it(bool isTurned, float expected)
    {
        Chase.findWork = static near => near + 6 * Vector3.UnitZ;
        Move(3, 2);
        Move(0, 0.5f);
        if (isTurned) TurnView(expected);
        Move(0, 6);
        Assert.Equal(expected, Yaw, 2f);
        Manager.SwitchCameraTarget(Chase, clear: true); // as if he came back to the machine
        Move(0, 4);
        Assert.Equal(35, Yaw, 2f);
        Chase.findWork = static _ => null; // he has it brought to where there is nothing to dig
        Machine.SetObject(Place, Quaternion.Identity, SetObjectParams.ResetStore, ResetObjectType.SetPosition);
        Move(0, 4);
        Assert.Equal(0, Yaw, 2f);
    }

    [Fact]
    public void Looks_at_the_front_only_on_a_long_way_back()
    {
        for (int i = 0; i < 4; i++)
        {
            Move(-3, 8);
            Assert.InRange(MathF.Abs(Yaw), 0, 5); // it is shunting
            Move(3, 4);
        }
        Move(-3, 17);
        Assert.InRange(MathF.Abs(Yaw), 170, 180);
        Move(3, 2);
        Assert.InRange(MathF.Abs(Yaw), 170, 180); // only to try once more
        Move(3, 5);
        Assert.InRange(MathF.Abs(Yaw), 0, 5);
    }

    /// <summary>It went on looking backwards while he stood there, and while he turned to his next load.</summary>
    [Fact]
    public void Whoever_has_come_a_long_way_back_and_stands_sees_the_way_ahead()
    {
        Move(-3, 17);
        Assert.InRange(MathF.Abs(Yaw), 170, 180);
        Move(0, 4);
        Assert.InRange(MathF.Abs(Yaw), 0, 5);
        Move(-3, 5);
        Assert.InRange(MathF.Abs(Yaw), 0, 5); // it would swing at each stop
    }

    /// <summary>
    /// At a wall he looks along his flank, and over the bonnet at what lies behind; at a heap at his bucket. So he drives to and fro.
    /// </summary>
    [Theory, InlineData(90), InlineData(-60), InlineData(150)]
    public void A_view_that_the_player_has_turned_stays_so_until_he_plainly_drives_on(float chosen)
    {
        Move(3, 2);
        TurnView(chosen); // still rolling ahead
        Move(3, 0.5f);
        Move(0, 2);
        Move(-3, 20); // also on a long way
        Assert.Equal(chosen, Yaw, 2f);
        Body.Transform.Rotation = Turn.Euler(0, 40, 0);
        Move(-3, 3);
        for (int i = 0; i < 3; i++)
        {
            Move(3, 2.5f);
            Assert.Equal(0, Turn.Difference(chosen + 40, Yaw), 2f);
            Move(-3, 1);
        }
        Move(3, 3);
        Assert.InRange(MathF.Abs(Turn.Difference(chosen + 40, Yaw)), 0, 45); // it comes back softly
        Move(3, 3);
        Assert.Equal(40, Yaw, 5f);
    }

    /// <summary>With B, the stick that steers turned the view, and the truck drove straight on, for seconds towards the camera.</summary>
    [Fact]
    public void A_glance_by_the_free_stick_leaves_the_steering_alone_and_ends_soon()
    {
        int pad = Gamepads.Connect("Pad");
        KrInputManager.Instance.SetActiveControllerSupport(true);
        Move(8, 2);
        Gamepads.MoveAxis(pad, 3, 1);
        Move(8, 2);
        Assert.InRange(MathF.Abs(Yaw), 20, 180);
        Assert.False(KrCameraManager.CameraControllActive);
        Gamepads.MoveAxis(pad, 3, 0);
        Move(8, 2.5f);
        Assert.InRange(Yaw, -10, 10);
    }

    [Fact]
    public void Looks_over_the_machine_at_the_way_ahead_and_at_its_rear_while_it_backs_up()
    {
        const float AboveInstruments = 0.1f, ToHorizon = 10, KneeHigh = 0.4f;
        Chase.looksAhead = true;
        Manager.SetCameraTo(15, 0, 20);
        Pass(8);
        Assert.Equal(ToHorizon, Turn.ToEuler(Eye.Rotation).X, 0.5f);
        Manager.SetCameraTo(40, 0, 12);
        Pass(8);
        Vector3 rear = Machine.GetPosition() + new Vector3(0, KneeHigh, Machine.MachineBounds[2].Z);
        Assert.Equal(AboveInstruments, KrCameraManager.CurrentCamera!.WorldToView(rear).Y, 0.02f);
        Assert.InRange(Vector3.Distance(Eye.Position, Chase.Transform.Position), 11, 12.5f);
        Move(-2, 4);
        Assert.Equal(40, Turn.ToEuler(Eye.Rotation).X, 0.5f);
    }

    /// <summary>A truck tips or couples there; a loader has its work before it.</summary>
    [Theory, InlineData(false, -4), InlineData(true, 0)]
    public void Whoever_backs_up_sees_the_ground_behind_also_when_he_stops_there(bool worksAhead, float expected)
    {
        if (worksAhead) Chase.tool = Body.Transform;
        Chase.pivotDrivingOffset = new(0, 0, -4);
        Chase.offsetSpeedImpact = Curve.Lines((-2, 1), (0, 0));
        Chase.offsetZoomImpact = Curve.Lines((0, 1), (100, 1));
        float middle = Chase.Transform.LocalPosition.Z;
        Move(-2, 5);
        Assert.InRange(Chase.Transform.LocalPosition.Z - middle, -4, -3.8f);
        Move(0, 5);
        Assert.Equal(expected, Chase.Transform.LocalPosition.Z - middle, 0.2f);
        Move(1, 5);
        Assert.InRange(Chase.Transform.LocalPosition.Z - middle, -0.2f, 0);
    }

    private static float Yaw => Turn.Difference(0, Turn.ToEuler(Eye.Rotation).Y);

    private void TurnView(float yaw)
    {
        Buttons.Press(KeyCode.MouseLeft);
        Frames(1);
        Mouse.MoveTo(Mouse.Position + new Vector2(100, 0));
        Frames(1);
        Assert.True(KrInputManager.SinglePanActive);
        Buttons.Release(KeyCode.MouseLeft);
        Frames(1);
        Manager.SetLookAngle(yaw);
    }

    /// <summary>Metres per second.</summary>
    private void Move(float speed, float seconds)
    {
        for (float t = 0; t < seconds; t += Clock.Step)
        {
            Body.Velocity = Body.Transform.Forward * speed;
            Frames(1);
        }
    }

    [Fact]
    public void The_wheel_and_the_mouse_change_distance_and_angles()
    {
        Chase.zoomSpeed = 30;
        Chase.zoomSmoothing = 5;
        Mouse.MoveTo(new(640, 360));
        Mouse.Scroll(new(0, -2));
        Pass(2);
        Assert.InRange(Manager.ZoomDistance, 13, 16);
        Buttons.Press(KeyCode.MouseRight);
        Frames(1);
        for (int i = 0; i < 20; i++)
        {
            Mouse.MoveTo(new(640, 360 - i * 5));
            Frames(1);
        }
        Buttons.Release(KeyCode.MouseRight);
        Pass(1);
        Assert.InRange(Turn.ToEuler(Eye.Rotation).X, 15, 60);
    }

    [Fact]
    public void Each_state_returns_to_its_view()
    {
        KrCameraManager.SetCameraTarget(Cab, clearCurrentSelected: true);
        Assert.Equal(Cab, Manager.CurrentTarget);
        Machine.SetMachineState(KrMachineState.Function1);
        Assert.Equal(Around, Manager.CurrentTarget);
        KrCameraManager.SetCameraTarget(Fixed, clearCurrentSelected: true);
        Machine.SetMachineState(KrMachineState.Drive);
        Assert.Equal(Cab, Manager.CurrentTarget);
        Machine.SetMachineState(KrMachineState.Function1);
        Assert.Equal(Fixed, Manager.CurrentTarget);
        KrCameraManager.SetCameraTarget(Chase, clearCurrentSelected: true);
        Assert.Equal(Fixed, Manager.CurrentTarget);
        Assert.Contains(Logged.Messages, m => m.Text == "Selected CameraTarget is not valid!");
    }

    [Fact]
    public void A_view_chosen_after_coming_back_to_the_machine_is_kept()
    {
        Machine.DeactivateMachine();
        Drive(Machine);
        KrCameraManager.SetCameraTarget(Cab, clearCurrentSelected: true);
        Machine.SetMachineState(KrMachineState.Function1);
        Machine.SetMachineState(KrMachineState.Drive);
        Assert.Equal(Cab, Manager.CurrentTarget);
    }

    /// <summary>A mission takes the player to another machine and back, or puts his own aside for a while.</summary>
    [Fact]
    public void Each_state_keeps_its_view_while_the_player_is_elsewhere()
    {
        KrCameraManager.SetCameraTarget(Cab, clearCurrentSelected: true);
        Machine.SetMachineState(KrMachineState.Function1);
        KrCameraManager.SetCameraTarget(Fixed, clearCurrentSelected: true);
        Machine.DeactivateMachine();
        Drive(Machine);
        Assert.Equal(Fixed, Manager.CurrentTarget);
        Machine.SetObject(Place, Quaternion.Identity, SetObjectParams.ClearReset, ResetObjectType.SetPosition);
        Machine.SetMachineState(KrMachineState.Drive);
        Assert.Equal(Cab, Manager.CurrentTarget);
        Machine.SetMachineState(KrMachineState.Function1);
        Assert.Equal(Fixed, Manager.CurrentTarget);
    }

    [Fact]
    public void Distance_and_tilt_stay_when_the_machine_is_placed_elsewhere()
    {
        Manager.SetCameraTo(40, 0, 20);
        Pass(8);
        Machine.SetObject(Place + new Vector3(30, 0, 0), Turn.Euler(0, 90, 0), SetObjectParams.ResetStore, ResetObjectType.SetPosition);
        Frames(1);
        Assert.Equal(90, Yaw, 1f);
        Assert.Equal(40, Turn.ToEuler(Eye.Rotation).X, 1f);
        Assert.Equal(20, Manager.ZoomGoal);
    }

    [Fact]
    public void A_view_remembers_how_it_was_left_and_glides_back()
    {
        Manager.SetCameraTo(30, 70, 20);
        Pass(0.5f); // on its way
        KrCameraManager.SetCameraTarget(Cab, clearCurrentSelected: true);
        Pass(0.5f);
        KrCameraManager.SetCameraTarget(Chase, clearCurrentSelected: true);
        Assert.Equal(10, Manager.ZoomDistance);
        Assert.Equal((30, 70), (Manager.TargetTiltAngle, Manager.TargetLookAngle));
        Pass(20);
        Assert.Equal(20, Manager.ZoomDistance, 0.1f);
    }

    /// <summary>While driving, and at work.</summary>
    [Theory]
    [InlineData(KrMachineState.Drive)]
    [InlineData(KrMachineState.Function1)]
    public void A_short_way_of_the_mouse_turns_the_view_a_little_and_choosing_it_again_resets_it(KrMachineState state)
    {
        Machine.SetMachineState(state);
        Pass(2);
        float before = Yaw;
        Mouse.MoveTo(new(500, 300));
        Frames(1);
        Buttons.Press(KeyCode.MouseLeft);
        for (int i = 0; i <= 20; i++)
        {
            Mouse.MoveTo(new(500 + i * 10, 300));
            Frames(1);
        }
        Buttons.Release(KeyCode.MouseLeft);
        Pass(8);
        Assert.InRange(MathF.Abs(Turn.Difference(before, Yaw)), 25, 60);
        KrCameraManager.SetCameraTarget(Manager.CurrentTarget!, clearCurrentSelected: true);
        Pass(1);
        Assert.Equal(0, Turn.Difference(before, Yaw), 2f);
    }

    /// <summary>"Behind" was marked already, and choosing it changed nothing.</summary>
    [Fact]
    public void The_present_view_can_be_chosen_in_the_list_and_begins_anew()
    {
        new SceneObject("UI").Add<KrUIManager>();
        Frames(20);
        KrUIManager.CloseStartMenu();
        KrAdministration.CurrentState = KrAdministration.State.Game;
        Pass(1);
        float before = Yaw;
        Manager.SetLookAngle(70);
        Pass(5);
        Assert.Equal(70, Yaw, 2f);
        KrUIQuickSelection.ItemData entry = new(() => KrCameraManager.SetCameraTarget(Chase, clearCurrentSelected: true), Chase);
        KrUIWindowController.OpenQuickSelection([entry], KrUIQuickSelection.QuickSelectionType.Camera);
        KrUIWindowController.Instance.quickSelection!.Object.GetAllInChildren<KrUIQuickSelectionItem>().Single().ExecuteItem();
        Pass(1);
        Assert.True(entry.isSelected);
        Assert.Equal(before, Yaw, 2f);
    }

    [Fact]
    public void The_fixed_view_sits_on_its_object()
    {
        Machine.SetMachineState(KrMachineState.Function1);
        KrCameraManager.SetCameraTarget(Fixed, clearCurrentSelected: true);
        Body.Transform.SetPose(new(80, 20, 30), Turn.Euler(0, 30, 10));
        Assert.Equal(0, Vector3.Distance(Fixed.Transform.Position, Eye.Position), 0.001f);
        Assert.Equal(0, Turn.Angle(Fixed.Transform.Rotation, Eye.Rotation), 0.1f);
    }

    [Fact]
    public void The_camera_outlives_a_machine_on_which_it_hangs()
    {
        KrCameraManager.SetCameraTarget(Cab, clearCurrentSelected: true);
        Machine.Object.Destroy();
        Frames(3);
        Assert.True(KrCameraManager.CurrentCamera);
        Assert.True(KrCameraManager.CurrentCamera!.IsActiveAndEnabled);
        Assert.False(Manager.IsCurrentTargetSet);
        Assert.Empty(Logged.Errors);
    }

    [Fact]
    public void The_driver_turns_round_after_reversing_for_a_while()
    {
        KrCameraManager.SetCameraTarget(Cab, clearCurrentSelected: true);
        Buttons.Press(KeyCode.S);
        Move(-2, 1.4f);
        Assert.InRange(Yaw, -10, 10);
        Move(-2, 1.5f);
        Assert.InRange(Yaw, -155, -145);
        Buttons.Release(KeyCode.S);
        Move(3, 4);
        Assert.InRange(Yaw, -10, 10);
    }

    [Fact]
    public void At_work_the_driver_looks_after_the_tool_that_moves()
    {
        KrCameraManager.SetCameraTarget(Cab, clearCurrentSelected: true);
        Cab.machineState = KrMachineState.Function1;
        Cab.lookAtTarget = new SceneObject("tool").Add<Body>(static body => body.UseGravity = false);
        Cab.lookAtTarget.Transform.Position = Cab.Transform.Position + new Vector3(6, 0, 6);
        Pass(2);
        Assert.InRange(Yaw, -1, 1);
        Cab.lookAtTarget.Velocity = new(1, 0, -1);
        Pass(3);
        Assert.InRange(Yaw, 60, 75);
    }

    [Fact]
    public void A_state_without_views_keeps_the_last_one()
    {
        Manager.CurrentTargets[KrMachineState.Function2] = [];
        Machine.SetMachineState(KrMachineState.Function2);
        Assert.Equal("No CameraTarget is setup for MachineState: Function2", Assert.Single(Logged.Errors));
        Assert.Equal(Chase, Manager.CurrentTarget);
    }

    [Fact]
    public void The_stick_turns_the_view_while_B_is_held()
    {
        int pad = Gamepads.Connect("Pad");
        Buttons.Press(Gamepads.Code(pad, 1));
        Gamepads.MoveAxis(pad, 0, 1);
        Pass(1);
        Assert.True(KrCameraManager.CameraControllActive);
        Assert.True(MathF.Abs(Yaw) > 40);
        Buttons.Release(Gamepads.Code(pad, 1));
        Frames(1);
        Assert.False(KrCameraManager.CameraControllActive);
    }
}
