/*
 * Measures how far a mission's condition on a terrain cell is fulfilled. Ask loads a cell, sets
 * the target height and then the condition for the texels in area, and Work changes a run of
 * texels and waits for the new result. Progress in earthwork is a share of the volume to be moved
 * and is read after some frames, while progress in compacting counts texels and is right at once.
 * Tests that expect exact shares switch the flow off, since sliding earth would change them.
 */
using Kr.Mission;
using Kr.Scene.Terrain;
using static Kr.Scene.Terrain.TerrainConditionType;
using static Kr.Scene.Terrain.TerrainDataState;

namespace Game.Tests;

public sealed class TerrainConditionTests : TerrainFixture
{
    /// <summary>
    /// The first 3000 of 128 by 128 texels: 23 whole rows and 56 texels of row 23. So 1500 are half
    /// of the task and 300 a tenth.
    /// </summary>
    private static readonly int[] area = [.. Enumerable.Range(0, 3000)];

    /// <summary>
    /// The target is in metres above or below the untouched ground, and restored is the progress
    /// that a saved mission brings along.
    /// </summary>
    private static KrTerrain Ask(TerrainConditionType type, float target, TerrainDataState state = TerrainDataState.NONE,
        float restored = 0)
    {
        KrTerrain cell = Load();
        cell.SetPlanarMinHeight(target, false);
        cell.SetConditionIndices(area, type, state, GroundType.SOIL, false, restored);
        Frames(6);
        return cell;
    }

    private static void Work(KrTerrain cell, int from, int to, float delta)
    {
        // The last argument lets the work go past the target height, which would otherwise stop
        // it.
        for (int i = from; i < to; i++) cell.SetHeightDeltaAtTextureIndex(i % 128, i / 128, delta, GroundType.SOIL, true);
        Frames(8);
    }

    [Theory]
    [InlineData(HEIGHTS_DOWN, -2)]
    [InlineData(HEIGHTS_UP, 2)]
    [InlineData(FLATTEN, -2)]
    public void Earthwork_is_measured(TerrainConditionType type, float target)
    {
        Manager.flowActive = false;
        KrTerrain cell = Ask(type, target);
        Assert.Equal(0, cell.DiggingProgress);
        Work(cell, 0, 1500, target);
        Assert.Equal(0.5f, cell.DiggingProgress, 2);
        // Half of the finished texels go halfway back: (750 + 750 / 2) / 3000 = 0.375.
        Work(cell, 0, 750, -target / 2);
        Assert.Equal(0.375f, cell.DiggingProgress, 2);

        cell.FulFillDiggingCondition();
        Frames(8);
        Assert.Equal(1, cell.DiggingProgress, 3);
        // Flattening lowers the ground here as well, but only HEIGHTS_DOWN marks it as excavated.
        Assert.Equal(type == HEIGHTS_DOWN, (cell.GetStateAtTextureIndex(9, 9) & EXCAVATED) != 0);
        cell.ClearCondition();
        Assert.Equal(0, cell.DiggingProgress);
    }

    [Fact]
    public void Earth_heaped_up_in_a_hole_takes_no_progress_away()
    {
        Manager.flowActive = false;
        KrTerrain cell = Ask(HEIGHTS_DOWN, -2);
        Work(cell, 0, 750, -2);
        // These texels were never dug and now stand 1 m too high. They count as 0, as subtracting
        // them would halve the progress to 0.125.
        Work(cell, 1500, 2250, 1);
        Assert.Equal(0.25f, cell.DiggingProgress, 2);
    }

    /// <summary>Nobody fetches another load for what lies there already.</summary>
    [Fact]
    public void Earth_that_slides_into_its_place_counts_at_once()
    {
        KrTerrain cell = Ask(HEIGHTS_UP, 2);
        for (int i = area.Length; i < area.Length + 1000; i++) Add(cell, i % 128, i / 128, 5);
        Frames(300);
        // Read before the forced calculation, which must then find the same. So progress has kept
        // up with earth that nobody placed by hand.
        float seen = cell.DiggingProgress;

        cell.CalculateDiggingProgress(force: true);
        Frames(8);
        Assert.InRange(cell.DiggingProgress, 0.01f, 0.99f);
        Assert.Equal(cell.DiggingProgress, seen, 0.002f);
    }

