namespace Kr;

// What the player finds and opens.
public static partial class KrAnalytics
{
    public static void LogEvoUnlocked(KrEVOStage stage, float timePlayed) => Tell(timePlayed, "Homebase", stage.ToString(), "Unlocked");

    public static void LogCollectibleCollected(string collectibleID, float timePlayed) =>
        Tell(timePlayed, "Collectible", "Token", collectibleID);
}
