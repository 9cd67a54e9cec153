/*
 * Counts traffic violations; collisions and red lights send 1 each, whereas speeding sends the
 * fine, so its sum is money and not a count.
 */
namespace Kr;

// What the player is fined for.
public static partial class KrAnalytics
{
    public const string EVENT_CATEGORY_TRAFFIC_VIOLATION = "TrafficViolation";

    public static void LogTrafficViolationCollision() => Tell(1, EVENT_CATEGORY_TRAFFIC_VIOLATION, "Collision");

    public static void LogTrafficViolationSpeeding(int fine) => Tell(fine, EVENT_CATEGORY_TRAFFIC_VIOLATION, "Speeding");

    public static void LogTrafficViolationRedLight() => Tell(1, EVENT_CATEGORY_TRAFFIC_VIOLATION, "RedLight");
}
