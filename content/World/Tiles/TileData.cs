/*
 * Turns a baked tile into the scene node that the game loads: meshes, ground, colliders, scenery,
 * plants, lamps, effects and sounds. Of splits the tile's things by role and by whether they give
 * way, and hands each group to a helper that makes the game's own records. Homebase extensions are
 * left out there and come from ExtensionOf. Mesh nodes carry only an ID made from MeshName, so
 * whoever stores the meshes has to use the same names.
 */
using Kr.Persistence;
using Kr.Pooling;
using Kr.VisualFx;

namespace Kr.Content.World;

/// <summary>Sorts all that stands in a tile for those who take care of it in the game.</summary>
internal static class TileData
{
    /// <summary>Ground that rises by so many metres throws shadows: cuttings, pits and bridges.</summary>
    private const float Relief = 22, BridgeRelief = 10;

    /// <summary>Metres: bushes within such a square are thinned out together.</summary>
    private const float BushSquare = 8;

    /// <summary>
    /// Most bushes that go into one record; a fuller square gives several.
    /// </summary>
    private const int MostBushes = 7;

    /// <summary>Metres above which a lamp is made for wide roads and yards, and how much farther it reaches.</summary>
    private const float MastHeight = 6, MastReach = 1.8f;

    /// <summary>Masts along a road stand close together: each has a weaker, narrower light, and there is darkness between them.</summary>
    private const string RoadMast = "RoadMast";
    /// <summary>
    /// The strength goes through a square root in LampsOf, so 0.6 becomes an intensity scale of
    /// about 0.77.
    /// </summary>
    private const float RoadStrength = 0.6f, RoadCone = 0.77f;

    /// <summary>
    /// The slight lean gives the direction a heading on the map, which a plumb line lacks.
    /// </summary>
    private static readonly Vector3 down = new(0.01f, -1, 0);

    public static KrSceneNodeObject Of(Int2 index, Tile tile)
    {
        // Every solid, that of the tile's floor and those of its lids, is prepared before it is
        // handed out as ground below.
        foreach (Floor floor in tile.Lids.Values.Prepend(tile.Floor)) floor.Solid.PrepareSolid();
        // Things that give way go to dynamicObjectNode instead, so they must not get a fixed
        // collider or scenery here as well. Lamps are gathered from tile.Things rather than from
        // this list, so those on cars and loose things still shine.
        Thing[] standing = Array.FindAll(tile.Things,
            static thing => !thing.Item.GivesWay && thing.Item.Role is not (Role.Extension or Role.Car));
        return new()
        {
            meshNodes = [.. NodesOf(index, "", tile.Floor), .. tile.Lids.SelectMany(lid => NodesOf(index, lid.Key.Plan.Id, lid.Value))],
            ground = [new("", tile.Floor.Solid), .. tile.Lids.Select(static lid => new KrGroundData(lid.Key.Plan.Id, lid.Value.Solid))],
            dynamicCollider = CollidersOf(Array.FindAll(standing, static thing => !thing.Item.IsSlender)),
            scenery = SceneryOf(standing.Where(static thing => !Flora.IsPlant(thing.Item))),
            vegetationNode = PlantsOf(index, standing),
            streetLamps = [.. tile.Things.Where(static thing => thing.Item.Role != Role.Extension).SelectMany(LampsOf)],
            particleEffects = TileSteam.Of(standing, Tile.AreaOf(index)),
            ambientSounds = TileSounds.Of(tile, Tile.AreaOf(index)),
            globalAmbientSoundData = TileSounds.AtmosphereOf(Tile.AreaOf(index)),
            dynamicObjectNode = new()
            {
                data = [.. tile.Things.Where(static thing => thing.Item.GivesWay).Select(LooseThings.Place)]
            },
        };
    }

    /// <summary>The workshop or the gas station of a homebase, as far as it stands in this tile.</summary>
    public static KrSceneNodeObject ExtensionOf(Int2 index, string item)
    {
        // Looks in the shared layout, not in a baked tile, and by the item's exact name. If
        // nothing of that name stands here, the node has empty lists.
        Thing[] things = Array.FindAll(Layout.Shared.Lots.Things.At(Tile.AreaOf(index).Middle).ToArray(), thing => thing.Item.Name == item);
        return new()
        {
            datatype = KrSceneNodeObject.NodeDataType.HomebaseExtension,
            dynamicCollider = CollidersOf(things),
            scenery = SceneryOf(things),
        };
    }

    /// <summary>Name of one of a tile's own meshes; that of a construction site's ground holds the site's.</summary>
    public static string MeshName(Int2 index, string site, string part) =>
        $"Tile_{index.x}_{index.y}/{(site.Length > 0 ? site + "/" : "")}{part}";

