/*
 * Drives loaders, excavators and trucks by virtual stick input and checks where the earth goes. A
 * typical test places a machine with Work, lays a heap or fills a bucket directly, pushes an axis,
 * lets time run with Seconds and then sets the axis back to zero, because a pushed axis keeps its
 * value. Volume is the main measure: Earth() is read once the scene is laid out, and what the
 * ground lacks later has to be found in the bucket or blade. The theories draw their machines from
 * the registered definitions. Input, clock and terrain are static and shared, so the order of
 * steps matters.
 */
using System.Numerics;
using Kr;
using Kr.Content.Machines;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Scene.Terrain;

namespace Content.Tests;

/// <summary>Buckets and beds: machines that take earth away and lay it down elsewhere.</summary>
public sealed class FleetEarthTests : EarthFixture
{
    /// <summary>
    /// A mask of flags: Workers takes a machine as soon as one of its jobs shares a bit with it, so
    /// a new kind of job with an arm, blade or bed has to be added here to be tested.
    /// </summary>
    private const KrMachineCategory JobsWithSticks = KrMachineCategory.Excavator | KrMachineCategory.FrontLoader | KrMachineCategory.Hook
        | KrMachineCategory.ForkLift
        | KrMachineCategory.Blade | KrMachineCategory.TransportSoil;

    public static TheoryData<KrMachine.MachineID> WheelLoaders => Those(static machine => machine is WheelLoader);

    [Theory, MemberData(nameof(WheelLoaders))]
    public void A_wheel_loader_fills_its_bucket_in_a_heap_and_tips_it_out(KrMachine.MachineID id)
    {
        // It starts 12 m short of the heap's middle and has five seconds at 0.6 throttle to drive
        // in.
        KrMachine loader = Work(id, new(125, Site, 110));
        KrDiggingComponent bucket = loader.GetInChildren<KrDiggingComponent>()!;
        Heap(new(125, 0, 122), 2);
        // Read after the heap is laid, so the heap belongs to the baseline and only what the
        // bucket moves can change the sum.
        double before = Earth();
        Push("ThrottleAxis", 0.6f);
        Seconds(5);
        Assert.True(bucket.FillState > 0.95f, $"filled to {bucket.FillState}");
        Push("ThrottleAxis", -0.6f);
        // The bucket is curled back while the loader reverses; the opposite sign further down tips
        // it out.
        Push("Stick2Horizontal", -1);
        Seconds(4);
        Push("ThrottleAxis", 0);
        Assert.True(loader.GetPosition().Z < 116, "it does not get out of the heap");
        // Nothing may get lost on the way: what the ground lacks has to be in the bucket at this
        // moment.
        Assert.Equal(before, Earth() + bucket.CurrentFillAmount, 0.01);

        // The arm goes up before the bucket turns over, so that the load has room to fall.
        Push("Stick2Vertical", 1);
        Seconds(4);
        Push("Stick2Vertical", 0);
        Push("Stick2Horizontal", 1);
        Seconds(6);
        Push("Stick2Horizontal", 0);
        Assert.Equal(0, bucket.FillState);
        Assert.Equal(before, Earth(), 0.02);
        Assert.Empty(Errors);
    }

    /// <summary>At a truck nobody could judge where his load would fall: the mark is shown there while he still carries it.</summary>
    [Theory, MemberData(nameof(WheelLoaders))]
    public void A_loaders_mark_lies_where_its_load_then_falls(KrMachine.MachineID id)
    {
        KrDiggingComponent bucket = Work(id, new(125, Site, 110)).GetInChildren<KrDiggingComponent>()!;
        Push("Stick2Horizontal", -1);
        Push("Stick2Vertical", 1);
        Seconds(6);
        Push("Stick2Vertical", 0);
        // The bucket is filled by hand, without a heap, so that the ground holds no other earth
        // that would shift the centre measured below.
        bucket.ContainedMaterial = GroundType.SOIL_CARGO;
        bucket.FillState = 1;
        Seconds(0.5f);
        // The mark has to be read before tipping, as it is the forecast that the fallen load is
        // compared with.
        float mark = bucket.MouthWhenTipped.Z;
        Push("Stick2Horizontal", 1);
        Seconds(6);
        Assert.Equal(0, bucket.FillState);
        float sum = 0, earth = 0;
        // Finds the centre of the fallen load along Z, each place weighted by its height. Heights
        // of 1 at Z 114 and 3 at Z 116 give (114 + 348) / 4 = 115.5. Dips count as zero, else they
        // would pull the centre away from the load.
        for (float z = 105; z < 125; z += Texel)
            for (float x = 120; x < 130; x += Texel)
            {
                float height = MathF.Max(0, HeightAt(new(x, 0, z)));
                earth += height;
                sum += height * z;
            }
        Assert.InRange(sum / earth - mark, -0.3f, 0.3f);
    }

