using System.Numerics;
using Kr.Engine;

namespace Engine.Tests;

internal static class Meshes
{
    /// <summary>A square of n by n quads from the origin along +x and +z, its front up.</summary>
    public static Mesh Grid(int n, float step, Func<float, float, float> height)
    {
        var vertices = new Vector3[(n + 1) * (n + 1)];
        var indices = new List<int>();
        for (int j = 0; j <= n; j++)
            for (int i = 0; i <= n; i++)
            {
                int k = j * (n + 1) + i;
                vertices[k] = new Vector3(i * step, height(i * step, j * step), j * step);
                if (i < n && j < n) indices.AddRange([k, k + n + 1, k + 1, k + 1, k + n + 1, k + n + 2]);
            }
        return new Mesh { Vertices = vertices, Indices = [.. indices] };
    }
}
