/*
 * Turns plant data into renderers a little at a time and sets how far away each plant is drawn
 * finely, coarsely or at all. SetQuality fills the distances and counts, then queues the existing
 * groves again, because a renderer gets its distances only when it is placed. Place works through
 * that queue from the front and hands each entry to PlaceTree or PlaceBushes, which both get their
 * renderer from the other Place. Shadow drawing stands apart: it reads the node data directly and
 * needs no grove.
 */
using Kr.Persistence;
using Kr.Vegetation;
using static Kr.KrQualitySettings;

namespace Kr.Pooling;

// How finely plants are shown, and how they come into the world.
public sealed partial class KrStaticVegetationPool
{
    /// <summary>Metres at which bushes are drawn coarsely.</summary>
    private const float BushLodDistance = 38;

    private const int ShadowLayer = 31;

    /// <summary>Metres where each of three bands ends, and how many bushes of a group are drawn in it.</summary>
    private readonly float[] bushDistance = new float[3];

    private readonly int[] bushAmountPerDistance = new int[3];

    /// <summary>Metres up to which trees are drawn finely at medium picture quality; at high quality it is 1.4 times as far.</summary>
    private float treeLodDistance = 72;

    /// <summary>
    /// Capture mode outranks the level. Trees change to their coarse mesh at 250 m in capture mode,
    /// 72 m on high, 60 m on medium and 25 m otherwise.
    /// </summary>
    public void SetQuality(KrGraphicSettings level)
    {
        (treeLodDistance, float bushFarPlane, int maxBushAmount) = (level, KrAdministration.IsCaptureMode) switch
        {
            (_, true) => (250, 300, 32),
            (KrGraphicSettings.High, _) => (72, 230, 7),
            (KrGraphicSettings.Medium, _) => (60, 150, 4),
            _ => (25, 90, 3),
        };
        KrPersistenceManager.Instance.SetCullingDistanceBands(treeLodDistance + 25, treeLodDistance + 50, float.PositiveInfinity);
        for (int band = 0; band < 3; band++) bushDistance[band] = bushFarPlane * (band + 1) / 3;
        // A limit of 7 gives 7, 6 and 3 bushes for the three bands; a limit of 3 gives 3, 3 and 1,
        // as the divisions round down.
        bushAmountPerDistance[0] = maxBushAmount;
        bushAmountPerDistance[1] = maxBushAmount - maxBushAmount / 4;
        bushAmountPerDistance[2] = maxBushAmount / 2;
        foreach (Grove grove in groves.Values)
        {
            // Placed renderers hold the old distances, so they go back and Next starts at 0 again.
            // A grove still in the queue keeps its turn, and a tree that had fallen stands upright
            // once it is placed anew.
            GiveBack(grove);
            grove.Next = 0;
            waiting.AddIfNotContained(grove);
        }
    }

    /// <summary>All plants of the tile stand.</summary>
    public bool IsPlaced(Int2 tile) =>
        !isInitialized || !dataNodes.TryGetValue(tile, out KrVegetationNodeData? node) || groves[node].IsPlaced;

    /// <summary>Draws the trees of a tile, for one camera, as nothing but shadows.</summary>
    /// <param name="area">The part of the map that is wanted, by its lower left corner and size.</param>
    [Unused]
    public void DrawVegetationShadowForTile(Int2 tile, Camera camera, Rect area, Material shadowMaterial)
    {
        if (!active || config is null) return;
        if (dataNodes.TryGetValue(tile, out KrVegetationNodeData? node)) DrawShadows(node, camera, area, shadowMaterial);
        foreach (KrVegetationNodeData site in csDataNodes.GetValueOrDefault(tile) ?? []) DrawShadows(site, camera, area, shadowMaterial);
    }

    private void DrawShadows(KrVegetationNodeData node, Camera camera, Rect area, Material material)
    {
        foreach (KrVegetationNodeData.TreeInstance tree in node.trees)
        {
            Vector3 place = tree.matrix.Translation;
            // Lower edges count and upper ones don't, so a tree on the border of two adjoining
            // areas belongs to one only.
            bool isInside = place.X >= area.X && place.X < area.XMax && place.Z >= area.Y && place.Z < area.YMax;
            if (isInside && TreeOf(tree.treeDataId) is { mesh: [var mesh, ..] })
                Draw.Mesh(mesh, tree.matrix, material, ShadowLayer, shadows: ShadowCasting.ShadowsOnly, onlyFor: camera);
        }
    }

