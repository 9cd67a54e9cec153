/*
 * PlayAll starts each journey of a list as a child process of this same program and tells the
 * outcome by its return value. Several loops take entries from one queue; each calls PlayApart,
 * which starts the child, waits for it and returns null or a description of the fault, and Report
 * then prints the result. The loops share the queue, the table of times and the count of failures,
 * so these are changed only through concurrent collections and Interlocked. The times are read
 * before the loops begin and written after the last one has ended.
 */
using System.Collections.Concurrent;
using System.Diagnostics;
using System.Globalization;

namespace Journeys;

/// <summary>
/// Plays many journeys, each in a process with a temporary folder and a screen of its own, so that one that crashes or hangs spoils no
/// other.
/// </summary>
internal static class JourneyRunner
{
    /// <summary>
    /// The limit for one journey, not for the whole run. PlayApart kills the process that exceeds
    /// it.
    /// </summary>
    private static readonly TimeSpan patience = TimeSpan.FromMinutes(Harness.KeepsPictures ? 60 : 10);

    /// <summary>Seconds that each journey took last time.</summary>
    private static readonly string timesFile = Path.Combine(Harness.OutFolder, "journeys.times");

    /// <summary>Ends with a line that counts them.</summary>
    public static int PlayAll(List<JourneyEntry> journeys)
    {
        Harness.BakeModels();
        ConcurrentDictionary<string, double> times = ReadTimes();
        int failed = 0;
        // The longest begin first, so that none is left over at the end. What is new may be long.
        var order = new ConcurrentQueue<JourneyEntry>(journeys.OrderByDescending(entry =>
            times.GetValueOrDefault(entry.Name, double.MaxValue)).ThenByDescending(static entry => entry.BeginsFirst));
        // Each pass is a worker that empties the queue, not a single journey. With 8 processors
        // and 3 journeys there are 3 workers; with no journeys there are none, and the result is a
        // success.
        Parallel.For(0, Math.Min(Environment.ProcessorCount, journeys.Count),
            new ParallelOptions { MaxDegreeOfParallelism = Environment.ProcessorCount }, _ =>
            {
                while (order.TryDequeue(out JourneyEntry? entry))
                {
                    long start = Stopwatch.GetTimestamp();
                    string? fault = PlayApart(entry);
                    // The table still holds what was read from the file, so a run of a few
                    // journeys keeps the times of the others.
                    double seconds = times[entry.Name] = Stopwatch.GetElapsedTime(start).TotalSeconds;
                    if (fault is not null) Interlocked.Increment(ref failed);
                    Report(entry, seconds, fault);
                }
            });
        File.WriteAllLines(timesFile,
            times.Select(static time => string.Create(CultureInfo.InvariantCulture, $"{time.Key} {time.Value:0.0}")).Order());
        Console.WriteLine($"{journeys.Count - failed} passed, {failed} failed");
        return failed == 0 ? 0 : 1;
    }

    private static void Report(JourneyEntry entry, double seconds, string? fault)
    {
        string line = $"{(fault is null ? "ok    " : "FAILED")} {entry.Path} ({seconds:0.0} s)";
        if (fault is not null) line += $"\n       {fault.Trim().ReplaceLineEndings("\n       ")}";
        lock (timesFile) Console.WriteLine(line);
    }

    private static string? PlayApart(JourneyEntry entry)
    {
        DirectoryInfo folder = Directory.CreateTempSubdirectory("groundwork-journey");
        try
        {
            using Process process = Start(entry, folder.FullName);
            // Both streams are read while the process runs. If reading began only after the wait,
            // a child that fills a pipe would block and never exit.
            Task<string> output = process.StandardOutput.ReadToEndAsync(), errors = process.StandardError.ReadToEndAsync();
            if (process.WaitForExit(patience))
                return process.ExitCode == 0 ? null : $"{output.Result}{errors.Result}(exit code {process.ExitCode})";
            // The children of the process go too, since one that held the pipes open would keep
            // the two reads below from ending.
            process.Kill(entireProcessTree: true);
            return $"not over after {patience.TotalMinutes} minutes\n{output.Result}{errors.Result}";
        }
        finally { folder.Delete(recursive: true); }
    }

    private static Process Start(JourneyEntry entry, string folder)
    {
        var start = new ProcessStartInfo(Environment.ProcessPath!) { RedirectStandardOutput = true, RedirectStandardError = true };
        // Under the dotnet host the path of the process is the host's, which needs the program's
        // assembly as its first argument.
        if (Path.GetFileNameWithoutExtension(Environment.ProcessPath) == "dotnet")
            start.ArgumentList.Add(typeof(Harness).Assembly.Location);
        start.ArgumentList.Add(entry.Name);
        start.ArgumentList.Add("--draft");
        foreach (string option in Harness.Options) start.ArgumentList.Add(option);
        start.Environment["TMPDIR"] = start.Environment["TMP"] = start.Environment["TEMP"] = folder;
        // the software renderer works in the journey's own thread: the others have journeys of their own
        start.Environment["LP_NUM_THREADS"] = "0";
        return Process.Start(start)!;
    }

    /// <summary>
    /// Gives an empty table when there is no file yet. A line that isn't a name, one space and a
    /// number is passed over, and its journey then counts as new.
    /// </summary>
    private static ConcurrentDictionary<string, double> ReadTimes()
    {
        var times = new ConcurrentDictionary<string, double>();
        if (!File.Exists(timesFile)) return times;
        foreach (string line in File.ReadLines(timesFile))
            if (line.Split(' ') is [var name, var time] && double.TryParse(time, CultureInfo.InvariantCulture, out double seconds))
                times[name] = seconds;
        return times;
    }
}
