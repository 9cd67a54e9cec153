/*
 * Builds two flat meshes and an unlit material and hands them to KrCargoManager's static fields,
 * so Set must run before these are used. Both meshes have the ring and the dot; the second adds an
 * arrowhead towards +z. The parts share one vertex list and one index list, so each part offsets
 * its indices by the vertices already there.
 */
namespace Kr.Content.Machines;

/// <summary>Shows the driver what lies straight below a hook or bucket: a ring with a dot in its middle, one metre in radius.</summary>
internal static class GroundMark
{
    private const int Sides = 32;

    /// <summary>Metres at which the mark floats, so that rough ground does not hide it.</summary>
    private const float Height = 0.1f;

    public static void Set()
    {
        KrCargoManager.hookIndicatorMeshClear = Make("Ground mark", isPointer: false);
        KrCargoManager.hookIndicatorMeshDirection = Make("Ground mark that points forward", isPointer: true);
        KrCargoManager.hookIndicatorMaterial = new Material("Unlit", "Ground mark");
    }

    private static Mesh Make(string name, bool isPointer)
    {
        var vertices = new List<Vector3>();
        var indices = new List<int>();
        AddRing(vertices, indices, 0.84f, 1);
        // An inner radius of 0 closes the ring into a disc.
        AddRing(vertices, indices, 0, 0.13f);
        if (isPointer)
        {
            // The arrowhead starts outside the ring, at 1.12, and winds the same way as the ring's
            // triangles, so both face up.
            int first = vertices.Count;
            vertices.AddRange([new(-0.34f, Height, 1.12f), new(0, Height, 1.6f), new(0.34f, Height, 1.12f)]);
            indices.AddRange([first, first + 1, first + 2]);
        }
        var mesh = new Mesh(name)
        {
            Vertices = [.. vertices],
            Indices = [.. indices],
            Colors = [.. Enumerable.Repeat((Color32)Color.Hex(0xFFB81C), vertices.Count)]
        };
        mesh.RecalculateNormals();
        mesh.RecalculateBounds();
        return mesh;
    }

    private static void AddRing(List<Vector3> vertices, List<int> indices, float inner, float outer)
    {
        int first = vertices.Count;
        // One step more than there are sides: the last pair of vertices lies on the first and
        // closes the ring, giving 66 vertices for 32 sides.
        for (int i = 0; i <= Sides; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / Sides);
            vertices.Add(new(sin * inner, Height, cos * inner));
            vertices.Add(new(sin * outer, Height, cos * outer));
            // The first pair has none before it to be joined to.
            if (i == 0) continue;
            int at = first + i * 2;
            indices.AddRange([at - 2, at - 1, at + 1, at - 2, at + 1, at]);
        }
    }
}
