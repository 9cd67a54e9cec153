/*
 * Drives trucks, trailers and tracked machines over generated ground and checks how they move. A
 * test lays ground, places a machine, activates it with the inherited one-argument Drive, then
 * repeats a pattern: set pedals or levers, run Frames, read the body's position or speed. SpeedOf
 * gives km/h and is negative in reverse, while Body.Velocity is in m/s, hence the divisions by
 * 3.6. Later tests also build the user interface and listen to its requests, to check what a held
 * driver is told. Most limits are bands, so a change of physics or tuning may move a result
 * without breaking the behaviour meant.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.UI;

namespace Game.Tests;

public sealed class DrivingTests : DrivingFixture
{
    /// <summary>
    /// Where the coupling sits relative to the tractor's origin: 1.22 m up and 3.855 m behind it.
    /// </summary>
    private static readonly Vector3 plate = new(0, 1.22f, -3.855f);

    /// <summary>
    /// Builds a coupled pair that is ready to drive. The trailer's origin is set under the
    /// tractor's coupling point, turned with the tractor, so that the ends already meet when they
    /// are joined. With at = (0, 0, 5) and no turn, the trailer stands at z = 1.145.
    /// </summary>
    private static (KrVehicle Tractor, KrTrailer Trailer) RoadTrain(Vector3 at, Quaternion turn)
    {
        KrVehicle tractor = Tractor(at, turn);
        KrTrailer trailer = Semitrailer(at + Vector3.Transform(plate with { Y = 0 }, turn), turn);
        Drive(tractor);
        // Joining is asserted here, so that a refused coupling fails at once and not later as a
        // strange driving result.
        Assert.True(trailer.GetInChildren<KrMachineCouplingPassive>()!.ConnectCoupling(tractor.GetInChildren<KrMachineCouplingActive>()));
        return (tractor, trailer);
    }

    /// <summary>
    /// Drives along the line x = 0 for one step, and has to be called again before each step
    /// because the steering depends on where the tractor is.
    /// </summary>
    private static void Drive(KrVehicle tractor, float throttle, float brake)
    {
        Vector3 place = BodyOf(tractor).Position, ahead = tractor.MainTransform!.Forward;
        // Steers back in proportion to the distance from the line and to the heading. At x = 1 m
        // and pointing straight on, it gives -0.1, a slight turn to the left; 10 m aside it
        // reaches the full -1. The heading term damps the return, without which the tractor would
        // swing across the line.
        float steer = Math.Clamp(-0.1f * place.X - 2 * ahead.X, -1, 1);
        // Park is chosen once the throttle is released and the speed is below 1.8 km/h, which is
        // 0.5 m/s. Above that the gear stays in drive, so that braking is done by the pedal.
        Pedals(tractor, throttle, brake, steer,
            throttle == 0 && SpeedOf(tractor) < 1.8f ? KrVehicleData.GearPark : KrVehicleData.GearDrive);
    }

    [Fact]
    public void A_train_of_40_tonnes_takes_bumps_at_80_and_stops_in_a_straight_line()
    {
        // Waves 8 m long between z = 600 and 680. They are 6 cm high on the left and 3 cm on the
        // right, which makes the trailer roll. Both limits are whole multiples of 8, so the waves
        // begin and end at height 0 without a step: at z = 604 the left side is at 0.06, at 608 it
        // is back at 0.
        Ground(-1, 32, static (x, z) => z is < 600 or > 680 ? 0 : 0.03f * (1 - MathF.Cos(z * MathF.Tau / 8)) * (x < 0 ? 1 : 0.5f));
        (KrVehicle tractor, KrTrailer trailer) = RoadTrain(new(0, 0, 5), Quaternion.Identity);
        float lean = 0;
        // Runs until 20 m past the last wave. The limit of 3000 steps ends the loop for a train
        // that doesn't get there.
        for (int i = 0; i < 3000 && BodyOf(tractor).Position.Z < 700; i++)
        {
            // Full throttle up to 80 km/h, then a tenth of it, which holds the speed between 79
            // and 81 for the check below.
            Drive(tractor, SpeedOf(tractor) < 80 ? 1 : 0.1f, 0);
            Frames(1);
            // The height of the right-hand vector is the sine of the roll angle, so the limit of
            // 0.035 is about 2 degrees.
            lean = MathF.Max(lean, MathF.Abs(trailer.MainTransform!.Right.Y));
        }
        Assert.Equal(80, SpeedOf(tractor), 1f);
        Assert.True(lean < 0.035f, "the trailer leans over the bumps");

        float at = BodyOf(tractor).Position.Z;
        for (int i = 0; i < 300; i++)
        {
            Drive(tractor, 0, 1);
            Frames(1);
        }
        Vector3 stopped = BodyOf(tractor).Position;
        // From 80 km/h, or 22.2 m/s, stopping in 30 to 45 m means a mean deceleration of about 8.2
        // to 5.5 m/s². The lower limit catches brakes that grip too hard.
        Assert.InRange(stopped.Z - at, 30, 45);
        Assert.Equal(0, stopped.X, 0.5f);
        // A dot product of 0.9998 is an angle of about 1.1 degrees between tractor and trailer.
        Assert.True(Vector3.Dot(tractor.MainTransform!.Forward, trailer.MainTransform!.Forward) > 0.9998f, "it has folded");
        // The pedals are not set again here. The last call to Drive chose park, since the train
        // was slower than 1.8 km/h by then.
        Frames(500);
        Assert.True(Vector3.Distance(stopped, BodyOf(tractor).Position) < 0.001f, "it creeps");
    }

    [Fact]
    public void A_train_that_swerves_at_80_stays_on_its_wheels()
    {
        Ground(-1, 24);
        (KrVehicle tractor, KrTrailer trailer) = RoadTrain(new(0, 0, 5), Quaternion.Identity);
        // Both bodies get the speed. If the tractor alone had it, the standing trailer would jerk
        // at the coupling and spoil the measurement.
        foreach (KrMachine machine in new KrMachine[] { tractor, trailer }) BodyOf(machine).Velocity = new(0, 0, 80 / 3.6f);
        float lean = 0, fold = 1, aside = 0;
        for (int i = 0; i < 600; i++)
        {
            // A lane change and back: 60 steps straight, 50 to the right, 100 to the left, 50 to
            // the right, then straight. Left and right last equally long, so the steering adds up
            // to zero.
            Pedals(tractor, 0.5f, 0, i < 60 ? 0 : i < 110 ? 1 : i < 210 ? -1 : i < 260 ? 1 : 0);
            Frames(1);
            // For small angles the sine times 57.3 is the angle in degrees: 0.1 gives 5.7.
            lean = MathF.Max(lean, MathF.Abs(trailer.MainTransform!.Right.Y) * 57.3f);
            fold = MathF.Min(fold, Vector3.Dot(tractor.MainTransform!.Forward, trailer.MainTransform.Forward));
            aside = MathF.Max(aside, MathF.Abs(BodyOf(tractor).Position.X));
        }
        Assert.True(lean < 8, $"it leans {lean} degrees");
        // 0.95 is the cosine of about 18 degrees, the largest bend allowed between the two.
        Assert.True(fold > 0.95f, "it folds");
        // Without this, a train that ignores the wheel would pass the two checks above.
        Assert.True(aside > 2, "it does not obey");
    }

    [Theory]
    [InlineData(1, 18, 23)]
    [InlineData(0.5f, 42, 50)]
    public void Who_turns_the_wheel_fully_at_speed_is_slowed_down_to_get_round(float steer, float slowest, float fastest)
    {
        // The throttle is held down in both cases, so a loss of speed comes from the steering and
        // not from a released pedal. From 43 km/h a full turn must bring the truck down to about
        // 20, while half a turn must leave it at 42 or more.
        Ground(-1, 8);
        KrVehicle truck = Tractor(new(-40, 0, 5), plate: 13);
        Drive(truck);
        BodyOf(truck).Velocity = new(0, 0, 43 / 3.6f);
        for (int i = 0; i < 130; i++)
        {
            Pedals(truck, 1, 0, steer);
            Frames(1);
        }
        Assert.InRange(SpeedOf(truck), slowest, fastest);
    }

    [Fact]
    public void A_train_stands_on_a_slope_and_starts_there_without_rolling_back()
    {
        // The tangent of 15 degrees, 0.268, is the height gained per metre. At z = 10 the ground
        // is 2.68 m high, which is where the train is put, with its nose turned up by the same 15
        // degrees.
        float rise = MathF.Tan(15 * MathF.PI / 180);
        Ground(-2, 4, (_, z) => z * rise);
        (KrVehicle tractor, _) = RoadTrain(new(0, 10 * rise, 10), Turn.Euler(-15, 0, 0));
        // Lets the train settle on its wheels before its position is noted; otherwise the settling
        // would count as creeping.
        for (int i = 0; i < 100; i++)
        {
            Drive(tractor, 0, 0);
            Frames(1);
        }
        Vector3 stood = BodyOf(tractor).Position;
        for (int i = 0; i < 500; i++)
        {
            Drive(tractor, 0, 0);
            // A sleeping body doesn't move whatever the brakes do. Waking it before each step
            // makes the brakes hold it on their own.
            BodyOf(tractor).WakeUp();
            Frames(1);
        }
        Assert.True(Vector3.Distance(stood, BodyOf(tractor).Position) < 0.002f, "it creeps");
        float back = 0;
        for (int i = 0; i < 250; i++)
        {
            Drive(tractor, 1, 0);
            Frames(1);
            // Keeps the fastest roll backwards. It starts at 0, so forward speeds leave it alone.
            back = MathF.Min(back, SpeedOf(tractor));
        }
        Assert.InRange(back, -0.1f, 0);
        // A tractor that merely stayed parked would pass the check above, so it must also have set
        // off.
        Assert.True(SpeedOf(tractor) > 3);
    }

    [Fact]
    public void A_machine_on_tracks_turns_on_the_spot_and_obeys_its_levers()
    {
        Ground(-1, 1);
        KrVehicle excavator = Excavator(new(3, 0, 3));
        Drive(excavator);
        var tracks = (KrTrackController)excavator.machineController!;
        // The input component is switched off so that the lever values written by the test stay in
        // force. The other tests with tracks do the same.
        tracks.Get<KrTrackInput>()!.Enabled = false;
        Frames(100);
        Vector3 from = BodyOf(excavator).Position;
        // Left forward and right back turns the machine to the right, which is a positive angular
        // velocity around Y.
        tracks.leftInputValue = 1;
        tracks.rightInputValue = -1;
        Frames(100);
        // Taken after 100 steps, when the turn has built up. The loop then holds each of 600 steps
        // to this value within 0.005 rad/s, so a turn that stutters or fades fails.
        float turn = BodyOf(excavator).AngularVelocity.Y;
        Assert.InRange(turn, 0.3f, 0.55f);
        for (int i = 0; i < 600; i++)
        {
            Frames(1);
            Assert.Equal(turn, BodyOf(excavator).AngularVelocity.Y, 0.005f);
        }
        Assert.True(Vector3.Distance(from, BodyOf(excavator).Position) < 0.05f, "it wanders off");

        tracks.leftInputValue = 1;
        tracks.rightInputValue = 1;
        Frames(150);
        Assert.Equal(tracks.normalSpeed, SpeedOf(excavator), 0.1f);
        tracks.leftInputValue = 1;
        // With the right track slower the machine drives a curve to the right, turning more slowly
        // than on the spot.
        tracks.rightInputValue = 0.6f;
        Frames(100);
        Assert.InRange(BodyOf(excavator).AngularVelocity.Y, 0.1f, 0.3f);
        tracks.leftInputValue = 0;
        tracks.rightInputValue = 0;
        // Gives the tracks time to stop before position and heading are noted; what changes
        // afterwards is creeping.
        Frames(100);
        Vector3 stopped = BodyOf(excavator).Position;
        Quaternion heading = BodyOf(excavator).Rotation;
        Frames(500);
        Assert.True(
            Vector3.Distance(stopped, BodyOf(excavator).Position) < 0.001f && Turn.Angle(heading, BodyOf(excavator).Rotation) < 0.01f);
    }

    [Fact]
    public void Tracks_that_lie_only_on_their_ends_pull_as_strongly_as_whole_ones()
    {
        const float Trench = 0.75f, Gap = 3;
        // A trench 1.5 m wide and 0.5 m deep, from z = 2.25 to 3.75, lies under the middle of the
        // machine. The low wall at z = 4.1 lies under the front of the tracks, so their middle
        // carries nothing.
        Ground(-1, 1, static (_, z) => MathF.Abs(z - Gap) < Trench ? -0.5f : 0);
        Wall(new(3, 0, Gap + 1.1f), new(10, 0.25f, 0.2f));
        KrVehicle excavator = Excavator(new(3, 0, Gap));
        Drive(excavator);
        var tracks = (KrTrackController)excavator.machineController!;
        tracks.Get<KrTrackInput>()!.Enabled = false;
        Frames(100);
        float from = BodyOf(excavator).Position.Z;
        // Backwards is away from the low wall. The machine has to come more than 2 m in 300 steps
        // on the little contact its track ends have.
        tracks.leftInputValue = tracks.rightInputValue = -1;
        Frames(300);
        Assert.True(BodyOf(excavator).Position.Z < from - 2, $"it hangs after {from - BodyOf(excavator).Position.Z} m");
    }

    /// <summary>Loose earth that moves below a machine throws it up and down, and that is no way out.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(4)]
    public void Tracks_know_when_they_do_not_get_out_of_a_pit(float thrownUp)
    {
        const float Half = 3, Middle = 3;
        // A pit 2 m deep from z = 0 to 6, with the machine at its middle. Driving back, it meets
        // the edge at z = 0.
        Ground(-1, 2, static (_, z) => MathF.Abs(z - Middle) < Half ? -2 : 0);
        KrVehicle excavator = Excavator(new(3, -2, Middle));
        Drive(excavator);
        var tracks = (KrTrackController)excavator.machineController!;
        tracks.Get<KrTrackInput>()!.Enabled = false;
        tracks.leftInputValue = tracks.rightInputValue = -1;
        Frames(150);
        Assert.False(tracks.IsStuck, "it has hardly tried");
        for (int i = 0; i < 10; i++)
        {
            // Adds to the vertical speed ten times, 60 steps apart. With 4 m/s the machine moves a
            // lot but gets no further, and this must not count as progress; with 0 it is the plain
            // case.
            BodyOf(excavator).Velocity += thrownUp * Vector3.UnitY;
            Frames(60);
        }
        Assert.True(tracks.IsStuck);
        // Puts the machine on level ground beyond the pit, which ends at z = 6. From there, levers
        // at 0.3 give a low speed that must not be taken for being stuck, neither at once nor over
        // ten checks.
        excavator.SetObject(new(3, Height, 12), Quaternion.Identity, SetObjectParams.Reset, ResetObjectType.SetPosition);
        tracks.leftInputValue = tracks.rightInputValue = 0.3f;
        for (int i = 0; i < 10; i++)
        {
            Frames(50);
            Assert.False(tracks.IsStuck, "it drives slowly");
        }
    }

    /// <summary>Its driver is told to set it upright in a pit, and to drive away from a wall.</summary>
    [Theory]
    [InlineData("free", false, false)]
    [InlineData("pit", true, false)]
    [InlineData("fence", true, true)]
    public void Wheels_know_what_holds_them(string what, bool isStuck, bool isBarred)
    {
        // In the pit case the ground lies 1.5 m lower up to z = 16 and the truck, placed at z =
        // 11, runs against that edge. The fence stands at z = 15 on level ground.
        Ground(-2, 8, (_, z) => what == "pit" && z < 16 ? -1.5f : 0, KrLayer.DigableGround);
        KrVehicle truck = Tractor(new(0, what == "pit" ? -1.5f : 0, 11), plate: 0);
        if (what == "fence") Wall(new(0, 0, 15), new(10, 2.5f, 0.2f));
        Drive(truck);
        Frames(50);
        // Standing without throttle isn't being stuck, even in a pit.
        Assert.False(truck.machineController!.IsStuck, "it hasn't tried");
        for (int i = 0; i < 400; i++)
        {
            Pedals(truck, 1, 0);
            Frames(1);
        }
        // Both flags are compared together: an edge of earth holds the truck without barring it,
        // whereas a fence does both.
        Assert.Equal((isStuck, isBarred), (truck.machineController.IsStuck, truck.machineController.IsBarred));
    }

    /// <summary>
    /// Held ahead, he was told to back up; held there, too, he went on reading that. A hint for his work said to turn or push meanwhile.
    /// </summary>
    [Theory]
    [InlineData("fence", "Drive away")]
    [InlineData("two fences", "Drive away", "Recover it")]
    [InlineData("pit", "Recover it")]
    public void Who_is_held_both_ways_is_told_to_recover_the_machine(string what, params string[] expected)
    {
        TextsFixture.Lend(("hud_InTheWay", "Drive away", ""), ("hud_Stuck", "Recover it", ""), ("resetMachine", "Recover", ""));
        new SceneObject("UI").Add<KrUIManager>();
        // Lets the user interface start before its start menu is closed and the game state is set.
        Frames(20);
        KrUIManager.CloseStartMenu();
        KrAdministration.CurrentState = KrAdministration.State.Game;
        List<KrUIMessageWindow.KrUIMessageWindowData> told = [];
        KrUIWindowController.Requested += Note;
        float depth = what == "pit" ? 1.5f : 0;
        // The ground is lowered between z = 6 and 14 for the pit alone; for the fences depth is 0
        // and it stays level. The truck stands at z = 12.2, near the front edge or fence, with the
        // second fence at z = 6.4 behind it.
        Ground(-2, 8, (_, z) => z is > 6 and < 14 ? -depth : 0, KrLayer.DigableGround);
        KrVehicle truck = Tractor(new(0, -depth, 12.2f), plate: 0);
        if (what != "pit") Wall(new(0, 0, 14), new(10, 2.5f, 0.2f));
        if (what == "two fences") Wall(new(0, 0, 6.4f), new(10, 2.5f, 0.2f));
        Drive(truck);
        KrConditionDebug work = new SceneObject("Work").Add<KrConditionDebug>();
        KrActionCoach coach = work.Object.Add<KrActionCoach>(coach => coach.Parent = work);
        // A hint that competes with the advice for the driver's attention. It is marked as an aim
        // except in the case of one fence.
        coach.Tell(new KrMissionHint(new(KrText.hud_InTheWay) { IsAim = what != "fence" }, static _ => true));
        coach.StartRoutine(coach.DoAction());
        const float Glance = 0.34f; // seconds: until the next look, and while a banner fades
        float contradicted = 0;
        Push(KrVehicleData.GearDrive);
        // The hint may overlap the advice for 0.34 s at most, added up over all steps in which
        // both were showing.
        Assert.InRange(contradicted, 0, Glance);
        Assert.False(KrUIWindowController.Instance.overlayWindow.IsOpen);
        Push(KrVehicleData.GearReverse);
        // With one fence the truck gets free in reverse, so the hint for the work comes back. In
        // the other cases it is still held and the hint stays away.
        Assert.Equal(what == "fence", KrUIWindowController.Instance.overlayWindow.IsOpen);
        // The event belongs to the class and not to an object of this test, so a handler left on
        // it would outlive the test.
        KrUIWindowController.Requested -= Note;
        // Order and number count: the pit yields one message although the truck pushes both ways,
        // and two fences yield the second message after the first.
        Assert.Equal(expected, told.ConvertAll(static notice => notice.messageText));
        // Of the messages told, the last is still there while the truck is held, so "Recover it"
        // has replaced "Drive away". Once the truck is free, none is left.
        Assert.Equal(what == "fence" ? [] : [told[^1]], told.FindAll(KrUIWindowController.Has));

        void Note(KrUIWindowData notice)
        {
            if (notice is KrUIMessageWindow.KrUIMessageWindowData message) told.Add(message);
        }

        void Push(int gear)
        {
            for (int i = 0; i < 250; i++)
            {
                Pedals(truck, 1, 0, gear: gear);
                Frames(1);
                if (truck.TellsWayOut && KrUIWindowController.Instance.overlayWindow.IsOpen) contradicted += Clock.Delta;
            }
        }
    }

    /// <summary>A truck's "Drive away from it" stayed up in the crane, where that key pulls the trolley in.</summary>
    [Fact]
    public void Advice_goes_with_the_machine_that_one_leaves()
    {
        TextsFixture.Lend(("hud_InTheWay", "Drive away", ""));
        new SceneObject("UI").Add<KrUIManager>();
        Frames(20);
        KrUIManager.CloseStartMenu();
        KrAdministration.CurrentState = KrAdministration.State.Game;
        KrUIMessageWindow.KrUIMessageWindowData? told = null;
        KrUIWindowController.Requested += Note;
        Ground(-2, 8);
        KrVehicle truck = Tractor(new(0, 0, 11), plate: 0);
        Wall(new(0, 0, 15), new(10, 2.5f, 0.2f));
        Drive(truck);
        // Stops as soon as a message has come, or after 500 steps, when told is still null and the
        // next assertion fails.
        for (int i = 0; i < 500 && told is null; i++)
        {
            Pedals(truck, 1, 0, gear: KrVehicleData.GearDrive);
            Frames(1);
        }
        KrUIWindowController.Requested -= Note;
        Assert.Equal("Drive away", told?.messageText);
        // Shows that the message is up before the machine is left, so that its absence afterwards
        // is due to leaving.
        Assert.True(KrUIWindowController.Has(told!));
        truck.DeactivateMachine();
        Frames(1);
        Assert.False(KrUIWindowController.Has(told!));

        // Keeps the first message. Notices of another type become null in the cast and leave the
        // search open.
        void Note(KrUIWindowData notice) => told ??= notice as KrUIMessageWindow.KrUIMessageWindowData;
    }

    /// <summary>Players read that something was in the way, and didn't see the post.</summary>
    [Fact]
    public void A_sign_shows_what_bars_the_way()
    {
        new SceneObject("UI").Add<KrUIManager>();
        Frames(20);
        KrUIManager.CloseStartMenu();
        KrAdministration.CurrentState = KrAdministration.State.Game;
        Ground(-2, 8);
        KrVehicle truck = Tractor(new(0, 0, 11), plate: 0);
        Vector3 post = new(0.5f, 0, 15);
        Wall(post, new(0.3f, 2.5f, 0.3f));
        Drive(truck);
        // The sign is hidden at first, so inactive objects have to be searched too. Single fails
        // if there is none or more than one.
        KrUIWorldIndicator sign = Scenes.FindAll<KrUIWorldIndicator>(includeInactive: true).Single();
        for (int i = 0; i < 500 && !sign.Object.ActiveSelf; i++) Push(KrVehicleData.GearDrive);
        // Read in the step in which the sign appears. Its height is left out of the comparison; on
        // the ground it may be half a metre from the post.
        Vector3 shown = sign.Transform.Position;
        Assert.True(sign.Object.ActiveSelf);
        Assert.InRange(Vector2.Distance(new(shown.X, shown.Z), new(post.X, post.Z)), 0, 0.5f);
        for (int i = 0; i < 120; i++) Push(KrVehicleData.GearReverse);
        Assert.False(sign.Object.ActiveSelf, "it is free");

        void Push(int gear)
        {
            Pedals(truck, 1, 0, gear: gear);
            Frames(1);
        }
    }

    /// <summary>Nobody saw the corner of the fence before the machine, and for minutes nobody was told.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1.7f)]
    public void A_digger_soon_knows_that_something_bars_its_way(float aside)
    {
        const float Soon = 2;
        Ground(-1, 1);
        KrVehicle excavator = Excavator(new(3, 0, 3));
        // The block is 1 m wide. With aside = 1.7 it reaches from 1.2 to 2.2 m right of the
        // machine's middle, so a look straight ahead from there misses it.
        Wall(new(3 + aside, 0, 8), new(1, 1.3f, 1));
        Drive(excavator);
        var tracks = (KrTrackController)excavator.machineController!;
        tracks.Get<KrTrackInput>()!.Enabled = false;
        tracks.leftInputValue = tracks.rightInputValue = 1;
        // Gives the machine time to pick up speed. Without it the loop below would end at once,
        // because the speed is still under 0.1.
        Frames(50);
        for (int i = 0; i < 500 && tracks.Speed > 0.1f; i++) Frames(1);
        // Turns the two seconds allowed for noticing into steps, counted from when the machine has
        // come to a stop.
        Frames((int)(Soon / Clock.Step));
        Assert.True(tracks.IsStuck && tracks.IsBarred);
        tracks.leftInputValue = tracks.rightInputValue = -1;
        Frames(100);
        // Both flags must be cleared once the machine has backed away.
        Assert.False(tracks.IsStuck || tracks.IsBarred);
    }

    [Fact]
    public void A_rig_that_the_game_moves_at_its_work_stands_as_firmly_as_before()
    {
        Ground(-1, 1);
        KrVehicle rig = Excavator(new(3, 0, 3));
        Drive(rig);
        rig.SetMachineState(KrMachineState.Function1);
        Vector3 beside = rig.GetPosition() + Vector3.UnitX;
        // Moves the rig 1 m sideways while it is in a working state. The body must stay kinematic
        // after this and be released by the change to Drive.
        rig.SetObject(beside, rig.GetRotation(), SetObjectParams.IgnoreCenterOffset, ResetObjectType.SetPosition);
        Frames(2);
        Assert.True(BodyOf(rig).IsKinematic, "nothing pushes it away");
        rig.SetMachineState(KrMachineState.Drive);
        Assert.False(BodyOf(rig).IsKinematic, "it can drive");
    }

    [Fact]
    public void Levers_held_far_forward_engage_the_travel_stage()
    {
        Ground(-1, 4);
        KrVehicle excavator = Excavator(new(3, 0, 3));
        Drive(excavator);
        var tracks = (KrTrackController)excavator.machineController!;
        tracks.Get<KrTrackInput>()!.Enabled = false;
        tracks.travelSpeedGear = true;
        tracks.leftInputValue = 1;
        tracks.rightInputValue = 1;
        // The travel stage must not engage at once: after 490 steps the speed is still the normal
        // 4.7 km/h, and 150 steps later it has doubled to 9.4.
        Frames(490);
        Assert.Equal(4.7f, SpeedOf(excavator), 0.1f);
        Frames(150);
        Assert.Equal(9.4f, SpeedOf(excavator), 0.1f);
        tracks.rightInputValue = 0.5f;
        Frames(1);
        // Easing one lever to 0.5 brings the limit back within a single step. The limit is
        // checked, as the machine itself needs longer to slow down.
        Assert.Equal(4.7f, tracks.maxSpeed);
    }

    [Fact]
    public void An_articulated_truck_bends_to_steer_and_straightens_again()
    {
        Ground(-2, 8);
        KrVehicle dumper = Dumper(new(0, 0, -30));
        Drive(dumper);
        KrArticulatedComponent hinge = dumper.articulatedJoint!;
        for (int i = 0; i < 200; i++)
        {
            // Steers in park: the hinge has to bend while the truck stands still.
            Pedals(dumper, 0, 0, 1, KrVehicleData.GearPark);
            Frames(1);
        }
        Assert.Equal(-42, hinge.targetAngle, 1.5f);
        // The first check is on the angle asked for, this one on the angle that the joint has
        // really reached.
        Assert.Equal(hinge.targetAngle, hinge.frontJoint!.CurrentAngleX, 2f);
        Assert.True(hinge.Transform.Forward.X > dumper.MainTransform!.Forward.X + 0.4f, "the front points to the right");

        for (int i = 0; i < 300; i++)
        {
            // Full steering for 100 steps, then straight for 200, so the heading noted below is
            // taken when the steering has long been released.
            Pedals(dumper, 1, 0, i < 100 ? 1 : 0);
            Frames(1);
        }
        float heading = dumper.MainTransform.Euler.Y;
        Assert.InRange(heading, 15, 120);
        for (int i = 0; i < 200; i++)
        {
            Pedals(dumper, 0.3f, 0);
            Frames(1);
        }
        Assert.Equal(0, hinge.frontJoint.CurrentAngleX, 0.3f);
        // Once the hinge is straight, the truck must keep its heading; a remaining bend would go
        // on turning it.
        Assert.Equal(heading, dumper.MainTransform.Euler.Y, 1.5f);
        for (int i = 0; i < 300; i++)
        {
            Pedals(dumper, 0, 1);
            Frames(1);
        }
        Vector3 stopped = BodyOf(dumper).Position;
        for (int i = 0; i < 500; i++)
        {
            Pedals(dumper, 0, 0, 0, KrVehicleData.GearPark);
            BodyOf(dumper).WakeUp();
            Frames(1);
        }
        Assert.True(Vector3.Distance(stopped, BodyOf(dumper).Position) < 0.003f, "it creeps");
    }

    [Theory]
    [InlineData(3.5f, 0, 4)]
    [InlineData(9, 18, 60)]
    public void Who_lets_go_at_walking_pace_stands_soon_and_on_the_road_rolls_on(float speed, float least, float most)
    {
        Ground(-1, 8);
        KrVehicle machine = Tractor(new(0, 0, 5), Quaternion.Identity);
        // At 3.5 m/s this deceleration stops the machine in 3.5² / (2 · 2.2) = 2.8 m, within the 4
        // m allowed. At 9 m/s it has to roll at least 18 m.
        machine.GetInChildren<KrVehicleController>()!.shuntingDeceleration = 2.2f;
        Drive(machine);
        BodyOf(machine).Velocity = new(0, 0, speed);
        for (int i = 0; i < 200; i++)
        {
            Pedals(machine, 0, 0, 0);
            Frames(1);
        }
        Assert.InRange(BodyOf(machine).Position.Z - 5, least, most);
    }

    [Fact]
    public void A_hydraulic_drive_stops_its_machine_unless_it_keeps_the_speed()
    {
        Ground(-1, 8);
        // Three machines side by side with the same start speed: one without the deceleration, one
        // with it, and one with it that keeps its speed. The first is the measure for the others.
        KrVehicle[] machines = [Roll(-10, 0, false), Roll(0, 2, false), Roll(10, 2, true)];
        for (int i = 0; i < 200; i++)
        {
            foreach (KrVehicle machine in machines) Pedals(machine, 0, 0, 0);
            Frames(1);
        }
        float[] ways = [.. machines.Select(static machine => BodyOf(machine).Position.Z - 5)];
        // From 5 m/s a deceleration of 2 m/s² needs about 6 m to stop. That must be at most half
        // the way of the freely rolling machine, and the third machine must roll as far as the
        // first.
        Assert.InRange(ways[1], 2, ways[0] / 2);
        Assert.Equal(ways[0], ways[2], 0.5f);

        static KrVehicle Roll(float x, float deceleration, bool keepsSpeed)
        {
            KrVehicle machine = Tractor(new(x, 0, 5), Quaternion.Identity);
            KrVehicleController drive = machine.GetInChildren<KrVehicleController>()!;
            drive.releaseDeceleration = deceleration;
            drive.keepsSpeed = keepsSpeed;
            Drive(machine);
            // The speed is given after activation, since a machine that is off has a kinematic
            // body.
            BodyOf(machine).Velocity = new(0, 0, 5);
            return machine;
        }
    }
}
