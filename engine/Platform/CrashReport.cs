namespace Kr.Engine;

/// <summary>What ended the program in an earlier run, kept as a text file until somebody has sent it.</summary>
public sealed class CrashReport
{
    private readonly string path;

    private CrashReport(string path) => this.path = path;

    /// <summary>The newest, or null.</summary>
    public static CrashReport? Last =>
        Directory.Exists(Folder) && Directory.GetFiles(Folder, "*.txt").Max() is { } newest ? new CrashReport(newest) : null;

    public DateTime Time => File.GetLastWriteTime(path);

    public string Text => File.ReadAllText(path);

    private static string Folder => Path.Combine(Folders.Persistent, "Crashes");

    /// <summary>From now on, an error that ends the program leaves a report.</summary>
    public static void Watch() => AppDomain.CurrentDomain.UnhandledException += static (_, end) => Write($"{end.ExceptionObject}");

    public static void Write(string text)
    {
        try
        {
            Directory.CreateDirectory(Folder);
            File.WriteAllText(Path.Combine(Folder, $"{DateTime.UtcNow:yyyyMMdd-HHmmss}.txt"), text);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { Console.Error.WriteLine(e.Message); }
    }

    public void Remove() => File.Delete(path);
}
