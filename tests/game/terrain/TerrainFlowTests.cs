/*
 * Tests how edited ground flows, comes to rest and reaches the colliders and textures. A typical
 * test shapes a cell with Box, steps some hundred frames so that the flow can run, and then checks
 * single heights, the steepest step left or the total amount of material. Which slopes may stand
 * depends on the state flags of the texels, so many tests set these along with the heights. Texels
 * are about 0.2 m wide: 128 of them span a cell of 25 m.
 */
using System.Numerics;
using Kr.Engine;
using Kr.Scene.Terrain;
using static Kr.Scene.Terrain.TerrainDataState;

namespace Game.Tests;

public sealed class TerrainFlowTests : TerrainFixture
{
    /// <summary>
    /// Compares neighbours along x, not along y, and leaves out row 0. As each texel is compared
    /// with the one before it, fromX must be at least 1.
    /// </summary>
    private static float Steepest(KrTerrain cell, int fromX, int toX)
    {
        float steepest = 0;
        for (int y = 1; y < 128; y++)
            for (int x = fromX; x < toX; x++)
                steepest = MathF.Max(steepest, MathF.Abs(cell.GetHeightAtIndex(x, y) - cell.GetHeightAtIndex(x - 1, y)));
        return steepest;
    }

    /// <summary>
    /// A delta of 0 leaves the heights as they are and serves to mark the square with a state.
    /// </summary>
    private static void Box(KrTerrain cell, int x0, int y0, int size, float delta, TerrainDataState state = NONE)
    {
        for (int y = y0; y < y0 + size; y++)
            for (int x = x0; x < x0 + size; x++)
            {
                Add(cell, x, y, delta);
                if (state != NONE) cell.AddStateAtTextureIndex(x, y, state, false);
            }
    }

    [Fact]
    public void A_heap_slumps_and_then_rests()
    {
        KrTerrain cell = Load();
        Box(cell, 60, 60, 10, 2, TOUCHED);
        double before = Sum(cell);
        Frames(500);

        Assert.True(Steepest(cell, 1, 128) < 0.26f, $"still as steep as {Steepest(cell, 1, 128)}");
        // Flow moves material but neither makes nor loses any, hence the same sum within 1 cm.
        Assert.Equal(before, Sum(cell), 0.01);
        // This texel lies four outside the heap, which began at x = 60, so the flag has travelled
        // with the material.
        Assert.True((cell.GetStateAtTextureIndex(56, 64) & TOUCHED) != 0);
        Assert.False(Manager.CollidersUpdating);
        Assert.Equal((KrTerrain.TerrainDataStates)0, cell.currentTerrainState & KrTerrain.TerrainDataStates.DIRTY_HEIGHTMAP);
    }

    [Fact]
    public void What_is_dumped_on_one_spot_becomes_a_cone()
    {
        KrTerrain cell = Load();
        for (int i = 0; i < 150; i++)
        {
            // Without flow the square would rise by 150 * 0.26 = 39 m. The single frame after each
            // load lets material run off while more is still arriving.
            Box(cell, 60, 60, 7, 0.26f, TOUCHED);
            Frames(1);
        }
        Frames(400);

        Assert.True(Steepest(cell, 1, 128) < 0.26f,
            $"still as steep as {Steepest(cell, 1, 128)}, {cell.GetHeightAtIndex(63, 63)} {cell.currentTerrainState}");
    }

