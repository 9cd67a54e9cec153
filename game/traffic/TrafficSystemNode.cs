namespace Kr.TrafficSystem;

/// <summary>A place on the road from which cars drive on to the next.</summary>
public sealed class TrafficSystemNode
{
    private readonly HashSet<string> blockingSites = [];

    public Vector3 position;

    /// <summary>The part of the country in which it lies.</summary>
    public KrEVOStage evoStage;

    /// <summary>No car drives here: a construction site lies across the road.</summary>
    public bool blocked => blockingSites.Count > 0;

    /// <summary>Grows whenever a node is blocked or freed.</summary>
    internal static int Changes { get; private set; }

    /// <summary>The lane that leads over it, and how far along it lies.</summary>
    internal TrafficLane? Lane { get; set; }

    internal float Distance { get; set; }

    /// <summary>Each site that blocks the node must free it again.</summary>
    internal void Block(string siteID)
    {
        if (blockingSites.Add(siteID)) Changes++;
    }

    internal void Unblock(string siteID)
    {
        if (blockingSites.Remove(siteID)) Changes++;
    }

    internal void Free()
    {
        blockingSites.Clear();
        Changes++;
    }
}
