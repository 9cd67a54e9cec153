using System.Collections;
using Kr.FileSystem;
using Kr.Persistence;

namespace Kr.Scene.Terrain;

/// <summary>
/// Keeps all ground that can be dug: cells of 25 m that sites load and unload, and the loads in truck beds. Ask and edit it by world
/// position, or take a cell's top layer and work on its texels.
/// </summary>
public sealed partial class KrTerrainManager : KrManager<KrTerrainManager>, IKrSavedSection, IKrLoadingPart
{
    /// <summary>Edge of a cell in metres.</summary>
    public const float SITE_TERRAIN_SIZE = 25;

    /// <summary>Texels along the edge of a cell.</summary>
    public const int SITE_TERRAIN_TEXTURE_SIZE = 128;

    /// <summary>Edge of a texel in metres.</summary>
    public const float SITE_TERRAIN_RESOLUTION = SITE_TERRAIN_SIZE / SITE_TERRAIN_TEXTURE_SIZE;

    public static readonly Dictionary<GroundType, GroundType> staticToCargoTypeMapping = new()
    {
        [GroundType.SOIL] = GroundType.SOIL_CARGO, [GroundType.GRAVEL] = GroundType.GRAVEL_CARGO, [GroundType.SAND] = GroundType.SAND_CARGO,
    };

    public static readonly Dictionary<GroundType, GroundType> cargoToStaticTypeMapping =
        staticToCargoTypeMapping.ToDictionary(static pair => pair.Value, static pair => pair.Key);

    public GroundTypeProperties[] groundTypeProperties = GroundTypeProperties.Standard;
    public Template? colliderTemplate = KrTerrainCollider.Standard;
    public Material terrainMaterial = new("Terrain", "Ground"), vehicleTerrainMaterial = new("Load", "Load");

    /// <summary>Show on the ground what a mission wants: heights, or a state such as compacted.</summary>
    public Material terrainConditionHeightMaterial = new("Wanted", "Wanted heights") { Blend = Blend.Alpha },
        terrainConditionStateMaterial = new("WantedState", "Wanted state") { Blend = Blend.Alpha };

    /// <summary>
    /// Flat grids with their middle in the middle of the cell: one with a vertex for each texel, a finer one for near cells and a coarser
    /// one for far cells.
    /// </summary>
    public Mesh terrainMesh = CreateCellMesh(SITE_TERRAIN_TEXTURE_SIZE),
        closeTerrainMesh = CreateCellMesh(2 * SITE_TERRAIN_TEXTURE_SIZE - 1), farTerrainMesh = CreateCellMesh(64);

    /// <summary>Stones and clods that lie on every cell.</summary>
    public Mesh litterMesh = KrTerrainMesh.CreateLitter(SITE_TERRAIN_SIZE, 4000);

    public Material litterMaterial = new("Litter", "Stones");

    /// <summary>Whether loose material slides.</summary>
    public bool flowActive = true;

    /// <summary>Sites in the world.</summary>
    internal static readonly List<KrTerrainSite> sites = [];

    private readonly HashSet<Action> onTerrainRemoveUpdateList = [];
    private HashSet<Action> onTerrainUpdateList1 = [], onTerrainUpdateList2 = [];

    [Unused] public float WorldTerrainResolution => SITE_TERRAIN_RESOLUTION;

    /// <summary>The solid ground somewhere still lags behind.</summary>
    public bool CollidersUpdating => KrTerrainCollider.collidersToUpdate.Count > 0;

    private static Mesh CreateCellMesh(int vertices)
    {
        const float Half = SITE_TERRAIN_SIZE / 2, Skirt = 2.5f;
        const float Reach = 40; // deeper pits and higher heaps might vanish while only their bottom or top is in sight
        return KrTerrainMesh.Create(new(-Half, 0, -Half), new(Half, 0, Half), new(vertices, vertices), Skirt, Reach);
    }

    public override IEnumerator Init()
    {
        terrainGrid = new KrTerrain?[GridSlots];
        terrainGridIds = [];
        dynamicTerrains = [];
        KrTerrain.ForgetShared();
        sites.RemoveAll(static site => site.IsDestroyed);
        while (KrTerrainCollider.collidersToUpdate.Count > 0) KrTerrainCollider.collidersToUpdate.Dequeue();
        yield return null;
    }

    public override IEnumerator SetInitialValues()
    {
        RegisterForUpdateEvent(UpdateTarget);
        RegisterForFixedUpdateEvent(UpdateCollider);
        flowActive = true;
        yield return null;
    }

    /// <summary>The world stays when a company is left, and the next one has ground of its own.</summary>
    public override IEnumerator Stop()
    {
        foreach (KrTerrainSite site in sites) site.Unload(save: false);
        UnregisterFromUpdateEvent(UpdateTarget);
        UnregisterFromFixedUpdateEvent(UpdateCollider);
        yield return null;
    }

    public GroundTypeProperties? FindGroundType(GroundType type)
    {
        foreach (GroundTypeProperties entry in groundTypeProperties) if (entry.groundType == type) return entry;
        return null;
    }

    /// <summary>Calls the action once, in the next frame in which the game is not paused.</summary>
    public void RegisterForTerrainUpdateEvent(Action callback) => onTerrainUpdateList2.Add(callback);

    public void UnregisterFromTerrainUpdateEvent(Action callback) => onTerrainRemoveUpdateList.Add(callback);

    private void UpdateTarget()
    {
        (onTerrainUpdateList1, onTerrainUpdateList2) = (onTerrainUpdateList2, onTerrainUpdateList1);
        foreach (Action callback in onTerrainRemoveUpdateList)
        {
            onTerrainUpdateList1.Remove(callback);
            onTerrainUpdateList2.Remove(callback);
        }
        onTerrainRemoveUpdateList.Clear();
        if (KrAdministration.GamePaused) return;
        foreach (Action callback in onTerrainUpdateList1)
        {
            try { callback(); }
            catch (Exception e) { Log.Exception(e, callback.Target); }
        }
        onTerrainUpdateList1.Clear();
    }

    private void UpdateCollider()
    {
        if (KrAdministration.GamePaused || KrTerrainCollider.collidersToUpdate.Count == 0) return;
        KrTerrainCollider? next = KrTerrainCollider.collidersToUpdate.Dequeue();
        if (next) next.UpdateCollider();
    }

    void IKrLoadingPart.OnLoadGround()
    {
        if (KrProfileManager.ActiveProfile.IsFromFormerCountry) ForgetGround();
        foreach (KrTerrainSite site in sites) site.Load();
    }

    /// <summary>What was dug in another country. Loads of beds stay.</summary>
    private static void ForgetGround()
    {
        KrSlotFiles files = KrProfileManager.ActiveFiles!;
        foreach (string name in files.OtherNames())
            if (name.StartsWith(KrTerrain.FILE_PREFIX, StringComparison.Ordinal)) files.Delete(name);
    }

    bool IKrLoadingPart.IsGroundLoaded => sites.TrueForAll(static site => site.IsReady);

    /// <summary>Writes the cells that have changed since they were last written.</summary>
    void IKrSavedSection.OnSave(KrProfileFile file)
    {
        foreach (int id in terrainGridIds)
        {
            KrTerrain? cell = terrainGrid[id];
            if (cell && cell.IsChanged) cell.SaveHeightData(false);
        }
    }
}
