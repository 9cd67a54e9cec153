using System.Globalization;

namespace Kr;

/// <summary>
/// Values of the game's balance that its makers may change after release. Without a source each stays what the caller says.
/// </summary>
public static class KrLiveValues
{
    /// <summary>Gives the text of a key, or null.</summary>
    public static Func<string, string?> Source { get; set; } = static _ => null;

    public static void Initialize() { }

    public static float GetFloatValue(string key, float _default) =>
        float.TryParse(Source(key), CultureInfo.InvariantCulture, out float value) ? value : _default;

    public static int GetIntValue(string key, int _default) =>
        int.TryParse(Source(key), CultureInfo.InvariantCulture, out int value) ? value : _default;

    public static string GetStringValue(string key, string _default) => Source(key) is { Length: > 0 } text ? text : _default;

    public static bool GetBoolValue(string key, bool _default) => GetIntValue(key, _default ? 1 : 0) == 1;
}
