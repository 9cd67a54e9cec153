/*
 * Holds the core that the Log methods use to reach the analytics service. Tell joins the parts of
 * an id and sends a design event; TellGain and TellExpense send resource events through
 * TellResource. Both ways check trackingEnabled first. Initialize chooses and starts the service
 * once, so another service must be set before that call.
 */
using System.Text;

namespace Kr;

/// <summary>Tells the analytics service what happens in the game. Nothing is told unless the player agrees.</summary>
public static partial class KrAnalytics
{
    /// <summary>
    /// Apply sets this from the player's stored choice, and a missing choice counts as a refusal.
    /// </summary>
    public static bool trackingEnabled = true;

    private static readonly StringBuilder builder = new(40);

    public static IKrAnalyticsService Service { get; set; } = new NoService();

    public static bool isInitialized { get; private set; }

    public static void Initialize()
    {
        if (isInitialized) return;
        // A file from the settings is used only when no other service has been set.
        if (Service is NoService && ServiceSettings.Get("analytics", "file") is { Length: > 0 } path) Service = new FileAnalytics(path);
        Service.Start();
        // Set last, so that a Start that throws leaves the next call free to try again.
        isInitialized = true;
    }

    /// <summary>Joins parts with colons. One that has a colon already is not followed by another.</summary>
    public static string ConcatEventName(params ReadOnlySpan<string> parts)
    {
        // One builder serves all calls, so two threads must not be in here at once.
        builder.Clear();
        for (int i = 0; i < parts.Length; i++)
        {
            builder.Append(parts[i]);
            // "Vehicle", "Action", "Reset" give "Vehicle:Action:Reset", but "a:b", "c" give
            // "a:bc".
            if (i < parts.Length - 1 && !parts[i].Contains(':')) builder.Append(':');
        }
        return builder.ToString();
    }

    private static void Tell(float? value, params ReadOnlySpan<string> parts)
    {
        if (trackingEnabled) Service.AddDesignEvent(ConcatEventName(parts), value);
    }

    private static void TellGain(string currency, float amount, string itemType, string itemId) =>
        TellResource(isGain: true, currency, amount, itemType, itemId);

    private static void TellExpense(string currency, float amount, string itemType, string itemId) =>
        TellResource(isGain: false, currency, amount, itemType, itemId);

    private static void TellResource(bool isGain, string currency, float amount, string itemType, string itemId)
    {
        // The amount is always above 0, and isGain alone carries the direction.
        if (trackingEnabled && amount > 0) Service.AddResourceEvent(isGain, currency, amount, itemType, itemId);
    }

    private sealed class NoService : IKrAnalyticsService;
}
