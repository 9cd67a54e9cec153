namespace Kr.Roads;

/// <summary>What lies at one vertex of a road, and what a road machine makes of it. The values are stored in saved games.</summary>
public enum KrRoadVertexState
{
    /// <summary>Rolled asphalt.</summary>
    Compacted = 1,

    /// <summary>The bare bed.</summary>
    Sand = 2,

    /// <summary>Hot asphalt that nobody has rolled yet.</summary>
    Paved = 3,
}
