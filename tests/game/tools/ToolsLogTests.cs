/*
 * Checks the log that KrDebug keeps in memory and in a file, and the history of events that
 * KrEventLogger adds to an error. The constructor points the persistent folder at a temporary one
 * before KrDebug.Init, so the files of these tests stay apart from the player's. Messages come in
 * directly through KrDebug.Log or through the engine's Log, and the tests compare the entries with
 * the text on the disk.
 */
using System.Text;
using Kr;
using Kr.Engine;

namespace Game.Tests;

public sealed class ToolsLogTests : IDisposable
{
    private readonly string usualFolder = Folders.Persistent;

    public ToolsLogTests()
    {
        Folders.Persistent = Directory.CreateTempSubdirectory("log").FullName;
        KrDebug.ClearLogs();
        KrDebug.Init();
    }

    public void Dispose()
    {
        KrDebug.Stop();
        KrEventLogger.Stop();
        // This must come before the usual folder is set back, because it deletes whatever
        // Folders.Persistent names at that moment. The loggers are stopped first, so that they no
        // longer write there.
        PlayersFolder.Delete(Folders.Persistent);
        Folders.Persistent = usualFolder;
    }

    /// <summary>
    /// Entries in the file are parted by an empty line and begin with their kind, which is the word
    /// taken here.
    /// </summary>
    private static IEnumerable<string> FirstWords =>
        File.ReadAllText(KrDebug.LogPath).Split("\n\n", StringSplitOptions.RemoveEmptyEntries).Select(entry => entry.Split(' ')[0]);

    [Fact]
    public void Repeated_messages_are_counted_and_written_once()
    {
        foreach (string message in new[] { "a", "a", "a", "b", "a" }) KrDebug.Log(message);
        KrDebug.Log("a", LogKind.Warning);
        KrDebug.LogStack("a", LogKind.Warning);

        // Only neighbours that are equal are joined: three times "a" make one entry, but the "a"
        // after "b" is a new one. Another kind, or a call with its stack, starts a new entry too.
        Assert.Equal([3, 1, 1, 1, 1], KrDebug.LogEntries.Select(e => e.Count));
        Assert.Equal(["Log", "Log", "Log", "Warning", "Warning"], FirstWords);
        Assert.Equal(File.ReadAllText(KrDebug.LogPath).Replace("\n\n", "\n"), Encoding.UTF8.GetString(KrDebug.GetLogEntrys()));
    }

    [Fact]
    public void The_engines_messages_come_with_the_calls_that_led_to_them()
    {
        Log.Warning("low on fuel");

        KrLogEntry entry = Assert.Single(KrDebug.LogEntries);
        // The first call in the trace is the test itself, so the logger's own calls must have been
        // left out.
        KrSingleTrace call = entry.stackTrace[0];
        Assert.Equal((nameof(ToolsLogTests), nameof(The_engines_messages_come_with_the_calls_that_led_to_them)),
            (call.declaringType, call.methodName));
        Assert.Equal(Path.Combine("tests", "game", "tools", "ToolsLogTests.cs"), call.fileNameShort);
        Assert.Contains($"): low on fuel\nGame.Tests.{call.declaringType}.{call.methodName}(): at {call.fileName}: {call.line}\n",
            entry.ToString());
    }

    [Fact]
    public void An_exception_tells_where_it_arose()
    {
        try { Stall(); }
        catch (Exception e) { Log.Exception(e, "excavator"); }

        // The message says "stalled" in lower case and the catch stands outside the method, so the
        // name can come only from the exception's own trace.
        Assert.Contains(nameof(Stall), File.ReadAllText(KrDebug.LogPath));
        static void Stall() => throw new InvalidOperationException("stalled");
    }

    [Fact]
    public void The_log_of_the_run_before_is_kept()
    {
        KrDebug.Log("first run");
        // Init moves the present log to the backup, in place of the one before. The file itself
        // appears again with the next message.
        KrDebug.Init();
        KrDebug.Log("second run");
        KrDebug.Init();

        Assert.Contains("second run", File.ReadAllText(KrDebug.LogPathBackup));
        Assert.False(File.Exists(KrDebug.LogPath));
    }

    [Fact]
    public void A_file_that_cannot_be_written_is_given_up_with_one_error()
    {
        Directory.CreateDirectory(KrDebug.LogPath); // a folder in its place
        Log.Info("a");
        Log.Info("b");

        Assert.Single(KrDebug.LogEntries, e => e.logType == LogKind.Error);
        // Two messages and one error about the file make three. Neither the second message nor the
        // error itself may raise another error.
        Assert.Equal(3, KrDebug.LogCount);
    }

    [Fact]
    public void Entries_remember_the_ten_latest_frame_rates()
    {
        KrDebug.fpsBuffer.Clear();
        for (int fps = 1; fps < 10; fps++) KrDebug.fpsBuffer.Put(fps);
        KrDebug.Log("early");
        KrDebug.fpsBuffer.Put(10);
        KrDebug.fpsBuffer.Put(11);
        KrDebug.Log("later");

        // With nine values the buffer is not yet full and the entry gets ten zeros. With eleven it
        // gets the latest ten, 2 to 11, oldest first.
        Assert.Equal(new int[10], KrDebug.LogEntries[0].fpsBuffer);
        Assert.Equal(Enumerable.Range(2, 10), KrDebug.LogEntries[1].fpsBuffer);
    }

    [Fact]
    public void Errors_can_be_taken_out()
    {
        Assert.Equal("No Errors found in console", Encoding.UTF8.GetString(KrDebug.GetErrorEntries(3)));
        KrDebug.Log("fine");
        KrDebug.Log("first", LogKind.Error);
        KrDebug.Log("second", LogKind.Exception);

        Assert.Contains("first", Encoding.UTF8.GetString(KrDebug.GetErrorEntries(0)));
        // Asking for one error gives the first and leaves out the second, while 0 still includes
        // the first.
        Assert.DoesNotContain("second", Encoding.UTF8.GetString(KrDebug.GetErrorEntries(1)));
    }

    [Fact]
    public void An_error_shows_the_latest_events_that_led_to_it()
    {
        KrEventLogger.Init();
        using var log = new RecordedLog();
        for (int i = 1; i <= 70; i++) KrEventLogger.AddEntry($"Run Action {i}");
        Log.Warning("no event");
        for (int i = 0; i < 5; i++) Log.Error("crane fell over"); // as in every frame

        string[] history = [.. log.Messages.Where(m => m.Kind == LogKind.Info).Select(m => m.Text)];
        // Five equal errors bring a single history.
        string[] lines = [.. Assert.Single(history).Split('\n').Where(line => line.Contains("->"))];
        // The newest stands first: the error itself and the actions 70 down to 12, which are 59,
        // make 60 lines. The warning is not among them.
        Assert.Equal(60, lines.Length);
        Assert.EndsWith("-> crane fell over", lines[0]);
        Assert.EndsWith("-> Run Action 70", lines[1]);
        Assert.EndsWith("-> Run Action 12", lines[^1]);

        // A new event in between makes the same error worth a history again.
        KrEventLogger.AddEntry("Crane stands again");
        Log.Error("crane fell over");
        Assert.Contains("Crane stands again", log.Messages.Last(m => m.Kind == LogKind.Info).Text);
    }
}
