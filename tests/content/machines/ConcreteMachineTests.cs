/*
 * Tests concrete mixers and pumps: the drum, the chute that pours, the boards that stop the wheels
 * and the boom with its hose. Theories take their machines from the catalogue by class, so a new
 * mixer or pump is tested without a change here. Most tests push an axis or set a state, let the
 * game run and then measure positions. The waits are part of the measurement, because drums, booms
 * and springs need time to settle.
 */
using System.Numerics;
using Kr;
using Kr.Content.Missions;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.UI;
using Function = Kr.UI.KrUIContextMenu.ContextMenuFunction;

namespace Content.Tests;

/// <summary>What mixers and pumps can do that other trucks can't.</summary>
public sealed class ConcreteMachineTests : FleetFixture
{
    public static TheoryData<KrMachine.MachineID> Drums =>
        Those(static machine => machine.Class is KrMachine.MachineClass.ConcreteMixer or KrMachine.MachineClass.ConcretePump);

    public static TheoryData<KrMachine.MachineID> Mixers => Those(static machine => machine.Class == KrMachine.MachineClass.ConcreteMixer);

    public static TheoryData<KrMachine.MachineID> Pumps => Those(static machine => machine.Class == KrMachine.MachineClass.ConcretePump);

    [Theory, MemberData(nameof(Drums))]
    public void A_drum_turns_while_it_holds_concrete_and_its_menu_fills_it(KrMachine.MachineID id)
    {
        KrMachine machine = Drive(id);
        KrConcreteGathererComponent holder = machine.GetInChildren<KrConcreteGathererComponent>()!;
        Transform drum = machine.GetInChildren<KrRotaryComponent>()!.Transform;
        // An empty drum stands still. The tolerance is only for rounding in the angle.
        Assert.Equal(0, Turned(drum), 1e-3f);
        holder.FillState = 0.5f;
        Assert.InRange(Turned(drum), 5, 60);

        KrSkillSystem.SkillProperties.UnlockVirtualAssistantWorker(true);
        bool isOffered = machine.ContextMenu!.GetContextItems()
            .Exists(static item => item.Function == Function.Machine_FillConcreteGatherer);
        // The skill is shared by the whole company, so it is locked again before the assertion,
        // which could otherwise end the test with it still unlocked.
        KrSkillSystem.SkillProperties.UnlockVirtualAssistantWorker(false);
        Assert.True(isOffered);
        Assert.Empty(Errors);
    }

    [Theory, MemberData(nameof(Drums))]
    public void A_full_drum_weighs_on_its_truck_which_still_gets_away(KrMachine.MachineID id)
    {
        KrMachine machine = Drive(id);
        Body body = machine.machineController!.Get<Body>()!;
        Seconds(3);
        float empty = body.Position.Y;
        machine.GetInChildren<KrConcreteGathererComponent>()!.FillState = 1;
        Seconds(4);
        // The springs must give way by 2 to 15 cm: less would mean that the load has no weight,
        // more that they can't carry it.
        Assert.InRange(empty - body.Position.Y, 0.02f, 0.15f);
        Assert.True(body.Transform.Up.Y > 0.9995f, $"it leans: {body.Transform.Up}");

        Push("ThrottleAxis", 1);
        Seconds(6);
        Push("ThrottleAxis", 0);
        Assert.True(machine.CurrentSpeed > 10, $"{machine.CurrentSpeed} km/h");
        Assert.Empty(Errors);
    }

    /// <summary>The ring on the ground is drawn straight below the end of the chute.</summary>
    [Theory, MemberData(nameof(Mixers))]
    public void Concrete_falls_from_a_chute_into_the_ring_that_marks_its_place(KrMachine.MachineID id)
    {
        KrMachine machine = Drive(id);
        KrConcretePouringComponent outlet = machine.GetInChildren<KrConcretePouringComponent>()!;
        var places = new List<Vector3>();
        // The emitter is kept in a variable, because the outlet loses its reference in the next
        // step and the test runs the emitter by itself.
        KrGrainEmitter grains = outlet.componentParticleSystem!;
        outlet.componentParticleSystem = null; // it would shut the chute over bare ground
        grains.collidesWith = Physics.AllLayers;
        grains.onHit = (_, hits) => places.AddRange(hits);
        grains.emits = true;
        Seconds(3);
        Assert.NotEmpty(places);
        // Single grains scatter, so their mean is compared, and only on the ground plane, as the
        // outlet is well above the place where they land.
        Vector3 middle = places.Aggregate(Vector3.Add) / places.Count;
        Assert.InRange(KrUtil.Distance2d(middle, outlet.Transform.Position), 0, outlet.indicatorSize);
    }

