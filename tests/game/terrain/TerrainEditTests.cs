/*
 * Changes the ground of terrain cells and checks that heights, volumes and layers still agree.
 * Some tests address texels of a cell directly, others go through KrTerrainManager with positions
 * in the world, which finds the cell first. A cell is a stack of layers, linked from BaseTerrain
 * upwards, and work on it returns the change of height that really took place. Flow, the joining
 * of thin layers and the levelling of borders happen only as frames pass.
 */
using System.Numerics;
using Kr;
using Kr.Scene.Terrain;
using static Kr.Scene.Terrain.GroundType;

namespace Game.Tests;

public sealed class TerrainEditTests : TerrainFixture
{
    [Fact]
    public void Earth_is_neither_made_nor_lost_by_any_work()
    {
        KrTerrain[] site = [Load(0, 0), Load(1, 0), Load(0, 1), Load(1, 1)];
        GroundType[] types = [SOIL, GRAVEL, SAND];
        // A fixed seed gives the same work in each run, so a failure can be repeated.
        var random = new Random(4);
        double before = Sum(site), carried = 0;
        for (int i = 0; i < 6000; i++)
        {
            // A bit more than the site, and mostly where its four cells meet.
            var at = new Vector3(25 + (random.NextSingle() - 0.5f) * 8, 0, 25 + (random.NextSingle() - 0.5f) * 8);
            if (i % 3 == 0) KrTerrainManager.SmoothTerrainAtWorldPosition(at, 0.7f, true);
            else carried -= KrTerrainManager.SetHeightDeltaAtWorldPosition(at, random.NextSingle() - 0.6f, types[i / 500 % 3], true);
            if (i % 100 == 0) Frames(1);
        }
        // Lets the flow go on for a while, as it must not change the sum either.
        Frames(200);

        // Guards against a run in which hardly anything was moved and the balance would prove
        // nothing.
        Assert.True(Math.Abs(carried) > 100);
        Assert.Equal(before, Sum(site) + carried, 0.05);
        // Each layer keeps its volume as a running number. After all the work it must still equal
        // the sum of its texels, here as heights and not as cubic metres.
        foreach (KrTerrain cell in site)
            for (KrTerrain? layer = cell.BaseTerrain; layer; layer = layer.overlyingTerrain)
                Assert.Equal(layer.encodedColorArray.Sum(static texel => (double)texel.height), layer.Volume, 0.001);
    }

    [Fact]
    public void Digging_eats_through_the_layers()
    {
        KrTerrain cell = Load();
        Add(cell, 5, 5, 0.3f, GRAVEL);

        // The 0.3 of gravel goes first and 0.2 of soil after it, yet the caller gets one sum for
        // both.
        Assert.Equal(-0.5f, Add(cell, 5, 5, -0.5f), 5);
        Assert.Equal(0, cell.TopTerrain.GetNonRecoursiveHeightAtIndex(5, 5));
        Assert.Equal(Ground - 0.2f, cell.TopTerrain.GetHeightAtIndex(5, 5), 5);
        Assert.Equal(SOIL, cell.TopTerrain.GetSurfaceType(5, 5));
        Assert.Equal(-Ground + 0.2f, Add(cell, 5, 5, -1000), 4); // no deeper than the world
    }

    /// <summary>
    /// The target is 0.5 m below the ground. It limits digging only: a texel at -0.7 loses nothing
    /// more but can still be heaped up.
    /// </summary>
    [Theory]
    [InlineData(0, -1f, false, -0.5f)]     // stops at the target
    [InlineData(0, -1f, true, -1f)]
    [InlineData(-0.7f, -0.1f, false, 0f)]  // is below it already
    [InlineData(-0.7f, 0.1f, false, 0.1f)]
    public void Digging_stops_where_the_mission_ends(float already, float delta, bool ignores, float expected)
    {
        KrTerrain cell = Load();
        cell.SetPlanarMinHeight(-0.5f, false);
        cell.SetHeightDeltaAtTextureIndex(9, 9, already, SOIL, true);

        Assert.Equal(expected, cell.SetHeightDeltaAtTextureIndex(9, 9, delta, SOIL, ignores), 4);
    }

    [Fact]
    public void Undiggable_ground_can_be_heaped_to_a_limit()
    {
        KrTerrain cell = Load();
        cell.AddStateAtTextureIndex(3, 3, TerrainDataState.UNDIGABLE, false);

        Assert.Equal(2, Add(cell, 3, 3, 2), 5);
        // With 2 m there already, 0.6 is refused as a whole and not cut to fit, while 0.4 still
        // goes. The limit lies between 2.4 and 2.6.
        Assert.Equal(0, Add(cell, 3, 3, 0.6f));
        Assert.Equal(0.4f, Add(cell, 3, 3, 0.4f), 4);
    }

