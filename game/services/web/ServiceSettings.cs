namespace Kr;

/// <summary>
/// Addresses and accounts of the services that the game can talk to, from services.ini in the player's folder. As delivered there are none,
/// and the game talks to nobody.
/// </summary>
public static class ServiceSettings
{
    private static KrConfigFile? file;
    private static bool isUnreadable;

    /// <summary>Tests keep theirs elsewhere.</summary>
    internal static string FilePath => Path.Combine(Folders.Persistent, "services.ini");

    /// <summary>Empty when it isn't set.</summary>
    public static string Get(string section, string key)
    {
        if (!File.Exists(FilePath) || isUnreadable) return "";
        file ??= Read();
        return file is not null && file.GetSetting(section, key, out string? value) ? value?.Trim() ?? "" : "";
    }

    /// <summary>An address that the game may send to: encrypted, or of a program on this computer.</summary>
    public static bool IsSafe(string address) =>
        Uri.TryCreate(address, UriKind.Absolute, out Uri? uri)
        && (uri.Scheme == Uri.UriSchemeHttps || uri.Scheme == Uri.UriSchemeHttp && uri.IsLoopback);

    /// <summary>Reads the file anew when it is next needed.</summary>
    public static void Forget()
    {
        file = null;
        isUnreadable = false;
    }

    /// <summary>Players write this file: a slip, such as a key that stands there twice, must not keep the game from starting.</summary>
    private static KrConfigFile? Read()
    {
        KeepPrivate();
        try { return new KrConfigFile(FilePath, create: false); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or ArgumentException)
        {
            Log.Error($"{FilePath} can't be read, so no service is switched on. {e.Message}");
            isUnreadable = true;
            return null;
        }
    }

    /// <summary>It may hold the password of a mail account: others on this computer have no business with it.</summary>
    private static void KeepPrivate()
    {
        if (OperatingSystem.IsWindows()) return; // where the player's folder is private as it is
        try { File.SetUnixFileMode(FilePath, UnixFileMode.UserRead | UnixFileMode.UserWrite); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { Log.Warning($"{FilePath}: {e.Message}"); }
    }
}
