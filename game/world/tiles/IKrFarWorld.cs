using Kr.VisualFx;

namespace Kr.Persistence;

/// <summary>The world as it looks from afar: always there, and coarse. Each tile of it makes way for the near one.</summary>
public interface IKrFarWorld
{
    void ShowGround(Int2 tile, bool isShown);

    /// <summary>Buildings and trees.</summary>
    void ShowThings(Int2 tile, bool isShown);

    KrSurfaceType SurfaceAt(Vector3 place);

    /// <summary>Whether the place lies deep under water, or under ground where nobody digs.</summary>
    bool Swallows(Vector3 place);
}
