/*
 * Appends analytics events to the file at the given path. Start opens it; both Add methods begin a
 * line with the UTC time through NewLine, add their fields and hand it to Write. While no file is
 * open, because Start hasn't run or because opening or a write has failed, events are dropped
 * without an error.
 */
using Kr.JSON;

namespace Kr;

/// <summary>Writes down what happens in the game, a JSON object on each line. The file stays on this computer.</summary>
internal sealed class FileAnalytics(string path) : IKrAnalyticsService
{
    private FileStream? file;

    public void Start()
    {
        // Append keeps the lines of earlier runs, and the sharing mode lets other programs open
        // the file meanwhile.
        try { file = new FileStream(path, FileMode.Append, FileAccess.Write, FileShare.ReadWrite); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { Log.Exception(e, path); }
    }

    public void AddDesignEvent(string id, float? value)
    {
        JSONObject line = NewLine();
        line.Add("event", id);
        // Without a value the field is left out, which keeps "no value" apart from 0.
        if (value is { } number) line.Add("value", number);
        Write(line);
    }

    public void AddResourceEvent(bool isGain, string currency, float amount, string itemType, string itemId)
    {
        JSONObject line = NewLine();
        line.Add("flow", isGain ? "source" : "sink");
        line.Add("currency", currency);
        line.Add("amount", amount);
        line.Add("itemType", itemType);
        line.Add("itemId", itemId);
        Write(line);
    }

    private static JSONObject NewLine()
    {
        var line = new JSONObject();
        line.Add("time", DateTime.UtcNow.ToString("O"));
        return line;
    }

    private void Write(JSONObject line)
    {
        if (file is null) return;
        try
        {
            JSONUtilities.ToStream(line, file);
            file.WriteByte((byte)'\n');
            file.Flush();
        }
        catch (IOException e)
        {
            Log.Exception(e, path);
            // Gives up until Start opens the file again, so a full disk is logged once and not at
            // each event.
            file = null;
        }
    }
}
