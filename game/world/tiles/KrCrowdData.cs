namespace Kr.Persistence;

/// <summary>
/// People who stay in one place, and come and go together with others of their group. The meshes stand where the place does.
/// </summary>
/// <param name="Stride">Seconds from one pose to the other and back; 0 leaves it to the group.</param>
public sealed record KrCrowdData(int Group, Mesh Mesh, Mesh FarMesh, float Stride = 0);
