/*
 * Binds the generated world data to the resource paths and manager fields through which it is
 * asked for. Register stores a function under each tile, mesh and extension path, and the function
 * fetches the data when called. The two Set overloads hand the tile list, mesh names and materials
 * to the persistence manager, and the parked cars to the pool manager. Meshes supplies both
 * Register and the announced mesh names, so the two agree.
 */
using Kr.Content.World.Sites;
using Kr.Content.World.TestTrack;
using Kr.Content.World.Traffic;
using Kr.Persistence;
using Kr.Vegetation;

namespace Kr.Content.World;

/// <summary>Gives the game its tiles. None is shipped: each is made when it comes into reach.</summary>
internal static class WorldTiles
{
    /// <summary>Every material is drawn in all tiles that are seen from close by, whatever the player chose.</summary>
    private const byte AnyLod = 5;

    /// <summary>A stage of the frame in which nothing casts shadows: most ground has none to throw.</summary>
    private const int WithoutShadows = KrMeshNode.LAST_SHADOW_STAGE;

    private static readonly Material paving = new("Paving", "pavements");

    /// <summary>
    /// Built once, row by row, and centred on tile (0, 0) by integer division: with Across at 4 the
    /// coordinates run from -2 to 1, with 5 from -2 to 2.
    /// </summary>
    public static List<Int2> All { get; } =
    [.. from z in Enumerable.Range(0, Across) from x in Enumerable.Range(0, Across) select new Int2(x - Across / 2, z - Across / 2)];

    /// <summary>
    /// The X size serves for both axes, so the grid is square, and the cast drops a part of a tile.
    /// </summary>
    private static int Across => (int)(Plan.Tiled.Size.X / Tile.Size);

    /// <summary>Makes the world's data known by its paths.</summary>
    public static void Register()
    {
        foreach (Int2 tile in All)
        {
            // Each pass has its own tile variable, so the stored function keeps the tile that
            // belongs to its path.
            Resources.Register(KrSceneNodeObject.PathOf(tile), () => TileStore.DataOf(tile));
            Resources.Register($"_LowResTiles/LRT_{tile.x}_{tile.y}", () => Distance.Baked.Result[tile].Land);
        }
        foreach (var (name, find) in Meshes()) Resources.Register("_TileMeshes/" + name, find);
        foreach (YardPlan homebase in Plan.Yards.Where(static yard => yard.Type == KrLocationType.Homebase))
            foreach (Int2 tile in All.Where(tile => Tile.AreaOf(tile).DistanceTo(homebase.Area.Middle) < Tile.Size))
            {
                Resources.Register(PathOfExtension("Workshop", tile), () => TileData.ExtensionOf(tile, "Workshop"));
                // The path says Gasstation while the data is asked for as FuelStation, so the two
                // words must not be swapped.
                Resources.Register(PathOfExtension("Gasstation", tile), () => TileData.ExtensionOf(tile, "FuelStation"));
            }
        Resources.Register("Vegetation/MeshData", Flora.Kinds);
        LooseThings.Register();
        LightMaps.Register();
    }

    public static void Set(KrPersistenceManager streaming)
    {
        streaming.allKnownTiles = All;
        streaming.knownStaticRuntimeFiles = SiteLooks.Register();
        // Walks the plan anew at each call but reads only the names. The finders stay uncalled, so
        // listing names fetches no tile from the store.
        streaming.meshNames = static () => Meshes().Select(static mesh => mesh.Name);
        streaming.materials =
        [
            Entry(KrMaterials.TA_128_TileableTextures_DVE, Land.Material, 1, WithoutShadows),
            Entry(KrMaterials.MasterAtlas, Land.Material, 1),
            Entry(KrMaterials.TA_256_Road_Sidewalk, paving, 2, WithoutShadows),
            Entry(KrMaterials._128_ConstructionKit, Models.Material, 2),
            Entry(KrMaterials.MasterAtlas_Big_VCols, Models.Material, 3),
            Entry(KrMaterials.Vegetation_LOD0, Models.Material, 4),
            Entry(KrMaterials.Vegetation_Bushes, Models.Material, 4),
        ];
    }

    public static void Set(KrPoolManager pools)
    {
        pools.spawnPoints = ParkedCars.Places;
        pools.staticCarDescriptors = static () => ParkedCars.Models.Result;
    }

    private static string PathOfExtension(string kind, Int2 tile) =>
        $"{KrSceneNodeObject.NodeDataType.HomebaseExtension}/{kind}_{tile.x}_{tile.y}";

    private static KrMaterialPersistence Entry(KrMaterials id, Material material, int order,
        int stage = KrPersistenceManager.BEFORE_OPAQUE) => new()
        {
            id = id,
            mat = material,
            LOD = AnyLod,
            loadingOrder = order,
            cameraEvent = stage,
        };

    /// <summary>The ground of each tile, and in it that of each site that can be dug.</summary>
    private static IEnumerable<(string Name, Func<Mesh?> Find)> Meshes()
    {
        foreach (Int2 tile in All)
        {
            yield return (TileData.MeshName(tile, "", "land"), () => TileStore.Get(tile).Floor.Land);
            yield return (TileData.MeshName(tile, "", "paving"), () => TileStore.Get(tile).Floor.Paving);
            foreach (SitePlan site in Plan.Sites)
            {
                // A hard site gets no entries. A site that reaches over a tile border gets its own
                // pair of names in each tile it overlaps.
                if (site.IsHard || !Overlap(site.Area, Tile.AreaOf(tile))) continue;
                yield return (TileData.MeshName(tile, site.Id, "land"), () => FloorOf(tile, site)?.Land);
                yield return (TileData.MeshName(tile, site.Id, "paving"), () => FloorOf(tile, site)?.Paving);
            }
        }
    }

    /// <summary>
    /// When the tile has no lid for the site, FirstOrDefault gives a default pair whose Value is
    /// null, and the finder then returns a null mesh.
    /// </summary>
    private static Floor? FloorOf(Int2 tile, SitePlan site) => TileStore.Get(tile).Lids.FirstOrDefault(lid => lid.Key.Plan == site).Value;

    /// <summary>
    /// The comparisons are strict, so areas that only share an edge do not overlap: with a.East and
    /// b.West both 10, 10 &lt; 10 is false.
    /// </summary>
    private static bool Overlap(Oblong a, Oblong b) => a.West < b.East && b.West < a.East && a.South < b.North && b.South < a.North;
}
