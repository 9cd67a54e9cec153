using System.Numerics;
using Kr.Engine;

namespace Kr.Content.Machines;

/// <summary>Shows the driver what lies straight below a hook or bucket: a ring with a dot in its middle, one metre in radius.</summary>
internal static class GroundMark
{
    private const int Sides = 32;

    /// <summary>Over the roughness of the ground.</summary>
    private const float Height = 0.1f;

    public static void Set()
    {
        var (corners, indices) = (new List<Vector3>(), new List<int>());
        AddRing(corners, indices, 0.84f, 1);
        AddRing(corners, indices, 0, 0.13f);
        var mesh = new Mesh("Ground mark") { Vertices = [.. corners], Indices = [.. indices], Colors = [.. Enumerable.Repeat((Color32)Color.Hex(0xFFB81C), corners.Count)] };
        mesh.RecalculateNormals();
        mesh.RecalculateBounds();
        KrCargoManager.hookIndicatorMeshClear = mesh;
        KrCargoManager.hookIndicatorMaterial = new Material("Unlit", "Ground mark");
    }

    private static void AddRing(List<Vector3> corners, List<int> indices, float inner, float outer)
    {
        int first = corners.Count;
        for (int i = 0; i <= Sides; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / Sides);
            corners.Add(new(sin * inner, Height, cos * inner));
            corners.Add(new(sin * outer, Height, cos * outer));
            if (i == 0) continue;
            int at = first + i * 2;
            indices.AddRange([at - 2, at - 1, at + 1, at - 2, at + 1, at]);
        }
    }
}
