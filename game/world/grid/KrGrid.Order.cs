/*
 * Ranks tiles by their steps from the centre, less a bonus for those ahead of the camera.
 * SwitchCenter sorts its new tiles through SortSoCenterIsFirst, which reads the view once and
 * gives it to RankOf for each tile. The lowest rank is loaded first.
 */
namespace Kr.Scene.GridSystem;

// Tiles are loaded one after the other: first the player's, then those that the camera looks at.
public sealed partial class KrGrid
{
    /// <summary>Where the camera looks, in steps of 45 degrees.</summary>
    public NeighbourFlags GetLookDirection()
    {
        if (cameraOrigin is null) return NeighbourFlags.NORTH;
        Vector3 forward = cameraOrigin.Forward;
        // X comes before Z here, so 0 degrees is north (+Z) and a forward of (1, 0, 0) gives 90,
        // east.
        float angle = MathF.Atan2(forward.X, forward.Z) * 180 / MathF.PI;
        return angle switch
        {
            >= 22.5f and < 67.5f => NeighbourFlags.NORTH_EAST,
            >= 67.5f and < 112.5f => NeighbourFlags.EAST,
            >= 112.5f and <= 157.5f => NeighbourFlags.SOUTH_EAST,
            > -67.5f and <= -22.5f => NeighbourFlags.NORTH_WEST,
            > -112.5f and <= -67.5f => NeighbourFlags.WEST,
            >= -157.5f and <= -112.5f => NeighbourFlags.SOUTH_WEST,
            > -22.5f and < 22.5f => NeighbourFlags.NORTH,
            > 157.5f or < -157.5f => NeighbourFlags.SOUTH,
            _ => NeighbourFlags.NONE,
        };
    }

    /// <summary>Tiles of equal rank keep their order.</summary>
    public List<Int2> SortSoCenterIsFirst(List<Int2> tiles, Int2 center)
    {
        NeighbourFlags view = GetLookDirection();
        return [.. tiles.OrderBy(tile => RankOf(tile - center, view))];
    }

    private static int RankOf(Int2 offset, NeighbourFlags view)
    {
        // Stays below any other rank: the best neighbour, straight ahead, gets 1 - 2 = -1.
        if (offset == Int2.Zero) return -3;
        int steps = Math.Abs(offset.x) + Math.Abs(offset.y);
        int sideX = SideOf(view, NeighbourFlags.EAST, NeighbourFlags.WEST);
        int sideY = SideOf(view, NeighbourFlags.NORTH, NeighbourFlags.SOUTH);
        if (sideX == 0 && sideY == 0) return steps;
        bool isDiagonal = sideX != 0 && sideY != 0;
        int aheadX = offset.x * sideX, aheadY = offset.y * sideY;
        // A diagonal view counts its border tiles as ahead; a straight view leaves out those level
        // with the centre.
        bool isAhead = isDiagonal ? aheadX >= 0 && aheadY >= 0 : aheadX + aheadY > 0;
        if (!isAhead) return steps;
        bool isOnAxis = isDiagonal ? aheadX == aheadY : sideX == 0 ? offset.x == 0 : offset.y == 0;
        // Looking north, (0, 2) gets 2 - 2 = 0 and so comes before (1, 0), which keeps 1.
        return steps - (isOnAxis ? 2 : 1);
    }

    private static int SideOf(NeighbourFlags view, NeighbourFlags positive, NeighbourFlags negative) =>
        view.Has(positive) ? 1 : view.Has(negative) ? -1 : 0;
}
