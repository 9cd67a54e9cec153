namespace Kr.Engine;

/// <summary>The game cannot start here. The message is written for the player.</summary>
public sealed class StartException(string message, string detail) : Exception(message)
{
    /// <summary>What the system said, for the log.</summary>
    public string Detail { get; } = detail;
}