    [Fact]
    public void A_tipped_bucket_levels_what_lies_before_it()
    {
        KrMachine loader = Work(KrMachine.MachineID.Ostrin_W50_WheelLoader, new(125, Site, 110));
        Heap(new(125, 0, 120), 0.6f);
        // Lift, tip, lower: the bucket needs height to turn over, and comes down with its edge set
        // to scrape.
        Push("Stick2Vertical", 1);
        Seconds(2);
        Push("Stick2Vertical", 0);
        Push("Stick2Horizontal", 1);
        Seconds(2);
        Push("Stick2Horizontal", 0);
        Push("Stick2Vertical", -1);
        Seconds(4);
        Push("Stick2Vertical", 0);
        // Taken only now, so that whatever the lowering did to the ground does not count as a loss
        // of the levelling drive.
        double before = Earth();
        Push("ThrottleAxis", 0.4f);
        Seconds(7);
        Push("ThrottleAxis", 0);
        // Without this the next check could pass or fail for a loader that never reached the
        // heap's place.
        Assert.True(loader.GetPosition().Z > 119, $"it got as far as {loader.GetPosition().Z}");
        Assert.InRange(HeightAt(new(125, 0, 120)), -0.1f, 0.1f);
        Assert.Equal(before, Earth() + loader.GetInChildren<KrFlattenComponent>()!.Carried, 0.01);
    }

    [Fact]
    public void Who_takes_a_seat_changes_the_ground_only_when_the_machine_is_buried()
    {
        // The first heap lies 4 m ahead and is low, so the machine is not buried and a change of
        // seat must leave the volume as it is, to within rounding.
        KrMachine excavator = Work(KrMachine.MachineID.Ostrin_E49_Excavator, new(125, Site, 110));
        Heap(new(125, 0, 114), 0.3f);
        double before = Earth();
        Return();
        Assert.Equal(before, Earth(), 1e-6);

        // The second heap is laid over the machine's own place while nobody sits in it. Return
        // deactivates it once more, and its activation is what has to clear the ground.
        excavator.DeactivateMachine();
        Heap(new(125, 0, 110), 2);
        Return();
        Assert.True(HeightAt(new(125, 0, 110)) < 0.1f, "it sits in the heap");

        void Return()
        {
            excavator.DeactivateMachine();
            Seconds(0.1f);
            excavator.ActivateMachine();
            Seconds(0.1f);
        }
    }

    [Fact]
    public void A_beds_floor_can_be_taken_from_its_machine()
    {
        // The folder is static state, so it is pointed at an empty temporary one for this test and
        // put back in the finally block, even when an assertion fails.
        string before = Folders.Delivered;
        Folders.Delivered = Directory.CreateTempSubdirectory().FullName;
        try
        {
            KrBulkCargoComponent bed = Work(KrMachine.MachineID.Velk_A40_ArticulatedTruck,
                new(110, Site, 120)).GetInChildren<KrBulkCargoComponent>()!;
            // The floor is sampled from the first truck before the second is created, because the
            // second one's bed is what must show the result.
            KrTerrainManager.SampleVehicleHeightmap(bed.textureSize, bed);
            KrBulkCargoComponent next = Work(KrMachine.MachineID.Velk_A40_ArticulatedTruck,
                new(130, Site, 120)).GetInChildren<KrBulkCargoComponent>()!;
            // Index 16 lies on the solid floor at 0.2, index 1 at the open tail, where the height
            // stays 0.
            Assert.Equal(0.2f, next.terrain!.GetHeightAtIndex(8, 16), 0.02f);
            Assert.Equal(0, next.terrain.GetHeightAtIndex(8, 1), 0.02f);   // the tail has no solid floor
        }
        finally
        {
            Directory.Delete(Folders.Delivered, recursive: true);
            Folders.Delivered = before;
        }
    }

