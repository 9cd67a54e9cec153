namespace Kr.Engine;

/// <summary>Where the program's files are.</summary>
public static class Folders
{
    /// <summary>Files delivered with the program. Never written to.</summary>
    public static string Delivered { get; set; } = Path.Combine(AppContext.BaseDirectory, "assets");

    /// <summary>The player's files, which outlive updates of the program.</summary>
    public static string Persistent { get; set; } = Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify),
        AppDomain.CurrentDomain.FriendlyName);

    /// <summary>Files that nobody misses when they are gone.</summary>
    public static string Temporary { get; set; } = Path.Combine(Path.GetTempPath(), AppDomain.CurrentDomain.FriendlyName);
}
