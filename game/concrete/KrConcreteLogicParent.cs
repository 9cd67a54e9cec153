using Kr.VisualFx;

namespace Kr.MachineSystem;

/// <summary>
/// A form that fills with concrete. Its surface rises where concrete lands, and what would run over flows on to the neighbours.
/// </summary>
public sealed partial class KrConcreteLogicParent : KrBehaviour
{
    /// <summary>The meshes whose joined surface rises. Their object goes when the form is built.</summary>
    public SceneObject? formMeshes;

    /// <summary>The boards round the concrete. They are struck when it has set.</summary>
    public SceneObject? formwork;

    /// <summary>Shown in place of the fresh concrete at the end.</summary>
    public SceneObject? finalStateObject;
    public Material? concreteMaterial;

    /// <summary>Concrete in a narrow, high form spreads further and settles.</summary>
    public bool isWallOrPillar;

    /// <summary>Metres up to which the form is filled.</summary>
    public float localTargetHeight = 0.15f;

    /// <summary>Metres that concrete flows from where it lands.</summary>
    public float flowDistance = 1.5f;

    /// <summary>Where the sign of the progress stands.</summary>
    public Vector3 progressPosition;

    private const float FarthestGlide = 1, GlideSpeed = 1;

    /// <summary>Metres from the middle to a machine from which on the sign of the progress goes to the other side.</summary>
    private const float ClearlyAside = 1;

    /// <summary>Seconds between two rebuildings of the collider, which cost far more than those of the picture.</summary>
    private const double SolidDelay = 0.2;

    private static readonly ShaderValue isPillar = "isPillar", maxDelta = "maxDelta";

    private MeshRenderer meshRenderer = null!;
    private MeshCollider mCollider = null!;
    private Mesh combinedMesh = null!;
    private ShaderValues? mpb;

    /// <summary>Where that sign stands: -1 or 1 for the sides, 0 for the middle.</summary>
    private Vector3 cornerOfSign;
    private bool updateMesh;
    private bool lateUpdateStuff;
    private bool isSolidOld;
    private double solidTime;

    /// <summary>How full the form is, 0 to 1.</summary>
    public float State => targetState > 0 ? (float)(state / targetState) : 0;

    /// <summary>Square metres, seen from above.</summary>
    public float SurfaceArea { get; private set; }

    /// <summary>Cubic metres of the full form.</summary>
    [Unused] public float CubicVolume => localTargetHeight * SurfaceArea;

    /// <summary>Cubic metres that belong to one place of the surface in the full form.</summary>
    [Unused] public float VertexVolume => localTargetHeight * VertexArea;

    /// <summary>Square metres for which one place of the surface stands.</summary>
    public float VertexArea => placeCount > 0 ? SurfaceArea / placeCount : 0;

    /// <summary>Builds the surface and puts the form in its place below the parent.</summary>
    public void InitConcrete(Transform parent, Vector3 offset, Quaternion rotation)
    {
        Transform.SetParent(null, keepWorld: true);
        Transform.SetPose(Vector3.Zero, Quaternion.Identity);
        combinedMesh = KrConcreteMesh.Combine(formMeshes, Transform);
        if (formMeshes) formMeshes.Destroy();
        verts = [.. combinedMesh.Vertices];
        Transform.SetParent(parent, keepWorld: false);
        Transform.SetLocalPose(offset, rotation);
        FindNeighbors();
        kdTree = KrKDTree.makeFromPoints(Array.ConvertAll(verts, Transform.ToWorldPoint));
        AddSurface();
        SetMeshToHeight(0);
        CalculateSurfaceArea();
        RegisterForLateUpdate(KrAdministration.Instance);
        lateUpdateStuff = true;
    }

    private void AddSurface()
    {
        meshRenderer = Object.GetOrAdd<MeshRenderer>();
        meshRenderer.Mesh = combinedMesh;
        meshRenderer.Material = concreteMaterial;
        mCollider = Object.GetOrAdd<MeshCollider>();
        mCollider.Mesh = combinedMesh;
        Object.Layer = (int)KrLayer.PavingGround;
        progressPosition = FindPlaceOfSign();
    }

    public float CalculateSurfaceArea()
    {
        SurfaceArea = 0;
        int[] corners = combinedMesh.Indices;
        for (int i = 0; i < corners.Length; i += 3)
            SurfaceArea += KrMath.TriangleSurfaceArea2DXZ(verts[corners[i]], verts[corners[i + 1]], verts[corners[i + 2]]);
        return SurfaceArea;
    }

    public override void OnLateUpdate()
    {
        if (!lateUpdateStuff) return;
        if (isWallOrPillar) Settle();
        if (KrVisualFxSystem.Instance is { } effects && effects && effects.IsHighlightActive) ShowHighlight(effects);
        if (updateMesh) UpdateMesh();
        if (isSolidOld && Clock.Now >= solidTime) MakeSolid();
    }

    private void MakeSolid()
    {
        isSolidOld = false;
        solidTime = Clock.Now + SolidDelay;
        mCollider.Mesh = combinedMesh;
    }

    /// <summary>The player sees how high the concrete has to come.</summary>
    private void ShowHighlight(KrVisualFxSystem effects)
    {
        if (effects.concreteHighlightMaterial is not { } material) return;
        if (mpb is null)
        {
            mpb = new();
            mpb.Set(isPillar, isWallOrPillar ? 1 : 0);
            mpb.Set(maxDelta, localTargetHeight);
        }
        Draw.Mesh(combinedMesh, Transform.LocalToWorld, material, values: mpb);
    }

    private void UpdateMesh()
    {
        updateMesh = false;
        verts.CopyTo(combinedMesh.Vertices, 0);
        combinedMesh.RecalculateNormals();
        combinedMesh.RecalculateBounds();
        combinedMesh.Changed();
        isSolidOld = true;
        Vector3 place = FindPlaceOfSign();
        bool isFar = Vector3.Distance(progressPosition, place) > FarthestGlide;
        progressPosition = isFar ? place : Vector3.Lerp(progressPosition, place, MathF.Min(1, Clock.Delta * GlideSpeed));
    }

    /// <summary>The corner that is farthest from the machine: the player watches the concrete come out of that.</summary>
    private Vector3 FindPlaceOfSign()
    {
        Bounds box = combinedMesh.Bounds;
        if (KrMachineManager.CurrentMachine is { } machine)
        {
            Vector3 way = Transform.ToLocalPoint(machine.GetPosition()) - box.Center;
            cornerOfSign = new(Opposite(way.X, cornerOfSign.X), 0, Opposite(way.Z, cornerOfSign.Z));
        }
        return Transform.ToWorldPoint(box.Center + cornerOfSign * box.Size / 2);
    }

    /// <summary>-1 or 1. A machine that shunts before the middle doesn't send the sign to and fro.</summary>
    private static float Opposite(float way, float before) =>
        before == 0 || MathF.Abs(way) > ClearlyAside ? -MathF.CopySign(1, way) : before;

    /// <summary>Puts the finished concrete in the place of the fresh, or takes it away again. Nothing can be poured any more.</summary>
    public void ShowFinalState(bool show)
    {
        if (combinedMesh)
        {
            meshRenderer.Enabled = !show;
            mCollider.Enabled = !show;
        }
        if (formMeshes) formMeshes.SetActive(!show);
        if (formwork) formwork.SetActive(!show);
        if (finalStateObject) finalStateObject.SetActive(show);
        StopUpdates();
        state = targetState;
    }

    private void StopUpdates()
    {
        lateUpdateStuff = false;
        UnregisterFromLateUpdate();
    }
}
