namespace Kr.Roads;

/// <summary>
/// A section of road that is milled, paved and rolled vertex by vertex. The road machines switch the vertices below them to another
/// state; each state has a height and a colour of its own.
/// </summary>
public sealed partial class KrRoadParent : KrBehaviour
{
    /// <summary>How much of a paver's hopper a cubic metre of asphalt is.</summary>
    public const float HOPPER_SHARE = 0.112f;

    /// <summary>Metres by which the bed lies below rolled asphalt, and by which asphalt stands above it until it is rolled.</summary>
    private const float BedDepth = 0.1f, LooseHeight = 0.04f;

    public KrRoadVertexState startState = KrRoadVertexState.Sand;

    /// <summary>What the road is to become.</summary>
    public KrRoadVertexState targetState = KrRoadVertexState.Paved;

    /// <summary>Metres.</summary>
    public float asphaltThickness = 0.05f;

    public Color stateCompactedColor = new(0, 1, 0);
    public Color stateSandColor = new(1, 0, 0);
    public Color statePavedColor = new(0, 0, 1);
    public Color targetColor;

    /// <summary>The mesh begins with colours of its own.</summary>
    public bool skipColorChangeAtStartUp;

    /// <summary>How many vertices are as they are to be, and how many there are.</summary>
    public int stateCounter, targetStateAmount;

    private MeshRenderer? _meshFilter;
    private Mesh? mesh;

    /// <summary>What the player sees now.</summary>
    private Vector3[] verts = [];
    private Color32[] colors = [];

    private KrRoadVertexState[] vertexState = [];

    /// <summary>Where the vertices are in each state. Nothing writes into them once they are made.</summary>
    private Vector3[] stateCompacted = [], stateSand = [], statePaved = [];

    /// <summary>Vertices on the outline, which never move.</summary>
    private int[] lockedVerts = [];

    private float surfaceArea, cubicVolume, vertexWeight;
    private int vertexCount;
    private bool isInitialized, updateMesh;

    public bool IsInitialized => isInitialized;

    /// <summary>Finds vertices by their place in the world.</summary>
    public KrKDTree KDTree { get; private set; } = KrKDTree.makeFromPoints([Vector3.Zero]);

    public KrRoadVertexState[] VertexState => vertexState;

    /// <summary>Share of the vertices that are as they are to be.</summary>
    public float State => targetStateAmount > 0 ? (float)stateCounter / targetStateAmount : 0;

    public float VertexWeight => vertexWeight;

    /// <summary>Makes the section ready for work, as new or with the states that it had when the game was saved.</summary>
    public void InitRoadParent(KrRoadVertexState[]? restoreData)
    {
        targetColor = ColorOf(targetState);
        if (!isInitialized && !TakeMesh()) return;
        RegisterForLateUpdate(KrAdministration.Instance);
        doLateUpdate = true;
        vertexState = new KrRoadVertexState[vertexCount];
        targetStateAmount = vertexCount;
        SetMeshToState(startState);
        stateCounter = CountTarget();
        if (restoreData is { Length: > 0 } && restoreData.Length == vertexCount) Restore(restoreData);
        Measure();
        isInitialized = true;
        updateMesh = true;
        if (startState == KrRoadVertexState.Paved && State < 1) SteamAllOver();
    }

    /// <summary>Each section changes a mesh of its own.</summary>
    private bool TakeMesh()
    {
        _meshFilter = Get<MeshRenderer>();
        if (_meshFilter == null || _meshFilter.Mesh is not { Vertices.Length: > 0 } shared)
        {
            Log.Error("A road section has no mesh.", Object);
            return false;
        }
        Vector3[] places = shared.Vertices;
        vertexCount = places.Length;
        mesh = shared.Clone(markUnreadable: false);
        if (!skipColorChangeAtStartUp || mesh.Colors.Length != vertexCount) mesh.Colors = new Color32[vertexCount];
        _meshFilter.Mesh = mesh;
        verts = mesh.Vertices;
        colors = mesh.Colors;
        KDTree = KrKDTree.makeFromPoints(Array.ConvertAll(places, Transform.ToWorldPoint));
        lockedVerts = KrUtil.GetEdgeIndices(places);
        stateCompacted = [.. places];
        stateSand = Array.ConvertAll(places, static place => place - new Vector3(0, BedDepth, 0));
        statePaved = Array.ConvertAll(places, static place => place + new Vector3(0, LooseHeight, 0));
        foreach (int locked in lockedVerts)
        {
            stateSand[locked] = places[locked];
            statePaved[locked] = places[locked];
        }
        return true;
    }

