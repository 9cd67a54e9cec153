namespace Kr.Content.Modelling;

// What is moulded or upholstered: the insides of cabs.
public sealed partial class Form
{
    /// <summary>
    /// A smooth skin over lines of equally many points. Its front is where they run from left to right, one below the other. Two equal
    /// lines make an edge there.
    /// </summary>
    public Form Skin(params Point[][] lines)
    {
        Vector3[][] grid = Array.ConvertAll(lines, static line => Array.ConvertAll(line, V));
        int first = Vertices.Count, across = grid[0].Length;
        for (int i = 0; i < grid.Length; i++)
            for (int j = 0; j < across; j++) Add(grid[i][j], NormalOf(grid, i, j));
        for (int i = 0; i < grid.Length - 1; i++)
        {
            if (grid[i][0] == grid[i + 1][0]) continue;
            for (int j = 0; j < across - 1; j++)
            {
                int upper = first + i * across + j, lower = upper + across;
                Quad(upper, lower, lower + 1, upper + 1);
            }
        }
        return this;
    }

    private static Vector3 NormalOf(Vector3[][] grid, int i, int j)
    {
        Vector3 here = grid[i][j];
        bool isEdgeAbove = i == 0 || grid[i - 1][j] == here, isEdgeBelow = i == grid.Length - 1 || grid[i + 1][j] == here;
        Vector3 down = (isEdgeBelow ? here : grid[i + 1][j]) - (isEdgeAbove ? here : grid[i - 1][j]);
        Vector3 right = grid[i][Math.Min(j + 1, grid[i].Length - 1)] - grid[i][Math.Max(j - 1, 0)];
        return Vector3.Normalize(Vector3.Cross(down, right));
    }

    /// <summary>
    /// A plate or cushion whose upper edge is rounded off. The outline is drawn from above; its corners have to be rounder than the edge.
    /// </summary>
    public Form Moulded(double y0, double y1, double edge, params Flat[] outline) => Within(DrawnFromAbove, () =>
    {
        int steps = Coarse ? 1 : 4;
        Vector2[] o = Contour.Vectors(outline);
        if (Contour.Area(o) < 0) Array.Reverse(o);
        var normals = Contour.Normals(o, closed: true);
        (Vector2[] Ring, float Height, float Up) last = (o, (float)y0, 0);
        for (int step = 0; step <= steps; step++)
        {
            var (sin, cos) = MathF.SinCos(step * MathF.PI / 2 / steps);
            (Vector2[] Ring, float Height, float Up) next =
                (Contour.Inset(o, (float)edge * (1 - cos)), (float)(y1 - edge * (1 - sin)), sin);
            Band(normals, last, next);
            last = next;
        }
        Face(y1, back: false, Contour.Shrink(edge, outline));
    });

    private void Band((Vector2 Start, Vector2 End)[] normals, (Vector2[] Ring, float Height, float Up) low,
        (Vector2[] Ring, float Height, float Up) high)
    {
        for (int i = 0; i < normals.Length; i++)
        {
            int j = (i + 1) % normals.Length;
            Quad(Corner(low, i, normals[i].Start), Corner(low, j, normals[i].End), Corner(high, j, normals[i].End),
                Corner(high, i, normals[i].Start));
        }

        int Corner((Vector2[] Ring, float Height, float Up) of, int corner, Vector2 outwards) =>
            Add(new(of.Ring[corner], of.Height), new(outwards * MathF.Sqrt(1 - of.Up * of.Up), of.Up));
    }
}
