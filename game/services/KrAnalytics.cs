namespace Kr;

/// <summary>Whether the player allows the game to count what happens in it. This version has nobody to send it to.</summary>
public static partial class KrAnalytics
{
    public static bool trackingEnabled = true;

    public static bool isInitialized { get; private set; }

    public static void Initialize() => isInitialized = true;
}
