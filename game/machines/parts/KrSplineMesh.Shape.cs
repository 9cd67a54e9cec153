/*
 * Builds the hose as rings of points, one for each sample of a curve, and joins neighbouring rings
 * with triangles. InitLocalMesh sizes the arrays from the outline and the curves, so shape must be
 * set before it runs. UpdateMesh then takes the curves in order: Extrude writes the rings and
 * triangles of each at two shared cursors and moves these on, and ApplyToMesh hands over the
 * result.
 */
namespace Kr.MachineSystem;

// The shape of the hose. Its arrays are made once and filled anew.
public sealed partial class KrSplineMesh
{
    private Vector3[] vertices = [];
    private int[] triangles = [];
    private Vector2[] uv = [];
    private int firstVertexIndex, firstTriIndex;

    public void InitLocalMesh()
    {
        int rings = 0;
        foreach (KrBezier spline in splines)
        {
            // A curve needs two rings to have anything between them, so 1 or less is replaced in
            // the curve itself, which Extrude later compares with.
            if (spline.splineSamples <= 1) spline.splineSamples = USUAL_SAMPLES;
            rings += spline.splineSamples;
        }
        vertices = new Vector3[rings * shape.vertices.Length];
        // Each curve has one gap fewer than it has rings, and each entry in lines gives three
        // indices: 10 entries and one curve of 6 rings make 10 * 5 * 3 = 150.
        triangles = new int[shape.lines.Length * (rings - splines.Count) * 3];
        uv = createUVs ? new Vector2[vertices.Length] : [];
    }

    public void UpdateMesh()
    {
        if (!mesh) return;
        RememberStates();
        firstVertexIndex = 0;
        firstTriIndex = 0;
        Quaternion toLocal = Quaternion.Inverse(Transform.Rotation);
        for (int i = 0; i < splines.Count; i++)
        {
            KrBezier spline = splines[i];
            spline.SetPointsLocal();
            spline.ApplyOffset(new(Transform.ToLocalPoint(spline.aTransform.Position), toLocal * spline.aTransform.Rotation));
            spline.GetPathNoAlloc(cachedPoints);
            Extrude(i, cachedPoints, spline.scale);
        }
        ApplyToMesh();
    }

    /// <summary>Adds the part of the hose that runs along one of the curves.</summary>
    public void Extrude(int splineIndex, List<KrPoint> splinePath, Vector3 scale)
    {
        if (splineIndex < 0 || splineIndex >= splines.Count)
        {
            Log.Error("Invalid spline index.", Object);
            return;
        }
        // The arrays were sized from splineSamples, so a path of another length would not fit its
        // place. Returning here leaves both cursors unmoved.
        if (splinePath.Count != splines[splineIndex].splineSamples)
        {
            Log.Warning("The length of the given splinepath doesent match the desired sample count", Object);
            return;
        }
        for (int ring = 0; ring < splinePath.Count; ring++) AddRing(splinePath[ring], ring, splinePath.Count, scale);
        for (int ring = 0; ring < splinePath.Count - 1; ring++) JoinToNext(ring);
        firstVertexIndex += splinePath.Count * shape.vertices.Length;
        firstTriIndex += (splinePath.Count - 1) * shape.lines.Length * 3;
    }

    private void AddRing(KrPoint at, int ring, int rings, Vector3 scale)
    {
        int first = firstVertexIndex + ring * shape.vertices.Length;
        for (int i = 0; i < shape.vertices.Length; i++)
        {
            // Scale is applied after the rotation, so it stretches along the hose's axes and not
            // along the ring's.
            vertices[first + i] = at.position + Vector3.Transform(shape.vertices[i], at.rotation) * scale;
            if (createUVs) uv[first + i] = new(shape.us[i], ring / (rings - 1f));
        }
    }

    private void JoinToNext(int ring)
    {
        int row = firstVertexIndex + ring * shape.vertices.Length;
        int next = row + shape.vertices.Length;
        int at = firstTriIndex + ring * shape.lines.Length * 3;
        for (int line = 0; line < shape.lines.Length; line += 2)
        {
            int from = shape.lines[line];
            int to = shape.lines[line + 1];
            // With 5 points round, the edge from 0 to 1 on the first ring gives 5, 0, 1 and 1, 6,
            // 5: two triangles wound the same way.
            triangles[at++] = from + next;
            triangles[at++] = from + row;
            triangles[at++] = to + row;
            triangles[at++] = to + row;
            triangles[at++] = to + next;
            triangles[at++] = from + next;
        }
    }

    public void ApplyToMesh()
    {
        mesh!.Vertices = vertices;
        mesh.Indices = triangles;
        if (createUVs) mesh.Uv = uv;
        mesh.RecalculateNormals();
        mesh.RecalculateBounds();
        mesh.Changed();
    }
}
