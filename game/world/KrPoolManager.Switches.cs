/*
 * Switches the pools on and off, and gathers the objects that are shown by range. The flags set
 * here steer UpdateAction and LateUpdateAction, which both rest while the map is open; SetMapOpen
 * therefore has to hide the near things itself. GetStaticRangeObjects turns scene objects into
 * wrappers, which LateUpdateAction then checks in turn.
 */
using Kr.Pooling;

namespace Kr;

public sealed partial class KrPoolManager
{
    /// <summary>The map shows the world from afar: all that is near rests until it closes.</summary>
    public void SetMapOpen(bool open)
    {
        if (mapOpen == open) return;
        mapOpen = open;
        // Closing has no counterpart here: LateUpdateAction resumes its checks, and they decide
        // what shows.
        if (open)
            foreach (KrRangeMeshWrapper wrapper in rangeMeshs) wrapper.DisableRenderer();
        if (VegetationPool is { } vegetation) vegetation.SetShown(!open);
        StaticRagePool.SetActive(!open, unloadMesh: false);
        SceneryPool.SetActive(!open);
        if (SkidMarkManager is { } marks) marks.ShowSkidmarks(!open);
        StaticCarPool.SetShown(!open); // they stay as they are: also those that somebody has pushed away
        // The planes need both a closed map and active cars, so closing the map with cars switched
        // off leaves them hidden.
        AdjustNPCShadowPlanes(!open && staticCarPoolActive);
        if (dynamicObjectPoolActive) DynamicObjectPool.SetPoolObjectsActive(!open);
    }

    public void SetActiveStaticCarPool(bool value)
    {
        if (staticCarPoolActive == value) return;
        AdjustNPCShadowPlanes(value);
        // UpdateStaticCars no longer runs once the flag is off, so the cars are cleared here.
        if (!value) StaticCarPool.ClearPool();
        staticCarPoolActive = value;
    }

    /// <summary>
    /// The clear argument counts only when switching off. Without it the colliders stay as they are
    /// while UpdateRange rests.
    /// </summary>
    public void SetActiveColliderPool(bool value, bool clear)
    {
        if (colliderPoolActive == value) return;
        if (!value && clear) ColliderPool.ClearPool();
        colliderPoolActive = value;
    }

    /// <summary>
    /// Sets only the flag: UpdateNodes stops, but nodes already shown aren't hidden.
    /// </summary>
    public void SetActiveStaticRangePool(bool value) => staticRangePoolActive = value;

    [Unused] public void SetStaticRangePoolActive(bool value, bool unloadMesh) => StaticRagePool.SetActive(value, unloadMesh);

    public void AdjustNPCShadowPlanes(bool value)
    {
        if (!carShadowPlanes) carShadowPlanes = SceneObject.Find("NPC_ShadowPlanes");
        if (!carShadowPlanes) return;
        // Inactive ones are included, or planes switched off earlier would not be found again.
        foreach (MeshRenderer plane in carShadowPlanes.GetAllInChildren<MeshRenderer>(includeInactive: true)) plane.Object.SetActive(value);
    }

    /// <summary>Finds everything in the scene that is only to be seen from near by.</summary>
    public void GetStaticRangeObjects()
    {
        // WrapperOf gives null for an object without renderers, and OfType drops it, so the array
        // holds no gaps.
        rangeMeshs = [.. Scenes.FindAll<KrStaticRangeObject>().Select(WrapperOf).OfType<KrRangeMeshWrapper>()];
        AdjustNPCShadowPlanes(KrQualitySettings.StaticVehicles);
    }

    private static KrRangeMeshWrapper? WrapperOf(KrStaticRangeObject thing)
    {
        // Renderers named on the object win; only an empty list makes the search go through its
        // children.
        MeshRenderer[] renderers = thing.objectRenderers.Length > 0
            ? thing.objectRenderers
            : [.. thing.Object.GetAllInChildren<MeshRenderer>()];
        if (renderers.Length == 0)
        {
            Log.Error($"KrStaticRangeObject has wrong renderer setup! ({thing.Object.Path})", thing.Object);
            return null;
        }
        // An area needs three corners: a polygon with two falls back to the distance check.
        bool hasArea = thing.checkMethod == KrRangeMeshWrapper.CheckMethod.Polygon && thing.areaBounds.Length >= 3;
        bool isLoaded = thing.resourcePath.Length > 0;
        // Area or distance decides how range is measured, a resource path whether the wrapper
        // loads or only toggles. Four corners and an empty path give CreateToggleWithArea.
        return (hasArea, isLoaded) switch
        {
            (true, false) =>
                KrRangeMeshWrapper.CreateToggleWithArea(renderers, thing.areaBounds, thing.checkPosition, thing.cullBehindCamera),
            (false, false) =>
                KrRangeMeshWrapper.CreateToggleWithDistance(renderers, thing.distance, thing.checkPosition, thing.cullBehindCamera),
            (true, true) => KrRangeMeshWrapper.CreateLoadWithArea(renderers, thing.areaBounds, thing.resourcePath, thing.checkPosition,
                thing.cullBehindCamera),
            _ => KrRangeMeshWrapper.CreateLoadWithDistance(renderers, thing.distance, thing.resourcePath, thing.checkPosition,
                thing.cullBehindCamera),
        };
    }
}
