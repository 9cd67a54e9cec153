/*
 * Gives the manager two meshes of one shape, built by Stone from the corners VertexAt returns, and
 * a single material for both. The colour is in the vertices, so the free and reached marks differ
 * only by mesh.
 */
namespace Kr.Content.Machines;

/// <summary>What floats over a trailer that can be coupled: a pointed stone, green once the player's coupling has reached it.</summary>
internal static class CouplingMarks
{
    private const float Waist = 0.28f, WaistHeight = 0.75f, Height = 1.05f;

    public static void Set(KrMachineManager manager)
    {
        manager.couplingMeshDefault = Stone("Free coupling", Color.Hex(0xFFB81C));
        manager.couplingMeshTriggered = Stone("Reached coupling", Color.Hex(0x39B54A));
        manager.couplingMaterial = new Material("Unlit", "Coupling mark");
    }

    /// <summary>Eight faces, each shaded by hand, as nothing lights them.</summary>
    internal static Mesh Stone(string name, Color color)
    {
        var vertices = new List<Vector3>();
        var colors = new List<Color32>();
        for (int side = 0; side < 4; side++)
        {
            Vector3 left = VertexAt(side), right = VertexAt(side + 1);
            // Neighbouring sides differ, and the upper faces get 0.15 more: 0.85 and 0.7 below, 1
            // and 0.85 above, never beyond the full colour.
            float light = side % 2 == 0 ? 0.85f : 0.7f;
            Add([Vector3.Zero, left, right], light);
            // Right comes before left here, so that both faces wind alike seen from outside.
            Add([new(0, Height, 0), right, left], light + 0.15f);
        }
        // Faces share no vertices, 8 × 3 = 24, which keeps each one's shade and normal flat.
        var mesh = new Mesh(name) { Vertices = [.. vertices], Colors = [.. colors], Indices = [.. Enumerable.Range(0, vertices.Count)] };
        mesh.RecalculateNormals();
        mesh.RecalculateBounds();
        return mesh;

        void Add(Vector3[] face, float light)
        {
            vertices.AddRange(face);
            colors.AddRange(Enumerable.Repeat((Color32)new Color(color.R * light, color.G * light, color.B * light), 3));
        }
    }

    /// <summary>
    /// Quarter turns: side 0 lies at z = 0.28, side 1 at x = 0.28, and side 4 meets side 0 again,
    /// closing the ring.
    /// </summary>
    private static Vector3 VertexAt(int side) =>
        new(Waist * MathF.Sin(side * MathF.PI / 2), WaistHeight, Waist * MathF.Cos(side * MathF.PI / 2));
}
