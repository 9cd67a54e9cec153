namespace Kr.TrafficSystem;

/// <summary>A place on the road from which cars drive on to the next.</summary>
public sealed class TrafficSystemNode
{
    private readonly HashSet<string> blockingSites = [];

    public Vector3 position;

    /// <summary>No car drives here: a construction site lies across the road.</summary>
    public bool blocked => blockingSites.Count > 0;

    /// <summary>Each site that blocks the node must free it again.</summary>
    internal void Block(string siteID) => blockingSites.Add(siteID);

    internal void Unblock(string siteID) => blockingSites.Remove(siteID);

    internal void Free() => blockingSites.Clear();
}
