namespace Kr.Persistence;

/// <summary>
/// People who stay in one place, and come and go together with others of their group. The meshes stand where the place does.
/// </summary>
public sealed record KrCrowdData(int Group, Mesh Mesh, Mesh FarMesh);
