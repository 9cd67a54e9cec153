/*
 * Runs machines in a simulated world and checks parts that something else moves: scissor arms
 * under a tipping bed, the rods of a mast, a rear guard, a pump's flap and a planer's belt. Each
 * test gets its machine from the base fixture, finds the parts by name or component type, gives an
 * order to the part that leads, lets simulated seconds pass and measures the one that follows. An
 * order takes effect over those seconds, so a wait has to stand between it and its check. The
 * tests share no fields, just the small helpers at the end.
 */
using System.Numerics;
using Kr;
using Kr.Content.Modelling;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Shading;
using Function = Kr.UI.KrUIContextMenu.ContextMenuFunction;

namespace Content.Tests;

/// <summary>Rods, arms and belts that have no lever of their own go along with what they push, hold or carry.</summary>
public sealed class FollowerTests : FleetFixture
{
    [Theory, InlineData(KrMachine.MachineID.DROVIK_VS_D31_DumperCrane), InlineData(KrMachine.MachineID.CV_K88_Dumper)]
    public void Scissors_below_a_tipping_body_stay_joined_and_below_its_floor(KrMachine.MachineID id)
    {
        KrMachine truck = Drive(id);
        KrMovementComponent bed = Part(truck, "Bed");
        Transform lower = Find(truck, "ScissorsLower"), upper = Find(truck, "ScissorsUpper"), knee = lower.GetChild(0);
        // Measured in the resting pose, this is the reach that the upper arm must keep in every
        // later state, as the arms can't stretch.
        float length = Vector3.Distance(upper.Position, knee.Position);
        float steepest = 0;
        // The closing 0 brings the bed down again, so that the last assertion finds the arms in
        // their resting pose.
        foreach (float state in new[] { 0.15f, 0.5f, 1, 0 })
        {
            bed.MoveToState(state);
            // Each state gets at most 100 × 0.1 = 10 seconds, fewer when the bed arrives sooner.
            for (int i = 0; i < 100 && bed.IsAutoMoving; i++) Seconds(0.1f);
            Seconds(0.2f);
            Vector3 way = knee.Position - upper.Position;
            Assert.Equal(length, way.Length(), 0.01f);
            // A dot product of 0.9995 between unit vectors allows about 1.8 degrees between the
            // upper arm and the way to the knee.
            Assert.True(Vector3.Dot(upper.Forward, Vector3.Normalize(way)) > 0.9995f, $"{state}: the upper arm misses the lower one");
            Assert.True(bed.Transform.ToLocalPoint(knee.Position).Y < 0.1f, $"{state}: the knee sticks through the floor");
            steepest = MathF.Max(steepest, lower.Forward.Y);
        }
        // The height of a unit vector is the sine of its slope: 0.7 is about 44 degrees, and the
        // 0.1 below about 6.
        Assert.True(steepest > 0.7f, $"the arms never unfold: {steepest}");
        Assert.True(MathF.Abs(lower.Forward.Y) < 0.1f, $"they don't lie down again: {lower.Forward}");
        Assert.Empty(Errors);
    }

    [Fact]
    public void The_rods_of_a_forklift_push_its_mast_up()
    {
        KrMachine lift = Drive(KrMachine.MachineID.Ferrod_F80);
        KrMovementComponent mast = Part(lift, "InnerMast");
        Transform rods = Find(lift, "LiftRods");
        // Rods and mast may start at different heights, so the test compares their offset before
        // and after: it stays the same if both rise equally.
        float before = rods.LocalPosition.Y - mast.Transform.LocalPosition.Y;
        mast.MoveToState(0.8f);
        Seconds(12);
        Assert.True(rods.LocalPosition.Y > 1.4f, $"the rods are at {rods.LocalPosition.Y}");
        Assert.Equal(before, rods.LocalPosition.Y - mast.Transform.LocalPosition.Y, 0.01f);
    }

