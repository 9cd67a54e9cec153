/*
 * Lets dozers, a roller and rippers work on the test site and checks the shape, state and volume
 * of the ground they leave. The usual path is to place a machine, lower its tool or switch it on,
 * drive with Tracks or the throttle while Seconds runs the clock, and then sample heights and
 * state flags around the tool. Heights are read relative to the level of the site, so untouched
 * ground counts as zero. Where a blade may still hold earth, its Carried amount is added before
 * volumes are compared. Some tests prepare the terrain themselves, and that has to happen before
 * the drive.
 */
using System.Numerics;
using Kr;
using Kr.Content.Machines;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Scene.Terrain;

namespace Content.Tests;

/// <summary>Blades, drums and rippers: machines that shape the ground where it lies.</summary>
public sealed class FleetGroundTests : EarthFixture
{
    [Fact]
    public void A_dozer_levels_the_ground_before_a_growing_heap()
    {
        // The blade comes down while the dozer stands, so that the cut has its depth from the
        // first metre.
        KrMachine dozer = Work(KrMachine.MachineID.Ostrin_Z80_Dozer, new(125, Site, 105));
        KrFlattenComponent blade = dozer.GetInChildren<KrFlattenComponent>()!;
        double before = Earth();
        Push("Stick2Vertical", -1);
        Seconds(3);
        Push("Stick2Vertical", 0);
        Tracks(1);
        Seconds(1.2f);
        // An early sample, at speed but with little before the blade, to compare with the state
        // after 14 more seconds.
        float fast = dozer.CurrentSpeed, small = blade.Load;
        Seconds(14);
        // No time runs after this, so the speed and load read below are still those of the working
        // dozer.
        Tracks(0);

        // The middle point of the blade's edge in the world; heap, banks and floor are looked for
        // from here.
        Vector3 edge = blade.Transform.ToWorldPoint(blade.points[blade.points.Length / 2]);
        Assert.Equal(before, Earth() + blade.Carried, 0.01);
        // The growing load must slow the dozer by more than 1 km/h without bringing it to a halt.
        Assert.True(blade.Load > 0.8f && blade.Load > small && dozer.CurrentSpeed > 2 && dozer.CurrentSpeed < fast - 1,
            $"load {small} to {blade.Load}, {fast} to {dozer.CurrentSpeed} km/h");
        Assert.True(HeightAt(edge + Vector3.UnitZ) > 0.5f, "no heap");
        Assert.True(Bank(1) > 0.15f && Bank(-1) > 0.15f, $"{Bank(-1)} and {Bank(1)} ran off at the sides");
        // Samples the floor behind the blade in 10 rows of 5: across from -1.2 to 1.2 m, back from
        // 1 to 6.4 m. For i = 7 that is 0 m across and 1.6 m back.
        float[] floor = [.. Enumerable.Range(0, 50).Select(i => HeightAt(edge - new Vector3(i % 5 * 0.6f - 1.2f, 0, 1 + i / 5 * 0.6f)))];
        // The highest place has to lie below the old level, and the whole floor within 5 cm, so a
        // single ridge fails the test.
        Assert.True(floor.Max() < -0.08f && floor.Max() - floor.Min() < 0.05f, $"the floor lies between {floor.Min()} and {floor.Max()}");
        Assert.Empty(Errors);

        // The highest of ten places outwards from 2.2 m beside the middle, 1 m behind the edge;
        // side is 1 or -1.
        float Bank(int side) => Enumerable.Range(0, 10).Max(i => HeightAt(edge + new Vector3((2.2f + i * Texel) * side, 0, -1)));
    }

