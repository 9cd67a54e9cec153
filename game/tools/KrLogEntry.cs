namespace Kr;

/// <summary>One message of the game's log.</summary>
public sealed class KrLogEntry
{
    public readonly string time = DateTime.Now.ToString("T");
    public readonly LogKind logType;
    public readonly string message;

    /// <summary>The calls that led to the message, the innermost first.</summary>
    public readonly KrSingleTrace[] stackTrace;

    /// <summary>The ten frame rates before the message, or zeros when there were fewer.</summary>
    public readonly int[] fpsBuffer;

    public readonly bool stackTraceSaved;

    /// <summary>Without a stack trace the entry is no repeat of one with.</summary>
    public KrLogEntry(LogKind logType, string message, KrSingleTrace[]? stackTrace = null)
    {
        this.logType = logType;
        this.message = message;
        this.stackTrace = stackTrace ?? [];
        stackTraceSaved = stackTrace is not null;
        var rates = KrDebug.fpsBuffer;
        fpsBuffer = rates.size == rates.capacity ? [.. rates] : new int[rates.capacity];
    }

    /// <summary>How many times the message came in a row.</summary>
    public int Count { get; internal set; } = 1;

    internal bool IsRepeatedBy(KrLogEntry next) =>
        next.message == message && next.logType == logType && next.stackTraceSaved == stackTraceSaved;

    public override string ToString()
    {
        string kind = logType == LogKind.Info ? "Log" : logType.ToString();
        return $"{kind} ({time}): {message}\n{string.Concat(stackTrace.Select(static call => $"{call}\n"))}";
    }
}