    /// <summary>It rolled through them and over the wet concrete. Whoever stands inside already gets out.</summary>
    [Theory, MemberData(nameof(Mixers))]
    public void A_mixer_stops_at_the_boards_and_its_chute_reaches_over_them(KrMachine.MachineID id)
    {
        const float Behind = 14, Deep = 4, Folded = 1.2f, FoldedOut = 2.4f; // metres
        KrMachine mixer = Drive(id);
        Vector3 middle = mixer.GetPosition() - Behind * Vector3.UnitZ;
        Slab.Box(0.25f, default, 8, Deep).Build().Transform.Position = middle;
        // The edge of the slab that faces the truck: its middle is 14 m behind and it is 4 m deep,
        // so the edge is 12 m behind the truck's starting point.
        float edge = middle.Z + Deep / 2;
        // The hindmost wheel's centre, in world z. The truck faces along z, so the lowest value is
        // the rear.
        float Rear() => mixer.machineController!.wheelState.Min(static wheel => wheel.wheelCol.Transform.Position.Z);

        Push("ThrottleAxis", -1);
        Seconds(12);
        // Backing up for twelve seconds, the rear wheels must reach the boards but not pass them,
        // and stop at most 0.8 m before.
        Assert.InRange(Rear(), edge, edge + 0.8f);
        Push("ThrottleAxis", 0);
        KrConcretePouringComponent outlet = mixer.GetInChildren<KrConcretePouringComponent>()!;
        mixer.machineComponents.OfType<KrMovementComponent>().First(static part => part.Swings).MoveToState(0.5f);
        Seconds(10);
        // Positive values reach over the boards, so the outlet has to be 1.2 m past the edge with
        // its extension folded and 2.4 m with it out.
        Assert.True(edge - outlet.Transform.Position.Z > Folded);
        outlet.Extension!.ToggleExtension();
        Seconds(8);
        Assert.True(edge - outlet.Transform.Position.Z > FoldedOut);

        // Now the truck is put down in the middle of the slab, and the same boards must let it
        // drive out forwards.
        mixer.SetObject(middle, Quaternion.Identity, SetObjectParams.Reset, ResetObjectType.SetPosition);
        Push("ThrottleAxis", 1);
        Seconds(8);
        Assert.True(Rear() > edge + 1, "it gets out again");
        Assert.Empty(Errors);
    }

    /// <summary>Of entries that share a place on the ring the last is shown. Here also whoever can have the drum filled at work.</summary>
    private static string ShownInPlaceOfFolding(KrMachine pump)
    {
        int place = pump.GetInChildren<KrAutoInputComponent>()!.contextMenuPlace;
        KrSkillSystem.SkillProperties.UnlockVirtualAssistantWorker(true);
        // The last entry with the same index is taken, as that is the one on show. With the skill
        // unlocked, the entry for filling the drum is among the candidates.
        string shown = pump.ContextMenu!.GetContextItems().FindLast(item => item.itemIndex == place)!.ToolTip;
        KrSkillSystem.SkillProperties.UnlockVirtualAssistantWorker(false);
        return shown;
    }

    /// <summary>Degrees in a second, once the drum has found its speed.</summary>
    private static float Turned(Transform drum)
    {
        Seconds(4);
        Quaternion before = drum.LocalRotation;
        Seconds(1);
        // The dot product is the cosine of half the angle: for 30 degrees it is 0.966, and twice
        // its arc cosine gives 30 again. The absolute value is needed because a quaternion and its
        // negative are the same rotation, and the clamp because rounding above 1 would give NaN.
        // The result can't exceed 180, so faster turning would be misread.
        return 2 * float.RadiansToDegrees(MathF.Acos(Math.Clamp(MathF.Abs(Quaternion.Dot(before, drum.LocalRotation)), 0, 1)));
    }