    [Fact]
    public void A_dozer_spreads_what_a_truck_has_tipped()
    {
        // The heap is laid before the dozer is placed 9 m short of it.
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
        // A little may remain, but the 2.4 m of the heap have to be spread.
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
        // The left track runs faster, so the dozer turns while it pushes and the blade's end
        // sweeps through the heap.
        Push("TrackLeft", 1);
        Push("TrackRight", 0.75f);
        Seconds(12);
        Tracks(0);
        int left = 0;
        // Counts pillars behind the blade only. The blade's own height is put into the point so
        // that just the level distance decides, and the last half metre is left out because earth
        // there may still be in motion.
        for (float x = 110; x < 145; x += Texel)
            for (float z = 105; z < 135; z += Texel)
                if (StandsAsPillar(new(x, 0, z))
                    && blade.Transform.ToLocalPoint(new(x, blade.Transform.Position.Y, z)).Z < blade.points[0].Z - 0.5f)
                    left++;
        Assert.Equal(0, left);
    }

    /// <summary>It leans on nothing, and is steeper than earth can be by itself.</summary>
    private static bool StandsAsPillar(Vector3 place)
    {
        const float Slight = 0.1f;
        // Compared with the lower neighbour along X: a place at 0.5 between 0.45 and 0.3 stands
        // 0.2 above it and counts if it also carries the steepness flag.
        float lowest = MathF.Min(HeightAt(place + Vector3.UnitX * Texel), HeightAt(place - Vector3.UnitX * Texel));
        return Is(place, TerrainDataState.HARDCORE_STEEPNESS) && HeightAt(place) - lowest > Slight;
    }

    [Fact]
    public void A_wall_stops_the_dozer()
    {
        const float Wall = 118;
        // Lowers a lane by 3 m up to Z 118. The ground left standing beyond is the wall, and the
        // dozer is placed on the lane's floor.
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
        // The blade may bite up to a metre into the wall, while 15 seconds of open driving would
        // carry it much further.
        float edge = blade.Transform.ToWorldPoint(blade.points[0]).Z;
        Assert.True(edge < Wall + 1, $"the blade is at {edge}, {dozer.CurrentSpeed} km/h");
        Assert.Equal(before, Earth() + blade.Carried, 0.01);
    }

    [Fact]
    public void Ground_that_cannot_be_dug_holds_the_dozer_and_not_the_players_machine()
    {
        KrMachine excavator = Work(KrMachine.MachineID.Ostrin_E49_Excavator, new(105, Site, 105));
        KrMachine dozer = Work(KrMachine.MachineID.Ostrin_Z80_Dozer, new(125, Site, 105));
        // Set after both machines are placed, so that the player's machine is the excavator while
        // the dozer does the work. A brake given to the current machine instead of the working one
        // would show.
        KrMachineManager.Instance.machineHandler.currentMachine = excavator;
        // Half a texel per step, so that rounding leaves no gap in the barrier.
        for (float x = 122; x < 128; x += Texel / 2)
            KrTerrainManager.AddStateAtWorldPosition(new(x, 0, 112), TerrainDataState.UNDIGABLE, false);
        Push("Stick2Vertical", -1);
        Seconds(3);
        Push("Stick2Vertical", 0);
        Tracks(1);
        // The brake may be on for a single step, so the clock is advanced step by step and one hit
        // is remembered, while the excavator has to stay free in all 400 steps.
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
        // Roughens 10 by 20 texels around the place with heights of 0, 0.05 and 0.1 in turn: i =
        // 23 lies 2 texels to the left and 8 back, and is raised by 0.1.
        for (int i = 0; i < 200; i++)
            KrTerrainManager.SetHeightDeltaAtWorldPosition(rough + new Vector3(i % 10 - 5, 0, i / 10 - 10) * Texel, i % 3 * 0.05f,
                GroundType.SOIL, false);
        // Read after the roughening, as the roller may shift earth but not add or remove it.
        double before = Earth();
        Assert.False(compactor.IsSwitchedOn);
        roller.ToggleRolling();
        Assert.True(compactor.IsSwitchedOn, "the dashboard says that it drives");
        Push("ThrottleAxis", 0.5f);
        Seconds(8);
        Push("ThrottleAxis", 0);
        // The place in the lane has to be pressed, and one 3 m beside it must not be, or the drum
        // would work wider than it is.
        Assert.True(Is(rough, TerrainDataState.COMPACTED | TerrainDataState.TOUCHED)
            && !Is(rough + new Vector3(3, 0, 0), TerrainDataState.COMPACTED));
        // Nine texels along the lane; the bumps of up to 0.1 have to be pressed to within 5 cm.
        float[] lane = [.. Enumerable.Range(-4, 9).Select(i => HeightAt(rough + new Vector3(0, 0, i * Texel)))];
        Assert.True(lane.Max() - lane.Min() < 0.05f, string.Join(' ', lane));
        Assert.Equal(before, Earth(), 0.01);
        // Taken away so that it does not stand in the lane that the dozer is to rip.
        compactor.Object.Destroy();

        KrMachine dozer = Work(KrMachine.MachineID.Ostrin_Z80_Dozer, new(125, Site, 110));
        before = Earth();                                                // a machine is placed on ground that was levelled for it
        dozer.GetInChildren<KrRipComponent>()!.ToggleRipper();
        // The ripper needs time to come down before the dozer moves off.
        Seconds(4);
        Tracks(1);
        Seconds(6);
        Tracks(0);
        // A tooth leaves a narrow furrow, so five texels across the lane are searched for one that
        // was ripped.
        Assert.Contains(Enumerable.Range(-2, 5), i => Is(rough + new Vector3(i * Texel, 0, 0), TerrainDataState.RIPPED));
        Assert.False(Is(rough, TerrainDataState.COMPACTED));
        // Ripping loosens the ground and changes its state, not its volume.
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
        // Ten metres show that the teeth do not hold the dozer fast, and that there is a furrow to
        // look at.
        Assert.True(dozer.GetPosition().Z > 122, $"it gets to {dozer.GetPosition()}");
        // Uneven pull of the teeth would turn it, so its heading has to stay within 0.3 of
        // straight ahead.
        Assert.Equal(0, Kr.Engine.Turn.Difference(0, dozer.MainTransform!.Euler.Y), 0.3f);
        // Two metres behind the ripper, where the teeth have already passed.
        Vector3 tip = ripper.Transform.ToWorldPoint(ripper.ripPosition) - new Vector3(0, 0, 2);
        for (int tooth = -1; tooth <= 1; tooth++)
            Assert.Contains(Enumerable.Range(-1, 3), // the middle one runs along the border of two texels
                i => Is(tip + new Vector3(tooth * ripper.offset + i * Texel, 0, 0), TerrainDataState.RIPPED));
    }

