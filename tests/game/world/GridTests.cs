/*
 * Feeds positions to a KrGrid without any scene and checks which tiles it wants, how fine they are
 * and in which order they come. The grid remembers its centre between calls to CheckGrid, so some
 * tests call it twice.
 */
using Kr;
using Kr.Scene.GridSystem;

namespace Game.Tests;

/// <summary>Which tiles the grid wants, and when it changes its mind.</summary>
public sealed class GridTests : WorldFixture
{
    private readonly KrGrid grid = new(5, 2, 150);

    [Fact]
    public void A_diamond_of_tiles_surrounds_the_player_with_the_finest_towards_him()
    {
        // Tiles are 150 wide: 310 / 150 falls into tile 2 and -20 / 150 into tile -1. A diamond of
        // two steps has 1 + 4 + 8 = 13 tiles, one of four steps 41.
        grid.CheckGrid(new(310, 0, -20));
        Assert.Equal(new Int2(2, -1), grid.currentCenter);
        Assert.Equal(13, grid.activeHiResIndices.Count);
        Assert.Equal(41, grid.activeLowResIndices.Count);
        grid.CheckGrid(new(310, 0, -20));
        // At 310 the player is near the western side of his tile (300 to 450), at -20 near its
        // northern side (-150 to 0).
        Assert.Equal(NeighbourFlags.NORTH_WEST, grid.PrimaryLODDirection);
        Int2[] finest = [.. grid.activeHiResIndices.Where(static tile => tile.Value == 0).Select(static tile => tile.Key)];
        Assert.Equivalent(new Int2[] { new(2, -1), new(1, -1), new(2, 0), new(1, 0) }, finest, strict: true);
        Assert.Equal(2, grid.GetLODAtIndex(new(4, -1)));
    }

    /// <summary>
    /// The border is at 150, yet 164 still keeps the old centre and 166 changes it, so walking
    /// along a border doesn't swap tiles all the time.
    /// </summary>
    [Theory]
    [InlineData(160, 0)]
    [InlineData(164, 0)]
    [InlineData(166, 1)]
    public void The_centre_moves_only_well_beyond_the_border(float x, int expected)
    {
        grid.CheckGrid(new(75, 0, 75));
        grid.CheckGrid(new(x, 0, 75));
        Assert.Equal(expected, grid.currentCenter.x);
        Assert.Equal(13, grid.activeHiResIndices.Count);
    }

    [Fact]
    public void Tiles_come_centre_first_and_then_where_the_camera_looks()
    {
        List<Int2> sorted = grid.SortSoCenterIsFirst([new(0, -1), new(1, 0), new(0, 2), new(0, 1), new(0, 0)], Int2.Zero);
        // Direction outweighs distance: (0, 2) comes before the nearer (0, -1).
        Assert.Equal([new(0, 0), new(0, 1), new(0, 2), new(0, -1), new(1, 0)], sorted);
    }
}
