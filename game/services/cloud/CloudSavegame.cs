namespace Kr;

/// <summary>A saved game in the cloud, as the platform lists it.</summary>
public sealed record CloudSavegame(string Name)
{
    public TimeSpan PlayedTime { get; init; }

    /// <summary>For the player: when it was saved, and how the company stood.</summary>
    public string Description { get; init; } = "";
}
