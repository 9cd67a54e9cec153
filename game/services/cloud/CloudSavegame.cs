namespace Kr;

/// <summary>A saved game in the cloud, as the platform lists it.</summary>
public sealed record CloudSavegame(string Name)
{
    public TimeSpan PlayedTime { get; init; }

    /// <summary>When the company was saved, in universal time. Only for the player: clocks differ.</summary>
    public DateTime Saved { get; init; }

    /// <summary>For the player: when it was sent there, and how the company stood.</summary>
    public string Description { get; init; } = "";

    /// <summary>Another one when anything was written there since. Only the platform reads it.</summary>
    public string State { get; init; } = "";
}