    /// <summary>
    /// Gives one node for the land and, only if the paving has triangles, a second one. The site is
    /// empty for the tile's own floor and the plan's ID for a lid, which keeps their mesh names
    /// apart: "Tile_3_-2/land" against "Tile_3_-2/pit/land" for a site called pit.
    /// </summary>
    private static IEnumerable<KrMeshNodeData> NodesOf(Int2 index, string site, Floor floor)
    {
        // Measured from the lowest to the highest point of the whole mesh, and strictly: land that
        // rises by exactly 22 m still counts as flat. The result picks the material, and by it
        // whether the mesh throws shadows.
        bool isHilly = floor.Land.Bounds.Size.Y > Relief, isBridged = floor.Paving.Bounds.Size.Y > BridgeRelief;
        yield return Node("land", floor.Land, isHilly ? KrMaterials.MasterAtlas : KrMaterials.TA_128_TileableTextures_DVE);
        if (floor.Paving.Indices.Length > 0)
            yield return Node("paving", floor.Paving, isBridged ? KrMaterials._128_ConstructionKit : KrMaterials.TA_256_Road_Sidewalk);

        KrMeshNodeData Node(string part, Mesh mesh, KrMaterials material) => new()
        {
            xCoord = index.x,
            zCoord = index.y,
            constructionSite = site,
            checkPosition = mesh.Bounds.Center,
            meshID = KrPersistenceManager.IdOf(MeshName(index, site, part)),
            materialID = material,
        };
    }

    /// <summary>
    /// Makes one collider for each box of a thing's look, so a thing without boxes can be passed
    /// through.
    /// </summary>
    private static List<KrDynamicCollider> CollidersOf(Thing[] things)
    {
        var colliders = new List<KrDynamicCollider>();
        foreach (Thing thing in things)
            foreach (SolidBox box in thing.Item.Look.Boxes)
            {
                // The matrix already moves the box's middle with the thing's scale, whereas
                // colliderSize stays unscaled because the scale is passed beside it. In the
                // product of rotations the box's own turn acts first, then that of the thing.
                colliders.Add(new()
                {
                    position = Vector3.Transform(box.Middle, thing.Matrix),
                    rotation = thing.Turn * Turn.Look(box.Along),
                    scale = thing.Size,
                    colliderSize = box.Size,
                    damage = thing.Item.Damage,
                });
            }
        return colliders;
    }

    /// <summary>
    /// Large things change to their far mesh later, by half the diagonal of their bounds: a house
    /// with a diagonal of 30 m does so at 40 + 15 = 55 m. The diagonal is that of the mesh as
    /// modelled, without the thing's scale.
    /// </summary>
    private static List<KrSceneryData> SceneryOf(IEnumerable<Thing> things) => [.. things.Select(static thing =>
    {
        Mesh near = thing.Item.Look.Near;
        bool isLarge = thing.Item.Role is Role.Building or Role.Extension;
        return new KrSceneryData
        {
            mesh = near,
            farMesh = thing.Item.Look.Far,
            farDistance = isLarge ? 40 + near.Bounds.Size.Length() / 2 : thing.Item.Role == Role.Bush ? 38 : 32,
            endDistance = isLarge ? 0 : thing.Item.Role == Role.Bush ? 230 : 153,
            position = thing.At,
            rotation = thing.Turn,
            scale = thing.Size,
            tint = new(thing.Tint.X, thing.Tint.Y, thing.Tint.Z),
        };
    })];

    /// <summary>How far a lamp reaches, compared with a lantern.</summary>
    public static float ReachOf(Vector3 lamp) => lamp.Y > MastHeight ? MastReach : 1;

    /// <summary>How strongly it shines, compared with a lantern.</summary>
    public static float StrengthOf(Item item) => item.Name == RoadMast ? RoadStrength : 1;

    /// <summary>
    /// ReachOf gets the lamp's height in the thing's own axes, before the matrix is applied, so
    /// neither the height of the ground nor the thing's scale makes a mast of a lantern. Beacons
    /// are added even for a thing whose look has no lamps.
    /// </summary>
    private static IEnumerable<KrStreetLampData> LampsOf(Thing thing) => thing.Item.Look.Lamps.Select(lamp => new KrStreetLampData
    {
        flareType = FlareType.StreetLamp,
        intensityScale = MathF.Sqrt(StrengthOf(thing.Item)),
        rangeScale = ReachOf(lamp),
        coneScale = thing.Item.Name == RoadMast ? RoadCone : 1,
        posRot = new(Vector3.Transform(lamp, thing.Matrix), Turn.Look(down)),
    }).Concat(TileSteam.BeaconsOf(thing));

    /// <summary>
    /// Bushes are grouped by squares counted from the world's origin. Rounding down matters at
    /// negative places: x = -3 falls into square -1 and x = 3 into square 0, while cutting off the
    /// fraction would join them. Seventeen bushes in one square become records of 7, 7 and 3.
    /// </summary>
    private static KrVegetationNodeData PlantsOf(Int2 index, Thing[] things)
    {
        Oblong area = Tile.AreaOf(index);
        return new()
        {
            coordX = index.x,
            coordY = index.y,
            tileBounds = Bounds.FromMinMax(new(area.West, 0, area.South), new(area.East, 100, area.North)),
            hasTileBounds = true,
            trees = [.. things.Where(static thing => thing.Item.Role == Role.Tree).Select(Flora.Tree)],
            bushes =
            [
                .. things.Where(static thing => Flora.IsPlant(thing.Item) && thing.Item.Role == Role.Bush)
                    .GroupBy(static thing => (MathF.Floor(thing.At.X / BushSquare), MathF.Floor(thing.At.Z / BushSquare)))
                    .SelectMany(static square => square.Chunk(MostBushes)).Select(Flora.Bushes),
            ],
        };
    }
}
