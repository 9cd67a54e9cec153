/*
 * Builds one mesh with a many-sided tube for each connection point and reshapes it as hook and
 * load move. ShowRope sizes the arrays through SetupMeshForCargo and enables the renderer;
 * UpdateRope then rewrites positions, normals and texture coordinates on late updates, by way of
 * SetSide and SetVertex. HideRope keeps mesh and renderer for the next load, while DestroyRope
 * lets go of both.
 */
namespace Kr.MachineSystem;

// The ropes that the player sees: one from the hook to each fastening point of the load.
public partial class KrHookComponent
{
    private const int VerticesOfSide = 6;

    private Mesh? ropeMesh;
    private MeshRenderer? rope;

    private void ShowRope(KrCargoObject cargo)
    {
        if (!ropeMaterial || cargo.connectionPoints.Length == 0) return;
        SetupMeshForCargo(cargo);
        // A renderer of its own is drawn also while the game is paused.
        if (!rope) rope = new SceneObject("Load rope", Object).Add<MeshRenderer>(r => r.Material = ropeMaterial);
        rope.Mesh = ropeMesh;
        rope.Enabled = true;
        UpdateRope();
    }

    private void HideRope()
    {
        if (rope) rope.Enabled = false;
    }

    private void DestroyRope()
    {
        if (rope) rope.Object.Destroy();
        rope = null;
        ropeMesh = null;
    }

    private void SetupMeshForCargo(KrCargoObject cargo)
    {
        int count = ropeSides * VerticesOfSide * cargo.connectionPoints.Length;
        ropeMesh ??= new Mesh("Load rope");
        // 5 sides and 3 points make 90 vertices. A load with the same count reuses the arrays, as
        // colours and indices don't depend on where it hangs.
        if (ropeMesh.Vertices.Length == count) return;
        ropeMesh.Vertices = new Vector3[count];
        ropeMesh.Normals = new Vector3[count];
        ropeMesh.Uv = new Vector2[count];
        ropeMesh.Colors = new Color32[count];
        Array.Fill(ropeMesh.Colors, ropeColor);
        ropeMesh.Indices = new int[count];
        for (int i = 0; i < count; i++) ropeMesh.Indices[i] = i;
    }

    /// <summary>Stretches the ropes between the hook and the load as both are shown now.</summary>
    private void UpdateRope()
    {
        if (!HasConnectedCargo || !ConnectedCargo || !rope || !rope.Enabled || ropeMesh is null) return;
        // Unturned, the object can take world offsets from its origin as mesh coordinates; a
        // rotation would turn them a second time.
        rope.Transform.Rotation = Quaternion.Identity;
        Vector3 origin = rope.Transform.Position;
        Vector3 top = Transform.ToWorldPoint(ropeOffset) - origin;
        Vector3[] ends = ConnectedCargo.connectionPoints;
        for (int i = 0; i < ends.Length; i++)
        {
            Vector3 end = ConnectedCargo.Transform.ToWorldPoint(ends[i]) - origin;
            // With 5 sides, side 2 of point 1 starts at vertex (5 + 2) * 6 = 42.
            for (int side = 0; side < ropeSides; side++) SetSide((i * ropeSides + side) * VerticesOfSide, side, top, end);
        }
        ropeMesh.RecalculateBounds();
        ropeMesh.Changed();
    }

    private void SetSide(int at, int side, Vector3 top, Vector3 end)
    {
        SetVertex(at, side, top, 1);
        SetVertex(at + 1, side, end, 0);
        SetVertex(at + 2, side + 1, top, 1);
        SetVertex(at + 3, side + 1, top, 1);
        SetVertex(at + 4, side, end, 0);
        SetVertex(at + 5, side + 1, end, 0);
    }

    /// <summary>
    /// With 5 sides, edge 1 stands at 72 degrees. Edge 5 falls on edge 0 again but gets 1 instead
    /// of 0 across the texture, so the last side doesn't run backwards through it.
    /// </summary>
    private void SetVertex(int index, int edge, Vector3 middle, float along)
    {
        (float sin, float cos) = MathF.SinCos(edge * MathF.Tau / ropeSides);
        var outwards = new Vector3(cos, 0, sin);
        ropeMesh!.Vertices[index] = middle + outwards * ropeThickness;
        ropeMesh.Normals[index] = outwards;
        ropeMesh.Uv[index] = new Vector2((float)edge / ropeSides, along);
    }
}