    /// <summary>A mission that measures heights must find its walls as it made them, however thin they are.</summary>
    [Theory]
    [InlineData(QUAD_STEEPNESS, 4, 2)]
    [InlineData(QUAD_STEEPNESS, 4.9f, 8)]
    [InlineData(HARDCORE_STEEPNESS, 9.8f, 2)]
    public void A_shaped_wall_stands_to_its_full_steepness(TerrainDataState state, float thresholds, int width)
    {
        // Heights are given as multiples of the soil's flow threshold, so the cases stay valid if
        // that setting changes.
        float height = thresholds * Manager.FindGroundType(GroundType.SOIL)!.flowThreshold;
        KrTerrain cell = Load();
        // The footing is marked first and wider than the wall, so that both sides of each step at
        // the wall's edge carry the state.
        Box(cell, 40, 40, 20, 0, state);
        Box(cell, 50, 50, width, height, state | TOUCHED);
        Frames(300);

        Assert.Equal(Ground + height, cell.GetHeightAtIndex(50, 50), 0.001f);
    }

    /// <summary>
    /// The last number is the step expected at the edge. A cut of 0.8 m and a firm block of 2 m
    /// stand as made, while a cut of 3 m slumps until steps of about 0.85 m are left.
    /// </summary>
    [Theory]
    [InlineData(TOUCHED | QUAD_STEEPNESS | EXCAVATED, -0.8f, 0.8f)]
    [InlineData(UNDIGABLE, 2f, 2f)]
    [InlineData(TOUCHED | QUAD_STEEPNESS | EXCAVATED, -3f, 0.85f)]
    public void Cut_and_firm_ground_stands(TerrainDataState state, float delta, float wall)
    {
        KrTerrain cell = Load();
        Box(cell, 40, 40, 20, delta, state);
        Frames(300);

        Assert.InRange(Steepest(cell, 1, 128), wall * 0.8f, wall * 1.5f); // no slope is quite even
    }

    [Fact]
    public void The_solid_ground_follows_the_edits()
    {
        KrTerrain cell = Load();
        Frames(3);
        Assert.True(cell.stackData.terrainCollider!.colliderLoaded);
        Box(cell, 40, 40, 20, -1.5f, QUAD_STEEPNESS | EXCAVATED);
        // The collider lags behind the edit: until frames have run, the ray still meets the old
        // surface. At 9.8 m it falls on texel 50, inside the pit; at 3 m it falls on texel 15,
        // outside.
        Assert.Equal(Ground, Drop(new(9.8f, 60, 9.8f)), 2);
        Frames(3);

        Assert.Equal(Ground - 1.5f, Drop(new(9.8f, 60, 9.8f)), 2);
        Assert.Equal(Ground, Drop(new(3, 60, 3)), 2);

        Manager.UnLoadTerrain(0, 0, false);
        Frames(2);
        Assert.False(Physics.Raycast(new(9.8f, 60, 9.8f), -Vector3.UnitY, out _, 100));

        // A miss gives NaN, which equals no height, so it cannot pass for ground.
        static float Drop(Vector3 from) => Physics.Raycast(from, -Vector3.UnitY, out RayHit hit, 100) ? hit.Point.Y : float.NaN;
    }

    [Fact]
    public void The_picture_shows_height_state_and_material()
    {
        KrTerrain cell = Load(7, 0);
        Texture heights = cell.stackData.heightMap, materials = cell.stackData.materialMap;
        Texture worked = cell.GetRenderer!.Values!.GetTexture("TERRAIN_SPLATMAP")!;
        // 117 * 255 + 165 = 30000 stands for 50 m. One metre more makes 31000, so the picture has
        // steps of 1 mm where the saved texels have 1 cm.
        Assert.Equal([117, 165, 127, 127], heights.Pixels[..4]);

        Add(cell, 0, 0, 1, GroundType.GRAVEL);
        cell.TopTerrain.AddStateAtTextureIndex(0, 0, EXCAVATED | TOUCHED, false);
        // The lock is set before the digging, which must then leave the texel's pixels (9 * 4 = 36
        // onwards) unchanged.
        cell.TopTerrain.AddStateAtTextureIndex(9, 0, LOCKERINO, false);
        Add(cell, 9, 0, -1);

        Assert.Equal((31000 / 255, 31000 % 255), (heights.Pixels[0], heights.Pixels[1]));
        Assert.Equal((117, 165), (heights.Pixels[36], heights.Pixels[37]));
        Assert.Equal(255, materials.Pixels[0]);
        // Integer division gives pixel 85, times four bytes: 340. Cell 7 is second in its square
        // because six cells of 25 m fit into 150 m.
        int pixel = 25 * 512 / 150 * 4; // the second cell of its square of 150 m
        Assert.Equal([255, 0, 255], worked.Pixels[pixel..(pixel + 3)]);

        cell.PaintToLightmap(98, 0, 0.5f, 0.7f);
        Assert.Equal(127, worked.Pixels[98 * 4 + 1]);
        // Pixel 98 covers roughly 3.7 to 4 m of this cell and so overlaps texel 20, which starts
        // at 3.9 m.
        Add(cell, 20, 0, 0.1f); // buries the track
        Assert.Equal(0, worked.Pixels[98 * 4 + 1]);

        // Cells 7 and 8 lie in the same square and share its texture, which must live until the
        // last of them is unloaded.
        Load(8, 0);
        Manager.UnLoadTerrain(7, 0, false);
        Assert.True(worked);
        Manager.UnLoadTerrain(8, 0, false);
        Assert.False(worked);
    }

