/*
 * Checks the way from the player's controls to the machine: steering, the single pedal, cruise
 * control, forced limits and the levers of a tracked machine. The constructor puts a tractor on
 * flat ground with its input switched on, Press sets the virtual axes, and Frames lets the input
 * turn them into channel values and motion. Axes keep their value between frames, so a pedal stays
 * pressed until the next Press. The expected numbers count 50 frames as one second.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;

namespace Game.Tests;

public sealed class DrivingInputTests : DrivingFixture
{
    private readonly KrVehicle tractor;
    private readonly KrVehicleData data;

    public DrivingInputTests()
    {
        Ground(-2, 12);
        tractor = Tractor(new(0, 0, 0), plate: 0);
        // The fixture builds the tractor with its input off, and here the input itself is
        // examined.
        tractor.machineInput!.Enabled = true;
        data = tractor.machineController!.data;
        Drive(tractor);
    }

    public override void Dispose()
    {
        // The virtual axes and the accelerometer are static and would otherwise carry over into
        // the next test.
        Press(0, 0);
        Accelerometer.Set(default);
        base.Dispose();
        GC.SuppressFinalize(this);
    }

    /// <summary>
    /// A positive pedal accelerates and a negative one brakes or reverses. Press(0) also centres
    /// the steering, because "steer" falls back to zero.
    /// </summary>
    private static void Press(float pedal, float steer = 0)
    {
        KrInputManager.VirtualInput.SetAxis("ThrottleAxis", pedal);
        KrInputManager.VirtualInput.SetAxis("SteerAxis", steer);
    }

    private int Gear => data[KrInputChannel.AutomaticGear];

    /// <summary>
    /// The expected values are 0.5 to the power of 1, 2 and 3 for slider sensitivities 10, 5 and 0,
    /// with the sign kept. Tilt at 10 already has the square, 0.25.
    /// </summary>
    [Theory]
    [InlineData(KrGameSettings.KrSteeringModel.Slider, 10, 0.5f, 0.5f)]
    [InlineData(KrGameSettings.KrSteeringModel.Slider, 5, 0.5f, 0.25f)]
    [InlineData(KrGameSettings.KrSteeringModel.Slider, 0, -0.5f, -0.125f)]
    [InlineData(KrGameSettings.KrSteeringModel.Tilt, 10, -0.5f, -0.25f)]
    public void Steering_is_finer_around_the_middle(KrGameSettings.KrSteeringModel model, int sensitivity, float axis, float steer)
    {
        Accelerometer.Set(-Vector3.UnitY); // it can be tilted
        KrGameSettings.DataInstance.steeringModel = model;
        KrGameSettings.DataInstance.steeringSensitivity = sensitivity;
        Press(0, axis);
        // Long enough for the wheel to arrive, since it follows the axis at a limited pace.
        Frames(60);
        Assert.Equal(steer, tractor.machineInput!.SteerInput, 0.001f);
        Assert.Equal(steer * 10000, data[KrInputChannel.Steer], 1f);
    }

    [Fact]
    public void The_steering_wheel_turns_at_its_own_pace()
    {
        KrMachineInput input = tractor.machineInput!;
        // Outwards the wheel turns by 1 a second, so half a second gives 0.5; back across the
        // middle, 0.2 s at 2.5 a second takes that 0.5 away again.
        Press(0, 1);
        Frames(25);
        Assert.Equal(0.5f, input.SteerInput, 0.03f);
        Press(0, -1);
        Frames(10);
        Assert.Equal(0, input.SteerInput, 0.03f);                        // 2.5 a second across the middle
        Press(0, 1);
        // A full second brings it to 1; the 0.4 s after letting go then take off 0.6.
        Frames(50);
        Press(0);
        Frames(20);
        Assert.Equal(0.4f, input.SteerInput, 0.05f);                     // 1.5 a second by itself
    }

    [Fact]
    public void Who_shunts_steers_fast_and_who_drives_on_a_road_calmly()
    {
        KrMachineInput input = tractor.machineInput!;
        // At the plain pace 0.4 s would give 0.4; the factor 2.5 raises that to full lock.
        input.shuntingFactor = 2.5f;
        Press(0, 1);
        Frames(20);
        Assert.True(input.SteerInput > 0.9f, $"{input.SteerInput} after 0.4 s");
        Press(0);
        Frames(50);
        // About 47 km/h, turned into the tractor's own direction so that it drives straight ahead.
        // The same 0.4 s must now give roughly the plain 0.4, without the factor.
        BodyOf(tractor).Velocity = Vector3.Transform(new(0, 0, 13), BodyOf(tractor).Rotation);
        Frames(2);
        Press(0, 1);
        Frames(20);
        Assert.InRange(input.SteerInput, 0.3f, 0.55f);
    }

    [Fact]
    public void A_stick_that_turns_the_camera_does_not_steer()
    {
        AddInputAndCamera();
        HoldCameraButton(true);
        Press(0, 1);
        Frames(50);
        Assert.Equal(0, tractor.machineInput!.SteerInput);

        // The axis is still at 1, so steering has to resume without a new press.
        HoldCameraButton(false);
        Frames(50);
        Assert.True(tractor.machineInput.SteerInput > 0.5f, "it steers again");
    }

    [Fact]
    public void One_pedal_drives_brakes_and_reverses()
    {
        Frames(5);
        Assert.Equal(KrVehicleData.GearPark, Gear);
        Press(1);
        Frames(200);
        Assert.Equal(KrVehicleData.GearDrive, Gear);
        Assert.True(SpeedOf(tractor) > 15);
        // The same pedal position means two things: full brake in Drive while the tractor rolls
        // forward, then full throttle in Reverse once it has stopped.
        Press(-1);
        Frames(10);
        Assert.Equal((KrVehicleData.GearDrive, 10000, 0), (Gear, data[KrInputChannel.Brake], data[KrInputChannel.Throttle]));
        Assert.True(tractor.IsBraking);
        Frames(300);
        Assert.Equal((KrVehicleData.GearReverse, 0, 10000), (Gear, data[KrInputChannel.Brake], data[KrInputChannel.Throttle]));
        Assert.True(tractor.IsInReverse && SpeedOf(tractor) < -4);
        // Mirrored: pressing forward while backing up brakes first and leaves the gear in Reverse.
        Press(1);
        Frames(5);
        Assert.Equal((KrVehicleData.GearReverse, 10000), (Gear, data[KrInputChannel.Brake]));
        Press(0);
        Frames(500);
        Assert.Equal(KrVehicleData.GearPark, Gear);
        Assert.True(tractor.machineController!.IsHeld);
    }

    [Fact]
    public void A_careful_driver_must_release_the_brake_to_reverse()
    {
        KrGameSettings.DataInstance.releaseBrakeToReverse = true;
        Press(1);
        Frames(100);
        // Holding the brake for four seconds stops the tractor but must not change the gear. It
        // takes a release and a second press to reverse.
        Press(-1);
        Frames(200);
        Assert.Equal(KrVehicleData.GearDrive, Gear);
        Assert.Equal(0, SpeedOf(tractor), 0.1f);
        Press(0);
        Frames(5);
        Press(-1);
        Frames(5);
        Assert.Equal(KrVehicleData.GearReverse, Gear);
    }

    [Fact]
    public void Cruise_control_holds_the_speed_until_the_brake()
    {
        tractor.ToggleCruiseControl(false);
        Assert.False(tractor.machineInput!.cruiseControl);               // too slow
        Press(1);
        while (SpeedOf(tractor) < 40) Frames(1);
        Press(0);
        tractor.ToggleCruiseControl(false);
        Frames(300);
        Assert.Equal(40, SpeedOf(tractor), 2f);
        // A tenth of the brake is enough, and it takes effect within one frame.
        Press(-0.1f);
        Frames(1);
        Assert.False(tractor.machineInput.cruiseControl);
    }

    [Fact]
    public void A_driver_who_wants_cruise_control_keeps_the_speed_at_which_he_lets_go()
    {
        KrGameSettings.CruiseControl = true;
        // The second round shows that the speed to hold is taken anew at each release: 35 replaces
        // 20.
        foreach (float speed in new[] { 20f, 35f })
        {
            Press(1);
            while (SpeedOf(tractor) < speed) Frames(1);
            Press(0);
            Frames(300);
            Assert.Equal(speed, SpeedOf(tractor), 2f);
        }
        Press(-1);
        Frames(10);
        Press(0);
        Frames(10);
        Assert.False(tractor.machineInput!.cruiseControl);
    }

    /// <summary>With a mouse one holds either the accelerator or the steering wheel.</summary>
    [Fact]
    public void Whoever_leaves_the_accelerator_for_the_wheel_keeps_his_speed_while_he_holds_that()
    {
        const float Speed = 30;
        Press(1);
        while (SpeedOf(tractor) < Speed) Frames(1);
        Press(0);
        // One second may pass between the release and the grip on the wheel, and the speed of the
        // release is still the one that is kept.
        Frames(50);
        tractor.HoldWheel(true);
        Frames(400);
        Assert.Equal(Speed, SpeedOf(tractor), 2f);
        tractor.HoldWheel(false);
        Frames(300);
        float rollsOut = SpeedOf(tractor);
        Assert.True(rollsOut < Speed - 4, $"{rollsOut}");
        // By now the release is too long ago, so gripping the wheel must not bring back the 30
        // km/h.
        tractor.HoldWheel(true);
        Frames(200);
        Assert.True(SpeedOf(tractor) < rollsOut + 2, "he left the accelerator long ago");
        Press(-1);
        Frames(20);
        Press(0);
        float braked = SpeedOf(tractor);
        Frames(200);
        Assert.True(SpeedOf(tractor) <= braked, "after braking nothing drives on by itself");
    }

    /// <summary>It rolled on into the next wall while its driver still thought of what he had read.</summary>
    /// <param name="speed">It backs up slowly.</param>
    [Theory, InlineData(15, false), InlineData(-10, false), InlineData(15, true)]
    public void A_machine_that_rolls_stops_after_a_window_unless_its_driver_goes_on(float speed, bool drivesOn)
    {
        // The sign chooses the direction: for -10 the pedal is pressed backwards, and the loop
        // compares magnitudes.
        Press(MathF.Sign(speed));
        while (MathF.Abs(SpeedOf(tractor)) < MathF.Abs(speed)) Frames(1);
        Press(0);
        // Pausing and resuming stands for a window that was opened and closed. After it the
        // rolling machine has to brake by itself within three seconds, unless the pedal has been
        // pressed again since.
        KrAdministration.SetGamePaused(true);
        Frames(5);
        KrAdministration.SetGamePaused(false);
        if (drivesOn)
        {
            Press(MathF.Sign(speed));
            Frames(50);
            Press(0);
        }
        Frames(150);
        if (drivesOn) Assert.True(SpeedOf(tractor) > speed - 5, $"{SpeedOf(tractor)}");
        else Assert.Equal(0, SpeedOf(tractor), 0.5f);
    }

    [Fact]
    public void Whoever_holds_the_wheel_at_high_speed_slows_down_to_what_one_steers_by_mouse()
    {
        Press(1);
        Frames(50);
        // 65 km/h, given directly as a velocity in m/s along the tractor's direction.
        BodyOf(tractor).Velocity = Vector3.Transform(new(0, 0, 65 / 3.6f), BodyOf(tractor).Rotation);
        Frames(10);
        Press(0);
        tractor.HoldWheel(true);
        Frames(500);
        Assert.Equal(50, SpeedOf(tractor), 3f);
    }

    [Fact]
    public void Forced_brakes_and_speed_limits_win_over_the_pedal()
    {
        Press(1);
        Frames(150);
        tractor.SpeedLimit = 10;
        for (int i = 0; i < 200; i++)
        {
            // Limit and forced brake are requested again before each frame. The pedal stays
            // pressed throughout, so it is the requests alone that hold the tractor back.
            tractor.SpeedLimit = 10;
            Frames(1);
        }
        Assert.Equal(9, SpeedOf(tractor), 2f);
        // Zero lifts the limit, which leaves the forced brake as the one thing that acts on the
        // tractor.
        tractor.SpeedLimit = 0;
        for (int i = 0; i < 100; i++)
        {
            tractor.ForceBrake = true;
            Frames(1);
        }
        Assert.Equal(0, SpeedOf(tractor), 0.1f);
        Assert.Equal(0, data[KrInputChannel.Throttle]);
        Frames(150);
        Assert.True(SpeedOf(tractor) > 5);                               // nobody asked any more
    }

    [Fact]
    public void Levers_or_triggers_drive_the_tracks()
    {
        KrVehicle excavator = Excavator(new(10, 0, 10));
        var tracks = (KrTrackController)excavator.machineController!;
        KrTrackInput input = tracks.Get<KrTrackInput>()!;
        Drive(excavator);
        KrInputBehaviour controls = KrInputManager.VirtualInput;
        controls.SetAxis("Trigger Left", 1);
        controls.SetAxis("Bumper Right", 0.5f);
        Frames(1);
        // The trigger pushes its track forward and the bumper pulls it back, hence -0.5 on the
        // right. One side is read from the input and the other from the controller, which shows
        // that the value is passed on.
        Assert.Equal((1, -0.5f), (input.LeftTrackValue, tracks.rightInputValue));
        // The trigger and the bumper are still held, so the levers have to win over them.
        controls.SetAxis("TrackLeft", -1);
        controls.SetAxis("TrackRight", -1);
        Frames(50);
        Assert.Equal((-1, -1), (input.LeftTrackValue, input.RightTrackValue));
        Assert.True(excavator.IsInReverse && SpeedOf(excavator) < -3);
        // Dispose resets the pedal and steering axes but not these four.
        foreach (string name in new[] { "TrackLeft", "TrackRight", "Trigger Left", "Bumper Right" }) controls.SetAxis(name, 0);
    }

    /// <summary>
    /// With both levers forward the difference decides: 1 and 0.6 give 55 * 0.4 = 22 degrees on the
    /// left, and equal levers give none.
    /// </summary>
    [Theory]
    [InlineData(1, 0, 55, 0)]
    [InlineData(0, 1, 0, -55)]
    [InlineData(1, 1, 0, 0)]
    [InlineData(1, -0.5f, 55, -27.5f)]
    [InlineData(1, 0.6f, 22, 0)]
    public void Track_wheels_point_along_the_turn(float left, float right, float leftAngle, float rightAngle)
    {
        KrVehicle excavator = Excavator(new(10, 0, 10));
        var tracks = (KrTrackController)excavator.machineController!;
        tracks.Get<KrTrackInput>()!.Enabled = false;
        Drive(excavator);
        tracks.leftInputValue = left;
        tracks.rightInputValue = right;
        Frames(1);
        // Wheels 0 to 3 are on the left from front to back, 4 to 7 on the right. Front and rear
        // turn opposite ways and the inner pairs half as far: 22 gives 22, 11, -11 and -22.
        float[] pattern = [1, 0.5f, -0.5f, -1];
        for (int i = 0; i < 8; i++)
            Assert.Equal(pattern[i % 4] * (i < 4 ? leftAngle : rightAngle), tracks.wheelState[i].wheelCol.SteerAngle, 0.01f);
    }
}