    /// <summary>Full buckets came from beside the hole, and it got no deeper.</summary>
    [Fact]
    public void Beside_a_hole_a_bucket_takes_a_slope_and_no_more()
    {
        Manager.flowActive = false;
        KrTerrain cell = Ask(HEIGHTS_DOWN, -1);
        const int Width = 128;
        int edge = area.Length / Width;
        // Column 50 of row 23 still belongs to the area. The four rows lie inside it, 2 rows
        // outside, 8 outside and 60 outside.
        float[] dug = [.. new[] { edge - 2, edge + 2, edge + 8, edge + 60 }
            .Select(row => cell.SetHeightDeltaAtTextureIndex(50, row, -3, GroundType.SOIL, ignoreMinHeights: false))];
        // Asked for 3 m, the cell gives 1 m and stops at the target.
        Assert.Equal(-1, dug[0], 3);
        Assert.InRange(dug[1], -0.9f, -0.1f);
        Assert.Equal(0, dug[2], 3);
        Assert.Equal(-1, dug[3], 3); // far away he may dig for himself
    }

    /// <summary>
    /// Nothing has been dug, so the progress can come only from the restored value.
    /// </summary>
    [Theory, InlineData(0.4f), InlineData(1)]
    public void A_restored_mission_goes_on_from_its_progress(float done)
    {
        KrTerrain cell = Ask(HEIGHTS_DOWN, -1, restored: done);
        Assert.Equal(done, cell.DiggingProgress, 3);
    }

    [Fact]
    public void All_layers_of_a_cell_count_as_its_ground()
    {
        KrTerrain cell = Load();
        var fraction = new KrTerrainConditionFraction(cell);
        double before = fraction.GetVolumeRecursive();
        // Half of it joins the soil and half forms a layer of gravel. Both count: 1000 texels of
        // 0.5 m make a height sum of 500.
        for (int i = 0; i < 1000; i++) Add(cell, i % 100 + 10, i / 100 + 10, 0.5f, i < 500 ? GroundType.SOIL : GroundType.GRAVEL);
        Assert.Equal(500 * cell.HeightToVolumeMultiplier, fraction.GetVolumeRecursive() - before, 1);
    }

    [Fact]
    public void Each_texel_counts_once_while_it_has_the_state()
    {
        KrTerrain cell = Ask(STATE, 0, COMPACTED);
        for (int i = 0; i < 1500; i++)
        {
            cell.AddStateAtTextureIndex(i % 128, i / 128, COMPACTED, true);
            cell.AddStateAtTextureIndex(i % 128, i / 128, COMPACTED, true);
        }
        cell.AddStateAtTextureIndex(100, 100, COMPACTED, true); // not asked for
        Assert.Equal(0.5f, cell.CompactedProgress);

        // 1200 of 3000 texels are left, and no frame is needed for the count.
        for (int i = 0; i < 300; i++) cell.RemoveStateAtTextureIndex(i % 128, i / 128, COMPACTED, true);
        Assert.Equal(0.4f, cell.CompactedProgress);
        cell.FulFilStateCondition(COMPACTED);
        Assert.True((cell.GetStateAtTextureIndex(50, 20) & COMPACTED) != 0);
    }

    /// <summary>Somebody has spilled a little gravel elsewhere in the cell.</summary>
    [Fact]
    public void What_was_rolled_still_counts_when_the_game_is_loaded()
    {
        Manager.flowActive = false;
        KrTerrain cell = Ask(STATE, 0, COMPACTED);
        cell.FulFilStateCondition(COMPACTED);
        Add(cell, 100, 100, 0.5f, GroundType.GRAVEL);

        // The gravel has put a new layer on top, and the condition is set there with no restored
        // progress. The count must come from the states of the texels, wherever in the stack the
        // call arrives.
        cell.TopTerrain.SetConditionIndices(area, STATE, COMPACTED, GroundType.SOIL, false, 0);

        Assert.Equal(1, cell.CompactedProgress);
        for (int i = 0; i < 300; i++) cell.RemoveStateAtTextureIndex(i % 128, i / 128, COMPACTED, true);
        Assert.Equal(0.9f, cell.CompactedProgress);
        for (int i = 0; i < 300; i++) cell.AddStateAtTextureIndex(i % 128, i / 128, COMPACTED, true);
        Assert.Equal(1, cell.CompactedProgress);
    }
}
