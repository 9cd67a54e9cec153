namespace Kr;

/// <summary>Says where the archive with the game's content lies when it does not come with the program.</summary>
public static class KrAndroidExpansionFile
{
    private static bool initialized;

    /// <summary>Empty while there is no storage.</summary>
    public static string ExpansionFilePath => NativeBridge.Phone is { IsStorageMounted: true } phone
        ? $"{phone.StorageFolder}/Android/obb/{phone.PackageName}" : "";

    public static string MainExpansionFileName => $"main.{KrGameManager.BuildVersion}.{NativeBridge.Phone.PackageName}.obb";

    public static string MainExpansionFilePath => ExpansionFilePath is { Length: > 0 } folder ? $"{folder}/{MainExpansionFileName}" : "";

    public static bool HasMainExpansionFile
    {
        get
        {
            Initialize();
            string path = MainExpansionFilePath;
            if (path.Length == 0) Log.Error("mainExpansionFilePath is empty");
            else if (!File.Exists(path)) Log.Info("File does not exist: " + path);
            return File.Exists(path);
        }
    }

    /// <summary>Notes once for which package and version the archive is looked for.</summary>
    public static void Initialize()
    {
        if (initialized) return;
        initialized = true;
        Log.Info($"Package: {NativeBridge.Phone.PackageName}, version: {KrGameManager.BuildVersion}");
    }
}
