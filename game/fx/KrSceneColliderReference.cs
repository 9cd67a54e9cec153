using Kr.Persistence;

namespace Kr.VisualFx;

/// <summary>Tells what kind of surface was hit on the standing ground.</summary>
public sealed class KrSceneColliderReference : KrBehaviour
{
    private static KrSceneColliderReference? s_Instance;

    /// <summary>Colliders that are the same all over.</summary>
    private static Dictionary<MeshCollider, KrSurfaceType> s_ColliderSurfaceMap = [];

    [Unused] public static KrSceneColliderReference? Instance => s_Instance ? s_Instance : null;

    public override void Init()
    {
        s_Instance = this;
        s_ColliderSurfaceMap = [];
    }

    /// <summary>For scenes that have colliders of one surface each.</summary>
    [Unused] public static void SetSurface(MeshCollider collider, KrSurfaceType surface) => s_ColliderSurfaceMap[collider] = surface;

    /// <summary>The ground of the world's tiles is asked by the place: grass and road are one piece there.</summary>
    public static KrSurfaceType GetSurface(RayHit hit)
    {
        if (!hit.Collider || hit.Collider is not MeshCollider ground) return KrSurfaceType.NONE;
        if (s_ColliderSurfaceMap.TryGetValue(ground, out KrSurfaceType surface)) return surface;
        bool isOfTile = KrPoolManager.Instance && KrPoolManager.Instance.GroundPool.Owns(ground);
        return isOfTile && KrPersistenceManager.Instance.farWorld is { } world ? world.SurfaceAt(hit.Point) : KrSurfaceType.NONE;
    }
}
