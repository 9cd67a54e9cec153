namespace Kr;

/// <summary>
/// Addresses and accounts of the services that the game can talk to, from services.ini in the player's folder. As delivered there are none,
/// and the game talks to nobody.
/// </summary>
public static class ServiceSettings
{
    private static KrConfigFile? file;

    /// <summary>Tests keep theirs elsewhere.</summary>
    internal static string FilePath => Path.Combine(Folders.Persistent, "services.ini");

    /// <summary>Empty when it isn't set.</summary>
    public static string Get(string section, string key)
    {
        if (!File.Exists(FilePath)) return "";
        file ??= new KrConfigFile(FilePath, create: false);
        return file.GetSetting(section, key, out string? value) ? value?.Trim() ?? "" : "";
    }

    /// <summary>An address that the game may send to: encrypted, or of a program on this computer.</summary>
    public static bool IsSafe(string address) =>
        Uri.TryCreate(address, UriKind.Absolute, out Uri? uri)
        && (uri.Scheme == Uri.UriSchemeHttps || uri.Scheme == Uri.UriSchemeHttp && uri.IsLoopback);

    /// <summary>Reads the file anew when it is next needed.</summary>
    internal static void Forget() => file = null;
}