    [Theory, InlineData(KrMachine.MachineID.DROVIK_VS_AM12_AsphaltDumper), InlineData(KrMachine.MachineID.Torrick_Ridge_Sundrel_Dumper)]
    public void The_rear_guard_folds_away_before_the_load_comes(KrMachine.MachineID id)
    {
        KrMachine truck = Drive(id);
        KrMovementComponent bed = Part(truck, "Bed");
        Transform guard = Find(truck, "RearGuard");
        // Folding counts as a negative pitch, hence the sum below: at 0.3 a pitch of -79 gives -79
        // + 80 = 1, within the 3 degrees allowed.
        foreach ((float state, float folded) in new[] { (0f, 0f), (0.3f, 80f), (0f, 0f) })
        {
            bed.MoveToState(state);
            Seconds(8);
            Assert.True(MathF.Abs(Pitch(guard) + folded) < 3, $"{bed.state}: {Pitch(guard)}");
        }
        Push("ThrottleAxis", 1);
        Seconds(5);
        Push("ThrottleAxis", 0);
        Assert.True(truck.CurrentSpeed > 10, $"{truck.CurrentSpeed} km/h");
        // On the move the guard may swing a little, so this range is wider than the one at rest.
        Assert.InRange(Pitch(guard), -8f, 4f);
        Assert.Empty(Errors);
    }

    [Fact]
    public void The_flap_of_a_pump_is_raised_by_the_menu_and_stays_as_it_was_saved()
    {
        KrMachine pump = Drive(KrMachine.MachineID.DROVIK_VS_41M_ConcretePump);
        Transform flap = Find(pump, "PumpFlap");
        KrHingeSwingComponent hinge = pump.GetInChildren<KrHingeSwingComponent>()!;
        Assert.Equal(0, Pitch(flap), 2f);
        var items = pump.ContextMenu!.GetContextItems();
        var raise = items.Single(static item => item.Function == Function.Machine_ExtendConcreteExtension);
        Assert.Same(raise, items.Last(item => item.itemIndex == raise.itemIndex)); // else another entry would hide it
        raise.callback();
        Seconds(3);
        Assert.Equal((1, true), (hinge.State, flap.Forward.Y > 0.95f));
        // Stored while the flap is up, then toggled down: the restore has to bring back the stored
        // state, not the latest one.
        hinge.OnStore();
        hinge.ToggleHinge();
        Seconds(3);
        Assert.Equal(0, Pitch(flap), 2f);
        hinge.OnRestore();
        Seconds(1);
        Assert.True(flap.Forward.Y > 0.95f, $"it points along {flap.Forward}");
        Assert.Empty(Errors);
    }

    [Fact]
    public void The_belt_of_a_planer_runs_while_it_works()
    {
        KrMachine planer = Drive(KrMachine.MachineID.Ostrin_K62_ColdPlaner);
        Material belt = planer.GetInChildren<KrConveyorBeltFake>()!.Get<MeshRenderer>()!.Material!;
        KrRoadPaveComponent tool = planer.GetInChildren<KrRoadPaveComponent>()!;
        // Each reading lets a second pass, so the planer also works for that long during the next
        // one.
        Assert.Equal(0, Run(belt));
        tool.TogglePaving(false);
        Assert.True(Run(belt) > 2, "it stands during the work");
        tool.TogglePaving(false);
        // The belt may run out during these seconds; after them it has to stand exactly still.
        Seconds(4);
        Assert.Equal(0, Run(belt));
    }

    /// <summary>Degrees by which it points down.</summary>
    private static float Pitch(Transform part) => KrMovementComponent.WrapAngle(part.LocalEuler.X);

    /// <summary>Cleats that pass in a second.</summary>
    private static float Run(Material belt)
    {
        // The way is taken without its sign, so the direction of the belt doesn't matter.
        float before = belt.GetOffset(KrStandardShader.MainTextureID).Y;
        Seconds(1);
        return MathF.Abs(belt.GetOffset(KrStandardShader.MainTextureID).Y - before);
    }

    /// <summary>
    /// Fails unless exactly one movement component bears the name.
    /// </summary>
    private static KrMovementComponent Part(KrMachine machine, string name) =>
        machine.machineComponents.OfType<KrMovementComponent>().Single(part => part.Name == name);

    private static Transform Find(KrMachine machine, string name) =>
        machine.GetInChildren<ModelRig>(includeInactive: true)![name].Transform;
}
