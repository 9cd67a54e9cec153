using System.Diagnostics;
using System.Globalization;
using System.Runtime.InteropServices;

namespace Journeys;

/// <summary>
/// A game in a process of its own, which loads a company and saves it until it is killed. It writes a line with the number of each save.
/// </summary>
internal sealed partial class KilledGame : IDisposable
{
    /// <summary>Begin the lines with a number.</summary>
    public const string Loaded = "loaded ", Saved = "saved ";

    /// <summary>Names, in the environment, the folder of the company. Only a game that is to be killed has it.</summary>
    private const string FolderVariable = "KILLED_IN";

    /// <summary>Milliseconds from one moment to the next. A save takes some twenty.</summary>
    private const int LongestWait = 100;

    /// <summary>Milliseconds in which a line that was written is surely read.</summary>
    private const int ReadingTime = 10;

    private const int StopSignal = 19, ContinueSignal = 18;

    private static readonly TimeSpan patience = TimeSpan.FromMinutes(4);

    private readonly Process process;
    private readonly Task<string> errors;
    private readonly Thread reader;
    private readonly List<string> said = [];
    private volatile int loaded = -1, saved = -1;

    public KilledGame(string journey, string folder)
    {
        var start = new ProcessStartInfo(Environment.ProcessPath!) { RedirectStandardOutput = true, RedirectStandardError = true };
        if (Path.GetFileNameWithoutExtension(Environment.ProcessPath) == "dotnet")
            start.ArgumentList.Add(typeof(Harness).Assembly.Location);
        start.ArgumentList.Add(journey);
        start.ArgumentList.Add("--draft");
        start.Environment[FolderVariable] = folder;
        start.Environment["TMPDIR"] = folder; // what it leaves behind goes with the company
        process = Process.Start(start)!;
        errors = process.StandardError.ReadToEndAsync();
        reader = new Thread(Read) { IsBackground = true };
        reader.Start();
    }

    /// <summary>In the process that is to be killed: where its company is. Null in any other.</summary>
    public static string? OwnFolder => Environment.GetEnvironmentVariable(FolderVariable);

    /// <summary>Number of the last save that was done. Before the first one, that of the save which was loaded.</summary>
    public int LastSave => Math.Max(loaded, saved);

    /// <summary>Waits until it has loaded its company and found it whole. Gives the number of the save that it was.</summary>
    public int AwaitCompany()
    {
        for (var clock = Stopwatch.StartNew(); loaded < 0; Thread.Sleep(10))
            if (!reader.IsAlive || clock.Elapsed > patience) throw new JourneyException($"a company is lost:\n{Everything}");
        return loaded;
    }

    /// <summary>Stops it at any moment, lets somebody look at its files, which are as a kill would leave them, and lets it go on.</summary>
    public void Freeze(Random chance, Action look)
    {
        Thread.Sleep(chance.Next(LongestWait));
        _ = Signal(process.Id, StopSignal);
        while (!IsStopped) Thread.Sleep(1);
        Thread.Sleep(ReadingTime);
        look();
        _ = Signal(process.Id, ContinueSignal);
    }

    public void Kill(Random chance)
    {
        Thread.Sleep(chance.Next(LongestWait));
        if (process.HasExited) throw new JourneyException($"it can't save:\n{Everything}");
        process.Kill();
        process.WaitForExit();
        reader.Join();
    }

    public void Dispose()
    {
        if (!process.HasExited) process.Kill();
        process.Dispose();
    }

    private string Everything
    {
        get
        {
            if (!process.HasExited) process.Kill();
            reader.Join();
            return $"{string.Join('\n', said)}\n{errors.Result}";
        }
    }

    /// <summary>All of its threads stand still.</summary>
    private bool IsStopped => process.HasExited || Directory.GetDirectories($"/proc/{process.Id}/task").All(static thread =>
        File.ReadAllText(Path.Combine(thread, "stat")).Split(") ")[^1][0] == 'T');

    private void Read()
    {
        while (process.StandardOutput.ReadLine() is { } line)
        {
            if (line.StartsWith(Loaded, StringComparison.Ordinal)) loaded = NumberIn(line, Loaded);
            else if (line.StartsWith(Saved, StringComparison.Ordinal)) saved = NumberIn(line, Saved);
            else said.Add(line);
        }
    }

    private static int NumberIn(string line, string beginning) => int.Parse(line[beginning.Length..], CultureInfo.InvariantCulture);

    [LibraryImport("libc", EntryPoint = "kill")]
    private static partial int Signal(int process, int signal);
}
