using System.Collections;
using System.Globalization;
using Kr.JSON;

namespace Kr;

/// <summary>
/// Values of the game's balance that its makers may change after release: a JSON object at an address or in a file. Without one each value
/// stays what the caller says.
/// </summary>
public static class KrLiveValues
{
    private const float SecondsBetweenQuestions = 600, SecondsBetweenLooks = 5;

    private static Dictionary<string, string> values = [];
    private static string latest = "";
    private static Routine? watch;

    /// <summary>When the values in use came, in local time; null while there are none.</summary>
    public static DateTime? TimeStamp { get; private set; }

    /// <summary>Gives the text of a key, or null.</summary>
    public static Func<string, string?> Source { get; set; } = static key => values.GetValueOrDefault(key);

    /// <summary>Begins to watch what is configured. Changes are told by the event LiveValuesChanged.</summary>
    public static void Initialize()
    {
        watch?.Stop();
        string address = ServiceSettings.Get("livevalues", "url"), path = ServiceSettings.Get("livevalues", "file");
        watch = ServiceSettings.IsSafe(address) ? ServiceRoutines.Start(Ask(address))
            : path.Length > 0 ? ServiceRoutines.Start(Look(path)) : null;
        if (watch is not null) return;
        values = [];
        latest = "";
        TimeStamp = null;
    }

    public static float GetFloatValue(string key, float _default) =>
        float.TryParse(Source(key), CultureInfo.InvariantCulture, out float value) && float.IsFinite(value) ? value : _default;

    public static int GetIntValue(string key, int _default) =>
        int.TryParse(Source(key), CultureInfo.InvariantCulture, out int value) ? value : _default;

    [Unused] public static string GetStringValue(string key, string _default) => Source(key) is { Length: > 0 } text ? text : _default;

    [Unused] public static bool GetBoolValue(string key, bool _default) => GetIntValue(key, _default ? 1 : 0) == 1;

    /// <summary>Whoever uses values reads them again.</summary>
    public static void CommandCenterUpdated() => KrEvents.LiveValuesChanged.Fire(null, new());

    private static IEnumerator Ask(string address)
    {
        while (true)
        {
            yield return KrAdministration.GetStringFromServer(address, Take);
            yield return Wait.RealSeconds(SecondsBetweenQuestions);
        }
    }

    private static IEnumerator Look(string path)
    {
        for (DateTime seen = default; ; )
        {
            DateTime changed = File.GetLastWriteTimeUtc(path);
            if (changed != seen && File.Exists(path)) Take(Read(path));
            seen = changed;
            yield return Wait.RealSeconds(SecondsBetweenLooks);
        }
    }

    private static string Read(string path)
    {
        try { return File.ReadAllText(path); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning("[KrLiveValues]: " + e.Message);
            return "";
        }
    }

    /// <summary>What is no JSON object leaves the values as they are.</summary>
    private static void Take(string text)
    {
        if (text.Length == 0 || text == latest) return;
        try
        {
            JSONObject json = JSONUtilities.Parse(text);
            values = json.Keys.ToDictionary(static key => key, key => TextOf(json[key]));
            latest = text;
            TimeStamp = DateTime.Now;
        }
        catch (Exception e)
        {
            Log.Warning("[KrLiveValues]: The values can't be read. " + e.Message);
            return;
        }
        CommandCenterUpdated();
    }

    private static string TextOf(JSONValue value) =>
        value.IsString() ? value.AsString()!
        : value.IsBoolean() ? value.AsBool() ? "1" : "0"
        : value.IsInt() || value.IsDouble() ? value.AsDouble().ToString(CultureInfo.InvariantCulture) : "";
}
