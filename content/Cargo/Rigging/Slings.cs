namespace Kr.Content.Cargo;

/// <summary>Finds where the slings of a hook hold on to a piece.</summary>
internal static class Slings
{
    /// <summary>The place on a mesh that is nearest to another.</summary>
    public static Vector3 FindNearest(Mesh mesh, Vector3 to)
    {
        Vector3 best = mesh.Vertices[0];
        for (int i = 0; i < mesh.Indices.Length; i += 3)
            best = Nearer(to, best, FindNearest(mesh.Vertices[mesh.Indices[i]], mesh.Vertices[mesh.Indices[i + 1]],
                mesh.Vertices[mesh.Indices[i + 2]], to));
        return best;
    }

    /// <summary>Straight below, or above, if that is on the triangle; otherwise on an edge.</summary>
    private static Vector3 FindNearest(Vector3 a, Vector3 b, Vector3 c, Vector3 to)
    {
        Vector3 normal = Vector3.Cross(b - a, c - a);
        if (normal == default) return a;
        bool isBelow = IsWithin(a, b) && IsWithin(b, c) && IsWithin(c, a);
        return isBelow ? to - normal * (Vector3.Dot(to - a, normal) / normal.LengthSquared())
            : Nearer(to, OnEdge(a, b), Nearer(to, OnEdge(b, c), OnEdge(c, a)));

        bool IsWithin(Vector3 from, Vector3 end) => Vector3.Dot(Vector3.Cross(end - from, to - from), normal) >= 0;
        Vector3 OnEdge(Vector3 from, Vector3 end)
        {
            float share = Vector3.Dot(to - from, end - from) / (end - from).LengthSquared();
            return Vector3.Lerp(from, end, Math.Clamp(share, 0, 1));
        }
    }

    private static Vector3 Nearer(Vector3 to, Vector3 one, Vector3 other) =>
        Vector3.DistanceSquared(one, to) < Vector3.DistanceSquared(other, to) ? one : other;
}