    [Fact]
    public void Material_finds_its_own_kind_and_no_kind_lies_there_three_times()
    {
        KrTerrain cell = Load();
        for (int x = 0; x < 40; x++) Add(cell, x, 8, 1, GRAVEL);
        Add(cell, 50, 8, 1);                                          // no gravel there: joins the soil below
        Assert.Equal([SOIL, GRAVEL], Layers(cell));
        for (int x = 0; x < 10; x++) Add(cell, x, 8, 1, SAND);
        for (int x = 0; x < 10; x++) Add(cell, x, 8, 1, GRAVEL);
        Assert.Equal([SOIL, GRAVEL, SAND, GRAVEL], Layers(cell));
        // Ten texels now carry gravel, sand, gravel and sand in turn. Another layer of gravel on
        // top would be the third of its kind.
        for (int x = 0; x < 10; x++) Add(cell, x, 8, 1, SAND);
        double before = Sum(cell);

        Add(cell, 0, 8, 1, GRAVEL);

        Assert.Equal(2, Layers(cell).Count(static type => type == GRAVEL));
        Assert.Equal(before + 1, Sum(cell), 0.001);
        // Five portions of 1 m were put on this texel, and all of them still count in its height,
        // whichever layer took the last one.
        Assert.Equal(Ground + 5, cell.TopTerrain.GetHeightAtIndex(0, 8), 4);
        // The indices must run from 0 without a gap, from the bottom up.
        Assert.Equal(Enumerable.Range(0, Layers(cell).Count), Stack(cell).Select(static layer => (int)layer.StackIndex));
    }

    /// <summary>
    /// Yields the layers from the lowest to the highest.
    /// </summary>
    private static IEnumerable<KrTerrain> Stack(KrTerrain cell)
    {
        for (KrTerrain? layer = cell.BaseTerrain; layer; layer = layer.overlyingTerrain) yield return layer;
    }

    [Fact]
    public void A_dusting_joins_what_it_lies_on()
    {
        KrTerrain cell = Load();
        Add(cell, 5, 5, 0.02f, SAND);
        // The layer of sand goes away as frames pass. Its 2 cm stay as height of the soil.
        Frames(3);

        Assert.Equal([SOIL], Layers(cell));
        Assert.Equal(Ground + 0.02f, cell.TopTerrain.GetHeightAtIndex(5, 5), 4);
    }

    [Fact]
    public void Cells_meet_without_a_step_also_where_four_of_them_do()
    {
        // Without flow, only the levelling between cells can close the steps.
        Manager.flowActive = false;
        KrTerrain a = Load(0, 0), b = Load(1, 0), c = Load(0, 1);
        // Digs along one side of a border and heaps up the corner from the other side, so that
        // edges and the corner both start with a step.
        for (int i = 100; i < 128; i++) Add(a, 127, i, -2);
        Add(b, 0, 127, 1);
        Frames(4);
        KrTerrain d = Load(1, 1); // comes later and still joins
        Frames(60);

        for (int i = 0; i < 128; i++)
        {
            Assert.Equal(a.GetHeightAtIndex(127, i), b.GetHeightAtIndex(0, i), 0.001f);
            Assert.Equal(a.GetHeightAtIndex(i, 127), c.GetHeightAtIndex(i, 0), 0.001f);
            Assert.Equal(c.GetHeightAtIndex(127, i), d.GetHeightAtIndex(0, i), 0.001f);
            Assert.Equal(b.GetHeightAtIndex(i, 127), d.GetHeightAtIndex(i, 0), 0.001f);
        }
        // The border meets in the middle: 2 m down on one side and nothing on the other give about
        // 1 m. Neither cell simply takes over the height of its neighbour.
        Assert.True(a.GetHeightAtIndex(127, 110) < Ground - 0.9f);
    }

    [Fact]
    public void Heights_reach_into_the_next_cells()
    {
        KrTerrain a = Load(0, 0), b = Load(1, 0);
        Manager.flowActive = false;
        b.SetHeightAtTextureIndex(0, 40, 60, SOIL, true);

        // Column 128 is one past the last of a, and so column 0 of b.
        Assert.Equal(60, a.GetHeightFromNeighbours(128, 40));
        Assert.Equal(Ground, a.GetHeightFromNeighbours(-1, -1)); // nobody there
        // Half a texel before the border lies midway between 50 and 60.
        Assert.Equal(55,
            a.GetInterpolatedHeightAtWorldposition(
                new(25 - KrTerrainManager.SITE_TERRAIN_RESOLUTION / 2, 0, 40 * KrTerrainManager.SITE_TERRAIN_RESOLUTION)), 2);
        // Four heights are averaged. One of them is the 60 diagonally beside this texel, which
        // gives 52.5.
        Assert.Equal((Ground * 3 + 60) / 4, b.GetSmoothedHeightAtTextureIndex(1, 41), 3);
        // A cell looks one texel past its border and no further.
        Assert.Throws<ArgumentOutOfRangeException>(() => a.GetHeightFromNeighbours(129, 0));
    }

