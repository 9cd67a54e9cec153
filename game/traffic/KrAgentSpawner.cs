namespace Kr.TrafficSystem;

/// <summary>Brings people into the streets of a stage.</summary>
public sealed class KrAgentSpawner
{
    private readonly HashSet<Bounds> blockers = [];

    /// <summary>The points of all ways, and whether people keep away from them.</summary>
    public Vector3[] pathPoints = [];
    public bool[] isPathPointBlocked = [];

    /// <summary>People go round a construction site from now on.</summary>
    public void AddConstructionSiteBounds(Bounds bounds)
    {
        if (!blockers.Add(bounds)) return;
        Array.Resize(ref isPathPointBlocked, pathPoints.Length);
        for (int i = 0; i < pathPoints.Length; i++) isPathPointBlocked[i] |= bounds.Contains(pathPoints[i]);
    }
}
