using Kr.Localization;
using Kr.Scene.Terrain;

namespace Kr.MachineSystem;

// Where the holder may be tipped.
public partial class KrUnloadComponent : IKrMovementBlocker
{
    /// <summary>A mission wants this material, and no other, inside an area given by its corners.</summary>
    public static GroundType currentUnloadMaterial;
    public static Vector3[]? currentUnloadArea;

    private static readonly KrRaycast raycast = new();

    private KrText unloadBlockerReason = KrText.UnloadBlocker_Generic;

    /// <summary>Material may be unloaded where the outlet is. Until it has looked, nothing speaks against it.</summary>
    public bool CanMove { get; private set; } = true;

    public string TellMeWhy =>
        CanMove ? ""
            : unloadBlockerReason == KrText.UnloadBlocker_WrongMaterial ? unloadBlockerReason.Translate(NameOf(currentUnloadMaterial))
            : unloadBlockerReason.Translate();

    private static string NameOf(GroundType material) => material switch
    {
        GroundType.SOIL => KrText.SOIL.Translate(),
        GroundType.GRAVEL => KrText.GRAVEL.Translate(),
        GroundType.SAND => KrText.SAND.Translate(),
        GroundType.CONCRETE => KrText.Concrete.Translate(),
        _ => "",
    };

    private void CheckPermission(GroundType material)
    {
        Vector3 place = Transform.Position;
        CanMove = material is GroundType.ASPHALT_HOT_CARGO or GroundType.ASPHALT_OLD_CARGO
            ? CanTakeAsphalt(place, material) : HasGround(place) && IsWanted(place, material);
    }

    /// <summary>Asphalt goes where it is used again.</summary>
    private bool CanTakeAsphalt(Vector3 place, GroundType material)
    {
        bool isHot = material == GroundType.ASPHALT_HOT_CARGO;
        unloadBlockerReason = KrText.UnloadBlocker_Generic;
        if (!Physics.Raycast(place, -Vector3.UnitY, out RayHit hit, 10, KrLayerManager.Earth)) return false;
        unloadBlockerReason = isHot ? KrText.UnloadBlocker_HotAsphalt : KrText.UnloadBlocker_OldAsphalt;
        return hit.Collider.Get<KrGravelPlantGatherer>() || isHot && IsHopper(hit.Collider.Object);
    }

    /// <summary>What lies in a hopper is ground of its own, which covers the hopper itself.</summary>
    private static bool IsHopper(SceneObject found)
    {
        KrTerrain? load = found.GetInParents<KrTerrain>();
        SceneObject holder = load && load.cargoComponent ? load.cargoComponent.Object : found;
        return holder.Get<KrBulkCargoWrapperComponent>();
    }

    private bool HasGround(Vector3 place)
    {
        unloadBlockerReason = KrText.UnloadBlocker_Generic;
        bool isPresent = KrTerrainManager.GetAnyTerrainAtWorldPosition(place)
            || raycast.Fire(place, -Vector3.UnitY, 50, KrLayerManager.Earth, TriggerQuery.Ignore);
        return isPresent && !IsUndigable(place);
    }

    private bool IsWanted(Vector3 place, GroundType material)
    {
        if (currentUnloadMaterial == GroundType.NONE || currentUnloadArea is not { Length: > 0 } area
            || !KrMath.PointInPolygon(area, place))
            return true;
        unloadBlockerReason = KrText.UnloadBlocker_WrongMaterial;
        return material == GroundType.NONE || SiteTypeOf(material) == currentUnloadMaterial;
    }

    private static bool IsUndigable(Vector3 place) => (KrTerrainManager.GetStateAtWorldPosition(place) & TerrainDataState.UNDIGABLE) != 0;

    /// <summary>What the material is once it lies on a site; NONE for what can't lie there.</summary>
    private static GroundType SiteTypeOf(GroundType material) => KrTerrainManager.cargoToStaticTypeMapping.GetValueOrDefault(material);
}