    /// <summary>
    /// The first texel moves from corner to corner. An index is row times 128 plus column, so 16256
    /// is column 0 in row 127.
    /// </summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(90, 16256)]
    [InlineData(180, 16383)]
    [InlineData(270, 127)]
    public void Mission_data_turns_with_its_site(int direction, int first)
    {
        Assert.Equal([first], KrTerrain.FlipArrayIndices([0], 128, 128, direction)!);
        KrTerrain cell = Manager.LoadTerrain(0, 0, direction, true, SOIL, Ground, false);
        var heights = new float[128 * 128];
        // Only texel 0 gets a new height. Texel 1 is in the list too but has 0, so the sum must
        // fall by just 2.
        heights[0] = -2;

        cell.SetTerrainHeights([0, 1], heights, TerrainDataState.TOUCHED, NONE);

        Assert.Equal(Ground - 2, cell.GetHeightAtIndex(first % 128, first / 128), 4);
        Assert.Equal((TerrainDataState)13, cell.GetStateAtTextureIndex(first % 128, first / 128));
        Assert.Equal(Ground * 128 * 128 - 2, Sum(cell), 0.01);
    }

    [Fact]
    public void Site_can_be_levelled_again()
    {
        KrTerrain cell = Load();
        for (int i = 10; i < 60; i++)
        {
            Add(cell, i, i, 3, GRAVEL);
            Add(cell, i, 3, -2);
        }
        // No work has changed the height of this texel, so it shows that states are wiped as well.
        cell.AddStateAtTextureIndex(3, 3, TerrainDataState.TOUCHED, false);

        cell.SetToBaseHeight(false);

        Assert.Equal([SOIL], Layers(cell));
        Assert.All(cell.encodedColorArray, texel => Assert.True(texel.height == Ground && texel.state == 0));
    }

    [Fact]
    public void Positions_find_their_cell_or_none()
    {
        KrTerrain west = Load(-1, 0);
        // Just west of zero belongs to cell -1, in its last column. Rounding towards zero would
        // find cell 0.
        var here = new Vector3(-0.01f, 0, 3);

        Assert.Equal(new Int2(-1, 0), KrTerrainManager.GetTerrainIndices(here));
        Assert.Equal(Ground, KrTerrainManager.GetTerrainHeightAtPosition(here));
        Assert.Equal(127, KrTerrainManager.GetStaticTerrainTextureIndices(here).x);
        Assert.Same(west, KrTerrainManager.GetAnyTerrainAtWorldPosition(here));
        // An id is (x + 127) * 256 + y + 127, so 0, 0 gives 32639. In 16 bits the cells x = 255
        // and x = -1 share 32383, and therefore a position must not be found by its id alone.
        Assert.Equal((32639, 0, 65023),
            (KrTerrainManager.GetTerrainId(0, 0), KrTerrainManager.GetTerrainId(-127, -127), KrTerrainManager.GetTerrainId(126, 128)));

        // the second has the id of the cell's twin
        foreach (Vector3 empty in new Vector3[] { new(1, 0, 3), new(-25 + 256 * 25, 0, 3), new(1e7f, 0, -1e7f) })
        {
            // Where no cell is loaded, each question has its own answer for nothing: -1, the
            // smallest float, a change of 0 or no terrain.
            Assert.Equal(-1, KrTerrainManager.GetTerrainHeightAtPosition(empty));
            Assert.Equal(float.MinValue, KrTerrainManager.GetInterpolatedTerrainHeightAtPosition(empty));
            Assert.Equal(0, KrTerrainManager.SetHeightDeltaAtWorldPosition(empty, 1, true));
            Assert.Null(KrTerrainManager.GetStaticTerrainTextureIndices(empty).terrain);
        }
        Assert.Throws<ArgumentOutOfRangeException>(() => Load(127, 0));
    }

    [Fact]
    public void Updates_are_called_once_and_not_while_paused()
    {
        int calls = 0;
        Action count = () => calls++;
        Manager.RegisterForTerrainUpdateEvent(count);
        // The same action registered twice is still called once.
        Manager.RegisterForTerrainUpdateEvent(count);
        KrAdministration.CurrentState = KrAdministration.State.Paused;
        Frames(3);
        Assert.Equal(0, calls);
        // The pause has only held the call back. It comes when the game goes on, and then not
        // again, as a registration serves for one call.
        KrAdministration.CurrentState = KrAdministration.State.None;
        Frames(3);
        Assert.Equal(1, calls);
        Manager.RegisterForTerrainUpdateEvent(count);
        // Taken back before a frame has passed, the call does not come.
        Manager.UnregisterFromTerrainUpdateEvent(count);
        Frames(3);
        Assert.Equal(1, calls);
    }
}
