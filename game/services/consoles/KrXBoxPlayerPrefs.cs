/*
 * Keeps each value as text in one dictionary, whatever its type. The number setters format with
 * the invariant culture and go through SetString, which sets IsDirty. The number getters parse
 * with the same culture, so a change of the system's language can't alter a stored number.
 */
using System.Globalization;

namespace Kr.Xbox;

/// <summary>Choices of a console's player, in memory until a port takes them to the console's storage.</summary>
[Unused]
public sealed class KrXBoxPlayerPrefs : IKrPlayerPrefs
{
    private readonly Dictionary<string, string> data = [];

    /// <summary>Something was changed since the port last took it.</summary>
    public bool IsDirty { get; private set; }

    public void UpdateModule() { }

    public void DeleteAll(bool instantSave = false)
    {
        data.Clear();
        IsDirty = true;
    }

    /// <summary>
    /// Removing an absent key gives false, and |= then leaves an earlier mark standing.
    /// </summary>
    public void DeleteKey(string key, bool instantSave = false) => IsDirty |= data.Remove(key);

    public bool HasKey(string key) => data.ContainsKey(key);

    public void Save() { }

    public void SetFloat(string key, float value, bool instantSave = false) => SetString(key, value.ToString(CultureInfo.InvariantCulture));

    public void SetInt(string key, int value, bool instantSave = false) => SetString(key, value.ToString(CultureInfo.InvariantCulture));

    public void SetString(string key, string value, bool instantSave = false)
    {
        data[key] = value;
        IsDirty = true;
    }

    public float GetFloat(string key, float _default = 0) =>
        float.TryParse(data.GetValueOrDefault(key), CultureInfo.InvariantCulture, out float value) ? value : _default;

    /// <summary>
    /// A missing key gives null, which fails to parse like text that is no whole number: 1.5 from
    /// SetFloat gives _default, 2 gives 2.
    /// </summary>
    public int GetInt(string key, int _default = 0) =>
        int.TryParse(data.GetValueOrDefault(key), CultureInfo.InvariantCulture, out int value) ? value : _default;

    public string GetString(string key, string _default = "") => data.GetValueOrDefault(key, _default);
}
