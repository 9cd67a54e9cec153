using Kr.Scene.Terrain;

namespace Kr.Mission;

/// <summary>One side of the line that is sprayed round an area, with a post at its corner. It goes where the ground is worked.</summary>
public sealed class KrDiggingAreaMarker : KrBehaviour
{
    /// <summary>Metres by which the ground may move below the paint.</summary>
    private const float Reach = 0.05f;

    /// <summary>How far a post stands out of the ground.</summary>
    private const float PostAbove = 0.4f;

    private static readonly Color32 painted = new(0, 0, 0, 178);
    private static readonly Color32 alphaColorHid = new(0, 0, 0, 0);

    /// <summary>Both ends, in this object's space, and how far the paint lies above them.</summary>
    [Unused] public Vector3 startPoint;
    public Vector3 endPoint;
    public Vector3 offset = new(0, 0.02f, 0);
    public float markerWidth = 0.5f;

    /// <summary>Steps for each metre.</summary>
    public int resolution = 8;
    public bool checkTerrainHeight = true;
    public bool showPosts = true;
    public float postHeight = 10;

    private KrDiggingAreaMarkerStep[] areaSteps = [];
    private Color32[] colors = [];
    private Mesh? mesh;
    private MeshRenderer? paint;

    public void CreateMarkerLine(Material? spray)
    {
        float length = Vector3.Distance(startPoint, endPoint);
        if (length == 0) return;
        int steps = resolution * Math.Max(1, (int)length);
        Vector3 ahead = (endPoint - startPoint) / length;
        Vector3 side = Vector3.Normalize(Vector3.Cross(ahead, -Vector3.UnitY)) * markerWidth;
        var vertices = new Vector3[4 * steps];
        var indices = new List<int>();
        areaSteps = new KrDiggingAreaMarkerStep[steps];
        for (int i = 0; i < steps; i++)
        {
            int first = 4 * i;
            vertices[first] = startPoint + offset + ahead * (length * i / steps);
            vertices[first + 1] = vertices[first] + side;
            vertices[first + 2] = startPoint + offset + ahead * (length * (i + 1) / steps);
            vertices[first + 3] = vertices[first + 2] + side;
            indices.AddRange([first, first + 3, first + 1, first, first + 2, first + 3]);
            areaSteps[i].worldPoint = Transform.ToWorldPoint(vertices[first]);
        }
        colors = [.. Enumerable.Repeat(painted, vertices.Length)];
        mesh = new Mesh("Marker line") { Vertices = vertices, Colors = colors, Indices = [.. indices] };
        mesh.RecalculateNormals();
        mesh.RecalculateBounds();
        paint = Object.Add<MeshRenderer>(renderer =>
        {
            renderer.Mesh = mesh;
            renderer.Material = spray;
            renderer.Shadows = ShadowCasting.Off;
        });
        if (showPosts) CreatePost();
    }

    private void CreatePost()
    {
        var post = new SceneObject("MarkerPost", Object);
        post.Transform.SetLocalPose(new(0, PostAbove - postHeight, 0), Turn.Euler(0, Random.Shared.Next(90), 0));
        post.Add<MeshRenderer>(renderer =>
        {
            renderer.Mesh = KrMeshCreator.CubeCenterBottom(markerWidth, postHeight, markerWidth, "Marker post");
            renderer.Material = Resources.Load<Material>("WoodenPost");
        });
    }

    /// <summary>Takes the paint away where the ground has moved. It never comes back.</summary>
    public void UpdateMarkerLine()
    {
        if (!paint || !paint.IsVisible || !checkTerrainHeight) return;
        bool changed = false;
        for (int i = 0; i < areaSteps.Length; i++)
        {
            if (areaSteps[i].changed || !KrTerrainManager.GetStaticTerrainAtWorldPosition(areaSteps[i].worldPoint, out _)) continue;
            float height = KrTerrainManager.GetTerrainHeightAtPosition(areaSteps[i].worldPoint);
            if (MathF.Abs(height - areaSteps[i].worldPoint.Y) <= Reach) continue;
            areaSteps[i].changed = true;
            colors.AsSpan(4 * i, 4).Fill(alphaColorHid);
            changed = true;
        }
        if (changed) mesh!.Colors = colors;
    }
}
