namespace Kr.Engine;

/// <summary>The walls round the listener, which send back what sounds in the world.</summary>
/// <param name="Share">How much of the horizon they take, 0 to 1.</param>
/// <param name="Distance">Metres to them; 0 where nothing comes back at all.</param>
public readonly record struct SoundWalls(float Share, float Distance);
