using System.Diagnostics;
using Groundwork;
using Kr.Content.Modelling;
using Kr.Engine;

namespace Journeys;

/// <summary>Finds the journeys and runs each in a process of its own, so that one that crashes or hangs spoils no other.</summary>
internal static class Harness
{
    private static readonly TimeSpan patience = TimeSpan.FromMinutes(5);

    public static string OutFolder { get; } = Path.Combine(FindRoot(), "out");

    public static List<Journey> All { get; } =
        [.. typeof(Journey).Assembly.GetTypes().Where(t => t.IsSubclassOf(typeof(Journey)) && !t.IsAbstract)
            .Select(t => (Journey)Activator.CreateInstance(t)!).OrderBy(j => j.Name, StringComparer.Ordinal)];

    public static Journey? Find(string name) => All.Find(j => j.Name.Equals(name, StringComparison.OrdinalIgnoreCase));

    /// <summary>Plays one journey in this process, without touching the player's files or desktop.</summary>
    public static int Play(Journey journey, bool watched)
    {
        DirectoryInfo files = Directory.CreateTempSubdirectory("groundwork-journey");
        Folders.UseRoot(files.FullName);
        Models.Folder = Path.Combine(OutFolder, "models");   // baked once for all journeys
        Desktop.Current = new QuietDesktop();
        try { return PlayHere(journey, watched); }
        finally { files.Delete(recursive: true); }
    }

    private static int PlayHere(Journey journey, bool watched)
    {
        using GameWindow window = Game.OpenWindow(journey.WindowSize.Width, journey.WindowSize.Height);
        Display.IsSynchronised = false;
        journey.IsWatched = watched;
        string? fault = journey.Run(window);
        if (fault is not null) Console.WriteLine(fault);
        App.ShutDown();
        return fault is null ? 0 : 1;
    }

    public static int Try(Journey journey)
    {
        using GameWindow window = Game.OpenWindow();
        journey.Try(window);
        return 0;
    }

    /// <summary>Plays several, a few at a time, and ends with a line that counts them.</summary>
    public static int PlayAll(IReadOnlyCollection<Journey> journeys)
    {
        int failed = 0;
        var options = new ParallelOptions { MaxDegreeOfParallelism = Math.Max(1, Environment.ProcessorCount / 3) };
        Parallel.ForEach(journeys, options, journey =>
        {
            long start = Stopwatch.GetTimestamp();
            string? fault = PlayApart(journey);
            double seconds = Stopwatch.GetElapsedTime(start).TotalSeconds;
            if (fault is not null) Interlocked.Increment(ref failed);
            lock (journeys) Console.WriteLine($"{(fault is null ? "ok    " : "FAILED")} {journey.Name} ({seconds:0.0} s){(fault is null ? "" : "\n" + fault)}");
        });
        Console.WriteLine($"{journeys.Count - failed} passed, {failed} failed");
        return failed == 0 ? 0 : 1;
    }

    private static string? PlayApart(Journey journey)
    {
        var start = new ProcessStartInfo(Environment.ProcessPath!) { RedirectStandardOutput = true, RedirectStandardError = true };
        if (Path.GetFileNameWithoutExtension(Environment.ProcessPath) == "dotnet") start.ArgumentList.Add(typeof(Harness).Assembly.Location);
        start.ArgumentList.Add(journey.Name);
        using Process process = Process.Start(start)!;
        Task<string> output = process.StandardOutput.ReadToEndAsync(), errors = process.StandardError.ReadToEndAsync();
        if (!process.WaitForExit(patience))
        {
            process.Kill(entireProcessTree: true);
            return $"not over after {patience.TotalMinutes} minutes\n{output.Result}{errors.Result}";
        }
        return process.ExitCode == 0 ? null : $"{output.Result}{errors.Result}(exit code {process.ExitCode})";
    }

    private static string FindRoot()
    {
        for (DirectoryInfo? folder = new(AppContext.BaseDirectory); folder is not null; folder = folder.Parent)
            if (File.Exists(Path.Combine(folder.FullName, "Groundwork.slnx"))) return folder.FullName;
        return Environment.CurrentDirectory;
    }
}
