namespace Kr;

/// <summary>Choices that belong to the device, not to a company.</summary>
public static partial class KrPlayerPrefs
{
    public static bool HasKey(string key) => Preferences.Has(key);

    public static int GetInt(string key, int _default = 0) => Preferences.GetInt(key, _default);

    public static void SetInt(string key, int value) => Preferences.Set(key, value);

    /// <summary>Puts changes on the disk now instead of a moment later.</summary>
    public static void Save() => Preferences.Save();
}
