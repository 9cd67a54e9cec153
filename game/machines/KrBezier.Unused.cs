/*
 * Adds to the curve a set-up in world space, a path as a new array, and a drawing of a path for
 * checking it by eye. DrawPath expects poses in A's frame, as they come after SetPointsLocal, not
 * after SetPointsWorld.
 */
namespace Kr;

// What the delivered game never uses.
public partial class KrBezier
{
    private static Mesh? rod;
    private static Material? rodMaterial;

    [Unused]
    public void SetPointsWorld()
    {
        // Both ends are set before the handle points that build on them.
        points[0] = aTransform.Position;
        points[1] = points[0] + aTransform.ToWorldDirection(StartHandle);
        points[3] = bTransform.Position;
        points[2] = points[3] + bTransform.ToWorldDirection(EndHandle);
        line = points[0] - points[3];
    }

    /// <summary>
    /// Needs SetRatio first, for the tangent. The result is at right angles to the tangent but not
    /// of unit length.
    /// </summary>
    [Unused] public Vector3 GetNormal(Vector3 up) => GetNormal(up, GetTangent());

    [Unused]
    public KrPoint[] GetPath()
    {
        var path = new List<KrPoint>();
        GetPathNoAlloc(path);
        return [.. path];
    }

    /// <summary>Shows a path as thin rods through everything, in this frame. For whoever builds a machine.</summary>
    [Unused]
    public void DrawPath(List<KrPoint> path)
    {
        const float Width = 0.02f;
        if (path.Count < 2) return;
        rod ??= KrMeshCreator.Cube(Width, Width, 1, "Path");
        rodMaterial ??= new Material("Unlit", "Path") { TestsDepth = false };
        for (int i = 1; i < path.Count; i++)
        {
            Vector3 from = ToWorld(path[i - 1]), to = ToWorld(path[i]), way = to - from;
            // The rod is 1 long in z, so it is stretched to the distance first and turned
            // afterwards; the other order would skew it.
            Matrix4x4 at = Matrix4x4.CreateScale(1, 1, way.Length()) * Matrix4x4.CreateFromQuaternion(Turn.Look(way));
            at.Translation = (from + to) / 2;
            Draw.Mesh(rod, at, rodMaterial, shadows: ShadowCasting.Off);
        }
    }

    private Vector3 ToWorld(KrPoint pose) => aTransform.Position + Vector3.Transform(pose.position, aTransform.Rotation);
}
