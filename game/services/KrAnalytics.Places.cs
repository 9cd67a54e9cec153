/*
 * Reports unlocked stages and found collectibles as design events, with the time played as the
 * value and the stage or collectible named in the id.
 */
namespace Kr;

// What the player finds and opens.
public static partial class KrAnalytics
{
    public const string EVENT_CATEGORY_HOMEBASE = "Homebase", EVENT_CATEGORY_COLLECTIBLE = "Collectible";

    public static void LogEvoUnlocked(KrEVOStage stage, float timePlayed) =>
        Tell(timePlayed, EVENT_CATEGORY_HOMEBASE, stage.ToString(), "Unlocked");

    public static void LogCollectibleCollected(string collectibleID, float timePlayed) =>
        Tell(timePlayed, EVENT_CATEGORY_COLLECTIBLE, "Token", collectibleID);
}