    /// <summary>However the bucket has grazed it.</summary>
    [Theory]
    [InlineData(NONE)]
    [InlineData(TOUCHED | QUAD_STEEPNESS | EXCAVATED)]
    public void A_thin_ridge_between_two_cuts_crumbles_and_a_broad_one_stands(TerrainDataState grazed)
    {
        KrTerrain cell = Load();
        Box(cell, 28, 40, 17, 0, grazed);
        // The cuts leave ridges at x = 29 (one texel), 42 to 43 (two) and 92 to 97 (six). The
        // first two must sink, though not below the floor of the cuts; the last must stand.
        foreach (int x in new[] { 17, 30, 44, 80, 98 }) Box(cell, x, 40, 12, -0.7f, TOUCHED | QUAD_STEEPNESS | EXCAVATED);
        double before = Sum(cell);
        Frames(300);
        foreach (int ridge in new[] { 29, 42, 43 }) Assert.InRange(cell.GetHeightAtIndex(ridge, 46), Ground - 0.7f, Ground - 0.1f);
        Assert.Equal(Ground, cell.GetHeightAtIndex(95, 46), 0.01f);
        Assert.Equal(before, Sum(cell), 0.01);
    }

    /// <summary>Also where the mission has dug: its pits must keep the form that is asked for.</summary>
    [Fact]
    public void What_a_mission_has_shaped_keeps_its_shape_until_somebody_digs_there()
    {
        float high = 4.5f * Manager.FindGroundType(GroundType.SOIL)!.flowThreshold;
        KrTerrain cell = Load();
        int[] ridge = [.. from y in Enumerable.Range(40, 20) from x in Enumerable.Range(50, 2) select x + y * 128];
        int[] pit = [.. from y in Enumerable.Range(40, 20) from x in Enumerable.Range(40, 22) select x + y * 128];
        float[] heights = new float[128 * 128];
        foreach (int i in pit) heights[i] = -high;
        // The ridge lies inside the pit's indices, so it is written second to replace the digging
        // there. The values are changes in height, not heights.
        foreach (int i in ridge) heights[i] = 0.01f;
        cell.SetTerrainHeights(pit, heights, TOUCHED, GroundType.NONE);
        Frames(300);
        Assert.Equal(Ground + 0.01f, cell.GetHeightAtIndex(50, 50), 0.001f);

        // Takes off the 1 cm added before. The ridge must then fall by more than 10 cm, which the
        // digging alone does not explain.
        foreach (int i in ridge) cell.SetHeightDeltaAtTextureIndex(i % 128, i / 128, -0.01f, GroundType.SOIL, true);
        Frames(300);
        Assert.True(cell.GetHeightAtIndex(50, 50) < Ground - 0.1f);
    }
}
