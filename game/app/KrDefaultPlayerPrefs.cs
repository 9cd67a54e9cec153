/*
 * Passes reads, writes and deletions on to Preferences under the same key and keeps no state of
 * its own. A change goes to Preferences first and then through SaveIf, which forces a save on
 * request; reads hand the caller's default on.
 */
namespace Kr;

/// <summary>Keeps them with the engine, which puts each change on the disk a moment later.</summary>
public sealed class KrDefaultPlayerPrefs : IKrPlayerPrefs
{
    public void UpdateModule() { }

    public void DeleteAll(bool instantSave = false)
    {
        Preferences.DeleteAll();
        SaveIf(instantSave);
    }

    public void DeleteKey(string key, bool instantSave = false)
    {
        Preferences.Delete(key);
        SaveIf(instantSave);
    }

    public bool HasKey(string key) => Preferences.Has(key);

    public void Save() => Preferences.Save();

    public void SetFloat(string key, float value, bool instantSave = false)
    {
        Preferences.Set(key, value);
        SaveIf(instantSave);
    }

    public void SetInt(string key, int value, bool instantSave = false)
    {
        Preferences.Set(key, value);
        SaveIf(instantSave);
    }

    public void SetString(string key, string value, bool instantSave = false)
    {
        Preferences.Set(key, value);
        SaveIf(instantSave);
    }

    public float GetFloat(string key, float _default = 0) => Preferences.GetFloat(key, _default);

    public int GetInt(string key, int _default = 0) => Preferences.GetInt(key, _default);

    public string GetString(string key, string _default = "") => Preferences.GetString(key, _default);

    /// <summary>
    /// Runs after the change, so that a forced save includes it. With instantSave false, the change
    /// waits for the engine's delayed writing or for a call of Save.
    /// </summary>
    private static void SaveIf(bool instantSave)
    {
        if (instantSave) Preferences.Save();
    }
}
