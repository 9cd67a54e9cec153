/*
 * Builds a small streamed world in memory, so that tests can move a target about and have tiles
 * load round it. The constructor registers a loader for each tile's data and meshes, then adds the
 * streaming, pool and grid managers and runs frames until they must be initialised. A test then
 * calls Begin, which moves the target, starts the grid and waits in AwaitTiles. FarWorld is handed
 * to the streaming manager and records what that hides.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.Persistence;
using Kr.Pooling;
using Kr.Scene.GridSystem;
using Kr.VisualFx;

namespace Game.Tests;

/// <summary>A level world of 11 by 11 tiles with a house in each, and a point for the grid to follow.</summary>
public abstract class WorldFixture : MachinesFixture
{
    protected const float Ground = 10;

    /// <summary>
    /// Tiles run from -5 to 5 on both axes, which makes 121.
    /// </summary>
    private const int Half = 5;

    protected WorldFixture()
    {
        // One mesh serves all tiles. It lies at the origin and is moved by the scenery entry in
        // DataOf.
        Mesh house = Square(Vector3.Zero, 10);
        for (int x = -Half; x <= Half; x++)
            for (int y = -Half; y <= Half; y++)
            {
                var tile = new Int2(x, y);
                Tiles.Add(tile);
                // DataOf asks SiteOn, which subclasses override. The loader may run during the
                // frames below, before the body of a subclass's constructor, so an override should
                // rest only on field initialisers.
                Resources.Register(KrSceneNodeObject.PathOf(tile), () => DataOf(tile, house));
                Resources.Register("_TileMeshes/" + NameOf(tile), () => Square(CornerOf(tile), 150));
                Resources.Register($"_LowResTiles/LRT_{x}_{y}", () => Square(CornerOf(tile), 150));
            }
        // The loop has registered this path too, so this has to come after it. Only the data of
        // the tile throws; its two meshes still have working loaders.
        Resources.Register<KrSceneNodeObject>(KrSceneNodeObject.PathOf(Broken),
            static () => throw new InvalidOperationException("broken tile"));

        new SceneObject("camera").Add<Camera>().Object.Tag = "MainCamera";
        Target = new SceneObject("target").Transform;
        // The init orders 10, 11 and 12 put streaming before the pools and the pools before the
        // grid.
        new SceneObject("streaming").Add<KrPersistenceManager>(manager =>
        {
            manager.initOrder = 10;
            manager.allKnownTiles = Tiles;
            manager.meshNames = () => Tiles.Select(NameOf);
            manager.materials = [Entry(KrMaterials.MasterAtlas), Entry(KrMaterials.MasterAtlas_Big_VCols)];
            manager.farWorld = Far;
        });
        new SceneObject("pools").Add<KrPoolManager>(manager => manager.initOrder = 11);
        new SceneObject("grid").Add<KrGridManager>(manager =>
        {
            manager.initOrder = 12;
            manager.target = Target;
        });
        Frames(20);
        Assert.True(KrManagerBase.AllManagersInitialized);
    }

    /// <summary>Its data cannot be made.</summary>
    protected static Int2 Broken => new(-Half, -Half);

    protected List<Int2> Tiles { get; } = [];

    protected Transform Target { get; }

    protected FarWorld Far { get; } = new();

    protected static KrPersistenceManager Streaming => KrPersistenceManager.Instance;

    protected static KrPoolManager Pools => KrPoolManager.Instance;

    protected static bool IsLoaded => ((IKrLoadingPart)Streaming).IsGroundLoaded;

    /// <summary>
    /// Tiles are 150 wide and begin at their corner: tile (1, 0) spans x from 150 to 300 and has
    /// its middle at (225, 10, 75).
    /// </summary>
    protected static Vector3 MiddleOf(int x, int y) => new(x * 150 + 75, Ground, y * 150 + 75);

    /// <summary>The construction site to which the ground of a tile belongs, if any.</summary>
    protected virtual string SiteOn(Int2 tile) => "";

    /// <summary>Begins a company with the player at a place.</summary>
    protected void Begin(Vector3 place)
    {
        Target.Position = place;
        KrGridManager.Instance.InitGrid();
        AwaitTiles();
    }

    /// <summary>
    /// Three frames pass before the first look, since an answer left from the previous place would
    /// end the loop at once. Each of the up to 400 rounds then updates the pools, runs a frame and
    /// sleeps briefly, which gives other threads time to work.
    /// </summary>
    protected static void AwaitTiles()
    {
        Frames(3);
        for (int i = 0; i < 400 && !IsLoaded; i++)
        {
            Pools.TriggerUpdateAction();
            Frames(1);
            Thread.Sleep(1);
        }
        Assert.True(IsLoaded, "the tiles do not come");
    }

    protected static SceneObject Crate(Vector3 place)
    {
        var crate = new SceneObject("crate");
        crate.Transform.Position = place;
        crate.Add<Body>().Mass = 1;
        crate.Add<BoxCollider>();
        return crate;
    }

    private static Vector3 CornerOf(Int2 tile) => new(tile.x * 150, Ground, tile.y * 150);

    /// <summary>
    /// The mesh's resource path, the streaming manager's list of names and the mesh ID in DataOf
    /// are all built from this, so they must change together.
    /// </summary>
    private static string NameOf(Int2 tile) => $"ground {tile.x} {tile.y}";

    private static KrMaterialPersistence Entry(KrMaterials id) => new() { id = id, mat = new Material("World"), LOD = 5, loadingOrder = 1 };

    /// <summary>
    /// The ground's vertices are already in world coordinates, while the house is placed by its
    /// position.
    /// </summary>
    private KrSceneNodeObject DataOf(Int2 tile, Mesh house) => new()
    {
        meshNodes =
            [new() { xCoord = tile.x, zCoord = tile.y, meshID = KrPersistenceManager.IdOf(
                NameOf(tile)), materialID = KrMaterials.MasterAtlas, constructionSite = SiteOn(tile) }],
        ground = [new("", Square(CornerOf(tile), 150))],
        scenery =
            [new() { mesh = house, farMesh = house, position = MiddleOf(tile.x,
                tile.y), rotation = Quaternion.Identity, scale = Vector3.One }],
        dynamicCollider = [new(new KrPoint(MiddleOf(tile.x, tile.y), Quaternion.Identity), Vector3.Zero, new Vector3(10))],
    };

    /// <summary>
    /// Both triangles are wound so that the cross product of their edges points up, along positive
    /// y.
    /// </summary>
    private static Mesh Square(Vector3 corner, float size)
    {
        var mesh = new Mesh
        {
            Vertices = [corner, corner + new Vector3(0, 0, size), corner + new Vector3(size, 0, size), corner + new Vector3(size, 0, 0)],
            Indices = [0, 1, 2, 0, 2, 3],
        };
        mesh.RecalculateBounds();
        return mesh;
    }

    /// <summary>Remembers which tiles are hidden from afar.</summary>
    protected sealed class FarWorld : IKrFarWorld
    {
        /// <summary>
        /// The border runs through the middle of the tiles with x = 0. At exactly 75 it is road, so
        /// MiddleOf(0, 0) is road and MiddleOf(-1, 0) is grass.
        /// </summary>
        public KrSurfaceType SurfaceAt(Vector3 place) => place.X < 75 ? KrSurfaceType.GRASS : KrSurfaceType.ROAD;

        public bool Swallows(Vector3 place) => false;

        public HashSet<Int2> WithoutGround { get; } = [];

        public HashSet<Int2> WithoutThings { get; } = [];

        /// <summary>
        /// The set holds the hidden tiles, so showing removes and hiding adds. Repeating a call
        /// changes nothing.
        /// </summary>
        public void ShowGround(Int2 tile, bool isShown) => _ = isShown ? WithoutGround.Remove(tile) : WithoutGround.Add(tile);

        public void ShowThings(Int2 tile, bool isShown) => _ = isShown ? WithoutThings.Remove(tile) : WithoutThings.Add(tile);
    }
}
