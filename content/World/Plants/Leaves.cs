namespace Kr.Content.World.Plants;

/// <summary>Squares with a picture of leaves: what crowns, bushes and hedges are made of.</summary>
internal static class Leaves
{
    /// <summary>Bounds of a crown. The normals of its leaves point away from its middle, so that it is lit like one round body.</summary>
    public readonly record struct Crown(Vector3 Middle, Vector3 Half);

    /// <summary>
    /// Adds a square of leaves. `shade` is its ambient occlusion, from 0 (no sky in sight) to 1; unless given it follows from the depth in
    /// the crown.
    /// </summary>
    public static void Card(Form f, Random random, Vector3 at, float size, Crown crown, Vector3? facing = null, float? shade = null)
    {
        Vector3 away = (at - crown.Middle) / crown.Half;
        float depth = Math.Min(1, away.Length());
        Vector3 normal = away.LengthSquared() > 1e-4f ? Vector3.Normalize(away) : Vector3.UnitY;
        Vector3 face = Vector3.Normalize((facing ?? normal) * 0.9f + Ball(random));
        Vector3 u = Vector3.Normalize(Vector3.Cross(face, MathF.Abs(face.Y) < 0.9f ? Vector3.UnitY : Vector3.UnitX));
        Vector3 v = Vector3.Cross(face, u);
        var (sin, cos) = MathF.SinCos(random.NextSingle() * MathF.Tau);
        (u, v) = (u * cos + v * sin, v * cos - u * sin);
        byte open = Form.Byte(shade ?? 0.25f + 0.75f * depth * depth * (0.65f + 0.35f * normal.Y));
        int first = f.Vertices.Count;
        foreach (var (a, b) in new[] { (-1, -1), (1, -1), (1, 1), (-1, 1) })
        {
            Vector3 corner = at + (u * a + v * b) * size / 2;
            // The two bytes that hold wear and dirt elsewhere are the texture coordinates of a leaf.
            f.Add(corner, Vector3.Normalize(normal + (corner - at) / size * 0.5f), 0.5f + 0.49f * a, 0.5f + 0.49f * b);
        }
        foreach (ref Vertex c in f.AllVertices[first..]) c.Color.A = open;
        f.Quad(first, first + 1, first + 2, first + 3);
    }

    /// <summary>A point within the unit ball.</summary>
    public static Vector3 Ball(Random random)
    {
        while (true)
        {
            Vector3 v = new Vector3(random.NextSingle(), random.NextSingle(), random.NextSingle()) * 2 - Vector3.One;
            if (v.LengthSquared() is < 1 and > 0.01f) return v;
        }
    }
}