    [Fact]
    public void A_closed_bucket_stands_on_the_ground()
    {
        KrMachine excavator = Work(KrMachine.MachineID.Ostrin_E49_Excavator, new(125, Site, 110));
        excavator.SetMachineState(KrMachineState.Function1);
        // Single throws when a name is missing or occurs twice, so a renamed part fails here at
        // once and not as a wrong measurement later.
        KrMovementComponent Part(string name) =>
            excavator.machineComponents.OfType<KrMovementComponent>().Single(part => part.Name == name);
        KrMovementComponent boom = Part("Boom");
        Transform bucket = Part("Bucket").Transform;
        // MoveToState takes a share of the part's range from 0 to 1, not degrees. Four seconds let
        // stick and bucket arrive before the boom goes down.
        Part("Stick").MoveToState(0.32f);
        Part("Bucket").MoveToState(0.1f);
        Seconds(4);
        double before = Earth();
        Push(boom.inputAxis, -1);
        Seconds(6);
        Push(boom.inputAxis, 0);
        // The boom is pushed down for longer than it needs; the bucket's pivot has to come to rest
        // above the ground and neither sink in nor hang in the air.
        Assert.InRange(bucket.Position.Y - Site, 0.35f, 0.6f);
        Assert.Equal(before, Earth(), 0.05);
        // The pivot is not the point of contact, so 13 texels are searched, from 6 behind it to 6
        // ahead, for one that was touched.
        Assert.Contains(Enumerable.Range(-6, 13), i => Is(bucket.Position + new Vector3(0, 0, i * Texel), TerrainDataState.TOUCHED));

        Push(boom.inputAxis, 1);
        Seconds(1.5f);
        Push(boom.inputAxis, 0);
        Assert.True(bucket.Position.Y - Site > 2, "it sticks to the ground");
    }

    /// <summary>The arm was frozen, whichever way it was pushed, until the player had the idea to lift it.</summary>
    [Theory]
    [InlineData(KrMachine.MachineID.Kobbin_E05_CompactExcavator)]
    [InlineData(KrMachine.MachineID.Dunmar_E34_Excavator)]
    public void A_bucket_that_is_pressed_onto_the_ground_slides_over_it(KrMachine.MachineID id)
    {
        KrMachine excavator = Work(id, new(125, Site, 110));
        excavator.SetMachineState(KrMachineState.Function1);
        KrMovementComponent Part(string name) =>
            excavator.machineComponents.OfType<KrMovementComponent>().Single(part => part.Name == name);
        KrMovementComponent boom = Part("Boom"), stick = Part("Stick");
        stick.MoveToState(0.6f);
        Part("Bucket").MoveToState(0.15f);
        Seconds(4);
        // Six seconds of pressing bring the bucket firmly onto the ground before the stick is
        // tried.
        Push(boom.inputAxis, -1);
        Seconds(6);
        Push(boom.inputAxis, 0);
        // Both directions are tried in turn, the second from where the first ended. A tenth of the
        // stick's range is enough to show that the arm is not stuck.
        foreach (float push in new[] { -1f, 1 })
        {
            float before = stick.state;
            Push(stick.inputAxis, push);
            Seconds(2);
            Push(stick.inputAxis, 0);
            Assert.True(MathF.Abs(stick.state - before) > 0.1f, $"pushed {push}, it went from {before} to {stick.state}");
        }
        Assert.InRange(HeightAt(Part("Bucket").Transform.Position), -0.2f, 0.2f);
    }

    public static TheoryData<KrMachine.MachineID> TrackedExcavators => Those(static machine => machine is TrackedExcavator);

