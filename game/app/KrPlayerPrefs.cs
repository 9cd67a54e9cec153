/*
 * Hands each call unchanged to one replaceable handler, so callers read and write stored values
 * without knowing where they are kept. The mere presence of a key can carry meaning: HasKey on the
 * custom quality key decides whether the picture counts as the player's own.
 */
namespace Kr;

/// <summary>Choices that belong to the device, not to a company.</summary>
public static class KrPlayerPrefs
{
    /// <summary>
    /// Replacing it redirects later calls only; nothing here carries stored values over from the
    /// handler before.
    /// </summary>
    public static IKrPlayerPrefs handler { get; set; } = new KrDefaultPlayerPrefs();

    [Unused] public static void UpdateModule() => handler.UpdateModule();

    [Unused] public static void DeleteAll() => handler.DeleteAll();

    public static void DeleteKey(string key) => handler.DeleteKey(key);

    public static bool HasKey(string key) => handler.HasKey(key);

    public static float GetFloat(string key, float _default = 0) => handler.GetFloat(key, _default);

    public static int GetInt(string key, int _default = 0) => handler.GetInt(key, _default);

    public static string GetString(string key, string _default = "") => handler.GetString(key, _default);

    public static void SetFloat(string key, float value) => handler.SetFloat(key, value);

    public static void SetInt(string key, int value) => handler.SetInt(key, value);

    public static void SetString(string key, string value) => handler.SetString(key, value);

    /// <summary>Puts changes on the disk now instead of a moment later.</summary>
    public static void Save() => handler.Save();
}
