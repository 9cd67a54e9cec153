namespace Kr.MachineSystem;

// The cells, and the search for free ones.
public partial class KrCargoAreaMobile
{
    private KrCargoGridSegment[,,] loadingGrid = new KrCargoGridSegment[0, 0, 0];

    /// <summary>The cells that the marked piece would take.</summary>
    private Int3[]? freeCargoGrid;

    [Unused] public KrCargoGridSegment[,,] LoadingGrid => loadingGrid;

    private void BuildGrid()
    {
        Vector3 cell = KrCargoManager.cargoGridDimension;
        int across = loadingDimensions.x;
        int up = loadingDimensions.y;
        int along = loadingDimensions.z;
        float middle = across % 2 == 0 ? cell.X / 2 : 0;
        loadingGrid = new KrCargoGridSegment[across, up, along];
        for (int x = 0; x < across; x++)
            for (int y = 0; y < up; y++)
                for (int z = 0; z < along; z++)
                {
                    var place = new Vector3(middle + (x - across / 2) * cell.X, y * cell.Y, -z * cell.Z - cell.Z / 2);
                    loadingGrid[x, y, z] = new KrCargoGridSegment(place, new Int3(x, y, z), null, false);
                }
    }

    /// <summary>Prepares the free place that is nearest to a piece.</summary>
    public void GetFreeCargoGrid(KrCargoObject cargoObject)
    {
        Int3 size = cargoObject.CargoDimensions;
        if (IsTooLarge(size) || FindNearestCell(cargoObject.Transform.Position, size) is not { } nearest)
        {
            freeCargoGrid = null;
            return;
        }
        var start = new Int3(
            Math.Clamp(nearest.x - size.x / 2, 0, loadingDimensions.x), nearest.y,
            Math.Clamp(nearest.z - size.z / 2, 0, loadingDimensions.z));
        if (GetFreeSpaceAt(start, size) is { } cells) freeCargoGrid = cells;
    }

    /// <summary>The free place for a piece that is nearest to it, in the world; null when there is none.</summary>
    public Vector3? FindRoomFor(KrCargoObject piece)
    {
        Int3 size = piece.CargoDimensions;
        Vector3? nearest = null;
        float least = float.MaxValue;
        foreach (KrCargoGridSegment cell in loadingGrid)
        {
            Int3 start = cell.arrayIndex;
            if (!CanStandIn(start.x, start.y, start.z) || !CheckForFreeSpaceAt(start, size, block: false)) continue;
            Vector3 place = Transform.ToWorldPoint(MiddleOf(CellsOf(start, size), start.y));
            float distance = Vector3.DistanceSquared(place, piece.Transform.Position);
            if (distance >= least) continue;
            least = distance;
            nearest = place;
        }
        return nearest;
    }

    /// <summary>On its floor. Its own place is at the front edge.</summary>
    public Vector3 Middle => Transform.ToWorldPoint(-Vector3.UnitZ * KrCargoManager.cargoGridDimension.Z * loadingDimensions.z / 2);

    public bool IsTooLarge(Int3 size) => size.x > loadingDimensions.x || size.y > loadingDimensions.y || size.z > loadingDimensions.z;

    /// <summary>A piece that isn't too heavy for it, and finds room while it is empty.</summary>
    public bool IsMadeFor(KrCargoObject.CargoData piece) => (piece.cargoRank & ~cargoRank) == 0 && !IsTooLarge(piece.dimensions);

    private Int3? FindNearestCell(Vector3 position, Int3 size)
    {
        int across = loadingDimensions.x;
        int up = loadingDimensions.y;
        int along = loadingDimensions.z;
        Int3? nearest = null;
        float least = float.MaxValue;
        for (int y = 0; y < Math.Clamp(up - size.y / 2 + 1, 0, up); y++)
            for (int z = 0; z < Math.Clamp(along - size.z / 2 + 1, 0, along); z++)
                for (int x = 0; x < Math.Clamp(across - size.x / 2 + 1, 0, across); x++)
                {
                    if (!CanStandIn(x, y, z)) continue;
                    float distance = Vector3.DistanceSquared(Transform.ToWorldPoint(loadingGrid[x, y, z].position), position);
                    if (distance >= least) continue;
                    least = distance;
                    nearest = new Int3(x, y, z);
                }
        return nearest;
    }

    /// <summary>The cell is free, and lies on the floor or on other cargo.</summary>
    private bool CanStandIn(int x, int y, int z) => !loadingGrid[x, y, z].isBlocked && (y == 0 || loadingGrid[x, y - 1, z].isBlocked);

    /// <summary>Whether a box of cells is free. Blocks it at once if asked to.</summary>
    public bool CheckForFreeSpaceAt(Int3 start, Int3 size, bool block)
    {
        if (start.x + size.x > loadingDimensions.x || start.y + size.y > loadingDimensions.y || start.z + size.z > loadingDimensions.z)
            return false;
        for (int y = start.y; y < start.y + size.y; y++)
            for (int z = start.z; z < start.z + size.z; z++)
                for (int x = start.x; x < start.x + size.x; x++)
                    if (loadingGrid[x, y, z].isBlocked) return false;
        if (block) Block(CellsOf(start, size), true);
        return true;
    }

    /// <summary>The cells of a box, or null when one of them is taken.</summary>
    public Int3[]? GetFreeSpaceAt(Int3 start, Int3 size) => CheckForFreeSpaceAt(start, size, block: false) ? CellsOf(start, size) : null;

    private static Int3[] CellsOf(Int3 start, Int3 size)
    {
        var cells = new Int3[size.x * size.y * size.z];
        int next = 0;
        for (int y = 0; y < size.y; y++)
            for (int z = 0; z < size.z; z++)
                for (int x = 0; x < size.x; x++) cells[next++] = new Int3(start.x + x, start.y + y, start.z + z);
        return cells;
    }

    /// <summary>The middle of some cells' floors, in the frame of the area.</summary>
    private Vector3 MiddleOf(Int3[] cells, int level)
    {
        Vector3 sum = Vector3.Zero;
        int count = 0;
        foreach (Int3 cell in cells)
        {
            if (level >= 0 && cell.y != level) continue;
            sum += loadingGrid[cell.x, cell.y, cell.z].position;
            count++;
        }
        return sum / Math.Max(1, count);
    }

    private void Occupy(Int3[] cells, KrCargoObject? cargo)
    {
        foreach (Int3 cell in cells)
        {
            ref KrCargoGridSegment segment = ref loadingGrid[cell.x, cell.y, cell.z];
            segment.isBlocked = cargo;
            segment.cargo = cargo;
        }
    }

    /// <summary>A hook reaches only pieces that have nothing else on top of them.</summary>
    private void UpdateConnectedCargoTrigger()
    {
        for (int i = 0; i < cargoObjects.Count; i++)
        {
            KrCargoObject? cargo = cargoObjects[i];
            if (cargo) cargo.SetHookTriggerActive(!HasOnTop(cargo, cargoLoadingIndices[i]));
        }
    }

    private bool HasOnTop(KrCargoObject cargo, Int3[] cells)
    {
        foreach (Int3 cell in cells)
        {
            if (cell.y + 1 >= loadingDimensions.y) continue;
            KrCargoGridSegment above = loadingGrid[cell.x, cell.y + 1, cell.z];
            if (above.isBlocked && above.cargo != cargo) return true;
        }
        return false;
    }
}
