namespace Kr.Engine;

/// <summary>
/// Where the game finds and keeps its files. Nothing is kept anywhere until somebody says where: the game itself chooses the player's
/// folder, and whatever else runs its code, such as tests, one of its own.
/// </summary>
public static class Folders
{
    /// <summary>Set in the environment to keep everything the game writes below one folder.</summary>
    public const string Variable = "GROUNDWORK_FOLDER";

    /// <summary>Files delivered with the program. Never written to.</summary>
    public static string Delivered { get; set; } = Path.Combine(AppContext.BaseDirectory, "assets");

    /// <summary>The player's files, which outlive updates of the program.</summary>
    public static string Persistent { get => Chosen(field); set; } = "";

    /// <summary>Files that nobody misses when they are gone.</summary>
    public static string Temporary { get => Chosen(field); set; } = "";

    /// <summary>Works with the companies and settings of whoever plays on this computer. For the game itself only.</summary>
    public static void UsePlayers()
    {
        string local = Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData,
            Environment.SpecialFolderOption.DoNotVerify);
        UseRoot(Environment.GetEnvironmentVariable(Variable) is { Length: > 0 } wanted ? wanted : Path.Combine(local, "Groundwork"));
    }

    /// <summary>Keeps everything written from now on below another folder.</summary>
    public static void UseRoot(string folder)
    {
        Persistent = Path.Combine(folder, "saved");
        Temporary = Path.Combine(folder, "temporary");
    }

    private static string Chosen(string folder) =>
        folder.Length > 0 ? folder : throw new InvalidOperationException("Nobody has said yet in which folder files are kept.");
}
