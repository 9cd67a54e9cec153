using System.Runtime.CompilerServices;
using Kr.Engine;

namespace Tests;

/// <summary>
/// Part of every test project: before any other code of it runs, the game gets a folder that belongs to this process and goes with it.
/// Programs that it starts keep their files there, too.
/// </summary>
internal static class OwnFolder
{
    [ModuleInitializer]
    internal static void Use()
    {
        // Made by whoever first writes to it: many processes never do.
        string folder = Path.Combine(Path.GetTempPath(), $"groundwork-test-{Guid.NewGuid()}");
        Environment.SetEnvironmentVariable(Folders.Variable, folder);
        Folders.UsePlayers();
        AppDomain.CurrentDomain.ProcessExit += (_, _) => Remove(folder);
    }

    private static void Remove(string folder)
    {
        try { Directory.Delete(folder, recursive: true); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { } // never made, or still held by a child
    }
}
