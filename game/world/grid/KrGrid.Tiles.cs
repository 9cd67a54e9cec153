using Kr.Persistence;

namespace Kr.Scene.GridSystem;

// What happens to a tile when it comes, goes or changes its level.
public sealed partial class KrGrid
{
    private static KrPersistenceManager Streaming => KrPersistenceManager.Instance;

    /// <summary>On consoles there are no tiles that are seen from afar.</summary>
    private static bool HasLowRes => !KrAdministration.IsConsole;

    private void OnActivate(Int2 tile)
    {
        if (HasLowRes) Streaming.QueueLoadTileLowRes(tile);
        activeHiResIndices.Add(tile, int.MaxValue);
        Streaming.QueueLoadTileMesh(tile);
        foreach (IKrTileListener listener in KrGridManager.Listeners) listener.OnTileActivate(tile);
    }

    private static void OnLowResActivate(Int2 tile)
    {
        if (HasLowRes) Streaming.QueueLoadTileLowRes(tile);
    }

    private void OnDeActivate(Int2 tile)
    {
        if (HasLowRes) Streaming.QueueUnloadLowRes(tile);
        activeHiResIndices.Remove(tile);
        foreach (IKrTileListener listener in KrGridManager.Listeners)
        {
            listener.OnTileDeactivate(tile);
            listener.OnTileFar(tile);
        }
        unloadLMs.Add(tile);
    }

    private static void OnLowResDeActivate(Int2 tile)
    {
        if (HasLowRes) Streaming.QueueUnloadLowRes(tile);
    }

    private static void OnPreload(Int2 tile) => Streaming.QueueLoadTileMesh(tile);

    private void OnCenterUpdate()
    {
        foreach (IKrTileListener listener in KrGridManager.Listeners) listener.OnGridCenterUpdate(currentCenter.x, currentCenter.y);
    }

    /// <summary>What a tile next to the player has stays until it is two steps away, for those who drive along a border.</summary>
    private void OnUpdate(Int2 tile, int oldLod)
    {
        byte lod = GetLODAtIndex(tile);
        if (lod < oldLod)
        {
            if (lod == 0) Streaming.QueueLoadTileCollider(tile);
            if (lod <= 1)
            {
                loadLMs.Add(tile);
                foreach (IKrTileListener listener in KrGridManager.Listeners) listener.OnTileNear(tile);
            }
        }
        else if (lod >= 2 && lod > oldLod)
        {
            KrPoolManager.Instance.RemoveColliderTile(tile);
            unloadLMs.Add(tile);
            foreach (IKrTileListener listener in KrGridManager.Listeners) listener.OnTileFar(tile);
        }
        activeHiResIndices[tile] = lod;
        foreach (Action listener in gridUpdateListeners) listener();
    }
}
