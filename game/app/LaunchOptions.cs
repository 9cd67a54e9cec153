using Kr.FileSystem;
using Kr.Persistence;

namespace Kr;

/// <summary>What the program was told on its command line. The switches are for whoever works on the game; players need none.</summary>
public sealed class LaunchOptions
{
    private const int Failure = 1, UsageError = 2;

    /// <summary>Begins links that the system hands to the game.</summary>
    private const string Link = "groundwork:";

    /// <summary>The script ./play takes this one itself: the benchmarks are a program of their own.</summary>
    private const string Benchmarks = "  --bench           only as ./play --bench [NAME…]: measures the game's speed instead\n";

    private const string ShowSave = "--show-save";

    private const string ShowSaveHelp = "  --show-save FILE  prints the money and the machines of a saved game instead\n";

    private static readonly (string Name, string Help, Action<LaunchOptions> Set)[] switches =
    [
        ("--development", "a development build: hold the office button down for the debug menu; P flies the camera",
            static o => o.IsDevelopmentBuild = true),
        ("--capture", "with --development: cameras for recordings, which glide; a gamepad flies them",
            static o => o.IsForRecordings = true),
        ("--test-track", "companies are played on the test track; nothing is saved there", static o => o.LoadsTestTrack = true),
        ("--console", "as on a games console, without mouse and touch screen", static o => o.IsConsole = true),
        ("--low-memory", "as on a device with little memory", static o => o.HasLowMemory = true),
        ("--help", "shows this list", static o => o.WantsHelp = true),
    ];

    /// <summary>The options of this start. Set before the game begins.</summary>
    public static LaunchOptions Current { get; private set; } = new();

    public bool IsDevelopmentBuild { get; private set; }

    public bool IsForRecordings { get; private set; }

    public bool LoadsTestTrack { get; private set; }

    public bool IsConsole { get; private set; }

    public bool HasLowMemory { get; private set; }

    public bool WantsHelp { get; private set; }

    /// <summary>A link of the game's own that the player has opened; empty without one.</summary>
    public string Message { get; private set; } = "";

    /// <summary>The file of a saved game that is to be printed; empty to play.</summary>
    public string SavedGame { get; private set; } = "";

    /// <summary>Arguments that no switch is called.</summary>
    public List<string> Unknown { get; } = [];

    public static string Help =>
        "Groundwork\n\n" + string.Concat(switches.Select(static option => $"  {option.Name,-18}{option.Help}\n"))
        + ShowSaveHelp + Benchmarks;

    public static LaunchOptions Parse(IEnumerable<string> arguments)
    {
        var options = new LaunchOptions();
        var rest = new Queue<string>(arguments);
        while (rest.TryDequeue(out string? argument))
        {
            int found = Array.FindIndex(switches, option => option.Name == argument);
            if (found >= 0) switches[found].Set(options);
            else if (argument == ShowSave && rest.TryDequeue(out string? file)) options.SavedGame = file;
            else if (argument.StartsWith(Link, StringComparison.Ordinal)) options.Message = argument;
            else options.Unknown.Add(argument);
        }
        return options;
    }

    /// <summary>
    /// Takes the command line. Gives the program's exit code when there is nothing to play, because something was to be printed or help is
    /// needed.
    /// </summary>
    public static int? Take(string[] arguments)
    {
        Current = Parse(arguments);
        if (Current.Unknown.Count > 0)
        {
            Console.Error.WriteLine($"Unknown: {string.Join(' ', Current.Unknown)}\n\n{Help}");
            return UsageError;
        }
        if (Current.SavedGame.Length > 0) return Print(Current.SavedGame);
        if (!Current.WantsHelp) return null;
        Console.WriteLine(Help);
        return 0;
    }

    private static int Print(string savedGame)
    {
        try
        {
            foreach (string line in SavedGameReport.Read(savedGame)) Console.WriteLine(line);
            return 0;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or SerializerException)
        {
            Console.Error.WriteLine($"{savedGame} can't be read as a saved game: {e.Message}");
            return Failure;
        }
    }
}
