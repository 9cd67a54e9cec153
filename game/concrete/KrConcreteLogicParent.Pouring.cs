namespace Kr.MachineSystem;

// How concrete runs. Vertices that lie on each other, where meshes meet, are one place. They always have one height, which counts
// once.
public sealed partial class KrConcreteLogicParent
{
    private const int MAX_RECOURSIONS = 14;

    /// <summary>Squared metres below which two vertices are one place.</summary>
    private const float maxDistance = 0.001f;

    private const float Overflow = 0.01f; // metres that a full place gives to each neighbour
    private const float OverflowOfPillar = 0.03f; // the same in a wall or a pillar
    private const float SpreadOfPillar = 0.001f; // metres that a place which isn't full gives on there, for each step that is left

    /// <summary>The step that a high form keeps between two places, and what sinks at once from a higher one.</summary>
    private const float Steepest = 0.3f, Sinking = 0.1f;

    /// <summary>Concrete on its way to a place.</summary>
    /// <param name="Height">Metres.</param>
    /// <param name="Steps">Number of places over which it has come.</param>
    private readonly record struct Portion(int Place, float Height, int Steps);

    /// <summary>The places that the present portion has reached. It runs to the nearest first and fills the form from there.</summary>
    private static readonly HashSet<int> movedVertices = [];
    private static readonly Queue<Portion> running = new();

    private Vector3[] verts = [];

    /// <summary>For each vertex those it has an edge with, and those that lie on it.</summary>
    private int[][] neighbors = [], correspondent = [];
    private KrKDTree kdTree = null!;

    /// <summary>Number of places, each of which may be several vertices.</summary>
    private int placeCount;

    /// <summary>Heights of all places together, now and in the full form.</summary>
    private double state, targetState;

    private void FindNeighbors()
    {
        var joined = new List<int>[verts.Length];
        for (int i = 0; i < joined.Length; i++) joined[i] = [];
        int[] corners = combinedMesh.Indices;
        for (int i = 0; i < corners.Length; i += 3)
            for (int k = 0; k < 3; k++)
            {
                joined[corners[i + k]].AddIfNotContained(corners[i + (k + 1) % 3]);
                joined[corners[i + k]].AddIfNotContained(corners[i + (k + 2) % 3]);
            }
        correspondent = new int[verts.Length][];
        placeCount = 0;
        for (int i = 0; i < verts.Length; i++)
        {
            correspondent[i] = FindOnSamePlace(i);
            if (!Array.Exists(correspondent[i], other => other < i)) placeCount++;
            foreach (int other in correspondent[i]) joined[i].AddIfNotContained(other);
        }
        neighbors = Array.ConvertAll(joined, static list => list.ToArray());
        targetState = (double)localTargetHeight * placeCount;
    }

    private int[] FindOnSamePlace(int vertex)
    {
        var found = new List<int>();
        for (int i = 0; i < verts.Length; i++)
            if (i != vertex && AlmostEquals(verts[i], verts[vertex], maxDistance)) found.Add(i);
        return [.. found];
    }

    public static bool AlmostEquals(Vector3 a, Vector3 b, float sqrMagnitudePrecision) => a.AlmostEquals(b, sqrMagnitudePrecision);

    /// <summary>How full the form is at the place that is nearest to one in the world, 0 to 1.</summary>
    public float FillAt(Vector3 worldPosition) => verts[kdTree.findNearest(worldPosition)].Y / localTargetHeight;

    /// <summary>The nearest part of the form that isn't filled up to a share: the middle of what is missing there.</summary>
    /// <param name="counts">Whether a place in the world is looked at; all are without it.</param>
    /// <returns>A place in the world; null where nothing is missing.</returns>
    public Vector3? FindGap(Vector3 worldPosition, float share, Func<Vector3, bool>? counts = null)
    {
        const float Part = 1.2f; // metres
        float height = share * localTargetHeight;
        if (FindLower(Transform.ToLocalPoint(worldPosition).OnMap(), height, counts) is not { } nearest) return null;
        Vector2 sum = default;
        int count = 0;
        foreach (Vector3 place in verts)
        {
            if (place.Y >= height || Vector2.Distance(place.OnMap(), nearest) > Part) continue;
            sum += place.OnMap();
            count++;
        }
        Vector2 middle = sum / count;
        return Transform.ToWorldPoint(new Vector3(middle.X, 0, middle.Y));
    }

