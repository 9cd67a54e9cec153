namespace Kr.Persistence;

/// <summary>A part of a thing that goes on a way of its own, with the people on it. It moves in the frame in which it was made.</summary>
/// <param name="Move">Its place and turn so many seconds after a film has begun; null while it isn't there.</param>
public sealed record KrMovingData(Mesh Mesh, Mesh FarMesh, Func<double, (Vector3 Place, Quaternion Turn)?> Move)
{
    /// <summary>Where that frame lies on the thing.</summary>
    public Vector3 Place { get; init; }

    public Quaternion Turn { get; init; } = Quaternion.Identity;

    public float Scale { get; init; } = 1;

    public KrCrowdData[] People { get; init; } = [];

    public KrMovingData[] Parts { get; init; } = [];
}
