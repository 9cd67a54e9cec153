using Kr.Scene.Terrain;
using Kr.VisualFx;

namespace Kr.Mission;

// The cells of ground that can be dug while a mission runs.
public partial class KrConstructionSite
{
    /// <summary>Texels along each edge that can't be dug, and how many of them also keep their height for good.</summary>
    private const int BorderWidth = 5, LockedWidth = 2;

    /// <summary>Loads the site's cells, or gives them back.</summary>
    /// <param name="deleteFromProfile">Forgets what the player dug there.</param>
    /// <param name="save">Writes it to the saved game first.</param>
    public void HandleTerrains(bool load, bool deleteFromProfile, bool save)
    {
        terrainIndices.Clear();
        if (xLength < Cell) return;
        Int2 cells = new(xLength / Cell, zLength / Cell);
        for (int column = 0; column < cells.x; column++)
            for (int row = 0; row < cells.y; row++)
            {
                Int2 index = KrTerrainManager.GetTerrainIndices(MiddleOfCell(cells, column, row));
                if (load) LoadCell(index, column * cells.y + row);
                else UnloadCell(index, deleteFromProfile, save);
                terrainIndices.Add(index);
            }
        if (load) FixBorder();
    }

    /// <summary>Brings the cells back as they were when a step of the mission began. Those without a copy stay as they are.</summary>
    internal void ReloadFromBackup()
    {
        for (int place = 0; place < terrainIndices.Count; place++)
            if (KrTerrainManager.HasBackup(terrainIndices[place].x, terrainIndices[place].y))
                LoadCell(terrainIndices[place], place, fromBackup: true);
    }

    /// <summary>The land looks again as it did before the work, while the mission still talks about it.</summary>
    internal void TidyUp()
    {
        if (state != KrConstructionSiteState.Construction) return;
        if (hasTerrains) HandleTerrains(load: false, deleteFromProfile: false, save: false);
        UnloadState(state);
        OpenGround(false);
        if (KrVisualFxSystem.Instance) KrVisualFxSystem.Instance.RemoveConstructionSiteEffects(this);
    }

    /// <summary>Copies of the cells are kept while a step of a mission runs.</summary>
    internal bool HasBackup => terrainIndices.Exists(static cell => KrTerrainManager.HasBackup(cell.x, cell.y));

    private Vector3 MiddleOfCell(Int2 cells, int column, int row) =>
        Transform.ToWorldPoint(new Vector3(column - (cells.x - 1) / 2f, 0, row - (cells.y - 1) / 2f) * Cell);

    private void LoadCell(Int2 index, int place, bool fromBackup = false)
    {
        KrTerrain cell = KrTerrainManager.Instance.LoadTerrain(index.x, index.y, SiteRotation, planar: !preSculpted, GroundType.SOIL,
            Transform.Position.Y, fromBackup);
        if (terrainMainTexture is not null) cell.SetMainTexture(terrainMainTexture);
        cell.reduceLockedTerrainHeight = reduceLockedTerrainHeight;
        if (place < terrains.Count) terrains[place] = cell;
        else terrains.Add(cell);
    }

    private void UnloadCell(Int2 index, bool deleteFromProfile, bool save)
    {
        if (KrTerrainManager.GetStaticTerrainAtIndex(index.x, index.y, out KrTerrain? cell)) terrains.Remove(cell.BaseTerrain);
        KrTerrainManager.Instance.UnLoadTerrain(index.x, index.y, save);
        if (deleteFromProfile) KrTerrainManager.Instance.DeleteTerrainFromProfile(index.x, index.y);
    }

    /// <summary>Nobody may dig up to the edge: the land around has no depth.</summary>
    private void FixBorder()
    {
        const float Texel = KrTerrainManager.SITE_TERRAIN_RESOLUTION;
        float x = xLength / 2f;
        float z = zLength / 2f;
        for (int i = 0; i < BorderWidth; i++)
        {
            float deep = (i + 0.5f) * Texel;
            for (float along = Texel / 2 - x; along < x; along += Texel)
            {
                Fix(new(along, 0, z - deep), i);
                Fix(new(along, 0, deep - z), i);
            }
            for (float along = Texel / 2 - z; along < z; along += Texel)
            {
                Fix(new(deep - x, 0, along), i);
                Fix(new(x - deep, 0, along), i);
            }
        }
    }

    private void Fix(Vector3 local, int deep)
    {
        Vector3 place = Transform.ToWorldPoint(local);
        KrTerrainManager.AddStateAtWorldPosition(place, TerrainDataState.UNDIGABLE, checkCondition: true);
        // The height map shows a locked texel at once.
        if (deep < LockedWidth) KrTerrainManager.AddStateAtWorldPosition(place, TerrainDataState.LOCKERINO, checkCondition: true);
    }

    /// <summary>Takes away the land's own ground where the cells are, or puts it back.</summary>
    private void OpenGround(bool isOpen)
    {
        if (!hasTerrains || !HasTiles) return;
        KrPoolManager.Instance.OpenSiteGround(siteID, isOpen);
        foreach (string id in sitesWithin) KrPoolManager.Instance.OpenSiteGround(id, isOpen);
    }
}