    /// <summary>The nearest place of the surface below a height.</summary>
    private Vector2? FindLower(Vector2 from, float height, Func<Vector3, bool>? counts)
    {
        Vector2? nearest = null;
        float least = float.MaxValue;
        foreach (Vector3 place in verts)
        {
            float distance = Vector2.DistanceSquared(place.OnMap(), from);
            if (place.Y >= height || distance >= least || counts?.Invoke(Transform.ToWorldPoint(place)) == false) continue;
            least = distance;
            nearest = place.OnMap();
        }
        return nearest;
    }

    /// <summary>Pours concrete where the surface is nearest to a place in the world.</summary>
    /// <param name="heightDelta">Metres.</param>
    /// <param name="most">Metres that may be added to all places together: what is left to pour.</param>
    /// <returns>Metres that were really added to all places together.</returns>
    public float SetHeightDeltaAtPosition(Vector3 worldPosition, float heightDelta, float most = float.MaxValue)
    {
        int nearest = kdTree.findNearest(worldPosition);
        if (nearest < 0) return 0;
        movedVertices.Clear();
        movedVertices.Add(nearest);
        running.Clear();
        running.Enqueue(new(nearest, heightDelta, Steps: 0));
        float added = 0;
        while (added < most && running.TryDequeue(out Portion portion))
            if (IsInReach(nearest, portion.Place)) added += Lay(portion, most - added);
        return added;
    }

    /// <summary>Raises a place and sends on to its neighbours what they get.</summary>
    private float Lay(Portion portion, float most)
    {
        float height = verts[portion.Place].Y;
        float room = MathF.Max(localTargetHeight - height, 0);
        float added = MathF.Min(MathF.Min(portion.Height, room), most);
        if (added > 0)
        {
            SetPlace(portion.Place, height + added);
            state += added;
            updateMesh = true;
        }
        bool overflows = portion.Height > room;
        if ((overflows || isWallOrPillar) && portion.Steps < MAX_RECOURSIONS) SendOn(portion, overflows);
        return added;
    }

    private void SendOn(Portion portion, bool overflows)
    {
        float height = !overflows ? (MAX_RECOURSIONS - portion.Steps - 1) * SpreadOfPillar
            : isWallOrPillar ? OverflowOfPillar : Overflow;
        foreach (int next in neighbors[portion.Place])
            if (movedVertices.Add(next)) running.Enqueue(new(next, height, portion.Steps + 1));
    }

    private bool IsInReach(int from, int to)
    {
        Vector3 way = verts[to] - verts[from];
        return way.X * way.X + way.Z * way.Z <= flowDistance * flowDistance;
    }

    private void SetPlace(int index, float height)
    {
        verts[index].Y = height;
        foreach (int same in correspondent[index]) verts[same].Y = height;
    }

    /// <summary>Steep steps in a high form sink in.</summary>
    private void Settle()
    {
        for (int i = 0; i < verts.Length; i++)
            foreach (int next in neighbors[i])
            {
                // What has sunk already is compared anew, so that no place gives more than it has.
                if (verts[i].Y <= verts[next].Y + Steepest) continue;
                SetPlace(next, verts[next].Y + Sinking);
                SetPlace(i, verts[i].Y - Sinking);
                updateMesh = true;
            }
    }

    public void SetMeshToHeight(float height)
    {
        for (int i = 0; i < verts.Length; i++) verts[i].Y = height;
        state = (double)height * placeCount;
        updateMesh = true;
    }

    public void GetStorableHeightData(List<float> heights)
    {
        foreach (Vector3 vertex in verts) heights.Add(vertex.Y);
    }

    /// <param name="offset">Where in the list this form's heights begin; afterwards, where the next one's do.</param>
    public void RestoreHeightData(List<float> heights, ref int offset)
    {
        if (heights.Count < offset + verts.Length)
        {
            Log.Error("Error restoring concrete condition", Object);
            return;
        }
        state = 0;
        for (int i = 0; i < verts.Length; i++)
        {
            verts[i].Y = heights[offset + i];
            if (!Array.Exists(correspondent[i], other => other < i)) state += verts[i].Y;
        }
        offset += verts.Length;
        updateMesh = true;
    }
}
