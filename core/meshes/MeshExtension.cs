namespace Kr;

/// <summary>Copies and compares meshes.</summary>
public static class MeshExtension
{
    /// <summary>A copy that can be changed without changing the first.</summary>
    /// <param name="mesh">The mesh.</param>
    /// <param name="markUnreadable">Has no effect: meshes stay in memory, where the picture, the physics and the files read them.</param>
    public static Mesh Clone(this Mesh mesh, bool markUnreadable = true) => new(mesh.Name)
    {
        Vertices = [.. mesh.Vertices],
        Normals = [.. mesh.Normals],
        Tangents = [.. mesh.Tangents],
        Uv = [.. mesh.Uv],
        Uv2 = [.. mesh.Uv2],
        Colors = [.. mesh.Colors],
        Surfaces = [.. mesh.Surfaces],
        Indices = [.. mesh.Indices],
        Bounds = mesh.Bounds,
    };

    /// <summary>Whether another mesh has the same vertices with all that this one knows of them. Triangles are not compared.</summary>
    [Unused]
    public static bool BinaryCompare(this Mesh obj, Mesh? target) =>
        target && obj.Vertices.Length == target.Vertices.Length
        && AreSame(obj.Vertices, target.Vertices, static (a, b) => a.AlmostEquals(b))
        && AreSame(obj.Uv, target.Uv, static (a, b) => a.AlmostEquals(b))
        && AreSame(obj.Uv2, target.Uv2, static (a, b) => a.AlmostEquals(b))
        && AreSame(obj.Normals, target.Normals, static (a, b) => a.AlmostEquals(b))
        && AreSame(obj.Tangents, target.Tangents, static (a, b) => Vector4.DistanceSquared(a, b) < Vector3Extension.SamePrecision)
        && AreSame(obj.Colors, target.Colors, static (a, b) => a == b);

    private static bool AreSame<T>(T[] own, T[] other, Func<T, T, bool> same)
    {
        if (own.Length == 0) return true;
        return own.Length == other.Length && own.Zip(other).All(pair => same(pair.First, pair.Second));
    }
}
