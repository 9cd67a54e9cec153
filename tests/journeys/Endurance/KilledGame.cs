using System.Diagnostics;
using System.Globalization;

namespace Journeys;

/// <summary>
/// A game in a process of its own, which loads a company and saves it until it is killed. It tells the number of each save.
/// </summary>
internal sealed class KilledGame : IDisposable
{
    /// <summary>Begin the lines that it writes.</summary>
    public const string Loaded = "loaded ", Saved = "saved ";

    /// <summary>Names, in the environment, the folder of the company. Only a game that is to be killed has it.</summary>
    private const string FolderVariable = "KILLED_IN";

    /// <summary>Milliseconds for which it may save. A save takes some twenty.</summary>
    private const int LongestLife = 400;

    private static readonly TimeSpan patience = TimeSpan.FromMinutes(4);

    private readonly string folder;
    private readonly Process process;
    private readonly Task<string> errors;
    private readonly Timer watchdog;

    public KilledGame(string journey, string folder)
    {
        this.folder = folder;
        var start = new ProcessStartInfo(Environment.ProcessPath!) { RedirectStandardOutput = true, RedirectStandardError = true };
        if (Path.GetFileNameWithoutExtension(Environment.ProcessPath) == "dotnet")
            start.ArgumentList.Add(typeof(Harness).Assembly.Location);
        start.ArgumentList.Add(journey);
        start.ArgumentList.Add("--draft");
        start.Environment[FolderVariable] = folder;
        start.Environment["TMPDIR"] = folder; // what it leaves behind goes with the company
        process = Process.Start(start)!;
        errors = process.StandardError.ReadToEndAsync();
        watchdog = new Timer(_ => process.Kill(), null, patience, Timeout.InfiniteTimeSpan);
    }

    /// <summary>In the process that is to be killed: where its company is. Null in any other.</summary>
    public static string? OwnFolder => Environment.GetEnvironmentVariable(FolderVariable);

    /// <summary>The kill came in the middle of a save.</summary>
    public bool WasSaving { get; private set; }

    /// <summary>Waits until it has loaded its company and found it whole. Gives the number of the save that it was.</summary>
    public int AwaitCompany()
    {
        var said = new List<string>();
        while (process.StandardOutput.ReadLine() is { } line)
        {
            if (NumberIn(line, Loaded) is { } number) return number;
            said.Add(line);
        }
        throw new JourneyException($"a company is lost:\n{string.Join('\n', said)}\n{errors.Result}");
    }

    /// <summary>Kills it at any moment. Gives the number of the last save that was done, or null when there was none.</summary>
    public int? Kill(Random chance)
    {
        Thread.Sleep(chance.Next(LongestLife));
        if (process.HasExited) throw new JourneyException($"it can't save:\n{process.StandardOutput.ReadToEnd()}\n{errors.Result}");
        process.Kill();
        process.WaitForExit();
        string waiting = Path.Combine(folder, "saved", "Profiles", "01", "next");
        WasSaving = Directory.Exists(waiting) && Directory.EnumerateFiles(waiting).Any();
        string[] lines = process.StandardOutput.ReadToEnd().Split('\n');
        return lines.Select(static line => NumberIn(line, Saved)).LastOrDefault(static number => number is not null);
    }

    public void Dispose()
    {
        watchdog.Dispose();
        if (!process.HasExited) process.Kill();
        process.Dispose();
    }

    private static int? NumberIn(string line, string beginning)
    {
        if (!line.StartsWith(beginning, StringComparison.Ordinal)) return null;
        return int.Parse(line[beginning.Length..], CultureInfo.InvariantCulture);
    }
}
