using System.Numerics;
using Kr;
using Kr.Content.Machines;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Scene.Terrain;

namespace Content.Tests;

/// <summary>Machines that shape the ground of a site, 50 m by 50 m, by the player's levers.</summary>
public sealed class FleetEarthTests : FleetFixture
{
    private const float Site = 20, Texel = KrTerrainManager.SITE_TERRAIN_RESOLUTION;

    private const KrMachineCategory JobsWithSticks = KrMachineCategory.Excavator | KrMachineCategory.FrontLoader | KrMachineCategory.Hook
        | KrMachineCategory.ForkLift
        | KrMachineCategory.Blade | KrMachineCategory.TransportSoil;

    private readonly KrTerrainSite site;

    public FleetEarthTests()
    {
        site = new SceneObject("site").Add<KrTerrainSite>(s => s.Cover(new(100, Site, 100), 50, 50));
        for (int i = 0; i < 200 && !site.IsReady; i++) Seconds(Clock.Step);
        Assert.True(site.IsReady);
    }

    private static KrMachine Work(KrMachine.MachineID id, Vector3 place)
    {
        KrMachine machine = Resources.Create($"KrVehicles/{id}", place, Quaternion.Identity)!.Get<KrMachine>()!;
        machine.Init();
        TakeSeat(machine);
        return machine;
    }

    private static double Earth() =>
        KrTerrainManager.terrainGridIds.Sum(static id => KrTerrainManager.terrainGrid[id]!.Volume) * Texel * Texel;

    private static void Tracks(float speed)
    {
        Push("TrackLeft", speed);
        Push("TrackRight", speed);
    }

    private static float HeightAt(Vector3 place) => KrTerrainManager.GetTerrainHeightAtPosition(place) - Site;

    private static bool Is(Vector3 place, TerrainDataState state) => (KrTerrainManager.GetStateAtWorldPosition(place) & state) == state;

    /// <summary>A cone.</summary>
    private static void Heap(Vector3 middle, float height)
    {
        for (int i = -20; i <= 20; i++)
            for (int j = -20; j <= 20; j++)
                KrTerrainManager.SetHeightDeltaAtWorldPosition(middle + new Vector3(i, 0, j) * Texel,
                    MathF.Max(0, height - 0.14f * MathF.Sqrt(i * i + j * j)), GroundType.SOIL, false);
    }

    public static TheoryData<KrMachine.MachineID> WheelLoaders => Those(static machine => machine is WheelLoader);