    [Theory, MemberData(nameof(Pumps))]
    public void A_boom_reaches_out_without_wagging_and_its_hose_hangs_down(KrMachine.MachineID id)
    {
        KrMachine pump = Drive(id);
        pump.CycleThroughMachineStates();
        Seconds(16);
        Assert.Equal((true, KrMachineState.Function1), (pump.isStabilized, pump.currentMachineState));
        Assert.Equal(KrText.foldBoom.Translate(), ShownInPlaceOfFolding(pump));
        // The first arm is raised before the others unfold, which gives them room above the truck.
        Part("PumpArm1").MoveToState(0.8f);
        Seconds(14);
        Part("PumpArm2").MoveToState(0.6f);
        Part("PumpArm3").MoveToState(0.6f);
        Seconds(14);
        KrHingeLockComponent hose = pump.GetInChildren<KrHingeLockComponent>()!;
        pump.GetInChildren<KrConcretePouringComponent>()!.hose = null; // it would hold the hose until it pours
        hose.LockHinge(false);
        KrMovementComponent turret = Part("Turret");
        foreach (float turn in new[] { 1, -1, 0.3f })
        {
            Push(turret.inputAxis, turn);
            Seconds(4);
            Push(turret.inputAxis, 0);
            Seconds(1);
            // This is the sine of the angle between the last arm and the plane in which the boom
            // should lie, so 0.02 allows a little over one degree after the turret has stopped.
            float aside = Vector3.Dot(Part("PumpArm3").Transform.Forward, turret.Transform.Right);
            Assert.True(MathF.Abs(aside) < 0.02f, $"the last arm stands {float.RadiansToDegrees(aside)} degrees aside");
        }
        Seconds(6);
        // A hose that hangs straight down has -1 here, and -0.95 allows about 18 degrees.
        Assert.True(hose.Transform.Forward.Y < -0.95f, $"the hose hangs along {hose.Transform.Forward}");
        Vector3 rest = hose.Transform.Position;
        Seconds(2);
        // Hanging down isn't enough: within two seconds the hose's upper end may move by no more
        // than 1 cm, which a swaying boom would exceed.
        Assert.Equal(0, Vector3.Distance(rest, hose.Transform.Position), 0.01f);
        Assert.Empty(Errors);

        KrMovementComponent Part(string name) => pump.machineComponents.OfType<KrMovementComponent>().Single(p => p.Name == name);
    }

    /// <summary>The second arm comes down against a house. Its driver is told why it stops, and with which control it comes free.</summary>
    [Theory, InlineData(8, 0.7f), InlineData(5, 0.95f)]
    public void A_boom_that_leans_on_a_wall_still_moves_along_it_and_comes_free_as_told(float away, float raised)
    {
        KrMachine pump = Drive(KrMachine.MachineID.Torrick_Delta_BR_ConcretePump);
        pump.CycleThroughMachineStates();
        Seconds(16);
        KrBoomGuide guide = pump.GetInChildren<KrBoomGuide>()!;
        // The guide lists its parts from the truck outwards, so the first three are the turret and
        // the two arms next to it.
        KrMovementComponent turret = guide.parts[0], first = guide.parts[1], second = guide.parts[2];
        List<string> told = [];
        KrUIWindowController.Requested += Note;
        Push(second.inputAxis, 1);
        Seconds(1.5f);
        Push(second.inputAxis, 0);
        // With the first arm still down, the second must refuse and name the control of the first,
        // and say so only once.
        Assert.Equal([KrText.boomFirstArm.Translate(first.PictureOfControl(extends: true))], told);
        told.Clear();

        first.MoveToState(raised);
        Seconds(14);
        turret.MoveToState(0.5f);
        Seconds(25);
        // The box is 10 m deep and its centre is 5 m beyond the distance given, so its near wall
        // stands exactly that far from the turret: for 8, it reaches from 8 to 18 m.
        Vector3 house = turret.Transform.Position + new Vector3(0, 10, away + 5);
        new SceneObject("house").Add<BoxCollider>(walls =>
        {
            walls.Center = house;
            walls.Size = new(40, 30, 10);
        });
        // The second arm is pushed long enough to come down against the wall and be stopped there.
        Push(second.inputAxis, 1);
        Seconds(14);
        Push(second.inputAxis, 0);
        Seconds(0.1f);
        KrUIWindowController.Requested -= Note;
        Assert.NotNull(second.Touch);
        // The way out is a part and the direction in which to move it. The message must show that
        // very control, so that advice and solution agree.
        var (part, extends) = guide.FindWayOut()!.Value;
        Assert.Contains(KrText.boomTouches.Translate(part.PictureOfControl(extends)), told);

        float before = turret.state;
        Push(turret.inputAxis, 1);
        Seconds(1);
        Push(turret.inputAxis, 0);
        // Touching the wall must not lock the turret, which still turns a little along it.
        Assert.True(turret.state - before > 0.002f, $"it turned from {before} to {turret.state}");
        // The test does what the driver was told, for one second, after which the guide must find
        // nothing left to escape from.
        Push(part.inputAxis, extends ? 1 : -1);
        Seconds(1);
        Push(part.inputAxis, 0);
        Seconds(0.1f);
        Assert.Null(guide.FindWayOut());

        void Note(KrUIWindowData window) => told.Add(((KrUIMessageWindow.KrUIMessageWindowData)window).messageText);
    }
}