    /// <summary>
    /// Spends the budget over as many groves as it reaches; grove.Next remembers where the next
    /// call goes on. A group of bushes isn't split, so the budget can end below zero: with 1 left,
    /// a group of 7 brings it to -7.
    /// </summary>
    private void Place(int most)
    {
        if (!active || !isInitialized) return;
        while (most > 0 && waiting.Count > 0)
        {
            Grove grove = waiting[0];
            KrVegetationNodeData node = grove.Node;
            for (; !grove.IsPlaced && most > 0; grove.Next++)
            {
                if (grove.Next < node.trees.Length) most -= PlaceTree(grove, node.trees[grove.Next]);
                else most -= PlaceBushes(grove, node.bushes[grove.Next - node.trees.Length]);
            }
            if (grove.IsPlaced) waiting.RemoveAt(0);
        }
    }

    private int PlaceTree(Grove grove, KrVegetationNodeData.TreeInstance tree)
    {
        if (TreeOf(tree.treeDataId) is not { } kind)
        {
            // An unknown kind costs one as well and uses up its turn, so the queue moves on.
            ReportUnknown(grove, "trees", tree.treeDataId);
            return 1;
        }
        MeshRenderer renderer = Place(grove, tree.matrix, tree.tint);
        renderer.Mesh = kind.mesh[0];
        renderer.FarMesh = kind.mesh[^1];
        renderer.FarDistance = treeLodDistance;
        renderer.Material = kind.runtimeMaterials[0];
        if (kind.isSlender) grove.Slender.Add(renderer.Transform);
        return 1;
    }

    /// <summary>The further away, the fewer bushes of a group are seen: the last in it vanish first.</summary>
    private int PlaceBushes(Grove grove, KrVegetationNodeData.BushGroup group)
    {
        int count = Math.Min(group.matrices.Length, bushAmountPerDistance[0]);
        for (int i = 0; i < count; i++)
        {
            if (config!.bushData.Find(bush => bush.bushId == group.bushDataIds[i]) is not { } kind)
            {
                ReportUnknown(grove, "bushes", group.bushDataIds[i]);
                continue;
            }
            MeshRenderer renderer = Place(grove, group.matrices[i], group.tints[i]);
            renderer.Mesh = kind.mesh;
            renderer.FarMesh = kind.farMesh;
            renderer.FarDistance = BushLodDistance;
            // On high, bushes 0 to 2 are seen up to 230 m, 3 to 5 up to about 153 m, and bush 6 up
            // to about 77 m.
            renderer.EndDistance = i < bushAmountPerDistance[2] ? bushDistance[2]
                : i < bushAmountPerDistance[1] ? bushDistance[1]
                : bushDistance[0];
            renderer.Material = kind.runtimeMaterial;
        }
        return 1 + count;
    }

    private MeshRenderer Place(Grove grove, in Matrix4x4 matrix, Vector4 tint)
    {
        MeshRenderer renderer = KrPersistenceManager.GetRenderer();
        Matrix4x4.Decompose(matrix, out Vector3 scale, out Quaternion rotation, out Vector3 position);
        renderer.Transform.SetPose(position, rotation);
        renderer.Transform.LocalScale = scale;
        renderer.Tint = new Color(tint.X, tint.Y, tint.Z);
        renderer.Shadows = ShadowCasting.On;
        renderer.ReceivesShadows = true;
        // Plants placed while the pool is hidden stay unseen until SetShown turns them on.
        renderer.Enabled = !isHidden;
        grove.Renderers.Add(renderer);
        return renderer;
    }

    /// <summary>
    /// Needs a loaded config, which callers make sure of. Gives null for an id that no kind has.
    /// </summary>
    private KrVegetationMeshData.TreeData? TreeOf(int id)
    {
        foreach (KrVegetationMeshData.TreeData kind in config!.data)
            if (kind.treeId == id) return kind;
        return null;
    }

    private static void ReportUnknown(Grove grove, string plants, int id) =>
        Log.Error($"Tile {grove.Node.coordX}_{grove.Node.coordY}, has unknown {plants} {id}");
}
