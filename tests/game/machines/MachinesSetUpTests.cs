/*
 * Checks how a machine and its parts are put together: the order of the set-up, faulty templates,
 * control of a shared body, touch controls, stored offsets and tools that join later. Parts of the
 * fixture write what happens to them into Told, and TellFrame gives what they tell during a frame,
 * so an order of calls can be compared as a list. Faults are read from Logged. A newly built
 * machine is frozen in state Off, so tests that need its parts to step call Drive first.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.UI;

namespace Game.Tests;

public sealed class MachinesSetUpTests : MachinesFixture
{
    [Fact]
    public void Parts_are_set_up_in_their_order_and_the_machine_then_stands_frozen()
    {
        KrVehicle machine = Excavator((_, chassis) => Add<Part>(chassis, "seat", KrMachineState.Always, part => part.componentOrder = 5));

        // A phase goes through all the parts before the next one begins: set-up, switch to Off,
        // release. The seat leads in each because of its order 5.
        Assert.Equal(["seat init", "levers init", "boom init", "seat Drive > Off", "levers Drive > Off", "boom Drive > Off",
            "seat free", "levers free", "boom free"], Told);
        // The seat's Always adds no state of its own; what can be chosen comes from the parts for
        // Drive and Function1.
        Assert.Equal(KrMachineState.Drive | KrMachineState.Function1, machine.availableStates);
        Assert.Equal(KrMachineState.Off, machine.currentMachineState);
        Assert.False(machine.IsActive);
        Assert.All(machine.Object.GetAllInChildren<Body>(), body => Assert.True(body.IsKinematic));
        Assert.Empty(TellFrame());
        Assert.Empty(Logged.Errors);
    }

    [Fact]
    public void Faults_of_a_template_are_told_and_the_rest_still_works()
    {
        KrVehicle machine = Build<KrVehicle>(KrMachine.MachineID.KR_SUV, KrMachineDriveType.Undefined, (machine, chassis) =>
        {
            machine.machineTrigger = null;
            Add<Part>(chassis, "forgotten", KrMachineState.Undefined);
            Add<Broken>(chassis, "broken", KrMachineState.Drive);
            Add<Part>(chassis, "radio", KrMachineState.Drive);
        });
        // The errors are copied before driving and compared afterwards: a fault may be told during
        // set-up, but not again while the machine runs.
        string[] errors = [.. Logged.Errors];

        Assert.Contains("DriveType is undefined. That's not good.", errors);
        Assert.Contains("MachineState of Part not set! Please fix this! ", errors);
        Assert.Contains(errors, text => text.Contains("no fuse"));
        Assert.Contains(errors, text => text.Contains("No vehicle controller script found"));
        Assert.Contains(Logged.Messages, entry => entry.Text == "The machineTrigger is not assigned. Fix this!");
        // Without a trigger the caller gets a fixed value instead of an exception.
        Assert.Equal(new KrBounds(Vector3.One, Vector3.Zero), machine.GetMachineTriggerBounds(true, false));

        Drive(machine);
        // The radio steps although another part threw during set-up. The part without a state is
        // left out.
        Assert.Equal(["radio step", "radio"], TellFrame());
        Assert.Equal(errors, Logged.Errors);
    }

    /// <summary>
    /// Throws during set-up. Its text has to turn up in the log, which shows that the exception was
    /// caught there and didn't end the building of the machine.
    /// </summary>
    private sealed class Broken : KrMachineComponent
    {
        public override void InitComponent() => throw new InvalidOperationException("no fuse");
    }

    /// <summary>
    /// The second part gets the body only if its states don't overlap those of the first. Drive and
    /// Function1 don't; Active covers Function1, so there the body stays with the first.
    /// </summary>
    [Theory]
    [InlineData(KrMachineState.Drive, KrMachineState.Drive, false)]
    [InlineData(KrMachineState.Drive, KrMachineState.Function1, true)]
    [InlineData(KrMachineState.Active, KrMachineState.Function1, false)]
    public void Of_two_parts_on_one_object_the_first_rules_the_body_in_the_states_they_share(
        KrMachineState first, KrMachineState second, bool secondRulesToo)
    {
        Part other = null!;
        KrVehicle machine = Excavator((_, chassis) =>
        {
            Part drum = Add<Part>(chassis, "drum", first);
            drum.Object.Add<Body>();
            other = drum.Object.Add<Part>(part =>
            {
                part.machineState = second;
                part.componentOrder = 40;
            });
        });

        // Get finds the first Part on the object, which is the drum, even when called on the
        // second.
        Assert.True(other.Get<Part>()!.ControlsRigidbody);
        Assert.Equal(secondRulesToo, other.ControlsRigidbody);

        // A claim takes the body from the other part on the same object, but the machine's
        // controller keeps control of its own.
        other.ClaimRigidbodyControl();
        Assert.Equal([other], other.Object.GetAll<Part>().Where(part => part.ControlsRigidbody));
        Assert.True(machine.machineController!.ControlsRigidbody);
    }

    [Fact]
    public void Touch_controls_suit_what_the_machine_moves_on()
    {
        const KrUIVirtualInput.InputElement levers = KrUIVirtualInput.InputElement.Slider_TrackLeft;
        const KrUIVirtualInput.InputElement wheel = KrUIVirtualInput.InputElement.Slider_Steer;

        Assert.True(Excavator().inputContainer!.IsInputActive(KrMachineState.Drive, levers));
        Assert.False(Excavator().inputContainer!.IsInputActive(KrMachineState.Drive, wheel));
        Assert.True(Truck().inputContainer!.IsInputActive(KrMachineState.Drive, wheel));
        Assert.False(Trailer().inputContainer!.IsInputActive(KrMachineState.Drive, wheel | levers));
    }

    [Fact]
    public void A_moved_part_finds_its_place_on_the_machine_again()
    {
        KrVehicle machine = Excavator();
        Part boom = machine.Object.GetAllInChildren<Part>().Single(part => part.Name == "boom");
        Transform main = machine.MainTransform!;
        Vector3 rest = main.ToLocalPoint(boom.Transform.Position);

        // Two sets of offsets are kept: that of the set-up and the one stored here, which mustn't
        // overwrite the first.
        boom.Transform.SetPose(new(60, 20, 60), Turn.Euler(0, 90, 0));
        boom.CalculateComponentOffsets(initialOffsets: false);
        Vector3 raised = main.ToLocalPoint(boom.Transform.Position);
        // Both the machine and the boom are moved away, so the boom can get back only if its
        // stored offset is applied to the machine's new pose.
        main.SetPose(new(100, 5, 30), Turn.Euler(0, 45, 0));
        boom.Transform.Position = Vector3.Zero;

        boom.RestoreComponentOffsets(initialOffsets: false);
        Assert.True(Vector3.Distance(raised, main.ToLocalPoint(boom.Transform.Position)) < 0.001f);
        boom.RestoreComponentOffsets(initialOffsets: true);
        Assert.True(Vector3.Distance(rest, main.ToLocalPoint(boom.Transform.Position)) < 0.001f);
        // A quaternion and its negative are the same turn, hence the absolute value; near 1 means
        // that the boom is aligned with the machine again.
        Assert.True(MathF.Abs(Quaternion.Dot(boom.Transform.Rotation, main.Rotation)) > 0.9999f);
    }

    [Fact]
    public void A_tool_joins_the_machine_at_the_end_of_the_frame_and_leaves_it_again()
    {
        KrVehicle machine = Excavator();
        // Driving resumes the last active state. In Function1 both the boom and the drill have
        // work to do, so they show up in the frames below.
        machine.lastActiveState = KrMachineState.Function1;
        Drive(machine);
        Part drill = Add<Part>(new SceneObject("tool"), "drill", KrMachineState.Function1);
        Told.Clear();

        machine.ConnectComponents([drill], null, Vector3.Zero, Quaternion.Identity);
        // Joining is put off until the frame ends, so a caller has to let a frame pass before the
        // tool is set up.
        Assert.Empty(Told);
        Frames(1);
        Assert.Contains("drill init", Told);
        Assert.Equal(["drill step", "boom step", "drill", "boom"], TellFrame());

        machine.DisconnectComponents([drill]);
        Frames(1);
        Assert.Equal(["boom step", "boom"], TellFrame());
        Assert.True(drill.isDisconnected && !drill.isInitialized);
        Assert.Equal(-1, machine.HasComponent(typeof(Leg)));
    }
}
