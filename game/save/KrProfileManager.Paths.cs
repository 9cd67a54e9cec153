using Kr.FileSystem;

namespace Kr.Persistence;

public static partial class KrProfileManager
{
    /// <summary>All folders end with a separator.</summary>
    public static string GetSavegamePath() => KrFileManager.PersistentDataPath + "/Profiles/";

    public static string GetControllerMappingPath() => KrFileManager.PersistentDataPath + "/ControllerMappings/";

    public static string GetProfilePath(KrProfileSlot slot) => $"{GetSavegamePath()}0{(int)slot}/";

    /// <summary>The folder of the active slot; null without one. Files in it are written through <see cref="ActiveFiles"/>.</summary>
    public static string? GetCurrentProfilePath() => ActiveSlot == KrProfileSlot.Undefined ? null : GetProfilePath(ActiveSlot);

    public static string GetActiveProfileDataPath(KrProfileSlot slot) => GetProfilePath(slot) + GetProfileFileName(slot);

    public static string GetActiveProfileDataPath() => GetActiveProfileDataPath(ActiveSlot);

    /// <summary>The path of a profile within the folder of persistent data.</summary>
    public static string GetRelativProfileDataPath(KrProfileSlot slot) => $"Profiles/0{(int)slot}/{GetProfileFileName(slot)}";

    public static string GetRelativProfileDataPath() => GetRelativProfileDataPath(ActiveSlot);

    public static string GetBackupProfilePath(KrProfileSlot slot) => GetProfilePath(slot) + "bak";

    public static string GetActiveBackupProfilePath() => GetBackupProfilePath(ActiveSlot);

    internal static string GetProfileFileName(KrProfileSlot slot) => $"Data0{(int)slot}.krp";

    internal static KrSlotFiles GetFiles(KrProfileSlot slot) => new(GetProfilePath(slot), GetProfileFileName(slot));

    public static void MkDir(string path) => Directory.CreateDirectory(path);

    public static void CreateProfileFolder(string path) => MkDir(Path.Combine(path, "bak"));
}