    [Theory, MemberData(nameof(WheelLoaders))]
    public void A_wheel_loader_fills_its_bucket_in_a_heap_and_tips_it_out(KrMachine.MachineID id)
    {
        KrMachine loader = Work(id, new(125, Site, 110));
        KrDiggingComponent bucket = loader.GetInChildren<KrDiggingComponent>()!;
        Heap(new(125, 0, 122), 2);
        double before = Earth();
        Push("ThrottleAxis", 0.6f);
        Seconds(5);
        Assert.True(bucket.FillState > 0.95f, $"filled to {bucket.FillState}");
        Push("ThrottleAxis", -0.6f);
        Push("Stick2Horizontal", -1);
        Seconds(4);
        Push("ThrottleAxis", 0);
        Assert.True(loader.GetPosition().Z < 116, "it does not get out of the heap");
        Assert.Equal(before, Earth() + bucket.CurrentFillAmount, 0.01);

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

    [Fact]
    public void A_tipped_bucket_levels_what_lies_before_it()
    {
        KrMachine loader = Work(KrMachine.MachineID.Ostrin_W50_WheelLoader, new(125, Site, 110));
        Heap(new(125, 0, 120), 0.6f);
        Push("Stick2Vertical", 1);
        Seconds(2);
        Push("Stick2Vertical", 0);
        Push("Stick2Horizontal", 1);
        Seconds(2);
        Push("Stick2Horizontal", 0);
        Push("Stick2Vertical", -1);
        Seconds(4);
        Push("Stick2Vertical", 0);
        double before = Earth();
        Push("ThrottleAxis", 0.4f);
        Seconds(7);
        Push("ThrottleAxis", 0);
        Assert.True(loader.GetPosition().Z > 119, $"it got as far as {loader.GetPosition().Z}");
        Assert.InRange(HeightAt(new(125, 0, 120)), -0.1f, 0.1f);
        Assert.Equal(before, Earth() + loader.GetInChildren<KrFlattenComponent>()!.Carried, 0.01);
    }

    [Fact]
    public void Who_takes_a_seat_changes_the_ground_only_when_the_machine_is_buried()
    {
        KrMachine excavator = Work(KrMachine.MachineID.Ostrin_E49_Excavator, new(125, Site, 110));
        Heap(new(125, 0, 114), 0.3f);
        double before = Earth();
        Return();
        Assert.Equal(before, Earth(), 1e-6);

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
        string before = Folders.Delivered;
        Folders.Delivered = Directory.CreateTempSubdirectory().FullName;
        try
        {
            KrBulkCargoComponent bed = Work(KrMachine.MachineID.Velk_A40_ArticulatedTruck,
                new(110, Site, 120)).GetInChildren<KrBulkCargoComponent>()!;
            KrTerrainManager.SampleVehicleHeightmap(bed.textureSize, bed);
            KrBulkCargoComponent next = Work(KrMachine.MachineID.Velk_A40_ArticulatedTruck,
                new(130, Site, 120)).GetInChildren<KrBulkCargoComponent>()!;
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
        KrMovementComponent Part(string name) =>
            excavator.machineComponents.OfType<KrMovementComponent>().Single(part => part.Name == name);
        KrMovementComponent boom = Part("Boom");
        Transform bucket = Part("Bucket").Transform;
        Part("Stick").MoveToState(0.32f);
        Part("Bucket").MoveToState(0.1f);
        Seconds(4);
        double before = Earth();
        Push(boom.inputAxis, -1);
        Seconds(6);
        Push(boom.inputAxis, 0);
        Assert.InRange(bucket.Position.Y - Site, 0.35f, 0.6f);
        Assert.Equal(before, Earth(), 0.05);
        Assert.Contains(Enumerable.Range(-6, 13), i => Is(bucket.Position + new Vector3(0, 0, i * Texel), TerrainDataState.TOUCHED));

        Push(boom.inputAxis, 1);
        Seconds(1.5f);
        Push(boom.inputAxis, 0);
        Assert.True(bucket.Position.Y - Site > 2, "it sticks to the ground");
    }

    public static TheoryData<KrMachine.MachineID> TrackedExcavators => Those(static machine => machine is TrackedExcavator);

    [Theory, MemberData(nameof(TrackedExcavators))]
    public void An_excavator_gets_its_bucket_out_of_the_pit_that_it_digs(KrMachine.MachineID id)
    {
        KrMachine excavator = Work(id, new(125, Site, 110));
        excavator.SetMachineState(KrMachineState.Function1);
        KrDiggingComponent bucket = excavator.GetInChildren<KrDiggingComponent>()!;
        for (int i = 0; i < 21; i++)
        {
            Move("House", 10 + i % 3 * 12, 0, 360);
            Move("Boom", 45, -35, 57);
            Seconds(1.5f);
            Pose(2.5f, boom: 18 - i, stick: -85, bucket: -18);
            Pose(2, boom: 12 - i, stick: -114, bucket: -8);
            Pose(1.5f, boom: 14 - i, stick: -122, bucket: -60);
            float low = Part("Boom").state;
            Pose(3, boom: 45, stick: -100, bucket: -120);
            Assert.True(Part("Boom").state > MathF.Min(low + 0.2f, 0.85f), $"bite {i}: the boom went from {low} to {Part("Boom").state}");
            bucket.FillState = 0;
        }
        float room = AllMachines.Definitions.Single(definition => definition.Id == id).Footprint.Max.Z;
        float deepest = Enumerable.Range(0, 900).Min(i => HeightAt(new(122 + i % 30 * Texel, 0, 112 + i / 30 * Texel)));
        Assert.True(deepest < -0.3f * room, $"there is no pit, only {deepest} m");

        KrMovementComponent Part(string name) =>
            excavator.machineComponents.OfType<KrMovementComponent>().Single(part => part.Name == name);

        void Move(string name, float degrees, float low, float high) => Part(name).MoveToState((degrees - low) / (high - low));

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
        int inArms = machine.transformChains.SelectMany(static arm => arm.transformChain).Count();
        Assert.True(count > 0 && count >= inArms, $"{count} sticks for {inArms} parts of arms");
        Assert.Empty(Errors);
    }

    [Fact]
    public void A_dozer_levels_the_ground_before_a_growing_heap()
    {
        KrMachine dozer = Work(KrMachine.MachineID.Ostrin_Z80_Dozer, new(125, Site, 105));
        KrFlattenComponent blade = dozer.GetInChildren<KrFlattenComponent>()!;
        double before = Earth();
        Push("Stick2Vertical", -1);
        Seconds(3);
        Push("Stick2Vertical", 0);
        Tracks(1);
        Seconds(1.2f);
        float fast = dozer.CurrentSpeed, small = blade.Load;
        Seconds(14);
        Tracks(0);

        Vector3 edge = blade.Transform.ToWorldPoint(blade.points[blade.points.Length / 2]);
        Assert.Equal(before, Earth() + blade.Carried, 0.01);
        Assert.True(blade.Load > 0.8f && blade.Load > small && dozer.CurrentSpeed > 2 && dozer.CurrentSpeed < fast - 1,
            $"load {small} to {blade.Load}, {fast} to {dozer.CurrentSpeed} km/h");
        Assert.True(HeightAt(edge + Vector3.UnitZ) > 0.5f, "no heap");
        Assert.True(Bank(1) > 0.15f && Bank(-1) > 0.15f, $"{Bank(-1)} and {Bank(1)} ran off at the sides");
        float[] floor = [.. Enumerable.Range(0, 50).Select(i => HeightAt(edge - new Vector3(i % 5 * 0.6f - 1.2f, 0, 1 + i / 5 * 0.6f)))];
        Assert.True(floor.Max() < -0.08f && floor.Max() - floor.Min() < 0.05f, $"the floor lies between {floor.Min()} and {floor.Max()}");
        Assert.Empty(Errors);

        float Bank(int side) => Enumerable.Range(0, 10).Max(i => HeightAt(edge + new Vector3((2.2f + i * Texel) * side, 0, -1)));
    }

    [Fact]
    public void A_dozer_spreads_what_a_truck_has_tipped()
    {
        Vector3 heap = new(125, 0, 116);
        Heap(heap, 2.4f);
        KrMachine dozer = Work(KrMachine.MachineID.Ostrin_Z80_Dozer, new(125, Site, 107));
        double before = Earth();
        Push("Stick2Vertical", -1);
        Seconds(2);
        Push("Stick2Vertical", 0);
        Tracks(1);
        Seconds(14);
        Tracks(0);
        Assert.True(dozer.GetPosition().Z > heap.Z + 1, $"it got as far as {dozer.GetPosition().Z}");
        Assert.InRange(HeightAt(heap), -0.2f, 0.5f);
        Assert.Equal(before, Earth() + dozer.GetInChildren<KrFlattenComponent>()!.Carried, 0.01);
    }

    [Fact]
    public void A_dozer_that_turns_leaves_no_pillars()
    {
        Heap(new(125, 0, 116), 2.4f);
        KrMachine dozer = Work(KrMachine.MachineID.Ostrin_Z80_Dozer, new(125, Site, 107));
        KrFlattenComponent blade = dozer.GetInChildren<KrFlattenComponent>()!;
        Push("Stick2Vertical", -1);
        Seconds(2);
        Push("Stick2Vertical", 0);
        Push("TrackLeft", 1);
        Push("TrackRight", 0.75f);
        Seconds(12);
        Tracks(0);
        int left = 0;
        for (float x = 110; x < 145; x += Texel)
            for (float z = 105; z < 135; z += Texel)
                if (Is(new(x, 0, z), TerrainDataState.HARDCORE_STEEPNESS)
                    && blade.Transform.ToLocalPoint(new(x, blade.Transform.Position.Y, z)).Z < blade.points[0].Z - 0.5f)
                    left++;
        Assert.Equal(0, left);
    }

    [Fact]
    public void A_wall_stops_the_dozer()
    {
        const float Wall = 118;
        for (float x = 118; x < 132; x += Texel)
            for (float z = 101; z < Wall; z += Texel)
                KrTerrainManager.SetHeightDeltaAtWorldPosition(new(x, 0, z), -3, GroundType.SOIL, true);
        KrMachine dozer = Work(KrMachine.MachineID.Ostrin_Z80_Dozer, new(125, Site - 3, 106));
        KrFlattenComponent blade = dozer.GetInChildren<KrFlattenComponent>()!;
        double before = Earth();
        Push("Stick2Vertical", -1);
        Seconds(3);
        Push("Stick2Vertical", 0);
        Tracks(1);
        Seconds(15);
        Tracks(0);
        float edge = blade.Transform.ToWorldPoint(blade.points[0]).Z;
        Assert.True(edge < Wall + 1, $"the blade is at {edge}, {dozer.CurrentSpeed} km/h");
        Assert.Equal(before, Earth() + blade.Carried, 0.01);
    }

    [Fact]
    public void A_semitrailer_tips_its_load_onto_the_site()
    {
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
        Seconds(1);
        Assert.Equal(load, bed.CurrentFillAmount, 0.01);
        Push("Stick2Vertical", 1);
        Seconds(16);
        Push("Stick2Vertical", 0);
        Assert.True(bed.FillState < 0.01f, $"{bed.FillState} is left at {bed.TiltAngle}°");
        Assert.Equal(load * KrSkillSystem.SkillProperties.GetEarthCapacityFactor(), Earth() - before, 0.05);
    }

    [Fact]
    public void Ground_that_cannot_be_dug_holds_the_dozer_and_not_the_players_machine()
    {
        KrMachine excavator = Work(KrMachine.MachineID.Ostrin_E49_Excavator, new(105, Site, 105));
        KrMachine dozer = Work(KrMachine.MachineID.Ostrin_Z80_Dozer, new(125, Site, 105));
        KrMachineManager.Instance.machineHandler.currentMachine = excavator;
        for (float x = 122; x < 128; x += Texel / 2)
            KrTerrainManager.AddStateAtWorldPosition(new(x, 0, 112), TerrainDataState.UNDIGABLE, false);
        Push("Stick2Vertical", -1);
        Seconds(3);
        Push("Stick2Vertical", 0);
        Tracks(1);
        bool isHeld = false;
        for (int i = 0; i < 400; i++)
        {
            Seconds(Clock.Step);
            Assert.False(excavator.ForceBrake);
            isHeld |= dozer.ForceBrake;
        }
        Tracks(0);
        Assert.True(isHeld && HeightAt(new(125, 0, 112)) >= 0, "it goes through");
    }

    [Fact]
    public void A_roller_presses_a_lane_that_a_ripper_breaks_again()
    {
        KrMachine compactor = Work(KrMachine.MachineID.Quist_C11_Compactor, new(125, Site, 105));
        KrRollingComponent roller = compactor.GetInChildren<KrRollingComponent>()!;
        Vector3 rough = new(125, 0, 112);
        for (int i = 0; i < 200; i++)
            KrTerrainManager.SetHeightDeltaAtWorldPosition(rough + new Vector3(i % 10 - 5, 0, i / 10 - 10) * Texel, i % 3 * 0.05f,
                GroundType.SOIL, false);
        double before = Earth();
        roller.ToggleRolling();
        Push("ThrottleAxis", 0.5f);
        Seconds(8);
        Push("ThrottleAxis", 0);
        Assert.True(Is(rough, TerrainDataState.COMPACTED | TerrainDataState.TOUCHED)
            && !Is(rough + new Vector3(3, 0, 0), TerrainDataState.COMPACTED));
        float[] lane = [.. Enumerable.Range(-4, 9).Select(i => HeightAt(rough + new Vector3(0, 0, i * Texel)))];
        Assert.True(lane.Max() - lane.Min() < 0.05f, string.Join(' ', lane));
        Assert.Equal(before, Earth(), 0.01);
        compactor.Object.Destroy();

        KrMachine dozer = Work(KrMachine.MachineID.Ostrin_Z80_Dozer, new(125, Site, 110));
        before = Earth();                                                // a machine is placed on ground that was levelled for it
        dozer.GetInChildren<KrRipComponent>()!.ToggleRipper();
        Seconds(4);
        Tracks(1);
        Seconds(6);
        Tracks(0);
        Assert.Contains(Enumerable.Range(-2, 5), i => Is(rough + new Vector3(i * Texel, 0, 0), TerrainDataState.RIPPED));
        Assert.False(Is(rough, TerrainDataState.COMPACTED));
        Assert.Equal(before, Earth(), 0.01);
        Assert.Empty(Errors);
    }

    [Fact]
    public void Several_teeth_tear_furrows_without_turning_the_dozer()
    {
        KrMachine dozer = Work(KrMachine.MachineID.BR_Z36_Dozer, new(125, Site, 112));
        KrRipComponent ripper = dozer.GetInChildren<KrRipComponent>()!;
        ripper.ToggleRipper();
        Seconds(4);
        Tracks(1);
        Seconds(8);
        Tracks(0);
        Assert.True(dozer.GetPosition().Z > 122, $"it gets to {dozer.GetPosition()}");
        Assert.Equal(0, Kr.Engine.Turn.Difference(0, dozer.MainTransform!.Euler.Y), 0.3f);
        Vector3 tip = ripper.Transform.ToWorldPoint(ripper.ripPosition) - new Vector3(0, 0, 2);
        for (int i = -1; i <= 1; i++) Assert.True(Is(tip + new Vector3(i * ripper.offset, 0, 0), TerrainDataState.RIPPED));
    }

    [Fact]
    public void The_border_of_a_site_stays_where_it_is()
    {
        foreach (float edge in new[] { 100.1f, 100.5f, 149.5f, 149.9f })
            Assert.True(Is(new(edge, 0, 130), TerrainDataState.UNDIGABLE) && Is(new(130, 0, edge), TerrainDataState.UNDIGABLE));
        Assert.False(Is(new(101, 0, 130), TerrainDataState.UNDIGABLE) || Is(new(125, 0, 125), TerrainDataState.UNDIGABLE));
    }

    [Fact]
    public void Off_the_site_blade_and_roller_rest()
    {
        KrMachine compactor = Work(KrMachine.MachineID.Quist_C11_Compactor, new(5, Ground, 5));
        KrRollingComponent roller = compactor.GetInChildren<KrRollingComponent>()!;
        roller.ToggleRolling();
        Seconds(Clock.Step * 2);
        Assert.False(roller.IsEnabled || roller.CanBeEnabled);

        KrMachine dozer = Work(KrMachine.MachineID.Ostrin_Z80_Dozer, new(-5, Ground, 5));
        KrMovementComponent lift = dozer.GetInChildren<KrFlattenComponent>()!.movementComponent!;
        float carried = lift.state;
        Push("Stick2Vertical", -1);
        Seconds(2);
        Push("Stick2Vertical", 0);
        Assert.Equal(carried, lift.state, 0.02f);
    }
}
