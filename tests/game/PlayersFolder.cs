using Kr.Engine;

namespace Game.Tests;

/// <summary>Where a test's player keeps his companies and settings.</summary>
internal static class PlayersFolder
{
    /// <summary>
    /// Settings are written in the background a moment after they change: that must not happen in a folder that is just going.
    /// </summary>
    public static void Delete(string folder)
    {
        Preferences.Save();
        Directory.Delete(folder, recursive: true);
    }
}
