/*
 * Keeps a tube mesh fitted to one or more curves and rebuilds it when the parts that bend them
 * change. InitComponent samples the outline, sizes the arrays, lists the parts and builds the
 * first shape. UpdateComponent compares the parts' states with those that RememberStates stored
 * and calls UpdateMesh on a difference, while a restore or a change of transport mode rebuilds
 * without comparing. A hinge on the first curve takes the place of the list of parts. As long as
 * mesh is null, UpdateMesh does nothing.
 */
namespace Kr.MachineSystem;

/// <summary>A hose between moving parts of a machine. Its shape is made anew whenever one of these parts has moved.</summary>
public sealed class KrSplineMesh : KrMachineComponent
{
    private const int UsualSamples = 6;

    /// <summary>A part that bends the hose, and how it stood when the shape was made.</summary>
    private sealed class MovementComponentWrapper(KrMovementComponent component)
    {
        public readonly KrMovementComponent component = component;
        /// <summary>
        /// Differs from ordinary states, so a newly listed part counts as changed until
        /// RememberStates stores its real one.
        /// </summary>
        public float oldState = float.MaxValue;
    }

    /// <summary>Metres.</summary>
    public float shapeRadius = 0.03f;

    /// <summary>Points round the hose.</summary>
    public int shapeSamples = 5;

    /// <summary>Devices with little memory go without it.</summary>
    public bool isOptional;
    [Unused] public bool createUVs;
    public List<KrBezier> splines = [];

    private readonly List<KrPoint> cachedPoints = [];
    private readonly List<MovementComponentWrapper> stateWrapper = [];
    private KrShape2d shape;
    private Mesh? mesh;

    private float oldArticulatedState;

    private Vector3[] vertices = [];
    private int[] triangles = [];
    private Vector2[] uv = [];
    /// <summary>
    /// Where the next curve's vertices and indices begin; UpdateMesh sets both to 0 and Extrude
    /// moves them on.
    /// </summary>
    private int firstVertexIndex, firstTriIndex;

    private bool IsLeftOut => isOptional && KrDeviceSpecs.isLowMemoryDevice;

    /// <summary>
    /// Only the first curve is asked; a hinge on a later one has no effect here.
    /// </summary>
    private KrArticulatedComponent? Hinge => splines.Count > 0 ? splines[0].articulatedComponent : null;

    public override void InitComponent()
    {
        if (IsLeftOut || Get<MeshRenderer>() is not { } look) return;
        // A mesh already on the renderer is taken over and its content replaced.
        if (!look.Mesh) look.Mesh = new Mesh("Hose");
        mesh = look.Mesh;
        if (shapeSamples <= 1) shapeSamples = UsualSamples;
        // The order matters: InitLocalMesh reads the lengths of the shape's arrays, and UpdateMesh
        // fills the arrays made there and stores states in the list made just before it.
        shape = KrShape2d.SampleCircleWithSoftEdges(shapeSamples, shapeRadius);
        InitLocalMesh();
        FillComponentWrapper();
        UpdateMesh();
    }

    /// <summary>Lists the parts that bend the hose, each once.</summary>
    public void FillComponentWrapper()
    {
        // With a hinge HasChanged does not read the list, so it is left as it is.
        if (Hinge) return;
        stateWrapper.Clear();
        foreach (KrBezier spline in splines)
        {
            Follow(spline.aMovementComponent);
            Follow(spline.bMovementComponent);
        }
    }

    private void Follow(KrMovementComponent? part)
    {
        // Two curves may name the same part, which is then compared once; a missing part is
        // skipped.
        if (part && !stateWrapper.Exists(known => known.component == part)) stateWrapper.Add(new(part));
    }

    public override void UpdateComponent()
    {
        if (!IsLeftOut && HasChanged()) UpdateMesh();
    }

    public bool HasChanged()
    {
        // The comparison is exact, and while the hinge is bending the shape is rebuilt even if
        // SteerState stays equal.
        if (Hinge is { } hinge && hinge) return hinge.SteerState != oldArticulatedState || hinge.IsBending;
        foreach (MovementComponentWrapper part in stateWrapper) if (part.component.state != part.oldState) return true;
        return false;
    }

    /// <summary>
    /// Needs no look at IsLeftOut: a hose left out in InitComponent has no mesh, so UpdateMesh
    /// returns at once.
    /// </summary>
    public override void OnRestore()
    {
        base.OnRestore();
        UpdateMesh();
    }

    public override void OnTransportModeChanged(bool enable) => UpdateMesh();

    public override void OnSelfDestruct() => mesh = null;

    /// <summary>
    /// Runs at the start of each rebuild, so that HasChanged compares with the states that the
    /// present shape was made from.
    /// </summary>
    private void RememberStates()
    {
        if (Hinge is { } hinge && hinge)
        {
            oldArticulatedState = hinge.SteerState;
            return;
        }
        foreach (MovementComponentWrapper part in stateWrapper) part.oldState = part.component.state;
    }

    // The shape of the hose. Its arrays are made once and filled anew.

    public void InitLocalMesh()
    {
        int rings = 0;
        foreach (KrBezier spline in splines)
        {
            if (spline.splineSamples <= 1) spline.splineSamples = UsualSamples;
            rings += spline.splineSamples;
        }
        vertices = new Vector3[rings * shape.vertices.Length];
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
            // The start's pose is turned into the hose's own space, because the vertices are local
            // to the hose.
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
        if (splinePath.Count != splines[splineIndex].splineSamples)
        {
            Log.Warning("The length of the given splinepath doesent match the desired sample count", Object);
            return;
        }
        for (int ring = 0; ring < splinePath.Count; ring++) AddRing(splinePath[ring], ring, splinePath.Count, scale);
        for (int ring = 0; ring < splinePath.Count - 1; ring++) JoinToNext(ring);
        // With 5 points round and 6 rings, the second curve starts at vertex 30 and index 5 * 10 *
        // 3 = 150. No triangles join one curve to the next.
        firstVertexIndex += splinePath.Count * shape.vertices.Length;
        firstTriIndex += (splinePath.Count - 1) * shape.lines.Length * 3;
    }

    private void AddRing(KrPoint at, int ring, int rings, Vector3 scale)
    {
        int first = firstVertexIndex + ring * shape.vertices.Length;
        for (int i = 0; i < shape.vertices.Length; i++)
        {
            vertices[first + i] = at.position + Vector3.Transform(shape.vertices[i], at.rotation) * scale;
            // The f keeps this from being a whole-number division: of 6 rings, ring 1 gets 0.2 and
            // ring 5 gets 1.
            if (createUVs) uv[first + i] = new(shape.us[i], ring / (rings - 1f));
        }
    }

    private void JoinToNext(int ring)
    {
        int row = firstVertexIndex + ring * shape.vertices.Length;
        int next = row + shape.vertices.Length;
        int at = firstTriIndex + ring * shape.lines.Length * 3;
        // Entries in lines come in pairs, hence the step of 2. The circle's last edge leads back
        // to point 0 and closes the tube.
        for (int line = 0; line < shape.lines.Length; line += 2)
        {
            int from = shape.lines[line];
            int to = shape.lines[line + 1];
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
        // Normals are worked out from the triangles; those in shape are not read here.
        mesh.RecalculateNormals();
        mesh.RecalculateBounds();
        mesh.Changed();
    }
}
