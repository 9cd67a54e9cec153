using Kr.Scene.Terrain;

namespace Kr.MachineSystem;

/// <summary>What the tools that work the ground have in common.</summary>
public static class KrEarthLogicCommon
{
    /// <summary>Distance of neighbouring sample points in metres.</summary>
    public const float POINT_SIZE = 0.12f, HALF_POINT_SIZE = 0.06f;

    private static readonly List<Collider> near = [];
    private static readonly List<RayHit> hits = [];

    /// <summary>In truth a cube: each coordinate is compared alone.</summary>
    public static bool CheckPointInSphere(Vector3 point, Vector3 center, float radius) =>
        CheckPointInRadius(point, center, radius) && MathF.Abs(point.Y - center.Y) <= radius;

    /// <summary>Ignores heights.</summary>
    public static bool CheckPointInRadius(Vector3 point, Vector3 center, float radius) =>
        MathF.Abs(point.X - center.X) <= radius && MathF.Abs(point.Z - center.Z) <= radius;

    public static bool CheckPointInOrAboveSphere(Vector3 point, Vector3 center, float radius) =>
        CheckPointInRadius(point, center, radius) && point.Y >= center.Y - radius;

    /// <summary>Moves a position to the corner of its texel; false where no ground is loaded.</summary>
    public static bool GetExactPixelPosition(ref Vector3 worldPosition)
    {
        if (!KrTerrainManager.GetStaticTerrainAtWorldPosition(worldPosition, out KrTerrain? terrain)) return false;
        GetExactPixelPosition(ref worldPosition, terrain);
        return true;
    }

    public static void GetExactPixelPosition(ref Vector3 worldPosition, KrTerrain terrain)
    {
        KrTerrainTextureIndex at = terrain.GetTetxureIndices(worldPosition);
        worldPosition -= new Vector3(at.fractionX * terrain.TERRAIN_RESOLUTION.X, 0, at.fractionY * terrain.TERRAIN_RESOLUTION.Y);
    }

    // Fills volumes with points, for templates of tools.

    /// <summary>The points of a lattice in a box that lie in one of the colliders, in the space of the transform.</summary>
    /// <param name="shifted">Every second row stands between those next to it.</param>
    /// <param name="checkMagnitude">Only points close to the surface.</param>
    public static Vector3[] GetPointsInColliders(Transform transform, IReadOnlyList<Collider> colliders, Bounds testSize, float pointSize,
        bool shifted, bool checkMagnitude)
    {
        bool[] wereEnabled = [.. colliders.Select(static c => c.Enabled)];
        foreach (Collider collider in colliders) collider.Enabled = true;
        var points = new List<Vector3>();
        foreach (Vector3 at in Lattice(testSize, pointSize, shifted))
            if (IsInside(at, colliders, pointSize, checkMagnitude)) points.Add(transform.ToLocalPoint(at));
        for (int i = 0; i < colliders.Count; i++) colliders[i].Enabled = wereEnabled[i];
        return [.. points];
    }

    /// <summary>The same in a box given relative to the transform's place; the tree finds the points by their index.</summary>
    public static Vector3[] GetPointsInColliders(ref KrKDTree? kdTree, Transform transform, IReadOnlyList<Collider> colliders,
        Bounds testSize, float pointSize, bool shifted, bool checkMagnitude)
    {
        Bounds box = testSize with { Center = testSize.Center + transform.Position };
        Vector3[] points = GetPointsInColliders(transform, colliders, box, pointSize, shifted, checkMagnitude);
        kdTree = KrKDTree.makeFromPoints(points);
        return points;
    }

    /// <summary>The points that fill the box itself.</summary>
    [Unused]
    public static Vector3[] GetPointsInBounds(ref KrKDTree? kdTree, Transform transform, Bounds testSize, float pointSize, bool shifted,
        bool checkMagnitude)
    {
        BoxCollider box = transform.Object.Add<BoxCollider>(b =>
        {
            b.Center = testSize.Center;
            b.Size = testSize.Size;
        });
        try { return GetPointsInColliders(ref kdTree, transform, [box], testSize, pointSize, shifted, checkMagnitude); }
        finally { box.Destroy(); }
    }

    /// <summary>Rows go down from the box's top.</summary>
    private static IEnumerable<Vector3> Lattice(Bounds box, float pointSize, bool shifted)
    {
        float step = shifted ? 0.75f * pointSize : pointSize;
        var first = new Vector3(box.Min.X, box.Max.Y, box.Min.Z) + new Vector3(pointSize, -pointSize, pointSize) / 2;
        int Count(float size, float distance) => (int)MathF.Ceiling(size / distance);
        for (int i = 0; i < Count(box.Size.X, pointSize); i++)
            for (int j = 0; j < Count(box.Size.Y, step); j++)
                for (int k = 0; k < Count(box.Size.Z, pointSize); k++)
                {
                    float shift = shifted && j % 2 == 1 ? pointSize / 2 : 0;
                    yield return first + new Vector3(i * pointSize + shift, -j * step, k * pointSize + shift);
                }
    }

    /// <summary>A ray towards the collider's middle meets the surface behind a point inside, and before one outside.</summary>
    private static bool IsInside(Vector3 at, IReadOnlyList<Collider> colliders, float pointSize, bool checkMagnitude)
    {
        Physics.OverlapSphere(at, pointSize, near);
        Collider? target = near.Find(colliders.Contains);
        if (!target) return false;
        Vector3 towards = target.Bounds.Center - at;
        towards = towards == Vector3.Zero ? -Vector3.UnitY : Vector3.Normalize(towards);
        Physics.RaycastAll(at - 2 * towards, towards, hits);
        foreach (RayHit hit in hits)
        {
            if (!colliders.Contains(hit.Collider)) continue;
            Vector3 toSurface = hit.Point - at;
            return Vector3.Dot(towards, toSurface) <= 0 && (!checkMagnitude || toSurface.Length() <= pointSize);
        }
        return false;
    }
}
