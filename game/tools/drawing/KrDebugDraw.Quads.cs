namespace Kr.Debugging;

// Thick lines as part of a mesh.
public static partial class KrDebugDraw
{
    private static readonly int[] quadIndices = [0, 1, 2, 1, 3, 2];

    /// <summary>The four corners of a line with this width.</summary>
    public static Vector3[] MakeQuad(Vector3 start, Vector3 end, float width)
    {
        Vector3 aside = Vector3.Normalize(Vector3.Cross(Vector3.Cross(start, end), end - start)) * width / 2;
        return [start + aside, start - aside, end + aside, end - aside];
    }

    /// <param name="tmp">The line takes the place of the last one.</param>
    public static void AddLine(Mesh m, Vector3[] quad, bool tmp)
    {
        if (!tmp || m.Vertices.Length == 0)
        {
            m.Vertices = ResizeVertices(m.Vertices, quad.Length);
            m.Indices = ResizeTriangles(m.Indices, quadIndices.Length);
        }
        int first = m.Vertices.Length - quad.Length;
        quad.CopyTo(m.Vertices, first);
        for (int i = 0; i < quadIndices.Length; i++) m.Indices[m.Indices.Length - quadIndices.Length + i] = first + quadIndices[i];
        m.RecalculateBounds();
        m.Changed();
    }

    /// <summary>A copy with room for more.</summary>
    public static Vector3[] ResizeVertices(Vector3[] ovs, int ns)
    {
        Array.Resize(ref ovs, ovs.Length + ns);
        return ovs;
    }

    /// <summary>A copy with room for more.</summary>
    public static int[] ResizeTriangles(int[] ovs, int ns)
    {
        Array.Resize(ref ovs, ovs.Length + ns);
        return ovs;
    }
}
