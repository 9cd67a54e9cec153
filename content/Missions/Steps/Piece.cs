namespace Kr.Content.Missions;

/// <summary>A piece of cargo in its place.</summary>
/// <param name="Name">By which the mission knows it; no other piece in the world may have it.</param>
/// <param name="Place">From the site's middle, to the right, up, and away from the street; or in the world.</param>
/// <param name="Turn">Degrees.</param>
internal readonly record struct Piece(string Name, string Cargo, Vector3 Place, float Turn = 0);
