namespace Kr.Content.World;

/// <summary>What a location sounds like.</summary>
/// <param name="Hum">Path of a sound that goes on and on.</param>
/// <param name="Now">Paths of sounds that are heard now and then.</param>
/// <param name="Volume">Of the hum.</param>
public sealed record Soundscape(string Hum, string[] Now, float Volume = 0.5f);
