namespace Kr.Content.World;

/// <summary>Somebody who works in a yard goes from one place to another and back, and has to do at both.</summary>
/// <param name="Seconds">For which he stays at either.</param>
public readonly record struct Errand(float Right, float Deep, float ToRight, float ToDeep, float Seconds = 9);