    /// <summary>What was saved is taken as it is: it may have been reached through other states.</summary>
    private void Restore(KrRoadVertexState[] saved)
    {
        for (int i = 0; i < vertexCount; i++)
            if (Enum.IsDefined(saved[i]) && saved[i] != vertexState[i]) Show(i, saved[i]);
        stateCounter = CountTarget();
    }

    private int CountTarget() => vertexState.Count(state => state == targetState);

    /// <summary>Whether one kind of work can follow on another.</summary>
    public static bool ValidStateSwitch(KrRoadVertexState from, KrRoadVertexState to) => to switch
    {
        KrRoadVertexState.Compacted => from == KrRoadVertexState.Paved,
        KrRoadVertexState.Sand => from is KrRoadVertexState.Compacted or KrRoadVertexState.Paved,
        KrRoadVertexState.Paved => from == KrRoadVertexState.Sand,
        _ => false,
    };

    /// <summary>Switches one vertex. False when that can't be done there.</summary>
    public bool SetPosition(int index, KrRoadVertexState state)
    {
        if (!ValidStateSwitch(vertexState[index], state)) return false;
        if (state == targetState) stateCounter++;
        else if (vertexState[index] == targetState && stateCounter > 0) stateCounter--;
        Show(index, state);
        updateMesh = true;
        return true;
    }

    private void Show(int index, KrRoadVertexState state)
    {
        vertexState[index] = state;
        verts[index] = PlacesOf(state)[index];
        colors[index] = ColorOf(state);
        if (state == KrRoadVertexState.Paved) UpdateSteamArea(verts[index]);
    }

    /// <summary>Puts the whole section into one state.</summary>
    public void SetMeshToState(KrRoadVertexState state)
    {
        Log.Info("SetMeshToState: " + state);
        Array.Fill(vertexState, state);
        PlacesOf(state).CopyTo(verts, 0);
        if (!skipColorChangeAtStartUp) Array.Fill(colors, (Color32)ColorOf(state));
        WriteMesh();
    }

    /// <summary>Back to the start. The section keeps its place.</summary>
    public void ResetRoadParent()
    {
        if (!isInitialized) return;
        SetMeshToState(startState);
        stateCounter = CountTarget();
        Measure();
        StopSteam();
    }

    /// <summary>Nobody works on the section any more.</summary>
    public void Clear()
    {
        updateMesh = false;
        UnregisterFromLateUpdate();
        doLateUpdate = false;
        StopSteam();
    }

    public Vector3 GetWorldPosition(int index) => Transform.ToWorldPoint(verts[index]);

    private Vector3[] PlacesOf(KrRoadVertexState state) => state switch
    {
        KrRoadVertexState.Compacted => stateCompacted,
        KrRoadVertexState.Sand => stateSand,
        _ => statePaved,
    };

    private Color ColorOf(KrRoadVertexState state) => state switch
    {
        KrRoadVertexState.Compacted => stateCompactedColor,
        KrRoadVertexState.Sand => stateSandColor,
        _ => statePavedColor,
    };

    private void Measure()
    {
        CalculateSurfaceArea();
        CalculateCubicVolumen();
        CalculateVertexWeight();
    }

    public float CalculateSurfaceArea()
    {
        surfaceArea = 0;
        if (mesh is null) return 0;
        int[] corners = mesh.Indices;
        for (int i = 0; i + 2 < corners.Length; i += 3)
            surfaceArea += KrMath.TriangleSurfaceArea2DXZ(verts[corners[i]], verts[corners[i + 1]], verts[corners[i + 2]]);
        return surfaceArea;
    }

    public float CalculateCubicVolumen() => cubicVolume = asphaltThickness * HOPPER_SHARE * surfaceArea;

    public float CalculateVertexWeight() => vertexWeight = vertexCount > 0 ? cubicVolume / vertexCount : 0;
}
