/*
 * Builds the meshes that outline an area from its corners, which must be given in order round it.
 * Corners pass through the parent's transform into world coordinates, so the finished objects do
 * not follow the parent when it moves later. CreateMarkerArea joins the posts into one mesh and
 * hangs the paint from CreateLines below it.
 */
namespace Kr;

/// <summary>Makes the boundary of an area visible: a post at each corner, and paint along the edges.</summary>
public static class KrAreaMarkerHelper
{
    private const float PostWidth = 0.2f, PostHeight = 5, PostDepth = 4.5f, PaintWidth = 0.2f, PaintHeight = 0.06f;

    private static readonly Color yellow = new(1, 0.8f, 0, 1);
    private static readonly Color32 tone = new(0, 0, 0, 178);

    /// <summary>The corners are in the parent's frame; what is made stands in the world.</summary>
    [Unused]
    public static SceneObject CreateMarkerArea(List<Vector3> corners, Transform parent, Color? col = null)
    {
        Mesh post = KrMeshCreator.CubeCenterBottom(PostWidth, PostHeight, PostWidth, "");
        var marker = new SceneObject("Marker");
        marker.Add<MeshRenderer>(posts =>
        {
            // Lowered in the parent's frame before the transform: of a post 5 high, 4.5 go below
            // the corner and 0.5 stays above, if the parent is not scaled.
            posts.Mesh = Combine(post, corners.Select(corner => parent.ToWorldPoint(corner - new Vector3(0, PostDepth, 0))));
            posts.Material = Resources.Load<Material>("WoodenPost");
        });
        CreateLines(corners, parent, col ?? yellow).Transform.SetParent(marker.Transform);
        return marker;
    }

    /// <summary>Only the paint.</summary>
    public static SceneObject CreateLines(List<Vector3> corners, Transform parent, Color col)
    {
        var vertices = new List<Vector3>();
        var indices = new List<int>();
        for (int i = 0; i < corners.Count; i++)
        {
            Vector3 start = OnGround(corners[i]);
            // The remainder closes the outline: with four corners, the last edge runs from corner
            // 3 to corner 0.
            Vector3 end = OnGround(corners[(i + 1) % corners.Count]);
            // Horizontal and square to the edge: one along +x gets its width towards -z.
            // Neighbouring corners must differ in x or z, or there is no such direction.
            Vector3 side = PaintWidth * Vector3.Normalize(Vector3.Cross(Vector3.Normalize(end - start), -Vector3.UnitY));
            int first = vertices.Count;
            vertices.AddRange([start, start + side, end, end + side]);
            // Both triangles face up, like the normals. The second edge starts at vertex 4 and
            // gets 4, 7, 5 and 4, 6, 7.
            indices.AddRange([first, first + 3, first + 1, first, first + 2, first + 3]);
        }
        var mesh = new Mesh("Lines")
        {
            Vertices = [.. vertices],
            Normals = [.. Enumerable.Repeat(Vector3.UnitY, vertices.Count)],
            Uv = [.. corners.SelectMany(static _ => new Vector2[] { new(0, 0), new(1, 0), new(0, 1), new(1, 1) })],
            Colors = [.. Enumerable.Repeat(tone, vertices.Count)],
            Indices = [.. indices],
        };
        mesh.RecalculateBounds();
        var lines = new SceneObject("Lines");
        lines.Add<MeshRenderer>(paint =>
        {
            paint.Mesh = mesh;
            paint.Material = Painted(col);
        });
        return lines;

        // Lifted after the transform, so the height is measured along the world's y axis even if
        // the parent is tilted.
        Vector3 OnGround(Vector3 corner) => parent.ToWorldPoint(corner) + new Vector3(0, PaintHeight, 0);
    }

    private static Material? Painted(Color col)
    {
        Material? spray = Resources.Load<Material>("MarkingSpray");
        if (!spray) return null;
        // The colour goes into a copy, so areas of different colours do not repaint each other.
        Material own = spray.Copy();
        own.Values.Set("_Color", new Vector4(col.R, col.G, col.B, col.A));
        return own;
    }

    /// <summary>
    /// Copies are only moved, never turned, so posts stay upright whatever the parent's rotation.
    /// Indices shift by the vertices before them: with 24 per part, the third copy adds 48.
    /// </summary>
    private static Mesh Combine(Mesh part, IEnumerable<Vector3> places)
    {
        Vector3[] all = [.. places];
        var mesh = new Mesh("Posts")
        {
            Vertices = [.. all.SelectMany(_ => part.Vertices, static (place, vertex) => place + vertex)],
            Normals = [.. all.SelectMany(_ => part.Normals)],
            Uv = [.. all.SelectMany(_ => part.Uv)],
            Indices = [.. all.SelectMany((_, i) => part.Indices.Select(index => index + i * part.Vertices.Length))],
        };
        mesh.RecalculateBounds();
        return mesh;
    }
}