    [Theory, MemberData(nameof(TrackedExcavators))]
    public void An_excavator_gets_its_bucket_out_of_the_pit_that_it_digs(KrMachine.MachineID id)
    {
        KrMachine excavator = Work(id, new(125, Site, 110));
        excavator.SetMachineState(KrMachineState.Function1);
        KrDiggingComponent bucket = excavator.GetInChildren<KrDiggingComponent>()!;
        // Each three bites go side by side at house angles of 10, 22 and 34 degrees, while the
        // boom aims one degree lower with every bite, so that the pit gets deeper as well as
        // wider.
        for (int i = 0; i < 21; i++)
        {
            Move("House", 10 + i % 3 * 12, 0, 360);
            // The boom is raised before the next bite, while the house turns, to carry the bucket
            // over the pit's edge.
            Move("Boom", 45, -35, 57);
            Seconds(1.5f);
            Pose(2.5f, boom: 18 - i, stick: -85, bucket: -18);
            Pose(2, boom: 12 - i, stick: -114, bucket: -8);
            Pose(1.5f, boom: 14 - i, stick: -122, bucket: -60);
            // Read where the bite is deepest; the lift that follows is measured from here.
            float low = Part("Boom").state;
            Pose(3, boom: 45, stick: -100, bucket: -120);
            // The boom has to rise by a fifth of its range. Its target of 45 degrees is a share of
            // 80 / 92, about 0.87, so the demand is capped at 0.85 to stay within reach. From 0.32
            // it has to pass 0.52.
            Assert.True(Part("Boom").state > MathF.Min(low + 0.2f, 0.85f), $"bite {i}: the boom went from {low} to {Part("Boom").state}");
            // Emptied without tipping, so that nothing falls back into the pit and the next bite
            // starts with an empty bucket.
            bucket.FillState = 0;
        }
        float room = AllMachines.Definitions.Single(definition => definition.Id == id).Footprint.Max.Z;
        // Searches 30 by 30 texels from X 122, Z 112. The whole division gives the row: i = 31 is
        // one texel along both axes.
        float deepest = Enumerable.Range(0, 900).Min(i => HeightAt(new(122 + i % 30 * Texel, 0, 112 + i / 30 * Texel)));
        // Without a real pit the lifts above would prove nothing. The depth asked for grows with
        // the machine's reach to the front.
        Assert.True(deepest < -0.3f * room, $"there is no pit, only {deepest} m");

        KrMovementComponent Part(string name) =>
            excavator.machineComponents.OfType<KrMovementComponent>().Single(part => part.Name == name);

        // Turns degrees into a share of the range: 45 between -35 and 57 gives 80 / 92, about
        // 0.87. The limits must match those of the part.
        void Move(string name, float degrees, float low, float high) => Part(name).MoveToState((degrees - low) / (high - low));

        // Sets three targets first and then lets time run, so boom, stick and bucket move together
        // as in a real bite.
        void Pose(float seconds, float boom, float stick, float bucket)
        {
            Move("Boom", MathF.Max(boom, -34), -35, 57);
            Move("Stick", stick, -155, -38);
            Move("Bucket", bucket, -130, 35);
            Seconds(seconds);
        }
    }

    /// <summary>What works with an arm, a blade or a bed.</summary>
    public static TheoryData<KrMachine.MachineID> Workers => Those(static machine => machine.Type != KrMachineType.Trailer
        && machine.Row.Jobs.Any(static job => (job.category & JobsWithSticks) != 0));

    [Theory, MemberData(nameof(Workers))]
    public void Every_part_obeys_its_stick_and_stays_where_it_is_let_go(KrMachine.MachineID id)
    {
        KrMachine machine = Work(id, new(125, Site, 125));
        int count = TrySticks(machine);
        // Parts outside the arms may have sticks too, so the number of sticks may exceed this one
        // but not fall below it.
        int inArms = machine.transformChains.SelectMany(static arm => arm.transformChain).Count();
        Assert.True(count > 0 && count >= inArms, $"{count} sticks for {inArms} parts of arms");
        Assert.Empty(Errors);
    }

    [Fact]
    public void A_semitrailer_tips_its_load_onto_the_site()
    {
        // The trailer stands 4.3 m behind, where the coupling can reach it. It does not go through
        // Work, so it needs its own Init and a moment to settle before it is coupled.
        KrMachine tractor = Work(KrMachine.MachineID.DROVIK_VX_Tractor, new(125, Site, 120));
        KrMachine trailer = Resources.Create($"KrVehicles/{KrMachine.MachineID.Sundrel_H44_Semitrailer_Halfpipe}", new(125, Site, 115.7f),
            Quaternion.Identity)!.Get<KrMachine>()!;
        trailer.Init();
        Seconds(0.2f);
        tractor.GetInChildren<KrMachineCouplingActive>()!.ToggleMachineConnection();
        Seconds(1);
        KrBulkCargoComponent bed = trailer.GetInChildren<KrBulkCargoComponent>()!;
        bed.FillState = 1;
        double before = Earth(), load = bed.CurrentFillAmount;
        // A full bed that lies flat must hold its load; otherwise the tipping below would be
        // measured against a wrong amount.
        Seconds(1);
        Assert.Equal(load, bed.CurrentFillAmount, 0.01);
        Push("Stick2Vertical", 1);
        Seconds(16);
        Push("Stick2Vertical", 0);
        Assert.True(bed.FillState < 0.01f, $"{bed.FillState} is left at {bed.TiltAngle}°");
        // The ground gains the load times the skill's capacity factor: 10 with a factor of 1.2
        // would have to become 12.
        Assert.Equal(load * KrSkillSystem.SkillProperties.GetEarthCapacityFactor(), Earth() - before, 0.05);
    }
}
