using Kr.Pooling;

namespace Kr.Persistence;

/// <summary>The trees and bushes of a tile, or of a construction site in it.</summary>
public sealed class KrVegetationNodeData
{
    public sealed class TreeInstance
    {
        public int treeDataId;
        public Bounds bounds;
        public Matrix4x4 matrix;
        public Vector4 tint;

        public TreeInstance Clone(Matrix4x4? ltw) => new()
        {
            treeDataId = treeDataId,
            tint = tint,
            bounds = ltw is { } place ? new Bounds(Vector3.Transform(bounds.Center, place), bounds.Size) : bounds,
            matrix = ltw is { } move ? matrix * move : matrix,
        };
    }

    /// <summary>Bushes that are near each other, and the sphere round them.</summary>
    public sealed class BushGroup
    {
        public int[] bushDataIds = [];
        public Matrix4x4[] matrices = [];
        public Vector4[] tints = [];
        public Vector3 center;
        public float radius;

        public BushGroup Clone(Matrix4x4? ltw) => new()
        {
            bushDataIds = [.. bushDataIds],
            tints = [.. tints],
            radius = radius,
            center = ltw is { } place ? Vector3.Transform(center, place) : center,
            matrices = ltw is { } move ? Array.ConvertAll(matrices, matrix => matrix * move) : matrices,
        };
    }

    public int coordX, coordY;

    /// <summary>All trees as they are seen from afar, while they are loaded.</summary>
    public Mesh? mesh;

    public bool hasMesh, isLoading;

    /// <summary>What grows once a site's building is finished; it is placed by <see cref="finalStateLTW"/>.</summary>
    public bool isFinalStateNode;

    public Matrix4x4 finalStateLTW = Matrix4x4.Identity;
    public Routine? loadingCoroutine;
    public Bounds tileBounds;
    public bool hasTileBounds;
    public string constructionSiteID = "";
    public TreeInstance[] trees = [];
    public BushGroup[] bushes = [];

    /// <summary>Where the resources have the mesh for the distance.</summary>
    public string MeshPath => $"_VegetationTileMeshes/{constructionSiteID}VegMesh_{(isFinalStateNode ? "99_99" : $"{coordX}_{coordY}")}";

    public bool IsValid() => trees.Length > 0 || bushes.Length > 0;

    /// <summary>Gives the mesh for the distance back. That of a finished site stays loaded unless it is forced to go.</summary>
    public void Unload(bool force)
    {
        if (!isFinalStateNode || force)
        {
            if (isLoading && loadingCoroutine is not null) loadingCoroutine.Stop();
            if (mesh) Resources.Release<Mesh>(MeshPath);
        }
        mesh = null;
        loadingCoroutine = null;
        isLoading = false;
    }

    /// <summary>The same plants elsewhere.</summary>
    /// <param name="flipAxis">The place is turned by a quarter, so that length and breadth change places.</param>
    public KrVegetationNodeData Clone(Matrix4x4? ltw = null, bool flipAxis = false) => new()
    {
        coordX = coordX,
        coordY = coordY,
        tileBounds = ltw is { } place ? Moved(tileBounds, place, flipAxis) : tileBounds,
        hasTileBounds = hasTileBounds,
        constructionSiteID = constructionSiteID,
        hasMesh = trees.Length > 0,
        trees = Array.ConvertAll(trees, tree => tree.Clone(ltw)),
        bushes = Array.ConvertAll(bushes, group => group.Clone(ltw)),
    };

    private Bounds Moved(Bounds old, Matrix4x4 place, bool flipAxis)
    {
        if (!hasTileBounds) return old;
        Vector3 size = flipAxis ? new(old.Size.Z, old.Size.Y, old.Size.X) : old.Size;
        return new(Vector3.Transform(old.Center, place), size);
    }

    /// <summary>Tints are not compared.</summary>
    public bool Equals(KrVegetationNodeData? other)
    {
        if (other is null || coordX != other.coordX || coordY != other.coordY || tileBounds != other.tileBounds) return false;
        return trees.Length == other.trees.Length && bushes.Length == other.bushes.Length
            && trees.Zip(other.trees).All(static pair => AreEqual(pair.First, pair.Second))
            && bushes.Zip(other.bushes).All(static pair => AreEqual(pair.First, pair.Second));
    }

    public override bool Equals(object? obj) => obj is KrVegetationNodeData other && Equals(other);

    public override int GetHashCode() => HashCode.Combine(coordX, coordY, trees.Length, bushes.Length);

    private static bool AreEqual(TreeInstance a, TreeInstance b) =>
        a.bounds == b.bounds && a.treeDataId == b.treeDataId && a.matrix == b.matrix;

    private static bool AreEqual(BushGroup a, BushGroup b) =>
        a.center == b.center && a.radius == b.radius && a.bushDataIds.SequenceEqual(b.bushDataIds) && a.matrices.SequenceEqual(b.matrices);
}
