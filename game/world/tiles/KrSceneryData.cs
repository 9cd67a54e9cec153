namespace Kr.Persistence;

/// <summary>A thing in its place that looks like many others: each is drawn finely or coarsely by its own distance.</summary>
public struct KrSceneryData
{
    public Mesh mesh, farMesh;

    /// <summary>Metres at which the far mesh takes over, and beyond which nothing is drawn; 0 for ever.</summary>
    public float farDistance, endDistance;

    public Vector3 position, scale;
    public Quaternion rotation;
    public Color tint;

    /// <summary>Who uses it; null or none where nobody does.</summary>
    public KrCrowdData[]? people;

    /// <summary>What moves on it; null or none where nothing does.</summary>
    public KrMovingData[]? moving;
}
