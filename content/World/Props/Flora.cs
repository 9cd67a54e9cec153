/*
 * Turns trees and bushes of the stock into the records of the vegetation system. Kinds lists the
 * meshes once for each kind, while Tree and Bushes describe what stands in the world and refer to
 * those kinds by id. All three get the id from IdOf, which is what ties them together.
 */
using Kr.Persistence;
using Kr.Vegetation;

namespace Kr.Content.World;

/// <summary>The trees and bushes of the stock, by the ids under which tiles hold them.</summary>
internal static class Flora
{
    /// <summary>
    /// The place in this array makes the id, so a plant put in front of others in the stock shifts
    /// the ids of those behind it.
    /// </summary>
    private static readonly Item[] all = [.. Stock.All.Where(static item => item.Role is Role.Tree or Role.Bush)];

    /// <summary>Hedges and garden walls are solid: they are not thinned out in the distance like bushes.</summary>
    public static bool IsPlant(Item item) => item.Role == Role.Tree || item.Role == Role.Bush && item.Look.Boxes.Length == 0;

    /// <summary>All kinds with their meshes.</summary>
    public static KrVegetationMeshData Kinds() => new()
    {
        data =
        [
            .. all.Where(static item => item.Role == Role.Tree).Select(static item => new KrVegetationMeshData.TreeData
            {
                treeId = IdOf(item),
                guid = item.Name,
                mesh = [item.Look.Near, item.Look.Far],
                materials = [KrMaterials.Vegetation_LOD0, KrMaterials.Vegetation_LOD0],
                isSlender = item.IsSlender,
            }),
        ],
        bushData =
        [
            .. all.Where(static item => item.Role == Role.Bush && IsPlant(item)).Select(static item => new KrVegetationMeshData.BushData
            {
                bushId = IdOf(item),
                guid = item.Name,
                mesh = item.Look.Near,
                farMesh = item.Look.Far,
                material = KrMaterials.Vegetation_Bushes,
            }),
        ],
    };

    public static KrVegetationNodeData.TreeInstance Tree(Thing thing) => new()
    {
        treeDataId = IdOf(thing.Item),
        bounds = thing.Item.Look.Near.Bounds.Transformed(thing.Matrix),
        matrix = thing.Matrix,
        tint = new(thing.Tint, 1),
    };

    /// <summary>
    /// Needs at least one thing, as Max throws on an empty array. The three arrays run in step: one
    /// index means one bush.
    /// </summary>
    public static KrVegetationNodeData.BushGroup Bushes(Thing[] things)
    {
        // The mean of the places, not the middle of their bounds; the radius then reaches to the
        // place of the farthest bush, without its leaves.
        Vector3 middle = things.Aggregate(Vector3.Zero, static (sum, thing) => sum + thing.At) / things.Length;
        return new()
        {
            bushDataIds = Array.ConvertAll(things, static thing => IdOf(thing.Item)),
            matrices = Array.ConvertAll(things, static thing => thing.Matrix),
            tints = Array.ConvertAll(things, static thing => new Vector4(thing.Tint, 1)),
            center = middle,
            radius = things.Max(thing => Vector3.Distance(thing.At, middle)),
        };
    }

    /// <summary>
    /// Ids start at 1. An item that is neither tree nor bush is not found, and -1 + 1 gives 0.
    /// Hedges have an id too, though Kinds leaves them out.
    /// </summary>
    private static int IdOf(Item item) => Array.IndexOf(all, item) + 1;
}
