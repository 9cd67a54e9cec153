namespace Kr.Scene.Terrain;

/// <summary>Makes the flat grids that the ground is drawn with: the shader lifts them.</summary>
public static class KrTerrainMesh
{
    /// <summary>A grid over a rectangle whose outermost vertices lie on its edges. Squares are split as in the ground's collider.</summary>
    /// <param name="skirt">Metres by which a rim hangs down all around, so that no gap opens beside a coarser grid.</param>
    /// <param name="reach">Metres by which the shader may lift or sink it.</param>
    public static Mesh Create(Vector3 from, Vector3 to, Int2 vertices, float skirt = 0, float reach = 0)
    {
        int columns = vertices.x, rows = vertices.y, count = columns * rows;
        var mesh = new Mesh("Ground grid");
        int rim = skirt > 0 ? 2 * (columns + rows) : 0;
        mesh.Vertices = new Vector3[count + rim];
        mesh.Uv = new Vector2[count + rim];
        for (int i = 0; i < count; i++)
        {
            mesh.Uv[i] = new((float)(i % columns) / (columns - 1), (float)(i / columns) / (rows - 1));
            mesh.Vertices[i] = new(float.Lerp(from.X, to.X, mesh.Uv[i].X), 0, float.Lerp(from.Z, to.Z, mesh.Uv[i].Y));
        }
        var indices = new List<int>((columns - 1) * (rows - 1) * 6 + rim * 6);
        for (int y = 0; y < rows - 1; y++)
            for (int x = 0; x < columns - 1; x++)
            {
                int i = x + y * columns;
                indices.AddRange([i, i + columns + 1, i + 1, i, i + columns, i + columns + 1]);
            }
        if (skirt > 0) HangSkirt(mesh, indices, columns, rows, skirt);
        mesh.Indices = [.. indices];
        mesh.Bounds = Bounds.FromMinMax(new(from.X, -reach, from.Z), new(to.X, reach, to.Z));
        return mesh;
    }

    private static void HangSkirt(Mesh mesh, List<int> indices, int columns, int rows, float depth)
    {
        int next = columns * rows, last = next - 1, top = next - columns;
        // Anticlockwise seen from above, so that the fronts look outwards.
        Side(0, 1, columns);
        Side(columns - 1, columns, rows);
        Side(last, -1, columns);
        Side(top, -columns, rows);

        void Side(int start, int step, int count)
        {
            for (int k = 0; k < count; k++, next++)
            {
                int edge = start + k * step;
                mesh.Vertices[next] = mesh.Vertices[edge] - new Vector3(0, depth, 0);
                mesh.Uv[next] = mesh.Uv[edge];
                if (k > 0) indices.AddRange([edge - step, edge, next, edge - step, next, next - 1]);
            }
        }
    }

    /// <summary>Stones and clods strewn over a square, sunk into it a little. The texture coordinates of each say where it lies.</summary>
    public static Mesh CreateLitter(float edge, int count)
    {
        const int Sides = 6, VerticesOfStone = 2 * Sides + 1;
        var mesh = new Mesh("Stones") { Vertices = new Vector3[count * VerticesOfStone], Uv = new Vector2[count * VerticesOfStone] };
        var indices = new List<int>(count * Sides * 9);
        var random = new Random(3);
        for (int i = 0; i < count; i++)
        {
            Vector2 place = new(random.NextSingle(), random.NextSingle());
            float size = 0.014f + 0.085f * MathF.Pow(random.NextSingle(), 7);
            float turn = random.NextSingle() * MathF.Tau;
            float flat = 0.5f + 0.5f * random.NextSingle();
            var middle = new Vector3((place.X - 0.5f) * edge, 0, (place.Y - 0.5f) * edge);
            int first = i * VerticesOfStone, top = first + 2 * Sides;
            for (int k = 0; k < VerticesOfStone; k++)
            {
                float ring = k < Sides ? 1 : k < 2 * Sides ? 0.72f : 0, height = k < Sides ? -0.25f : k < 2 * Sides ? 0.5f : 0.75f;
                var (sin, cos) = MathF.SinCos(turn - (k % Sides + (k < Sides ? 0 : 0.5f)) * MathF.Tau / Sides);
                Vector3 way = new Vector3(cos, 0, sin * (0.6f + 0.4f * flat)) * ring * (0.75f + 0.5f * random.NextSingle());
                mesh.Vertices[first + k] = middle + size * (way + new Vector3(0, height * flat * (0.8f + 0.4f * random.NextSingle()), 0));
                mesh.Uv[first + k] = place;
            }
            for (int k = 0; k < Sides; k++)
            {
                int low = first + k, nextLow = first + (k + 1) % Sides, high = low + Sides, nextHigh = nextLow + Sides;
                indices.AddRange([low, nextLow, high, nextLow, nextHigh, high, high, nextHigh, top]);
            }
        }
        mesh.Indices = [.. indices];
        mesh.RecalculateNormals();
        mesh.Bounds = new(Vector3.Zero, new(edge, 24, edge));
        return mesh;
    }
}