    [Fact]
    public void The_border_of_a_site_stays_where_it_is()
    {
        // Probes the outer half metre at both ends and along both axes; one metre in, at 101, the
        // ground has to be diggable again.
        foreach (float edge in new[] { 100.1f, 100.5f, 149.5f, 149.9f })
            Assert.True(Is(new(edge, 0, 130), TerrainDataState.UNDIGABLE) && Is(new(130, 0, edge), TerrainDataState.UNDIGABLE));
        Assert.False(Is(new(101, 0, 130), TerrainDataState.UNDIGABLE) || Is(new(125, 0, 125), TerrainDataState.UNDIGABLE));
    }

    [Fact]
    public void Off_the_site_blade_and_roller_rest()
    {
        // These coordinates lie outside the site, on the plain ground of the fixture.
        KrMachine compactor = Work(KrMachine.MachineID.Quist_C11_Compactor, new(5, Ground, 5));
        KrRollingComponent roller = compactor.GetInChildren<KrRollingComponent>()!;
        roller.ToggleRolling();
        // Two steps give the roller the chance to notice where it stands after it was switched on.
        Seconds(Clock.Step * 2);
        Assert.False(roller.IsEnabled || roller.CanBeEnabled);

        KrMachine dozer = Work(KrMachine.MachineID.Ostrin_Z80_Dozer, new(-5, Ground, 5));
        KrMovementComponent lift = dozer.GetInChildren<KrFlattenComponent>()!.movementComponent!;
        // The height at which the blade is carried; two seconds of pushing it down must not move
        // it by more than 0.02 of its range.
        float carried = lift.state;
        Push("Stick2Vertical", -1);
        Seconds(2);
        Push("Stick2Vertical", 0);
        Assert.Equal(carried, lift.state, 0.02f);
    }
}
