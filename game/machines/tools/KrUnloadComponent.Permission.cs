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

    /// <summary>Why nothing may be unloaded where the outlet is. Until it has looked, nothing speaks against it.</summary>
    private KrText? refusal;

    public bool CanMove => refusal is null;

    public string TellMeWhy => refusal switch
    {
        null => "",
        KrText.UnloadBlocker_WrongMaterial => KrText.UnloadBlocker_WrongMaterial.Translate(NameOf(currentUnloadMaterial)),
        { } reason => reason.Translate(),
    };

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
        refusal = material is GroundType.ASPHALT_HOT_CARGO or GroundType.ASPHALT_OLD_CARGO ? WhyNotAsphalt(place, material)
            : !HasGround(place) ? KrText.UnloadBlocker_Generic
            : !IsWanted(place, material) ? KrText.UnloadBlocker_WrongMaterial : null;
    }

    /// <summary>Asphalt goes where it is used again.</summary>
    private static KrText? WhyNotAsphalt(Vector3 place, GroundType material)
    {
        if (!Physics.Raycast(place, -Vector3.UnitY, out RayHit hit, 10, KrLayerManager.Earth)) return KrText.UnloadBlocker_Generic;
        bool isHot = material == GroundType.ASPHALT_HOT_CARGO;
        if (hit.Collider.Get<KrGravelPlantGatherer>() || isHot && IsHopper(hit.Collider.Object)) return null;
        return isHot ? KrText.UnloadBlocker_HotAsphalt : KrText.UnloadBlocker_OldAsphalt;
    }

    /// <summary>What lies in a hopper is ground of its own, which covers the hopper itself.</summary>
    private static bool IsHopper(SceneObject found)
    {
        KrTerrain? load = found.GetInParents<KrTerrain>();
        SceneObject holder = load && load.cargoComponent ? load.cargoComponent.Object : found;
        return holder.Get<KrBulkCargoWrapperComponent>();
    }

    private static bool HasGround(Vector3 place)
    {
        bool isPresent = KrTerrainManager.GetAnyTerrainAtWorldPosition(place)
            || raycast.Fire(place, -Vector3.UnitY, 50, KrLayerManager.Earth, TriggerQuery.Ignore);
        return isPresent && !IsUndigable(place);
    }

    private static bool IsWanted(Vector3 place, GroundType material)
    {
        if (currentUnloadMaterial == GroundType.NONE || currentUnloadArea is not { Length: > 0 } area
            || !KrMath.PointInPolygon(area, place))
            return true;
        return material == GroundType.NONE || SiteTypeOf(material) == currentUnloadMaterial;
    }

    private static bool IsUndigable(Vector3 place) => (KrTerrainManager.GetStateAtWorldPosition(place) & TerrainDataState.UNDIGABLE) != 0;

    /// <summary>What the material is once it lies on a site; NONE for what can't lie there.</summary>
    private static GroundType SiteTypeOf(GroundType material) => KrTerrainManager.cargoToStaticTypeMapping.GetValueOrDefault(material);
}
