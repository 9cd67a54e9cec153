namespace Kr.Scene.Terrain;

/// <summary>Makes the flat grids that the ground is drawn with: the shader lifts them.</summary>
public static class KrTerrainMesh
{
    /// <summary>A grid over a rectangle whose outermost corners lie on its edges. Squares are split as in the ground's collider.</summary>
    /// <param name="skirt">Metres by which a rim hangs down all around, so that no gap opens beside a coarser grid.</param>
    /// <param name="reach">Metres by which the shader may lift or sink it.</param>
    public static Mesh Create(Vector3 from, Vector3 to, Int2 corners, float skirt = 0, float reach = 0)
    {
        int columns = corners.x, rows = corners.y, count = columns * rows;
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

    /// <summary>Stones strewn over a square; the texture corners of each say where it lies.</summary>
    public static Mesh CreateLitter(float edge, int count)
    {
        ReadOnlySpan<int> faces = [0, 1, 4, 1, 2, 4, 2, 3, 4, 3, 0, 4, 1, 0, 5, 2, 1, 5, 3, 2, 5, 0, 3, 5];
        var mesh = new Mesh("Stones") { Vertices = new Vector3[count * 6], Normals = new Vector3[count * 6], Uv = new Vector2[count * 6], Indices = new int[count * faces.Length] };
        var random = new Random(3);
        for (int i = 0; i < count; i++)
        {
            Vector2 place = new(random.NextSingle(), random.NextSingle());
            float size = 0.016f + 0.09f * MathF.Pow(random.NextSingle(), 6), turn = random.NextSingle() * MathF.Tau;
            var middle = new Vector3((place.X - 0.5f) * edge, size * 0.25f, (place.Y - 0.5f) * edge);
            for (int k = 0; k < 6; k++)
            {
                var (sin, cos) = MathF.SinCos(turn - k * MathF.PI / 2);
                Vector3 way = k < 4 ? new(cos, (random.NextSingle() - 0.5f) * 0.5f, sin) : new(0, k == 4 ? 0.75f : -0.75f, 0);
                int at = i * 6 + k;
                (mesh.Vertices[at], mesh.Normals[at], mesh.Uv[at]) = (middle + way * size * (0.7f + 0.7f * random.NextSingle()), Vector3.Normalize(way), place);
            }
            for (int k = 0; k < faces.Length; k++) mesh.Indices[i * faces.Length + k] = i * 6 + faces[k];
        }
        mesh.Bounds = new(Vector3.Zero, new(edge, 24, edge));
        return mesh;
    }
}
