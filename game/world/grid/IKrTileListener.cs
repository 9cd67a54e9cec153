using Kr.Persistence;

namespace Kr.Scene.GridSystem;

/// <summary>A manager that keeps something for the tiles near the player. The grid finds it among the managers.</summary>
public interface IKrTileListener
{
    /// <summary>The tile is seen from close by from now on.</summary>
    void OnTileActivate(Int2 tile) { }

    void OnTileDeactivate(Int2 tile) { }

    /// <summary>All that the tile holds is known now.</summary>
    void OnTileLoaded(Int2 tile, KrSceneNodeObject data) { }

    /// <summary>The tile is the player's or lies next to it, so that its lamps are needed. May be told more than once.</summary>
    void OnTileNear(Int2 tile) { }

    /// <summary>May be told of tiles that were not near.</summary>
    void OnTileFar(Int2 tile) { }

    /// <summary>The player has come into another tile.</summary>
    void OnGridCenterUpdate(int x, int z) { }

    void OnLightMapLoad(Int2 tile) { }

    void OnLightMapUnload(Int2 tile) { }
}
