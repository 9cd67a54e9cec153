using System.Collections;

namespace Kr.Scene.Terrain;

/// <summary>
/// An oblong of cells that can be dug, such as a field where machines are tried out. Each company finds it as it left it.
/// </summary>
public sealed class KrTerrainSite : Component
{
    /// <summary>The south-western cell and the number of cells towards east and north.</summary>
    public Int2 firstCell, cellCount = new(1, 1);

    public float baseHeight;
    public GroundType groundType = GroundType.SOIL;

    private int loaded;
    private Routine? loading;

    /// <summary>All cells are there, and whoever has something to put on them can do so before machines come.</summary>
    public event Action? Loaded;

    /// <summary>All cells are there and carry machines.</summary>
    public bool IsReady { get; private set; }

    /// <summary>Cells in the world: a corner in metres, rounded to the next one, and metres towards east and north.</summary>
    public void Cover(Vector3 corner, float east, float north)
    {
        const float Cell = KrTerrainManager.SITE_TERRAIN_SIZE;
        firstCell = KrTerrainManager.GetTerrainIndices(corner + new Vector3(Cell / 2, 0, Cell / 2));
        baseHeight = corner.Y;
        cellCount = new((int)MathF.Round(east / Cell), (int)MathF.Round(north / Cell));
    }

    protected override void OnStart()
    {
        KrTerrainManager.sites.Add(this);
        Load();
    }

    protected override void OnDestroy()
    {
        KrTerrainManager.sites.Remove(this);
        if (KrTerrainManager.Instance) Unload(save: true);
    }

    /// <summary>Takes the ground of the company that is played now, unless it is there.</summary>
    internal void Load() => loading ??= StartRoutine(LoadCells());

    internal void Unload(bool save)
    {
        loading?.Stop();
        loading = null;
        IsReady = false;
        for (; loaded > 0; loaded--) KrTerrainManager.Instance.UnLoadTerrain(CellAt(loaded - 1).x, CellAt(loaded - 1).y, save);
    }

    /// <summary>Fixes the outermost texels: a player who dug up to the border would see, and fall, under the land around.</summary>
    private void FixBorder()
    {
        const float Texel = KrTerrainManager.SITE_TERRAIN_RESOLUTION, Width = 3 * Texel;
        Vector3 from = new Vector3(firstCell.x, 0, firstCell.y) * KrTerrainManager.SITE_TERRAIN_SIZE;
        Vector3 size = new Vector3(cellCount.x, 0, cellCount.y) * KrTerrainManager.SITE_TERRAIN_SIZE;
        for (float along = Texel / 2; along < MathF.Max(size.X, size.Z); along += Texel)
            for (float deep = Texel / 2; deep < Width; deep += Texel)
            {
                if (along < size.X) Fix(new(along, 0, deep), new(along, 0, size.Z - deep));
                if (along < size.Z) Fix(new(deep, 0, along), new(size.X - deep, 0, along));
            }

        void Fix(Vector3 one, Vector3 other)
        {
            KrTerrainManager.AddStateAtWorldPosition(from + one, TerrainDataState.UNDIGABLE, false);
            KrTerrainManager.AddStateAtWorldPosition(from + other, TerrainDataState.UNDIGABLE, false);
        }
    }

    private Int2 CellAt(int i) => firstCell + new Int2(i % cellCount.x, i / cellCount.x);

    /// <summary>One cell in each frame.</summary>
    private IEnumerator LoadCells()
    {
        while (!KrTerrainManager.isInitialized) yield return null;
        while (loaded < cellCount.x * cellCount.y)
        {
            Int2 cell = CellAt(loaded++);
            KrTerrainManager.Instance.LoadTerrain(cell.x, cell.y, 0, true, groundType, baseHeight, false);
            yield return null;
        }
        FixBorder();
        Loaded?.Invoke();
        yield return null;
        while (KrTerrainManager.Instance.CollidersUpdating) yield return null;
        IsReady = true;
    }
}
