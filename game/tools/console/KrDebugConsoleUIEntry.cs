/*
 * Fills one row of the console list from a log entry. SetData overwrites the background, text,
 * icon and tint on each call, so a reused row keeps nothing of the entry it showed before.
 */
using static Kr.KrDebugConsole;

namespace Kr.UI;

/// <summary>A line of the console.</summary>
public sealed class KrDebugConsoleUIEntry : KrUIRecyclingScrollerCellView
{
    public KrUIText text = null!;
    public Image image = null!, iconImage = null!;

    public LogEntry data { get; private set; }

    /// <summary>Errors are red and warnings yellow. Only the first line is shown.</summary>
    public void SetData(LogEntry entry, bool lightSkin)
    {
        data = entry;
        image.Color = lightSkin ? Color.Black.WithAlpha(0.5f) : Color.Clear;
        // Splitting into at most two parts stops at the first line break: "A\nB\nC" gives "A", and
        // a message without a break stays whole.
        string message = entry.message.Split('\n', 2)[0];
        text.Content = entry.type switch
        {
            LogKind.Error or LogKind.Exception => KrDebugConsoleUI.Colored(message, KrDebugConsoleUI.Colors.red),
            LogKind.Warning => KrDebugConsoleUI.Colored(message, KrDebugConsoleUI.Colors.yellow),
            _ => message,
        };
        // Error and Exception take the last arm: they share the warning's picture and differ from
        // it by the red tint.
        var (icon, color) = entry.type switch
        {
            LogKind.Info => ("x50_Icons_Info", Palette.SoftText),
            LogKind.Warning => ("x132_Icons_Warning", Palette.Yellow),
            _ => ("x132_Icons_Warning", Palette.Red),
        };
        iconImage.Sprite = Icons.Find(icon);
        iconImage.Color = color;
    }
}
