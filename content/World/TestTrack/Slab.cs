/*
 * Makes a flat paved rectangle and fits the land to it. Bed sinks the ground under the paving and
 * blends it back into the surroundings, Build makes the visible and solid mesh, whose sides reach
 * down past the sunken ground, and AddKerbs hands edge stones to a Planting, which sets them up
 * when its SetUp is called afterwards.
 */
namespace Kr.Content.World.TestTrack;

/// <summary>A level, paved oblong with crisp edges: a yard, a drive, a parking place.</summary>
public sealed record Slab(float West, float South, float East, float North, float Height)
{
    private const float Step = 1, Edge = 0.35f;

    public bool Contains(float x, float z, float margin = 0) =>
        x > West - margin && x < East + margin && z > South - margin && z < North + margin;

    /// <summary>Lowers the land below the paving and levels it for some metres around.</summary>
    public Spot Bed(Spot land, float x, float z, float reach = 12)
    {
        // Negative inside, otherwise the larger of the two overshoots: 3 m east and 4 m north of a
        // corner gives 4, not 5, so the levelled zone is itself an oblong.
        float outside = Math.Max(Math.Max(West - x, x - East), Math.Max(South - z, z - North));
        float near = Plants.Relief.Ease((reach - outside) / (reach - 1));
        if (near <= 0) return land;
        Spot trodden = land with { Grass = land.Grass * 0.3f, Gravel = 0.8f, Soil = 0.3f };
        // The worn ground fades between 1 and 2.5 m outside, well before the levelling ends at
        // `reach`. Up to 1.2 m out the land lies 0.14 below the slab so that it can't show
        // through, farther out just 0.04.
        return Spot.Mix(land, trodden, Plants.Relief.Ease((2.5f - outside) / 1.5f)) with
        {
            Height = float.Lerp(land.Height, Height - (outside < 1.2f ? 0.14f : 0.04f), near), Crop = land.Crop * (1 - near),
        };
    }

    /// <summary>`paint` tells what lies where; heights in it are added to the slab's.</summary>
    public void Build(SceneObject parent, Func<float, float, Spot> paint)
    {
        // Sides are rounded to whole steps: 10.4 m gives 10 squares, and the paving ends 0.4 m
        // short of East.
        int across = (int)MathF.Round((East - West) / Step);
        int along = (int)MathF.Round((North - South) / Step);
        // A side of n squares has n + 1 points, plus one rim point at either end.
        int width = across + 3;
        int count = width * (along + 3);
        var mesh = new Mesh("slab") { Vertices = new Vector3[count], Colors = new Color32[count], Surfaces = new SurfaceVertex[count] };
        for (int j = 0; j < along + 3; j++)
            for (int i = 0; i < width; i++)
            {
                // Clamping puts the rim right under the outermost points: columns 0 and 1 both lie
                // at West, the first 0.35 lower, which makes an upright side.
                float x = West + Math.Clamp(i - 1, 0, across) * Step, z = South + Math.Clamp(j - 1, 0, along) * Step;
                bool isRim = i == 0 || j == 0 || i == width - 1 || j == along + 2;
                Spot spot = paint(x, z);
                mesh.Vertices[j * width + i] = new(x, Height + spot.Height - (isRim ? Edge : 0), z);
                mesh.Colors[j * width + i] = spot.Weights;
                mesh.Surfaces[j * width + i] = spot.Surface;
            }
        mesh.Indices = Land.Squares(mesh.Vertices, width);
        mesh.RecalculateNormals();
        mesh.RecalculateBounds();
        var slab = new SceneObject("Slab", parent);
        slab.Add<MeshRenderer>(r =>
        {
            r.Mesh = mesh;
            r.Material = Land.Material;
            r.Shadows = ShadowCasting.Off;
        });
        slab.Add<MeshCollider>(c => c.Mesh = mesh);
    }

    /// <summary>Kerb stones along one edge from a corner to the next; `gap` leaves a drive open.</summary>
    public void AddKerbs(Planting planting, Vector2 from, Vector2 to, (float From, float To) gap = default)
    {
        Vector2 way = Vector2.Normalize(to - from);
        // The second component is z, so a way along +z gives 0 degrees and one along +x gives 90.
        float yaw = MathF.Atan2(way.X, way.Y) * 180 / MathF.PI;
        for (float at = 0; at < Vector2.Distance(from, to) - 0.5f; at++)
        {
            // A gap from 4 to 8 drops the stones at 4, 5, 6 and 7. The default gap drops none,
            // since `at` is never below 0.
            if (at > gap.From - 0.5f && at < gap.To) continue;
            Vector2 p = from + way * at;
            planting.Add("KerbStone", new Vector3(p.X, Height, p.Y), yaw);
        }
    }
}
