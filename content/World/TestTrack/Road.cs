/*
 * Lays a road along a Way in two parts that have to fit together: Bed shapes the land under it,
 * Build makes the meshes that lie on top. Build describes the cross-section once, and Strip sweeps
 * it along the way into one mesh. Painted lines are a second mesh without a collider, so what
 * drives there rests on the strip.
 */
namespace Kr.Content.World.TestTrack;

/// <summary>Asphalt roads along a way: the carriageway with its shoulders, painted lines and kerbs.</summary>
public sealed class Road(Way way, float width)
{
    private const float Shoulder = 1.2f, Crown = 0.012f;   // the road falls by this much a metre from its middle

    /// <summary>
    /// Strip reads just the weights and surface of these; their height of 0 plays no part, as the
    /// section carries its own.
    /// </summary>
    private static readonly Spot asphalt = new(0, Asphalt: 1, Wet: 0.06f), gravel = new(0, Gravel: 0.9f, Soil: 0.25f),
        verge = new(0, Grass: 0.9f, Soil: 0.2f);

    public Way Way { get; } = way;

    /// <summary>Brings the land to the road's height, a little below its surface.</summary>
    public Spot Bed(Spot land, float x, float z, float reach = 26)
    {
        // With a width of 6 and a reach of 26 the eased value is (29 - distance) / 24: 1 at 2 m
        // beyond the asphalt, 0 at 29 m from the middle. `reach` must exceed 2.
        var (distance, height) = Way.Nearest(x, z);
        float near = Plants.Relief.Ease((width / 2 + reach - distance) / (reach - 2));
        return near <= 0 ? land : land with { Height = float.Lerp(land.Height, height - 0.16f, near), Crop = land.Crop * (1 - near) };
    }

    /// <summary>Builds carriageway and lines; both can be driven on.</summary>
    public void Build(SceneObject parent, bool hasMiddleLine = true)
    {
        // Points run from left to right. The two at each asphalt edge share a place but not a
        // spot, so gravel meets asphalt in a sharp line instead of a blend. The outer ends, at
        // -0.30, dip below the bed at -0.16, which hides the strip's border.
        float half = width / 2;
        (float, float, Spot)[] section =
        [
            (-half - Shoulder, -0.30f, verge), (-half - Shoulder * 0.5f, -0.05f, gravel), (-half, -half * Crown, gravel),
            (-half, -half * Crown, asphalt), (0, 0, asphalt), (half, -half * Crown, asphalt), (half, -half * Crown, gravel),
            (half + Shoulder * 0.5f, -0.05f, gravel), (half + Shoulder, -0.30f, verge),
        ];
        Show(parent, "Road", Strip(section), Land.Material, isSolid: true);

        Mesh lines = new("lines");
        var marks = new Strips();
        foreach (float side in new[] { -1f, 1f }) marks.Line(Way, side * (half - 0.25f), 0.12f, 0, Way.Length, (half - 0.25f) * Crown);
        // Dashes of 3 m start every 6 m and must end before the way does: on 20 m they start at 2,
        // 8 and 14.
        for (float at = 2; hasMiddleLine && at < Way.Length - 3; at += 6) marks.Line(Way, 0, 0.12f, at, at + 3, 0);
        marks.Fill(lines);
        Show(parent, "Road lines", lines, Models.Material, isSolid: false);
    }

    private Mesh Strip((float Right, float Up, Spot Spot)[] section)
    {
        // `width` here counts points across the section, not metres, and hides the road's own
        // width.
        int width = section.Length, count = Way.Points.Length;
        var mesh = new Mesh("road")
        {
            Vertices = new Vector3[width * count],
            Colors = new Color32[width * count],
            Surfaces = new SurfaceVertex[width * count]
        };
        for (int i = 0; i < count; i++)
        {
            // Rows are spread evenly over the length, not set on the way's points, which give just
            // their number; there must be at least two.
            var (at, along) = Way.Place(Way.Length * i / (count - 1));
            for (int s = 0; s < width; s++)
            {
                mesh.Vertices[i * width + s] = at + Way.Right(along) * section[s].Right + Vector3.UnitY * section[s].Up;
                mesh.Colors[i * width + s] = section[s].Spot.Weights;
                mesh.Surfaces[i * width + s] = section[s].Spot.Surface;
            }
        }
        mesh.Indices = new int[(width - 1) * (count - 1) * 6];
        int next = 0;
        for (int i = 0; i < count - 1; i++)
            for (int s = 0; s < width - 1; s++)
            {
                // `b` is the same section point one row on. With nine points across, the first
                // square is 0, 9, 10 and 0, 10, 1; the reverse order would turn the faces over.
                int a = i * width + s, b = a + width;
                foreach (int vertex in new[] { a, b, b + 1, a, b + 1, a + 1 }) mesh.Indices[next++] = vertex;
            }
        mesh.RecalculateNormals();
        mesh.RecalculateBounds();
        return mesh;
    }

    private static void Show(SceneObject parent, string name, Mesh mesh, Material material, bool isSolid)
    {
        var part = new SceneObject(name, parent);
        part.Add<MeshRenderer>(r =>
        {
            r.Mesh = mesh;
            r.Material = material;
            r.Shadows = ShadowCasting.Off;
        });
        if (isSolid) part.Add<MeshCollider>(c => c.Mesh = mesh);
    }
}
