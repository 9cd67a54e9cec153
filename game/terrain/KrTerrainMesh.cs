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
}
